/*
 * Plays the effect over a portrait when a general changes form or a skill changes his state.
 * PlayFormChange waits for running scenes and then picks the effect by general: Plossen has an
 * awakening of his own, the others share PortraitTransition with different colours and labels.
 * PlayGeneralStateChange starts the same transition at once, and only where motion is wanted. The
 * awakening takes the portrait's single place through SpawnOnPortrait, while a transition is not
 * entered there and can lie over another effect.
 */
namespace Pelwick.Gameplay;

// A general changes what it is, and its portrait with it.
public partial class BattleVfxController
{
    private const float TransitionLife = 1.35f;
    private const float AwakeningLife = 1.65f;

    /// <summary>Links of the breaking rope in each of its two rows.</summary>
    private const int RopeLinks = 7;

    private static readonly Color AwakeningGold = new(1, 0.78f, 0.26f);
    private static readonly Color AwakeningBlue = new(0.3f, 0.8f, 1);

    /// <summary>Called by the seat when its general's picture has changed.</summary>
    public virtual void PlayFormChange(Player? player)
    {
        if (IsRunning && player.Exists())
            Run(FormChangeRoutine(player));
    }

    private IEnumerator FormChangeRoutine(Player player)
    {
        yield return AfterScenes();
        if (FindPanel(player) is not { } panel)
            yield break;
        // The general and his state are read after the wait, so the label tells how things stand
        // when the effect begins. For King that is whether his pack is frozen at that moment.
        yield return player.generalId switch
        {
            GeneralId.Plossen => PlossenAwakeningRoutine(panel),
            GeneralId.Trevallic => PortraitTransition(panel, new(0.38f, 0.8f, 1), TrevallicController.FormEffectName(player)),
            GeneralId.Sorrendt => PortraitTransition(panel, new(1, 0.68f, 0.2f), "大胃袋 · 膨胀"),
            GeneralId.King => PortraitTransition(panel, new(0.4f, 0.87f, 1), player.pack.frozen ? "冷藏" : "解除冷藏"),
            _ => PortraitTransition(panel, new(0.75f, 0.4f, 1), "三生武魂"),
        };
    }

    /// <summary>What a skill has done to its own general.</summary>
    public virtual void PlayGeneralStateChange(Player? player, string label, Color color)
    {
        if (HasMotion && IsRunning && FindPanel(player) is { } panel)
            Run(PortraitTransition(panel, color, label));
    }

    private static IEnumerator PortraitTransition(BattlePlayerPanel panel, Color color, string label)
    {
        var view = AuthoredBattleEffectView.Spawn("FormTransition", panel.PortraitEffectAnchor);
        try
        {
            view.Title!.Content = label;
            var ring = view.Primary!.Get<HudShapeGraphic>()!;
            for (var elapsed = 0f; elapsed < TransitionLife && panel.Exists() && view.Exists(); elapsed += Clock.RealDelta)
            {
                var share = elapsed / TransitionLife;
                var size = panel.PortraitEffectAnchor.Rect.Size;
                view.Aura!.Color = color.Alpha(0.95f * MathF.Sin(MathF.PI * share));
                // The ring grows from 0.15 to 2.8 times its size and fades evenly on the way.
                ring.Node.Scale = new(0.15f + 2.65f * share);
                ring.Color = color.Alpha(1 - share);
                // Starts at 3 and falls below 1 after two thirds of the life, so the visible fade
                // lies in the last third: at share 0.9 it is 0.3.
                view.Group!.Alpha = 3 * (1 - share);
                for (var i = 0; i < view.Sparks.Length; i++)
                {
                    // The sparks start together at the anchor and move outwards evenly, up to 0.55
                    // of the width and 0.6 of the height.
                    view.Sparks[i].Position = Around(i, view.Sparks.Length) * new Vector2(0.55f, 0.6f) * share * size;
                    view.Sparks[i].Angle = -360f * i / view.Sparks.Length;
                    view.Sparks[i].Get<Graphic>()!.Color = color.Alpha(1 - share);
                }
                yield return null;
            }
        }
        finally
        {
            view.Node.Destroy();
        }
    }

