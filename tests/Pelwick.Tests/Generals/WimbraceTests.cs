namespace Pelwick.Tests;

public class WimbraceTests
{
    [Fact]
    public void HeCostsThePotatoesOfOthersAndPaysForFurtherPasses()
    {
        using var battle = Battle.With(seats: 4).DrawingOnly("闪");
        battle[2].Has(hp: 2).Holds("桃");
        battle[1].Is(GeneralId.Wimbrace).Answers("C");
        battle.StartHumanPlayPhase();
        Assert.Equal("土豆", battle[3].Hand);

        battle[1].Holds("杀♠7", "酒♠3", "杀♠8").Answers([new[] { "酒♠3", "杀♠8" }]).Uses("杀", on: 2);

        // The second pass brings B down, the peach up again, and the third pass down for good.
        Assert.True(battle[2].Player.IsDead);
        Assert.Contains("A【投入】追加结算【杀】（3/3）", battle.Hud.Log);
        Assert.Equal("土豆", battle[1].Player.handCards[^1].DisplayName);
    }

    [Fact]
    public void AComputerPaysForASecondBlowAsStrongAsTheFirst()
    {
        using var battle = Battle.With(seats: 2).NextCards("闪", "闪");
        // Too near for a potato.
        battle[2].Wears("赤兔").Has(hp: 6, max: 6);
        battle[1].Is(GeneralId.Wimbrace).Holds("酒", "杀♠7", "借刀杀人♠A").TakesTurn();
        Assert.Contains("A【投入】令【杀】共结算2次", battle.Hud.Log);
        Assert.Equal([2], battle.Hp(2));
    }
}
