/*
 * Picks one step of publishing by the first argument and the exact number of those that follow;
 * anything else prints a hint and returns 1. The steps refuse by throwing
 * InvalidOperationException, whose message goes to the error output with exit code 1.
 */
using Pelwick.Publisher;

try
{
    switch (args)
    {
        case ["icon", var file]:
            ProgramIcon.Draw(file);
            return 0;
        case ["complete", var folder]:
            GameFolder.PaintPictures(folder);
            GameFolder.BringFonts(folder);
            return 0;
        case ["check", var folder, var system]:
            var problems = GameFolder.Check(folder, system);
            problems.ForEach(Console.WriteLine);
            // Seven problems still give 1: a bare count could wrap to 0 where exit codes have
            // eight bits, and so look like success.
            return Math.Min(problems.Count, 1);
        case ["pack", var folder]:
            GameFolder.Pack(folder);
            return 0;
        case ["revision", var number, var notes, var installed, var code, var content, var artifacts]:
            Console.WriteLine(RevisionMaker.Offer(number, notes, installed, code, content, artifacts));
            return 0;
        default:
            Console.WriteLine("This is a part of ./publish.");
            return 1;
    }
}
catch (InvalidOperationException problem)
{
    Console.Error.WriteLine(problem.Message);
    return 1;
}
