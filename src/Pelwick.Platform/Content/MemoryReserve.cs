using System.Runtime.InteropServices;

namespace Pelwick.Platform;

/// <summary>Freed memory that Linux's usual C library keeps for later. Left alone, it would grow from hour to hour.</summary>
public static class MemoryReserve
{
    private const int KeptSetting = -1;
    private const int LargeBlockSetting = -3;

    /// <summary>Freed memory that stays for the next frame, in blocks of the largest size. Each area on which threads draw keeps as
    /// much, and <see cref="Empty"/> shrinks only the main one.</summary>
    private const int BlocksKept = 4;

    /// <summary>Blocks of this size and more go back to the system as soon as they are freed. In bytes.</summary>
    internal static void KeepBelow(int size)
    {
        Ask(() => mallopt(LargeBlockSetting, size));
        Ask(() => mallopt(KeptSetting, BlocksKept * size));
    }

    /// <summary>Takes some milliseconds.</summary>
    public static void Empty() => Ask(() => malloc_trim(0));

    private static void Ask(Func<int> request)
    {
        if (!OperatingSystem.IsLinux())
            return;
        try
        {
            request();
        }
        catch (EntryPointNotFoundException)
        {
            // Other libraries keep no such reserve.
        }
    }

    [DllImport("libc")]
    private static extern int mallopt(int setting, int value);

    [DllImport("libc")]
    private static extern int malloc_trim(nuint kept);
}
