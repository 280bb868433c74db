using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// What the resolver asks about a card and the use that it belongs to.
public static partial class Expansion16Controller
{
    /// <summary>A card that is meant to hurt.</summary>
    public static bool DamageCard([NotNullWhen(true)] Card? card)
        => card is not null && (Card.IsSha(card.type)
            || card.type is CardType.JueDou or CardType.NanManRuQin or CardType.WanJianQiFa or CardType.HuoGong);

    /// <summary>A trick that goes through all seats.</summary>
    public static bool GlobalCard([NotNullWhen(true)] Card? c) => c is not null && MeantFor(c.type) == Aim.Everybody;

    /// <summary>A card for oneself and one's friends.</summary>
    public static bool HelpfulCard(Card c) => MeantFor(c.type) == Aim.Friends;

    private static Aim MeantFor(CardType type) => type switch
    {
        CardType.NanManRuQin or CardType.WanJianQiFa or CardType.TaoYuanJieYi or CardType.WuGuFengDeng => Aim.Everybody,
        CardType.Tao or CardType.Jiu or CardType.WuZhongShengYou or CardType.ChengJiSiJi => Aim.Friends,
        CardType.Sha or CardType.HuoSha or CardType.LeiSha or CardType.Shan or CardType.WuXieKeJi or CardType.LeBuSiShu or CardType.ShanDian
            or CardType.BingLiangCunDuan or CardType.GuoHeChaiQiao or CardType.ShunShouQianYang or CardType.JueDou or CardType.JieDaoShaRen
            or CardType.HuoGong or CardType.TieSuoLianHuan or CardType.Weapon or CardType.Armor or CardType.OffensiveHorse
            or CardType.DefensiveHorse or CardType.WaiMai or CardType.Potato => Aim.Anybody,
    };

    private enum Aim { Anybody, Friends, Everybody }

    /// <summary>How many seats beyond its target the user may add.</summary>
    public static int ExtraTargets(Player p, Card? c)
    {
        if (c is null || c.IsEquipment || c.IsDelayedTrick || GlobalCard(c)
            || c.type is CardType.Shan or CardType.WuXieKeJi or CardType.JieDaoShaRen)
            return 0;

        var extra = 0;
        if (c.Color == CardColor.Black && Has(p, "暗力"))
            extra += 2;
        if (c.category == CardCategory.Trick && !DamageCard(c) && c.type != CardType.TieSuoLianHuan && Has(p, "泰山压顶"))
            extra++;
        return extra;
    }

    /// <summary>Whether an attack counts against the limit of the turn: once for a use, however many its targets.</summary>
    public static bool CountSha(Player source, Card card)
    {
        var counts = card is not ShaCard { IgnoreUsageLimit: true };
        if (Current is not { } frame || frame.card != card)
            return counts;
        // Whoever takes the attack at the first target ends its freedom, but not that of this use.
        if (frame.shaCounted)
            return false;
        frame.shaCounted = true;
        return counts;
    }

    public static int BoostDamage(Player? source, int amount)
        => Current is { } frame && ReferenceEquals(frame.user, source) && DamageCard(frame.card) ? amount + frame.damageBonus : amount;

    public static bool CardCannotBeRespondedTo(Player? user, Card? card)
        => Current is { unrespondable: true } frame && ReferenceEquals(frame.user, user) && frame.card == card;

    private static bool IsOrdinaryTrick(Card card) => card.category == CardCategory.Trick && !card.IsDelayedTrick;

    private static bool IsSingleTargetTrick(Card card)
        => IsOrdinaryTrick(card) && !GlobalCard(card) && card.type != CardType.TieSuoLianHuan;
}
