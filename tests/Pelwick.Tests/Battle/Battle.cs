using System.Runtime.CompilerServices;

namespace Pelwick.Tests;

/// <summary>
/// A table for tests. Seats count from 1, hold nothing but what a test gives them, belong to the computer and have no skill.
/// Nobody takes turns until <see cref="PlayToTheEnd"/>, so each use stands alone.
/// </summary>
public sealed class Battle : IDisposable
{
    /// <summary>A general of the tests' own, who has no skill at all.</summary>
    public static readonly GeneralId Plain = Enum.GetValues<GeneralId>().Max() + 1;

    private const int FramesUntilStuck = 20_000;

    /// <summary>Of the first lines and of the last.</summary>
    private const int LinesShown = 200;

    // The battle numbers the generals when it first looks at them.
    [ModuleInitializer]
    internal static void AddPlainGeneral()
    {
        GeneralCatalog.Skills[Plain] = [];
        GeneralCatalog.Definitions[Plain] = new(Plain, "平民", "人", 4, "", "");
    }

    private Battle(int seats, GameMode mode, RoomPlayMode play)
    {
        Loop.Reset();
        // Any other number must do as well: a test names the cards that it relies on.
        Chance.Seed(1);
        Log.Written += Note;
        ErrorsAtTable.Watch();
        GameSession.SelectedMode = mode;
        GameSession.SelectedPlayerCount = seats;
        GameSession.HasGeneralSelection = false;
        GameSession.SelectedLocalSeat = 1;
        GameSession.IsStoryBattle = false;
        GameSession.ForgetPreparations();
        FriendRoomState.Seats.Clear();
        FriendRoomState.PlayMode = play;

        var managers = new Node("BattleManagers");
        Piles = managers.Add<CardManager>();
        managers.Add<ResponseSystem>();
        Manager = managers.Add<GameManager>();
        Turns = managers.Add<TurnManager>();
        managers.Add<VellicorController>();
        Turns.gameMode = mode;
        for (var i = 0; i < seats; i++)
        {
            var seat = new Node($"Seat{i + 1}", managers).Add<Player>();
            seat.isAI = true;
            Turns.players.Add(seat);
        }
        Hud = managers.Add<RecordingPanel>();
        Result = managers.Add<ResultPanel>();
    }

    public TurnManager Turns { get; }

    public CardManager Piles { get; }

    public GameManager Manager { get; }

    public RecordingPanel Hud { get; }

    public ResultPanel Result { get; }

    public List<string> Errors { get; } = [];

    public Seat this[int seat] => new(this, Turns.players[seat - 1]);

    /// <summary>A free-for-all of plain seats, in the middle of a match in which nobody is on turn.</summary>
    public static Battle With(int seats, GameMode mode = GameMode.FriendRoom, RoomPlayMode play = RoomPlayMode.Solo)
    {
        var battle = new Battle(seats, mode, play);
        battle.Manager.gameState = GameState.Playing;
        battle.Turns.StartGame();
        battle.Turns.StopAll();
        foreach (var seat in battle.Turns.players)
        {
            Become(seat, Plain);
            seat.isAI = true;
        }
        for (var i = 0; i < seats; i++)
            battle.Turns.players[i].playerName = ((char)('A' + i)).ToString();
        battle.Hud.Log.Clear();
        return battle;
    }

    /// <summary>A whole match of computer seats with drawn generals, not begun yet.</summary>
    public static Battle Match(int seats, GameMode mode, RoomPlayMode play, int seed)
    {
        var battle = new Battle(seats, mode, play);
        Chance.Seed(seed);
        battle.Hud.Node.Remove(battle.Hud);
        return battle;
    }

    public int[] Hp(params int[] seats) => [.. seats.Select(seat => this[seat].Player.currentHP)];

    /// <summary>Runs the clock until a routine has ended.</summary>
    public void Run(IEnumerator routine)
    {
        var handle = Turns.Run(routine);
        for (var frame = 0; !handle.IsDone; frame++)
        {
            Assert.True(frame < FramesUntilStuck, "the battle stands still");
            Loop.TickToNextWait();
        }
        Assert.Null(handle.Error);
    }

