/*
 * Offers the palm attack by two routes that meet in OfferPalm: HissAtTurnStart leaves the targets
 * open, while MonkeyHiss answers a seat that has just aimed at the monkey and makes that seat a
 * required target. After a yes, UseMonkey takes over: it checks legality again, has ChoosePalmCost
 * and ChoosePalmTargets fill in the choices, discards the card and strikes the targets one after
 * another. OfferHiss on Player separately records a damage source as near. Both routes depend on
 * per-seat sets, which ForgetHisses must empty when a turn begins.
 */
namespace Pelwick.Gameplay;

// 猴子给给: 哈气 sets off Ostravel憾地掌, an attack on up to two seats, and keeps whoever hurt it within reach.
public static partial class NewGeneralsController
{
    /// <summary>
    /// Caps the targets, the required one included. A human gets at most two prompts in
    /// ChoosePalmTargets, so raising this number alone would give more targets only to seats that
    /// choose automatically.
    /// </summary>
    private const int PalmTargets = 2;

    private static readonly Color PalmRed = new(1, 0, 0);

    /// <summary>At the start of every turn, on every seat.</summary>
    private static void ForgetHisses()
    {
        foreach (var seat in Expansion16Controller.Players)
        {
            seat.monkeyHaqiSourcesThisTurn.Clear();
            seat.monkeyDamageSourcesThisTurn.Clear();
        }
    }

    /// <summary>
    /// Records no source, so accepting or refusing here leaves the monkey's answers to later
    /// targetings untouched. The victim check avoids a question that UseMonkey would have to drop.
    /// </summary>
    private static IEnumerator HissAtTurnStart(Player p)
    {
        if (CanHiss(p) && CanPayPalm(p) && PalmVictims(p).Count > 0)
            yield return OfferPalm(p, "【哈气】：是否发动Ostravel憾地掌？", requiredTarget: null);
    }

    /// <summary>哈气 answers a neighbour's first targeting in a turn; whether it was used makes no difference.</summary>
    private static IEnumerator MonkeyHiss(Player source, Player target)
    {
        if (source == target || !source.IsAlive || !target.IsAlive || !IsHeard(source, target))
            yield break;
        // Recorded before the cost and target checks, so a source that cannot be struck, or a
        // monkey with nothing to discard, still uses up the answer to this source until the set is
        // cleared.
        target.monkeyHaqiSourcesThisTurn.Add(source);
        if (!CanPayPalm(target) || !PalmVictims(target).Contains(source))
            yield break;
        yield return OfferPalm(target, $"【哈气】：是否发动Ostravel憾地掌（目标必须包含{source.playerName}）？", requiredTarget: source);
    }

    /// <summary>
    /// Distance is measured from the source to the monkey and must be exactly 1. Without a
    /// TurnManager it is null, which does not equal 1, so nothing is heard.
    /// </summary>
    private static bool IsHeard(Player source, Player monkey)
        => CanHiss(monkey) && !monkey.monkeyHaqiSourcesThisTurn.Contains(source) && TurnManager.Instance?.GetDistance(source, monkey) == 1;

    /// <summary>Ostravel憾地掌 may strike the source as soon as it aims at the monkey.</summary>
    public static bool MayAnswerWithPalm(Player monkey, Player source) => IsHeard(source, monkey) && CanPayPalm(monkey);

    private static bool CanHiss(Player p) => p.generalId == GeneralId.MonkeyGeigei && p.NonLockedSkillsEnabled;

    private static bool CanPayPalm(Player p) => p.GetDiscardableCards().Count > 0;

    /// <summary>
    /// Tests the candidates with a throwaway palm card, so legality is judged with the same armour
    /// and usage flags as the real strike.
    /// </summary>
    private static List<Player> PalmVictims(Player p) => Victims(p).FindAll(seat => p.MayAimSha(NewPalmSha(), seat));

    /// <summary>
    /// Builds a new card per call. Ignoring the usage limit lets both strikes of one palm go ahead
    /// whatever the seat has already used.
    /// </summary>
    private static ShaCard NewPalmSha(string origin = "")
        => new(CardSuit.Spade, 1, true) { IgnoreArmor = true, IgnoreUsageLimit = true, SkillOrigin = origin };

    private static IEnumerator OfferPalm(Player p, string question, Player? requiredTarget)
    {
        var accepted = false;
        yield return Expansion16Controller.Ask(p, question, yes => accepted = yes, ai: p.isAI);
        if (!accepted)
            yield break;
        SkillPresentation.Activate(p, "哈气", AsphaltBrown);
        yield return UseMonkey(p, requiredTarget);
    }

