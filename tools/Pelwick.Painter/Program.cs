// Paints the vector pictures of the content and prints their number, or lists the problems and
// returns 1 when all of them lie in the content.
try
{
    Console.WriteLine($"{VectorArt.PaintAll(ContentFolder.Root)} pictures painted");
    return 0;
}
catch (AggregateException problems) when (problems.InnerExceptions.All(problem => problem is ContentException))
{
    foreach (var problem in problems.InnerExceptions)
        Console.WriteLine(problem.Message);
    return 1;
}
