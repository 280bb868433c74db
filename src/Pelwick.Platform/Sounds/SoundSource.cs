namespace Pelwick.Platform;

/// <summary>Plays one sound at a time. Without a sound device everything goes the same way, only unheard.</summary>
public sealed class SoundSource : Component
{
    private Voice? voice;
    private bool started;
    private double end;
    private float volume = 1;

    public Sound? Clip { get; set; }

    /// <summary>Repeats without a gap; read when the sound starts.</summary>
    public bool Loop { get; set; }

    /// <summary>From 0 to 1; follows at once while the sound plays.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            if (volume == value)
                return;
            volume = value;
            voice?.SetVolume(value);
        }
    }

    /// <summary>By the clock, not by the device: it is the same with and without one.</summary>
    public bool IsPlaying => started && Clock.ExactRealTime < end;

    /// <summary>Starts <see cref="Clip"/> from its beginning.</summary>
    public void Play()
    {
        Stop();
        if (Clip is null || !IsRunning)
            return;
        started = true;
        end = Loop ? double.PositiveInfinity : Clock.ExactRealTime + Clip.Length;
        voice = Speakers.Play(Clip, volume, Loop);
    }

    public void Stop()
    {
        started = false;
        voice?.Stop();
        voice = null;
    }

    protected override void OnDisable() => Stop();
}
