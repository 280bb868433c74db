namespace Pelwick.Platform;

/// <summary>Finds components by the names that content files give: those of the platform, then those of the game's
/// assemblies, whose namespaces bear the assemblies' names. "Page.Part" is a component that belongs to another.</summary>
internal static class ComponentTypes
{
    private static readonly Dictionary<string, Type> Known = [];

    public static Type? Find(string name)
    {
        if (Known.TryGetValue(name, out var type))
            return type;
        type = AppDomain.CurrentDomain.GetAssemblies()
            .Where(assembly => assembly.GetName().Name!.StartsWith("Pelwick.", StringComparison.Ordinal))
            .OrderByDescending(assembly => assembly == typeof(ComponentTypes).Assembly)
            .Select(assembly => assembly.GetType($"{assembly.GetName().Name}.{name.Replace('.', '+')}"))
            .FirstOrDefault(found => found is { IsAbstract: false } && typeof(Component).IsAssignableFrom(found));
        if (type is not null)
            Known[name] = type;
        return type;
    }
}
