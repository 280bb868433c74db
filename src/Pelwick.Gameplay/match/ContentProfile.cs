namespace Pelwick.Gameplay;

/// <summary>
/// The release names. Some generals are called differently in the sources than in the game: every shown name and text
/// passes through here, and every address of art.
/// </summary>
/// <remarks>The general catalogs call this while they are made, so nothing here may ask them.</remarks>
public static class ContentProfile
{
    public const string Meme = "Meme";
    public const string Clean = "Clean";
    public const string CleanArtRoot = "Generals/Clean/";

    private const string SourceArtRoot = "Generals/";

    private static readonly Entry[] Table =
    [
        new(GeneralId.Pardoven, "Pardoven", "顾空庭", [], ["Generals/Pardoven", "Generals/PardovenEmpty"]),
        new(GeneralId.Korrimund, "Korrimund", "钟三生", [],
            ["Generals/Korrimund", "Generals/KorrimundSprite", "Generals/KorrimundQiaolezi", "Generals/KorrimundTrain",
             "Generals/SkillCutouts/KorrimundSprite", "Generals/SkillCutouts/KorrimundQiaolezi",
             "Generals/SkillCutouts/KorrimundTrain"]),
        new(GeneralId.Beskorn, "Beskorn", "岑铁肘", [],
            ["Generals/Beskorn", "Generals/StoryCutouts/Beskorn", "Generals/StoryCutouts/BeskornFramed>StoryCutouts/Beskorn",
             "Generals/StoryCutouts/BeskornDialogue>StoryCutouts/Beskorn"]),
        new(GeneralId.FembrillTollaver, "Tollaver和Fembrill", "石柯双杰", ["Tollaver/Fembrill", "Tollaver"],
            ["Generals/Tollaver和Fembrill>FembrillTollaver"]),
        new(GeneralId.Haskerel, "理塘Haskerel", "苏豹行", ["Haskerel"], ["Generals/Expansion16/Haskerel"]),
        new(GeneralId.Plossen, "Plossen", "靳索", [],
            ["Generals/Expansion16/Plossen", "Generals/Expansion16/PlossenAwakened", "Generals/SkillCutouts/PlossenAwakened"]),
        new(GeneralId.Quennet, "Quennet", "沉潮", [],
            ["Generals/Expansion16/Quennet", "Generals/Expansion16/QuennetRevived", "Generals/SkillCutouts/Quennet",
             "Generals/SkillCutouts/QuennetRevived"]),
        new(GeneralId.Emperor, "Ombrevale", "苍诏", [], ["Generals/Expansion16/Emperor", "Generals/SkillCutouts/Emperor"]),
        new(GeneralId.Ilvarsk, "我的世界Ilvarsk", "寒步客", ["Ilvarsk"], ["Generals/Expansion16/Ilvarsk"]),
        new(GeneralId.Wimbrace, "Wimbrace", "申满注", [], ["Generals/Expansion16/Wimbrace"]),
        new(GeneralId.Gavrolt, "Gavrolt", "韦倚棚", [], ["Generals/Expansion16/Gavrolt"]),
        new(GeneralId.Sorrendt, "Sorrendt", "贲味足", [],
            ["Generals/Expansion16/Sorrendt", "Generals/Expansion16/SorrendtExpanded", "Generals/SkillCutouts/SorrendtExpanded"]),
        new(GeneralId.OneOneSeven, "117", "御游", [], ["Generals/Expansion16/OneOneSeven"]),
        new(GeneralId.LiuHuaQiang, "刘华强", "严较劲", [],
            ["Generals/Expansion16/LiuHuaQiang", "Generals/SkillCutouts/LiuHuaQiang"]),
        new(GeneralId.King, "king", "沧酿", [], ["Generals/Expansion16/King", "Generals/Expansion16/KingFrozen"]),
        new(GeneralId.CokeSamurai, "coke（武士）", "柊浪", [],
            ["Generals/Expansion16/CokeSamurai", "Generals/SkillCutouts/CokeSamurai"]),
        new(GeneralId.Coke, "coke", "裴飒", [], ["Generals/Expansion16/Coke"]),
        new(GeneralId.ToyokawaSakiko, "丰川祥子", "绮湮", ["祥子"],
            ["Generals/Expansion16/ToyokawaSakiko", "Generals/SkillCutouts/ToyokawaSakiko"]),
        new(GeneralId.MisumiUika, "三角初华", "铃澄", ["初华"], ["Generals/Expansion16/MisumiUika"]),
        new(GeneralId.Dazirod, "若叶睦（战斗形态）", "堇刃（战斗形态）", ["若叶睦"],
            ["Generals/Expansion16/Dazirod", "Generals/SkillCutouts/Dazirod"]),
        new(GeneralId.Anon, "千早爱音", "阳铃", ["爱音"], ["Generals/Expansion16/Anon", "Generals/Skins/AnonStage"]),
        new(GeneralId.Duzu, "素世", "浅掩", ["长崎素世"], ["Generals/Expansion16/Duzu", "Generals/Skins/DuzuTwilight"]),
        new(GeneralId.BearPair, "熊大熊二", "苍褐双熊", [], ["Generals/Expansion16/BearPair"]),
        new(GeneralId.Belial, "贝利亚", "黯劫", [], ["Generals/Expansion16/Belial"]),
        new(GeneralId.Trevallic, "Trevallic", "霖止", [],
            ["Generals/Trevallic>Trevallic", "Generals/Trevallic（时间静止）>TrevallicTimeFreeze",
             "Generals/Trevallic（呼风唤雨）>TrevallicRain", "Generals/Trevallic（狮身人）>TrevallicLion"]),
        new(GeneralId.Him, "him", "赫临", [], ["Generals/Him"]),
    ];

