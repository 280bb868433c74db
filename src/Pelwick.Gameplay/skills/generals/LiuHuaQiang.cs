/*
 * Runs two skills for a seat. UseShiPin trades hand cards and health for attacks and range and
 * sets the flags in p.pack; while shiPinActive stands, ShiPinOnSha may take a hand card before an
 * attack and then goes on to OfferRecast. ResolveShiPinResets turns a kill mark into an offer that
 * makes the skill usable again. ShouldAiUseShiPin and UsefulStakes decide for computer seats. The
 * coroutines wait for answers and check the seat again afterwards.
 */
namespace Pelwick.Gameplay;

// 严较劲: 势拼 stakes everything on one turn of attacks, 找茬 lives on whoever is not weaker.
public static partial class Expansion16Controller
{
    /// <summary>A computer seat stakes or recasts no card that costs it more.</summary>
    private const int MostStaked = 5;
    private const int MostRecast = 4;

    private static bool CanUseShiPin(Player p) => InOwnPlayPhase(p) && !p.pack.shiPinUsed;

    /// <summary>An enemy has to come within reach, and the seat must have little to lose, or attacks to spare, or a kill in sight.</summary>
    public static bool ShouldAiUseShiPin(Player p)
    {
        var attacks = p.handCards.Count(card => Card.IsSha(card.type));
        var enemies = AttackableEnemies(p);
        // At 1 health the skill costs no health, so a better play holds the seat back only from 2
        // upwards.
        if (attacks == 0 || enemies.Count == 0 || (p.currentHP >= 2 && HasBetterPlay(p)))
            return false;

        var turns = TurnManager.Instance!;
        var stakes = Stakes(p).Count;
        // Counts as if each affordable card were staked: range 1 with two such cards reaches an
        // enemy at distance 3.
        var reach = stakes + turns.GetAttackRange(p);
        enemies.RemoveAll(enemy => turns.GetDistance(p, enemy) > reach);
        // At 3 health or more, two attack cards and something to stake are enough; otherwise an
        // enemy in reach must have health and shield of at most 1 together.
        return enemies.Count > 0
            && (p.currentHP < 3 || (attacks > 1 && stakes > 0) || enemies.Exists(enemy => enemy.currentHP + enemy.shieldValue <= 1));
    }

    private static bool HasBetterPlay(Player p)
        => AiStrategy.ChoosePlayAction(p, null) is { IsConvertedSha: false, Score: > 9 } best
            && !Card.IsSha(best.Card.type) && best.Card.type != CardType.Jiu;

    private static List<Player> AttackableEnemies(Player p)
        => TurnManager.Instance!.GetEnemies(p).FindAll(enemy => CanTarget(p, enemy) && !PardovenController.Protected(enemy));

    private static List<Card> Stakes(Player p)
        => p.handCards.FindAll(card => !Card.IsSha(card.type) && AiStrategy.SkillCost(p, card) <= MostStaked);

    /// <summary>势拼: every card that is staked is one more attack and one more step of range.</summary>
    public static IEnumerator UseShiPin(Player p)
    {
        List<Card> staked = [];
        yield return NewGeneralsController.WaitForAiDecision(p);
        if (!Human(p))
        {
            staked = [.. Stakes(p).OrderBy(card => AiStrategy.SkillCost(p, card)).Take(UsefulStakes(p))];
        }
        else
        {
            // Staking nothing is allowed, so an empty list cannot tell a cancel from a confirmed
            // zero; this flag does.
            var confirmed = false;
            yield return WhileAnswering(p, UI_MainPanel.Instance!.SelectSkillCards(
                p, [.. p.handCards], "【势拼】：弃置任意张手牌（可为0），体力扣至1", 0, p.handCards.Count, false, cards => staked = cards, confirmed: yes => confirmed = yes));
            if (!confirmed)
                yield break;
        }
        if (!p.IsAlive || p.pack.shiPinUsed)
            yield break;

        // Cards that left the hand during the choice drop out here, so the bonuses below count
        // only what can still be discarded.
        staked = [.. staked.Distinct().Where(p.handCards.Contains)];
        // Set before the next wait, so a second call stops at the check above.
        p.pack.shiPinUsed = p.pack.shiPinActive = true;
        // Adds instead of sets, because a kill can return the skill within the turn: staking 2 and
        // then 1 makes 3.
        p.pack.shiPinRangeBonus += staked.Count;
        p.extraShaUsesForTurn += staked.Count;
        yield return SkillPresentation.PlaySpecialAndWait(p, "势拼", SceneOrange);
        Log(p, $"【势拼】本回合出杀次数、攻击范围各+{staked.Count}");
        yield return DiscardBatch(p, staked);
        // Read after the discard, so health changed by it counts: 4 loses 3, and 1 loses 0.
        yield return p.LoseHpAndWait(p.currentHP - 1);
        if (!p.IsAlive)
            yield break;
        yield return p.DrawCardsAndWait(1);
        p.RefreshUI();
    }

