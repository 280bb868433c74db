/*
 * Builds the lobby from top to bottom: a bar with the player's badge and tools, the logo beside
 * the large start button, four entry cards, and the version at the foot. Build lays the backdrop
 * first and then calls one method for each of these bands. Most clicks lead to another scene
 * through the action that Open returns, while mail opens as a window over the lobby. The profile's
 * values are read while the page is built and written straight into the texts.
 */
using static Pelwick.Gameplay.AuthoredScenePage;
using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

/// <summary>The lobby: the profile at a glance, and the way to everything.</summary>
public static class MainMenuLobby
{
    /// <summary>
    /// The general whose face stands on the card that has no picture path of its own.
    /// </summary>
    private const GeneralId Poster = GeneralId.Tarnovel;

    private static readonly Color FineBorder = new(0.86f, 0.66f, 0.37f, 0.72f);
    private static readonly Color ToolBorder = new(0.77f, 0.57f, 0.32f, 0.72f);
    private static readonly Color EntryGround = new(0.025f, 0.042f, 0.043f, 0.92f);
    private static readonly Color CaptionGround = new(0.025f, 0.039f, 0.04f, 0.97f);

    public static void Build(Node root)
    {
        root.AddArt("LobbyBackdrop", "UI/Progression/PrologueBackdrop", Place.Whole, stretched: true);
        root.AddRect("LobbyShade", Place.Whole, new(0.015f, 0.025f, 0.028f, 0.4f));
        root.AddPanel("LobbyFrame", new(0, 0, 1, 1, 17, 17, -17, -17), Color.Clear, new(0.74f, 0.53f, 0.27f, 0.56f), cut: 30);
        BuildTopBar(root, ProfileService.Data);
        BuildHero(root);
        BuildQuickEntries(root);
        BuildFooter(root);
    }

    private static void BuildTopBar(Node root, ProfileService.ProfileData profile)
    {
        // Offsets from the top edge give the bar a height of 129 - 27 = 102, the same as the
        // preferred height of the badge and the tools.
        var bar = root.AddRow("TopBar", new(0, 1, 1, 1, 65, -129, -65, -27), 16, stretched: false);
        BuildBadge(bar, profile);
        // Takes all the spare width, which pushes the tools to the right edge.
        bar.AddRect("Spacer").Add<LayoutElement>().FlexibleWidth = 1;

        var tools = bar.AddRow("Tools", default, 14, stretched: true);
        // Four tools with three gaps of 14 share 642 units: (642 - 42) / 4 = 150 each. Another
        // tool would make them all narrower unless this width grows too.
        tools.Add(new LayoutElement { MinWidth = 642, PreferredWidth = 642, FlexibleWidth = 0, PreferredHeight = 102 });
        Tool(tools, "ReturnToEntry", "返", "返回主界面", GameSession.ReturnToEntry);
        Tool(tools, "Skins", "裳", "皮肤", Open(GameSession.SkinsScene));
        Tool(tools, "Settings", "设", "设置", Open(GameSession.SettingsScene));
        // The badge hangs on the node that Tool returns. The click needs the root, because the
        // mailbox is laid over the whole page.
        UnreadMailBadge.Attach(Tool(tools, "Mail", "邮", "邮件", () => MenuOverlayUi.ShowMail(root)));
    }

