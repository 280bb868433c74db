/*
 * Checks that the art the game names by address can be loaded, and that the vector files stay
 * small on average. The addresses come from the skin catalogue, from the skill descriptions of the
 * generals, and from lists written out here. BattlePortraits.LoadSprite is asked for them, and
 * null counts as a missing picture. A form named in the written lists is covered just as long as
 * it stands there, so a new one needs a line of its own.
 */
namespace Pelwick.Tests;

public sealed class PictureTests
{
    [Fact]
    public void EverySkinHasItsPicture()
        => Assert.All(GeneralSkinCatalog.All, skin => Assert.NotNull(BattlePortraits.LoadSprite(skin.ArtPath)));

    [Theory]
    [InlineData("Generals/BattleArt/VerEzAwakened")]
    [InlineData("Generals/PardovenEmpty")]
    [InlineData("Generals/KorrimundSprite")]
    [InlineData("Generals/KorrimundQiaolezi")]
    [InlineData("Generals/KorrimundTrain")]
    [InlineData("Generals/Trevallic（时间静止）")]
    [InlineData("Generals/Trevallic（呼风唤雨）")]
    [InlineData("Generals/Trevallic（狮身人）")]
    [InlineData("Generals/Expansion16/QuennetRevived")]
    [InlineData("Generals/Expansion16/PlossenAwakened")]
    [InlineData("Generals/Expansion16/SorrendtExpanded")]
    [InlineData("Generals/Expansion16/KingFrozen")]
    [InlineData("Generals/NewFive/Cumbrelt（追瓶失效）")]
    [InlineData("Generals/NewFive/丑橘（达到驱车条件）")]
    [InlineData("Generals/NewFive/奶牛猫（赴阉发动后）")]
    [InlineData("Generals/SkillCutouts/KorrimundSprite")]
    [InlineData("Generals/SkillCutouts/KorrimundQiaolezi")]
    [InlineData("Generals/SkillCutouts/QuennetRevived")]
    public void EveryFormHasItsPicture(string address) => Assert.NotNull(BattlePortraits.LoadSprite(address));

    [Fact]
    public void EveryGreatSkillHasItsFigure()
    {
        // TryDescribe wants a player besides the name of the skill, so one bare player is turned
        // into one general after another.
        var player = new Node("player").Add<Player>();
        var figures = new HashSet<string>();
        foreach (var general in Enum.GetValues<GeneralId>())
        {
            player.generalId = general;
            foreach (var skill in GeneralCatalog.GetSkills(general))
            {
                // A skill without a description is passed over, and the set keeps an address
                // shared by several skills from being loaded twice.
                if (SpecialSkillCinematicController.TryDescribe(player, skill.Name, out _, out var address))
                    figures.Add(address!);
            }
        }

        // Assert.All passes on an empty set, so without this line nothing would be noticed if no
        // skill had a description.
        Assert.NotEmpty(figures);
        Assert.All(figures, address => Assert.NotNull(BattlePortraits.LoadSprite(address)));
    }

    /// <summary>
    /// The address is built from the name of the enum member, so renaming a general here means
    /// renaming his picture as well.
    /// </summary>
    [Theory]
    [InlineData(GeneralId.Tarnovel)]
    [InlineData(GeneralId.Brisdane)]
    [InlineData(GeneralId.Olvercast)]
    [InlineData(GeneralId.Selkavin)]
    [InlineData(GeneralId.Drummet)]
    [InlineData(GeneralId.Beskorn)]
    [InlineData(GeneralId.VerEz)]
    public void TheCastOfTheStoryHasItsFigures(GeneralId general)
        => Assert.NotNull(BattlePortraits.LoadSprite($"Generals/StoryCutouts/{general}"));

    /// <param name="average">In bytes. Portraits have more to them than icons.</param>
    [Theory]
    [InlineData("Generals", 20_000)]
    [InlineData("Cards", 14_000)]
    [InlineData("Pieces", 7_000)]
    public void VectorFilesStaySmallTogether(string folder, int average)
        => Assert.InRange(ContentFolder.Files($"{folder}/*.svg").Select(file => new FileInfo(file).Length).DefaultIfEmpty(1).Average(), 1, average);
}
