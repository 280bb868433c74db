namespace Pelwick.Gameplay;

/// <summary>Shows things gained or paid side by side, in columns of equal width.</summary>
public class AuthoredRewardStrip : Component
{
    private const float Delay = 0.035f;
    private const float CountTime = 0.65f;
    private const float WholeTime = 0.9f;

    public RewardItemView template = null!;
    public Node content = null!;

    /// <summary>What a card leaves free on both sides, as a share of the strip.</summary>
    public float relativeCellInset = 0.012f;

    private readonly List<RewardItemView> views = [];

    public void Show(IReadOnlyList<RewardIconStrip.Item> items, bool animate)
    {
        StopAll();
        foreach (var view in views)
            view.Node.Destroy();
        views.Clear();
        Node.Active = true;

        for (var i = 0; i < items.Count; i++)
        {
            var view = template.Copy(content);
            view.Node.AnchorMin = new((float)i / items.Count + relativeCellInset, 0);
            view.Node.AnchorMax = new((i + 1f) / items.Count - relativeCellInset, 1);
            view.Node.OffsetMin = view.Node.OffsetMax = Vector2.Zero;
            view.Node.Active = true;
            view.Bind(items[i], animate);
            views.Add(view);
        }
        if (animate)
            Run(Reveal());
    }

    private IEnumerator Reveal()
    {
        for (var elapsed = Clock.RealDelta; elapsed < WholeTime; elapsed += Clock.RealDelta)
        {
            for (var i = 0; i < views.Count; i++)
                views[i].Progress(Math.Clamp((elapsed - Delay * i) / CountTime, 0, 1));
            yield return null;
        }
        foreach (var view in views)
            view.Progress(1);
    }
}
