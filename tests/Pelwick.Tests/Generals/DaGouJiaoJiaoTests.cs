/*
 * Follows a charge that is offered at the start of a round, grows as turn slots end, shrinks when
 * cards leave the hand and is spent as damage at the round's end. The round calls have to come in
 * that order: OnRoundStart, ChooseRoundSkills, an EndTurnSlot for each seat, then OnRoundEnd.
 * Cases about a single step skip the opening and set dogCharging and dogCharge directly.
 */
namespace Pelwick.Tests;

public class DaGouJiaoJiaoTests
{
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheChargeOfARoundStrikesAtItsEnd(bool isPerson)
    {
        // Health starts at 2 so that both peaches can be used, one after the other.
        using var battle = Battle.With(seats: 3);
        var dog = battle[1].Is(GeneralId.DaGouJiaoJiao).Holds("桃", "桃", "杀").Has(hp: 2).Player;
        if (isPerson)
            battle[1].Answers(true, true, "B");
        NewGeneralsController.OnRoundStart();
        battle.Run(NewGeneralsController.ChooseRoundSkills());

        // Each card of its own turn costs a step.
        dog.dogCharge = 1;
        battle.Turns.ResolvingTurnPlayer = dog;
        // Two cards against a charge of 1: the count stops at 0 and does not go negative.
        battle[1].Uses("桃").Uses("桃");
        Assert.Equal(0, dog.dogCharge);
        battle.Run(battle.Turns.EndTurnSlot(dog, hadTurn: true));
        Assert.Equal(1, dog.dogCharge);

        // A card lost in somebody else's turn costs all of them.
        battle.Turns.ResolvingTurnPlayer = battle[2].Player;
        battle[2].Holds("过河拆桥").Uses("过河拆桥", on: 1);
        Assert.Contains("A回合外失去手牌，蓄力清零并重新开始", battle.Hud.Log);
        // The slots of B and C add one each after the reset, which makes the 2 that B then
        // suffers.
        battle.Run(battle.Turns.EndTurnSlot(battle[2].Player, hadTurn: true));
        battle.Run(battle.Turns.EndTurnSlot(battle[3].Player, hadTurn: true));

        battle.Run(NewGeneralsController.OnRoundEnd());
        Assert.Contains("A结束蓄力，对B造成2点伤害", battle.Hud.Log);
        Assert.Equal([2, 4], battle.Hp(2, 3));
        Assert.Equal(0, dog.dogCharge);
    }

    /// <summary>The first card is the dodge itself, the second passes for one.</summary>
    [Theory]
    [InlineData("闪", "A响应【闪】")]
    [InlineData("杀", "A发动【龙胆】，将【杀】当【闪】打出")]
    public void TheLogTellsTheDodgeBeforeWhatItCosts(string card, string line)
    {
        using var battle = Battle.With(seats: 2);
        var dog = battle[1].Is(GeneralId.DaGouJiaoJiao).Holds(card).Player;
        dog.pack.copiedSkill = "龙胆";
        (dog.dogCharging, dog.dogCharge) = (true, 2);

        battle[2].Holds("杀").Uses("杀", on: 1);

        // Only the first two lines that begin with A count, so the order of dodge and reset is
        // fixed while later lines stay free.
        Assert.Equal([line, "A回合外失去手牌，蓄力清零并重新开始"], battle.Hud.Log.Where(told => told.StartsWith('A')).Take(2));
    }

    /// <summary>The first card saves it; with the second it dies, and 炸团 may bring it back.</summary>
    [Theory]
    [InlineData("桃", 1)]
    [InlineData("闪", 0)]
    public void ACardThatItLosesAtItsLastCostsItsCharge(string card, int hp)
    {
        using var battle = Battle.With(seats: 3);
        var dog = battle[1].Is(GeneralId.DaGouJiaoJiao).Has(hp: 1).Holds(card).Player;
        (dog.dogCharging, dog.dogCharge) = (true, 2);

        // Either card leaves the hand outside its own turn, spent on the rescue or lost with the
        // death, so the charge ends at 0 in both rows.
        battle[1].Suffers(1);

        Assert.Equal((hp, 0), (dog.currentHP, dog.dogCharge));
    }

    [Fact]
    public void TheChargeStandsUntilItsHolderHasAnswered()
    {
        using var battle = Battle.With(seats: 2);
        var dog = battle[1].Is(GeneralId.DaGouJiaoJiao).Declines().Player;
        (dog.dogCharging, dog.dogCharge) = (true, 2);

        // Starts the round's end without finishing it, so that the state can be read while the
        // question is still open. Clearing the charge before the answer would fail the check for
        // 2.
        battle.Turns.Run(NewGeneralsController.OnRoundEnd());
        battle.RunUntil(() => battle.Hud.Questions.Count > 0);
        Assert.Equal(2, dog.dogCharge);
        battle.RunUntil(() => dog.dogCharge == 0);
    }

    [Fact]
    public void WhoeverDoesNotChargeGainsNothing()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.DaGouJiaoJiao).Declines();
        NewGeneralsController.OnRoundStart();
        battle.Run(NewGeneralsController.ChooseRoundSkills());

        battle.Run(battle.Turns.EndTurnSlot(battle[2].Player, hadTurn: true));
        battle.Run(NewGeneralsController.OnRoundEnd());

        Assert.Equal(0, battle[1].Player.dogCharge);
        // The one question is the offer at the start; having declined it, the seat gains nothing
        // from B's slot and is not asked again at the end.
        Assert.Single(battle.Hud.Questions);
    }
}
