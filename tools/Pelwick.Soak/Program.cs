/*
 * Picks one kind of run from the shape of the arguments and hands it to the class that does the
 * work. The patterns are tried from top to bottom, so a narrower one has to stand before a wider
 * one that also fits. RandomGames.Run and TableRuns.Run start this same program again, with
 * "clicks" and two numbers or with "part", and read what it prints, so those forms and their
 * output must change together with the callers.
 */
using Pelwick.Soak;

const string Usage = """
    ./soak [matches] [first seed] [table ...]
                                     the computer plays, 200 matches at every table, and the share of wins is printed; as many
                                     begin with little health and many cards and are only watched for faults
    ./soak generals [matches]        tells how often each general wins and each of his skills fires
    ./soak play identity 17 [hard]   one match again, with its log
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
    // Must come before the general "play", which would look for a table named clicks.
    if (args is ["play", "clicks", var game])
        new RandomPlayer(int.Parse(game), tellsSteps: true).Play(DateTime.MaxValue);
    else if (args is ["clicks", var time, var first])
        RandomGames.Play(double.Parse(time), int.Parse(first));
    else if (args is ["clicks", ..])
        RandomGames.Run(args.Length > 1 ? double.Parse(args[1]) : 5);
    else if (args is ["generals", ..])
        GeneralTable.Print(args.Length > 1 ? int.Parse(args[1]) : 200);
    else if (args is ["play", var name, var seed, ..])
        Replay(Find(name), int.Parse(seed), hard: args is [.., "hard"]);
    else if (args is ["part", var table, var start, var count, ..])
        TableRuns.Play(Find(table), int.Parse(start), int.Parse(count), hard: args is [.., "hard"]);
    else
    {
        // "50 7 identity" gives 50 matches from seed 7 at one table; without numbers both defaults
        // are 0, which means 200 matches from seed 0.
        var numbers = args.TakeWhile(argument => char.IsDigit(argument[0])).Select(int.Parse).ToList();
        var tables = args.Skip(numbers.Count).Select(Find).ToArray();
        TableRuns.Run(numbers.ElementAtOrDefault(0) is > 0 and var matches ? matches : 200, numbers.ElementAtOrDefault(1), tables is [] ? Table.All : tables);
    }
    return 0;
}
catch (Exception problem) when (problem is ArgumentException or FormatException)
{
    Console.WriteLine($"{problem.Message}\n\n{Usage}");
    return 1;
}

static void Replay(Table table, int seed, bool hard)
{
    Log.Written += (level, line) =>
    {
        if (level != LogLevel.Info)
            Console.WriteLine($"{level}: {line}");
    };
    // The log does more than print: some pauses exist only with one, and TableRuns.Play passes one
    // too, so a seed replays the same match.
    var match = new HeadlessMatch(table, seed, Console.WriteLine, hard);
    foreach (var (seat, won) in match.Play() ?? throw new InvalidOperationException("The match does not end."))
        Console.WriteLine($"{(won ? "won " : "lost")}  {seat.seatIndex} {seat.playerName} {GeneralCatalog.Get(seat.generalId).Name} {RoleRules.RoleName(seat.role)}");
}

// The name must match exactly; otherwise the exception ends in the usage text and exit code 1.
static Table Find(string name) => Array.Find(Table.All, table => table.Name == name)
    ?? throw new ArgumentException($"There is no table {name}, only {string.Join(", ", Table.All.Select(table => table.Name))}.");
