namespace Pelwick.Gameplay;

/// <summary>The parts of the window that shows public cards.</summary>
public sealed class AuthoredHarvestView : Component
{
    public Node Canvas = null!;

    /// <summary>Spread out, to pick from ...</summary>
    public Node Window = null!;
    public Text Title = null!;
    public Node Cards = null!;
    public Text Chooser = null!;
    public Text History = null!;
    public Image Timer = null!;
    public Button Fold = null!;

    /// <summary>... or folded, a row of small cards beside the middle of the table.</summary>
    public Node Folded = null!;
    public Row smallCards = null!;
    public AuthoredCardFaceView smallCard = null!;
    public Image FoldedTimer = null!;
    public Button Unfold = null!;
}
