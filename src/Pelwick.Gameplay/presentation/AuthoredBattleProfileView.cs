/*
 * Fills the window once, when Bind is called, and then only watches whether it must close. Bind
 * takes the figures from the saved profile for the local seat and from the seat's appearance for
 * another, and both ways end in Write, which sets the texts. Close destroys the node, so a closed
 * view cannot be bound again.
 */
namespace Pelwick.Gameplay;

/// <summary>The record of whoever plays a seat. It makes room as soon as the battle needs the player.</summary>
public sealed class AuthoredBattleProfileView : Component
{
    public Image Portrait = null!;
    public Image portraitGround = null!;
    public Text Nickname = null!;
    public Text Stats = null!;
    public Text Source = null!;
    public Button CloseButton = null!;

    public void Bind(Player player)
    {
        if (PlayerAppearance.IsLocal(player))
        {
            var profile = ProfileService.Data;
            var stats = profile.stats!;
            Write(player, profile.nickname ?? "", profile.accountLevel, ProfileService.GetRankTitle(GameMode.Duel), stats.totalGames, stats.wins, stats.mvpCount);
            Source.Content = "当前存档的玩家档案";
        }
        else
        {
            // A seat that is not local must have an appearance here; without one the next line
            // throws.
            var seat = PlayerAppearance.Of(player)!;
            Write(player, seat.Nickname, seat.Level, ProfileService.RankTitleOf(seat.RankScore), seat.Games, seat.Wins, seat.Mvp);
            Source.Content = "人机档案 · 模拟战绩";
        }
        portraitGround.Color = FactionCatalog.ColorOf(player.General.Faction);
        BattlePortraits.FillFrame(Portrait, BattlePortraits.Get(player), fitInside: false);
        CloseButton.OnClick(Close);
    }

    public void Close() => Node.Destroy();

    protected override void Frame()
    {
        if (AppearanceOverlayGuard.RequiredInteraction)
            Close();
    }

    private void Write(Player player, string nickname, int level, string rank, int games, int wins, int mvp)
    {
        Nickname.Content = nickname;
        // No games gives 0 instead of a division by zero. The long keeps wins times 100 from
        // overflowing, and the division cuts off: 7 wins in 9 games is 700 / 9, shown as 77%.
        var rate = games == 0 ? 0 : (int)(wins * 100L / games);
        Stats.Content = $"等级  Lv. {level}    1v1 段位  {rank}\n\n总场次  {games}    胜场  {wins}    胜率  {rate}%"
            + $"\n\nMVP  {mvp}    当前武将  {player.General.Name}";
    }
}
