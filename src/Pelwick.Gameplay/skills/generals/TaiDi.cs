namespace Pelwick.Gameplay;

// 泰迪: 凶悍 turns round with each use, 博弈 bets on whether it will answer a card.
public static partial class NewFiveController
{
    /// <summary>One 博弈 wager of a card use.</summary>
    public sealed class Wager
    {
        public required Player owner;
        public required Player source;
        public bool sourceGuess;
        public bool ownerGuess;
        public bool responded;
        public bool finished;
    }

    public static bool CanBeFierce(Player p) => false;

    public static IEnumerator BeFierce(Player p)
    {
        yield break;
    }

    public static IEnumerator FinishWagers(Expansion16Controller.UseFrame frame, Player? target = null)
    {
        yield break;
    }

    private static IEnumerator OfferWager(Player source, Player target, Expansion16Controller.UseFrame frame)
    {
        yield break;
    }

    private static void SettleGuess(Player p, Card response, bool used)
    {
    }

    private static IEnumerator OfferFierceYin(Player p)
    {
        yield break;
    }

    private static string FierceStatus(NewFiveState state)
        => $"凶悍·{(state.teddyYang ? "阳" : "阴")} 博弈:{state.wagerUses}/{state.wagerBonus + 1}";
}

public sealed partial class NewFiveState
{
    // 凶悍 and 博弈.
    public bool fierceYinResolving;
    public bool teddyYang = true;
    public int wagerUses;
    public int wagerBonus;
}
