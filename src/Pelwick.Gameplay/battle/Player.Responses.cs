namespace Pelwick.Gameplay;

// Playing a card in answer to a demand, once the seat has decided on it. Its only effect is that the demand is met, so every
// routine reports the moment in which the card has really been played: it may have been lost while a computer seat was thinking.
public partial class Player
{
    /// <summary>Plays the first hand card of a type.</summary>
    public IEnumerator UseResponseCardAndWait(CardType type, Action? played = null)
    {
        if (Expansion16Controller.HandBlocked(this) || GetCard(type) is not { } card)
            yield break;

        ResponsePauseTracker.Begin(this, null);
        try
        {
            var place = handCards.IndexOf(card);
            handCards.Remove(card);
            // Before what it costs its player.
            Expansion16Controller.Log(this, $"响应【{card.DisplayName}】");
            PardovenController.ObserveHand(this);
            NewGeneralsController.OnCardCommitted(this);
            GameAudioManager.Instance?.PlayCardVoice(card, this);
            yield return PlayOut(card, [card], place, played);
        }
        finally
        {
            ResponsePauseTracker.End(this);
        }
    }

    /// <summary>Plays a hand card or worn equipment as a dodge or an attack.</summary>
    public IEnumerator UseConvertedResponseCardAndWait(Card? card, CardType responseAs, Action? played = null)
    {
        var asShan = responseAs == CardType.Shan;
        if (card is null || !HoldsOrWears(card) || !(asShan ? CanConvertToShan(card) : CanConvertToSha(card)))
            yield break;

        ResponsePauseTracker.Begin(this, null);
        try
        {
            var place = handCards.IndexOf(card);
            var skill = ConversionTo(asShan ? CardType.Shan : CardType.Sha)!.Skill;
            if (!TakeForConversion(card, $"发动【{skill}】，将【{card.DisplayName}】当【{Card.GetDisplayName(responseAs)}】打出"))
                yield break;
            SkillPresentation.Activate(this, skill, ConversionGold);
            Card answer = asShan ? new ShanCard(card.suit, card.rank) : new ShaCard(card.suit, card.rank);
            yield return PlayOut(answer, [card], place, played);
        }
        finally
        {
            ResponsePauseTracker.End(this);
        }
    }

    /// <summary>Plays an attack: a real one, a card that passes for one, or the pair of 丈八蛇矛.</summary>
    public IEnumerator UseShaResponseAndWait(Card? card, Action? played = null) => card switch
    {
        { SkillOrigin: "丈八蛇矛", PhysicalSubcards.Count: 2 } => UseZhangBaResponse(card, played),
        not null when Card.IsSha(card.type) => UseResponseCardAndWait(card.type, played),
        _ => UseConvertedResponseCardAndWait(card, CardType.Sha, played),
    };

    /// <summary>Plays a dodge: a real one, or a card that passes for one.</summary>
    public IEnumerator UseShanResponseAndWait(Card? card, Action? played = null)
        => card?.type == CardType.Shan
            ? UseResponseCardAndWait(CardType.Shan, played)
            : UseConvertedResponseCardAndWait(card, CardType.Shan, played);

    private IEnumerator UseZhangBaResponse(Card sha, Action? played)
    {
        var (first, second) = (sha.PhysicalSubcards[0], sha.PhysicalSubcards[1]);
        if (!CanRespondWithZhangBa || !IsPairInHand(first, second))
            yield break;

        using var answering = ResponsePauseTracker.TrackResolution(this, "【丈八蛇矛】：打出杀");
        var place = TakePair(first, second, "发动【丈八蛇矛】，将两张手牌当【杀】打出");
        yield return PlayOut(sha, sha.PhysicalSubcards, place, played);
    }

    /// <summary>Shows the answer to the table and discards what was paid for it. What it achieves is done before skills hear of it.</summary>
    private IEnumerator PlayOut(Card answer, List<Card> paid, int place, Action? played)
    {
        try
        {
            if (UI_MainPanel.Instance is { } hud)
                yield return Guarded(hud.AnimatePlayedCard(answer, this, place));
        }
        finally
        {
            foreach (var card in paid)
                MoveToDiscard(card);
        }
        played?.Invoke();
        yield return NotifyCardPlayed(answer, used: false);
    }

    // Nothing here calls what follows.
    /// <summary>Plays an answer at once, without anything that takes time.</summary>
    public bool TryUseResponseCard(CardType type)
    {
        if (Expansion16Controller.HandBlocked(this) || GetCard(type) is not { } card)
            return false;
        handCards.Remove(card);
        GameAudioManager.Instance?.PlayCardVoice(card, this);
        MoveToDiscard(card);
        return true;
    }
}
