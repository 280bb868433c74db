/*
 * Runs a two-sided skill and a guessing game tied to card uses. The yang side is spent in the play
 * phase for a card and perhaps a duel; damage can turn yin back to yang and allow one more wager
 * that turn. A wager is opened on the use frame when a card finds its holder, marked as answered
 * while that card is being resolved, and settled by FinishWagers. Settling compares both guesses
 * with what happened and makes the source pay for each wrong one.
 */
namespace Pelwick.Gameplay;

// 泰迪: 凶悍 turns round with each use, 博弈 bets on whether it will answer a card.
public static partial class NewFiveController
{
    /// <summary>One 博弈 wager of a card use.</summary>
    public sealed class Wager
    {
        public required Player owner;
        public required Player source;

        /// <summary>The source expects the owner to answer the card.</summary>
        public bool sourceGuess;

        /// <summary>The owner expects the source to be right.</summary>
        public bool ownerGuess;
        /// <summary>
        /// Starts false and only ever turns true, so silence counts as no answer.
        /// </summary>
        public bool responded;
        public bool finished;
    }

    public static bool CanBeFierce(Player p) => p.newFive.teddyYang && Expansion16Controller.InOwnPlayPhase(p);

    /// <summary>凶悍·阳 draws a card and may use one as a duel.</summary>
    public static IEnumerator BeFierce(Player p)
    {
        // Turned to yin before the draw: the use is spent even if no duel follows.
        p.newFive.teddyYang = false;
        Expansion16Controller.Flash(p, "凶悍·阳");
        yield return p.DrawCardsAndWait(1);
        var others = Expansion16Controller.Living.FindAll(p.MayStrike);
        if (!p.IsAlive || others.Count == 0)
            yield break;

        Card? card = null;
        // With the hand blocked, only equipment can become the duel.
        var usable = Expansion16Controller.HandBlocked(p) ? p.GetEquipmentCards() : p.GetDiscardableCards();
        yield return Expansion16Controller.PickCard(p, usable, "【凶悍】：选择一张牌当决斗，取消则不使用", picked => card = picked);
        if (card is null)
            yield break;
        Player? target = null;
        yield return Expansion16Controller.PickPlayer(p, others, "【凶悍】：点击决斗目标", picked => target = picked, secret: Expansion16Controller.IsConfused(p));
        if (target.Exists())
            yield return p.UseAsDuelAndWait(card, target, "凶悍");
    }

    /// <summary>凶悍·阴 answers damage with a card and one more wager.</summary>
    private static IEnumerator OfferFierceYin(Player p)
    {
        var state = p.newFive;
        // The flag stops a second offer while this one is still waiting, as further damage could
        // otherwise open it again.
        if (state.fierceYinResolving || !CanTurnToYang(p))
            yield break;
        state.fierceYinResolving = true;
        try
        {
            var accepted = false;
            yield return Expansion16Controller.Ask(p, "【凶悍·阴】转为阳、摸一张牌，本回合博弈次数+1", yes => accepted = yes);
            // Checked again because the seat may have died, turned or lost the skill during the
            // question.
            if (!accepted || !CanTurnToYang(p))
                yield break;
            state.teddyYang = true;
            state.wagerBonus++;
            Expansion16Controller.Flash(p, "凶悍·阴");
            yield return p.DrawCardsAndWait(1);
        }
        finally
        {
            state.fierceYinResolving = false;
        }
    }

    private static bool CanTurnToYang(Player p) => !p.IsDead && !p.newFive.teddyYang && Expansion16Controller.Has(p, "凶悍");

    /// <summary>博弈 opens when somebody else's card finds its holder.</summary>
    private static IEnumerator OfferWager(Player source, Player target, Expansion16Controller.UseFrame frame)
    {
        if (frame.card is not { IsDelayedTrick: false } || source == target || !MayWager(target))
            yield break;
        var accepted = false;
        yield return Expansion16Controller.Ask(
            target, "【博弈】：是否与来源同时猜测本次响应？", yes => accepted = yes, ai: !Expansion16Controller.Allied(target, source));
        if (!accepted)
            yield break;

        // Counted on acceptance, before the guesses, so a refused wager costs nothing.
        target.newFive.wagerUses++;
        Expansion16Controller.Flash(target, "博弈");
        // Both guesses start as coin tosses; a human's choice overwrites its own, a computer seat
        // keeps the toss.
        var wager = new Wager { owner = target, source = source, sourceGuess = Chance.Value < 0.5f, ownerGuess = Chance.Value < 0.5f };
        if (Expansion16Controller.Human(source))
            yield return Expansion16Controller.Choice(source, "【博弈】：暗中猜测对方是否会响应此牌", ["会响应", "不会响应"], option => wager.sourceGuess = option == 0);
        if (Expansion16Controller.Human(target))
            yield return Expansion16Controller.Choice(target, "【博弈】：暗中猜测对方是否会猜对", ["对方会猜对", "对方会猜错"], option => wager.ownerGuess = option == 0);
        frame.newFiveWagers.Add(wager);
    }

    /// <summary>
    /// With no bonus, 0 uses passes and 1 does not; a bonus of 1 allows a second wager.
    /// </summary>
    public static bool MayWager(Player p) => p.newFive.wagerUses <= p.newFive.wagerBonus && Expansion16Controller.Has(p, "博弈");