    /// <summary>Ostravel憾地掌: one card for an attack on each of two seats.</summary>
    private static IEnumerator UseMonkey(Player p, Player? requiredTarget)
    {
        // Time has passed since the question, so life, cost and targets are checked afresh. A
        // required target that is no longer legal cancels the whole palm instead of letting others
        // be struck in its place.
        if (!p.IsAlive || !CanPayPalm(p))
            yield break;
        var legal = PalmVictims(p);
        if (legal.Count == 0 || (requiredTarget.Exists() && !legal.Contains(requiredTarget)))
            yield break;

        yield return WaitForAiDecision(p);
        Card? cost = null;
        yield return ChoosePalmCost(p, card => cost = card);
        if (cost is null)
            yield break;
        // An iterator cannot have out parameters, so the chooser adds its picks to this list;
        // leaving it empty means cancelled.
        List<Player> targets = [];
        yield return ChoosePalmTargets(p, legal, requiredTarget, targets);
        // The cost is paid only after both choices, so backing out costs nothing. The card must
        // still be held, as it may have left during target selection.
        if (targets.Count == 0 || !p.GetDiscardableCards().Contains(cost))
            yield break;

        SkillPresentation.Activate(p, "Ostravel憾地掌", PalmRed);
        yield return Expansion16Controller.Discard(p, cost);
        foreach (var target in targets)
        {
            if (target != targets[0])
                yield return WaitForAiDecision(p);
            // The first target may have struck back.
            if (!p.IsAlive)
                yield break;
            // Only the strike on the required target carries 哈气 as its origin; a second, freely
            // chosen target does not.
            yield return p.UseTriggeredShaAndWait(NewPalmSha(target == requiredTarget ? "哈气" : ""), target, "Ostravel憾地掌");
        }
    }

    /// <summary>
    /// Hands the card to done, or null when a human cancels. A computer seat prefers its first card
    /// that is neither equipment, Shan nor Tao: from Tao, equipment, Sha it gives the Sha, but from
    /// Tao, Shan it falls back to the Tao.
    /// </summary>
    private static IEnumerator ChoosePalmCost(Player p, Action<Card?> done)
    {
        if (Expansion16Controller.Human(p))
        {
            yield return UI_MainPanel.Instance!.WaitForOwnDiscardableCardSelection(p, "【Ostravel憾地掌】：选择弃置牌", done, canCancel: true);
            yield break;
        }
        var cards = p.GetDiscardableCards();
        var plain = p.isAI ? cards.Find(card => !card.IsEquipment && card.type is not (CardType.Shan or CardType.Tao)) : null;
        done(plain ?? cards.FirstOrDefault());
    }

    private static IEnumerator ChoosePalmTargets(Player p, List<Player> legal, Player? requiredTarget, List<Player> targets)
    {
        // Goes in first, so it is struck first and takes one of the two places: automatic choice
        // then adds Take(2 - 1), one more seat.
        if (requiredTarget.Exists())
            targets.Add(requiredTarget);
        if (!Expansion16Controller.Human(p))
        {
            targets.AddRange(legal.Where(seat => seat != requiredTarget).Take(PalmTargets - targets.Count));
            yield break;
        }

        Player? picked = null;
        var confused = Expansion16Controller.IsConfused(p);
        if (targets.Count == 0)
        {
            yield return UI_MainPanel.Instance!.WaitForPlayerSelection(
                legal.Contains, "【Ostravel憾地掌】：选择第一名目标", seat => picked = seat, secret: confused);
            if (picked.Exists())
                targets.Add(picked);
        }
        if (targets.Count == 0 || legal.Count < PalmTargets)
            yield break;
        yield return UI_MainPanel.Instance!.WaitForPlayerSelection(
            seat => legal.Contains(seat) && !targets.Contains(seat), "【Ostravel憾地掌】：选择第二名目标（可等待跳过）", seat => picked = seat, secret: confused);
        // If the second prompt ends without a pick, picked may still hold the first target; the
        // Contains test keeps that seat from being struck twice.
        if (picked.Exists() && !targets.Contains(picked))
            targets.Add(picked);
    }
}

public partial class Player
{
    /// <summary>Seats whose first targeting of this turn 哈气 has answered.</summary>
    [UntilOwnTurn("哈气")]
    public readonly HashSet<Player> monkeyHaqiSourcesThisTurn = [];

    /// <summary>Seats at distance 1 from this one for the rest of the turn.</summary>
    public readonly HashSet<Player> monkeyDamageSourcesThisTurn = [];

    /// <summary>哈气 of the monkey: whoever hurt it is within its reach for the rest of the turn.</summary>
    private IEnumerator OfferHiss(Player source)
    {
        if (generalId != GeneralId.MonkeyGeigei || !Expansion16Controller.Has(this, "哈气"))
            yield break;

        var accepted = false;
        yield return Expansion16Controller.OfferSkill(this, "哈气", "是否令本回合与你伤害来源的距离视为1", yes => accepted = yes, true);
        if (!accepted)
            yield break;
        // Stored on the hurt seat, not on the source, and kept until ForgetHisses clears it.
        // Adding the same source again changes nothing.
        monkeyDamageSourcesThisTurn.Add(source);
        Expansion16Controller.Flash(this, "哈气");
    }
}
