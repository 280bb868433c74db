namespace Pelwick.Gameplay;

// The binding to the scene, and the redrawing of the hand and of the numbers around it.
public partial class UI_MainPanel
{
    // How hand cards stand side by side.
    private const float CardWidth = 150;
    private const float CardGap = 8;

    /// <summary>What a card shows at the least of itself below the next one is its width without this.</summary>
    private const float MostOverlap = 94;

    /// <summary>Kept free beside the cards, both ends together.</summary>
    private const float HandMargin = 24;

    /// <summary>Keep room in the hand for cards that it does not have yet.</summary>
    private readonly List<UI_CardItem> arriving = [];

    private bool isInitialized;
    private bool wasHeldUp;
    private bool sortedHandDisplay;
    private Row? handRow;
    private ScrollView? handScroll;

    /// <summary>Whose hand the battle's chat and gifts belong to.</summary>
    public Player? SocialPlayer => currentPlayer;

    /// <summary>What the player has set: cards that find no room side by side overlap.</summary>
    public static bool StacksHand
    {
        get => Preferences.GetInt("HandCardsStacked", 1) == 1;
        set
        {
            Preferences.SetInt("HandCardsStacked", value ? 1 : 0);
            Preferences.Save();
        }
    }

    protected override void Wake()
    {
        base.Wake();
        if (!authoredView)
            throw new InvalidOperationException("MainPanel requires its editor-authored view.");
    }

    /// <summary>The battle has its managers: the panel becomes the one that they talk to.</summary>
    public void InitializeRuntime()
    {
        base.Wake();
        if (isInitialized)
            return;
        isInitialized = true;

        authoredZhangBa.Node.Get<SkillButtonHoldHandler>()!.Configure(
            authoredZhangBa, EnterZhangBaSkillMode, () => ShowGeneralSkillDescription(Spear), isPointed => PointAtSkill(Spear, isPointed));
        authoredRecast.Clicked += () => Begin(RecastSelectedTieSuo());
        authoredLogToggle.OnClick(ToggleCombatLog);
        for (var i = 0; i < authoredSkills.Length; i++)
        {
            var index = i;
            var holder = authoredSkills[i].Node.Get<SkillButtonHoldHandler>()
                ?? throw new InvalidOperationException($"The skill button {authoredSkills[i].Node} has no SkillButtonHoldHandler.");
            holder.Configure(authoredSkills[i], () => ActivateGeneralSkill(index), () => ShowGeneralSkillDescription(index),
                isPointed => PointAtSkill(index, isPointed));
            generalSkillButtons.Add(authoredSkills[i]);
        }
        processingFallbackSprite = UserCardEF_Image.Picture;

        Confirm_Button.Clicked += OnConfirmClick;
        Cancel_Button.OnClick(OnCancelClick);
        handRow = CardItemParent.Get<Row>();
        handScroll = CardItemParent.Above<ScrollView>();
        BattleSocialController.Install(this);
    }

    protected override void LateFrame()
    {
        RefreshResponsePrompt();
        ForgetExplanations();
        SpaceHand();
        // A judgment, a death or the window of a pile may hold the phase up, and tells nobody when it is over.
        if (IsHeldUp != wasHeldUp)
        {
            wasHeldUp = !wasHeldUp;
            UpdateSkillButtons();
            UpdateConfirmState();
        }
    }

    protected override void OnDisable()
    {
        judgmentOverlay.OrNone()?.Destroy();
        judgmentOverlay = null;
    }

    public virtual void SetCurrentPlayer(Player? player)
    {
        currentPlayer = player;
        RefreshAll();
    }

    /// <summary>The rules ask for this everywhere, and go on whatever cannot be drawn.</summary>
    public virtual void RefreshAll()
    {
        if (!currentPlayer.Exists())
            currentPlayer = TurnManager.Instance?.LocalPlayer;
        Call(RefreshHand);
        Call(RefreshAreaCards);
        Call(UpdatePlayerInfo);
        Call(UpdateSkillButtons);
        Call(UpdateConfirmState);
        Call(() => PlayerInfoPanel.Instance?.Renew());
    }

