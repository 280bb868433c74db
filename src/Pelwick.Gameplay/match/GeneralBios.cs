namespace Pelwick.Gameplay;

/// <summary>The biographies of the generals, written in a text of their own beside the program.</summary>
public static class GeneralBios
{
    private static Dictionary<string, string>? bios;

    /// <summary>The biography, or none.</summary>
    public static string? For(GeneralId id)
    {
        bios ??= Read(GameplayAssets.Load<string>("GeneralBios"));
        // They tell of the generals under their release names.
        if (!ContentProfile.IsClean && ContentProfile.Find(id) is not null)
            return null;
        return bios.GetValueOrDefault(id.ToString());
    }

    internal static Dictionary<string, string> Read(string? text)
    {
        Dictionary<string, string> found = [];
        if (text is null)
            return found;
        try
        {
            foreach (var entry in ProfileJson.FromJson<Document>(text)?.entries ?? [])
            {
                if (!string.IsNullOrEmpty(entry?.id) && !string.IsNullOrEmpty(entry.bio))
                    found[entry.id] = entry.bio;
            }
        }
        catch (Exception error)
        {
            Log.Warning($"GeneralBios cannot be read, so there are no biographies: {error.Message}");
            found.Clear();
        }
        return found;
    }

    public sealed class Document
    {
        public Entry?[]? entries;
    }

    public sealed class Entry
    {
        public string? id;
        public string? bio;
    }
}
