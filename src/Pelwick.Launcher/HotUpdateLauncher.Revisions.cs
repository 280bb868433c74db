using System.Globalization;
using System.IO.Compression;
using System.Security.Cryptography;

namespace Pelwick.Launcher;

// Revisions of the content lie side by side in the data folder. One file names the revision to run, one the last that has
// worked, and a third stands there from a revision's start until its main menu does.
public sealed partial class HotUpdateLauncher
{
    public const string BaseVersion = ReleaseBuildInfo.Version;

    /// <summary>In bytes. Players refuse a revision with a larger one.</summary>
    public const long LargestFile = 64 << 20;

    private const int FewestFiles = 2;
    private const int MostFiles = 32;
    private const int LongestName = 180;

    /// <summary>Revisions for computers all bear this name; a phone would need others.</summary>
    public const string Platform = "StandaloneWindows64";

    internal static string Root => Path.Combine(DataFolder.Path, "hot-update", BaseVersion, Platform);

    internal static string Active => Path.Combine(Root, "active.json");

    internal static string Good => Path.Combine(Root, "last-good.json");

    internal static string Trial => Path.Combine(Root, "trial");

    /// <summary>What was installed: written by the build.</summary>
    public sealed class Baseline
    {
        public string? assembly;
        public string[]? metadata;
        public int revision;

        /// <summary>Runs what was installed, whatever has been published since.</summary>
        public bool builtinGameplay;
    }

    public sealed class Manifest
    {
        public int schema;
        public string? baseVersion;
        public string? platform;
        public int revision;
        public string? notes;
        public string? catalog;
        public string? assembly;
        public FileEntry[]? files;
    }

    public sealed class FileEntry
    {
        public string? name;
        public string? sha256;
        public long size;
    }

    /// <summary>The content that a revision brings, under the names that it has in the content folder, and the file in which it
    /// is packed. Everything else comes from what was installed.</summary>
    public sealed class Catalog
    {
        public string? bundle;
        public string[]? files;
    }

    /// <summary>A revision that is ready to run: its code as it was checked, and the folder with its content.</summary>
    internal sealed record Revision(int Number, byte[] Code, string Content);

    public static bool ValidManifest(Manifest? manifest)
    {
        if (manifest is not { schema: 1, baseVersion: BaseVersion, platform: Platform, revision: > 0, files: { Length: >= FewestFiles and <= MostFiles } files })
            return false;
        var names = new HashSet<string?>();
        return files.All(file => file is { name: { } name, sha256: { Length: 64 } sha256, size: > 0 and <= LargestFile }
                && IsPlainName(name) && names.Add(name) && sha256.All(char.IsAsciiHexDigit))
            && names.Contains(manifest.catalog) && manifest.catalog!.EndsWith(".json", StringComparison.Ordinal)
            && names.Contains(manifest.assembly) && manifest.assembly!.EndsWith(".dll.bytes", StringComparison.Ordinal);
    }

    internal static string RevisionDirectory(Manifest manifest)
        => Path.Combine(Root, "revision-" + manifest.revision.ToString(CultureInfo.InvariantCulture));

    /// <summary>A revision that never reached its main menu makes way for the one before it.</summary>
    internal static void RollBack()
    {
        if (!File.Exists(Trial))
            return;
        if (File.Exists(Good))
            SafeFile.Write(Active, File.ReadAllText(Good));
        else
            File.Delete(Active);
        File.Delete(Trial);
    }

    /// <summary>The revision to run, every file of it checked, or none for what was installed. It may read many megabytes.</summary>
    internal static Revision? Choose(int installed)
    {
        if (ReadManifest(Active) is not { } manifest)
            return null;
        if (!CachedFilesValid(manifest, out var code))
        {
            if (ReadManifest(Good) is not { } good || !CachedFilesValid(good, out code))
            {
                File.Delete(Active);
                return null;
            }
            manifest = good;
            SafeFile.Write(Active, ProfileJson.ToJson(manifest));
        }
        return manifest.revision > installed ? new(manifest.revision, code, Unpack(manifest)) : null;
    }

    /// <summary>From now on the revision counts as failed until <see cref="Confirm"/>.</summary>
    internal static void Try(Revision revision) => SafeFile.Write(Trial, revision.Number.ToString(CultureInfo.InvariantCulture));

    internal static void Confirm()
    {
        SafeFile.Write(Good, File.ReadAllText(Active));
        File.Delete(Trial);
    }

