namespace Pelwick.Gameplay;

// 大运: 减速带 is hardest on its own kind, 惯性 hits with the weight of its whole hand.
public static partial class FiveTigerRules
{
    private static readonly Color BumpAmber = new(1, 0.7f, 0.18f);
    private static readonly Color BumpRed = new(1, 0.18f, 0.1f);

    /// <summary>减速带: the more of three things are true of a neighbour, the harder it is hit.</summary>
    private static IEnumerator SlowDown(Player attacker, Player target, ShaEffect effect)
    {
        if (attacker == target || TurnManager.Instance is not { } turns || turns.GetDistance(attacker, target) != 1)
            yield break;

        var met = 0;
        if (target.General.Faction == "兽")
            met++;
        if (TurnsToAsphalt(target))
            met++;
        if (target.handCards.Count > attacker.handCards.Count)
            met++;
        if (met == 0)
            yield break;

        var name = met switch { 1 => "减速带·摸牌", 2 => "减速带·双闪", _ => "减速带·强命" };
        SkillPresentation.Activate(attacker, name, met == 3 ? BumpRed : BumpAmber, "减速带");
        Expansion16Controller.Log(attacker, $"发动【{name}】");
        if (met == 1)
            yield return attacker.DrawCardsAndWait(1);
        else if (met == 2)
            effect.requiredShan = 2;
        else
            effect.cannotDodge = true;
    }

    /// <summary>Whose skill it is by nature, even while it rests.</summary>
    private static bool TurnsToAsphalt(Player target)
        => target.pack.copiedSkill == "化作沥青" || GeneralCatalog.GetSkills(target.generalId).Any(skill => skill.Name == "化作沥青");

    /// <summary>惯性.</summary>
    private static int Momentum(Player attacker)
        => Expansion16Controller.Has(attacker, "惯性") ? AnnounceBonus(attacker, "惯性", attacker.handCards.Count) : 0;
}
