/*
 * Checks a lord's three skills: calling up a seat that draws a card and must attack or be struck,
 * binding a seat whose attacks bring him cards, and an end of turn that feeds his faction and then
 * hurts everybody. Much of it concerns whom a computer picks, read from the log line that names
 * the seat. Chooses and TakesTurn leave the decision to the computer; Presses uses the queued
 * answers.
 */
namespace Pelwick.Tests;

public class EmperorTests
{
    /// <summary>The weakest enemy is called up: it strikes the weakest enemy of its own, or is struck.</summary>
    [Theory]
    [InlineData("杀", 2, 2, "B因【天皇征讨】使用【杀】，目标：C")]
    [InlineData("桃", 1, 3, "A因【天皇征讨】视为使用【杀】，目标：B")]
    public void AConscriptAttacksOrIsAttacked(string drawn, int hpOfTheConscript, int hpOfItsNeighbour, string line)
    {
        // The stacked card is what the conscript draws. With 杀, B strikes C, 3 to 2; with 桃 it has
        // no attack and is struck itself, 2 to 1.
        using var battle = Battle.With(seats: 5).NextCards(drawn);
        battle[1].Is(GeneralId.Emperor);
        battle[2].Has(hp: 2);
        battle[3].Has(hp: 3);

        battle[1].Chooses("天皇征讨");

        Assert.Equal([5, hpOfTheConscript, hpOfItsNeighbour], battle.Hp(1, 2, 3));
        Assert.Contains(line, battle.Hud.Log);
    }

