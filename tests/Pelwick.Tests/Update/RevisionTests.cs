/*
 * Checks which revision HotUpdateLauncher runs and which manifests it accepts. Installation lays
 * out a game with stored revisions, and its Start goes either up to the main menu or stops short
 * of it, as if the program had been killed. The files Active, Trial and Good carry the state from
 * one start to the next: a revision is noted as on trial, becomes the last good one when the menu
 * stands, and is given up if the note is still there at the next start. The manifest tests change
 * one valid manifest at a time.
 */
using Pelwick.Launcher;

namespace Pelwick.Tests.Update;

public sealed class RevisionTests : IDisposable
{
    private readonly Installation game = new();

    public void Dispose() => game.Dispose();

    [Fact]
    public void ARevisionIsOnTrialUntilItsMainMenuStands()
    {
        game.Store(7, HotUpdateLauncher.Active);

        Assert.True(game.Start(untilMenu: false));
        // The note holds the number of the revision and is written before the menu stands, so it
        // outlives a crash.
        Assert.Equal("7", File.ReadAllText(HotUpdateLauncher.Trial));
        // Killed before the menu.
        Assert.True(game.Start());
        // The note left behind condemns revision 7, and without a last good revision the installed
        // game runs, which counts as 1.
        Assert.Equal(1, HotUpdateLauncher.CurrentRevision);
        Assert.False(File.Exists(HotUpdateLauncher.Active) || File.Exists(HotUpdateLauncher.Trial));

        // The same interruption again, now with revision 6 to fall back on.
        game.Store(6, HotUpdateLauncher.Good);
        game.Store(7, HotUpdateLauncher.Active);
        Assert.True(game.Start(untilMenu: false));
        Assert.True(game.Start());
        Assert.Equal(6, HotUpdateLauncher.CurrentRevision);
        // The stored petal is as wide as its revision's number, so the width tells whose content
        // is in use.
        Assert.Equal(6, Assets.Load<Picture>("Pieces/petal")!.Width);

        game.Store(7, HotUpdateLauncher.Active);
        Assert.True(game.Start());
        Assert.Equal(7, HotUpdateLauncher.CurrentRevision);
        // Reaching the menu makes the active revision the last good one and removes the note.
        Assert.Equal(File.ReadAllText(HotUpdateLauncher.Active), File.ReadAllText(HotUpdateLauncher.Good));
        Assert.False(File.Exists(HotUpdateLauncher.Trial));
    }

    [Fact]
    public void RevisionsRunOnlyWhereThereIsAReleaseHost()
    {
        game.Store(7, HotUpdateLauncher.Active);
        var host = ReleaseHost.Address;

        // The address is static, so it is kept above and put back for the second half.
        ReleaseHost.Address = null;
        Assert.True(game.Start());
        Assert.Equal(1, HotUpdateLauncher.CurrentRevision);

        // The start without a host has left revision 7 stored, and it runs as soon as the address
        // is back.
        ReleaseHost.Address = host;
        Assert.True(game.Start());
        Assert.Equal(7, HotUpdateLauncher.CurrentRevision);
    }

    /// <summary>
    /// An unreadable active.json leads to the installed game, not to the last good revision. Damage
    /// to the code, archive or catalog of 7 leads to 6. Damage to last-good.json or to the unpacked
    /// content still lets 7 run.
    /// </summary>
    [Theory]
    [InlineData("active.json", false, 1)]
    [InlineData("active.json", true, 1)]
    [InlineData("last-good.json", true, 7)]
    [InlineData("revision-7/gameplay-7.dll.bytes", false, 6)]
    [InlineData("revision-7/gameplay-7.dll.bytes", true, 6)]
    [InlineData("revision-7/content-7.zip", false, 6)]
    [InlineData("revision-7/catalog-7.json", true, 6)]
    [InlineData("revision-7/content/Pieces/petal.svg", false, 7)]
    [InlineData("revision-7/content/Pieces/petal.svg", true, 7)]
    [InlineData("revision-7/content/.painted/Pieces/petal.png", true, 7)]
    public void WhateverIsDamagedTheGameStarts(string file, bool cutShort, int revision)
    {
        game.Store(6, HotUpdateLauncher.Good);
        game.Store(7, HotUpdateLauncher.Active);
        Assert.True(game.Start());
        // The start above has made 7 the last good revision. Putting 6 back makes a fallback
        // distinguishable from 7 itself.
        game.Store(6, HotUpdateLauncher.Good);

        var path = Path.Combine(HotUpdateLauncher.Root, file);
        var bytes = File.ReadAllBytes(path);
        // The XOR changes the byte whatever it was and keeps the file's length, so size alone
        // cannot reveal this damage.
        bytes[bytes.Length / 2] ^= 0x81;
        // A file of 101 bytes is cut to its first 50, which also drops the changed byte.
        File.WriteAllBytes(path, cutShort ? bytes[..(bytes.Length / 2)] : bytes);

        Assert.True(game.Start());
        Assert.Equal(revision, HotUpdateLauncher.CurrentRevision);
        // The installed petal is 20 wide. For damaged unpacked files the width of 7 shows that the
        // right picture is in use again.
        Assert.Equal(revision == 1 ? 20 : revision, Assets.Load<Picture>("Pieces/petal")!.Width);
    }

