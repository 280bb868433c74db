/*
 * Keeps the framing recipe of each portrait and computes from it how large the art is drawn and
 * how far it is shifted. Register ties a loaded picture to the recipe of its general and skin, and
 * must come before For, which otherwise gives the default. Frame is plain arithmetic and needs
 * neither.
 */
namespace Pelwick.Gameplay;

/// <summary>How each portrait is framed, read once from the content.</summary>
public static class PortraitCropCatalog
{
    private const float SmallestPart = 0.1f;
    private const float LargestZoom = 2.5f;

    private static readonly Recipe Fallback = new();
    private static readonly Dictionary<Picture, Recipe> registered = [];
    private static Dictionary<string, Recipe>? recipes;

    public static void Register(Picture? sprite, GeneralId general, string skin)
    {
        if (sprite is null)
            return;
        recipes ??= Read();
        // The skin's own recipe comes first, then the one for the general's default skin, then the
        // common default.
        registered[sprite] = recipes.GetValueOrDefault($"{general}:{skin}")
            ?? recipes.GetValueOrDefault($"{general}:{GeneralSkinCatalog.DefaultId}")
            ?? Fallback;
    }

    internal static bool Knows(GeneralId general) => (recipes ??= Read()).ContainsKey($"{general}:{GeneralSkinCatalog.DefaultId}");

    public static Recipe For(Picture? sprite) => sprite is null ? Fallback : registered.GetValueOrDefault(sprite, Fallback);

    /// <summary>Size and centre of the art so that the recipe's part of it covers the frame.</summary>
    public static void Frame(float sourceWidth, float sourceHeight, float frameWidth, float frameHeight, Recipe? recipe, out Vector2 size, out Vector2 offset)
    {
        recipe ??= Fallback;
        var width = Math.Clamp(recipe.width, SmallestPart, 1);
        var height = Math.Clamp(recipe.height, SmallestPart, 1);
        // The larger of the two ratios makes the chosen part fill the frame both ways; the smaller
        // would leave a gap on one side.
        var cover = Math.Max(frameWidth / (sourceWidth * width), frameHeight / (sourceHeight * height));
        size = new Vector2(sourceWidth, sourceHeight) * Math.Clamp(recipe.zoom, 1, LargestZoom) * cover;

        // Half of what sticks out beyond the frame, which is the furthest the art can move before
        // an edge shows.
        var overhang = Vector2.Max(Vector2.Zero, size - new Vector2(frameWidth, frameHeight)) / 2;
        // A recipe that picks a part centres that part; one with the whole art uses the focus
        // point. For art of 400 by 800 in a frame of 200 by 200, the default recipe gives size 200
        // by 400, overhang 0 and 100, and a vertical offset of 2 * (0.5 - 0.72) * 100 = -44.
        offset = width < 0.999f || height < 0.999f
            ? size * new Vector2(0.5f - recipe.x - width / 2, 0.5f - recipe.y - height / 2)
            : 2 * new Vector2(0.5f - recipe.focusX, 0.5f - recipe.focusY) * overhang;
        offset = Vector2.Clamp(offset, -overhang, overhang);
    }

    private static Dictionary<string, Recipe> Read()
    {
        var read = new Dictionary<string, Recipe>(StringComparer.Ordinal);
        // The empty result is kept like any other, so missing data is not looked for again.
        if (GameplayAssets.Load<string>("Generals/PortraitCrops") is not { } text)
            return read;
        try
        {
            foreach (var recipe in ProfileJson.FromJson<Document>(text)?.entries ?? [])
            {
                // Entries without a general are skipped, and of two with the same general and skin
                // the later one wins.
                if (!string.IsNullOrEmpty(recipe?.generalId))
                    read[$"{recipe.generalId}:{recipe.skinId}"] = recipe;
            }
        }
        catch (Exception error)
        {
            Log.Warning("The portrait crops cannot be read; every portrait keeps the default frame. " + error.Message);
        }
        return read;
    }

    /// <summary>Fractions of the art, from its lower left corner. The field names are the keys of the data.</summary>
    public sealed class Recipe
    {
        public string? generalId;
        public string? skinId = GeneralSkinCatalog.DefaultId;
        public float focusX = 0.5f;
        public float focusY = 0.72f;
        public float zoom = 1;
        public float x;
        public float y;
        public float width = 1;
        public float height = 1;
    }

    public sealed class Document
    {
        public Recipe?[]? entries;
    }
}
