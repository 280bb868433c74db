namespace Pelwick.Gameplay;

/// <summary>Tells when whatever shows a seat's looks must make room.</summary>
public static partial class AppearanceOverlayGuard
{
    /// <summary>The battle needs the player now.</summary>
    public static bool RequiredInteraction
        => PlayerInfoPanel.HasRequiredInteraction
            || UI_MainPanel.Instance is { HasActivePlayerSelection: true } or { HasActiveTargetSelection: true } or { zhangBaSkillActive: true };

    /// <summary>The player has to act, and the time for it lies below these windows.</summary>
    public static void MakeRoom()
    {
        Scenes.Find<AuthoredBattleProfileView>()?.Close();
        Scenes.Find<AuthoredBattleSkinHost>()?.Picker.Close();
    }
}
