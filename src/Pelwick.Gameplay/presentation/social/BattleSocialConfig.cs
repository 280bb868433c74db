namespace Pelwick.Gameplay;

/// <summary>What can be said and thrown at the table. Its content stands in a text of its own beside the program.</summary>
public sealed class BattleSocialConfig
{
    /// <summary>A line stays longer, the longer it is.</summary>
    public float bubbleSeconds = 4;
    public float giftTravelSeconds = 0.65f;
    public float giftImpactSeconds = 1.5f;
    public List<ChatLine?> lines = [];
    public List<Gift?> gifts = [];

    public static BattleSocialConfig Load() => Read(GameplayAssets.Load<string>("UI/BattleSocial/Config"));

    internal static BattleSocialConfig Read(string? text)
    {
        if (text is null)
            return BuiltIn();
        try
        {
            return ProfileJson.FromJson<BattleSocialConfig>(text) ?? new();
        }
        catch (Exception error)
        {
            Log.Warning($"[BattleSocial] {error.Message}");
            return BuiltIn();
        }
    }

    /// <summary>What a general may say: first the lines written for the chat, then, for the last generals, whatever else
    /// they have recorded.</summary>
    public IEnumerable<ChatLine> LinesFor(GeneralId general)
    {
        var name = general.ToString();
        var recorded = general >= GeneralId.ToyokawaSakiko
            ? GeneralVoiceLibrary.GetEntries(general).Where(entry => entry.kind != "bgm").ToList()
            : null;
        HashSet<string> listed = [];
        foreach (var line in lines)
        {
            if (line is null || (!string.IsNullOrEmpty(line.generalId) && line.generalId != name))
                continue;
            var voice = line.voiceAddress;
            var isLost = recorded is not null && !string.IsNullOrEmpty(line.generalId) && !recorded.Exists(entry => entry.resourcePath == voice);
            if (string.IsNullOrEmpty(voice) || (!isLost && listed.Add(voice)))
                yield return line;
        }
        foreach (var entry in recorded ?? [])
        {
            if (!listed.Add(entry.resourcePath))
                continue;
            yield return new()
            {
                generalId = name,
                label = entry.variant > 0 ? $"{entry.skill} · {entry.variant}" : entry.skill,
                text = entry.text,
                voiceAddress = entry.resourcePath,
            };
        }
    }

    private static BattleSocialConfig BuiltIn() => new()
    {
        lines = [new() { label = "请多指教！", text = "请多指教！" }],
        gifts =
        [
            new() { id = "egg", name = "鸡蛋", flightSprite = "UI/BattleSocial/Egg", impactSprite = "UI/BattleSocial/EggImpact" },
            new() { id = "flower", name = "鲜花", flightSprite = "UI/BattleSocial/Flower", impactSprite = "UI/BattleSocial/FlowerBloom" },
        ],
    };

    public sealed class ChatLine
    {
        /// <summary>The member name of a <see cref="GeneralId"/>; without one everybody says it.</summary>
        public string? generalId;

        /// <summary>Names a line that has no words.</summary>
        public string? label;
        public string? text;
        public string? voiceAddress;

        public string Words => string.IsNullOrWhiteSpace(text) ? label ?? "" : text;

        public string Caption => string.IsNullOrWhiteSpace(text) ? label + "（配音）" : text;
    }

    public sealed class Gift
    {
        public string? id;
        public string name = "";
        public string? flightSprite;
        public string? impactSprite;
    }
}
