using System.Diagnostics;
using Pelwick.Tests;
using SkiaSharp;

namespace Pelwick.Soak;

/// <summary>
/// Somebody who clicks, drags, types, resizes and presses keys at random over the whole game, and tells what goes wrong.
/// The same seed gives the same steps.
/// </summary>
internal sealed class RandomPlayer
{
    private const int StepsTold = 10;
    private const int FramesBetweenPictures = 4;
    private const int LongestPause = 90;
    private const int MostTries = 50;
    private const float GameSeconds = 30 * 60;

    /// <summary>So long a page may show the same texts, and a page or a battle's round may last, while somebody clicks everywhere. In game seconds.</summary>
    private const float LongestStandstill = 3 * 60;
    private const float LongestStay = 15 * 60;

    /// <summary>In milliseconds.</summary>
    private const double SlowFrame = 33;

    /// <summary>The game draws with all cores, this player with one.</summary>
    private const int DrawingCores = 4;

    private static readonly string[] Words = ["阿明", " ", "", "<color=#FF0000>红", "🀄️👩‍👩‍👧", "\"\\\n\t", new('长', 300), "-1", "‮x"];
    private static readonly Key[] Pressable = Enum.GetValues<Key>();

    private readonly int seed;
    private readonly bool tellsSteps;
    private readonly Random random;
    private readonly Stage stage;
    private readonly Queue<string> steps = [];
    private readonly HashSet<string> told = [];
    private readonly HashSet<GeneralId> generals = [];
    private readonly SortedDictionary<string, (int Frames, double Milliseconds, string Step)> slowest = [];
    private SKSurface surface;
    private int frames;
    private long frameStart;

    public RandomPlayer(int seed, bool tellsSteps = false)
    {
        (this.seed, this.tellsSteps) = (seed, tellsSteps);
        random = new(seed);
        stage = new();
        surface = SKSurface.Create(new SKImageInfo(Screen.Width, Screen.Height));
        foreach (var file in Directory.GetFiles(DataFolder.Path))
            File.Delete(file);
        Preferences.Reload();
        ProfileSaveSlots.Forget();
        ProfileService.Load();
        // Half of the players have never played before.
        if (seed % 2 == 0)
            stage.PlayAWhile();
        Chance.Seed(seed);
    }

    /// <summary>Plays for half an hour of game time, or until the time is up.</summary>
    public void Play(DateTime end)
    {
        Log.Written += Hear;
        using var watch = new Timer(_ => LookForHang(), null, 1000, 1000);
        try
        {
            HotGameEntry.Start();
            var (place, arrived, texts, changed) = (("", 0), Clock.RealTime, "", Clock.RealTime);
            while (Clock.RealTime < GameSeconds && DateTime.Now < end && !Loop.QuitRequested)
            {
                Act();
                Frames(random.Next(LongestPause));
                generals.UnionWith(Scenes.All<Player>(includeInactive: false).Select(seat => seat.generalId));
                var reached = (Scenes.Active.Name, Expansion16Controller.RoundNumber);
                if (place != reached)
                    (place, arrived) = (reached, Clock.RealTime);
                var shown = string.Concat(stage.Texts);
                if (texts != shown)
                    (texts, changed) = (shown, Clock.RealTime);
                if (Clock.RealTime - changed > LongestStandstill || Clock.RealTime - arrived > LongestStay)
                {
                    Tell("dead end", $"after {steps.Last()[9..]}", UI_MainPanel.Instance?.GetInteractionDebugState() ?? "");
                    return;
                }
            }
        }
        catch (Exception error)
        {
            Tell("crash", error.ToString());
        }
        finally
        {
            Log.Written -= Hear;
            foreach (var (page, (count, milliseconds, step)) in slowest)
                Tell("slow frames", $"on {page}", $"{count}, up to {milliseconds:0} ms after {step.Trim()}", []);
            GC.Collect();
            Console.WriteLine(string.Join('\t', [RandomGames.Played, $"{Clock.RealTime}", $"{Environment.WorkingSet >> 20}", .. generals]));
        }
    }

    private void Act()
    {
        switch (random.Next(100))
        {
            // Cards and skills only take effect once they are confirmed.
            case < 10 when Aim("Confirm") is { } node:
                Note($"click {Describe(node)}");
                Press();
                break;
            // A page may wait for a name.
            case < 30 when InputField.Focused is not null:
                TypeSomething();
                break;
            case < 70 when Aim() is { } node:
                Note($"click {Describe(node)}");
                Press();
                break;
            case < 80:
                Note($"click {MoveAnywhere()}");
                Press();
                break;
            case < 88:
                var from = MoveAnywhere();
                Pointer.Down();
                Frames(random.Next(3));
                Note($"drag {from} to {MoveAnywhere()}");
                Frames(random.Next(30));
                Pointer.Up();
                break;
            case < 91:
                var turns = random.Next(-5, 6);
                Note($"turn the wheel by {turns} at {MoveAnywhere()}");
                Pointer.Wheel(turns);
                break;
            case < 95:
                TypeSomething();
                break;
            case < 99:
                var key = Pressable[random.Next(Pressable.Length)];
                Note($"press {key}");
                Keys.Press(key, shift: random.Next(4) == 0, control: random.Next(4) == 0);
                break;
            default:
                var (width, height) = (random.Next(400, 2600), random.Next(300, 1500));
                Note($"resize to {width}x{height}");
                Screen.Resize(width, height);
                surface.Dispose();
                surface = SKSurface.Create(new SKImageInfo(width, height));
                Loop.Tick(Stage.FrameSeconds);
                Painter.Paint(surface.Canvas);
                break;
        }
    }

