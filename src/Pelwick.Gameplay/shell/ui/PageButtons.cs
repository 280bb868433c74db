namespace Pelwick.Gameplay;

/// <summary>What the buttons of the pages have in common.</summary>
public static class PageButtons
{
    /// <summary>From now on a click sounds, does this and nothing else. For a silent button assign Clicked.</summary>
    public static void OnClick(this Button button, Action? action) => button.Clicked = () =>
    {
        GameAudioManager.Instance?.PlayUiClick();
        action?.Invoke();
    };

    /// <summary>Each of the buttons chooses its own number.</summary>
    public static void OnClick(this Button[] buttons, Action<int> choose)
    {
        for (var i = 0; i < buttons.Length; i++)
        {
            var number = i;
            buttons[i].OnClick(() => choose(number));
        }
    }

    /// <summary>Shows which of several buttons is the chosen one: it has another picture, on which its text is ink.</summary>
    public static void Mark(this Button button, bool chosen, Picture? on, Picture? off, Color offText)
    {
        if (on is not null && off is not null)
            button.Node.Get<Image>()!.Picture = chosen ? on : off;
        button.Node.Find<Text>(includeInactive: true)!.Color = chosen ? GameUiTheme.InkText : offText;
    }
}
