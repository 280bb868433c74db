namespace Pelwick.Gameplay;

/// <summary>
/// Everything that is heard: the scene's music, voices and effects. It lives as long as the program. A sound that does not
/// exist, or for which there is no room, is silence and never an error.
/// </summary>
public partial class GameAudioManager : Singleton<GameAudioManager>
{
    public const int CardVoicePriority = 10;
    public const int GeneralSkillVoicePriority = 100;
    public const int KillVoicePriority = 150;

    /// <summary>A great skill's scene is over before its line could wait for anything.</summary>
    public const int SceneVoicePriority = 175;
    public const int DeathVoicePriority = 200;

    private const int VoiceChannelCount = 10;
    private const int EffectChannelCount = 12;
    internal const float VoiceGain = 0.92f;
    private const float EffectGain = 0.72f;

    private readonly ChannelGroup voices = new(0.08f, crowd: 2);
    private readonly ChannelGroup effects = new(0.035f);

    /// <summary>What the player has set, from 0 to 1.</summary>
    public float MusicVolume { get; private set; }

    public float EffectsVolume { get; private set; }

    public float VoiceVolume { get; private set; }

    /// <summary>The audio manager, created on first use and kept for the process.</summary>
    public static GameAudioManager EnsureExists()
    {
        if (Instance is { } existing)
            return existing;
        var node = new Node("GameAudioManager");
        node.Keep();
        return node.Add<GameAudioManager>();
    }

    /// <summary>Music begins with the game, and does not wait for the first sound.</summary>
    public static void Bootstrap() => EnsureExists();

    public void SetMusicVolume(float value)
    {
        MusicVolume = Store("MusicVolume", value);
        ApplyMusicVolumes();
    }

    public void SetEffectsVolume(float value)
    {
        EffectsVolume = Store("EffectsVolume", value);
        ApplyChannelVolumes();
    }

    public void SetVoiceVolume(float value)
    {
        VoiceVolume = Store("VoiceVolume", value);
        ApplyChannelVolumes();
    }

    protected override void Wake()
    {
        if (Instance.Exists())
        {
            Node.Destroy();
            return;
        }
        base.Wake();
        ReadVolumes();
        musicSource = AddSource("Music");
        musicSource.Loop = true;
        specialMusicSource = AddSource("GeneralMusic");
        for (var i = 0; i < VoiceChannelCount; i++)
            voices.Channels.Add(new(AddSource($"Voice{i}")));
        for (var i = 0; i < EffectChannelCount; i++)
            effects.Channels.Add(new(AddSource($"Effect{i}")));
        Scenes.Opened += OnSceneOpened;
    }

    protected override IEnumerator? Start()
    {
        PlayMusicForScene(Scenes.Active.Name);
        return null;
    }

    protected override void LateFrame()
    {
        SayWhatWaits();
        ApplyChannelVolumes();
        // The window sleeps as long as nothing needs frames; the next sound wakes this up again.
        Enabled = voices.IsSounding || effects.IsSounding;
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        Scenes.Opened -= OnSceneOpened;
    }

    /// <summary>Whether the voice is heard: not when the same one has just begun, or more important ones need all channels.</summary>
    private bool PlayVoice(Sound? clip, int priority, int? speaker = null) => Play(voices, clip, priority, speaker);

    private bool PlayEffect(Sound? clip, int priority) => Play(effects, clip, priority);

    private bool Play(ChannelGroup group, Sound? clip, int priority, int? speaker = null)
    {
        if (clip is null || !group.Play(clip, priority, speaker))
            return false;
        ApplyChannelVolumes();
        Enabled = true;
        return true;
    }

    private static Sound? LoadClip(string address) => GameplayAssets.Load<Sound>(address);

    private void OnSceneOpened(Scene scene)
    {
        Stop(specialMusicRoutine);
        voices.Silence();
        // The click that has opened this page is a few frames old.
        effects.Silence(except: UiClickClip);
        ForgetVoices();
        lastCardMovementTime = lastCardSelectionTime = float.NegativeInfinity;
        // A battle begins with the first beat; pages with the same music let it go on.
        PlayMusicForScene(scene.Name, restartSameTrack: scene.Name is GameSession.DuelScene or GameSession.TeamScene);
    }

    private void ApplyChannelVolumes()
    {
        voices.SetVolume(EffectsVolume * VoiceGain * VoiceVolume);
        effects.SetVolume(EffectsVolume * EffectGain);
    }

    private void ReadVolumes()
    {
        // Earlier versions had one volume for everything.
        var master = Math.Clamp(Preferences.GetFloat("MasterVolume", 0.8f), 0, 1);
        foreach (var name in new[] { "MusicVolume", "EffectsVolume" })
            Preferences.SetFloat(name, Preferences.GetFloat(name, master));
        Preferences.Save();
        MusicVolume = Math.Clamp(Preferences.GetFloat("MusicVolume"), 0, 1);
        EffectsVolume = Math.Clamp(Preferences.GetFloat("EffectsVolume"), 0, 1);
        VoiceVolume = Math.Clamp(Preferences.GetFloat("VoiceVolume", 1), 0, 1);
    }

    /// <summary>The settings are written to disk when their window closes.</summary>
    private static float Store(string name, float value)
    {
        value = Math.Clamp(value, 0, 1);
        Preferences.SetFloat(name, value);
        return value;
    }

    private SoundSource AddSource(string name) => new Node(name, Node).Add<SoundSource>();
}
