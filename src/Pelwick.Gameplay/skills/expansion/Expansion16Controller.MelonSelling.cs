namespace Pelwick.Gameplay;

// 卖瓜.
public static partial class Expansion16Controller
{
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
}
