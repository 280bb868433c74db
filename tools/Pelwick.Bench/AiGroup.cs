using System.Diagnostics;
using Pelwick.Gameplay;

namespace Pelwick.Bench;

/// <summary>How well computer seats play, against one that takes the first legal choice, and what their decisions cost.</summary>
public class AiGroup : BenchGroup
{
    private const int Duels = 1000;

    private readonly Stopwatch deciding = new();

    public override void Run()
    {
        // The same generals and the same cards, once from each side of the table.
        var wins = 0;
        for (var duel = 0; duel < Duels; duel++)
        {
            var judging = duel % 2;
            var winner = Play(seed: duel / 2, seats => seats[1 - judging].playChoice = FirstChoice.Play);
            wins += winner == judging ? 1 : 0;
        }
        Report("duels won against the first legal choice, %", $"{100.0 * wins / Duels:0.0}");

        deciding.Reset();
        var total = Stopwatch.StartNew();
        for (var duel = 0; duel < Duels; duel++)
            Play(seed: duel, seats => seats.ForEach(seat => seat.playChoice = Timed));
        Report("time of a duel between two of them, ms", $"{total.Elapsed.TotalMilliseconds / Duels:0.00}");
        Report("choosing plays, % of that time", $"{100 * deciding.Elapsed / total.Elapsed:0.0}");
    }

    private AiStrategy.Decision? Timed(Player seat, HashSet<Card>? excluded)
    {
        deciding.Start();
        seat.playChoice = null;
        var decision = AiStrategy.ChoosePlayAction(seat, excluded);
        seat.playChoice = Timed;
        deciding.Stop();
        return decision;
    }

    /// <returns>The index of the seat that is left, -1 for none.</returns>
    private static int Play(int seed, Action<List<Player>> prepare)
    {
        Loop.Reset();
        Chance.Seed(seed);
        GameSession.SelectedMode = GameMode.Duel;
        var managers = new Node("BattleManagers");
        managers.Add<CardManager>();
        managers.Add<ResponseSystem>();
        managers.Add<GameManager>().gameState = GameState.Playing;
        var turns = managers.Add<TurnManager>();
        turns.gameMode = GameMode.Duel;
        for (var i = 0; i < 2; i++)
        {
            var seat = new Node($"Seat{i + 1}", managers).Add<Player>();
            seat.isAI = true;
            turns.players.Add(seat);
        }
        List<Player> seats = [.. turns.players];
        prepare(seats);

        turns.StartGame();
        while (turns.IsGameRunning)
            Loop.TickToNextWait();
        return seats.FindIndex(seat => seat.IsAlive);
    }
}
