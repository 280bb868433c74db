namespace Pelwick.Gameplay;

/// <summary>The end of a battle: who has won, what it has brought and who played which role, and the two ways on.</summary>
public class UI_GameOverPanel : Component
{
    /// <summary>Over the moon's own warm white.</summary>
    private static readonly Color LostMoon = new(0.26f, 0.315f, 0.421f);
    private static readonly Color LostPortrait = new(0.48f, 0.56f, 0.69f);

    /// <summary>How much of its colours a portrait keeps after a defeat.</summary>
    private const float LostColors = 0.3f;

    /// <summary>Until the page stands there, the last blow can still be seen.</summary>
    private const float EntranceSeconds = 1;

    private static UI_GameOverPanel? instance;

    public bool authoredView;

    /// <summary>The page with the result. The battle stands still behind it.</summary>
    public Node? OverMainPanel;

    public Text? outcome;
    public Text ExpSummary = null!;
    public Text? RoleSummary;

    /// <summary>Plays the same mode again.</summary>
    public Button? Button;
    public Button? BackButton;
    public Image? moon;

    /// <summary>The player's general, and over it the same once more, which brings back the colours.</summary>
    public Image? portrait;
    public Image? portraitColors;

    private bool showsResult;

    /// <summary>The battle's panel. Whoever binds the scene makes it known, before it can wake.</summary>
    public static UI_GameOverPanel? Instance
    {
        get => instance.OrNone();
        set => instance = value;
    }

    /// <summary>All roles are open from here on.</summary>
    public static bool IsShowingResult => Instance is { showsResult: true };

    public virtual void ShowGameOverPanel(bool playerWon)
    {
        Call(() => PlayerInfoPanel.Instance?.Hide());
        showsResult = true;
        if (OverMainPanel.Exists())
        {
            OverMainPanel.Active = true;
            // Windows that were opened from a seat lie over everything else.
            Node.Index = OverMainPanel.Index = int.MaxValue;
            if (outcome.Exists())
                outcome.Content = playerWon ? "胜利" : "失败";
            // The page is the way out, whatever it cannot show.
            Call(() => ShowGeneral(playerWon));
            Call(UpdateExpSummary);
            Call(UpdateRoleSummary);
            if (GameSession.IsStoryBattle)
                Call(() => OfferStory(playerWon));
            Run(ComeIn(OverMainPanel.GetOrAdd<CanvasGroup>()));
        }
        // The next scene lets it run again.
        Clock.Scale = 0;
    }

    public void RestartGame() => GameSession.SelectMode(GameSession.SelectedMode);

    public void BackToMenu() => GameSession.LeaveBattle();

    protected override void Wake()
    {
        if (!authoredView)
            throw new InvalidOperationException("Battle result requires its editor-authored view.");
        Instance = this;
    }

    protected override void OnDestroy()
    {
        // It would keep the whole battle in memory.
        if (ReferenceEquals(instance, this))
            instance = null;
    }

    protected override IEnumerator? Start()
    {
        if (!OverMainPanel.Exists())
            return null;
        OverMainPanel.Active = showsResult;
        Connect(Button.OrNone() ?? OverMainPanel.Find<Button>(), RestartGame);
        Connect(BackButton, BackToMenu);
        return null;
    }

    private static void Connect(Button? button, Action action)
    {
        if (button.Exists())
            button.OnClick(action);
    }

    private static IEnumerator ComeIn(CanvasGroup page)
    {
        page.AsOne = true;
        for (var elapsed = 0f; elapsed < EntranceSeconds; elapsed += Clock.RealDelta)
        {
            var share = elapsed / EntranceSeconds;
            page.Alpha = Ease.Smooth(share * share);
            yield return null;
        }
        page.Alpha = 1;
    }

    private void ShowGeneral(bool playerWon)
    {
        if (!moon.Exists() || !portrait.Exists() || !portraitColors.Exists())
            return;
        portrait.Picture = portraitColors.Picture = BattlePortraits.Get(TurnManager.Instance?.LocalPlayer);
        Run(ShowWhenRead(portrait, portraitColors));
        if (playerWon)
            return;
        moon.Color = LostMoon;
        portrait.Node.GetOrAdd<CanvasGroup>().Grey = true;
        portrait.Color = LostPortrait;
        portraitColors.Color = LostPortrait.Alpha(LostColors);
    }

    /// <summary>Nowhere else is a general as large, and to read the picture takes longer than a frame.</summary>
    private static IEnumerator ShowWhenRead(Image portrait, Image colors)
    {
        portrait.Node.Active = colors.Node.Active = false;
        var reading = portrait.Prepare();
        while (!reading.IsCompleted)
            yield return null;
        portrait.Node.Active = colors.Node.Active = portrait.Picture is not null;
    }

    private void OfferStory(bool playerWon)
    {
        if (BackButton?.Node.Find<Text>() is { } label)
            label.Content = playerWon ? "继续剧情" : "返回序章";
        if (!Button.Exists() || !playerWon)
            return;
        // The story is not fought again: the way on is the only one, and stands where the eye looks for it.
        Button.Node.Active = false;
        if (!BackButton.Exists())
            return;
        BackButton.Node.Position = Button.Node.Position;
        BackButton.Node.SizeDelta = Button.Node.SizeDelta;
        BackButton.Node.Get<AuthoredStepButton>()?.Show(true);
    }

    private void UpdateExpSummary()
    {
        RequireReferences("Authored result summary is missing.");
        ExpSummary.Content = "";
        if (ProfileService.LastReward is not { } reward)
            return;

        BattleRewardPresentation.Show(OverMainPanel!, reward);
        var text = reward is { AccountGain: 0, CoinsGain: 0 } ? "本局未获得经验" : "";
        if (GameSession.IsStoryBattle && ProfileService.StoryCompleted)
        {
            text += $"五虎归队 · 招募令 ×{ProfileService.OpeningRecruitTickets} · 经验包 ×{ProfileService.StarterExperiencePacks}"
                + $" · 手气卡 ×{ProfileService.StarterLuckCards} · 换将卡 ×{ProfileService.StarterRerollCards}";
        }
        if (reward.RankScoreChange != 0)
            text += $"{(text == "" ? "" : "\n")}排位积分 {reward.RankScoreChange:+0;-0}";
        ExpSummary.Content = text;
        ExpSummary.Node.Active = text != "";
    }

    private void UpdateRoleSummary()
    {
        if (!RoleSummary.Exists())
            return;
        var turns = TurnManager.Instance;
        var hasRoles = turns is not null && (turns.IsIdentityMatch() || turns.IsLandlordMatch());
        RoleSummary.Content = hasRoles ? string.Join("  ", turns!.players.Select(RoleLine)) : "";
    }

    private static string RoleLine(Player seat)
    {
        var role = RoleRules.RoleName(seat.role);
        return $"<color={RoleRules.RoleColorHex(seat.role)}>{(seat.IsDead ? "†" : "")}{(role == "" ? "？" : role)}·{Text.Escape(seat.playerName)}</color>";
    }
}
