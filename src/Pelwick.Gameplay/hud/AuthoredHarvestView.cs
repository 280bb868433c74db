namespace Pelwick.Gameplay;

/// <summary>The parts of the window that shows public cards.</summary>
public sealed class AuthoredHarvestView : Component
{
    public Node Canvas = null!;
    public Node Window = null!;
    public Node Title = null!;
    public Button Fold = null!;
    public Text FoldLabel = null!;

    /// <summary>Height of the folded window.</summary>
    public float CollapsedHeight = 78;

    /// <summary>How far the chooser's line then stands from its upper edge.</summary>
    public float CollapsedChooserTop = 28;

    public Node Cards = null!;
    public Text Chooser = null!;
    public Text History = null!;
    public Image Timer = null!;
}
