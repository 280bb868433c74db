namespace Pelwick.Gameplay;

/// <summary>What each general says: the lines of the voice catalog, and those that the five classic generals always have.</summary>
public static class GeneralVoiceLibrary
{
    private const string DeathSkill = "阵亡";

    private static Dictionary<GeneralId, List<Entry>>? byGeneral;

    /// <summary>In catalog order.</summary>
    public static IReadOnlyList<Entry> GetEntries(GeneralId general)
        => EnsureLoaded().TryGetValue(general, out var entries) ? entries : [];

    private static Dictionary<GeneralId, List<Entry>> EnsureLoaded()
        => byGeneral ??= Read(GameplayAssets.Load<string>("GeneralVoiceCatalog"));

    internal static Dictionary<GeneralId, List<Entry>> Read(string? catalog)
    {
        Dictionary<GeneralId, List<Entry>> found = [];
        foreach (var entry in ReadEntries(catalog))
            AddEntry(found, entry);
        AddClassic(found, GeneralId.Tarnovel, "武圣", "wusheng");
        AddClassic(found, GeneralId.Brisdane, "咆哮", "paoxiao");
        AddClassic(found, GeneralId.Olvercast, "烈弓", "liegong");
        AddClassic(found, GeneralId.Selkavin, "铁骑", "tieqi");
        AddClassic(found, GeneralId.Drummet, "龙胆", "longdan");
        return found;
    }

    private static Entry?[] ReadEntries(string? catalog)
    {
        if (catalog is null)
            return [];
        try
        {
            if (ProfileJson.FromJson<Catalog>(catalog)?.entries is not { } entries)
                return [];
            Log.Info($"GENERAL_VOICE_CATALOG_READY: {entries.Length} imported entries");
            return entries;
        }
        catch (Exception error)
        {
            Log.Error($"[GeneralVoiceLibrary] Invalid voice catalog: {error.Message}");
            return [];
        }
    }

    private static void AddEntry(Dictionary<GeneralId, List<Entry>> found, Entry? entry)
    {
        if (string.IsNullOrEmpty(entry?.resourcePath) || !Enum.TryParse<GeneralId>(entry.generalId, out var general))
            return;
        if (!found.TryGetValue(general, out var entries))
            found[general] = entries = [];
        if (!entries.Exists(known => known.resourcePath == entry.resourcePath && known.kind == entry.kind && known.skill == entry.skill))
            entries.Add(entry);
    }

    private static void AddClassic(Dictionary<GeneralId, List<Entry>> found, GeneralId general, string skill, string stem)
    {
        Add("skill", skill, stem + "_1", 1);
        Add("skill", skill, stem + "_2", 2);
        Add("death", DeathSkill, "death", 0);

        void Add(string kind, string said, string file, int variant) => AddEntry(found, new()
        {
            generalId = general.ToString(),
            skill = said,
            kind = kind,
            resourcePath = $"Audio/Generals/{general.ToString().ToLowerInvariant()}/{file}",
            sourceFile = file + ".wav",
            variant = variant,
            text = "",
        });
    }

    public sealed class Catalog
    {
        public Entry?[]? entries;
    }

    /// <summary>One recorded line, or music of the general's own.</summary>
    public sealed class Entry
    {
        /// <summary>The member name of its <see cref="GeneralId"/>.</summary>
        public string? generalId;

        /// <summary>The skill that it belongs to; for other kinds the word under which it is listed.</summary>
        public string? skill;

        /// <summary>"skill", "kill", "death", "bgm" or "other".</summary>
        public string? kind;
        public string resourcePath = "";
        public string? sourceFile;

        /// <summary>The moment within a skill for which it was recorded, where there are several.</summary>
        public string? cue;
        public int variant;
        public string? text;

        /// <summary>"machine_draft" where nobody has checked the text yet.</summary>
        public string? transcriptStatus;
        public float durationSeconds;

        /// <summary>The skill comes so often that a new line waits until the last has been said.</summary>
        public bool avoidOverlap;
    }
}
