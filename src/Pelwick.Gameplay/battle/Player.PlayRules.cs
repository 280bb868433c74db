using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// Whether this seat may play a card on a target now. Players, computer seats and skills ask it all the time.
public partial class Player
{
    public bool CanPlayCard(Card? card, Player? target)
    {
        if (card is null or SnowLeopardCard || !IsAlive || pack.frozen || PardovenController.Blocks(target, card))
            return false;
        // A card that a skill lets the seat use from elsewhere does not come from the blocked hand.
        var fromPile = card == pack.pileUseCard;
        if (!fromPile && Expansion16Controller.HandBlocked(this))
            return false;
        if (target.Exists() && !Expansion16Controller.CanTarget(this, target))
            return false;
        if (card.Slot is { } slot && pack.abolished.Contains(slot))
            return false;

        return card.type switch
        {
            CardType.Sha or CardType.HuoSha or CardType.LeiSha
                => IsOther(target) && HasShaLeft(card) && ReachesWithSha(card, target),
            CardType.Shan or CardType.WuXieKeJi => false,
            CardType.Tao => target.Exists() && target.currentHP < target.maxHP && IsSelfOrExtraTarget(card, target),
            CardType.Jiu => target.Exists() && HasJiuLeft(card) && IsSelfOrExtraTarget(card, target),
            CardType.LeBuSiShu => IsOther(target) && !target.HasJudgeCard(CardType.LeBuSiShu),
            CardType.ShanDian => !HasJudgeCard(CardType.ShanDian),
            CardType.BingLiangCunDuan
                => IsOther(target) && !target.HasJudgeCard(CardType.BingLiangCunDuan) && ReachesWithTrick(card, target),
            CardType.GuoHeChaiQiao => IsOther(target) && target.HasAnyAreaCard(discarder: this),
            CardType.ShunShouQianYang => IsOther(target) && target.HasAnyAreaCard() && ReachesWithTrick(card, target),
            CardType.JueDou => IsOther(target),
            CardType.JieDaoShaRen => IsOther(target) && target.weapon is not null,
            CardType.HuoGong => target.Exists() && target.handCards.Count > (target == this && handCards.Contains(card) ? 1 : 0),
            CardType.TieSuoLianHuan or CardType.WaiMai or CardType.ChengJiSiJi => target.Exists(),
            CardType.Potato => target == this,
            CardType.WuZhongShengYou or CardType.NanManRuQin or CardType.WanJianQiFa or CardType.TaoYuanJieYi or CardType.WuGuFengDeng
                or CardType.Weapon or CardType.Armor or CardType.OffensiveHorse or CardType.DefensiveHorse => true,
        };
    }

    private bool IsOther([NotNullWhen(true)] Player? target) => target.Exists() && target != this;

    /// <summary>Distance aside, an attack or a duel may find the target.</summary>
    public bool MayStrike([NotNullWhen(true)] Player? target)
        => IsOther(target) && Expansion16Controller.CanTarget(this, target) && !PardovenController.Protected(target);

    public bool MayStrikeInRange([NotNullWhen(true)] Player? target) => MayStrike(target) && IsInAttackRange(target);

    private bool IsSelfOrExtraTarget(Card card, Player target) => target == this || Expansion16Controller.ExtraTargets(this, card) > 0;

    /// <summary>The limit of attacks in a turn leaves room for this one.</summary>
    public bool HasShaLeft(Card sha)
        => !hasUsedShaThisTurn || extraShaUses > 0 || sha is ShaCard { IgnoreUsageLimit: true } || HasUnlimitedSha || IsCountLifted(sha);

    public bool HasJiuLeft(Card jiu) => !hasUsedJiuThisTurn || IsCountLifted(jiu);

    /// <summary>Skills may lift the limits of attacks and wine for a card or a whole phase.</summary>
    private bool IsCountLifted(Card card)
        => (card == pack.pileUseCard && (pack.pileUseFree || pack.pileUseIgnoreCount))
            || IsInUnrestrictedPlay
            || (Card.IsSha(card.type) && NewFiveController.BottleAllowsExtraSha(this));

    private bool IsDistanceLifted(Card card)
        => (card == pack.pileUseCard && pack.pileUseFree) || IsInUnrestrictedPlay || NewFiveController.IgnoresDistance(this, card);

    private bool IsInUnrestrictedPlay => TurnManager.Instance is { } turns && turns.IsUnrestrictedExtraPlay(this);

    public bool ReachesWithSha(Card sha, Player target)
        => generalId == GeneralId.Rider || target.pack.sealedBy == this || mamaNoDistance || fishShaNoDistance
            || FiveTigerRules.IgnoresDistance(this, sha) || IsDistanceLifted(sha) || IsInAttackRange(target);

    /// <summary>顺手牵羊 and 兵粮寸断 go no further than a neighbour.</summary>
    public bool ReachesWithTrick(Card trick, Player target)
        => mamaNoDistance || IsDistanceLifted(trick) || (TurnManager.Instance is { } turns && turns.GetDistance(this, target) < 2);

    private bool IsInAttackRange(Player target) => TurnManager.Instance is { } turns && turns.IsInAttackRange(this, target);
}
