namespace Pelwick.Gameplay;

/// <summary>Knows for whom the table is waiting. While a seat answers, the others' clocks stand still and the local
/// player reads whose answer is missing.</summary>
public static class ResponsePauseTracker
{
    /// <summary>An answer that never came holds up the table no longer than this, in seconds.</summary>
    private const float LongestAnswer = 2 * UI_MainPanel.DecisionTimeLimit;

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

    /// <summary>Until the scope is disposed the local player also reads that this seat is dying. Nobody's clock stands still for
    /// that.</summary>
    public static ResolutionScope TrackRescue(Player dying)
    {
        var entry = new PendingResponse(dying, Clock.Time, $"救援提示：{dying.playerName}濒死", isResolution: true, isRescue: true);
        pending.Add(entry);
        return new(entry);
    }

    public static bool IsWaitingForOtherThan(Player? owner)
    {
        Prune();
        foreach (var entry in pending)
        {
            if (!entry.IsRescue && entry.Responder != owner)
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
            if (entry.IsRescue ? entry.IsFightForLife : entry.Responder != local)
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
        var banner = $"等待{responder.playerName}{(string.IsNullOrEmpty(prompt) ? "响应或发动技能…" : $"：{prompt}")}";
        var rescue = pending.FindLast(entry => entry.IsFightForLife);
        var entry = new PendingResponse(responder, Clock.Time, banner, isResolution, isRescue: false, rescue);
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

    internal sealed class PendingResponse(
        Player responder, float startedAt, string banner, bool isResolution, bool isRescue, PendingResponse? rescue = null)
    {
        private readonly string rescueBanner = rescue is null ? "" : $"{rescue.Banner}，等待{responder.playerName}";

        public Player Responder => responder;

        public float StartedAt => startedAt;

        /// <summary>Kept, for the screen asks in every frame. A card can save the seat long before its player is done with it.</summary>
        public string Banner => rescue is { IsFightForLife: true } ? rescueBanner : banner;

        public bool IsResolution => isResolution;

        /// <summary>Nobody has to answer: the seat is dying, and others may save it.</summary>
        public bool IsRescue => isRescue;

        /// <summary>The seat still lies dying: it has neither been saved nor lost.</summary>
        public bool IsFightForLife => isRescue && responder is { IsDying: true, IsAlive: false };
    }

    public sealed class ResolutionScope : IDisposable
    {
        private readonly PendingResponse entry;

        internal ResolutionScope(PendingResponse entry) => this.entry = entry;

        public void Dispose() => pending.Remove(entry);
    }
}
