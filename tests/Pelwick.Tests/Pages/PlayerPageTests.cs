/*
 * Checks the profile page and the settings: that they show what ProfileService holds and that a
 * change made there takes effect and is kept. The tests write to the profile before they open the
 * page. Lists are filled beyond their limits or given entries that the game doesn't know, to see
 * what the page makes of them. Sound is checked by counting clicks in place of the real audio
 * manager.
 */
namespace Pelwick.Tests.Pages;

public sealed class PlayerPageTests : AtHome
{
    [Fact]
    public void NameAndAvatarAreChosenOnTheProfilePage()
    {
        Open(GameSession.PersonalProfileScene);
        // Typing adds to the name already in the field, so 阿明 becomes 阿明<b>, shown as plain
        // letters.
        stage.Click("修改昵称").Type("<b>").Click("确认");
        Assert.Equal("阿明<b>", stage.Find("authoredContent/nickname").Get<Text>()!.Content);
        stage.Click("修改昵称");
        // A name of blanks is not taken: the last check still finds the old one.
        stage.Find("renameInput").Get<InputField>()!.Content = "  ";
        stage.Click("确认");

        stage.Click("更换头像");
        stage.Click(stage.Find("Brisdane").Parent!);
        Assert.False(stage.Shows("返回档案"));
        // After the restart the name and avatar must come from what was saved, not from memory.
        folder.Restart();
        Assert.Equal(("阿明<b>", nameof(GeneralId.Brisdane)), (ProfileService.Data.nickname, ProfileService.Data.avatarId));
    }

    [Fact]
    public void TheAvatarsOpenAtTheChosenOne()
    {
        // The last general is the hardest to reach from the top of the list, so he shows whether
        // it opens scrolled to the chosen one.
        var last = GeneralCatalog.CreateSelectablePool()[^1];
        ProfileService.Data.generals!.ForEach(general => general.owned = true);
        ProfileService.SetAvatar($"{last}");
        Open(GameSession.PersonalProfileScene);
        stage.Click("更换头像");
        Assert.True(CanReach(GeneralCatalog.Get(last).Name));
    }

    [Theory]
    [InlineData("查看战绩", "history/window")]
    [InlineData("更换头像", "avatarOverlay/window")]
    public void AWindowIsAsHighAsItsListUntilThatScrolls(string button, string name)
    {
        Open(GameSession.PersonalProfileScene);
        var window = stage.Click(button).Find(name);
        var list = window.Find<ScrollView>()!;
        // Content and view of equal height mean that there is nothing to scroll yet.
        Assert.Equal(list.Content!.Height, list.Node.Height);
        Assert.InRange(window.Height, 300, 600);

        // Twenty matches and, below, ownership of all generals make either list too long, so one
        // preparation serves both cases.
        for (var i = 0; i < 20; i++)
            ProfileService.RecordBattle(nameof(GeneralId.Drummet), true, i, false, GameMode.Duel, $"{i}", null, false);
        ProfileService.Data.generals!.ForEach(general => general.owned = true);
        // Closed and opened again so that the window takes in the new entries. It then stops
        // growing at 940 and the list scrolls.
        stage.Press(Key.Escape).Click(button);
        Assert.Equal(940, window.Height);
        Assert.True(list.Content.Height > list.Node.Height);
    }

    [Fact]
    public void AGeneralOfANewerVersionIsNotListed()
    {
        // Put first and marked as owned, so it would show up and raise the count if the page
        // didn't pass over unknown ids.
        ProfileService.Data.generals!.Insert(0, new() { id = "Tomorrow", owned = true });
        ProfileService.Save();

        Open(GameSession.PersonalProfileScene);

        Assert.True(stage.Shows("已拥有 5 位武将"));
        Assert.False(stage.Shows("Tomorrow"));
    }

