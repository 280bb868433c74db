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

    /// <summary>Sets off what stands in 【】, and breaks no line inside a player's name, which brings no marks with it.</summary>
    internal static string MarkNames(string line)
    {
        line = Text.Escape(line);
        foreach (var seat in TurnManager.Instance?.players ?? [])
        {
            var name = Text.Escape(seat.playerName);
            line = line.Replace(name, $"<nobr>{name}</nobr>");
        }
        return NamesInLog().Replace(line, "<b><color=#FFEDCC>$0</color></b>");
    }

    public void ToggleCombatLog()
    {
        if (!combatLogBackground.Exists())
            return;
        combatLogBackground.Node.Active = !combatLogBackground.Node.Active;
        ShowLatestLog();
    }

    private bool LogOverflows => combatLogText!.Node.Height > (combatLogScroll!.Viewport ?? combatLogScroll.Node).Height;

    private void ShowLatestLog()
    {
        if (combatLogScroll.Exists())
            combatLogScroll.NormalizedPosition = Vector2.Zero;
    }

    [GeneratedRegex("【[^】]*】")]
    private static partial Regex NamesInLog();
}
