namespace Pelwick.Gameplay;

/// <summary>Opens the record of whoever plays a seat, once over each page.</summary>
public static class BattleProfileOverlay
{
    private const string OverlayName = "BattleProfileOverlay";

    public static void Show(Node root, Player? player)
    {
        if (!player.Exists() || root.At(OverlayName).Exists())
            return;
        var card = GameplayAssets.Create<AuthoredBattleProfileView>("UI/BattleProfile", root);
        card.Node.Name = OverlayName;
        card.Bind(player);
    }
}
