namespace Pelwick.Gameplay;

/// <summary>Shows something only while the pointer is over the object or anything in it.</summary>
public sealed class HoverReveal : Component, IPointerEnter, IPointerExit
{
    public Node revealed = null!;

    public void OnPointerEnter(PointerEvent data) => revealed.Active = true;

    public void OnPointerExit(PointerEvent data) => revealed.Active = false;

    protected override void OnDisable() => revealed.Active = false;
}
