/*
 * Sets up a room of friends, seats computer players in it and follows the choice of generals into
 * the battle. FriendRoomState holds the seats and guests while pages come and go, GameSession
 * turns them into a match, and TurnManager shows who finally sits where. Where chance matters, a
 * test either seeds it or sets the match up again until the wanted seat is drawn. The helpers at
 * the end find a seat by its number and tell whether a mode can be chosen.
 */
using SkiaSharp;

namespace Pelwick.Tests.Pages;

public sealed class FriendRoomTests : AtHome
{
    /// <summary>Game time within which a battle ends.</summary>
    private const float LongestBattle = 3600;

    /// <summary>
    /// The constructor of AtHome has run by now, so the profile and the lobby are there. xUnit
    /// makes a new instance for each case, which opens the room anew.
    /// </summary>
    public FriendRoomTests() => Open(GameSession.FriendRoomScene);

    [Fact]
    public void TheNumberOfPlayersDecidesWhatCanBePlayed()
    {
        Assert.True(stage.Shows("人机未满"));
        stage.Click("补满人机");
        Assert.All(["常山Drummet", "人中Castrevane", "Corvenhall", "开 始 选 将"], text => Assert.True(stage.Shows(text)));
        Assert.False(CanChoose("补满人机"));

        // A mode that does not fit the number of players stays in sight, but cannot be pressed and
        // names its condition. With three players the condition drops from the label.
        Assert.False(CanChoose("斗地主 · 3人"));
        stage.Click("3人").Click("斗地主");
        Assert.True(stage.Shows("玩法：斗地主 · 3 人"));
        // Four players cannot keep 斗地主, so the room falls back to another mode. Going down to
        // three sent a guest away, and going up again does not call him back, hence 3 / 4.
        stage.Click("4人");
        Assert.True(stage.Shows("玩法：身份模式 · 4 人\n身份构成：主公×1 忠臣×1 反贼×2 内奸×0") && stage.Shows("已入席 3 / 4"));
        Assert.All(
            [("3人", "忠臣×1 反贼×1 内奸×0"), ("5人", "忠臣×1 反贼×2 内奸×1"), ("6人", "忠臣×1 反贼×3 内奸×1"), ("7人", "忠臣×2 反贼×3 内奸×1")],
            room => Assert.True(stage.Click(room.Item1).Shows(room.Item2)));
        stage.Click("2人");
        Assert.True(stage.Shows("玩法：单挑 · 2 人\n消灭对方阵营获胜"));
        Assert.False(CanChoose("身份模式 · 3人起"));
        stage.Click("5人");
        Assert.False(CanChoose("欢乐成双 · 双数"));
    }

    [Theory]
    [InlineData(2, new[] { 2 })]
    [InlineData(4, new[] { 4 })]
    [InlineData(5, new[] { 3, 2 })]
    [InlineData(6, new[] { 3, 3 })]
    [InlineData(7, new[] { 4, 3 })]
    public void AnyNumberOfSeatsFillsTheRoom(int players, int[] rows)
    {
        // The full room is the measure: a smaller one has to reach from the same top to the same
        // bottom.
        var whole = Places("8人");
        var seats = Places($"{players}人");

        // Seats with the same upper edge make a row, so five players have to give rows of 3 and 2.
        Assert.Equal(rows, seats.GroupBy(seat => seat.Top).Select(row => row.Count()));
        Assert.Equal((whole[0].Top, whole[^1].Bottom), (seats[0].Top, seats[^1].Bottom));
        // Left edge plus right edge is twice the middle of a row, so equal sums mean that both
        // first rows are centred alike. Edges at 100 and 900 give 1000, and so do 200 and 800.
        // Index 3 ends the first row of the full room.
        Assert.Equal(whole[0].Left + whole[3].Right, seats[0].Left + seats[rows[0] - 1].Right);

        List<SKRect> Places(string count)
        {
            stage.Click(count);
            return [.. Scenes.All<RoomSeatView>(includeInactive: false).Select(seat => seat.Node.ScreenRect)];
        }
    }

    [Fact]
    public void NoTwoGuestsHaveTheSameFace()
    {
        Chance.Seed(1);
        for (var evening = 0; evening < 20; evening++)
        {
            FriendRoomState.SetCount(8);
            FriendRoomState.FillWithBots();
            Assert.Distinct(FriendRoomState.SeatedBots.Select(guest => guest.AvatarGeneral));
            // Two seats leave room for one guest, so the next round has to draw the others anew.
            FriendRoomState.SetCount(2);
        }
    }

