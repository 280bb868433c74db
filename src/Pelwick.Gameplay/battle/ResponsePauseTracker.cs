namespace Pelwick.Gameplay;

/// <summary>Knows for whom the table is waiting. While a seat answers, the others' clocks stand still and the local
/// player reads whose answer is missing.</summary>
public static class ResponsePauseTracker
{
    /// <summary>An answer that never came holds up the table no longer than this, in seconds.</summary>
    private const float LongestAnswer = 30;

    private static readonly List<PendingResponse> pending = [];

    public static void Begin(Player? responder, string? prompt) => Add(responder, prompt, isResolution: false);

    /// <summary>Ends the newest question to this seat.</summary>
    public static void End(Player? responder)
    {
        if (!responder.Exists())
            return;
        for (var i = pending.Count - 1; i >= 0; i--)
        {
            if (pending[i].IsResolution || pending[i].Responder != responder)
                continue;
            pending.RemoveAt(i);
            return;
        }
    }

    /// <summary>For a longer piece of a skill: the table waits until the scope is disposed.</summary>
    public static ResolutionScope? TrackResolution(Player? responder, string? prompt)
        => Add(responder, prompt, isResolution: true) is { } entry ? new(entry) : null;

    public static bool IsWaitingForOtherThan(Player? owner)
    {
        Prune();
        foreach (var entry in pending)
        {
            if (entry.Responder != owner)
                return true;
        }
        return false;
    }

    /// <summary>What the local player reads meanwhile; empty when nobody else is being waited for.</summary>
    public static string WaitingPrompt(Player? local)
    {
        Prune();
        for (var i = pending.Count - 1; i >= 0; i--)
        {
            var entry = pending[i];
            if (entry.Responder != local)
                return entry.Banner;
        }
        return "";
    }

    public static void Reset() => pending.Clear();

    private static PendingResponse? Add(Player? responder, string? prompt, bool isResolution)
    {
        if (!responder.Exists())
            return null;
        Prune();
        var entry = new PendingResponse(responder, Clock.Time, prompt ?? "", isResolution);
        pending.Add(entry);
        return entry;
    }

    private static void Prune()
    {
        for (var i = pending.Count - 1; i >= 0; i--)
        {
            var entry = pending[i];
            if (!entry.Responder.Exists() || (!entry.IsResolution && Clock.Time - entry.StartedAt > LongestAnswer))
                pending.RemoveAt(i);
        }
    }

    internal sealed class PendingResponse(Player responder, float startedAt, string prompt, bool isResolution)
    {
        public Player Responder => responder;

        public float StartedAt => startedAt;

        /// <summary>Kept, for the screen asks in every frame.</summary>
        public string Banner { get; } = $"等待{responder.playerName}{(prompt == "" ? "响应或发动技能…" : $"：{prompt}")}";

        public bool IsResolution => isResolution;
    }

    public sealed class ResolutionScope : IDisposable
    {
        private readonly PendingResponse entry;

        internal ResolutionScope(PendingResponse entry) => this.entry = entry;

        public void Dispose() => pending.Remove(entry);
    }
}
