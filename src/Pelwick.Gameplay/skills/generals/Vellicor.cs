/*
 * Runs two skill lines that meet in one general. In the first, OnTurnStarted opens or renews a
 * Debate, the handler it puts on both seats charges a discard for each card played, and OnRoundEnd
 * destroys the drawn cards before it settles the debates. In the second, OnTurnEnded lets a seat
 * that has played nothing swap its cards for a personal pile; OnXiaoYaoGainedCard then makes it a
 * butterfly, PlayOrFlutter replaces its play phase, and it either ages to death or is woken by
 * OnCardLeftPersonalPile. The debates list is shared between seats, while the flags and the saved
 * health sit in each player's pack.
 */
namespace Pelwick.Gameplay;

// Vellicor: 濠梁之辩 makes two seats pay for every card of a round; 逍遥游 gives him a draw pile of his own, on which any other
// card turns him into a butterfly that nothing hurts and that dies of age.
public sealed class VellicorController : Singleton<VellicorController>
{
    private const int CardsForADebate = 3;
    private const int RoamingHealth = 8;
    private const int RoamingCards = 8;
    private const int ButterflyTurns = 3;
    private const float CardsSettle = 0.3f;
    private const float CardBurns = 0.25f;

    private static readonly Color RiverBlue = new(0.35f, 0.8f, 1);
    private static readonly Color SkyBlue = new(0.45f, 0.85f, 1);
    private static readonly Color DreamViolet = new(0.7f, 0.5f, 0.9f);

    /// <summary>Every Vellicor may have begun one, so that a seat can be in several.</summary>
    private readonly List<Debate> debates = [];

    /// <summary>
    /// Compared by reference, so that debates.Remove takes out exactly this one, even when the same
    /// two seats also debate with the roles swapped.
    /// </summary>
    private sealed class Debate(Player speaker, Player opponent)
    {
        public Player Speaker => speaker;

        public Player Opponent => opponent;

        public Player[] Debaters => [speaker, opponent];

        /// <summary>
        /// Grows with every draw of the debate and is emptied by DestroyDebateCards. It does not
        /// tell where a card is now, so the hands have to be searched for it.
        /// </summary>
        public HashSet<Card> Cards { get; } = [];

        /// <summary>Who has lost the other one to death pays no more.</summary>
        public bool IsRunning => !speaker.IsDead && !opponent.IsDead;

        /// <summary>
        /// The death of either debater frees both, because IsRunning is part of the test.
        /// </summary>
        public bool Binds(Player? player) => IsRunning && (player == speaker || player == opponent);
    }

    /// <summary>
    /// Only empties the list. The handlers stay on the players and then find no debate to charge
    /// for.
    /// </summary>
    public void EndDebates() => debates.Clear();

    public bool IsDebating(Player? player) => debates.Exists(debate => debate.Binds(player));

    /// <summary>
    /// Looks through finished debates too, as long as they are still listed. A card loses this mark
    /// once DestroyDebateCards has run.
    /// </summary>
    public bool IsDebateCard(Card? card) => card is not null && debates.Exists(debate => debate.Cards.Contains(card));

    /// <summary>
    /// The generalId is the whole state: there is no separate flag, so whoever changes it also
    /// starts or ends the dream.
    /// </summary>
    public bool IsButterfly(Player? player) => player.Exists() && player.generalId == GeneralId.Butterfly;

    /// <summary>濠梁之辩, at the start of his turn. One whose outcome nobody has chosen goes on.</summary>
    public IEnumerator OnTurnStarted(Player player)
    {
        // Settle sets debateLost when he takes a card, and this test then keeps the skill shut on
        // his later turns.
        if (!player.IsAlive || player.pack.debateLost || !Expansion16Controller.Has(player, "濠梁之辩"))
            yield break;
        // An open debate is renewed without a question and with the same opponent, and the new
        // cards join the same set. A speaker therefore has one running debate at most; one whose
        // opponent has died does not count and leaves room for another.
        if (debates.Find(debate => debate.Speaker == player && debate.IsRunning) is { } unsettled)
        {
            yield return DrawDebateCards(unsettled);
            yield break;
        }

        Player? opponent = null;
        // An iterator cannot return the choice or take an out parameter, so it comes back through
        // the callback. The opponent stays null after a refusal or without a pick.
        yield return ChooseOpponent(player, seat => opponent = seat);
        if (!opponent.Exists())
            yield break;
        Announce(player, "濠粱之辨");
        Expansion16Controller.TargetArrow(player, opponent);
        var begun = new Debate(player, opponent);
        // Listed before the draw, so both seats are already bound while the drawing waits.
        debates.Add(begun);
        // It stays with both, and asks for nothing when they have no debate.
        player.OnCardPlayed = opponent.OnCardPlayed = OnCardPlayedByDebater;
        Expansion16Controller.Log(player, $"发动【濠梁之辩】，选择{opponent.playerName}");
        yield return DrawDebateCards(begun);
    }

