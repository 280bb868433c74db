/*
 * Checks the motions of buttons and tiles over simulated time: Wait from LoopTest ticks small
 * frames, and the static Pointer plays the mouse. The buttons from Make have no position of their
 * own and are met at 960, 540, the middle of the screen.
 */
namespace Pelwick.Tests;

public sealed class UiMotionTests : LoopTest
{
    public override void Dispose()
    {
        // A test that fails during a press would otherwise hand a held button to the next one.
        Pointer.Up();
        base.Dispose();
    }

    [Theory]
    [InlineData("MainMenu", 1.025f, 0.96f)]
    [InlineData("Shop", 1, 1)]
    public void OnlyButtonsOfTheLobbyChangeTheirSize(string scene, float hovered, float pressed)
    {
        // The name of the active scene decides whether the size may change, so it is set before
        // the button is made.
        Scenes.Active = Scenes.Create(scene);
        var button = Make("playButton");
        UiButtonMotion.EnableLobbyHoverScale(button);

        Pointer.Move(960, 540);
        Wait(0.5f);
        Assert.Equal(hovered, button.Node.Scale.X, 0.001f);

        Pointer.Down();
        Wait(0.5f);
        Assert.Equal(pressed, button.Node.Scale.X, 0.001f);

        Pointer.Up();
        Pointer.Move(0, 0);
        Wait(1);
        // Exactly 1, without tolerance: the motion has to arrive and stop, so that after one
        // painting nothing asks for another.
        Assert.Equal(1, button.Node.Scale.X);
        Painter.Paint(new SkiaSharp.SKNoDrawCanvas(1920, 1080));
        Wait(0.5f);
        Assert.False(Painter.NeedsPaint);
    }

    [Theory]
    [InlineData("btn_Confirm", true)]
    [InlineData("StartGame", true)]
    [InlineData("Back", false)]
    public void APressOnAPrimaryButtonFlashes(string name, bool flashes)
    {
        var button = Make(name);
        UiButtonMotion.Attach(button);
        Pointer.Move(960, 540);
        Pointer.Down();
        Wait(0.12f);
        Assert.Equal(flashes ? 0.24f : 0, Glow(), 0.02f);

        Wait(0.2f);
        Assert.Equal(0, Glow());

        // A button without a glow node counts as 0.
        float Glow() => button.Node.Named("ButtonActivationGlow")?.Get<Image>()!.Color.A ?? 0;
    }

    [Fact]
    public void ASelectedTileRisesFromWhereItsListPutsIt()
    {
        var tile = new Node("Tile") { Position = new(100, 50) };
        var motion = tile.Add<UiSelectionMotion>();

        motion.selected = true;
        Wait(1);
        Assert.Equal((new Vector2(100, 62), 1.035f), (tile.Position, tile.Scale.X));

        // The list moves the tile while it is raised. The new place becomes the base, so it rises
        // by 12 to 62 again, not to 74, and later sinks back to 50.
        tile.Position = new(300, 50);
        Wait(1);
        Assert.Equal(new Vector2(300, 62), tile.Position);

        motion.selected = false;
        Wait(1);
        Assert.Equal((new Vector2(300, 50), 1), (tile.Position, tile.Scale.X));
    }

    private static Button Make(string name)
    {
        var node = new Node(name) { SizeDelta = new(210, 72) };
        node.Add<Image>();
        return node.Add<Button>();
    }
}
