/*
 * Lists the whole deck in code: 85 basic cards, 50 tricks and 25 pieces of equipment. Basic cards
 * and tricks go through Add to CardFactory, one card for each rank given; equipment goes through
 * AddEquipment, because it needs a key, name and text that a CardType can't carry. The list comes
 * back sorted by kind, and CardManager.InitializeDeck shuffles it before play.
 */
namespace Pelwick.Gameplay;

/// <summary>The deck of 160 cards with which every match is played.</summary>
public static class CardCatalog
{
    /// <summary>
    /// Each call makes new card objects with new InstanceIds, so two decks never share a card and
    /// their flags can't leak from one battle to the next.
    /// </summary>
    public static List<Card> CreateStandardDuelDeck()
    {
        // The number only reserves room. The real size is the sum of the rows below, so adding or
        // dropping a rank changes the deck without any error here.
        var cards = new List<Card>(160);

        // The numbers after the suit are ranks, and a repeated rank is a second card: 7, 8, 8, 9,
        // 9, 10, 10 gives seven spades. The four plain rows give 7 + 14 + 7 + 2 = 30 attacks.
        Add(cards, CardType.Sha, CardSuit.Spade, 7, 8, 8, 9, 9, 10, 10);
        Add(cards, CardType.Sha, CardSuit.Club, 2, 3, 4, 5, 6, 7, 8, 8, 9, 9, 10, 10, 11, 11);
        Add(cards, CardType.Sha, CardSuit.Diamond, 6, 7, 8, 9, 10, 11, 12);
        Add(cards, CardType.Sha, CardSuit.Heart, 10, 11);
        // Five fire and nine thunder attacks follow, which brings the attacks to 44.
        Add(cards, CardType.HuoSha, CardSuit.Heart, 4, 7, 10);
        Add(cards, CardType.HuoSha, CardSuit.Diamond, 4, 5);
        Add(cards, CardType.LeiSha, CardSuit.Club, 5, 6, 7, 8);
        Add(cards, CardType.LeiSha, CardSuit.Spade, 4, 5, 6, 7, 8);
        // The order of ranks within a row has no meaning. Both rows hold twelve, so there are 24
        // dodges, all of them red.
        Add(cards, CardType.Shan, CardSuit.Heart, 6, 7, 8, 9, 10, 11, 12, 13, 8, 9, 11, 12);
        Add(cards, CardType.Shan, CardSuit.Diamond, 2, 3, 4, 5, 6, 7, 8, 6, 7, 8, 10, 11);
        Add(cards, CardType.Tao, CardSuit.Heart, 2, 3, 4, 5, 5, 6);
        Add(cards, CardType.Tao, CardSuit.Diamond, 2, 3, 6, 7, 8, 9);
        // Five wines close the basic cards: 44 attacks, 24 dodges, 12 peaches and 5 wines make 85.
        Add(cards, CardType.Jiu, CardSuit.Club, 3, 9);
        Add(cards, CardType.Jiu, CardSuit.Spade, 3, 9);
        Add(cards, CardType.Jiu, CardSuit.Diamond, 9);
        // The tricks start here, 50 in all up to the equipment.
        Add(cards, CardType.WuXieKeJi, CardSuit.Spade, 11, 13, 13, 11);
        Add(cards, CardType.WuXieKeJi, CardSuit.Heart, 1, 13, 1);
        Add(cards, CardType.GuoHeChaiQiao, CardSuit.Spade, 3, 4, 6, 12);
        Add(cards, CardType.GuoHeChaiQiao, CardSuit.Club, 3, 4);
        Add(cards, CardType.ShunShouQianYang, CardSuit.Diamond, 3, 4, 11);
        Add(cards, CardType.ShunShouQianYang, CardSuit.Club, 3, 4);
        Add(cards, CardType.JueDou, CardSuit.Spade, 1, 1, 1);
        Add(cards, CardType.WuZhongShengYou, CardSuit.Heart, 7, 11, 12, 13);
        Add(cards, CardType.NanManRuQin, CardSuit.Spade, 7, 13, 13);
        Add(cards, CardType.WanJianQiFa, CardSuit.Heart, 1);
        Add(cards, CardType.TaoYuanJieYi, CardSuit.Heart, 1);
        Add(cards, CardType.WuGuFengDeng, CardSuit.Heart, 3, 3);
        Add(cards, CardType.JieDaoShaRen, CardSuit.Club, 12, 12);
        Add(cards, CardType.LeBuSiShu, CardSuit.Heart, 6, 6, 6);
        Add(cards, CardType.ShanDian, CardSuit.Spade, 1, 1);
        Add(cards, CardType.HuoGong, CardSuit.Heart, 2, 3);
        Add(cards, CardType.HuoGong, CardSuit.Diamond, 12);
        // Delayed like the two kinds above it, though CardFactory builds it as a ClassicTrickCard
        // with its delayed flag set.
        Add(cards, CardType.BingLiangCunDuan, CardSuit.Club, 4);
        Add(cards, CardType.BingLiangCunDuan, CardSuit.Spade, 10);
        Add(cards, CardType.TieSuoLianHuan, CardSuit.Club, 10, 11, 12, 13);
        Add(cards, CardType.TieSuoLianHuan, CardSuit.Spade, 11, 12);

        // The arguments run key, name, text, slot, range, suit, rank; the last number is the rank,
        // not the range. Two cards may share a key, as here, and then have the same effect and
        // differ only in suit or rank.
        AddEquipment(cards, EquipmentKey.ZhuGeLianNu, "诸葛连弩", "出牌阶段使用杀无次数限制", EquipmentSlot.Weapon, 1, CardSuit.Club, 1);
        AddEquipment(cards, EquipmentKey.ZhuGeLianNu, "诸葛连弩", "出牌阶段使用杀无次数限制", EquipmentSlot.Weapon, 1, CardSuit.Diamond, 1);
        AddEquipment(cards, EquipmentKey.CiXiongShuangGuJian, "雌雄双股剑", "对异性角色出杀时令其弃牌或令你摸牌", EquipmentSlot.Weapon, 2, CardSuit.Spade, 2);
        AddEquipment(cards, EquipmentKey.QingGangJian, "青釭剑", "你的杀无视目标防具", EquipmentSlot.Weapon, 2, CardSuit.Spade, 6);
        AddEquipment(cards, EquipmentKey.QingLongYanYueDao, "青龙偃月刀", "目标闪避后可继续对其使用杀", EquipmentSlot.Weapon, 3, CardSuit.Spade, 5);
        AddEquipment(cards, EquipmentKey.ZhangBaSheMao, "丈八蛇矛", "可将两张手牌当杀使用", EquipmentSlot.Weapon, 3, CardSuit.Spade, 12);
        AddEquipment(cards, EquipmentKey.GuanShiFu, "贯石斧", "目标闪避后可弃两张牌强制造成伤害", EquipmentSlot.Weapon, 3, CardSuit.Diamond, 5);
        AddEquipment(cards, EquipmentKey.FangTianHuaJi, "方天画戟", "最后一张手牌为杀时可额外指定目标", EquipmentSlot.Weapon, 4, CardSuit.Diamond, 12);
        AddEquipment(cards, EquipmentKey.ZhuQueYuShan, "朱雀羽扇", "可将普通杀改为火杀", EquipmentSlot.Weapon, 4, CardSuit.Diamond, 1);
        AddEquipment(cards, EquipmentKey.QiLinGong, "麒麟弓", "杀造成伤害时可弃置目标坐骑", EquipmentSlot.Weapon, 5, CardSuit.Heart, 5);
        AddEquipment(cards, EquipmentKey.HanBingJian, "寒冰剑", "杀将造成伤害时可改为弃置目标两张牌", EquipmentSlot.Weapon, 2, CardSuit.Spade, 2);
        AddEquipment(cards, EquipmentKey.GuDingDao, "古锭刀", "目标没有手牌时杀的伤害+1", EquipmentSlot.Weapon, 2, CardSuit.Spade, 1);
        // Armor and horses pass 1 as range, the same as Card's default, and NamedEquipmentCard
        // puts a range into the text of weapons only.
        AddEquipment(cards, EquipmentKey.BaGuaZhen, "八卦阵", "需要闪时可判定红色视为闪", EquipmentSlot.Armor, 1, CardSuit.Spade, 2);
        AddEquipment(cards, EquipmentKey.BaGuaZhen, "八卦阵", "需要闪时可判定红色视为闪", EquipmentSlot.Armor, 1, CardSuit.Club, 2);
        AddEquipment(cards, EquipmentKey.RenWangDun, "仁王盾", "黑色杀对你无效", EquipmentSlot.Armor, 1, CardSuit.Club, 2);
        AddEquipment(cards, EquipmentKey.TengJia, "藤甲", "普通杀、南蛮和万箭无效；火焰伤害+1", EquipmentSlot.Armor, 1, CardSuit.Club, 2);
        AddEquipment(cards, EquipmentKey.TengJia, "藤甲", "普通杀、南蛮和万箭无效；火焰伤害+1", EquipmentSlot.Armor, 1, CardSuit.Spade, 2);
        AddEquipment(cards, EquipmentKey.BaiYinShiZi, "白银狮子", "每次最多受1点伤害；失去时回复1点体力", EquipmentSlot.Armor, 1, CardSuit.Club, 1);
        // The three -1 horses share one text, as do the four +1 horses below; key, name, suit and
        // rank tell them apart.
        AddEquipment(cards, EquipmentKey.ChiTu, "赤兔", "你与其他角色的距离-1", EquipmentSlot.OffensiveHorse, 1, CardSuit.Heart, 5);
        AddEquipment(cards, EquipmentKey.ZiXing, "紫骍", "你与其他角色的距离-1", EquipmentSlot.OffensiveHorse, 1, CardSuit.Diamond, 13);
        AddEquipment(cards, EquipmentKey.DaWan, "大宛", "你与其他角色的距离-1", EquipmentSlot.OffensiveHorse, 1, CardSuit.Spade, 13);
        AddEquipment(cards, EquipmentKey.ZhuaHuangFeiDian, "爪黄飞电", "其他角色与你的距离+1", EquipmentSlot.DefensiveHorse, 1, CardSuit.Heart, 13);
        AddEquipment(cards, EquipmentKey.DiLu, "的卢", "其他角色与你的距离+1", EquipmentSlot.DefensiveHorse, 1, CardSuit.Club, 5);
        AddEquipment(cards, EquipmentKey.JueYing, "绝影", "其他角色与你的距离+1", EquipmentSlot.DefensiveHorse, 1, CardSuit.Spade, 5);
        AddEquipment(cards, EquipmentKey.HuaLiu, "骅骝", "其他角色与你的距离+1", EquipmentSlot.DefensiveHorse, 1, CardSuit.Diamond, 13);

        return cards;
    }

    /// <summary>
    /// Adds one card per rank, all of one type and suit. Without ranks it adds nothing. CardFactory
    /// chooses the class, so a new type needs its arm there before it gets a row here.
    /// </summary>
    private static void Add(List<Card> cards, CardType type, CardSuit suit, params ReadOnlySpan<int> ranks)
    {
        foreach (var rank in ranks)
            cards.Add(CardFactory.Create(type, suit, rank));
    }

    /// <summary>
    /// Skips CardFactory, whose equipment has neither key nor effect. The card's type is not passed
    /// either: NamedEquipmentCard derives it from the slot.
    /// </summary>
    private static void AddEquipment(
        List<Card> cards, EquipmentKey key, string name, string text, EquipmentSlot slot, int range, CardSuit suit, int rank)
        => cards.Add(new NamedEquipmentCard(key, name, text, slot, range, suit, rank));
}
