namespace Pelwick.Gameplay;

/// <summary>The window in which everybody sees open cards and who takes which. It can be folded.</summary>
public sealed class HarvestChoicePanel : IDisposable
{
    private const float RowWidth = 1220;
    private const float CardGap = 12;
    private const float WidestCard = 148;
    private const float CardProportion = 165 / 113f;

    /// <summary>Between the cards and the sides of the window, both together.</summary>
    private const float WindowMargin = 108;

    /// <summary>So wide it stands beside the battle log, and has room for the line above the cards. A wider one covers the
    /// log whole, for half a log cannot be read.</summary>
    private const float NarrowWindow = 944;

    private const float SmallCardGap = 4;

    /// <summary>Between who chooses and who has chosen. With less they read as one sentence.</summary>
    private const float TextGap = 40;

    private static readonly List<HarvestChoicePanel> openPanels = [];
    private static readonly Color HoverGold = new(1, 0.89f, 0.66f);

    private readonly AuthoredHarvestView view;
    private readonly float widest;
    private bool collapsed;
    private bool gaveWay;
    private Player? chooser;

    /// <summary>Takes the picked card, as long as one may be picked.</summary>
    private Action<Card>? selected;

    /// <param name="title">The trick or the skill that has laid the cards open.</param>
    public HarvestChoicePanel(List<Card> cards, string title)
    {
        PlayerInfoPanel.Instance?.Hide();
        view = BattleWindows.Open<AuthoredHarvestView>("HarvestPublicCards")!;
        view.Title.Content = title;
        widest = view.Window.Width;
        view.Fold.Clicked = view.Unfold.Clicked = () =>
        {
            GameAudioManager.Instance?.PlayUiClick();
            SetCollapsed(!collapsed);
        };
        openPanels.Add(this);
        BattleWindows.Fill(view, () => RefreshCards(cards));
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

    /// <summary>Whether one covers the middle of the table.</summary>
    public static bool IsSpread => IsOpen && openPanels.Exists(panel => !panel.collapsed);

    /// <summary>The table's buttons, what else is asked and the cards in use lie below the window: for them it folds, until
    /// the next seat chooses.</summary>
    public static void GiveWay()
    {
        foreach (var panel in openPanels)
        {
            if (!panel.view.Exists() || panel.collapsed)
                continue;
            panel.SetCollapsed(true);
            panel.gaveWay = true;
        }
    }

    public void RefreshCards(List<Card> cards)
    {
        if (!view.Exists())
            return;
        EndChoice();
        if (LeavesGaps(cards))
            return;
        foreach (var old in view.Cards.Children.ToArray())
            old.Destroy();
        ShowSmallCards(cards);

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
            face.PointedAt = PointAt;
        }
        view.Window.Width = (width + CardGap) * cards.Count - CardGap + WindowMargin > NarrowWindow ? widest : NarrowWindow;
    }

    /// <summary>As long as the pointer rests on a card, the others keep their places: the player reads what it does, or is about
    /// to take it.</summary>
    private bool LeavesGaps(List<Card> cards)
    {
        var shown = view.Canvas.All<AuthoredCardFaceView>().Where(face => face.Card is not null).ToLookup(face => cards.Contains(face.Card!));
        if (!shown[true].Any(face => face.IsPointed))
            return false;
        foreach (var taken in shown[false])
        {
            var group = taken.Node.GetOrAdd<CanvasGroup>();
            group.Alpha = 0;
            group.CatchesPointer = false;
        }
        return true;
    }

    private void ShowSmallCards(List<Card> cards)
    {
        var row = view.smallCards.Node;
        foreach (var old in row.Children.ToArray())
            old.Destroy();
        foreach (var card in cards)
        {
            var face = view.smallCard.Copy(row);
            face.Node.Active = true;
            face.Bind(card, reveal: true);
            face.Button.Clicked = () => Pick(card);
            face.PointedAt = PointAt;
        }
        var width = view.smallCard.Node.Width;
        view.smallCards.Spacing = Math.Min(SmallCardGap, (row.Width - width * cards.Count) / Math.Max(1, cards.Count - 1));
    }

    private static void PointAt(Card? card) => UI_MainPanel.Instance?.PointAtCard(card);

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
        if (!view.Exists())
            return;
        if (gaveWay && !resolving)
            SetCollapsed(false);
        Announce(!player.Exists() ? "本次选牌已结束"
            : $"{player.seatIndex}号位 · {player.playerName}：{(resolving ? "正在结算此牌的效果" : "正在选择一张公开牌")}");
    }

    /// <summary>The last pick stands in the same line, as long as there is room for both.</summary>
    private void Announce(string text)
    {
        view.Chooser.Content = text;
        view.History.Node.Active = view.Chooser.PreferredSize().X + TextGap + view.History.PreferredSize().X <= view.Chooser.Node.Width;
    }

    public void BeginChoice(Player player, Action<Card> completed)
    {
        PlayerInfoPanel.Instance?.Hide();
        SetChooser(player, false);
        if (!view.Exists())
            return;
        SetCollapsed(false);
        selected = completed;
        Announce(view.Chooser.Content + " · 点击一张牌获得");
        SetClickable(true);
        SetTimeRemaining(1);
    }

    public void EndChoice()
    {
        selected = null;
        if (!view.Exists())
            return;
        SetClickable(false);
        view.Timer.Node.Parent!.Active = view.FoldedTimer.Node.Parent!.Active = false;
    }

    /// <summary>The large ones and the small ones: each can be taken.</summary>
    private void SetClickable(bool value)
    {
        foreach (var face in view.Canvas.All<AuthoredCardFaceView>())
            face.SetClickable(value);
    }

    public void SetCollapsed(bool value)
    {
        collapsed = value;
        gaveWay = false;
        view.Folded.Active = collapsed;
        view.Window.Active = !collapsed;
    }

    /// <param name="normalized">The share of the time that is left.</param>
    public void SetTimeRemaining(float normalized)
    {
        if (!view.Exists())
            return;
        view.Timer.Node.Parent!.Active = view.FoldedTimer.Node.Parent!.Active = true;
        view.Timer.FillAmount = view.FoldedTimer.FillAmount = normalized;
    }

    public void ShowPicked(Player player, Card card, int remaining)
    {
        if (!view.Exists())
            return;
        view.History.Content = UI_MainPanel.MarkNames($"{player.playerName}获得【{card.DisplayName}】 · 剩余 {remaining} 张");
        Announce(view.Chooser.Content);
    }

    public void Dispose()
    {
        EndChoice();
        openPanels.Remove(this);
        if (view.Exists())
            view.Canvas.Destroy();
    }
}
