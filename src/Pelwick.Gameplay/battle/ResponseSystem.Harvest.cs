/*
 * Reveals cards for the eligible seats and lets them choose in order, each after its share could
 * be nullified. ResolveHarvest owns the list of revealed cards and ResolveHarvestShare removes
 * each pick from it, so whatever is left at the end gets discarded. The optional panel only
 * displays this state.
 */
namespace Pelwick.Gameplay;

// 五谷丰登: a card for everybody lies open, and the seats pick in turn.
public partial class ResponseSystem
{
    private IEnumerator ResolveHarvest(Card trick, Player user)
    {
        if (CardManager.Instance is not { } piles)
            yield break;
        var choosers = GetGlobalTargets(user).FindAll(seat => Expansion16Controller.CanTarget(user, seat));
        var revealed = piles.RevealCards(choosers.Count);
        var panel = UI_MainPanel.Instance is not null && revealed.Count > 0 ? new HarvestChoicePanel(revealed, trick.DisplayName) : null;
        try
        {
            foreach (var chooser in choosers)
            {
                if (revealed.Count == 0)
                    break;
                // An earlier share may have changed who can be targeted. A seat skipped here
                // leaves its card in the pool.
                if (!Expansion16Controller.CanTarget(user, chooser))
                    continue;
                yield return ResolveHarvestShare(trick, user, chooser, revealed, panel);
                yield return FinishWagers(chooser);
            }
            panel?.SetChooser(null, resolving: false);
        }
        finally
        {
            // With four seats and four cards, one nullified share leaves one card to discard here.
            foreach (var card in revealed)
                piles.Discard(card);
            panel?.Dispose();
        }
    }

    private IEnumerator ResolveHarvestShare(Card trick, Player user, Player chooser, List<Card> revealed, HarvestChoicePanel? panel)
    {
        panel?.SetChooser(chooser, resolving: true);
        yield return Expansion16Controller.OnTarget(user, chooser, trick);
        var negated = false;
        yield return TryNegateTrick(trick, user, chooser, answer => negated = answer);
        if (negated)
        {
            UI_MainPanel.Instance?.AddLog($"【五谷丰登】对{chooser.playerName}的选牌效果被抵消");
            yield break;
        }
        if (!Expansion16Controller.CanTarget(user, chooser))
            yield break;

        panel?.SetChooser(chooser, resolving: false);
        Card? pick = null;
        yield return NewGeneralsController.WaitForAiDecision(chooser);
        if (Expansion16Controller.Human(chooser))
        {
            yield return Guarded(UI_MainPanel.Instance!.WaitForCardPoolSelection(
                revealed, "【五谷丰登】：选择获得一张亮出的牌", card => pick = card, panel));
        }
        else
        {
            pick = AiStrategy.ChooseHarvestCard(chooser, revealed);
        }
        // A seat that died while choosing takes nothing, and the pool stays as it was for the next
        // one.
        if (!chooser.IsAlive)
            yield break;

        // A missing or stale choice falls back to the first card. There is one, because
        // ResolveHarvest starts a share only while the pool is not empty.
        if (pick is null || !revealed.Contains(pick))
            pick = revealed[0];
        // Must come before the animation: the finally block below hands the card over, and the one
        // in ResolveHarvest would otherwise discard it as well.
        revealed.Remove(pick);
        Call(() => panel?.RefreshCards(revealed));
        Call(() => panel?.ShowPicked(chooser, pick, revealed.Count));
        try
        {
            if (UI_MainPanel.Instance is { } hud)
                yield return Guarded(hud.AnimateGainedCard(pick, chooser, reveal: true));
        }
        finally
        {
            CardManager.Instance?.GiveProcessingCard(chooser, pick);
        }
        Expansion16Controller.Log(chooser, $"从【五谷丰登】获得【{pick.DisplayName}】");
    }
}
