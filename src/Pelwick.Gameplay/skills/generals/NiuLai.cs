namespace Pelwick.Gameplay;

// 牛来: calls his mother to the table when he is hurt; if she never came, she takes his place when he dies.
public partial class TurnManager
{
    private void ReplaceWithMama(Player niuLai)
    {
        SkillPresentation.BeginSpecial(niuLai, "妈妈", Player.MotherlyGold);
        niuLai.LoseAllCardsToDiscardPile();

        niuLai.generalId = GeneralId.Mama;
        niuLai.playerName = "妈妈";
        niuLai.maxHP = 8;
        niuLai.ReviveForNewLife(8);
        niuLai.initialHandCount = 4;
        niuLai.mamaOwner = null;
        niuLai.mamaTarget = niuLai.lastDamageSource;
        niuLai.mamaSpawned = true;
        niuLai.huMark = false;
        niuLai.mamaNoDistance = true;
        if (niuLai == LocalPlayer)
            UI_MainPanel.Instance?.SetCurrentPlayer(niuLai);
        niuLai.DrawCards(4, animate: true);
        handledDeaths.Remove(niuLai);

        UI_MainPanel.Instance?.AddLog("牛来阵亡，限定技发动：由妈妈代替出场");
        BattleVfxController.Instance?.PlayRevive(niuLai, "妈妈代替出场");
        niuLai.RefreshUI();
    }
}

public partial class Player
{
    /// <summary>Links general 19 and the Mama it summoned, both ways.</summary>
    public Player? mamaOwner;
    public Player? mamaTarget;
    public bool mamaSpawned;
}
