/*
 * Plays a three-second scene in which portraits rise one after another and the rewards fade in
 * below them. Play starts the sequence, Present fills in pictures and names and then calls Show
 * with the elapsed time in each frame. Show derives every colour, position and size from that time
 * alone. At the end the portraits return to their places, the node is hidden and the callback
 * runs.
 */
namespace Pelwick.Gameplay;

/// <summary>The five heroes of the story rise into view above what the player has got for it.</summary>
public class AuthoredStoryRewards : Component
{
    private const float Duration = 3;
    private const float Rise = 83;

    private static readonly RewardIconStrip.Item[] Gains =
    [
        new("RecruitTicket", "招募令", ProfileService.OpeningRecruitTickets),
        new("Coin", "铜钱", ProfileService.VictoryCoins),
        new("ExperiencePack", "经验包", ProfileService.StarterExperiencePacks),
        new("LuckCard", "手气卡", ProfileService.StarterLuckCards),
        new("GeneralRerollCard", "换将卡", ProfileService.StarterRerollCards),
    ];

    public Image backdrop = null!;
    public AuthoredProgressionAtmosphere atmosphere = null!;
    public Image[] portraits = null!;
    public Text[] names = null!;
    public Text title = null!;
    public AuthoredRewardStrip rewards = null!;
    public CanvasGroup rewardGroup = null!;

    /// <summary>
    /// Taken once, before anything has moved. Were it taken on each run, a run that was cut short
    /// would leave shifted portraits as the new places.
    /// </summary>
    private (Vector2 Place, Vector2 Scale)[]? homes;

    /// <summary>
    /// A second call ends the run in progress, whose callback is then not reached.
    /// </summary>
    public void Play(Action? completed = null)
    {
        StopAll();
        Node.Active = true;
        Node.Index = int.MaxValue;
        Run(Sequence(completed));
    }

    private IEnumerator Sequence(Action? completed)
    {
        yield return Guarded(Present());
        Node.Active = false;
        completed?.Invoke();
    }

    private IEnumerator Present()
    {
        // Portraits and names are matched to the heroes by index, so the scene needs at least as
        // many of each.
        for (var i = 0; i < GeneralCatalog.StoryHeroes.Length; i++)
        {
            var hero = GeneralCatalog.StoryHeroes[i];
            portraits[i].Picture = ProgressionPages.StoryPortrait(hero);
            portraits[i].Prepare();
            names[i].Content = GeneralCatalog.Get(hero).Name;
        }
        rewards.Show(Gains, animate: true);

        homes ??= Array.ConvertAll(portraits, portrait => (portrait.Node.Position, portrait.Node.Scale));
        // Counts real time, and the loop ends before elapsed reaches the full duration.
        for (var elapsed = Clock.RealDelta; elapsed < Duration; elapsed += Clock.RealDelta)
        {
            Show(elapsed);
            yield return null;
        }
        for (var i = 0; i < portraits.Length; i++)
            (portraits[i].Node.Position, portraits[i].Node.Scale) = homes[i];
    }

    private void Show(float elapsed)
    {
        // Stays 1 until 2.62 seconds, then falls to 0 at 3; all that is shown is multiplied by it.
        var fade = Math.Min((Duration - elapsed) / 0.38f, 1);
        backdrop.Color = new(0.004f, 0.008f, 0.01f, 0.93f * Math.Min(5 * elapsed, 1) * fade);
        atmosphere.Animate(elapsed, fade * Math.Min(2 * elapsed, 1));
        title.Color = new(1, 0.94f, 0.8f, fade * Math.Min(4 * elapsed, 1));
        // Begins at 1.35 seconds and is full at 1.6.
        rewardGroup.Alpha = fade * Math.Clamp(4 * (elapsed - 1.35f), 0, 1);

        for (var i = 0; i < portraits.Length; i++)
        {
            // Each portrait starts 0.19 seconds after the one before and takes 0.43: the first
            // from 0.27 to 0.70, the fifth from 1.03 to 1.46. The cube makes it slow down; halfway
            // through its time it has risen by 0.875.
            var risen = 1 - MathF.Pow(1 - Math.Clamp((elapsed - 0.27f - 0.19f * i) / 0.43f, 0, 1), 3);
            var (place, scale) = homes![i];
            portraits[i].Node.Position = place - new Vector2(0, Rise * (1 - risen));
            portraits[i].Node.Scale = scale * (0.84f + 0.16f * risen);
            portraits[i].Color = Color.White.Alpha(fade * risen);
            names[i].Color = new(1, 0.75f, 0.35f, fade * risen);
        }
    }
}
