/*
 * Checks a general who gives out potatoes, earns them when others fall, and pays cards to make one
 * card resolve again. The first two tests steer him by hand; the others let a computer seat take
 * its turn and read from the log and the health how many passes it paid for. Health is the main
 * measure, since a further pass shows as further damage.
 */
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

        // The inner array is a single answer with two cards, so the strike resolves 1 + 2 = 3
        // times. B's health runs 2, 1, 0, back to 1 by the peach, and 0.
        battle[1].Holds("杀♠7", "酒♠3", "杀♠8").Answers([new[] { "酒♠3", "杀♠8" }]).Uses("杀", on: 2);

        // The second pass brings B down, the peach up again, and the third pass down for good.
        Assert.True(battle[2].Player.IsDead);
        Assert.Contains("A【投入】追加结算【杀】（3/3）", battle.Hud.Log);
        Assert.Equal("土豆", battle[1].Player.handCards[^1].DisplayName);
    }

    [Fact]
    public void WhoeverFallsByASwordThatHeBorrowsIsWorthAPotato()
    {
        using var battle = Battle.With(seats: 4);
        battle[1].Is(GeneralId.Wimbrace).Holds("借刀杀人");
        battle[2].Wears("青釭剑").Holds("杀");
        battle[3].Has(hp: 1);

        // The first target lends the sword and strikes the second, yet the reward goes to seat 1.
        battle[1].Uses("借刀杀人", on: [2, 3]);

        Assert.True(battle[3].Player.IsDead);
        Assert.Equal("土豆", battle[1].Hand);
    }

    [Fact]
    public void AComputerPaysForASecondBlowAsStrongAsTheFirst()
    {
        using var battle = Battle.With(seats: 2).NextCards("闪", "闪");
        // Too near for a potato.
        battle[2].Wears("赤兔").Has(hp: 6, max: 6);
        battle[1].Is(GeneralId.Wimbrace).Holds("酒", "杀♠7", "借刀杀人♠A").TakesTurn();
        Assert.Contains("A【投入】令【杀】共结算2次", battle.Hud.Log);
        // 酒 must count in both passes: 6 - 2 - 2 = 2.
        Assert.Equal([2], battle.Hp(2));
    }

    /// <summary>D is his friend.</summary>
    [Theory]
    [InlineData(4)]
    [InlineData(3)]
    [InlineData(2)]
    public void AComputerSendsNoTrickRoundUntilAFriendIsDead(int friendsHp)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2).DrawingOnly("闪♥2");
        battle[4].Has(friendsHp);

        battle[1].Is(GeneralId.Wimbrace).Holds("南蛮入侵♠7", "闪♠2", "闪♠3").TakesTurn();

        // Three passes from 4, two from 3 and one from 2 leave the friend at 1.
        Assert.Equal([1], battle.Hp(4));
    }

    /// <summary>蛊惑 draws a target, now on one side and now on the other.</summary>
    [Theory]
    [InlineData("杀♠7", "BC")]
    [InlineData("无中生有♠7", "AD")]
    public void AComputerPaysForNoFurtherPassThatServesTheOtherSide(string card, string paysFor)
    {
        var drawn = "";
        for (var seed = 0; seed < 12; seed++)
        {
            using var battle = Battle.With(seats: 4, GameMode.Team2v2).DrawingOnly("闪♠2");
            // Too near for a potato.
            battle[2].Wears("赤兔");
            battle[1].Is(GeneralId.Wimbrace).Holds(card).Player.couPenguinMarks = 1;
            // Seeding just before the turn ties the drawn target to the loop's number.
            Chance.Seed(seed);

            battle[1].TakesTurn();

            var target = battle.Hud.Log.Find(line => line.Contains("随机目标"))![^1];
            drawn += target;
            Assert.Equal(paysFor.Contains(target), battle.Hud.Log.Exists(line => line.Contains("【投入】令")));
        }
        // Without this check the seeds might reach only one side and leave half the rule untried.
        Assert.Equal("ABCD", string.Concat(drawn.Distinct().Order()));
    }
}
