namespace Pelwick.Platform;

/// <summary>On a button that closes a window or takes something back: Escape presses it, as long as a click would reach it.</summary>
public sealed class EscapeButton : Component
{
    private static readonly List<EscapeButton> Shown = [];

    protected override void OnEnable() => Shown.Add(this);

    protected override void OnDisable() => Shown.Remove(this);

    /// <returns>Whether there was one to press.</returns>
    internal static bool PressAny()
    {
        if (Shown.FindLast(key => key.IsReachable) is not { } pressed)
            return false;
        pressed.Node.Get<Button>()!.Click();
        return true;
    }

    private bool IsReachable
        => Node.Get<Button>() is { IsInteractable: true } && DisplayList.At(Node.WorldRect.Center)?.IsBelow(Node) == true;
}
