namespace Pelwick.Gameplay;

/// <summary>
/// Sounds of one kind that are heard at the same time, as many as there are channels. Once all are taken, the least
/// important makes way for one that matters at least as much.
/// </summary>
/// <param name="repeatInterval">The same sound does not begin twice within that many seconds.</param>
/// <param name="crowd">So many sounds may go on together for longer than a moment. For one more the least important falls
/// silent, or it is not heard itself: nobody understands three people who talk at once.</param>
internal sealed class ChannelGroup(float repeatInterval, int crowd = int.MaxValue)
{
    private const float Moment = 1;

    private readonly Dictionary<Sound, float> lastStarts = [];

    public List<AudioChannel> Channels { get; } = [];

    public bool IsSounding => CountSounding() > 0;

    public bool HasAny(int priority) => Channels.Exists(channel => channel.Priority == priority && channel.Source.IsPlaying);

    public bool IsPlaying(Sound clip) => Channels.Exists(channel => channel.Source.IsPlaying && channel.Source.Clip == clip);

    /// <summary>What somebody is saying just now.</summary>
    public AudioChannel? SpokenBy(int speaker) => Channels.Find(channel => channel.Speaker == speaker && channel.Source.IsPlaying);

    /// <param name="speaker">Whoever says it, if it is somebody.</param>
    public bool Play(Sound clip, int priority, int? speaker = null)
    {
        if (Clock.RealTime - lastStarts.GetValueOrDefault(clip, float.NegativeInfinity) < repeatInterval)
            return false;
        if (clip.Length > Moment && !MakeRoom(priority))
            return false;
        if (AcquireChannel(priority) is not { } channel)
            return false;
        channel.Priority = priority;
        channel.Speaker = speaker;
        channel.StartedAt = lastStarts[clip] = Clock.RealTime;
        channel.Source.Clip = clip;
        channel.Source.Play();
        return true;
    }

    /// <summary>The more sounds there are, the softer is each of them.</summary>
    public void SetVolume(float gain)
    {
        var volume = gain / MathF.Sqrt(Math.Max(1, CountSounding()));
        foreach (var channel in Channels)
            channel.Source.Volume = volume;
    }

    /// <param name="except">May be heard to its end.</param>
    public void Silence(Sound? except = null)
    {
        lastStarts.Clear();
        foreach (var channel in Channels)
        {
            if (channel.Source.Clip != except)
                channel.Source.Stop();
        }
    }

    /// <summary>A free channel, or the one with the oldest of the least important sounds, or none.</summary>
    private AudioChannel? AcquireChannel(int priority)
    {
        AudioChannel? least = null;
        foreach (var channel in Channels)
        {
            if (!channel.Source.IsPlaying)
                return channel;
            least = LessImportant(channel, least);
        }
        return least is not null && least.Priority <= priority ? least : null;
    }

    private bool MakeRoom(int priority)
    {
        AudioChannel? least = null;
        var lasting = 0;
        foreach (var channel in Channels)
        {
            if (!channel.Source.IsPlaying || channel.StartedAt + channel.Source.Clip!.Length <= Clock.RealTime + Moment)
                continue;
            lasting++;
            least = LessImportant(channel, least);
        }
        if (least is null || lasting < crowd)
            return true;
        if (least.Priority >= priority)
            return false;
        least.Source.Stop();
        return true;
    }

    private static AudioChannel LessImportant(AudioChannel channel, AudioChannel? other)
        => other is null || channel.Priority < other.Priority || (channel.Priority == other.Priority && channel.StartedAt < other.StartedAt)
            ? channel : other;

    private int CountSounding()
    {
        var count = 0;
        foreach (var channel in Channels)
        {
            if (channel.Source.IsPlaying)
                count++;
        }
        return count;
    }
}

internal sealed class AudioChannel(SoundSource source)
{
    public SoundSource Source { get; } = source;

    public int Priority { get; set; }

    public int? Speaker { get; set; }

    /// <summary>In real time.</summary>
    public float StartedAt { get; set; }
}
