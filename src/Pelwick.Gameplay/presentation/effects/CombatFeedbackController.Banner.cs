/*
 * Runs the banner of a kill streak or a frenzy, frame by frame, on one view that all banners
 * share. ReadMotion keeps the motion clips and the authored positions, PrepareLights readies the
 * pictures, and Announce is a routine that dresses the view once, then poses it anew in each
 * frame. Paper and word take their pose from the clip through ApplyMotion; lights, slash and
 * scraps are computed from elapsed time and strength. The field elapsed outlives a stopped
 * routine, so the next banner can go on from there.
 */
namespace Pelwick.Gameplay;

// The banner's course: paper and word follow a motion file, lights, scraps and slash are computed.
public sealed partial class CombatFeedbackController
{
    /// <summary>The blow has landed; from here on a streak stands a little longer for each further kill.</summary>
    private const float Landed = 0.32f;
    /// <summary>
    /// One kill adds nothing, seven add 6 * 0.035 = 0.21 s.
    /// </summary>
    private const float HoldPerKill = 0.035f;
    private const float Leaving = 0.16f;

    /// <summary>Asks for a picture's finest image.</summary>
    private const float MostEnlarged = 2;

    /// <summary>As strong as a streak of eight.</summary>
    private const int FrenzyStrength = 8;

    private static readonly Color CyanLight = new(0.04f, 0.73f, 1);
    private static readonly Color ImpactLight = new(1, 0.77f, 0.4f);
    private static readonly Color SweepLight = new(0, 0.8f, 0.9f);

    public AuthoredAnnouncementView authoredAnnouncement = null!;

    /// <summary>Lie under the words.</summary>
    public Picture? impactPaper;
    public Picture? frenzyPaper;
    public Picture[] paperParticles = [];

    /// <summary>Address of the motion file, which holds a <see cref="MotionLibrary"/>.</summary>
    public string announcementMotion = "";

    private MotionLibrary? motionLibrary;
    private Vector2 paperOrigin;
    private Vector2 titleOrigin;
    private Vector2 sweepOrigin;

    /// <summary>Since the banner on the screen has begun, in seconds; 0 when there is none.</summary>
    private float elapsed;

    /// <summary>
    /// Must run before the first banner: the positions are read as origins, and the animation later
    /// overwrites them with origin plus offset. Without the file motionLibrary stays null and
    /// Announce gives up.
    /// </summary>
    private void ReadMotion()
    {
        if (GameplayAssets.Load<string>(announcementMotion) is { } json)
            motionLibrary = ProfileJson.FromJson<MotionLibrary>(json);
        paperOrigin = authoredAnnouncement.Glow.Node.Position;
        titleOrigin = authoredAnnouncement.Art.Node.Position;
        sweepOrigin = authoredAnnouncement.Sweep.Node.Position;
    }

    private void PrepareLights()
    {
        var view = authoredAnnouncement;
        view.CyanLight.Picture?.In(CyanLight).Prepare(MostEnlarged);
        view.ImpactLight.Picture?.In(ImpactLight).Prepare(MostEnlarged);
        view.Sweep.Picture?.In(SweepLight).Prepare(Screen.Scale);
        impactPaper?.Prepare(Screen.Scale);
        frenzyPaper?.Prepare(Screen.Scale);
    }

