namespace Pelwick.Tests.Pages;

public sealed class CodeBuiltPageTests : AtHome
{
    public static TheoryData<string> Names => [.. CodeBuiltPages.Names];

    /// <summary>Goes through every dialog too: what opens last is pressed first. A page that has been left, or lies under
    /// a dialog whose buttons are known, is opened anew.</summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void EveryButtonCanBePressedOnceWithoutAnError(string page)
    {
        stage.PlayAWhile();
        var problems = new List<string>();
        Log.Written += Listen;
        try
        {
            var pressed = new HashSet<string>();
            while (OpenedAnew() is { } button)
            {
                do
                {
                    pressed.Add(Stage.PathOf(button.Node));
                    stage.Click(button.Node);
                }
                while (IsOpen && (button = Unpressed()) is not null);
            }
            Assert.NotEmpty(pressed);

            Button? OpenedAnew()
            {
                while (GameplayScenes.IsBusy)
                    stage.Step();
                stage.Open("code:" + page);
                return Unpressed();
            }

            Button? Unpressed() => Scenes.Active.All<Button>(includeInactive: false).AsEnumerable().Reverse()
                .FirstOrDefault(button => button.IsInteractable && !pressed.Contains(Stage.PathOf(button.Node)) && CanReach(button.Node));
        }
        finally
        {
            Log.Written -= Listen;
        }
        Assert.Empty(problems);

        void Listen(LogLevel level, string line)
        {
            if (level != LogLevel.Info)
                problems.Add(line);
        }
    }

    private static bool IsOpen => !GameplayScenes.IsBusy && Scenes.Active.Named("AppCanvas") is not null;

    private bool CanReach(Node button)
    {
        if (button.Above<ScrollView>() is { } list)
            list.NormalizedPosition = new(0, 1 - (float)button.Parent!.Index / Math.Max(1, button.Parent.Parent!.Children.Count - 1));
        return stage.Reach(button)?.IsBelow(button) == true;
    }
}
