using Pelwick.Gameplay;
using Pelwick.Launcher;
using SkiaSharp;

namespace Pelwick.Tests;

/// <summary>
/// A player without a window: opens a scene or template, clicks, types, lets frames go by, reads what is written there
/// and takes pictures. Things are named by path ("Dialog/confirm"), by name or by the text on them.
/// </summary>
public sealed class Stage
{
    public const float FrameSeconds = 1 / 60f;

    /// <summary>Each has a time of its own, or would go on with the last one.</summary>
    private static int doubleClicks;

    static Stage()
    {
        // Content files name their components.
        System.Reflection.Assembly.Load("Pelwick.Launcher");
        System.Reflection.Assembly.Load("Pelwick.Gameplay");
    }

    public Stage(int width = 1920, int height = 1080)
    {
        Loop.Reset();
        Screen.Resize(width, height);
    }

    /// <summary>Gives the player a save slot, the story behind him and a dozen matches.</summary>
    public Stage PlayAWhile()
    {
        Chance.Seed(7);
        Preferences.SetString("LastAnnouncementVersion", ReleaseBuildInfo.Version);
        ProfileService.CreateSlot(0, "墨白");
        ProfileService.CompleteStoryOpening();
        var profile = ProfileService.Data;
        profile.storyNameEntered = true;
        profile.currency!.coins = 1280;
        profile.currency.souls = 7;
        for (var match = 0; match < 12; match++)
            ProfileService.RecordBattle(nameof(GeneralId.Tarnovel), match % 3 > 0, match % 4, false, match % 2 > 0 ? GameMode.Duel : GameMode.Team2v2, $"{match}", null, false);
        ProfileService.TryRecruit(10, out _);
        return this;
    }

    /// <summary>Opens "Shop" from the scenes, "code:Shop" as it is built in code, or a template by its address.</summary>
    public Stage Open(string address)
    {
        if (address.StartsWith("code:"))
        {
            CodeBuiltPages.Open(address[5..]);
            return Step(4);
        }
        var load = Scenes.Load($"Scenes/{address}");
        while (!load.IsDone)
            Step();
        if (load.Scene is { } scene)
            Scenes.Active = scene;
        else if (Assets.Load<Template>(address) is { } template)
            template.Create().Active = true;
        else
            throw new ArgumentException($"There is no scene or template {address}.");
        // A page binds itself some frames after its scene has come.
        return Step(4);
    }

    public Stage Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++)
            Loop.Tick(FrameSeconds);
        return this;
    }

    public Stage Wait(float seconds) => Step((int)MathF.Ceiling(seconds / FrameSeconds));

    /// <summary>Moves the pointer there, presses and lets go, as a hand would. Fails when something else lies on top.</summary>
    public Stage Click(string what) => Click(Find(what));

    /// <param name="across">How far from the left edge, as a share of the width.</param>
    public Stage Click(Node node, float across = 0.5f)
    {
        Point(node, across);
        Pointer.Down();
        Step(4);
        Pointer.Up();
        return Step(2);
    }

    public Stage DoubleClick(string what, float pause = 0.3f) => DoubleClick(Find(what), pause: pause);

    /// <summary>Two clicks or more of one hand at the same place, whatever the first one has changed there.</summary>
    public Stage DoubleClick(Node node, int clicks = 2, float pause = 0.3f)
    {
        Point(node);
        doubleClicks++;
        for (var click = 0; click < clicks; click++)
        {
            var time = doubleClicks * 10 + click * pause;
            if (click > 0)
            {
                Wait(pause);
                // No hand is quite still.
                var slip = click % 2 > 0 ? 9 : -9;
                Pointer.Move(Pointer.Position.X + slip, Screen.Height - Pointer.Position.Y - slip);
            }
            Pointer.Down(time);
            Pointer.Up(time);
            Pointer.SeeFrame(time);
        }
        return Step(2);
    }

    public Stage Point(string what) => Point(Find(what));

    public Stage Point(Node node, float across = 0.5f)
    {
        var over = Reach(node, across);
        // All that lies on a button is one with it.
        over = over?.Above<Button>()?.Node ?? over;
        return over.Exists() && !over.IsBelow(node) && !node.IsBelow(over)
            ? throw new InvalidOperationException($"{PathOf(over)} lies over {PathOf(node)}.")
            : this;
    }

    /// <summary>Moves the pointer there and tells what it meets.</summary>
    public Node? Reach(Node node, float across = 0.5f)
    {
        var place = node.ScreenRect;
        Pointer.Move(place.Left + place.Width * across, place.MidY);
        Step();
        return Pointer.Over;
    }

    public Stage Type(string text)
    {
        Keys.Type(text);
        return Step();
    }

    public Stage Press(Key key)
    {
        Keys.Press(key);
        return Step();
    }

    /// <summary>Every text that can be seen, in drawing order.</summary>
    public IEnumerable<string> Texts => Scenes.All<Text>(includeInactive: false).Select(text => text.Content).Where(text => text.Length > 0);

    public bool Shows(string text) => Texts.Any(shown => shown.Contains(text));

    /// <summary>The visible object of that path, name or text; where there are several, the one on top.</summary>
    public Node Find(string what)
    {
        var nodes = Scenes.Loaded.Append(Scenes.Kept).SelectMany(scene => scene.Roots).SelectMany(Visible).Reverse().ToList();
        return nodes.Find(node => PathOf(node) == what)
            ?? nodes.Find(node => PathOf(node).EndsWith('/' + what))
            ?? nodes.Find(node => node.Get<Text>()?.Content == what)
            ?? throw new InvalidOperationException($"There is no {what} to be seen; there are: {string.Join(", ", Texts)}");
    }

    /// <summary>The screen as it stands.</summary>
    public SKImage Draw()
    {
        using var surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height, SKColorType.Bgra8888, SKAlphaType.Premul));
        Painter.Paint(surface.Canvas);
        return surface.Snapshot();
    }

    public static string PathOf(Node node) => node.Parent is { } parent ? $"{PathOf(parent)}/{node.Name}" : node.Name;

    private static IEnumerable<Node> Visible(Node node)
        => node.IsActiveInTree ? node.Children.SelectMany(Visible).Prepend(node) : [];
}
