namespace Pelwick.Platform;

/// <summary>How many objects the files must name for a list of a component.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class CountAttribute(int count) : Attribute
{
    public int Count => count;
}
