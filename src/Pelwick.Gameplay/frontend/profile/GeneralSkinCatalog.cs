/*
 * Lists the skins of the generals and answers which fit a general, which are free and which
 * picture to show. The default look is not in the list: ForGeneral builds its entry on each call,
 * IsValidSelection and IsFree test its id apart, and Portrait reaches it by falling through. An
 * unknown or null id is neither valid nor free, and Portrait answers it with the default picture.
 */
namespace Pelwick.Gameplay;

/// <summary>One look of a general; a price of 0 means free.</summary>
public sealed record GeneralSkinDefinition(GeneralId General, string Id, string Name, string? ArtPath, string Description, int Coins)
{
    public bool IsDefault => Id == GeneralSkinCatalog.DefaultId;
}

public static class GeneralSkinCatalog
{
    public const string DefaultId = "default";

    /// <summary>
    /// An id must be unique across all generals, since Find goes by id alone and returns the first
    /// match.
    /// </summary>
    public static List<GeneralSkinDefinition> All { get; } =
    [
        new(GeneralId.Tarnovel, "tarnovel-canglong", "苍龙武圣", "Generals/Skins/TarnovelCangLong", "青龙绕甲，偃月映霄。", 0),
        new(GeneralId.Brisdane, "brisdane-leiting", "雷霆狮将", "Generals/Skins/BrisdaneLeiTing", "雷霆震野，狮怒破阵。", 0),
        new(GeneralId.Olvercast, "olvercast-lieri", "烈日神弓", "Generals/Skins/OlvercastLieRi", "烈日为弦，百步穿云。", 0),
        new(GeneralId.Selkavin, "selkavin-yinhuang", "银煌天骑", "Generals/Skins/SelkavinYinHuang", "银甲踏雪，长枪凌霜。", 0),
        new(GeneralId.Drummet, "drummet-longxiao", "龙霄战神", "Generals/Skins/DrummetLongXiao", "龙气贯霄，一骑破敌。", 0),
        new(GeneralId.Vellicor, "vellicor-kunpeng", "鲲鹏逍遥", "Generals/Skins/VellicorKunPeng", "乘云游海，与鲲鹏同逍遥。", 0),
        new(GeneralId.Duzu, "duzu-twilight", "暮色弦音", "Generals/Skins/DuzuTwilight", ContentProfile.Scrub("浅掩 · 收藏皮肤"), ProfileService.SkinPrice),
        new(GeneralId.Anon, "anon-stage", "闪耀舞台", "Generals/Skins/AnonStage", ContentProfile.Scrub("阳铃 · 收藏皮肤"), ProfileService.SkinPrice),
    ];

    public static GeneralSkinDefinition? Find(string? id) => All.FirstOrDefault(skin => skin.Id == id);

    /// <summary>The default look first, then the general's skins.</summary>
    public static List<GeneralSkinDefinition> ForGeneral(GeneralId general)
        => [new(general, DefaultId, "默认原画", null, "武将原始形象 · 随时可换回", 0), .. All.Where(skin => skin.General == general)];

    /// <summary>
    /// For an id unknown to Find the left side is null, which equals no general. The price is not
    /// looked at.
    /// </summary>
    public static bool IsValidSelection(GeneralId general, string? id) => id == DefaultId || Find(id)?.General == general;

    /// <summary>The general in that skin, or in its default look when the skin has no picture.</summary>
    public static Picture? Portrait(GeneralId general, string? id)
    {
        var skin = Find(id);
        // An unknown id, the default id and another general's skin all fail the first test, so
        // skin is not null beyond it.
        if (skin?.General != general || BattlePortraits.LoadSprite(skin.ArtPath) is not { } dressed)
            return BattlePortraits.GetDefaultForGeneral(general);
        PortraitCropCatalog.Register(dressed, general, skin.Id);
        return dressed;
    }

    public static bool IsFree(string? id) => id == DefaultId || Find(id) is { Coins: 0 };
}
