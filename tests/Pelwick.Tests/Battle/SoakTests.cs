/*
 * Lets computer seats play whole matches to find errors that show up only over many turns. Battles
 * are repeated over a range of seeds or generals, some with skills or log lines made to fail, and
 * PlayToTheEnd drives each one. Tests that reach the end of a match first open a ProfileFolder and
 * create a slot. StartAs restarts a table under a fixed seed, and the last test checks that
 * finished battles can be collected.
 */
using System.Runtime.CompilerServices;

namespace Pelwick.Tests;

public sealed class SoakTests
{
    /// <summary>
    /// Each mode except FriendRoom sets its own number of seats; FriendRoom takes any of several,
    /// so its rows name one for each way of playing.
    /// </summary>
    public static TheoryData<int, GameMode, RoomPlayMode> Tables =>
    [
        .. Enum.GetValues<GameMode>().Where(mode => mode != GameMode.FriendRoom)
            .Select(mode => (ModeDefinition.Of(mode).Seats, mode, RoomPlayMode.Solo)),
        (5, GameMode.FriendRoom, RoomPlayMode.Solo),
        (6, GameMode.FriendRoom, RoomPlayMode.TeamBattle),
        (4, GameMode.FriendRoom, RoomPlayMode.Identity),
        (3, GameMode.FriendRoom, RoomPlayMode.Landlord),
    ];

    [Theory]
    [MemberData(nameof(Tables))]
    public void EveryMatchEndsOnceWithEveryCardInItsPlace(int seats, GameMode mode, RoomPlayMode play)
    {
        using var disk = new ProfileFolder();
        ProfileService.CreateSlot(0, null);
        for (var seed = 0; seed < 30; seed++)
        {
            using var battle = Battle.Match(seats, mode, play, seed);

            battle.PlayToTheEnd();
            // One more second gives a second result or a late error the chance to appear before
            // the counts are checked.
            Loop.Tick(1);

            Assert.True(battle.Errors.Count == 0, $"{mode} {play} with {seats} seats, seed {seed}: {battle.Errors.FirstOrDefault()}");
            Assert.Single(battle.Result.Shown);
            Assert.Equal(battle.Manager.matchId, ProfileService.Data.matchHistory!.Last().id);
            // The profile is shared by all seeds of a row, so the history must grow by exactly one
            // match each time; after seed 4 it holds 5.
            Assert.Equal(seed + 1, ProfileService.Data.matchHistory!.Count);
        }
    }

    public static TheoryData<GeneralId> Generals => [.. Enum.GetValues<GeneralId>()];

    [Theory]
    [MemberData(nameof(Generals))]
    public void AFaultySkillCostsALineInTheLogAndNotTheMatch(GeneralId general)
    {
        using var disk = new ProfileFolder();
        ProfileService.CreateSlot(0, null);
        for (var seed = 0; seed < 4; seed++)
        {
            using var battle = Battle.With(seats: 3);
            battle.BreakSkills();

            // Errors about a lost card are grouped by their text from the colon on, so the same
            // card counts together whatever stands before it. Two reports are tolerated, a third
            // fails.
            StartAs(general, battle, seed);
            battle.PlayToTheEnd();

            // One that stays lost is missed after every turn.
            var missed = battle.Errors.FindAll(error => error.EndsWith(" is lost.")).CountBy(error => error[error.IndexOf(':')..]);
            Assert.DoesNotContain(missed, card => card.Value > 2);
        }
    }

    [Theory]
    [InlineData("B发动【双神】，进行额外回合")]
    [InlineData("C翻面，跳过本回合")]
    public void ALineBetweenTheTurnsMayFail(string line)
    {
        using var disk = new ProfileFolder();
        ProfileService.CreateSlot(0, null);
        using var battle = Battle.With(seats: 3);
        // The HUD fails at this very line. Finding it in the log at the end proves that the moment
        // was reached and the match still finished.
        battle.Hud.FailsAt = line;
        ErrorsAtTable.AreMeant = true;

        StartAs(GeneralId.FembrillTollaver, battle, seed: 0);
        battle[3].Player.IsFlipped = true;
        battle.PlayToTheEnd();

        Assert.Contains(line, battle.Hud.Log);
    }

    [Fact]
    public void ACardThatAnErrorHasLeftInTwoPlacesStaysWithItsSeat()
    {
        using var battle = Battle.With(seats: 3);
        ErrorsAtTable.AreMeant = true;
        StartAs(Battle.Plain, battle, seed: 0);
        // Empty hands and a deck of nothing but 闪 keep other cards from taking the horse away
        // before the check.
        battle.Turns.players.ForEach(seat => seat.LoseAllCardsToDiscardPile());
        battle.DrawingOnly("闪");
        var horse = battle[3].Wears("赤兔").Player.offensiveHorse!;
        // The horse is still worn while it is also put into processing. Clearing that area must
        // leave it with the seat rather than discard it.
        battle.Piles.MoveToProcessing(horse);

        battle.RunUntil(() => battle.Piles.ProcessingCount == 0);

        Assert.Same(horse, battle[3].Player.offensiveHorse);
        Assert.DoesNotContain(horse, battle.Piles.discardPile);
    }

    /// <summary>
    /// Gives seat 2 the general before the new start, and seeds between stop and start, so that
    /// nothing from the old game uses up random numbers of the new one.
    /// </summary>
    private static void StartAs(GeneralId general, Battle battle, int seed)
    {
        battle[2].Is(general);
        battle.Turns.StopGame();
        Chance.Seed(seed);
        battle.Turns.StartGame();
    }

    [Fact]
    public void ABattleThatIsOverLeavesTheMemory()
    {
        using var disk = new ProfileFolder();
        ProfileService.CreateSlot(0, null);
        // ToList plays all ten battles before the collection; a lazy query would only start them
        // in the assertion.
        var battles = Enumerable.Range(0, 10).Select(PlayAndLeave).ToList();

        GC.Collect();

        Assert.DoesNotContain(battles, battle => battle.IsAlive);
    }

    /// <summary>Not inlined, or the caller would still hold the battle.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference PlayAndLeave(int seed)
    {
        using var battle = Battle.Match(8, GameMode.JunZheng, RoomPlayMode.Identity, seed);
        battle.PlayToTheEnd();
        return new(battle.Turns);
    }
}
