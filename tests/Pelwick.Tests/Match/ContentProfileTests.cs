/*
 * Checks the release wording of texts, art addresses and general names, and how biographies are
 * read. Each test calls static members with fixed input and shares no state with the others.
 */
namespace Pelwick.Tests;

public sealed class ContentProfileTests
{
    /// <summary>
    /// Whole phrases count: coke（武士） is replaced, while the bare coke of the last row stays. A pair
    /// gives one name whether joined by 和 or a slash.
    /// </summary>
    [Theory]
    [InlineData("长崎素世对素世使用【杀】", "浅掩对浅掩使用【杀】")]
    [InlineData("Tollaver和Fembrill、Tollaver/Fembrill、Tollaver", "石柯双杰、石柯双杰、石柯双杰")]
    [InlineData("若叶睦与coke（武士）", "堇刃与柊浪")]
    [InlineData("king 117 him coke", "king 117 him coke")]
    public void TextsBearTheReleaseNames(string text, string expected) => Assert.Equal(expected, ContentProfile.Scrub(text));

    [Theory]
    [InlineData("Generals/StoryCutouts/BeskornFramed", "Generals/Clean/StoryCutouts/Beskorn")]
    [InlineData("Generals/霖止（时间静止）", "Generals/Clean/TrevallicTimeFreeze")]
    [InlineData("Generals/石柯双杰", "Generals/Clean/FembrillTollaver")]
    [InlineData("Generals/SkillCutouts/黄色老鼠", "Generals/SkillCutouts/美团老鼠")]
    [InlineData("Generals/Expansion16/Plossen", "Generals/Clean/Expansion16/Plossen")]
    [InlineData("Generals/PortraitCrops", "Generals/Clean/PortraitCrops")]
    [InlineData("Cards/CardBack", "Cards/CardBack")]
    public void ArtIsFoundUnderEitherName(string address, string expected) => Assert.Equal(expected, ContentProfile.ResolveArt(address));

    [Fact]
    public void GeneralsBearTheirReleaseNames()
    {
        Assert.Equal("赫临", GeneralCatalog.Get(GeneralId.Him).Name);
        Assert.Equal("御游", GeneralCatalog.Get(GeneralId.OneOneSeven).Name);
        Assert.Equal("Tarnovel", GeneralCatalog.Get(GeneralId.Tarnovel).Name);
    }

    [Fact]
    public void ABrokenTextOfBiographiesCostsOnlyTheBiographies()
    {
        // Of four entries one remains: the later Him replaces the earlier, and the empty biography
        // and the null are dropped without spoiling the rest.
        var bios = GeneralBios.Read("""{"entries":[{"id":"Him","bio":"a"},{"id":"Him","bio":"b"},{"id":"King","bio":""},null]}""");

        Assert.Equal("b", Assert.Single(bios).Value);
        // A number in place of the list gives an empty result, not an exception.
        Assert.Empty(GeneralBios.Read("""{"entries":7}"""));
    }
}
