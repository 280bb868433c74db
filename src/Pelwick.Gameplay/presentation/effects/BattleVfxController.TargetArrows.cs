/*
 * Draws arrows from one seat to others, one request at a time. EnqueueTargetArrows filters the
 * targets, queues a request and starts the worker PlayQueuedTargetArrows if none is at work; the
 * worker passes each request to TargetArrowRoutine, which builds the arrows and lets them grow and
 * fade. Callers that wait do so by polling the request's flags revealed and completed, so a
 * request that leaves the queue must end up completed. When the layer is disabled,
 * ForgetTargetArrows runs after the routines have been stopped and releases those still queued.
 */
namespace Pelwick.Gameplay;

// Arrows from a seat to those that it aims at, one set after another.
public partial class BattleVfxController
{
    private const float ArrowGrowth = 0.28f;
    private const float ArrowFadeIn = 0.18f;
    private const float ArrowFadeOut = 1.35f;
    private const float ArrowLife = 1.85f;
    private const float ArrowThickness = 8;
    private const float WingLength = 34;

    /// <summary>Degrees from the arrow's own direction.</summary>
    private const float WingAngle = 148;

    private static readonly Color ArrowColor = new(0.92f, 0.2f, 0.12f, 0.96f);

    private readonly Queue<TargetArrowRequest> targetArrowQueue = new();
    private TargetArrowRequest? activeTargetArrows;
    private Routine? targetArrowWorker;

    public virtual void PlayTargetArrows(Player? source, IEnumerable<Player>? targets) => EnqueueTargetArrows(source, targets);

    /// <summary>The arrows are queued by the call itself; the routine ends as soon as they stand.</summary>
    public virtual IEnumerator PlayTargetArrowsUntilVisible(Player? source, IEnumerable<Player>? targets)
        => WaitForTargetArrowCue(EnqueueTargetArrows(source, targets));

    /// <summary>Ends when the arrows are gone.</summary>
    public virtual IEnumerator PlayTargetArrowsAndWait(Player? source, IEnumerable<Player>? targets)
    {
        // This runs only when the routine is first advanced, so a caller that never runs it queues
        // nothing. If there is nothing to aim at the request is null, and the wait ends at once.
        var request = EnqueueTargetArrows(source, targets);
        while (request is { completed: false })
            yield return null;
    }

    public virtual IEnumerator WaitForTargetArrows()
    {
        // Both tests are needed: a fresh request is in the queue but not yet active, and the last
        // one is active while the queue is empty.
        while (IsRunning && (activeTargetArrows is not null || targetArrowQueue.Count > 0))
            yield return null;
    }

    private static IEnumerator WaitForTargetArrowCue(TargetArrowRequest? request)
    {
        // A request whose seats have lost their panels is completed without ever being revealed,
        // so waiting for the arrows alone would not end.
        while (request is { revealed: false, completed: false })
            yield return null;
    }

    private TargetArrowRequest? EnqueueTargetArrows(Player? source, IEnumerable<Player>? targets)
    {
        if (!IsRunning || !source.Exists() || targets is null)
            return null;
        // The list is made now, so later changes to the caller's collection do not reach the
        // request.
        var aimedAt = targets.Where(target => target != source && CanBeAimedAt(target)).Distinct().ToList();
        if (aimedAt.Count == 0)
            return null;
        var request = new TargetArrowRequest(source, aimedAt);
        targetArrowQueue.Enqueue(request);
        targetArrowWorker ??= Run(PlayQueuedTargetArrows());
        return request;
    }

    /// <summary>
    /// Asked when a request is queued and again when its turn comes. Behind two full sets it waits
    /// about 3.7 seconds, and a target may have died by then.
    /// </summary>
    private static bool CanBeAimedAt(Player? seat) => seat.Exists() && !seat.IsDead && !seat.IsLionForm && !seat.pack.frozen;

    private IEnumerator PlayQueuedTargetArrows()
    {
        yield return null;
        while (targetArrowQueue.TryDequeue(out var request))
        {
            activeTargetArrows = request;
            try
            {
                yield return Guarded(TargetArrowRoutine(request));
            }
            finally
            {
                // Set in the finally block, so that those who wait are released even when the
                // arrows end early.
                request.completed = true;
                activeTargetArrows = null;
            }
        }
        // Lets the next request start a new worker. No yield lies between the failed dequeue and
        // this line, so no request can come in between and be left without one.
        targetArrowWorker = null;
    }

