using Pelwick.Gameplay;

namespace Pelwick.Tests;

/// <summary>
/// Plays a battle with the mouse alone, as somebody who sees the game for the first time: clicks what is lit, tries one
/// card after another, and confirms as soon as that is possible.
/// </summary>
public sealed class Newcomer(Stage stage)
{
    private const float Thinking = 0.3f;

    /// <summary>Of a card in the hand the next one may leave only the left edge free.</summary>
    private const float CardEdge = 0.15f;

    private readonly HashSet<Node> tried = [];
    private readonly HashSet<Node> skillsTried = [];
    private string question = "";

    /// <summary>Everything that was asked, in order.</summary>
    public List<string> Questions { get; } = [];

    /// <summary>Plays until the result stands there. False when that takes longer than <paramref name="seconds"/>.</summary>
    public bool Play(float seconds)
    {
        var end = Clock.RealTime + seconds;
        while (!UI_GameOverPanel.IsShowingResult)
        {
            if (Clock.RealTime >= end)
                return false;
            Act();
            stage.Wait(Thinking);
        }
        // It comes in softly.
        stage.Wait(1);
        return true;
    }

    private void Act()
    {
        if (UI_MainPanel.Instance is not { } table)
            return;
        var asked = table.authoredPrompt.IsRunning ? table.authoredPrompt.Content : "";
        // While a card is picked, the line speaks of that card.
        if (asked != question && table.GetSelectedCard() is null)
        {
            question = asked;
            tried.Clear();
            if (asked != "")
                Questions.Add(asked);
        }

        if (Visible<AuthoredIdentityRevealView>()?.Continue is { } goOn)
            Try(goOn.Node);
        else if (Visible<AuthoredOpeningHandView>()?.Keep is { IsInteractable: true } keep)
            Try(keep.Node);
        else if (Visible<AuthoredSkillChoiceView>()?.Content.All<Button>(includeInactive: false) is [var option, ..])
            stage.Click(option.Node);
        else if (CanPress(table.Confirm_Button))
            Decide(table.Confirm_Button);
        else if (!LitCards().Concat(LitSeats()).Concat(HandCards(table)).Any(Try)
            && !Skills(table).Any(skill => skillsTried.Add(skill) && stage.Reach(skill)?.IsBelow(skill) == true && Try(skill))
            && CanPress(table.Cancel_Button))
            Decide(table.Cancel_Button);
    }

    private static T? Visible<T>() where T : Component => Scenes.Find<T>(includeInactive: false);

    private static bool CanPress(Button button) => button is { IsRunning: true, IsInteractable: true };

    private static IEnumerable<Node> LitCards()
        => Scenes.All<UI_CardItem>(includeInactive: false).Where(card => card.answerEdge.IsActiveInTree).Select(card => card.Node)
            .Concat(Scenes.All<AuthoredCardFaceView>(includeInactive: false).Where(face => face.answerEdge is { IsActiveInTree: true }).Select(face => face.Node));

    private static IEnumerable<Node> LitSeats()
        => Scenes.All<BattlePlayerPanel>(includeInactive: false)
            .Where(seat => seat.authoredFocus is { IsRunning: true, Available: true, Selected: false }).Select(seat => seat.Node);

    private static IEnumerable<Node> HandCards(UI_MainPanel table)
        => CanPress(table.Cancel_Button) ? table.CardItemParent.All<UI_CardItem>(includeInactive: false).Select(card => card.Node) : [];

    private static IEnumerable<Node> Skills(UI_MainPanel table) => table.authoredSkills.Where(CanPress).Select(skill => skill.Node);

    private bool Try(Node node)
    {
        if (!tried.Add(node))
            return false;
        stage.Click(node, node.Get<UI_CardItem>() is null ? 0.5f : CardEdge);
        return true;
    }

    private void Decide(Button button)
    {
        var caption = button.Node.Find<Text>()?.Content;
        stage.Click(button.Node);
        // Nothing could be done with the cards that were picked; they need not be tried again.
        if (caption != "取消")
            tried.Clear();
        if (caption == "回合结束")
            skillsTried.Clear();
    }
}
