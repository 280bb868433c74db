using System.Text.RegularExpressions;

namespace Pelwick.Tests;

public sealed partial class GlossaryTests : IDisposable
{
    private readonly DerivedSkillLinks label = new Node("Skills").Add<DerivedSkillLinks>();

    public void Dispose() => Loop.Reset();

    /// <summary>The text as the player reads it, each link in square brackets.</summary>
    private string Read(string description, params GeneralSkillDefinition[] subSkills)
        => Link().Replace(label.Describe(new("试", description, false, subSkills)), "[$1]");

    [GeneratedRegex("<link=\"derived\\d+\"><color=#8FDCF4><u>(.*?)</u></color></link>")]
    private static partial Regex Link();

    [Theory]
    [InlineData("【杀】，属性杀、使用杀；出杀、杀", "【[杀]】，属性杀、使用杀；出杀、[杀]")]
    [InlineData("杀、和闪、求桃、闪避、闪或桃", "[杀]、和闪、求桃、闪避、[闪]或桃")]
    [InlineData("有橘的人喝醉酒，护甲-1，护-1", "有[橘]的人喝醉酒，护甲-1，[护]-1")]
    [InlineData("堇刃装备诸葛连弩，变为火车头", "[堇刃]装备[诸葛连弩]，变为[火车头]")]
    public void NamesBecomeLinksWhereTheyStandForThemselves(string text, string expected)
    {
        label.Bind([]);

        Assert.Equal(expected, Read(text));
    }

    [Theory]
    [InlineData(GeneralId.Tarnovel, "怒斩", "锁定技，你的【[杀]】伤害+X（X为目标手牌中【[杀]】的数量，包含属性杀）。")]
    [InlineData(GeneralId.NiuLai, "妈妈", "限定技，锁定技。你首次受到伤害后，召唤[妈妈]登场；若[妈妈]未曾登场，你阵亡时由[妈妈]代替出场。")]
    public void AGeneralsOwnSkillsAreNotExplainedAgain(GeneralId general, string skill, string expected)
    {
        var skills = GeneralCatalog.GetSkills(general);
        label.Bind(skills);

        Assert.Equal(expected, Link().Replace(label.Describe(skills.Find(own => own.Name == skill)), "[$1]"));
    }

    [Fact]
    public void SkillsThatTheTextDoesNotNameFollowIt()
    {
        label.Bind([]);

        Assert.Equal("你获得甲。\n可查看：[乙]、[丙]",
            Read("你获得甲。", new("甲", "一", false), new("乙", "二", false), new("丙", "三", false)));
    }
}
