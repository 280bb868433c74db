/*
 * Leads a gift from the list to the seat it hits, and shows what the player says over their seat.
 * ShowGifts lists the gifts, a click on one goes to ChooseGiftTarget, and a click on a framed seat
 * goes through Give, which starts ThrowGift. ShowBubble runs apart from that. Both coroutines look
 * up the seat's panel again in each frame, so they follow it when it moves and end early when it
 * is gone, and both count in real time.
 */
namespace Pelwick.Gameplay;

// What appears over the table: the speech bubble, the choice of a seat, and the gift on its way there.
public partial class BattleSocialController
{
    private const float BubbleWidth = 380;
    private const float BubbleTextWidth = 300;

    /// <summary>How much of the bubble's height its text does not use.</summary>
    private const float BubbleFrame = 84;
    private const float SecondsPerSign = 0.035f;

    private const float GiftPause = 1.2f;
    private const float GiftArc = 100;
    private const float ImpactSize = 190;

    /// <summary>How much larger than the portrait its frame is.</summary>
    private const float TargetMargin = 12;

    public void ShowGifts()
    {
        if (!owner.SocialPlayer.Exists())
            return;
        Open(view.Gifts);
        // The list may hold null entries, which OfType leaves out.
        gifts.Show([.. config.gifts.OfType<BattleSocialConfig.Gift>()], (row, gift) =>
        {
            row.Bind(gift.name, () => ChooseGiftTarget(gift), selected: false);
            Show(row.Node.At("Art")!.Get<Image>()!, GameplayAssets.Load<Picture>(gift.flightSprite));
        });
    }

    public void ChooseGiftTarget(BattleSocialConfig.Gift gift)
    {
        Open(view.Targets);
        view.TargetPrompt.Content = $"选择武将赠送{gift.name} · 点击空白取消";
        // Only visible seats with a living player get a frame.
        var seats = Scenes.All<BattlePlayerPanel>(includeInactive: false).Where(panel => panel.Player is { IsAlive: true }).ToList();
        targets.Show(seats, (frame, seat) =>
        {
            var bounds = PanelBounds(seat);
            frame.Node.SizeDelta = bounds.Size + new Vector2(TargetMargin);
            frame.Node.LocalPosition = bounds.Center;
            frame.OnClick(() => Give(gift, seat.Player!));
        });
    }

    /// <summary>The seat's portrait in the units of the table.</summary>
    private Rect PanelBounds(BattlePlayerPanel panel)
    {
        // Both corners are converted, not just the position, so the size too comes out in the
        // units in which bubble, frames and gifts are placed.
        var place = panel.PortraitEffectAnchor.WorldRect;
        var (min, max) = (view.Node.ToLocal(place.Min), view.Node.ToLocal(place.Max));
        return new(min.X, min.Y, max.X - min.X, max.Y - min.Y);
    }

    private IEnumerator ShowBubble(string text)
    {
        var bubble = view.Bubble;
        view.BubbleText.Content = text;
        // The text must be set before it is measured. A text 100 high gives a bubble of 184; below
        // 66 it stays at 150, above 176 at 260.
        bubble.SizeDelta = new(BubbleWidth, Math.Clamp(view.BubbleText.PreferredSize(BubbleTextWidth).Y + BubbleFrame, 150, 260));
        bubble.Index = int.MaxValue;
        try
        {
            // With 4 bubbleSeconds, 20 characters stay for 4.7 seconds, and from 115 on the limit
            // of 8 holds.
            var end = Clock.RealTime + Math.Clamp(config.bubbleSeconds + SecondsPerSign * text.Length, 2, 8);
            while (Clock.RealTime < end && BattlePlayerPanel.Of(owner.SocialPlayer) is { } speaker)
            {
                // Placed before it is made visible, so it does not flash up where the last one
                // stood.
                bubble.LocalPosition = PlaceOver(PanelBounds(speaker), bubble.SizeDelta / 2);
                bubble.Active = true;
                yield return null;
            }
        }
        finally
        {
            bubble.Active = false;
        }
    }

