using System.Security.Cryptography;
using System.Text;

namespace Pelwick.Gameplay;

public static partial class ProfileSaveSlots
{
    private const int OpeningAttempts = 3;
    private const int PauseBetweenAttempts = 15;
    private const int PauseBetweenLoads = 1;

    /// <summary>Files that the next save must not cost the player, each with the name under which a copy stays.</summary>
    private static readonly Dictionary<string, string> unreadable = [];

    private static float nextLoad;

    /// <summary>Loads the container, unless it is loaded from this path already. While a file exists but cannot be opened,
    /// nothing is loaded and nothing will be saved: its slots are not known to be gone.</summary>
    public static void Ensure(string path)
    {
        if (currentPath != path || (current is null && Clock.RealTime >= nextLoad))
            Load(path, known: null);
    }

    /// <summary>Reads the file anew. Progress that could not be saved is saved first, or kept when that fails again.</summary>
    public static void Reload(string path)
    {
        var known = currentPath == path ? current : null;
        if (known is null || !unsaved || Save(path, null))
            Load(path, lost is null ? known : null);
    }

    /// <summary>Drops what is in memory, saved or not.</summary>
    internal static void Forget()
    {
        current = null;
        currentPath = null;
        unsaved = false;
        nextLoad = 0;
        unreadable.Clear();
        lost = null;
        Report(null);
    }

    /// <summary>What is known already contains all that was saved, so a file that is locked, damaged or gone meanwhile takes
    /// nothing of it away.</summary>
    private static void Load(string path, Container? known)
    {
        Forget();
        currentPath = path;
        var changed = false;
        try
        {
            var main = Read(path);
            current = Understand(path, main) ?? known ?? Rescue(path, main, ref changed) ?? new();
            changed |= Repair(current);
            if (unreadable.Count > 0)
                lost = DescribeLoss(path, string.IsNullOrEmpty(main) ? Read(path + ".bak") : main, current.slots!.Count);
            if (lost is not null)
                Log.Warning("ProfileService 读档失败：" + lost);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning("ProfileService 读档失败：" + error.Message);
            Report(Describe("读取", path, error));
            current = known;
            nextLoad = Clock.RealTime + PauseBetweenLoads;
            return;
        }
        Report(null);
        if (changed)
            Save(path, ActiveProfile(path));
    }

