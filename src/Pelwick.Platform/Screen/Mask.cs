namespace Pelwick.Platform;

/// <summary>Cuts off what the objects below this one draw outside its rectangle.</summary>
public sealed class Mask : Component
{
    protected override void OnEnable() => Painter.Touch();

    protected override void OnDisable() => Painter.Touch();
}
