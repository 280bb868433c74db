/*
 * Checks which words of a skill's text become links and what a click on one opens. The constructor
 * builds a page with a canvas, and Bind puts the skills on its one text node and keeps the
 * resulting label. Read compares the described text as a string, while Click lays the text out,
 * searches it for the word and sends real pointer events there. Page, pointer and popups outlive a
 * single call, so Loop.Reset clears up after each test.
 */
using System.Text.RegularExpressions;

namespace Pelwick.Tests;

public sealed partial class GlossaryTests : IDisposable
{
    private readonly Node page = new("Page");
    private DerivedSkillLinks label;

    public GlossaryTests()
    {
        page.Add<Canvas>();
        label = Bind([]);
    }

    public void Dispose() => Loop.Reset();

    private DerivedSkillLinks Bind(List<GeneralSkillDefinition> skills)
    {
        // A second Bind reuses the same node, so a test can go from one general's skills to
        // another's without leaving an older text on the page.
        var text = page.Named("Skills")?.Get<Text>() ?? new Node("Skills", page).Add<Text>();
        text.Node.SizeDelta = new(900, 400);
        text.Align = Align.TopLeft;
        return label = DerivedSkillLinks.Bind(text, skills);
    }

    /// <summary>Writes the text of one skill and clicks on a word in it.</summary>
    private static void Click(DerivedSkillLinks links, GeneralSkillDefinition skill, string word)
    {
        var text = links.Node.Get<Text>()!;
        text.Content = links.Describe(skill);
        Click(text, word);
    }

    private static void Click(Text text, string word)
    {
        var area = text.Node.WorldRect;
        // Searches from the top down and from left to right, so the first occurrence in reading
        // order is clicked. The steps of 10 and 5 have to stay smaller than a written word, or the
        // search could pass over it.
        for (var y = area.Top - 10; y > area.Y; y -= 10)
        {
            for (var x = area.X + 5; x < area.Right; x += 5)
            {
                // The id found at the point is looked up in the markup to learn its word. The
                // closing bracket after the word demands the whole word, so 闪 does not match a
                // longer link that begins with it.
                if (text.LinkAt(new(x, y)) is not { } id || !text.Content.Contains($"\"{id}\"><color=#8FDCF4><u>{word}<"))
                    continue;
                // The text area counts y upwards and the pointer counts it from the top, hence the
                // subtraction.
                Pointer.Move(x, Screen.Height - y);
                Pointer.Down();
                Pointer.Up();
                Loop.Tick(0.02);
                return;
            }
        }
        Assert.Fail($"{word} is no link in {text.Content}");
    }

    private static AuthoredSkillPopup Popup() => Assert.Single(Scenes.All<AuthoredSkillPopup>());

    /// <summary>The text as the player reads it, each link in square brackets.</summary>
    private string Read(string description, params GeneralSkillDefinition[] subSkills)
        => Link().Replace(label.Describe(new("试", description, false, subSkills)), "[$1]");

    /// <summary>
    /// Must agree with the markup that Click looks for. If colour or underline changes, both have
    /// to follow.
    /// </summary>
    [GeneratedRegex("<link=\"derived\\d+\"><color=#8FDCF4><u>(.*?)</u></color></link>")]
    private static partial Regex Link();

    /// <summary>
    /// A name inside a longer word stays plain: 出杀 and 闪避 get no link, and 护甲-1 stays whole while
    /// the 护 of 护-1 is linked.
    /// </summary>
    [Theory]
    [InlineData("【杀】，属性杀、使用杀；出杀、杀", "【[杀]】，属性杀、使用杀；出杀、[杀]")]
    [InlineData("杀、和闪、求桃、闪避、闪或桃", "[杀]、和闪、求桃、闪避、[闪]或桃")]
    [InlineData("有橘的人喝醉酒，护甲-1，护-1", "有[橘]的人喝醉酒，护甲-1，[护]-1")]
    [InlineData("堇刃装备诸葛连弩，变为火车头", "[堇刃]装备[诸葛连弩]，变为[火车头]")]
    public void NamesBecomeLinksWhereTheyStandForThemselves(string text, string expected)
    {
        Assert.Equal(expected, Read(text));
    }

    [Theory]
    [InlineData(GeneralId.Tarnovel, "怒斩", "锁定技，你的【[杀]】伤害+X（X为目标手牌中【[杀]】的数量，包含属性杀）。")]
    [InlineData(GeneralId.NiuLai, "妈妈", "[限定技]，锁定技。你首次受到角色造成的伤害后，召唤[妈妈]登场（满八人时须有阵亡者的座位），她只攻击伤害过你的角色，包括队友；此后你阵亡时，她一同阵亡。若[妈妈]未曾登场，你阵亡时改为变成[妈妈]：体力为8，摸四张牌，使用牌无距离限制。")]
    public void AGeneralsOwnSkillsAreNotExplainedAgain(GeneralId general, string skill, string expected)
    {
        var skills = GeneralCatalog.GetSkills(general);
        Bind(skills);

        Assert.Equal(expected, Link().Replace(label.Describe(skills.Find(own => own.Name == skill)), "[$1]"));
    }

    [Fact]
    public void SkillsThatTheTextDoesNotNameFollowIt()
    {
        // 甲 occurs in the text and is not listed again. The other two are added on a line of their
        // own, as links.
        Assert.Equal("你获得甲。\n可查看：[乙]、[丙]",
            Read("你获得甲。", new("甲", "一", false), new("乙", "二", false), new("丙", "三", false)));
    }

    [Fact]
    public void AClickExplainsAndClosingTheLabelClosesTheExplanation()
    {
        var skills = GeneralCatalog.GetSkills(GeneralId.Tarnovel);
        Click(Bind(skills), skills[1], "杀");
        Assert.Equal("【杀】", Popup().title.Content);
        Assert.StartsWith("卡牌\n造成1点普通伤害", Popup().body.Content);
        Click(Bind([]), new("试", "你的手牌上限+1。", false), "手牌上限");
        Assert.StartsWith("回合结束时", Popup().body.Content);

        skills = GeneralCatalog.GetSkills(GeneralId.MisumiUika);
        // The popup's title need not be the clicked word: 撕咬 leads to 【大狗嚼】.
        Click(Bind(skills), skills[0], "撕咬");
        Assert.Equal("【大狗嚼】", Popup().title.Content);

        Click(Bind([]), new("试", "你使用【酒】后，弃置【酒】。", false), "酒");
        // The explanation carries links of its own, and Popup still demands a single window, so
        // the new one has to take the place of the old.
        Click(Popup().body, "杀");
        Assert.Equal("【杀】", Popup().title.Content);

        label.Node.Active = false;
        Assert.Empty(Scenes.All<AuthoredSkillPopup>());
    }

    /// <summary>One is also the name of a general, and 阳 is known from another skill.</summary>
    [Theory]
    [InlineData("复制·我的刀盾", "我的刀盾")]
    [InlineData("阳", "凶悍")]
    public void TheMarkOfACopiedSkillExplainsTheSkill(string mark, string skill)
    {
        var note = DerivedSkillLinks.NoteOn(mark, GeneralCatalog.Get(GeneralId.Ilvarsk));
        Assert.Equal($"【{skill}】\n{Expansion16Controller.FindSkill(skill)!.Description}", note);
    }
}
