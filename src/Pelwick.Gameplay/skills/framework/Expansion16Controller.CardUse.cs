namespace Pelwick.Gameplay;

// The one way of every used card: what skills do to the use, the card at each target, what the use leaves behind.
public static partial class Expansion16Controller
{
    /// <summary>Resolves a card at its targets. Skills may add targets to the list. <paramref name="effectFinished"/> runs
    /// when the card has taken effect everywhere; a caller that brings its own queue runs the play phases in it itself.</summary>
    public static IEnumerator ResolveUse(Player p, Card card, List<Player> targets, Action? effectFinished = null, bool targetsRandomized = false, bool fixedTarget = false, Queue<Player>? deferredPlayPhases = null)
    {
        var frame = new UseFrame { user = p, card = card, unrespondable = LitangMakesUnrespondable(p, card), fixedTarget = fixedTarget };
        if (deferredPlayPhases is not null)
            frame.deferredPlayPhases = deferredPlayPhases;
        if (!fixedTarget && !targetsRandomized && IsConfusedUse(p, card))
        {
            targets = RandomizeConfusedTargets(p, card, targets.Count);
            targetsRandomized = true;
            if (card.type != CardType.TieSuoLianHuan)
                TargetArrow(p, targets);
        }
        if (targetsRandomized)
            frame.confusedTargets = targets;

        frames.Add(frame);
        try
        {
            var attack = Card.IsSha(card.type);
            if (attack)
                yield return Guarded(ShiPinOnSha(p));
            if (!fixedTarget && !targetsRandomized)
                yield return OfferExtraTargets(p, card, targets);

            if (Has(p, "泰山压顶") && (DamageCard(card) || IsSingleTargetTrick(card)))
            {
                Flash(p, "泰山压顶");
                frame.damageBonus = DamageCard(card) ? 1 : 0;
                yield return ReduceMax(p, 1);
                if (p.IsDead)
                    yield break;
            }

            var passes = 1;
            yield return Invest(p, card, extra => passes += extra);

            // Wine and the like strengthen the whole use: every target, every pass.
            int? attackBonus = attack ? p.ConsumeShaDamageBonus() : null;
            for (var pass = 1; pass <= passes; pass++)
            {
                if (pass > 1)
                    yield return AnnounceRepeat(p, card, targets, pass, passes);
                yield return ResolvePass(frame, p, card, targets, attackBonus);
            }

            if (frame.dying.Count > 0 && p.IsAlive && Has(p, "投入"))
                yield return GainBatch(p, [.. frame.dying.Select(_ => new Expansion16Card(CardType.Potato))], publicCard: true);
            effectFinished?.Invoke();
            yield return Guarded(NewFiveController.FinishWagers(frame, null));
        }
        finally
        {
            frames.Remove(frame);
        }

        yield return DrainEquipment();
        if (deferredPlayPhases is null)
            yield return Guarded(RunDeferredPlayPhases(frame.deferredPlayPhases));
    }

    /// <summary>A card that reached the resolver without a use of its own gets one.</summary>
    public static IEnumerator ResolveStandalone(Card card, Player user, Player target) => ResolveUse(user, card, [target]);

    /// <summary>Once through the targets, in order.</summary>
    private static IEnumerator ResolvePass(UseFrame frame, Player p, Card card, List<Player> targets, int? attackBonus)
    {
        var resolver = ResponseSystem.Instance;
        if (card.type == CardType.JieDaoShaRen && targets.Count >= 2)
        {
            yield return OnTarget(p, targets[0], card);
            if (resolver is not null)
                yield return resolver.ResolveBorrowedSword(p, targets[0], targets[1]);
            yield return Guarded(NewFiveController.FinishWagers(frame, targets[0]));
            yield break;
        }

        foreach (var target in targets.ToArray())
        {
            if (!CanTarget(p, target))
                continue;

            if (attackBonus is not null || TakesEffectOnListedSeat(card))
            {
                if (resolver.Exists())
                    yield return resolver.ResolveCard(card, p, target, attackBonus);
            }
            else
            {
                if (card is Expansion16Card or WaiMaiCard)
                    yield return OnTarget(p, target, card);
                yield return card.Use(p, target);
            }

            if (!GlobalCard(card))
                yield return Guarded(NewFiveController.FinishWagers(frame, target));
        }
    }

    private static IEnumerator OfferExtraTargets(Player p, Card card, List<Player> targets)
    {
        var most = ExtraTargets(p, card);
        if (most < 1)
            yield break;
        var candidates = Living.FindAll(seat => !targets.Contains(seat) && p.CanPlayCard(card, seat) && CanTarget(p, seat));
        var friendly = card.type is CardType.Tao or CardType.Jiu or CardType.WuZhongShengYou or CardType.ChengJiSiJi;
        List<Player> added = [];
        yield return PickPlayers(p, candidates, "【额外目标】：同时选择要增加的目标", 0, most, seats => added = seats, friendly);
        if (added.Count > 0 && card.Color == CardColor.Black && Has(p, "暗力"))
            Flash(p, "暗力");
        targets.AddRange(added);
    }

    /// <summary>投入: cards of the same suit buy further passes, one each.</summary>
    private static IEnumerator Invest(Player p, Card card, Action<int> extraPasses)
    {
        var repeatable = Card.IsSha(card.type) || IsOrdinaryTrick(card);
        if (!repeatable || card.IsColorless || !Has(p, "投入") || !InOwnPlayPhase(p) || p.pack.investmentSuits.Contains(card.suit))
            yield break;

        var payable = p.GetDiscardableCards().FindAll(other => other.suit == card.suit);
        var aiCount = DamageCard(card) || card.type is CardType.WuZhongShengYou or CardType.Potato ? 2 : 0;
        List<Card> paid = [];
        yield return PickCards(p, payable, "【投入】：同时选择同花色费用牌，每张增加一次结算", 0, payable.Count, cards => paid = cards, aiCount: aiCount);
        if (paid.Count == 0)
            yield break;

        Flash(p, "投入");
        p.pack.investmentSuits.Add(card.suit);
        yield return DiscardBatch(p, paid);
        extraPasses(paid.Count);
        Log(p, $"【投入】令【{card.DisplayName}】共结算{1 + paid.Count}次");
    }

    private static IEnumerator AnnounceRepeat(Player p, Card card, List<Player> targets, int pass, int passes)
    {
        Log(p, $"【投入】追加结算【{card.DisplayName}】（{pass}/{passes}）");
        GameAudioManager.Instance?.PlayCardPlayed(p);
        if (BattleVfxController.Instance is { } effects)
        {
            effects.ShowCardRepeat(p, card, pass, passes);
            yield return Guarded(effects.PlayTargetArrowsUntilVisible(p, UI_MainPanel.GetAnimationTargets(card, p, targets)));
        }
    }

    /// <summary>Cards whose own use would act on the user: an added or confused target must get them itself.</summary>
    private static bool TakesEffectOnListedSeat(Card card)
        => card.type is CardType.Tao or CardType.Jiu or CardType.WuZhongShengYou || card.IsEquipment || card.IsDelayedTrick;
}
