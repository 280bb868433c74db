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

    /// <summary>The way back, where there is one.</summary>
    public Button Cancel = null!;

    /// <summary>Tells what the skill does that an option names.</summary>
    public Node Explanation = null!;

    /// <summary>From the window's upper edge down to the hand.</summary>
    private const float Room = 393;

    private int maximumColumns;
    private Vector2 authoredSize;
    private Vector2 authoredCell;
    private Vector2 authoredPlace;

    public Button Add(string option)
    {
        var button = Template.Copy(Content);
        button.Node.Active = true;
        button.Node.Find<Text>()!.Content = option;
        if (Expansion16Controller.FindSkill(option) is { } skill)
            Explain(button, skill);
        return button;
    }

    private void Explain(Button option, GeneralSkillDefinition skill)
    {
        var explanation = Explanation.Copy(Explanation.Parent);
        explanation.Find<Text>()!.Content = $"【{skill.Name}】\n{skill.Description}";
        option.Node.Add<HoverReveal>().revealed = explanation;
    }

    /// <summary>It stands at the end of the last line.</summary>
    public Button AddCancel()
    {
        if (Content.Children.Count(child => child.Active) % Content.Get<Grid>()!.Columns == 0)
            new Node("Gap", Content);
        var button = Cancel.Copy(Content);
        button.Node.Active = true;
        return button;
    }

    /// <summary>Columns that nothing stands in are taken out of the window, and rows as well.</summary>
    public void RefreshWindowSize()
    {
        if (!Content.Exists() || Prompt.OrNone()?.Node.Parent is not { } window || Content.Get<Grid>() is not { } grid)
            return;
        if (maximumColumns == 0)
        {
            maximumColumns = Math.Max(1, grid.Columns);
            (authoredSize, authoredCell, authoredPlace) = (window.Rect.Size, grid.CellSize, window.Position);
        }

        var options = Math.Max(1, Content.Children.Count(child => child.Exists() && child.Active));
        grid.Columns = Math.Min(maximumColumns, options);
        var rows = (options + grid.Columns - 1) / grid.Columns;
        var frame = window.Height - Content.Height;
        var highestCell = (Room - frame + grid.Spacing.Y) / rows - grid.Spacing.Y;
        var cell = authoredCell with { Y = Math.Min(authoredCell.Y, highestCell) };
        grid.CellSize = cell;
        var step = cell + grid.Spacing;
        window.Width = Math.Max(cell.X, authoredSize.X - step.X * (maximumColumns - grid.Columns));
        window.Height = frame + rows * step.Y - grid.Spacing.Y;
        // A larger one grows downwards, for above it are the seats.
        window.Position = authoredPlace - new Vector2(0, Math.Max(0, window.Height - authoredSize.Y) / 2);
    }

    protected override IEnumerator? Start()
    {
        RefreshWindowSize();
        return null;
    }
}
