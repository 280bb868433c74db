namespace Pelwick.Gameplay;

/// <summary>Lays a bar from each chained seat to the next. The battle's effect layer keeps it off, since there every seat
/// wears its own chain.</summary>
public sealed class ChainLineOverlay : Component
{
    private const float Thickness = 9;

    private static readonly Color LineColor = new(0.92f, 0.7f, 0.18f, 0.9f);

    private readonly List<Node> lines = [];
    private readonly List<(Player Seat, Vector2 Place)> laidFor = [];
    private readonly List<(Player Seat, Vector2 Place)> found = [];

    /// <summary>The chained seats in order, each with the one that its chain leads to. It closes to a ring when more than two
    /// are chained and nobody alive is free.</summary>
    public static IEnumerable<(BattlePlayerPanel From, BattlePlayerPanel To)> FindChains()
    {
        var alive = BattlePlayerPanel.Shown.Where(panel => panel.player is { IsAlive: true }).ToList();
        var chained = alive.Where(panel => panel.player!.IsChained).OrderBy(panel => panel.player!.seatIndex).ToList();
        var isRing = chained.Count > 2 && chained.Count == alive.Count;
        return chained.Zip(isRing ? chained.Skip(1).Append(chained[0]) : chained.Skip(1));
    }

    protected override void Frame()
    {
        found.Clear();
        foreach (var panel in BattlePlayerPanel.Shown)
        {
            if (panel.player is { IsAlive: true } seat)
                found.Add((seat, seat.IsChained ? Rounded(panel.Node.WorldPosition) : new(float.MinValue)));
        }
        if (found.SequenceEqual(laidFor))
            return;
        laidFor.Clear();
        laidFor.AddRange(found);
        lines.ForEach(line => line.Destroy());
        lines.Clear();
        foreach (var (from, to) in FindChains())
            CreateLine(from.Node.WorldPosition, to.Node.WorldPosition);
    }

    private void CreateLine(Vector2 startWorld, Vector2 endWorld)
    {
        var (start, end) = (Node.ToLocal(startWorld), Node.ToLocal(endWorld));
        var way = end - start;
        if (way.Length() < 1)
            return;
        var line = new Node("ChainLine", Node) { SizeDelta = new(way.Length(), Thickness), Angle = MathF.Atan2(way.Y, way.X) * 180 / MathF.PI };
        line.LocalPosition = (start + end) / 2;
        var image = line.Add<Image>();
        image.Color = LineColor;
        image.CatchesPointer = false;
        lines.Add(line);
    }

    private static Vector2 Rounded(Vector2 place) => new(MathF.Round(place.X), MathF.Round(place.Y));
}
