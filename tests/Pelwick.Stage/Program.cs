using System.Diagnostics;
using System.Globalization;
using Pelwick.Tests;

if (args.Length == 0)
{
    Console.WriteLine("""
        ./look NAME [steps]    draws a scene ("Shop") or template ("UI/CardFace")
        steps, done in order:
          click:TEXT  point:TEXT    what is named by its text, name or path
          type:TEXT   press:KEY     wait:SECONDS
          size:1280x720             the window's size, first of all
          tree                      prints the objects with their places on the screen
          to:FILE                   draws now, into that file
        """);
    return 0;
}

Log.Written += (level, line) => Console.WriteLine($"{level}: {line}");
var watch = Stopwatch.StartNew();
var name = args[0];
var size = args.FirstOrDefault(step => step.StartsWith("size:"))?[5..].Split('x').Select(int.Parse).ToArray() ?? [1920, 1080];
var picture = Path.Combine(Path.GetTempPath(), "look", name.Replace('/', '-') + ".png");
try
{
    var stage = new Stage(size[0], size[1]).Open(name);
    foreach (var step in args.Skip(1))
        Do(stage, step);
    if (!args[^1].StartsWith("to:") && args[^1] != "tree")
        Draw(stage, picture);
    return 0;
}
catch (Exception problem) when (problem is ArgumentException or InvalidOperationException or ContentException)
{
    Console.WriteLine(problem.Message);
    return 1;
}

void Do(Stage stage, string step)
{
    var colon = step.IndexOf(':');
    var value = step[(colon + 1)..];
    switch (colon < 0 ? step : step[..colon])
    {
        case "click": stage.Click(value); break;
        case "point": stage.Point(value); break;
        case "type": stage.Type(value); break;
        case "press": stage.Press(Enum.Parse<Key>(value, ignoreCase: true)); break;
        case "wait": stage.Wait(float.Parse(value, CultureInfo.InvariantCulture)); break;
        case "size": break;
        case "tree": Tree(); break;
        case "to": Draw(stage, value); break;
        default: throw new ArgumentException($"There is no step {step}.");
    }
}

void Draw(Stage stage, string file)
{
    Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
    stage.Picture(file);
    Console.WriteLine($"{file} after {watch.ElapsedMilliseconds} ms");
}

void Tree()
{
    foreach (var root in Scenes.Loaded.Append(Scenes.Kept).SelectMany(scene => scene.Roots))
        Branch(root, "");
}

void Branch(Node node, string indent)
{
    var place = node.ScreenRect;
    var kinds = string.Join(' ', node.Components.Select(component => component.GetType().Name));
    var text = node.Get<Text>() is { Content.Length: > 0 } label ? $" \"{label.Content}\"" : "";
    Console.WriteLine($"{indent}{node.Name}{(node.Active ? "" : " off")}  {place.Left:0.#} {place.Top:0.#} {place.Width:0.#} {place.Height:0.#}  {kinds}{text}");
    foreach (var child in node.Children)
        Branch(child, indent + "  ");
}
