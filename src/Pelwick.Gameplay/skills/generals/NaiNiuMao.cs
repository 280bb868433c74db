namespace Pelwick.Gameplay;

// 奶牛猫: 赴阉 lets it live on without health; 王之蔑视 reaches further after every wound.
public static partial class NewFiveController
{
    /// <summary>The attacks won by 赴阉, at the start of each of its turns.</summary>
    public static void GrantFuyanAttacks(Player current)
    {
        current.newFive.fuyanTurnSha = current.newFive.fuyanSha;
        current.extraShaUsesForTurn += current.newFive.fuyanSha;
    }

    public static bool CanUseFuyan(Player p) => false;

    public static IEnumerator UseFuyan(Player p)
    {
        yield break;
    }

    public static IEnumerator SustainDying(Player p)
    {
        yield break;
    }

    public static bool Sustained(Player? p) => p is { newFive: { sustainedDying: true, fuyanActive: true }, maxHP: > 0 };

    public static bool PublicHand(Player? p) => false;

    private static IEnumerator OfferFuyan(Player p)
    {
        yield break;
    }

    /// <summary>化作沥青.</summary>
    private static void NoteHorseNearFuyan(Queue<Player> horseEvents)
    {
    }

    /// <summary>王之蔑视.</summary>
    private static IEnumerator Despise(Player p, Player? source, bool wasDying)
    {
        yield break;
    }

    public static void OnDeath(Player p)
    {
    }

    private static string FuyanStatus(Player p)
        => $"{(p.newFive.fuyanActive ? "赴阉·明牌" : "赴阉·未发动")}{(Sustained(p) ? " 濒死存活" : "")} 出杀+{p.newFive.fuyanSha} 范围+{p.newFive.contemptRange}";
}

public sealed partial class NewFiveState
{
    // 赴阉 and 王之蔑视.
    public bool fuyanUsed;
    public bool fuyanActive;

    /// <summary>赴阉 keeps the dying seat in play.</summary>
    public bool sustainedDying;

    /// <summary>Extra attacks in every turn for the rest of the battle.</summary>
    public int fuyanSha;

    /// <summary>The part of this turn's extra attacks that came from <see cref="fuyanSha"/>.</summary>
    public int fuyanTurnSha;
    public int contemptRange;

    /// <summary>How much of <see cref="contemptRange"/> each holder of 王之蔑视 gave.</summary>
    public readonly Dictionary<Player, int> contemptSources = [];
}
