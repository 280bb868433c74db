/*
 * Shows the result of a contest on one banner that is reused. ShowPindianResult and ShowBoyiResult
 * turn their numbers into texts and a success flag, and ShowContestResult waits for its turn,
 * fills in the banner and runs PlayContest, which drives it frame by frame. IsBoyiResultPlaying is
 * both the public state and the lock that keeps results from overlapping, for either kind of
 * contest. The methods return routines, so nothing is shown until the caller runs them.
 */
namespace Pelwick.Gameplay;

// How a contest between two players has ended, across the middle of the table. The battle waits for it.
public partial class BattleVfxController
{
    private const float ContestSeconds = 1.8f;
    private const float StillContestSeconds = 1.1f;

    private static readonly Color ContestSweep = new(1, 0.9f, 0.62f);
    private static readonly ContestLook Success = new(new(1, 0.76f, 0.32f), new(1, 0.97f, 0.81f), new(1, 0.66f, 0.25f));
    private static readonly ContestLook NoSuccess = new(new(0.48f, 0.66f, 0.84f), new(0.94f, 0.98f, 1), new(0.52f, 0.72f, 0.91f));

    /// <summary>Made for the first result and then used for all.</summary>
    private ContestBanner? contest;

    /// <summary>The result of a contest is being shown.</summary>
    public bool IsBoyiResultPlaying { get; private set; }

    /// <summary>Two players have compared the ranks of their cards.</summary>
    public virtual IEnumerator ShowPindianResult(Player? owner, Player? target, int ownRank, int targetRank)
    {
        // A draw has a title of its own but counts as no success: 7 against 7 appears in the
        // cooler colours and without the celebration.
        var title = ownRank > targetRank ? "拼点胜利" : ownRank < targetRank ? "拼点失败" : "拼点平局";
        return ShowContestResult(owner, target, ownRank > targetRank, title, "拼 点 · 揭 晓", $"{ownRank}  对  {targetRank}");
    }

    /// <param name="wrong">How many of the wager's two guesses did not hold.</param>
    public virtual IEnumerator ShowBoyiResult(Player? owner, Player? source, int wrong)
    {
        // Success takes two wrong guesses; one wrong guess is still a failure, though it has its
        // own text.
        var details = wrong switch { 2 => "两项猜测均不成立", 1 => "一项猜测不成立", _ => "两项猜测均成立" };
        return ShowContestResult(owner, source, wrong == 2, BoyiResultLabel(wrong), "博 弈 · 揭 晓", details);
    }

    public static string BoyiResultLabel(int wrong) => wrong == 2 ? "博弈成功" : "博弈失败";

    /// <summary>Ends when the banner is gone, which comes after the one that is on the screen already.</summary>
    public IEnumerator ShowContestResult(Player? owner, Player? source, bool success, string title, string header, string details)
    {
        // A stopped layer ends the wait as well, so that a caller is not held up by it.
        while (IsRunning && IsBoyiResultPlaying)
            yield return null;
        if (!IsRunning)
            yield break;
        // Written after the wait, because the banner is shared: any earlier, the new texts would
        // replace those of the result still on the screen.
        contest ??= new(AuthoredBattleEffectView.Spawn("BoyiResult", overlay));
        contest.Write(title, header, details, $"{owner.OrNone()?.playerName ?? "泰迪"}   /   {source.OrNone()?.playerName ?? "来源"}");
        // The layer's own routine: it ends with the layer, whoever waits for it.
        yield return Run(PlayContest(contest, success ? Success : NoSuccess, HasMotion, success && HasMotion));
    }

    private IEnumerator PlayContest(ContestBanner banner, ContestLook look, bool moves, bool celebrates)
    {
        IsBoyiResultPlaying = true;
        try
        {
            banner.Dress(look, celebrates);
            // Without motion the banner only fades in and out, and so it stays for a shorter time.
            var duration = moves ? ContestSeconds : StillContestSeconds;
            for (var elapsed = 0f; elapsed < duration;)
            {
                // Time moves on before the frame is drawn, so the last pass reaches the full
                // duration and leaves the banner faded out before it is hidden.
                elapsed += Clock.RealDelta;
                banner.Fade(elapsed, duration);
                if (moves)
                    banner.Settle(elapsed);
                if (celebrates)
                    banner.Celebrate(elapsed, duration, look.Accent);
                yield return null;
            }
        }
        finally
        {
            // In the finally block because a flag left standing after an error would keep later
            // results waiting for as long as the layer runs.
            IsBoyiResultPlaying = false;
            banner.Hide();
        }
    }

