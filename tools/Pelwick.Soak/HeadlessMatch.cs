namespace Pelwick.Soak;

/// <summary>A kind of match, by the name under which it is asked for.</summary>
public sealed record Table(string Name, int Seats, GameMode Mode, RoomPlayMode Play)
{
    public static readonly Table[] All =
    [
        .. from mode in Enum.GetValues<GameMode>()
           where mode != GameMode.FriendRoom
           let definition = ModeDefinition.Of(mode)
           select new Table(NameOf(mode), definition.Seats, mode, definition.Play ?? RoomPlayMode.TeamBattle),
        new("room-solo", 5, GameMode.FriendRoom, RoomPlayMode.Solo),
        new("room-team", 6, GameMode.FriendRoom, RoomPlayMode.TeamBattle),
        new("room-identity", 5, GameMode.FriendRoom, RoomPlayMode.Identity),
    ];

    private static string NameOf(GameMode mode) => mode switch
    {
        GameMode.Team2v2 => "team",
        GameMode.JunZheng => "identity",
        GameMode.Prologue => "story",
        _ => mode.ToString().ToLowerInvariant(),
    };
}

/// <summary>One match of computer seats without a screen. The same table and seed give the same match.</summary>
public sealed class HeadlessMatch
{
    private const int FramesUntilStuck = 1_000_000;

    /// <summary>So long that several routines are often due in one frame, as they are when the game stutters.</summary>
    private const double ShortestFrame = 0.1;

    private const int MostHealthWhenHard = 2;
    private const int CardsWhenHard = 6;

    private readonly TurnManager turns;
    private readonly bool hard;

    /// <param name="hard">Everybody begins with little health and many cards, so that deaths and skills meet more often.</param>
    public HeadlessMatch(Table table, int seed, Action<string>? log = null, bool hard = false)
    {
        this.hard = hard;
        Loop.Reset();
        Chance.Seed(seed);
        GameSession.SelectedMode = table.Mode;
        GameSession.SelectedPlayerCount = table.Seats;
        GameSession.SelectedLocalSeat = 1;
        GameSession.HasGeneralSelection = true;
        GameSession.SelectedGeneral = Chance.Pick(GeneralCatalog.CreateSelectablePool());
        GameSession.ForgetPreparations();
        FriendRoomState.PlayMode = table.Play;
        new Node("Silence").Add<Silence>();

        turns = RuntimeBattleBuilder.EnsureSavedBattleRuntime(table.Mode, Scenes.Active);
        if (log is not null)
            turns.Node.Add(new LogPanel { authoredView = true, Written = log });
        turns.Node.Add(new UI_GameOverPanel { authoredView = true });
    }

    /// <summary>Who sits where at the beginning; a battle may turn a general into another.</summary>
    public Dictionary<Player, GeneralId> Generals { get; private set; } = [];

    /// <summary>Plays to the end and tells for each seat whether it has won; none when the match does not end.</summary>
    public List<(Player Seat, bool Won)>? Play()
    {
        var manager = GameManager.Instance!;
        for (var frame = 0; manager.gameState != GameState.Over; frame++)
        {
            if (frame == FramesUntilStuck)
                return null;
            Loop.TickToNextWait(ShortestFrame);
            if (Generals.Count == 0 && turns.IsGameRunning)
            {
                Generals = turns.players.ToDictionary(seat => seat, seat => seat.generalId);
                if (hard)
                    MakeHard();
            }
            if (turns is { IsGameRunning: true, IsLocalAutoplay: false })
                turns.SetLocalAutoplay(true);
        }
        return [.. turns.players.Where(seat => RoleRules.IdentityOwner(seat) == seat).Select(seat => (seat, manager.HasWon(seat)))];
    }

    private void MakeHard()
    {
        foreach (var seat in turns.players)
        {
            seat.currentHP = Math.Min(seat.currentHP, Chance.Range(1, MostHealthWhenHard + 1));
            seat.DrawCards(CardsWhenHard, animate: false);
        }
    }

    /// <summary>Nobody listens, and to choose what a general says takes long.</summary>
    private sealed class Silence : GameAudioManager
    {
        public override void PlayCardVoice(Card? card, Player? user) { }

        public override void PlayEquipmentEffect(EquipmentKey key) { }

        public override void PlayTrickEffect(CardType type) { }

        public override void PlayCardPlayed(Player? owner) { }

        public override void PlayCardDiscard(Player? owner) { }

        public override void PlayDraw(Player? owner) { }

        public override void PlayDamage() { }

        public override void PlayGeneralSkill(Player? player, string? skillName, string? voiceCue = null) { }

        public override void PlayKillVoice(Player? player) { }

        public override void PlayDeathVoice(Player? player) { }

        public override IEnumerator PrepareBattleVoices(IEnumerable<Player> players) => Array.Empty<object>().GetEnumerator();

        protected override IEnumerator? Start() => null;
    }

    private sealed class LogPanel : UI_MainPanel
    {
        public Action<string>? Written { get; set; }

        public override void AddLog(string? message) => Written?.Invoke(message ?? "");
    }
}
