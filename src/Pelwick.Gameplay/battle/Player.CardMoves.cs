namespace Pelwick.Gameplay;

// Every card that comes to this seat or leaves it passes through here.
public partial class Player
{
    /// <summary>The next card for this seat, from its own pile or from the deck; not in its hand yet.</summary>
    public Card? DrawOneCard()
    {
        if (!UsesPersonalDrawPile)
            return CardManager.Instance?.DrawCard();

        // What Veviravuzu takes would come back with the peaches that have answered it, for ever.
        if (personalDrawPile.Count == 0 && !ZodazevController.ResolvingVeviravuzu)
        {
            personalDrawPile.AddRange(personalDiscardPile);
            personalDiscardPile.Clear();
            Shuffle(personalDrawPile);
        }
        if (personalDrawPile.Count == 0)
            return null;
        var card = personalDrawPile[0];
        personalDrawPile.RemoveAt(0);
        return card;
    }

    public static void Shuffle(List<Card> cards) => Chance.Shuffle(cards);

    public List<Card> DrawCardsToList(int count)
    {
        var drawn = TakeFromSource(count);
        TakeIntoHand(drawn);
        return drawn;
    }

    /// <summary>Draws at once, without waiting for the flight of the cards.</summary>
    public void DrawCards(int count, bool animate) => DrawCardsCollect(count, null, animate);

    public void DrawCardsCollect(int count, List<Card>? collected, bool animate)
    {
        var drawn = DrawCardsToList(count);
        collected?.AddRange(drawn);
        RefreshUI();
        if (!animate || drawn.Count == 0)
            return;
        GameAudioManager.Instance?.PlayDraw(this);
        UI_MainPanel.Instance?.PlayDrawAnimation(this, drawn);
    }

    /// <summary>The cards reach the hand when their flight ends.</summary>
    public IEnumerator DrawCardsAndWait(int count, List<Card>? collected = null)
    {
        var drawn = TakeFromSource(count);
        if (drawn.Count > 0 && UI_MainPanel.Instance is { IsRunning: true } hud)
        {
            GameAudioManager.Instance?.PlayDraw(this);
            yield return hud.AnimateDrawCardsRoutine(this, drawn);
        }

        if (TakeIntoHand(drawn))
            collected?.AddRange(drawn);
        RefreshUI();
        yield return Guarded(NewFiveController.ResolvePending());
    }

    private List<Card> TakeFromSource(int count)
    {
        var taken = new List<Card>();
        while (!IsDead && taken.Count < count && DrawOneCard() is { } card)
            taken.Add(card);
        return taken;
    }

    /// <summary>Cards for a seat that has died on their way are discarded, or they would stay with it for good.</summary>
    private bool TakeIntoHand(List<Card> cards)
    {
        if (cards.Count == 0)
            return false;
        if (IsDead)
        {
            foreach (var card in cards)
                MoveToDiscard(card);
            return false;
        }
        handCards.AddRange(cards);
        Call(() => ZodazevController.OnCardGain(this));
        return true;
    }

    public void GainCard(Card? card) => GainCards([card]);

    /// <summary>Takes cards into the hand that have left their former place already, or are in resolution.</summary>
    public void GainCards(IEnumerable<Card?> cards)
    {
        var gained = new List<Card>();
        foreach (var card in cards)
        {
            if (card is not null && !handCards.Contains(card) && !gained.Contains(card))
                gained.Add(card);
        }
        if (gained.Count == 0)
            return;

        foreach (var card in gained)
            CardManager.Instance?.RemoveFromProcessing(card);
        if (TakeIntoHand(gained) && UsesPersonalDrawPile && VellicorController.Instance is { } roaming)
        {
            foreach (var card in gained)
                roaming.OnXiaoYaoGainedCard(this, card);
        }
        RefreshUI();
    }

    public IEnumerator DiscardCardAndWait(Card? card)
    {
        if (card is null || !handCards.Contains(card))
            yield break;

        var index = handCards.IndexOf(card);
        handCards.RemoveAt(index);
        PardovenController.ObserveHand(this);
        if (UI_MainPanel.Instance is { } hud)
            yield return hud.AnimateDiscardedCard(card, this, index);

        MoveToDiscard(card);
        LogDiscard(card);
        RefreshUI();
        yield return Guarded(PardovenController.ResolvePending());
    }

