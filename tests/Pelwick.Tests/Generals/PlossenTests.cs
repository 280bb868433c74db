/*
 * Checks a general who judges when hurt: a black card can win an extra play phase, a red one can
 * end the phase of the attacker, and the card that did the harm may be taken. It can awaken when
 * no seat has less health, and then gains 惩恶, which turns a judgment against whoever it has hurt.
 * NextCards fixes the judgments, so the cards a seat draws before them have to be counted in. The
 * log is read where the order of effects matters.
 */
namespace Pelwick.Tests;

public class PlossenTests
{
    [Fact]
    public void APlayPhaseWonDuringATrickWaitsForItsEnd()
    {
        using var battle = Battle.With(seats: 4);
        battle[1].Is(GeneralId.Plossen).Answers(null, true);
        battle[4].Has(hp: 1).Holds("南蛮入侵");
        battle.NextCards("闪♠2");

        battle[4].Uses("南蛮入侵");

        Assert.Contains("南蛮入侵", battle[1].Hand);
        Assert.DoesNotContain(battle.Piles.discardPile, card => card.type == CardType.NanManRuQin);
        Assert.Equal([3, 3, 3], battle.Hp(1, 2, 3));
        string[] inOrder =
        [
            "A【自首】额外出牌阶段将在【南蛮入侵】结算完毕后开始", "C受到1点伤害，体力：3", "A因【自首】立即进入额外出牌阶段",
        ];
        Assert.Equal(inOrder, battle.Hud.Log.Where(inOrder.Contains));
    }

