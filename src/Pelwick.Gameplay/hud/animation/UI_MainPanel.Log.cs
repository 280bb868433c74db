using System.Text.RegularExpressions;

namespace Pelwick.Gameplay;

// The battle log.
public partial class UI_MainPanel
{
    public virtual void AddLog(string? message)
    {
        if (string.IsNullOrWhiteSpace(message))
            return;
        var line = ContentProfile.Scrub(message);
        combatLogHistory.Add(line);
        LogFile.Note(line);
        Call(() => ShowInLog(line));
    }

    private void ShowInLog(string line)
    {
        if (!combatLogText.Exists())
            return;
        var follows = !combatLogScroll.Exists() || LogBelowView(combatLogScroll) <= combatLogText.LineHeight;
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

    /// <summary>How far the log goes on below what the player reads; less than nothing while all of it is in view.</summary>
    private float LogBelowView(ScrollView view) => view.NormalizedPosition.Y * (combatLogText!.Node.Height - (view.Viewport ?? view.Node).Height);

    public void ShowLatestLog()
    {
        if (combatLogScroll.Exists())
            combatLogScroll.NormalizedPosition = Vector2.Zero;
    }

    [GeneratedRegex("【[^】]*】")]
    private static partial Regex NamesInLog();
}
