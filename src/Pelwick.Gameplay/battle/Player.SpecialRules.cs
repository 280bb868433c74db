namespace Pelwick.Gameplay;

// Rules of single generals that several parts of the game call: the fish's swallowed pile, poison, the rage of Mama,
// the lion form; and recasting.
public partial class Player
{
    private static readonly Color SwallowBlue = new(0.1f, 0.65f, 0.95f);
    internal static readonly Color FeedingBlue = new(0.2f, 0.62f, 0.9f);

    /// <summary>
    /// The fish takes a card into its swallowed pile. False when this is no fish or the giver, which may be the fish
    /// itself, does not hold the card.
    /// </summary>
    public bool SwallowCard(Card? card, Player? giver)
    {
        if (card is null || generalId != GeneralId.BlueBigFatFish)
            return false;
        if (giver.Exists() && giver.RemoveCardFromAllAreasSilently(card) is null)
            return false;

        swallowedCards.Add(card);
        if (giver.Exists() && giver != this)
        {
            BattleVfxController.Instance?.PlayTargetArrows(giver, [this]);
            BattleVfxController.Instance?.ShowSkillActivation(giver, "喂食", FeedingBlue);
        }
        var isRed = card.Color == CardColor.Red;
        SkillPresentation.Activate(this, isRed || !giver.Exists() ? "吞食" : "喂食", SwallowBlue);

        if (isRed)
            maxHP++;
        if (card.rank > maxHP)
            Heal(1);
        RefreshUI();
        return true;
    }

    /// <summary>A swallowed trick lets the fish recast a hand card.</summary>
    public IEnumerator ResolveSwallowedTrickAndWait(Card swallowed)
    {
        if (!IsAlive || swallowed.category != CardCategory.Trick || !swallowedCards.Contains(swallowed) || handCards.Count == 0)
            yield break;

        var chosen = AiStrategy.ChooseRecastCard(this);
        yield return NewGeneralsController.WaitForAiDecision(this);
        if (Expansion16Controller.Human(this))
        {
            yield return UI_MainPanel.Instance!.WaitForHandCardSelection(
                this, null, "【吞食】：选择一张手牌重铸（弃置后摸一张）", canCancel: false, 15, card => chosen = card ?? chosen);
        }
        if (!IsAlive || handCards.Count == 0)
            yield break;
        if (chosen is null || !handCards.Contains(chosen))
            chosen = AiStrategy.ChooseRecastCard(this);
        yield return RecastCardAndWait(chosen, allowAnyHandCard: true);
    }

    /// <summary>A hurt fish gives its swallowed cards back to its hand and shrinks; without a health ceiling it dies at once.</summary>
    public void SpitSwallowedCards(Player? damageSource)
    {
        if (swallowedCards.Count == 0)
            return;

        var returned = swallowedCards.Where(card => !handCards.Contains(card)).ToList();
        swallowedCards.Clear();
        handCards.AddRange(returned);
        ZodazevController.OnCardGain(this);
        fishShaNoDistance = false;
        maxHP = Math.Max(0, maxHP - 1);
        currentHP = Math.Min(currentHP, maxHP);

        if (UI_MainPanel.Instance is { } hud)
        {
            hud.AddLog($"{playerName}吐出所有【吞食】牌并收回手牌，体力上限-1");
            hud.PlayDrawAnimation(this, returned);
        }
        RefreshUI();

        if (maxHP > 0 || IsDead)
            return;
        lastDamageSource = damageSource;
        if (TurnManager.Instance is { } referee)
        {
            referee.HandlePlayerDeath(this);
        }
        else
        {
            MarkDead();
            Expansion16Controller.QueueDeath(this);
        }
    }

    public void AddPoison(int amount)
    {
        poison += Math.Max(0, amount);
        UI_MainPanel.Instance?.AddLog($"{playerName}获得{amount}层中毒");
        RefreshUI();
    }

    public IEnumerator ResolvePoisonEndTurn()
    {
        if (poison <= 0 || !IsAlive)
            yield break;

        poison--;
        var before = currentHP;
        yield return LoseHpAndWait(1);
        // Some seats lose no health this way.
        if (currentHP < before)
            UI_MainPanel.Instance?.AddLog($"{playerName}回合结束因中毒失去1点体力，剩余中毒{poison}");
    }

    /// <summary>狂怒 of Mama at the start of her turn: an attack card, and no limit to her attacks.</summary>
    public IEnumerator ResolveMamaRageStart()
    {
        if (generalId != GeneralId.Mama || !IsAlive || !Expansion16Controller.Has(this, "狂怒") || CardManager.Instance is not { } piles)
            yield break;

        var accepted = false;
        yield return Expansion16Controller.OfferSkill(this, "狂怒", "是否获得一张杀，并令本回合使用杀无次数限制", yes => accepted = yes, true);
        if (!accepted)
            yield break;

        mamaRageActive = true;
        if (piles.DrawShaCard() is not { } sha)
            yield break;
        handCards.Add(sha);
        ZodazevController.OnCardGain(this);
        SkillPresentation.Activate(this, "狂怒", MotherlyGold);
        RefreshUI();
        UI_MainPanel.Instance?.AddLog($"{playerName}发动【狂怒】，从牌堆获得【{sha.DisplayName}】");
        if (UI_MainPanel.Instance is { IsRunning: true } hud)
        {
            GameAudioManager.Instance?.PlayDraw(this);
            yield return hud.AnimateDrawCardsRoutine(this, [sha], revealOverride: true);
        }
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
