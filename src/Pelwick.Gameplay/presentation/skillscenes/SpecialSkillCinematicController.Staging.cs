/*
 * Plays one skill scene for a request and ends when it is over. Animate has Dress fit the stage
 * once, then in each frame turns real seconds into a moment between 0 and 2.4 and hands it to
 * Pose, which derives the picture from that number. SceneLight supplies the colours and the moment
 * of the blow, shared by Pose, the energy graphics and the sound. A ritual without motion goes
 * through Pose as well, after which HoldStill overwrites the movement.
 */
namespace Pelwick.Gameplay;

// The scene itself: the table darkens, the general enters, and the blow lands the skill's name. It runs on real time, so
// that a paused battle does not hold it up.
public sealed partial class SpecialSkillCinematicController
{
    private const float CompositionScale = 0.72f;
    private const float Duration = 1.2f;
    private const float RitualDuration = 2.2f;
    private const float StillRitualDuration = 1.5f;

    /// <summary>Every scene runs from 0 to this, however long it takes.</summary>
    private const float ChoreographyLength = 2.4f;

    /// <summary>
    /// Start and length add up to 2.4, so the fade ends together with ChoreographyLength.
    /// </summary>
    private const float FadeStart = 1.96f;
    private const float FadeLength = 0.44f;

    /// <summary>The moment at which the still ritual shows its energy.</summary>
    private const float StillMoment = 1.5f;

    /// <summary>The figure's greatest size; it keeps its proportions.</summary>
    private const float ArtWidth = 850;
    private const float ArtHeight = 755;

    /// <summary>How much larger than itself a portrait is shown.</summary>
    private const float ArtScale = 1.5f;

    private static readonly Color VeilColor = new(0.013f, 0.014f, 0.027f);

    /// <summary>Seconds since the scene can be seen; -1 while it is being prepared.</summary>
    public float Elapsed { get; private set; } = -1;

    private static float Smooth(float share) => Ease.Smooth(Math.Clamp(share, 0, 1));

    private IEnumerator Animate(Ticket request)
    {
        Elapsed = -1;
        var view = authoredStage;
        var light = SceneLight.Of(request);
        var isStill = request.Kind == SpecialSkillKind.Ritual && !BattleVfxController.HasMotion;
        Dress(view, request, light);
        // One frame unseen, so that reading the picture does not cut the entrance short.
        view.Group.Alpha = 0;
        view.Node.Active = true;
        var audio = GameAudioManager.EnsureExists();
        audio.PrepareGeneralSkillSnapshot(request.General, request.SpokenSkill, request.VoiceCue);
        yield return null;

        // A skill that answers the general's own death belongs to his last words.
        var importance = request.Kind == SpecialSkillKind.Death ? GameAudioManager.DeathVoicePriority : GameAudioManager.SceneVoicePriority;
        audio.PlayGeneralSkillSnapshot(request.General, request.ActorKey, request.SpokenSkill, request.VoiceCue, importance);
        var duration = isStill ? StillRitualDuration : request.Kind == SpecialSkillKind.Ritual ? RitualDuration : Duration;
        var hasStruck = false;
        for (Elapsed = 0; Elapsed < duration; Elapsed += Clock.RealDelta)
        {
            // Over whatever a click on a seat opens, even now, but below a window that has stopped time.
            var belongsOnTop = Clock.Scale > 0;
            // The node is moved only when its place is wrong. While time is stopped it drops from
            // the top to just above the battle effects.
            if (belongsOnTop != (Node.Parent!.Children[^1] == Node))
                Node.Index = belongsOnTop ? int.MaxValue : BattleVfxController.Instance!.Node.Index + 1;

            // At a duration of 1.2 the moment runs at twice the clock, so an awakening's blow at
            // 0.94 falls after 0.47 s; that of a moving ritual at 1.08 falls after 0.99 s.
            var moment = Elapsed * ChoreographyLength / duration;
            Pose(view, request.Kind, light, moment);
            if (isStill)
                HoldStill(view);
            // A frame seldom meets the moment exactly, so the first one at or past it plays the
            // sound, and hasStruck keeps the later ones silent.
            if (!hasStruck && moment >= light.ImpactAt)
            {
                hasStruck = true;
                PlayImpact(request.Kind);
            }
            yield return null;
        }
        view.Node.Active = false;
    }

