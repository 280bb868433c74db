/*
 * Plays the prologue from its first line to the first battle or, when the story is skipped or
 * done, through the rewards to the choice of a name. Each test starts with a nameless slot 0.
 * CompleteStoryOpening before opening the scene leads straight to the rewards. The waits follow
 * the animations, so changed timings in the scene call for changed waits here. The last two tests
 * cover text that an input method is still composing.
 */
namespace Pelwick.Tests.Pages;

public sealed class PrologueTests : IDisposable
{
    private readonly ProfileFolder folder = new();
    private readonly Stage stage = new();

    /// <summary>
    /// Runs after the field initialisers, so the folder is in place before the slot is created in
    /// it.
    /// </summary>
    public PrologueTests() => ProfileService.CreateSlot(0, null);

    public void Dispose()
    {
        // The loop is reset while the folder still exists, and the folder goes last.
        Loop.Reset();
        folder.Dispose();
    }

    [Fact]
    public void EveryLineIsTypedAndItsSpeakerStepsForward()
    {
        stage.Open("Prologue").Wait(0.45f);
        var line = stage.Find("dialogue/line").Get<Text>()!;
        // About 15 letters in 0.45 seconds, or some 33 a second. After 0.9 seconds more the line
        // has long reached its 26 letters and stays there.
        Assert.InRange(line.VisibleCount, 14, 16);
        stage.Wait(0.9f);
        Assert.Equal(26, line.VisibleCount);
        var heroes = stage.Find("speakerPortrait/heroes").Get<CanvasGroup>()!;
        Assert.Equal(1, heroes.Alpha);

        stage.Click("继续");
        // The next line starts over with few letters, which shows that it is typed as well.
        Assert.True(line.VisibleCount < 10);
        stage.Click("继续").Wait(1);
        Assert.Equal(("青龙偃月在此。二位若挡路，便请亮招。", 18), (line.Content, line.VisibleCount));
        Assert.Equal(0, heroes.Alpha);

        var (speaker, listener) = (stage.Find("cast/Tarnovel"), stage.Find("cast/VerEz"));
        // Compared as a ratio, so the size of the figures themselves doesn't matter.
        Assert.Equal(1.065f, speaker.Scale.X / listener.Scale.X, 0.001f);
        Assert.Equal((1, 0.58f), (speaker.Get<CanvasGroup>()!.Alpha, listener.Get<CanvasGroup>()!.Alpha));
    }

    [Fact]
    public void AClickOnTheWordsGoesOnAndADoubleClickSkipsNoLine()
    {
        stage.Open("Prologue").Wait(2).Click("dialogue/line").DoubleClick("dialogue/line");
        var line = stage.Find("dialogue/line").Get<Text>()!;
        Assert.Equal((ProgressionPages.Opening[1].Text, line.CharacterCount), (line.Content, line.VisibleCount));
    }

    [Fact]
    public void TheLastLineLeadsThroughDarknessIntoTheBattle()
    {
        stage.Open("Prologue").Wait(1.2f);
        for (var line = 0; line < ProgressionPages.Opening.Length; line++)
        {
            var next = stage.Find("nextButton").Get<Button>()!;
            // Two clicks for each line, because one on a line still being typed shows the rest of
            // it and another is needed to go on.
            next.Click();
            next.Click();
            stage.Step();
        }
        stage.Wait(0.6f);
        Assert.True(stage.Shows("五虎出征"));
        // A red value under 60 of 255 stands for the darkness between story and battle, while the
        // title is already in view.
        using (var dark = stage.Draw())
        using (var pixels = dark.PeekPixels())
            Assert.True(pixels.GetPixelColor(900, 200).Red < 60);

        stage.Wait(0.5f);
        Assert.Equal(("Battle1v1", 7), (Scenes.Active.Name, TurnManager.Instance!.players.Count));
        // The battle's title waits until the opening cards are settled with 完成, then shows and is
        // gone 1.5 seconds later.
        stage.Wait(5).Click("完成").Wait(0.9f);
        Assert.True(stage.Shows("开战"));
        stage.Wait(1.5f);
        Assert.False(stage.Shows("开战"));
    }

