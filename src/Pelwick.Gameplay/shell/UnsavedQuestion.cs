namespace Pelwick.Gameplay;

/// <summary>Tells the player who closes the window that his progress is not saved: he may still make room for it. Meanwhile
/// the game stands still.</summary>
public sealed class UnsavedQuestion : Component
{
    private static UnsavedQuestion? open;

    private float pace;

    /// <summary>True when everything is saved, or the player has been told.</summary>
    public static bool MayQuit()
    {
        GameManager.Instance?.EndIfDecided();
        if (ProfileSaveSlots.SavePending() || open is not null)
            return true;
        open = GameplayAssets.Create<UnsavedQuestion>("UI/UnsavedQuestion");
        open.Node.Get<AuthoredActionDialog>()!.Show("退出游戏", ProfileSaveSlots.Trouble!, null, "仍然退出", Loop.Quit);
        return false;
    }

    protected override void OnEnable() => (pace, Clock.Scale) = (Clock.Scale, 0);

    protected override void OnDisable()
    {
        open = null;
        Clock.Scale = pace;
        Node.Above<Canvas>()!.Node.Destroy();
    }
}
