/*
 * Keeps the friend room in static members: which seats exist, who sits there and which mode is
 * played. EnsureRoom creates guests and seats on first use, and AddBot, FillWithBots and AllFilled
 * call it themselves. Seats decides who is seated; NoteSeatedBots derives SeatedBots from it after
 * each change made here. SetCount resizes the room and keeps the mode valid for its size. Seat 1
 * is the player's and counts as filled without a guest.
 */
namespace Pelwick.Gameplay;

/// <summary>The offline friend room: its seats, its computer guests and the kind of game they play. It lives as long as
/// the process and is not saved.</summary>
public static class FriendRoomState
{
    private const int FewestSeats = 2;
    private const int MostSeats = 8;

    public static int PlayerCount { get; private set; } = 4;

    public static RoomPlayMode PlayMode { get; set; } = RoomPlayMode.Identity;

    /// <summary>
    /// Numbered from 1 without gaps. RebuildSeats replaces the whole list, so a reference kept from
    /// before SetCount is out of date.
    /// </summary>
    public static List<Seat> Seats { get; private set; } = [];

    /// <summary>
    /// Holds seated and free guests alike; taking a seat does not remove a guest from it.
    /// </summary>
    public static List<BotProfile> BotPool { get; } = [];

    public static List<BotProfile> SeatedBots { get; } = [];

    public static bool AllFilled
    {
        get
        {
            // Needed first, because TrueForAll is true for an empty list.
            EnsureRoom();
            return Seats.TrueForAll(seat => seat.Filled);
        }
    }

    public static void EnsureRoom()
    {
        if (BotPool.Count == 0)
            BotPool.AddRange(CreateBots());
        if (Seats.Count == 0)
            RebuildSeats();
        foreach (var bot in SeatedBots)
        {
            if (bot.AvatarGeneral is null)
                RandomizeAvatar(bot);
        }
    }

    /// <summary>
    /// With 6 seats TeamBattle, Solo and Identity pass; with 2 only TeamBattle and Solo do.
    /// </summary>
    public static bool IsModeSupported(RoomPlayMode mode, int count) => count is >= FewestSeats and <= MostSeats && mode switch
    {
        RoomPlayMode.TeamBattle => count % 2 == 0,
        RoomPlayMode.Solo => true,
        RoomPlayMode.Identity => count >= 3,
        RoomPlayMode.Landlord => count == 3,
        _ => false,
    };

    public static void SetCount(int count)
    {
        PlayerCount = Math.Clamp(count, FewestSeats, MostSeats);
        // Both replacements are valid for their counts: 2 is even, and Identity takes 3 to 8.
        // Going from 3 to 4 seats turns Landlord into Identity.
        if (!IsModeSupported(PlayMode, PlayerCount))
            PlayMode = PlayerCount == 2 ? RoomPlayMode.TeamBattle : RoomPlayMode.Identity;
        RebuildSeats();
    }

    public static bool AddBot(int seatIndex)
    {
        EnsureRoom();
        // Fails for an unknown number, for a filled seat, which includes seat 1, and when no guest
        // in the pool is free.
        if (SeatAt(seatIndex) is not { Filled: false } seat || BotPool.Find(bot => !SeatedBots.Contains(bot)) is not { } free)
            return false;
        seat.Bot = free;
        // Comes before NoteSeatedBots, so that the guest's own earlier look does not count as
        // taken.
        RandomizeAvatar(free);
        NoteSeatedBots();
        return true;
    }

    public static bool RemoveBot(int seatIndex)
    {
        if (SeatAt(seatIndex) is not { Bot: not null } seat)
            return false;
        seat.Bot = null;
        // The choice goes with the guest who leaves, so the next one on this seat starts without a
        // general.
        seat.SelectedGeneral = null;
        NoteSeatedBots();
        return true;
    }

    public static void FillWithBots()
    {
        EnsureRoom();
        foreach (var seat in Seats)
        {
            // On an empty seat AddBot fails only when no guest is free, so the later seats would
            // fail too.
            if (!seat.Filled && !AddBot(seat.SeatIndex))
                return;
        }
    }

