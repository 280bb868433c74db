/*
 * Brings matches to their end and checks the result shown, the record in the history and the
 * rewards. Duel sets up a local player against an opponent with one health, and
 * WhileTheCardsFallOf goes on from there to the moment when the loser is dead but the match is not
 * yet decided. From that point tests quit, flee or let time pass. Profile and log are static, so
 * every test starts with a fresh slot and listens to the log only until Dispose.
 */
namespace Pelwick.Tests;

public sealed class MatchEndTests : IDisposable
{
    private readonly ProfileFolder disk = new();
    private readonly List<string> log = [];

    public MatchEndTests()
    {
        ProfileService.CreateSlot(0, null);
        Log.Written += Note;
    }

    private static List<ProfileService.MatchRecord> History => ProfileService.Data.matchHistory!;

    public void Dispose()
    {
        // The event is static and would otherwise keep this instance alive and go on filling its
        // list during other tests.
        Log.Written -= Note;
        disk.Dispose();
    }

    private void Note(LogLevel level, string line) => log.Add(line);

    private static Battle Duel()
    {
        var battle = Battle.With(seats: 2, GameMode.Duel);
        battle[1].Is(GeneralId.Tarnovel).Player.isAI = false;
        battle[2].Has(hp: 1);
        return battle;
    }

    [Fact]
    public void TheResultWaitsForTheLastCardsAndComesOnce()
    {
        using var battle = Duel();
        ProfileService.GetGeneral("Tarnovel")!.owned = true;
        // Flying cards hold the result back. GameOver is called once during the wait and once
        // after it, and neither call may add a second result or record.
        battle.Hud.CardsFly = true;

        battle[2].Suffers(1, from: 1);
        Loop.Tick(0.5);
        battle.Manager.GameOver(battle[1].Player);
        Assert.False(battle.Turns.IsGameRunning);
        Assert.Empty(battle.Result.Shown);

        battle.Hud.CardsFly = false;
        Loop.Tick(0.1);
        Loop.Tick(0.1);
        battle.Manager.GameOver(battle[1].Player);

        Assert.Equal([true], battle.Result.Shown);
        var match = Assert.Single(History);
        // One battle, one kill and one win each add their share, so this also proves that the kill
        // was counted for seat 1.
        const int Exp = ProfileService.ExpForBattle + ProfileService.ExpForKill + ProfileService.ExpForWin;
        Assert.Equal((Exp, ProfileService.VictoryCoins, 25), (match.experienceGained, match.coinsGained, match.rankScoreChange));
        Assert.Contains($"[Profile] 战斗结算：经验+{Exp}，武将=Tarnovel，总场次=1", log);
    }

    [Fact]
    public void TheLordsCardsFallBeforeTheResultComes()
    {
        using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity);
        battle.Hud.CardPrefab = Assets.Load<Template>("UI/CardItem")!;
        // With rebels on all other seats nobody is left to carry on for the lord, so his death
        // stops the game at once and only the result is delayed.
        battle.Turns.players.ForEach(seat => seat.role = Role.Rebel);
        battle[1].Holds("杀♠7").Player.role = Role.Lord;

        battle.Turns.HandlePlayerDeath(battle[1].Player);
        Assert.False(battle.Turns.IsGameRunning);
        Wait(0.55f);
        Assert.Empty(battle.Result.Shown);
        Wait(0.1f);
        Assert.Single(battle.Result.Shown);

