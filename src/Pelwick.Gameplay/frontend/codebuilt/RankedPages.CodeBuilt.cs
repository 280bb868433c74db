/*
 * Builds the page on which a general is chosen for a ranked match, in one layout for a single
 * player and one for a team. BuildDraft makes the shared background and header, then lets
 * BuildSoloDraft and BuildTeamDraft each fill their fields of the same AuthoredRankedDraftPage,
 * and binds the page last. Both layouts exist from then on under nodes of their own, solo and
 * team. Their cards come from AddCandidates and GeneralCard; BuildLocalOffers adds the confirm
 * button, the selection text and the stock to the player's own, while the ally's panel gets cards
 * without these.
 */
using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

public static partial class RankedPages
{
    private const int Offers = 4;

    /// <summary>
    /// Shares of a draft panel, chosen to lie inside the trim that DraftPanelAt draws from 0.88 to
    /// 0.995.
    /// </summary>
    private static readonly Place Title = new(0.04f, 0.885f, 0.96f, 0.985f);

    /// <summary>
    /// A member declared in this class wins over one of the same name that the static using brings
    /// in; this holds for Caption too.
    /// </summary>
    private static readonly Color Gold = new(0.82f, 0.63f, 0.31f);
    private static readonly Color DraftPanel = new(0.065f, 0.075f, 0.078f, 0.94f);
    private static readonly Color CardEdge = new(0.6f, 0.47f, 0.27f);
    private static readonly Color ChosenEdge = new(1, 0.83f, 0.41f);

    /// <summary>Ranked matches begin where all others do.</summary>
    public static void BuildLobby(Node root) => ModeSelectPage.Build(root);

    public static void BuildDraft(Node root)
    {
        root.AddArt("RankedBattleBackdrop", "UI/Progression/PrologueBackdrop", Place.Whole, stretched: true);
        root.AddRect("BackdropVeil", Place.Whole, new(0.025f, 0.025f, 0.025f, 0.36f));
        root.AddRect("HeaderShade", new(0, 0.89f, 1, 1), new(0.025f, 0.025f, 0.025f, 0.6f));
        // AddHeader places the rest by the button's width: with 212 the title starts at 107 + 212
        // = 319. Its four characters put the line's start at 319 + 230 = 549, and lineEnd is
        // measured from the same left side.
        var page = new AuthoredRankedDraftPage
        {
            backButton = root.AddHeader("四将选将", lineEnd: 820, "〈  返回玩法", backWidth: 212),
            summary = root.AddText("SeatSummary", "", 26, new(1, 1, 1, 1, -500, -99, -40, -31), RuntimeUiFactory.Paper, Align.Right),
            solo = root.AddRect("SoloDraft", Place.Whole),
            team = root.AddRect("TeamDraft", Place.Whole),
        };
        BuildSoloDraft(page.solo, page);
        BuildTeamDraft(page.team, page);
        root.BindAs(page);
    }

    private static void BuildSoloDraft(Node root, AuthoredRankedDraftPage page)
    {
        // The panel reaches from -925 to 345 and the one beside it from 380 to 920, which leaves
        // 35 units between them. Widening one means moving the other.
        var own = DraftPanelAt(root, "LocalDraft", new(-290, -52), new(1270, 875), DraftPanel);
        Caption(own, "Prompt", "从本局随机出现的四位武将中选择一位", 36, Title);
        page.soloOffers = BuildLocalOffers(own, wide: false);

        var info = DraftPanelAt(root, "SoloInfo", new(650, -52), new(540, 875), DraftPanel);
        CroppedArt(info, "BattleScene", GameplayAssets.Load<Picture>("UI/Progression/PrologueBackdrop"), new(0.34f, 0.02f, 0.45f, 0.98f),
            new(0.018f, 0.17f), new(0.982f, 0.87f), Vector2.Zero, Vector2.Zero);
        page.soloTitle = Caption(info, "SoloTitle", "", 40, Title);
        page.soloNote = Caption(info, "SoloExplanation", "", 31, new(0.07f, 0.03f, 0.93f, 0.15f));
    }

    private static void BuildTeamDraft(Node root, AuthoredRankedDraftPage page)
    {
        page.teamMode = root.AddText("TeamModeMark", "", 76, new(0.5f, 1, 0.5f, 1, -140, -112, 140, -22), Gold, Align.Center, bold: true);

        var own = DraftPanelAt(root, "LocalDraft", new(-462, -50), new(865, 790), new(0.1f, 0.06f, 0.055f, 0.95f));
        Caption(own, "LocalTitle", "你的四将候选", 40, Title);
        Caption(own, "LocalPrompt", "从本局随机出现的四位武将中选择一位", 24, new(0.04f, 0.84f, 0.96f, 0.89f));
        page.teamOffers = BuildLocalOffers(own, wide: true);

        var ally = DraftPanelAt(root, "AllyDraft", new(462, -50), new(865, 790), new(0.045f, 0.068f, 0.083f, 0.95f));
        Caption(ally, "AllyTitle", "队友的四将候选", 40, Title);
        page.allyPrompt = Caption(ally, "AllyPrompt", "", 24, new(0.04f, 0.84f, 0.96f, 0.89f));
        // The ally's cards go straight into the page, without the AuthoredDraftOffers that holds
        // the player's own.
        page.allyCandidates = AddCandidates(ally, wide: true);
        page.allyChoice = ally.AddText("AllyChoice", "", 33, new(0.1f, 0.045f, 0.9f, 0.17f), Gold, Align.Center, bold: true);
    }

