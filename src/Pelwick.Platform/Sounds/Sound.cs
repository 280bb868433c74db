using System.Buffers.Binary;
using NVorbis;

namespace Pelwick.Platform;

/// <summary>Something to be heard: a Vorbis file, or samples that the program made itself.</summary>
public sealed class Sound
{
    /// <summary>Longer sounds are decoded while they play instead of being kept in memory, in seconds.</summary>
    private const float LongestKept = 12;

    private readonly string? file;
    private readonly Func<float[]> decode;
    private volatile Lazy<float[]> samples;

    private Sound(string name, string? file, int rate, int channels, long frames, Func<float[]> decode)
    {
        Name = name;
        this.file = file;
        Rate = rate;
        Channels = channels;
        Length = (float)frames / rate;
        this.decode = decode;
        samples = new(decode);
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    internal int Rate { get; }

    internal int Channels { get; }

    /// <summary>Only looks at the file's two ends; <see cref="Prepare"/> or the first play decodes it.</summary>
    public static Sound Read(string file)
    {
        var (rate, channels, frames) = Measure(file);
        return new(Path.GetFileNameWithoutExtension(file), file, rate, channels, frames, () => Decode(file));
    }

    /// <summary>A sound of one channel.</summary>
    public static Sound Make(string name, int rate, float[] samples) => new(name, null, rate, 1, samples.Length, () => samples);

    /// <param name="sampleAt">Gets the time since the sound's beginning, in seconds.</param>
    public static Sound Make(string name, int rate, float seconds, Func<float, float> sampleAt)
    {
        var samples = new float[(int)MathF.Ceiling(seconds * rate)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = Math.Clamp(sampleAt((float)i / rate), -1, 1);
        return Make(name, rate, samples);
    }

    /// <summary>Decodes the sound in the background, so that its first play starts at once; without a device nobody will
    /// hear it.</summary>
    public void Prepare()
    {
        var wanted = samples;
        if (Speakers.IsOpen && Length <= LongestKept && !wanted.IsValueCreated)
            Task.Run(() => wanted.Value);
    }

    /// <summary>Frees the memory; the sound can still be played.</summary>
    public void Forget() => samples = new(decode);

    /// <summary>All samples, or none for a long sound, which <see cref="OpenReader"/> reads piece by piece.</summary>
    internal float[]? KeptSamples => file is null || Length <= LongestKept ? samples.Value : null;

    internal VorbisReader OpenReader() => new(file!);

    private static float[] Decode(string file)
    {
        using var reader = new VorbisReader(file);
        var all = new float[reader.TotalSamples * reader.Channels];
        var length = 0;
        while (length < all.Length && reader.ReadSamples(all.AsSpan(length)) is var read and > 0)
            length += read;
        return all;
    }

    /// <summary>The first page of the file names channels and rate, the last one the number of samples.</summary>
    private static (int Rate, int Channels, long Frames) Measure(string file)
    {
        const int ChannelsAt = 39, RateAt = 40, PositionAt = 6, LongestPage = 65307;
        using var stream = File.OpenRead(file);
        Span<byte> head = stackalloc byte[44];
        stream.ReadExactly(head);
        var tail = new byte[Math.Min(LongestPage, stream.Length)];
        stream.Seek(-tail.Length, SeekOrigin.End);
        stream.ReadExactly(tail);
        var lastPage = tail.AsSpan().LastIndexOf("OggS"u8);
        var rate = BinaryPrimitives.ReadInt32LittleEndian(head[RateAt..]);
        if (!head.StartsWith("OggS"u8) || lastPage < 0 || rate <= 0)
            throw new InvalidDataException($"Not a Vorbis sound: {file}");
        return (rate, head[ChannelsAt], BinaryPrimitives.ReadInt64LittleEndian(tail.AsSpan(lastPage + PositionAt)));
    }
}
