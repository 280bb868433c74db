/*
 * Plays a timed effect over the portrait of a player who has been revived or summoned. PlayRevive
 * and PlaySummon start routines that let running scenes end, look up the panel afterwards and
 * spawn a view, which Dress prepares once and Pose redraws each frame from the share of its life
 * that has passed. ArrivalStyle gives the colours, subtitle and number of sparks for the general.
 * The awakening routine uses the same map from panel to effect, so such effects must be made with
 * SpawnOnPortrait and taken away with Remove.
 */
namespace Pelwick.Gameplay;

// Somebody comes to the table: revived, returned or summoned. The effect lies over the new portrait.
public partial class BattleVfxController
{
    private const float ArrivalLife = 1.65f;

    /// <summary>What each seat shows at present; a newer arrival or awakening takes its place.</summary>
    private readonly Dictionary<BattlePlayerPanel, Node> arrivalEffects = [];

    public virtual void PlayRevive(Player? target, string label)
    {
        if (IsRunning && target.Exists() && !string.IsNullOrWhiteSpace(label))
            Run(ArrivalRoutine(target, label));
    }

    public virtual void PlaySummon(Player? owner, Player? summoned)
    {
        if (IsRunning && summoned.Exists())
            Run(SummonRoutine(owner, summoned));
    }

    private IEnumerator SummonRoutine(Player? owner, Player summoned)
    {
        var (color, call, arrival) = summoned.generalId == GeneralId.Mama
            ? (new Color(1, 0.55f, 0.15f), "护子 · 呼唤", "妈妈 · 护子降临")
            : (new Color(1, 0.83f, 0.15f), "骑手 · 出发", "骑手 · 极速到达");
        yield return AfterScenes();
        // Not waited for, so the owner's call plays alongside the arrival. If the owner has no
        // panel, this part is left out and the arrival still follows.
        if (FindPanel(owner) is { } panel)
            Run(PortraitTransition(panel, color, call));
        yield return ArrivalRoutine(summoned, arrival);
    }

    /// <summary>A skill that brings somebody to the table may only now begin its scene, which covers all seats.</summary>
    private static IEnumerator AfterScenes()
    {
        yield return null;
        yield return SpecialSkillCinematicController.WaitForIdle();
    }

    private IEnumerator ArrivalRoutine(Player target, string label)
    {
        yield return AfterScenes();
        // Checked after the wait, during which the target may have died again or left the table.
        if (target.IsDead || FindPanel(target) is not { } panel)
            yield break;
        var style = ArrivalStyle.Of(target);
        var view = SpawnOnPortrait("Arrival", panel);
        try
        {
            Dress(view, style, label, target);
            // Death, a panel that now shows somebody else, or a newer effect on the same portrait
            // ends the loop early. The finally block clears up in these cases too, and when a pose
            // throws.
            for (var elapsed = 0f; elapsed < ArrivalLife && StillShows(panel, view, target) && !target.IsDead; elapsed += Clock.RealDelta)
            {
                Pose(view, style, elapsed / ArrivalLife, panel.PortraitEffectAnchor.Rect.Size);
                yield return null;
            }
        }
        finally
        {
            Remove(panel, view);
        }
    }

    private static void Dress(AuthoredBattleEffectView view, ArrivalStyle style, string label, Player target)
    {
        view.Title!.Content = label;
        view.Subtitle!.Content = style.Kind == ArrivalKind.Cat ? $"余命 · {target.maoLives}" : style.Subtitle;
        view.Subtitle.Color = style.Primary;
        var crest = view.Primary!.Get<HudShapeGraphic>()!;
        crest.Color = style.Primary.Alpha(0.75f);
        if (style.Kind == ArrivalKind.Mama)
        {
            crest.shape = HudShapeGraphic.Shape.Shield;
            view.Primary.SizeDelta = new(62, 76);
        }

        // Pose moves the first style.Sparks of these without checking the array, so the template
        // needs at least 16, or 9 for the cat. A cat with 3 lives has sparks 0 to 2 at full size
        // and 3 to 8 at 0.4.
        for (var i = 0; i < view.Sparks.Length; i++)
        {
            var spark = view.Sparks[i];
            spark.Active = i < style.Sparks;
            spark.SizeDelta = style.Kind == ArrivalKind.Rider ? new(4, 46) : new(6, 15);
            spark.Get<Graphic>()!.Color = style.Alternate(i);
            // The cat's sparks count the lives that it has left.
            spark.Scale = new(style.Kind == ArrivalKind.Cat && i >= target.maoLives ? 0.4f : 1);
        }
    }