    /// <param name="wide">Two rows of wide cards; otherwise one row of tall ones.</param>
    private static AuthoredDraftOffers BuildLocalOffers(Node panel, bool wide)
    {
        // The button has no action yet; it is passed on as confirmButton.
        var confirm = RuntimeUiFactory.Button(panel, "ConfirmBattle", "确认出战", new(0.5f, 0.09f), Vector2.Zero, new(wide ? 440 : 470, 76), null, fontSize: 36);
        return panel.Add(new AuthoredDraftOffers
        {
            candidates = AddCandidates(panel, wide),
            confirmButton = confirm,
            selection = panel.AddText("Selected", "", wide ? 24 : 29, wide ? new(0.1f, 0.14f, 0.9f, 0.185f) : new(0.1f, 0.15f, 0.9f, 0.21f), Gold, Align.Center, bold: true),
            stock = DraftItemUi.AddStockLabel(panel, new(0.03f, 0.007f), new(0.97f, 0.041f)),
        });
    }

    /// <summary>
    /// Wide cards fill two rows by integer division: 0 and 1 stand at -195 and 195 on height 130, 2
    /// and 3 below them at -122. Tall ones stand at -456, -152, 152 and 456. The positions are
    /// reckoned for four cards, so another number of offers needs new ones.
    /// </summary>
    private static DraftCandidateView[] AddCandidates(Node panel, bool wide)
        => [.. Enumerable.Range(0, Offers).Select(i => GeneralCard(panel, i, wide,
            wide ? new(390 * (i % 2) - 195, 130 - 252 * (i / 2)) : new(304 * i - 456, 53)))];

    /// <summary>
    /// Positions count from the middle of the panel. The index names the card and is captured by
    /// both reroll callbacks, which ask GameSession about this very slot when they are called, not
    /// while the card is built.
    /// </summary>
    private static DraftCandidateView GeneralCard(Node panel, int index, bool wide, Vector2 position)
    {
        var card = panel.AddCard($"Offer{index}", Place.Around(new(0.5f), position, wide ? new(365, 238) : new(286, 530)), new(0.07f, 0.07f, 0.065f), CardEdge, 3);
        // An ally's cards cannot be chosen, but are there to be seen.
        var select = Clickable(card, null).Bright();
        // The share of the height kept free below the portrait for the name: about 57 of 238 units
        // on a wide card, about 101 of 530 on a tall one. Only the tall card has a place for the
        // skill as well; on the wide one that text gets the default place, which has no extent, so
        // the field is filled all the same.
        var plate = wide ? 0.24f : 0.19f;
        var (ground, portrait) = card.AddPortrait("Portrait", new(0, plate, 1, 1));
        var view = new DraftCandidateView
        {
            factionBackground = ground,
            portrait = portrait,
            faction = Tag(ground.Node, "Faction", "", new(0, 1, 0, 1, 12, -54, 56, -10)),
            factionLightText = SoftGold,
            factionDarkText = SoftGold,
            generalName = Caption(card, "Name", "", wide ? 37 : 45, wide ? new(0.06f, 0.02f, 0.94f, 0.22f) : new(0.06f, 0.065f, 0.94f, 0.18f)),
            skillName = card.AddText("Skill", "", 22, wide ? default : new(0.06f, 0.005f, 0.94f, 0.065f), Gold, Align.Center).OnOneLine(15),
            selectButton = select,
            rerollButton = DraftItemUi.AddSlotReroll(card, index, () => GameSession.RankedOfferWasRerolled(index), null, () => GameSession.CanRerollRankedOffer(index)),
            empty = card.AddText("EmptyLabel", "候选空位", 26, Place.Whole, RuntimeUiFactory.MutedPaper, Align.Center).Node,
            locked = Tag(card, "LockedMark", "已锁定", new(1, 1, 1, 1, -104, -54, -18, -10)).Node.Parent!,
            unowned = new("Unowned", card),
        };
        // Has to come before the highlight, which looks up the four edges by name as BorderTop,
        // BorderBottom, BorderLeft and BorderRight. A missing one would end in a null reference.
        // They start clear and get their chosen colour through selectedEdge.
        Border(card, Color.Clear, 4);
        view.highlight = card.Add(new GeneralSelectionHighlight
        {
            selectedEdge = ChosenEdge,
            authoredEdges = [.. new[] { "Top", "Bottom", "Left", "Right" }.Select(side => card.At($"Border{side}")!.Get<Image>()!)],
            authoredMarker = card.AddPanel("ChosenFrame", Place.Whole, Color.Clear, ChosenEdge, 4),
        });
        return card.Add(view);
    }

    /// <summary>
    /// The trim is added here, before the caller's captions, and is stretched to the panel's width
    /// whatever its proportions.
    /// </summary>
    private static Node DraftPanelAt(Node root, string name, Vector2 position, Vector2 size, Color tint)
    {
        var panel = root.AddPanel(name, Place.Around(new(0.5f), position, size), tint, Gold, 3, cut: 24);
        panel.AddArt("TitleTrim", "UI/PanelTitle", new(0.01f, 0.88f, 0.99f, 0.995f), stretched: true);
        return panel;
    }

    /// <summary>
    /// Returns the text, not the panel behind it. Whoever wants to switch the whole tag takes the
    /// text node's parent, as the locked mark does.
    /// </summary>
    private static Text Tag(Node parent, string name, string text, Place place)
        => parent.AddPanel($"{name}Tag", place, RuntimeUiFactory.Ink, CardEdge, 1.5f, cut: 8)
            .AddText(name, text, 24, Place.Whole, SoftGold, Align.Center, bold: true);

    private static Text Caption(Node parent, string name, string text, float size, Place place)
        => parent.AddText(name, text, size, place, RuntimeUiFactory.Paper, Align.Center, bold: true);
}
