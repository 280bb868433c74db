namespace Pelwick.Gameplay;

// 妈妈: 护子 takes a blow for her child in every round, 狂怒 gives her attacks without end.
public static partial class MamaController
{
    /// <summary>She never forgets who has hurt her child.</summary>
    public static void RecordAttacker(Player mama, Player? source)
    {
        if (source.Exists() && source != mama && source != mama.mamaOwner && !mama.mamaAttackers.Contains(source))
            mama.mamaAttackers.Add(source);
    }

    /// <summary>In the order in which they attacked.</summary>
    public static List<Player> GetAttackTargets(Player? mama)
    {
        if (!mama.Exists())
            return [];
        RecordAttacker(mama, mama.mamaTarget);
        return mama.mamaAttackers.FindAll(attacker => attacker.Exists() && attacker.IsAlive && attacker != mama && attacker != mama.mamaOwner);
    }

    public static Player? GetAttackTarget(Player? mama) => GetAttackTargets(mama).FirstOrDefault();
}

public partial class TurnManager
{
    /// <summary>Only where there are several does each bear her seat's number, as riders do.</summary>
    private void NameMothers()
    {
        var mothers = players.FindAll(seat => seat.generalId == GeneralId.Mama);
        foreach (var mother in mothers)
        {
            if (mothers.Count > 1)
                mother.NameBySeat("妈妈");
            else
                mother.playerName = "妈妈";
        }
    }

    /// <summary>护子: a mother takes the next damage of the round for her child.</summary>
    private void GiveGuardMarks()
    {
        foreach (var child in players)
        {
            if (child.generalId != GeneralId.NiuLai || child.mamaOwner.OrNone() is not { IsAlive: true } mama)
                continue;
            child.huMark = true;
            SkillPresentation.Activate(mama, "护子", Player.MotherlyGold);
            UI_MainPanel.Instance?.AddLog($"{mama.playerName}发动【护子】，给予{child.playerName}【护】标记");
            child.RefreshUI();
        }
    }
}

public partial class Player
{
    internal static readonly Color MotherlyGold = new(0.95f, 0.55f, 0.2f);
    public readonly List<Player> mamaAttackers = [];
    public bool mamaNoDistance;
    [UntilOwnTurn("狂怒")]
    public bool mamaRageActive;

    /// <summary>The next damage to this NiuLai hits his Mama.</summary>
    public bool huMark;

    /// <summary>狂怒 of Mama at the start of her turn: an attack card, and no limit to her attacks.</summary>
    public IEnumerator ResolveMamaRageStart()
    {
        if (generalId != GeneralId.Mama || !IsAlive || !Expansion16Controller.Has(this, "狂怒") || CardManager.Instance is not { } piles)
            yield break;

        var accepted = false;
        yield return Expansion16Controller.OfferSkill(this, "狂怒", "是否获得一张杀，并令本回合使用杀无次数限制", yes => accepted = yes);
        if (!accepted)
            yield break;

        mamaRageActive = true;
        if (piles.DrawShaCard() is not { } sha)
            yield break;
        GainCard(sha);
        SkillPresentation.Activate(this, "狂怒", MotherlyGold);
        UI_MainPanel.Instance?.AddLog($"{playerName}发动【狂怒】，从牌堆获得【{sha.DisplayName}】");
        if (UI_MainPanel.Instance is { IsRunning: true } hud)
        {
            GameAudioManager.Instance?.PlayDraw(this);
            yield return hud.AnimateDrawCardsRoutine(this, [sha], revealOverride: true);
        }
    }

    /// <summary>护子: the mother takes the blow.</summary>
    private IEnumerator HideBehind(Player mama, Hit hit)
    {
        huMark = false;
        MamaController.RecordAttacker(mama, hit.source);
        SkillPresentation.Activate(mama, "护子", MotherlyGold);
        UI_MainPanel.Instance?.AddLog($"{mama.playerName}发动【护子】，替牛来承担伤害");
        yield return mama.TakeDamageAndWait(
            hit.actual, hit.source, hit.ignoreArmor, hit.nature, skipElbowBoost: true, noDamageCard: hit.card is null);
        RefreshUI();
    }
}
