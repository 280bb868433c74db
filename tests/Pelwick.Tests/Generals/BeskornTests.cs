/*
 * Checks Beskorn, who wears a ball (篮球) and an iced tea (冰红茶) and earns elbow points by them. Each
 * test starts from Table, which seats him as A among three and binds the two items to him. From
 * there the tests damage him or another seat, or call the controller's turn hooks directly, and
 * then compare health, points, equipment and log. Damage that he deals may grow by 1 if he throws
 * away an equipment card.
 */
namespace Pelwick.Tests;

public class BeskornTests
{
    /// <summary>
    /// 9 damage is far more than his health, yet he ends at 1 with one elbow point and the tea
    /// exiled. The empty question list shows that the tea acts before the rescue round begins.
    /// </summary>
    [Fact]
    public void TheTeaSavesHimBeforeAnybodyIsAskedForAPeach()
    {
        using var battle = Table();
        battle[1].Declines();

        battle[1].Suffers(9, from: 2);

        Assert.Equal((1, 1), (battle[1].Player.currentHP, battle[1].Player.elbowPoints));
        Assert.Equal("冰红茶", battle.Piles.exiledPile.Single().DisplayName);
        Assert.Empty(battle.Hud.Questions);
    }

    [Fact]
    public void WhoeverIsBoundToHimDrinksWithHim()
    {
        using var battle = Table();
        // B's confrontation points at A, so B recovers as well, from 1 to 2, when the tea lifts A
        // from 0 to 1. The first three log lines fix the order: loss, destroyed tea, recovery.
        battle[2].Is(GeneralId.OstravelCat).Has(hp: 1).Player.pack.confrontation = battle[1].Has(hp: 1).Player;

        battle.Run(battle[1].Player.LoseHpAndWait(1));

        Assert.Equal([1, 2], battle.Hp(1, 2));
        Assert.Equal(["A失去1点体力，体力：0", "【冰红茶】销毁！A 肘力 1", "A回复1点体力，体力：1"], battle.Hud.Log.Take(3));
    }

    [Fact]
    public void TheBallEarnsElbowPointsForHimAlone()
    {
        using var battle = Table();
        battle[1].Answers("C");
        battle.Run(BeskornController.OnTurnStarted(battle[1].Player));
        Assert.Equal(1, battle[1].Player.elbowPoints);

        // The same card changes hands, which shows that the throw belongs to whoever wears the
        // ball and the point to Beskorn alone. C is hit once by each thrower and falls from 4 to
        // 2.
        var ball = battle[1].Player.TakeWeapon();
        battle[2].Player.Equip(ball);
        battle.Run(BeskornController.OnTurnStarted(battle[2].Player));

        Assert.Equal([5, 4, 2], battle.Hp(1, 2, 3));
        Assert.Equal("【篮球杀】造成伤害（B 并非岑铁肘，无法获得肘力）", battle.Hud.Log[^1]);
    }

    [Fact]
    public void NobodyElseTakesOffWhatHeWears()
    {
        using var battle = Table();
        var him = battle[1].Holds("桃").Player;
        var other = battle[2].Holds("过河拆桥", "过河拆桥").Uses("过河拆桥", on: 1).Player;
        // His hand has to be empty first: now only his equipment is left to take, so the second
        // card finds no lawful aim, and forcing it through still leaves both items on.
        Assert.Equal("", battle[1].Hand);

        Assert.False(other.CanPlayCard(other.handCards[0], him));
        battle[2].Uses("过河拆桥", on: 1);
        Assert.Equal(2, him.GetEquipmentCards().Count);
    }

    [Fact]
    public void WithoutEitherItemHeCollapsesOnce()
    {
        using var battle = Table();
        var him = battle[1].Player;
        // This strips ball and tea, the condition for the collapse. The 3 points are there to be
        // seen falling to 0, and the second OnTurnEnd shows that nothing is taken twice.
        him.DiscardAllHandAndEquipment();
        him.elbowPoints = 3;
        battle.NextCards("桃", "闪", "闪", "闪", "闪", "闪");

        battle.Run(BeskornController.OnTurnEnd(him));
        Assert.Equal((1, 5, 0), (him.currentHP, him.handCards.Count, him.elbowPoints));
        Assert.Equal(["肘击"], Expansion16Controller.DisplaySkills(him).Select(skill => skill.Name));

        battle.Run(BeskornController.OnTurnEnd(him));
        Assert.Equal(1, him.currentHP);
    }

    /// <summary>
    /// At 3 health even 2 damage would not kill, so he keeps his items; at 2 it does and the ball
    /// goes. 赤兔 from his hand is spent without a kill: 4 - 1 - 1 = 2. B with nine lives would not
    /// fall for good, so there he holds back as well.
    /// </summary>
    [Theory]
    [InlineData(3, "", 2, "篮球 冰红茶")]
    [InlineData(2, "", 0, "冰红茶")]
    [InlineData(4, "赤兔", 2, "篮球 冰红茶")]
    [InlineData(2, "", 1, "篮球 冰红茶", true)]
    public void AComputerSeatGivesItsOwnItemsOnlyForAKill(int hp, string held, int left, string worn, bool hasNineLives = false)
    {
        using var battle = Table();
        if (hasNineLives)
            battle[2].Is(GeneralId.MaoDie);
        if (held != "")
            battle[1].Holds(held);
        battle[2].Has(hp);

        battle[2].Suffers(1, from: 1);

        Assert.Equal([left], battle.Hp(2));
        Assert.Equal(worn, string.Join(" ", battle[1].Player.GetEquipmentCards().Select(card => card.DisplayName)));
    }

    /// <summary>
    /// At 1 health the blow kills without help, and 白银狮子 cuts a larger blow down to 1, so in both
    /// cases 赤兔 would be wasted.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4, "白银狮子")]
    public void AComputerSeatThrowsNothingForAPointThatIsLost(int hp, params string[] worn)
    {
        using var battle = Table();
        battle[1].Holds("赤兔");
        battle[2].Has(hp).Wears(worn);

        battle[2].Suffers(1, from: 1);

        Assert.Equal("赤兔", battle[1].Hand);
    }

    [Fact]
    public void APersonChoosesWhatToThrow()
    {
        using var battle = Table();
        battle[1].Answers(true, "冰红茶");

        battle[2].Suffers(1, from: 1);

        Assert.Equal([2], battle.Hp(2));
        Assert.Equal("【肘击】：是否弃置一张装备牌，令对B的伤害 +1？", battle.Hud.Questions[0]);

        // Nobody hits himself harder.
        battle.Hud.Questions.Clear();
        battle[1].Suffers(1, from: 1);
        Assert.Empty(battle.Hud.Questions);
    }

    /// <summary>
    /// Bind has to follow the choice of general, and the log is cleared last so that the tests can
    /// count its lines from their own first action.
    /// </summary>
    private static Battle Table()
    {
        var battle = Battle.With(seats: 3);
        battle[1].Is(GeneralId.Beskorn);
        BeskornController.Bind(battle.Turns.players);
        battle.Hud.Log.Clear();
        return battle;
    }
}
