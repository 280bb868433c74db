/*
 * Checks a cat that can live on without health and whose wounds lengthen the reach of both itself
 * and the seat that hurt it. The reach is kept as contemptRange in each player's newFive state,
 * and the tests read it there, through the attack range or through the status text. They also
 * cover how that reach is reset or taken back, and how an equipped horse hurts the cat.
 */
namespace Pelwick.Tests;

public class NaiNiuMaoTests
{
    [Fact]
    public void ItLivesOnWithoutHealthAndEveryFurtherWoundArmsIt()
    {
        using var battle = Battle.With(seats: 8);
        var cat = battle[1].Is(GeneralId.NaiNiuMao).Player;
        battle[1].Presses("赴阉");
        Assert.Equal(3, cat.handCards.Count);
        Assert.True(NewFiveController.PublicHand(cat));
        // Handed to the computer after the skill was pressed by hand, so that the wounds below
        // need no script.
        cat.isAI = true;

        battle[1].Suffers(3, from: 5);
        Assert.Equal((0, 2, true), (cat.currentHP, cat.maxHP, cat.IsAlive));

        battle[1].Suffers(1, from: 4);
        // Two wounds from two seats give a range of +2, however many points each took. The extra 杀
        // comes from the wound suffered at 0 health.
        Assert.Equal("赴阉·明牌 濒死存活 出杀+1 范围+2", NewFiveController.Status(cat));
        Assert.Equal(2, battle.Turns.GetAttackRange(battle[5].Player));

        // The wound taken at 0 has to be healed off first: one point leaves the cat still
        // sustained, and the second brings it to 1.
        cat.Heal(1);
        Assert.True(NewFiveController.Sustained(cat));
        cat.Heal(1);
        Assert.Equal((1, false), (cat.currentHP, cat.IsDying));
    }

    [Fact]
    public void WhenEverybodyReachesEverybodyContemptBeginsAnew()
    {
        using var battle = Battle.With(seats: 4);
        var cat = battle[1].Is(GeneralId.NaiNiuMao).Player;
        cat.newFive.fuyanUsed = cat.newFive.fuyanActive = true;

        battle[1].Suffers(1, from: 2);
        // C sits two steps from A and still has its plain reach of 1, so nothing is reset yet. C's
        // own wound on A adds the missing step.
        Assert.Equal([1, 1, 0], [cat.newFive.contemptRange, battle[2].Player.newFive.contemptRange, battle[3].Player.newFive.contemptRange]);
        battle[1].Suffers(1, from: 3);

        Assert.Equal(0, battle[2].Player.newFive.contemptRange + cat.newFive.contemptRange);
        Assert.False(cat.newFive.fuyanUsed || cat.newFive.fuyanActive);
    }

    [Fact]
    public void ItsDeathTakesItsReachFromTheOthersOnly()
    {
        using var battle = Battle.With(seats: 8);
        battle[1].Is(GeneralId.NaiNiuMao).Suffers(1, from: 5);
        battle[2].Is(GeneralId.NaiNiuMao).Suffers(1, from: 5);

        battle[1].Suffers(5);

        Assert.True(battle[1].Player.IsDead);
        // E was given one step by each cat. A's death takes back its own, and the step from B
        // stays.
        Assert.Equal(1, battle[5].Player.newFive.contemptRange);
    }

    [Fact]
    public void AHorseTurnsTheCatToAsphaltFromAnywhereAndTheOrangeFromNextDoor()
    {
        using var battle = Battle.With(seats: 5);
        battle[1].Is(GeneralId.NaiNiuMao);
        battle[2].Is(GeneralId.ChouJu);
        battle[4].Is(GeneralId.ChouJu).Holds("赤兔").Uses("赤兔");

        // A and B both sit two steps from D. The cat falls from 3 to 2 at that distance, while the
        // orange in seat 2 is untouched.
        Assert.Equal([2, 4, 3], battle.Hp(1, 2, 4));
        Assert.Single(battle[4].Player.handCards);
    }
}
