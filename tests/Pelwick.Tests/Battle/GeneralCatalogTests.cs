/*
 * Checks the tables of generals, skills and factions without starting a battle. The tests read the
 * catalog directly and compare it with the GeneralId values, with the labels of chosen skills and
 * with the layout of the full skill text.
 */
namespace Pelwick.Tests;

public sealed class GeneralCatalogTests
{
    [Fact]
    public void EveryGeneralHasSkills()
    {
        foreach (var id in Enum.GetValues<GeneralId>())
        {
            Assert.Equal(id, GeneralCatalog.Get(id).Id);
            Assert.NotEmpty(GeneralCatalog.GetSkills(id));
        }
    }

    [Fact]
    public void OnlyWhomSkillsBringIsNeverOffered()
    {
        var pool = GeneralCatalog.CreateSelectablePool();
        Assert.Distinct(pool);
        // Except keeps the order of the enum, so the expected three must stand in that order too.
        Assert.Equal([GeneralId.Butterfly, GeneralId.Rider, GeneralId.Mama], Enum.GetValues<GeneralId>().Except(pool));
    }

    [Fact]
    public void WhoeverIsNotInTheTablesIsAHuman() => Assert.Equal("人", FactionCatalog.For((GeneralId)99));

    /// <summary>
    /// The name 哈气 occurs twice with different kinds, so a label belongs to the general's own skill
    /// and not to the name. Single also fails if a general lacks the skill or lists it twice.
    /// </summary>
    [Theory]
    [InlineData(GeneralId.WoDeDaoDun, "比比拉布", "锁定技")]
    [InlineData(GeneralId.NiuLai, "妈妈", "锁定技·限定技")]
    [InlineData(GeneralId.Emperor, "天皇诏令", "非锁定技·主公技·限定技")]
    [InlineData(GeneralId.ToyokawaSakiko, "献生", "非锁定技·主公技")]
    [InlineData(GeneralId.TaiDi, "凶悍", "非锁定技·转换技")]
    [InlineData(GeneralId.MonkeyGeigei, "Ostravel憾地掌", "非锁定技·派生技")]
    [InlineData(GeneralId.Korrimund, "心跳加速", "觉醒技·强制发动")]
    [InlineData(GeneralId.Quennet, "坠海", "亡计·强制发动")]
    [InlineData(GeneralId.MaoDie, "哈气", "锁定技")]
    [InlineData(GeneralId.MonkeyGeigei, "哈气", "非锁定技")]
    public void TheTextOfASkillSaysItsKind(GeneralId general, string skill, string kind)
        => Assert.Equal(kind, GeneralCatalog.GetSkills(general).Single(known => known.Name == skill).TypeLabel);

    [Fact]
    public void AGeneralsTextListsItsSkillsAndWhatBelongsToThem()
    {
        // The descriptions come from the catalog itself, so rewording one does not break the test;
        // only order, headings and indents are fixed.
        var fish = GeneralCatalog.GetSkills(GeneralId.BlueBigFatFish);
        var feeding = fish[1].SubSkills[0];

        Assert.Equal(
            $"【偷食】{fish[0].Description}\n【吞食】{fish[1].Description}\n\n吞食的子技能：\n　【喂食】{feeding.Description}\n【饱食】{fish[2].Description}",
            GeneralCatalog.Get(GeneralId.BlueBigFatFish).SkillText);
        Assert.StartsWith("初始体力1/4，护甲3。\n【比比拉布】", GeneralCatalog.Get(GeneralId.WoDeDaoDun).SkillText);
    }
}
