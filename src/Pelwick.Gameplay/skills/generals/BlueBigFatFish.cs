namespace Pelwick.Gameplay;

// 蓝色大肥鱼: swallows cards, its own and what others feed it, grows with them and spits them out when it is hurt.
public partial class TurnManager
{
    private static readonly Color FishBlue = new(0.2f, 0.65f, 0.95f);

    /// <summary>So many swallowed cards feed a fish that a computer seat gives it no more: whatever could hurt anybody would end there.</summary>
    private const int FullFish = 8;

    /// <summary>偷食: at the start of another seat's turn the fish swallows a card of its own, if it is hungry or outdone
    /// in health.</summary>
    private IEnumerator StealABite(Player? fish)
    {
        if (!fish.Exists() || fish.generalId != GeneralId.BlueBigFatFish || !fish.IsAlive || fish.handCards.Count == 0)
            yield break;
        if (fish.SwallowedCount > 0 && !players.Exists(seat => seat.Exists() && seat.IsAlive && seat.currentHP > fish.currentHP))
            yield break;

        var card = Chance.Pick(fish.handCards);
        UI_MainPanel.Instance?.AddLog($"{fish.playerName}发动【偷食】，吞食了自己的一张牌");
        fish.SwallowCard(card, fish);
        if (UI_MainPanel.Instance is { } hud)
            hud.Run(hud.AnimateCardIntoSwallowedArea(card, fish, fish));
        SkillPresentation.Activate(fish, "偷食", FishBlue);
        if (card.category == CardCategory.Trick)
            yield return fish.ResolveSwallowedTrickAndWait(card);
    }

    /// <summary>饱食: nobody has a higher health limit, so the seat may fill its hand up to it.</summary>
    private IEnumerator FeastOnHealth(Player player)
    {
        if (!player.IsAlive || player.maxHP <= player.handCards.Count || !Expansion16Controller.Has(player, "饱食")
            || players.Exists(seat => seat.Exists() && seat.IsAlive && seat.maxHP > player.maxHP))
        {
            yield break;
        }
        yield return Expansion16Controller.OptionalDraw(player, "饱食", player.maxHP - player.handCards.Count);
    }

    /// <summary>Whom the seat may feed: the first fish at the table, but a fish feeds itself.</summary>
    public Player? FishFor(Player giver) => IsLivingFish(giver) ? giver : players.Find(IsLivingFish);

    public static bool IsLivingFish(Player seat) => seat.Exists() && seat.IsAlive && seat.generalId == GeneralId.BlueBigFatFish;

    /// <summary>喂食: once in a play phase a seat may give the fish one hand card to swallow.</summary>
    private IEnumerator TryAiFeedFish(Player player)
    {
        if (!CanContinueAiPlay(player) || player.fishFedThisPlayPhase || player.handCards.Count == 0)
            yield break;
        var fish = FishFor(player);
        if (fish is null || fish.SwallowedCount >= FullFish || ChooseFishFood(player, fish) is not { } food)
            yield break;

        yield return NewGeneralsController.WaitForAiDecision(player);
        if (!CanContinueAiPlay(player) || !IsLivingFish(fish) || !player.handCards.Contains(food))
            yield break;

        yield return ResolveAiPlayCard(player, FeedAndRecast(fish, food, player));
    }

    private static IEnumerator FeedAndRecast(Player fish, Card food, Player giver)
    {
        yield return Feed(fish, food, giver);
        if (food.category != CardCategory.Trick)
            yield break;
        yield return giver.DrawCardsAndWait(2);
        yield return fish.ResolveSwallowedTrickAndWait(food);
    }

    /// <summary>喂食 as persons and computer seats do it alike. What a trick brings comes after it, for each in another order.</summary>
    public static IEnumerator Feed(Player fish, Card food, Player giver)
    {
        giver.fishFedThisPlayPhase = true;
        UI_MainPanel.Instance?.AddLog($"{giver.playerName}发动【喂食】，将一张牌交给{fish.playerName}吞食");
        fish.SwallowCard(food, giver);
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateCardIntoSwallowedArea(food, giver, fish));
        yield return Guarded(PardovenController.ResolvePending());
        if (food.IsEquipment)
            giver.fishShaNoDistance = true;
    }

    /// <summary>A friend gives what the fish can use; an enemy pays only to reach the fish with an attack.</summary>
    private Card? ChooseFishFood(Player player, Player fish)
    {
        if (AreAllies(player, fish))
            return player.handCards.Find(card => card.category != CardCategory.Basic) ?? player.handCards[0];

        var canAttack = player.handCards.Exists(card => Card.IsSha(card.type)
            ? player.CanPlayCard(card, fish)
            : player.CanConvertToSha(card) && player.CanUseConvertedSha(card, fish, ignorePlayPhaseLimit: false));
        return canAttack
            ? player.handCards.Find(card => card is { category: CardCategory.Equipment, Color: CardColor.Black })
            : null;
    }
}

public partial class Player
{
    private static readonly Color SwallowBlue = new(0.1f, 0.65f, 0.95f);
    internal static readonly Color FeedingBlue = new(0.2f, 0.62f, 0.9f);
    public readonly List<Card> swallowedCards = [];

    // The seats that feed the fish.
    public bool fishShaNoDistance;
    [UntilOwnTurn("喂食")]
    public bool fishFedThisPlayPhase;

    public int SwallowedCount => swallowedCards.Count;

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
            Expansion16Controller.RaiseMax(this, "吞食");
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
                this, null, "【吞食】：选择一张手牌重铸（弃置后摸一张）", canCancel: false, card => chosen = card ?? chosen);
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
        Call(() => ZodazevController.OnCardGain(this));
        fishShaNoDistance = false;
        maxHP = Math.Max(0, maxHP - 1);
        currentHP = Math.Min(currentHP, maxHP);
        RefreshUI();

        if (UI_MainPanel.Instance is { } hud)
        {
            hud.AddLog($"{playerName}吐出所有【吞食】牌并收回手牌，体力上限-1");
            hud.PlayDrawAnimation(this, returned);
        }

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
}
