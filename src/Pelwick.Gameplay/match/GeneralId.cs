namespace Pelwick.Gameplay;

/// <summary>
/// Every general of the game. Saved profiles and the addresses of portraits use the member names,
/// so a member is never renamed and never renumbered.
/// </summary>
public enum GeneralId
{
    Tarnovel,
    Brisdane,
    Olvercast,
    Selkavin,
    Drummet,
    Beskorn,
    Vellicor,

    /// <summary>What Vellicor turns into; never offered for selection.</summary>
    Butterfly,

    VerEz,
    Pardoven,
    Korrimund,
    Him,
    DaGouJiao,
    DaGouJiaoJiao,
    MaoDie,
    WoDeDaoDun,
    Dovu,
    MeituanMouse,

    /// <summary>Summoned by MeituanMouse; never offered for selection.</summary>
    Rider,

    NiuLai,

    /// <summary>Summoned by NiuLai, or takes his place; never offered for selection.</summary>
    Mama,

    FeiBiJiuBi,
    MonkeyGeigei,
    FembrillTollaver,
    Trevallic,
    CouPenguin,
    XiangPenguin,
    BlueBigFatFish,

    BorderCollie,
    Emperor,
    Sorrendt,
    OneOneSeven,
    Dazirod,
    BearPair,
    Belial,
    Wimbrace,
    King,
    Anon,
    OstravelCat,
    DouBao,
    Ilvarsk,
    Chicken,
    Coke,
    CokeSamurai,
    Quennet,
    Duzu,
    Haskerel,
    LiuHuaQiang,
    Gavrolt,
    Plossen,
    ToyokawaSakiko,
    MisumiUika,

    DaYun,
    Cumbrelt,
    ChouJu,
    NaiNiuMao,
    TaiDi,
}
