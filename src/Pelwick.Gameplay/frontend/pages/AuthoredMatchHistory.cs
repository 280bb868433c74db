namespace Pelwick.Gameplay;

/// <summary>The player's ranks and latest matches, over the profile page.</summary>
public sealed class AuthoredMatchHistory : Component
{
    private const int MostMatches = 50;
    private const string Gap = "    ";

    public Text ranks = null!;
    public Plate template = null!;
    public Node content = null!;
    public Node empty = null!;
    public ScrollView scroll = null!;
    public Button closeButton = null!;

    private CopiedRows<Plate>? rows;

    public void Show()
    {
        ranks.Content = $"1v1 {ProfileService.GetRankTitle(GameMode.Duel)} · 2v2 {ProfileService.GetRankTitle(GameMode.Team2v2)}"
            + $" · 斗地主 {ProfileService.GetRankTitle(GameMode.Landlord)}";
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

    private static void Describe(Plate row, ProfileService.MatchRecord match)
    {
        var score = match.rankScoreChange == 0 ? "" : $"{Gap}积分 {match.rankScoreChange:+0;-0}";
        var line = row.Node.Find<Text>()!;
        line.Content = string.Join(Gap, DateOf(match), ModeLabel(match.mode), ProfileService.GeneralNameOf(match.generalId ?? ""), match.won ? "胜利" : "失败")
            + $"{Gap}击杀 {match.kills}{Gap}铜钱 +{match.coinsGained}{score}";
        line.Color = match.won ? GameUiTheme.WarmWhite : GameUiTheme.SecondaryText;
    }

    /// <summary>The day, as it was in Greenwich. A damaged file may hold any text.</summary>
    private static string DateOf(ProfileService.MatchRecord match)
    {
        const int Length = 10;
        return match.utcTime is { Length: > Length } time ? time[..Length] : match.utcTime ?? "";
    }

    private static string ModeLabel(string? mode) => mode switch
    {
        nameof(GameMode.Duel) => "1v1",
        nameof(GameMode.Team2v2) => "2v2",
        nameof(GameMode.Landlord) => "斗地主",
        nameof(GameMode.JunZheng) => "军争",
        "Story" or nameof(GameMode.Prologue) => "序章",
        _ => "好友房",
    };
}