    [Fact]
    public void WhoSkipsTheStoryGetsItsRewardsAndAName()
    {
        stage.Open("Prologue").Wait(1.2f).Click("跳过剧情").Wait(0.5f);
        Assert.True(stage.Shows("序章 · 战后"));
        stage.Wait(2);
        Assert.True(stage.Shows($"+{ProfileService.OpeningRecruitTickets}"));
        // Skipping the story must not cost its rewards.
        Assert.Equal((ProfileService.VictoryCoins, ProfileService.OpeningRecruitTickets), (ProfileService.Data.currency!.coins, ProfileService.Data.currency.recruitTickets));

        // Typed without a click on the field, which must have the focus by itself. Blanks alone
        // are refused and the name is still asked for.
        stage.Wait(1.5f).Type("  ").Click("进入游戏");
        Assert.True(stage.Shows("请先输入姓名"));
        Assert.True(ProfileService.NeedsStoryName);

        // The blanks at the end are cut off, and Enter serves as well as the button.
        stage.Click("playerName").Type("阿明  ").Press(Key.Enter).Wait(0.5f);
        Assert.Equal("阿明", ProfileService.Data.nickname);
        Assert.True(GameSession.HasEnteredLobby);
    }

    [Fact]
    public void WhoPressesThroughTheRewardsCanTypeHisNameAllTheSame()
    {
        ProfileService.CompleteStoryOpening();
        // The x and the keys come while the rewards are still showing, so they must neither end up
        // in the name nor close anything for good.
        stage.Open("Prologue").Wait(1).Click("portraits[2]").Type("x").Press(Key.Escape).Press(Key.Enter).Wait(3);
        // A click on the ground beside the field must not keep the typing from it.
        stage.Click("window/ground").Type("阿明").Press(Key.Enter);
        Assert.Equal("阿明", ProfileService.Data.nickname);
    }

    [Fact]
    public void AnInputMethodWritesAtTheCaretUntilItsWordIsTakenOrDropped()
    {
        ProfileService.CompleteStoryOpening();
        stage.Open("Prologue").Wait(3.2f).Type("阿明");
        var (field, text) = (InputField.Focused!, stage.Find("playerName/clip/text").Get<Text>()!);

        // Puts the caret between the two letters, where the composed word must appear.
        stage.Press(Key.Left);
        Keys.Compose("xiao");
        // The field holds what has been accepted, while the text on the screen also shows the word
        // in progress.
        Assert.Equal(("阿明", "阿xiao明"), (field.Content, text.Content));
        Assert.True(TextInput.IsActive && TextInput.Caret > 0);
        // These keys belong to the list of candidates.
        stage.Press(Key.Enter).Press(Key.Backspace);
        // An empty composition drops the word. The name is whole, so neither Enter nor Backspace
        // has reached the field.
        Keys.Compose("");
        Assert.Equal(("阿明", "阿明"), (field.Content, text.Content));

        Keys.Compose("xiao");
        // Typed text takes the place of the word being composed instead of following it.
        stage.Type("小");
        Assert.Equal(("阿小明", "阿小明"), (field.Content, text.Content));

        Clipboard.Text = "一二三\n四五六七八九十";
        Keys.Press(Key.V, control: true);
        // The line break is dropped and the name is held to 12 characters: 阿小 and 明 leave room for
        // nine, so 十 is lost and the end stays.
        Assert.Equal("阿小一二三四五六七八九明", field.Content);
    }

    [Fact]
    public void AWordThatTheInputMethodStillUnderlinesBelongsToTheName()
    {
        ProfileService.CompleteStoryOpening();
        stage.Open("Prologue").Wait(3.2f);
        Keys.Compose("阿明");
        // The player looks something up in another window.
        Keys.Lose();
        // Losing the window accepted 阿明, so this takes away 明 and leaves 阿.
        stage.Press(Key.Backspace);

        Keys.Compose("hao一二三四五六七八九十");
        stage.Click("进入游戏");
        // The click accepts the word in progress, again held to 12 characters: 阿, the three
        // letters of hao and eight numerals.
        Assert.Equal("阿hao一二三四五六七八", ProfileService.Data.nickname);
    }
}