    private IEnumerator ChooseOpponent(Player player, Action<Player?> done)
    {
        // A computer seat drops out before the question when it saves itself for 逍遥游 or has no
        // enemy to name.
        if (player.isAI && (ShouldSaveForXiaoYao(player) || TurnManager.Instance?.GetEnemy(player) is null))
            yield break;
        var accepted = false;
        yield return Expansion16Controller.Ask(player, $"【濠梁之辩】：是否发动（双方各摸{CardsForADebate}张牌）", yes => accepted = yes);
        if (!accepted)
            yield break;
        // A computer seat takes the enemy with the smallest pair. False sorts before true, so a
        // seat that is no stranger comes first and attack range only breaks ties: (false, true)
        // beats (true, false). Without enemies MinBy gives null, which means no debate.
        if (Expansion16Controller.Human(player))
            yield return UI_MainPanel.Instance!.WaitForPlayerSelection(seat => seat != player, "【濠梁之辩】：选择一名角色", done);
        else if (TurnManager.Instance is { } turns)
            done(turns.GetEnemies(player).MinBy(enemy => (RoleRules.IsStranger(player, enemy), !turns.IsInAttackRange(player, enemy))));
    }

    private static IEnumerator DrawDebateCards(Debate debate)
    {
        foreach (var debater in debate.Debaters)
        {
            if (!debater.IsAlive)
                continue;
            // A new list for each debater, so that the log counts only his own cards, and counts
            // those really drawn instead of assuming three.
            List<Card> drawn = [];
            yield return debater.DrawCardsAndWait(CardsForADebate, drawn);
            debate.Cards.UnionWith(drawn);
            if (drawn.Count > 0)
                Expansion16Controller.Log(debater, $"因【濠梁之辩】摸{drawn.Count}张牌");
        }
        UI_MainPanel.Instance?.RefreshAll();
        yield return Wait.Seconds(CardsSettle);
    }

    /// <summary>Every card that a debater uses or plays costs another one, in each of his debates.</summary>
    private IEnumerator OnCardPlayedByDebater(Player player, Card card)
    {
        // Works on a copy because each payment waits, and a change to the list meanwhile would
        // break the enumeration. A seat in two debates pays twice for one card.
        foreach (var debate in debates.ToArray())
            yield return PayForCard(player, debate);
    }

    private IEnumerator PayForCard(Player player, Debate debate)
    {
        // Tested anew for each debate, as the payment before may have taken the last card or ended
        // a life. Whoever has nothing to discard plays for free.
        if (!debate.Binds(player) || !player.IsAlive || player.GetDiscardableCards(debate.Speaker) is not { Count: > 0 } cards)
            yield break;

        UI_MainPanel.Instance?.SetProminentPrompt($"{player.playerName}因【濠梁之辩】需弃置一张牌");
        // The finally block takes the prompt away on every way out, also when no card is picked.
        try
        {
            Card? paid = null;
            if (Expansion16Controller.Human(player))
            {
                // The speaker's name is put in front only when several debates bind the seat, as
                // it must then know which one it is paying for.
                var whose = debates.FindAll(other => other.Binds(player)).Count > 1 ? $"{debate.Speaker.playerName}的" : "";
                yield return UI_MainPanel.Instance!.WaitForOwnDiscardableCardSelection(
                    player, $"{whose}【濠梁之辩】：你打出牌后需弃置一张牌，请选择手牌或装备牌", picked => paid = picked, cards.Contains);
            }
            else
            {
                paid = cards.MinBy(held => DebateDiscardValue(player, held));
            }
            // Without a pick nothing is discarded, and neither the announcement nor the log claims
            // a payment.
            if (paid is null)
                yield break;
            Announce(debate.Speaker, "濠粱之辨");
            yield return Expansion16Controller.Discard(player, paid, debate.Speaker);
            Expansion16Controller.Log(player, "因【濠梁之辩】弃置一张牌");
        }
        finally
        {
            UI_MainPanel.Instance?.ClearProminentPrompt();
        }
    }

