using System.Runtime.InteropServices;

namespace Pelwick.Platform;

/// <summary>Where the X server refuses something, Xlib ends the whole program. OpenGL that is installed but cannot be used is
/// such a case, and the game draws without it.</summary>
internal static unsafe class XErrors
{
    public static void Survive()
    {
        if (NativeLibrary.TryLoad("libX11.so.6", out var library))
            ((delegate* unmanaged<delegate* unmanaged<nint, Refusal*, int>, nint>)NativeLibrary.GetExport(library, "XSetErrorHandler"))(&Report);
    }

    [UnmanagedCallersOnly]
    private static int Report(nint display, Refusal* what)
    {
        Log.Warning($"The X server has refused request {what->Request}.{what->Part}: error {what->Error}.");
        return 0;
    }

    [StructLayout(LayoutKind.Sequential)]
    private readonly struct Refusal
    {
        private readonly int type;
        private readonly nint display;
        private readonly nuint resource;
        private readonly nuint serial;
        public readonly byte Error;
        public readonly byte Request;
        public readonly byte Part;
    }
}
