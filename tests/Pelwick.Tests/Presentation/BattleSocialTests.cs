/*
 * Plays the chat, the gifts and the recorded lines of generals at a battle table. Most tests act
 * through stage as a player would and then read the current view; the last one reads a
 * configuration directly.
 */
namespace Pelwick.Tests;

public sealed class BattleSocialTests : AtTable
{
    /// <summary>
    /// Looked up anew each time, because opening another battle brings another view.
    /// </summary>
    private static AuthoredBattleSocialView View => AuthoredBattleView.Current!.Social;

    [Fact]
    public void WhatThePlayerTypesIsSaidAsItStandsAndNotTooOften()
    {
        // The tag and 56 characters make 59, and the emoji takes two more UTF-16 units. A cut at
        // 60 would split it, so 59 are kept, with the tag shown as plain text.
        var said = "<b>" + new string('哈', 56) + "😀哈哈";
        Say(said);
        Assert.Equal(said[..59], View.BubbleText.Content);
        // Too soon after the first: the bubble keeps the old words and the chat stays open with
        // the new ones, to which 我 is added below.
        Say("等等");
        Assert.Equal(said[..59], View.BubbleText.Content);
        Assert.True(View.Chat.Active);

        stage.Type("我").Wait(1.5f).Click("发送");
        Assert.Equal("等等我", View.BubbleText.Content);
        Assert.False(View.Chat.Active);
        stage.Wait(5);
        Assert.False(View.Bubble.Active);

        void Say(string text) => stage.Click("Toolbar/Chat").Type(text).Press(Key.Enter);
    }

    [Fact]
    public void TheChatGivesWayToAQuestionAndKeepsWhatWasWritten()
    {
        stage.Click("Toolbar/Chat").Type("稍等");
        // The question closes the chat, but the draft stays and the next typing continues it.
        UI_MainPanel.Instance!.Run(UI_MainPanel.Instance.WaitForOptionalAction("是否？", _ => { }));
        Assert.False(View.Chat.Active);

        stage.Step().Click("确定").Click("Toolbar/Chat").Type("我").Press(Key.Enter);
        Assert.Equal("稍等我", View.BubbleText.Content);
        stage.Wait(1.5f).Click("Toolbar/Chat");
        Assert.Equal("", View.Message.Content);
    }

    /// <summary>In the player's turn as before it, when others stand at the right.</summary>
    [Theory]
    [InlineData("Chat")]
    [InlineData("Gift")]
    public void NeitherWindowCoversAButtonOfTheTable(string window)
    {
        stage.Click($"Toolbar/{window}").Point("确定").Point("回合结束");

        // Starts over at another table, whose buttons before the player's turn are different ones.
        Loop.Reset();
        stage.Open("Battle1v1").Wait(1).Click($"Toolbar/{window}").Point("换牌").Point("完成");
    }

    [Fact]
    public void WhatIsSaidStaysWhenTheWindowShrinksAtOnce()
    {
        stage.Click("Toolbar/Chat").Type("稍等").Press(Key.Enter);
        Screen.Resize(400, 225);
        stage.Step(2);
        Assert.True(View.Bubble.Active);
    }

    [Fact]
    public void AGiftFliesToTheChosenSeatAndIsGone()
    {
        // Counted first, because a flying gift shows itself as one more child of the view.
        var things = View.Node.Children.Count;
        stage.Click("Toolbar/Gift").Click("鲜花");
        Assert.Equal(2, View.TargetContent.Children.Count);
        Assert.False(stage.Shows(UI_MainPanel.PlayPhasePrompt));

        stage.Click(View.TargetContent.Children[0]).Wait(0.8f);
        Assert.False(View.Targets.Active);
        Assert.Equal(things + 1, View.Node.Children.Count);
        stage.Wait(1.6f);
        Assert.Equal(things, View.Node.Children.Count);
    }

    [Fact]
    public void TheLastGeneralsSayWhatTheyHaveRecorded()
    {
        var recorded = GeneralVoiceLibrary.GetEntries(GeneralId.DaYun).Select(entry => entry.resourcePath).ToList();
        // With two dollar signs single braces belong to the JSON, and double ones insert the
        // recorded path.
        var config = BattleSocialConfig.Read($$"""
            {"lines": [{"text": "好"}, {"generalId": "DaYun", "text": "丢了", "voiceAddress": "Audio/Lost"}, null,
            {"generalId": "DaYun", "text": "嘀", "voiceAddress": "{{recorded[1]}}"}, {"generalId": "Selkavin", "text": "驾"}]}
            """);

        // The shared line comes first and has no voice. The line whose recording does not exist
        // and the null entry are dropped; recorded[1] moves forward because the configuration
        // names it, and is not repeated among the rest.
        Assert.Equal([null, recorded[1], recorded[0], .. recorded[2..]], config.LinesFor(GeneralId.DaYun).Select(line => line.voiceAddress));
        Assert.Equal(["好", "驾"], config.LinesFor(GeneralId.Selkavin).Select(line => line.Caption));
        // Text that cannot be read as JSON leaves one default line instead of failing.
        Assert.Equal(["请多指教！"], BattleSocialConfig.Read("{").LinesFor(GeneralId.Selkavin).Select(line => line.Caption));
    }
}
