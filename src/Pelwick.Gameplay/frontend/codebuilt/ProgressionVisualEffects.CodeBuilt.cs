/*
 * Builds the layers that are played over a page: titles, the reveal of recruited generals and the
 * reward of the story's heroes. Create lays down a fresh layer with a seal, rays and embers, all
 * still transparent, and adds the AuthoredProgressionAtmosphere that holds them. The callers find
 * that component and the layer's Image again, add their own pieces, put everything into one stage
 * object and start it with Play. The references have to be complete by then, so building comes
 * first. For titles and recruitment the layer's Destroy is part of the callback given to Play.
 */
namespace Pelwick.Gameplay;

public static partial class ProgressionVisualEffects
{
    private const int Rays = 18;
    private const int Embers = 36;

    private static readonly Vector2 Middle = new(0.5f);
    private static readonly Color Amber = new(1, 0.75f, 0.35f);
    private static readonly Color Paper = new(1, 0.94f, 0.8f);

    /// <summary>Names a scene of the story.</summary>
    public static void PlaySceneIntro(Node root, string title) => PlayTitle(root, "StorySceneIntro", title, 1.18f);

    /// <summary>Leads from the story into its battle; the screen stays dark until that begins.</summary>
    public static void PlayBattleTransition(Node root, Action beginBattle) => PlayTitle(root, "StoryBattleTransition", "五虎出征", 0.7f, beginBattle, holdDark: true);

    /// <summary>Reveals a general who has been recruited.</summary>
    public static void PlayRecruitment(Node root, ProfileService.RecruitResult drawn, Action? complete)
        => PlayRecruitment(root, "RecruitmentCinematic", [drawn], complete);

    /// <summary>Reveals ten of them one after the other.</summary>
    public static void PlayRecruitmentTen(Node root, List<ProfileService.RecruitResult> drawn, Action? complete)
        => PlayRecruitment(root, "TenRecruitmentCinematic", drawn, complete);

    /// <summary>The five heroes of the story join the player.</summary>
    public static void PlayStoryRewards(Node root)
    {
        var layer = Create(root, "FiveTigerRewardCinematic");
        // Five heroes stand symmetrically round the middle, at -544, -272, 0, 272 and 544.
        // Portraits 245 wide leave 27 units between them. Another number of heroes needs another
        // start than -544, which is twice the step.
        var places = GeneralCatalog.StoryHeroes.Select((hero, i) => (Name: $"{hero}", Across: 272 * i - 544)).ToList();
        var strip = RewardIconStrip.Add(layer, "StoryRewardIcons", new(0.2f, 0.055f, 0.8f, 0.225f));
        layer.Add(new AuthoredStoryRewards
        {
            backdrop = layer.Get<Image>()!,
            atmosphere = layer.Find<AuthoredProgressionAtmosphere>()!,
            portraits = [.. places.Select(place => layer.AddFrame($"RewardPortrait{place.Name}", At(place.Across, -5, 245, 430)))],
            names = [.. places.Select(place => Caption(layer, $"RewardName{place.Name}", "", At(place.Across, -260, 235, 56), 35, Amber))],
            title = Caption(layer, "FiveTigerTitle", "五虎归队", At(0, 335, 1000, 110), 72, Paper),
            rewards = strip,
            rewardGroup = strip.Node.Add<CanvasGroup>(),
        }).Play();
    }

    /// <summary>
    /// The name is also the key by which Create replaces an older layer, so one general and ten
    /// have different names and do not remove each other.
    /// </summary>
    private static void PlayRecruitment(Node root, string name, List<ProfileService.RecruitResult> drawn, Action? complete)
    {
        var layer = Create(root, name);
        var stage = new AuthoredRecruitmentStage
        {
            backdrop = layer.Get<Image>()!,
            atmosphere = layer.Find<AuthoredProgressionAtmosphere>()!,
            single = layer.AddRect("Single", Place.Whole),
            ten = layer.AddRect("Ten", Place.Whole),
        };
        // Both layouts are built whatever the length of the list. Each method fills in the stage's
        // remaining fields, so both must run before Play.
        BuildSingle(stage.single, stage);
        BuildTen(stage.ten, stage);
        // Delegates run in the order in which they are added: the layer's Destroy is called first,
        // then the caller's action. Without an action the sum is just Destroy.
        layer.Add(stage).Play(drawn, layer.Destroy + complete);
    }

