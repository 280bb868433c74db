namespace Pelwick.Gameplay;

/// <summary>Opens the looks of a general over a battle or a page.</summary>
public static partial class SkinPage
{
    /// <summary>For a seat whose general has only one look there is nothing to show.</summary>
    public static void Show(Node root, GeneralId general, Player? player)
    {
        if (!player.Exists() || HasSkins(general))
            AuthoredBattleSkinHost.Show(root, general, player);
    }

    /// <summary>Shows something over everything beside it.</summary>
    public static void BringToFront(Node root)
    {
        root.Active = true;
        root.Index = int.MaxValue;
    }

    public static bool HasSkins(GeneralId general) => GeneralSkinCatalog.ForGeneral(general).Count > 1;

    // Nothing here calls what follows.
    public static void ShowForGeneral(Node root, GeneralId general)
    {
        if (HasSkins(general))
            AuthoredBattleSkinHost.Show(root, general, null);
    }

    public static void Close(Node? root)
    {
        if (root.Exists())
            root.Destroy();
    }
}
