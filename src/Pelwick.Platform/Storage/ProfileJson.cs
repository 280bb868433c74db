/*
 * Turns objects into JSON and back. ToJson walks a value through Write, which calls itself for
 * list elements and record fields. FromJson goes the other way: Reader parses the text into a tree
 * of Members, lists, strings, longs, doubles, truths and nulls, and ConvertValue shapes that tree
 * to the wanted type. Members without a field are cut from the text by KeepUnknown and kept beside
 * the record object, from where WriteRecord puts them back. They hang on that very object, so a
 * copy of a record does not carry them.
 */
using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text;

namespace Pelwick.Platform;

/// <summary>
/// Writes plain records as JSON and reads them back. A record's public fields in the order of their declaration are its
/// form in the file, so renaming or moving a field changes the format.
/// </summary>
public static class ProfileJson
{
    /// <summary>
    /// The document itself is depth 0, so a value at depth 64 is read and one at 65 refused.
    /// Reading calls itself for each level, and a stack overflow would end the process, while a
    /// FormatException can be caught.
    /// </summary>
    private const int NestingLimit = 64;

    private static readonly CultureInfo Culture = CultureInfo.InvariantCulture;
    private static readonly ConcurrentDictionary<Type, FieldInfo[]> fieldLists = [];

    /// <summary>What a newer version has written into a record and this one has no field for, letter by letter, under the field
    /// before it. It is written back there: going back a version must not cost the player anything.</summary>
    private static readonly ConditionalWeakTable<object, Dictionary<string, StringBuilder>> unknownMembers = [];

    public static string ToJson(object? value)
    {
        var builder = new StringBuilder();
        Write(builder, value);
        return builder.ToString();
    }

    public static T? FromJson<T>(string json) => (T?)ConvertValue(new Reader(json).ReadDocument(), typeof(T));

    /// <summary>For a text that came from elsewhere: none where it does not hold such a record.</summary>
    public static T? ReadOrNone<T>(string? json) where T : class
    {
        try
        {
            return json is null ? null : FromJson<T>(json);
        }
        catch (Exception error) when (error is FormatException or InvalidCastException or OverflowException)
        {
            // Broken JSON arrives here as a FormatException, a number for a string field as an
            // InvalidCastException, 300 for a byte field as an OverflowException. One such value
            // anywhere costs the whole record.
            return null;
        }
    }

    public static void Write(StringBuilder builder, object? value)
    {
        // The order of the cases matters. A string is also an IEnumerable and would become a list
        // of characters; an enum is also IFormattable and would be written by its name. What fits
        // no case is taken for a record.
        switch (value)
        {
            case null:
                builder.Append("null");
                break;
            case string text:
                Quote(builder, text);
                break;
            case bool truth:
                builder.Append(truth ? "true" : "false");
                break;
            case Enum member:
                // The number is what ConvertValue expects: a member with the value 2 is written as
                // 2. Its name may therefore change, its number may not.
                builder.Append(Convert.ToInt64(member, Culture).ToString(Culture));
                break;
            case IFormattable number:
                builder.Append(number.ToString(null, Culture));
                break;
            case IEnumerable list:
                WriteList(builder, list);
                break;
            default:
                WriteRecord(builder, value);
                break;
        }
    }

    public static void Quote(StringBuilder builder, string text)
    {
        builder.Append('"');
        foreach (var unit in text)
        {
            _ = unit switch
            {
                '\t' => builder.Append("\\t"),
                '\n' => builder.Append("\\n"),
                '\r' => builder.Append("\\r"),
                '"' => builder.Append("\\\""),
                '\\' => builder.Append("\\\\"),
                < ' ' => builder.Append("\\u").Append(((int)unit).ToString("x4", Culture)),
                _ => builder.Append(unit),
            };
        }
        builder.Append('"');
    }

    /// <summary>Brings a value of a parsed document into the form of a field.</summary>
    public static object? ConvertValue(object? value, Type type)
    {
        // A null in the text puts 0 into an int field and false into a bool field. A missing
        // member is different: it leaves the field as the constructor set it.
        if (value is null)
            return type.IsValueType ? Activator.CreateInstance(type) : null;
        if (type == typeof(string))
            return (string)value;
        // The cast takes only a boxed long. A 2 passes, but 2.0 was parsed as a double and throws
        // an InvalidCastException. A number that no member of the enum has is accepted.
        if (type.IsEnum)
            return Enum.ToObject(type, (long)value);
        if (type.IsPrimitive)
            return Convert.ChangeType(value, type, Culture);
        // An array is an IList too, so it must be asked for first: ToList fills by Add, which an
        // array refuses.
        if (type.IsArray)
            return ToArray(value, type.GetElementType()!);
        if (typeof(IList).IsAssignableFrom(type))
            return ToList(value, type);
        return ToRecord(value, type);
    }

