namespace Pelwick.Gameplay;

/// <summary>
/// Gives the fight its weight: a blow is heard, a heavy one and every enemy who falls in a turn get a banner. Nobody waits
/// for any of it, and a banner never covers the scene of a skill.
/// </summary>
public sealed partial class CombatFeedbackController : Singleton<CombatFeedbackController>
{
    /// <summary>The frenzy; the others are for as many kills.</summary>
    private const int Frenzy = 0;
    private const int MostKills = 7;

    /// <summary>A blow of so much, and any heavier one, lets the frenzy loose.</summary>
    private const int HeavyDamage = 3;

    private static readonly float[] HitGains = [0.72f, 0.9f, 1];

    public static readonly string[] SpritePaths = [
        "UI/CombatAnnouncements/Frenzy", "UI/CombatAnnouncements/Kill1", "UI/CombatAnnouncements/Kill2", "UI/CombatAnnouncements/Kill3",
        "UI/CombatAnnouncements/Kill4", "UI/CombatAnnouncements/Kill5", "UI/CombatAnnouncements/Kill6", "UI/CombatAnnouncements/Kill7",
    ];

    /// <summary>Taken in turn, since a blow often sounds together with its banner.</summary>
    public SoundSource[] sounds = [];

    private readonly Picture?[] sprites = new Picture?[SpritePaths.Length];
    private readonly Sound?[] comboClips = new Sound?[SpritePaths.Length];
    private readonly Sound?[] hitClips = new Sound?[HitGains.Length];
    private int lastSound;

    /// <summary>Not the game's dice: a match with a known seed goes the same way with and without a screen.</summary>
    private readonly Random looks = new();
    private Routine? announcement;

    /// <summary>The banner that waits until no skill has its scene any more; the latest one wins.</summary>
    private int? deferredAnnouncement;

    /// <summary>A banner is on the screen or waits for its turn.</summary>
    public bool IsAnnouncing => deferredAnnouncement is not null || announcement is { IsDone: false };

    /// <summary>Announces the battle, which begins all the same when something of that is missing.</summary>
    public static void PlayBattleStart()
    {
        Attempt(() => Ensure());
        if (BattleVfxController.Instance is { EffectLayer.Parent: { } canvas })
            Attempt(() => ProgressionVisualEffects.PlayBattleOpening(canvas));

        static void Attempt(Action step)
        {
            try
            {
                step();
            }
            catch (Exception error)
            {
                Log.Warning("Combat feedback prewarm failed: " + error.Message);
            }
        }
    }

    public static void PlayDamageFeedback(int amount)
    {
        if (amount <= 0)
            return;
        if (Ensure() is not { } feedback)
        {
            GameAudioManager.Instance?.PlayDamage();
            return;
        }
        var grade = Math.Min(amount, HitGains.Length);
        feedback.PlaySound(feedback.HitClip(grade), HitGains[grade - 1]);
        if (amount >= HeavyDamage)
            feedback.PlayAnnouncement(Frenzy);
    }

    /// <param name="enemyKillsThisTurn">Only those by the seat whose turn it is.</param>
    public static void PlayKillFeedback(int enemyKillsThisTurn)
    {
        if (enemyKillsThisTurn > 0)
            Ensure()?.PlayAnnouncement(Math.Min(enemyKillsThisTurn, MostKills));
    }

    /// <summary>The battle's own, made on first use. A battle without effects has none.</summary>
    public static CombatFeedbackController? Ensure()
    {
        if (Instance is { } existing)
            return existing;
        if (BattleVfxController.Instance is not { EffectLayer: { Parent: { } canvas } effects })
            return null;
        var made = GameplayAssets.Create<CombatFeedbackController>("UI/Effects/CombatFeedback", canvas);
        // Over seats and flying cards, but under the menu and the result.
        made.Node.Index = effects.Index + 1;
        return made;
    }

    protected override void Wake()
    {
        base.Wake();
        ReadMotion();
    }

    /// <summary>Makes everything ready while the battle opens, one piece a frame.</summary>
    protected override IEnumerator Start()
    {
        PrepareLights();
        for (var index = 0; index < SpritePaths.Length; index++)
        {
            Sprite(index)?.Prepare(Screen.Scale);
            yield return null;
            AnnouncementClip(index);
            yield return null;
        }
        for (var grade = 1; grade <= HitGains.Length; grade++)
        {
            HitClip(grade);
            yield return null;
        }
    }

    private Picture? Sprite(int index) => sprites[index] ??= GameplayAssets.Load<Picture>(SpritePaths[index]);

    private Sound AnnouncementClip(int index) => comboClips[index] ??= MakeAnnouncementCue(index);

    private Sound HitClip(int grade) => hitClips[grade - 1] ??= MakeImpactCue(grade);

    private void PlayAnnouncement(int index)
    {
        if (SpecialSkillCinematicController.IsBusy)
        {
            if (deferredAnnouncement is null)
                Run(PlayAfterScenes());
            deferredAnnouncement = index;
            return;
        }
        Stop(announcement);
        PlaySound(AnnouncementClip(index), index == Frenzy ? 1 : Math.Min(0.57f + 0.065f * index, 1));
        if (Sprite(index) is { } sprite)
            announcement = Run(Announce(index, sprite));
    }

    private IEnumerator PlayAfterScenes()
    {
        yield return SpecialSkillCinematicController.WaitForIdle();
        var index = deferredAnnouncement!.Value;
        deferredAnnouncement = null;
        PlayAnnouncement(index);
    }

    private void PlaySound(Sound clip, float gain)
    {
        lastSound = (lastSound + 1) % sounds.Length;
        var source = sounds[lastSound];
        source.Clip = clip;
        source.Volume = Math.Clamp((GameAudioManager.Instance?.EffectsVolume ?? 0.8f) * gain, 0, 1);
        source.Play();
    }
}
