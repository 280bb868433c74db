namespace Pelwick.Gameplay;

/// <summary>One of several like buttons, of which the page makes one orange: the obvious next step.</summary>
public sealed class AuthoredStepButton : Component, IPointerEnter, IPointerExit
{
    /// <summary>Its look has an edge on the left, which moves the middle of the label.</summary>
    private const float StepEdge = 14;

    public Text label = null!;
    public Picture plainLook = null!;
    public Picture stepLook = null!;

    /// <summary>What holds the label where it does not stand alone.</summary>
    public Node? row;

    /// <summary>A second text, at the other end of the button.</summary>
    public Text? price;

    /// <summary>Whether it may become orange when an <see cref="AuthoredNextStep"/> chooses.</summary>
    public bool IsOpen { get; set; } = true;

    /// <summary>Of these buttons, only the next step is orange.</summary>
    public static void Mark(Button? next, params ReadOnlySpan<Button> buttons)
    {
        foreach (var button in buttons)
            button.Node.Get<AuthoredStepButton>()?.Show(button == next);
    }

    public void Show(bool isNextStep)
    {
        Node.Get<Image>()!.Picture = isNextStep ? stepLook : plainLook;
        label.Color = isNextStep ? GameUiTheme.InkText : GameUiTheme.WarmWhite;
        if (price.Exists())
            price.Color = label.Color;
        (row ?? label.Node).OffsetMin = new(isNextStep ? StepEdge : 0, 0);
    }

    public void OnPointerEnter(PointerEvent data) => Node.Above<AuthoredNextStep>()?.Point(this);

    public void OnPointerExit(PointerEvent data) => Node.Above<AuthoredNextStep>()?.Point(null);
}
