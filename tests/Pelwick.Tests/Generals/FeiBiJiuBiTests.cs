/*
 * Plays out one general's card payments at the start of a turn, its tribute at the end of its own
 * turn, and what the computer chooses for it. Each test seats a Battle with one-based seat
 * numbers, gives out cards and scripted answers, then runs a NewGeneralsController routine to its
 * end before it reads points, poison, hands or the discard pile. The tests named for a computer
 * seat script no answers, so the choice itself is under test. The last one asks AiStrategy
 * directly and runs no turn.
 */
namespace Pelwick.Tests;

public class FeiBiJiuBiTests
{
    [Theory]
    [InlineData("杀♠7", 4, 2, 0, 0)]
    [InlineData("桃♥3", 4, 1, 2, 0)]
    [InlineData("杀♣2", 3, 1, 0, 0)]
    [InlineData("闪♦2", 4, 0, 0, 1)]
    public void EachSuitDoesSomethingElseToWhoeverBegins(string paid, int hp, int poison, int drawn, int drawnByTheOther)
    {
        // The suit decides: a spade adds a layer of poison, a heart draws two cards for the payer,
        // a club costs the beginner a point, and a diamond takes a layer away and gives the
        // beginner a card.
        using var battle = Battle.With(seats: 5);
        // The answer is the first character of the card text, so "杀♠7" is held in full but named
        // as "杀".
        battle[1].Is(GeneralId.FeiBiJiuBi).Holds(paid).Answers(true, paid[..1]);
        // Starting from one layer shows both directions: the spade row ends at 2 and the diamond
        // row at 0.
        battle[3].Player.poison = 1;

        battle.Run(NewGeneralsController.OnTurnStart(battle[3].Player));

        var (own, other) = (battle[1].Player, battle[3].Player);
        Assert.Equal((hp, poison), (other.currentHP, other.poison));
        Assert.Equal((drawn, drawnByTheOther), (own.handCards.Count, other.handCards.Count));
    }

    [Fact]
    public void AComputerSeatHelpsNoEnemy()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.FeiBiJiuBi).Holds("闪♦2", "杀♣2");

        battle.Run(NewGeneralsController.OnTurnStart(battle[2].Player));
        // The club that hurts the enemy was paid, while the diamond that would have helped it
        // stayed in hand.
        Assert.Equal("闪", battle[1].Hand);

        battle.Run(NewGeneralsController.OnTurnStart(battle[1].Player));
        Assert.Single(battle[1].Player.handCards);
    }

    [Fact]
    public void AComputerSeatPaysWithTheCheapestCard()
    {
        using var battle = Battle.With(seats: 2);
        // With hearts throughout, each payment would have the same effect, so only the worth of
        // the card is left to decide.
        battle[1].Is(GeneralId.FeiBiJiuBi).Holds("桃♥3", "桃♥4", "乐不思蜀♥6", "桃♥7", "桃♥8");

        battle.Run(NewGeneralsController.OnTurnStart(battle[2].Player));

        Assert.Equal("乐不思蜀", Assert.Single(battle.Piles.discardPile).DisplayName);
    }

    /// <summary>C is her friend and begins his turn.</summary>
    [Theory]
    [InlineData("桃♥3", 3, 0, true)]
    [InlineData("桃♥3", 1, 0, false)]
    [InlineData("闪♦2", 1, 0, true)]
    [InlineData("桃♦2", 3, 0, false)]
    [InlineData("桃♦2", 3, 1, true)]
    public void AComputerSeatPaysAPeachOnlyWhereItCanBeSpared(string held, int friendsHp, int poison, bool pays)
    {
        // A peach of hearts is paid while the friend has 3 points but kept when he has 1. A peach
        // of diamonds is paid only in the row where there is poison to take away.
        using var battle = Battle.With(seats: 3, play: RoomPlayMode.TeamBattle);
        var friend = battle[3].Has(friendsHp).Player;
        friend.teamId = battle[1].Player.teamId;
        friend.poison = poison;
        battle[1].Is(GeneralId.FeiBiJiuBi).Holds(held);

        battle.Run(NewGeneralsController.OnTurnStart(friend));

        Assert.Equal(pays, battle.Piles.discardPile.Count == 1);
    }

    [Theory]
    [InlineData(false, "桃 闪电")]
    [InlineData(true, "")]
    public void APeacefulTurnEndsWithTributeFromAll(bool attacked, string hand)
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.FeiBiJiuBi);
        battle[2].Holds("桃");
        // C has no hand cards, so its tribute has to come from the judgement area.
        battle[3].Faces("闪电");
        // The attack spends the only card A was given, so an empty hand afterwards means that no
        // tribute came in.
        if (attacked)
            battle[1].Holds("杀").Uses("杀", on: 3);

        battle.Run(NewGeneralsController.OnTurnEnd(battle[1].Player));

        Assert.Equal(hand, battle[1].Hand);
    }

    /// <summary>A can strike B, who may have copied 帝王.</summary>
    [Theory]
    [InlineData("杀♠7 决斗 火攻 南蛮入侵", 4, "闪", 1, "", null)]
    [InlineData("杀♠7", 1, "闪", 1, "", "杀")]
    [InlineData("杀♠7 酒", 2, "闪", 1, "", "酒")]
    [InlineData("杀♠7", 4, "", 1, "", "杀")]
    [InlineData("杀♠7", 4, "闪", 2, "", "杀")]
    [InlineData("杀♠7", 4, "闪", 1, "帝王", "杀")]
    public void AComputerSeatKeepsThePeaceForItsTribute(string hand, int hp, string enemyHand, int turnOf, string copied, string? expected)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Is(GeneralId.FeiBiJiuBi).Holds(hand.Split(' ')).Player;
        // Dropping empty entries turns "" into an empty hand instead of one card without a name.
        battle[2].Has(hp).Holds(enemyHand.Split(' ', StringSplitOptions.RemoveEmptyEntries)).Player.pack.copiedSkill = copied;
        battle.Turns.ResolvingTurnPlayer = battle[turnOf].Player;

        // Null means that the computer plays nothing, even with four attacking cards. Each later
        // row breaks one condition of that peace: a weak enemy, an enemy without cards, another
        // seat's turn or a copied 帝王.
        Assert.Equal(expected, AiStrategy.ChoosePlayAction(seat, null)?.Card.DisplayName);
    }
}