    [Fact]
    public void ARedJudgmentEndsThePlayOfWhoeverStruckFirst()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Plossen);
        battle[2].Wears("诸葛连弩").Holds("杀♠7", "杀♠8", "杀♠9");
        // B draws the first two cards for its turn, which leaves the red 桃 for the judgment.
        battle.NextCards("闪", "闪", "桃♥3");

        battle[2].TakesTurn();

        Assert.Equal([3], battle.Hp(1));
        // The crossbow would allow B all three attacks, but its phase ends after the first, and A
        // holds that one.
        Assert.Equal("杀", battle[1].Hand);
        Assert.All(["A获得【杀】", "A【自首】结束B的出牌阶段"], line => Assert.Contains(line, battle.Hud.Log));

        // Once a turn for each seat.
        battle[2].Uses("杀", on: 1);
        Assert.Equal("杀", battle[1].Hand);
    }

    /// <summary>She takes it after the first of two passes.</summary>
    [Fact]
    public void AnAttackThatWasFreeCountsForWhoeverTakesIt()
    {
        using var battle = Battle.With(seats: 2).NextCards("闪♠2");
        battle[1].Is(GeneralId.Plossen).Wears("赤兔").Holds("闪", "杀♠9").Player.pack.plossenAwakened = true;
        var attacker = battle[2].Is(GeneralId.Wimbrace).Wears("青龙偃月刀").Holds("杀♥10", "杀♠8", "酒♠3").IsPlaying().Player;
        attacker.extraShaUsesForTurn = 1;

        battle[2].Answers("杀", new[] { "酒" }).Uses("杀", on: 1);

        Assert.Contains("A获得【杀】", battle.Hud.Log);
        Assert.Equal([2, 2], battle.Hp(1, 2));
        // The extra 杀 granted above is still unspent at the end, although B has attacked.
        Assert.Equal(1, attacker.extraShaUsesForTurn);
    }

    [Fact]
    public void AnAttackMadeOfNothingLeavesNothingToTake()
    {
        using var battle = Battle.With(seats: 2).NextCards("闪♠2");
        battle[1].Is(GeneralId.Plossen).Declines();
        battle[2].Is(GeneralId.MonkeyGeigei).Holds("桃");

        battle.Run(NewGeneralsController.OnTurnStart(battle[2].Player));

        Assert.Contains("A发动【自首】", battle.Hud.Log);
        // The palm has no card of its own behind it, and the 桃 was merely its price. The skill
        // still starts, but there is nothing to take.
        Assert.Equal("", battle[1].Hand);
    }

    /// <summary>The answer of a computer seat would tell friend from enemy for nothing.</summary>
    [Fact]
    public void WithoutAPlayPhaseThereIsNothingToAsk()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Plossen).Declines();
        battle.NextCards("桃♥3");

        // The damage is dealt outside any turn, so even a red judgment finds no play phase of B to
        // end, and no question is put.
        battle[1].Suffers(1, from: 2);

        Assert.Contains("A发动【自首】", battle.Hud.Log);
        Assert.Empty(battle.Hud.Questions);
    }

    [Fact]
    public void NobodyIsAskedToEndThePlayThatSomebodyHasEnded()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Plossen);
        battle[3].Is(GeneralId.Plossen);
        battle[2].Holds("南蛮入侵");
        // Two cards for B's draw, then one red judgment for each of the two generals that the
        // trick hurts.
        battle.NextCards("闪", "闪", "桃♥3", "桃♥4");

        battle[2].TakesTurn();

        // Both still judge, but the second finds the phase already over, so just one of them ends
        // it.
        Assert.Equal(2, battle.Hud.Log.Count(line => line.EndsWith("发动【自首】")));
        Assert.Single(battle.Hud.Log, line => line.EndsWith("【自首】结束B的出牌阶段"));
    }

    [Theory]
    [InlineData(2, true)]
    [InlineData(1, false)]
    public void TheWeakestAwakensAndStrikesBackAtAllWhoHurtIt(int hpOfAnother, bool awakens)
    {
        using var battle = Battle.With(seats: 4).NextCards("闪♥8", "闪♥9");
        var plossen = battle[1].Is(GeneralId.Plossen).Has(hp: 4).Player;
        battle[2].Has(hp: 3);
        battle[1].Suffers(1, from: 2).Suffers(1, from: 3).Has(hp: 2);
        // A has 2 health here. A fourth seat with 2 is a tie and still lets it awaken, while one
        // with 1 is weaker and prevents it.
        battle[4].Has(hpOfAnother);

        battle[1].Declines().TakesTurn();

        Assert.Equal((awakens, awakens), (plossen.pack.plossenAwakened, Expansion16Controller.Has(plossen, "惩恶")));
        // B and C, who both hurt A, lose 2 each on awakening, from 3 to 1 and from 4 to 2.
        Assert.Equal(awakens ? [1, 2] : [3, 4], battle.Hp(2, 3));
    }

    [Theory]
    [InlineData("B", "杀♠7", 2, "", "因【惩恶】使用【杀】，目标：B")]
    [InlineData("C", "闪♠2", 3, "", "【惩恶】判定牌无法使用，弃置")]
    [InlineData("C", "桃♥3", 3, "桃", "【惩恶】令C获得【桃】")]
    [InlineData(null, "桃♥3", 3, "", "【惩恶】判定牌无人获得，弃置")]
    [InlineData("computer", "杀♠7", 2, "", "因【惩恶】使用【杀】，目标：B")]
    [InlineData("computer", "桃♥3", 3, "桃", "【惩恶】令C获得【桃】")]
    public void EvilIsPunishedWithTheNextCard(string? answer, string judgment, int victimsHp, string handOfTheOther, string line)
    {
        using var battle = Battle.With(seats: 5);
        battle[1].Is(GeneralId.Plossen).Player.pack.hasChengE = true;
        // The word "computer" is no answer but leaves the seat unscripted, while null is a
        // person's choice of nobody.
        if (answer != "computer")
            battle[1].Answers(answer);
        // A 杀 is counted as used beforehand, so the rows that strike B also show that 惩恶 is not
        // held back by it.
        battle[1].Player.MarkShaUsed(battle.Take("杀"));
        battle.NextCards("酒", judgment, "酒", "闪♠2");

        battle[2].Suffers(1, from: 1);

        // The damage that starts the skill leaves B at 3, and a judged 杀 takes one more.
        Assert.Equal([victimsHp], battle.Hp(2));
        Assert.Equal(handOfTheOther, battle[3].Hand);
        Assert.Contains("A" + line, battle.Hud.Log);
        // Whether the judged card was used, given away or discarded, it must not be left lying in
        // the processing area.
        Assert.Empty(battle.Piles.processingArea);
    }
}