    [Fact]
    public void WhereNoTrialCanBeNotedTheInstalledGameRuns()
    {
        game.Store(7, HotUpdateLauncher.Active);
        // A directory under the temporary name keeps the note from being written there.
        Directory.CreateDirectory(HotUpdateLauncher.Trial + ".tmp");

        Assert.True(game.Start());
        Assert.Equal(1, HotUpdateLauncher.CurrentRevision);
        // A revision that was not tried must not become the last good one either.
        Assert.False(File.Exists(HotUpdateLauncher.Good));
    }

    /// <summary>
    /// A stored revision runs if the installed one is not newer: 7 beats 1, but an installed 8
    /// beats 7. Built-in gameplay runs as 1 whatever number stands beside it. A missing library, a
    /// cut-off file and no file at all each show a message in place of the game.
    /// </summary>
    [Theory]
    [InlineData("""{"assembly":"Pelwick.Gameplay.dll","revision":1}""", 7, "试玩版")]
    [InlineData("""{"assembly":"Pelwick.Gameplay.dll","revision":7}""", 7, "试玩版")]
    [InlineData("""{"assembly":"Pelwick.Gameplay.dll","revision":8}""", 8, "试玩版")]
    [InlineData("""{"builtinGameplay":true,"revision":3}""", 1, "试玩版")]
    [InlineData("""{"assembly":"Pelwick.Gameplay.dll","metadata":["gone.dll"]}""", 1, "缺少运行库：gone.dll")]
    [InlineData("""{"assembly":""", 1, "缺少游戏启动文件。")]
    [InlineData(null, 1, "缺少游戏启动文件。")]
    public void WhatWasInstalledSaysWhatMayRun(string? baseline, int revision, string shown)
    {
        game.Store(7, HotUpdateLauncher.Active);
        game.Install(baseline);

        // The result is not checked because some of these cases cannot start the game; the text on
        // the stage decides.
        game.Start();

        Assert.True(game.Stage.Shows(shown));
        Assert.Equal(revision, HotUpdateLauncher.CurrentRevision);
    }

    [Theory]
    [InlineData(1, false)]
    [InlineData(2, true)]
    [InlineData(32, true)]
    [InlineData(33, false)]
    public void AManifestNamesTwoToThirtyTwoFiles(int count, bool valid)
        => Assert.Equal(valid, HotUpdateLauncher.ValidManifest(Manifest(files: count)));

    /// <summary>
    /// The name goes to the third entry, so catalog.json repeats the first one and is refused,
    /// while CATALOG.json counts as another name. The largest size is 64 * 1024 * 1024 = 67108864
    /// bytes.
    /// </summary>
    [Theory]
    [InlineData("a.b", 1, true)]
    [InlineData("目录-1_2.zip", 67108864, true)]
    [InlineData("CATALOG.json", 1, true)]
    [InlineData("catalog.json", 1, false)]
    [InlineData("a..b", 1, false)]
    [InlineData(".a", 1, false)]
    [InlineData("a/b", 1, false)]
    [InlineData("a\\b", 1, false)]
    [InlineData("a b", 1, false)]
    [InlineData("", 1, false)]
    [InlineData("a", 0, false)]
    [InlineData("a", 67108865, false)]
    public void AFileHasAPlainNameOfItsOwnAndABoundedSize(string name, long size, bool valid)
    {
        var manifest = Manifest(files: 3);
        (manifest.files![2].name, manifest.files[2].size) = (name, size);
        Assert.Equal(valid, HotUpdateLauncher.ValidManifest(manifest));
    }

    [Fact]
    public void OtherRulesForManifests()
    {
        void Check(bool valid, Action<HotUpdateLauncher.Manifest> change)
        {
            // A fresh manifest for each check keeps one change from spoiling the next.
            var manifest = Manifest(files: 3);
            change(manifest);
            Assert.Equal(valid, HotUpdateLauncher.ValidManifest(manifest));
        }

        Check(true, manifest => manifest.files![2].name = new('a', 180));
        Check(false, manifest => manifest.files![2].name = new('a', 181));
        Check(true, manifest => manifest.files![2].sha256 = new('A', 64));
        Check(false, manifest => manifest.files![2].sha256 = new('g', 64));
        Check(false, manifest => manifest.files![2].sha256 = new('a', 63));
        // Entry and catalog change together and still match, so it is the capitals in the ending
        // that are refused.
        Check(false, manifest => manifest.catalog = manifest.files![0].name = "catalog.JSON");
        // The catalog must be one of the listed files.
        Check(false, manifest => manifest.catalog = "other.json");
        Check(false, manifest => manifest.platform = "Android");
        Check(false, manifest => manifest.baseVersion = "9.1");
        Check(false, manifest => manifest.schema = 2);
        Check(false, manifest => manifest.revision = 0);
        Check(false, manifest => manifest.files = null);
        Assert.False(HotUpdateLauncher.ValidManifest(null));
    }

    /// <summary>
    /// Builds a manifest that is valid from two files on: the first entry is the catalog, the
    /// second the assembly, and the rest are fillers. With one file the assembly has no entry.
    /// </summary>
    private static HotUpdateLauncher.Manifest Manifest(int files) => new()
    {
        schema = 1,
        baseVersion = ReleaseBuildInfo.Version,
        platform = "StandaloneWindows64",
        revision = 1,
        catalog = "catalog.json",
        assembly = "game.dll.bytes",
        files = [.. Enumerable.Range(0, files).Select(i => new HotUpdateLauncher.FileEntry
        {
            name = i == 0 ? "catalog.json" : i == 1 ? "game.dll.bytes" : $"file{i}",
            sha256 = new('a', 64),
            size = 1,
        })],
    };
}
