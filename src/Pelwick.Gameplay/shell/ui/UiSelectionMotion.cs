/*
 * Eases a node up and larger while selected is set and back to its base afterwards, in one routine
 * that reads selected each frame.
 */
namespace Pelwick.Gameplay;

/// <summary>Lifts a card or tile and lets it grow while it is selected, also when its list moves it meanwhile.</summary>
public class UiSelectionMotion : Component
{
    private const float Speed = 17;
    private const float Lift = 12;
    private const float Growth = 1.035f;

    private Routine? moving;

    public bool selected
    {
        get;
        set
        {
            field = value;
            Move();
        }
    }

    public void SetSelected(bool value) => selected = value;

    /// <summary>
    /// Picks up a selection that was set while the component was not running.
    /// </summary>
    protected override void OnEnable() => Move();

    private void Move()
    {
        // Deselecting starts nothing: the running routine eases back by itself.
        if (selected && IsRunning && moving is null or { IsDone: true })
            moving = Run(Follow());
    }

    private IEnumerator Follow()
    {
        // By the next frame the list has placed it.
        yield return null;
        var (baseScale, basePosition) = (Node.Scale, Node.Position);
        try
        {
            var lastPosition = basePosition;
            do
            {
                // A shift of more than 0.1 (0.01 is its square) since the last step came from
                // outside and gives the new base: a card moved to y 50 then heads for 62.
                if (Vector2.DistanceSquared(Node.Position, lastPosition) > 0.01f)
                    basePosition = Node.Position;
                Node.Position = UiMotion.Approach(Node.Position, selected ? basePosition + new Vector2(0, Lift) : basePosition, Speed);
                Node.Scale = UiMotion.Approach(Node.Scale, selected ? baseScale * Growth : baseScale, Speed);
                lastPosition = Node.Position;
                yield return null;
            }
            while (selected || Node.Position != basePosition || Node.Scale != baseScale);
        }
        finally
        {
            (Node.Scale, Node.Position) = (baseScale, basePosition);
        }
    }
}
