namespace Pelwick.Gameplay;

/// <summary>
/// What a seat shows of whoever plays it. Computer seats get a skin, a name and a record of their own, so that everybody
/// at the table looks like a player.
/// </summary>
public sealed class PlayerAppearance : Component
{
    private static readonly string[] Nicknames = ["听雨执剑", "月下长歌", "青山客", "临江仙", "落日归舟", "风起云扬", "墨染星河", "一骑踏雪"];

    private readonly Dictionary<GeneralId, string> skins = [];

    /// <summary>Not the game's dice: looks must not change how a match with a known seed goes.</summary>
    private readonly Random random = new();

    /// <summary>For a seat without a name.</summary>
    private string? madeUpName;

    public int Level { get; private set; }

    public int Games { get; private set; }

    public int Wins { get; private set; }

    public int Mvp { get; private set; }

    public int RankScore { get; private set; }

    /// <summary>Changes with the number of the seat, when another one comes to the table.</summary>
    public string Nickname => madeUpName ?? Node.Get<Player>()!.playerName;

    public static bool IsLocal(Player? player)
        => player.Exists() && (TurnManager.Instance is { } turns ? turns.LocalPlayer == player : !player.isAI);

    public static PlayerAppearance? Of(Player? player)
    {
        if (!player.Exists())
            return null;
        if (player.Node.Get<PlayerAppearance>() is { } known)
            return known;
        var appearance = player.Node.Add<PlayerAppearance>();
        appearance.Fill(player);
        return appearance;
    }

    /// <summary>The id of the skin in which the seat shows its general.</summary>
    public static string SelectedSkin(Player? player)
    {
        if (!player.Exists())
            return GeneralSkinCatalog.DefaultId;
        if (IsLocal(player))
            return ProfileService.SelectedSkin(player.generalId);
        return GameSession.IsStoryBattle || TurnManager.Instance is { gameMode: GameMode.Prologue }
            ? GeneralSkinCatalog.DefaultId
            : Of(player)!.SkinFor(player.generalId);
    }

    /// <summary>Any of the general's skins, and the same one for as long as the seat is there.</summary>
    public string SkinFor(GeneralId general)
    {
        if (skins.TryGetValue(general, out var known))
            return known;
        var choices = GeneralSkinCatalog.ForGeneral(general);
        return skins[general] = choices[random.Next(choices.Count)].Id;
    }

    /// <summary>Takes over the seat's level, and makes up what else strangers would know.</summary>
    public void Fill(Player player)
    {
        Level = player.profileLevel >= 2 ? player.profileLevel : random.Next(8, 61);
        Games = random.Next(5 * Level, 20 * Level + 1);
        var winRate = random.Next(35, 76);
        Wins = Games * winRate / 100;
        Mvp = random.Next(0, Games * winRate / 300 + 1);
        RankScore = random.Next(0, 1251);
        var isNameless = string.IsNullOrWhiteSpace(player.playerName) || player.playerName.StartsWith("AI") || player.playerName.StartsWith("人机");
        madeUpName = isNameless ? $"{Nicknames[random.Next(Nicknames.Length)]}·{player.seatIndex}" : null;
    }
}
