namespace Pelwick.Gameplay;

public static partial class ProfileSaveSlots
{
    /// <summary>Writes the whole container, the given profile in the active slot. False when it did not reach the disk;
    /// the next save tries again.</summary>
    public static bool Save(string path, ProfileService.ProfileData? profile)
    {
        Ensure(path);
        if (current is null)
            return false;
        if (Find(current.activeSlotIndex) is { } slot)
        {
            slot.profile = profile ?? slot.profile;
            slot.updatedUtcTicks = Now().Ticks;
        }

        unsaved = true;
        var written = path + ".tmp";
        try
        {
            if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
                Disk.CreateFolder(folder);
            PutAsideUnreadable();
            FinishInterrupted(written, path);
            Disk.Write(written, ProfileJson.ToJson(current));
            PutInPlace(written, path);
            unsaved = false;
            return true;
        }
        catch (Exception error)
        {
            Log.Warning("ProfileService 存档失败：" + error.Message);
            DropIfSuperfluous(written, path);
            return false;
        }
    }

    /// <summary>Tries once more to save what could not be saved; the last chance is the end of the program.</summary>
    public static void SavePending()
    {
        if (unsaved && currentPath is { } path)
            Save(path, null);
    }

    /// <summary>Tells the player why progress cannot be read or kept, and where; null when it can.</summary>
    public static string? Trouble(string path)
    {
        var failing = "读取";
        try
        {
            Read(path);
            failing = "写入";
            if (Path.GetDirectoryName(path) is { Length: > 0 } folder)
                Disk.CreateFolder(folder);
            Disk.Write(path + ".try", "存档");
            Disk.Delete(path + ".try");
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            return $"存档无法{failing}，新的进度会丢失：{path}{Reason(error)}";
        }
    }

    private static string Reason(Exception error) => error.HResult switch
    {
        28 or unchecked((int)0x80070070) => "（磁盘已满）",
        30 or unchecked((int)0x80070013) => "（磁盘只读）",
        _ when error is UnauthorizedAccessException => "（没有权限）",
        _ => "",
    };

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

    /// <summary>After a failed save the written text may be the only whole copy; it goes when the main file is one.</summary>
    private static void DropIfSuperfluous(string written, string path)
    {
        try
        {
            if (Disk.Exists(written) && IsWhole(path))
                Disk.Delete(written);
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // It stays until the next save writes over it.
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
