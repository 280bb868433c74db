using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// Who has which skill.
public static partial class Expansion16Controller
{
    /// <summary>The skills of each general, by its number.</summary>
    private static readonly List<GeneralSkillDefinition>[] Catalog = [.. GeneralCatalog.Skills.Concat(Expansion16Catalog.Skills).OrderBy(general => general.Key).Select(general => general.Value)];

    /// <summary>The one test of whether a seat has a skill now. It is asked for every card and every seat.</summary>
    public static bool Has([NotNullWhen(true)] Player? p, string skill)
    {
        if (!p.Exists() || !p.AllSkillsEnabled)
            return false;

        if (p.pack.awakened && p.generalId == GeneralId.Sorrendt)
        {
            if (skill == "泰山压顶")
                return true;
            if (skill is "大胃袋" or "味真足")
                return false;
        }

        var definition = OwnSkill(p, skill);
        if (definition is null && !HasGained(p, skill))
            return false;
        return p.NonLockedSkillsEnabled || (definition ?? FindSkill(skill)) is { IsMandatory: true };
    }

    /// <summary>The first skill of that name, generals in the order of their numbers.</summary>
    public static GeneralSkillDefinition? FindSkill(string name)
    {
        foreach (var skills in Catalog)
        {
            foreach (var skill in skills)
            {
                if (skill.Name == name)
                    return skill;
                if (skill.SubSkills.FirstOrDefault(derived => derived.Name == name) is { } found)
                    return found;
            }
        }
        return null;
    }

    /// <summary>What the seat can do now, as players see it: its general's skills with all that the battle has changed.</summary>
    public static List<GeneralSkillDefinition> DisplaySkills(Player p)
    {
        var pack = p.pack;
        var skills = new List<GeneralSkillDefinition>(Catalog[(int)p.generalId]);
        skills.RemoveAll(skill => HasLost(p, skill.Name));

        if (ZodazevController.StateOf(p) is { Awakened: true })
            skills.Add(Expansion16Catalog.ReassembleSkill());

        if (pack.hasChengE)
            skills.Add(FindSkill("惩恶")!);

        if (pack.quennetRevived)
        {
            var devotion = skills.FindIndex(skill => skill.Name == "殉情");
            if (devotion >= 0)
                skills[devotion] = EnhancedDevotion();
        }

        if (pack.awakened && p.generalId == GeneralId.Sorrendt)
        {
            skills.RemoveAll(skill => skill.Name is "大胃袋" or "味真足");
            skills.Add(FindSkill("泰山压顶")!);
        }

        if (pack.copiedSkill == "做鸡")
            skills.Add(FindSkill("制作成吉思鸡")!);

        if (!string.IsNullOrEmpty(pack.copiedSkill))
        {
            var copy = pack.copiedSkill == "殉情" && QuennetEnhanced(p) ? EnhancedDevotion() : FindSkill(pack.copiedSkill);
            if (copy is not null)
                skills.Add(copy);
        }
        return skills;
    }

    /// <summary>Two skills go for good when they have done their work.</summary>
    private static bool HasLost(Player p, string skill) => skill switch
    {
        "Voskane之力" => p.voskaneLost,
        "濠梁之辩" => p.pack.debateLost,
        _ => false,
    };

    private static GeneralSkillDefinition? OwnSkill(Player p, string skill)
    {
        foreach (var definition in Catalog[(int)p.generalId])
        {
            if (definition.Name == skill)
                return definition;
        }
        return null;
    }

    private static bool HasGained(Player p, string skill)
        => p.pack.copiedSkill == skill
            || (p.pack.hasChengE && skill == "惩恶")
            || (skill == "重组Zodazev" && ZodazevController.StateOf(p) is { Awakened: true });
}
