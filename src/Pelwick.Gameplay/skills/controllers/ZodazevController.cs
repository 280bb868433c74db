namespace Pelwick.Gameplay;

/// <summary>The titles of ToyokawaSakiko and the guard of MisumiUika.</summary>
public static partial class ZodazevController
{
    /// <summary>No winner is sought while a title cycle or a reassembly is being resolved.</summary>
    public static bool DefersVictory => false;

    public static ZodazevTitle TitlesOf(Player player) => ZodazevTitle.None;

    /// <summary>Those of its titles that have had their effect in the present cycle.</summary>
    public static ZodazevTitle TriggeredTitlesOf(Player player) => ZodazevTitle.None;

    /// <summary>Whether the viewer may see that the seat is guarded.</summary>
    public static bool ShowGuardMark(Player player, Player? viewer) => false;

    /// <summary>The card that 主唱 compares the next one with.</summary>
    public static bool TryGetUikaPreviousCard(Player player, out string text, out bool red)
    {
        (text, red) = ("", false);
        return false;
    }

    public static void Reset()
    {
    }

    public static ZodazevState? StateOf(Player? owner) => null;

    public static IEnumerator OnGameStart()
    {
        yield break;
    }

    public static void OnTitleHolderDeath()
    {
    }

    public static void OnTurnStart()
    {
    }

    public static IEnumerator ResolvePending()
    {
        yield break;
    }

    public static IEnumerator OnRoundEnd()
    {
        yield break;
    }

    public static IEnumerator AfterDamage(Player? source)
    {
        yield break;
    }

    public static IEnumerator OnDamage(Player target, Player? source, Card? cause)
    {
        yield break;
    }

    public static void OnPlayed(Player p, Card card, bool used)
    {
    }

    public static void OnHeal(Player p)
    {
    }

    public static void OnCardGain(Player p)
    {
    }

    public static IEnumerator OnDying(Player owner)
    {
        yield break;
    }

    public static IEnumerator AfterDeathResolved(Player p)
    {
        yield break;
    }

    public static bool ReservesRevivalSeat(Player? p) => false;

    public static bool CanReassemble(Player owner)
        => TurnManager.Instance is { } turns && turns.IsInOwnPlayPhase(owner) && StateOf(owner) is { Awakened: true, Reassembled: false };

    public static IEnumerator Reassemble(Player owner)
    {
        yield break;
    }

    public static IEnumerator TrySacrifice(Player owner, int amount, Player? source, DamageNature nature, bool ignoreArmor, Card? damageCard, Action<bool> done)
    {
        done(false);
        yield break;
    }

    public static void OnGuardDying(Player owner)
    {
    }

    public static IEnumerator OnGuardTargetDeath(Player target)
    {
        yield break;
    }

    public static bool MatchesUikaPreviousCard(Player? player, Card? card) => false;

    public static void OnJudgment(Player actor, Card card)
    {
    }
}
