/*
 * Gives one general a second turn in each round and lets it swap its draw for one of two revealed
 * cards, whose colour then turns hand cards of the other colour into duels. The state sits in two
 * fields of Player: a counter that GrantExtraTurn fills and TakeExtraTurn spends, and the kept
 * card, which ResolveFembrillDraw clears and KeepOne sets. CanUseFembrillDuel reads that card, so
 * duels are possible only after the skill has replaced the draw. The AiStrategy methods answer
 * both questions for a computer seat.
 */
namespace Pelwick.Gameplay;

// 石柯双杰: two turns in each round, and duels made of cards of the other colour.
public static partial class NewGeneralsController
{
    private static readonly Color TwinHeroes = new(0.45f, 0.55f, 1);

    /// <summary>双神, at the start of a round.</summary>
    private static void GrantExtraTurn(Player seat)
    {
        if (seat.generalId == GeneralId.FembrillTollaver)
            seat.fembrillExtraTurns = 1;
    }

    /// <summary>双雄 takes one of two open cards in place of the draw; the other colour then makes duels.</summary>
    public static IEnumerator ResolveFembrillDraw(Player p)
    {
        // Cleared before the question, so that a declined offer leaves no duel colour from an
        // earlier draw.
        p.fembrillDuelColorCard = null;
        // Both ways of drawing pay this bonus: the normal draw includes it, the skill adds it
        // after the choice.
        var oranges = p.OrangesThatCount;
        List<Card> drawn = [];
        var accepted = false;
        if (Expansion16Controller.Has(p, "双雄"))
            yield return Expansion16Controller.Ask(p, "【双雄】：是否发动？取消则正常摸牌", yes => accepted = yes, AiStrategy.ShouldActivateFembrillDraw(p));
        if (!accepted)
        {
            yield return p.DrawCardsAndWait(TurnManager.CardsDrawnInATurn + oranges, drawn);
            if (drawn.Count > 0)
                UI_MainPanel.Instance?.AddLog($"{p.playerName}未发动【双雄】，摸{drawn.Count}张牌");
            yield break;
        }

        SkillPresentation.Activate(p, "双雄", TwinHeroes);
        // Disposed when the method ends by whichever exit, thus after the choice and the bonus
        // draw.
        using var show = new Expansion16Controller.CardsOnShow(CardManager.Instance!, 2, bottom: false);
        // KeepOne falls back on the first card and therefore needs at least one.
        if (show.Cards.Count > 0)
            yield return KeepOne(p, show.Cards);
        if (show.Cards.Count == 0 || oranges == 0)
            yield break;
        yield return p.DrawCardsAndWait(oranges, drawn);
        if (drawn.Count > 0)
            UI_MainPanel.Instance?.AddLog($"{p.playerName}因【橘】额外摸{drawn.Count}张牌");
    }

    private static IEnumerator KeepOne(Player p, List<Card> revealed)
    {
        var hud = UI_MainPanel.Instance;
        yield return Guarded(hud?.AnimateRevealedHandCards(revealed, p));
        // The computer adds 4 to a shown card's keep value for each held card of the other colour,
        // except two types too good to spend. A red card facing three such black ones gains 12.
        var kept = p.isAI ? AiStrategy.ChooseFembrillDrawCard(p, revealed) : null;
        if (Expansion16Controller.Human(p))
            yield return Guarded(hud!.WaitForCardPoolSelection(revealed, "【双雄】：选择获得一张牌", card => kept = card, title: "双雄"));

        // A choice that yields nothing falls back on the first card, so a card is kept in any case
        // and its colour is set before it joins the hand.
        p.fembrillDuelColorCard = kept ??= revealed[0];
        yield return Guarded(hud?.AnimateGainedCard(kept, p, reveal: true));
        Expansion16Controller.Log(p, $"发动【双雄】，获得{kept.GetTopLeftText()}【{kept.DisplayName}】");
        p.GainCard(kept);
        foreach (var card in revealed)
        {
            // If only one card was revealed, nothing is discarded.
            if (card != kept)
                yield return Expansion16Controller.DiscardLoose(p, card);
        }
    }

