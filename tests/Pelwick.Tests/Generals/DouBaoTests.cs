/*
 * Plays through a skill that asks another seat for a card, turns one over from the pile and
 * compares the two, and through the exchange with the pile that follows when the general is hurt.
 * Index 0 of drawPile is its top and the last index its bottom. Chooses lets the computer decide,
 * while Presses follows the scripted answers.
 */
namespace Pelwick.Tests;

public class DouBaoTests
{
    [Theory]
    [InlineData("桃", true, 2, "B因【糖答】摸两张牌，此技能本回合失效")]
    [InlineData("无中生有", false, 0, "A将B交来的牌置于牌堆顶")]
    public void AGiftOfTheRightKindIsKept(string turned, bool isKept, int drawnByTheGiver, string told)
    {
        using var battle = Battle.With(seats: 2).NextCards(turned, "闪", "闪");
        battle[1].Is(GeneralId.DouBao);
        // Keeps the card object itself, so the checks find this very card and not another 杀.
        var gift = battle[2].Holds("杀").Player.handCards[0];

        battle[1].Chooses("糖答");

        Assert.Equal(isKept, battle[1].Player.handCards.Contains(gift));
        Assert.Equal(!isKept, battle.Piles.drawPile[0] == gift);
        Assert.Equal(drawnByTheGiver, battle[2].Player.handCards.Count);
        Assert.Equal(isKept, battle[1].Player.pack.sugarDisabled);
        // The turned card is discarded whether or not the gift is kept, and nothing else may land
        // there.
        Assert.Equal(turned, battle.Piles.discardPile.Single().DisplayName);
        Assert.Contains(told, battle.Hud.Log);
    }

    [Fact]
    public void APersonChoosesTheEndsOfThePile()
    {
        using var battle = Battle.With(seats: 2).NextCards("桃");
        // Puts 赤兔 at the bottom. Turned from there it does not match 杀, so the gift goes back to
        // the pile; the 桃 on top would have matched.
        battle.Piles.drawPile.Add(battle.Take("赤兔"));
        battle[2].Holds("杀");
        battle[1].Is(GeneralId.DouBao).Answers("B", "牌堆底", "牌堆底").Presses("糖答");
        Assert.Equal("杀", battle.Piles.drawPile[^1].DisplayName);

        // 闪 goes under the pile before the draw from the top, which yields the 桃.
        battle[1].Holds("闪").Answers(true, "闪", "放底摸顶").Suffers(1);

        Assert.Equal("桃", battle[1].Hand);
        Assert.Equal("闪", battle.Piles.drawPile[^1].DisplayName);
    }

    [Theory]
    [InlineData(false, "桃 酒", "B拒绝【糖答】")]
    [InlineData(true, "桃", "B交给A一张牌")]
    public void AComputerSeatGivesWhatSavesALifeOnlyToAFriend(bool isFriend, string kept, string told)
    {
        using var battle = Battle.With(seats: 2).NextCards("无中生有");
        battle[2].Holds("桃", "酒");
        if (isFriend)
            battle[2].Player.teamId = battle[1].Player.teamId;

        battle[1].Is(GeneralId.DouBao).Answers("B").Presses("糖答");

        Assert.Equal(kept, battle[2].Hand);
        Assert.Contains(told, battle.Hud.Log);
    }

    /// <summary>空城计 begs it back, and there is nothing to lay on the pile.</summary>
    [Fact]
    public void NobodyAsksWhereAGiftGoesThatHasGoneBack()
    {
        using var battle = Battle.With(seats: 2).NextCards("无中生有");
        battle[2].Is(GeneralId.Pardoven).Holds("闪");

        battle[1].Is(GeneralId.DouBao).Answers("B", "闪", "牌堆顶").Presses("糖答");

        Assert.Equal("闪", battle[2].Hand);
        Assert.DoesNotContain("【糖答】：将对方交来的【闪】放在哪一端？", battle.Hud.Questions);
    }

    [Fact]
    public void AComputerSeatTakesARefusalForTheWholeTurn()
    {
        using var battle = Battle.With(seats: 2).DrawingOnly("闪");
        battle[1].Is(GeneralId.DouBao).Holds("无中生有");
        battle[2].Holds("闪").Declines();

        battle[1].TakesTurn().TakesTurn();

        // Two turns, two questions: the refusal stops further asking within a turn but is
        // forgotten by the next.
        Assert.Equal(2, battle.Hud.Questions.Count(question => question == "【糖答】：交给豆包一张手牌"));
    }
}
