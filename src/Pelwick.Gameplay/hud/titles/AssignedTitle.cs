/*
 * Asks the open board in every frame which title this seat has, and touches the mask, icon and
 * caption only when the answer differs from the one last shown.
 */
namespace Pelwick.Gameplay;

/// <summary>Shows on a seat which title the open board gives it.</summary>
public sealed class AssignedTitle : Component
{
    public Node mask = null!;
    public Image icon = null!;
    public Text caption = null!;

    private BattlePlayerPanel? panel;
    private ZodazevTitle shown;

    protected override void Frame()
    {
        // Searched for again each frame until one is found.
        panel ??= Node.Above<BattlePlayerPanel>();
        var title = panel?.Player is { } seat ? ZodazevAssignmentUI.TitleFor(seat) : ZodazevTitle.None;
        if (title == shown)
            return;
        shown = title;
        mask.Active = title != ZodazevTitle.None;
        if (!mask.Active)
            return;
        icon.Picture = ZodazevTitleArt.Get(title);
        caption.Content = title.ToString();
    }
}
