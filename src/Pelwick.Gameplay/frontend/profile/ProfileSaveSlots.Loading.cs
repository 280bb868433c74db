namespace Pelwick.Gameplay;

public static partial class ProfileSaveSlots
{
    private const int OpeningAttempts = 3;
    private const int PauseBetweenAttempts = 15;
    private const int PauseBetweenLoads = 1000;

    private static readonly List<string> Unreadable = [];

    private static long nextLoad;

    /// <summary>Loads the container, unless it is loaded from this path already. While a file exists but cannot be opened,
    /// nothing is loaded and nothing will be saved: its slots are not known to be gone.</summary>
    public static void Ensure(string path)
    {
        if (current is not null && currentPath == path)
            return;
        if (currentPath == path && Environment.TickCount64 < nextLoad)
            return;

        current = null;
        currentPath = path;
        unsaved = false;
        Unreadable.Clear();
        string? main, backup, interrupted;
        try
        {
            main = Read(path);
            backup = Read(path + ".bak");
            interrupted = Read(path + ".tmp");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning("ProfileService 读档失败：" + error.Message);
            nextLoad = Environment.TickCount64 + PauseBetweenLoads;
            return;
        }

        var container = Understand(path, main);
        var previous = Understand(path + ".bak", backup);
        // A save that was cut off while it replaced a damaged file has left the only whole copy under its temporary name.
        container ??= previous ?? ParseContainer(interrupted);
        var legacy = LooksLikeLegacy(main) ? main : LooksLikeLegacy(backup) ? backup : null;
        var changed = false;
        if (container is null && legacy is not null)
            container = Import(path, legacy, out changed);
        current = container ?? new();
        changed |= Repair(current);
        if (changed)
            Save(path, ActiveProfile(path));
    }

    /// <summary>Reads the file anew. Progress that could not be saved is saved first, or kept when that fails again.</summary>
    public static void Reload(string path)
    {
        if (unsaved && current is not null && currentPath == path && !Save(path, null))
            return;
        Forget();
        Ensure(path);
    }

    /// <summary>Drops what is in memory, saved or not.</summary>
    internal static void Forget()
    {
        current = null;
        currentPath = null;
        unsaved = false;
        nextLoad = 0;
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

    /// <summary>Reads a container, and remembers the file when some or all of it will be missing in the next one.</summary>
    private static Container? Understand(string path, string? text)
    {
        var container = ParseContainer(text);
        var whole = container is null ? string.IsNullOrEmpty(text) || LooksLikeLegacy(text) : !container.slots!.Exists(IsUnusable);
        if (!whole)
            Unreadable.Add(path);
        return container;
    }

    private static bool IsUnusable(Slot? slot) => slot?.profile is null || !Valid(slot.index);

    private static bool HasKey(string text, string key) => text.Contains('"' + key + '"', StringComparison.Ordinal);

    private static Container? Import(string path, string legacy, out bool changed)
    {
        changed = false;
        Container? container = null;
        try
        {
            if (ProfileJson.FromJson<ProfileService.ProfileData>(legacy) is not { } profile)
                return null;
            ProfileService.NormalizeProfile(profile, migratingLegacy: true);
            var now = Now().Ticks;
            container = new() { activeSlotIndex = 0 };
            container.slots!.Add(new() { index = 0, createdUtcTicks = now, updatedUtcTicks = now, profile = profile });
            if (!Disk.Exists(path + ".legacy.json"))
                Disk.Write(path + ".legacy.json", legacy);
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
