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
                yield return Guarded(OfferExtraTargets(p, card, targets));

            if (Has(p, "泰山压顶"))
            {
                yield return Guarded(PressDown(p, card, frame));
                if (p.IsDead)
                    yield break;
            }

            var passes = 1;
            yield return Guarded(Invest(p, card, extra => passes += extra));

            // Wine and the like strengthen the whole use: every target, every pass.
            int? attackBonus = attack ? p.ConsumeShaDamageBonus() : null;
            for (var pass = 1; pass <= passes; pass++)
            {
                if (pass > 1)
                    yield return AnnounceRepeat(p, card, targets, pass, passes);
                yield return ResolvePass(frame, p, card, targets, attackBonus);
            }

            if (frame.dying.Count > 0 && p.IsAlive && Has(p, "投入"))
            {
                Log(p, $"因【投入】获得{frame.dying.Count}张【土豆】");
                yield return GainBatch(p, [.. frame.dying.Select(_ => new Expansion16Card(CardType.Potato))], publicCard: true);
            }
            effectFinished?.Invoke();
            yield return Guarded(NewFiveController.FinishWagers(frame, null));
        }
        finally
        {
            Close(frame);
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
        if (card.type == CardType.JieDaoShaRen && targets is [var holder, var victim])
            (targets, frame.swordVictim) = ([holder], victim);

        foreach (var target in targets.ToArray())
        {
            if (!CanTarget(p, target))
                continue;

            if (card is Expansion16Card or WaiMaiCard)
            {
                yield return OnTarget(p, target, card);
                yield return ResponseSystem.RunTargetingHooks(card, p, target);
            }
            if (attackBonus is not null && resolver is not null)
                yield return resolver.ResolveCard(card, p, target, attackBonus);
            else
                yield return card.Use(p, target);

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
        List<Player> added = [];
        yield return PickPlayers(p, candidates, "【额外目标】：同时选择要增加的目标", 0, most, seats => added = seats, HelpfulCard(card));
        if (added.Count > 0 && card.Color == CardColor.Black && Has(p, "暗力"))
            Flash(p, "暗力");
        if (added.Count > 0)
            Log(p, $"增加目标：{string.Join('、', added.Select(seat => seat.playerName))}");
        targets.AddRange(added);
    }
}