    /// <summary>
    /// The callback is put together the other way round than for recruitment: complete runs first
    /// and Destroy after it, so the layer is still there while a battle is being started. If
    /// complete throws, Destroy is not reached.
    /// </summary>
    private static void PlayTitle(Node root, string name, string heading, float duration, Action? complete = null, bool holdDark = false)
    {
        var layer = Create(root, name);
        // The text stays empty here, since the heading is handed over with Play.
        var title = Caption(layer, "Title", "", At(0, 0, 1160, 180), 90, Paper);
        layer.Add(new AuthoredTitleSequence
        {
            backdrop = layer.Get<Image>()!,
            atmosphere = layer.Find<AuthoredProgressionAtmosphere>()!,
            title = title,
            titleFrame = title.Node,
            slash = layer.AddRect("BladeSweep", At(0, -118, 1250, 5)).Get<Image>()!,
        }).Play(heading, duration, complete + layer.Destroy, holdDark);
    }

    /// <summary>A layer over the page with a turning seal, rays and embers.</summary>
    private static Node Create(Node root, string name)
    {
        // A layer of the same name that is still there goes first, so a repeated call replaces it
        // instead of piling up a second one. Its callback is not called from here.
        root.At(name)?.Destroy();
        var layer = RuntimeUiFactory.PanelRect(root, name, Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero, Color.Clear);
        var seal = layer.AddArt("TurningBronzeSeal", "UI/BronzeMedallion", At(0, 0, 640, 640), Color.Clear);
        var (rays, embers) = (new Node("Rays", layer), new Node("Embers", layer));
        for (var i = 0; i < Rays; i++)
        {
            // Every third ray is wide: 18 rays make 6 of 28 units and 12 of 14. The pivot in the
            // middle of the lower edge lets a ray turn about its foot.
            var ray = new Node("LightRay", rays) { Pivot = new(0.5f, 0), SizeDelta = new(i % 3 == 0 ? 28 : 14, 460) };
            ray.Add(new LightRay { Color = Color.Clear, CatchesPointer = false });
        }
        for (var i = 0; i < Embers; i++)
        {
            // One ember in four is larger, 9 of the 36. The angle of 45 degrees stands the square
            // on its corner.
            var ember = new Node("Ember", embers) { SizeDelta = new(i % 4 == 0 ? 11 : 6), Angle = 45 };
            ember.Add(new Image { Color = Color.Clear, CatchesPointer = false });
        }
        // The pieces above are created clear; their real colours are given only to this component.
        layer.Add(new AuthoredProgressionAtmosphere
        {
            halo = seal,
            haloColor = new(1, 0.68f, 0.26f),
            rayContainer = rays,
            rayColor = new(1, 0.76f, 0.35f),
            sparkContainer = embers,
            sparkColor = new(1, 0.78f, 0.39f),
        });
        return layer;
    }

    private static void BuildSingle(Node root, AuthoredRecruitmentStage stage)
    {
        stage.ticket = root.AddArt("SummoningTicket", "UI/Progression/RecruitTicket", At(0, 35, 350, 455));
        // The portrait fills a frame of its own, so whatever moves the frame takes the picture
        // along.
        stage.portraitFrame = root.AddRect("ObtainedGeneralFrame", At(0, 48, 210, 280));
        stage.portrait = stage.portraitFrame.AddFrame("ObtainedGeneral", Place.Whole);
        // Stretched, since the flare has to cover the whole 1560 by 850 whatever its own
        // proportions are.
        stage.flare = root.AddArt("RevealFlash", "Pieces/glow-flare", At(0, 0, 1560, 850), Color.Clear, stretched: true);
        stage.singleHeading = Caption(root, "Heading", "", At(0, 333, 900, 96), 55, Paper);
        stage.singleName = Caption(root, "GeneralName", "", At(0, -296, 1050, 110), 58, Paper);
    }

