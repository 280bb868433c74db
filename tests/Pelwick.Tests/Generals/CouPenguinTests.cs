/*
 * Checks CouPenguin, who pays a diamond to put a mark on another seat, and the computer's penguin
 * that kicks whoever aims a card at it. A marked seat's cards go to a target drawn at random, so
 * several tests look at what may be told, shown or spent before and after that draw. Counters on
 * the players hold the marks and the kicks used, and the nested Arrows class records whom the
 * arrows point at.
 */
namespace Pelwick.Tests;

public class CouPenguinTests
{
    [Fact]
    public void OnlyADiamondPaysForTheMark()
    {
        using var battle = Battle.With(seats: 3);
        // The answers are the card that pays and then the seat to mark. Of two diamonds the second
        // is named, so the hand left over starts with 闪♦2.
        battle[1].Is(GeneralId.CouPenguin).Holds("闪♦2", "桃♥3", "闪♦3").Answers("闪♦3", "C");

        battle[1].Presses("蛊惑");

        Assert.Equal("闪 桃", battle[1].Hand);
        Assert.Equal([0, 1], [battle[2].Player.couPenguinMarks, battle[3].Player.couPenguinMarks]);
        Assert.Contains("A发动【蛊惑】，令C获得凑企鹅标记", battle.Hud.Log);
    }

    [Fact]
    public void WhoeverIsBewitchedDoesNotUseTheSkill()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Has(hp: 2).Holds("桃").Player.couPenguinMarks = 1;

        battle[1].Uses("桃");

