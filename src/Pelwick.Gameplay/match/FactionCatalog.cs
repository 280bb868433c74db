namespace Pelwick.Gameplay;

/// <summary>Which faction a general belongs to, and the colour of each faction.</summary>
public static class FactionCatalog
{
    public static string For(GeneralId id) => Enum.IsDefined(id) ? GeneralCatalog.Get(id).Faction : "人";

    public static Color ColorOf(string? faction) => faction switch
    {
        "古" => Of(98, 188, 125),
        "牢" => Of(223, 85, 83),
        "黄" => Of(249, 210, 65),
        "神" => Of(181, 121, 246),
        "兽" => Of(191, 130, 82),
        "萌" => Of(247, 133, 196),
        "AI" => Of(66, 211, 216),
        "日" => Of(223, 231, 242),
        _ => Of(104, 161, 240),
    };

    /// <summary>Gives something on a page the colour of a general's faction, if the page has it.</summary>
    public static void Tint(Graphic? ground, GeneralId general)
    {
        if (ground.Exists())
            ground.Color = ColorOf(For(general));
    }

    private static Color Of(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f);
}
