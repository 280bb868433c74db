/*
 * Checks how GameplayScenes changes from one scene to the next, and what remains when a change
 * fails. The constructor writes small scene files that name the page components above, and opens
 * Shop. Each test then asks for scenes through Go, which ticks the Loop until the change is over,
 * and looks at the loaded scenes or at what OpenPage noted in its static property.
 */
namespace Pelwick.Tests;

/// <summary>Notes how the old scene stands while the new page binds.</summary>
public class OpenPage : AuthoredScenePage
{
    public static string? OldScene { get; set; }

    /// <summary>
    /// Runs in the middle of the change, the only moment at which the old scene can be seen beside
    /// the new one.
    /// </summary>
    protected override void Bind()
        => OldScene = Scenes.Loaded.FirstOrDefault(scene => scene != Scene) is { } old
            ? old.Roots.Any(root => root.IsActiveInTree) ? "shown" : "hidden"
            : "gone";
}

public class BrokenPage : AuthoredScenePage
{
    protected override void Bind() => throw new InvalidOperationException("broken on purpose");
}

public sealed class SceneSwitchTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("pelwick-scenes-");

    public SceneSwitchTests()
    {
        Loop.Reset();
        folder.CreateSubdirectory("Scenes");
        ContentFolder.Places = [folder.FullName, ContentFolder.Root];
        // The second root starts switched off, so that a failed change can show whether it wakes
        // roots that were not active before.
        Write("Shop", "Page OpenPage\nClosed off");
        Write("Settings", "Page OpenPage");
        Write("Inventory", "Page BrokenPage");
        Write("Skins", "Page NoSuchComponent");
        Write("Battle1v1", "Page OpenPage");
        Go("Shop");
    }

    public void Dispose()
    {
        // The search path leaves the temporary folder before that is deleted.
        ContentFolder.Places = [ContentFolder.Root];
        folder.Delete(recursive: true);
        Loop.Reset();
    }

    [Fact]
    public void TheOldSceneIsHiddenWhileTheNewPageBindsAndThenUnloaded()
    {
        Go("Settings");

        Assert.Equal("hidden", OpenPage.OldScene);
        Assert.Equal(["Settings"], Scenes.Loaded.Select(scene => scene.Name));
    }

    [Fact]
    public void ABattleIsGoneBeforeTheNextPageBinds()
    {
        Go("Battle1v1");
        Go("Settings");

        Assert.Equal("gone", OpenPage.OldScene);
    }

    /// <summary>
    /// Three ways to fail: a scene without a file here, a page component that does not exist, and a
    /// Bind that throws.
    /// </summary>
    [Theory]
    [InlineData("Nowhere")]
    [InlineData("Skins")]
    [InlineData("Inventory")]
    public void AFailedChangeLeavesThePlayerWhereHeWas(string name)
    {
        var shop = Scenes.Active;

        Go(name);

        Assert.Same(shop, Scenes.Active);
        Assert.Equal(["Shop"], Scenes.Loaded.Select(scene => scene.Name));
        Assert.Equal([true, false], shop.Roots.Select(root => root.Active));
        // A failure must also end the busy state, or this request would be dropped.
        Go("Settings");
        Assert.Equal("Settings", Scenes.Active.Name);
    }

    [Fact]
    public void WithoutAWayBackFromABattleTheFailureIsShown()
    {
        // A battle is unloaded before the next page binds, so when Bind throws there is no scene
        // to return to.
        Go("Battle1v1");
        Go("Inventory");

        Assert.Contains(Scenes.All<Text>(includeInactive: false), text => text.Content == "界面准备失败，请重新启动游戏。");
    }

    [Fact]
    public void ARequestDuringAChangeIsDropped()
    {
        // No frame runs after this, so the change is still under way when Go asks for the battle;
        // the loop in Go then finishes the first request.
        GameplayScenes.Load("Settings");
        Go("Battle1v1");

        Assert.Equal("Settings", Scenes.Active.Name);
    }

    private static void Go(string name)
    {
        GameplayScenes.Load(name);
        for (var frame = 0; GameplayScenes.IsBusy; frame++)
        {
            Assert.True(frame < 100, $"The way to {name} does not end.");
            Loop.Tick(0.02);
        }
        Loop.Tick(0.02);
    }

    private void Write(string name, string text) => File.WriteAllText(Path.Combine(folder.FullName, "Scenes", name + ".scene"), text);
}
