namespace Pelwick.Gameplay;

/// <summary>The window that offers several options. It is as large as they need.</summary>
public sealed class AuthoredSkillChoiceView : Component
{
    public Node Canvas = null!;
    public Text Prompt = null!;
    public Image Timer = null!;

    /// <summary>Holds the options in a grid, and keeps its distance from the window's edges.</summary>
    public Node Content = null!;

    /// <summary>One option.</summary>
    public Button Template = null!;

    private int maximumColumns;
    private float authoredWidth;

    /// <summary>Columns that nothing stands in are taken out of the window, and rows as well.</summary>
    public void RefreshWindowSize()
    {
        if (!Content.Exists() || Prompt.OrNone()?.Node.Parent is not { } window || Content.Get<Grid>() is not { } grid)
            return;
        if (maximumColumns == 0)
        {
            maximumColumns = Math.Max(1, grid.Columns);
            authoredWidth = window.Width;
        }

        var options = Math.Max(1, Content.Children.Count(child => child.Exists() && child.Active));
        grid.Columns = Math.Min(maximumColumns, options);
        var (cell, step) = (grid.CellSize, grid.CellSize + grid.Spacing);
        window.Width = Math.Max(cell.X, authoredWidth - step.X * (maximumColumns - grid.Columns));
        var rows = (options + grid.Columns - 1) / grid.Columns;
        window.Height += rows * step.Y - grid.Spacing.Y - Content.Height;
    }

    protected override IEnumerator? Start()
    {
        RefreshWindowSize();
        return null;
    }
}
