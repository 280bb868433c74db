/*
 * Show binds one card for each item and lays them out by anchors, so the columns follow the width
 * of the strip. When animated, Reveal then drives the cards' progress from 0 to 1, one slightly
 * after the other.
 */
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

    private CopiedRows<RewardItemView>? cards;

    public void Show(IReadOnlyList<RewardIconStrip.Item> items, bool animate)
    {
        // An earlier reveal would go on driving the same cards.
        StopAll();
        Node.Active = true;
        cards ??= new(template, content);
        cards.Show(items, (card, item) => card.Bind(item, animate));
        for (var i = 0; i < items.Count; i++)
        {
            var place = cards.Rows[i].Node;
            // With four items, the second card reaches from 0.25 + 0.012 = 0.262 to 0.5 - 0.012 =
            // 0.488.
            place.AnchorMin = new((float)i / items.Count + relativeCellInset, 0);
            place.AnchorMax = new((i + 1f) / items.Count - relativeCellInset, 1);
            place.OffsetMin = place.OffsetMax = Vector2.Zero;
        }
        if (animate)
            Run(Reveal(cards.Rows));
    }

    private IEnumerator Reveal(Members<RewardItemView> views)
    {
        for (var elapsed = Clock.RealDelta; elapsed < WholeTime; elapsed += Clock.RealDelta)
        {
            // Card i starts 0.035 * i seconds late and takes 0.65, so the first eight are done
            // within the 0.9 seconds.
            for (var i = 0; i < views.Count; i++)
                views[i].Progress(Math.Clamp((elapsed - Delay * i) / CountTime, 0, 1));
            yield return null;
        }
        // Brings any later card to its end too.
        foreach (var view in views)
            view.Progress(1);
    }
}
