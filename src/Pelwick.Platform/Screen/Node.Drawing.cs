/*
 * Sorts each component handed to Notice by its type into a property of its own, so that walks such
 * as DisplayList.Walk read it straight from the object instead of searching its components.
 */
namespace Pelwick.Platform;

/// <summary>What the walks over the whole tree ask of every object, kept at hand.</summary>
public sealed partial class Node
{
    /// <summary>
    /// Null until the first graphic is noticed; the list's order is the order of drawing within the
    /// object, before its children.
    /// </summary>
    internal List<Graphic>? Graphics { get; private set; }

    /// <summary>
    /// May be set while the group is switched off, so DisplayList.Walk also asks for IsRunning.
    /// </summary>
    internal CanvasGroup? CanvasGroup { get; private set; }

    internal Mask? Mask { get; private set; }

    internal Outline? Outline { get; private set; }

    internal LayoutGroup? LayoutGroup { get; private set; }

    internal LayoutElement? LayoutElement { get; private set; }

    internal SizeFitter? SizeFitter { get; private set; }

    private void Notice(Component component)
    {
        // A second component of the same kind replaces the first, only graphics add up, and one
        // that fits no case, such as a Canvas, is passed over.
        switch (component)
        {
            case Graphic graphic:
                (Graphics ??= []).Add(graphic);
                break;
            case CanvasGroup group:
                CanvasGroup = group;
                break;
            case Mask mask:
                Mask = mask;
                break;
            case Outline outline:
                Outline = outline;
                break;
            case LayoutGroup group:
                LayoutGroup = group;
                break;
            case LayoutElement element:
                LayoutElement = element;
                break;
            case SizeFitter fitter:
                SizeFitter = fitter;
                break;
        }
    }
}
