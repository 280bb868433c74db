namespace Pelwick.Gameplay;

/// <summary>The board on which a player hands out titles; seats are picked for it at the table.</summary>
public static class ZodazevAssignmentUI
{
    public static bool IsAssigned(Player player) => false;

    public static bool CanSelect(Player player) => false;

    /// <summary>Whether a board is open, which then takes every click on a seat.</summary>
    public static bool TrySelectPlayer(Player player) => false;
}