    private IEnumerator TargetArrowRoutine(TargetArrowRequest request)
    {
        // Requests hold players, and their panels are looked up only now, when the arrows are
        // about to be drawn.
        var from = FindPanel(request.source);
        var targets = request.targets.Where(CanBeAimedAt).Select(FindPanel).OfType<BattlePlayerPanel>().ToList();
        if (from is null || targets.Count == 0)
            yield break;

        var view = GameplayAssets.Create<AuthoredTargetArrowsView>("UI/Effects/TargetArrows", overlay);
        try
        {
            // Brings the layout up to date before positions are read from it. They are read only
            // once: arrows do not follow a seat that moves later.
            Canvas.ForceUpdate();
            var start = ArrowCenter(view.Node, from);
            var arrows = new List<TargetArrow>();
            foreach (var target in targets)
            {
                var way = ArrowCenter(view.Node, target) - start;
                // Two middles that all but coincide give no usable direction; normalizing a zero
                // vector would yield NaN.
                if (way.Length() >= 2)
                    arrows.Add(new(view.Template.Copy(view.Node), start, way));
            }
            for (var elapsed = 0f; elapsed < ArrowLife && from.Exists();)
            {
                elapsed += Clock.RealDelta;
                foreach (var arrow in arrows)
                    arrow.Grow(Ease.Smooth(Ease.Share(elapsed, 0, ArrowGrowth)));
                view.Group.Alpha = Ease.Smooth(Ease.Share(elapsed, 0, ArrowFadeIn)) * (1 - Ease.Smooth(Ease.Share(elapsed, ArrowFadeOut, ArrowLife)));
                // Becomes true once the arrows are fully grown, at 0.28 seconds, long before they
                // begin to fade at 1.35.
                request.revealed |= elapsed >= ArrowGrowth;
                yield return null;
            }
        }
        finally
        {
            view.Node.Destroy();
        }
    }

    /// <summary>The middle of a seat's portrait, seen from the middle of the arrows' own rectangle.</summary>
    private static Vector2 ArrowCenter(Node root, BattlePlayerPanel panel)
    {
        var portrait = panel.PortraitEffectAnchor;
        return root.ToLocal(portrait.ToWorld(portrait.Rect.Center)) - root.Rect.Center;
    }

    /// <summary>Whoever waits for an arrow goes on.</summary>
    private void ForgetTargetArrows()
    {
        // A stopped worker does not reach its own last line. If the field kept the old routine,
        // later requests would be queued but never played. The request in play has left the queue
        // already and is completed by the worker's finally block.
        targetArrowWorker = null;
        foreach (var request in targetArrowQueue)
            request.completed = true;
        targetArrowQueue.Clear();
    }

    private sealed class TargetArrowRequest(Player source, List<Player> targets)
    {
        public readonly Player source = source;
        public readonly List<Player> targets = targets;

        /// <summary>The arrows stand.</summary>
        public bool revealed;

        /// <summary>They are gone, or there were none to show.</summary>
        public bool completed;
    }

    /// <summary>One arrow, whose head rides on the tip of the growing shaft.</summary>
    private sealed class TargetArrow
    {
        private readonly AuthoredTargetArrowView view;
        private readonly Vector2 start;
        private readonly Vector2 way;
        private readonly Vector2 leftWing;
        private readonly Vector2 rightWing;

        /// <summary>It leaves both seats free, the nearer they are the less of them.</summary>
        public TargetArrow(AuthoredTargetArrowView view, Vector2 from, Vector2 toTarget)
        {
            this.view = view;
            var direction = Vector2.Normalize(toTarget);
            // At a distance of 300 each end gives way by 60, which leaves an arrow of 180. From
            // 500 on it stays at 100, so 1000 leaves 800.
            var inset = Math.Min(0.2f * toTarget.Length(), 100);
            start = from + direction * inset;
            way = toTarget - direction * inset * 2;
            // At more than 90 degrees the wings point back from the tip: for an arrow to the right
            // they lie at -148 and 148 degrees.
            leftWing = Rotate(direction, -WingAngle);
            rightWing = Rotate(direction, WingAngle);

            Turn(view.Shaft, direction);
            Turn(view.LeftWing, leftWing);
            Turn(view.RightWing, rightWing);
            view.LeftWing.Node.SizeDelta = view.RightWing.Node.SizeDelta = new(WingLength, ArrowThickness);
            view.Node.Active = true;
        }

        public void Grow(float grown)
        {
            var tip = start + way * grown;
            // Parts are placed by their middle. Half grown, a way of 180 has its tip at 90, so the
            // shaft is 90 long and centred at 45; each wing likewise sits half its length from the
            // tip.
            view.Shaft.Node.Position = (start + tip) / 2;
            view.Shaft.Node.SizeDelta = new(way.Length() * grown, ArrowThickness);
            view.LeftWing.Node.Position = tip + leftWing * WingLength / 2;
            view.RightWing.Node.Position = tip + rightWing * WingLength / 2;
            view.LeftWing.Node.Scale = view.RightWing.Node.Scale = new(grown);
        }

        private static void Turn(Image part, Vector2 direction)
        {
            part.Color = ArrowColor;
            part.Node.Angle = MathF.Atan2(direction.Y, direction.X) * 180 / MathF.PI;
        }

        private static Vector2 Rotate(Vector2 value, float degrees)
            => Vector2.Transform(value, Matrix3x2.CreateRotation(degrees * MathF.PI / 180));
    }
}