        // Goes by the real-time clock in small ticks, so a wait overshoots by about one tick at
        // most. The two waits therefore place the result between roughly 0.55 and 0.65 seconds.
        static void Wait(float seconds)
        {
            for (var end = Clock.RealTime + seconds; Clock.RealTime < end;)
                Loop.Tick(0.01);
        }
    }

    [Fact]
    public void TheChosenGeneralLearnsWhateverItBecame()
    {
        using var battle = Duel();
        // Replaces the Tarnovel that Duel seated. The match ends with Mama on the seat, and both
        // the record and the win must go to NiuLai.
        battle[1].Is(GeneralId.Mama);

        battle[2].Suffers(1, from: 1);

        Assert.Equal("NiuLai", Assert.Single(History).generalId);
        Assert.Equal(1, ProfileService.GetGeneral("NiuLai")!.wins);
    }

    [Fact]
    public void WhoeverFleesLosesAndSeesNoResult()
    {
        using var battle = Duel();
        ProfileService.GetRank(GameMode.Duel)!.score = 10;

        battle.Manager.ForfeitBattle();
        // The flight has already settled the match, so this later end must add neither a record
        // nor a result panel.
        battle.Manager.GameOver(TeamId.None);

        var match = Assert.Single(History);
        // The loss takes the whole score of 10, and fleeing earns no experience, not even the
        // share for a battle.
        Assert.Equal((true, false, 0, -10), (match.escaped, match.won, match.experienceGained, match.rankScoreChange));
        Assert.Empty(battle.Result.Shown);
    }

    [Fact]
    public void AWonMatchCannotBeFledFrom()
    {
        using var battle = Duel();
        battle.Hud.CardsFly = true;
        battle[2].Suffers(1, from: 1);

        // The win is certain but its result is still held back by the cards. Fleeing now keeps the
        // win in the record and only drops the panel.
        battle.Manager.ForfeitBattle();
        battle.Hud.CardsFly = false;
        Loop.Tick(0.1);

        Assert.Equal((true, false), (Assert.Single(History).won, History[0].escaped));
        Assert.Empty(battle.Result.Shown);
    }

    /// <summary>Her last weapon could still fell the winner, and a cat has more lives.</summary>
    [Theory]
    [InlineData(GeneralId.Tarnovel, true)]
    [InlineData(GeneralId.Dazirod, false)]
    [InlineData(GeneralId.MaoDie, false)]
    public void WhoeverClosesTheWindowWhileTheLastCardsFallHasWon(GeneralId loser, bool decided)
    {
        using var battle = WhileTheCardsFallOf(loser);

        // Asking the question settles a decided match as a side effect: result and record are
        // there right after the call, without a tick between. An undecided match may be quit too,
        // but leaves no record.
        Assert.True(UnsavedQuestion.MayQuit());

        Assert.Equal(decided ? [true] : [], battle.Result.Shown);
        Assert.Equal(decided ? [true] : [], History.Select(match => match.won));
    }

    [Theory]
    [InlineData(GeneralId.Tarnovel, true)]
    [InlineData(GeneralId.Dazirod, false)]
    public void SoHasWhoeverFleesThen(GeneralId loser, bool decided)
    {
        using var battle = WhileTheCardsFallOf(loser);

        battle.Manager.ForfeitBattle();

        var match = Assert.Single(History);
        // Unlike quitting, fleeing leaves a record in both cases, either as a win or as an escape,
        // never as both.
        Assert.Equal((decided, !decided), (match.won, match.escaped));
    }

    [Fact]
    public void AWeaponThatFiresMayStillFellTheWinner()
    {
        using var battle = WhileTheCardsFallOf(GeneralId.Dazirod);
        // Seat 2 appears as B in the log. The weapon has been announced here but its outcome is
        // still open, so quitting must not write a win.
        battle.RunUntil(() => battle.Hud.Log.Contains("B发动【最终兵器】"));

        Assert.True(UnsavedQuestion.MayQuit());

        Assert.Empty(History);
    }

    /// <summary>炸团 can bring her back while it fires, and she can fall at once.</summary>
    [Fact]
    public void SoMayOneThatWillFireAgain()
    {
        using var battle = WhileTheCardsFallOf(GeneralId.Dazirod);
        int Fired() => battle.Hud.Log.Count(line => line == "B发动【最终兵器】");
        battle.RunUntil(() => Fired() == 1);
        battle.Turns.RestoreForSkillRevival(battle[2].Player, 1);
        battle.Turns.HandlePlayerDeath(battle[2].Player);

        // MayQuit stands first in the condition, so the question is asked again at each step up to
        // the second firing. A single answer that took the match for won would leave a record
        // behind.
        battle.RunUntil(() => UnsavedQuestion.MayQuit() && Fired() == 2);

        Assert.Empty(History);
    }

    /// <summary>Her last weapon is spent, her band is gone.</summary>
    [Theory]
    [InlineData(GeneralId.Dazirod)]
    [InlineData(GeneralId.ToyokawaSakiko)]
    public void WhoeverFellLongAgoTurnsNoMatch(GeneralId fallen)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2).NextCards("闪", "杀♠A", "杀♠2", "杀♠3");
        // Seats 2 and 3 are the opposing pair. Seat 2 falls completely first and seat 3 is then
        // caught in its fall, so the older death alone must not keep the match open.
        battle[2].Is(fallen).Suffers(9);
        LetCardsFallOf(battle, 3);

        Assert.True(UnsavedQuestion.MayQuit());

        Assert.True(Assert.Single(History).won);
    }

    /// <summary>
    /// The battle is handed over open, and the caller has to dispose of it.
    /// </summary>
    private static Battle WhileTheCardsFallOf(GeneralId loser)
    {
        var battle = Duel();
        battle[2].Is(loser);
        LetCardsFallOf(battle, 2);
        return battle;
    }

    private static void LetCardsFallOf(Battle battle, int last)
    {
        battle.Hud.CardPrefab = Assets.Load<Template>("UI/CardItem")!;
        var loser = battle[last].Has(hp: 1).Holds("杀").Player;
        // The damage runs as a routine of the turns, so RunUntil can stop at the moment of death,
        // before the match is decided.
        battle.Turns.Run(loser.TakeDamageAndWait(1, battle[1].Player));
        battle.RunUntil(() => loser.IsDead);
        // Guards the setup: if the match were already over here, the tests built on it would prove
        // nothing about the time between.
        Assert.True(battle.Turns.IsGameRunning);
    }

    /// <summary>Seat 1 is the local one. A capital letter lives, a small one is dead; r is a rider of seat 1.</summary>
    [Theory]
    [InlineData("aBbA", GameMode.Team2v2, TeamId.ShuA, true)]
    [InlineData("aBbA", GameMode.Team2v2, TeamId.ShuB, false)]
    [InlineData("aBR", GameMode.Duel, TeamId.None, false)]
    [InlineData("abR", GameMode.Duel, TeamId.None, true)]
    [InlineData("ab", GameMode.Duel, TeamId.None, false)]
    [InlineData("aRB", GameMode.Landlord, TeamId.ShuB, false)]
    public void TheLocalPlayerWinsWithItsSide(string table, GameMode mode, TeamId winner, bool expected)
    {
        using var battle = Battle.With(table.Length, mode);
        for (var i = 0; i < table.Length; i++)
        {
            var seat = battle.Turns.players[i];
            // A rider falls to ShuA like seat 1, except in a duel, where no seat has a team and
            // only its owner ties it to a side. So abR is won through the living rider, while in
            // aBR the enemy still stands.
            seat.teamId = mode == GameMode.Duel ? TeamId.None : char.ToLower(table[i]) == 'b' ? TeamId.ShuB : TeamId.ShuA;
            if (table[i] == 'R')
                (seat.generalId, seat.riderOwner) = (GeneralId.Rider, battle[1].Player);
            if (char.IsLower(table[i]))
                seat.MarkDead();
        }

        battle.Manager.GameOver(winner);

        Assert.Equal([expected], battle.Result.Shown);
    }

    [Theory]
    [InlineData(RoleWinCamp.LordCamp, "LordLoyalist")]
    [InlineData(RoleWinCamp.RebelCamp, "Rebel")]
    [InlineData(RoleWinCamp.Spy, "Spy")]
    [InlineData(RoleWinCamp.None, "")]
    public void ACampWinsTogether(RoleWinCamp camp, string winners)
    {
        foreach (var role in new[] { Role.Lord, Role.Loyalist, Role.Rebel, Role.Spy })
        {
            using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity);
            battle[1].Player.role = role;

            battle.Manager.GameOverIdentity(camp);

            // Works on the role names: LordLoyalist contains both Lord and Loyalist, and the empty
            // string contains none of them.
            Assert.Equal([winners.Contains(role.ToString())], battle.Result.Shown);
        }
        // The four battles share one profile, so the history holds a record for each role and the
        // highest experience is that of a winner, if the camp has one.
        Assert.Equal(ProfileService.ExpForBattle + (winners == "" ? 0 : ProfileService.ExpForWin + ProfileService.ExpForIdentityWin), History.Max(match => match.experienceGained));
    }

    [Theory]
    [InlineData(true, "story-opening", "Story")]
    [InlineData(false, null, "Prologue")]
    public void TheStoryBattleEndsTheOpeningWhenItIsWon(bool won, string? id, string mode)
    {
        using var battle = Battle.With(seats: 7, GameMode.Prologue);
        GameSession.IsStoryBattle = true;
        battle.Turns.LocalPlayer!.killCount = 2;

        // Marks the losing side dead: everyone outside ShuA after a win, everyone in ShuA after a
        // loss.
        foreach (var loser in battle.Turns.players.Where(seat => (seat.teamId == TeamId.ShuA) != won))
            loser.MarkDead();

        battle.Manager.GameOver(won ? TeamId.ShuA : TeamId.ShuB);

        var match = Assert.Single(History);
        // A lost story battle is recorded under the match's own id, a won one under the fixed id
        // of the opening.
        Assert.Equal((id ?? battle.Manager.matchId, mode, 2), (match.id, match.mode, match.kills));
        Assert.Equal(won, ProfileService.HasGeneral(GeneralId.Drummet));
    }
}
