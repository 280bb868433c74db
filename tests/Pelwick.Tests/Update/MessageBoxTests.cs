/*
 * Feeds real load failures and look-alikes to MessageBox.MissingLibrary, which must answer with
 * the library's file name for the former and null for the latter.
 */
using System.Reflection;
using System.Runtime.InteropServices;
using Pelwick.Launcher;

namespace Pelwick.Tests.Update;

public sealed class MessageBoxTests
{
    /// <summary>Whoever reads that a file is missing unpacks the whole game again.</summary>
    [Fact]
    public void OnlyAMissingLibraryIsCalledMissing()
    {
        Assert.Equal("Gone.dll", Reported(() => Assembly.Load("Gone, Version=1.0.0.0")));
        Assert.Equal("Gone.dll", Reported(() => NativeLibrary.Load("Gone", typeof(MessageBoxTests).Assembly, null)));
        // The name has to come from the inner exception, and its message says only Gone, so the
        // ending is added.
        Assert.Equal("Gone.dll", Reported(() => throw new TypeInitializationException("Art", new DllNotFoundException("Unable to load DLL 'Gone' or one of its dependencies"))));

        Assert.Null(Reported(() => File.OpenRead("/gone.txt")));
        // A message worded like a failed load must not count when the exception is of another
        // type.
        Assert.Null(Reported(() => throw new InvalidOperationException("'Gone', Version=1")));
    }

    private static string? Reported(Action work) => MessageBox.MissingLibrary(Record.Exception(work)!);
}
