using System.Text;

namespace Pelwick.Gameplay;

/// <summary>
/// One skill. Its name is its identity, and the first characters of its rule text decide its kind: the text that
/// players read is also the label that the rules act on.
/// </summary>
public sealed class GeneralSkillDefinition(
    string name, string description, bool isActive, IReadOnlyList<GeneralSkillDefinition>? subSkills = null)
{
    public string Name { get; } = name;

    public string Description { get; } = ContentProfile.Scrub(description);

    /// <summary>The owner starts the skill from a button.</summary>
    public bool IsActive { get; } = isActive;

    /// <summary>Skills that are granted, unlocked or derived through this one.</summary>
    public IReadOnlyList<GeneralSkillDefinition> SubSkills { get; } = subSkills ?? [];

    public bool IsLocked => Begins("锁定技") || Begins("限定技，锁定技");

    /// <summary>Works even while the seat's other skills are disabled, and cannot be copied.</summary>
    public bool IsMandatory => IsLocked || Begins("觉醒技") || Begins("亡计");

    public bool IsDerived => Begins("派生技");

    /// <summary>The kind as players read it.</summary>
    public string TypeLabel
    {
        get
        {
            if (Begins("觉醒技"))
                return "觉醒技·强制发动";
            if (Begins("亡计"))
                return "亡计·强制发动";

            var label = IsLocked ? "锁定技" : "非锁定技";
            if (Begins("主公技"))
                label += "·主公技";
            if (Begins("限定技") || Begins("主公技，限定技"))
                label += "·限定技";
            if (Begins("转换技"))
                label += "·转换技";
            if (IsDerived)
                label += "·派生技";
            return label;
        }
    }

    /// <summary>The description with the skills that belong to it, one level deep.</summary>
    public string FullDescription
    {
        get
        {
            if (SubSkills.Count == 0)
                return Description;
            var text = new StringBuilder(Description).Append("\n\n").Append(Name).Append("的子技能：");
            foreach (var skill in SubSkills)
                text.Append("\n　【").Append(skill.Name).Append('】').Append(skill.Description);
            return text.ToString();
        }
    }

    private bool Begins(string label) => Description.StartsWith(label, StringComparison.Ordinal);
}
