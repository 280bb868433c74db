namespace Pelwick.Gameplay;

/// <summary>
/// Carries out what a used card does to its target, with every answer that the seats may give to it. The card itself is
/// moved by whoever uses it.
/// </summary>
public partial class ResponseSystem : Singleton<ResponseSystem>
{
    /// <summary>The cards that count as an attack given in answer.</summary>
    public static readonly CardType[] ShaResponseTypes = [CardType.Sha, CardType.HuoSha, CardType.LeiSha];

    private static readonly CardType[] ShanResponseTypes = [CardType.Shan];

    /// <summary>In seconds, for every notice on the screen.</summary>
    private const float PromptSeconds = 0.7f;

    /// <summary>
    /// Resolves a card at one target. A card that is not being used at present gets a use of its own.
    /// <paramref name="shaDamageBonus"/> replaces the bonus that the attacker has saved up for its next attack.
    /// </summary>
    public IEnumerator ResolveCard(Card? card, Player? user, Player? target, int? shaDamageBonus = null)
    {
        if (card is null || !user.Exists() || !Expansion16Controller.CanTarget(user, target))
            yield break;

        if (Expansion16Controller.Current?.card != card)
        {
            yield return Expansion16Controller.ResolveStandalone(card, user, target);
            yield break;
        }
        if (!IsPerTargetGlobalTrick(card))
            yield return Expansion16Controller.OnTarget(user, target, card);
        yield return Guarded(PardovenController.ResolvePending());

        if (!PardovenController.Blocks(target, card))
            yield return RunTargetingHooks(card, user, target);
        yield return ResolveCardCore(card, user, target, shaDamageBonus);
        yield return Guarded(PardovenController.ResolvePending());
    }

    public static IEnumerator RunTargetingHooks(Card card, Player user, Player target)
    {
        var seats = IsPerTargetGlobalTrick(card) ? GetGlobalTargets(user) : card.RequiresTarget ? [target] : [];
        foreach (var seat in seats)
        {
            if (!Expansion16Controller.CanTarget(user, seat))
                continue;
            // The seat before may have answered with a card of its own.
            NewGeneralsController.CurrentTargetCard = card;
            yield return Guarded(NewGeneralsController.OnCardTargeted(user, seat));
        }
    }

    private IEnumerator ResolveCardCore(Card card, Player user, Player target, int? shaDamageBonus)
    {
        var oneByOne = IsPerTargetGlobalTrick(card);
        // Skills that answer to being targeted may have killed the target.
        if (PardovenController.Blocks(target, card) || (!oneByOne && !target.IsAlive))
            yield break;
        // They may also have taken the weapon that was to be borrowed.
        if (card.type == CardType.JieDaoShaRen && target.weapon is null)
            yield break;

        if (card.category == CardCategory.Trick && !card.IsDelayedTrick && !oneByOne)
        {
            var negated = false;
            yield return TryNegateTrick(card, user, target, answer => negated = answer);
            if (negated)
            {
                card.ForceDiscardAfterResolution = true;
                yield break;
            }
        }

        switch (card.type)
        {
            case CardType.Sha or CardType.HuoSha or CardType.LeiSha:
                yield return ResolveSha(card, user, target, shaDamageBonus);
                break;
            case CardType.Tao:
                RoleRules.NoteUse(user, target, helps: true);
                target.Heal(1);
                break;
            case CardType.Jiu:
                Drink(card, user, target);
                break;
            case CardType.LeBuSiShu or CardType.BingLiangCunDuan or CardType.ShanDian:
                // A skill that answered to the use may have taken the card, or have brought another one of its kind.
                if (!Player.HasMovedOn(card) && !target.HasJudgeCard(card.type))
                    yield return target.SetJudgmentCardAndWait(card);
                break;
            case CardType.GuoHeChaiQiao:
                yield return ResolveAreaChoice(user, target, gain: false);
                break;
            case CardType.ShunShouQianYang:
                yield return ResolveAreaChoice(user, target, gain: true);
                break;
            case CardType.JueDou:
                yield return ResolveDuel(user, target);
                break;
            case CardType.WuZhongShengYou:
                yield return target.DrawCardsAndWait(2);
                break;
            case CardType.NanManRuQin:
                yield return ResolveGlobalResponse(card, user, ShaResponseTypes);
                break;
            case CardType.WanJianQiFa:
                yield return ResolveGlobalResponse(card, user, ShanResponseTypes);
                break;
            case CardType.TaoYuanJieYi:
                yield return ResolveGlobalHeal(card, user);
                break;
            case CardType.WuGuFengDeng:
                yield return ResolveHarvest(card, user);
                break;
            case CardType.JieDaoShaRen:
                yield return ResolveBorrowedSword(user, target, Expansion16Controller.Current?.swordVictim);
                break;
            case CardType.HuoGong:
                yield return ResolveFireAttack(user, target);
                break;
            case CardType.TieSuoLianHuan:
                target.IsChained = !target.IsChained;
                Expansion16Controller.Log(target, target.IsChained ? "进入连环状态" : "解除连环状态");
                UI_MainPanel.Instance?.RefreshAll();
                break;
            case CardType.Weapon or CardType.Armor or CardType.OffensiveHorse or CardType.DefensiveHorse:
                yield return target.EquipAndWait(card);
                break;
            default:
                throw new InvalidOperationException($"ResolveCardCore does not say what {card.type} does.");
        }
    }

