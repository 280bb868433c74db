/*
 * Shows what happens to a seat as short effects that remove themselves. The public Play methods
 * hand a callback to Strike, which starts InTurn; that claims the seat's next free moment in
 * nextStrikes, waits for it, looks up the seat's panel and lets the callback start the drawing
 * routines. These create a view, change it frame by frame and destroy it in a finally block. The
 * lists bursts and healthPopups hold what is on the screen, so that captions and numbers over one
 * seat can make room for one another.
 */
namespace Pelwick.Gameplay;

// What a seat loses and gains: a burst with a word over its panel, a number over its head, the blow on its shield.
public partial class BattleVfxController
{
    private const float BurstLife = 0.72f;
    private const float CaptionHeight = 30;
    private const float PopupLife = 1.15f;
    private const float ShieldLife = 0.85f;
    /// <summary>
    /// Counts the numbers of all seats together, not those of one.
    /// </summary>
    private const int MostPopups = 24;

    /// <summary>What strikes a seat at once is seen one after the other.</summary>
    private const float StrikesApart = 0.22f;

    private static readonly Color ShieldColor = new(0.55f, 0.87f, 1);

    /// <summary>A seat's number stands over the general's head. The next two, while it is there, stand to its left and above
    /// both: at the right the screen may end.</summary>
    private static readonly Vector2[] PopupPlaces = [new(0, 0), new(-104, 12), new(-52, 72)];

    /// <summary>In the order in which they came, with the seats over which they stand.</summary>
    private readonly List<(Node? Seat, Node Effect)> bursts = [];

    /// <summary>The numbers on the screen, oldest first.</summary>
    private readonly List<(Player Seat, int Place, Node Effect)> healthPopups = [];

    /// <summary>From when on the next effect of each seat may begin.</summary>
    private readonly Dictionary<Player, float> nextStrikes = [];

    public virtual void PlayDamage(Player? target, int amount, DamageNature nature)
    {
        var (color, caption) = nature switch
        {
            DamageNature.Fire => (new Color(1, 0.28f, 0.04f), "火焰伤害"),
            DamageNature.Thunder => (new Color(0.24f, 0.65f, 1), "雷电伤害"),
            _ => (new Color(0.95f, 0.12f, 0.08f), "受到伤害"),
        };
        ShowChange(target, '-', amount, color, color, caption);
    }

    public virtual void PlayHpLoss(Player? target, int amount)
        => ShowChange(target, '-', amount, new(0.58f, 0.12f, 0.18f), new(0.94f, 0.54f, 1), "失去体力");

    public virtual void PlayHeal(Player? target, int amount)
        => ShowChange(target, '+', amount, new(0.2f, 1, 0.45f), new(0.35f, 1, 0.55f), "回复体力", large: true);

    public virtual void PlayWine(Player? user)
        => Strike(user, panel => Run(BurstRoutine(panel, new(1, 0.25f, 0.28f), "醉酒", large: true)));

    public virtual void PlayCardDestroyed(Player? owner)
        => Strike(owner, panel => Run(BurstRoutine(panel, new(0.44f, 0.07f, 0.1f), "牌被销毁")));

    public virtual void PlayShieldHit(Player? target, int amount, bool broken)
        => Strike(target, panel => Run(ShieldImpact(panel, amount, broken)));

    private void ShowChange(Player? target, char sign, int amount, Color burst, Color number, string caption, bool large = false)
    {
        // An amount of zero or less returns before Strike, so it also takes no turn from the
        // effects that follow.
        if (amount <= 0)
            return;
        // Burst and number start from one callback and so share one turn. Two calls to Strike
        // would show the number 0.22 seconds after its burst.
        Strike(target, panel =>
        {
            Run(BurstRoutine(panel, burst, caption, large));
            Run(HealthDeltaRoutine(panel, $"{sign}{amount}", number));
        });
    }

    private void Strike(Player? target, Action<BattlePlayerPanel> show)
    {
        if (IsRunning && target.Exists())
            Run(InTurn(target, show));
    }

