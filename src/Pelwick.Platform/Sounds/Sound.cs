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
    private bool isBroken;

    private Sound(string name, string? file, int rate, int channels, long frames, Func<float[]> decode)
    {
        Name = name;
        this.file = file;
        Rate = rate;
        Channels = channels;
        Length = (float)frames / rate;
        FewestSamples = Fewest(frames * channels, rate * channels);
        this.decode = decode;
        samples = new(decode);
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    /// <summary>The decoder gives nothing more after a damaged place, without a word.</summary>
    internal static InvalidDataException BreaksOff => new("The sound breaks off.");

    internal int Rate { get; }

    internal int Channels { get; }

    /// <summary>In all channels. With less it breaks off.</summary>
    internal long FewestSamples { get; }

    /// <summary>Only looks at the file's two ends; <see cref="Prepare"/> or the first play decodes it.</summary>
    public static Sound Read(string file)
    {
        var (rate, channels, frames) = Measure(file);
        return new(Path.GetFileNameWithoutExtension(file), file, rate, channels, frames, () => Decode(file, frames * channels, rate * channels));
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

    /// <summary>Throws where the file is damaged.</summary>
    internal void Check() => decode();

    internal VorbisReader OpenReader() => new(file!);

    /// <summary>It could not be decoded. That happens at every play and is told once.</summary>
    internal void Break(Exception error)
    {
        if (!isBroken)
            Log.Error($"{file ?? Name} is left out. {error.Message}");
        isBroken = true;
    }

    /// <summary>Some programs promise a few milliseconds more than they write.</summary>
    private static long Fewest(long promised, int aSecond) => Math.Max(1, promised - aSecond / 10);

    private static float[] Decode(string file, long count, int aSecond)
    {
        using var reader = new VorbisReader(file);
        var all = new float[count];
        var length = 0;
        while (length < all.Length && reader.ReadSamples(all.AsSpan(length)) is var read and > 0)
            length += read;
        return length >= Fewest(count, aSecond) ? all : throw BreaksOff;
    }

    /// <summary>The first page of the file names channels and rate, the last one the number of samples. A file that was cut
    /// off ends in the middle of a page.</summary>
    private static (int Rate, int Channels, long Frames) Measure(string file)
    {
        const int FormatAt = 28, ChannelsAt = 39, RateAt = 40, PositionAt = 6, PartsAt = 26, LongestPage = 65307;
        using var stream = File.OpenRead(file);
        Span<byte> head = stackalloc byte[44];
        stream.ReadExactly(head);
        var tail = new byte[Math.Min(LongestPage, stream.Length)];
        stream.Seek(-tail.Length, SeekOrigin.End);
        stream.ReadExactly(tail);
        ReadOnlySpan<byte> lastPage = tail.AsSpan(Math.Max(0, tail.AsSpan().LastIndexOf("OggS"u8)));
        var rate = BinaryPrimitives.ReadInt32LittleEndian(head[RateAt..]);
        if (!head.StartsWith("OggS"u8) || !head[FormatAt..].StartsWith("\u0001vorbis"u8) || rate <= 0 || head[ChannelsAt] == 0)
            throw new InvalidDataException("It is not a Vorbis sound.");
        // A page's head ends with the lengths of its parts.
        var headEnd = PartsAt + 1 + lastPage[PartsAt];
        var pageEnd = headEnd + lastPage[(PartsAt + 1)..headEnd].ToArray().Sum(length => length);
        var frames = BinaryPrimitives.ReadInt64LittleEndian(lastPage[PositionAt..]);
        if (pageEnd > lastPage.Length || frames < 0)
            throw BreaksOff;
        return (rate, head[ChannelsAt], frames);
    }
}
