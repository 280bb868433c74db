/*
 * Checks a general who cannot be attacked while his hand is empty, but who may ask a friend for a
 * card as soon as he loses his last one. A gift ends the protection, so the tests look at who
 * gives, in which situation, and at what moment between other effects. The last one covers 挥霍,
 * which empties his hand and equipment by itself and so leads into the same request.
 */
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
        // The 桃 brings him from 3 to 4, and the horde takes him back to 3: the protection stops 杀
        // and 决斗, not a trick that hits everybody.
        Assert.Equal([3], battle.Hp(1));

        battle[1].Holds("闪");
        Assert.True(battle[2].Player.CanPlayCard(attack, battle[1].Player));
    }

    /// <summary>He may have played his last card to save himself, and still be at 0 health. A computer seat leaves him his protection,
    /// unless he can play the card at once.</summary>
    [Theory]
    [InlineData(true, false, false, "闪")]
    [InlineData(true, false, true, "闪")]
    [InlineData(false, true, false, "闪")]
    [InlineData(false, true, true, "闪")]
    [InlineData(false, false, false, "")]
    public void AFriendsGiftEndsTheProtection(bool isPerson, bool isPlaying, bool isDying, string gift)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2);
        // The allies include the player himself, so he is filtered out before Single picks the
        // friend.
        var friend = battle.Turns.GetAllies(battle[1].Player).Single(seat => seat != battle[1].Player);
        battle[1].Is(GeneralId.Pardoven).Holds("桃").Has(hp: 3);
        battle[friend.seatIndex].Holds("桃", "闪");
        if (isPerson)
            battle[friend.seatIndex].Answers("闪");
        // A dying player is first asked for the card that saves him, so 桃 has to stand before the
        // consent to ask his friend.
        if (isPlaying)
            battle[1].IsPlaying().Answers(isDying ? [CardType.Tao, true] : [true]);

        if (isDying)
            battle[1].Suffers(3);
        else
            battle[1].Uses("桃");

        Assert.Equal(gift, battle[1].Hand);
        // The two results are opposites: a card in hand means no protection, and an empty hand
        // keeps it.
        Assert.Equal(gift == "", PardovenController.Protected(battle[1].Player));
    }

    /// <summary>He would have to ask for another himself.</summary>
    [Fact]
    public void AFriendWhoHasCopiedItKeepsHisLastCard()
    {
        using var battle = Battle.With(seats: 3);
        battle[2].Player.teamId = battle[1].Player.teamId;
        battle[1].Is(GeneralId.Ilvarsk).Holds("桃").Has(hp: 3).Player.pack.copiedSkill = "空城计";
        battle[2].Is(GeneralId.Ilvarsk).Holds("闪").Player.pack.copiedSkill = "空城计";

        battle[1].IsPlaying().Answers(true).Uses("桃");

        // Unlike the friends above, B would empty his own hand by giving, so he keeps the 闪 even
        // though A asks.
        Assert.Equal(("", "闪"), (battle[1].Hand, battle[2].Hand));
    }

    /// <summary>A friend fills his hand before anybody aims at him, and before he draws for what he gave.</summary>
    [Theory]
    [InlineData("求玩", GeneralId.OneOneSeven, "闪")]
    [InlineData("糖答", GeneralId.DouBao, "闪 桃 桃")]
    [InlineData("帝王", GeneralId.FeiBiJiuBi, "闪")]
    public void ASkillThatTakesHisLastCardLetsHimAsk(string skill, GeneralId taker, string hand)
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(taker);
        battle[2].Is(GeneralId.Pardoven).Has(hp: 1).Holds("无中生有");
        battle[3].Holds("闪", "闪").Answers("闪").Player.teamId = battle[2].Player.teamId;
        battle.NextCards("过河拆桥", "桃", "桃");

        // 帝王 acts by itself at the end of the taker's turn, while the other two skills have to be
        // chosen.
        if (skill == "帝王")
            battle.Run(NewGeneralsController.OnTurnEnd(battle[1].Player));
        else
            battle[1].Chooses(skill);

        // The order of the hand is part of the check: with 糖答 the friend's 闪 stands before the two
        // 桃 drawn afterwards.
        Assert.Equal(hand, battle[2].Hand);
    }

    [Fact]
    public void ExtravaganceDrawsForEverySeatAndLeavesNothing()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Pardoven).Holds("闪", "闪").Wears("八卦阵").Answers(true, true);

        battle[1].TakesTurn();

        string[] inOrder = ["—— A的回合 ——", "【挥霍】A 额外摸 3 张牌", "【挥霍】A 弃置所有手牌和装备牌", "【空城计】B 无牌可交"];
        // Filtering the log by the expected lines keeps their real order, so this also fails if
        // one is repeated or comes too early.
        Assert.Equal(inOrder, battle.Hud.Log.Where(inOrder.Contains));
        Assert.Equal("", battle[1].Hand);
        Assert.Null(battle[1].Player.armor);
        // The hand is already empty when the discard phase comes, so there is nothing to ask.
        Assert.DoesNotContain("弃牌", battle.Hud.Questions);
    }
}
