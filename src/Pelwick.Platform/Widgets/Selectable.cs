using System.Collections;

namespace Pelwick.Platform;

/// <summary>The colours by which a widget's graphic is multiplied in its states; parts above 1 brighten.</summary>
public readonly record struct ColorBlock(Color Normal, Color Highlighted, Color Pressed, Color Disabled)
{
    public static readonly ColorBlock Default = new(
        Color.White, new(1.2f, 1.2f, 1.2f), new(0.8f, 0.8f, 0.8f), new(0.5f, 0.5f, 0.5f, 0.8f));
}

/// <summary>Anything that the player can press: it shows whether it is under the pointer, pressed or switched off.</summary>
public abstract class Selectable : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    /// <summary>How fast a state comes: the rest of the way shrinks by this power of e each second.</summary>
    private const float Speed = 18;

    private bool interactable = true;
    private ColorBlock colors = ColorBlock.Default;
    private Graphic? target;
    private bool hovered;
    private bool pressed;
    private bool shownOff;
    private Routine? fading;

    /// <summary>Switched off it only darkens.</summary>
    public bool KeepsColors { get; set; }

    /// <summary>Whether it answers the player.</summary>
    public bool Interactable
    {
        get => interactable;
        set
        {
            if (interactable == value)
                return;
            interactable = value;
            Follow();
        }
    }

    /// <summary>Whether it answers, and no canvas group above it keeps it from that.</summary>
    public bool IsInteractable
    {
        get
        {
            for (var node = interactable ? Node : null; node is not null; node = node.Parent)
            {
                if (node.CanvasGroup is { IsRunning: true, Interactable: false })
                    return false;
            }
            return interactable;
        }
    }

    /// <summary>The graphic that shows the state; without one the object's own.</summary>
    public Graphic? Target
    {
        get => target.OrNone() ?? Node.Get<Graphic>();
        set
        {
            target = value;
            Follow();
        }
    }

    public ColorBlock Colors
    {
        get => colors;
        set
        {
            if (colors == value)
                return;
            colors = value;
            Follow();
        }
    }

    public virtual void OnPointerEnter(PointerEvent data)
    {
        hovered = true;
        Follow();
    }

    public virtual void OnPointerExit(PointerEvent data)
    {
        hovered = false;
        Follow();
    }

    public virtual void OnPointerDown(PointerEvent data)
    {
        pressed = true;
        Follow();
    }

    public virtual void OnPointerUp(PointerEvent data)
    {
        pressed = false;
        Follow();
    }

    protected override void OnEnable()
    {
        ShowOff();
        Show(Goal);
    }

    protected override void OnDisable()
    {
        hovered = pressed = false;
        fading = null;
    }

    /// <summary>Goes over to the colour of the present state.</summary>
    internal void Follow()
    {
        if (!IsRunning)
            return;
        ShowOff();
        if (fading is null && Target is { } graphic && graphic.Tint != Goal)
            fading = Run(Fade(graphic));
    }

    private Color Goal => !IsInteractable ? colors.Disabled : pressed ? colors.Pressed : hovered ? colors.Highlighted : colors.Normal;

    private IEnumerator Fade(Graphic graphic)
    {
        // The first step happens inside the call that starts it, before there is a handle to forget.
        yield return null;
        while (graphic.Exists() && !IsNear(graphic.Tint, Goal))
        {
            var step = 1 - MathF.Exp(-Speed * Clock.RealDelta);
            var (from, to) = (graphic.Tint, Goal);
            graphic.Tint = new(from.R + (to.R - from.R) * step, from.G + (to.G - from.G) * step,
                from.B + (to.B - from.B) * step, from.A + (to.A - from.A) * step);
            yield return null;
        }
        fading = null;
        Show(Goal);
    }

    /// <summary>Switched off, a widget also loses its colours, and its labels become quiet, unless white tells that it
    /// shall look as always.</summary>
    private void ShowOff()
    {
        var isOff = !IsInteractable && colors.Disabled != Color.White;
        if (shownOff == isOff)
            return;
        shownOff = isOff;
        if (Target is { } graphic)
            graphic.Grey = isOff && !KeepsColors;
        foreach (var label in Node.All<Text>())
            label.IsOff = isOff;
    }

    private void Show(Color color)
    {
        if (Target is { } graphic)
            graphic.Tint = color;
    }

    private static bool IsNear(Color one, Color other)
        => MathF.Abs(one.R - other.R) + MathF.Abs(one.G - other.G) + MathF.Abs(one.B - other.B) + MathF.Abs(one.A - other.A) < 0.01f;
}
