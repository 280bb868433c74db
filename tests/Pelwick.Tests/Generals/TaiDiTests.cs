/*
 * Checks TaiDi's two skills, the wager 博弈 on whether a card will be answered and the duel 凶悍.
 * Wagers are settled once from a hand-made UseFrame to cover every combination, and then through
 * real cards, where the log shows the outcome. The remaining tests look at the limits: uses per
 * turn, the side it stands on, and targets that cannot be challenged.
 */
namespace Pelwick.Tests;

public class TaiDiTests
{
    /// <summary>
    /// The user's guess is right if expectsAnswer equals answered, and the owner's if
    /// expectsRightGuess equals that result. No failure costs nothing, one costs a point of health,
    /// two cost a point and two of the four cards. For true, true, false the user errs and so does
    /// the owner: 3 health, 2 cards.
    /// </summary>
    [Theory]
    [InlineData(true, true, true, 4, 4)]
    [InlineData(true, true, false, 3, 2)]
    [InlineData(true, false, true, 3, 4)]
    [InlineData(true, false, false, 3, 4)]
    [InlineData(false, true, true, 3, 2)]
    [InlineData(false, true, false, 4, 4)]
    [InlineData(false, false, true, 3, 4)]
    [InlineData(false, false, false, 3, 4)]
    public void EveryGuessThatFailsCostsTheUserOfTheCard(bool expectsAnswer, bool expectsRightGuess, bool answered, int hp, int cards)
    {
        using var battle = Battle.With(seats: 3);
        battle[2].Holds("桃", "桃").Wears("八卦阵", "诸葛连弩");
        var use = new Expansion16Controller.UseFrame();
        use.newFiveWagers.Add(new()
        {
            owner = battle[1].Is(GeneralId.TaiDi).Player,
            source = battle[2].Player,
            sourceGuess = expectsAnswer,
            ownerGuess = expectsRightGuess,
            responded = answered,
        });

        battle.Run(NewFiveController.FinishWagers(use));
        // A second settlement of the same frame must not charge again.
        battle.Run(NewFiveController.FinishWagers(use));

        Assert.Equal((hp, cards), (battle[2].Player.currentHP, battle[2].Player.GetDiscardableCards().Count));
    }

    [Theory]
    [InlineData("杀", "闪", "实际已响应")]
    [InlineData("杀", null, "实际未响应")]
    [InlineData("南蛮入侵", "杀", "实际已响应")]
    [InlineData("乐不思蜀", null, null)]
    public void AWagerIsDecidedByTheAnswerToTheCard(string card, string? answer, string? outcome)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.TaiDi).Holds("闪", "杀").Answers(outcome is null ? [] : [true, "对方会猜错", answer]);
        battle[2].Holds(card).Uses(card, on: 1);

        // A null outcome leaves only the prefix of the line, so that case demands that no wager
        // was settled at all.
        Assert.Equal(outcome is not null, battle.Hud.Log.Exists(line => line.Contains($"A【博弈】结算：{outcome}")));
    }

    [Fact]
    public void AComputerSeatBetsOncePerTurnAndOnceMoreForEachWound()
    {
        using var battle = Battle.With(seats: 2);
        var teddy = battle[1].Is(GeneralId.TaiDi).Player;
        teddy.newFive.teddyYang = false;
        // Health is set back to 4 before each duel, so lost wagers cannot kill the user before the
        // third.
        for (var i = 0; i < 3; i++)
            battle[2].Has(4).Holds("决斗").Uses("决斗", on: 1);

        Assert.Equal((2, 1, true), (teddy.newFive.wagerUses, teddy.newFive.wagerBonus, teddy.newFive.teddyYang));
    }

    [Fact]
    public void OnItsYangSideItDuelsWithAnyCard()
    {
        using var battle = Battle.With(seats: 3).DrawingOnly("闪");
        battle[1].Is(GeneralId.TaiDi).Wears("八卦阵").Answers("八卦阵", "C");

        battle[1].Presses("凶悍");

        Assert.Equal([4, 4, 3], battle.Hp(1, 2, 3));
        Assert.Null(battle[1].Player.armor);
        // The armor paid for the duel, so the card in hand is the one the skill drew.
        Assert.Single(battle[1].Player.handCards);
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "凶悍"));
    }

    [Theory]
    [InlineData(GeneralId.Pardoven)]
    [InlineData(GeneralId.King)]
    public void WithNobodyToChallengeItOnlyDraws(GeneralId protectedSeat)
    {
        using var battle = Battle.With(seats: 2);
        // Pardoven is out of reach through his empty hand, King through this flag.
        battle[2].Is(protectedSeat).Player.emptyCityActive = true;

        battle[1].Is(GeneralId.TaiDi).Presses("凶悍");

        Assert.Empty(battle.Hud.Questions);
        Assert.Single(battle[1].Player.handCards);
    }
}
