/*
 * A click draws through ProfileService, which settles the result before anything is shown; the
 * stage then only plays it and calls ShowResult when done. From the draw until OfferAgain has
 * waited, the recruiting flag keeps both recruit buttons shut. RefreshResources reads that flag
 * and the purse, so it has to follow every change of either.
 */
namespace Pelwick.Gameplay;

/// <summary>Spends recruit tickets on generals, one or ten at a time.</summary>
public sealed class AuthoredRecruitmentPage() : AuthoredScenePage("Recruitment page")
{
    /// <summary>Whoever clicks on to hurry the reveal needs so long to see that it is over, and would spend another ticket.</summary>
    private const float LateClickSeconds = 0.8f;

    public Button backButton = null!;
    public Button shopButton = null!;
    public Button onceButton = null!;
    public Button tenButton = null!;
    public Text coins = null!;
    public Text tickets = null!;
    public Text shards = null!;
    public Text resultTitle = null!;
    public Text resultBody = null!;
    public AuthoredRecruitmentStage stage = null!;

    /// <summary>
    /// True from a successful draw until the pause after its reveal is over.
    /// </summary>
    private bool recruiting;

    protected override void Bind()
    {
        backButton.OnClick(Open(GameSession.MainMenuScene));
        shopButton.OnClick(AuthoredShopPage.OpenForGenerals);
        onceButton.OnClick(() => Recruit(1));
        tenButton.OnClick(() => Recruit(10));
        stage.Node.Active = false;
        RefreshResources();
    }

    private void RefreshResources()
    {
        var purse = ProfileService.Data.currency!;
        coins.Content = $"× {purse.coins}";
        tickets.Content = $"× {purse.recruitTickets}";
        shards.Content = $"× {purse.souls}";
        Offer(onceButton, 1);
        Offer(tenButton, 10);
        // Points to the largest draw the tickets allow: 12 tickets mark ten, 3 mark one, 0 the
        // shop. With all generals owned it passes null, so none of the three is picked.
        AuthoredStepButton.Mark(ProfileService.HasAllGenerals ? null : purse.recruitTickets switch
        {
            >= 10 => tenButton,
            >= 1 => onceButton,
            _ => shopButton,
        }, onceButton, tenButton, shopButton);

        void Offer(Button button, int count)
        {
            // The price is coloured by the tickets alone, so it doesn't look too dear merely
            // because a reveal is running.
            var isPayable = purse.recruitTickets >= count;
            button.Interactable = !recruiting && isPayable;
            if (button.Node.Get<AuthoredStepButton>()?.price is { } price)
                price.Content = GameUiTheme.Price($"×{count}", isPayable);
        }
    }

    private void Recruit(int count)
    {
        if (recruiting)
            return;
        // Too few tickets change only the texts: the flag stays false and the buttons as they
        // were.
        if (!ProfileService.TryRecruit(count, out var drawn))
        {
            resultTitle.Content = "招募令不足";
            resultBody.Content = "可在商店购买招募令";
            return;
        }
        // Set before the refresh, which reads it to disable both buttons and also shows the
        // tickets now left.
        recruiting = true;
        RefreshResources();
        resultTitle.Content = "将星回应中…";
        resultBody.Content = count == 10 ? "十位武将即将依次揭晓" : "请稍候";
        stage.Play(drawn!, () => ShowResult(drawn!));
    }

    private void ShowResult(List<ProfileService.RecruitResult> drawn)
    {
        var shardsGained = drawn.Sum(result => result.ShardsGained);
        // A single draw names its general; any other count gets only the sums.
        if (drawn is [var only])
        {
            resultTitle.Content = $"{(only.IsNew ? "新武将" : "重复武将")} · {only.GeneralName}";
            resultBody.Content = only.IsNew ? "已加入武将名录" : $"通用碎片 +{shardsGained}";
        }
        else
        {
            resultTitle.Content = "十连招募完成";
            resultBody.Content = $"新武将 × {drawn.Count(result => result.IsNew)}\n通用碎片 +{shardsGained}";
        }
        Run(OfferAgain());
    }

    private IEnumerator OfferAgain()
    {
        // Real time, so the pause doesn't depend on the speed of the game.
        yield return Wait.RealSeconds(LateClickSeconds);
        // A click that is under way was meant for the reveal, too.
        Pointer.Renew(onceButton.Node);
        Pointer.Renew(tenButton.Node);
        // Cleared before the refresh, or the buttons would stay disabled.
        recruiting = false;
        RefreshResources();
    }
}
