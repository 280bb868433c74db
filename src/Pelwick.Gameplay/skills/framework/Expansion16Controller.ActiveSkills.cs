using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// Skills that their holder starts in its own play phase.
public static partial class Expansion16Controller
{
    /// <summary>The skill's button is lit.</summary>
    public static bool CanActivate([NotNullWhen(true)] Player? p, string name)
    {
        // Ostravel憾地掌 only ever follows 哈气.
        if (name == "Ostravel憾地掌" || !p.Exists() || !p.IsAlive || p.pack.frozen || p.pack.busy)
            return false;
        if (!Has(p, name) && !(name == "制作成吉思鸡" && Has(p, "做鸡")))
            return false;

        var pack = p.pack;
        return name switch
        {
            "做鸡" => pack.cookingUses <= 1
                && p.handCards.Exists(card => !pack.ingredients.Exists(ingredient => ingredient.suit == card.suit)),
            "天皇征讨" => AnyOther(p, other => !pack.征讨.Contains(other) && CanTarget(p, other)),
            "糖答" => !pack.sugarDisabled && AnyOther(p, other => other.handCards.Count > 0 && CanTarget(p, other)),
            "理塘" => InOwnPlayPhase(p) && !pack.litangUsed && (CanPay(p) || AbolishedEquipmentCount > 0),
            "势拼" => InOwnPlayPhase(p) && !pack.shiPinUsed,
            "天皇诏令" => p.role == Role.Lord && !pack.decreeUsed && AnyOther(p, other => SameFaction(p, other)),
            "求玩" => pack.beggingUses < p.currentHP
                && AnyOther(p, other => CanTarget(p, other) && (CanPay(other) || other.GetShaCardOrConversion() is not null)),
            "偷取" => CanPay(p) && pack.stealingUses <= 1 && AnyOther(p, other => Copyable(other).Count > 0),
            "武士斩" => !pack.slashUsed && pack.abolished.Count <= 3 && AnyOther(p, other => CanTarget(p, other)),
            "卖瓜" => InOwnPlayPhase(p) && Living.Exists(seat => CanSellMelon(p, seat, 0) || CanSellMelon(p, seat, 1)),
            "啤酒洗礼" => !pack.beerUsed && CanPay(p),
            "重组Zodazev" => InOwnPlayPhase(p) && ZodazevController.StateOf(p) is { Awakened: true, Reassembled: false },
            "制作成吉思鸡" => !pack.chickenCraftUsed && pack.ingredients.Count == 4 && p.handCards.Exists(IsFireCard),
            "味真足" => !pack.tasteUsed && CanPay(p),
            "烂姜" or "赴阉" or "凶悍" => NewFiveController.CanActivate(p, name),
            _ => CanLegacyActive(p, name),
        };
    }

    /// <summary>Starts the skill; until it ends the seat can start no other.</summary>
    public static IEnumerator Activate(Player p, string name)
    {
        if (!CanActivate(p, name))
            yield break;
        var pack = p.pack;
        pack.busy = true;
        try
        {
            yield return Perform(p, name);
        }
        finally
        {
            pack.busy = false;
            p.RefreshUI();
        }
    }

    /// <summary>A computer seat tries each of its active skills once.</summary>
    public static IEnumerator AiAct(Player? p)
    {
        if (!p.Exists() || !p.IsAlive || p.pack.busy)
            yield break;

        foreach (var skill in DisplaySkills(p))
        {
            if (!skill.IsActive)
                continue;
            if (!p.IsAlive || !InOwnPlayPhase(p))
                yield break;
            if (AiWants(p, skill.Name) && CanActivate(p, skill.Name))
                yield return AiActivate(p, skill.Name);
        }

        // A copy of 做鸡 brings the second skill along without listing it as its own.
        if (Has(p, "做鸡") && CanActivate(p, "制作成吉思鸡"))
            yield return AiActivate(p, "制作成吉思鸡");
    }

    private static IEnumerator AiActivate(Player p, string name)
    {
        yield return Guarded(Activate(p, name));
        TurnManager.Instance?.ResetAiPlayTimer(p);
    }

    private static bool AiWants(Player p, string name) => AiStrategy.ShouldUseActiveSkill(p, name) && name switch
    {
        "偷取" => string.IsNullOrEmpty(p.pack.copiedSkill),
        "八嘎呀楼" => p.currentHP >= 2,
        "势拼" => ShouldAiUseShiPin(p),
        _ => true,
    };

    private static IEnumerator Perform(Player p, string name) => name switch
    {
        "做鸡" => Cook(p),
        "天皇征讨" => Conquest(p),
        "糖答" => Sugar(p),
        "理塘" => UseLitang(p),
        "势拼" => UseShiPin(p),
        "天皇诏令" => Decree(p),
        "烂姜" or "赴阉" or "凶悍" => NewFiveController.Activate(p, name),
        "求玩" => Beg(p),
        "偷取" => Steal(p),
        "武士斩" => SamuraiSlash(p),
        "卖瓜" => SellMelon(p),
        "啤酒洗礼" => Beer(p),
        "重组Zodazev" => ZodazevController.Reassemble(p),
        "制作成吉思鸡" => CraftChicken(p),
        "味真足" => Taste(p),
        _ => ActivateLegacy(p, name),
    };

    /// <summary>天皇诏令 binds a seat of the lord's faction for good.</summary>
    private static IEnumerator Decree(Player p)
    {
        var faction = Living.FindAll(seat => seat != p && SameFaction(p, seat));
        Player? bound = null;
        yield return PickPlayer(p, faction, "【天皇诏令】：选择永久绑定角色", seat => bound = seat, friendly: true);
        if (!bound.Exists())
            yield break;

        p.pack.decreeUsed = true;
        p.pack.decreeTarget = bound;
        yield return SkillPresentation.PlaySpecialAndWait(p, "天皇诏令", SceneColor);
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

    /// <summary>味真足 pays a card for health; a heart raises the maximum as well.</summary>
    private static IEnumerator Taste(Player p)
    {
        var payable = p.GetDiscardableCards();
        Card? cost = null;
        if (Human(p))
        {
            yield return PickCard(p, payable, "【味真足】：选择弃置牌", card => cost = card);
        }
        else
        {
            yield return NewGeneralsController.WaitForAiDecision(p);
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
            p.maxHP++;
            yield return p.DrawCardsAndWait(2);
        }
    }

    private static bool CanPay(Player p) => p.GetDiscardableCards().Count > 0;

    private static bool SameFaction(Player a, Player b) => a.General.Faction == b.General.Faction;

    private static bool AnyOther(Player p, Func<Player, bool> test)
    {
        foreach (var seat in Living)
        {
            if (!ReferenceEquals(seat, p) && test(seat))
                return true;
        }
        return false;
    }
}
