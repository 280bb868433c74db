namespace Pelwick.Tests;

public class EmperorTests
{
    /// <summary>The weakest enemy is called up: it strikes the weakest enemy of its own, or is struck.</summary>
    [Theory]
    [InlineData("杀", 2, 2, "B因【天皇征讨】使用【杀】，目标：C")]
    [InlineData("桃", 1, 3, "A因【天皇征讨】视为使用【杀】，目标：B")]
    public void AConscriptAttacksOrIsAttacked(string drawn, int hpOfTheConscript, int hpOfItsNeighbour, string line)
    {
        using var battle = Battle.With(seats: 5).NextCards(drawn);
        battle[1].Is(GeneralId.Emperor);
        battle[2].Has(hp: 2);
        battle[3].Has(hp: 3);

        battle[1].Chooses("天皇征讨");

        Assert.Equal([5, hpOfTheConscript, hpOfItsNeighbour], battle.Hp(1, 2, 3));
        Assert.Contains(line, battle.Hud.Log);
    }

    /// <summary>B is the weakest, but holds a card with which it might strike him. A lord does not know it for an enemy.</summary>
    [Theory]
    [InlineData("", "A【天皇征讨】令C摸一张牌")]
    [InlineData("闪", null)]
    [InlineData("闪", "A【天皇征讨】令B摸一张牌", RoomPlayMode.Identity)]
    public void AComputerSeatCallsUpNoEnemyWhoHoldsACard(string held, string? told, RoomPlayMode play = RoomPlayMode.Solo)
    {
        using var battle = Battle.With(seats: 3, play: play).DrawingOnly("闪");
        battle[1].Is(GeneralId.Emperor);
        if (play == RoomPlayMode.Identity)
        {
            RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Rebel, Role.Loyalist]);
            RoleRules.BeginIdentityMatch(battle.Turns.players);
        }
        battle[2].Has(hp: 2).Holds("闪");
        if (held != "")
            battle[3].Holds(held);

        battle[1].TakesTurn();

        Assert.Equal(told, battle.Hud.Log.Find(line => line.StartsWith("A【天皇征讨】")));
    }

    [Fact]
    public void WhoeverKeepsItsAttackIsStruckWithoutFurtherQuestions()
    {
        using var battle = Battle.With(seats: 2).NextCards("杀");
        battle[1].Is(GeneralId.Emperor);
        battle[2].Answers(true, null);

        battle[1].Chooses("天皇征讨");

        Assert.Equal([5, 3], battle.Hp(1, 2));
        Assert.DoesNotContain("【天皇征讨】：选择杀的目标", battle.Hud.Questions);
    }

    [Fact]
    public void EachSeatIsCalledUpOnceATurn()
    {
        using var battle = Battle.With(seats: 3).NextCards("杀", "闪", "桃");
        battle[1].Is(GeneralId.Emperor).Presses("天皇征讨");
        Assert.Equal("", battle[2].Hand);

        battle[1].Answers("B").Presses("天皇征讨").Answers("C").Presses("天皇征讨");

        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "天皇征讨"));
    }

    [Fact]
    public void HisTurnEndsWithCardsForHisFactionAndArrowsForAll()
    {
        using var battle = Battle.With(seats: 4).NextCards("杀♠7", "杀♠8", "桃♥3");
        battle[1].Is(GeneralId.Emperor).Answers([new[] { "A", "B" }]);
        battle[2].Is(GeneralId.OneOneSeven);

        battle.Run(Expansion16Controller.OnTurnEnd(battle[1].Player));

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

        battle[2].Uses("杀", on: 3);

        Assert.Single(battle[1].Player.handCards);
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "天皇诏令"));
        Assert.Contains("A发动【天皇诏令】，绑定B", battle.Hud.Log);
        Assert.Contains("A因【天皇诏令】摸一张牌", battle.Hud.Log);
    }
}
