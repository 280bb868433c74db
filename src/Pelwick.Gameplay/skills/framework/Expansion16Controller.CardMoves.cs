namespace Pelwick.Gameplay;

// How skills move cards: the flight first, then the card. A card that is no longer where it should be stays where it is.
public static partial class Expansion16Controller
{
    /// <summary>One card into a hand, from a giver, from the middle of the table or as a draw.</summary>
    public static IEnumerator Gain(Player p, Card? card, bool processing = false, Player? from = null, bool publicCard = false)
    {
        if (card is null)
            yield break;

        if (UI_MainPanel.Instance is { } hud)
        {
            if (from.Exists())
                yield return Guarded(hud.AnimateTransferredCard(card, from, p, publicCard || ResponseSystem.SeesTransfer(from, p)));
            else if (processing)
                yield return Guarded(hud.AnimateGainedCard(card, p, true));
            else
                yield return Guarded(hud.AnimateDrawCardsRoutine(p, [card], publicCard ? true : null));
        }

        if (processing)
            CardManager.Instance?.GiveProcessingCard(p, card);
        else
            p.GainCard(card);
    }

    public static IEnumerator GainBatch(Player? p, IEnumerable<Card?> cards, bool processing = false, Player? from = null, bool publicCard = false)
    {
        var batch = Distinct(cards);
        if (!p.Exists() || batch.Count == 0)
            yield break;

        if (UI_MainPanel.Instance is { } hud)
        {
            if (from.Exists())
                yield return Guarded(hud.AnimateTransferredCards(batch, from, p, publicCard || ResponseSystem.SeesTransfer(from, p)));
            else
                yield return Guarded(hud.AnimateDrawCardsRoutine(p, batch, processing || publicCard ? true : null));
        }
        p.GainCards(batch);
    }

    /// <summary>The user takes one card of the victim: a person by choice, a computer seat by chance, unless a friend has a delayed
    /// trick.</summary>
    public static IEnumerator GainAreaCard(Player user, Player victim, bool handOnly, string prompt)
    {
        Card? taken = null;
        var open = victim.GetVisibleAreaCards();
        yield return NewGeneralsController.WaitForAiDecision(user);
        if (Human(user))
        {
            Func<Card, bool>? inHand = handOnly ? victim.handCards.Contains : null;
            yield return WhileAnswering(user, UI_MainPanel.Instance!.WaitForAreaCardSelection(victim, prompt, card => taken = card, inHand, removeSelected: true));
        }
        else
        {
            var pool = handOnly ? victim.handCards
                : Allied(user, victim) && victim.judgeCards.Count > 0 ? victim.judgeCards
                : victim.GetAllCardsInAllAreas();
            if (pool.Count > 0)
                taken = victim.RemoveSpecificCardFromArea(Chance.Pick(pool));
        }
        if (taken is null)
            yield break;

        yield return ReceiveFrom(victim, user, taken, publicCard: open.Contains(taken));
        Log(user, $"获得{victim.playerName}的一张{(handOnly ? "手牌" : "牌")}");
        yield return Guarded(PardovenController.ResolvePending());
        victim.RefreshUI();
    }

    /// <summary>A card that has just been taken from the victim.</summary>
    private static IEnumerator ReceiveFrom(Player victim, Player user, Card taken, bool publicCard = false)
    {
        PardovenController.ObserveHand(victim);
        victim.NotifyCardTakenFromPersonalPile(taken);
        return Gain(user, taken, from: victim, publicCard: publicCard);
    }

