namespace Pelwick.Platform;

/// <summary>Shows that the pointer is over a large button, and leaves the clicks to that button, in which it lies.</summary>
public sealed class HoverLight : Selectable;