    /// <summary>Discards hand cards in one move.</summary>
    public IEnumerator DiscardCardsAndWait(List<Card>? cards)
    {
        var discarded = cards?.Where(handCards.Contains).Distinct().ToList() ?? [];
        if (discarded.Count == 0)
            yield break;

        var indices = HandIndices(discarded);
        foreach (var card in discarded)
            handCards.Remove(card);
        PardovenController.ObserveHand(this);
        if (UI_MainPanel.Instance is { } hud)
            yield return hud.AnimateDiscardedCards(discarded, this, indices);

        foreach (var card in discarded)
            MoveToDiscard(card);
        LogDiscards(discarded);
        RefreshUI();
        yield return Guarded(PardovenController.ResolvePending());
    }

    /// <summary>A discard names its card, wherever the seat had it.</summary>
    public void LogDiscard(Card card) => Expansion16Controller.Log(this, $"弃置【{card.DisplayName}】");

    public void LogDiscards(List<Card> cards)
        => Expansion16Controller.Log(this, $"一次弃置{cards.Count}张牌：【{string.Join("】【", cards.Select(card => card.DisplayName))}】");

    /// <summary>Where the flights start; -1 for a card that is not in the hand.</summary>
    private List<int> HandIndices(List<Card> cards) => cards.ConvertAll(handCards.IndexOf);

    /// <summary>Skills do not answer yet: a death sends these cards away while something else is being resolved.</summary>
    public IEnumerator LetGoOfHandAndEquipment()
    {
        var cards = GetDiscardableCards();
        if (cards.Count == 0)
            yield break;

        var indices = HandIndices(cards);
        using (BeginCardBatch())
        {
            foreach (var card in cards)
            {
                RemoveCardFromAllAreasSilently(card);
                MoveToDiscard(card);
            }
            if (UI_MainPanel.Instance is { } hud)
                yield return hud.AnimateDiscardedCards(cards, this, indices);
        }
    }

    /// <summary>For a seat that dies or changes its form.</summary>
    public void LoseAllCardsToDiscardPile()
    {
        var cards = GetEveryCard();
        if (cards.Count > 0)
            GameAudioManager.Instance?.PlayCardDiscard(this);
        DiscardEverything(cards);
        RefreshUI();
    }

    public IEnumerator LoseAllCardsToDiscardPileAndWait()
    {
        yield return LetGoOfAllCards();
        yield return Guarded(PardovenController.ResolvePending());
    }

    /// <summary>Skills do not answer yet, as in <see cref="LetGoOfHandAndEquipment"/>.</summary>
    public IEnumerator LetGoOfAllCards()
    {
        var cards = GetEveryCard();
        if (cards.Count == 0)
            yield break;

        var indices = HandIndices(cards);
        using (BeginCardBatch())
        {
            DiscardEverything(cards);
            if (UI_MainPanel.Instance is { } hud)
                yield return hud.AnimateDiscardedCards(cards, this, indices);
        }
        UI_MainPanel.Instance?.AddLog($"{playerName}阵亡，所有牌进入弃牌堆");
        RefreshUI();
    }

    private List<Card> GetEveryCard()
    {
        var cards = GetAllCardsInAllAreas();
        cards.AddRange(swallowedCards);
        return cards;
    }

    /// <summary>No horse is lost one by one here, so no skill answers to that.</summary>
    private void DiscardEverything(List<Card> cards)
    {
        handCards.Clear();
        judgeCards.Clear();
        swallowedCards.Clear();
        weapon = armor = offensiveHorse = defensiveHorse = null;
        foreach (var card in cards)
            MoveToDiscard(card);
    }

    public IEnumerator DiscardOverflowCardsAndWait()
    {
        var newestFirst = new List<Card>();
        for (var i = handCards.Count - 1; i >= HandLimit; i--)
            newestFirst.Add(handCards[i]);
        return DiscardCardsAndWait(newestFirst);
    }

    /// <summary>The last step of every discard: sends a card that this seat has let go to where its discards belong.</summary>
    public void MoveToDiscard(Card? card)
    {
        if (card is null)
            return;
        if (card.DestroyOnDiscard)
        {
            CardManager.Instance?.Destroy(card);
            return;
        }

        if (UsesPersonalDrawPile)
        {
            CardManager.Instance?.RemoveFromProcessing(card);
            if (!personalDiscardPile.Contains(card))
                personalDiscardPile.Add(card);
        }
        else
        {
            CardManager.Instance?.Discard(card);
        }
        RefreshUI();
    }

