/*
 * Checks CokeSamurai, who gives up an equipment slot to seal a hand, hides a card that turns
 * damage of its suit back on the striker, and may die in another's place. Hidden cards lie in
 * pack.concealed and lost slots in pack.abolished; some tests fill the former directly, others let
 * a turn start do it. The rest asks when a computer seat holds its card back and when the question
 * about dying is put at all.
 */
namespace Pelwick.Tests;

public class CokeSamuraiTests
{
    [Fact]
    public void ASlotOfHisOwnSealsAnothersHand()
    {
        using var battle = Battle.With(seats: 4);
        battle[3].Holds("闪");
        var samurai = battle[1].Is(GeneralId.CokeSamurai).Holds("杀").Wears("八卦阵").Answers("防具栏", "C").Presses("武士斩").Player;
        Assert.Null(samurai.armor);
        Assert.Contains("A废除防具栏，封锁C的手牌", battle.Hud.Log);
        // Putting armour on again has no effect, so the slot itself is gone and not merely
        // emptied.
        battle[1].Wears("八卦阵");
        Assert.Null(samurai.armor);

        battle[1].Uses("杀", on: 3);
        // C holds a 闪 and is hit all the same, because his hand is sealed. The seal lasts until
        // the end of the samurai's turn.
        Assert.Equal([3], battle.Hp(3));

        battle.Run(Expansion16Controller.OnTurnEnd(samurai));
        Assert.False(Expansion16Controller.HandBlocked(battle[3].Player));
    }

    [Fact]
    public void AComputerSeatGivesUpAnEmptySlot()
    {
        using var battle = Battle.With(seats: 2);
        var samurai = battle[1].Is(GeneralId.CokeSamurai).Wears("青釭剑").Chooses("武士斩").Player;
        // His weapon is on, so he gives up the armour slot and loses no card by it.
        Assert.Equal([EquipmentSlot.Armor], samurai.pack.abolished);
        Assert.NotNull(samurai.weapon);
    }