    public void RefreshHand()
    {
        if (CardPrefab is null || !CardItemParent.Exists())
            return;
        var hand = currentPlayer.OrNone()?.handCards ?? [];
        if (!ShowsAlready(hand))
            RebuildHand(hand);
        foreach (var item in cardItems.Values)
        {
            item.Node.Active = true;
            item.ShowSuit();
            item.SetDebateMark(VellicorController.Instance is { } debates && debates.IsDebateCard(item.Card));
        }
        ApplyHandDisplayOrder();
        ShowPicks();
    }

    private bool ShowsAlready(List<Card> hand)
    {
        if (cardItems.Count != hand.Count)
            return false;
        for (var i = 0; i < hand.Count; i++)
        {
            if (!cardItems.TryGetValue(i, out var item) || item.Card != hand[i])
                return false;
        }
        return true;
    }

    /// <summary>Cards that stay keep their faces, or a click that has begun on one would be lost.</summary>
    private void RebuildHand(List<Card> hand)
    {
        KeepPicks(hand);
        var faces = cardItems.Values.ToList();
        cardItems.Clear();
        for (var i = 0; i < hand.Count; i++)
        {
            var node = faces.Find(face => face.Card == hand[i])?.Node ?? CardPrefab.Create(CardItemParent);
            if (node.Get<UI_CardItem>() is not { } item)
            {
                node.Destroy();
                continue;
            }
            faces.Remove(item);
            item.Init(i, hand[i]);
            node.Index = int.MaxValue;
            cardItems[i] = item;
        }
        faces.ForEach(face => face.Node.Destroy());
        foreach (var item in arriving.ToArray())
        {
            if (hand.Contains(item.Card!))
                CloseRoom(item);
            else
                item.Node.Index = int.MaxValue;
        }
    }

    /// <summary>Opens the hand where the card will lie.</summary>
    private UI_CardItem? MakeRoom(Card card, Node picture)
    {
        var node = CardPrefab.Create(CardItemParent);
        if (node.Get<UI_CardItem>() is not { } place)
            return null;
        place.Init(-1, card);
        arriving.Add(place);
        ApplyHandDisplayOrder();
        Run(KeepRoom(place, picture));
        return place;
    }

    /// <summary>The hand may take the card only in the frame after it has landed, or never if its owner has died.</summary>
    private IEnumerator KeepRoom(UI_CardItem place, Node picture)
    {
        try
        {
            while (picture.Exists())
                yield return null;
            yield return null;
        }
        finally
        {
            CloseRoom(place);
        }
    }

    private void CloseRoom(UI_CardItem place)
    {
        arriving.Remove(place);
        place.Node.Destroy();
    }

    /// <summary>Any seat's change can alter the hand while its cards are picked; each pick stays with its card.</summary>
    private void KeepPicks(List<Card> hand)
    {
        int Now(int index) => cardItems.TryGetValue(index, out var item) && item.Card is { } card ? hand.IndexOf(card) : -1;

        if (selectedCardIndex >= 0 && (selectedCardIndex = Now(selectedCardIndex)) < 0)
        {
            selectedPlayTargets.Clear();
            UpdateSelectedCardDescription();
        }
        for (var i = skillCardIndices.Count - 1; i >= 0; i--)
        {
            if ((skillCardIndices[i] = Now(skillCardIndices[i])) < 0)
                skillCardIndices.RemoveAt(i);
        }
        var discards = discardCardIndices.Select(Now).Where(index => index >= 0).ToList();
        discardCardIndices.Clear();
        discardCardIndices.UnionWith(discards);
    }

    /// <summary>Sorts the hand for the rest of the battle.</summary>
    public void SortHandDisplay()
    {
        sortedHandDisplay = true;
        ApplyHandDisplayOrder();
        if (handScroll is not null)
            handScroll.NormalizedPosition = Vector2.Zero;
        BringAnswerIntoView();
    }