    /// <summary>
    /// The whole badge is one button that opens the personal profile. Its contents are placed by
    /// fixed distances from the left edge, up to 536 of the 548 units, so a wider part pushes into
    /// the next.
    /// </summary>
    private static void BuildBadge(Node bar, ProfileService.ProfileData profile)
    {
        var badge = bar.AddPanel("PlayerBadge", default, Glass, FineBorder);
        badge.Add(new LayoutElement { PreferredWidth = 548, PreferredHeight = 102 });
        Clickable(badge, Open(GameSession.PersonalProfileScene));

        var window = badge.AddRect("AvatarClip", new(0, 0, 0, 1, 11, 10, 91, -10), new(0.13f, 0.18f, 0.16f));
        // Cuts the portrait to the bevelled shape; the edge drawn after it uses the same cut of
        // 10, and the two have to match.
        window.Add(new Mask { Cut = 10 });
        BattlePortraits.BindGeneral(window.AddFrame("Portrait", Place.Whole), ProfileService.AvatarOf(profile.avatarId));
        window.AddPanel("Edge", Place.Whole, Color.Clear, FineBorder, 1.5f, cut: 10);

        // A missing nickname becomes an empty text. Rich text is off, so markup within a name is
        // shown as typed and cannot change the look of the badge.
        badge.AddText("Nickname", profile.nickname ?? "", 30, new(0, 0.49f, 0, 0.91f, 108, 0, 360, 0), bold: true).OnOneLine(18).Rich = false;
        badge.AddText("AccountLevel", $"Lv. {profile.accountLevel}", 20, new(0, 0.25f, 0, 0.51f, 108, 0, 335, 0), SecondaryText);
        var track = badge.AddRect("ExperienceTrack", new(0, 0, 0, 0, 108, 15, 340, 21), new(0.27f, 0.32f, 0.31f));
        // The fill's right anchor is the share of the level reached: on the track of 340 - 108 =
        // 232 units, 0.5 fills 116. The cap at 1 keeps the fill from running past the track.
        track.AddRect("ExperienceFill", new(0, 0, Math.Min(1, ProfileService.AccountLevelShare), 1), SoftGold);
        badge.AddRect("RankDivider", new(0, 0.18f, 0, 0.82f, 373, 0, 375, 0), FineBorder);
        badge.AddText("RankHint", "1v1 段位", 18, new(0, 0.55f, 0, 0.79f, 385, 0, 536, 0), SecondaryText, Align.Center);
        badge.AddText("Rank", ProfileService.GetRankTitle(GameMode.Duel), 28, new(0, 0.16f, 0, 0.57f, 385, 0, 536, 0), SoftGold, Align.Center, bold: true);
    }

    /// <summary>
    /// Returns the node and not the button, so that the caller can attach something to it.
    /// </summary>
    private static Node Tool(Node parent, string name, string mark, string title, Action action)
    {
        var tool = parent.AddPanel(name, default, Glass, ToolBorder, 1.5f);
        tool.AddText("Mark", mark, 33, new(0, 0.38f, 1, 1), SoftGold, Align.Center, bold: true);
        tool.AddText("Title", title, 21, new(0, 0, 1, 0.43f), align: Align.Center, bold: true);
        Clickable(tool, action);
        return tool;
    }

    private static void BuildHero(Node root)
    {
        // The row divides its width between the brand and the start button, in the order they are
        // added.
        var hero = root.AddRow("Hero", new(0, 0.43f, 1, 0.85f, 73, 0, -73, 0), 40, stretched: true);
        var brand = hero.AddRect("Brand");
        brand.AddArt("TitleLogo", "Branding/TitleLogo", new(0, 0.12f, 1, 1));
        brand.AddText("Tagline", "排位与招募  ·  离线畅玩", 27, new(0.08f, 0.04f, 0.92f, 0.18f), align: Align.Center, bold: true);

        var action = hero.AddRect("PrimaryAction");
        action.AddArt("Medallion", "UI/BronzeMedallion", new(0.22f, 0.04f, 0.78f, 0.96f), new(1, 0.8f, 0.48f, 0.07f));
        action.AddText("ActionEyebrow", "逐鹿中原  ·  即刻出征", 28, new(0.04f, 0.76f, 0.96f, 0.89f), align: Align.Center);
        // Centred by its anchors, with offsets that make it 668 by 166.
        var start = action.AddGoldButton("Start", new(0.5f, 0.5f, 0.5f, 0.5f, -334, -83, 334, 83), "选择模式", 61, new(0, 0, 1, 1, 60, 10, -60, -9), Open(GameSession.ModeSelectScene));
        UiButtonMotion.EnableLobbyHoverScale(start);
        action.AddText("ActionHint", "选择玩法，开启新一局对战", 24, new(0.12f, 0.12f, 0.88f, 0.23f), SecondaryText, Align.Center);
    }

