using System.Globalization;

namespace Pelwick.Platform;

/// <summary>The player's settings: numbers and short texts by name, one to a line in the file "preferences.txt".</summary>
public static class Preferences
{
    private static Dictionary<string, string>? values;
    private static bool changed;

    /// <summary>Another program held the file when it was to be read. Nobody knows what it says, so it stays as it is.</summary>
    private static bool held;

    private static string Path => DataFolder.File("preferences.txt");

    private static Dictionary<string, string> Values => values ??= Read();

    public static bool Has(string name) => Values.ContainsKey(name);

    public static int GetInt(string name, int otherwise = 0)
        => Values.TryGetValue(name, out var text) && int.TryParse(text, CultureInfo.InvariantCulture, out var number)
            ? number
            : otherwise;

    public static float GetFloat(string name, float otherwise = 0)
        => Values.TryGetValue(name, out var text) && float.TryParse(text, CultureInfo.InvariantCulture, out var number) && float.IsFinite(number)
            ? number
            : otherwise;

    public static string GetString(string name, string otherwise = "") => Values.GetValueOrDefault(name, otherwise);

    public static void SetInt(string name, int value) => SetString(name, value.ToString(CultureInfo.InvariantCulture));

    public static void SetFloat(string name, float value) => SetString(name, value.ToString(CultureInfo.InvariantCulture));

    public static void SetString(string name, string value)
    {
        value = value.ReplaceLineEndings(" ");
        if (Values.TryGetValue(name, out var old) && old == value)
            return;
        Values[name] = value;
        changed = true;
    }

    public static void Delete(string name) => changed |= Values.Remove(name);

    /// <summary>Writes what has changed. The window does this at the end; call it where a setting must outlive a crash.</summary>
    public static void Save()
    {
        if (!changed || held)
            return;
        try
        {
            SafeFile.Write(Path, string.Concat(Values.Select(pair => $"{pair.Key} = {pair.Value}\n")));
            changed = false;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"Preferences were not saved: {error.Message}");
        }
    }

    /// <summary>Forgets what is in memory, as a new process would.</summary>
    internal static void Reload() => (values, changed, held) = (null, false, false);

    private static Dictionary<string, string> Read()
    {
        var found = new Dictionary<string, string>();
        try
        {
            foreach (var line in File.Exists(Path) ? File.ReadAllLines(Path) : [])
            {
                if (line.Split(" = ", 2) is [var name, var value])
                    found[name] = value;
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // One that the player may never read is replaced, or no setting would ever last.
            held = error is IOException;
            Log.Warning($"Preferences were not read: {error.Message}");
        }
        return found;
    }
}
