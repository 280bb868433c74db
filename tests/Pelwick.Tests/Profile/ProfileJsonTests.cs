/*
 * Checks the JSON reader and writer of the save file: precise refusals, a nesting limit, tolerant
 * numbers and a round trip that keeps unknown fields. Record serves as the target type.
 */
namespace Pelwick.Tests;

public sealed class ProfileJsonTests
{
    /// <summary>
    /// What begins no other kind of value is read as a number, hence "Expected JSON number" for the
    /// bracket after a comma and for "+1".
    /// </summary>
    [Theory]
    [InlineData("[1,]", "Expected JSON number")]
    [InlineData("""{"a":1,}""", "Expected JSON key")]
    [InlineData("""{"a" 1}""", "Expected :")]
    [InlineData("[1 2]", "Expected ,")]
    [InlineData("1.", "Incomplete fraction")]
    [InlineData("1e+", "Incomplete exponent")]
    [InlineData("+1", "Expected JSON number")]
    [InlineData("true x", "Trailing JSON")]
    [InlineData("tru", "Invalid literal")]
    [InlineData(" ", "Incomplete JSON")]
    [InlineData("\"a\tb\"", "Unescaped control character")]
    [InlineData("\"a", "Unclosed string")]
    [InlineData("\"\\", "Incomplete escape")]
    [InlineData("\"\\x\"", "Unknown escape")]
    [InlineData("\"\\u12", "Incomplete unicode escape")]
    public void WhatIsNotJsonIsRefusedWithItsReason(string text, string reason)
        => Assert.Equal(reason, Assert.Throws<FormatException>(() => new ProfileJson.Reader(text).ReadDocument()).Message);

    [Fact]
    public void NestingEndsAtSixtyFour()
    {
        new ProfileJson.Reader(Nested(64)).ReadDocument();
        Assert.Equal("JSON nesting limit", Assert.Throws<FormatException>(() => new ProfileJson.Reader(Nested(65)).ReadDocument()).Message);

        static string Nested(int depth) => new string('[', depth) + "1" + new string(']', depth);
    }

    /// <summary>
    /// Halves go to the even neighbour: 2.5 becomes 2 and 3.5 becomes 4. A null gives 0, not the
    /// field's default of 5, and the unknown "other" is passed over.
    /// </summary>
    [Theory]
    [InlineData("2.5", 2)]
    [InlineData("3.5", 4)]
    [InlineData("1E2", 100)]
    [InlineData("null", 0)]
    [InlineData("007", 7)]
    public void NumbersComeInAnyForm(string text, int expected)
        => Assert.Equal(expected, ProfileJson.FromJson<Record>($$"""{"number":{{text}},"other":[]}""")!.number);

    [Fact]
    public void RecordsComeBackAsTheyWere()
    {
        var record = new Record { text = "\t\"\u0001/将\\", number = -3, mode = (GameMode)99, list = ["a", null], inner = new() };

        var written = ProfileJson.ToJson(record);
        var read = ProfileJson.FromJson<Record>(written)!;

        Assert.Equal("""{"text":"\t\"\u0001/将\\","number":-3,"mode":99,"list":["a",null],"inner":{"text":null,"number":5,"mode":0,"list":[],"inner":null}}""", written);
        Assert.Equal(written, ProfileJson.ToJson(read));
    }

    /// <summary>
    /// The comparison is by text, so 1.50 keeps its zero, numbers too large for any field keep
    /// their digits, escapes stay as written and a repeated key stays twice. "Number" counts as
    /// unknown because names are case-sensitive.
    /// </summary>
    [Theory]
    [InlineData("""{"new":{"a":[1.50,{}]},"text":null,"big":99999999999999999999,"far":-1e400,"number":5,"mode":0,"list":[],"inner":null,"Number":"\/\u00e4","":0}""")]
    [InlineData("""{"text":null,"number":5,"mode":0,"list":[],"inner":{"text":"a","number":5,"mode":0,"b":[],"list":[],"inner":null},"c":1,"c":2}""")]
    public void WhatNoFieldStandsForIsWrittenBackWhereItStood(string text)
        => Assert.Equal(text, ProfileJson.ToJson(ProfileJson.FromJson<Record>(text)));

    /// <summary>
    /// The order of the fields is the order in the written text, so moving one breaks the expected
    /// strings.
    /// </summary>
    public sealed class Record
    {
        public string? text;
        public int number = 5;
        public GameMode mode;
        public List<string?> list = [];
        public Record? inner;
    }
}
