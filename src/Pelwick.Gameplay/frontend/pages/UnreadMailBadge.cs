namespace Pelwick.Gameplay;

/// <summary>Shows a dot on the button of the mailbox while something in there has not been read or claimed.</summary>
public sealed class UnreadMailBadge : Component
{
    /// <summary>Mail may come at any time. Counting it is too much for every frame.</summary>
    private const float Pause = 0.1f;

    public Node Dot = null!;

    /// <summary>Gives a button its dot, unless it has one.</summary>
    public static void Attach(Node button)
    {
        if (button.At("UnreadDot") is not null)
            return;
        var shape = new Node("UnreadDot", button) { AnchorMin = Vector2.One, AnchorMax = Vector2.One, Position = new(-12, -12), SizeDelta = new(18) }.Add<HudShapeGraphic>();
        shape.Color = new(1, 0.15f, 0.12f);
        shape.CatchesPointer = false;
        shape.Node.Add<LayoutElement>().Ignore = true;
        button.Add(new UnreadMailBadge { Dot = shape.Node });
    }

    public void Refresh() => Dot.Active = ProfileService.UnreadMailCount > 0;

    /// <summary>The first picture is drawn before <see cref="Start"/>.</summary>
    protected override void OnEnable() => Refresh();

    protected override IEnumerator? Start()
    {
        while (Dot.Exists())
        {
            Refresh();
            yield return Wait.RealSeconds(Pause);
        }
    }
}
