using System.Text;

namespace Pelwick.Platform;

/// <summary>One line of a scene or template: how far it stands in, and its words. A quoted text is one word and keeps
/// its quotation marks, which tell it from a name.</summary>
internal sealed record ContentLine(string File, int Number, int Indent, List<string> Words)
{
    public string Where => $"{File}:{Number}";

    public static List<ContentLine> Read(string text, string file)
    {
        var lines = new List<ContentLine>();
        var number = 0;
        foreach (var line in text.AsSpan().EnumerateLines())
        {
            number++;
            var words = Split(line, $"{file}:{number}");
            if (words.Count > 0)
                lines.Add(new(file, number, line.Length - line.TrimStart(' ').Length, words));
        }
        return lines;
    }

    public static List<string> Split(ReadOnlySpan<char> line, string where)
    {
        var words = new List<string>();
        var start = -1;
        var quoted = false;
        for (var i = 0; i <= line.Length; i++)
        {
            var character = i < line.Length ? line[i] : ' ';
            if (quoted)
            {
                if (i == line.Length)
                    throw new ContentException($"{where}: a text has no end");
                if (character == '\\')
                    i++;
                else if (character == '"')
                    quoted = false;
            }
            else if (character is ' ' or '\t')
            {
                if (start >= 0)
                    words.Add(line[start..i].ToString());
                start = -1;
            }
            else
            {
                // A colour has no blank after its #, a comment has.
                if (start < 0 && character == '#' && (i + 1 == line.Length || line[i + 1] == ' '))
                    break;
                if (start < 0)
                    start = i;
                quoted = character == '"';
            }
        }
        return words;
    }

    /// <summary>Text without its quotation marks; \n is a line break.</summary>
    public static string Unquote(string word)
    {
        if (word.Length < 2 || word[0] != '"')
            return word;
        var inside = word[1..^1];
        if (!inside.Contains('\\'))
            return inside;
        var text = new StringBuilder();
        for (var i = 0; i < inside.Length; i++)
        {
            var character = inside[i];
            if (character == '\\' && i + 1 < inside.Length)
                character = inside[++i] == 'n' ? '\n' : inside[i];
            text.Append(character);
        }
        return text.ToString();
    }

    /// <summary>The word for one of several repeated nodes: where it has bars, "a|b|c", the part of that number.</summary>
    public static string Choose(string word, int index)
    {
        if (!word.Contains('|'))
            return word;
        var start = word.IndexOf('"') is >= 0 and var quote ? quote + 1 : word.IndexOf(':') + 1;
        var end = word[^1] == '"' ? word.Length - 1 : word.Length;
        var choices = word[start..end].Split('|');
        return word[..start] + choices[Math.Min(index, choices.Length - 1)] + word[end..];
    }
}
