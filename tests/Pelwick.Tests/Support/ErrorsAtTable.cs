using System.Reflection;
using Xunit.Sdk;
using Xunit.v3;

namespace Pelwick.Tests;

/// <summary>Fails a test at whose table the game has logged an error, beside whatever else fails it: most errors cost a
/// battle no more than that line.</summary>
[AttributeUsage(AttributeTargets.Assembly)]
public sealed class ErrorsAtTable : BeforeAfterTestAttribute
{
    private static string? first;

    /// <summary>Whose error it is: after a constructor that has failed, nobody asks for it.</summary>
    private static ITest? watched;

    /// <summary>The test provokes them.</summary>
    public static bool AreMeant { get; set; }

    /// <summary>From now to the end of the test.</summary>
    public static void Watch()
    {
        if (watched != TestContext.Current.Test)
            (first, watched) = (null, TestContext.Current.Test);
        Log.Written -= Note;
        Log.Written += Note;
    }

    public override void After(MethodInfo methodUnderTest, IXunitTest test)
    {
        Log.Written -= Note;
        var error = AreMeant || watched != test ? null : first;
        (first, AreMeant) = (null, false);
        Assert.True(error is null, error);
    }

    private static void Note(LogLevel level, string message)
    {
        if (level >= LogLevel.Error)
            first ??= message;
    }
}