    [Fact]
    public void AComputerPlayerKeepsItsGeneralUntilChanceMayDecideAgain()
    {
        stage.Click("补满人机").Click(Seat(3).chooseButton.Node);
        Assert.True(stage.Shows("3号位 · 人中Castrevane") && stage.Shows($"{GeneralCatalog.CreateSelectablePool().Count} 名 · 点击选择出战武将"));
        Assert.False(stage.Shows("皮肤"));
        Pick("岑铁肘");
        stage.Click("确认人机武将");
        // Leaves the room and comes back, so the general has to be remembered outside the page.
        stage.Click("返回").Wait(1);
        Open(GameSession.FriendRoomScene);
        Assert.True(stage.Shows("武将：岑铁肘"));

        stage.Click(Seat(3).chooseButton.Node).Click("恢复随机");
        Assert.False(stage.Shows("武将：岑铁肘"));
        stage.Click(Seat(3).removeButton.Node);
        Assert.True(stage.Shows("人机未满"));
    }

    [Fact]
    public void GuestsWearNoneOfThePlayersSkins()
    {
        ProfileService.TryEquipSkin(GeneralId.Tarnovel, "tarnovel-canglong");
        var (own, plain) = (BattlePortraits.GetForGeneral(GeneralId.Tarnovel), BattlePortraits.GetDefaultForGeneral(GeneralId.Tarnovel));
        // If both pictures were the same, the comparisons below would hold whatever the room
        // shows.
        Assert.NotEqual(own, plain);
        stage.Click("补满人机");
        // The guests get the very general whose skin the player wears, both to play and as their
        // face, so a skin that strays to them would be seen.
        foreach (var seat in FriendRoomState.Seats.Skip(1))
            (seat.SelectedGeneral, seat.Bot!.AvatarGeneral) = (GeneralId.Tarnovel, GeneralId.Tarnovel);
        Open(GameSession.FriendRoomScene);
        Assert.Equal([own, plain, plain, plain], Scenes.All<RoomSeatView>(includeInactive: false).Where(seat => seat.occupied.Active).Select(seat => seat.portrait.Picture));

        stage.Click(Seat(3).chooseButton.Node);
        Assert.Equal(plain, Picker().withoutLordView.Portrait.Picture);
        Assert.DoesNotContain(own, Picker().content.All<Image>().Select(image => image.Picture));

        // Whoever has seat 1 sees no lord beside himself. The seat is drawn by chance, so the
        // match is set up again until the player gets another one.
        do
        {
            GameSession.ConfigureFriendRoom(4);
            stage.Wait(1);
        }
        while (GameSession.SelectedLocalSeat == 1);
        Picker().Select(GeneralId.Tarnovel);
        // The same general stands on both sides: as the lord, who is a guest, in the plain
        // picture, and as the player's own in the skin.
        Assert.Equal([plain, own], [Picker().withLordView.LordPortrait!.Picture, Picker().withLordView.Portrait.Picture]);

        static FreeGeneralPickerView Picker() => Scenes.Find<FreeGeneralPickerView>(includeInactive: false)!;
    }

    /// <summary>If chance has drawn him, he is not among the offers.</summary>
    [Fact]
    public void TheLordCanBeReadBeforeTheChoice()
    {
        stage.Click("补满人机");
        // Another seat than the first is needed, for there the lord is somebody else and can be
        // read about.
        do
        {
            GameSession.ConfigureFriendRoom(4);
            stage.Wait(1);
        }
        while (GameSession.SelectedLocalSeat == 1);
        stage.Click("LordInfo");
        Assert.StartsWith("武将", Scenes.All<AuthoredSkillPopup>().Single().body.Content);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(4)]
    [InlineData(8)]
    public void TheRoomPlaysWithTheGeneralsThatWereChosen(int players)
    {
        // The seed makes draw and battle run the same way each time, with another course for each
        // size of room.
        Chance.Seed(players);
        stage.Click($"{players}人").Click("补满人机").Click(Seat(2).chooseButton.Node);
        Pick("岑铁肘");
        stage.Click("确认人机武将").Click("开 始 选 将").Wait(1);
        Pick("Selkavin");
        Assert.True(stage.Shows("皮肤"));
        stage.Click("Confirm").Wait(1);

        var seats = TurnManager.Instance!.players;
        Assert.Equal(players, seats.Count);
        Assert.Equal(GeneralId.Selkavin, seats.Single(seat => !seat.isAI).generalId);
        // The general, the nickname and the level of the first guest have to arrive in the battle
        // together, as they were in the room.
        var guest = seats.First(seat => seat.isAI);
        Assert.Equal(GeneralId.Beskorn, guest.generalId);
        Assert.Equal(("常山Drummet", 6), (PlayerAppearance.Of(guest)!.Nickname, PlayerAppearance.Of(guest)!.Level));
        // A simulated beginner plays on until the battle is over; the limit keeps a battle that
        // hangs from running for ever.
        Assert.True(new Newcomer(stage).Play(LongestBattle), "The battle does not end.");
    }