    private static void BuildTen(Node root, AuthoredRecruitmentStage stage)
    {
        Caption(root, "TenRecruitTitle", "将星齐聚 · 十连招募", At(0, 449, 1200, 82), 49, Paper);
        root.AddArt("TenRecruitCostIcon", "UI/Progression/RecruitTicket", At(675, 449, 42, 42));
        // A fixed text, not counted from the generals drawn.
        Caption(root, "TenRecruitCost", "−10", At(720, 449, 90, 40), 27, Amber);
        stage.cards = root.AddRect("Cards", At(0, 2.5f, 1440, 765));
        // The numbers fit ten cards exactly: 5 × 260 + 4 × 35 = 1440 across and 2 × 370 + 25 = 765
        // up. Change the size of the node above together with these.
        stage.cards.Add(new Grid { CellSize = new(260, 370), Spacing = new(35, 25), Columns = 5 });
        // AddCard runs once for the hidden template and again for each card made from it, so it
        // must build everything from the list node it is given.
        stage.cardTemplate = stage.cards.AddTemplate(AddCard);
        stage.summary = Caption(root, "TenRecruitSummary", "", At(0, -412, 1250, 43), 28, Paper);
        stage.totalShardsIcon = root.AddArt("TotalShardIcon", "UI/Progression/Shard", At(-30, -453, 34, 34)).Node;
        stage.totalShards = Caption(root, "TotalShards", "", At(16, -453, 112, 38), 27, Amber);
        stage.accept = RuntimeUiFactory.Button(root, "AcceptTenRecruitment", "收下武将", Middle, new(0, -505), new(310, 60), null, fontSize: 28);
    }

    private static RecruitRevealView AddCard(Node list)
    {
        // The place is left at its default because the grid sets the size of its cells.
        var card = list.AddPanel("RecruitCard", default, new(0.035f, 0.054f, 0.055f), Amber);
        var back = card.AddPanel("CardBack", new(0, 0, 1, 1, 6, 6, -6, -6), new(0.08f, 0.11f, 0.11f), Color.Clear, 0);
        back.AddArt("BronzeSeal", "UI/BronzeMedallion", At(0, 14, 228, 228), Amber.Alpha(0.3f));
        back.AddArt("RecruitTicket", "UI/Progression/RecruitTicket", At(0, 17, 142, 190));
        Caption(back, "Waiting", "将星待启", At(0, -121, 230, 46), 26, Amber);

        // Front and back have the same place, 6 units inside the card, and lie on each other.
        // NewBorder reaches out by the same 6 units and so runs along the card's own edge again.
        // If one inset changes, the others must follow.
        var front = card.AddPanel("CardFront", new(0, 0, 1, 1, 6, 6, -6, -6), new(0.035f, 0.045f, 0.045f), Color.Clear, 0);
        var (ground, portrait) = front.AddPortrait("GeneralPortrait", At(0, 36, 210, 280));
        var duplicate = front.AddRect("Duplicate", Place.Whole);
        duplicate.AddArt("DuplicateShardIcon", "UI/Progression/Shard", At(-42, -158, 30, 30));
        return card.Add(new RecruitRevealView
        {
            group = card.Add<CanvasGroup>(),
            back = back,
            front = front,
            factionGround = ground,
            portrait = portrait,
            title = Caption(front, "GeneralName", "", At(0, -124, 230, 36), 27, Paper),
            state = Caption(front, "NewGeneral", "", At(0, -158, 218, 31), 23, Amber),
            newBorder = front.AddPanel("NewBorder", new(0, 0, 1, 1, -6, -6, 6, 6), Color.Clear, new(1, 0.82f, 0.42f), 5),
            duplicate = duplicate,
            duplicateText = Caption(duplicate, "DuplicateShard", "", At(21, -158, 148, 31), 22, Amber),
        });
    }

    private static Text Caption(Node parent, string name, string text, Place place, float size, Color color)
        => parent.AddText(name, text, size, place, color, Align.Center, bold: true);

    /// <summary>From the middle of the parent.</summary>
    private static Place At(float x, float y, float width, float height) => Place.Around(Middle, new(x, y), new(width, height));
}
