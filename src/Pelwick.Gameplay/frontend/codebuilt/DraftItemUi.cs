using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

/// <summary>What a draft built in code shows of the cards with which the player can change a general on offer.</summary>
public static class DraftItemUi
{
    /// <summary>A round button at the card's corner that offers somebody else.</summary>
    /// <param name="index">The card's place among the offers.</param>
    public static Button AddSlotReroll(Node card, int index, Func<bool> wasUsed, Action? action, Func<bool>? canReplace = null)
    {
        var circle = ShapeRect(card, $"RerollSlot_{index}", Vector2.One, Vector2.One);
        (circle.Position, circle.SizeDelta) = (new(-44), new(60));
        circle.Get<HudShapeGraphic>()!.Color = new(0.1f, 0.14f, 0.14f);
        var ring = ShapeRect(circle, "GoldRing", Vector2.Zero, Vector2.One).Get<HudShapeGraphic>()!;
        (ring.shape, ring.Color, ring.CatchesPointer) = (HudShapeGraphic.Shape.Ring, Gold, false);
        circle.Add<CircleButtonRaycast>();
        var state = new DraftRerollButtonState
        {
            Label = circle.AddText("Caption", "换", 30, Place.Whole, SoftGold, Align.Center, bold: true),
            Button = Clickable(circle, action),
            WasUsed = wasUsed,
            CanReplace = canReplace,
        };
        circle.Add(state).Refresh();
        return state.Button;
    }

    public static Node ShapeRect(Node parent, string name, Vector2 min, Vector2 max)
    {
        var rect = RuntimeUiFactory.Stretched(parent, name, min, max, Vector2.Zero, Vector2.Zero);
        rect.Add<HudShapeGraphic>();
        return rect;
    }

    /// <summary>A line that tells how many cards the player has left.</summary>
    public static Text AddStockLabel(Node root, Vector2 min, Vector2 max)
    {
        var label = root.AddText("RerollCardStock", "", 20, new(min.X, min.Y, max.X, max.Y), SoftGold, Align.Center);
        label.Node.Add(new DraftCardStockLabel { Label = label });
        return label;
    }
}