        // The line has to say that A is affected (受), not that he uses the skill (发动), and it must
        // be the only one about it.
        Assert.StartsWith("A受【蛊惑】影响，随机目标：", Assert.Single(battle.Hud.Log, line => line.Contains("蛊惑")));
    }

    [Theory]
    [InlineData("武圣", "A发动【武圣】，将【桃】当【杀】使用")]
    [InlineData("丈八蛇矛", "A发动【丈八蛇矛】，将【桃】【闪】当【杀】使用")]
    [InlineData("乱战", "A因【乱战】视为使用【杀】")]
    [InlineData("惩恶", "A因【惩恶】使用【杀】")]
    [InlineData("篮球", "【篮球】A 视为打出一张【篮球杀】")]
    public void NothingTellsTheTargetBeforeItIsDrawn(string attack, string line)
    {
        using var battle = Battle.With(seats: 4);
        var arrows = battle.Turns.Node.Add<Arrows>();
        battle[1].Is(attack == "篮球" ? GeneralId.Beskorn : GeneralId.Tarnovel).Wears("丈八蛇矛").Holds("桃♥3", "闪♦2");
        // Bind gives the ball to Beskorn, whom the last row needs; it follows the choice of
        // general.
        BeskornController.Bind(battle.Turns.players);
        var (bewitched, other) = (battle[1].IsPlaying().Player, battle[2].Player);
        // Only these ask whom he means.
        if (attack is "惩恶" or "篮球")
            battle[1].Answers("B");
        bewitched.couPenguinMarks = 1;
        // Setting up may write lines too, and only those of the attack are to be searched.
        battle.Hud.Log.Clear();

        battle.Run(attack switch
        {
            "武圣" => bewitched.UseConvertedShaAndWait(bewitched.handCards[0], other),
            "丈八蛇矛" => bewitched.UseZhangBaAsShaAndWait(bewitched.handCards[0], bewitched.handCards[1], other),
            "乱战" => Expansion16Controller.VirtualSha(bewitched, other, attack),
            "惩恶" => Expansion16Controller.PlayChengEJudgment(bewitched, battle.Take("杀♠7")),
            _ => BeskornController.OnTurnStarted(bewitched),
        });

        // The expected line names the attack and the cards but no target. The target appears first
        // in the line about the draw, and it has to be the same seat that the one arrow points at.
        Assert.Contains(line, battle.Hud.Log);
        Assert.Contains($"A受【蛊惑】影响，随机目标：{Assert.Single(arrows.PointAt)}", battle.Hud.Log);
    }

    [Theory]
    [InlineData("杀", 0, "决斗", 4)]
    [InlineData("决斗", 1, "决斗", 3)]
    [InlineData("南蛮入侵", 1, "", 4)]
    public void WhoeverAimsAtAComputersPenguinIsKicked(string card, int marks, string gained, int hp)
    {
        // The kick brings the penguin the stacked 决斗 for a 杀 or a 决斗 aimed at it. Only the marked
        // B loses health by it, 4 to 3. 南蛮入侵 aims at nobody, so even a marked user gets off.
        using var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.CouPenguin);
        battle[2].Holds(card).Player.couPenguinMarks = marks;
        battle.NextCards("决斗♦A");

        battle[2].Uses(card, on: 1);

        Assert.Equal(gained, battle[1].Hand);
        Assert.Equal([hp], battle.Hp(2));
    }

    /// <summary>Cat and monkey strike back at every card that aims at them.</summary>
    [Theory]
    [InlineData("借刀杀人", GeneralId.MaoDie, 3)]
    [InlineData("借刀杀人", GeneralId.MonkeyGeigei, 3)]
    [InlineData("借刀杀人", GeneralId.CouPenguin, 4)]
    [InlineData("外卖", GeneralId.MaoDie, 3)]
    [InlineData("外卖", GeneralId.MonkeyGeigei, 3)]
    [InlineData("外卖", GeneralId.CouPenguin, 4)]
    public void OnlyThePenguinLetsABorrowedSwordAndADeliveryPass(string card, GeneralId general, int hp)
    {
        using var battle = Battle.With(seats: 3);
        // A borrowed sword needs an owner with a weapon, hence 青釭剑.
        battle[1].Is(general).Wears("青釭剑").Holds("桃").Player.maoHaqi = 2;
        var user = battle[2].Player;
        // With a mark on B a kick would cost him health, so the 4 in the penguin's rows shows that
        // there was none.
        user.couPenguinMarks = 1;
        user.GainCard(card == "外卖" ? new WaiMaiCard(CardSuit.Heart, 1) : battle.Take(card));

        // The borrowed sword names its owner and the seat to be struck, the delivery only its
        // receiver.
        battle[2].Uses(card, on: card == "外卖" ? [1] : [1, 3]);

        Assert.Equal([hp], battle.Hp(2));
    }

    /// <summary>The monkey strikes back between the first seat that the trick goes through and the next.</summary>
    [Fact]
    public void AnAttackInBetweenDoesNotTurnTheTrickIntoOneThatAims()
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2);
        battle[1].Holds("南蛮入侵");
        battle[2].Is(GeneralId.MonkeyGeigei).Holds("桃");
        battle[3].Is(GeneralId.CouPenguin);

        battle[1].Uses("南蛮入侵");

        // Without this line the zero below would prove nothing: it shows that an aimed 杀 really
        // came in between, while 南蛮入侵 was still on its way to C.
        Assert.Contains("B发动【Ostravel憾地掌】，继续使用【杀】，目标：A", battle.Hud.Log);
        Assert.Equal(0, battle[3].Player.couPenguinFootUses);
    }

    /// <summary>Cards of A have found his friend D and A himself.</summary>
    [Theory]
    [InlineData("杀♥10", "A发动【烈弓】", GeneralId.Olvercast)]
    [InlineData("杀♥10", "A发动【铁骑】", GeneralId.Selkavin)]
    [InlineData("杀♥10", "A发动【我的刀盾】", GeneralId.WoDeDaoDun)]
    [InlineData("杀♥10", "A发动【武圣】", GeneralId.Tarnovel)]
    [InlineData("杀♥10", "【朱雀羽扇】", GeneralId.Chicken)]
    [InlineData("火攻", "A弃置", GeneralId.Chicken)]
    [InlineData("决斗", "A响应", GeneralId.Chicken)]
    [InlineData("杀♥10", "【麒麟弓】", GeneralId.Chicken, "麒麟弓")]
    [InlineData("杀♥10", "A【雪豹】废除D的武器栏", GeneralId.Haskerel)]
    public void NoComputerSeatSharpensABlowThatWentAstray(string card, string sharpened, GeneralId general, string weapon = "朱雀羽扇")
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2);
        var user = battle[1].Is(general).Wears(weapon).Holds("杀♠7", "杀♠8").Player;
        // D is dressed so that each row has something to work on: a horse for 麒麟弓 to shoot, a
        // weapon slot for 雪豹 to abolish, and a 杀 to answer the duel, after which it would be A's
        // move.
        battle[4].Wears("赤兔", "诸葛连弩").Holds("杀♠9");
        battle.Hud.Log.Clear();

        // targetsRandomized marks the targets as drawn and not chosen. Each pass takes a card
        // anew, once against the partner and once against A himself.
        foreach (var target in new[] { battle[4].Player, user })
            battle.Run(Expansion16Controller.ResolveUse(user, battle.Take(card), [target], targetsRandomized: true));

        Assert.DoesNotContain(battle.Hud.Log, line => line.StartsWith(sharpened));
    }

    [Fact]
    public void ItKicksTwiceUntilItsNextTurn()
    {
        using var battle = Battle.With(seats: 3);
        // 9 health is enough to live through three duels, so the count stops at 2 because of the
        // limit and not because he died.
        battle[1].Is(GeneralId.CouPenguin).Has(9);
        for (var i = 0; i < 3; i++)
            battle[2].Holds("决斗").Uses("决斗", on: 1);

        Assert.Equal(2, battle[1].Player.couPenguinFootUses);
    }

    [Fact]
    public void WithNobodyToMarkItsButtonStaysDark()
    {
        using var battle = Battle.With(seats: 2);
        var penguin = battle[1].Is(GeneralId.CouPenguin).Holds("闪♦2").IsPlaying().Player;
        Assert.True(Expansion16Controller.CanActivate(penguin, "蛊惑"));

        // As King, B can no longer be marked, and he was the only other seat; the diamond in hand
        // is not enough.
        battle[2].Is(GeneralId.King);
        Assert.False(Expansion16Controller.CanActivate(penguin, "蛊惑"));
    }

    /// <summary>
    /// Draws nothing and keeps the names of the seats that arrows would point at, in order, so that
    /// a test can compare them with the log.
    /// </summary>
    private sealed class Arrows : BattleVfxController
    {
        public List<string> PointAt { get; } = [];

        public override void PlayTargetArrows(Player? source, IEnumerable<Player>? targets) => PointAt.AddRange(targets!.Select(seat => seat.playerName));

        /// <summary>
        /// As an iterator it records the names only once it is stepped through, and it ends in that
        /// same step, so the battle does not wait for an arrow to appear.
        /// </summary>
        public override IEnumerator PlayTargetArrowsUntilVisible(Player? source, IEnumerable<Player>? targets)
        {
            PlayTargetArrows(source, targets);
            yield break;
        }
    }
}
