namespace Pelwick.Gameplay;

/// <summary>The player's ranks and latest matches, over the profile page.</summary>
public sealed class AuthoredMatchHistory : Component
{
    private const int MostMatches = 50;

    public Text ranks = null!;
    public Plate template = null!;
    public Node content = null!;
    public Node empty = null!;
    public ScrollView scroll = null!;
    public Button closeButton = null!;

    private CopiedRows<Plate>? rows;

    public void Show()
    {
        ranks.Content = string.Join(" · ", ProfileService.RankedModes.Select(mode => $"{ModeDefinition.Of(mode).Label} {ProfileService.GetRankTitle(mode)}"));
        var latest = ProfileService.Data.matchHistory!.TakeLast(MostMatches).Reverse().ToList();
        empty.Active = latest.Count == 0;
        rows ??= new(template, content);
        rows.Show(latest, Describe);
        closeButton.OnClick(Close);
        Node.Active = true;
        Node.Index = int.MaxValue;
        Canvas.ForceUpdate();
        scroll.NormalizedPosition = Vector2.One;
    }

    public void Close() => Node.Active = false;

    /// <summary>The row has a text for each of these, in this order.</summary>
    private static void Describe(Plate row, ProfileService.MatchRecord match)
    {
        string[] words =
        [
            DateOf(match), ModeLabel(match.mode), ProfileService.GeneralNameOf(match.generalId ?? ""), match.won ? "胜利" : "失败",
            $"击杀 {match.kills}", $"铜钱 +{match.coinsGained}", match.rankScoreChange == 0 ? "" : $"积分 {match.rankScoreChange:+0;-0}",
        ];
        foreach (var (text, word) in row.Node.All<Text>().Zip(words))
        {
            text.Content = word;
            text.Color = match.won ? GameUiTheme.WarmWhite : GameUiTheme.SecondaryText;
        }
    }

    /// <summary>The day where the player is. A damaged file may hold any text.</summary>
    private static string DateOf(ProfileService.MatchRecord match)
    {
        const int Length = 10;
        var time = ProfileService.LocalTime(match.utcTime, "O") ?? match.utcTime ?? "";
        return time[..Math.Min(Length, time.Length)];
    }

    /// <summary>The story's first battle is kept under a name of its own.</summary>
    private static string ModeLabel(string? saved)
    {
        var mode = saved == "Story" ? GameMode.Prologue
            : Enum.GetValues<GameMode>().FirstOrDefault(mode => mode.ToString() == saved, GameMode.FriendRoom);
        return ModeDefinition.Of(mode).Label;
    }
}