    private static void Drink(Card wine, Player user, Player target)
    {
        BattleVfxController.Instance?.PlayWine(target);
        target.AddShaDamageBonus(1, countAsWineUse: false);
        var beyondLimit = user.pack.pileUseCard == wine && (user.pack.pileUseFree || user.pack.pileUseIgnoreCount);
        if (!beyondLimit)
            user.MarkWineUsed();
    }

    /// <summary>
    /// An effect that a seat may decline. The person at the screen is asked, a computer seat follows its rule and thinks only
    /// before it accepts, and any other seat declines.
    /// </summary>
    private static IEnumerator Offer(Player seat, string question, Func<bool> computerRule, Action<bool> done)
    {
        if (seat.isAI && !computerRule())
            yield break;
        yield return NewGeneralsController.WaitForAiDecision(seat);
        if (Expansion16Controller.Human(seat))
            yield return Guarded(UI_MainPanel.Instance!.WaitForOptionalAction(question, done));
        else if (seat.isAI)
            done(true);
    }

    /// <summary>The trick that wants an answer of the seat. Everybody knows what he has used himself.</summary>
    private static Card? TrickAgainst(Player seat)
        => Expansion16Controller.Current is { card: { category: CardCategory.Trick } trick } use && use.user != seat ? trick : null;

    /// <summary>The card with which a seat answers, or none: picked at the screen, otherwise found by the computer's rule.</summary>
    /// <param name="damage">What threatens whoever does not answer, as far as it is certain already.</param>
    /// <param name="hasThought">A computer seat has had its pause; otherwise it thinks only before it answers with a card.</param>
    private static IEnumerator ChooseAnswer(
        Player seat, CardType responseAs, Func<Card, bool> fits, string prompt, Func<Card?> computerRule, Action<Card?> done, int damage = 1,
        bool hasThought = false)
    {
        Card? card = null;
        bool isHuman;
        do
        {
            isHuman = Expansion16Controller.Human(seat);
            if (isHuman)
            {
                yield return Guarded(UI_MainPanel.Instance!.WaitForHandCardSelection(
                    seat, fits, prompt, true, picked => card = picked, responseAs, TrickAgainst(seat)));
                continue;
            }
            card = computerRule();
            if (card is not null && damage <= NewFiveController.StiffDamage && AiStrategy.IsStruckStiff(seat, [card, .. card.PhysicalSubcards]))
                card = null;
            if (card is not null && !hasThought)
                yield return NewGeneralsController.WaitForAiDecision(seat);
        }
        // Autoplay closes the question with any card that fits, and whoever ends it decides himself.
        while (Expansion16Controller.Human(seat) != isHuman);
        done(card);
    }

    /// <summary>A piece of equipment takes effect: its sound, a line in the log and a notice.</summary>
    private static IEnumerator Announce(EquipmentKey key, string log, string notice)
    {
        GameAudioManager.Instance?.PlayEquipmentEffect(key);
        if (UI_MainPanel.Instance is not { } hud)
            yield break;
        hud.AddLog(log);
        yield return Guarded(hud.ShowEffectPrompt(notice, PromptSeconds));
    }
}
