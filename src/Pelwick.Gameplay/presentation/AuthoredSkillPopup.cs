namespace Pelwick.Gameplay;

/// <summary>A small window with one skill or thing: its name, and its text with links of its own.</summary>
public sealed class AuthoredSkillPopup : Component
{
    public Text title = null!;
    public Text body = null!;
    public ScrollView scroll = null!;
    public Button closeButton = null!;

    private Action? closed;

    /// <param name="available">The skills that the reader has before him anyway.</param>
    /// <param name="onClosed">Called once; another skill shown in this window takes its place.</param>
    public void Show(GeneralSkillDefinition skill, IEnumerable<GeneralSkillDefinition> available, Action? onClosed = null)
    {
        var links = DerivedSkillLinks.Bind(body, available);
        title.Content = $"【{skill.Name}】";
        body.Content = links.Describe(skill);
        closeButton.OnClick(Close);
        Node.Active = true;
        Node.Index = int.MaxValue;
        scroll.NormalizedPosition = Vector2.One;
        closed = onClosed;
    }

    public void Close()
    {
        Node.Active = false;
        var told = closed;
        closed = null;
        told?.Invoke();
    }

    // Nothing here calls what follows: the picture on the button is its mark.
    public void EnsureCloseMark()
    {
        if (closeButton.Node.Find<Text>(includeInactive: true) is { Content: "" } mark)
            mark.Content = "×";
    }
}
