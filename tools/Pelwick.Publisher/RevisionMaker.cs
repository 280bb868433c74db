using System.IO.Compression;
using System.Security.Cryptography;
using Pelwick.Launcher;

namespace Pelwick.Publisher;

/// <summary>Makes a revision for players of an installed version: the game's code, and the content that differs from what
/// they have.</summary>
public static class RevisionMaker
{
    /// <summary>Writes the files that belong on the release host, among them the manifest that offers them to everybody.</summary>
    /// <param name="content">The whole content as it should be now.</param>
    /// <param name="installed">The content that came with the installed version.</param>
    public static void Make(string folder, int revision, string notes, string code, string content, string installed)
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
        if (!HotUpdateLauncher.ValidManifest(manifest))
            throw new InvalidOperationException($"Revision {revision} breaks a rule for revisions; is a file too large?");
        // The manifest comes last: whoever reads it finds everything else.
        SafeFile.Write(Path.Combine(folder, $"hot-update-{HotUpdateLauncher.Platform}.json"), ProfileJson.ToJson(manifest));
    }

    private static IEnumerable<string> Changed(string content, string installed)
        => from file in Directory.EnumerateFiles(content, "*", SearchOption.AllDirectories)
           let name = Path.GetRelativePath(content, file).Replace('\\', '/')
           where !name.StartsWith(ContentFolder.PaintedName, StringComparison.Ordinal) && name != "README.md"
           let old = new FileInfo(Path.Combine(installed, name))
           where !old.Exists || old.Length != new FileInfo(file).Length || !File.ReadAllBytes(old.FullName).AsSpan().SequenceEqual(File.ReadAllBytes(file))
           select name;

    private static HotUpdateLauncher.FileEntry Describe(string file)
    {
        using var content = File.OpenRead(file);
        return new() { name = Path.GetFileName(file), size = content.Length, sha256 = Convert.ToHexStringLower(SHA256.HashData(content)) };
    }
}
