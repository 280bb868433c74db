/*
 * A diamond paid for 蛊惑 puts a lasting mark on another seat, and two separate rules read that
 * mark. While the marked seat is the current player, IsConfusedUse tells which of its cards lose
 * their chosen target, and RandomizeConfusedTargets draws new ones from the seats that are legal
 * for the card. 飞脚 reads the same mark on whoever aims at its holder: the holder may fetch a
 * diamond in any case, but may deal damage only if the source is marked. The set of seats already
 * marked and the count of kicks are kept on the player who uses the skill, the mark on its victim.
 */
using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// 凑企鹅: 蛊惑 marks a seat, whose cards then fly at anybody; 飞脚 answers whoever aims at the penguin.
public static partial class NewGeneralsController
{
    /// <summary>
    /// Uses 0 and 1 pass the check in FlyingKick; at 2 the kick is no longer offered.
    /// </summary>
    private const int KicksBetweenTurns = 2;

    private static readonly Color PenguinBrown = new(0.35f, 0.28f, 0.12f);

    public static bool CanUseCouPenguin(Player p) => p.GetCard(CardSuit.Diamond) is not null && NotYetBewitched(p).Count > 0;

    public static bool WantsToUseCouPenguin(Player p)
        => AiStrategy.CanPayLessThan(p, 8, p.handCards.FindAll(card => card.suit == CardSuit.Diamond));

    /// <summary>蛊惑 pays a diamond to mark a seat.</summary>
    public static IEnumerator UseCouPenguin(Player p)
    {
        Card? cost = null;
        Player? target = null;
        // Card and seat arrive together in one callback. If the choice is broken off, both stay
        // null and the use ends before anything is paid or recorded.
        yield return ChooseBewitched(p, (diamond, seat) => (cost, target) = (diamond, seat));
        if (cost is null || !target.Exists())
            yield break;

        SkillPresentation.Activate(p, "蛊惑", PenguinBrown);
        yield return Expansion16Controller.Discard(p, cost);
        p.couPenguinTargetsThisTurn.Add(target);
        target.couPenguinMarks++;
        target.RefreshUI();
        Expansion16Controller.Log(p, $"发动【蛊惑】，令{target.playerName}获得凑企鹅标记");
    }

    private static IEnumerator ChooseBewitched(Player p, Action<Card?, Player?> done)
    {
        var candidates = NotYetBewitched(p);
        yield return WaitForAiDecision(p);
        if (!Expansion16Controller.Human(p))
        {
            done(AiStrategy.ChooseSkillCost(p, p.handCards.FindAll(IsDiamond)), AnyOf(p, candidates));
            yield break;
        }
        var hud = UI_MainPanel.Instance!;
        Card? cost = null;
        yield return Guarded(hud.WaitForOwnDiscardableCardSelection(p, "【蛊惑】：选择一张方块牌", card => cost = card, IsDiamond, canCancel: true));
        // The seat is asked for only once a card is chosen. After a cancelled card done never
        // runs, which the caller reads as no use.
        if (cost is not null)
            yield return Guarded(hud.WaitForPlayerSelection(candidates.Contains, "【蛊惑】：选择目标", seat => done(cost, seat)));
    }

    private static List<Player> NotYetBewitched(Player p) => Victims(p).FindAll(seat => !p.couPenguinTargetsThisTurn.Contains(seat));

    private static bool IsDiamond(Card card) => card.suit == CardSuit.Diamond;

    /// <summary>飞脚 fetches a diamond and may hurt whoever aims at the penguin under its mark.</summary>
    private static IEnumerator FlyingKick(Player source, Player target)
    {
        if (source == target || !source.IsAlive || !target.IsAlive || target.couPenguinFootUses >= KicksBetweenTurns
            || !Expansion16Controller.Has(target, "飞脚") || !ProvokesKick(CurrentTargetCard))
            yield break;
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(target, "飞脚", "是否获得一张方块牌", yes => accepted = yes);
        if (!accepted)
            yield break;

        // Counted only after acceptance, so declining uses nothing up, and before the gain, so
        // whatever the gain or damage sets off sees the new count.
        target.couPenguinFootUses++;
        SkillPresentation.Activate(target, "飞脚", PenguinBrown);
        Expansion16Controller.Log(target, "发动【飞脚】");
        yield return Expansion16Controller.Gain(target, CardManager.Instance?.DrawCardOfSuit(CardSuit.Diamond));
        if (source.couPenguinMarks == 0)
            yield break;
        var hurts = false;
        yield return Expansion16Controller.Ask(
            target, $"【飞脚】：是否对{source.playerName}造成1点伤害？", yes => hurts = yes, TurnManager.Instance!.IsEnemy(target, source));
        if (hurts)
            yield return source.TakeDamageAndWait(1, target, noDamageCard: true);
    }

