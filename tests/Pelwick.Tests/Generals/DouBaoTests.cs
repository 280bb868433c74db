namespace Pelwick.Tests;

public class DouBaoTests
{
    [Theory]
    [InlineData("桃", "杀", "", 2)]
    [InlineData("无中生有", "", "杀", 0)]
    public void AGiftOfTheRightKindIsKept(string turned, string kept, string returned, int drawnByTheGiver)
    {
        using var battle = Battle.With(seats: 2).NextCards(turned, "闪", "闪");
        battle[1].Is(GeneralId.DouBao);
        battle[2].Holds("杀");

        battle[1].Chooses("糖答");

        Assert.Equal(kept, battle[1].Hand);
        Assert.Equal(drawnByTheGiver, battle[2].Player.handCards.Count);
        Assert.Equal(returned == "" ? "" : returned, kept == "" ? battle.Piles.drawPile[0].DisplayName : "");
        Assert.Equal(kept != "", battle[1].Player.pack.sugarDisabled);
        Assert.Equal(turned, battle.Piles.discardPile.Single().DisplayName);
    }

    [Fact]
    public void APersonChoosesTheEndsOfThePile()
    {
        using var battle = Battle.With(seats: 2).NextCards("桃");
        battle.Piles.drawPile.Add(battle.Take("赤兔"));
        battle[2].Holds("杀");
        battle[1].Is(GeneralId.DouBao).Answers("B", "牌堆底", "牌堆底").Presses("糖答");
        Assert.Equal("杀", battle.Piles.drawPile[^1].DisplayName);

        battle[1].Holds("闪").Answers(true, "闪", "放底摸顶").Suffers(1);

        Assert.Equal("桃", battle[1].Hand);
        Assert.Equal("闪", battle.Piles.drawPile[^1].DisplayName);
    }
}
