using SkiaSharp;

namespace Pelwick.Platform;

/// <summary>The fonts that a published game brings along, each in a file that bears its family's name and weight.</summary>
public static class ShippedFonts
{
    public const string Folder = "fonts";

    /// <summary>The font for a family, or none where the system's own serves.</summary>
    internal static SKTypeface? Find(string family, bool bold)
    {
        var file = Path.Combine(AppContext.BaseDirectory, Folder, NameOf(family, bold));
        if (!File.Exists(file))
            file = Path.Combine(AppContext.BaseDirectory, Folder, NameOf(family, !bold));
        if (!File.Exists(file))
            return null;
        // Several families may share a file.
        for (var i = 0; SKTypeface.FromFile(file, i) is { } face; i++)
        {
            if (face.FamilyName == family)
                return face;
            face.Dispose();
        }
        return null;
    }

    public static string NameOf(string family, bool bold) => family + (bold ? " Bold" : "");
}