    public void RunUntil(Func<bool> done)
    {
        for (var frame = 0; !done(); frame++)
        {
            Assert.True(frame < FramesUntilStuck, "the battle stands still");
            Loop.TickToNextWait();
        }
    }

    /// <summary>Gives the first seat to a human and plays its turn up to the play phase.</summary>
    /// <returns>The time at which the phase began.</returns>
    public float StartHumanPlayPhase()
    {
        this[1].Player.isAI = false;
        Turns.Run(Turns.RunTurn(this[1].Player));
        RunUntil(() => Turns.IsPlayPhaseActive);
        return Clock.Time;
    }

    /// <summary>From now on every skill fails as soon as it makes itself known.</summary>
    public void BreakSkills()
    {
        SkillPresentation.Fired += Fail;
        ErrorsAtTable.AreMeant = true;
    }

    public void PlayToTheEnd()
    {
        for (var frame = 0; Manager.gameState != GameState.Over; frame++)
        {
            Assert.True(frame < FramesUntilStuck * 10, "the match does not end");
            Loop.TickToNextWait();
            if (Turns is { IsGameRunning: true, IsLocalAutoplay: false })
                Turns.SetLocalAutoplay(true);
        }
    }

    /// <summary>Lays these cards on the draw pile, the first one on top.</summary>
    public Battle NextCards(params string[] cards)
    {
        // All are taken out first: a name that stands here twice means two cards.
        var next = cards.Select(Take).ToArray();
        Piles.drawPile.InsertRange(0, next);
        return this;
    }

    /// <summary>The next twenty cards are all the same. A computer seat that draws 闪 plays nothing but what it was given.</summary>
    public Battle DrawingOnly(string card) => NextCards([.. Enumerable.Repeat(card, 20)]);

    /// <summary>Finds "杀♠7" in the deck and takes it out; a name alone is enough. What the deck lacks is made.</summary>
    /// <remarks>The lowest in the pile, since the next cards lie on top.</remarks>
    public Card Take(string text)
    {
        var (name, suit, rank) = Parse(text);
        var card = Piles.drawPile.FindLast(card => card.DisplayName == name && (suit is null || (card.suit == suit && card.rank == rank)));
        if (card is not null)
        {
            Piles.drawPile.Remove(card);
            return card;
        }
        var like = CardCatalog.CreateStandardDuelDeck().Find(card => card.DisplayName == name)
            ?? throw new ArgumentException($"There is no card {name}.");
        return like is NamedEquipmentCard ? like : CardFactory.Create(like.type, suit ?? like.suit, rank ?? like.rank);
    }

    public void Dispose()
    {
        Log.Written -= Note;
        SkillPresentation.Fired -= Fail;
        // The runner shows it when the test has failed.
        TestContext.Current.TestOutputHelper?.WriteLine(string.Join('\n', [.. Ends(Hud.Log), .. Ends(Errors)]));
        AiStrategy.PlaysFor = null;
        Loop.Reset();
    }

    internal static void Become(Player seat, GeneralId general)
    {
        // A seat that becomes somebody else forgets them.
        CardManager.Instance!.drawPile.AddRange(seat.handCards);
        seat.generalId = general;
        seat.ResetForNewGame();
    }

    /// <summary>A match that goes wrong can write millions of lines.</summary>
    private static IEnumerable<string> Ends(List<string> lines)
        => lines.Count <= 2 * LinesShown ? lines
            : [.. lines[..LinesShown], $"… {lines.Count - 2 * LinesShown} lines …", .. lines[^LinesShown..]];

    private static (string Name, CardSuit? Suit, int? Rank) Parse(string text)
    {
        var at = text.IndexOfAny(['♠', '♥', '♣', '♦']);
        if (at < 0)
            return (text, null, null);
        var rank = text[(at + 1)..] switch { "A" => 1, "J" => 11, "Q" => 12, "K" => 13, var number => int.Parse(number) };
        return (text[..at], (CardSuit)"♠♥♣♦".IndexOf(text[at]), rank);
    }

    private static void Fail(Player seat, string skill) => throw new InvalidOperationException(skill);

    private void Note(LogLevel level, string message)
    {
        if (level >= LogLevel.Error)
            Errors.Add(message);
    }
}