    private void Dress(AuthoredSkillCinematicView view, Ticket request, SceneLight light)
    {
        // Has to come before any Pose, because its first call records the home positions to which
        // Pose adds its offsets.
        view.Prepare();
        // The tighter side decides: 1920 by 1080 gives 0.72 * min(1, 1.2) = 0.72. The lower limits
        // of 300 and 500 keep the scale from falling below 0.2.
        view.Composition.Scale = new(CompositionScale * Math.Min(Math.Max(Node.Height, 300) / 1080, Math.Max(Node.Width, 500) / 1600));
        Charge(view.Back);
        Charge(view.Front);

        var aspect = request.Art.Width / request.Art.Height;
        // A square picture becomes 755 by 755, one twice as wide as high 850 by 425.
        var height = Math.Min(ArtWidth / aspect, ArtHeight);
        view.ArtRoot.SizeDelta = new(height * aspect, height);
        view.Art.Picture = request.Art;
        view.Echo.Picture = Tinted(light.Tint);
        view.Echo2.Picture = Tinted(light.Secondary);
        view.Flash.Picture!.In(light.Secondary).Prepare(ArtScale);
        view.Title.Content = view.Shadow.Content = view.Sweep.Content = request.Skill;
        PaintGoldTitle(view.Title);
        // The switch binds tighter than the plus, so it chooses just the second half of the text.
        view.Caption.Content = $"{request.GeneralName}  ·  " + request.Kind switch
        {
            SpecialSkillKind.Awakening => "觉 醒 技",
            SpecialSkillKind.Death => "亡 技",
            SpecialSkillKind.Ritual => "称 号 技\n其余角色各失去1点体力",
            _ => "限 定 技",
        };

        Picture Tinted(Color color)
        {
            var picture = request.Art.Times(color);
            picture.Prepare(1);
            return picture;
        }

        void Charge(SpecialSkillEnergyGraphic energy)
        {
            energy.Kind = request.Kind;
            energy.General = request.General;
            (energy.Primary, energy.Secondary, energy.ImpactAt) = (light.Tint, light.Secondary, light.ImpactAt);
        }
    }

    /// <summary>
    /// Nothing is remembered between calls: each value follows from the moment, so a long frame
    /// skips ahead without putting the parts out of step.
    /// </summary>
    private static void Pose(AuthoredSkillCinematicView view, SpecialSkillKind kind, SceneLight light, float moment)
    {
        var isLimited = kind == SpecialSkillKind.Limited;
        var isDeath = kind == SpecialSkillKind.Death;
        var entrance = isDeath ? 0.36f : 0.18f;
        var sinceBlow = moment - light.ImpactAt;
        var fade = 1 - Smooth((moment - FadeStart) / FadeLength);
        var entered = Ease.Land(Ease.Share(moment, entrance, light.ImpactAt));
        // Begins at the blow, swings about ten times per unit of moment and is down to 5 % after
        // 0.3.
        var shake = sinceBlow < 0 ? 0 : MathF.Sin(sinceBlow * 65) * MathF.Exp(-10 * sinceBlow);

        var dark = Smooth(moment / 0.22f);
        view.Group.Alpha = fade;
        view.Veil.Color = VeilColor.Alpha(fade * dark * (isDeath ? 0.78f : 0.64f));
        foreach (var surrounding in view.Surroundings)
            surrounding.Alpha = dark;

        var away = 1 - entered;
        // While away goes from 1 to 0, the figure of a limited skill comes in from -420, the
        // others from 55 on the other side; a death rises from furthest below.
        view.ArtRoot.Position = view.ArtHome + new Vector2(
            7 * shake + away * (isLimited ? -420 : 55),
            4 * MathF.Sin(2 * moment) - away * (isDeath ? 135 : 30));
        // At the blow the scale jumps to 1.02, from 1.04 for a limited skill and from 1 for the
        // others, then grows slowly to 1.06.
        view.ArtRoot.Scale = new(sinceBlow >= 0 ? 1.02f + 0.04f * Ease.Share(moment, light.ImpactAt, ChoreographyLength)
            : isLimited ? 0.72f + 0.32f * entered
            : 0.84f + 0.16f * entered);
        view.Art.Color = Color.White.Alpha(Smooth((moment - entrance) * 4));

        // Zero at both ends of the entrance, so the echoes are strongest while the figure is on
        // its way.
        var rush = MathF.Sin(entered * MathF.PI);
        view.Echo.Color = Color.White.Alpha(0.43f * rush + 0.12f * (1 - Ease.Share(sinceBlow, 0, 0.28f)));
        view.Echo.Node.Position = new(-42 * away, 6);
        view.Echo.Node.Scale = new(1.035f);
        view.Echo2.Color = Color.White.Alpha(0.25f * rush);
        view.Echo2.Node.Position = new(-85 * away, 10);
        view.Echo2.Node.Scale = new(1.06f);

        view.Back.SetFrame(moment, fade);
        view.Front.SetFrame(moment, fade);

        // The title starts 0.04 before the blow and is at rest 0.17 after it, having shrunk from
        // 1.48 to 1.
        var landed = Ease.Land(Ease.Share(sinceBlow, -0.04f, 0.17f));
        view.TitleGroup.Alpha = landed;
        view.TitleRoot.Scale = new(1.48f - 0.48f * landed);
        view.TitleRoot.Position = view.TitleHome + new Vector2(11 * shake, 24 * (1 - landed));
        view.CaptionGroup.Alpha = Smooth((sinceBlow - 0.12f) / 0.3f);
        AnimateTextSweep(view.Sweep, sinceBlow + 0.74f);
        // HoldStill clears this colour on the same stage, so a later scene that moves needs it set
        // again.
        view.Sweep.Color = Color.White;
        view.Flash.Color = light.Secondary.Alpha(0.17f * Math.Max(1 - MathF.Abs(sinceBlow) / 0.075f, 0));
    }

