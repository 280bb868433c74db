using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// The moment at which a card finds its target, and the targets that 蛊惑 draws by chance.
public static partial class Expansion16Controller
{
    /// <summary>Skills that answer to being targeted; once for each seat and use.</summary>
    public static IEnumerator OnTarget(Player source, Player target, Card card)
    {
        if (!CanTarget(source, target))
            yield break;

        var frame = Current;
        if (frame is not null)
        {
            if (!frame.targeted.Add(target))
                yield break;
            yield return Guarded(NewFiveController.OnTarget(source, target, frame));
        }

        if (DamageCard(card) || card.type is CardType.LeBuSiShu or CardType.BingLiangCunDuan)
            RoleRules.NoteHostileAction(source, target);

        if (frame is not null && Card.IsSha(card.type))
        {
            var effect = new FiveTigerRules.ShaEffect();
            frame.shaEffects[target] = effect;
            yield return Guarded(FiveTigerRules.OnShaTargeted(source, target, effect));
        }

        if (target != source && target.pack.bearYang && (Card.IsSha(card.type) || card.category == CardCategory.Trick)
            && source.IsAlive && target.IsAlive && Has(target, "双绷"))
            yield return Guarded(BearYang(source, target));
        if (target.pack.wine && source.handCards.Count > 0 && Has(source, "啤酒洗礼"))
            yield return Guarded(GiveToDrunk(source, target));
    }

    /// <summary>A seat under 蛊惑 does not choose its targets in its own turn.</summary>
    public static bool IsConfusedUse([NotNullWhen(true)] Player? p, [NotNullWhen(true)] Card? card)
        => p.Exists() && p.couPenguinMarks > 0
            && card is not null && card.type is not (CardType.Shan or CardType.WuXieKeJi)
            && TurnManager.Instance is { } turns && ReferenceEquals(turns.CurrentPlayer, p);

    public static List<Player> RandomizeConfusedTargets(Player p, Card card, int count)
    {
        var pool = Living.FindAll(seat => CanBeConfusedTarget(p, card, seat));
        var single = GlobalCard(card) || card.IsEquipment || card.IsDelayedTrick || card.type == CardType.JieDaoShaRen;
        var wanted = single ? 1 : Math.Max(1, count);
        List<Player> chosen = [];
        while (chosen.Count < wanted && pool.Count > 0)
            chosen.Add(Chance.Take(pool));
        if (card.type == CardType.JieDaoShaRen && chosen.Count == 1)
            chosen.Add(Chance.Pick(BorrowedSwordVictims(chosen[0])));

        if (chosen.Count > 0)
        {
            Flash(p, "蛊惑");
            Log(p, "受【蛊惑】影响，随机目标：" + string.Join("、", chosen.Select(seat => seat.playerName)));
        }
        return chosen;
    }

    private static bool CanBeConfusedTarget(Player p, Card card, Player seat)
        => CanTarget(p, seat)
            && !(card.Slot is { } slot && seat.pack.abolished.Contains(slot))
            && !(card.IsDelayedTrick && seat.HasJudgeCard(card.type))
            && (card.type != CardType.JieDaoShaRen || (seat.weapon is not null && BorrowedSwordVictims(seat).Count > 0));

    private static List<Player> BorrowedSwordVictims(Player holder)
        => Living.FindAll(victim => victim != holder && CanTarget(holder, victim)
            && !PardovenController.Protected(victim) && TurnManager.Instance!.IsInAttackRange(holder, victim));

    /// <summary>双绷·阳: the target brings the source's health to its own.</summary>
    private static IEnumerator BearYang(Player source, Player target)
    {
        var accepted = false;
        yield return Ask(target, "【双绷·阳】：令来源体力调整为你的体力并转阴？", answer => accepted = answer, source.currentHP > target.currentHP || Allied(source, target));
        if (!accepted)
            yield break;

        target.pack.bearYang = false;
        Flash(target, "双绷·阳");
        var health = Math.Min(source.maxHP, target.currentHP);
        if (health < source.currentHP)
            yield return source.LoseHpAndWait(source.currentHP - health);
        else
            source.Heal(health - source.currentHP);
    }

    /// <summary>啤酒洗礼: whoever drank gets a copy of one of the source's cards.</summary>
    private static IEnumerator GiveToDrunk(Player source, Player target)
    {
        var pack = source.pack;
        if (!pack.kingSelfCopyBlockedThisTurn && source.handCards.TrueForAll(card => card.IsEquipment))
        {
            pack.kingSelfCopyBlockedThisTurn = true;
            Flash(source, "啤酒洗礼");
            Log(source, "【啤酒洗礼】手牌只剩装备牌，摸两张牌；本回合不能再给自己复制牌");
            yield return source.DrawCardsAndWait(2);
        }
        if (!source.IsAlive || !target.IsAlive || (target == source && pack.kingSelfCopyBlockedThisTurn) || source.handCards.Count == 0)
            yield break;

        var accepted = false;
        yield return Ask(source, "【啤酒洗礼】：赠送一张随机手牌的复制？", answer => accepted = answer, Allied(source, target));
        if (!accepted || source.handCards.Count == 0)
            yield break;

        var original = Chance.Pick(source.handCards);
        Flash(source, "啤酒洗礼");
        BattleVfxController.Instance?.ShowSkillActivation(target, "啤酒洗礼·获牌", AnnouncementColor);
        TargetArrow(source, target);
        Log(source, $"【啤酒洗礼】令{target.playerName}获得【{original.DisplayName}】的复制");
        yield return Gain(target, Clone(original), from: source);
    }
}