    /// <summary>Above the seat, but on the screen and below the table's head line.</summary>
    private Vector2 PlaceOver(Rect seat, Vector2 half)
    {
        // The position is that of the bubble's middle, hence half its size in each bound. Its
        // lower edge overlaps the portrait by 10.
        var table = ReleaseViewport.OutToTheSides(view.Node);
        // Until the page follows a window that has shrunk there may be no room, for which Math.Clamp would fail.
        return Vector2.Clamp(new(seat.Center.X, seat.Top + half.Y - 10), table.Min + half + new Vector2(20), table.Max - half - new Vector2(20, 85));
    }

    private void Give(BattleSocialConfig.Gift gift, Player target)
    {
        // A click that comes too early returns before CloseModal, so the choice of seats stays
        // open.
        if (Clock.RealTime < nextGift)
            return;
        // Counted from the throw, not the hit: by default a gift lasts 0.65 + 1.5 seconds, so two
        // can be under way, each with its own copy of the image.
        nextGift = Clock.RealTime + GiftPause;
        CloseModal();
        Run(ThrowGift(gift, target));
    }

    private IEnumerator ThrowGift(BattleSocialConfig.Gift gift, Player target)
    {
        if (BattlePlayerPanel.Of(target) is null)
            yield break;
        var thrown = view.EffectTemplate.Copy(view.Node);
        thrown.Node.Active = true;
        try
        {
            Show(thrown, GameplayAssets.Load<Picture>(gift.flightSprite));
            var label = thrown.Node.At("Fallback")!;
            label.Get<Text>()!.Content = gift.name;
            // The gift's name stands in for a flight picture that did not load.
            label.Active = thrown.Picture is null;

            // The start is fixed here, while the end follows the target's seat.
            var start = BattlePlayerPanel.Of(owner.SocialPlayer) is { } thrower ? PanelBounds(thrower).Center : view.Node.Rect.Center;
            // The lower limit also keeps the division by travel away from zero.
            var travel = Math.Clamp(config.giftTravelSeconds, 0.15f, 3);
            for (var time = 0f; time < travel && BattlePlayerPanel.Of(target) is { } seat; time += Clock.RealDelta)
            {
                var way = time / travel;
                // The sine is 0 at both ends and 1 halfway, so the gift rises 100 above the
                // straight line and still lands on the seat.
                thrown.Node.LocalPosition = Vector2.Lerp(start, PanelBounds(seat).Center, way) + new Vector2(0, GiftArc * MathF.Sin(MathF.PI * way));
                yield return null;
            }

            // Without an impact picture the flight picture stays for the hit.
            if (GameplayAssets.Load<Picture>(gift.impactSprite) is { } burst)
                Show(thrown, burst);
            thrown.Node.SizeDelta = new(ImpactSize);
            var impact = Math.Clamp(config.giftImpactSeconds, 0.3f, 4);
            for (var time = 0f; time < impact && BattlePlayerPanel.Of(target) is { } seat; time += Clock.RealDelta)
            {
                thrown.Node.LocalPosition = PanelBounds(seat).Center;
                // Grows from 0.65 to full size in a seventh of a second; the next line fades it
                // out over the last third of a second.
                thrown.Node.Scale = new(0.65f + 0.35f * Math.Min(7 * time, 1));
                thrown.Color = Color.White with { A = Math.Min(3 * (impact - time), 1) };
                yield return null;
            }
        }
        finally
        {
            // Reached as well when the seat vanishes, so no copy is left on the table.
            thrown.Node.Destroy();
        }
    }

    private static void Show(Image image, Picture? picture)
    {
        image.Picture = picture;
        // An image without a picture is made transparent, and becomes visible again with the next
        // picture.
        image.Color = picture is null ? Color.Clear : Color.White;
    }
}