    /// <summary>双雄: whether the hand card may be used as a duel, which no limit stops.</summary>
    public static bool CanUseFembrillDuel(Player? p, Card? source, Player? target)
        => p.Exists() && p.fembrillDuelColorCard is { } kept && Expansion16Controller.Has(p, "双雄") && !Expansion16Controller.HandBlocked(p)
            && source is not null && source.Color != kept.Color && p.handCards.Contains(source)
            && target.Exists() && target.IsAlive && target != p && p.CanPlayCard(new JueDouCard(source.suit, source.rank), target);

    public static IEnumerator UseFembrillDuel(Player p, Card source, Player? target)
    {
        // Tested again at the moment of use; it also rules out a null target, on which the call
        // below relies.
        if (!CanUseFembrillDuel(p, source, target))
            yield break;
        SkillPresentation.Activate(p, "双雄", TwinHeroes);
        yield return p.UseAsDuelAndWait(source, target!, "双雄");
    }
}

public partial class TurnManager
{
    private static readonly Color TwinBlue = new(0.55f, 0.35f, 1);

    /// <summary>双神: once a round the seat plays again at once, and no new round begins in between.</summary>
    private void TakeExtraTurn(Player seat)
    {
        if (seat.generalId != GeneralId.FembrillTollaver || !seat.IsAlive)
            return;
        // Successive calls alternate. With the counter at 1, the first call spends it and
        // suppresses the round start; the next finds 0, puts it back to 1 and returns without a
        // further turn.
        if (seat.fembrillExtraTurns <= 0)
        {
            seat.fembrillExtraTurns = 1;
            return;
        }
        seat.fembrillExtraTurns--;
        suppressRoundStart = true;
        SkillPresentation.Activate(seat, "双神", TwinBlue);
        UI_MainPanel.Instance?.AddLog($"{seat.playerName}发动【双神】，进行额外回合");
    }
}

public static partial class AiStrategy
{
    /// <summary>双雄 gives up the normal draw, which pays with enough cards of one colour to duel with.</summary>
    public static bool ShouldActivateFembrillDraw(Player? player)
    {
        // Duels need a play phase and a usable hand, and with fewer than three cards the lost draw
        // weighs too much.
        if (!player.Exists() || !player.IsAlive || player.SkipPlayPhase || player.handCards.Count < 3
            || Expansion16Controller.HandBlocked(player) || TurnManager.Instance is null)
            return false;

        var red = 0;
        var black = 0;
        foreach (var card in player.handCards)
        {
            // A Shan is kept for defence below 3 health, but counts as duel material from 3
            // upwards.
            if (IsTooGoodForSha(card) || (card.type == CardType.Shan && player.currentHP < 3))
                continue;
            red += card.Color == CardColor.Red ? 1 : 0;
            black += card.Color == CardColor.Black ? 1 : 0;
        }
        // The colour of the card to be kept is still unknown, so two spare cards of either colour
        // are enough: one red and two black pass, one of each doesn't.
        if (red < 2 && black < 2)
            return false;
        // Only a probe for CanPlayCard; it is never played.
        var duel = new JueDouCard(CardSuit.Spade, 1);
        return EnemiesOf(player).Exists(enemy => player.CanPlayCard(duel, enemy));
    }

    /// <summary>Hand cards of the other colour become duels.</summary>
    public static Card? ChooseFembrillDrawCard(Player player, List<Card> revealed)
        => revealed.MaxBy(shown => KeepValue(player, shown) + 4 * player.handCards.Count(held
            => held.Color != shown.Color && held.type is not (CardType.Tao or CardType.WuZhongShengYou)));
}

public partial class Player
{
    /// <summary>
    /// 1 while the extra turn is still to come, 0 once it has been taken.
    /// </summary>
    public int fembrillExtraTurns;
    /// <summary>
    /// Null means that no hand card may become a duel.
    /// </summary>
    public Card? fembrillDuelColorCard;
}