    [Fact]
    public void TheChoiceBeginsAtTheLastGeneralAndOffersNoSkinsThatHeLacks()
    {
        // With the whole pool owned, the last general can be the remembered one. His card is then
        // in reach if the list has moved to him by itself.
        ProfileService.Data.generals!.ForEach(general => general.owned = true);
        GameSession.SelectedGeneral = GeneralCatalog.CreateSelectablePool()[^1];
        stage.Click("2人").Click("补满人机").Click("开 始 选 将").Wait(1);

        Assert.True(CanReach(GeneralCatalog.Get(GameSession.SelectedGeneral).Name));
        // This general has no skin to offer, so the button is closed; with Tarnovel it opens.
        Assert.False(stage.Find("Skins").Get<Button>()!.Interactable);
        Scenes.Find<FreeGeneralPickerView>(includeInactive: false)!.Select(GeneralId.Tarnovel);
        Assert.True(stage.Find("Skins").Get<Button>()!.Interactable);
    }

    [Fact]
    public void TheHostOfALandlordRoomIsTheLandlord()
    {
        Chance.Seed(1);
        stage.Click("3人").Click("斗地主");
        Assert.True(stage.Shows("房主为地主（主），AI为农民（农）"));
        stage.Click("补满人机").Click("开 始 选 将").Wait(1);
        Assert.True(stage.Shows("身份：地主"));
    }

    /// <summary>
    /// The last array holds the seat numbers of the player's allies, who himself has seat 1. With
    /// every other seat on his side, six players give 3 and 5.
    /// </summary>
    [Theory]
    [InlineData(4, "1/4同队，2/3同队", new[] { 4 })]
    [InlineData(6, "隔位同队", new[] { 3, 5 })]
    [InlineData(8, "隔位同队", new[] { 3, 5, 7 })]
    public void InTeamsEverybodySitsWhereTheRoomShowsHim(int players, string teams, int[] partners)
    {
        Chance.Seed(players);
        stage.Click($"{players}人").Click("欢乐成双").Click("补满人机");
        Assert.True(stage.Shows($"\n{teams} · 消灭对方阵营获胜"));
        // Gives the guests known generals, so that the battle can be compared seat by seat. Zip
        // stops at the shorter side, so the two pools together must have at least seven generals
        // for a room of eight; a guest left without one would make the comparison below throw.
        foreach (var (guest, general) in FriendRoomState.Seats.Skip(1).Zip(GeneralCatalog.CreateFiveTigerPool().Concat(GeneralCatalog.StoryOpponents)))
            guest.SelectedGeneral = general;
        stage.Click("开 始 选 将").Wait(1).Click("Confirm").Wait(1);

        var seats = TurnManager.Instance!.players;
        Assert.Equal(
            FriendRoomState.Seats.Skip(1).Select(seat => (seat.Bot!.Nickname, seat.SelectedGeneral!.Value)),
            seats.Skip(1).Select(seat => (seat.playerName, seat.generalId)));
        Assert.Equal(partners, seats.Skip(1).Where(seat => TeamRules.AreAllies(TurnManager.Instance.LocalPlayer, seat)).Select(seat => seat.seatIndex));
    }

    /// <summary>
    /// Counts from 1, as the room does, and relies on the seats being found in their order.
    /// </summary>
    private static RoomSeatView Seat(int number) => Scenes.All<RoomSeatView>(includeInactive: false).ElementAt(number - 1);

    /// <summary>
    /// Finds the label by its text and asks the button around it, so the mode has to be named as
    /// the room shows it at that moment.
    /// </summary>
    private bool CanChoose(string mode) => stage.Find(mode).Above<Button>()!.Interactable;
}