    /// <summary>Has a release name, while its art stays under the source name.</summary>
    private static readonly Entry NameOnly = new(GeneralId.MeituanMouse, "美团老鼠", "黄色老鼠", [], []);

    private static readonly string[] NameOnlyFolders =
        ["Generals/", "Generals/BattleArt/", "Generals/FullArt/", "Generals/SkillCutouts/", "Generals/StoryCutouts/"];

    /// <summary>Art of generals that keep their names.</summary>
    private static readonly string[] ArtOnly =
    [
        "Generals/Vellicor>Vellicor", "Generals/BattleArt/Vellicor>Vellicor", "Generals/FullArt/Vellicor>Vellicor",
        "Generals/SkillCutouts/Vellicor>SkillCutouts/Vellicor", "Generals/Skins/VellicorKunPeng>Skins/VellicorKunPeng",
        "Generals/NewFive/大运>DaYun", "Generals/Butterfly>Butterfly", "Generals/Expansion16/Chicken>Expansion16/Chicken",
    ];

    private static Dictionary<GeneralId, Entry>? byId;

    /// <summary>In the order in which the addresses were added: of two that come to the same alias the first has it.</summary>
    private static readonly OrderedDictionary<string, string> artMap = [];

    /// <summary>Longest first, so that a name which contains a shorter one is replaced as a whole.</summary>
    private static (string Source, string Release)[] textMap = [];

    public static string Current => Clean;

    public static bool IsClean => Current == Clean;

    public static Entry? Find(GeneralId id)
    {
        Ensure();
        return byId!.GetValueOrDefault(id);
    }

    public static string DisplayName(GeneralId id, string memeName) => IsClean ? Find(id)?.CleanName ?? memeName : memeName;

    /// <summary>The text with every source name in it replaced.</summary>
    public static string Scrub(string text)
    {
        if (!IsClean || string.IsNullOrEmpty(text))
            return text;
        Ensure();
        return Replace(text);
    }

    /// <summary>Where the art for an address lies; a source name and its release name lead to the same place.</summary>
    public static string ResolveArt(string address)
    {
        if (!IsClean || string.IsNullOrEmpty(address))
            return address;
        Ensure();
        return artMap.GetValueOrDefault(address, address);
    }

    public static void Ensure()
    {
        if (byId is not null)
            return;
        byId = [];
        List<(string Source, string Release)> texts = [];
        foreach (var entry in Table)
        {
            byId[entry.Id] = entry;
            if (!IsCommonWord(entry.Id))
                texts.Add((entry.MemeName, entry.CleanName));
            foreach (var name in entry.ShortNames)
                texts.Add((name, WithoutForm(entry.CleanName)));
            foreach (var art in entry.ArtAddresses)
                AddArt(art);
        }

        byId[NameOnly.Id] = NameOnly;
        texts.Add((NameOnly.MemeName, NameOnly.CleanName));
        foreach (var folder in NameOnlyFolders)
        {
            artMap[folder + NameOnly.MemeName] = folder + NameOnly.MemeName;
            artMap[folder + NameOnly.CleanName] = folder + NameOnly.MemeName;
        }
        foreach (var art in ArtOnly)
            AddArt(art);
        AddArt("Generals/PortraitCrops");

        textMap = [.. texts.OrderByDescending(pair => pair.Source.Length)];
        foreach (var (source, release) in artMap.ToArray())
            artMap.TryAdd(Replace(source), release);
    }

    /// <summary>Source names that mean something else in most texts.</summary>
    private static bool IsCommonWord(GeneralId id)
        => id is GeneralId.Him or GeneralId.OneOneSeven or GeneralId.King or GeneralId.Coke;

    private static string WithoutForm(string name) => name.IndexOf('（') is > 0 and var form ? name[..form] : name;

    /// <summary>A source address goes to the same place below the release folder, or to the one named after ">".</summary>
    private static void AddArt(string spec)
    {
        var source = spec;
        var target = spec[SourceArtRoot.Length..];
        if (spec.IndexOf('>') is >= 0 and var arrow)
            (source, target) = (spec[..arrow], spec[(arrow + 1)..]);
        artMap[source] = CleanArtRoot + target;
    }

    private static string Replace(string text)
    {
        foreach (var (source, release) in textMap)
            text = text.Replace(source, release, StringComparison.Ordinal);
        return text;
    }

    /// <summary>One general that has a release name.</summary>
    /// <param name="ShortNames">Other forms of the source name that occur in texts.</param>
    /// <param name="ArtAddresses">Source addresses, with ">" and another place where the release art lies elsewhere.</param>
    public sealed record Entry(GeneralId Id, string MemeName, string CleanName, string[] ShortNames, string[] ArtAddresses);

    // Nothing here calls what follows.
    /// <summary>Every address under which the sources ask for art that has a release form.</summary>
    public static IEnumerable<string> MemeArtAddresses()
        => Table.SelectMany(entry => entry.ArtAddresses).Concat(ArtOnly).Select(spec => spec.Split('>')[0]);
}
