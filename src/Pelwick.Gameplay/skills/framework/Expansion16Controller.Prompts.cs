namespace Pelwick.Gameplay;

// The questions that skills ask. The person at the screen answers on the HUD; every other seat thinks for a moment and
// follows a rule. Who answers is only known after that moment: the player may take his seat back in it. The answer reaches the
// callback before the routine ends; a refusal is false, -1, none or an empty list.
// Nobody gets out of a mandatory question. When its time runs out, the caller gets what is picked: too little perhaps, or nothing.
public static partial class Expansion16Controller
{
    public static IEnumerator Ask(Player p, string prompt, Action<bool> done, bool ai = true)
    {
        var accepts = ai || AiStrategy.TakesWhatComes(p);
        // Everybody reads what a computer seat thinks about. A refusal would tell whom it spares.
        if (accepts)
            yield return NewGeneralsController.WaitForAiDecision(p, prompt: prompt);
        if (Human(p))
            yield return WhileAnswering(p, UI_MainPanel.Instance!.WaitForOptionalAction(prompt, done));
        else
            done(accepts);
    }

    public static IEnumerator Choice(Player p, string prompt, List<string> options, Action<int> done, int ai = 0, bool canCancel = false)
    {
        if (options.Count == 0)
        {
            done(-1);
            yield break;
        }
        yield return NewGeneralsController.WaitForAiDecision(p);
        if (Human(p))
            yield return WhileAnswering(p, UI_MainPanel.Instance!.WaitForChoices(prompt, options, done, canCancel));
        else
            done(Math.Clamp(ai, 0, options.Count - 1));
    }

    /// <summary>A computer seat gives the cheapest card up or, where it <paramref name="gains"/> the card, takes the best.</summary>
    public static IEnumerator PickCard(Player p, List<Card> cards, string prompt, Action<Card?> done, bool mandatory = false, bool gains = false)
    {
        if (cards.Count == 0)
        {
            done(null);
            yield break;
        }
        yield return NewGeneralsController.WaitForAiDecision(p, 0.8f);
        if (Human(p))
        {
            Card? picked = null;
            yield return WhileAnswering(p, UI_MainPanel.Instance!.SelectSkillCards(
                p, cards, prompt, 1, 1, false, chosen => picked = chosen.FirstOrDefault(), mandatory: mandatory));
            done(picked is not null && cards.Contains(picked) ? picked : null);
            yield break;
        }
        done(gains ? AiStrategy.ChooseHarvestCard(p, cards) : AiStrategy.ChooseSkillCost(p, cards));
    }

    /// <summary>The person has pressed 取消 in the last choice of cards or seats, and not let its time run out.</summary>
    private static bool HasRefused(Player p) => Human(p) && UI_MainPanel.Instance is { nativeFinished: true, nativeConfirmed: false };

    /// <summary>A question and, after a yes, the card that it costs; none for a refusal.</summary>
    private static IEnumerator OfferForCard(Player p, string question, List<Card> cards, string prompt, Action<Card?> done, bool ai = true)
    {
        var accepted = false;
        yield return Ask(p, question, answer => accepted = answer, ai);
        if (accepted)
            yield return PickCard(p, cards, prompt, done);
    }

    /// <summary>A computer seat gives the <paramref name="aiCount"/> cheapest cards; a negative count means as many as
    /// it may.</summary>
    public static IEnumerator PickCards(Player p, List<Card> cards, string prompt, int min, int max, Action<List<Card>> done, bool differentSuits = false, int aiCount = -1, bool mandatory = false)
    {
        if (cards.Count == 0)
        {
            done([]);
            yield break;
        }
        yield return NewGeneralsController.WaitForAiDecision(p, 0.8f);
        if (Human(p))
        {
            yield return Expansion16UI.SelectCards(p, cards, prompt, min, max, differentSuits, done, mandatory);
            yield break;
        }
        var cheapest = CheapestFirst(p, cards);
        if (differentSuits)
            cheapest = cheapest.DistinctBy(card => card.suit);
        var count = aiCount < 0 ? max : aiCount;
        done([.. cheapest.Take(count < min ? min : Math.Min(count, max))]);
    }

    /// <summary>An attack, or a card that the seat can use as one.</summary>
    public static IEnumerator PickSha(Player p, string prompt, Action<Card?> done)
    {
        yield return NewGeneralsController.WaitForAiDecision(p);
        if (Human(p))
            yield return UI_MainPanel.Instance!.WaitForHandCardSelection(p, card => Card.IsSha(card.type) || p.CanConvertToSha(card), prompt, true, done, CardType.Sha);
        else
            done(ResponseSystem.Instance?.FindShaResponseCard(p));
    }

