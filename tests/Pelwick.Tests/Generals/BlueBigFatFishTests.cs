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
}
