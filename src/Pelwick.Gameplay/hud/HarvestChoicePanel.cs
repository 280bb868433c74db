namespace Pelwick.Gameplay;

/// <summary>The window in which everybody sees the cards of 五谷丰登 and who takes which. It can be folded.</summary>
public sealed class HarvestChoicePanel : IDisposable
{
    private const float RowWidth = 1220;
    private const float CardGap = 12;
    private const float WidestCard = 148;
    private const float CardProportion = 165 / 113f;

    private static readonly List<HarvestChoicePanel> openPanels = [];
    private static readonly Color HoverGold = new(1, 0.89f, 0.66f);

    private readonly AuthoredHarvestView view;
    private readonly Vector2 windowSize;
    private readonly Vector2 windowPosition;
    private readonly Vector2 chooserPosition;
    private readonly Dictionary<Card, AuthoredCardFaceView> faces = [];
    private bool collapsed;
    private bool gaveWay;
    private Player? chooser;

    /// <summary>Takes the picked card, as long as one may be picked.</summary>
    private Action<Card>? selected;

    public HarvestChoicePanel(List<Card> cards)
    {
        PlayerInfoPanel.Instance?.Hide();
        view = BattleWindows.Open<AuthoredHarvestView>("HarvestPublicCards")!;
        windowSize = view.Window.Rect.Size;
        windowPosition = view.Window.Position;
        chooserPosition = view.Chooser.Node.Position;
        view.Fold.Clicked = () =>
        {
            GameAudioManager.Instance?.PlayUiClick();
            SetCollapsed(!collapsed);
        };
        openPanels.Add(this);
        RefreshCards(cards);
    }

    /// <summary>Whether such a window lies over the table.</summary>
    public static bool IsOpen
    {
        get
        {
            // A window also goes with its scene.
            for (var i = openPanels.Count - 1; i >= 0; i--)
            {
                if (!openPanels[i].view.Exists())
                    openPanels.RemoveAt(i);
            }
            return openPanels.Count > 0;
        }
    }

    /// <summary>The table's buttons lie below the window: it folds as long as they are needed.</summary>
    public static void GiveWay(bool buttonsNeeded)
    {
        foreach (var panel in openPanels)
        {
            if (!panel.view.Exists() || (buttonsNeeded ? panel.collapsed : !panel.gaveWay))
                continue;
            panel.gaveWay = buttonsNeeded;
            panel.SetCollapsed(buttonsNeeded);
        }
    }

    public void RefreshCards(List<Card> cards)
    {
        if (!view.Exists())
            return;
        EndChoice();
        foreach (var face in faces.Values)
            face.Node.Destroy();
        faces.Clear();

        var width = Math.Min(RowWidth / Math.Max(1, cards.Count) - CardGap, WidestCard);
        for (var i = 0; i < cards.Count; i++)
        {
            var card = cards[i];
            var node = Expansion16UI.CardFace(view.Cards, card, true);
            node.SizeDelta = new(width, width * CardProportion);
            node.Position = new((width + CardGap) * (i - (cards.Count - 1) / 2f), 0);
            var face = node.Get<AuthoredCardFaceView>()!;
            face.Button.Colors = face.Button.Colors with { Highlighted = HoverGold };
            face.Button.Clicked = () => Pick(card);
            faces[card] = face;
        }
    }

    /// <summary>Only the person at the screen picks here, and only in turn.</summary>
    private void Pick(Card card)
    {
        if (selected is not { } take || chooser is not { isAI: false, IsAlive: true } || chooser != TurnManager.Instance?.LocalPlayer)
            return;
        GameAudioManager.Instance?.PlayUiClick();
        EndChoice();
        take(card);
    }

    /// <param name="resolving">The seat's turn has come, but it may still be cancelled.</param>
    public void SetChooser(Player? player, bool resolving)
    {
        EndChoice();
        chooser = player;
        if (view.Exists())
            view.Chooser.Content = !player.Exists() ? "本次选牌已结束"
                : $"{player.seatIndex}号位 · {player.playerName}：{(resolving ? "正在结算此牌的效果" : "正在选择一张公开牌")}";
    }

    public void BeginChoice(Player player, Action<Card> completed)
    {
        PlayerInfoPanel.Instance?.Hide();
        SetChooser(player, false);
        if (!view.Exists())
            return;
        SetCollapsed(false);
        selected = completed;
        view.Chooser.Content += " · 点击一张牌获得";
        foreach (var face in faces.Values)
            face.SetClickable(true);
        SetTimeRemaining(1);
    }

    public void EndChoice()
    {
        selected = null;
        if (!view.Exists())
            return;
        foreach (var face in faces.Values)
            face.SetClickable(false);
        view.Timer.Node.Parent!.Active = false;
    }

    public void SetCollapsed(bool value)
    {
        collapsed = value;
        // The upper edge stays where it is.
        var height = collapsed ? view.CollapsedHeight : windowSize.Y;
        view.Window.Height = height;
        view.Window.Position = windowPosition + new Vector2(0, (windowSize.Y - height) * (1 - view.Window.Pivot.Y));
        view.Title.Active = view.Cards.Active = view.History.Node.Active = !collapsed;
        view.Chooser.Node.Position = collapsed ? chooserPosition with { Y = -view.CollapsedChooserTop } : chooserPosition;
        view.FoldLabel.Content = collapsed ? "▼" : "▲";
    }

    /// <param name="normalized">The share of the time that is left.</param>
    public void SetTimeRemaining(float normalized)
    {
        if (!view.Exists())
            return;
        view.Timer.Node.Parent!.Active = true;
        view.Timer.FillAmount = normalized;
    }

    public void ShowPicked(Player player, Card card, int remaining)
    {
        if (view.Exists())
            view.History.Content = UI_MainPanel.MarkNames($"{player.playerName}获得【{card.DisplayName}】 · 剩余 {remaining} 张");
    }

    public void Dispose()
    {
        EndChoice();
        openPanels.Remove(this);
        if (view.Exists())
            view.Canvas.Destroy();
    }
}
