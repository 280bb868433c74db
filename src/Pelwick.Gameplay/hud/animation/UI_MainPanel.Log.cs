using System.Text.RegularExpressions;

namespace Pelwick.Gameplay;

// The battle log.
public partial class UI_MainPanel
{
    /// <summary>Nearer to the end than this, the reader follows the battle.</summary>
    private const float NearTheEnd = 0.015f;

    public virtual void AddLog(string? message)
    {
        if (string.IsNullOrWhiteSpace(message))
            return;
        var line = ContentProfile.Scrub(message);
        combatLogHistory.Add(line);
        if (!combatLogText.Exists())
            return;

        var follows = !combatLogScroll.Exists() || combatLogScroll.NormalizedPosition.Y <= NearTheEnd || !LogOverflows;
        combatLogText.AddLine(MarkNames(line));
        if (follows)
            ShowLatestLog();
    }

    /// <summary>Sets off what stands in 【】. A player's own name brings no marks with it.</summary>
    internal static string MarkNames(string line) => NamesInLog().Replace(Text.Escape(line), "<b><color=#FFEDCC>$0</color></b>");

    public void ToggleCombatLog()
    {
        if (!combatLogBackground.Exists())
            return;
        combatLogBackground.Node.Active = !combatLogBackground.Node.Active;
        ShowLatestLog();
    }

    private bool LogOverflows => combatLogText!.Node.Height > (combatLogScroll!.Viewport ?? combatLogScroll.Node).Height;

    public void ShowLatestLog()
    {
        if (combatLogScroll.Exists())
            combatLogScroll.NormalizedPosition = Vector2.Zero;
    }

    [GeneratedRegex("【[^】]*】")]
    private static partial Regex NamesInLog();
}
