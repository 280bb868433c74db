namespace Pelwick.Launcher;

/// <summary>What a publisher says about a new version, as much of it as a window can show.</summary>
public static class ReleaseNotes
{
    private const int MostLetters = 340;
    private const int MostLines = 12;

    public static string Short(string? notes, string otherwise)
    {
        notes ??= otherwise;
        var lines = notes.Split('\n');
        var end = lines.Length > MostLines ? string.Join('\n', lines[..MostLines]).Length : notes.Length;
        return Math.Min(end, MostLetters) < notes.Length ? notes[..Math.Min(end, MostLetters)] + "…" : notes;
    }
}
