namespace Pelwick.Gameplay;

// The strips that show the cards of a seat's areas, to look at or to pick from. They are drawn anew for every question.
public partial class UI_MainPanel
{
    /// <summary>Sets the sections of a strip apart, in addition to what lies between its cards.</summary>
    private const float SectionGap = 8;

    /// <summary>What does not fit in there scrolls.</summary>
    private const float WidestStrip = 1316;

    /// <summary>As wide a strip stands between the battle log and the seats; a wider one covers the log whole, for half a
    /// log cannot be read.</summary>
    private const float StripBesideLog = 944;

    private float? middleOfStrips;

    public void RefreshAreaCards()
    {
        if (nativeCards)
        {
            RefreshNativeSelection();
            return;
        }
        if (!localAreaCards.Exists() || !enemyAreaCards.Exists() || !currentPlayer.Exists())
            return;

        // Only a battle view has seats that show their cards themselves.
        var alwaysShown = !RuntimeBattleLayout.Active;
        var convertsEquipment = generalSkillActive && currentPlayer.GetEquipmentCards().Exists(CanConvertNow);
        var asked = areaSelectionActive ? areaSelectionTarget.OrNone() : null;
        localAreaCards.Active = alwaysShown || convertsEquipment;
        enemyAreaCards.Active = alwaysShown || asked is not null;
        if (convertsEquipment)
            PopulateGeneralSkillEquipmentArea();
        else
            PopulateArea(localAreaCards, alwaysShown ? currentPlayer : null);
        PopulateArea(enemyAreaCards, asked ?? (alwaysShown ? GetEnemy(currentPlayer) : null));
        ShowCardNote();
    }

    private void PopulateArea(Node strip, Player? owner)
    {
        ClearAreaContainer(strip);
        if (!owner.Exists())
            return;
        var isAsked = areaSelectionActive && owner == areaSelectionTarget;
        if (isAsked && areaSelectionAllowHiddenHand && owner.handCards.Count(card => Fits(areaSelectionFilter, card)) is > 0 and var held)
            CreateHandAreaChoice(strip, held);

        CreateAreaSectionLabel(strip, "装备区");
        CreateAreaCards(strip, owner, owner.GetDisplayedEquipmentCards());
        CreateAreaSectionLabel(strip, "判定区");
        CreateAreaCards(strip, owner, owner.judgeCards);
        FitStrip(strip);
    }

    /// <summary>Makes a strip as wide as what it holds, and keeps it in the middle as long as the log allows that.</summary>
    private void FitStrip(Node strip)
    {
        var row = RowOf(strip);
        if (row.Get<Row>() is not { } line)
            return;
        var width = line.Padding.Left + line.Padding.Right - line.Spacing;
        foreach (var child in row.Children)
        {
            if (child.Exists() && child.Active)
                width += child.Width + line.Spacing;
        }
        var middle = middleOfStrips ??= strip.Position.X;
        var besideLog = width <= StripBesideLog;
        var aside = besideLog ? Math.Max(0, width / 2 - (StripBesideLog - WidestStrip / 2)) : 0;
        strip.Width = besideLog ? width : WidestStrip;
        strip.Position = strip.Position with { X = middle + aside };
    }

    public void ClearAreaContainer(Node? parent)
    {
        if (!parent.Exists())
            return;
        var row = RowOf(parent);
        for (var i = row.Children.Count - 1; i >= 0; i--)
            row.Children[i].Destroy();
    }

    /// <summary>A strip scrolls when its cards need more room.</summary>
    private static Node RowOf(Node strip) => strip.Get<ScrollView>()?.Content ?? strip;

    public void CreateAreaSectionLabel(Node parent, string labelText)
    {
        var row = RowOf(parent);
        if (row.Children.Any(child => child.Exists()))
            new Node("SectionGap", row).Width = SectionGap;
        var label = authoredAreaSection.Copy(row);
        label.Node.Active = true;
        label.Content = labelText;
    }

    private void CreateAreaCards(Node strip, Player owner, List<Card> cards)
    {
        foreach (var card in cards)
            CreateAreaCard(strip, owner, card);
        MarkEmpty(strip, cards);
    }

    private void MarkEmpty(Node strip, List<Card> cards)
    {
        if (cards.Count == 0)
            authoredAreaEmpty.Copy(RowOf(strip)).Node.Active = true;
    }

    /// <summary>A click answers the question for a card of that seat; while the card is no answer, it shows what the card does.</summary>
    private void CreateAreaCard(Node strip, Player owner, Card card)
    {
        var isAsked = areaSelectionActive && owner == areaSelectionTarget;
        var answers = isAsked && card is not SnowLeopardCard && Fits(areaSelectionFilter, card);
        AddAreaCard(
            strip, card, answers ? () => ResolveAreaSelection(card) : () => PreviewAreaCard(card),
            answers ? CardAnswer.Answers : isAsked ? CardAnswer.DoesNotAnswer : CardAnswer.NothingAsked);
    }

    private AuthoredCardFaceView AddAreaCard(Node strip, Card card, Action clicked, CardAnswer answer)
    {
        var face = authoredAreaCard.Copy(RowOf(strip));
        face.Node.Active = true;
        face.Bind(card, true);
        face.Button.Interactable = true;
        face.Button.Clicked = () =>
        {
            if (face.CardItem!.IsSelect && Pointer.IsSecondHalf)
                return;
            GameAudioManager.Instance?.PlayCardSelect();
            clicked();
        };
        face.PointedAt = PointAtCard;
        face.CardItem!.ShowAnswer(answer);
        return face;
    }

    /// <summary>The hand from behind: a click takes any of its cards.</summary>
    private void CreateHandAreaChoice(Node strip, int count)
    {
        var choice = authoredHiddenChoice.Copy(RowOf(strip));
        choice.Node.Active = true;
        choice.Node.Find<Text>()!.Content = $"手牌区\n×{count}";
        ShowBacks(choice.Node, count);
        choice.OnClick(() => ResolveAreaSelection(null));
    }

    /// <summary>A card back for each card, as far as there are some; the last one lies on top.</summary>
    private static void ShowBacks(Node choice, int count)
    {
        var backs = choice.Children.Where(child => child.Name.StartsWith("backs")).ToList();
        var hidden = Math.Max(0, backs.Count - count);
        if (hidden > 0)
            choice.Width -= backs[0].Position.X - backs[hidden].Position.X;
        foreach (var back in backs.Take(hidden))
            back.Active = false;
    }

    public void PreviewAreaCard(Card? card)
    {
        if (card is not null)
            SetCardDescription($"{card.DisplayName}  {card.GetTopLeftText()}  {card.Explanation}");
    }

    public string BuildAreaText(string ownerName, Player? player)
    {
        if (!player.Exists())
            return ownerName + "：无角色";
        var general = player.General;
        return $"{ownerName}【{general.Name}】  {general.SkillName}：{general.SkillText}\n"
            + $"装备 {player.GetEquipmentCards().Count}  ｜ 判定 {player.judgeCards.Count}"
            + (player.IsChained ? "  ｜ 连环：已横置" : "")
            + (player.HasShaDamageBonus ? "  ｜ 酒：下一张杀伤害+1" : "");
    }
}
