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
    private int endless;

    public override void Run()
    {
        Report("duels won against the first legal choice, %", $"{ShareOfWins(Duel):0.0}");
        Report("matches of two against two won, %", $"{ShareOfWins(Team):0.0}");

        ReportCost();
        Report("matches that did not end and are left out", $"{endless}");
    }

    private void ReportCost()
    {
        var (duels, choices, played) = (TimeSpan.Zero, TimeSpan.Zero, 0);
        Loop.Draw += AskAtPhaseStart;
        for (var seed = 0; seed < Matches; seed++)
        {
            choosing.Reset();
            var start = Stopwatch.GetTimestamp();
            if (Play(Prepare(Duel, seed)) is null)
                continue;
            duels += Stopwatch.GetElapsedTime(start) - choosing.Elapsed;
            choices += choosing.Elapsed;
            played++;
        }
        Loop.Draw -= AskAtPhaseStart;
        Report("time of a duel, ms", $"{duels.TotalMilliseconds / played:0.00}");
        Report("choosing plays, % of that time", $"{100 * choices / duels:0.0}");
    }

    /// <summary>Every deal is played twice, with sides changed.</summary>
    private double ShareOfWins(Table table)
    {
        var (won, played) = (0, 0);
        for (var i = 0; i < Matches; i++)
        {
            var match = Prepare(table, seed: i / 2);
            var swapped = i % 2 == 1;
            // The places move when somebody is summoned.
            var rivals = TurnManager.Instance!.players.FindAll(seat => (seat.seatIndex is 1 or 4) != swapped);
            AiStrategy.PlaysFor = seat => IsRival(seat) ? FirstChoice.Play : null;
            if (Play(match) is not { } results)
                continue;
            won += results.Exists(result => result.Won && !IsRival(result.Seat)) ? 1 : 0;
            played++;

            bool IsRival(Player seat) => rivals.Contains(RoleRules.IdentityOwner(seat));
        }
        AiStrategy.PlaysFor = null;
        return 100.0 * won / played;
    }

    private List<(Player Seat, bool Won)>? Play(HeadlessMatch match)
    {
        var results = match.Play();
        endless += results is null ? 1 : 0;
        return results;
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
