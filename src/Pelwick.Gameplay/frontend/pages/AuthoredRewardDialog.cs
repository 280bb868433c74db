/*
 * Show fills in the words, brings the dialog to the front and has the strip play its items; the
 * confirm button does no more than close it.
 */
namespace Pelwick.Gameplay;

/// <summary>Tells the player what he has just got or paid.</summary>
public class AuthoredRewardDialog : Component
{
    public Text title = null!;
    public AuthoredRewardStrip rewards = null!;
    public Button confirm = null!;
    public Text confirmCaption = null!;

    public void Show(IReadOnlyList<RewardIconStrip.Item> items, string heading, string caption)
    {
        title.Content = heading;
        confirmCaption.Content = caption;
        // The items are only shown here; closing grants or takes nothing.
        confirm.OnClick(Close);
        Node.Active = true;
        Node.Index = int.MaxValue;
        rewards.Show(items, animate: true);
    }

    public void Close() => Node.Active = false;
}
