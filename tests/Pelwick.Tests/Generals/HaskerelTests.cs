/*
 * Tests a rider whose hits abolish equipment slots, whose damage can be followed by use of the
 * victim's own cards, and whose skill 理塘 draws by the number of abolished slots. The slots are
 * kept in pack.abolished of each player and outlast the attack, so later equipping and drawing
 * depend on earlier hits. Most cases go through whole card uses or damage, with the next cards
 * fixed where a judgement or a draw decides.
 */
namespace Pelwick.Tests;

public class HaskerelTests
{
    [Fact]
    public void EveryHitOfTheRiderCostsASlotAndAHitOnTheRiderWinsItBack()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Haskerel).Holds("火杀");
        battle[2].Wears("青釭剑", "八卦阵");
        // The black card makes the judgement of 八卦阵 fail, so the attack goes through.
        battle.NextCards("杀♠7");

        battle[1].Uses("火杀", on: 2);

        Assert.Contains("A【雪豹】废除B的武器栏", battle.Hud.Log);
        Assert.Equal(["八卦阵"], battle[2].Player.GetEquipmentCards().Select(card => card.DisplayName));
        battle[2].Holds("麒麟弓").Uses("麒麟弓");
        // With its weapon slot gone, B cannot equip the bow, which stays in hand.
        Assert.Equal("麒麟弓", battle[2].Hand);

        battle[2].Holds("杀").Uses("杀", on: 1);

        Assert.Contains("B【雪豹】恢复武器栏", battle.Hud.Log);
        Assert.Equal(0, Expansion16Controller.AbolishedEquipmentCount);
    }

    [Fact]
    public void AHorseOfFleshTakesTheLeopardsPlace()
    {
        using var battle = Battle.With(seats: 7);
        var (rider, far) = (battle[1].Is(GeneralId.Haskerel).Player, battle[4].Player);
        // D sits three steps away and the leopard takes off two.
        Assert.Equal(1, battle.Turns.GetDistance(rider, far));

        battle[1].Wears("赤兔").Holds("杀");
        // The worn horse takes off only one, so 3 - 1 gives 2; its hit below abolishes nothing
        // either.
        Assert.Equal(2, battle.Turns.GetDistance(rider, far));

        battle[1].Uses("杀", on: 2);
        Assert.Equal([3], battle.Hp(2));
        Assert.Empty(battle[2].Player.pack.abolished);
    }

    [Theory]
    [InlineData("闪 桃", "桃", "闪", 3)]
    [InlineData("闪 杀", "", "闪", 2)]
    [InlineData("火攻", "火攻", "", 3)]
    public void AComputerUsesWhatItFindsWithItsVictimOrTakesTheBest(string victimHolds, string ownHand, string victimsHand, int victimsHp)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Haskerel).Holds("借刀杀人");
        battle[2].Holds(victimHolds.Split(' '));
        battle[2].Player.pack.sealedBy = battle[1].Player;

        battle[2].Suffers(1, from: 1);

        // A's 借刀杀人 is in neither hand afterwards, since it pays for the choice. 桃 and 火攻 are
        // taken, while 杀 is used at once on the victim, which cannot answer with its 闪 and falls
        // to 2.
        Assert.Equal((ownHand, victimsHand), (battle[1].Hand, battle[2].Hand));
        Assert.Equal([victimsHp], battle.Hp(2));
    }

    [Fact]
    public void APersonPicksTheCardAndItsTarget()
    {
        using var battle = Battle.With(seats: 4);
        // The answers are used in order: accept, pay 闪, choose 顺手牵羊 from B's hand and aim it at D.
        battle[1].Is(GeneralId.Haskerel).Holds("桃", "闪").Answers(true, "闪", "顺手牵羊", "D");
        battle[2].Holds("杀", "顺手牵羊");
        battle[4].Holds("无中生有");

        battle[2].Suffers(1, from: 1);

        Assert.Equal(("桃 无中生有", "杀"), (battle[1].Hand, battle[2].Hand));
    }

    [Fact]
    public void LitangCountsTheSlotsOfTheLivingAndMakesAColourCertain()
    {
        using var battle = Battle.With(seats: 4);
        battle[2].Player.pack.abolished.UnionWith([EquipmentSlot.Weapon, EquipmentSlot.Armor]);
        battle[3].Player.pack.abolished.Add(EquipmentSlot.Weapon);
        battle[4].Player.pack.abolished.Add(EquipmentSlot.Weapon);
        // The dead do not count, so 2 + 1 slots show three cards. Were D counted, 杀♥10 would be
        // among them.
        battle[4].Player.MarkDead();
        battle[2].Holds("闪", "闪");
        battle.NextCards("杀♠7", "闪♦2", "过河拆桥♠3", "杀♥10");

        // Giving up the black 过河拆桥 makes black cards certain to hit for A.
        battle[1].Is(GeneralId.Haskerel).Answers("过河拆桥").Presses("理塘");
        Assert.Equal("杀 闪", battle[1].Hand);
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "理塘"));

        battle[1].Uses("杀", on: 2);
        // B holds two 闪 and is hit all the same, because 杀♠7 is black.
        Assert.Equal([3], battle.Hp(2));

        // A second attack in the turn needs an extra use. Being red, it can be dodged, and B stays
        // at 3.
        battle[1].Player.extraShaUsesForTurn = 1;
        battle[1].Holds("杀♥10").Uses("杀", on: 2);
        Assert.Equal([3], battle.Hp(2));
    }
}
