namespace Pelwick.Platform;

/// <summary>Red, green, blue and opacity from 0 to 1.</summary>
public readonly record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1);
    public static readonly Color Black = new(0, 0, 0);
    public static readonly Color Clear = new(0, 0, 0, 0);

    /// <summary>The same colour with another opacity.</summary>
    public Color Alpha(float alpha) => this with { A = alpha };
}