    /// <summary>B is the weakest, but holds a card with which it might strike him or, unless they are friends, C.</summary>
    [Theory]
    [InlineData("", true, "A【天皇征讨】令C摸一张牌")]
    [InlineData("闪", true, null)]
    [InlineData("闪", false, "A【天皇征讨】令B摸一张牌")]
    public void AComputerSeatCallsUpNobodyWhoWouldStrikeOnlyHim(string held, bool areFriends, string? told)
    {
        using var battle = Battle.With(seats: 3).DrawingOnly("闪");
        battle[1].Is(GeneralId.Emperor);
        battle[2].Has(hp: 2).Holds("闪");
        // Splitting an empty string would yield one empty name, so empty entries are dropped and C
        // holds nothing.
        battle[3].Holds(held.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        // Once B and C are friends, the emperor is the one enemy either could strike. C is still
        // called up with an empty hand, but with a 闪 nobody is.
        if (areFriends)
            battle[3].Player.teamId = battle[2].Player.teamId;

        battle[1].TakesTurn();

        Assert.Equal(told, battle.Hud.Log.Find(line => line.StartsWith("A【天皇征讨】")));
    }

    /// <summary>B, C and D hold a card each, and those who have struck the lord would do it again.</summary>
    [Theory]
    [InlineData(new[] { 2, 3 }, "A【天皇征讨】令D摸一张牌")]
    [InlineData(new[] { 2, 3, 4 }, null)]
    public void ALordCallsUpStrangersButNoArmedRebel(int[] rebels, string? told)
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.Identity).DrawingOnly("闪");
        var lord = battle[1].Is(GeneralId.Emperor).Player;
        // D is a rebel too, yet in the first row he is called up: what counts is the damage noted
        // against a seat, not its role. Roles must be dealt before the match begins and before
        // damage is noted.
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Rebel, Role.Rebel, Role.Rebel]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        foreach (var seat in new[] { 2, 3, 4 })
            battle[seat].Holds("闪");
        foreach (var rebel in rebels)
            RoleRules.NoteDamage(lord, battle[rebel].Player);

        battle[1].TakesTurn();

        Assert.Equal(told, battle.Hud.Log.Find(line => line.StartsWith("A【天皇征讨】")));
    }

    /// <summary>B is of his faction. Who has no friend there plays as fast as one who has sealed his decree already.</summary>
    [Fact]
    public void AComputerLordThinksOfADecreeOnlyForAFriend()
    {
        // Compares time and log together, so a lord without a friend may neither pause for the
        // decree nor mention it.
        Assert.Equal(Turn(isSealed: true, areFriends: false), Turn(isSealed: false, areFriends: false));
        Assert.Contains("A发动【天皇诏令】，绑定B", Turn(isSealed: false, areFriends: true).Log);

        static (float Seconds, string Log) Turn(bool isSealed, bool areFriends)
        {
            using var battle = Battle.With(seats: 3).DrawingOnly("闪");
            var lord = battle[1].Is(GeneralId.Emperor).Holds("赤兔", "丈八蛇矛").Player;
            battle[2].Is(GeneralId.OneOneSeven);
            lord.role = Role.Lord;
            lord.pack.decreeUsed = isSealed;
            if (areFriends)
                lord.teamId = battle[2].Player.teamId;
            // Takes the difference, because the clock need not stand at zero when a battle begins.
            var start = Clock.Time;
            battle[1].TakesTurn();
            return (Clock.Time - start, string.Join('\n', battle.Hud.Log));
        }
    }

    [Fact]
    public void WhoeverKeepsItsAttackIsStruckWithoutFurtherQuestions()
    {
        using var battle = Battle.With(seats: 2).NextCards("杀");
        battle[1].Is(GeneralId.Emperor);
        // Agrees to the call, then keeps the 杀. That settles it: B drops from 4 to 3 and is not
        // asked for a target.
        battle[2].Answers(true, null);

        battle[1].Chooses("天皇征讨");

        Assert.Equal([5, 3], battle.Hp(1, 2));
        Assert.DoesNotContain("【天皇征讨】：选择杀的目标", battle.Hud.Questions);
    }

    [Fact]
    public void EachSeatIsCalledUpOnceATurn()
    {
        using var battle = Battle.With(seats: 3).NextCards("杀", "闪", "桃");
        // With no answer queued nobody is called up, and the attempt uses up nothing; B can still
        // be named next.
        battle[1].Is(GeneralId.Emperor).Presses("天皇征讨");
        Assert.Equal("", battle[2].Hand);

        battle[1].Answers("B").Presses("天皇征讨").Answers("C").Presses("天皇征讨");

        // B and C have both been called, so no seat is left and the skill closes.
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "天皇征讨"));
    }

    [Fact]
    public void HisTurnEndsWithCardsForHisFactionAndArrowsForAll()
    {
        using var battle = Battle.With(seats: 4).NextCards("杀♠7", "杀♠8", "桃♥3");
        // The nested array is one answer that names two seats, not two answers in a row.
        battle[1].Is(GeneralId.Emperor).Answers([new[] { "A", "B" }]);
        battle[2].Is(GeneralId.OneOneSeven);

        battle.Run(Expansion16Controller.OnTurnEnd(battle[1].Player));

        // The arrows spare nobody, the emperor included: he falls from 5 to 4, C and D from 4 to
        // 3.
        Assert.Equal([4, 2, 3, 3], battle.Hp(1, 2, 3, 4));
        Assert.Single(battle[1].Player.handCards);
    }

    [Fact]
    public void TheLordDrawsForTheAttacksOfTheSeatThatHeHasBound()
    {
        using var battle = Battle.With(seats: 4);
        battle[2].Is(GeneralId.OneOneSeven).Holds("杀");
        battle[1].Is(GeneralId.Emperor).Player.role = Role.Lord;
        // A computer lord would rather bind himself than a stranger.
        battle[1].Chooses("天皇诏令").Answers("B").Presses("天皇诏令");

        // B is bound but C is the one struck; the draw follows from who attacks, not from any harm
        // to the lord.
        battle[2].Uses("杀", on: 3);

        Assert.Single(battle[1].Player.handCards);
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "天皇诏令"));
        Assert.Contains("A发动【天皇诏令】，绑定B", battle.Hud.Log);
        Assert.Contains("A因【天皇诏令】摸一张牌", battle.Hud.Log);
    }
}
