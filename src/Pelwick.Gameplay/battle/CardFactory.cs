/*
 * Maps a CardType to a new card object in a single switch. Kinds with a class of their own get it,
 * while several tricks share ClassicTrickCard and differ in their text and in the flags for target
 * and delay. Nothing is cached or put in a pile, so placing the card is left to the caller.
 * Equipment made here is the plain kind; the named pieces of the deck come from CardCatalog.
 */
namespace Pelwick.Gameplay;

/// <summary>Makes the card object that belongs to a type; the deck and the skills go through here.</summary>
public static class CardFactory
{
    /// <summary>
    /// Sha has no arm of its own and is made by the last one, which also catches any type not
    /// listed. It doesn't pass the type on: an unlisted one would come out as an ordinary attack
    /// whose type is Sha, without an error. The rank isn't checked either. The optional explanation
    /// is given only where the full rules say more than the short text.
    /// </summary>
    public static Card Create(CardType type, CardSuit suit, int rank) => type switch
    {
        CardType.HuoSha => new ShaCard(type, suit, rank, DamageNature.Fire),
        CardType.LeiSha => new ShaCard(type, suit, rank, DamageNature.Thunder),
        CardType.Shan => new ShanCard(suit, rank),
        CardType.Tao => new TaoCard(suit, rank),
        CardType.Jiu => new JiuCard(suit, rank),

        CardType.WuXieKeJi => new WuXieCard(suit, rank),
        CardType.LeBuSiShu => new LeBuCard(suit, rank),
        CardType.ShanDian => new ShanDianCard(suit, rank),
        CardType.GuoHeChaiQiao => new GuoHeChaiQiaoCard(suit, rank),
        CardType.ShunShouQianYang => new ShunShouQianYangCard(suit, rank),
        CardType.JueDou => new JueDouCard(suit, rank),
        CardType.WuZhongShengYou => new WuZhongShengYouCard(suit, rank),
        CardType.NanManRuQin => new ClassicTrickCard(type, suit, rank, "其他角色需打出杀，否则受到1点伤害", requiresTarget: false, delayed: false),
        CardType.WanJianQiFa => new ClassicTrickCard(type, suit, rank, "其他角色需打出闪，否则受到1点伤害", requiresTarget: false, delayed: false),
        CardType.TaoYuanJieYi => new ClassicTrickCard(type, suit, rank, "所有受伤角色回复1点体力", requiresTarget: false, delayed: false),
        CardType.WuGuFengDeng => new ClassicTrickCard(type, suit, rank, "所有角色依次获得一张亮出的牌", requiresTarget: false, delayed: false),
        CardType.JieDaoShaRen => new ClassicTrickCard(type, suit, rank, "令有武器的角色出杀，否则获得其武器", requiresTarget: true, delayed: false),
        CardType.HuoGong => new ClassicTrickCard(type, suit, rank, "选择一名有手牌的角色；展示其手牌，弃同花色牌造成1点火焰伤害", requiresTarget: true, delayed: false),
        CardType.TieSuoLianHuan => new ClassicTrickCard(type, suit, rank, "选择一至两名角色横置或重置；也可重铸摸一张牌", requiresTarget: true, delayed: false,
            explanation: "选择一至两名角色横置或重置；也可重铸摸一张牌。横置的角色受到火焰或雷电伤害时，其他横置的角色受到同样的伤害"),
        CardType.BingLiangCunDuan => new ClassicTrickCard(type, suit, rank, "判定不为梅花则跳过摸牌阶段", requiresTarget: true, delayed: true,
            explanation: "判定不为梅花则跳过摸牌阶段；只能对距离为1的角色使用（相邻为1，坐骑另计）"),

        CardType.Weapon => new WeaponCard(suit, rank),
        CardType.Armor => new ArmorCard(suit, rank),
        CardType.OffensiveHorse => new OffensiveHorseCard(suit, rank),
        CardType.DefensiveHorse => new DefensiveHorseCard(suit, rank),

        CardType.WaiMai => new WaiMaiCard(suit, rank),
        CardType.Potato or CardType.ChengJiSiJi => new Expansion16Card(type, suit, rank),
        _ => new ShaCard(suit, rank),
    };
}
