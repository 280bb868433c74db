using System.Buffers.Binary;
using System.Diagnostics;
using SkiaSharp;

namespace Pelwick.Tests;

/// <summary>A screen that exists only in memory, on which programs open real windows.</summary>
public sealed class VirtualScreen : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("pelwick-screen-");
    private readonly Process server;
    private readonly string display;

    public VirtualScreen(int width = 1920, int height = 1080)
    {
        Data = Path.Combine(folder.FullName, "data");
        server = Process.Start(new ProcessStartInfo("Xvfb",
            ["-displayfd", "1", "-screen", "0", $"{width}x{height}x24", "-fbdir", folder.FullName, "-nolisten", "tcp"])
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        display = ":" + server.StandardOutput.ReadLine();
    }

    /// <summary>A setting of the system's, such as of the OpenGL drivers. The screen has no graphics card, but a slow imitation.</summary>
    public (string Name, string Value)? Setting { get; set; }

    /// <summary>The data folder of programs: one of this screen's own, unless a test chooses another.</summary>
    public string Data { get; set; }

    /// <summary>The release host that programs ask for updates.</summary>
    public string? Releases { get; set; }

    /// <summary>Starts a program on this screen, unheard and with a data folder of its own.</summary>
    public Process Start(string program, params IEnumerable<string> arguments)
    {
        var start = new ProcessStartInfo(program, arguments) { RedirectStandardOutput = true };
        start.Environment["DISPLAY"] = display;
        start.Environment["SDL_VIDEO_DRIVER"] = "x11";
        start.Environment["SDL_AUDIO_DRIVER"] = "dummy";
        start.Environment["PELWICK_DATA"] = Data;
        // It speaks of the screen of whoever runs the tests.
        start.Environment.Remove("GDK_SCALE");
        if (Releases is not null)
            start.Environment["PELWICK_RELEASES"] = Releases;
        if (Setting is { } setting)
            start.Environment[setting.Name] = setting.Value;
        return Process.Start(start)!;
    }

    /// <summary>Moves the mouse, clicks or types, in the words of xdotool: "mousemove 960 540 click 1".</summary>
    public void Do(string actions)
    {
        using var tool = Start("xdotool", actions.Split(' '));
        tool.WaitForExit();
    }

    /// <summary>What stands on the screen now.</summary>
    public SKBitmap Picture()
    {
        // The server keeps its picture in a file: a header of big-endian numbers, a colour table, the pixels.
        const int HeaderSizeAt = 0, WidthAt = 16, HeightAt = 20, RowBytesAt = 48, ColorsAt = 76, ColorBytes = 12;
        var file = File.ReadAllBytes(Path.Combine(folder.FullName, "Xvfb_screen0"));
        int Number(int at) => BinaryPrimitives.ReadInt32BigEndian(file.AsSpan(at));

        var picture = new SKBitmap(Number(WidthAt), Number(HeightAt), SKColorType.Bgra8888, SKAlphaType.Opaque);
        var pixels = file.AsSpan(Number(HeaderSizeAt) + Number(ColorsAt) * ColorBytes, Number(RowBytesAt) * picture.Height);
        pixels.CopyTo(picture.GetPixelSpan());
        return picture;
    }

    public void Dispose()
    {
        server.Kill();
        server.WaitForExit();
        server.Dispose();
        folder.Delete(recursive: true);
    }
}