    /// <summary>Cards that the end of the round destroys anyway are the cheapest to give.</summary>
    private int DebateDiscardValue(Player player, Card card)
    {
        var value = AiStrategy.SkillCost(player, card);
        // The discount is for hand cards only, since DestroyDebateCards spares what is worn. A
        // value of 5 counts as 3, and a value of 2 counts as 1, because the result is held at 1 or
        // more.
        return IsDebateCard(card) && player.handCards.Contains(card) ? Math.Max(1, value - 2) : value;
    }

    /// <summary>What a computer seat in a debate pays for a play; the largest number for equipment that is not worth it.</summary>
    public int ExtraPlayCost(Player player, Card played, Card? second, bool equipment)
    {
        if (!IsDebating(player))
            return 0;
        var total = 0;
        // Cards that can no longer pay: the one or two being played, and then each card already
        // set aside for an earlier debate, so that none is counted twice.
        List<Card?> gone = [played, second];
        foreach (var debate in debates.FindAll(debate => debate.Binds(player)))
        {
            var payable = player.GetDiscardableCards(debate.Speaker).FindAll(card => !gone.Contains(card) && !IsReplaced(card));
            // Follows the choice that PayForCard makes for a computer seat. Two debates whose
            // cheapest cards are worth 2 and 4 give a total of 6.
            if (payable.MinBy(card => DebateDiscardValue(player, card)) is { } paid)
            {
                gone.Add(paid);
                total += DebateDiscardValue(player, paid);
            }
            else if (equipment)
            {
                // One debate that cannot be paid rules the equipment out, whereas for any other
                // play that debate simply adds nothing.
                return int.MaxValue;
            }
        }
        if (!equipment)
            return total;

        // A piece that is already worn is rated by its SkillCost alone, without the value of
        // putting it on.
        var worth = AiStrategy.SkillCost(player, played) + (player.Wears(played) ? 0 : AiStrategy.EquipmentValue(player, played));
        // The price has to be strictly lower: 6 against a worth of 7 returns 6, but 6 against 6
        // returns int.MaxValue.
        return total < worth ? total : int.MaxValue;

        // What is worn in the slot of the new piece makes way for it, so it cannot be planned as
        // payment.
        bool IsReplaced(Card card) => equipment && card.Slot == played.Slot && player.Wears(card);
    }

    /// <summary>What is left of the cards goes from every debate before anybody wins one, or it could go as well.</summary>
    public IEnumerator OnRoundEnd()
    {
        // Settle removes entries while it works, so both passes go through this copy and see the
        // same debates.
        var unsettled = debates.ToArray();
        foreach (var debate in unsettled)
            yield return Routine.Guarded(DestroyDebateCards(debate));
        yield return Routine.Guarded(PardovenController.ResolvePending());
        foreach (var debate in unsettled)
            yield return Routine.Guarded(Settle(debate));
        yield return Routine.Guarded(PardovenController.ResolvePending());
    }

