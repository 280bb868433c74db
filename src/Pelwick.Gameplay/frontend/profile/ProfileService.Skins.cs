/*
 * Decides which skins a profile owns and wears, and lets the player buy and equip them. Buying
 * only adds the skin to the owned ones; wearing it takes TryEquipSkin. Both save before they raise
 * SkinChanged, so listeners see the finished state.
 */
namespace Pelwick.Gameplay;

public static partial class ProfileService
{
    public static bool OwnsSkin(string? id) => Owns(Data, id);

    public static string SelectedSkin(GeneralId general) => SelectedSkin(Data, general);

    /// <summary>Also of a save that is not open.</summary>
    public static string SelectedSkin(ProfileData profile, GeneralId general)
        => GetGeneral(profile, general.ToString())?.skinId is { } id && GeneralSkinCatalog.IsValidSelection(general, id) && Owns(profile, id)
            ? id
            : GeneralSkinCatalog.DefaultId;

    /// <summary>Fails also when the skin's picture cannot be loaded.</summary>
    public static bool TryEquipSkin(GeneralId general, string id)
    {
        if (!HasActiveSlot || !HasGeneral(general) || !GeneralSkinCatalog.IsValidSelection(general, id) || !OwnsSkin(id)
            || (GeneralSkinCatalog.Find(id) is { } skin && BattlePortraits.LoadSprite(skin.ArtPath) is null))
            return false;
        GetGeneral(general.ToString())!.skinId = id;
        Save();
        SkinChanged?.Invoke(general);
        return true;
    }

    public static bool TryBuySkin(string id)
    {
        // TryPay stands last because it takes the coins at once. A skin priced 0 is not for sale.
        if (GeneralSkinCatalog.Find(id) is not { Coins: > 0 } skin || OwnsSkin(id) || BattlePortraits.LoadSprite(skin.ArtPath) is null || !TryPay(skin.Coins))
            return false;
        Data.ownedSkins!.Add(id);
        Save();
        SkinChanged?.Invoke(skin.General);
        return true;
    }

    /// <summary>
    /// A bought skin counts only while the catalog still has it.
    /// </summary>
    private static bool Owns(ProfileData profile, string? id)
        => GeneralSkinCatalog.IsFree(id) || (GeneralSkinCatalog.Find(id) is { } skin && profile.ownedSkins!.Contains(skin.Id));
}
