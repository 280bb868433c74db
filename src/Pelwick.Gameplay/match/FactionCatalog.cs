namespace Pelwick.Gameplay;

/// <summary>Which faction a general belongs to, and the colour of each faction.</summary>
public static class FactionCatalog
{
    public static string For(GeneralId id) => id switch
    {
        GeneralId.Tarnovel or GeneralId.Brisdane or GeneralId.Olvercast or GeneralId.Selkavin or GeneralId.Drummet
            or GeneralId.Vellicor or GeneralId.Butterfly => "古",
        GeneralId.Beskorn or GeneralId.Korrimund or GeneralId.Quennet => "牢",
        GeneralId.VerEz or GeneralId.MeituanMouse or GeneralId.Rider or GeneralId.NiuLai or GeneralId.Mama => "黄",
        GeneralId.Him or GeneralId.Belial or GeneralId.DaYun => "神",
        GeneralId.DaGouJiao or GeneralId.DaGouJiaoJiao or GeneralId.MaoDie or GeneralId.WoDeDaoDun
            or GeneralId.BorderCollie or GeneralId.BearPair or GeneralId.OstravelCat or GeneralId.Cumbrelt
            or GeneralId.ChouJu or GeneralId.NaiNiuMao or GeneralId.TaiDi => "兽",
        GeneralId.Dovu or GeneralId.FeiBiJiuBi or GeneralId.CouPenguin or GeneralId.XiangPenguin or GeneralId.Dazirod
            or GeneralId.Anon or GeneralId.Duzu or GeneralId.ToyokawaSakiko or GeneralId.MisumiUika => "萌",
        GeneralId.MonkeyGeigei or GeneralId.Emperor or GeneralId.OneOneSeven or GeneralId.CokeSamurai => "日",
        GeneralId.BlueBigFatFish or GeneralId.DouBao => "AI",
        _ => "人",
    };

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

    private static Color Of(int red, int green, int blue) => new(red / 255f, green / 255f, blue / 255f);
}