    private IEnumerator InTurn(Player target, Action<BattlePlayerPanel> show)
    {
        // A seat that is not in the table yields 0, so it begins at once. Three strikes on one
        // seat at time 10 begin at 10, 10.22 and 10.44. The next moment is claimed before the
        // wait, so that a strike which arrives meanwhile lines up behind this one.
        var begin = Math.Max(Clock.RealTime, nextStrikes.GetValueOrDefault(target));
        nextStrikes[target] = begin + StrikesApart;
        if (begin > Clock.RealTime)
            yield return Wait.RealSeconds(begin - Clock.RealTime);
        // Looked up only after the wait, since the seat may have another panel by then. Without a
        // panel nothing is shown, but the turn stays used.
        if (FindPanel(target) is { } panel)
            show(panel);
    }

    private IEnumerator BurstRoutine(BattlePlayerPanel panel, Color color, string caption, bool large = false)
    {
        // The player is kept to find the current panel in each frame. The node stays that of the
        // first panel: it is the key by which MakeRoom tells which bursts belong together.
        var (seat, target) = (panel.player, panel.Node);
        var view = AuthoredBattleEffectView.Spawn("Burst", overlay);
        // Sparks of its own colour would hide the number.
        view.Node.Index = bursts.Count;
        // Must be in the list before MakeRoom runs: that walks back from the end until it meets
        // this very node and would otherwise run past the start.
        bursts.Add((target, view.Node));
        try
        {
            var title = view.Title!;
            title.Content = caption;
            title.Color = color;
            if (large)
                title.Size = 29;
            foreach (var spark in view.Sparks)
            {
                spark.SizeDelta = large ? new(8, 22) : new(7, 18);
                spark.Get<Graphic>()!.Color = color;
            }

            var start = title.Node.Position;
            var lift = 0f;
            for (var elapsed = 0f; elapsed < BurstLife;)
            {
                elapsed += Clock.RealDelta;
                // Whoever is called to the table by the blow moves the others.
                view.Node.LocalPosition = OnLayer((FindPanel(seat) ?? panel).Node);
                var share = Ease.Share(elapsed, 0, BurstLife);
                for (var i = 0; i < view.Sparks.Length; i++)
                {
                    // Sparks fly from 18 units off the middle to 72, or to 88 in a large burst.
                    view.Sparks[i].Position = Around(i, view.Sparks.Length) * (18 + share * (large ? 70 : 54));
                    view.Sparks[i].Scale = new(1.2f - 0.65f * share);
                }
                // With two later bursts over the same seat the caption heads for a lift of 60.
                // MakeRoom goes only part of the way in each frame, so its result is kept for the
                // next.
                lift = MakeRoom(lift, bursts, target, view.Node, CaptionHeight);
                title.Node.Position = start + new Vector2(0, share * (large ? 61 : 48) + lift);
                view.Group!.Alpha = 1 - Ease.Share(share, 0.58f, 1);
                yield return null;
            }
        }
        finally
        {
            bursts.Remove((target, view.Node));
            view.Node.Destroy();
        }
    }

    private IEnumerator HealthDeltaRoutine(BattlePlayerPanel panel, string delta, Color color)
    {
        var seat = panel.player!;
        // Chosen before this number joins the list, or it would find its own place taken. It also
        // comes before the oldest number is dropped, so a place freed by that is not used yet.
        var place = FreePlace(seat);
        if (healthPopups.Count >= MostPopups)
        {
            // The routine of the dropped number finds its view gone at its next step and ends by
            // itself.
            healthPopups[0].Effect.Destroy();
            healthPopups.RemoveAt(0);
        }
        var view = AuthoredBattleEffectView.Spawn("DamagePopup", overlay);
        var popup = (seat, place, view.Node);
        healthPopups.Add(popup);
        try
        {
            view.Title!.Content = delta;
            view.Title.Color = color;

            // Read once, so a change of the setting does not affect a number already on its way.
            var moves = HasMotion;
            // NaN is unequal to everything, so the first pass of the loop is certain to work out
            // the origin.
            var (origin, placedAt) = (Vector2.Zero, new Vector2(float.NaN));
            for (var elapsed = 0f; elapsed < PopupLife && view.Exists();)
            {
                elapsed += Clock.RealDelta;
                panel = FindPanel(seat) ?? panel;
                // The origin is worked out anew only when the panel has moved. A plaque that
                // appears later over a resting seat therefore does not push the number down.
                if (OnLayer(panel.Node) is var now && now != placedAt)
                    (origin, placedAt) = (PopupOrigin(panel, PopupPlaces[place]), now);
                view.Node.LocalPosition = moves ? origin + new Vector2(0, 38 * Ease.Share(elapsed, 0, PopupLife)) : origin;
                view.Node.Scale = new(moves ? 1.25f - 0.25f * Ease.Share(elapsed, 0, 0.16f) : 1);
                view.Group!.Alpha = 1 - Ease.Smooth(Ease.Share(elapsed, 0.75f, PopupLife));
                yield return null;
            }
        }
        finally
        {
            healthPopups.Remove(popup);
            view.Node.Destroy();
        }
    }

