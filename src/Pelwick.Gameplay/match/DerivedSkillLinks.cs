namespace Pelwick.Gameplay;

/// <summary>
/// On a label with the texts of skills: names of generals, skills, cards and other things become links, and a click on
/// one explains it.
/// </summary>
public sealed partial class DerivedSkillLinks : Component
{
    /// <summary>By the name that a link bears in the text.</summary>
    private readonly Dictionary<string, Target> links = [];

    /// <summary>The skills that the label shows.</summary>
    private readonly List<GeneralSkillDefinition> ownListed = [];
    private readonly HashSet<string> ownListedNames = [];

    /// <summary>These and everything that belongs to them.</summary>
    private readonly HashSet<GeneralSkillDefinition> available = [];

    /// <summary>Every name to look for, longest first.</summary>
    private List<string> names = [];

    /// <summary>Whose skills they are, when some general has just these.</summary>
    private string? currentGeneralName;

    internal void Bind(IEnumerable<GeneralSkillDefinition?>? skills)
    {
        links.Clear();
        ownListed.Clear();
        ownListed.AddRange((skills ?? []).OfType<GeneralSkillDefinition>().Distinct());
        ownListedNames.Clear();
        ownListedNames.UnionWith(ownListed.Select(skill => skill.Name));
        available.Clear();
        available.UnionWith(WithSubSkills(ownListed));
        names = [.. Catalog.Select(target => target.Name).Concat(ownListedNames).Concat(BlockerNames).Distinct().OrderByDescending(name => name.Length)];

        var shown = ownListed.Select(skill => skill.Name);
        currentGeneralName = Enum.GetValues<GeneralId>()
            .Where(id => GeneralCatalog.GetSkills(id).Select(skill => skill.Name).SequenceEqual(shown))
            .Select(id => GeneralCatalog.Get(id).Name).FirstOrDefault();
    }
}
