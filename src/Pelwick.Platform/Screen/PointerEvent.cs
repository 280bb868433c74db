using System.Numerics;

namespace Pelwick.Platform;

/// <summary>What the pointer did, as the objects that answer it are told.</summary>
public sealed class PointerEvent
{
    /// <summary>In pixels from the lower left of the screen; <see cref="Node.ToLocal"/> carries it into an object.</summary>
    public Vector2 Position { get; internal set; }

    /// <summary>The way since the last event, or the turns of the wheel. None when something has come under a pointer that
    /// rests.</summary>
    public Vector2 Delta { get; internal set; }

    /// <summary>The object that is being dragged.</summary>
    public Node? Dragged { get; internal set; }
}

/// <summary>Told for an object and everything above it.</summary>
public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent data);
}

public interface IPointerExit
{
    void OnPointerExit(PointerEvent data);
}

public interface IPointerDown
{
    void OnPointerDown(PointerEvent data);
}

/// <summary>Told wherever the pointer is let go, to the object that was pressed.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent data);
}

/// <summary>Pressed and let go on the same object, without a drag.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent data);
}

public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent data);
}

public interface IDrag
{
    void OnDrag(PointerEvent data);
}

/// <summary>Told to the object on which another one is dropped, before that one's drag ends.</summary>
public interface IDrop
{
    void OnDrop(PointerEvent data);
}

public interface IEndDrag
{
    void OnEndDrag(PointerEvent data);
}

public interface IScroll
{
    void OnScroll(PointerEvent data);
}

/// <summary>Lets an object that is not a rectangle say where it is hit.</summary>
public interface IHitFilter
{
    bool IsRaycastLocationValid(Vector2 screenPoint);
}
