namespace Pelwick.Gameplay;

/// <summary>What the skills of the later generals remember on one seat, for one battle.</summary>
public sealed partial class Expansion16State
{
    /// <summary>An active skill of the seat is running; no other may start.</summary>
    public bool busy;

    /// <summary>冷藏: nobody else may target the seat, it loses no health, and its hand and skills rest.</summary>
    public bool frozen;

    /// <summary>Drunk: the wine's bonus still waits for an attack.</summary>
    public bool wine;

    /// <summary>Extra attacks in every turn for the rest of the battle.</summary>
    public int permanentSha;

    /// <summary>This death is in the queue already; cleared when a skill brings the seat back.</summary>
    public bool deathResolved;

    /// <summary>Equipment slots that no longer exist, through the seat's own 武士斩 or another seat's 雪豹.</summary>
    public readonly HashSet<EquipmentSlot> abolished = [];

    /// <summary>The card now being used from a skill's pile or judgment instead of the hand, which may be blocked.</summary>
    public Card? pileUseCard;

    /// <summary>That use ignores distance and the limits of 杀 and 酒.</summary>
    public bool pileUseFree;

    /// <summary>That use ignores the attack limit only.</summary>
    public bool pileUseIgnoreCount;

    /// <summary>At the start of every turn, on every seat.</summary>
    public void ResetTurn() => SkillMemoryAttribute.Forget<ThisTurnAttribute>(this);

    /// <summary>理塘 and 势拼 end with the turn in which they were used.</summary>
    public void ClearHaskerelHuaTurnEffects()
    {
        litangUsed = shiPinActive = false;
        litangColor = null;
        shiPinRangeBonus = 0;
    }
}