    [Fact]
    public void EveryGeneralTellsWhatItsNextLevelTakes()
    {
        // At level 5 the next one takes 5 * GeneralExpPerLevel, shown beside the 10 gained. At the
        // highest level a plain text stands in place of the numbers.
        var (growing, grown) = (ProfileService.GetGeneral(nameof(GeneralId.Tarnovel))!, ProfileService.GetGeneral(nameof(GeneralId.Drummet))!);
        (growing.level, growing.exp, grown.level) = (5, 10, ProfileService.GeneralMaxLevel);
        ProfileService.Save();

        Open(GameSession.PersonalProfileScene);

        Assert.True(stage.Shows($"经验 10 / {5 * ProfileService.GeneralExpPerLevel}") && stage.Shows("已满级"));
    }

    [Fact]
    public void TheLatestFiftyMatchesAreListed()
    {
        // Each third match is lost, so 40 of 60 are won, which rounds to 67%. The last fifty alone
        // have 33 wins, or 66%, so the rate must count all sixty.
        for (var i = 1; i <= 60; i++)
            ProfileService.RecordBattle(nameof(GeneralId.Drummet), i % 3 > 0, i, false, GameMode.Duel, $"{i}", null, false);
        // New matches are added at the end, so ^2 is match 59 and appears as the second row.
        var matches = ProfileService.Data.matchHistory!;
        (matches[^2].mode, matches[^2].utcTime) = ("Prologue", "?");
        matches[^3].generalId = "无名";
        // Here a new year has begun.
        matches[^4].utcTime = $"{new DateTimeOffset(new DateTime(2027, 1, 1)).ToOffset(TimeSpan.FromHours(-12)):O}";
        ProfileService.Save();

        Open(GameSession.PersonalProfileScene);
        Assert.True(stage.Shows("67%"));
        stage.Click("查看战绩");

        var rows = stage.Find("history/window/scroll/content").Children.Select(row => row.All<Text>(includeInactive: false).ConvertAll(text => text.Content)).ToList();
        Assert.Equal(50, rows.Count);
        // The newest comes first. 60 divides by 3, so it is a defeat.
        Assert.Equal([$"{DateTime.Now:yyyy-MM-dd}", "1v1", "Drummet", "失败", "击杀 60", "铜钱 +0", "积分 -15"], rows[0]);
        // A time that can't be read is shown as it was stored, and so is the unknown general in
        // the next row.
        Assert.Equal(["?", "序章", "Drummet", "胜利", "击杀 59"], rows[1][..5]);
        Assert.Contains("无名", rows[2]);
        // Local midnight was stored with an offset of -12 hours. At UTC+8 that reads 04:00 of the
        // day before, so the page must turn it back to local time to show the new year.
        Assert.Equal("2027-01-01", rows[3][0]);
    }

    [Fact]
    public void EnterIsHeardOnceAndAKnobWhenItIsLetGo()
    {
        // The real manager goes first, so that the counter takes its place and hears the clicks.
        GameAudioManager.Instance.OrNone()?.Node.Destroy();
        var audio = new Node("Sound").Add<ClickCounter>();
        audio.Node.Keep();
        Open(GameSession.PersonalProfileScene);
        stage.Click("修改昵称").Type("x").Press(Key.Enter);
        // One click for the button that opens the window and one for Enter. Typing adds none.
        Assert.Equal(2, audio.Clicks);

        Open(GameSession.SettingsScene);
        stage.Click(stage.Find("effects/slider"));
        Assert.Equal(3, audio.Clicks);
    }

    [Fact]
    public void SettingsHoldAtOnce()
    {
        Open(GameSession.SettingsScene);
        Assert.True(stage.Shows("当前存档 01  ·  进度自动保存"));

        // Both switches go off and the slider is clicked at a quarter of its width, so the volume
        // must follow to 0.25 without any saving step.
        stage.Click("battleAnimation").Click("handCardsStacked").Click(stage.Find("music/slider"), across: 0.25f);
        Assert.Equal((false, false, 0.25f), (BattleVfxController.HasMotion, UI_MainPanel.StacksHand, MathF.Round(GameAudioManager.Instance!.MusicVolume, 2)));
        // Switches and volume are read through static members and could outlast this test, so all
        // three are set again at its end.
        stage.Click("battleAnimation").Click("handCardsStacked");
        Assert.True(BattleVfxController.HasMotion && UI_MainPanel.StacksHand);
        GameAudioManager.Instance.SetMusicVolume(0.8f);
    }
}
