/*
 * Works through the three forms a spirit may take at the start of its turn, its awakening and its
 * end. korrimFormsMask records the forms already shown, korrimAwakened raises the strength, and
 * korrimCountdown is worn down by awakened trains until he dies. xUnit creates the class anew for
 * each test, so the shared battle and spirit start fresh and Dispose closes them. Become steers
 * the controller into one form, and the tests then look at what that form did to cards, points or
 * other seats.
 */
namespace Pelwick.Tests;

public sealed class KorrimundTests : IDisposable
{
    private readonly Battle battle = Battle.With(seats: 3);
    private readonly Player spirit;

    public KorrimundTests() => spirit = battle[1].Is(GeneralId.Korrimund).Player;

    public void Dispose() => battle.Dispose();

    /// <summary>Only this form is still new to him, if it is not the awakening that decides.</summary>
    private void Become(KorrimundForm form, bool awakened = false)
    {
        // Bits 1 to 3 stand for the forms. Clearing one bit leaves that form as the only one not
        // yet shown: for Train, 0b1110 becomes 0b0110.
        spirit.korrimFormsMask = 0b1110 & ~(1 << (int)form);
        spirit.korrimAwakened = awakened;
        battle.Run(KorrimundController.OnTurnStart(spirit));
        Assert.Equal(form, KorrimundController.Forms[spirit]);
    }

    [Fact]
    public void ThreeTurnsShowThreeFormsAndAwakenHim()
    {
        Assert.Equal((3, 6), (spirit.currentHP, spirit.maxHP));
        for (var turn = 1; turn <= 3; turn++)
        {
            Assert.False(spirit.korrimAwakened);
            // Resetting the points keeps what one form heals or costs from carrying over into the
            // next turn.
            spirit.currentHP = 3;
            battle[1].TakesTurn();
        }

        Assert.Equal(3, battle.Hud.Log.Where(line => line.StartsWith("【三生武魂】变为")).Distinct().Count());
        Assert.Equal((true, 3), (spirit.korrimAwakened, spirit.korrimCountdown));
    }

    [Fact]
    public void SpriteRefreshesHisCards()
    {
        battle[1].Faces("乐不思蜀", "闪电").Wears("诸葛连弩");

        Become(KorrimundForm.Sprite);

        Assert.Equal((3, 0, 1, null), (spirit.handCards.Count, spirit.judgeCards.Count, spirit.extraShaUsesForTurn, spirit.weapon));
        // The two delayed tricks and the weapon are the three discarded cards.
        Assert.Equal(3, battle.Piles.DiscardPileCount);
    }

    [Fact]
    public void TheIceHealsWithPoison()
    {
        spirit.currentHP = 4;
        spirit.poison = 1;
        // B's confrontation is with the spirit, which lets it share in the healing.
        battle[2].Is(GeneralId.OstravelCat).Has(hp: 1).Player.pack.confrontation = spirit;

        Become(KorrimundForm.Qiaolezi);

        // Both rise by 2, from 4 to 6 and from 1 to 3 poison, while B goes from 1 to 3.
        Assert.Equal((6, 3), (spirit.currentHP, spirit.poison));
        Assert.Equal([3], battle.Hp(2));
    }

    [Theory]
    [InlineData(false, "C", 4, 2)]
    [InlineData(true, "C", 4, 1)]
    [InlineData(false, null, 2, 4)]
    public void TheTrainRunsSomebodyOver(bool awakened, string? target, int hpOfB, int hpOfC)
    {
        // In the row without a target nothing is scripted, and the attack goes to B.
        if (target is not null)
            battle[1].Answers(target);

        Become(KorrimundForm.Train, awakened);

        // The plain train costs its target 2 points and the awakened one 3, so C goes from 4 to 2
        // or to 1.
        Assert.Equal([hpOfB, hpOfC], battle.Hp(2, 3));
        Assert.Contains($"A因【三生武魂】视为使用【{(awakened ? "无色雷杀" : "无色杀")}】，目标：{target ?? "B"}", battle.Hud.Log);
        Assert.True(spirit.SkipAllPhases);
    }

    /// <summary>A knows B for a partner or for his lord, and 空城计 may cover the enemy C.</summary>
    [Theory]
    [InlineData(RoomPlayMode.Solo, true, 4, 4)]
    [InlineData(RoomPlayMode.Identity, true, 4, 4)]
    [InlineData(RoomPlayMode.Solo, false, 4, 2)]
    [InlineData(RoomPlayMode.Identity, false, 4, 2)]
    public void TheTrainStopsWhereOnlyAFriendStands(RoomPlayMode play, bool isCovered, int hpOfB, int hpOfC)
    {
        // A table of its own is needed, since the shared one is not set up for the given play
        // mode.
        using var table = Battle.With(seats: 3, play: play);
        var (train, friend) = (table[1].Is(GeneralId.Korrimund).Declines().Player, table[2].Player);
        var enemy = table[3].Is(GeneralId.Pardoven).Has(hp: 4).Player;
        (train.role, friend.role, enemy.role) = (Role.Loyalist, Role.Lord, Role.Rebel);
        // Roles make friends only in an identity match, which has to begin after they are dealt;
        // in solo play the shared teamId does it.
        if (play == RoomPlayMode.Identity)
            RoleRules.BeginIdentityMatch(table.Turns.players);
        friend.teamId = train.teamId;
        enemy.emptyCityActive = isCovered;
        // Leaves the train as the only form not yet shown.
        train.korrimFormsMask = 0b0110;

        table.Run(KorrimundController.OnTurnStart(train));

        Assert.Equal([hpOfB, hpOfC], table.Hp(2, 3));
        // With C covered, no target is left and nobody is asked. Otherwise the question comes, and
        // declining it does not spare C.
        Assert.Equal(isCovered, table.Hud.Questions.Count == 0);
    }

    [Fact]
    public void TheThirdAwakenedTrainIsHisLast()
    {
        Become(KorrimundForm.Train);
        battle.Run(KorrimundController.OnTurnEnd(spirit));
        // A train before the awakening does not touch the countdown.
        Assert.Equal(3, spirit.korrimCountdown);
        // B takes each of these attacks and needs enough points to outlive them.
        battle[2].Has(hp: 50, max: 50);

        for (var trains = 1; trains <= 3; trains++)
        {
            Assert.False(spirit.IsDead);
            Become(KorrimundForm.Train, awakened: true);
            // The countdown moves at the end of the turn, so without this call he would never die.
            battle.Run(KorrimundController.OnTurnEnd(spirit));
        }

        Assert.True(spirit.IsDead);
        Assert.Empty(battle.Hud.Questions);
    }
}
