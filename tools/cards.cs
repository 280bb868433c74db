#:project ../src/Pelwick.Gameplay/Pelwick.Gameplay.csproj
// Puts the pictures of all cards together: paper, face, gear and the name on the slip. Run it after a change to one of
// these pieces: dotnet run tools/cards.cs
using System.Globalization;
using System.Text.RegularExpressions;
using Pelwick.Gameplay;
using Pelwick.Platform;
using SkiaSharp;

// The slip at the left edge; names begin below rank and suit.
const float SlipMiddle = 23;
const float NameTop = 66;
const float NameHeight = 130;
const float LargestName = 35;
const float Pitch = 1.1f;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
using var font = new SKFont(SKTypeface.FromFamilyName("Noto Serif CJK SC", SKFontStyle.Bold)) { Hinting = SKFontHinting.None };
var folder = Path.Combine(ContentFolder.Root, "Cards");
Directory.CreateDirectory(folder);

foreach (var type in Enum.GetValues<CardType>())
    Write(type.ToString(), CardFactory.Create(type, CardSuit.Spade, 1).DisplayName, type.ToString());
Write("SnowLeopard", "雪豹", "SnowLeopard");

var gear = CardCatalog.CreateStandardDuelDeck().OfType<NamedEquipmentCard>().DistinctBy(card => card.Key)
    .Select(card => (card.Key, card.DisplayName));
foreach (var (key, name) in gear.Append((EquipmentKey.LanQiu, "篮球")).Append((EquipmentKey.BingHongCha, "冰红茶")))
    Write(key.ToString(), name, "Equipment", key.ToString());

void Write(string file, string name, string face, string? gear = null)
{
    var parts = Part("card-frame") + Part($"face-{face}");
    if (gear is not null)
        parts += $"<g transform=\"translate(49.5 57) scale({90 / 64f})\">{Part($"gear-{gear}")}</g>\n";
    // "./look check" finds by this note which pictures bear an old name. In numbers, as whoever renames a card replaces its name everywhere.
    var note = string.Join(' ', name.Select(sign => $"{(int)sign:X4}"));
    File.WriteAllText(Path.Combine(folder, file + ".svg"),
        $"<svg xmlns=\"http://www.w3.org/2000/svg\" viewBox=\"0 0 150 205\" width=\"150\" height=\"205\">\n<!-- name {note} -->\n{parts}{Name(name)}</svg>\n");
}

// The inside of a piece, with its inner names told apart from those of the others.
string Part(string piece)
{
    var source = File.ReadAllText(Path.Combine(ContentFolder.Root, "Pieces", piece + ".svg"));
    var inside = Regex.Match(source, @"<svg[^>]*>\s*(.*?)\s*</svg>", RegexOptions.Singleline).Groups[1].Value;
    return Regex.Replace(inside, @"(?<=id=""|url\(#|href=""#)", piece[0].ToString()) + "\n";
}

string Name(string name)
{
    // A number and its sign stay in one piece.
    var signs = Regex.Matches(name, @"[-+]?\d+|.").Select(sign => sign.Value).ToList();
    var size = Math.Min(LargestName, NameHeight / (signs.Count * Pitch));
    font.Size = size;
    var outline = "";
    for (var i = 0; i < signs.Count; i++)
    {
        var middle = NameTop + (i + 0.5f) * size * Pitch;
        using var path = font.GetTextPath(signs[i], new SKPoint(SlipMiddle - font.MeasureText(signs[i]) / 2, middle + 0.38f * size));
        outline += path.ToSvgPathData();
    }
    return $"<path d=\"{Regex.Replace(outline, @"-?\d*\.\d+", number => $"{float.Parse(number.Value):0.#}")}\" fill=\"#050911\"/>\n";
}
