namespace Pelwick.Gameplay;

/// <summary>The window that shows the cards lying on a general, in one row or in a grid that scrolls.</summary>
public sealed class AuthoredPileInspectorView : Component
{
    private const float NarrowestCell = 112;
    private const float WidestCell = 142;
    private const float CellProportion = 170 / 124f;

    /// <summary>Room for the light round the cards.</summary>
    private const float Glow = 12;

    public Text Title = null!;
    public Text Help = null!;

    /// <summary>The grid. What it is seen through is its parent.</summary>
    public Node Cards = null!;
    public Node Row = null!;
    public float RowSpacing = 215;

    /// <summary>The width for a row of cards that lie closer together the more there are.</summary>
    public float RowSpan = 1100;

    /// <summary>Of the faces in the row.</summary>
    public float LargeScale = 1.6f;
    public float CompactScale = 1.1f;
    public Node Empty = null!;
    public Button Close = null!;
    public Button Confirm = null!;
    public Image Timer = null!;

    private List<Card> pile = [];
    private List<Card> laidOut = [];
    private Action layOut = () => { };

    private Node Area => Cards.Parent!;

    public void Show(string title, string help, bool grid, bool asks)
    {
        Title.Content = title;
        Help.Content = help;
        Area.Active = grid;
        Row.Active = !grid;
        Empty.Active = false;
        Confirm.Node.Active = Timer.Node.Parent!.Active = asks;
    }

    /// <summary>Lays the cards out, and anew whenever others lie in the pile.</summary>
    public void Follow(List<Card> cards, Action show)
    {
        (pile, layOut) = (cards, show);
        Renew();
    }

    private void Renew()
    {
        laidOut = [.. pile];
        layOut();
    }

    protected override void Frame()
    {
        if (!laidOut.SequenceEqual(pile))
            Renew();
    }

    /// <summary>Makes the cells of the grid as large as one row of so many cards allows. From the eleventh card on it scrolls.</summary>
    public void FitGrid(int cards)
    {
        var grid = Cards.Get<Grid>()!;
        var width = Math.Clamp(Cards.Width / Math.Max(1, cards) - grid.Spacing.X, NarrowestCell, WidestCell);
        grid.CellSize = new(width, width * CellProportion);
        grid.Columns = (int)((Cards.Width + grid.Spacing.X) / (width + grid.Spacing.X));
        var fitsOneRow = cards <= grid.Columns;
        var margin = fitsOneRow ? MathF.Floor((Area.Height - grid.CellSize.Y) / 2) : Glow;
        grid.Padding = grid.Padding with { Top = margin, Bottom = margin };
    }
}
