namespace Pelwick.Gameplay;

// 牛来: calls his mother to the table when he is hurt; if she never came, she takes his place when he dies.
public static partial class MamaController
{
    internal const int MothersHand = 4;

    /// <summary>妈妈: whoever hurts him first brings her to the table.</summary>
    public static IEnumerator OnNiuLaiDamaged(Player niuLai, Player? source)
    {
        if (!source.Exists())
            yield break;
        RecordAttacker(niuLai, source);
        if (niuLai.mamaOwner.OrNone() is { } present)
            RecordAttacker(present, source);
        if (niuLai.mamaSpawned || TurnManager.Instance?.Summon(niuLai, GeneralId.Mama, MothersHand) is not { } mama)
            yield break;

        (niuLai.mamaOwner, mama.mamaOwner) = (mama, niuLai);
        niuLai.mamaSpawned = true;
        mama.mamaTarget = source;
        niuLai.mamaAttackers.ForEach(attacker => RecordAttacker(mama, attacker));
        SkillPresentation.BeginSpecial(niuLai, "妈妈", Player.MotherlyGold);
        Expansion16Controller.Log(niuLai, $"召唤妈妈，妈妈登场并获得{MothersHand}张手牌");
        yield return SkillPresentation.WaitForSpecials();
    }

    /// <summary>Whoever hurts him has his mother for an enemy, friend or not.</summary>
    public static bool IsAvenged(Player seat)
        => seat.generalId == GeneralId.NiuLai && (!seat.mamaSpawned || seat.mamaOwner.OrNone() is { IsAlive: true });
}

public partial class TurnManager
{
    /// <summary>She has not come yet, so he lives on as his mother.</summary>
    private void ReplaceWithMama(Player niuLai)
    {
        Call(() => SkillPresentation.BeginSpecial(niuLai, "妈妈", Player.MotherlyGold));
        niuLai.LoseAllCardsToDiscardPile();

        niuLai.generalId = GeneralId.Mama;
        NameMothers();
        niuLai.maxHP = niuLai.General.MaxHp;
        niuLai.ReviveForNewLife(niuLai.maxHP);
        niuLai.initialHandCount = MamaController.MothersHand;
        niuLai.mamaOwner = null;
        niuLai.mamaTarget = niuLai.lastDamageSource;
        niuLai.mamaSpawned = true;
        niuLai.huMark = false;
        niuLai.mamaNoDistance = true;
        if (niuLai == LocalPlayer)
            UI_MainPanel.Instance?.SetCurrentPlayer(niuLai);
        niuLai.DrawCards(MamaController.MothersHand, animate: true);

        UI_MainPanel.Instance?.AddLog("牛来阵亡，限定技发动：由妈妈代替出场");
        BattleVfxController.Instance?.PlayRevive(niuLai, "妈妈代替出场");
        niuLai.RefreshUI();
    }
}

public partial class Player
{
    /// <summary>Links him and the mother whom he has called, both ways.</summary>
    public Player? mamaOwner;
    public Player? mamaTarget;
    public bool mamaSpawned;
}
