using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

/// <summary>Round buttons, and windows that lie over a page until they are closed.</summary>
public static class MenuOverlayUi
{
    private static readonly Color Veil = new(0, 0.01f, 0.02f, 0.78f);

    /// <param name="position">From the page's top right corner.</param>
    public static Button SmallButton(Node root, string name, string title, Vector2 position, Action action)
        => CircularButton(root, name, title, Vector2.One, position, 82, action);

    /// <param name="iconName">The icon, where it is not called like the button.</param>
    public static Button CircularButton(Node root, string name, string label, Vector2 anchor, Vector2 position, float diameter, Action action, string? iconName = null)
    {
        var circle = RuntimeUiFactory.FixedPanel(root, name, anchor, position, new(diameter), Color.White);
        var look = circle.Get<Image>()!;
        look.Picture = GameplayAssets.Load<Picture>($"UI/CommonRound/{iconName ?? name}");
        look.PreserveAspect = true;
        circle.Add<CircleButtonRaycast>();
        circle.AddText("Label", label, diameter >= 100 ? 25 : 18, new(0, 0, 1, 0, -18, -29, 18, -2), align: Align.Center);
        if (look.Picture is null)
        {
            look.Color = Glass;
            circle.AddText("Fallback", label, 20, Place.Whole, SoftGold, Align.Center);
        }
        if (name == "Mail")
            UnreadMailBadge.Attach(circle);
        return Clickable(circle, action);
    }

    /// <summary>Returns the window; the veil behind it covers everything that lies on the page.</summary>
    public static Node Modal(Node root, string name, string title, Vector2 size, out Node veil)
    {
        veil = RuntimeUiFactory.PanelRect(root, name, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero, Veil);
        var window = veil.AddPanel("Window", Place.Around(new(0.5f), Vector2.Zero, size), Glass, Gold, cut: 24);
        window.AddArt("Seal", "UI/BronzeMedallion", new(0.15f, 0, 0.85f, 1), new(1, 0.8f, 0.45f, 0.055f));
        window.AddText("Title", title, 38, new(0, 0.76f, 1, 1, 30, 0, -30, -10), SoftGold, Align.Center, bold: true);
        return window;
    }

    public static void ShowMail(Node root) => MailboxPage.Show(root);

    /// <summary>A window that asks before something is done.</summary>
    public static AuthoredActionDialog Question(Node root, string name, Vector2 size, Place detail, float detailSize)
    {
        var window = Modal(root, name, "", size, out var veil);
        veil.Active = false;
        var confirm = Answer("Confirm", 0.3f, "");
        return veil.Add(new AuthoredActionDialog
        {
            title = window.At("Title")!.Get<Text>()!,
            detail = window.AddText("Detail", "", detailSize, detail, align: Align.Center),
            hint = window.AddText("Hint", "", 21, new(0.05f, 0, 0.95f, 0, 0, 118, 0, 162), SecondaryText, Align.Center),
            art = window.AddFrame("Art", default),
            confirm = confirm,
            confirmCaption = confirm.Node.Find<Text>()!,
            cancel = Answer("Cancel", 0.7f, "取消"),
        });

        Button Answer(string answer, float across, string caption)
            => RuntimeUiFactory.Button(window, answer, caption, new(across, 0), new(0, 64), new(280, 66), null);
    }

    // Nothing here calls what follows: the windows are only hidden, to be shown again.
    public static void Close(Node? veil) => veil?.Destroy();
}
