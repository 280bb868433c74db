namespace Pelwick.Gameplay;

/// <summary>The time of the player's own turn, in a window that covers the table's bar. It shows only while that time runs.</summary>
public sealed class OwnTimeBar : Component
{
    public Image left = null!;

    protected override void Frame()
    {
        var share = BattlePlayerPanel.LocalTimeLeft;
        left.Node.Parent!.Active = share > 0;
        GameUiTheme.SetBarProgress(left, share);
    }
}
