/*
 * Runs one session of a Stage from the command line: the first argument names the page, and Do
 * takes the others in order. The steps part, beside and unlike only set part, design and
 * showsDifference, which Draw reads later, so they must stand before the picture they are meant
 * for. Size, phone and newcomer have to hold before the page opens and are looked up beforehand.
 * The exit code is 0, or 1 when check finds something or a reported error stops the run.
 */
using System.Diagnostics;
using System.Globalization;
using Pelwick.Gameplay;
using Pelwick.Tests;
using SkiaSharp;

const string Usage = """
    ./look check           binds all scenes and templates and tells what is wrong or missing there, and what generals and cards lack
    ./look NAME [steps]    draws a scene ("Shop"), a page built in code ("code:Shop") or a template ("UI/CardFace")
    ./look SaveSlots click:继续游戏    draws the lobby; MainMenu alone is the title page
    steps, done in order:
      click:TEXT  point:TEXT  hold:TEXT    what is named by its text, name or path
      type:TEXT   press:KEY     wait:SECONDS
      open:NAME                 goes on with another scene, page or template
      play:SECONDS              plays a battle, at the longest to its result
      skill:NaiNiuMao/赴阉       lets the player's seat be that general and begins the scene of its great skill
      film:SECONDS              draws 20 pictures a second into one, beside the last picture
      size:1280x720             the window's size
      phone:100                 the window claims to be a phone's, whose camera takes that much at the left
      newcomer                  nobody has played yet; otherwise a player is under way
      tree                      prints the objects with their places on the screen
      part:X,Y,W,H              the pictures show only this part, enlarged
      beside:FILE               the pictures show this design picture below theirs
      unlike:FILE               the pictures show what differs from this design picture
      to:FILE                   draws now, into that file
    """;
if (args is [] or ["--help"])
{
    Console.WriteLine(Usage);
    return 0;
}

// Nothing that happens here may reach the player's own saves.
var data = Directory.CreateTempSubdirectory("pelwick-look-").FullName;
Environment.SetEnvironmentVariable("PELWICK_DATA", data);
Log.Written += (level, line) => Console.WriteLine($"{level}: {line}");
var watch = Stopwatch.StartNew();
var name = args[0];
var part = SKRect.Empty;
SKImage? design = null;
var showsDifference = false;
try
{
    // Looked up among all arguments, since the Stage needs its size before the first step; the
    // first size: wins. size:1280x720 loses its five leading signs and splits into 1280 and 720.
    var size = args.FirstOrDefault(step => step.StartsWith("size:"))?[5..].Split('x').Select(int.Parse).ToArray() ?? [1920, 1080];
    var stage = new Stage(size[0], size[1]);
    if (args.FirstOrDefault(step => step.StartsWith("phone:")) is { } phone)
    {
        ReleaseViewport.MobilePlatform = true;
        var camera = int.Parse(phone[6..], CultureInfo.InvariantCulture);
        // With phone:100 on 1920x1080 the free area begins at 100 and is 1820 wide. It is set
        // before the page opens.
        Screen.SafeArea = new(camera, 0, size[0] - camera, size[1]);
    }
    if (name == "check")
    {
        List<string> problems = [.. Template.CheckAll(), .. Unfinished.List()];
        problems.ForEach(Console.WriteLine);
        // One problem or three hundred give the same exit code 1: a system that keeps only the low
        // eight bits of it would read 256 as success.
        return Math.Min(problems.Count, 1);
    }
    if (!args.Contains("newcomer"))
        stage.PlayAWhile();
    stage.Open(name);
    foreach (var step in args.Skip(1))
        Do(stage, step);
    // With no steps the last argument is the name itself, so the page is drawn once. After a film
    // a still follows too, and the ending -film keeps the two files apart.
    if (!args[^1].StartsWith("to:") && args[^1] != "tree")
        Draw(stage, PictureFile(""));
    return 0;
}
catch (Exception problem) when (problem is ArgumentException or FormatException)
{
    Console.WriteLine($"{problem.Message}\n\n{Usage}");
    return 1;
}
catch (Exception problem) when (problem is InvalidOperationException or ContentException)
{
    Console.WriteLine(problem.Message);
    return 1;
}
finally
{
    Directory.Delete(data, recursive: true);
}