    private static void WriteList(StringBuilder builder, IEnumerable list)
    {
        builder.Append('[');
        var first = true;
        foreach (var element in list)
        {
            if (!first)
                builder.Append(',');
            first = false;
            Write(builder, element);
        }
        builder.Append(']');
    }

    private static void WriteRecord(StringBuilder builder, object record)
    {
        unknownMembers.TryGetValue(record, out var unknown);
        builder.Append('{').Append(unknown?.GetValueOrDefault(""));
        foreach (var field in FieldsOf(record.GetType()))
        {
            Quote(builder, field.Name);
            builder.Append(':');
            Write(builder, field.GetValue(record));
            // The field's comma goes before the kept text, because each kept piece brings its own
            // comma at its end. With the fields A and B, {"A":1,"X":2,"B":3} is written back in
            // that same order.
            builder.Append(',').Append(unknown?.GetValueOrDefault(field.Name));
        }
        // Fields and kept pieces all end in a comma, so one is left over. Where there were
        // neither, the last character is the opening brace, which must stay.
        if (builder[^1] == ',')
            builder.Length--;
        builder.Append('}');
    }

    private static Array ToArray(object value, Type element)
    {
        var items = Items(value);
        var array = Array.CreateInstance(element, items.Count);
        for (var i = 0; i < items.Count; i++)
            array.SetValue(ConvertValue(items[i], element), i);
        return array;
    }