    private static void BuildQuickEntries(Node root)
    {
        // The offsets give a height of 454 - 172 = 282, which the cards repeat as their preferred
        // height. At their least width the four cards need 4 × 365 + 3 × 17 = 1511 units.
        var entries = root.AddRow("QuickEntries", new(0, 0, 1, 0, 65, 172, -65, 454), 17, stretched: true);
        Entry(entries, "Generals", "武将", "收集武将 · 组建阵容", null, new(0.2f, 0.54f, 0.42f), Open(GameSession.GeneralsScene));
        Entry(entries, "Inventory", "背包", "管理道具 · 查看资源", "UI/Progression/Shard", new(0.48f, 0.73f, 0.63f), Open(GameSession.InventoryScene));
        Entry(entries, "Shop", "商店", "购买道具 · 获取资源", "UI/Progression/Coin", new(0.86f, 0.62f, 0.31f), Open(GameSession.ShopScene));
        Entry(entries, "Recruitment", "招募", "招募武将 · 扩充阵容", "UI/Progression/RecruitTicket", new(0.78f, 0.31f, 0.24f), Open(GameSession.RecruitmentScene));
    }

    /// <param name="artPath">None for a general.</param>
    private static void Entry(Node parent, string name, string title, string subtitle, string? artPath, Color accent, Action action)
    {
        var card = parent.AddCard(name, default, EntryGround, FineBorder, cut: 18);
        card.Add(new LayoutElement { MinWidth = 365, FlexibleWidth = 1, PreferredHeight = 282 });
        UiButtonMotion.EnableLobbyHoverScale(Clickable(card, action));

        var window = card.AddRect("ArtWindow", new(0, 0.33f, 1, 1, 3, 3, -3, -3));
        // Needed because the medallion reaches from -0.16 to 1.18 of the window's height and would
        // otherwise spill over the card.
        window.Add<Mask>();
        if (artPath is null)
        {
            // The face, in the proportions of the window.
            CroppedArt(window, "Art", BattlePortraits.GetDefaultForGeneral(Poster), new(0.05f, 0.62f, 0.9f, 0.29f), Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero);
        }
        else
        {
            window.AddArt("ArtMedallion", "UI/BronzeMedallion", new(0.23f, -0.16f, 0.77f, 1.18f), new(1, 0.79f, 0.49f, 0.19f));
            window.AddArt("Art", artPath, new(0.13f, 0.03f, 0.87f, 0.97f));
        }

        // Reaches to 0.34 while the window starts at 0.33, so the slight overlap leaves no gap
        // between them.
        card.AddRect("CaptionBand", new(0, 0, 1, 0.34f), CaptionGround);
        card.AddRect("Accent", new(0, 0, 0, 1, 0, 0, 7, 0), accent);
        card.AddText("Title", title, 35, new(0, 0, 1, 0.34f, 27, 38, -50, -4), bold: true);
        card.AddText("Subtitle", subtitle, 20, new(0, 0, 1, 0.34f, 27, 8, -45, -51), SecondaryText);
        card.AddText("Arrow", "›", 44, new(1, 0, 1, 0.34f, -58, 7, -15, -7), SoftGold, Align.Center);
        // Draws the border again on top, since the window and the caption band cover parts of the
        // card's own.
        card.AddPanel("Edge", Place.Whole, Color.Clear, FineBorder, cut: 18);
    }

    /// <summary>
    /// Anchored to the lower right corner and sized by offsets alone, 390 by 55.
    /// </summary>
    private static void BuildFooter(Node root)
        => root.AddText("Version", AuthoredLobbyPage.Version, 20, new(1, 0, 1, 0, -456, 58, -66, 113), SecondaryText, Align.Right);

    // Nothing here calls what follows: at the foot of the page there are no buttons.
    public static Button FooterAction(Node parent, string name, string label, Action action)
        => RuntimeUiFactory.Button(parent, name, label, Vector2.Zero, Vector2.Zero, new(190, 55), action, fontSize: 23);
}