    private Vector2 PopupOrigin(BattlePlayerPanel panel, Vector2 aside)
    {
        // Over the head, unless the name of a skill stands there: it may be all that explains the loss.
        var height = plaques.Exists(plaque => plaque.Seat == panel.Node) ? -0.2f : 0.2f;
        var target = panel.PortraitEffectAnchor;
        var origin = overlay.ToLocal(target.ToWorld(target.Rect.Center + new Vector2(0, height * target.Height))) + aside;
        var room = ReleaseViewport.OutToTheSides(overlay);
        // The clamp comes after the sideways shift, so near an edge two places can move together.
        // The rise of 38 is added later: a number held at the top starts 115 below the edge and
        // ends 77 below it.
        return Vector2.Clamp(origin, room.Min + new Vector2(105, 90), room.Max - new Vector2(105, 115));
    }

    /// <summary>
    /// Gives the lowest place that no number of this seat holds. Four strikes 0.22 seconds apart
    /// get 0, 1, 2 and again 0, because the first number stays for 1.15 seconds; the fourth then
    /// lies over it.
    /// </summary>
    private int FreePlace(Player seat)
    {
        for (var place = 0; place < PopupPlaces.Length; place++)
        {
            if (!healthPopups.Exists(popup => popup.Seat == seat && popup.Place == place))
                return place;
        }
        return 0;
    }

    private static IEnumerator ShieldImpact(BattlePlayerPanel panel, int amount, bool broken)
    {
        // Hangs on the panel instead of the layer, so it moves along without being placed again in
        // each frame. If the panel is destroyed the view goes with it, which is why the loop asks
        // whether it still exists.
        var view = AuthoredBattleEffectView.Spawn("ShieldImpact", panel.Node);
        try
        {
            view.Node.WorldPosition = panel.ShieldEffectAnchor.WorldPosition;
            view.Title!.Content = (broken ? "破甲 −" : "护甲 −") + amount;
            var shield = view.Primary!;
            shield.Get<HudShapeGraphic>()!.Color = ShieldColor.Alpha(0.8f);
            view.Secondary!.Get<HudShapeGraphic>()!.Color = ShieldColor;
            foreach (var shard in view.Sparks)
            {
                shard.SizeDelta = new(3, broken ? 12 : 6);
                shard.Get<HudShapeGraphic>()!.Color = ShieldColor;
            }

            for (var elapsed = 0f; elapsed < ShieldLife && view.Exists(); elapsed += Clock.RealDelta)
            {
                var share = elapsed / ShieldLife;
                view.Group!.Alpha = 1 - share;
                // Shakes about six times to and fro, by 12 degrees at first and less and less
                // until it rests.
                shield.Angle = (1 - share) * MathF.Sin(38 * share) * 12;
                view.Secondary.Scale = new(1 + 2 * share);
                for (var i = 0; i < view.Sparks.Length; i++)
                {
                    view.Sparks[i].Position = Around(i, view.Sparks.Length) * share * (broken ? 58 : 34);
                    view.Sparks[i].Angle = share * 160 + i * 45;
                }
                yield return null;
            }
        }
        finally
        {
            view.Node.Destroy();
        }
    }

    /// <summary>The way to the i-th of several points on a circle.</summary>
    private static Vector2 Around(int i, int count)
    {
        // Starts at the right and goes round evenly: of eight points, number 0 gives (1, 0) and
        // number 2 gives (0, 1). The count must not be zero; the callers ask only from within a
        // loop over the points.
        var (sin, cos) = MathF.SinCos(MathF.Tau * i / count);
        return new(cos, sin);
    }
}
