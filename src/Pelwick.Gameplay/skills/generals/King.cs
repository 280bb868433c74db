/*
 * Keeps the 冷藏 flag of a seat and runs 啤酒洗礼 from payment to copied card. Beer settles who pays
 * what and who drinks, through pickers for a human and AiStrategy.PlanBeer for a computer seat,
 * then discards, draws as many cards and lets each survivor drink. GiveToDrunk is a separate step
 * for one source and one target, and relies on its caller to pick a target that has drunk. The
 * flags that limit both live in the seat's Expansion16State, reached through pack.
 */
namespace Pelwick.Gameplay;

// king: 冷藏 keeps it out of the first turns, 啤酒洗礼 lets the table drink and gives drinkers copies of its cards.
public static partial class Expansion16Controller
{
    private static void Freeze(Player p)
    {
        p.pack.frozen = true;
        Flash(p, "冷藏");
    }

    private static void Thaw(Player p)
    {
        p.pack.frozen = false;
        Flash(p, "冷藏");
        Log(p, "解除冷藏");
    }

    private static bool CanPourBeer(Player p) => !p.pack.beerUsed && CanPay(p);

    /// <summary>啤酒洗礼: as many seats drink as cards are paid.</summary>
    public static IEnumerator Beer(Player p)
    {
        List<Card> paid = [];
        List<Player> drinkers = [];
        yield return NewGeneralsController.WaitForAiDecision(p);
        if (Human(p))
        {
            // Caps the payment at the number of seats that can be targeted: with three of them, 0
            // to 3 cards may be picked.
            var most = Living.Count(seat => CanTarget(p, seat));
            yield return PickCards(p, p.GetDiscardableCards(), "【啤酒洗礼】：选择要弃置的牌", 0, most, cards => paid = cards);
            if (paid.Count > 0)
                yield return PickPlayers(p, Living, "【啤酒洗礼】：选择等量角色饮酒", paid.Count, paid.Count, seats => drinkers = seats, friendly: true);
        }
        else
        {
            AiStrategy.PlanBeer(p, out paid, out drinkers);
        }
        // Cancelling either choice leaves a list empty or the counts unequal, and the skill ends
        // here with nothing spent and beerUsed still false.
        if (paid.Count == 0 || drinkers.Count != paid.Count)
            yield break;

        p.pack.beerUsed = true;
        Flash(p, "啤酒洗礼");
        yield return DiscardBatch(p, paid);
        SkillPresentation.Activate(p, "啤酒洗礼·摸牌", AnnouncementColor);
        yield return p.DrawCardsAndWait(paid.Count);

        // What is discarded or drawn may have cost somebody his life.
        drinkers = drinkers.FindAll(seat => seat.IsAlive);
        if (drinkers.Count > 0)
            Log(p, $"【啤酒洗礼】令{string.Join("、", drinkers.Select(seat => seat.playerName))}饮酒");
        foreach (var drinker in drinkers)
        {
            // Asked again for each seat, because the drink of an earlier one runs OnPlayed, which
            // may change who is alive.
            if (drinker.IsAlive)
                yield return Drink(drinker);
        }
    }

    /// <summary>Skills take it for a wine that the seat has used; the rule of one wine a turn does not.</summary>
    private static IEnumerator Drink(Player p)
    {
        p.AddShaDamageBonus(1, countAsWineUse: false);
        BattleVfxController.Instance?.PlayWine(p);
        yield return OnPlayed(p, new JiuCard(CardSuit.Heart, 1), used: true, finishNewFive: true);
    }

