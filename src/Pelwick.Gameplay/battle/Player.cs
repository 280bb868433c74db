namespace Pelwick.Gameplay;

/// <summary>
/// One seat at the table: who sits there, the general with its health and marks, and the cards it holds. What a seat can
/// do lies in one file per topic; this one holds the state, its resets and the refresh that follows every change.
/// </summary>
public partial class Player : Component
{
    // The seat itself; kept from match to match.
    private string ownName = "";
    private string side = "";
    public bool isAI;

    /// <summary>From 1; the order of the seats at the table.</summary>
    public int seatIndex;

    public TeamId teamId;
    public GeneralId generalId;
    public CharacterGender gender;
    public int profileLevel;

    public Role role;
    public bool roleRevealed;

    /// <summary>Seats without a name of their own are called by their number, also when summoned ones have moved them.</summary>
    public string playerName
    {
        get => side == "" ? ownName : $"{side}{seatIndex}号";
        set => (ownName, side) = (value, "");
    }

    public void NameBySeat(string whichSide) => side = whichSide;

    // Health. A seat without a health ceiling is never alive.
    public int maxHP = 4;
    public int currentHP;

    /// <summary>Whoever last took health from this seat by damage is credited with its death.</summary>
    public Player? lastDamageSource;

    /// <summary>Armour points; any seat may have them, only WoDeDaoDun keeps more cards for them.</summary>
    public int shieldValue;
    public int shieldMax = 3;

    /// <summary>Layers; one goes with one health point at the end of each of the seat's turns.</summary>
    public int poison;

    // Cards, in the order in which they came.
    public readonly List<Card> handCards = [];
    public readonly List<Card> judgeCards = [];

    public Card? weapon;
    public Card? armor;

    /// <summary>The -1 horse.</summary>
    public Card? offensiveHorse;

    /// <summary>The +1 horse.</summary>
    public Card? defensiveHorse;

    /// <summary>The seat's own piles, while <see cref="UsesPersonalDrawPile"/> is set; the first card is the top.</summary>
    public readonly List<Card> personalDrawPile = [];
    public readonly List<Card> personalDiscardPile = [];

    /// <summary>From 0 on it takes the place of the health points in the hand limit.</summary>
    public int handLimitOverride = -1;

    /// <summary>Cards dealt at the start of the match; <see cref="ModeDefinition.OpeningHands"/> tells how many.</summary>
    public int initialHandCount = ModeDefinition.UsualHand;

    // Attacks and wine of the present turn.
    private bool hasUsedShaThisTurn;
    private int extraShaUses;
    private bool hasUsedJiuThisTurn;

    /// <summary>The attack whose use was already announced when it was committed.</summary>
    private Card? earlyShaCueCard;

    // What wine and deliveries add to the next attack.
    private int pendingShaDamageBonus;
    private int deliveryShaDamageBonus;

    /// <summary>Non-locked skills rest until the end of the present turn, whoever's it is.</summary>
    [ThisTurn("铁骑")]
    public bool skillsSuppressedThisTurn;

    // The watch over the hand, which notices when it runs empty.
    public int observedHandCount;

    /// <summary>What the skills of the later generals remember on this seat.</summary>
    public Expansion16State pack = new();

    /// <summary>What the skills of the last wave of generals remember on this seat.</summary>
    public NewFiveState newFive = new();

    /// <summary>An extra hook that a skill hangs on every card this seat plays.</summary>
    public Func<Player, Card, IEnumerator?>? OnCardPlayed;

    /// <summary>The seats that this one has killed in the match.</summary>
    public int killCount;

    private int cardBatchDepth;

    public bool SkipPlayPhase { get; set; }

    public bool SkipDrawPhase { get; set; }

    public bool SkipAllPhases { get; set; }

    public bool IsChained { get; set; }

    /// <summary>Turned over: the seat's next turn is skipped.</summary>
    public bool IsFlipped { get; set; }

    /// <summary>Nothing changes the seat's health, neither for worse nor for better.</summary>
    public bool IsPermanentHp { get; set; }

    public bool UsesPersonalDrawPile { get; set; }

    public bool HasPlayedCardThisTurn { get; set; }

    public bool UsedShaOrDamageCardThisTurn { get; set; }

    public bool IsDying { get; private set; }

    public bool IsDead { get; private set; }

    /// <summary>The seat has left play for a while and may come back.</summary>
    public bool IsLionForm { get; private set; }

    public bool IsAlive => maxHP > 0 && !IsDead && !IsLionForm && (currentHP > 0 || NewFiveController.Sustained(this));

    /// <summary>The hand cards that the seat may keep at the end of its turn.</summary>
    public int HandLimit
        => (handLimitOverride >= 0 ? handLimitOverride : Math.Max(0, currentHP))
            + (generalId == GeneralId.WoDeDaoDun ? shieldValue : 0)
            + OrangesThatCount;

    public GeneralDefinition General => GeneralCatalog.Get(generalId);

    public bool AllSkillsEnabled => !newFive.bottleDisabled;

