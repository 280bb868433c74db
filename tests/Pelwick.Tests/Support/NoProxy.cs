using System.Runtime.CompilerServices;

namespace Pelwick.Tests;

/// <summary>Whoever runs the tests may reach the world through a proxy. It does not lead to the servers that they start here.</summary>
internal static class NoProxy
{
    [ModuleInitializer]
    internal static void Choose()
    {
        var named = Environment.GetEnvironmentVariable("no_proxy") ?? Environment.GetEnvironmentVariable("NO_PROXY");
        Environment.SetEnvironmentVariable("no_proxy", $"127.0.0.1,{named}");
    }
}
