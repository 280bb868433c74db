namespace Pelwick.Gameplay;

// How often this seat may attack in a turn, and what strengthens its next attack.
public partial class Player
{
    public bool HasUsedShaThisTurn => hasUsedShaThisTurn;

    /// <summary>Attacks that the seat may still use this turn after its first one.</summary>
    public int extraShaUsesForTurn
    {
        get => extraShaUses;
        set => extraShaUses = Math.Max(0, value);
    }

    /// <summary>Attacks beyond the first with which each of its turns and extra play phases begins.</summary>
    private int LastingShaUses => (LandlordRules.IsLandlord(this) ? 1 : 0) + pack.permanentSha + newFive.fuyanSha;

    public bool HasUnlimitedSha => HasEquipment(EquipmentKey.ZhuGeLianNu) || IsInUnrestrictedPlay || HasUnlimitedShaBySkill;

    public bool HasUnlimitedShaBySkill
        => (mamaRageActive && Expansion16Controller.Has(this, "狂怒")) || Expansion16Controller.Has(this, "咆哮");

    /// <summary>Counts an attack against the limit of the turn.</summary>
    public void MarkShaUsed(Card sha)
    {
        if (hasUsedShaThisTurn && generalId == GeneralId.Brisdane && sha != earlyShaCueCard)
            SkillPresentation.Activate(this, "咆哮", RoarOrange);
        if (sha == earlyShaCueCard)
            earlyShaCueCard = null;

        if (hasUsedShaThisTurn)
            extraShaUsesForTurn--;
        hasUsedShaThisTurn = true;
    }

    public bool HasShaDamageBonus => ShaDamageBonusAmount > 0;

    public int ShaDamageBonusAmount => pendingShaDamageBonus + deliveryShaDamageBonus;

    /// <summary>Wine, and skills that work like it.</summary>
    public void AddShaDamageBonus(int value, bool countAsWineUse)
    {
        pack.wine = true;
        if (countAsWineUse)
            MarkWineUsed();
        pendingShaDamageBonus += value;
        RefreshUI();
    }

    public void MarkWineUsed() => hasUsedJiuThisTurn = true;

    /// <summary>The strength of a delivery, unlike that of wine, outlasts the turn.</summary>
    public void ClearWineAtTurnEnd()
    {
        pendingShaDamageBonus = 0;
        pack.wine = hasUsedJiuThisTurn = false;
        RefreshUI();
    }

    public void AddDeliveryShaDamageBonus(int value)
    {
        deliveryShaDamageBonus += Math.Max(0, value);
        RefreshUI();
    }

    /// <summary>Takes the whole bonus for one use of an attack.</summary>
    public int ConsumeShaDamageBonus()
    {
        var bonus = ShaDamageBonusAmount;
        pendingShaDamageBonus = deliveryShaDamageBonus = 0;
        pack.wine = false;
        return bonus;
    }

    /// <summary>借刀杀人: the holder of a weapon and a victim in its range, who may be this seat itself.</summary>
    public bool CanUseBorrowedSword(Player? weaponHolder, Player? attackTarget)
        => IsOther(weaponHolder) && weaponHolder.IsAlive && weaponHolder.weapon is not null && weaponHolder.MayStrikeInRange(attackTarget);
}
