namespace Pelwick.Tests;

/// <summary>An empty folder for the save file, and a disk on which any step can fail or be the last one.</summary>
public sealed class ProfileFolder : ProfileDisk, IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("pelwick-profile-").FullName;

    public ProfileFolder()
    {
        ProfileSaveSlots.Disk = this;
        ProfileService.OverridePath = SavePath;
        Restart();
    }

    public string SavePath => Path.Combine(folder, "profile.json");

    public string Text => File.ReadAllText(SavePath);

    public int Steps { get; private set; }

    /// <summary>The writing step that fails, counted from 1; 0 for none.</summary>
    public int FailingStep { get; set; }

    /// <summary>The writing step at which the process ends, halfway through it.</summary>
    public int LastStep { get; set; }

    public bool Locked { get; set; }

    /// <summary>Forgets everything in memory, as a new process does.</summary>
    public void Restart()
    {
        Steps = FailingStep = LastStep = 0;
        // What could not be saved belongs to the process that ended.
        ProfileSaveSlots.Forget();
        ProfileService.Load();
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
        => Step(() => base.Write(path, text), () => File.WriteAllText(path, text[..(text.Length / 2)]));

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
        Directory.Delete(folder, recursive: true);
    }

    private void Step(Action whole, Action half)
    {
        Steps++;
        if (LastStep > 0 && Steps > LastStep)
            throw new ProcessEnded();
        if (Steps == LastStep)
        {
            half();
            throw new ProcessEnded();
        }
        if (Steps == FailingStep)
        {
            half();
            throw new IOException("disk full");
        }
        whole();
    }

    public sealed class ProcessEnded : Exception;
}
