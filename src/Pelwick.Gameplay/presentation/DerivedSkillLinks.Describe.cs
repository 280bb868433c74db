using System.Text;

namespace Pelwick.Gameplay;

// Writing a skill's text with its links, and finding out what a name in it stands for.
public sealed partial class DerivedSkillLinks
{
    private const string Bounds = "、，。；：,.!?\"' \t\n\r";
    private const string OpenBounds = Bounds + "（(【「";
    private const string CloseBounds = Bounds + "）)】」和或";

    /// <summary>Cards whose one character is part of many other words.</summary>
    private const string StrictShortNames = "杀闪桃酒";

    /// <summary>In which order things of one name are preferred to each other.</summary>
    private static readonly Kind[] KindsByRank = [Kind.General, Kind.Equipment, Kind.Card, Kind.Mark, Kind.Form];

    /// <summary>The skill's description as rich text.</summary>
    public string Describe(GeneralSkillDefinition? skill)
    {
        if (skill is not { Description: { Length: > 0 } text })
            return "";
        var written = new StringBuilder();
        for (var at = 0; at < text.Length;)
        {
            if (names.Find(candidate => StandsAt(text, at, candidate)) is not { } name)
            {
                written.Append(text[at++]);
                continue;
            }
            if (Resolve(name, skill) is { } target)
                WriteLink(written, target);
            else
                written.Append(name);
            at += name.Length;
        }

        var separator = "\n可查看：";
        foreach (var hidden in skill.SubSkills)
        {
            if (ownListedNames.Contains(hidden.Name) || text.Contains(hidden.Name, StringComparison.Ordinal))
                continue;
            written.Append(separator);
            WriteLink(written, new(hidden.Name, Kind.Skill, hidden.Description) { Skill = hidden });
            separator = "、";
        }
        return written.ToString();
    }

    /// <summary>What a seat's mark or title stands for; nothing where its words say it all.</summary>
    /// <param name="owner">Several generals may have a skill of that name.</param>
    internal static string NoteOn(string mark, GeneralDefinition owner)
    {
        var word = mark.Split(' ')[0] switch
        {
            "暗置" => "漂泊",
            "余命" => "九命",
            "对峙" => "Ostravel",
            "逍遥" => "逍遥牌堆",
            "醉酒" => "酒",
            // The skills of these names speak to their owner, not to the seat with the mark.
            "护子" => "护",
            "蛊惑" => "凑企鹅标记",
            "阴" or "阳" => owner.Id == GeneralId.BearPair ? "双绷" : "凶悍",
            var name => name,
        };
        return Catalog.Where(target => target.Kind != Kind.General && (word == target.Name || (target.Name.Length > 1 && word.Contains(target.Name))))
            .OrderByDescending(target => target.Name.Length).ThenByDescending(target => target.OwnerGeneralName == owner.Name)
            .Select(target => $"【{target.Name}】\n{target.Description}").FirstOrDefault("");
    }

    private static bool StandsAt(string text, int at, string name)
    {
        if (string.CompareOrdinal(text, at, name, 0, name.Length) != 0)
            return false;
        if (name.Length > 1 || !StrictShortNames.Contains(name[0]))
            return true;
        return (at == 0 || OpenBounds.Contains(text[at - 1])) && (at == text.Length - 1 || CloseBounds.Contains(text[at + 1]));
    }

    private void WriteLink(StringBuilder written, Target target)
    {
        var id = $"derived{links.Count}";
        links[id] = target;
        written.Append($"<link=\"{id}\"><color=#8FDCF4><u>{target.Name}</u></color></link>");
    }

    private Target? Resolve(string name, GeneralSkillDefinition current)
    {
        if (BlockerNames.Contains(name) || name == currentGeneralName)
            return null;
        var options = Catalog.FindAll(target => target.Name == name);
        var isOwn = name == current.Name || ownListedNames.Contains(name)
            || options.Exists(option => ownListedNames.Contains(option.CanonicalName));
        // The reader has the general's own skills before him; only something else of that name is news.
        if (isOwn)
            return FirstOf(options, Kind.General, Kind.Equipment);

        var skills = options.FindAll(option => option.Kind == Kind.Skill && option.Skill != current);
        return skills.Find(option => available.Contains(option.Skill!))
            ?? skills switch
            {
                [] => FirstOf(options, KindsByRank),
                [var only] => only,
                _ => skills.Find(option => current.Description.Contains(option.OwnerGeneralName!, StringComparison.Ordinal))
                    ?? Combine(name, skills),
            };
    }

    private static Target? FirstOf(List<Target> options, params Kind[] kinds)
        => kinds.Select(kind => options.Find(option => option.Kind == kind)).FirstOrDefault(option => option is not null);

    private static Target Combine(string name, List<Target> skills)
    {
        var versions = skills.Select(option => $"\n\n【{option.OwnerGeneralName}】{option.Description}").Distinct();
        return new(name, Kind.Skill, "以下武将拥有此技能，效果不同：" + string.Concat(versions));
    }
}
