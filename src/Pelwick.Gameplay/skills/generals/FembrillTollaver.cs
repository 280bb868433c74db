namespace Pelwick.Gameplay;

// 石柯双杰: two turns in each round, and duels made of cards of the other colour.
public static partial class NewGeneralsController
{
    /// <summary>双神, at the start of a round.</summary>
    private static void GrantExtraTurn(Player seat)
    {
    }

    public static IEnumerator ResolveFembrillDraw(Player p)
    {
        p.fembrillDuelColorCard = null;
        var count = p.OrangesThatCount + 2;
        yield return p.DrawCardsAndWait(count);
        UI_MainPanel.Instance?.AddLog($"{p.playerName}未发动【双雄】，摸{count}张牌");
    }

    public static bool CanUseFembrillDuel(Player? p, Card? source, Player? target) => false;

    public static IEnumerator UseFembrillDuel(Player p, Card source, Player? target)
    {
        yield break;
    }
}

public partial class TurnManager
{
    private static readonly Color TwinBlue = new(0.55f, 0.35f, 1);

    /// <summary>双神: once a round the seat plays again at once, and no new round begins in between.</summary>
    private bool TakesExtraTurn(Player seat)
    {
        if (seat.generalId != GeneralId.FembrillTollaver || !seat.IsAlive)
            return false;
        if (seat.fembrillExtraTurns <= 0)
        {
            seat.fembrillExtraTurns = 1;
            return false;
        }
        seat.fembrillExtraTurns--;
        suppressRoundStart = true;
        SkillPresentation.Activate(seat, "双神", TwinBlue);
        UI_MainPanel.Instance?.AddLog($"{seat.playerName}发动【双神】，进行额外回合");
        return true;
    }
}

public static partial class AiStrategy
{
    /// <summary>双雄 gives up the normal draw, which pays with enough cards of one colour to duel with.</summary>
    public static bool ShouldActivateFembrillDraw(Player? player)
    {
        if (!player.Exists() || !player.IsAlive || player.handCards.Count < 3 || Expansion16Controller.HandBlocked(player)
            || TurnManager.Instance is null)
            return false;

        var red = 0;
        var black = 0;
        foreach (var card in player.handCards)
        {
            if (IsTooGoodForSha(card) || (card.type == CardType.Shan && player.currentHP < 3))
                continue;
            red += card.Color == CardColor.Red ? 1 : 0;
            black += card.Color == CardColor.Black ? 1 : 0;
        }
        if (red < 2 && black < 2)
            return false;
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
    public int fembrillExtraTurns;
    public Card? fembrillDuelColorCard;
}
