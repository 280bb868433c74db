namespace Pelwick.Gameplay;

// 韦倚棚: 瓜棚 stands as long as somebody holds a melon, 卖瓜 spreads them.
public static partial class Expansion16Controller
{
    public static IEnumerator MelonGameStart(Player owner)
    {
        yield break;
    }

    public static IEnumerator MelonAfterDamage(Player victim, int amount, Player? source)
    {
        yield break;
    }

    public static IEnumerator RefillEmptyMelonShelter()
    {
        yield break;
    }

    public static void ResetMelonShelter()
    {
    }

    /// <summary>Option 0 gives the target a melon, option 1 acts on the melons that it holds.</summary>
    public static bool CanSellMelon(Player? owner, Player target, int option)
    {
        if (owner == null || ReferenceEquals(owner, target) || !CanTarget(owner, target))
            return false;
        return option switch
        {
            0 => !owner.pack.melonTransferUsed && owner.pack.melons.Count > 0,
            1 => !owner.pack.melonEffectTargets.Contains(target) && target.pack.melons.Count > 0,
            _ => false,
        };
    }

    /// <summary>Whom a computer owner would treat, and how; nobody when there is nothing to gain.</summary>
    public static List<Player> PlanSellMelon(Player owner, out int option, out bool draw)
    {
        option = 0;
        draw = false;
        return [];
    }

    public static IEnumerator SellMelon(Player owner)
    {
        yield break;
    }

    private static bool CanSellMelons(Player p)
        => InOwnPlayPhase(p) && Living.Exists(seat => CanSellMelon(p, seat, 0) || CanSellMelon(p, seat, 1));

    private static bool WantsToSellMelons(Player p) => PlanSellMelon(p, out _, out _).Count > 0;
}

public sealed partial class Expansion16State
{
    // 瓜棚 and 卖瓜; uses and targets are those of the present play phase.
    public readonly List<Card> melons = [];
    public bool melonShelterStarted;
    public bool melonTransferUsed;
    public bool melonEffectUsed;
    public readonly HashSet<Player> melonTransferTargets = [];
    public readonly HashSet<Player> melonEffectTargets = [];
}