    /// <param name="Light">The title's colour at its top.</param>
    /// <param name="Shade">The title's colour at its foot.</param>
    private sealed record ContestLook(Color Accent, Color Light, Color Shade);

    private sealed class ContestBanner(AuthoredBattleEffectView view)
    {
        private const float Unfolded = 0.16f;

        private readonly Text details = Label(view, "BoyiDetails");
        private readonly Text header = Label(view, "BoyiHeader");
        private readonly Text names = Label(view, "BoyiNames");
        private readonly HudShapeGraphic halo = view.Primary!.Get<HudShapeGraphic>()!;
        private readonly List<HudShapeGraphic> sparks = view.Node.Named("Sparks")!.All<HudShapeGraphic>();
        /// <summary>
        /// The places at rest, in the same order as the sparks. Celebrate works from these and not
        /// from the current positions, or the sparks would drift further out with each frame and
        /// each result.
        /// </summary>
        private readonly List<Vector2> sparkOrigins = view.Node.Named("Sparks")!.All<HudShapeGraphic>().ConvertAll(spark => spark.Node.Position);

        public void Write(string title, string headerText, string detailText, string players)
        {
            view.Title!.Content = title;
            header.Content = headerText;
            details.Content = detailText;
            names.Content = players;
        }

        public void Dress(ContestLook look, bool celebrates)
        {
            view.Title!.Shade([look.Light], [look.Shade]);
            header.Color = look.Accent;
            view.Bar!.Get<Graphic>()!.Color = look.Accent;
            view.Plate!.Get<Outline>()!.Color = look.Accent.Alpha(0.65f);
            // The banner still carries the state of the last result, so these parts are switched
            // both on and off. Celebrate does not run for a failure and could not hide them.
            halo.Node.Active = view.Sweep!.Active = celebrates;
            foreach (var spark in sparks)
                spark.Node.Active = celebrates;
            view.Group!.Alpha = 0;
            // Settle does not run without motion, so the full size has to be set here.
            view.Node.Scale = view.Title.Node.Scale = view.Bar.Scale = Vector2.One;
            // Effects may have been added to the overlay since the banner was made; this asks for
            // the last place among them.
            view.Node.Index = int.MaxValue;
            view.Node.Active = true;
        }

        /// <summary>
        /// Times here are seconds, not shares of the life. A banner of 1.8 seconds is full from
        /// 0.16 to 1.55, one of 1.1 seconds from 0.16 to 0.85.
        /// </summary>
        public void Fade(float elapsed, float duration)
            => view.Group!.Alpha = Ease.Smooth(Ease.Share(elapsed, 0, Unfolded)) * (1 - Ease.Smooth(Ease.Share(elapsed, duration - 0.25f, duration)));

        public void Settle(float elapsed)
        {
            // The banner grows from 0.94 and its title shrinks from 1.1, both to 1 within 0.28
            // seconds, while the bar opens sideways.
            var share = Ease.Share(elapsed, 0, 0.28f);
            view.Node.Scale = new(0.94f + 0.06f * Ease.Land(share));
            view.Title!.Node.Scale = new(1.1f - 0.1f * share);
            view.Bar!.Scale = new(Ease.Smooth(Ease.Share(elapsed, 0, Unfolded)), 1);
        }

        public void Celebrate(float elapsed, float duration, Color accent)
        {
            var share = Ease.Share(elapsed, 0, duration);
            halo.Color = accent.Alpha(0.1f * (1 - share));
            halo.Node.Scale = new(0.86f + 0.29f * share);

            // The light crosses from -320 to 320 between 0.1 and 0.58 seconds. At 0.34 it is in
            // the middle and brightest, at 0.28; the sine makes it invisible at both ends, so its
            // start and stop are not seen.
            var swept = Ease.Share(elapsed, 0.1f, 0.58f);
            view.Sweep!.Position = new(-320 + 640 * swept, 0);
            view.SweepImage!.Color = ContestSweep.Alpha(0.28f * MathF.Sin(MathF.PI * swept));

            // A spark that rests at (100, 0) ends at (118, 8) after 0.65 seconds, by when it has
            // faded out.
            var flown = Ease.Share(elapsed, 0, 0.65f);
            for (var i = 0; i < sparks.Count; i++)
            {
                sparks[i].Color = accent.Alpha(0.75f * MathF.Sin(MathF.PI * flown));
                sparks[i].Node.Position = sparkOrigins[i] * (1 + 0.18f * flown) + new Vector2(0, 8 * flown);
            }
        }

        public void Hide() => view.Node.Active = false;

        private static Text Label(AuthoredBattleEffectView view, string name) => view.Node.Named(name)!.Get<Text>()!;
    }
}
