namespace Pelwick.Gameplay;

/// <summary>What a card is. The first three are the attacks.</summary>
public enum CardType
{
    Sha,
    HuoSha,
    LeiSha,
    Shan,
    Tao,
    Jiu,
    WuXieKeJi,
    LeBuSiShu,
    ShanDian,
    GuoHeChaiQiao,
    ShunShouQianYang,
    JueDou,
    WuZhongShengYou,
    NanManRuQin,
    WanJianQiFa,
    TaoYuanJieYi,
    WuGuFengDeng,
    JieDaoShaRen,
    HuoGong,
    TieSuoLianHuan,
    BingLiangCunDuan,
    Weapon,
    Armor,
    OffensiveHorse,
    DefensiveHorse,

    // Made by skills, never part of the deck.
    WaiMai,
    Potato,
    ChengJiSiJi,
}

public enum CardSuit
{
    Spade,
    Heart,
    Club,
    Diamond,
}

public enum CardColor
{
    Red,
    Black,
    Colorless,
}

public enum CardCategory
{
    Basic,
    Trick,
    Equipment,
}

public enum EquipmentSlot
{
    Weapon,
    Armor,

    /// <summary>The -1 horse.</summary>
    OffensiveHorse,

    /// <summary>The +1 horse.</summary>
    DefensiveHorse,
}

/// <summary>Fire and thunder spread along chained seats.</summary>
public enum DamageNature
{
    Normal,
    Fire,
    Thunder,
}

/// <summary>Which equipment a card is; every effect asks for it by this key.</summary>
public enum EquipmentKey
{
    None,
    ZhuGeLianNu,
    CiXiongShuangGuJian,
    QingGangJian,
    QingLongYanYueDao,
    ZhangBaSheMao,
    GuanShiFu,
    FangTianHuaJi,
    QiLinGong,
    HanBingJian,
    GuDingDao,
    ZhuQueYuShan,

    // Made by skills.
    LanQiu,
    BingHongCha,

    BaGuaZhen,
    RenWangDun,
    TengJia,
    BaiYinShiZi,
    ChiTu,
    ZiXing,
    DaWan,
    ZhuaHuangFeiDian,
    DiLu,
    JueYing,
    HuaLiu,
}

public enum CharacterGender
{
    Male,
    Female,
}