    /// <summary>As many cards as bring an enemy into range or let every attack be used.</summary>
    private static int UsefulStakes(Player p)
    {
        var turns = TurnManager.Instance!;
        var nearest = AttackableEnemies(p).Select(enemy => turns.GetDistance(p, enemy)).DefaultIfEmpty(1).Min();
        var uses = p.extraShaUsesForTurn + (p.HasUsedShaThisTurn ? 0 : 1);
        var spareAttacks = p.handCards.Count(card => Card.IsSha(card.type)) - uses;
        // With the nearest enemy at 3, range 1, three attacks and one use left, both needs are 2,
        // so two cards are staked. The larger need is enough for both, since a card adds range and
        // a use at once.
        return Math.Max(0, Math.Max(nearest - turns.GetAttackRange(p), spareAttacks));
    }

    /// <summary>势拼, before each attack of the turn: takes a hand card and may recast one.</summary>
    public static IEnumerator ShiPinOnSha(Player p)
    {
        if (!p.IsAlive || !p.pack.shiPinActive || !Has(p, "势拼"))
            yield break;
        var holders = Living.FindAll(seat => seat.handCards.Count > 0 && CanTarget(p, seat));
        if (holders.Count == 0)
            yield break;
        var accepted = false;
        yield return OfferSkill(
            p, "势拼", "是否获得一名角色的一张手牌（获得后可选择重铸一张手牌或装备牌）", answer => accepted = answer, ai: holders.Exists(seat => !Allied(p, seat)));
        if (!accepted || !p.IsAlive)
            yield break;
        Player? holder = null;
        yield return PickPlayer(p, holders, "【势拼】：选择一名角色，获得其一张手牌", seat => holder = seat, mandatory: true);
        if (!holder.Exists() || !holder.IsAlive || holder.handCards.Count == 0)
            yield break;

        Flash(p, "势拼");
        yield return GainAreaCard(p, holder, handOnly: true, "【势拼】：获得一张手牌");
        if (p.IsAlive)
            yield return OfferRecast(p);
        p.RefreshUI();
    }

    /// <summary>
    /// Two routes to the same trade: a hand card goes through RecastCardAndWait, while an equipped
    /// one is removed, discarded and replaced by a draw here.
    /// </summary>
    private static IEnumerator OfferRecast(Player p)
    {
        Card? card = null;
        if (Human(p))
        {
            yield return PickCard(p, p.GetDiscardableCards(), "【势拼】：可重铸一张手牌或装备牌；取消则跳过重铸", picked => card = picked);
        }
        else
        {
            card = AiStrategy.ChooseSkillCost(p, p.GetDiscardableCards().FindAll(held
                => held.type is not (CardType.Shan or CardType.Tao) && !Card.IsSha(held.type) && AiStrategy.SkillCost(p, held) <= MostRecast));
        }

        if (card is null)
            yield break;
        if (p.handCards.Contains(card))
        {
            yield return p.RecastCardAndWait(card, allowAnyHandCard: true);
            yield break;
        }
        // Null means the card has left the area in the meantime; stopping here prevents a draw
        // without a payment.
        if (p.RemoveSpecificCardFromArea(card) is null)
            yield break;
        Log(p, $"重铸【{card.DisplayName}】，摸一张牌");
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateDiscardedCard(card, p, -1));
        p.MoveToDiscard(card);
        yield return p.DrawCardsAndWait(1);
        yield return Guarded(PardovenController.ResolvePending());
    }

    /// <summary>势拼: a kill gives the spent skill back.</summary>
    public static IEnumerator ResolveShiPinResets()
    {
        if (TurnManager.Instance!.IsDecided)
            yield break;
        foreach (var seat in Players)
        {
            if (!seat.pack.shiPinResetPending)
                continue;
            // Cleared before anything is asked, so several kills bring one offer at most, and a
            // kill made while the skill was unspent is not saved up.
            seat.pack.shiPinResetPending = false;
            if (!seat.IsAlive || !seat.pack.shiPinUsed)
                continue;
            var accepted = false;
            yield return OfferSkill(seat, "势拼", "击杀了其他角色，是否恢复势拼", answer => accepted = answer);
            if (!accepted)
                continue;
            // Only the spent flag goes back; shiPinActive and the range bonus stay as they are.
            seat.pack.shiPinUsed = false;
            Flash(seat, "势拼");
            Log(seat, "击杀后恢复限定技【势拼】");
            seat.RefreshUI();
        }
    }

    /// <summary>找茬, after damage to a seat that had no less health.</summary>
    public static IEnumerator FindFault(Player p)
    {
        // The caller has to have compared the health already; here only the seat's own state and
        // skill are checked.
        if (p.IsDead || p.IsLionForm || !Has(p, "找茬"))
            yield break;
        Flash(p, "找茬");
        p.Heal(1);
        yield return p.DrawCardsAndWait(1);
    }
}

public sealed partial class Expansion16State
{
    // 势拼: limited, but a kill may give it back.
    public bool shiPinUsed;
    [ThisTurn("势拼")]
    public bool shiPinActive;
    public bool shiPinResetPending;
    [ThisTurn("势拼")]
    public int shiPinRangeBonus;
}
