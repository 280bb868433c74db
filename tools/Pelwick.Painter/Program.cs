Console.WriteLine($"{VectorArt.PaintAll(ContentFolder.Root)} pictures painted");
