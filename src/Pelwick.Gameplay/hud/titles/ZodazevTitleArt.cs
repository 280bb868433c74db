/*
 * Loads the icon for a title by a letter, cuts a wide one to a square, and keeps the result for
 * later calls.
 */
using SkiaSharp;

namespace Pelwick.Gameplay;

/// <summary>The icons of the titles.</summary>
public static class ZodazevTitleArt
{
    private static readonly Dictionary<ZodazevTitle, Picture> known = [];

    /// <summary>A wide picture gives the square in its middle.</summary>
    public static Picture? Get(ZodazevTitle title)
    {
        if (known.TryGetValue(title, out var icon))
            return icon;
        icon = BattlePortraits.LoadSprite("UI/ZodazevTitles/" + title switch
        {
            ZodazevTitle.Veviravuzu => "O",
            ZodazevTitle.Zodazev => "C",
            _ => title.ToString()[..1],
        });
        // A failed load is not kept, so the next call tries again.
        if (icon is null)
            return null;
        return known[title] = icon.Width > icon.Height ? MiddleOf(icon) : icon;
    }

    private static Picture MiddleOf(Picture wide) => new(wide.Height, wide.Height, density =>
    {
        var image = wide.Image(density);
        // An image of 300 by 200 pixels gives the 200 columns from 50 on.
        return image.Subset(SKRectI.Create((image.Width - image.Height) / 2, 0, image.Height, image.Height));
    });
}
