namespace Pelwick.Tests;

/// <summary>An empty folder for the save file, and a disk on which any step can fail or be the last one.</summary>
public sealed class ProfileFolder : ProfileDisk, IDisposable
{
    /// <summary>In memory, where the system has room for files there: every save waits until it has reached the disk.</summary>
    private readonly string folder = Directory.CreateDirectory(Path.Combine(
        Directory.Exists("/dev/shm") ? "/dev/shm" : Path.GetTempPath(), $"pelwick-profile-{Guid.NewGuid():N}")).FullName;

    public ProfileFolder()
    {
        ProfileSaveSlots.Disk = this;
        ProfileService.OverridePath = SavePath;
        Restart();
    }

    public string SavePath => Path.Combine(folder, "profile.json");

    public string Text => File.ReadAllText(SavePath);

    /// <summary>Asked before every writing step.</summary>
    public Func<Trouble>? Next { get; set; }

    public bool Locked { get; set; }

    /// <summary>How long a text still fits.</summary>
    public int Room { get; set; } = int.MaxValue;

    /// <summary>Forgets everything in memory, as a new process does.</summary>
    public void Restart()
    {
        Next = null;
        // What could not be saved belongs to the process that ended.
        ProfileSaveSlots.Forget();
        ProfileService.Load();
        ForgetChoices();
    }

    /// <summary>A folder without files, and a process that has just begun.</summary>
    public void Clear()
    {
        foreach (var file in Directory.GetFiles(folder))
            File.Delete(file);
        Restart();
    }

    /// <summary>Does something during which the process may end.</summary>
    public void Survive(Action action)
    {
        try
        {
            action();
        }
        catch (ProcessEnded)
        {
        }
    }

    public IEnumerable<string> AllTexts() => Directory.GetFiles(folder).Select(File.ReadAllText);

    public override string Read(string path) => Locked ? throw new IOException("locked") : base.Read(path);

    public override void Write(string path, string text)
    {
        const int Full = 28;
        Step(() => base.Write(path, text[..Math.Min(Room, text.Length)]), () => File.WriteAllText(path, text[..(text.Length / 2)]));
        if (text.Length > Room)
            throw new IOException("disk full", Full);
    }

    public override void Move(string from, string to) => Step(() => base.Move(from, to), () => { });

    public override void Replace(string from, string to, string backup)
        => Step(() => base.Replace(from, to, backup), () => File.Move(to, backup, overwrite: true));

    public override void Copy(string from, string to)
        => Step(() => base.Copy(from, to), () => File.WriteAllText(to, File.ReadAllText(from)[..10]));

    public override void Delete(string path) => Step(() => base.Delete(path), () => { });

    public void Dispose()
    {
        ProfileSaveSlots.Disk = new();
        ProfileSaveSlots.Now = () => DateTime.UtcNow;
        ProfileService.OverridePath = null;
        ProfileSaveSlots.Forget();
        ForgetChoices();
        Directory.Delete(folder, recursive: true);
    }

    /// <summary>The next match is not chosen, the friend room is empty, and chance is the same in every test.</summary>
    private static void ForgetChoices()
    {
        GameSession.SelectedMode = GameMode.Duel;
        GameSession.SelectedGeneral = GeneralId.Tarnovel;
        GameSession.SelectedLocalSeat = 1;
        GameSession.SelectedPlayerCount = 4;
        GameSession.HasGeneralSelection = GameSession.IsStoryBattle = false;
        GameSession.ResetEntry();
        GameSession.ForgetPreparations();
        FriendRoomState.BotPool.Clear();
        FriendRoomState.Seats.Clear();
        FriendRoomState.SetCount(4);
        FriendRoomState.PlayMode = RoomPlayMode.Identity;
        Chance.Seed(1);
    }

    private void Step(Action whole, Action half)
    {
        var trouble = Next?.Invoke() ?? Trouble.None;
        if (trouble == Trouble.None)
        {
            whole();
            return;
        }
        if (trouble != Trouble.Refused)
            half();
        if (trouble != Trouble.ProcessEnds)
            throw trouble == Trouble.Refused ? new UnauthorizedAccessException() : new IOException("disk full");
        Next = () => throw new ProcessEnded();
        throw new ProcessEnded();
    }

    public enum Trouble
    {
        None,
        Refused,
        FailsHalfway,
        ProcessEnds,
    }

    public sealed class ProcessEnded : Exception;
}
