namespace Pelwick.Gameplay;

/// <summary>
/// Lets the cast of the story enter, the heroes from the left and their opponents from the right, and step forward when
/// they speak. Each card is named after its general.
/// </summary>
public class PrologueStageMotion : Component
{
    private const float Delay = 0.11f;
    private const float EntranceTime = 0.58f;
    private const float ListenerAlpha = 0.58f;
    private const float NobodySpeaksAlpha = 0.92f;
    private const float SpeakerScale = 1.065f;
    private static readonly Vector2 Entrance = new(92, -38);

    /// <summary>The cards have canvas groups of their own.</summary>
    public bool authoredView;

    private readonly List<Card> cards = [];
    private string? activeSpeaker;
    private float started;

    public void SetSpeaker(GeneralId? id) => activeSpeaker = id?.ToString();

    /// <summary>After the wide layout has moved cards, they move about their new places.</summary>
    public void RefreshLayoutOrigins()
    {
        foreach (var card in cards.Where(card => card.Node.Position != card.Animated))
            card.Home = card.Node.Position;
    }

    public void RestoreLayoutOrigins() => cards.ForEach(card => card.Node.Position = card.Home);

    protected override void Wake()
    {
        started = Clock.RealTime;
        for (var i = 0; i < Node.Children.Count; i++)
        {
            var card = Node.Children[i];
            if (card.Get<Image>() is null || (card.Get<CanvasGroup>() ?? (authoredView ? null : card.Add<CanvasGroup>())) is not { } group)
                continue;
            group.Alpha = 0;
            cards.Add(new(i, card, group) { Home = card.Position, Animated = card.Position });
        }
    }

    protected override void Frame()
    {
        var now = Clock.RealTime;
        foreach (var card in cards)
        {
            var (i, node, group) = card;
            var entered = 1 - MathF.Pow(1 - Math.Clamp((now - started - Delay * i) / EntranceTime, 0, 1), 3);
            var speaks = node.Name == activeSpeaker;
            group.Alpha = entered * (activeSpeaker is null ? NobodySpeaksAlpha : speaks ? 1 : ListenerAlpha);
            var side = i < GeneralCatalog.StoryHeroes.Length ? -1 : 1;
            var bob = 5 * MathF.Sin(1.15f * now + 0.75f * i);
            node.Position = card.Animated = card.Home + new Vector2(side * Entrance.X * (1 - entered), bob + Entrance.Y * (1 - entered));
            node.Scale = new(entered * (speaks ? SpeakerScale : 1));
        }
    }

    private sealed record Card(int Place, Node Node, CanvasGroup Group)
    {
        public Vector2 Home { get; set; }

        public Vector2 Animated { get; set; }
    }
}
