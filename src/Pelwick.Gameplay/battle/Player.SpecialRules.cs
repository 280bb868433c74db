namespace Pelwick.Gameplay;

// Poison, the lion form and recasting.
public partial class Player
{
    public void AddPoison(int amount)
    {
        poison += Math.Max(0, amount);
        UI_MainPanel.Instance?.AddLog($"{playerName}获得{amount}层中毒");
        RefreshUI();
    }

    /// <summary>Poison and the prices of skills take health from this seat.</summary>
    public bool CanLoseHp => !IsPermanentHp && !pack.frozen && !Expansion16Controller.Has(this, "冰霜行者");

    public IEnumerator ResolvePoisonEndTurn()
    {
        if (poison <= 0 || !IsAlive)
            yield break;

        poison--;
        if (CanLoseHp)
            UI_MainPanel.Instance?.AddLog($"{playerName}回合结束因中毒失去1点体力，剩余中毒{poison}");
        yield return LoseHpAndWait(1);
    }

    /// <summary>Takes the seat out of play; whether it comes back is the skill's business.</summary>
    public void EnterLionForm()
    {
        if (IsDead)
            return;
        IsLionForm = true;
        IsDying = false;
        RefreshUI();
    }

    public void LeaveLionForm()
    {
        IsLionForm = false;
        RefreshUI();
    }

    /// <summary>Discards a hand card for a new one; only 铁索连环 allows it by itself.</summary>
    public IEnumerator RecastCardAndWait(Card? card, bool allowAnyHandCard = false)
    {
        if (card is null || !handCards.Contains(card) || (!allowAnyHandCard && card.type != CardType.TieSuoLianHuan))
            yield break;

        var index = handCards.IndexOf(card);
        handCards.RemoveAt(index);
        PardovenController.ObserveHand(this);
        if (!allowAnyHandCard)
            GameAudioManager.Instance?.PlayTrickEffect(CardType.TieSuoLianHuan);

        if (UI_MainPanel.Instance is { } hud)
        {
            hud.AddLog($"{playerName}重铸【{card.DisplayName}】，摸一张牌");
            yield return hud.AnimateRecastCard(card, this, index);
            // The card lies on show while it flies on to the discard pile.
            CardManager.Instance?.MoveToProcessing(card);
            yield return hud.AnimateDiscardedCard(card, null, -1);
        }
        MoveToDiscard(card);
        yield return Guarded(PardovenController.ResolvePending());
        yield return DrawCardsAndWait(1);
        RefreshUI();
    }
}
