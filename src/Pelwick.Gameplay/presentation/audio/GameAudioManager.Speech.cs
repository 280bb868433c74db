namespace Pelwick.Gameplay;

// Who speaks when: nobody talks over himself, and whoever has felled somebody lets him finish.
public partial class GameAudioManager
{
    /// <summary>What everybody says as soon as he may: one of these lines.</summary>
    private readonly Dictionary<int, (List<GeneralVoiceLibrary.Entry> Lines, int Priority)> waitingLines = [];

    /// <summary>Whoever has said his last words. Some come back.</summary>
    private readonly Dictionary<int, Player> fallen = [];

    /// <summary>What has been said, the latest last.</summary>
    private readonly List<GeneralVoiceLibrary.Entry> said = [];

    /// <summary>A less important line than the one that waits already is lost.</summary>
    private void Say(int speaker, List<GeneralVoiceLibrary.Entry> lines, int priority)
    {
        lines.RemoveAll(line => PrepareVoice(line) is null);
        if (lines.Count == 0 || (waitingLines.TryGetValue(speaker, out var next) && next.Priority > priority))
            return;
        waitingLines[speaker] = (lines, priority);
        SayWhatWaits();
    }

    private void SayWhatWaits()
    {
        foreach (var (speaker, (lines, priority)) in waitingLines)
        {
            var spoken = voices.SpokenBy(speaker);
            if (spoken?.Priority >= priority)
                continue;
            spoken?.Source.Stop();
            if (priority == KillVoicePriority && (voices.HasAny(DeathVoicePriority) || waitingLines.Values.Any(next => next.Priority == DeathVoicePriority)))
                continue;
            waitingLines.Remove(speaker);
            if (priority < DeathVoicePriority && fallen.TryGetValue(speaker, out var seat) && seat.IsDead)
                continue;

            // They take turns; chance decides which one begins.
            var line = lines.OrderBy(said.IndexOf).ThenBy(_ => Random.Shared.Next()).First();
            if (!PlayVoice(PrepareVoice(line), priority, speaker))
                continue;
            said.Remove(line);
            said.Add(line);
        }
    }
}
