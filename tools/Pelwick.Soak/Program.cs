using System.Diagnostics;
using Pelwick.Soak;

const string Usage = """
    ./soak [matches] [table]         the computer plays, 200 matches at every table, and the share of wins is printed
    ./soak generals [matches]        the same, but tells how often each general wins and each of his skills fires
    ./soak play identity 17          one match again, with its log
    ./soak clicks [minutes]          several games are clicked at random, 5 minutes long; what goes wrong is printed with the steps before it
    ./soak play clicks 17            one of these games again, with all its steps
    """;
if (args is ["--help"])
{
    Console.WriteLine(Usage);
    return 0;
}
try
{
    if (args is ["play", "clicks", var game])
        new RandomPlayer(int.Parse(game), tellsSteps: true).Play(DateTime.MaxValue);
    else if (args is ["clicks", var time, var first])
        RandomGames.Play(double.Parse(time), int.Parse(first));
    else if (args is ["clicks", ..])
        RandomGames.Run(args.Length > 1 ? double.Parse(args[1]) : 5);
    else if (args is ["generals", ..])
        GeneralTable.Print(args.Length > 1 ? int.Parse(args[1]) : 200);
    else if (args is ["play", var name, var seed])
        Replay(Find(name), int.Parse(seed));
    else
    {
        var matches = args.Length > 0 ? int.Parse(args[0]) : 200;
        foreach (var table in args.Length > 1 ? [.. args[1..].Select(Find)] : Table.All)
            Measure(table, matches);
    }
    return 0;
}
catch (Exception problem) when (problem is ArgumentException or FormatException)
{
    Console.WriteLine($"{problem.Message}\n\n{Usage}");
    return 1;
}

static void Replay(Table table, int seed)
{
    Log.Written += (level, line) =>
    {
        if (level != LogLevel.Info)
            Console.WriteLine($"{level}: {line}");
    };
    var match = new HeadlessMatch(table, seed, Console.WriteLine);
    foreach (var (seat, won) in match.Play() ?? throw new InvalidOperationException("The match does not end."))
        Console.WriteLine($"{(won ? "won " : "lost")}  {seat.seatIndex} {seat.playerName} {GeneralCatalog.Get(seat.generalId).Name} {RoleRules.RoleName(seat.role)}");
}

static Table Find(string name) => Array.Find(Table.All, table => table.Name == name)
    ?? throw new ArgumentException($"There is no table {name}, only {string.Join(", ", Table.All.Select(table => table.Name))}.");

static void Measure(Table table, int matches)
{
    var sides = new SortedDictionary<string, (int Won, int Played)>(StringComparer.Ordinal);
    var faults = new List<string>();
    var seed = 0;
    var minutes = 0.0;
    Log.Written += Note;
    var watch = Stopwatch.StartNew();
    for (; seed < matches; seed++)
    {
        if (new HeadlessMatch(table, seed).Play() is not { } seats)
        {
            faults.Add($"seed {seed}: the match does not end");
            continue;
        }
        minutes += Clock.Time / 60;
        // A side wins or loses as a whole, however many play for it.
        foreach (var side in seats.Index().GroupBy(seat => SideOf(seat.Item.Seat, seat.Index + 1, table)))
        {
            var (won, played) = sides.GetValueOrDefault(side.Key);
            sides[side.Key] = (won + (side.Any(seat => seat.Item.Won) ? 1 : 0), played + 1);
        }
    }
    Log.Written -= Note;

    Console.WriteLine($"{table.Name}: {matches} matches in {watch.Elapsed.TotalSeconds:0.0} s, {minutes / matches:0.0} minutes each");
    foreach (var (side, (won, played)) in sides)
        Console.WriteLine($"  {100.0 * won / played,5:0.0} %  {side}");
    foreach (var fault in faults.Take(10))
        Console.WriteLine($"  {fault}");
    if (faults.Count > 10)
        Console.WriteLine($"  and {faults.Count - 10} more");

    void Note(LogLevel level, string line)
    {
        if (level >= LogLevel.Error)
            faults.Add($"seed {seed}: {line.Split('\n')[0]}");
    }
}

// Summoned seats move the others on, so the place is counted without them.
static string SideOf(Player seat, int place, Table table) => seat.role switch
{
    Role.None when table.Mode is GameMode.Duel || table.Play == RoomPlayMode.Solo => $"seat {place}",
    Role.None => $"side {(int)seat.teamId}",
    Role.Lord or Role.Loyalist => "lord and loyalists",
    var role => role.ToString().ToLowerInvariant(),
};
