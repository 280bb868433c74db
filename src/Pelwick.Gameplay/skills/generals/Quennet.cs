namespace Pelwick.Gameplay;

// 沉潮: 殉情 gives her health to the dying; 坠海 lets her return two rounds after her first death, and stronger.
public static partial class Expansion16Controller
{
    public static bool QuennetEnhanced(Player p)
        => p.pack.quennetRevived || p.pack is { copiedSkill: "殉情", copiedQuennetEnhanced: true };

    public static IEnumerator QuennetOnHpLost(Player p)
    {
        yield break;
    }

    public static IEnumerator QuennetOnDying(Player dying)
    {
        yield break;
    }

    public static IEnumerator QuennetDeath(Player p)
    {
        yield break;
    }

    /// <summary>坠海: Quennet comes back, unless it has no health left to come back with.</summary>
    private static IEnumerator ReturnFromSea(Player seat)
    {
        seat.pack.quennetReviveRound = -1;
        if (seat.maxHP <= 0)
        {
            seat.currentHP = 0;
            seat.MarkDead();
            yield break;
        }

        seat.pack.quennetRevived = true;
        TurnManager.Instance?.RestoreQuennet(seat);
        Flash(seat, "坠海", "坠海复活重新登场");
        BattleVfxController.Instance?.PlayRevive(seat, "坠海·殉情加强");
        Log(seat, "两轮后复活，殉情获得加强");
        yield return seat.DrawCardsAndWait(seat.initialHandCount);
    }

    private static GeneralSkillDefinition EnhancedDevotion()
        => Expansion16Catalog.S("殉情", Expansion16Catalog.QuennetAfterText);

    private static string QuennetStatus(Expansion16State pack)
    {
        if (pack.quennetRevived)
            return "殉情·复活后";
        return pack.quennetReviveRound >= 0
            ? $"坠海·待复活 {Math.Max(0, pack.quennetReviveRound - RoundNumber)}轮"
            : "殉情·复活前";
    }

    private static bool IsDueBackFromSea(Player seat)
        => seat.generalId == GeneralId.Quennet && seat.IsDead && seat.pack.quennetReviveRound >= 0 && RoundNumber >= seat.pack.quennetReviveRound;

    /// <summary>The match is decided: nobody comes back into it.</summary>
    private static void GiveUpReturningFromSea()
    {
        foreach (var seat in Players)
            seat.pack.quennetReviveRound = -1;
    }
}

public sealed partial class Expansion16State
{
    // 坠海 and 殉情.
    public bool quennetRevived;
    public bool quennetDyingDrawn;
    public int quennetDeaths;

    /// <summary>The round in which the dead seat comes back; -1 for none.</summary>
    public int quennetReviveRound = -1;
}
