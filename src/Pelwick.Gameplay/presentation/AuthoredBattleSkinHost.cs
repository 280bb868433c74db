namespace Pelwick.Gameplay;

/// <summary>Holds the choice of looks for as long as it is open over the battle.</summary>
public class AuthoredBattleSkinHost : Component
{
    private const string OverlayName = "SkinOverlay";

    public AuthoredSkinPicker Picker = null!;

    public static void Show(Node root, GeneralId general, Player? player)
    {
        if (root.At(OverlayName).Exists())
            return;
        var host = GameplayAssets.Create<AuthoredBattleSkinHost>("UI/BattleSkinPicker", root);
        host.Node.Name = OverlayName;
        host.Picker.Show(general, player, inBattle: true, host.Node.Destroy);
    }
}
