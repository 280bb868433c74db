namespace Pelwick.Gameplay;

/// <summary>
/// Sits on the badge with a seat's hand count. Where the local player may see that hand, the badge has a colour of its
/// own and shows the cards: under the pointer, or for as long as the player wants after a click.
/// </summary>
public sealed class PlayerHandPreview : Component, IPointerEnter, IPointerExit, IPointerClick
{
    /// <summary>From the badge to the window.</summary>
    private const float Gap = 12;

    private static readonly Color TeammateColor = new(0.055f, 0.25f, 0.58f, 0.9f);
    private static readonly Color PublicColor = new(0.6f, 0.08f, 0.065f, 0.9f);

    private readonly List<(Card Card, CardSuit Suit)> shownCards = [];
    private Player? player;
    private AuthoredHandPreviewView? preview;
    private Image? badge;
    private Color badgeColor;

    /// <summary>Opened by a click, the window stays when the pointer leaves.</summary>
    private bool pinned;

    /// <summary>When the window was opened or its badge clicked.</summary>
    private int openedFrame;
    private Vector2 tapStart;
    private bool tracksTap;
    private bool tapMoved;

    private bool IsOpen => preview.Exists() && preview.Node.Active;

    public void Configure(Player? owner)
    {
        if (owner != player)
            ClosePreview();
        player = owner;
        UpdateBadge();
    }

    /// <summary>The seat has changed.</summary>
    public void RefreshIfOpen()
    {
        UpdateBadge();
        if (IsOpen && !(CanView() && shownCards.SequenceEqual(player!.handCards.Select(AsShown))))
            ShowPreview();
    }

    /// <summary>A skill can give a card another suit while it is held.</summary>
    private static (Card Card, CardSuit Suit) AsShown(Card card) => (card, card.suit);

    private void UpdateBadge()
    {
        if (badge is null)
        {
            badge = Node.Get<Image>();
            if (badge is null)
                return;
            badgeColor = badge.Color;
        }
        badge.Color = !IsOtherAlive() ? badgeColor
            : IsTeammateHand() ? TeammateColor
            : NewFiveController.PublicHand(player) ? PublicColor
            : badgeColor;
    }

    /// <summary>Not beside the opening hand: the window would lie over the choice and the note.</summary>
    private bool CanView()
        => !BattleMenuController.OpeningChoiceActive && IsOtherAlive() && player!.handCards.Count > 0
            && (NewFiveController.PublicHand(player) || IsTeammateHand());

    private bool IsOtherAlive()
        => player.Exists() && player.IsAlive && TurnManager.Instance?.LocalPlayer is { } local && local != player;

    private bool IsTeammateHand()
        => TurnManager.Instance is { } turns && turns.ArePartners(turns.LocalPlayer, player);

    private void ShowPreview()
    {
        if (!CanView())
        {
            ClosePreview();
            return;
        }
        preview ??= GameplayAssets.Create<AuthoredHandPreviewView>("UI/HandPreview", RuntimeUiFactory.ContentRoot(Node.Above<Canvas>()));
        preview.Node.Get<EscapeButton>()!.Pressed = ClosePreview;
        openedFrame = Clock.FrameCount;
        var opens = !IsOpen;
        preview.Node.Active = true;

        var hand = player!.handCards;
        preview.Hint.Content = $"{(NewFiveController.PublicHand(player) ? "公开手牌 · " : "")}{player.playerName} · {hand.Count}张\n滑动查看 · 轻点屏幕收起";
        foreach (var old in preview.Content.Children.ToArray())
            old.Destroy();
        foreach (var card in hand)
        {
            var face = preview.CardTemplate.Copy(preview.Content);
            face.Node.Active = true;
            face.Bind(card, reveal: true);
            face.Button.Interactable = false;
            face.PointedAt = pointed => UI_MainPanel.Instance?.PointAtCard(pointed);
        }
        if (opens)
            preview.Scroll.NormalizedPosition = Vector2.Zero;
        shownCards.Clear();
        shownCards.AddRange(hand.Select(AsShown));
        PositionPreview(preview.Node);
    }

    /// <summary>On the side of the badge that has room, for over the badge it would take the pointer away, and over everything
    /// else.</summary>
    private void PositionPreview(Node window)
    {
        var page = window.Parent!;
        var area = Node.WorldRect;
        var corner = page.ToLocal(new(area.Right, area.Top));
        var room = page.Rect;
        var fits = corner.X + Gap + window.Width <= room.Right;
        // At the right the note that explains the cards needs its usual place.
        var hud = fits ? null : UI_MainPanel.Instance;
        var note = hud?.cardDescriptionBubble;
        var lowest = window.Height + (note.Exists() ? page.ToLocal(new(0, note.Node.WorldRect.Top)).Y + hud!.NoteDescent + Gap : room.Y);
        window.LocalPosition = new(
            fits ? corner.X + Gap : page.ToLocal(new(area.X, area.Top)).X - Gap - window.Width,
            Math.Clamp(corner.Y, lowest, Math.Max(lowest, room.Top)));
        window.Index = page.Children.Count - 1;
    }

    public void ClosePreview()
    {
        pinned = tracksTap = false;
        if (preview.Exists())
            preview.Node.Active = false;
    }

    public void OnPointerEnter(PointerEvent data) => ShowPreview();

    public void OnPointerExit(PointerEvent data)
    {
        if (!pinned)
            ClosePreview();
    }

    public void OnPointerClick(PointerEvent data)
    {
        // With nothing to show the badge is a part of the seat like any other.
        if (!CanView())
        {
            Node.Above<Button>()?.OnPointerClick(data);
            return;
        }
        if (BattlePlayerPanel.TryPick(player))
            return;
        // A press on the badge is no tap on the table.
        (tracksTap, openedFrame) = (false, Clock.FrameCount);
        if (Pointer.IsSecondHalf)
            return;
        GameAudioManager.Instance?.PlayUiClick();
        if (pinned && IsOpen)
        {
            ClosePreview();
            return;
        }
        ShowPreview();
        pinned = IsOpen;
    }

    /// <summary>A tap anywhere closes the window; the click that opened it does not, nor a press that moves the cards.</summary>
    protected override void LateFrame()
    {
        if (!IsOpen || Clock.FrameCount <= openedFrame + 1)
            return;
        if (Pointer.IsDown || Pointer.WasPressed)
        {
            if (!tracksTap)
                (tracksTap, tapMoved, tapStart) = (true, false, Pointer.Position);
            tapMoved |= Vector2.Distance(tapStart, Pointer.Position) >= Pointer.LongestSlip;
        }
        else if (tracksTap)
        {
            tracksTap = false;
            if (!tapMoved)
                ClosePreview();
        }
    }

    protected override void OnDestroy() => preview.OrNone()?.Node.Destroy();
}
