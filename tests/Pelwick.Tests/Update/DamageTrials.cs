/*
 * Runs the real program on a virtual screen against a cache of revisions that is damaged anew in
 * each of 240 rounds. A round publishes a revision, does one of four kinds of damage, works out
 * from the files left which revision must start, and then expects the program to start with it and
 * to stage a newer one. The cache lives on a small disk mounted over the data folder, which this
 * process and the program share, so Expected and TidyUp see what the program has written.
 */
using System.Diagnostics;
using Pelwick.Launcher;

namespace Pelwick.Tests.Update;

/// <summary>Hurts the cache of revisions in every way that a player's computer knows, again and again: ./test -class '*DamageTrials'
/// -explicit only. It takes a quarter of an hour, and the rights to mount a small disk.</summary>
public sealed class DamageTrials : ProgramTest
{
    private const int Trials = 240;

    private readonly ReleaseServer server = new() { Delay = TimeSpan.FromMilliseconds(15) };
    /// <summary>
    /// The fixed seed repeats the same sequence of choices in each run; the timing of the processes
    /// can still differ.
    /// </summary>
    private readonly Random chance = new(7);

    /// <summary>
    /// A disk of its own, 48 MB in size, lets FillDisk use up the space without filling the
    /// computer's.
    /// </summary>
    public DamageTrials() => Process.Start("mount", ["-t", "tmpfs", "-o", "size=48m", "none", DataFolder.Path]).WaitForExit();

    public override void Dispose()
    {
        base.Dispose();
        Process.Start("umount", [DataFolder.Path]).WaitForExit();
        server.Dispose();
    }

    [Fact(Explicit = true)]
    public void TheGameStartsAndCanBeRenewedAfterAnyDamage()
    {
        (string Name, Action Do)[] damages =
        [
            ("a file of the cache was changed, cut short or deleted", HurtFile),
            ("killed while downloading or staging", () => Interrupt(accepts: true, TimeSpan.FromMilliseconds(chance.Next(1200)))),
            ("killed while starting or confirming", () => Interrupt(accepts: false, TimeSpan.FromMilliseconds(chance.Next(2500)))),
            ("the disk was full", FillDisk),
        ];
        var results = new Dictionary<(string, string), int>();
        Screen.Data = DataFolder.Path;
        Screen.Releases = server.Address;
        Preferences.SetString("LastAnnouncementVersion", ReleaseBuildInfo.Version);
        Preferences.Save();
        Renew(2);
        for (var trial = 0; trial < Trials; trial++)
        {
            TidyUp();
            // Revision numbers only grow: round 0 offers 3 and then 4, round 1 offers 5 and then
            // 6.
            Publish(trial * 2 + 3);
            var (name, damage) = damages[trial % damages.Length];
            damage();

            // Has to be worked out before the next start, which may change these files.
            var (revision, kind) = Expected();
            Publish(trial * 2 + 4);
            Start();
            Await($"HOT_UPDATE_READY: content {revision}");
            Accept();
            Await($"HOT_BACKGROUND_UPDATE_STAGED: {trial * 2 + 4}");
            End();
            results[(name, kind)] = results.GetValueOrDefault((name, kind)) + 1;
        }
        foreach (var ((name, kind), count) in results.OrderBy(result => result.Key))
            Console.WriteLine($"{name}, then {kind}: {count}");
    }

    private void Publish(int revision)
        => server.Publish(revision, $"{revision}", Installation.Code, ("Pieces/petal.svg", Installation.Picture(revision)));

    private void Renew(int revision)
    {
        Publish(revision);
        Start();
        Await("HOT_UPDATE_READY");
        Accept();
        Await($"HOT_BACKGROUND_UPDATE_STAGED: {revision}");
        End();
    }

    /// <summary>What the next start should choose, from the files as they lie there now.</summary>
    private static (int Revision, string Kind) Expected()
    {
        var (active, good) = (HotUpdateLauncher.ReadManifest(HotUpdateLauncher.Active), HotUpdateLauncher.ReadManifest(HotUpdateLauncher.Good));
        // While the Trial file exists, Good takes the place of Active: with 5 in Active and 4 in
        // Good, 4 is expected if its files are valid, otherwise 1.
        if (File.Exists(HotUpdateLauncher.Trial))
            active = good;
        // No manifest here means the installed content, without a further look at Good.
        if (active is null)
            return (1, "what was installed");
        if (HotUpdateLauncher.CachedFilesValid(active, out _))
            return (active.revision, "the revision chosen last");
        return good is not null && HotUpdateLauncher.CachedFilesValid(good, out _) ? (good.revision, "the last good revision") : (1, "what was installed");
    }

    /// <summary>Leaves only what counts.</summary>
    private static void TidyUp()
    {
        // OfType drops a manifest that is null. Directories that neither manifest names are
        // deleted, so HurtFile does not spend its damage on files without effect.
        var used = new[] { HotUpdateLauncher.Active, HotUpdateLauncher.Good }.Select(HotUpdateLauncher.ReadManifest).OfType<HotUpdateLauncher.Manifest>()
            .Select(HotUpdateLauncher.RevisionDirectory).ToHashSet();
        foreach (var old in Directory.GetDirectories(HotUpdateLauncher.Root).Where(directory => !used.Contains(directory)))
            Directory.Delete(old, recursive: true);
    }

    private void HurtFile()
    {
        var files = Directory.GetFiles(HotUpdateLauncher.Root, "*", SearchOption.AllDirectories);
        var file = files[chance.Next(files.Length)];
        var bytes = File.ReadAllBytes(file);
        switch (chance.Next(3))
        {
            case 0:
                bytes[chance.Next(bytes.Length)] ^= (byte)(1 << chance.Next(8));
                File.WriteAllBytes(file, bytes);
                break;
            case 1:
                File.WriteAllBytes(file, bytes[..chance.Next(bytes.Length)]);
                break;
            default:
                File.Delete(file);
                break;
        }
    }

    private void Interrupt(bool accepts, TimeSpan after)
    {
        Start();
        if (accepts)
            Accept();
        Thread.Sleep(after);
        End();
    }

    /// <summary>Little or nothing can be written any more.</summary>
    private void FillDisk()
    {
        var filling = Path.Combine(DataFolder.Path, "filling");
        using (var file = File.Create(filling))
        {
            var free = new DriveInfo(DataFolder.Path).AvailableFreeSpace;
            // Leaves between 0 and 2,449,408 bytes free (4096 * 2 * 299); draws of 1 and 100, for
            // example, leave 409,600. Math.Min keeps the array's length from going below zero.
            file.Write(new byte[free - Math.Min(free, 4096 * chance.Next(3) * chance.Next(300))]);
        }
        Interrupt(accepts: true, TimeSpan.FromMilliseconds(chance.Next(1500)));
        // Room is needed again, since the round goes on to stage another revision.
        File.Delete(filling);
    }

    private void Accept()
    {
        AwaitPage("MainMenu");
        // The program runs in another process, so its offer is known by the orange colour at the
        // point to be clicked.
        See("the offer", 1380, 600, color => color is { Red: > 200, Green: > 60 and < 170, Blue: < 90 });
        Click(1380, 600);
    }
}