    /// <summary>Moves the pointer onto something that can be clicked. Most of a page may lie under a dialog.</summary>
    private Node? Aim(string? name = null)
    {
        // By name first: fifty cards in a list are no more worth a click than the one button beside it.
        var kinds = Clickable().Where(node => name is null || node.Name == name).GroupBy(node => (node.Parent?.Name, node.Name)).Select(kind => kind.ToList()).ToList();
        for (var tries = 0; tries < MostTries && kinds.Count > 0; tries++)
        {
            var kind = kinds[random.Next(kinds.Count)];
            var node = kind[random.Next(kind.Count)];
            var place = node.ScreenRect;
            Pointer.Move(Between(place.Left, place.Right), Between(place.Top, place.Bottom));
            if (Pointer.Over?.IsBelow(node) == true)
                return node;
        }
        return null;
    }

    private static List<Node> Clickable()
        => [.. Scenes.All<Component>(includeInactive: false).Where(part => part is IPointerClick or IPointerDown && part is not Selectable { IsInteractable: false }).Select(part => part.Node).Distinct()];

    private void TypeSomething()
    {
        var word = Words[random.Next(Words.Length)];
        Note($"type \"{word[..Math.Min(word.Length, 20)].ReplaceLineEndings("↵").Replace('\t', ' ')}\"");
        Keys.Type(word);
    }

    /// <summary>Some presses are shorter than a frame.</summary>
    private void Press()
    {
        Pointer.Down();
        Frames(random.Next(8));
        Pointer.Up();
    }

    private string MoveAnywhere()
    {
        var (x, y) = (random.Next(Screen.Width), random.Next(Screen.Height));
        Pointer.Move(x, y);
        return $"{x},{y}";
    }

    private float Between(float low, float high) => low + (high - low) * random.NextSingle();

    private void Frames(int count)
    {
        for (; count >= 0; count--)
        {
            var isLoading = GameplayScenes.IsBusy;
            frameStart = Stopwatch.GetTimestamp();
            var milliseconds = Measure(() => Loop.Tick(Stage.FrameSeconds));
            if (++frames % FramesBetweenPictures == 0 && Painter.NeedsPaint)
                milliseconds += Measure(() => Painter.PaintChanges(surface.Canvas)) / DrawingCores;
            frameStart = 0;
            if (milliseconds > SlowFrame && !isLoading && !GameplayScenes.IsBusy)
                slowest[Scenes.Active.Name] = slowest.GetValueOrDefault(Scenes.Active.Name) is var known && known.Milliseconds > milliseconds
                    ? known with { Frames = known.Frames + 1 }
                    : (known.Frames + 1, milliseconds, steps.LastOrDefault(""));
        }
    }

    /// <summary>In milliseconds of work: while others hold the cores, time passes without any.</summary>
    private static double Measure(Action work)
    {
        var (start, used) = (Stopwatch.GetTimestamp(), Environment.CpuUsage.TotalTime);
        work();
        return Math.Min(Stopwatch.GetElapsedTime(start).TotalMilliseconds, (Environment.CpuUsage.TotalTime - used).TotalMilliseconds);
    }

    private void Note(string step)
    {
        steps.Enqueue($"{Clock.RealTime,7:0.0}  {Scenes.Active.Name}: {step}");
        if (steps.Count > StepsTold)
            steps.Dequeue();
        if (tellsSteps)
            Console.WriteLine(steps.Last());
    }

    private static string Describe(Node node)
    {
        var path = Stage.PathOf(node).Split('/');
        var text = node.Find<Text>() is { Content.Length: > 0 } label ? $" \"{label.Content.ReplaceLineEndings(" ")}\"" : "";
        return string.Join('/', path.TakeLast(2)) + text;
    }

    private void Hear(LogLevel level, string message)
    {
        if (level >= LogLevel.Error)
            Tell("error", message);
    }

    private void LookForHang()
    {
        if (frameStart is > 0 and var start && Stopwatch.GetElapsedTime(start).TotalSeconds > 60)
        {
            Tell("hang", $"on {Scenes.Active.Name}");
            Environment.Exit(1);
        }
    }

    /// <summary>Once for each fault, with the steps before it.</summary>
    private void Tell(string kind, string what, string detail = "", IEnumerable<string>? before = null)
    {
        if (!told.Add(kind + what))
            return;
        // One line, so that several games can speak at once; the first part is what makes a fault the same in another game.
        var lines = what.Split('\n', StringSplitOptions.TrimEntries).Take(8).Concat(before ?? steps);
        Console.WriteLine(string.Join('\t', [$"{kind}: {lines.First()}", $"seed {seed} {detail}".Trim(), .. lines.Skip(1)]));
    }
}
