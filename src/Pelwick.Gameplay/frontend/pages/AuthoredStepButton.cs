namespace Pelwick.Gameplay;

/// <summary>One of several like buttons, of which the page makes one orange: the obvious next step.</summary>
public sealed class AuthoredStepButton : Component
{
    /// <summary>Its look has an edge on the left, which moves the middle of the label.</summary>
    private const float StepEdge = 14;

    public Text label = null!;
    public Picture plainLook = null!;
    public Picture stepLook = null!;

    public void Show(bool isNextStep)
    {
        Node.Get<Image>()!.Picture = isNextStep ? stepLook : plainLook;
        label.Color = isNextStep ? GameUiTheme.InkText : GameUiTheme.WarmWhite;
        label.Node.OffsetMin = new(isNextStep ? StepEdge : 0, 0);
    }
}
