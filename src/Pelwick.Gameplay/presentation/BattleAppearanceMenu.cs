namespace Pelwick.Gameplay;

/// <summary>What a click on a seat offers: its player's record, the details of its general, and its looks. There is one
/// menu at a time, and it makes room as soon as the battle needs the player.</summary>
public sealed class BattleAppearanceMenu : Singleton<BattleAppearanceMenu>
{
    public Node authoredPopup = null!;
    public Button authoredProfile = null!;
    public Button authoredDetails = null!;
    public Button authoredSkins = null!;

    /// <summary>The seat that was clicked.</summary>
    private BattlePlayerPanel? owner;

    /// <summary>Opens the menu of a seat. A second click on the seat closes it.</summary>
    public static void Toggle(BattlePlayerPanel? panel)
    {
        if (panel is not { player: { } player } || !player.Exists() || AppearanceOverlayGuard.RequiredInteraction || Pointer.IsSecondHalf)
            return;
        GameAudioManager.Instance?.PlayUiClick();
        var isSecondClick = Instance is { } open && open.owner == panel;
        Instance?.Close();
        if (isSecondClick || RuntimeUiFactory.ContentRoot(panel.Node.Above<Canvas>()) is not { } page)
            return;
        GameplayAssets.Create<BattleAppearanceMenu>("UI/PortraitActions", page).Open(panel, player, page);
    }

    public void Close() => Node.Destroy();

    protected override void Frame()
    {
        if (!owner.Exists() || AppearanceOverlayGuard.RequiredInteraction || WasPressedOutside())
            Close();
    }

    protected override void LateFrame() => FollowPortrait();

    private void Open(BattlePlayerPanel panel, Player player, Node page)
    {
        owner = panel;
        authoredPopup.Get<EscapeButton>()!.Pressed = Close;
        Bind(authoredProfile, () => BattleProfileOverlay.Show(page, player));
        Bind(authoredDetails, () => PlayerInfoPanel.Instance?.Show(player));
        Bind(authoredSkins, () => SkinPage.Show(page, player.generalId, player));
        authoredSkins.Interactable = SkinPage.HasSkins(player.generalId);
        FollowPortrait();
    }

    private void Bind(Button button, Action action) => button.OnClick(() =>
    {
        PlayerInfoPanel.Instance?.Hide();
        action();
        Close();
    });

    /// <summary>The seat's own button covers all of its panel: a press there is the beginning of the second click, which
    /// would otherwise find no menu to close and open it anew.</summary>
    private bool WasPressedOutside()
        => Pointer.WasPressed && !Pointer.IsWithin(authoredPopup) && Pointer.Over?.IsBelow(owner!.Node) != true;

    /// <summary>Over the middle of the portrait, as far as the screen has room.</summary>
    private void FollowPortrait()
    {
        if (!owner.Exists())
            return;
        var room = ReleaseViewport.OutToTheSides(Node);
        var half = authoredPopup.Rect.Size / 2;
        var middle = Node.ToLocal(owner.PortraitEffectAnchor.WorldRect.Center);
        authoredPopup.LocalPosition = Vector2.Clamp(middle, room.Min + half, room.Max - half);
    }
}