    public static Manifest? ReadManifest(string path)
    {
        try
        {
            return File.Exists(path) ? ParseManifest(File.ReadAllText(path)) : null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return null;
        }
    }

    /// <summary>The manifest in a text, or none where the text holds no valid one.</summary>
    internal static Manifest? ParseManifest(string? text)
        => ProfileJson.ReadOrNone<Manifest>(text) is { } manifest && ValidManifest(manifest) ? manifest : null;

    /// <param name="code">The revision's code, in the very bytes that were checked.</param>
    internal static bool CachedFilesValid(Manifest manifest, out byte[] code)
    {
        var directory = RevisionDirectory(manifest);
        var bytes = code = Read(Path.Combine(directory, manifest.assembly!));
        return manifest.files!.All(file => file.name == manifest.assembly
            ? IsIntact(new MemoryStream(bytes), file)
            : Verify(Path.Combine(directory, file.name!), file));
    }

    /// <summary>Whether the file has come whole and is what was published.</summary>
    public static bool Verify(string path, FileEntry file)
    {
        try
        {
            using var content = File.OpenRead(path);
            return IsIntact(content, file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    /// <summary>Unpacks the revision's content, unless it lies there already to the last byte, and paints its pictures. Gives its
    /// folder.</summary>
    /// <param name="report">Hears how much is ready, on any thread.</param>
    internal static string Unpack(Manifest manifest, Action<DownloadProgress>? report = null)
    {
        var directory = RevisionDirectory(manifest);
        var catalog = ProfileJson.FromJson<Catalog>(File.ReadAllText(Path.Combine(directory, manifest.catalog!)));
        if (catalog is not { bundle: { } bundle, files: { } names } || !IsPlainName(bundle))
            throw new InvalidDataException($"{manifest.catalog} names no content.");

        var folder = Path.Combine(directory, "content");
        using var packed = ZipFile.OpenRead(Path.Combine(directory, bundle));
        var files = names.ToDictionary(name => Path.GetFullPath(name, folder), name => Read(packed, name));
        if (files.Keys.FirstOrDefault(path => !path.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)) is { } outside)
            throw new InvalidDataException($"{manifest.catalog} reaches for {outside}.");
        var progress = new DownloadProgress(0, files.Values.Sum(bytes => bytes.LongLength));
        if (!HoldsJust(folder, files))
        {
            if (Directory.Exists(folder))
                Directory.Delete(folder, recursive: true);
            Directory.CreateDirectory(folder);
            foreach (var (path, bytes) in files)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(path)!);
                File.WriteAllBytes(path, bytes);
                if (!path.EndsWith(".svg", StringComparison.Ordinal))
                    Count(path);
            }
        }
        // Now, since later the disk may be full in the middle of a page.
        VectorArt.PaintAll(folder, Count);
        return folder;

        void Count(string path)
        {
            lock (files)
                report?.Invoke(progress = progress with { Done = progress.Done + files[path].Length });
        }
    }

    private static byte[] Read(ZipArchive packed, string name)
    {
        using var content = (packed.GetEntry(name) ?? throw new InvalidDataException($"The bundle lacks {name}.")).Open();
        using var bytes = new MemoryStream();
        content.CopyTo(bytes);
        return bytes.ToArray();
    }

    private static bool HoldsJust(string folder, Dictionary<string, byte[]> files)
    {
        if (!Directory.Exists(folder))
            return false;
        var painted = Path.Combine(folder, ContentFolder.PaintedName);
        return Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories)
                .Where(file => !file.StartsWith(painted, StringComparison.Ordinal)).ToHashSet().SetEquals(files.Keys)
            && files.All(file => File.ReadAllBytes(file.Key).AsSpan().SequenceEqual(file.Value));
    }

    /// <summary>A name without any way to another folder.</summary>
    private static bool IsPlainName(string name)
        => name.Length is > 0 and <= LongestName && name[0] != '.' && !name.Contains("..")
            && name.All(letter => char.IsLetterOrDigit(letter) || letter is '-' or '_' or '.');

    private static bool IsIntact(Stream content, FileEntry file)
        => content.Length == file.size && Convert.ToHexString(SHA256.HashData(content)).Equals(file.sha256, StringComparison.OrdinalIgnoreCase);

    private static byte[] Read(string path)
    {
        try
        {
            return File.ReadAllBytes(path);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return [];
        }
    }
}
