namespace Pelwick.Platform;

/// <summary>On a button that closes a window or takes something back, or on a window that closes without one: Escape presses
/// it, as long as a click would reach it.</summary>
public sealed class EscapeButton : Component
{
    private static readonly List<EscapeButton> Shown = [];

    /// <summary>What the key does where there is no button.</summary>
    public Action? Pressed { get; set; }

    protected override void OnEnable() => Shown.Add(this);

    protected override void OnDisable() => Shown.Remove(this);

    internal static void PressAny()
    {
        // A window without a button lies over what is asked below it, even if the question came later.
        var top = Shown.FindLast(key => key.Pressed is not null && key.IsReachable) ?? Shown.FindLast(key => key.IsReachable);
        if (top is not null)
            (top.Pressed ?? top.Node.Get<Button>()!.Click)();
    }

    private bool IsReachable
        => (Pressed is not null || Node.Get<Button>() is { IsInteractable: true }) && DisplayList.At(Node.WorldRect.Center)?.IsBelow(Node) == true;
}