    /// <summary>The text of a file, or null when there is none. A file that stays locked is an error.</summary>
    public static string? Read(string path)
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                return Disk.Exists(path) ? Disk.Read(path) : null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException && attempt < OpeningAttempts)
            {
                Thread.Sleep(PauseBetweenAttempts);
            }
        }
    }

    public static Container? ParseContainer(string? text)
    {
        if (string.IsNullOrEmpty(text) || !HasKey(text, "schemaVersion"))
            return null;
        try
        {
            return ProfileJson.FromJson<Container>(text) is { schemaVersion: SchemaVersion, slots: not null } container ? container : null;
        }
        catch (Exception error)
        {
            Log.Warning("ProfileService 读档失败：" + error.Message);
            return null;
        }
    }

    /// <summary>Whether the text is a save file from before there were slots: one bare profile.</summary>
    public static bool LooksLikeLegacy(string? text)
        => !string.IsNullOrEmpty(text) && !HasKey(text, "schemaVersion") && (HasKey(text, "generals") || HasKey(text, "nickname"));

    /// <summary>Reads a container, and remembers the file unless every letter of it will be in the next one.</summary>
    private static Container? Understand(string path, string? text)
    {
        var container = ParseContainer(text);
        var complete = container is null ? string.IsNullOrEmpty(text) : !container.slots!.Exists(IsUnusable) && ProfileJson.ToJson(container) == text;
        if (!complete)
            unreadable[path] = $"{path}.unreadable-{Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(text!)))[..16]}";
        return container;
    }

    /// <summary>What there is when the main file is not whole, the newest first: a save that was cut off while it took the
    /// file's place, the good slots of the main file with the others from the save before it, or a profile from before there
    /// were slots.</summary>
    private static Container? Rescue(string path, string? main, ref bool changed)
    {
        var interrupted = ParseContainer(Read(path + ".tmp"));
        var backup = Read(path + ".bak");
        var previous = Understand(path + ".bak", backup);
        return interrupted ?? Join(GoodSlots(main), previous ?? GoodSlots(backup)) ?? Import(path, path, main, ref changed) ?? Import(path, path + ".bak", backup, ref changed);
    }

    private static Container? Join(Container? newer, Container? older)
    {
        if (newer is null || older is null)
            return newer ?? older;
        newer.slots!.AddRange(older.slots!.Where(slot => !newer.slots.Exists(good => good.index == slot?.index)));
        return newer;
    }

    /// <summary>The slots of a container in which some value is damaged, without those that hold one.</summary>
    private static Container? GoodSlots(string? text)
    {
        if (Members(text) is not { } members || members.GetValueOrDefault("schemaVersion") is not (long)SchemaVersion
            || members.GetValueOrDefault("slots") is not List<object?> slots)
            return null;
        return new()
        {
            activeSlotIndex = members.GetValueOrDefault("activeSlotIndex") is long active and >= 0 and < ProfileService.MaxSlots ? (int)active : -1,
            slots = [.. slots.Select(GoodSlot).OfType<Slot>()],
        };
    }

    private static Dictionary<string, object?>? Members(string? text)
    {
        try
        {
            return string.IsNullOrEmpty(text) ? null : new ProfileJson.Reader(text).ReadDocument() as Dictionary<string, object?>;
        }
        catch (FormatException)
        {
            return null;
        }
    }

    private static Slot? GoodSlot(object? slot)
    {
        try
        {
            return (Slot?)ProfileJson.ConvertValue(slot, typeof(Slot)) is { } good && !IsUnusable(good) ? good : null;
        }
        catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException)
        {
            return null;
        }
    }

    /// <summary>Why the player misses slots that the file holds, and where a copy stays. A file without slots has nothing to
    /// lose.</summary>
    private static string? DescribeLoss(string path, string? text, int found)
    {
        var members = Members(text);
        var isMissed = found > 0
            ? members?.GetValueOrDefault("slots") is List<object?> slots && slots.Count > found
            : !string.IsNullOrEmpty(text) && members?.Values.Any(value => value is ICollection { Count: > 0 }) != false;
        if (!isMissed)
            return null;
        var isNewer = members?.GetValueOrDefault("schemaVersion") is > (long)SchemaVersion;
        return $"{(found > 0 ? "有" : "")}存档无法读取（{(isNewer ? "来自新版游戏" : "文件已损坏")}），原文件会保留在：{Path.GetDirectoryName(path)}";
    }

    private static bool IsUnusable(Slot? slot) => slot?.profile is null || !Valid(slot.index);

    private static bool HasKey(string text, string key) => text.Contains('"' + key + '"', StringComparison.Ordinal);

    private static Container? Import(string path, string source, string? text, ref bool changed)
    {
        if (!LooksLikeLegacy(text))
            return null;
        Container? container = null;
        try
        {
            if (ProfileJson.FromJson<ProfileService.ProfileData>(text!) is not { } profile)
                return null;
            ProfileService.NormalizeProfile(profile, migratingLegacy: true);
            container = new() { activeSlotIndex = 0 };
            container.slots!.Add(new() { index = 0, createdUtcTicks = Now().Ticks, profile = profile });
            if (!Disk.Exists(path + ".legacy.json"))
            {
                Disk.Write(path + ".legacy.json", text!);
                unreadable.Remove(source);
            }
            changed = true;
        }
        catch (Exception error)
        {
            Log.Warning("ProfileService 旧档导入失败：" + error.Message);
        }
        return container;
    }

    private static bool Repair(Container container)
    {
        var changed = false;
        container.slots!.RemoveAll(IsUnusable);
        for (var i = container.slots.Count - 1; i >= 0; i--)
            changed |= ProfileService.NormalizeProfile(container.slots[i].profile!, migratingLegacy: false);
        if (!container.slots.Exists(slot => slot.index == container.activeSlotIndex))
            container.activeSlotIndex = -1;
        return changed;
    }
}