    /// <summary>Draws one of the generals that have a picture and that no other guest looks like.</summary>
    public static void RandomizeAvatar(BotProfile bot)
    {
        var pool = GeneralCatalog.CreateSelectablePool();
        while (pool.Count > 0)
        {
            var general = Chance.Take(pool);
            // The loop ends only if rejected generals leave the pool, which is up to Chance.Take.
            if (BattlePortraits.GetForGeneral(general) is null || SeatedBots.Exists(guest => guest.AvatarGeneral == general))
                continue;
            bot.AvatarGeneral = general;
            bot.AvatarId = general.ToString();
            return;
        }
        // Reached when no general passes the test, so this look may repeat another guest's.
        // AvatarGeneral is set on both ways out, which AvatarSprite relies on.
        bot.AvatarGeneral = GeneralId.Drummet;
    }

    public static Picture? AvatarSprite(BotProfile? bot)
    {
        if (bot is null)
            return null;
        if (bot.AvatarGeneral is null)
            RandomizeAvatar(bot);
        return BattlePortraits.LoadSprite("Generals/FullArt/" + bot.AvatarGeneral) ?? BattlePortraits.GetDefaultForGeneral(bot.AvatarGeneral!.Value);
    }

    private static Seat? SeatAt(int seatIndex) => Seats.Find(seat => seat.SeatIndex == seatIndex);

    private static void RebuildSeats()
    {
        // SeatAt still searches the old list here, so seats that remain keep their guest and
        // general. From 6 to 4, seats 5 and 6 are dropped and their guests become free again.
        Seats = [.. Enumerable.Range(1, PlayerCount).Select(index => SeatAt(index) ?? new Seat(index))];
        NoteSeatedBots();
    }

    private static void NoteSeatedBots()
    {
        SeatedBots.Clear();
        SeatedBots.AddRange(Seats.Select(seat => seat.Bot).OfType<BotProfile>());
    }

    /// <summary>
    /// Ten guests are enough for the seven seats that a room of 8 has beside the player's.
    /// </summary>
    private static List<BotProfile> CreateBots() =>
    [
        new() { Nickname = "常山Drummet", AvatarId = "Drummet", Level = 6 },
        new() { Nickname = "人中Castrevane", AvatarId = "Fardowen", Level = 6 },
        new() { Nickname = "Corvenhall", AvatarId = "Brisdane", Level = 5 },
        new() { Nickname = "Merrowgate", AvatarId = "Qelmarin", Level = 5 },
        new() { Nickname = "Tessaline", AvatarId = "Selkavin", Level = 5 },
        new() { Nickname = "武圣传人", AvatarId = "Tarnovel", Level = 4 },
        new() { Nickname = "鬼才在世", AvatarId = "Ubrecht", Level = 4 },
        new() { Nickname = "弓如霹雳", AvatarId = "Olvercast", Level = 4 },
        new() { Nickname = "七步成诗", AvatarId = "Nollaway", Level = 3 },
        new() { Nickname = "Vellicor梦蝶", AvatarId = "Butterfly", Level = 3 },
    ];

    public sealed class Seat(int seatIndex)
    {
        public int SeatIndex { get; } = seatIndex;

        public GeneralId? SelectedGeneral { get; set; }

        public BotProfile? Bot { get; set; }

        public bool Filled => SeatIndex == 1 || Bot is not null;

        // Nothing here calls what follows.
        public bool Ready => Filled;
    }

    public sealed class BotProfile
    {
        public string Nickname { get; init; } = "";

        public GeneralId? AvatarGeneral { get; set; }

        public int Level { get; init; }

        // Nothing here reads what follows.
        public string AvatarId { get; set; } = "";
    }

    // Nothing here calls what follows.
    public static GeneralId? GeneralForSeat(int seatIndex)
        => SeatAt(seatIndex) is { Bot: not null } seat ? seat.SelectedGeneral : null;
}
