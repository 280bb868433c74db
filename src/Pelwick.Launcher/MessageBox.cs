using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Pelwick.Launcher;

/// <summary>Tells a player on Windows, where nobody sees a console, why there is no game. It uses no other library of the
/// game, since just that may be missing.</summary>
internal static class MessageBox
{
    private const uint ErrorIcon = 0x10;

    /// <summary>Runs before <c>Main</c>, which cannot even begin without Pelwick.Platform.</summary>
    [ModuleInitializer]
    internal static void ExpectMissingLibraries()
        => AppDomain.CurrentDomain.UnhandledException += (_, what) =>
        {
            if (what.ExceptionObject is Exception error && MissingLibrary(error) is { } library)
                Show($"游戏缺少文件 {library}，无法运行。\n\n它可能被杀毒软件删除了。请把游戏的压缩包重新解压到一个新文件夹，再从那里启动游戏。");
        };

    /// <summary>Waits until the player has read it. Other systems have their console.</summary>
    public static void Show(string text)
    {
        if (OperatingSystem.IsWindows())
            _ = MessageBoxW(GetActiveWindow(), text, "PelwickQuorvate", ErrorIcon);
    }

    /// <summary>The file without which the game has ended, or none where the error is another.</summary>
    internal static string? MissingLibrary(Exception error) => error.GetBaseException() switch
    {
        // A file that is no library has its path here.
        FileNotFoundException { FileName: { } name } when name.Split(", Version=") is [var library, _] => library + ".dll",
        // Only the text has the name.
        DllNotFoundException { Message: var text } when text.Split('\'') is [_, var library, ..] => library + ".dll",
        _ => null,
    };

    /// <summary>The game's own window, if it stands already; otherwise the box might open behind it.</summary>
    [DllImport("user32")]
    private static extern nint GetActiveWindow();

    [DllImport("user32", CharSet = CharSet.Unicode)]
    private static extern int MessageBoxW(nint owner, string text, string title, uint kind);
}
