/*
 * Builds strips of reward cards and the dialog that shows such a strip over a page. Add makes an
 * empty strip with a hidden template, from which further cards can be made, and AddDialog puts a
 * strip into a modal window. Items, title and button caption arrive only with Show, so the texts
 * are built empty. ShowGrant takes the dialog already under the root, or builds it the first time.
 */
using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

/// <summary>Things gained or paid side by side, and the dialog that tells of them.</summary>
public static partial class RewardIconStrip
{
    /// <summary>
    /// Used both to build the dialog and to find it again; if the two differed, ShowGrant would add
    /// another dialog with each call.
    /// </summary>
    private const string DialogName = "RewardGranted";

    /// <summary>An empty strip.</summary>
    internal static AuthoredRewardStrip Add(Node parent, string name, Place place)
    {
        var strip = parent.AddRect(name, place);
        // The template lies inside the strip itself, switched off, and its MakeAnother runs
        // AddCard again.
        return strip.Add(new AuthoredRewardStrip { content = strip, template = strip.AddTemplate(AddCard) });
    }

    internal static AuthoredRewardDialog AddDialog(Node root)
    {
        var window = MenuOverlayUi.Modal(root, DialogName, "", new(1020, 510), out var veil);
        veil.Active = false;
        var confirm = RuntimeUiFactory.Button(window, "ConfirmReward", "", new(0.5f, 0.12f), Vector2.Zero, new(300, 64), null, fontSize: 27);
        // The component sits on the veil, not on the window, because ShowGrant looks for it on the
        // node named by DialogName.
        return veil.Add(new AuthoredRewardDialog
        {
            title = window.At("Title")!.Get<Text>()!,
            rewards = Add(window, "GrantedIcons", new(0.045f, 0.24f, 0.955f, 0.75f)),
            confirm = confirm,
            confirmCaption = confirm.Node.Find<Text>()!,
        });
    }

    private static RewardItemView AddCard(Node strip)
    {
        var card = strip.AddPanel("Reward", Place.Whole, Glass, Gold, 1);
        return card.Add(new RewardItemView
        {
            icon = card.AddFrame("Icon", new(0.14f, 0.42f, 0.86f, 0.95f)),
            amount = card.AddText("Amount", "", 30, new(0.02f, 0.19f, 0.98f, 0.42f), align: Align.Center, bold: true),
            itemName = card.AddText("ItemName", "", 18, new(0, 0.03f, 1, 0.2f), align: Align.Center),
        });
    }

    // Nothing here calls what follows.
    public static AuthoredRewardStrip Build(Node parent, string name, IReadOnlyList<Item> items, Place place, bool animate)
    {
        var strip = Add(parent, name, place);
        strip.Show(items, animate);
        return strip;
    }

    /// <summary>Tells the player what he has just got or paid, over the page.</summary>
    public static void ShowGrant(Node root, IReadOnlyList<Item> items, string title, string closeCaption)
        => (root.At(DialogName)?.Get<AuthoredRewardDialog>() ?? AddDialog(root)).Show(items, title, closeCaption);
}
