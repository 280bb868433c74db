namespace Pelwick.Gameplay;

// 鸡佬: 做鸡 sets ingredients aside, 护客 saves a life with one of them, and all four suits make a 成吉思鸡.
public static partial class Expansion16Controller
{
    private const int AllSuits = 4;

    /// <summary>A computer seat does not set such a card aside.</summary>
    private const int TooGoodToCook = 9;

    /// <summary>With so much health a computer seat makes no more 成吉思鸡, and other computer cooks leave it to its fate: those
    /// that went on feeding and saving each other would never fall.</summary>
    private const int WellFed = 10;

    private static bool CanCook(Player p) => p.pack.cookingUses <= 1 && p.handCards.Exists(card => IsMissing(p, card));

    private static bool IsMissing(Player p, Card card) => !p.pack.ingredients.Exists(ingredient => ingredient.suit == card.suit);

    private static bool CanCraftChicken(Player p)
        => !p.pack.chickenCraftUsed && p.pack.ingredients.Count == AllSuits && p.handCards.Exists(IsFireCard);

    private static bool WantsToCraftChicken(Player p) => p.maxHP < WellFed;

    public static bool IsFireCard(Card? c) => c is { type: CardType.HuoSha or CardType.HuoGong };

    /// <summary>做鸡: one card of each suit that is still missing, and a fire from the discard pile.</summary>
    public static IEnumerator Cook(Player p)
    {
        var usable = p.handCards.FindAll(card => IsMissing(p, card)
            && (Human(p) || (card.type != CardType.ChengJiSiJi && AiStrategy.SkillCost(p, card) < TooGoodToCook)));
        List<Card> chosen = [];
        yield return PickCards(p, usable, "【做鸡】：同时选择不同花色的食材", 0, AllSuits - p.pack.ingredients.Count, cards => chosen = cards, differentSuits: true);
        if (chosen.Count == 0)
            yield break;

        p.pack.cookingUses++;
        Flash(p, "做鸡");
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateCardsIntoGeneralPile(chosen, p, concealed: false));
        p.pack.ingredients.AddRange(chosen.FindAll(p.handCards.Remove));
        p.RefreshUI();
        yield return Gain(p, CardManager.Instance?.TakeRandomDiscardMatching(IsFireCard));
    }

    private static IEnumerator CraftChicken(Player p)
    {
        Card? fire = null;
        yield return PickCard(p, p.handCards.FindAll(IsFireCard), "【成吉思鸡】：弃置一张火属性伤害牌", card => fire = card);
        if (fire is null)
            yield break;

        p.pack.chickenCraftUsed = true;
        Flash(p, "制作成吉思鸡");
        yield return Discard(p, fire);
        List<Card> ingredients = [.. p.pack.ingredients];
        p.pack.ingredients.Clear();
        yield return DiscardBatch(p, ingredients, loose: true);
        yield return Gain(p, new Expansion16Card(CardType.ChengJiSiJi), publicCard: true);
    }

    private static bool WantsToRescue(Player q, Player dying)
        => TurnManager.Instance!.Protects(q, dying)
            && (dying == q || dying == TurnManager.Instance.LocalPlayer || dying.maxHP < WellFed || !Has(dying, "护客"));

    private static IEnumerator RescueWithIngredient(Player q, Player dying)
    {
        Card? ingredient = null;
        yield return OfferForCard(
            q, $"【护客】：本次濒死限一次，移去一张食材救援{dying.playerName}？", [.. q.pack.ingredients], "【护客】：选择食材",
            card => ingredient = card, ai: WantsToRescue(q, dying));
        if (ingredient is null || !q.pack.ingredients.Remove(ingredient))
            yield break;

        dying.hukeRescuersThisDying.Add(q);
        Flash(q, "护客");
        TargetArrow(q, dying);
        yield return DiscardLoose(q, ingredient);
        q.RefreshUI();
        dying.Heal(1);
        yield return q.DrawCardsAndWait(1);
        yield return LetDraw(q, dying, 1);
    }
}

public sealed partial class Expansion16State
{
    [ThisTurn("做鸡")]
    public int cookingUses;

    // 做鸡 and 制作成吉思鸡.
    public readonly List<Card> ingredients = [];
    [ThisPlayPhase("制作成吉思鸡")]
    public bool chickenCraftUsed;
}

public partial class Player
{
    /// <summary>护客 rescues once in each dying.</summary>
    public readonly HashSet<Player> hukeRescuersThisDying = [];
}