    public bool NonLockedSkillsEnabled => !newFive.bottleDisabled && !skillsSuppressedThisTurn;

    public bool IsChangingCardBatch => cardBatchDepth > 0;

    protected override void Wake() => currentHP = maxHP;

    /// <summary>Makes the seat ready for a match; its general, side and number are set already.</summary>
    public void ResetForNewGame()
    {
        newFive = new();
        pack = new() { frozen = generalId == GeneralId.King };
        if (Expansion16Catalog.Women.Contains(generalId))
            gender = CharacterGender.Female;

        role = Role.None;
        roleRevealed = false;
        ResetHealth();
        ResetCards();
        ClearTurnState();
        ResetMarks();
        RefreshUI();
    }

    private void ResetHealth()
    {
        maxHP = General.MaxHp;
        currentHP = generalId switch
        {
            GeneralId.WoDeDaoDun => 1,
            GeneralId.Korrimund => 3,
            _ => maxHP,
        };
        shieldMax = 3;
        shieldValue = generalId == GeneralId.WoDeDaoDun ? shieldMax : 0;
        poison = 0;
        lastDamageSource = null;
        IsDying = IsDead = IsLionForm = false;
        IsChained = IsFlipped = IsPermanentHp = false;
        SkipPlayPhase = SkipDrawPhase = SkipAllPhases = false;
        hukeRescuersThisDying.Clear();
    }

    /// <summary>Only forgets the cards; the deck is made anew.</summary>
    private void ResetCards()
    {
        handCards.Clear();
        judgeCards.Clear();
        swallowedCards.Clear();
        weapon = armor = offensiveHorse = defensiveHorse = null;
        personalDrawPile.Clear();
        personalDiscardPile.Clear();
        UsesPersonalDrawPile = false;
        handLimitOverride = generalId == GeneralId.MaoDie ? 1 : -1;
        initialHandCount = ModeDefinition.UsualHand;
        observedHandCount = pendingEmptyHandRequests = 0;
        OnCardPlayed = null;
    }

    private void ResetMarks()
    {
        extraShaUses = pendingShaDamageBonus = deliveryShaDamageBonus = 0;
        skillsSuppressedThisTurn = emptyCityActive = fishShaNoDistance = false;
        ateDeliveriesFrom.Clear();
        deliveryEatersThisRound.Clear();

        riderOwner = mamaOwner = mamaTarget = null;
        mamaAttackers.Clear();
        mamaSpawned = mamaNoDistance = huMark = false;

        killCount = elbowPoints = frogWill = frogDrawBonus = 0;
        frogJoyUsed = voskaneLost = false;
        juMark = generalId == GeneralId.Dovu ? 3 : 0;
        korrimFormsMask = korrimCountdown = 0;
        korrimAwakened = false;
        dogDamageEvents = dogCharge = 0;
        dogCharging = false;
        maoLives = 9;
        maoHaqi = 0;
        monkeyDamageSourcesThisTurn.Clear();
        fembrillExtraTurns = generalId == GeneralId.FembrillTollaver ? 1 : 0;
        fembrillDuelColorCard = null;
        couPenguinMarks = 0;
    }

    /// <summary>For the seat whose turn begins, before any skill hears of the turn.</summary>
    public void OnTurnStart()
    {
        ClearTurnState();
        extraShaUses = LastingShaUses;
        newFive.fuyanTurnSha = newFive.fuyanSha;
    }

    /// <summary>What lasts from one turn of this seat to its next.</summary>
    private void ClearTurnState()
    {
        hasUsedShaThisTurn = hasUsedJiuThisTurn = false;
        earlyShaCueCard = null;
        HasPlayedCardThisTurn = UsedShaOrDamageCardThisTurn = false;
        SkillMemoryAttribute.Forget<UntilOwnTurnAttribute>(this, pack, newFive);
    }

    /// <summary>Ends every change of the seat: the watch over its hand looks, and the screen is drawn anew.</summary>
    public void RefreshUI()
    {
        if (IsChangingCardBatch)
            return;
        PardovenController.ObserveHand(this);
        UI_MainPanel.Instance?.RefreshAll();
    }

    /// <summary>Puts off the refresh until many cards have moved.</summary>
    public CardBatch BeginCardBatch() => new(this);

    /// <summary>While one is open on a seat, its refreshes wait; closing the outermost makes up for them.</summary>
    public sealed class CardBatch : IDisposable
    {
        private Player? owner;

        internal CardBatch(Player owner)
        {
            this.owner = owner;
            owner.cardBatchDepth++;
        }

        public void Dispose()
        {
            if (owner is not { } seat)
                return;
            owner = null;
            if (--seat.cardBatchDepth == 0 && seat.Exists())
                seat.RefreshUI();
        }
    }

    // Nothing here calls what follows.
    public string GetEquipmentSummary() => Summary(GetEquipmentCards());

    public string GetJudgeSummary() => Summary(judgeCards);

    private static string Summary(List<Card> cards)
        => cards.Count == 0 ? "None" : string.Join("/", cards.Select(card => card.DisplayName));
}
