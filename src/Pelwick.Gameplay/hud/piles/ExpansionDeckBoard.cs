namespace Pelwick.Gameplay;

/// <summary>Cards of the draw pile in four zones, between which they are dragged.</summary>
public sealed class ExpansionDeckBoard : Component
{
    public const int GainZone = 1;

    /// <summary>The middle of a zone's first card, and the way to the next.</summary>
    private const float FirstCard = 76;
    private const float CardStep = 132;

    /// <summary>Cards stand lower than the middle, for the zone's name.</summary>
    private const float CardHeight = -17;

    /// <summary>In the order of <see cref="Expansion16UI.DeckResult.Zones"/>.</summary>
    public Node[] authoredZones = null!;
    public Text authoredStatus = null!;
    public Text gainTitle = null!;

    /// <summary>What the card under the pointer does.</summary>
    public Text note = null!;

    private readonly Dictionary<Card, Node> faces = [];

    public Expansion16UI.DeckResult Result { get; } = new();

    public bool Confirmed { get; internal set; }

    /// <summary>How many cards may be taken into the hand.</summary>
    public int GainLimit { get; private set; }

    [field: NonSerialized]
    public Node Canvas { get; private set; } = null!;

    /// <summary>All cards begin on top of the pile, in their order.</summary>
    public void Initialize(Node canvas, List<Card> cards, int gainLimit)
    {
        (Canvas, GainLimit) = (canvas, gainLimit);
        gainTitle.Content = gainLimit != 0 ? $"获得区（至多 {gainLimit} 张）" : "获得区（本次不可获得）";
        for (var i = 0; i < authoredZones.Length; i++)
        {
            var zone = authoredZones[i].Get<ExpansionDeckDropZone>()!;
            (zone.Board, zone.Zone) = (this, i);
        }
        Result.top.AddRange(cards);
        foreach (var card in cards)
        {
            var face = Expansion16UI.CardFace(authoredZones[0], card, true);
            face.Get<AuthoredCardFaceView>()!.PointedAt = pointed => note.Content = UI_MainPanel.NoteOn(pointed);
            var drag = face.Add<ExpansionDeckDragCard>();
            (drag.Board, drag.Card) = (this, card);
            faces[card] = face;
        }
        Layout();
    }

    /// <summary>Puts a card into a zone; false when it may not go there.</summary>
    public bool Move(Card card, int zone, int index)
    {
        if (zone < 0 || zone >= authoredZones.Length || !faces.ContainsKey(card))
            return false;
        if (zone == GainZone && !Result.gained.Contains(card) && Result.gained.Count >= GainLimit)
        {
            authoredStatus.Content = GainLimit == 0 ? "此次观星不能获得牌" : $"获得区最多放 {GainLimit} 张牌";
            return false;
        }

        var zones = Result.Zones;
        foreach (var cards in zones)
            cards.Remove(card);
        zones[zone].Insert(Math.Clamp(index, 0, zones[zone].Count), card);
        authoredStatus.Content = "";
        Layout();
        return true;
    }

    /// <summary>Brings every face to where its card is.</summary>
    public void Layout()
    {
        var zones = Result.Zones;
        for (var zone = 0; zone < zones.Length; zone++)
        {
            for (var i = 0; i < zones[zone].Count; i++)
            {
                var face = faces[zones[zone][i]];
                face.SetParent(authoredZones[zone]);
                face.AnchorMin = face.AnchorMax = new(0, 0.5f);
                face.Position = new(FirstCard + CardStep * i, CardHeight);
                face.Scale = Vector2.One;
            }
        }
    }

    /// <summary>The place among a zone's cards that belongs to a point of the zone.</summary>
    internal static int IndexAt(Node zone, Vector2 screenPoint)
        => (int)MathF.Round((zone.ToLocal(screenPoint).X - zone.Rect.X - FirstCard) / CardStep);

    // Nothing here calls what follows.
    public static ExpansionDeckBoard InitializeLegacy(Node canvas, List<Card> cards, int gainLimit)
    {
        var board = GameplayAssets.Create<AuthoredDeckArrangeView>("UI/DeckArrange", canvas).Board;
        board.Initialize(canvas, cards, gainLimit);
        return board;
    }
}
