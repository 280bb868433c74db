namespace Pelwick.Gameplay;

// The plaque above a seat with the name of the skill that fires.
public partial class BattleVfxController
{
    private const float PlaqueLife = 1.05f;
    private const float PlaqueHeight = 36;

    /// <summary>Above the middle of the seat.</summary>
    private const float PlaqueRise = 112;

    private static readonly Color RepeatColor = new(0.96f, 0.7f, 0.3f);
    private static readonly Color SweepColor = new(1, 0.9f, 0.55f);

    /// <summary>In the order in which they came, with the seats over which they stand.</summary>
    private readonly List<(Node? Seat, Node Effect)> plaques = [];

    public virtual void ShowSkillActivation(Player? user, string? skillName, Color accent)
    {
        if (!IsRunning || !user.Exists() || string.IsNullOrWhiteSpace(skillName))
            return;
        if (FindPanel(user) is { } panel)
            Run(SkillActivationFlash(panel.Node, accent, skillName));
        else
            Run(SkillActivationFlash(null, accent, $"{user.playerName}·{skillName}"));
    }

    /// <summary>Counts out a card that takes effect several times.</summary>
    public virtual void ShowCardRepeat(Player? user, Card? card, int iteration, int total)
    {
        if (card is not null)
            ShowSkillActivation(user, $"{card.DisplayName} · {iteration}/{total}", RepeatColor);
    }

    /// <param name="target">The seat over which the plaque stands; without one it stands in the middle of the table.</param>
    private IEnumerator SkillActivationFlash(Node? target, Color accent, string skillName)
    {
        var view = AuthoredBattleEffectView.Spawn("SkillActivation", overlay);
        plaques.Add((target, view.Node));
        try
        {
            var foot = target is null ? Vector2.Zero : OnLayer(target);
            var title = view.Title!;
            title.Content = $"【{skillName}】";
            var width = Math.Clamp(title.PreferredSize().X + 24, 104, 210);
            view.Plate!.SizeDelta = new(width, PlaqueHeight);
            title.Node.SizeDelta = new(width - 14, PlaqueHeight);
            view.Bar!.Position = new(-width / 2 + 5, 0);
            view.Bar.Get<Graphic>()!.Color = new(Math.Clamp(accent.R, 0, 1), Math.Clamp(accent.G, 0, 1), Math.Clamp(accent.B, 0, 1));
            var halo = view.Primary!.Get<HudShapeGraphic>()!;

            var lift = 0f;
            for (var elapsed = 0f; elapsed < PlaqueLife;)
            {
                elapsed += Clock.RealDelta;
                lift = MakeRoom(lift, plaques, target, view.Node, PlaqueHeight);
                var share = Ease.Share(elapsed, 0, PlaqueLife);
                var start = 1 - Ease.Share(elapsed, 0, 0.16f);
                view.Node.Scale = new(0.92f + 0.12f * (1 - start * start) - 0.04f * Ease.Share(elapsed, 0.16f, 0.36f));
                view.Node.LocalPosition = foot + new Vector2(0, PlaqueRise + 4 * share + lift);
                view.Group!.Alpha = 1 - Ease.Smooth(Ease.Share(share, 0.82f, 1));

                var swept = Ease.Share(elapsed, 0.08f, 0.5f);
                view.Sweep!.Position = new(-width / 2 + width * swept, 0);
                view.SweepImage!.Color = SweepColor.Alpha(0.28f * MathF.Sin(MathF.PI * swept));
                var spread = Ease.Share(elapsed, 0, 0.42f);
                halo.Node.Scale = new(0.75f + 0.6f * spread);
                halo.Color = accent.Alpha(0.28f * (1 - spread));
                yield return null;
            }
        }
        finally
        {
            plaques.Remove((target, view.Node));
            view.Node.Destroy();
        }
    }

    /// <summary>Lifts a text by one line for each that has come over the same seat since.</summary>
    private static float MakeRoom(float lift, List<(Node? Seat, Node Effect)> all, Node? seat, Node own, float line)
    {
        var later = 0;
        for (var i = all.Count - 1; all[i].Effect != own; i--)
        {
            if (all[i].Seat == seat)
                later++;
        }
        return lift + (later * line - lift) * (1 - MathF.Exp(-18 * Clock.RealDelta));
    }
}
