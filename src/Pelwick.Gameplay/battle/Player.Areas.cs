using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// The four equipment slots and the judgment area, in which delayed tricks wait for the seat's turn.
public partial class Player
{
    /// <summary>What skills have laid on the general, pile by pile. All of it is discarded when the seat dies.</summary>
    public List<Card>[] PilesOnGeneral => [pack.duzuPile, pack.melons, pack.ingredients, pack.concealed];

    /// <summary>Puts equipment on at once; what was in its slot is discarded first.</summary>
    public void Equip(Card? card)
    {
        if (!CanWear(card, out var slot))
            return;

        var replaced = GetEquipment(slot);
        if (replaced is not null)
        {
            RemoveSpecificCardFromArea(replaced);
            MoveToDiscard(replaced);
        }
        Install(card);
        LogEquipped(card, replaced);
        RefreshUI();
    }

    public IEnumerator EquipAndWait(Card? card)
    {
        if (!CanWear(card, out var slot))
            yield break;

        var replaced = GetEquipment(slot);
        if (replaced is not null)
            yield return TakeOffAndDiscard(replaced);
        if (UI_MainPanel.Instance is { } hud)
            yield return hud.AnimateEquippedCard(card, this);

        Install(card);
        LogEquipped(card, replaced);
        RefreshUI();
        yield return Guarded(Expansion16Controller.DrainEquipment());
    }

    private bool CanWear([NotNullWhen(true)] Card? card, out EquipmentSlot slot)
    {
        slot = card?.Slot ?? default;
        return card is { Slot: not null } and not SnowLeopardCard && !pack.abolished.Contains(slot);
    }

    private IEnumerator TakeOffAndDiscard(Card replaced)
    {
        var before = currentHP;
        RemoveSpecificCardFromArea(replaced);
        var lionHeals = currentHP > before;
        if (UI_MainPanel.Instance is { } hud)
            yield return hud.AnimateDiscardedCard(replaced, this, -1);
        MoveToDiscard(replaced);

        if (lionHeals && UI_MainPanel.Instance is { } screen)
        {
            GameAudioManager.Instance?.PlayEquipmentEffect(EquipmentKey.BaiYinShiZi);
            yield return screen.ShowEffectPrompt("【白银狮子】离开装备区：回复1点体力", 0.7f);
        }
    }

    private void Install(Card card)
    {
        AssignEquipment(card);
        CardManager.Instance?.RemoveFromProcessing(card);
        // The use has nothing left to put away, even if the card is taken off and drawn again before it ends.
        card.ClaimVersion++;
        Call(() => NewGeneralsController.OnEquipmentInstalled(card));
        Call(() => Expansion16Controller.OnEquipped(this, card));
    }

    private void AssignEquipment(Card card)
    {
        switch (card.Slot)
        {
            case EquipmentSlot.Weapon:
                weapon = card;
                break;
            case EquipmentSlot.Armor:
                armor = card;
                break;
            case EquipmentSlot.OffensiveHorse:
                offensiveHorse = card;
                break;
            case EquipmentSlot.DefensiveHorse:
                defensiveHorse = card;
                break;
        }
    }

    private void LogEquipped(Card card, Card? replaced)
        => UI_MainPanel.Instance?.AddLog($"{playerName}装备【{card.DisplayName}】{(replaced is null ? "" : $"，替换【{replaced.DisplayName}】")}");

    public Card? GetEquipment(EquipmentSlot slot) => slot switch
    {
        EquipmentSlot.Weapon => weapon,
        EquipmentSlot.Armor => armor,
        EquipmentSlot.OffensiveHorse => offensiveHorse,
        EquipmentSlot.DefensiveHorse => defensiveHorse,
        _ => null,
    };

    /// <summary>Hands the weapon over to the caller.</summary>
    public Card? TakeWeapon() => RemoveCardFromAllAreasSilently(weapon);

    /// <summary>Hands a horse over to the caller, the +1 horse before the other.</summary>
    public Card? RemoveHorse() => RemoveCardFromAllAreasSilently(defensiveHorse ?? offensiveHorse);

    public List<Card> GetHorseCards() => Filled([offensiveHorse, defensiveHorse]);

    public List<Card> GetEquipmentCards() => Filled([weapon, armor, offensiveHorse, defensiveHorse]);

    private static List<Card> Filled(ReadOnlySpan<Card?> slots)
    {
        var cards = new List<Card>();
        foreach (var card in slots)
        {
            if (card is not null)
                cards.Add(card);
        }
        return cards;
    }

    /// <summary>What the screen shows as the seat's equipment.</summary>
    public List<Card> GetDisplayedEquipmentCards()
    {
        var cards = GetEquipmentCards();
        if (Expansion16Controller.HasSnowLeopard(this))
            cards.Add(Expansion16Controller.SnowLeopard);
        return cards;
    }

    public bool HasEquipment(EquipmentKey key)
        => IsEquipment(weapon, key) || IsEquipment(armor, key) || IsEquipment(offensiveHorse, key) || IsEquipment(defensiveHorse, key);

    public static bool IsEquipment(Card? card, EquipmentKey key) => card is NamedEquipmentCard named && named.Key == key;

    public bool ArmorIsIgnoredBy(Player? attacker) => attacker.Exists() && attacker.HasEquipment(EquipmentKey.QingGangJian);

    public void SetJudgmentCard(Card? card)
    {
        if (card is not null && !judgeCards.Contains(card))
            judgeCards.Add(card);
    }

    /// <param name="from">Before whom the trick has lain, if it has not just been used.</param>
    public IEnumerator SetJudgmentCardAndWait(Card card, Player? from = null)
    {
        yield return Guarded(UI_MainPanel.Instance?.AnimateDelayedTrick(card, from, this));
        SetJudgmentCard(card);
    }

    public void RemoveJudgmentCard(Card card) => judgeCards.Remove(card);

    public Card? GetJudgeCard(CardType type)
    {
        foreach (var card in judgeCards)
        {
            if (card.type == type)
                return card;
        }
        return null;
    }

    public bool HasJudgeCard(CardType type) => GetJudgeCard(type) is not null;

    /// <summary>The hand counts too; for a <paramref name="discarder"/> only what it may take. 肘击 keeps all that is worn or nothing, so
    /// that one piece tells for the others.</summary>
    public bool HasAnyAreaCard(Player? discarder = null)
        => handCards.Count > 0 || judgeCards.Count > 0
            || ((weapon ?? armor ?? offensiveHorse ?? defensiveHorse) is { } worn && BeskornController.CanDiscardFromArea(this, worn, discarder));

    public List<Card> GetVisibleAreaCards() => [.. GetEquipmentCards(), .. judgeCards];
}