void Do(Stage stage, string step)
{
    var colon = step.IndexOf(':');
    // Only the first colon parts name and value: open:code:Shop gives code:Shop. Without a colon
    // IndexOf gives -1, and value is the whole step.
    var value = step[(colon + 1)..];
    switch (colon < 0 ? step : step[..colon])
    {
        case "click":
            stage.Click(value);
            break;
        case "point":
            stage.Point(value);
            break;
        case "open":
            stage.Open(value);
            break;
        case "type":
            stage.Type(value);
            break;
        case "hold":
            stage.Point(value);
            // Nothing lets go here, so pictures after this step show the pressed state until a
            // later click lifts the pointer.
            Pointer.Down();
            stage.Wait(0.1f);
            break;
        case "press":
            stage.Press(Enum.Parse<Key>(value, ignoreCase: true));
            break;
        case "wait":
            stage.Wait(float.Parse(value, CultureInfo.InvariantCulture));
            break;
        case "play":
            new Newcomer(stage).Play(float.Parse(value, CultureInfo.InvariantCulture));
            break;
        case "skill":
            // Needs a battle already open, with a local player. The value splits at the slash into
            // the general, spelt as in GeneralId, and the skill.
            var user = TurnManager.Instance!.LocalPlayer!;
            user.generalId = Enum.Parse<GeneralId>(value.Split('/')[0]);
            SkillPresentation.BeginSpecial(user, value.Split('/')[1], Color.White);
            break;
        case "film":
            Film(stage, float.Parse(value, CultureInfo.InvariantCulture));
            break;
        // Already read before the page was opened; without this case they would fall into default
        // and stop the run.
        case "size" or "phone" or "newcomer":
            break;
        case "tree":
            foreach (var root in Scenes.Loaded.Append(Scenes.Kept).SelectMany(scene => scene.Roots))
                Print(root, "");
            break;
        case "part":
            var sides = value.Split(',').Select(float.Parse).ToArray();
            part = SKRect.Create(sides[0], sides[1], sides[2], sides[3]);
            break;
        case "beside" or "unlike":
            design = SKImage.FromEncodedData(value) ?? throw new ArgumentException($"There is no picture {value}.");
            showsDifference = step.StartsWith("unlike");
            break;
        case "to":
            Draw(stage, value);
            break;
        default:
            throw new ArgumentException($"There is no step {step}.");
    }
}

void Draw(Stage stage, string file)
{
    using var screen = stage.Draw();
    var shown = part.IsEmpty ? SKRect.Create(screen.Width, screen.Height) : part;
    // Enlarges to a width of 1920, at most eightfold: a part 480 wide grows by 4, one 100 wide by
    // 8 instead of 19.2.
    var scale = Math.Min(8, 1920 / shown.Width);
    var stacked = design is not null && !showsDifference;
    using var surface = SKSurface.Create(new SKImageInfo((int)(shown.Width * scale), (int)(shown.Height * scale * (stacked ? 2 : 1))));
    using var paint = new SKPaint();
    surface.Canvas.Scale(scale);
    // Comes after Scale, so the shift is counted in screen points and the corner of the part lands
    // on 0,0.
    surface.Canvas.Translate(-shown.Left, -shown.Top);
    surface.Canvas.DrawImage(screen, 0, 0, SKSamplingOptions.Default, paint);
    // Set only once the screen is drawn, for the design that follows: what is equal in both turns
    // black.
    if (showsDifference)
        paint.BlendMode = SKBlendMode.Difference;
    if (stacked)
    {
        surface.Canvas.Translate(0, shown.Height);
        // The design is drawn whole; without the clip, what lies above the part would cover the
        // screen's picture in the upper half.
        surface.Canvas.ClipRect(shown);
    }
    if (design is not null)
        surface.Canvas.DrawImage(design, 0, 0, SKSamplingOptions.Default, paint);

    Write(surface, file);
}

void Film(Stage stage, float seconds)
{
    const int Columns = 4, Width = 480, FramesApart = 3;
    var height = Width * Screen.Height / Screen.Width;
    // The one more is the picture taken before the first step. film:1.02 gives 20 + 1 = 21
    // pictures, and rounding up makes 6 rows of 4.
    var count = (int)(seconds / (FramesApart * Stage.FrameSeconds)) + 1;
    using var surface = SKSurface.Create(new SKImageInfo(Columns * Width, (count + Columns - 1) / Columns * height));
    for (var i = 0; i < count; i++)
    {
        using var screen = stage.Draw();
        surface.Canvas.DrawImage(screen, SKRect.Create(i % Columns * Width, i / Columns * height, Width, height), new SKSamplingOptions(SKCubicResampler.Mitchell), null);
        stage.Step(FramesApart);
    }
    Write(surface, PictureFile("-film"));
}

// Another user of the computer may have a folder of his own there.
string PictureFile(string ending)
    => Path.Combine(Path.GetTempPath(), $"look-{Environment.UserName}", name.Replace('/', '-').Replace(':', '-') + ending + ".png");

void Write(SKSurface surface, string file)
{
    using var image = surface.Snapshot();
    using var pixels = image.PeekPixels();
    using var data = pixels.Encode(new SKPngEncoderOptions(SKPngEncoderFilterFlags.Sub, 1))!;
    // A bare file name has no folder in it; the full path gives one that CreateDirectory accepts.
    Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
    File.WriteAllBytes(file, data.ToArray());
    Console.WriteLine($"{file} after {watch.ElapsedMilliseconds} ms");
}

void Print(Node node, string indent)
{
    var place = node.ScreenRect;
    var kinds = string.Join(' ', node.Components.Select(component => component.GetType().Name));
    var text = node.Get<Text>() is { Content.Length: > 0 } label ? $" \"{label.Content}\"" : "";
    Console.WriteLine($"{indent}{node.Name}{(node.Active ? "" : " off")}  {place.Left:0.#} {place.Top:0.#} {place.Width:0.#} {place.Height:0.#}  {kinds}{text}");
    foreach (var child in node.Children)
        Print(child, indent + "  ");
}
