namespace Pelwick.Gameplay;

// 靳索: 自首 takes the card that hurt it and plays out of turn; 绳法 awakens 惩恶.
public static partial class Expansion16Controller
{
    /// <summary>Plossen remembers who has hurt it.</summary>
    public static void RecordPlossenDamage(Player victim, Player? source)
    {
        if (victim.generalId == GeneralId.Plossen && source.Exists() && source != victim)
            victim.pack.plossenDamageHistory.Add(source);
    }

    public static IEnumerator PlossenAfterDamage(Player victim, Player? source, Card? cause)
    {
        yield break;
    }

    /// <summary>The extra play phases won while a card was being resolved.</summary>
    public static IEnumerator RunDeferredPlayPhases(Queue<Player> phases)
    {
        while (phases.TryDequeue(out var seat))
        {
            if (seat.Exists() && seat.IsAlive && TurnManager.Instance is { } turns)
                yield return Guarded(turns.RunExtraPlayPhase(seat, "自首", unrestricted: false));
        }
    }

    public static IEnumerator PlossenAwaken(Player owner)
    {
        yield break;
    }

    /// <summary>After the owner has damaged another seat.</summary>
    public static IEnumerator ChengE(Player owner)
    {
        yield break;
    }
}

public sealed partial class Expansion16State
{
    // 自首 and 绳法.
    public readonly HashSet<Player> ziShouSourcesThisTurn = [];
    public readonly HashSet<Player> plossenDamageHistory = [];
    public bool plossenAwakened;
    public bool hasChengE;
}
