namespace Pelwick.Gameplay;

/// <summary>Finds the picture of a general, in its skin and in what the battle has made of it, and fits it into its frame.</summary>
public static class BattlePortraits
{
    private static readonly string[] Folders = ["Generals/BattleArt/", "Generals/FullArt/", "Generals/"];

    /// <summary>By general and form: every seat asks in every frame.</summary>
    private static readonly Dictionary<(GeneralId, string), string> arts = [];

    /// <summary>What decides a seat's picture, apart from the skin that its player chooses.</summary>
    public readonly record struct Look(GeneralId General, string Art, bool IsLocal = false);

    public static Picture? LoadSprite(string? path) => GameplayAssets.Load<Picture>(path);

    /// <summary>Cheap enough to ask in every frame, where <see cref="Get"/> is not.</summary>
    public static Look LookOf(Player player)
        => new(player.generalId, ArtOf(player.generalId, GeneralForm.Of(player)), PlayerAppearance.IsLocal(player));

    /// <summary>The picture of a seat at the table.</summary>
    public static Picture? Get(Player? player)
    {
        if (!player.Exists())
            return null;
        var skin = GeneralSkinCatalog.Find(PlayerAppearance.SelectedSkin(player));
        if (LoadSprite(skin?.ArtPath) is not { } dressed)
            return Load(LookOf(player));
        PortraitCropCatalog.Register(dressed, player.generalId, skin!.Id);
        return dressed;
    }

    /// <summary>The general in the skin that the player has chosen for it.</summary>
    /// <param name="isOthers">Somebody else plays it, and wears none of the player's skins.</param>
    public static Picture? GetForGeneral(GeneralId general, bool isOthers = false)
        => isOthers ? GetDefaultForGeneral(general) : GeneralSkinCatalog.Portrait(general, ProfileService.SelectedSkin(general));

    public static Picture? GetDefaultForGeneral(GeneralId general, string form = "")
        => Load(new(general, ArtOf(general, form)));

    /// <summary>Shows a picture in its frame, the image's parent: cropped to fill it, or whole.</summary>
    public static void FillFrame(Image? image, Picture? sprite, bool fitInside)
    {
        if (!image.Exists())
            return;
        image.Picture = sprite;
        image.Color = sprite is null ? Color.Clear : Color.White;
        if (sprite is null || !image.Node.Parent.Exists())
            return;
        image.Node.Parent.GetOrAdd<Mask>();
        var fitter = image.Node.GetOrAdd<PortraitCropFitter>();
        fitter.FitInside = fitInside;
        fitter.Apply();
    }

    /// <summary>Lets an image show a general from now on, whichever skin is chosen for it.</summary>
    public static void BindGeneral(Image? image, GeneralId general, bool isOthers = false)
    {
        if (image.Exists())
            image.Node.GetOrAdd<GeneralPortraitBinding>().Bind(general, isOthers);
    }

    private static Picture? Load(Look look)
    {
        // The later generals have a whole address, the others a name that several folders may have.
        var picture = look.Art.Contains('/') ? LoadSprite(look.Art) : Folders.Select(folder => LoadSprite(folder + look.Art)).FirstOrDefault(found => found is not null);
        return TaggedDefault(look.General, picture);
    }

    /// <summary>Lets the picture be cropped like the general without a skin.</summary>
    private static Picture? TaggedDefault(GeneralId general, Picture? sprite)
    {
        PortraitCropCatalog.Register(sprite, general, GeneralSkinCatalog.DefaultId);
        return sprite;
    }

    internal static string ArtOf(GeneralId general, string form)
    {
        if (!arts.TryGetValue((general, form), out var art))
            arts[(general, form)] = art = Expansion16Catalog.Portrait(general, form) ?? ArtName(general) + form;
        return art;
    }

    private static string ArtName(GeneralId general) => general switch
    {
        GeneralId.MeituanMouse => "黄色老鼠",
        GeneralId.Rider => "骑手",
        GeneralId.NiuLai => "牛来",
        GeneralId.Mama => "妈妈",
        GeneralId.FeiBiJiuBi => "菲比啾比",
        GeneralId.MonkeyGeigei => "猴子给给",
        GeneralId.FembrillTollaver => "Tollaver和Fembrill",
        GeneralId.CouPenguin => "凑企鹅",
        GeneralId.XiangPenguin => "香企鹅",
        GeneralId.BlueBigFatFish => "蓝色大肥鱼",
        _ => Enum.GetName(general) ?? "",
    };
}
