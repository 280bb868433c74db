namespace Pelwick.Gameplay;

/// <summary>One general as the tables describe it.</summary>
public sealed class GeneralDefinition(GeneralId id, string name, string faction, int maxHp, string skillName, string skillText, string preface = "")
{
    public GeneralId Id { get; } = id;

    public string Name { get; } = ContentProfile.DisplayName(id, name);

    public int MaxHp { get; } = maxHp;

    /// <summary>The names of the skills for display, joined by " / ".</summary>
    public string SkillName { get; } = skillName;

    /// <summary>How the general begins a battle, where that is not unhurt: a line of its own before the skills.</summary>
    public string Preface { get; } = preface;

    public string SkillText { get; } = ContentProfile.Scrub(preface + skillText);

    public string Faction { get; } = faction;
}