    /// <summary>
    /// The index is 0 for the frenzy, else the number of kills. PlayAnnouncement stops the running
    /// routine before it starts this one, since both would pose the same view.
    /// </summary>
    private IEnumerator Announce(int index, Picture sprite)
    {
        if (motionLibrary is null || impactPaper is null || frenzyPaper is null)
        {
            Log.Error("Combat announcement is missing its authored art or AE motion.");
            yield break;
        }
        var isFrenzy = index == Frenzy;
        var clip = isFrenzy ? motionLibrary.frenzy : motionLibrary.kill;
        var strength = isFrenzy ? FrenzyStrength : index;
        var hold = isFrenzy ? 0 : HoldPerKill * (index - 1);
        var end = clip.duration + hold;
        // The last bound wins on a narrow screen: a node 1920 wide gives 1040, one 600 wide gives
        // 516, although Clamp asks for at least 600.
        var width = Math.Min(Math.Clamp(0.65f * Node.Width, 600, 1040), 0.86f * Node.Width);
        // The word lands larger than it stands. Until it can be seen, its finer image is there.
        sprite.Prepare(MostEnlarged);
        // Each streak's scraps fly a little differently.
        var seed = looks.Next(100000);

        var view = authoredAnnouncement;
        view.Node.SizeDelta = new(width, width / 3);
        view.Glow.Picture = isFrenzy ? frenzyPaper : impactPaper;
        view.Art.Picture = sprite;
        // 8 scraps for one kill, 20 for seven, 22 for the frenzy, if the view has so many.
        var embers = Math.Min(view.Embers.Length, 2 * strength + 6);
        for (var i = 0; i < view.Embers.Length; i++)
        {
            view.Embers[i].Node.Active = i < embers;
            if (paperParticles.Length > 0)
                view.Embers[i].Picture = paperParticles[(i + seed) % paperParticles.Length];
        }
        view.Node.Active = true;
        try
        {
            // One that takes another's place does not come in anew: blows through chained seats fall so fast that this would flicker.
            for (elapsed = Math.Min(elapsed, Landed); elapsed < end; elapsed += Clock.RealDelta)
            {
                // Up to Landed the clip runs with the clock, then it stands still for hold seconds
                // and goes on. For three kills hold is 0.07: the clip waits at 0.32 until elapsed
                // is 0.39, and when elapsed is 0.5 it is at 0.43.
                var motion = elapsed <= Landed ? elapsed : Math.Max(elapsed - hold, Landed);
                ApplyMotion(view.Glow, clip.paper, motion * clip.fps, width, paperOrigin);
                ApplyMotion(view.Art, clip.title, motion * clip.fps, width, titleOrigin);

                var gone = Ease.Share(elapsed, end - Leaving, end);
                // Cubed, the way out starts slowly: halfway through Leaving the banner has moved
                // 2.2 * 0.125 = 0.275 widths.
                view.Node.Position = new((isFrenzy ? -2.2f : 2.2f) * width * gone * gone * gone, 0);
                AnimateSweep(view.Sweep, elapsed, width, strength, isFrenzy ? 9 : -4);
                AnimateLight(view, elapsed, width, strength);
                view.EnergyVfx.RenderAt(elapsed, strength);
                AnimatePaperParticles(view.Embers.AsSpan(0, embers), elapsed, width, strength, seed);
                yield return null;
            }
            // Reset only after a full run. A routine stopped midway leaves its time behind, and
            // the next banner starts from there, at Landed at the latest.
            elapsed = 0;
        }
        finally
        {
            view.Node.Active = false;
        }
    }

    /// <summary>
    /// A fraction in at mixes two neighbours: 9.6 takes 0.4 of frame 9 and 0.6 of frame 10. Past
    /// the end the last frame stays. There must be at least one frame, since Math.Clamp throws when
    /// its upper bound is -1.
    /// </summary>
    private static void ApplyMotion(Image image, MotionFrame[] frames, float at, float width, Vector2 origin)
    {
        at = Math.Clamp(at, 0, frames.Length - 1);
        var from = frames[(int)at];
        var to = frames[Math.Min((int)at + 1, frames.Length - 1)];
        var share = at - (int)at;
        image.Node.Position = origin + new Vector2(Between(from.x, to.x), Between(from.y, to.y)) * width;
        image.Node.Scale = new(Between(from.sx, to.sx), Between(from.sy, to.sy));
        image.Node.Angle = Between(from.angle, to.angle);
        image.Color = Color.White.Alpha(Between(from.alpha, to.alpha));

        float Between(float a, float b) => a + (b - a) * share;
    }

