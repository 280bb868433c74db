namespace Pelwick.Tests;

public sealed class BlueBigFatFishTests
{
    [Fact]
    public void FeedingStrengthensAttacksOnlyUntilTheTurnEnds()
    {
        using var battle = Battle.With(seats: 3);
        battle[2].Holds("杀♠7", "绝影");
        battle[3].Is(GeneralId.BlueBigFatFish);

        battle.Run(battle.Turns.RunExtraPlayPhase(battle[2].Player, "自首", unrestricted: false));
        Assert.True(battle[2].Player.fishShaNoDistance);

        battle[1].TakesTurn();
        Assert.False(battle[2].Player.fishShaNoDistance);
    }

    [Theory]
    [InlineData(2, 3)]
    [InlineData(4, 4)]
    public void AFishFeedsItselfAndEverybodyElseTheFirst(int giver, int fed)
    {
        using var battle = Battle.With(seats: 4);
        battle[3].Is(GeneralId.BlueBigFatFish);
        battle[4].Is(GeneralId.BlueBigFatFish);
        var me = battle[giver].Holds("闪♦2").Player;
        var hud = new Node("Hud").Add<TablePanel>();
        hud.SetCurrentPlayer(me);

        battle[giver].IsPlaying();
        hud.BeginPlayPhase();
        hud.ActivateGeneralSkill(Expansion16Controller.DisplaySkills(me).Count);
        hud.SelectCard(0);
        hud.OnConfirmClick();

        Assert.Equal(1, battle[fed].Player.SwallowedCount);
    }
}