    private static IList ToList(object value, Type type)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (var item in Items(value))
            list.Add(ConvertValue(item, type.GetGenericArguments()[0]));
        return list;
    }

    private static object ToRecord(object value, Type type)
    {
        if (value is not Members members)
            throw new FormatException("Expected JSON object");
        // The constructor runs before any field is set, so a field that an older text lacks keeps
        // its starting value. The type needs a constructor without parameters.
        var record = Activator.CreateInstance(type)!;
        var fields = FieldsOf(type);
        var known = 0;
        foreach (var field in fields)
        {
            if (!members.TryGetValue(field.Name, out var member))
                continue;
            field.SetValue(record, ConvertValue(member, field.FieldType));
            known++;
        }
        if (known < members.Count)
            KeepUnknown(record, fields, members);
        return record;
    }

    /// <summary>
    /// Goes through the members in the order of the text and files each unknown one under the last
    /// known field before it. With the single field A, {"X":1,"A":2,"Y":3,"Z":4} files X ahead of
    /// A, while Y and Z are joined into one piece under A.
    /// </summary>
    private static void KeepUnknown(object record, FieldInfo[] fields, Members members)
    {
        var unknown = unknownMembers.GetOrCreateValue(record);
        var before = "";
        foreach (var (name, place) in members.Places)
        {
            if (Array.Exists(fields, field => field.Name == name))
            {
                before = name;
                continue;
            }
            unknown.TryAdd(before, new());
            unknown[before].Append(members.Text.AsSpan()[place]).Append(',');
        }
    }

    private static List<object?> Items(object value)
        => value as List<object?> ?? throw new FormatException("Expected JSON array");

    /// <summary>
    /// Reflection promises no order of fields, so they are sorted by metadata token, which follows
    /// the declaration within a type. Properties, private fields and static fields are neither
    /// written nor read. The list is made once for a type and then reused.
    /// </summary>
    private static FieldInfo[] FieldsOf(Type type)
        => fieldLists.GetOrAdd(type, static type => [.. type.GetFields(BindingFlags.Instance | BindingFlags.Public).OrderBy(field => field.MetadataToken)]);

    /// <summary>An object of a document, and where in its text each member stands.</summary>
    private sealed class Members(string text) : Dictionary<string, object?>(StringComparer.Ordinal)
    {
        public string Text => text;

        /// <summary>
        /// In the order of the text, which the dictionary does not promise. A name that occurs
        /// twice stands here twice, while the dictionary holds only its last value.
        /// </summary>
        public List<(string Name, Range Place)> Places { get; } = [];
    }

    /// <summary>Parses one text into maps, lists, texts, numbers and truths.</summary>
    public sealed class Reader(string text)
    {
        private readonly string text = text ?? throw new ArgumentNullException(nameof(text));
        /// <summary>
        /// The next character to read. Nothing sets it back to 0, so a reader serves for one
        /// ReadDocument only.
        /// </summary>
        private int index;

        public object? ReadDocument()
        {
            var value = Value(0);
            White();
            return index == text.Length ? value : throw new FormatException("Trailing JSON");
        }

        private object? Value(int depth)
        {
            if (depth > NestingLimit)
                throw new FormatException("JSON nesting limit");
            White();
            if (index == text.Length)
                throw new FormatException("Incomplete JSON");
            switch (text[index])
            {
                case '"':
                    return String();
                case '[':
                    return List(depth);
                case '{':
                    return Map(depth);
                case 't':
                    Literal("true");
                    return true;
                case 'f':
                    Literal("false");
                    return false;
                case 'n':
                    Literal("null");
                    return null;
                default:
                    // Whatever else stands here is refused by Number, unless it begins with a
                    // minus or a digit.
                    return Number();
            }
        }

        private List<object?> List(int depth)
        {
            index++;
            var items = new List<object?>();
            if (Eat(']'))
                return items;
            while (true)
            {
                items.Add(Value(depth + 1));
                if (Eat(']'))
                    return items;
                Need(',');
            }
        }

        private Members Map(int depth)
        {
            index++;
            var members = new Members(text);
            if (Eat('}'))
                return members;
            while (true)
            {
                White();
                if (index == text.Length || text[index] != '"')
                    throw new FormatException("Expected JSON key");
                var start = index;
                var key = String();
                Need(':');
                members[key] = Value(depth + 1);
                // The range must be taken before Eat skips white space. It runs from the opening
                // quote of the key to the end of the value, without the comma or brace behind it,
                // so KeepUnknown can add its own comma.
                members.Places.Add((key, start..index));
                if (Eat('}'))
                    return members;
                Need(',');
            }
        }

        private object Number()
        {
            var start = index;
            if (text[index] == '-')
                index++;
            Digits("Expected JSON number");
            var whole = true;
            if (index < text.Length && text[index] == '.')
            {
                whole = false;
                index++;
                Digits("Incomplete fraction");
            }
            if (index < text.Length && text[index] is 'e' or 'E')
            {
                whole = false;
                index++;
                if (index < text.Length && text[index] is '+' or '-')
                    index++;
                Digits("Incomplete exponent");
            }
            var number = text.AsSpan(start, index - start);
            // Whole numbers stay long because a double would lose digits: 9007199254740993 would
            // turn into 9007199254740992. One too large for a long falls through to double.
            if (whole && long.TryParse(number, NumberStyles.AllowLeadingSign, Culture, out var integer))
                return integer;
            return double.Parse(number, NumberStyles.Float, Culture);
        }

        private void Digits(string missing)
        {
            var start = index;
            while (index < text.Length && char.IsDigit(text[index]))
                index++;
            if (index == start)
                throw new FormatException(missing);
        }

        private string String()
        {
            Need('"');
            var builder = new StringBuilder();
            while (true)
            {
                if (index == text.Length)
                    throw new FormatException("Unclosed string");
                var unit = text[index++];
                if (unit == '"')
                    return builder.ToString();
                if (unit < ' ')
                    throw new FormatException("Unescaped control character");
                builder.Append(unit == '\\' ? Escaped() : unit);
            }
        }

        private char Escaped()
        {
            if (index == text.Length)
                throw new FormatException("Incomplete escape");
            var unit = text[index++];
            return unit switch
            {
                '"' or '/' or '\\' => unit,
                'b' => '\b',
                'f' => '\f',
                'n' => '\n',
                'r' => '\r',
                't' => '\t',
                'u' => Hexadecimal(),
                _ => throw new FormatException("Unknown escape"),
            };
        }

        private char Hexadecimal()
        {
            if (index + 4 > text.Length)
                throw new FormatException("Incomplete unicode escape");
            var digits = text.AsSpan(index, 4);
            index += 4;
            // One escape gives one UTF-16 unit. A character above FFFF comes as two escapes, whose
            // halves meet again in the builder of String.
            return (char)int.Parse(digits, NumberStyles.AllowHexSpecifier, Culture);
        }

        private void Literal(string expected)
        {
            // A text that ends too early, such as "tru", compares as unequal and does not run past
            // the end.
            if (string.CompareOrdinal(text, index, expected, 0, expected.Length) != 0)
                throw new FormatException("Invalid literal");
            index += expected.Length;
        }

        private void White()
        {
            while (index < text.Length && char.IsWhiteSpace(text[index]))
                index++;
        }

        /// <summary>
        /// White space is skipped even when the answer is false, so index may have moved. Need
        /// relies on this and throws where Eat would answer false.
        /// </summary>
        private bool Eat(char expected)
        {
            White();
            if (index == text.Length || text[index] != expected)
                return false;
            index++;
            return true;
        }

        private void Need(char expected)
        {
            if (!Eat(expected))
                throw new FormatException("Expected " + expected);
        }
    }
}