    /// <summary>For players who have switched the battle's animations off.</summary>
    private static void HoldStill(AuthoredSkillCinematicView view)
    {
        // Runs after Pose in the same frame and undoes its offsets and scales. The group's alpha
        // is left as Pose set it, so the still scene fades out too.
        view.Prepare();
        view.Art.Color = Color.White;
        view.TitleGroup.Alpha = view.CaptionGroup.Alpha = 1;
        view.Echo.Color = view.Echo2.Color = view.Flash.Color = view.Sweep.Color = Color.Clear;
        view.Back.SetFrame(StillMoment, view.Group.Alpha);
        view.Front.SetFrame(StillMoment, 0);
    }

    /// <summary>What a scene is lit with, and when its blow falls.</summary>
    private readonly record struct SceneLight(Color Tint, Color Secondary, float ImpactAt)
    {
        private static readonly Color Violet = new(0.64f, 0.36f, 1);
        private static readonly Color Red = new(1, 0.24f, 0.15f);

        /// <summary>
        /// The kind is settled first, then some generals replace one or both colours, but not
        /// ImpactAt. Emperor with a limited skill gets Red, keeps that skill's second colour and
        /// has the blow at 0.61. Death and ritual share the last case.
        /// </summary>
        public static SceneLight Of(Ticket request)
        {
            var light = request.Kind switch
            {
                SpecialSkillKind.Awakening => new SceneLight(new(1, 0.73f, 0.24f), new(0.32f, 0.81f, 1), 0.94f),
                SpecialSkillKind.Limited => new(new(1, 0.48f, 0.14f), new(1, 0.84f, 0.4f), 0.61f),
                _ => new(Violet, new(0.24f, 0.75f, 1), 1.08f),
            };
            return request.General switch
            {
                GeneralId.VerEz => light with { Secondary = new(0.52f, 1, 0.37f) },
                GeneralId.NaiNiuMao => light with { Tint = new(0.72f, 0.9f, 1), Secondary = new(1, 0.88f, 0.48f) },
                GeneralId.Vellicor => light with { Tint = new(0.31f, 0.94f, 0.74f), Secondary = new(1, 0.87f, 0.43f) },
                GeneralId.LiuHuaQiang or GeneralId.Emperor => light with { Tint = Red },
                GeneralId.Sorrendt => light with { Secondary = new(0.62f, 1, 0.4f) },
                GeneralId.Quennet => light with { Tint = new(0.25f, 0.53f, 1), Secondary = new(0.58f, 0.94f, 1) },
                GeneralId.Korrimund => light with { Tint = new(0.69f, 0.43f, 1) },
                _ => light,
            };
        }
    }
}
