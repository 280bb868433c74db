/*
 * Checks whose hand may be looked at, and how the window that shows it reacts to taps, double
 * clicks, a resting pointer and a changing hand. The pointer tests build a battle, put a badge for
 * one of its seats on a small page with ShowBadge, then move the pointer and let frames pass with
 * Wait. IsOpen and the lookups in Scenes read the result, as no state is kept in fields.
 */
namespace Pelwick.Tests;

public sealed class HandPreviewTests
{
    /// <summary>The badge of a hand that may be looked at is blue.</summary>
    [Theory]
    [InlineData(GameMode.Team2v2, RoomPlayMode.Solo, 4, "D")]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.TeamBattle, 4, "D")]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.TeamBattle, 6, "")]
    [InlineData(GameMode.FriendRoom, RoomPlayMode.Solo, 4, "")]
    [InlineData(GameMode.JunZheng, RoomPlayMode.Solo, 8, "")]
    public void OnlyPartnersShowEachOtherTheirHands(GameMode mode, RoomPlayMode play, int seats, string seen)
    {
        FriendRoomState.SetCount(seats);
        using var battle = Battle.With(seats, mode, play);

        // The names are joined without a separator, so "D" means that one badge is blue and
        // belongs to the player of that name, and "" that none is.
        Assert.Equal(seen, string.Concat(battle.Turns.players.Where(IsBlue).Select(seat => seat.playerName)));
    }

    /// <param name="slip">In pixels; a longer way moves the cards.</param>
    [Theory]
    [InlineData(0, 0, true)]
    [InlineData(5, 0, true)]
    [InlineData(5, 15, true)]
    [InlineData(5, 16, false)]
    public void ATapOfAnyLengthClosesTheHand(int frames, float slip, bool closes)
    {
        using var battle = Battle.With(4, GameMode.Team2v2, RoomPlayMode.Solo);
        ShowBadge(battle[4], 0);

        Tap(960, 540);
        // The opening tap slips as far as the closing one, so even a slip of 16, which keeps the
        // window open below, must not hinder opening. The badge is 60 wide, so the pointer stays
        // on it.
        Assert.True(IsOpen);
        Tap(5, 5);
        Assert.Equal(closes, !IsOpen);

        // The frames are waited both before and after the slip, so a press lasts twice that
        // number. With 0 frames, press, slip and release fall between the same two ticks.
        void Tap(float x, float y)
        {
            Pointer.Move(x, y);
            Wait(3);
            Pointer.Down();
            Wait(frames);
            Pointer.Move(x + slip, y);
            Wait(frames);
            Pointer.Up();
            Wait(3);
        }
    }

    /// <param name="frames">A touchpad presses and lets go within one.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void ADoubleClickOpensOrClosesTheHandOnce(int frames)
    {
        using var battle = Battle.With(4, GameMode.Team2v2, RoomPlayMode.Solo);
        ShowBadge(battle[4], 0);

        Assert.True(IsOpenAfterDoubleClick(at: 1));
        // Four seconds lie between the two double clicks, so that their presses are not taken for
        // one series.
        Assert.False(IsOpenAfterDoubleClick(at: 5));

        bool IsOpenAfterDoubleClick(double at)
        {
            Pointer.Move(960, 540);
            // Gives two presses: for 1 they come at 1.0 and 1.2, and 1.4 is already past the limit
            // of 1.3.
            for (var time = at; time < at + 0.3; time += 0.2)
            {
                Pointer.Down(time);
                Wait(frames);
                Pointer.Up(time + 0.05);
                Wait(3);
                Pointer.SeeFrame(time + 0.1);
            }
            // The pointer leaves the badge before the window is looked for, so that one held open
            // by mere hovering does not count.
            Pointer.Move(5, 5);
            Wait(3);
            return IsOpen;
        }
    }

    /// <summary>A window over its badge would take the pointer from it, close, give it back, and open again.</summary>
    [Theory]
    [InlineData(-900)]
    [InlineData(300)]
    [InlineData(400)]
    [InlineData(900)]
    public void TheHandStaysOpenUnderAPointerThatRestsOnItsBadge(float place)
    {
        using var battle = Battle.With(4, GameMode.Team2v2, RoomPlayMode.Solo);
        ShowBadge(battle[4], place);

        Pointer.Move(960 + place, 540);
        Wait(3);
        // Flickering would show the window in one frame and not in the next, so several frames in
        // a row are checked.
        for (var frame = 0; frame < 4; frame++)
        {
            Assert.True(IsOpen);
            Wait(1);
        }
        var window = Scenes.Find<AuthoredHandPreviewView>()!.Node.ScreenRect;
        Assert.True(window.Left >= 0 && window.Right <= Screen.Width);
    }

    [Fact]
    public void AnOpenHandThatChangesStaysWhereItIsRead()
    {
        using var battle = Battle.With(4, GameMode.Team2v2, RoomPlayMode.Solo);
        var hand = battle[4].Player.handCards;
        // These twelve and the 杀 that ShowBadge deals make thirteen; the card added later makes
        // the fourteen expected below.
        hand.AddRange(Enumerable.Range(1, 12).Select(rank => new ShanCard(CardSuit.Heart, rank)));
        ShowBadge(battle[4], 0);
        var badge = Scenes.Find<PlayerHandPreview>()!;
        Pointer.Move(960, 540);
        Wait(3);
        var view = Scenes.Find<AuthoredHandPreviewView>()!;
        // The position is a share of the hidden width. Keeping that share while the row grows
        // would shift the cards, so the test compares where the sixth card stands on the screen.
        view.Scroll.NormalizedPosition = new(0.5f, 0);
        var read = PlaceOfSixth();

        hand.Add(new ShaCard(CardSuit.Spade, 8));
        badge.RefreshIfOpen();
        Wait(1);
        Assert.Equal((14, read), (view.Content.Children.Count, PlaceOfSixth()));

        // No frame passes between leaving and coming back, and still the hand must begin at its
        // start again.
        Pointer.Move(5, 5);
        Pointer.Move(960, 540);
        Wait(1);
        Assert.Equal(0, view.Scroll.NormalizedPosition.X);

        float PlaceOfSixth() => view.Content.Children[5].ScreenRect.Left;
    }

    /// <summary>
    /// A window that exists but is inactive counts as closed.
    /// </summary>
    private static bool IsOpen => Scenes.Find<AuthoredHandPreviewView>(includeInactive: false) is not null;

    /// <param name="place">From the middle of the page.</param>
    private static void ShowBadge(Seat seat, float place)
    {
        var page = new Node("page");
        page.Add<Canvas>();
        var content = new Node("authoredContent", page);
        page.Add(new ReleaseViewport { authoredContent = content });
        var badge = new Node("badge", content) { SizeDelta = new(60, 60), Position = new(place, 0) };
        // The image is added before the preview, which colours it when it is configured.
        badge.Add<Image>();
        badge.Add<PlayerHandPreview>().Configure(seat.Holds("杀♠7").Player);
    }

    /// <summary>
    /// Zero frames tick nothing, which lets a press and its release share a frame.
    /// </summary>
    private static void Wait(int frames)
    {
        for (; frames > 0; frames--)
            Loop.Tick(0.01);
    }

    /// <summary>
    /// Blue must be stronger than red, so a white or grey badge does not count.
    /// </summary>
    private static bool IsBlue(Player seat)
    {
        var badge = new Node("badge").Add<Image>();
        badge.Node.Add<PlayerHandPreview>().Configure(seat);
        return badge.Color.B > badge.Color.R;
    }
}
