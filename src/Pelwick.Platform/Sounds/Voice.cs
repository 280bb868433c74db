using NVorbis;
using SDL;
using static SDL.SDL3;

namespace Pelwick.Platform;

/// <summary>One sound being played. The device's stream does the mixing, the volume and the change of rate.</summary>
internal sealed unsafe class Voice(Sound sound, float volume, bool loop)
{
    public const int MillisecondsAhead = 400;

    private readonly Lock gate = new();
    private readonly float[] piece = new float[4096];
    private SDL_AudioStream* stream;
    private VorbisReader? reader;
    private int position;
    private bool complete;
    private bool stopped;

    public void SetVolume(float value)
    {
        lock (gate)
        {
            volume = value;
            if (stream is not null)
                SDL_SetAudioStreamGain(stream, value);
        }
    }

    public void Stop()
    {
        lock (gate)
        {
            stopped = true;
            SDL_DestroyAudioStream(stream);
            stream = null;
            reader?.Dispose();
            reader = null;
        }
    }

    /// <summary>Keeps the device supplied; false once the sound has been heard to its end.</summary>
    public bool Feed(SDL_AudioDeviceID device)
    {
        lock (gate)
        {
            if (stopped)
                return false;
            if (stream is null)
                Open(device);
            var ahead = sound.Rate * sound.Channels * sizeof(float) * MillisecondsAhead / 1000;
            while (!complete && SDL_GetAudioStreamQueued(stream) < ahead)
                PutNextPiece();
            if (!complete || SDL_GetAudioStreamAvailable(stream) > 0)
                return true;
            Stop();
            return false;
        }
    }

    private void Open(SDL_AudioDeviceID device)
    {
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = sound.Channels, freq = sound.Rate };
        if (sound.KeptSamples is null)
            reader = sound.OpenReader();
        stream = SDL_CreateAudioStream(&format, null);
        SDL_SetAudioStreamGain(stream, volume);
        SDL_BindAudioStream(device, stream);
    }

    private void PutNextPiece()
    {
        var length = Read();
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
        var rest = sound.KeptSamples.AsSpan(position);
        rest = rest[..Math.Min(rest.Length, piece.Length)];
        rest.CopyTo(piece);
        return rest.Length;
    }
}
