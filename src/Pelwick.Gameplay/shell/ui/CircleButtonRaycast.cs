namespace Pelwick.Gameplay;

/// <summary>Lets a round button answer only inside its circle.</summary>
public class CircleButtonRaycast : Component, IHitFilter
{
    public bool IsRaycastLocationValid(Vector2 screenPoint)
        => Vector2.Distance(Node.ToLocal(screenPoint), Node.Rect.Center) <= Math.Min(Node.Width, Node.Height) / 2;
}

// Nothing here uses what follows: the buttons over a portrait are no circles.
public sealed class PortraitActionHitFilter : CircleButtonRaycast;