    /// <param name="share">From 0 to 1.</param>
    /// <param name="size">That of the portrait.</param>
    private static void Pose(AuthoredBattleEffectView view, ArrivalStyle style, float share, Vector2 size)
    {
        var isRider = style.Kind == ArrivalKind.Rider;
        var fadeIn = Ease.Smooth(Ease.Share(share, 0, 0.16f));
        // In over the first 16 % of the life and out from 67 %, which is about 0.26 and 1.11
        // seconds after the start.
        view.Group!.Alpha = fadeIn * (1 - Ease.Smooth(Ease.Share(share, 0.67f, 1)));
        view.Aura!.Color = style.Primary.Alpha(0.65f + 0.25f * MathF.Sin(MathF.PI * share));
        for (var i = 0; i < view.Rings.Length; i++)
        {
            // Each ring starts 0.09 of the life after the one before and takes 0.7 to spread, so
            // ring 2 runs from 0.18 to 0.88. It grows from 0.16 to 1.35 times the portrait's width
            // while it fades.
            var spread = Ease.Share(share, 0.09f * i, 0.09f * i + 0.7f);
            var ring = view.Rings[i];
            ring.SizeDelta = new((0.16f + 1.19f * spread) * size.X);
            ring.Scale = new(1, isRider ? 0.38f : 1);
            ring.Position = new(0, (isRider ? -0.15f : 0.06f) * size.Y);
            ring.Get<Graphic>()!.Color = style.Alternate(i).Alpha(0.8f * (1 - spread));
        }
        view.Primary!.Scale = new(0.25f + 0.75f * fadeIn);
        view.Primary.Angle = style.Kind switch { ArrivalKind.Mama => 0, ArrivalKind.Rider => -25, _ => 180 * share };

        for (var i = 0; i < style.Sparks; i++)
        {
            // The streaks are spread evenly over the way, and each crosses 2.2 times in a life.
            // With 16 of them, streak 8 at share 0.5 is at (1.1 + 0.5) % 1 = 0.6 of its way, which
            // is 0.13 of the width right of the middle.
            if (isRider)
                Streak(view.Sparks[i], i, (2.2f * share + (float)i / style.Sparks) % 1, size);
            else
                Circle(view.Sparks[i], style, i, share, fadeIn, size);
        }
    }

    /// <summary>Past the portrait from left to right.</summary>
    private static void Streak(Node spark, int i, float way, Vector2 size)
    {
        spark.Position = size * new Vector2(-0.65f + 1.3f * way, 0.38f - 0.15f * (i % 5) + 0.12f * way);
        spark.Angle = -65;
    }

    /// <summary>Closing in on the cat, opening out round anybody else.</summary>
    private static void Circle(Node spark, ArrivalStyle style, int i, float share, float fadeIn, Vector2 size)
    {
        var isCat = style.Kind == ArrivalKind.Cat;
        var angle = MathF.Tau * i / style.Sparks + share * (isCat ? 2.8f : -0.7f);
        // The cat's circle shrinks from 0.44 to 0.12 of the portrait over the whole life. The
        // others open from 0.12 to 0.48 along with the fade-in and then keep that radius.
        var radius = isCat ? 0.44f - 0.32f * Ease.Smooth(share) : 0.12f + 0.36f * fadeIn;
        spark.Position = size * (new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * radius + new Vector2(0, 0.06f));
        // Node angles are in degrees, the sine and cosine above take radians.
        spark.Angle = Degrees(angle) - 90;
    }

    /// <summary>One effect over a portrait at a time.</summary>
    private AuthoredBattleEffectView SpawnOnPortrait(string kind, BattlePlayerPanel panel)
    {
        // The older effect's routine is not stopped here: it finds its view gone in StillShows and
        // ends by itself.
        if (arrivalEffects.TryGetValue(panel, out var older))
            older.Destroy();
        var view = AuthoredBattleEffectView.Spawn(kind, panel.PortraitEffectAnchor);
        arrivalEffects[panel] = view.Node;
        return view;
    }

    /// <summary>
    /// A panel can pass to another player while the effect runs, so the player is compared as well
    /// as the panel and the view.
    /// </summary>
    private static bool StillShows(BattlePlayerPanel panel, AuthoredBattleEffectView view, Player? owner)
        => view.Exists() && panel.IsRunning && panel.player == owner && owner.Exists();

    private void Remove(BattlePlayerPanel panel, AuthoredBattleEffectView view)
    {
        // When a newer effect has taken the panel, the entry is no longer this view's. Removing it
        // then would leave the newer one unknown to SpawnOnPortrait, and the next effect would lie
        // on top of it.
        if (arrivalEffects.GetValueOrDefault(panel) == view.Node)
            arrivalEffects.Remove(panel);
        view.Node.Destroy();
    }

    private static float Degrees(float angle) => angle * 180 / MathF.PI;

    private enum ArrivalKind
    {
        Usual,
        Cat,
        Mama,
        Rider,
    }

    private sealed record ArrivalStyle(ArrivalKind Kind, Color Primary, Color Secondary, string Subtitle, int Sparks = 16)
    {
        private static readonly ArrivalStyle Usual = new(ArrivalKind.Usual, new(0.55f, 0.85f, 1), new(0.8f, 0.5f, 1), "重返战场");
        /// <summary>
        /// Dress writes the cat's subtitle itself, from the lives that are left.
        /// </summary>
        private static readonly ArrivalStyle Cat = new(ArrivalKind.Cat, new(1, 0.78f, 0.25f), new(0.74f, 0.38f, 1), "", Sparks: 9);
        private static readonly ArrivalStyle Mama = new(ArrivalKind.Mama, new(1, 0.52f, 0.13f), new(1, 0.88f, 0.48f), "护子之盾");
        private static readonly ArrivalStyle Rider = new(ArrivalKind.Rider, new(1, 0.87f, 0.18f), new(0.2f, 0.85f, 1), "追击就绪");

        public static ArrivalStyle Of(Player player) => player.generalId switch
        {
            GeneralId.MaoDie => Cat,
            GeneralId.Mama => Mama,
            GeneralId.Rider => Rider,
            _ => Usual,
        };

        public Color Alternate(int i) => i % 2 == 0 ? Primary : Secondary;
    }
}
