/*
 * Checks an archer whose 杀 can forbid the dodge and deal one more damage, each under its own
 * condition, and who may shoot at a seat whose turn has just ended. The first tests use a 杀
 * directly; the later ones run the end of a turn and read from his hand whether he shot.
 */
namespace Pelwick.Tests;

public class OlvercastTests
{
    [Theory]
    [InlineData("桃 桃", 4, 2)]
    [InlineData("桃 桃", 5, 3)]
    [InlineData("", 4, 4)]
    public void TheBowHitsWhoeverHoldsLessOrStandsStronger(string holds, int hp, int hpLeft)
    {
        using var battle = Battle.With(seats: 5);
        battle[1].Is(GeneralId.Olvercast).Holds(["杀", .. holds.Split(' ', StringSplitOptions.RemoveEmptyEntries)]).Has(hp, max: 5);
        battle[3].Holds("闪", "桃");

        // With two cards left, A forbids C's dodge. At 4 health against 4 the damage also rises, 4
        // - 2 = 2; at 5 against 4 it does not, 4 - 1 = 3. With no card left, C dodges and keeps 4.
        battle[1].Uses("杀", on: 3);

        Assert.Equal([hpLeft], battle.Hp(3));
    }

    [Fact]
    public void ADeclinedBowLeavesTheDodge()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Olvercast).Holds("杀", "桃").Declines();
        battle[2].Holds("闪");

        battle[1].Uses("杀", on: 2);

        Assert.Equal(["【烈弓】：对B发动本次满足的效果？ 目标不能使用闪。 伤害+1。"], battle.Hud.Questions);
        Assert.Equal([4], battle.Hp(2));
    }

    [Theory]
    [InlineData(true, false)]
    [InlineData(false, false)]
    [InlineData(false, true)]
    public void HeShootsWhenAnothersTurnHasEnded(bool isPerson, bool wasSilenced)
    {
        using var battle = Battle.With(seats: 4);
        battle[1].Is(GeneralId.Olvercast).Holds("火杀", "桃", "闪");
        battle[3].Holds("桃", "桃");
        // The three answers are to shoot, with which card, and to use the bow on that shot.
        if (isPerson)
            battle[1].Answers(true, "火杀", true);
        // 铁骑 holds only until the turn ends.
        if (wasSilenced)
            FiveTigerRules.Suppress(battle[1].Player);

        battle.Run(battle.Turns.EndTurnSlot(battle[3].Player, hadTurn: true));

        Assert.Equal("桃 闪", battle[1].Hand);
        // C loses 2, one from the shot and one from the bow, since both have 4 health. The
        // silenced row ends alike because the silence is lifted before he is asked.
        Assert.Equal([4, 2], battle.Hp(2, 3));
        Assert.Equal(["火杀"], battle.Piles.discardPile.Select(card => card.DisplayName));
    }

    /// <summary>Nobody knows C, and the spy still needs the lord A.</summary>
    [Theory]
    [InlineData(Role.Loyalist, 3, true)]
    [InlineData(Role.Rebel, 3, false)]
    [InlineData(Role.Rebel, 1, true)]
    [InlineData(Role.Spy, 1, false)]
    public void HeShootsAtEnemiesOnly(Role role, int turnOf, bool shoots)
    {
        using var battle = Battle.With(seats: 3, play: RoomPlayMode.Identity);
        battle[2].Is(GeneralId.Olvercast).Holds("杀", "桃");
        // Roles go out in seat order, so A is the lord and C a rebel in every row, and the archer
        // in seat 2 has the role under test.
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, role, Role.Rebel]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);

        battle.Run(FiveTigerRules.TurnEnded(battle[turnOf].Player));

        Assert.Equal(shoots ? "桃" : "杀 桃", battle[2].Hand);
    }
}