    public static IEnumerator Give(Player from, Player? to, Card? card)
    {
        var open = from.GetVisibleAreaCards();
        if (card is null || !to.Exists() || from.RemoveSpecificCardFromArea(card) is null)
            yield break;
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateTransferredCard(card, from, to, open.Contains(card) || ResponseSystem.SeesTransfer(from, to)));
        to.GainCard(card);
        from.RefreshUI();
    }

    /// <summary>A skill of <paramref name="user"/> brings the seat cards; the log tells how many there were.</summary>
    public static IEnumerator LetDraw(Player user, Player seat, int count)
    {
        List<Card> drawn = [];
        yield return seat.DrawCardsAndWait(count, drawn);
        if (drawn.Count > 0 && seat != user)
            Log(user, $"令{seat.playerName}摸{drawn.Count}张牌");
    }

    /// <summary>One card of a seat; <paramref name="discarder"/> is the other seat that makes it do so.</summary>
    public static IEnumerator Discard(Player? p, Card? card, Player? discarder = null)
    {
        if (!p.Exists() || card is null || !BeskornController.CanDiscardFromArea(p, card, discarder))
            yield break;

        if (p.handCards.Contains(card))
        {
            yield return p.DiscardCardAndWait(card);
        }
        else if (p.RemoveSpecificCardFromArea(card, discarder) is not null)
        {
            if (UI_MainPanel.Instance is { } hud)
                yield return Guarded(hud.AnimateDiscardedCard(card, p, -1));
            p.MoveToDiscard(card);
            p.LogDiscard(card);
        }
        yield return Guarded(NewFiveController.ResolvePending());
    }

    /// <summary>A card that lies in no hand and no area of a seat.</summary>
    public static IEnumerator DiscardLoose(Player owner, Card? card)
    {
        if (card is null)
            yield break;
        if (LiesInMiddle(card))
            GameAudioManager.Instance?.PlayCardDiscard(owner);
        else if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateDiscardedCard(card, owner, -1));
        CardManager.Instance?.Discard(card);
        yield return Guarded(NewFiveController.ResolvePending());
    }

    /// <summary>Several cards at once; <paramref name="loose"/> ones lie in no hand and no area of the seat.</summary>
    public static IEnumerator DiscardBatch(Player p, List<Card> cards, bool loose = false, Player? discarder = null, bool includeJudgment = false)
    {
        var selection = Distinct(cards);
        if (!loose)
        {
            var held = includeJudgment ? p.GetAllCardsInAllAreas() : p.GetDiscardableCards(discarder);
            selection.RemoveAll(card => !held.Contains(card) || !BeskornController.CanDiscardFromArea(p, card, discarder));
        }
        if (selection.Count == 0)
            yield break;

        if (!loose && selection.TrueForAll(p.handCards.Contains))
        {
            yield return p.DiscardCardsAndWait(selection);
            yield break;
        }

        using (p.BeginCardBatch())
        {
            var handPositions = selection.ToDictionary(card => card, p.handCards.IndexOf);
            if (!loose)
                selection.RemoveAll(card => p.RemoveSpecificCardFromArea(card, discarder) is null);
            if (loose && selection.TrueForAll(LiesInMiddle))
                GameAudioManager.Instance?.PlayCardDiscard(p);
            else if (UI_MainPanel.Instance is { } hud)
                yield return Guarded(hud.AnimateDiscardedCards(selection, p, selection.ConvertAll(card => handPositions[card])));
            foreach (var card in selection)
            {
                if (loose)
                    CardManager.Instance?.Discard(card);
                else
                    p.MoveToDiscard(card);
            }
            if (!loose)
                p.LogDiscards(selection);
        }
        p.RefreshUI();
        yield return Guarded(PardovenController.ResolvePending());
    }

    /// <summary>Nobody gets out of this discard: for what is not picked in time, the cheapest cards go, or else the first.</summary>
    public static IEnumerator DiscardExactly(Player p, List<Card> held, int count, string prompt, bool cheapestFirst = true)
    {
        List<Card> chosen = [];
        yield return PickCards(p, held, prompt, count, count, cards => chosen = cards, mandatory: true);
        yield return DiscardBatch(p, [.. chosen.Union(cheapestFirst ? CheapestFirst(p, held) : held).Take(count)]);
    }

    /// <summary>The attacker chooses the target's cards one by one; they are discarded together.</summary>
    public static IEnumerator DiscardTargetBatch(Player attacker, Player target, int count, string skill, bool includeJudgment = false)
    {
        List<Card> chosen = [];
        for (var i = 1; i <= count && target.IsAlive; i++)
        {
            var candidates = includeJudgment ? target.GetAllCardsInAllAreas() : target.GetDiscardableCards(attacker);
            candidates.RemoveAll(card => chosen.Contains(card) || !BeskornController.CanDiscardFromArea(target, card, attacker));
            if (candidates.Count == 0)
                break;

            Card? next = null;
            var all = Math.Min(count, chosen.Count + candidates.Count);
            if (Human(attacker))
                yield return UI_MainPanel.Instance!.WaitForAreaCardSelection(target, $"【{skill}】：选择第{i}/{all}张牌，选齐后一起弃置", card => next = card, candidates.Contains, removeSelected: false);
            else
                next = AiStrategy.WithoutLooking(target, candidates.MaxBy(card => AiStrategy.IceSwordDiscardScore(attacker, target, card))!, candidates);
            if (next is null || !candidates.Contains(next))
                break;
            chosen.Add(next);
        }
        yield return DiscardBatch(target, chosen, discarder: attacker, includeJudgment: includeJudgment);
    }

    /// <summary>Lays a card from the seat's hand or equipment on the draw pile, or under it.</summary>
    private static IEnumerator PutIntoDeck(Player p, Card card, bool bottom, Action? done = null)
    {
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateCardToDeck(card, p, bottom));
        if (CardManager.Instance is not { } piles || p.RemoveSpecificCardFromArea(card) is null)
            yield break;
        piles.PutAtEnd(card, bottom);
        done?.Invoke();
        p.RefreshUI();
    }

    /// <summary>Face up before everybody.</summary>
    /// <param name="opponent">The second card is his.</param>
    private static IEnumerator ShowCards(Player p, List<Card> cards, Player? opponent = null)
    {
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateRevealedHandCards(cards, p, opponent));
    }

    /// <summary>Cards from the draw pile, face up before everybody.</summary>
    public static IEnumerator TurnOver(Player p, List<Card> cards)
    {
        Log(p, $"展示{string.Concat(cards.Select(card => $"{card.GetTopLeftText()}【{card.DisplayName}】"))}");
        return ShowCards(p, cards);
    }

    /// <summary>Whoever decides about a shown card has it before his eyes until he has answered.</summary>
    private static IEnumerator WhileInSight(Card shown, IEnumerator question)
    {
        UI_MainPanel.Instance?.LayInMiddle(shown);
        try
        {
            yield return question;
        }
        finally
        {
            UI_MainPanel.Instance?.ClearMiddle();
        }
    }

    /// <summary>Cards that a skill has laid on the table. What nobody has taken in the end is discarded, also when the skill is
    /// broken off.</summary>
    public sealed class CardsOnShow : IDisposable
    {
        private readonly CardManager piles;

        /// <summary>From one end of the draw pile; fewer when there are no more.</summary>
        public CardsOnShow(CardManager piles, int count, bool bottom)
        {
            this.piles = piles;
            while (Cards.Count < count && piles.TakeEndCard(bottom, processing: true) is { } card)
                Cards.Add(card);
        }

        /// <summary>From the hands that have just played them.</summary>
        public CardsOnShow(CardManager piles, params List<Card> cards)
        {
            this.piles = piles;
            Cards = cards;
            cards.ForEach(piles.MoveToProcessing);
        }

        public List<Card> Cards { get; } = [];

        public void Dispose()
        {
            foreach (var card in Cards)
            {
                if (piles.processingArea.Contains(card))
                    piles.Discard(card);
            }
        }
    }

    /// <summary>Such a card has been seen there, and does not fly there again when it is discarded.</summary>
    private static bool LiesInMiddle(Card card) => CardManager.Instance?.processingArea.Contains(card) == true;

    private static List<Card> Distinct(IEnumerable<Card?> cards) => [.. cards.OfType<Card>().Distinct()];
}
