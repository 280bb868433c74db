using Xunit.Sdk;
using Xunit.v3;

namespace Pelwick.Tests;

/// <summary>The same order on every machine. The runner's own depends on the folder in which the tests lie.</summary>
public sealed class ByName : ITestCollectionOrderer, ITestMethodOrderer
{
    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> collections) where T : ITestCollection
        => [.. collections.OrderBy(collection => collection.TestCollectionDisplayName)];

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> methods) where T : notnull, ITestMethod
        => [.. methods.OrderBy(method => method?.MethodName)];
}
