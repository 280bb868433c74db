/*
 * Runs the benchmark groups, all of them or the one named by the first argument. The same program
 * also serves as the child process that shows a window, so that form of the arguments is tested
 * first.
 */
using Pelwick.Bench;

if (args is ["--in-window", var scene])
{
    InWindow.Run(scene);
    return 0;
}

// A new group needs no entry here: any subclass of BenchGroup is found, but it must be concrete
// and have a public constructor without parameters.
var groups = typeof(BenchGroup).Assembly.GetTypes()
    .Where(type => type.IsSubclassOf(typeof(BenchGroup)))
    .Select(type => (BenchGroup)Activator.CreateInstance(type)!)
    .OrderBy(group => group.Name, StringComparer.Ordinal)
    .ToList();
var chosen = args is [var name, ..] ? groups.FindAll(group => group.Name == name) : groups;
if (chosen.Count == 0)
{
    Console.Error.WriteLine($"No such group. There are: {string.Join(", ", groups.Select(group => group.Name))}");
    return 1;
}

foreach (var group in chosen)
{
    Console.WriteLine($"# {group.Name}");
    group.Run();
}
return 0;