    /// <summary>A card played in answer to the card in use decides the wagers of whoever played it.</summary>
    private static void NoteAnswer(Player p, Card response)
    {
        if (Expansion16Controller.Current is not { card: { } asked } frame || !Answers(response, asked))
            return;
        // Once true it stays true, whatever is played later, and wagers held by other seats on the
        // same card are left alone.
        foreach (var wager in frame.newFiveWagers)
            wager.responded |= wager.owner == p;
    }

    /// <summary>
    /// Shan answers a Sha or WanJianQiFa, WuXieKeJi a trick, and a Sha only NanManRuQin or JueDou;
    /// other pairs do not count.
    /// </summary>
    private static bool Answers(Card response, Card asked) => response.type switch
    {
        CardType.Shan => Card.IsSha(asked.type) || asked.type == CardType.WanJianQiFa,
        CardType.WuXieKeJi => asked.category == CardCategory.Trick,
        _ => Card.IsSha(response.type) && asked.type is CardType.NanManRuQin or CardType.JueDou,
    };

    /// <summary>Settles the wagers of one target of the card, or all that are left.</summary>
    public static IEnumerator FinishWagers(Expansion16Controller.UseFrame frame, Player? target = null)
    {
        // Walks a copy, since settling waits and the frame's list may change meanwhile.
        foreach (var wager in frame.newFiveWagers.ToArray())
        {
            if (!wager.finished && (target is null || wager.owner == target))
                yield return Guarded(Settle(wager));
        }
    }

    private static IEnumerator Settle(Wager wager)
    {
        // Marked first, so a call made during the waits below cannot settle it twice.
        wager.finished = true;
        var (owner, source) = (wager.owner, wager.source);
        var sourceIsRight = wager.sourceGuess == wager.responded;
        // Counts wrong guesses, 0 to 2. If the source expects an answer and none comes, it is
        // wrong: an owner who trusted it makes 2, one who doubted it makes 1. If the source is
        // right, only a doubting owner adds 1.
        var wrong = (wager.ownerGuess != sourceIsRight ? 1 : 0) + (sourceIsRight ? 0 : 1);
        Expansion16Controller.Log(
            owner,
            $"【博弈】结算：实际{(wager.responded ? "已响应" : "未响应")}，来源猜{(wager.sourceGuess ? "响应" : "不响应")}，"
                + $"自己猜来源{(wager.ownerGuess ? "猜对" : "猜错")}；{wrong}项不成立");
        yield return ShowResult(owner, source, wrong);

        if (wrong == 0 || !owner.IsAlive || !source.IsAlive)
            yield break;
        yield return Expansion16Controller.SkillDamage(source, 1, owner, DamageNature.Normal);
        // Two cards go only when both guesses were wrong, and the source must have survived the
        // damage and each discard.
        for (var i = 0; wrong == 2 && i < 2 && source.IsAlive; i++)
            yield return DiscardStake(owner, source);
    }

    private static IEnumerator ShowResult(Player owner, Player source, int wrong)
    {
        if (BattleVfxController.Instance is not { } effects)
            yield break;
        var resumePlay = UI_MainPanel.Instance?.SuspendPlayInteraction(refreshCards: false);
        using var resolution = ResponsePauseTracker.TrackResolution(owner, "【博弈】：结果揭晓");
        try
        {
            yield return Guarded(effects.ShowBoyiResult(owner, source, wrong));
        }
        finally
        {
            // Runs even when the display fails, or the suspended play controls would stay locked.
            resumePlay?.Invoke();
        }
    }

    private static IEnumerator DiscardStake(Player owner, Player source)
    {
        // Read anew for each stake, because the first discard changes what is left.
        var candidates = source.GetDiscardableCards(owner);
        if (candidates.Count == 0)
            yield break;
        Card? picked = null;
        if (Expansion16Controller.Human(owner))
            yield return Guarded(UI_MainPanel.Instance!.WaitForAreaCardSelection(source, "【博弈】：弃置其一张牌", card => picked = card, candidates.Contains));
        else
            picked = AiStrategy.ChooseSkillCost(source, candidates);
        // A human who picks nothing does not spare the source: a random candidate goes instead.
        yield return Expansion16Controller.Discard(source, picked ?? Chance.Pick(candidates), discarder: owner);
    }

    /// <summary>
    /// The limit is shown as bonus plus one, matching MayWager: 1/2 means one used of two.
    /// </summary>
    private static string FierceStatus(NewFiveState state)
        => $"凶悍·{(state.teddyYang ? "阳" : "阴")} 博弈:{state.wagerUses}/{state.wagerBonus + 1}";
}

public sealed partial class NewFiveState
{
    // 凶悍 and 博弈.
    public bool fierceYinResolving;
    /// <summary>
    /// Begins as yang, so the first use needs no damage beforehand.
    /// </summary>
    public bool teddyYang = true;
    [ThisTurn("博弈")]
    public int wagerUses;

    /// <summary>Wagers beyond the first of a turn.</summary>
    [ThisTurn("博弈")]
    public int wagerBonus;
}
