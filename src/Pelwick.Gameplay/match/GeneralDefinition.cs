namespace Pelwick.Gameplay;

/// <summary>One general as the tables describe it.</summary>
public sealed class GeneralDefinition(GeneralId id, string name, string faction, int maxHp, string skillName, string skillText)
{
    public GeneralId Id { get; } = id;

    public string Name { get; } = ContentProfile.DisplayName(id, name);

    public int MaxHp { get; } = maxHp;

    /// <summary>The names of the skills for display, joined by " / ".</summary>
    public string SkillName { get; } = skillName;

    public string SkillText { get; } = ContentProfile.Scrub(skillText);

    public string Faction { get; } = faction;
}
