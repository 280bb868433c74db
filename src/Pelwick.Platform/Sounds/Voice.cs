using NVorbis;
using SDL;
using static SDL.SDL3;

namespace Pelwick.Platform;

/// <summary>One sound being played. The device's stream does the mixing, the volume and the change of rate.</summary>
internal sealed unsafe class Voice(Sound sound, float volume, bool loop)
{
    public const int MillisecondsAhead = 400;

    private const int FadeMilliseconds = 10;

    // Guards the stream alone: the game sets volumes in every frame and must not wait until something is decoded.
    private readonly Lock gate = new();
    private readonly float[] piece = new float[4096];
    private SDL_AudioStream* stream;

    // The sound may be forgotten while it is heard.
    private float[]? samples;
    private VorbisReader? reader;
    private int position;
    private bool complete;
    private volatile bool stopped;
    private bool faded;

    public Sound Sound => sound;

    public void SetVolume(float value)
    {
        lock (gate)
        {
            volume = value;
            if (stream is not null)
                SDL_SetAudioStreamGain(stream, value);
        }
    }

    /// <summary>The sound thread fades it out and closes it, a tenth of a second later at most.</summary>
    public void Stop() => stopped = true;

    /// <summary>Keeps the device supplied; false once the sound has been heard to its end.</summary>
    public bool Feed(SDL_AudioDeviceID device)
    {
        if (stream is null && !stopped)
            Open(device);
        var ahead = sound.Rate * sound.Channels * sizeof(float) * MillisecondsAhead / 1000;
        while (!stopped && !complete && SDL_GetAudioStreamQueued(stream) < ahead)
            PutNextPiece();
        if (stopped && !faded && stream is not null)
            FadeOut();
        return (!stopped && !complete) || SDL_GetAudioStreamAvailable(stream) > 0;
    }

    public void Close()
    {
        lock (gate)
        {
            SDL_DestroyAudioStream(stream);
            stream = null;
        }
        reader?.Dispose();
    }

    private void Open(SDL_AudioDeviceID device)
    {
        samples = sound.KeptSamples;
        if (samples is null)
            reader = sound.OpenReader();
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = sound.Channels, freq = sound.Rate };
        lock (gate)
        {
            stream = SDL_CreateAudioStream(&format, null);
            SDL_SetAudioStreamGain(stream, volume);
        }
        SDL_BindAudioStream(device, stream);
    }

    /// <summary>A wave that is cut off clicks: what would be heard next grows softer, and takes the place of all that is queued.</summary>
    private void FadeOut()
    {
        faded = true;
        // The device takes nothing meanwhile.
        SDL_LockAudioStream(stream);
        SDL_AudioSpec heard;
        SDL_GetAudioStreamFormat(stream, null, &heard);
        var frame = SDL_AUDIO_FRAMESIZE(heard);
        var length = heard.freq * FadeMilliseconds / 1000 * frame;
        var end = stackalloc byte[length];
        for (var at = 0; at < length; at += frame)
        {
            SDL_SetAudioStreamGain(stream, volume * (1 - (float)at / length));
            SDL_GetAudioStreamData(stream, (nint)end + at, frame);
        }
        SDL_ClearAudioStream(stream);
        SDL_SetAudioStreamFormat(stream, &heard, null);
        SDL_SetAudioStreamGain(stream, 1);
        SDL_PutAudioStreamData(stream, (nint)end, length);
        SDL_UnlockAudioStream(stream);
    }

    private void PutNextPiece()
    {
        var length = Read();
        if (length == 0 && position < sound.FewestSamples)
            throw Sound.BreaksOff;
        if (length == 0 && loop && position > 0)
        {
            reader?.SeekTo(0);
            position = 0;
            length = Read();
        }
        if (length == 0)
        {
            complete = true;
            SDL_FlushAudioStream(stream);
            return;
        }
        position += length;
        fixed (float* data = piece)
            SDL_PutAudioStreamData(stream, (nint)data, length * sizeof(float));
    }

    private int Read()
    {
        if (reader is not null)
            return reader.ReadSamples(piece);
        var rest = samples.AsSpan(position);
        rest = rest[..Math.Min(rest.Length, piece.Length)];
        rest.CopyTo(piece);
        return rest.Length;
    }
}
