Console.WriteLine($"{VectorArt.PaintAll()} pictures painted");
