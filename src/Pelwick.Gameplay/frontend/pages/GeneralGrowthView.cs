namespace Pelwick.Gameplay;

/// <summary>How far one of the player's generals has come.</summary>
public sealed class GeneralGrowthView : Component
{
    public Image portrait = null!;
    public Text generalName = null!;
    public Text level = null!;
    public Image experience = null!;
    public Text unlocks = null!;
    public Text record = null!;

    /// <summary>Takes the colour of the general's faction.</summary>
    public Image? factionGround;

    public void Bind(ProfileService.GeneralProfile general)
    {
        generalName.Content = ProfileService.GeneralNameOf(general.id ?? "");
        if (general.General is { } known)
        {
            BattlePortraits.BindGeneral(portrait, known);
            FactionCatalog.Tint(factionGround, known);
        }
        level.Content = $"Lv.{general.level}";
        GameUiTheme.SetBarProgress(experience, general.level >= ProfileService.GeneralMaxLevel
            ? 1
            : (float)general.exp / (ProfileService.GeneralExpPerLevel * Math.Max(1, general.level)));
        unlocks.Content = general.level switch
        {
            >= ProfileService.FullArtUnlockLevel => "全身立绘已解锁",
            >= ProfileService.BattleArtUnlockLevel => "战斗立绘已解锁",
            _ => $"战斗立绘 Lv.{ProfileService.BattleArtUnlockLevel} 解锁",
        };
        record.Content = $"出场 {general.games}   胜 {general.wins}";
    }
}
