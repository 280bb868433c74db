/*
 * Builds the page on which a general is picked for a seat of a friend room, either by the player
 * or for a computer player. Both entry points run BuildPage, which lays out the stage bar,
 * browser, detail panel and footer and gathers their nodes in one FreeGeneralPickerView. They
 * differ in whether OfferOwn or OfferAll then receives that view. The builders leave many texts
 * empty and give their buttons no click action; they hand over nodes for the view to work with.
 */
using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

public static partial class FriendRoomDraftPage
{
    private static readonly Color Line = new(0.78f, 0.58f, 0.31f, 0.68f);
    private static readonly Color Ground = new(0.025f, 0.039f, 0.04f, 0.94f);
    private static readonly Color CardGround = new(0.055f, 0.073f, 0.071f);

    /// <summary>For the player's own seat.</summary>
    public static void Build(Node root) => OfferOwn(BuildPage(root));

    /// <summary>For the seat of a computer player.</summary>
    public static void BuildBotPicker(Node root, FriendRoomState.Seat seat, Action<GeneralId> confirm, Action close, Action random)
        => OfferAll(BuildPage(root), seat, confirm, close, random);

    /// <summary>
    /// Children are added from back to front: backdrop, shade, frame, panels, and the voice overlay
    /// at the end. Moving an earlier one down would lay it over the others.
    /// </summary>
    private static FreeGeneralPickerView BuildPage(Node root)
    {
        root.AddArt("FreeDraftBackdrop", "UI/Progression/PrologueBackdrop", Place.Whole, new(0.64f, 0.65f, 0.6f), stretched: true);
        root.AddRect("FreeDraftShade", Place.Whole, new(0.01f, 0.022f, 0.025f, 0.68f));
        root.AddPanel("OuterFrame", new(0, 0, 1, 1, 18, 18, -18, -18), Color.Clear, Line, cut: 30);

        // The panels are placed in shares of the page with gaps between them: footer up to 0.109,
        // browser and details from 0.135 to 0.781, stage bar from 0.802. Growing one means moving
        // its neighbours.
        var stage = Framed(root, "SelectionStage", new(0.029f, 0.802f, 0.971f, 0.865f));
        stage.AddRect("BadgeRule", new(0.15f, 0.2f, 0.15f, 0.8f, 0, 0, 2, 0), Line);
        var footer = Framed(root, "FreeDraftModeFooter", new(0.029f, 0.035f, 0.971f, 0.109f));
        // Both detail views fill this one panel and overlap, so they are meant to be shown one at
        // a time.
        var details = Framed(root, "FreeDraftDetails", new(0.666f, 0.135f, 0.971f, 0.781f));
        // The initializer runs in the order written, and that matters here: AddHeader returns just
        // the back button, so the title it made is looked up afterwards by the node name
        // PageTitle.
        var picker = new FreeGeneralPickerView
        {
            backButton = root.AddHeader("好友房选将", lineEnd: 900, "〈 返回房间", backWidth: 212),
            title = root.At("PageTitle")!.Get<Text>()!,
            metadata = root.AddText("ModeAndIdentity", "", 25, new(0.46f, 1, 0.971f, 1, 0, -110, 0, -30), SoftGold, Align.Right).OnOneLine(19),
            stageBackground = stage.Get<Plate>(),
            stageBadge = stage.AddText("StageBadge", "", 26, new(0, 0, 0.15f, 1), SoftGold, Align.Center, bold: true),
            stage = stage.AddText("StageText", "", 24, new(0.17f, 0, 0.98f, 1)),
            footer = footer.AddText("ModeRules", "", 23, new(0.025f, 0, 0.8f, 1), SecondaryText),
            randomButton = RuntimeUiFactory.Button(footer, "RestoreRandom", "恢复随机", new(0.915f, 0.5f), Vector2.Zero, new(224, 52), null, fontSize: 23),
            withLordView = BuildDetails(details, withLord: true),
            withoutLordView = BuildDetails(details, withLord: false),
        };
        // Fills the browser fields of the picker, so it comes before the picker is added to the
        // root.
        BuildBrowser(Framed(root, "FreeGeneralBrowser", new(0.029f, 0.135f, 0.651f, 0.781f)), picker);
        // Made hidden and kept; a later Show on the same root finds this overlay by name instead
        // of building a second one.
        picker.voices = GeneralVoicePreviewUI.Add(root);
        return root.Add(picker);
    }

