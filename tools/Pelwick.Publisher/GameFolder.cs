using System.Diagnostics;
using System.IO.Compression;
using System.Text.Json;
using System.Text.RegularExpressions;
using SkiaSharp;

namespace Pelwick.Publisher;

/// <summary>The folder "game" that a player gets. Beside it lie only the program that starts it and the licences.</summary>
public static partial class GameFolder
{
    private const string Game = "HotUpdate/Pelwick.Gameplay.dll";

    /// <summary>What the program needs besides its own list of files.</summary>
    private static readonly string[] others = ["HotUpdate/baseline.json", Game, "../licences/dotnet.txt", "../licences/SDL.txt", "../licences/fonts.txt"];

    /// <summary>Paints everything once more: the build is quicker, but its images take half as much room again.</summary>
    public static void PaintPictures(string folder)
    {
        VectorArt.Compression = 9;
        VectorArt.PaintAll(Path.Combine(folder, "content"));
    }

    /// <summary>Brings the first font of every list in the styles. Of a collection for several languages only that one, with every
    /// character that it has; a font on its own stays as it is, since its licence may keep its name from any other.</summary>
    public static void BringFonts(string folder)
    {
        var cuts = new Dictionary<string, Process>();
        foreach (var (family, bold) in Fonts())
        {
            var face = SKFontManager.Default.MatchFamily(family, bold ? SKFontStyle.Bold : SKFontStyle.Normal);
            if (face?.FamilyName != family)
                throw new InvalidOperationException($"This computer has no {family}.");
            using var source = face.OpenStream(out var number);
            var bytes = new byte[source.Length];
            source.Read(bytes, bytes.Length);
            var file = Path.Combine(Directory.CreateDirectory(Path.Combine(folder, ShippedFonts.Folder)).FullName, ShippedFonts.NameOf(family, bold));
            File.WriteAllBytes(file, bytes);
            if (bytes.AsSpan().StartsWith("ttcf"u8))
                cuts[file] = Process.Start("pyftsubset", [file, $"--font-number={number}", "--unicodes=*", "--layout-features=", "--notdef-outline", "--name-IDs=*", $"--output-file={file}.cut"]);
        }
        foreach (var (file, cut) in cuts)
        {
            cut.WaitForExit();
            if (cut.ExitCode != 0)
                throw new InvalidOperationException($"{file} could not be cut.");
            File.Move(file + ".cut", file, overwrite: true);
        }
    }

    /// <summary>What is missing, or would fail on some page, one line each. Prints what is there when all is well.</summary>
    public static List<string> Check(string folder, string system)
    {
        var program = "../PelwickQuorvate" + (system.StartsWith("win") ? ".exe" : "");
        var code = Listed(Path.Combine(folder, "Pelwick.Launcher.deps.json")).ToList();
        var fonts = Fonts().Select(font => Path.Combine(ShippedFonts.Folder, ShippedFonts.NameOf(font.Family, font.Bold))).ToList();
        var content = Content().ToList();
        var problems = code.Concat(fonts).Concat(content).Concat(others).Append(program)
            .Where(name => !File.Exists(Path.Combine(folder, name))).Select(name => $"There is no {name}.").ToList();
        if (problems.Count == 0)
            problems = Rehearsal.FindMissing(Path.Combine(folder, Game), Path.Combine(folder, "content"), folder);
        if (problems.Count == 0)
        {
            Console.WriteLine($"""
                native libraries: {string.Join(", ", code.Where(name => !IsManaged(Path.Combine(folder, name))))}
                fonts: {string.Join(", ", fonts.Select(Path.GetFileName))}
                other libraries: {code.Count(name => IsManaged(Path.Combine(folder, name)))}, files of content: {content.Count}
                """);
        }
        return problems;
    }

    /// <summary>Makes a zip beside the whole folder. It marks Chinese names as UTF-8; other programs may not, and then these pictures are
    /// lost on the player's computer.</summary>
    public static void Pack(string folder)
        => ZipFile.CreateFromDirectory(folder, folder + ".zip", CompressionLevel.SmallestSize, includeBaseDirectory: true);

    private static IEnumerable<(string Family, bool Bold)> Fonts()
        => from line in File.ReadLines(Path.Combine(ContentFolder.Root, "styles.txt"))
           let font = FirstFont().Match(line)
           where font.Success
           from bold in line.Contains("bold:true") ? new[] { true } : [false, true]
           where bold == line.Contains("bold:true") || font.Groups[1].Value.StartsWith("Noto")
           select (font.Groups[1].Value, bold);

    /// <summary>The files that the program looks for when it starts.</summary>
    private static IEnumerable<string> Listed(string list)
    {
        using var json = JsonDocument.Parse(File.ReadAllText(list));
        var target = json.RootElement.GetProperty("targets").EnumerateObject().Last().Value;
        foreach (var library in target.EnumerateObject())
        {
            foreach (var kind in new[] { "runtime", "native" })
            {
                if (!library.Value.TryGetProperty(kind, out var files))
                    continue;
                foreach (var file in files.EnumerateObject().Where(file => !file.Name.EndsWith(".pdb")))
                    yield return Path.GetFileName(file.Name);
            }
        }
    }

    private static IEnumerable<string> Content()
    {
        foreach (var file in ContentFolder.Files("*"))
        {
            var name = Path.GetRelativePath(ContentFolder.Root, file);
            // A picture that was deleted has left what was painted of it.
            if (name == "README.md" || name.StartsWith(ContentFolder.PaintedName, StringComparison.Ordinal))
                continue;
            yield return Path.Combine("content", name);
            if (name.EndsWith(".svg"))
                yield return Path.Combine("content", ContentFolder.PaintedName, Path.ChangeExtension(name, ".png"));
        }
    }

    private static bool IsManaged(string file)
    {
        if (!File.Exists(file))
            return false;
        using var content = new System.Reflection.PortableExecutable.PEReader(File.OpenRead(file));
        try
        {
            return content.HasMetadata;
        }
        catch (BadImageFormatException)
        {
            return false;
        }
    }

    [GeneratedRegex("font:\"([^,\"]+)")]
    private static partial Regex FirstFont();
}