    /// <summary>
    /// Takes a card out of the hand, a slot or the judgment area for <paramref name="discarder"/>; without a choice the
    /// newest hand card. The caller decides where it goes.
    /// </summary>
    public Card? RemoveSpecificCardFromArea(Card? selected, Player? discarder = null)
    {
        if (!BeskornController.CanDiscardFromArea(this, selected, discarder))
            return null;
        if (selected is null)
            return LoseRandomCard();

        var wasWorn = armor == selected;
        if (!TakeOut(selected))
            return null;
        if (wasWorn && IsEquipment(selected, EquipmentKey.BaiYinShiZi))
            Heal(1);
        RefreshUI();
        return selected;
    }

    /// <summary>Takes a card by a fixed preference: the newest of the hand, equipment, a judgment card.</summary>
    public Card? RemoveOneCardFromArea()
        => handCards.Count > 0
            ? LoseRandomCard()
            : RemoveSpecificCardFromArea(weapon ?? armor ?? offensiveHorse ?? defensiveHorse ?? judgeCards.LastOrDefault());

    /// <summary>Takes the newest hand card; chance has no part in it.</summary>
    public Card? LoseRandomCard()
    {
        if (handCards.Count == 0)
            return null;
        var card = handCards[^1];
        handCards.RemoveAt(handCards.Count - 1);
        RefreshUI();
        return card;
    }

    /// <summary>Takes a card from wherever the seat holds it; no equipment resists, and 白银狮子 heals nobody.</summary>
    public Card? RemoveCardFromAllAreasSilently(Card? card)
    {
        if (card is null || !TakeOut(card))
            return null;
        RefreshUI();
        return card;
    }

    private bool TakeOut(Card card)
    {
        if (handCards.Remove(card) || judgeCards.Remove(card))
            return true;
        if (!ClearSlotOf(card))
            return false;
        if (card.IsHorse)
            Call(() => FiveTigerRules.HorseChanged(this, card, equipped: false));
        return true;
    }

    private bool ClearSlotOf(Card card)
    {
        if (weapon == card)
            weapon = null;
        else if (armor == card)
            armor = null;
        else if (offensiveHorse == card)
            offensiveHorse = null;
        else if (defensiveHorse == card)
            defensiveHorse = null;
        else
            return false;
        return true;
    }

    /// <summary>For whoever takes a card out of this seat's hand: the butterfly lives on its pile.</summary>
    public void NotifyCardTakenFromPersonalPile(Card card)
    {
        if (VellicorController.Instance is { } roaming && roaming.IsButterfly(this))
            roaming.OnCardLeftPersonalPile(this, card);
    }

    /// <summary>The first hand card of that type.</summary>
    public Card? GetCard(CardType type)
    {
        foreach (var card in handCards)
        {
            if (card.type == type)
                return card;
        }
        return null;
    }

    public bool HasCard(CardType type) => GetCard(type) is not null;

    public Card? GetCard(CardSuit suit)
    {
        foreach (var card in handCards)
        {
            if (card.suit == suit)
                return card;
        }
        return null;
    }

    public List<Card> GetAllCardsInAllAreas() => [.. handCards, .. GetEquipmentCards(), .. judgeCards];

    /// <summary>Hand and equipment; for a <paramref name="discarder"/> only what it may take.</summary>
    public List<Card> GetDiscardableCards(Player? discarder = null)
    {
        List<Card> cards = [.. handCards, .. GetEquipmentCards()];
        if (discarder.Exists())
            cards.RemoveAll(card => !BeskornController.CanDiscardFromArea(this, card, discarder));
        return cards;
    }

    // Nothing here calls what follows.
    /// <summary>Skills answer at once; a death lets them answer later.</summary>
    public IEnumerator DiscardAllHandAndEquipmentAndWait()
    {
        yield return LetGoOfHandAndEquipment();
        yield return Guarded(PardovenController.ResolvePending());
    }

    public void DiscardAllHandAndEquipment()
    {
        var cards = GetDiscardableCards();
        if (cards.Count > 0)
            GameAudioManager.Instance?.PlayCardDiscard(this);
        foreach (var card in cards)
        {
            RemoveCardFromAllAreasSilently(card);
            MoveToDiscard(card);
        }
        RefreshUI();
    }

    /// <summary>Discards the newest hand cards down to the hand limit.</summary>
    public void DiscardOverflowCards()
    {
        if (handCards.Count > HandLimit)
            GameAudioManager.Instance?.PlayCardDiscard(this);
        while (handCards.Count > HandLimit)
            MoveToDiscard(LoseRandomCard());
        RefreshUI();
    }

    public Card? RemoveDiscardableCard(Card? selected, Player? discarder = null)
        => RemoveSpecificCardFromArea(selected ?? GetDiscardableCards(discarder).LastOrDefault(), discarder);
}