    private static void BuildBrowser(Node browser, FreeGeneralPickerView picker)
    {
        picker.browserTitle = browser.AddText("BrowserTitle", "", 31, new(0.025f, 0.907f, 0.46f, 0.987f), bold: true);
        picker.count = browser.AddText("OwnedCount", "", 21, new(0.47f, 0.907f, 0.973f, 0.987f), SecondaryText, Align.Right);
        picker.filterContent = browser.AddRow("FactionTabs", new(0.025f, 0.824f, 0.975f, 0.9f), 6, stretched: true);
        // One pattern tab is made here, not one for each faction, so the row knows nothing of
        // which factions exist.
        picker.filterTemplate = picker.filterContent.AddTemplate(AddFilter);

        picker.scroll = RuntimeUiFactory.VerticalScrollArea(browser, "OwnedGeneralScroll", new(0.014f, 0.02f), new(0.986f, 0.806f), out var list);
        picker.scroll.Sensitivity = 65;
        // Four cards, three gaps and the side padding need 4 × 262 + 3 × 18 + 2 × 16 = 1134 units
        // of width. A change to one of these numbers has to keep the sum within the scroll area.
        list.Add(new Grid { CellSize = new(262, 228), Spacing = new(18, 20), Padding = new(16, 18, 16, 20), Columns = 4 });
        // Lets the list grow with its cards; with a fixed height there would be nothing to scroll.
        list.Add<SizeFitter>();
        picker.content = list;
        picker.template = list.AddTemplate(BuildCard);
        picker.empty = browser.AddText("EmptyOwnedGenerals", "还没有可用武将\n请先通过招募或兑换获得武将。", 25, new(0, 0, 1, 1, 24, 100, -24, -180), SecondaryText, Align.Center).Node;
    }

    private static AuthoredChoiceButton AddFilter(Node tabs)
    {
        var tab = tabs.AddTab("Faction", "", 22);
        // The format is the bare caption, so a selected tab keeps its text and stands out by its
        // sprite alone.
        return tab.Node.Add(new AuthoredChoiceButton
        {
            button = tab,
            caption = tab.Node.Find<Text>()!,
            selectedCaptionFormat = "{0}",
            normalSprite = GameplayAssets.Load<Picture>("Pieces/option"),
            selectedSprite = GameplayAssets.Load<Picture>("Pieces/option-chosen"),
        });
    }

    private static CatalogProductView BuildCard(Node list)
    {
        // No place is given, because the Grid of the list sets the position and the size of 262 by
        // 228.
        var card = list.AddCard("OwnedGeneral", default, CardGround, Line, 1.5f);
        card.Add<UiSelectionMotion>();
        // The null leaves the click without an action at this point; the button reaches the view
        // through AddProduct.
        var choose = Clickable(card, null);
        var (ground, portrait) = card.AddPortrait("Portrait", new(0.01f, 0.28f, 0.99f, 0.985f));
        // Lies on the upper left corner of the portrait and therefore has to be added after it.
        var tag = card.AddPanel("FactionTag", new(0.035f, 0.78f, 0.18f, 0.955f), new(0.02f, 0.04f, 0.037f, 0.95f), Line, 1, cut: 8);
        var product = card.AddProduct(portrait, choose,
            card.AddText("Name", "", 27, new(0.055f, 0.11f, 0.95f, 0.28f), bold: true).OnOneLine(18),
            tag.AddText("Faction", "", 22, Place.Whole, align: Align.Center, bold: true),
            card.AddText("Skills", "", 17, new(0.055f, 0.02f, 0.95f, 0.125f), SecondaryText));
        product.factionGround = ground;
        product.tintFactionDescription = true;
        // The clear fill leaves just the border visible, and being last it is drawn over portrait
        // and texts.
        product.SelectedFrame = card.AddPanel("SelectedGoldFrame", Place.Whole, Color.Clear, SoftGold, 4);
        return product;
    }

