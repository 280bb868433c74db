namespace Pelwick.Tests;

public class PardovenTests
{
    [Fact]
    public void WhoeverPlaysTheLastCardAndGetsNothingIsSafeFromAttacksUntilTheNextCard()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Pardoven).Holds("桃").Has(hp: 3);
        battle[2].Holds("杀", "决斗", "南蛮入侵");
        var (attack, duel, horde) = (battle[2].Player.handCards[0], battle[2].Player.handCards[1], battle[2].Player.handCards[2]);

        battle[1].Uses("桃");
        Assert.False(battle[2].Player.CanPlayCard(attack, battle[1].Player));
        Assert.False(battle[2].Player.CanPlayCard(duel, battle[1].Player));
        battle.Run(battle[2].Player.UseCardAndWait(horde, battle[2].Player));
        Assert.Equal([3], battle.Hp(1));

        battle[1].Holds("闪");
        Assert.True(battle[2].Player.CanPlayCard(attack, battle[1].Player));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFriendsGiftEndsTheProtection(bool isPerson)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2);
        var friend = battle.Turns.GetAllies(battle[1].Player).Single(seat => seat != battle[1].Player);
        battle[1].Is(GeneralId.Pardoven).Holds("桃").Has(hp: 3);
        battle[friend.seatIndex].Holds("桃", "闪");
        if (isPerson)
            battle[friend.seatIndex].Answers("闪");

        battle[1].Uses("桃");

        Assert.Equal("闪", battle[1].Hand);
        Assert.False(PardovenController.Protected(battle[1].Player));
    }

    [Fact]
    public void ExtravaganceDrawsForEverySeatAndLeavesNothing()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Pardoven).Holds("闪", "闪").Wears("八卦阵").Answers(true);

        battle[1].TakesTurn();

        Assert.Contains("【挥霍】A 额外摸 3 张牌", battle.Hud.Log);
        Assert.Equal("", battle[1].Hand);
        Assert.Null(battle[1].Player.armor);
        Assert.DoesNotContain("弃牌", battle.Hud.Questions);
    }
}
