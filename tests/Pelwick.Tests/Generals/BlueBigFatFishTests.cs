/*
 * Checks feeding a card to BlueBigFatFish, a button that other seats get while a fish is at the
 * table. Computer seats feed during an extra play phase, persons through the TablePanel, where the
 * tests press the skill, pick a card and confirm. The tests then look at the flag the giver gains,
 * at which fish swallowed, and at the order in which cards reach the giver.
 */
namespace Pelwick.Tests;

public sealed class BlueBigFatFishTests
{
    [Fact]
    public void FeedingStrengthensAttacksOnlyUntilTheTurnEnds()
    {
        using var battle = Battle.With(seats: 3);
        battle[2].Holds("杀♠7", "绝影");
        battle[3].Is(GeneralId.BlueBigFatFish);

        battle.Run(battle.Turns.RunExtraPlayPhase(battle[2].Player, "自首", unrestricted: false));
        Assert.True(battle[2].Player.fishShaNoDistance);

        // B carries the flag, but it is A's turn that runs out here: the effect ends with that
        // turn and does not wait for B's own.
        battle[1].TakesTurn();
        Assert.False(battle[2].Player.fishShaNoDistance);
    }

    /// <summary>
    /// B is no fish and feeds C, the first one after him; D is a fish and feeds itself, although C
    /// sits before it.
    /// </summary>
    [Theory]
    [InlineData(2, 3)]
    [InlineData(4, 4)]
    public void AFishFeedsItselfAndEverybodyElseTheFirst(int giver, int fed)
    {
        using var battle = Battle.With(seats: 4);
        battle[3].Is(GeneralId.BlueBigFatFish);
        battle[4].Is(GeneralId.BlueBigFatFish);
        var me = battle[giver].Holds("闪♦2").Player;
        var hud = new Node("Hud").Add<TablePanel>();
        hud.SetCurrentPlayer(me);

        battle[giver].IsPlaying();
        hud.BeginPlayPhase();
        // The count of the giver's own skills is used as the index, which is one past the last of
        // them: the feeding button follows there.
        hud.ActivateGeneralSkill(Expansion16Controller.DisplaySkills(me).Count);
        hud.SelectCard(0);
        hud.OnConfirmClick();

        Assert.Equal(1, battle[fed].Player.SwallowedCount);
    }

    /// <summary>A friend's gift comes before the reward.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverFeedsItsLastCardAsksWithAnEmptyHand(bool isPerson)
    {
        using var battle = Battle.With(seats: 3).NextCards("桃", "桃");
        var giver = battle[1].Is(GeneralId.Pardoven).Holds("无中生有").Player;
        battle[2].Is(GeneralId.BlueBigFatFish).Player.teamId = giver.teamId;
        battle[3].Holds("闪").Player.teamId = giver.teamId;

        if (isPerson)
        {
            var hud = new Node("Hud").Add<TablePanel>();
            hud.SetCurrentPlayer(giver);
            battle[1].IsPlaying();
            hud.BeginPlayPhase();
            hud.ActivateGeneralSkill(Expansion16Controller.DisplaySkills(giver).Count);
            hud.SelectCard(0);
            hud.OnConfirmClick();
            // The second confirmation answers C's or the giver's optional question and would be
            // lost before that question is open, hence the wait on either side of it.
            battle.RunUntil(() => hud.optionalActionActive);
            hud.OnConfirmClick();
            battle.RunUntil(() => !hud.interactionBusy);
        }
        else
        {
            battle.Run(battle.Turns.RunExtraPlayPhase(giver, "", unrestricted: false));
        }

        // The hand lists cards in the order they came, so 闪 in front shows that C gave it while
        // A's hand was empty, before the two stacked 桃 were drawn.
        Assert.Equal("闪 桃 桃", battle[1].Hand);
    }
}
