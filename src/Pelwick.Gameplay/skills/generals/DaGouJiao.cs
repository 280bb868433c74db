namespace Pelwick.Gameplay;

// 大狗（嚼）: bites at the start of its turn and after every third damage that it deals or takes.
public static partial class NewGeneralsController
{
    private static IEnumerator BiteAtTurnStart(Player p)
    {
        yield break;
    }

    public static void RecordDamage(Player target, Player? source)
    {
    }

    public static IEnumerator ResolveBites()
    {
        yield break;
    }

    public static IEnumerator BiteTarget(Player p, Player t)
    {
        yield break;
    }
}

public partial class Player
{
    public int dogDamageEvents;
}
