/*
 * Fills the three chips of a battle's result: account experience, the general's experience and
 * coins, in that order in every array. The static Show finds the row under the given root and
 * hands it the reward; PlayAuthored writes the titles and starts CountUp. That routine then sets
 * each chip's number and scale every frame until all stand at their full gain.
 */
namespace Pelwick.Gameplay;

/// <summary>What a battle has brought: experience, the general's experience and coins, counted up from nothing.</summary>
public sealed class BattleRewardPresentation : Component
{
    private const int Chips = 3;
    private const float Seconds = 0.95f;
    private const float ChipSeconds = 0.7f;
    private const float NextChipAfter = 0.1f;
    private const float FirstScale = 0.84f;

    public Node[] authoredChips = null!;
    public Text[] authoredValues = null!;
    public Text[] authoredTitles = null!;

    private Routine? counting;

    /// <summary>The page of the result comes in slowly.</summary>
    private bool IsSeen => Node.Above<CanvasGroup>() is not { Alpha: < 0.5f };

    public static void Show(Node root, ProfileService.BattleReward reward)
    {
        // The pattern fails both when no row is found and when it has other than three chips. The
        // titles and values are indexed the same way, so they need three entries too.
        if (root.Find<BattleRewardPresentation>() is not { authoredChips.Length: Chips } row)
            throw new InvalidOperationException("Battle result requires its editor-authored reward view.");
        row.PlayAuthored(reward);
    }

    public void PlayAuthored(ProfileService.BattleReward reward)
    {
        // A count still running would go on writing the old gains into the same chips.
        Stop(counting);
        Node.Active = true;
        authoredTitles[0].Content = "账号经验" + (reward.AccountLevelUp ? " · 升级！" : "");
        // A general who reached the top level in this battle still shows the gain; one who was
        // there before shows only the title.
        var isFullyGrown = reward is { GeneralLevelAfter: ProfileService.GeneralMaxLevel, GeneralLevelUp: false };
        authoredTitles[1].Content = isFullyGrown
            ? $"{reward.GeneralName} · 已满级"
            : $"{reward.GeneralName ?? "武将"}经验" + (reward.GeneralLevelUp ? $" · Lv{reward.GeneralLevelAfter}" : "");
        authoredValues[1].Node.Active = !isFullyGrown;
        authoredTitles[2].Content = "铜钱";
        authoredChips[1].Active = !string.IsNullOrEmpty(reward.GeneralName);
        counting = Run(CountUp([reward.AccountGain, reward.GeneralGain, reward.CoinsGain]));
    }

    // The game stands still behind the result, so this counts real time.
    private IEnumerator CountUp(int[] gains)
    {
        // Time stands still while the page's alpha is below 0.5, so the count isn't spent unseen.
        // The chips run from 0 to 0.7, 0.1 to 0.8 and 0.2 to 0.9 seconds, all within the 0.95.
        for (var elapsed = 0f; elapsed < Seconds; elapsed += IsSeen ? Clock.RealDelta : 0)
        {
            // Fast at first, then slowing: halfway through its time a chip has the share 1 - 0.5³
            // = 0.875, so a gain of 40 reads +35 at scale 0.98.
            for (var i = 0; i < Chips; i++)
                Show(i, gains[i], 1 - MathF.Pow(1 - Ease.Share(elapsed, i * NextChipAfter, i * NextChipAfter + ChipSeconds), 3));
            yield return null;
        }
        for (var i = 0; i < Chips; i++)
            Show(i, gains[i], 1);
    }

    private void Show(int chip, int gain, float share)
    {
        authoredValues[chip].Content = $"+{MathF.Round(gain * share)}";
        authoredChips[chip].Scale = new(FirstScale + (1 - FirstScale) * share);
    }
}
