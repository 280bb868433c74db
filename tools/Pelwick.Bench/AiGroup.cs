using System.Diagnostics;
using Pelwick.Soak;

namespace Pelwick.Bench;

/// <summary>How well computer seats play, against some that take the first legal choice, and what their decisions cost.</summary>
public class AiGroup : BenchGroup
{
    private const int Matches = 1000;

    private static readonly Table Duel = Array.Find(Table.All, table => table.Mode == GameMode.Duel)!;
    private static readonly Table Team = Array.Find(Table.All, table => table.Mode == GameMode.Team2v2)!;
    private static readonly List<GeneralId> Generals = GeneralCatalog.CreateSelectablePool();

    private readonly Stopwatch choosing = new();
    private Player? playing;

    public override void Run()
    {
        Report("duels won against the first legal choice, %", $"{ShareOfWins(Duel):0.0}");
        Report("matches of two against two won, %", $"{ShareOfWins(Team):0.0}");

        Loop.Draw += AskAtPhaseStart;
        var watch = Stopwatch.StartNew();
        for (var seed = 0; seed < Matches; seed++)
            Prepare(Duel, seed).Play();
        Loop.Draw -= AskAtPhaseStart;
        var duels = watch.Elapsed - choosing.Elapsed;
        Report("time of a duel, ms", $"{duels.TotalMilliseconds / Matches:0.00}");
        Report("choosing plays, % of that time", $"{100 * choosing.Elapsed / duels:0.0}");
    }

    /// <summary>Every deal is played twice, with sides changed.</summary>
    private static double ShareOfWins(Table table)
    {
        var won = 0;
        for (var i = 0; i < Matches; i++)
        {
            var match = Prepare(table, seed: i / 2);
            foreach (var seat in TurnManager.Instance!.players)
                seat.playsFirstChoice = (seat.seatIndex is 1 or 4) == (i % 2 == 0);
            won += match.Play()?.Exists(result => result.Won && !result.Seat.playsFirstChoice) == true ? 1 : 0;
        }
        return 100.0 * won / Matches;
    }

    /// <summary>All seats have the same general: a strong one decides more than good play does.</summary>
    private static HeadlessMatch Prepare(Table table, int seed)
    {
        var match = new HeadlessMatch(table, seed);
        TurnManager.Instance!.CachePlayers();
        foreach (var seat in TurnManager.Instance.players)
            seat.generalId = Generals[seed % Generals.Count];
        return match;
    }

    /// <summary>A seat chooses at the start of its play phase and after each card. It is asked once more then, to time the answer.</summary>
    private void AskAtPhaseStart()
    {
        if (TurnManager.Instance?.PlayPhasePlayer is { } seat && seat != playing)
        {
            seat.OnCardPlayed = (player, _) => TurnManager.Instance!.IsInOwnPlayPhase(player) ? Ask(player) : null;
            Ask(seat);
        }
        playing = TurnManager.Instance?.PlayPhasePlayer;
    }

    private IEnumerator? Ask(Player seat)
    {
        choosing.Start();
        AiStrategy.ChoosePlayAction(seat, excluded: null);
        choosing.Stop();
        return null;
    }
}
