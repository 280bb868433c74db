using System.IO.Compression;
using System.Reflection;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using Pelwick.Launcher;

namespace Pelwick.Publisher;

/// <summary>Makes a revision for players of an installed version: the game's code, and the content that differs from what
/// they have.</summary>
public static class RevisionMaker
{
    private const string ManifestName = $"hot-update-{HotUpdateLauncher.Platform}.json";

    /// <summary>Makes the revision only when every player gets it and can run it. Tells what it carries and where it
    /// belongs.</summary>
    /// <param name="installed">The folder that the players got, or the one in it that holds the game.</param>
    /// <param name="artifacts">Where revisions lie, those of each version in a folder of their own.</param>
    public static string Offer(string number, string notes, string installed, string code, string content, string artifacts)
    {
        if (Path.Combine(installed, "game") is var game && Directory.Exists(game))
            installed = game;
        var (launcher, baseline) = (Path.Combine(installed, "Pelwick.Launcher.dll"), Path.Combine(installed, "HotUpdate/baseline.json"));
        if (!File.Exists(launcher) || !File.Exists(baseline))
            throw new InvalidOperationException($"{installed} is not a folder that ./publish has made.");
        var (theirs, ours) = (AssemblyName.GetAssemblyName(launcher).Version!, typeof(HotUpdateLauncher).Assembly.GetName().Version!);
        if (theirs != ours)
            throw new InvalidOperationException($"{installed} has version {theirs.ToString(3)}, and the code {ours.ToString(3)}. Only players of the same version get a revision.");
        var folder = Path.Combine(artifacts, $"content-{HotUpdateLauncher.BaseVersion}");
        var shipped = ProfileJson.FromJson<HotUpdateLauncher.Baseline>(File.ReadAllText(baseline))!.revision;
        var latest = Math.Max(shipped, HotUpdateLauncher.ReadManifest(Path.Combine(folder, ManifestName))?.revision ?? 1);
        if (!int.TryParse(number, out var revision) || revision <= latest)
            throw new InvalidOperationException($"Players get only a revision with a number above {latest}, and this is {number}.");
        if (Rehearsal.FindMissing(code, content, installed) is { Count: > 0 } missing)
        {
            // What even the libraries of today lack is a mistake, and would spoil a new version too.
            var mistakes = Rehearsal.FindMissing(code, content, AppContext.BaseDirectory, RuntimeEnvironment.GetRuntimeDirectory());
            throw new InvalidOperationException(string.Join('\n', mistakes.Count > 0
                ? mistakes
                : [.. missing, $"The players of {installed} do not have this. Release a new version of the whole game."]));
        }
        return Make(folder, revision, notes, code, content, Path.Combine(installed, "content"));
    }

    /// <summary>Writes the files that belong on the release host, among them the manifest that offers them to everybody. Tells
    /// what the revision carries and where they belong.</summary>
    /// <param name="content">The whole content as it should be now.</param>
    /// <param name="installed">The content that came with the installed version.</param>
    public static string Make(string folder, int revision, string notes, string code, string content, string installed)
    {
        Directory.CreateDirectory(folder);
        var (catalog, assembly, bundle) = ($"catalog-{revision}.json", $"gameplay-{revision}.dll.bytes", $"content-{revision}.zip");
        var changed = Changed(content, installed).ToArray();
        File.Copy(code, Path.Combine(folder, assembly), overwrite: true);
        File.Delete(Path.Combine(folder, bundle));
        using (var packed = ZipFile.Open(Path.Combine(folder, bundle), ZipArchiveMode.Create))
        {
            foreach (var name in changed)
                packed.CreateEntryFromFile(Path.Combine(content, name), name);
        }
        File.WriteAllText(Path.Combine(folder, catalog), ProfileJson.ToJson(new HotUpdateLauncher.Catalog { bundle = bundle, files = changed }));

        var manifest = new HotUpdateLauncher.Manifest
        {
            schema = 1,
            baseVersion = HotUpdateLauncher.BaseVersion,
            platform = HotUpdateLauncher.Platform,
            revision = revision,
            notes = notes,
            catalog = catalog,
            assembly = assembly,
            files = [.. new[] { catalog, assembly, bundle }.Select(name => Describe(Path.Combine(folder, name)))],
        };
        if (manifest.files.MaxBy(file => file.size) is { size: > HotUpdateLauncher.LargestFile } large)
        {
            throw new InvalidOperationException($"{large.name} has {large.size / 1e6:0.0} MB, and players get no file above "
                + $"{HotUpdateLauncher.LargestFile / 1e6:0.0} MB. Save paintings smaller, or release a new version of the whole game.");
        }
        if (!HotUpdateLauncher.ValidManifest(manifest))
            throw new InvalidOperationException($"Revision {revision} breaks a rule for revisions.");
        // The manifest comes last: whoever reads it finds everything else.
        SafeFile.Write(Path.Combine(folder, ManifestName), ProfileJson.ToJson(manifest));
        return $"""
            {folder}: revision {revision} carries the code and {changed.Length} files of content, {manifest.files.Sum(file => file.size) / 1e6:0.0} MB.
            On the release host its files belong in {ReleaseHost.Folder}/{HotUpdateLauncher.HostFolder}, {ManifestName} last.
            """;
    }

    private static IEnumerable<string> Changed(string content, string installed)
        => from file in Directory.EnumerateFiles(content, "*", SearchOption.AllDirectories)
           let name = Path.GetRelativePath(content, file).Replace('\\', '/')
           where !name.StartsWith(ContentFolder.PaintedName, StringComparison.Ordinal) && name != "README.md"
           let old = new FileInfo(Path.Combine(installed, name))
           // Players look into the revision first: a drawing would hide the painting that they have.
           where Assets.ShownFor(file) == file
           where !old.Exists || Assets.ShownFor(old.FullName) != old.FullName || old.Length != new FileInfo(file).Length || !File.ReadAllBytes(old.FullName).AsSpan().SequenceEqual(File.ReadAllBytes(file))
           select name;

    private static HotUpdateLauncher.FileEntry Describe(string file)
    {
        using var content = File.OpenRead(file);
        return new() { name = Path.GetFileName(file), size = content.Length, sha256 = Convert.ToHexStringLower(SHA256.HashData(content)) };
    }
}
