namespace Pelwick.Gameplay;

// Cumbrelt: 僵直 strikes whenever its hand is as large as its health; 追瓶 slips a card in after anybody's.
public static partial class NewFiveController
{
    public const int StiffDamage = 2;

    private const int BottlesInATurn = 3;

    /// <summary>僵直: notices when the hand becomes as large as the seat's health.</summary>
    private static void CompareHandWithHealth(Player p)
    {
        if (!Owns(p, GeneralId.Cumbrelt))
            return;
        var state = p.newFive;
        var isEqual = p.handCards.Count == p.currentHP;
        if (isEqual && !state.equalHand && p.IsAlive && Expansion16Controller.Has(p, "僵直"))
            state.stiffPending++;
        state.equalHand = isEqual;
    }

    private static IEnumerator Stiffen(Player p)
    {
        p.newFive.stiffPending = 0;
        if (!Expansion16Controller.Has(p, "僵直"))
            yield break;
        p.newFive.bottleDisabled = true;
        p.RefreshUI();
        Expansion16Controller.Flash(p, "僵直");
        yield return p.TakeDamageAndWait(StiffDamage);
    }

    /// <summary>追瓶: every holder in turn, from the seat that has played the card on.</summary>
    private static IEnumerator OfferBottle(Player actor, Card card)
    {
        // A card slipped in tells of itself when its holder has had its reward.
        if (actor.newFive.bottleResolving == card)
            yield break;
        yield return ResolvePending();
        // Hardly any table has a holder, and this follows every card.
        if (!Expansion16Controller.Living.Exists(MayBottle))
            yield break;
        foreach (var holder in InSeatOrder(actor))
        {
            if (!MayBottle(holder) || holder.newFive.bottleResolving is not null)
                continue;
            AiStrategy.Decision? play = null;
            yield return ChooseBottle(holder, chosen => play = chosen);
            if (play is not null && MayBottle(holder))
                yield return Guarded(UseBottleAction(holder, play));
        }
    }

    private static bool MayBottle(Player p)
        => p.IsAlive && p.newFive.bottleUses < BottlesInATurn && Expansion16Controller.Has(p, "追瓶");

    private static IEnumerator ChooseBottle(Player p, Action<AiStrategy.Decision?> done)
    {
        p.newFive.bottleChoosing = true;
        try
        {
            if (!HasBottlePlay(p))
                yield break;
            AiStrategy.Decision? play = null;
            if (!Expansion16Controller.Human(p))
            {
                HashSet<Card> excluded = [];
                play = AiStrategy.ChoosePlayAction(p, excluded);
                while (play is { IsRecast: true } or { IsFembrillDuel: true } && excluded.Add(play.Card))
                    play = AiStrategy.ChoosePlayAction(p, excluded);
                if (play is null)
                    yield break;
                yield return NewGeneralsController.WaitForAiDecision(p);
            }
            // The player may have taken his seat back meanwhile.
            if (Expansion16Controller.Human(p))
            {
                yield return Guarded(UI_MainPanel.Instance!.WaitForSingleCardPlay(
                    p, "【追瓶】：按出牌方式选牌和目标后确定；可用丈八；取消清选择，无选择时放弃", done));
            }
            else
            {
                done(play);
            }
        }
        finally
        {
            p.newFive.bottleChoosing = false;
        }
    }

    private static bool HasBottlePlay(Player p)
    {
        var living = Expansion16Controller.Living;
        return p.handCards.Exists(card => LegalBottleTargets(p, card).Count > 0)
            || (p.CanRespondWithZhangBa && living.Exists(p.CanUseZhangBaAsSha))
            || p.GetDiscardableCards().Exists(card => p.CanConvertToSha(card)
                && living.Exists(seat => p.CanUseConvertedSha(card, seat, ignorePlayPhaseLimit: false)));
    }

    private static List<Player> LegalBottleTargets(Player p, Card c)
    {
        var living = Expansion16Controller.Living;
        using (new BottleRules(p, c, ignoreCount: !Expansion16Controller.InOwnPlayPhase(p)))
        {
            return living.FindAll(seat => p.CanPlayCard(c, seat) && c.CanUseInPlayPhase(p, seat)
                && (c.RequiresTarget || c.type == CardType.TieSuoLianHuan || seat == p)
                && (c.type != CardType.JieDaoShaRen || living.Exists(victim => p.CanUseBorrowedSword(seat, victim))));
        }
    }

