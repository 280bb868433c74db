/*
 * Builds the page for choosing a game mode, with three ranked cards in an upper row and two wider
 * ones, friend room and identity game, below. RankedCard supplies what the ranked cards share and
 * passes on to ModeCard, which draws the card and returns its ModeCardView. Build gathers the five
 * views with the back button in an AuthoredModeSelectPage and binds that to the root.
 */
using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

/// <summary>The choice of a game mode.</summary>
public static class ModeSelectPage
{
    /// <summary>
    /// Height of the strip cut from a general's picture, as a share of that picture. RankedCard
    /// starts it at 0.57, so 0.57 to 0.84 is shown; start and height together must not pass 1.
    /// </summary>
    private const float PortraitHeight = 0.27f;
    /// <summary>
    /// The same for the wide backdrops: from 0.27 it reaches 0.8.
    /// </summary>
    private const float LandscapeHeight = 0.53f;

    private static readonly Color CardFill = new(0.035f, 0.052f, 0.052f, 0.96f);
    private static readonly Color CardEdge = new(0.82f, 0.63f, 0.36f, 0.82f);

    public static void Build(Node root)
    {
        root.AddArt("ModeBackdrop", "UI/Progression/PrologueBackdrop", Place.Whole, stretched: true);
        root.AddRect("ModeShade", Place.Whole, new(0.012f, 0.02f, 0.022f, 0.54f));
        root.AddRect("HeaderShade", new(0, 1, 1, 1, 0, -136, 0, 0), new(0.016f, 0.027f, 0.029f, 0.78f));
        root.AddText("Hint", "排位随机选将  ·  好友房自由选将", 23, new(1, 1, 1, 1, -770, -106, -65, -40), SecondaryText, Align.Right);

        var ranked = root.AddRow("RankedModes", new(0, 0, 1, 0, 64, 540, -64, 908), 18, stretched: true);
        // Ends at 518, which leaves 22 units below the ranked row at 540. The larger side margins
        // of 247 keep two cards from becoming too wide.
        var casual = root.AddRow("CasualModes", new(0, 0, 1, 0, 247, 154, -247, 518), 22, stretched: true);
        root.BindAs(new AuthoredModeSelectPage
        {
            backButton = root.AddHeader("选择模式", lineEnd: 1140),
            modes =
            [
                RankedCard(ranked, GameMode.Duel, "1v1 排位", "单人对决 · 击败对手", "Tarnovel", new(0.23f, 0.58f, 0.42f)),
                RankedCard(ranked, GameMode.Team2v2, "2v2 排位", "双人协作 · 击败敌队", "Brisdane", new(0.68f, 0.33f, 0.25f)),
                RankedCard(ranked, GameMode.Landlord, "斗地主排位", "随机身份 · 地主对阵两位农民", "Drummet", new(0.72f, 0.46f, 0.24f)),
                ModeCard(casual, GameMode.FriendRoom, "好友房", "自由选将 · 配置人机座位与规则", "1v1 / 2v2 / 斗地主等玩法",
                    "UI/Progression/ShopBackdrop", new(0, 0.27f, 1, LandscapeHeight), new(0.2f, 0.5f, 0.39f), "创建房间"),
                ModeCard(casual, GameMode.JunZheng, "军争", "八人身份局 · 主忠反内各行其策", "独立选将 · 结算时揭晓身份",
                    "UI/Progression/PrologueBackdrop", new(0, 0.28f, 1, LandscapeHeight), new(0.67f, 0.3f, 0.24f), "进入选将"),
            ],
        });
    }

    /// <summary>
    /// The general's name is the last part of the picture's path, so it has to match an asset. The
    /// status line stays empty for ranked modes.
    /// </summary>
    private static ModeCardView RankedCard(Node row, GameMode mode, string title, string rules, string general, Color accent)
        => ModeCard(row, mode, title, rules, "", $"Generals/BattleArt/{general}", new(0, 0.57f, 1, PortraitHeight), accent, "进入选将");

    /// <param name="crop">The part of the picture that is shown, from 0 to 1 and from the lower left.</param>
    private static ModeCardView ModeCard(Node row, GameMode mode, string title, string rules, string status, string artPath, Rect crop, Color accent, string caption)
    {
        // The node is named after the enum member, so renaming a mode also renames its card.
        var card = row.AddCard($"{mode}", default, CardFill, CardEdge, cut: 18);
        // The picture fills the card from 0.41 upwards. The title band covers its lowest part, up
        // to 0.61, so what matters in the crop should lie above that.
        CroppedArt(card, "Art", GameplayAssets.Load<Picture>(artPath), crop, new(0, 0.41f), Vector2.One, Vector2.Zero, Vector2.Zero);
        card.AddRect("ArtShade", new(0, 0.41f, 1, 1), new(0.02f, 0.025f, 0.025f, 0.22f));
        card.AddRect("TitleBand", new(0, 0.41f, 1, 0.61f), new(0.018f, 0.03f, 0.031f, 0.88f));
        card.AddRect("Accent", new(0, 0, 0, 1, 0, 0, 7, 0), accent);
        card.AddText("ModeName", title, 38, new(0.05f, 0.42f, 0.95f, 0.6f), bold: true);
        card.AddText("Rules", rules, 21, new(0.05f, 0.2f, 0.95f, 0.3f), SecondaryText);
        // Both the whole card and the gold button are handed over, neither with an action; the
        // view carries its mode, so a click can be tied to it without relying on the card's
        // position.
        var view = new ModeCardView
        {
            mode = mode,
            status = card.AddText("Status", status, 23, new(0.05f, 0.3f, 0.95f, 0.4f), SoftGold, bold: true),
            cardButton = Clickable(card, null),
            selectButton = card.AddGoldButton("Select", Place.Around(new(0.5f, 0.105f), Vector2.Zero, new(290, 68)), caption, 28, new(0, 0, 1, 1, 16, 3, -16, -3)),
        };
        // Added after the picture and bands, which would otherwise cover the card's border.
        card.AddPanel("Edge", Place.Whole, Color.Clear, CardEdge, cut: 18);
        return card.Add(view);
    }
}
