namespace Pelwick.Gameplay;

/// <summary>On the root of a skill's window: as long as one lies over the table, the table itself takes no clicks.</summary>
public sealed class ExpansionModalLifetime : Component
{
    protected override void OnEnable()
    {
        PlayerInfoPanel.Instance?.Hide();
        Expansion16UI.OpenCount++;
    }

    protected override void OnDisable() => Expansion16UI.OpenCount = Math.Max(0, Expansion16UI.OpenCount - 1);
}
