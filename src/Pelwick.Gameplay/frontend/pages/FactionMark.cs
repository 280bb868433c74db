namespace Pelwick.Gameplay;

/// <summary>A small piece in the colour of one faction, on a button that chooses it.</summary>
public sealed class FactionMark : Component
{
    /// <summary>The button for all factions has none.</summary>
    public static void Show(Node button, string? faction)
    {
        if (button.Find<FactionMark>(includeInactive: true) is not { } mark)
            return;
        mark.Node.Active = !string.IsNullOrEmpty(faction);
        mark.Node.Get<Graphic>()!.Color = FactionCatalog.ColorOf(faction);
    }
}