    /// <param name="withLord">The lord has chosen before the player, and is shown above his choice.</param>
    private static FreeGeneralPickerView.DetailView BuildDetails(Node panel, bool withLord)
    {
        var root = panel.AddRect(withLord ? "WithLord" : "WithoutLord", Place.Whole);
        // Heights as shares of the panel: lower edge of the title, lower edge of the portrait
        // block, upper edge of the skill text. The lord's panel takes 0.725 to 0.975, so
        // everything else moves down: the title lies at 0.625 to 0.705 instead of 0.9 to 0.98.
        var (title, hero, skills) = withLord ? (0.625f, 0.36f, 0.297f) : (0.9f, 0.47f, 0.404f);
        var (ground, portrait) = root.AddPortrait("SelectedPortrait", new(0.046f, hero + 0.01f, 0.435f, title - 0.01f));
        // Divides the space beside the portrait. With a lord it is (0.36 + 0.625) / 2 = 0.4925,
        // which puts the meta line at 0.4625 to 0.5225, the name above it and the skill names
        // below.
        var middle = (hero + title) / 2;
        var scroll = RuntimeUiFactory.VerticalScrollArea(root, "SelectedSkillScroll", new(0.037f, 0.151f), new(0.965f, skills), out var content);
        scroll.Sensitivity = 45;
        // The column takes its text's height and the fitter passes it on to the content, so long
        // descriptions scroll instead of being cut off.
        content.Add(new Column { Padding = new(8, 4, 8, 16), ControlsWidth = true, ControlsHeight = true, ExpandsWidth = true });
        content.Add<SizeFitter>();
        root.AddText("SkillHeader", "武将技能", 23, new(0.05f, skills, 0.5f, hero), SoftGold, bold: true);
        root.AddText("SkillScrollHint", "滚轮查看", 16, new(0.52f, skills, 0.74f, hero), SecondaryText, Align.Center);
        root.AddRect("ConfirmRule", new(0.035f, 0.135f, 0.965f, 0.135f, 0, 0, 0, 1.5f), Line);

        // The caption starts empty, and its text node is looked up below so that the view can
        // write it.
        var confirm = RuntimeUiFactory.Button(root, "ConfirmFreeGeneral", "", new(0.5f, 0.07f), Vector2.Zero, new(460, 68), null, fontSize: 29);
        var view = new FreeGeneralPickerView.DetailView
        {
            Root = root,
            SelectedTitle = root.AddText("SelectedTitle", "", 28, new(0.045f, title, 0.95f, title + 0.08f), bold: true),
            PortraitGround = ground,
            Portrait = portrait,
            Name = root.AddText("SelectedName", "请选择武将", 42, new(0.47f, middle + 0.03f, 0.95f, title - 0.01f), bold: true).OnOneLine(22),
            Meta = root.AddText("GeneralMeta", "", 21, new(0.47f, middle - 0.03f, 0.95f, middle + 0.03f), SecondaryText),
            SkillNames = root.AddText("SkillNames", "", 21, new(0.47f, hero + 0.01f, 0.95f, middle - 0.03f), SoftGold, Align.TopLeft),
            SkillScroll = scroll,
            SkillBody = content.AddText("SkillDescription", "", 21, Place.Whole, align: Align.TopLeft),
            Confirm = confirm,
            ConfirmCaption = confirm.Node.Find<Text>()!,
            Voices = RuntimeUiFactory.Button(root, "VoicePreview", "台词", new(0.86f, (skills + hero) / 2), Vector2.Zero, new(100, 40), null, fontSize: 20),
        };
        // Without a lord the Lord fields of the view stay unset, so code that fills them has to
        // know which variant it holds.
        if (withLord)
            BuildLord(Framed(root, "LordCommittedGeneral", new(0.032f, 0.725f, 0.968f, 0.975f)), view);
        return root.Add(view);
    }

    private static void BuildLord(Node panel, FreeGeneralPickerView.DetailView view)
    {
        // Framed has already given the panel the common ground; this replaces it with a dark red
        // that sets the lord's choice apart.
        panel.Get<Plate>()!.Color = new(0.19f, 0.07f, 0.048f, 0.94f);
        (view.LordGround, view.LordPortrait) = panel.AddPortrait("LordPortrait", new(0.025f, 0.055f, 0.37f, 0.945f));
        panel.AddText("LordLabel", "主公已选武将", 25, new(0.41f, 0.7f, 0.97f, 0.94f), SoftGold, bold: true);
        view.LordName = panel.AddText("LordName", "", 38, new(0.41f, 0.42f, 0.97f, 0.7f), bold: true).OnOneLine(22);
        view.LordSkills = panel.AddText("LordSkills", "", 20, new(0.41f, 0.05f, 0.97f, 0.42f), SecondaryText);
    }

    private static Node Framed(Node parent, string name, Place place) => parent.AddPanel(name, place, Ground, Line);
}
