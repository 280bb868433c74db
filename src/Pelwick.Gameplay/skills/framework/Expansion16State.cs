namespace Pelwick.Gameplay;

/// <summary>What the skills of the later generals remember on one seat, for one battle.</summary>
public sealed class Expansion16State
{
    // Uses in the current turn, whoever's turn it is.
    public int beggingUses;
    public int cookingUses;
    public int stealingUses;
    public bool tasteUsed;
    public bool sugarDisabled;
    public bool beerUsed;
    public bool slashUsed;

    /// <summary>啤酒洗礼 gives the holder itself no more copies this turn: its hand was down to equipment.</summary>
    public bool kingSelfCopyBlockedThisTurn;

    /// <summary>天皇征讨: seats already chosen this turn.</summary>
    public readonly HashSet<Player> 征讨 = [];

    /// <summary>神权: suits already discarded this turn.</summary>
    public readonly HashSet<CardSuit> prayerSuits = [];

    /// <summary>投入: suits already paid this turn.</summary>
    public readonly HashSet<CardSuit> investmentSuits = [];

    /// <summary>唐笑: categories that have drawn a card this turn.</summary>
    public readonly HashSet<CardCategory> laughed = [];

    /// <summary>圣爱: categories played in the present play phase.</summary>
    public readonly HashSet<CardCategory> love = [];

    // Once a battle.
    public bool decreeUsed;
    public bool sacrificeUsed;

    /// <summary>The seat bound for good by 天皇诏令.</summary>
    public Player? decreeTarget;

    /// <summary>An active skill of the seat is running; no other may start.</summary>
    public bool busy;

    /// <summary>冷藏: nobody else may target the seat, it loses no health, and its hand and skills rest.</summary>
    public bool frozen;

    /// <summary>双绷: 阳 while set, 阴 otherwise.</summary>
    public bool bearYang = true;

    /// <summary>The seat whose 武士斩 has sealed this hand.</summary>
    public Player? sealedBy;

    /// <summary>Drunk: the wine's bonus still waits for an attack.</summary>
    public bool wine;

    /// <summary>Extra attacks in every turn for the rest of the battle.</summary>
    public int permanentSha;

    /// <summary>This death is in the queue already; cleared when a skill brings the seat back.</summary>
    public bool deathResolved;

    // 大胃袋 and the awakening of 减肥.
    public int bellyCount;
    public bool awakened;

    /// <summary>饮血: the odd point of damage that waits for a second one.</summary>
    public int damageRemainder;

    // 偷取.
    public string? copiedSkill;
    public bool copiedQuennetEnhanced;

    // 做鸡 and 制作成吉思鸡.
    public readonly List<Card> ingredients = [];
    public bool chickenCraftUsed;

    /// <summary>漂泊: the cards hidden under the general.</summary>
    public readonly List<Card> concealed = [];

    /// <summary>The partner of Ostravel.</summary>
    public Player? confrontation;

    /// <summary>Equipment slots that no longer exist, through the seat's own 武士斩 or another seat's 雪豹.</summary>
    public readonly HashSet<EquipmentSlot> abolished = [];

    /// <summary>Who abolished which slot with 雪豹, in the order in which it happened.</summary>
    public readonly OrderedDictionary<EquipmentSlot, Player> snowLeopardAbolishedBy = [];

    // 理塘: cards of the chosen colour cannot be answered this turn.
    public bool litangUsed;
    public CardColor? litangColor;

    // 势拼: limited, but a kill may give it back.
    public bool shiPinUsed;
    public bool shiPinActive;
    public bool shiPinResetPending;
    public int shiPinRangeBonus;

    // 坠海 and 殉情.
    public bool quennetRevived;
    public bool quennetDyingDrawn;
    public int quennetDeaths;

    /// <summary>The round in which the dead seat comes back; -1 for none.</summary>
    public int quennetReviveRound = -1;

    // 终结 and 真伪.
    public readonly List<Card> duzuPile = [];
    public readonly HashSet<string> truthChoices = [];
    public int duzuPlayedCount;
    public bool sincereCryPending;

    /// <summary>The card now being used from a skill's pile or judgment instead of the hand.</summary>
    public Card? pileUseCard;

    /// <summary>That use ignores distance, blocked hands and the attack limit.</summary>
    public bool pileUseFree;

    /// <summary>That use ignores the attack limit only.</summary>
    public bool pileUseIgnoreCount;

    // 瓜棚 and 卖瓜; uses and targets are those of the present play phase.
    public readonly List<Card> melons = [];
    public bool melonShelterStarted;
    public bool melonTransferUsed;
    public bool melonEffectUsed;
    public readonly HashSet<Player> melonTransferTargets = [];
    public readonly HashSet<Player> melonEffectTargets = [];

    // 自首 and 绳法.
    public readonly HashSet<Player> ziShouSourcesThisTurn = [];
    public readonly HashSet<Player> plossenDamageHistory = [];
    public bool plossenAwakened;
    public bool hasChengE;

    /// <summary>At the start of every turn, on every seat.</summary>
    public void ResetTurn()
    {
        cookingUses = stealingUses = beggingUses = duzuPlayedCount = 0;
        tasteUsed = sugarDisabled = beerUsed = kingSelfCopyBlockedThisTurn = false;
        chickenCraftUsed = slashUsed = sincereCryPending = false;
        truthChoices.Clear();
        ziShouSourcesThisTurn.Clear();
        征讨.Clear();
        prayerSuits.Clear();
        investmentSuits.Clear();
        laughed.Clear();
        love.Clear();
        sealedBy = null;
        ClearHaskerelHuaTurnEffects();
    }

    /// <summary>理塘 and 势拼 end with the turn in which they were used.</summary>
    public void ClearHaskerelHuaTurnEffects()
    {
        litangUsed = shiPinActive = false;
        litangColor = null;
        shiPinRangeBonus = 0;
    }
}