    /// <summary>He has the last word.</summary>
    private IEnumerator Settle(Debate debate)
    {
        var (speaker, opponent) = (debate.Speaker, debate.Opponent);
        // With a debater dead there is no outcome to choose. The debate is dropped, and the log
        // mentions it only when it was the opponent who died.
        if (!debate.IsRunning)
        {
            debates.Remove(debate);
            if (opponent.IsDead)
                UI_MainPanel.Instance?.AddLog("【濠梁之辩】：目标已阵亡，效果结束");
            yield break;
        }

        var verdict = -1;
        // A computer speaker takes the card when the opponent shows one or when he is at his last
        // health, where the blow in return could kill him. Otherwise he chooses the two attacks.
        yield return Expansion16Controller.Choice(
            speaker, "【濠梁之辩】：本轮结束，请选择",
            ["你与其各视为对对方打出一张杀", $"获得{opponent.playerName}一张牌并失去此技能"],
            choice => verdict = choice, ai: opponent.GetVisibleAreaCards().Count > 0 || AiStrategy.IsAtLastHealth(speaker) ? 1 : 0);
        // No answer leaves the debate in the list, and OnTurnStarted renews it on his next turn.
        // Its earlier cards are gone all the same.
        if (verdict < 0)
            yield break;

        // Removed before the outcome plays out, so that nothing the attacks set off is charged to
        // this debate.
        debates.Remove(debate);
        if (verdict == 0)
        {
            UI_MainPanel.Instance?.AddLog("【濠梁之辩】：双方各视为对对方打出一张杀");
            // The speaker strikes first. If that kills the opponent, the second call ends at its
            // own check for living seats and no blow comes back.
            yield return ResolveVirtualShaAgainst(speaker, opponent, new(CardSuit.Spade, 1));
            yield return ResolveVirtualShaAgainst(opponent, speaker, new(CardSuit.Spade, 1) { SkillOrigin = "濠梁之辩" });
            yield break;
        }
        yield return TakeCard(speaker, opponent);
        // The skill is the price of this choice and is lost even when TakeCard ends without a
        // card.
        speaker.pack.debateLost = true;
        Announce(speaker, "濠粱之辨，拿牌失去技能时播放");
        Expansion16Controller.Log(speaker, "失去技能【濠梁之辩】");
    }

    private static IEnumerator DestroyDebateCards(Debate debate)
    {
        var count = 0;
        foreach (var card in debate.Cards.ToArray())
        {
            // Only cards still in the hand of one of the two debaters are destroyed. Those played,
            // worn or passed to a third seat remain in the game.
            if (Array.Find(debate.Debaters, seat => seat.handCards.Contains(card)) is not { } holder)
                continue;
            count++;
            holder.RemoveCardFromAllAreasSilently(card);
            CardManager.Instance?.Destroy(card);
            UI_MainPanel.Instance?.AddLog($"【{card.DisplayName}】被移出游戏");
            BattleVfxController.Instance?.PlayCardDestroyed(holder);
            yield return Wait.Seconds(CardBurns);
        }
        debate.Cards.Clear();
        UI_MainPanel.Instance?.AddLog(count == 0
            ? "【濠梁之辩】：双方手牌中已无需要销毁的技能牌"
            : $"【濠梁之辩】：销毁手牌中{count}张因技能摸的牌");
        UI_MainPanel.Instance?.RefreshAll();
    }

    private static IEnumerator ResolveVirtualShaAgainst(Player attacker, Player target, ShaCard sha)
    {
        if (!attacker.IsAlive || !target.IsAlive || PardovenController.Protected(target))
            yield break;
        yield return NewGeneralsController.WaitForAiDecision(attacker);
        // A confused attacker's log line names no target, so it does not promise whom the blow
        // will hit.
        var at = Expansion16Controller.IsConfused(attacker) ? "" : $"对{target.playerName}";
        UI_MainPanel.Instance?.AddLog($"{attacker.playerName}视为{at}打出一张【杀】");
        yield return Expansion16Controller.Strike(attacker, target, sha);
    }

    private static IEnumerator TakeCard(Player speaker, Player opponent)
    {
        // Either branch must take the card out of the opponent's areas before Gain hands it over:
        // removeSelected does so for a human, RemoveOneCardFromArea for a computer seat.
        Card? taken = null;
        if (Expansion16Controller.Human(speaker))
        {
            yield return UI_MainPanel.Instance!.WaitForAreaCardSelection(
                opponent, "【濠梁之辩】：选择获得一张牌", card => taken = card, removeSelected: true);
        }
        else
        {
            taken = opponent.RemoveOneCardFromArea();
        }
        if (taken is null)
            yield break;
        yield return Expansion16Controller.Gain(speaker, taken, from: opponent, publicCard: true);
        opponent.NotifyCardTakenFromPersonalPile(taken);
        Expansion16Controller.Log(speaker, $"获得{opponent.playerName}的【{taken.DisplayName}】");
    }

    /// <summary>The butterfly has no voice for what he began as a man.</summary>
    private void Announce(Player speaker, string cue)
        => SkillPresentation.Activate(speaker, "濠梁之辩", RiverBlue, cue, playVoice: !IsButterfly(speaker));

