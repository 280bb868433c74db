/*
 * Examines a thief who pays a card to copy another general's skill. Copyable lists what may be
 * taken, the action 偷取 stores the name in pack.copiedSkill, and Has and CanActivate then treat
 * that skill as the thief's own. A new copy replaces the old one with its stored state, and the
 * start of his next turn ends it. Several tests write copiedSkill or call a routine directly, to
 * reach a skill without a theft.
 */
namespace Pelwick.Tests;

public class IlvarskTests
{
    [Theory]
    [InlineData(GeneralId.Drummet, "龙胆")]
    [InlineData(GeneralId.VerEz, "蛙志")]
    [InlineData(GeneralId.Him, "神怒")]
    [InlineData(GeneralId.MeituanMouse, "外卖")]
    [InlineData(GeneralId.Emperor, "天皇征讨")]
    [InlineData(GeneralId.Dazirod, "饮血")]
    [InlineData(GeneralId.Pardoven, "空城计")]
    [InlineData(GeneralId.FembrillTollaver, "")]
    [InlineData(GeneralId.BlueBigFatFish, "")]
    [InlineData(GeneralId.MonkeyGeigei, "")]
    [InlineData(GeneralId.Chicken, "做鸡")]
    [InlineData(GeneralId.ToyokawaSakiko, "")]
    [InlineData(GeneralId.MisumiUika, "")]
    [InlineData(GeneralId.TaiDi, "凶悍 博弈")]
    [InlineData(GeneralId.Ilvarsk, "")]
    [InlineData(GeneralId.Coke, "")]
    public void OnlyOrdinarySkillsCanBeCopied(GeneralId general, string skills)
    {
        using var battle = Battle.With(seats: 2);
        // Names are joined by spaces, so "" stands for a general with nothing to copy, and "凶悍 博弈"
        // for two skills in this order.
        Assert.Equal(skills, string.Join(' ', Expansion16Controller.Copyable(battle[2].Is(general).Player).Select(skill => skill.Name)));
    }

    [Fact]
    public void ACopyWorksUntilTheNextAndLeavesNothingBehind()
    {
        using var battle = Battle.With(seats: 3).NextCards("桃♥3");
        battle[2].Is(GeneralId.Chicken);
        battle[3].Is(GeneralId.Sorrendt);
        // Each card has its use: 杀♠7 and 酒♠3 pay for the two thefts, 闪♦2 becomes an ingredient and
        // 杀♠8 is left over.
        var thief = battle[1].Is(GeneralId.Ilvarsk).Holds("杀♠7", "闪♦2", "酒♠3", "杀♠8").Player;
        battle[1].Answers("B", "做鸡", "杀♠7").Presses("偷取");
        // The outer brackets pass the array as one answer; a bare string array could be taken for
        // the whole list of answers.
        battle[1].Answers([new[] { "闪♦2" }]).Presses("做鸡");
        Assert.Single(thief.pack.ingredients);
        Assert.Contains("A复制B的【做鸡】", battle.Hud.Log);

        // 冰霜行者 draws for the skill that is given up.
        battle[1].Answers("C", "味真足", "酒♠3").Presses("偷取");
        // What was stored for 做鸡 goes with it, or it would linger under the next skill.
        Assert.Empty(thief.pack.ingredients);
        Assert.Equal("杀 桃", battle[1].Hand);
        Assert.True(Expansion16Controller.CanActivate(thief, "味真足"));
        Assert.False(Expansion16Controller.CanActivate(thief, "偷取"));
        Assert.False(Expansion16Controller.Has(thief, "做鸡"));

        battle.Run(Expansion16Controller.OnTurnStart(thief));
        // The copy is gone as soon as the thief's next turn starts.
        Assert.False(Expansion16Controller.Has(thief, "味真足"));
    }

    [Fact]
    public void AFreshCopyBeginsOnItsYangSide()
    {
        using var battle = Battle.With(seats: 2);
        battle[2].Is(GeneralId.TaiDi);
        battle[1].Is(GeneralId.Ilvarsk).Holds("杀♠7", "闪♦2").IsPlaying();

        // The cast makes null a single answer, where a bare null could be read as a missing list.
        // Using 凶悍 spends the side it began on.
        battle[1].Answers("B", "凶悍", "杀♠7").Presses("偷取").Answers(null as string).Presses("凶悍");
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "凶悍"));

        battle[1].Answers("B", "凶悍", "闪♦2").Presses("偷取");
        // Copying the same skill from the same player sets its state back, so it can be activated
        // again.
        Assert.True(Expansion16Controller.CanActivate(battle[1].Player, "凶悍"));
    }

    [Fact]
    public void WhoeverGivesACardForACopiedSkillReadsWhoGetsIt()
    {
        using var battle = Battle.With(seats: 2);
        var thief = battle[1].Is(GeneralId.Ilvarsk).Player;
        battle[2].Holds("桃", "杀").Answers("桃", "交一张牌置于武将牌上", "杀");

        // The skill is put in place directly, since only the wording of the prompts matters here.
        thief.pack.copiedSkill = "糖答";
        battle[1].Chooses("糖答");
        thief.pack.copiedSkill = "真伪";
        battle.Run(Expansion16Controller.ChooseTruth(thief, battle[2].Player));

        // Both prompts have to name the receiver, so that B knows who gets the card.
        Assert.All(["【糖答】：交给寒步客一张手牌", "【真求】：选择交给寒步客的置牌"], prompt => Assert.Contains(prompt, battle.Hud.Questions));
    }

    [Fact]
    public void AComputerSeatStealsFromTheWeakestEnemyAndWalksOnIce()
    {
        using var battle = Battle.With(seats: 3);
        // B has the fewest points, which draws the theft, and its revived state must count for the
        // thief's copy as well.
        battle[2].Is(GeneralId.Quennet).Has(hp: 1).Player.pack.quennetRevived = true;
        battle[3].Is(GeneralId.Chicken);
        var thief = battle[1].Is(GeneralId.Ilvarsk).Holds("杀").Player;

        battle[1].Chooses("偷取");
        battle.Run(thief.LoseHpAndWait(2));

        // Losing 2 points leaves the thief at 4, and the copied 殉情 already counts as enhanced.
        Assert.Equal(("殉情", true, 4), (thief.pack.copiedSkill, Expansion16Controller.QuennetEnhanced(thief), thief.currentHP));
    }

    /// <summary>It takes from enemies only.</summary>
    [Theory]
    [InlineData(GeneralId.Chicken, GeneralId.Coke, false)]
    [InlineData(GeneralId.Coke, GeneralId.Chicken, true)]
    public void AComputerSeatAnnouncesNoTheftThatItWillNotCommit(GeneralId friend, GeneralId enemy, bool steals)
    {
        using var battle = Battle.With(seats: 3);
        // A shared teamId makes B a friend. With the friend as Chicken, the only enemy is Coke,
        // who has nothing to copy, so no theft may be announced.
        battle[2].Is(friend).Player.teamId = battle[1].Player.teamId;
        battle[3].Is(enemy);
        battle[1].Is(GeneralId.Ilvarsk).Holds("闪");

        battle[1].TakesTurn();

        Assert.Equal(steals, battle.Hud.Log.Contains("A发动【偷取】"));
    }
}
