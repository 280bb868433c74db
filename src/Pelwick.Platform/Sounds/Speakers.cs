using SDL;
using static SDL.SDL3;

namespace Pelwick.Platform;

/// <summary>The sound device. A thread of its own decodes ahead of what is heard, so that neither a slow frame nor a
/// pause of the garbage collector makes a gap.</summary>
internal static class Speakers
{
    private static readonly List<Voice> Voices = [];
    private static readonly AutoResetEvent Work = new(false);
    private static Thread? thread;
    private static volatile bool open;

    public static bool IsOpen => open;

    public static void Open()
    {
        open = true;
        thread = new(Serve) { IsBackground = true, Name = "Sound" };
        thread.Start();
    }

    public static void Close()
    {
        open = false;
        Work.Set();
        thread?.Join();
    }

    /// <summary>None while there is no device.</summary>
    public static Voice? Play(Sound sound, float volume, bool loop)
    {
        if (!open)
            return null;
        var voice = new Voice(sound, volume, loop);
        lock (Voices)
            Voices.Add(voice);
        Work.Set();
        return voice;
    }

    private static unsafe void Serve()
    {
        SDL_AudioDeviceID device = default;
        if (SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO))
            device = SDL_OpenAudioDevice(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, null);
        if (device == default)
        {
            Log.Warning($"The game is silent: {SDL_GetError()}");
            open = false;
            return;
        }
        // The device's own name often holds that of its owner.
        SDL_AudioSpec format;
        SDL_GetAudioDeviceFormat(device, &format, null);
        Log.Info($"Sound: {SDL_GetCurrentAudioDriver()}, {format.freq} Hz, {format.channels} channels");

        while (open)
        {
            Voice[] playing;
            lock (Voices)
                playing = [.. Voices];
            foreach (var voice in playing)
            {
                if (Feed(voice, device))
                    continue;
                voice.Close();
                Forget(voice);
            }
            Work.WaitOne(playing.Length == 0 ? Timeout.Infinite : Voice.MillisecondsAhead / 4);
        }
        lock (Voices)
        {
            Voices.ForEach(voice => voice.Close());
            Voices.Clear();
        }
        SDL_CloseAudioDevice(device);
    }

    /// <summary>A file that cannot be decoded costs its own sound only.</summary>
    private static bool Feed(Voice voice, SDL_AudioDeviceID device)
    {
        try
        {
            return voice.Feed(device);
        }
        catch (Exception error)
        {
            voice.Sound.Break(error);
            return false;
        }
    }

    private static void Forget(Voice voice)
    {
        lock (Voices)
            Voices.Remove(voice);
    }
}