    /// <summary>A computer seat chooses only among its allies or its enemies, so it may name fewer than asked.</summary>
    /// <param name="secret">No arrow tells who was chosen.</param>
    public static IEnumerator PickPlayers(Player p, List<Player> candidates, string prompt, int min, int max, Action<List<Player>> done, bool friendly = false, bool mandatory = false, bool secret = false)
    {
        candidates = candidates.FindAll(seat => CanTarget(p, seat));
        max = Math.Min(max, candidates.Count);
        min = Math.Min(min, max);
        if (max <= 0)
        {
            done([]);
            yield break;
        }

        List<Player> selection = [];
        yield return NewGeneralsController.WaitForAiDecision(p);
        if (Human(p))
            yield return Expansion16UI.SelectPlayers(p, candidates, prompt, min, max, seats => selection = seats, mandatory);
        else
            selection = [.. WeakestOfSide(p, candidates, friendly).Take(max)];
        if (selection.Count > 0)
            yield return PointAt(p, secret ? [] : selection);
        done(selection);
    }

    /// <summary>A computer seat without an ally or enemy to name answers a mandatory question with the strongest seat, but gives
    /// nothing to a known enemy while there is a stranger, and nothing to the lord whom it fights while there is anybody else.</summary>
    /// <param name="secret">No arrow tells who was chosen.</param>
    /// <param name="ai">Whom a computer seat may name; anybody, where nothing is said.</param>
    public static IEnumerator PickPlayer(Player p, List<Player> candidates, string prompt, Action<Player?> done, bool friendly = false, bool mandatory = false, bool secret = false, Predicate<Player>? ai = null)
    {
        candidates = candidates.FindAll(seat => CanTarget(p, seat));
        if (candidates.Count == 0)
        {
            done(null);
            yield break;
        }

        Player? picked = null;
        yield return NewGeneralsController.WaitForAiDecision(p);
        if (Human(p))
        {
            yield return WhileAnswering(p, UI_MainPanel.Instance!.WaitForPlayerSelection(
                candidates.Contains, prompt, seat => picked = seat, allowDeadController: mandatory && p.IsDead, secret: secret, mandatory: mandatory));
        }
        else
        {
            picked = WeakestOfSide(p, ai is null ? candidates : candidates.FindAll(ai), friendly).FirstOrDefault();
            if (picked is null && mandatory)
                picked = candidates.MinBy(seat
                    => (friendly && TurnManager.Instance!.IsKnownEnemy(p, seat), friendly && seat == RoleRules.CurrentLord, -seat.currentHP));
        }
        if (picked.Exists())
            yield return PointAt(p, secret ? [] : [picked]);
        done(picked);
    }

    /// <summary>Offers a skill when its moment has come. Locked skills fire unasked.</summary>
    public static IEnumerator OfferSkill(Player p, string skill, string effect, Action<bool> done, bool ai = true)
    {
        if (!Has(p, skill))
        {
            done(false);
            yield break;
        }
        if ((OwnSkill(p, skill) ?? FindSkill(skill)) is { IsMandatory: true })
        {
            done(true);
            yield break;
        }
        var accepted = false;
        yield return Ask(p, $"【{skill}】：{effect}？", answer => accepted = answer, ai);
        done(accepted && Has(p, skill));
    }

    public static IEnumerator OptionalDraw(Player p, string skill, int count)
    {
        var accepted = false;
        yield return OfferSkill(p, skill, $"是否摸{count}张牌", answer => accepted = answer);
        if (!accepted)
            yield break;
        Flash(p, skill);
        yield return p.DrawCardsAndWait(count);
    }

    /// <summary>The timers of the other seats stand still while this one answers.</summary>
    public static IEnumerator WhileAnswering(Player p, IEnumerator prompt)
    {
        ResponsePauseTracker.Begin(p, null);
        try
        {
            yield return prompt;
        }
        finally
        {
            ResponsePauseTracker.End(p);
        }
    }

    private static IEnumerator PointAt(Player p, List<Player> seats)
    {
        if (BattleVfxController.Instance is { } effects)
            yield return Guarded(effects.PlayTargetArrowsUntilVisible(p, seats));
    }

    private static IEnumerable<Card> CheapestFirst(Player p, List<Card> cards)
        => cards.OrderBy(card => AiStrategy.SkillCost(p, card)).ThenBy(card => card.rank);

    /// <summary>Of the enemies, those who only gain by a blow come after the others, and strangers last.</summary>
    private static IEnumerable<Player> WeakestOfSide(Player p, List<Player> candidates, bool friendly)
    {
        if (AiStrategy.TakesWhatComes(p))
            return candidates;
        if (friendly)
            return candidates.Where(seat => Allied(p, seat)).OrderBy(seat => seat.currentHP);
        return candidates.Where(seat => TurnManager.Instance!.IsEnemy(p, seat))
            .OrderBy(seat => (RoleRules.IsStranger(p, seat), AiStrategy.IsBeyondHarm(p, seat), seat.currentHP));
    }
}