    /// <summary>逍遥游 needs a turn without a card; a computer seat holds back for it when it is weak. Two that live on small piles
    /// of their own could fend each other off for ever, so it does not join another.</summary>
    public bool ShouldSaveForXiaoYao(Player? player)
        => player.Exists() && player.IsAlive && !player.pack.xiaoYaoYouUsed && !player.HasPlayedCardThisTurn
            && Expansion16Controller.Has(player, "逍遥游") && (player.currentHP < 3 || player.maxHP > player.currentHP + 2)
            && !Expansion16Controller.Living.Exists(seat => seat != player && seat.UsesPersonalDrawPile);

    public IEnumerator OnTurnEnded(Player player)
    {
        if (!player.IsAlive)
            yield break;
        // The butterfly is tested first, so it ages at the end of its turn and is not offered 逍遥游.
        if (IsButterfly(player))
            yield return AgeButterfly(player);
        else if (!player.pack.xiaoYaoYouUsed && Expansion16Controller.Has(player, "逍遥游"))
            yield return OfferXiaoYaoYou(player);
    }

    private IEnumerator OfferXiaoYaoYou(Player player)
    {
        if (player.HasPlayedCardThisTurn)
        {
            Expansion16Controller.Log(player, "本回合已打出牌，不能发动【逍遥游】");
            yield break;
        }
        // By ShouldSaveForXiaoYao a computer seat goes roaming with less than 3 health or when
        // more than 2 points are missing: 5 of 8 is enough, 6 of 8 is not.
        if (player.isAI && !ShouldSaveForXiaoYao(player))
            yield break;
        var accepted = false;
        yield return Expansion16Controller.Ask(player, "【逍遥游】：是否发动限定技（失去所有牌并进入逍遥状态）", yes => accepted = yes);
        if (!accepted)
            yield break;

        // Spent before the first wait of the effect, so that it cannot be offered a second time
        // while this runs.
        player.pack.xiaoYaoYouUsed = true;
        yield return SkillPresentation.PlaySpecialAndWait(player, "逍遥游", SkyBlue);
        player.LoseAllCardsToDiscardPile();
        player.UsesPersonalDrawPile = true;
        // Maximum, health and hand limit are all set to the same 8, whatever they were: a seat
        // with 2 of 4 goes on with 8 of 8.
        player.maxHP = player.currentHP = player.handLimitOverride = RoamingHealth;
        player.IsFlipped = true;
        Expansion16Controller.Log(player, $"发动【逍遥游】，体力与手牌上限变为{RoamingHealth}，翻面");

        var pile = CardManager.Instance?.TakeTopCards(RoamingCards) ?? [];
        // Put straight into the pile and not through Gain, since these cards do not count as newly
        // gained and must not start the dream. Fewer than eight may arrive, so the log gives the
        // real count.
        player.personalDrawPile.AddRange(pile);
        if (UI_MainPanel.Instance is { } hud)
            yield return Routine.Guarded(hud.AnimateCardsIntoPersonalPile(pile, player));
        player.RefreshUI();
        UI_MainPanel.Instance?.AddLog($"【逍遥游】：移出牌堆顶{pile.Count}张牌建立逍遥牌堆，这{RoamingCards}张不算新牌进入");
    }

    /// <summary>Vellicor梦蝶: whoever lives on his own pile and gets any other card becomes a butterfly.</summary>
    public void OnXiaoYaoGainedCard(Player player, Card card)
    {
        if (IsButterfly(player) || !player.IsAlive || !Expansion16Controller.Has(player, "Vellicor梦蝶"))
            return;
        SkillPresentation.Activate(player, "Vellicor梦蝶", DreamViolet, "Vellicor梦蝶，Vellicor变为蝴蝶");
        (player.pack.dreamerMaxHp, player.pack.dreamerHp) = (player.maxHP, player.currentHP);
        // Starts from zero with each dream, so that a seat which was woken and dreams again has
        // its full span of turns.
        player.pack.butterflyTurns = 0;
        // From here on IsButterfly holds, and the guard above turns further cards away. Otherwise
        // the next one would overwrite the saved health and restart the count.
        player.generalId = GeneralId.Butterfly;
        player.IsPermanentHp = true;
        Expansion16Controller.Log(player, "化作蝴蝶（体力永久）");
        player.RefreshUI();
        // Nobody plays cards as a butterfly; what it does instead has to wait for the card that is being resolved.
        TurnManager.Instance?.EndPlayPhaseOf(player);
    }