    /// <summary>Makes the play and pays its reward; then everybody may answer it with a play of their own.</summary>
    private static IEnumerator UseBottleAction(Player p, AiStrategy.Decision action)
    {
        if (action.Targets.Count == 0 || action.IsRecast || action.IsFembrillDuel)
            yield break;
        var ignoreCount = !Expansion16Controller.InOwnPlayPhase(p);
        if (BottleCard(p, action, ignoreCount) is not { } chosen)
            yield break;

        var resolvedBefore = p.newFive.bottleResolving;
        using (new BottleRules(p, chosen, ignoreCount))
        {
            p.newFive.bottleResolving = chosen;
            try
            {
                if (!IsLegalBottle(p, action, chosen, ignoreCount))
                    yield break;
                p.newFive.bottleUses++;
                Expansion16Controller.Flash(p, "追瓶");
                yield return action switch
                {
                    { IsZhangBaSha: true } => p.UseZhangBaAsShaAndWait(action.Card, action.SecondCard, action.Targets[0], ignoreCount, (ShaCard)chosen),
                    { IsConvertedSha: true } => p.UseConvertedShaAndWait(action.Card, action.Targets[0], ignoreCount, (ShaCard)chosen),
                    _ => p.UseCardAndWait(chosen, action.Targets),
                };
                yield return RewardBottle(p);
            }
            finally
            {
                p.newFive.bottleResolving = resolvedBefore;
            }
        }
        yield return ResolvePending();
        yield return AfterPlayed(p, chosen);
    }

    /// <summary>The card itself, or the attack that it becomes.</summary>
    private static Card? BottleCard(Player p, AiStrategy.Decision action, bool ignoreCount)
    {
        if (!action.IsZhangBaSha && !action.IsConvertedSha)
            return action.Card;
        var sha = action.IsZhangBaSha
            ? p.CreateZhangBaResponse(action.Card, action.SecondCard)
            : new(action.Card.suit, action.Card.rank) { PhysicalSubcards = { action.Card } };
        // An attack in answer is always free; this one is used.
        sha?.IgnoreUsageLimit = ignoreCount;
        return sha;
    }

    private static bool IsLegalBottle(Player p, AiStrategy.Decision action, Card chosen, bool ignoreCount)
    {
        if (action.IsConvertedSha)
            return p.CanUseConvertedSha(action.Card, action.Targets[0], ignoreCount);
        if (action.IsZhangBaSha)
            return action.Targets.TrueForAll(target => p.CanPlayCard(chosen, target));
        return p.handCards.Contains(chosen) && p.MayUseOn(chosen, action.Targets);
    }

    private static IEnumerator RewardBottle(Player p)
    {
        if (!p.IsAlive)
            yield break;
        if (p.handCards.Count > p.currentHP)
        {
            yield return p.DrawCardsAndWait(1);
            if (p.IsAlive)
                p.Heal(1);
        }
        else if (p.handCards.Count < p.currentHP)
        {
            yield return p.DrawCardsAndWait(2);
        }
    }

    public static bool IgnoresDistance(Player? p, Card? c)
        => p.Exists() && c is not null
            && (p.newFive.bottleChoosing || (p.newFive.distanceCard is { } free && (free == c || free.PhysicalSubcards.Contains(c))));

    /// <summary>In the turns of others no attack counts.</summary>
    public static bool BottleAllowsExtraSha(Player? p)
        => p.Exists() && p.newFive.bottleChoosing && TurnManager.Instance is { } turns && !turns.IsInOwnPlayPhase(p);

    private static string BottleStatus(NewFiveState state)
        => $"追瓶:{state.bottleUses}/{BottlesInATurn}{(state.bottleDisabled ? " 本回合所有技能失效" : "")}";

    /// <summary>As long as it is open, one card of the seat knows no distance and, outside the seat's play phase, no limit.</summary>
    private sealed class BottleRules : IDisposable
    {
        private readonly NewFiveState state;
        private readonly Card? distanceCardBefore;
        private readonly ShaCard? attack;
        private readonly bool attackWasFree;

        public BottleRules(Player p, Card card, bool ignoreCount)
        {
            state = p.newFive;
            distanceCardBefore = state.distanceCard;
            state.distanceCard = card;
            attack = card as ShaCard;
            if (attack is null)
                return;
            attackWasFree = attack.IgnoreUsageLimit;
            attack.IgnoreUsageLimit |= ignoreCount;
        }

        public void Dispose()
        {
            state.distanceCard = distanceCardBefore;
            if (attack is not null)
                attack.IgnoreUsageLimit = attackWasFree;
        }
    }
}

public sealed partial class NewFiveState
{
    // 僵直 and 追瓶.
    /// <summary>The hand held as many cards as the seat has health when it was last looked at.</summary>
    [ThisTurn("僵直")]
    public bool equalHand;

    /// <summary>僵直 has struck this turn: every skill of the seat rests.</summary>
    [ThisTurn("僵直")]
    public bool bottleDisabled;
    public bool bottleChoosing;
    public int stiffPending;
    [ThisTurn("追瓶")]
    public int bottleUses;

    /// <summary>The card whose use ignores distance.</summary>
    public Card? distanceCard;

    /// <summary>The card that the seat is slipping in.</summary>
    public Card? bottleResolving;
}
