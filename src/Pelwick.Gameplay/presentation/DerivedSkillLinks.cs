namespace Pelwick.Gameplay;

/// <summary>
/// On a label with the texts of skills: names of generals, skills, cards and other things become links, and a click on
/// one explains it.
/// </summary>
public sealed partial class DerivedSkillLinks : Component, IPointerClick
{
    /// <summary>The one popup that a click has made, and the label that it belongs to.</summary>
    private static Node? popup;
    private static DerivedSkillLinks? popupOrigin;

    /// <summary>A popup laid out beside the label; it takes the place of the ones that clicks make.</summary>
    public AuthoredSkillPopup? authoredPopup;

    private Text? label;

    /// <summary>By the name that a link bears in the text.</summary>
    private readonly Dictionary<string, Target> links = [];

    /// <summary>The skills that the label shows.</summary>
    private List<GeneralSkillDefinition> ownListed = [];
    private HashSet<string> ownListedNames = [];

    /// <summary>These and everything that belongs to them.</summary>
    private HashSet<GeneralSkillDefinition> available = [];

    /// <summary>Every name to look for, longest first.</summary>
    private List<string> names = [];

    /// <summary>Whose skills they are, when some general has just these.</summary>
    private string? currentGeneralName;

    /// <summary>Makes a label ready for the texts of these skills, which <see cref="Describe(GeneralSkillDefinition?)"/> writes.</summary>
    public static DerivedSkillLinks Bind(Text text, IEnumerable<GeneralSkillDefinition?>? skills)
    {
        var component = text.Node.GetOrAdd<DerivedSkillLinks>();
        component.label = text;
        component.authoredPopup?.Close();
        component.CloseOwnPopup();
        component.Learn([.. (skills ?? []).OfType<GeneralSkillDefinition>().Distinct()]);
        text.CatchesPointer = true;
        text.Rich = true;
        return component;
    }

    /// <summary>Writes every skill of a general onto a label.</summary>
    /// <param name="gap">Between the name of a skill and its description.</param>
    public static void ShowSkills(Text text, GeneralId general, string gap)
    {
        var skills = GeneralCatalog.GetSkills(general);
        var links = Bind(text, skills);
        text.Content = GeneralCatalog.Get(general).Preface + string.Join("\n\n", skills.Select(skill => $"<color=#F8D498>【{skill.Name}】</color>{gap}{links.Describe(skill)}"));
    }

    public void OnPointerClick(PointerEvent data)
    {
        if (label?.LinkAt(data.Position) is not { } id || !links.TryGetValue(id, out var target))
            return;
        GameAudioManager.Instance?.PlayUiClick();
        Open(target);
    }

    /// <summary>As a click on its name in the text does.</summary>
    public void Open(Card card) => Open(TargetOf(card));

    public void Open(GeneralId general) => Open(Catalog.Find(target => target.General == general)!);

    private void Open(Target target)
    {
        var known = target.General is { } general ? GeneralCatalog.GetSkills(general) : ownListed;
        if (authoredPopup.Exists())
            authoredPopup.Show(Explain(target), known);
        else if (Node.Above<Canvas>() is { } canvas)
            OpenPopup(canvas.Node, Explain(target), known);
    }

    /// <summary>For whatever opens over a page with such texts: the popup would lie on top of it.</summary>
    public static void ClosePopup()
    {
        popup.OrNone()?.Destroy();
        // They would keep the whole page in memory.
        (popup, popupOrigin) = (null, null);
    }

    protected override void OnDisable() => CloseOwnPopup();

    private void Learn(List<GeneralSkillDefinition> skills)
    {
        links.Clear();
        ownListed = skills;
        ownListedNames = [.. skills.Select(skill => skill.Name)];
        available = [.. WithSubSkills(skills)];
        names = [.. Catalog.Select(target => target.Name).Concat(ownListedNames).Concat(BlockerNames).Distinct().OrderByDescending(name => name.Length)];
        currentGeneralName = Enum.GetValues<GeneralId>()
            .Where(id => GeneralCatalog.GetSkills(id).Select(skill => skill.Name).SequenceEqual(skills.Select(skill => skill.Name)))
            .Select(id => GeneralCatalog.Get(id).Name).FirstOrDefault();
    }

    private void OpenPopup(Node canvas, GeneralSkillDefinition skill, List<GeneralSkillDefinition> known)
    {
        // A link inside the popup replaces it; it still belongs to the label below.
        var origin = popup.Exists() && Node.IsBelow(popup) ? popupOrigin : this;
        popup.OrNone()?.Destroy();
        var host = GameplayAssets.Create<AuthoredSkillPopupHost>("UI/SkillPopupHost", canvas);
        popup = host.Node;
        popupOrigin = origin;
        host.Popup.Show(skill, known, host.Node.Destroy);
    }

    private void CloseOwnPopup()
    {
        if (ReferenceEquals(popupOrigin, this))
            ClosePopup();
    }

    private static GeneralSkillDefinition Explain(Target target)
    {
        if (target.Skill is { } skill)
            return skill;
        var text = target.Description;
        if (target.Kind is not (Kind.Skill or Kind.General) && !text.StartsWith(target.KindLabel, StringComparison.Ordinal))
            text = $"{target.KindLabel}\n{text}";
        return new(target.Name, text, isActive: false);
    }
}
