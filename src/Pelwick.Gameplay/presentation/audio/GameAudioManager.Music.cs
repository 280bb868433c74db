namespace Pelwick.Gameplay;

// The music: one track for each kind of scene, and now and then a general's own over it.
public partial class GameAudioManager
{
    private const float MainMusicGain = 0.34f;
    private const float SpecialMusicGain = 0.7f;
    private const float FadeOutSeconds = 0.25f;
    private const float FadeInSeconds = 0.35f;

    private SoundSource musicSource = null!;
    private SoundSource specialMusicSource = null!;

    /// <summary>What is heard ...</summary>
    private string currentMusicPath = "";

    /// <summary>... and what shall be heard, as soon as that has faded out.</summary>
    private string wantedMusicPath = "";
    private float musicFade = 1;
    private Routine? musicRoutine;
    private Routine? specialMusicRoutine;

    public void PlayMusicForScene(string sceneName, bool restartSameTrack = false)
    {
        if (GameplayScenes.IsBusy)
        {
            Run(PlaySceneMusicAfterActivation(sceneName, restartSameTrack));
            return;
        }
        var track = sceneName switch
        {
            GameSession.DuelScene => "battle_duel",
            GameSession.TeamScene => "battle_team",
            GameSession.GeneralSelectScene or GameSession.ModeSelectScene => "select",
            _ => "main",
        };
        ChangeMusic("Audio/BGM/" + track, restartSameTrack);
    }

    /// <summary>Without such a track the present one goes on.</summary>
    public void ChangeMusic(string resourcePath, bool restartSameTrack = false)
    {
        if (!restartSameTrack && wantedMusicPath == resourcePath && musicSource.IsPlaying)
            return;
        if (LoadClip(resourcePath) is not { } clip)
            return;
        // It may be fading out still, for another track that is no longer wanted.
        var stays = !restartSameTrack && currentMusicPath == resourcePath && musicSource.IsPlaying;
        wantedMusicPath = resourcePath;
        Stop(musicRoutine);
        musicRoutine = Run(stays ? FadeMusic(1, FadeInSeconds) : ChangeMusicRoutine(resourcePath, clip));
    }

    /// <summary>Plays over the scene's music, which falls silent until it is over.</summary>
    public void PlaySpecialMusic(string resourcePath, float maxSeconds)
    {
        if (LoadClip(resourcePath) is not { } clip)
            return;
        Stop(specialMusicRoutine);
        specialMusicRoutine = Run(SpecialMusicRoutine(clip, maxSeconds));
    }

    /// <summary>A scene that did not open after all gets no music.</summary>
    private IEnumerator PlaySceneMusicAfterActivation(string sceneName, bool restartSameTrack)
    {
        while (GameplayScenes.IsBusy)
            yield return null;
        yield return null;
        if (Scenes.Active.Name == sceneName)
            PlayMusicForScene(sceneName, restartSameTrack);
    }

    private IEnumerator ChangeMusicRoutine(string resourcePath, Sound clip)
    {
        if (musicSource.IsPlaying)
            yield return FadeMusic(0, FadeOutSeconds);
        musicFade = 0;
        ApplyMusicVolumes();
        musicSource.Clip = clip;
        musicSource.Play();
        currentMusicPath = resourcePath;
        yield return FadeMusic(1, FadeInSeconds);
    }

    private IEnumerator FadeMusic(float goal, float seconds)
    {
        var (from, began) = (musicFade, Clock.RealTime);
        while (musicFade != goal)
        {
            yield return null;
            var share = (Clock.RealTime - began) / seconds;
            musicFade = share < 1 ? from + (goal - from) * share : goal;
            ApplyMusicVolumes();
        }
    }

    private IEnumerator SpecialMusicRoutine(Sound clip, float maxSeconds)
    {
        specialMusicSource.Clip = clip;
        specialMusicSource.Play();
        ApplyMusicVolumes();
        try
        {
            yield return Wait.RealSeconds(Math.Min(clip.Length, maxSeconds));
        }
        finally
        {
            specialMusicSource.Stop();
            ApplyMusicVolumes();
        }
    }

    private void ApplyMusicVolumes()
    {
        musicSource.Volume = specialMusicSource.IsPlaying ? 0 : musicFade * MusicVolume * MainMusicGain;
        specialMusicSource.Volume = MusicVolume * SpecialMusicGain;
    }
}
