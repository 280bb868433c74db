/*
 * Shows level, experience and battle record of one general from the profile, all written anew by a
 * single Bind.
 */
namespace Pelwick.Gameplay;

/// <summary>How far one of the player's generals has come.</summary>
public sealed class GeneralGrowthView : Component
{
    public Image portrait = null!;
    public Text generalName = null!;
    public Text level = null!;
    public Image experience = null!;
    public Text progress = null!;
    public Text record = null!;

    /// <summary>Takes the colour of the general's faction.</summary>
    public Image? factionGround;

    public void Bind(ProfileService.GeneralProfile general)
    {
        // The profile must name a general; Value throws on one without.
        var known = general.General!.Value;
        generalName.Content = GeneralCatalog.Get(known).Name;
        BattlePortraits.BindGeneral(portrait, known);
        FactionCatalog.Tint(factionGround, known);
        level.Content = $"Lv.{general.level}";
        var isComplete = general.level >= ProfileService.GeneralMaxLevel;
        // Each level needs more than the last: at 100 per level, level 3 needs 300, and 150 fills
        // half the bar. Level 0 counts as 1, which keeps the divisor from becoming zero.
        var needed = ProfileService.GeneralExpPerLevel * Math.Max(1, general.level);
        GameUiTheme.SetBarProgress(experience, isComplete ? 1 : (float)general.exp / needed);
        progress.Content = isComplete ? "已满级" : $"经验 {general.exp} / {needed}";
        record.Content = $"出场 {general.games}   胜 {general.wins}";
    }
}