    private IEnumerator PlossenAwakeningRoutine(BattlePlayerPanel panel)
    {
        // Kept from the start, so that StillShows can notice when the panel passes to another
        // player.
        var owner = panel.player;
        var view = SpawnOnPortrait("PlossenAwakening", panel);
        try
        {
            var room = panel.PortraitEffectAnchor.Rect.Size;
            // Sized once, by the shorter side and never below 40; after that only the scale
            // changes. A portrait of 120 by 160 gives rings of 102.
            foreach (var ring in view.Rings)
                ring.SizeDelta = new(Math.Max(0.85f * Math.Min(room.X, room.Y), 40));
            for (var elapsed = 0f; elapsed < AwakeningLife && StillShows(panel, view, owner); elapsed += Clock.RealDelta)
            {
                var share = elapsed / AwakeningLife;
                var size = panel.PortraitEffectAnchor.Rect.Size;
                // The rope breaks between 22 % and 77 % of the life. Both the links and the sparks
                // follow this one value, which keeps them together.
                var broken = Ease.Share(share, 0.22f, 0.77f);
                ShowAwakening(view, share, size);
                BreakRope(view, broken, size);
                ScatterSparks(view, share, broken, size);
                yield return null;
            }
        }
        finally
        {
            Remove(panel, view);
        }
    }

    private static void ShowAwakening(AuthoredBattleEffectView view, float share, Vector2 size)
    {
        var swell = MathF.Sin(MathF.PI * share);
        view.Aura!.Color = AwakeningGold.Alpha(0.9f * swell);
        // A short flash that peaks at share 0.27, just after the rope begins to break, and is dark
        // before 0.14 and after 0.40.
        view.Flash!.Color = new(0.9f, 0.96f, 1, 0.65f * Math.Max(0, 1 - MathF.Abs(share - 0.27f) / 0.13f));
        for (var i = 0; i < view.Rings.Length; i++)
        {
            var spread = Ease.Share(share, 0.09f * i, 0.09f * i + 0.7f);
            // The first ring ends at twice its size, and each further one half a size larger.
            view.Rings[i].Scale = new(0.15f + spread * (1.85f + 0.5f * i));
            view.Rings[i].Get<Graphic>()!.Color = (i == 0 ? AwakeningGold : AwakeningBlue).Alpha(0.95f * (1 - spread));
        }
        view.Sweep!.Position = new(0, size.Y * (share - 0.5f));
        view.Sweep.Get<Graphic>()!.Color = AwakeningBlue.Alpha(0.8f * swell);
        view.Group!.Alpha = LastQuarter(share) * Ease.Share(share, 0.18f, 0.305f);
        view.Title!.Node.Scale = new(1.15f - 0.15f * Ease.Share(share, 0, 1 / 3f));
    }

    /// <summary>Its links lie crosswise over the portrait, then burst apart.</summary>
    private static void BreakRope(AuthoredBattleEffectView view, float broken, Vector2 size)
    {
        for (var i = 0; i < view.Links.Length; i++)
        {
            var row = i < RopeLinks ? 1 : -1;
            // Places each row's seven links from -0.3 to 0.3 of the width. The integer division
            // makes RopeLinks / 2 equal to 3, so link 3 lies in the middle; link 9 is the third of
            // the second row, at -0.1.
            var place = 0.1f * size.X * (i % RopeLinks - RopeLinks / 2);
            var aside = 0.25f * size.X * broken * (place >= 0 ? 1 : -1);
            // The row's sign mirrors the slope, which makes the two rows cross, and sends one row
            // up and the other down. On a portrait of 100 by 100, link 9 goes from (-10, 5.5) to
            // (-35, -34.5).
            view.Links[i].Position = new(place + aside, row * (0.55f * place + 0.4f * broken * size.Y));
            view.Links[i].Angle = row * (180 * broken + 45);
            view.Links[i].Get<Graphic>()!.Color = GoldAndBlue(i).Alpha(0.9f * (1 - broken));
        }
    }

    private static void ScatterSparks(AuthoredBattleEffectView view, float share, float broken, Vector2 size)
    {
        for (var i = 0; i < view.Sparks.Length; i++)
        {
            var angle = 0.25f * share + MathF.Tau * i / view.Sparks.Length;
            // The distance follows the break, so the sparks wait in the middle until the rope
            // gives way. The sine below hides them there and again once the break is complete.
            view.Sparks[i].Position = 0.6f * broken * size * new Vector2(MathF.Cos(angle), MathF.Sin(angle));
            view.Sparks[i].Angle = Degrees(angle) - 90;
            view.Sparks[i].Get<Graphic>()!.Color = GoldAndBlue(i).Alpha(LastQuarter(share) * MathF.Sin(MathF.PI * broken));
        }
    }

    private static Color GoldAndBlue(int i) => i % 2 == 0 ? AwakeningGold : AwakeningBlue;

    /// <summary>Full until the last quarter, in which it fades.</summary>
    private static float LastQuarter(float share) => Math.Clamp((1 - share) * 4, 0, 1);
}
