namespace Pelwick.Gameplay;

// 贲味足: 大胃袋 doubles its health every turn until 减肥 awakens it; from then on 泰山压顶 pays for strong cards with health.
public static partial class Expansion16Controller
{
    private const int FeastsUntilAwakening = 2;

    /// <summary>大胃袋, in the end phase.</summary>
    private static void GrowBelly(Player p)
    {
        Flash(p, "大胃袋");
        p.currentHP *= 2;
        p.maxHP *= 2;
        p.pack.bellyCount++;
        Log(p, $"体力与体力上限翻倍，体力：{p.currentHP}，体力上限：{p.maxHP}");
        p.RefreshUI();
    }

    private static bool CanTaste(Player p) => !p.pack.tasteUsed && CanPay(p);

    private static bool WantsToTaste(Player p)
        => p.currentHP < p.maxHP || p.GetDiscardableCards().Exists(card => card.suit == CardSuit.Heart);

    /// <summary>味真足 pays a card for health; a heart raises the maximum as well.</summary>
    private static IEnumerator Taste(Player p)
    {
        var payable = p.GetDiscardableCards();
        Card? cost = null;
        yield return NewGeneralsController.WaitForAiDecision(p);
        if (Human(p))
        {
            yield return PickCard(p, payable, "【味真足】：选择弃置牌", card => cost = card);
        }
        else
        {
            var hearts = payable.FindAll(card => card.suit == CardSuit.Heart);
            cost = AiStrategy.ChooseSkillCost(p, hearts.Count > 0 ? hearts : payable);
        }
        if (cost is null)
            yield break;

        p.pack.tasteUsed = true;
        Flash(p, "味真足");
        yield return Discard(p, cost);
        // Health first: a seat at its maximum gains the maximum only.
        p.Heal(1);
        if (cost.suit == CardSuit.Heart)
        {
            RaiseMax(p, "味真足");
            yield return p.DrawCardsAndWait(2);
        }
    }

    /// <summary>减肥, in the prepare phase.</summary>
    private static IEnumerator LoseWeight(Player p)
    {
        if (p.pack.awakened || p.pack.bellyCount < FeastsUntilAwakening)
            yield break;
        Log(p, "发动【减肥】");
        yield return SkillPresentation.PlaySpecialAndWait(p, "减肥", SceneGold);
        p.pack.awakened = true;
        p.maxHP = p.currentHP;
        p.RefreshUI();
    }

    /// <summary>泰山压顶 makes a card heavier for health.</summary>
    private static IEnumerator PressDown(Player p, Card card, UseFrame frame)
    {
        if (!DamageCard(card) && !IsSingleTargetTrick(card))
            yield break;
        Flash(p, "泰山压顶");
        frame.damageBonus = DamageCard(card) ? 1 : 0;
        yield return PayWithMax(p);
    }

    private static IEnumerator PayWithMax(Player p)
    {
        Log(p, $"因【泰山压顶】失去1点体力上限，体力上限：{p.maxHP - 1}");
        return ReduceMax(p, 1);
    }

    private static IEnumerator EndTurnUnderTheMountain(Player p)
    {
        yield return PayWithMax(p);
        if (p.IsAlive)
            yield return p.DrawCardsAndWait(2);
    }
}

public sealed partial class Expansion16State
{
    [ThisTurn("味真足")]
    public bool tasteUsed;

    // 大胃袋 and the awakening of 减肥.
    public int bellyCount;
    public bool awakened;
}
