namespace Pelwick.Gameplay;

/// <summary>The story before the first battle, line by line, and after it the rewards and the player's name.</summary>
public partial class AuthoredProloguePage : AuthoredScenePage
{
    public Node story = null!;
    public Node aftermath = null!;
    public Button skipButton = null!;
    public Button nextButton = null!;

    /// <summary>All that is said: whoever reads there goes on with a click there, too.</summary>
    public Button words = null!;
    public Button continueButton = null!;
    public Text heading = null!;
    public Text subtitle = null!;
    public Text status = null!;
    public InputField playerName = null!;
    public Image speakerPortrait = null!;
    public Text speaker = null!;
    public Text line = null!;
    public PrologueDialogueMotion dialogue = null!;
    public PrologueStageMotion cast = null!;
    public AuthoredTitleSequence titleSequence = null!;
    public AuthoredStoryRewards rewards = null!;

    private int cursor;

    protected override void Bind()
    {
        var isDone = ProfileService.StoryCompleted;
        story.Active = !isDone;
        aftermath.Active = isDone;
        heading.Content = isDone ? "序章 · 战后" : "序章 · 城门对峙";
        const int Tickets = ProfileService.OpeningRecruitTickets;
        subtitle.Content = isDone ? $"五虎将归队 · {(Tickets == 100 ? "一百" : $"{Tickets}")}枚招募令入袋" : ContentProfile.Scrub("五虎将对阵岑铁肘与奶蛙");

        skipButton.OnClick(GameSession.SkipStory);
        nextButton.OnClick(Next);
        words.OnClick(Next);
        continueButton.OnClick(Continue);
        playerName.Submitted = _ => continueButton.Click();
        playerName.Changed = _ => status.Content = "";
        status.Content = "";
        cursor = 0;
        nextButton.Interactable = true;

        if (isDone)
        {
            // What is typed before would go into a field that nobody sees yet.
            rewards.Play(playerName.Focus);
            return;
        }
        dialogue.Initialize(speakerPortrait, speaker, line);
        ShowLine();
        titleSequence.Play("序章 · 城门对峙", 1.18f);
    }

    private void ShowLine()
    {
        var (name, text) = ProgressionPages.Opening[cursor];
        var general = ProgressionPages.OpeningSpeaker(name);
        dialogue.SetLine(name, text, general is { } id ? ProgressionPages.StoryDialoguePortrait(id) : null);
        cast.SetSpeaker(general);
    }

    private void Next()
    {
        if (dialogue.IsTyping)
        {
            dialogue.CompleteLine();
            return;
        }
        // The first half has brought the line, which nobody has read yet.
        if (Pointer.IsSecondHalf)
            return;
        cursor++;
        if (cursor < ProgressionPages.Opening.Length)
        {
            ShowLine();
            return;
        }
        nextButton.Interactable = false;
        titleSequence.Play("五虎出征", 0.7f, StartBattle, holdDark: true);
    }

    private void StartBattle()
    {
        // Should the battle fail to load, the player is back here and can try again.
        nextButton.Interactable = true;
        GameSession.StartStoryBattle();
    }

    private void Continue()
    {
        var name = playerName.Content.Trim();
        if (name.Length == 0)
        {
            status.Content = "请先输入姓名";
            playerName.Focus();
            return;
        }
        ProfileService.Rename(name);
        GameSession.EnterSelectedSlot();
    }
}
