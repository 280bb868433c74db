/*
 * Checks how a match begins: seats and roles of eight, the landlord's advantages in his first
 * turn, and which skills survive being switched off. The first test takes the whole way through
 * GameSession, where mode and general must be chosen before the runtime is built from them. The
 * others set up a Battle directly, and Landlords assigns the roles once general and hand are in
 * place.
 */
namespace Pelwick.Tests;

public sealed class MatchStartTests
{
    [Fact]
    public void TheLordOfEightPlaysFirstAndIsKnown()
    {
        using var disk = new ProfileFolder();
        ProfileService.CreateSlot(0, null);
        Loop.Reset();
        Chance.Seed(5);
        GameSession.SelectJunZheng();
        Loop.Reset();
        GameSession.SelectedGeneral = GameSession.JunZhengDraftOffers()[0];
        GameSession.HasGeneralSelection = true;
        // Read before the battle is built. It is null when the local player is the lord, and the
        // lord must then bear the player's own selection.
        var prepared = GameSession.GeneralForBattleSeat(1);

        var turns = RuntimeBattleBuilder.EnsureSavedBattleRuntime(GameMode.JunZheng, Scenes.Active);
        Loop.Tick(0.02);
        Loop.Tick(0.02);

        var lord = turns.players[0];
        // The lord is the only one whose role is open, and he also has the first turn and one more
        // health than his general.
        Assert.Equal([lord], turns.players.Where(seat => seat.roleRevealed));
        Assert.Same(lord, turns.CurrentPlayer);
        Assert.Equal(GameSession.SelectedLocalSeat, turns.LocalPlayer!.seatIndex);
        Assert.Equal(GameSession.SelectedGeneral, turns.LocalPlayer.generalId);
        Assert.Equal(prepared ?? GameSession.SelectedGeneral, lord.generalId);
        Assert.Equal(GeneralCatalog.Get(lord.generalId).MaxHp + 1, lord.maxHP);
        Assert.Equal([1, 2, 4, 1], new[] { Role.Lord, Role.Loyalist, Role.Rebel, Role.Spy }.Select(role => turns.players.Count(seat => seat.role == role)));
        Loop.Reset();
    }

    private static Battle Landlords(GeneralId general, params string[] hand)
    {
        var battle = Battle.With(seats: 3, GameMode.Landlord);
        battle[1].Is(general).Holds(hand);
        LandlordRules.AssignRoles(battle.Turns.players);
        return battle;
    }

    [Fact]
    public void TheLandlordHasOneMoreOfEverything()
    {
        using var battle = Landlords(Battle.Plain, "杀", "杀", "杀", "闪");
        var landlord = battle[1].Player;

        battle.StartHumanPlayPhase();

        // Seven cards are the four given, one from 跋扈 and two more drawn by the time he may play.
        Assert.Equal((5, 5, 7), (landlord.currentHP, landlord.maxHP, landlord.handCards.Count));
        Assert.Contains("A准备阶段发动【跋扈】，摸一张牌", battle.Hud.Log);
        foreach (var target in battle.Turns.players.Skip(1))
            battle[target.seatIndex].Has(hp: 9, max: 9);
        battle[1].Uses("杀", on: 2).Uses("杀", on: 2);
        Assert.False(landlord.CanPlayCard(landlord.handCards.First(card => card.DisplayName == "杀"), battle[2].Player));
    }

    [Fact]
    public void TheLandlordBuysHimselfFreeBeforeTheJudgment()
    {
        using var battle = Landlords(Battle.Plain, "桃", "闪", "杀");
        var landlord = battle[1].Faces("乐不思蜀").Player;
        // This card would be turned over by a judgment. Finding it in the hand at the end shows
        // that none took place, as 桃 and 闪 had paid for the removal.
        battle.NextCards("无中生有");

        battle.Turns.Run(battle.Turns.RunTurn(landlord));
        battle.RunUntil(() => battle.Turns.IsPlayPhaseActive);

        Assert.Empty(landlord.judgeCards);
        Assert.Equal(["桃", "闪", "乐不思蜀"], battle.Piles.discardPile.Select(card => card.DisplayName));
        Assert.StartsWith("杀 无中生有", battle[1].Hand);
    }

    /// <summary>The first words of a skill's text decide whether it can be switched off.</summary>
    [Theory]
    [InlineData(GeneralId.Tarnovel, "怒斩", true)]
    [InlineData(GeneralId.Tarnovel, "武圣", false)]
    [InlineData(GeneralId.MaoDie, "哈气", true)]
    [InlineData(GeneralId.MonkeyGeigei, "哈气", false)]
    [InlineData(GeneralId.Korrimund, "心跳加速", true)]
    public void LockedSkillsCannotBeSwitchedOff(GeneralId general, string skill, bool stays)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Is(general).Player;
        // Makes sure that the skill is there at first, so that a later false can only come from
        // the suppression. 哈气 appears with both outcomes, so the answer depends on the general and
        // not on the skill's name alone.
        Assert.True(Expansion16Controller.Has(seat, skill));

        seat.skillsSuppressedThisTurn = true;

        Assert.Equal(stays, Expansion16Controller.Has(seat, skill));
    }
}
