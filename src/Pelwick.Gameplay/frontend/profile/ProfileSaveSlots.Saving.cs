namespace Pelwick.Gameplay;

public static partial class ProfileSaveSlots
{
    /// <summary>How many letters a new profile takes, which is more than one battle adds to an old one.</summary>
    private const int Growth = 8192;

    public static event Action? TroubleChanged;

    /// <summary>Tells the player why progress cannot be read or kept, and where; null when it can.</summary>
    public static string? Trouble { get; private set; }

    /// <summary>Writes the whole container, the given profile in the active slot. False when it did not reach the disk;
    /// the next save tries again.</summary>
    public static bool Save(string path, ProfileService.ProfileData? profile)
    {
        Ensure(path);
        if (current is null)
            return false;
        var slot = Find(current.activeSlotIndex);
        var lastSaved = slot?.updatedUtcTicks ?? 0;
        if (slot is not null)
        {
            slot.profile = profile ?? slot.profile;
            slot.updatedUtcTicks = Now().Ticks;
        }

        unsaved = true;
        string? trouble = null;
        var written = path + ".tmp";
        try
        {
            CreateFolder(path);
            PutAsideUnreadable();
            FinishInterrupted(written, path);
            Disk.Write(written, ProfileJson.ToJson(current));
            PutInPlace(written, path);
            unsaved = false;
        }
        catch (Exception error)
        {
            Log.Warning("ProfileService 存档失败：" + error.Message);
            if (slot is not null)
                slot.updatedUtcTicks = lastSaved;
            trouble = Describe("写入", path, error);
            // Or the written text may be the only whole copy.
            if (IsWhole(path))
                Drop(written);
        }
        Report(trouble);
        return !unsaved;
    }

    /// <summary>Tries once more to save what could not be saved. False when that fails again.</summary>
    public static bool SavePending() => !unsaved || Save(currentPath!, null);

    /// <summary>Looks whether a save would reach the disk, before the player has any progress to lose. A small file may still
    /// fit where none does.</summary>
    public static void Check(string path)
    {
        Ensure(path);
        if (unsaved || current is null)
            return;
        var trial = path + ".try";
        try
        {
            CreateFolder(path);
            Disk.Write(trial, ProfileJson.ToJson(current) + new string(' ', Growth));
            Report(null);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Report(Describe("写入", path, error));
        }
        Drop(trial);
    }

    private static void Report(string? trouble)
    {
        trouble ??= lost;
        if (trouble == Trouble)
            return;
        Trouble = trouble;
        TroubleChanged?.Invoke();
    }

    private static string Describe(string failing, string path, Exception error) => $"存档无法{failing}，新的进度会丢失：{path}{Reason(error)}";

    private static string Reason(Exception error) => error.HResult switch
    {
        28 or unchecked((int)0x80070070) => "（磁盘已满）",
        30 or unchecked((int)0x80070013) => "（磁盘只读）",
        _ when error is UnauthorizedAccessException => "（没有权限）",
        _ => "",
    };

    private static void CreateFolder(string path)
    {
        if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
            Disk.CreateFolder(folder);
    }

    private static void PutInPlace(string written, string path)
    {
        if (!Disk.Exists(path))
        {
            Disk.Move(written, path);
            return;
        }
        try
        {
            Disk.Replace(written, path, path + ".bak");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or PlatformNotSupportedException)
        {
            // A replace that failed halfway may have moved the old file to its backup name already.
            if (!Disk.Exists(path))
            {
                Disk.Move(written, path);
                return;
            }
            Disk.Copy(path, path + ".bak");
            Disk.Copy(written, path);
            Disk.Delete(written);
        }
    }

    /// <summary>A file that this version cannot understand may be all a player has: two saves would overwrite it and its
    /// backup, so a copy is kept for ever.</summary>
    private static void PutAsideUnreadable()
    {
        foreach (var (path, copy) in unreadable)
        {
            if (Disk.Exists(path) && !(Disk.Exists(copy) && Disk.Read(copy) == Disk.Read(path)))
                Disk.Copy(path, copy);
        }
        unreadable.Clear();
    }

    /// <summary>What an earlier save has left may be the only whole copy. It takes its place before anything is written
    /// over it.</summary>
    private static void FinishInterrupted(string written, string path)
    {
        if (Disk.Exists(written) && !IsWhole(path) && IsWhole(written))
            PutInPlace(written, path);
    }

    private static void Drop(string file)
    {
        try
        {
            if (Disk.Exists(file))
                Disk.Delete(file);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // It stays until it is written over.
        }
    }

    private static bool IsWhole(string path)
    {
        try
        {
            return ParseContainer(Read(path)) is not null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }
}
