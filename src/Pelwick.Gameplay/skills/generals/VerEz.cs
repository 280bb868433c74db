namespace Pelwick.Gameplay;

/// <summary>The frog's will of general 8.</summary>
public static class VerEzController
{
    public static IEnumerator OnDamaged(Player player)
    {
        yield break;
    }

    /// <summary>众宾欢也, the button: the player invites any number of seats.</summary>
    public static IEnumerator InviteGuests(Player user)
    {
        List<Player> guests = [];
        yield return UI_MainPanel.Instance!.WaitForMultiPlayerSelection(seat => seat.IsAlive,
            $"【众宾欢也】：点击任意名角色（可包含自己），再次点击取消选中，确定后各摸 {user.frogWill} 张",
            int.MaxValue, chosen => guests = chosen);
        if (guests.Count > 0)
            yield return UseJoy(user, guests);
    }

    /// <summary>A computer seat invites its side at the beginning of its play phase, before any other skill.</summary>
    public static bool ComputerInvitesGuests(Player user) => false;

    public static bool CanUseJoy(Player? player) => false;

    public static IEnumerator UseJoy(Player user, IList<Player> selected)
    {
        yield break;
    }
}

public partial class Player
{
    public int frogWill;
    public int frogDrawBonus;
    public bool frogJoyUsed;
}