    [Fact]
    public void AHiddenCardOfTheSameSuitTurnsDamageBack()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.CokeSamurai).Holds("青釭剑♠6");
        // The card is hidden when another seat's turn starts, which empties A's hand.
        battle.Run(Expansion16Controller.OnTurnStart(battle[2].Player));
        Assert.Equal("", battle[1].Hand);

        battle[2].Holds("杀♠7").Uses("杀", on: 1);

        // 杀♠7 meets the hidden ♠6: A stays at 4 and B, the striker, falls to 3. The hidden card
        // goes to the third seat, and A holds two new cards.
        Assert.Equal([4, 3], battle.Hp(1, 2));
        Assert.Equal("青釭剑", battle[3].Hand);
        Assert.Contains("A将【青釭剑】交给C，反弹伤害", battle.Hud.Log);
        Assert.Equal(2, battle[1].Player.handCards.Count);
    }

    /// <summary>B hides a card as well, and 自首 lets her strike again before the first blow is settled.</summary>
    [Theory]
    [InlineData(GeneralId.CokeSamurai, 3)]
    [InlineData(GeneralId.Plossen, 2)]
    public void EveryBlowIsTurnedBackOnce(GeneralId general, int hp)
    {
        using var battle = Battle.With(seats: 2).DrawingOnly("闪♠2");
        battle[1].Is(GeneralId.CokeSamurai).Player.pack.concealed.AddRange([battle.Take("闪♠3"), battle.Take("闪♠4")]);
        var striker = battle[2].Is(general).Holds("杀♠7", "杀♠8").Player;
        striker.pack.concealed.Add(battle.Take("闪♠5"));
        striker.pack.plossenAwakened = true;

        battle[2].Uses("杀", on: 1);

        // As a samurai B could use her own hidden spade, but a blow that was turned back is not
        // turned again, so she ends at 3. As Plossen she strikes twice, A has a hidden card for
        // each blow, and she ends at 2.
        Assert.Equal([4, hp], battle.Hp(1, 2));
    }

    /// <summary>A is the samurai's partner; or the lord, who is no friend of a spy, but must not die before the others.</summary>
    [Theory]
    [InlineData(Role.None, 4, 4, false)]
    [InlineData(Role.None, 1, 4, true)]
    [InlineData(Role.None, 1, 1, false)]
    [InlineData(Role.Spy, 4, 4, true)]
    [InlineData(Role.Spy, 4, 1, false)]
    [InlineData(Role.Rebel, 4, 1, true)]
    public void AComputerTurnsNoDamageBackThatHarmsItsOwnSide(Role role, int hp, int hpOfA, bool reflects)
    {
        using var battle = Battle.With(seats: 4, play: role == Role.None ? RoomPlayMode.TeamBattle : RoomPlayMode.Identity);
        // A spade, to match the 南蛮入侵♠7 that A uses below.
        battle[4].Is(GeneralId.CokeSamurai).Has(hp).Player.pack.concealed.Add(battle.Take("闪♠2"));
        if (role != Role.None)
        {
            (battle[4].Player.role, battle[1].Player.role) = (role, Role.Lord);
            RoleRules.BeginIdentityMatch(battle.Turns.players);
        }

        battle[1].Has(hpOfA).Holds("南蛮入侵♠7").Uses("南蛮入侵");

        // He spares a partner while he can bear the blow himself; at 1 health he turns it back,
        // unless that would kill the partner. A spy hits the lord at 4 but not at 1, and a rebel
        // does so even then.
        Assert.Equal([reflects ? hpOfA - 1 : hpOfA], battle.Hp(1));
    }

    [Fact]
    public void HeDiesInPlaceOfAnother()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.CokeSamurai).Answers(true);

        battle[2].Suffers(4, from: 3);

        Assert.True(battle[1].Player.IsDead);
        // The whole blow is undone, so B is back at 4 and not at 1, and she has three cards
        // besides.
        Assert.Equal([4], battle.Hp(2));
        Assert.Equal(3, battle[2].Player.handCards.Count);
    }

    [Theory]
    [InlineData(2, false)]
    [InlineData(1, true)]
    public void HeIsAskedToDieForTheLastOfNineLivesOnly(int lives, bool isAsked)
    {
        using var battle = Battle.With(seats: 3);
        battle[2].Is(GeneralId.MaoDie).Player.maoLives = lives;
        battle[1].Is(GeneralId.CokeSamurai).Declines();

        battle[2].Suffers(1, from: 3);

        // With two lives left the cat would return by itself, so a sacrifice would be wasted; on
        // the last life the question comes.
        Assert.Equal(isAsked, battle.Hud.Questions.Contains("【武士道】：立即牺牲自己，防止B的致命伤害？"));
    }

    /// <summary>赴阉 keeps the cat in play without health, until everybody reaches everybody.</summary>
    [Theory]
    [InlineData(6, false)]
    [InlineData(4, true)]
    public void HeIsAskedToDieForACatWithoutHealthOnlyIfThisBlowKillsIt(int seats, bool isAsked)
    {
        using var battle = Battle.With(seats);
        var cat = battle[2].Is(GeneralId.NaiNiuMao).Has(hp: 0).Player;
        // The flags put the cat where 赴阉 would have left it: already used, in force, and dying
        // without leaving play.
        cat.newFive.fuyanUsed = cat.newFive.fuyanActive = cat.newFive.sustainedDying = true;
        battle[1].Is(GeneralId.CokeSamurai).Declines();

        battle[2].Suffers(1, from: 4);

        Assert.Equal(isAsked, battle.Hud.Questions.Contains("【武士道】：立即牺牲自己，防止B的致命伤害？"));
        // With four seats the blow is fatal, and since A declines the cat dies. With six it stays
        // in play, and there is nothing to ask about.
        Assert.Equal(isAsked, cat.IsDead);
    }
}
