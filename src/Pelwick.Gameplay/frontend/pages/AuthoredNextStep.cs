namespace Pelwick.Gameplay;

/// <summary>Makes one of the buttons below it orange: the one under the pointer, or else the first, of those that take
/// the player further.</summary>
public sealed class AuthoredNextStep : Component
{
    private AuthoredStepButton? pointed;

    /// <summary>To be called when what is shown, or what the player can do, has changed.</summary>
    public void Refresh()
    {
        var buttons = Node.All<AuthoredStepButton>(includeInactive: false);
        var next = pointed is { IsOpen: true } ? pointed : buttons.Find(button => button.IsOpen);
        foreach (var button in buttons)
            button.Show(button == next);
    }

    public void Point(AuthoredStepButton? button)
    {
        pointed = button;
        Refresh();
    }
}