    /// <summary>Only the order on the screen changes; the hand itself keeps its own.</summary>
    public void ApplyHandDisplayOrder()
    {
        if (!sortedHandDisplay)
            return;
        var sorted = cardItems.Values.Concat(arriving)
            .OrderBy(item => item.Card!.category)
            .ThenBy(item => item.Card!.DisplayName, StringComparer.Ordinal)
            .ThenBy(item => item.Card!.rank)
            .ThenBy(item => (uint)item.cardID);
        var place = 0;
        foreach (var item in sorted)
            item.Node.Index = place++;
    }

    /// <summary>Stacked, the cards overlap just as much as they must to fit; otherwise they keep apart and scroll.</summary>
    public static float HandCardSpacing(int count, float width, bool stacked)
    {
        if (count < 2 || !stacked)
            return CardGap;
        return Math.Clamp((width - HandMargin - CardWidth) / (count - 1) - CardWidth, -MostOverlap, CardGap);
    }

    private void SpaceHand()
    {
        if (handRow is null || CardItemParent.Parent is not { } view)
            return;
        var count = (currentPlayer.OrNone()?.handCards.Count ?? 0) + arriving.Count;
        var rowBefore = CardItemParent.Position.X;
        var spacing = HandCardSpacing(count, view.Width, StacksHand);
        if (handRow.Spacing != spacing)
            BringAnswerIntoView();
        handRow.Spacing = spacing;

        var fits = spacing * Math.Max(count - 1, 0) + CardWidth * count + HandMargin <= view.Width + 0.5f;
        var couldScroll = handScroll is { Horizontal: true };
        if (handScroll is not null)
            handScroll.Horizontal = !fits;
        if (fits || !couldScroll)
            CardItemParent.Position = CardItemParent.Position with { X = 0 };

        // The cards get their places only here, and no frame may show their pictures there yet.
        Canvas.ForceUpdate();
        foreach (var item in cardItems.Values)
            item.Glide(CardItemParent.Position.X - rowBefore);
    }

    /// <summary>A hand that scrolls may keep the cards that answer out of sight, or those that can be played.</summary>
    private void BringAnswerIntoView()
    {
        if (handScroll.Exists())
            Run(RevealAnswer(handScroll));
    }

    private IEnumerator RevealAnswer(ScrollView scroll)
    {
        // A card that has just come has no place yet.
        yield return null;
        var asked = Asked;
        var answers = CardItemParent.All<UI_CardItem>(includeInactive: false).FindAll(item
            => item.cardID >= 0 && HowAnswers(asked, item) == (asked == Question.Play ? CardAnswer.NothingAsked : CardAnswer.Answers));
        if (scroll.Horizontal && answers.Count > 0 && !answers.Exists(IsInView))
            scroll.Reveal(answers[0].Node);
    }

    private bool IsInView(UI_CardItem item)
    {
        var (view, place) = (CardItemParent.Parent!.WorldRect, item.Node.WorldRect);
        return place.X >= view.X && place.Right <= view.Right;
    }

    public void UpdatePlayerInfo()
    {
        if (!currentPlayer.Exists())
            return;
        var enemy = GetEnemy(currentPlayer);
        Write(Player_HP_Text, $"{currentPlayer.currentHP}/{currentPlayer.maxHP}");
        Write(Enemy_HP_Text, enemy is null ? "0/0" : $"{enemy.currentHP}/{enemy.maxHP}");
        Write(localAreaText, BuildAreaText("我方", currentPlayer));
        Write(enemyAreaText, BuildAreaText("敌方", enemy));
        Write(enemyHandCountText, $"敌方手牌  {enemy?.handCards.Count ?? 0}");
        Write(drawPileCountText, $"牌堆  ×{CardManager.Instance?.DrawPileCount ?? 0}");
    }

    public Player? GetEnemy(Player? self) => TurnManager.Instance?.GetEnemy(self);

    private static void Write(Text? text, string content)
    {
        if (text.Exists())
            text.Content = content;
    }

    /// <summary>Callers say what the player is waiting for; the table shows it by itself.</summary>
    public virtual void SetStatus(string? message)
    {
    }
}