    /// <summary>啤酒洗礼: whoever drank gets a copy of one of the source's cards.</summary>
    private static IEnumerator GiveToDrunk(Player source, Player target)
    {
        var pack = source.pack;
        // TrueForAll also holds for an empty hand, so a source without cards draws two as well.
        // The flag is raised before the draw, which limits this to once while it stands; another
        // target can still get a copy from the new hand, the source itself cannot.
        if (!pack.kingSelfCopyBlockedThisTurn && source.handCards.TrueForAll(card => card.IsEquipment))
        {
            pack.kingSelfCopyBlockedThisTurn = true;
            Flash(source, "啤酒洗礼");
            Log(source, "【啤酒洗礼】手牌只剩装备牌，摸两张牌；本回合不能再给自己复制牌");
            yield return source.DrawCardsAndWait(2);
        }
        if (!source.IsAlive || !target.IsAlive || (target == source && pack.kingSelfCopyBlockedThisTurn) || source.handCards.Count == 0)
            yield break;

        var accepted = false;
        yield return Ask(source, $"【啤酒洗礼】：赠送{target.playerName}一张随机手牌的复制？", answer => accepted = answer, Allied(source, target));
        // The hand may have changed while the question was open, and Chance.Pick needs a card to
        // choose from.
        if (!accepted || source.handCards.Count == 0)
            yield break;

        var original = Chance.Pick(source.handCards);
        Flash(source, "啤酒洗礼");
        BattleVfxController.Instance?.ShowSkillActivation(target, "啤酒洗礼·获牌", AnnouncementColor);
        TargetArrow(source, target);
        Log(source, $"【啤酒洗礼】令{target.playerName}获得【{original.DisplayName}】的复制");
        yield return Gain(target, Clone(original), from: source);
    }
}

public static partial class AiStrategy
{
    public static bool HasBeerPlan(Player player)
    {
        PlanBeer(player, out var costs, out var targets);
        return costs.Count > 0 && costs.Count == targets.Count;
    }

    /// <summary>啤酒洗礼: cheap cards to pay, and as many friends who have a use for the wine.</summary>
    public static void PlanBeer(Player? player, out List<Card> costs, out List<Player> targets)
    {
        // Both lists are replaced together at the end of each round, so whichever return ends the
        // search leaves the last complete plan, or two empty lists.
        costs = [];
        targets = [];
        if (!player.Exists() || TurnManager.Instance is not { } turns || Expansion16Controller.HandBlocked(player))
            return;

        foreach (var card in player.GetDiscardableCards().OrderBy(card => SkillCost(player, card)))
        {
            // Cards come in rising order of cost, so the first one above 8 ends the search: costs
            // of 2, 5 and 9 allow two cards at most.
            if (SkillCost(player, card) > 8)
                return;
            List<Card> proposed = [.. costs, card];
            var remaining = player.handCards.FindAll(held => !proposed.Contains(held));
            // Never pays with a 桃, a 闪 below 3 health, a card outside the hand, or an attack that
            // leaves no other behind.
            if (card.type == CardType.Tao || (card.type == CardType.Shan && player.currentHP < 3) || !player.handCards.Contains(card)
                || (Card.IsSha(card.type) && !remaining.Exists(held => Card.IsSha(held.type) || player.CanConvertToSha(held))))
                continue;

            // Drinkers are valued anew in each round, since every further card paid shrinks what
            // remains to be played.
            var drinkers = turns.players
                .Where(seat => Expansion16Controller.CanTarget(player, seat) && turns.AreAllies(player, seat))
                .Select(seat => (seat, value: BeerTargetValue(player, seat, remaining)))
                .Where(drinker => drinker.value > 0)
                .OrderByDescending(drinker => drinker.value)
                .Select(drinker => drinker.seat)
                .ToList();
            if (drinkers.Count < proposed.Count)
                return;
            costs = proposed;
            targets = drinkers.GetRange(0, proposed.Count);
        }
    }

    private static int BeerTargetValue(Player player, Player target, List<Card> remaining)
    {
        // An attack still to be made is worth 12 to the player alone, and each remaining card that
        // reaches the target adds 4. With a playable 杀 and a 桃园结义 left, those two give the player
        // 16, while the 桃园结义 gives an ally 4.
        var value = 0;
        if (target == player && MayStillAttack(player) && remaining.Exists(card
            => (Card.IsSha(card.type) || player.CanConvertToSha(card)) && Evaluate(player, card, !Card.IsSha(card.type)) is not null))
            value += 12;
        foreach (var card in remaining)
        {
            if (card.type is CardType.TaoYuanJieYi or CardType.WuGuFengDeng
                || (EvaluateCardAction(player, card) is { IsRecast: false } play && play.Targets.Contains(target)))
                value += 4;
        }
        return value;
    }
}

public sealed partial class Expansion16State
{
    /// <summary>
    /// Beer raises it once the payment is settled but does not test it; CanPourBeer does.
    /// </summary>
    [ThisTurn("啤酒洗礼")]
    public bool beerUsed;

    /// <summary>啤酒洗礼 gives the holder itself no more copies this turn: its hand was down to equipment.</summary>
    [ThisTurn("啤酒洗礼")]
    public bool kingSelfCopyBlockedThisTurn;
}
