using Pelwick.Publisher;

switch (args)
{
    case ["fonts", var folder]:
        GameFolder.BringFonts(folder);
        return 0;
    case ["check", var folder, var system]:
        var problems = GameFolder.Check(folder, system).ToList();
        problems.ForEach(Console.WriteLine);
        return Math.Min(problems.Count, 1);
    case ["revision", var number, var notes, var code, var content, var installed, var folder]:
        RevisionMaker.Make(folder, int.Parse(number), notes, code, content, installed);
        return 0;
    default:
        Console.WriteLine("This is a part of ./publish.");
        return 1;
}