    /// <summary>In place of playing cards it takes 1 health from everybody else.</summary>
    public IEnumerator RunButterflyPlayPhase(Player butterfly)
    {
        yield return NewGeneralsController.WaitForAiDecision(butterfly);
        UI_MainPanel.Instance?.AddLog("【Vellicor梦蝶】：蝴蝶出牌阶段，全场角色各失去1点体力");
        BattleVfxController.Instance?.ShowSkillActivation(butterfly, "Vellicor梦蝶", DreamViolet);
        var others = Expansion16Controller.Living.FindAll(seat => seat != butterfly);
        if (BattleVfxController.Instance is { } effects)
            yield return Routine.Guarded(effects.PlayTargetArrowsUntilVisible(butterfly, others));
        foreach (var seat in others)
        {
            // The list was made before the first loss, and each loss waits, so a seat may have
            // died by the time its turn comes.
            if (seat.IsAlive)
                yield return seat.LoseHpAndWait(1, butterfly);
        }
    }

    private IEnumerator AgeButterfly(Player butterfly)
    {
        // The turn in which he changes counts as well if he is still a butterfly at its end. The
        // first two ends only raise the count, the third one kills.
        butterfly.pack.butterflyTurns++;
        Expansion16Controller.Log(butterfly, $"的蝴蝶已度过{butterfly.pack.butterflyTurns}个回合");
        if (butterfly.pack.butterflyTurns < ButterflyTurns)
            yield break;
        Expansion16Controller.Log(butterfly, $"蝴蝶度过{ButterflyTurns}个回合后死亡");
        yield return Expansion16Controller.ForceDeath(butterfly);
    }

    /// <summary>Whoever takes a card from the butterfly wakes him up.</summary>
    public void OnCardLeftPersonalPile(Player player, Card card)
    {
        if (!IsButterfly(player) || !Expansion16Controller.Has(player, "Vellicor梦蝶"))
            return;
        SkillPresentation.Activate(player, "Vellicor梦蝶", DreamViolet, "Vellicor梦蝶，蝴蝶变为Vellicor");
        player.IsPermanentHp = player.IsFlipped = false;
        // Changed before the cards are lost below: IsButterfly is then false, and cards that leave
        // with them cannot wake him a second time.
        player.generalId = GeneralId.Vellicor;
        player.maxHP = player.pack.dreamerMaxHp;
        player.currentHP = Math.Min(player.pack.dreamerHp, player.maxHP);
        // Ends the hand limit of 8 from 逍遥游. UsesPersonalDrawPile stays set, so another foreign
        // card can start a new dream.
        player.handLimitOverride = -1;
        player.LoseAllCardsToDiscardPile();
        Expansion16Controller.Log(player, "失去所有牌并恢复至原状态，仍以逍遥为牌堆");
    }
}

public partial class TurnManager
{
    /// <summary>A butterfly plays no cards, also one who has only become it on the way.</summary>
    private IEnumerator PlayOrFlutter(Player player)
    {
        var vellicor = VellicorController.Instance;
        if (vellicor?.IsButterfly(player) != true)
            yield return RunControlledPlayPhase(player);
        // Asked again because the phase above may have made him a butterfly. EndPlayPhaseOf cuts
        // that phase short, and the health loss follows in the same turn.
        if (vellicor?.IsButterfly(player) == true && player.IsAlive)
            yield return Guarded(vellicor.RunButterflyPlayPhase(player));
    }
}

public sealed partial class Expansion16State
{
    /// <summary>濠梁之辩 has gone for a card.</summary>
    public bool debateLost;

    /// <summary>
    /// Waking up does not reset it, so 逍遥游 is not offered to him again.
    /// </summary>
    public bool xiaoYaoYouUsed;

    /// <summary>How many turns the seat has ended as a butterfly.</summary>
    public int butterflyTurns;

    // The health that he wakes up with.
    public int dreamerMaxHp;
    /// <summary>
    /// Saved when the dream starts, after 逍遥游 has set the health to 8. Waking thus leads back to
    /// the roaming health, not to what he had before it.
    /// </summary>
    public int dreamerHp;
}