    private void AnimateSweep(Image sweep, float elapsed, float width, int strength, float angle)
    {
        // The slash crosses from -0.3 to 0.3 widths, brightest halfway at 0.175 s. It is over
        // before Landed, so a banner that starts there shows none.
        var share = Ease.Share(elapsed, 0.055f, 0.295f);
        sweep.Node.Position = sweepOrigin + new Vector2((0.6f * share - 0.3f) * width, 0);
        sweep.Node.Angle = angle;
        sweep.Node.Scale = new(0.8f + 0.1f * strength, 0.5f);
        sweep.Color = SweepLight.Alpha(0.65f * MathF.Sin(MathF.PI * share));
    }

    private static void AnimateLight(AuthoredAnnouncementView view, float elapsed, float width, int strength)
    {
        var since = elapsed - 0.08f;
        var burst = Math.Clamp(since / 0.045f, 0, 1);
        // Held at 0 until the lights begin; a negative value would push the exponentials above 1
        // and shrink the cyan light below 0.86.
        since = Math.Max(since, 0);

        view.CyanLight.Node.Position = new Vector2(-0.14f, -0.025f) * width;
        view.CyanLight.Node.Scale = new(0.86f + 0.35f * (1 - MathF.Exp(-5 * since)));
        view.CyanLight.Color = Shining(CyanLight, (0.38f + 0.016f * strength) * burst * MathF.Exp(-6.5f * since));

        view.ImpactLight.Node.Position = new Vector2(0.31f, 0.035f) * width;
        view.ImpactLight.Node.Angle = -7;
        view.ImpactLight.Color = Shining(ImpactLight, 0.72f * burst * MathF.Exp(-12 * since));
    }

    /// <summary>A light that nobody sees any more would still have half the screen drawn anew in every frame.</summary>
    private static Color Shining(Color light, float strength) => strength < 0.02f ? Color.Clear : light.Alpha(strength);

    /// <summary>Scraps of paper fly off both ends, rise and fall.</summary>
    private static void AnimatePaperParticles(ReadOnlySpan<Image> embers, float elapsed, float width, int strength, int seed)
    {
        for (var i = 0; i < embers.Length; i++)
        {
            var ember = embers[i];
            var age = elapsed - 0.11f - 0.012f * (i % 3);
            // Gives each scrap a number from 0 to 1 that is the same in every frame without being
            // stored: seed 5 and i = 2 give 151 % 101 = 50, so 0.5 and a life of 0.59 s.
            var chance = (seed + 73 * i) % 101 / 100f;
            var life = 0.43f + 0.32f * chance;
            if (age < 0 || age >= life)
            {
                ember.Color = Color.Clear;
                continue;
            }
            var side = i % 2 == 1 ? 1 : -1;
            var share = age / life;
            var flown = (1 - MathF.Exp(-5 * age)) * (0.07f + 0.006f * strength + 0.07f * chance);
            ember.Node.Position = new(
                side * (0.26f + 0.035f * (i % 4) + flown) * width,
                (i % 5 - 2) * 0.018f * width + age * (70 + 100 * chance) - 165 * age * age);
            ember.Node.Angle = 360 * chance + side * age * (110 + 180 * chance);
            ember.Node.SizeDelta = new((14 + 18 * chance) * width / 1040);
            ember.Node.Scale = new(1 - 0.75f * share * share);
            ember.Color = Color.White.Alpha(Math.Min(age / 0.035f, 1) * (1 - share * share));
        }
    }

    public sealed class MotionLibrary
    {
        public MotionClip kill = new();
        public MotionClip frenzy = new();
    }

    /// <summary>
    /// Both tracks are read at the same frame position but clamped to their own length, so a
    /// shorter one holds its last frame.
    /// </summary>
    public sealed class MotionClip
    {
        /// <summary>In seconds.</summary>
        public float duration;

        /// <summary>Frames a second.</summary>
        public float fps;
        public MotionFrame[] paper = [];
        public MotionFrame[] title = [];
    }

    public sealed class MotionFrame
    {
        /// <summary>Counted in widths of the banner.</summary>
        public float x;
        public float y;
        public float sx;
        public float sy;
        /// <summary>
        /// Mixed as a plain number: halfway from 350 to 10 lies 180, not 0.
        /// </summary>
        public float angle;
        public float alpha;
    }
}
