namespace Pelwick.Gameplay;

// 自首.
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
        yield break;
    }
}
