namespace Pelwick.Gameplay;

/// <summary>Whether the running battle uses the places laid out in its scene, and who sits where in them.</summary>
public static class RuntimeBattleLayout
{
    /// <summary>A battle view has bound its scene. Every page that binds clears both flags first.</summary>
    public static bool Active { get; set; }

    public static bool SavedScene { get; set; }

    public static bool UseSavedSceneLayout
    {
        get
        {
            if (AuthoredBattleView.Current is { } view && ReferenceEquals(view.Scene, Scenes.Active))
                return true;
            // No other table is laid out in a scene.
            if (GameSession.SelectedMode is not (GameMode.Duel or GameMode.Team2v2))
                return false;
            return SavedScene
                || (Scenes.Find<BattleSceneLayout>() is { Node.IsActiveInTree: true } && Scenes.Find<UI_MainPanel>() is not null);
        }
    }

    /// <summary>Place 1 shows the local seat; the next ones follow in seat order, round the table.</summary>
    public static int SeatForVisualSlot(int localSeat, int visualSlot, int seatCount)
    {
        if (seatCount <= 0)
            return 1;
        var local = Math.Clamp(localSeat, 1, seatCount);
        var slot = Math.Clamp(visualSlot, 1, seatCount);
        return (local - 1 + slot - 1) % seatCount + 1;
    }
}