    /// <summary>Tricks that go through all seats aim at nobody.</summary>
    private static bool ProvokesKick(Card? card)
        => card is { type: not (CardType.JieDaoShaRen or CardType.WaiMai) }
            && (Card.IsSha(card.type) || card is { category: CardCategory.Trick, IsDelayedTrick: false, RequiresTarget: true });
}

public static partial class Expansion16Controller
{
    /// <summary>A seat under 蛊惑 does not choose its targets in its own turn.</summary>
    public static bool IsConfused([NotNullWhen(true)] Player? p)
        => p.Exists() && p.couPenguinMarks > 0 && TurnManager.Instance is { } turns && ReferenceEquals(turns.CurrentPlayer, p);

    /// <summary>
    /// Shan and WuXieKeJi are played in answer, so they stay usable as intended even under the
    /// mark.
    /// </summary>
    public static bool IsConfusedUse([NotNullWhen(true)] Player? p, [NotNullWhen(true)] Card? card)
        => card is not null && card.type is not (CardType.Shan or CardType.WuXieKeJi) && IsConfused(p);

    public static List<Player> RandomizeConfusedTargets(Player p, Card card, int count)
    {
        var pool = Living.FindAll(seat => CanBeConfusedTarget(p, card, seat));
        var single = GlobalCard(card) || card.IsEquipment || card.IsDelayedTrick || card.type == CardType.JieDaoShaRen;
        // A count of 0 still asks for one seat, and equipment asks for one even when count is 3.
        var wanted = single ? 1 : Math.Max(1, count);
        List<Player> chosen = [];
        while (chosen.Count < wanted && pool.Count > 0)
            chosen.Add(Chance.Take(pool));
        // The borrowed sword needs an ordered pair: first the weapon's holder, then the seat to be
        // struck. CanBeConfusedTarget has let in only holders with a possible victim, so there is
        // one to pick.
        if (card.type == CardType.JieDaoShaRen && chosen.Count == 1)
            chosen.Add(Chance.Pick(BorrowedSwordVictims(chosen[0])));

        if (chosen.Count > 0)
        {
            SkillPresentation.Activate(p, "蛊惑", AnnouncementColor);
            Log(p, "受【蛊惑】影响，随机目标：" + string.Join("、", chosen.Select(seat => seat.playerName)));
        }
        // Empty when no seat is legal; then nothing has been announced either.
        return chosen;
    }

    /// <summary>
    /// Beyond ordinary targeting, this refuses a seat whose slot for the equipment is abolished,
    /// one that already has the same delayed trick, and a sword holder without a weapon or anybody
    /// in range.
    /// </summary>
    private static bool CanBeConfusedTarget(Player p, Card card, Player seat)
        => CanTarget(p, seat)
            && !(card.Slot is { } slot && seat.pack.abolished.Contains(slot))
            && !(card.IsDelayedTrick && seat.HasJudgeCard(card.type))
            && (card.type != CardType.JieDaoShaRen || (seat.weapon is not null && BorrowedSwordVictims(seat).Count > 0));

    private static List<Player> BorrowedSwordVictims(Player holder) => Living.FindAll(holder.MayStrikeInRange);
}

public partial class Player
{
    /// <summary>
    /// The rules here ask only whether this is zero, so a second mark adds nothing to them.
    /// </summary>
    public int couPenguinMarks;
    [UntilOwnTurn("飞脚")]
    public int couPenguinFootUses;
    /// <summary>
    /// Kept on the seat that pays for 蛊惑; it stops the same victim from being chosen again until it
    /// is reset.
    /// </summary>
    [UntilOwnTurn("蛊惑")]
    public readonly HashSet<Player> couPenguinTargetsThisTurn = [];
}
