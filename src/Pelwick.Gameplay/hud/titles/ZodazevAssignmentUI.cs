namespace Pelwick.Gameplay;

/// <summary>The board on which a player hands out titles; seats are picked for it at the table.</summary>
public static class ZodazevAssignmentUI
{
    private const float Seconds = 60;

    private static ZodazevAssignmentBoard? active;

    private static ZodazevAssignmentBoard? Open => active.OrNone();

    /// <summary>Titles that nobody has when the time is up, or the computer takes over, go to those who have none.</summary>
    public static IEnumerator Choose(Player owner, List<Player> candidates, Action<Dictionary<ZodazevTitle, Player>> done)
    {
        if (candidates.Count == 0 || BattleWindows.Open<ZodazevAssignmentBoard>("ZodazevAssignment") is not { } board)
        {
            done([]);
            yield break;
        }

        var hud = UI_MainPanel.Instance;
        var deadline = SpecialSkillCinematicController.DecisionTime + Seconds;
        ResponsePauseTracker.Begin(owner, null);
        try
        {
            board.Initialize(candidates);
            active = board;
            hud?.StartPhaseTimer(Seconds);
            while (board.Exists() && !board.Confirmed && owner is { IsDead: false } && owner.Exists()
                && SpecialSkillCinematicController.DecisionTime < deadline)
            {
                board.timeLeft.FillAmount = (deadline - SpecialSkillCinematicController.DecisionTime) / Seconds;
                yield return null;
            }
            board.Choice.CompleteMissing();
            done(new(board.Choice.Assigned));
        }
        finally
        {
            if (active == board)
                active = null;
            ResponsePauseTracker.End(owner);
            hud?.StopPhaseTimer(true);
            board.Node.Destroy();
        }
    }

    public static bool IsAssigned(Player player) => TitleFor(player) != ZodazevTitle.None;

    /// <summary>What the open board gives the seat so far.</summary>
    public static ZodazevTitle TitleFor(Player player) => Open?.Choice.TitleOf(player) ?? ZodazevTitle.None;

    public static bool CanSelect(Player player) => Open?.CanSelect(player) == true;

    public static void LeaveToComputer()
    {
        if (Open is { } board)
            board.Confirmed = true;
    }

    /// <summary>Whether a board is open, which then takes every click on a seat.</summary>
    public static bool TrySelectPlayer(Player player)
    {
        if (Open is not { } board)
            return false;
        board.SelectPlayer(player);
        return true;
    }
}
