/*
 * SetSelected applies one flag to the motion, outline, marker and edges together, after checking
 * that the marker and edges are there.
 */
namespace Pelwick.Gameplay;

/// <summary>Shows which of the offered generals is chosen: it rises, and gets a marker and a golden edge.</summary>
public sealed class GeneralSelectionHighlight : Component
{
    private const int Edges = 4;

    private static readonly Color IdleOutline = new(0.38f, 0.27f, 0.14f, 0.45f);
    private static readonly Color SelectedOutline = new(1, 0.65f, 0.16f, 0.85f);
    private static readonly Vector2 IdleOutlineSize = new(1, 1);
    private static readonly Vector2 SelectedOutlineSize = new(5, -5);

    public Node? authoredMarker;
    public Image[]? authoredEdges;
    public Color selectedEdge = new(1, 0.83f, 0.41f);

    public void SetSelected(bool selected)
    {
        // Checked before anything changes, so a missing marker, or an edge array that is null or
        // not four long, leaves the look as it was.
        if (!authoredMarker.Exists() || authoredEdges is not { Length: Edges })
        {
            Log.Error($"GeneralSelectionHighlight requires an editor-authored marker and four edges: {Node.Name}");
            return;
        }
        Node.GetOrAdd<UiSelectionMotion>().SetSelected(selected);
        // The outline is optional: without one the other signs still change.
        if (Node.Get<Outline>() is { } outline)
        {
            outline.Color = selected ? SelectedOutline : IdleOutline;
            outline.Distance = selected ? SelectedOutlineSize : IdleOutlineSize;
        }
        authoredMarker.Active = selected;
        // Unchosen edges stay active and only turn transparent, while the marker is switched off.
        foreach (var edge in authoredEdges)
            edge.Color = selected ? selectedEdge : Color.Clear;
    }
}
