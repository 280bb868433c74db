namespace Pelwick.Gameplay;

/// <summary>Chat and gifts: small things to do at the table while others think. Nobody ever answers.</summary>
public sealed partial class BattleSocialController : Component
{
    private const float ChatPause = 1.5f;
    private const int LongestMessage = 60;

    /// <summary>Before the first turn the buttons are at the right, and the windows stand over the battle log.</summary>
    private static readonly Vector2 BesideOpeningChoice = new(-880, 0);

    private UI_MainPanel owner = null!;
    private BattleSocialConfig config = null!;
    private AuthoredBattleSocialView view = null!;
    private SocialHandAreaView area = null!;
    private CopiedRows<AuthoredChoiceButton> lines = null!;
    private CopiedRows<AuthoredChoiceButton> gifts = null!;
    private CopiedRows<Button> targets = null!;

    /// <summary>The one window that is open.</summary>
    private Node? modal;

    // In real time.
    private float nextChat;
    private float nextGift;
    private Routine? bubbleRoutine;

    /// <summary>A gift looks for its target, and says so where the table's own prompts stand.</summary>
    public bool IsAiming => view.Exists() && view.Targets.Active;

    public static void Install(UI_MainPanel panel)
    {
        if (panel.Node.Get<BattleSocialController>() is not null)
            return;
        var social = panel.Node.Add<BattleSocialController>();
        social.owner = panel;
        social.config = BattleSocialConfig.Load();
    }

    public void ShowChat()
    {
        if (!owner.SocialPlayer.Exists())
            return;
        Open(view.Chat);
        var general = owner.SocialPlayer.generalId;
        view.ChatTitle.Content = $"{GeneralCatalog.Get(general).Name} · 聊天";
        lines.Show([.. config.LinesFor(general)], (row, line)
            => row.Bind(line.Caption, () => SendChat(line.Words, line.voiceAddress), selected: false));
        view.LineScroll.NormalizedPosition = Vector2.One;
        // A phone's keyboard would cover the lines.
        if (!ReleaseViewport.MobilePlatform)
            view.Message.Focus();
    }

    /// <param name="voice">The address of the recording, if there is one.</param>
    public void SendChat(string text, string? voice = null)
    {
        if (string.IsNullOrWhiteSpace(text) || Clock.RealTime < nextChat)
            return;
        nextChat = Clock.RealTime + ChatPause;
        CloseModal();
        Stop(bubbleRoutine);
        bubbleRoutine = Run(ShowBubble(Shorten(text.Trim())));
        GameAudioManager.EnsureExists().PlayChatVoice(voice ?? "");
    }

    public void CloseModal()
    {
        if (modal.Exists())
            modal.Active = false;
        modal = null;
    }

    protected override IEnumerator? Start()
    {
        BindView();
        SetUpHandArea();
        return null;
    }

    protected override void LateFrame()
    {
        // Start has said what is missing.
        if (!area.Exists())
            return;
        var mayJoinIn = owner.SocialPlayer is { IsDead: false };
        area.Sort.Interactable = area.Chat.Interactable = area.Gift.Interactable = mayJoinIn;
        if (modal.Exists() && !mayJoinIn)
            CloseModal();
        view.Windows.Position = BattleMenuController.OpeningChoiceActive ? BesideOpeningChoice : default;
    }

    private void BindView()
    {
        view = owner.Node.Above<AuthoredBattleView>() is { } battle
            ? battle.Social.OrNone() ?? throw new InvalidOperationException("BattleCanvas is missing its authored social view.")
            : GameplayAssets.Create<AuthoredBattleSocialView>("UI/BattleSocial", owner.Node);
        lines = new(view.LineTemplate, view.Lines);
        gifts = new(view.GiftTemplate, view.GiftContent);
        targets = new(view.TargetTemplate, view.TargetContent);
        view.ChatClose.OnClick(CloseModal);
        view.GiftsClose.OnClick(CloseModal);
        view.CancelTargets.OnClick(CloseModal);
        view.Send.OnClick(SendWritten);
        view.Message.Submitted = _ => view.Send.Click();
        view.Chat.Active = view.Gifts.Active = view.Targets.Active = view.Bubble.Active = false;
    }

    private void SendWritten()
    {
        SendChat(view.Message.Content);
        // Where nothing was sent the chat is still open, and the player writes on.
        if (view.Chat.Active)
            view.Message.Focus();
        else
            view.Message.Content = "";
    }

    /// <summary>Puts the hand behind its window, and the buttons beside it.</summary>
    private void SetUpHandArea()
    {
        var hand = owner.CardItemParent;
        var scroll = hand.Above<ScrollView>();
        var host = scroll?.Node ?? hand.Parent!;
        area = host.Find<SocialHandAreaView>() ?? view.HandAreaPrefab.Create<SocialHandAreaView>(host);
        hand.SetParent(area.Viewport);
        if (scroll is not null)
            (scroll.Viewport, scroll.Content) = (area.Viewport, hand);
        area.Sort.OnClick(owner.SortHandDisplay);
        area.Chat.OnClick(ShowChat);
        area.Gift.OnClick(ShowGifts);
    }

    private void Open(Node window)
    {
        CloseModal();
        modal = window;
        window.Active = true;
        // What the player has just said may still stand there.
        view.Windows.Index = int.MaxValue;
    }

    /// <summary>Never between the two halves of one sign.</summary>
    private static string Shorten(string text)
        => text.Length <= LongestMessage ? text
            : text[..(char.IsHighSurrogate(text[LongestMessage - 1]) ? LongestMessage - 1 : LongestMessage)];
}
