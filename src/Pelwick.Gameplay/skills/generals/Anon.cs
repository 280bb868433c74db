/*
 * Rewards a seat for the variety of its cards. Both routines remember categories in sets on the
 * seat's pack, where a failed Add means that the category was already there. The marks on those
 * sets decide when they are emptied.
 */
namespace Pelwick.Gameplay;

// 阳铃: 唐笑 and 圣爱 reward cards of every category.
public static partial class Expansion16Controller
{
    private static IEnumerator Laugh(Player p, Card card)
    {
        if (!p.pack.laughed.Add(card.category))
            yield break;
        Flash(p, "唐笑");
        yield return p.DrawCardsAndWait(1);
    }

    /// <summary>圣爱: all three categories in one play phase.</summary>
    private static IEnumerator HolyLove(Player p, Card card)
    {
        // Outside the seat's own play phase nothing is recorded. The first two new categories stop
        // here with counts of 1 and 2, a repeat stops at Add, and the third goes on.
        if (!InOwnPlayPhase(p) || !p.pack.love.Add(card.category) || p.pack.love.Count < 3)
            yield break;
        // Emptied before the question, so declining also spends the set, and another can be
        // gathered in the same phase.
        p.pack.love.Clear();
        var accepted = false;
        yield return Ask(p, "【圣爱】：已集齐三种类别，是否发动？", answer => accepted = answer);
        if (!accepted)
            yield break;

        Flash(p, "圣爱");
        // Stays -1 if no choice arrives, and then neither branch runs.
        var effect = -1;
        yield return Choice(p, "【圣爱】：选择效果", ["自己摸三张", "失去1体力，与另一角色各摸两张"], index => effect = index);
        Player? other = null;
        if (effect == 1)
            yield return PickPlayer(p, Living.FindAll(seat => seat != p), "【圣爱】：选择另一名角色", seat => other = seat, friendly: true);
        // Without a picked seat, effect 1 falls through to the three cards.
        if (other.Exists())
        {
            yield return p.LoseHpAndWait(1);
            // Losing health can kill, so life is checked again after the wait.
            if (!p.IsAlive)
                yield break;
            yield return p.DrawCardsAndWait(2);
            if (!other.IsAlive)
                yield break;
            Log(p, $"【圣爱】令{other.playerName}摸两张牌");
            yield return other.DrawCardsAndWait(2);
        }
        else if (effect >= 0)
        {
            yield return p.DrawCardsAndWait(3);
        }
    }
}

public sealed partial class Expansion16State
{
    /// <summary>唐笑: categories that have drawn a card this turn.</summary>
    [ThisTurn("唐笑")]
    public readonly HashSet<CardCategory> laughed = [];

    /// <summary>圣爱: categories played in the present play phase.</summary>
    [ThisPlayPhase("圣爱")]
    public readonly HashSet<CardCategory> love = [];
}
