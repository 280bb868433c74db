/*
 * Exercises Expansion16Controller, through which the skills check ownership, discard, deal damage
 * and resolve card uses. Most tests arrange seats on a Battle and let a skill run to its end,
 * while others start a use with Turns.Run and look at it half way, when Current and the processing
 * area still hold something. One test walks the fields of a seat by reflection instead, with
 * Memory choosing them and Teach filling them. TestCard and Pause supply uses whose effect and
 * length a test decides.
 */
using System.Reflection;

namespace Pelwick.Tests;

/// <summary>What every skill stands on: ownership, uses in progress, compulsory answers and the queue of deaths.</summary>
public class SkillHubTests
{
    /// <summary>
    /// Awakening swaps 大胃袋 for 泰山压顶, so each is owned in just one of the two states. Suppression
    /// takes 味真足 away but leaves 减肥 and the awakened 泰山压顶 in force.
    /// </summary>
    [Theory]
    [InlineData("大胃袋", false, false, true)]
    [InlineData("大胃袋", true, false, false)]
    [InlineData("泰山压顶", false, false, false)]
    [InlineData("泰山压顶", true, false, true)]
    [InlineData("泰山压顶", true, true, true)]
    [InlineData("味真足", false, true, false)]
    [InlineData("减肥", false, true, true)]
    public void OwnershipFollowsAwakeningAndSuppression(string skill, bool awakened, bool suppressed, bool has)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Is(GeneralId.Sorrendt).Player;
        seat.pack.awakened = awakened;
        seat.skillsSuppressedThisTurn = suppressed;

        Assert.Equal(has, Expansion16Controller.Has(seat, skill));
    }

    [Fact]
    public void TheLogNamesWhatASkillDiscardsWhereverItLay()
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Wears("赤兔").Holds("杀").Faces("乐不思蜀").Player;
        battle.Hud.Log.Clear();

        // The horse goes first and alone, which gives a line of its own; hand and judgment area
        // then share one line. Without includeJudgment the batch would not be asked to cover 乐不思蜀.
        battle.Run(Expansion16Controller.Discard(seat, seat.offensiveHorse));
        battle.Run(Expansion16Controller.DiscardBatch(seat, seat.GetAllCardsInAllAreas(), includeJudgment: true));

        Assert.Equal(["A弃置【赤兔】", "A一次弃置2张牌：【杀】【乐不思蜀】"], battle.Hud.Log);
    }

    [Fact]
    public void SkillDamageInsideACardGetsNoneOfItsBonus()
    {
        using var battle = Battle.With(seats: 3);
        var user = battle[1].Is(GeneralId.Sorrendt).Has(hp: 3, max: 6).Player;
        user.pack.awakened = true;
        // The damage comes from a skill call inside the card's effect, not from the card itself,
        // so each target must fall by exactly 1, from 4 to 3.
        var card = new TestCard((source, target) => Expansion16Controller.SkillDamage(target, 1, source, DamageNature.Normal));

        battle.Run(Expansion16Controller.ResolveUse(user, card, [battle[2].Player, battle[3].Player]));

        Assert.Equal([3, 3], battle.Hp(2, 3));
        // The maximum drops from 6 to 5 once for the whole use, although the card has two targets.
        Assert.Equal(5, user.maxHP);
    }

    [Fact]
    public void AUseThatCostsItsUsersLifeHitsNobody()
    {
        using var battle = Battle.With(seats: 3);
        // With a maximum of 1, the price of an awakened use brings the user to 0 before the attack
        // reaches anyone. The card must still land in the discard pile and Current must be empty
        // again.
        battle[1].Is(GeneralId.Sorrendt).Has(hp: 1, max: 1).Holds("杀").Player.pack.awakened = true;

        battle[1].Uses("杀", on: 2);

        Assert.True(battle[1].Player.IsDead);
        Assert.Equal([4], battle.Hp(2));
        Assert.Equal("杀", Assert.Single(battle.Piles.discardPile).DisplayName);
        Assert.Null(Expansion16Controller.Current);
    }

    [Fact]
    public void AUseThatEndsFirstLeavesTheOthersInProgress()
    {
        using var battle = Battle.With(seats: 3);
        var quick = new TestCard((_, _) => Pause(1));
        var slow = new TestCard((_, _) => Pause(3));
        ErrorsAtTable.AreMeant = true;
        // The shorter use starts first and also ends first, while the later one is still running.
        // Taking the latest entry off at the end of a use would therefore remove the wrong one.
        battle.Turns.Run(Expansion16Controller.ResolveUse(battle[1].Player, quick, [battle[2].Player]));
        var lasting = battle.Turns.Run(Expansion16Controller.ResolveUse(battle[2].Player, slow, [battle[3].Player]));

        battle.Run(Pause(2));
        Assert.Same(slow, Expansion16Controller.Current?.card);

        // Forgetting the uses in progress must not upset one that still runs: after 2 more seconds
        // its pause of 3 is over, and it has to finish without an error.
        Expansion16Controller.Reset();
        battle.Run(Pause(2));
        Assert.True(lasting.IsDone);
        Assert.Null(lasting.Error);
    }

    [Fact]
    public void AnAttackThatIsBrokenOffGivesItsRealCardBack()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Holds("桃");
        battle[2].Holds("闪");
        var peach = battle[1].Player.handCards[0];
        var attack = battle.Turns.Run(Expansion16Controller.VirtualSha(battle[1].Player, battle[2].Player, "求玩", peach));
        // The peach in the processing area shows that the attack is still under way; only then
        // does Stop test the clean-up of an unfinished routine.
        Assert.Contains(peach, battle.Piles.processingArea);

        attack.Stop();

        Assert.Contains(peach, battle.Piles.discardPile);
        Assert.Empty(battle.Piles.processingArea);
        Assert.Null(Expansion16Controller.Current);
    }

    [Fact]
    public void APersonCannotSitOutACompulsoryDiscard()
    {
        using var battle = Battle.With(seats: 2);
        var bears = battle[2].Is(GeneralId.BearPair).Holds("杀", "闪").Player;
        bears.pack.bearYang = false;
        battle[1].Holds("杀", "杀", "桃", "桃", "闪").Declines();

        // Seat 1 has no answers queued, so the question runs out of time, and still three of its
        // five cards go. The flag bearYang turns over as well.
        battle[2].Suffers(1, from: 1);

        Assert.Equal(2, battle[1].Player.handCards.Count);
        Assert.True(bears.pack.bearYang);
    }

    [Fact]
    public void ADeclinedSkillDoesNotFire()
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Is(GeneralId.Him).Has(hp: 5).Declines();

        battle[2].Suffers(1, from: 1);

        Assert.Equal([5], battle.Hp(1));
        Assert.DoesNotContain(battle.Hud.Log, line => line.Contains("神怒"));
    }

    [Fact]
    public void ALimitHoldsForTheTurnAndAnswersTellWhatIsPaid()
    {
        using var battle = Battle.With(seats: 2);
        // The answer is queued before the button is pressed, because the question comes up while
        // Presses is running. The play phase stays open afterwards, so the button goes dark within
        // the same phase.
        battle[1].Is(GeneralId.Sorrendt).Has(hp: 2).Holds("杀♠7", "桃♥3", "闪").Answers("桃♥3").Presses("味真足");

        Assert.Equal([3], battle.Hp(1));
        Assert.Equal(5, battle[1].Player.maxHP);
        Assert.False(Expansion16Controller.CanActivate(battle[1].Player, "味真足"));
    }

    /// <summary>Whatever a skill remembers on a seat must have a line in its reset.</summary>
    [Fact]
    public void ANewBattleForgetsEverythingThatASeatHasLearnt()
    {
        using var battle = Battle.With(seats: 3);
        var (fresh, seat, other) = (battle[1].Player, battle[2].Player, battle[3].Player);
        foreach (var (owner, field) in Memory(seat))
            Teach(owner, field, other);

        seat.ResetForNewGame();

        // Memory is read again after the reset, so an object that the reset replaces is looked up
        // anew. Zip relies on both seats yielding the same fields in the same order, which holds
        // as they share their types.
        foreach (var ((owner, field), (freshOwner, _)) in Memory(seat).Zip(Memory(fresh)))
            Assert.True(Equals(Content(field.GetValue(freshOwner)), Content(field.GetValue(owner))), $"{field.Name} outlives the battle");

        // Two separate lists are not Equal even with the same entries, so collections are compared
        // by their count. A string is enumerable too and has to be kept out of that.
        static object? Content(object? value) => value is IEnumerable and not string ? ((IEnumerable)value).Cast<object>().Count() : value;
    }

    /// <summary>
    /// Yields the instance fields of the seat and of its two skill stores, paired with the object
    /// that holds them. A new field joins the test by itself; one that may outlive a battle must be
    /// added to kept by its exact name. The stores pack and newFive are in that list because their
    /// own fields are walked instead.
    /// </summary>
    private static IEnumerable<(object Owner, FieldInfo Field)> Memory(Player seat)
    {
        string[] kept = ["playerName", "ownName", "side", "isAI", "seatIndex", "teamId", "generalId", "gender", "profileLevel", "pack", "newFive", "cardBatchDepth"];
        return new object[] { seat, seat.pack, seat.newFive }.SelectMany(owner => owner.GetType()
            .GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly)
            .Where(field => !kept.Contains(field.Name))
            .Select(field => (owner, field)));
    }

    /// <summary>
    /// Puts something into a field that a reset must remove. A type with a sample is simply
    /// overwritten; anything else is taken for a generic collection and gets one entry, so a
    /// dictionary from string to int receives "观星" and 77. The collection must already exist, since
    /// Add is invoked on the field's present value.
    /// </summary>
    private static void Teach(object owner, FieldInfo field, Player other)
    {
        var value = Sample(field.FieldType);
        if (value is not null)
        {
            field.SetValue(owner, value);
            return;
        }
        var type = field.FieldType;
        Assert.True(type.IsGenericType, $"{field.Name}: a {type.Name}, of which this test knows no example");
        type.GetMethod("Add", type.GetGenericArguments())!.Invoke(field.GetValue(owner), [.. type.GetGenericArguments().Select(Sample)]);

        // Unwraps a nullable type first, then picks a value unlike the usual start of its type.
        // Enums give their second value, as the first is often the default, and so need at least
        // two. Null means that no sample is known.
        object? Sample(Type type) => Nullable.GetUnderlyingType(type) is { } inner ? Sample(inner)
            : type == typeof(Player) ? other
            : type == typeof(Card) ? new ShaCard(CardSuit.Heart, 7)
            : type == typeof(string) ? "观星"
            : type == typeof(int) ? 77
            : type == typeof(bool) ? true
            : type == typeof(Func<Player, Card, IEnumerator?>) ? new Func<Player, Card, IEnumerator?>((_, _) => null)
            : type.IsEnum ? Enum.GetValues(type).GetValue(1)
            : null;
    }

    /// <summary>The camp wins only when the lion has returned or died, and nobody may play while a death waits.</summary>
    [Fact]
    public void TheLordsDeathIsSettledWhileALionIsOut()
    {
        // With all others as rebels the lord's death would decide the match, were seat 3 not in
        // lion form. The death is noted as final and its queue is empty, yet the game goes on.
        using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity);
        battle[1].Player.role = Role.Lord;
        for (var seat = 2; seat <= 5; seat++)
            battle[seat].Player.role = Role.Rebel;
        battle[3].Player.EnterLionForm();

        battle.Run(Expansion16Controller.ForceDeath(battle[1].Player));

        Assert.True(battle.Turns.HasFinalLordDeath);
        Assert.True(battle.Turns.IsGameRunning);
        Assert.False(Expansion16Controller.HasPendingDeaths);
        Assert.False(Expansion16Controller.DefersVictory);
    }

    private static IEnumerator Pause(float seconds)
    {
        yield return Wait.Seconds(seconds);
    }

    /// <summary>A 火攻 that does what a test says.</summary>
    private sealed class TestCard(Func<Player, Player, IEnumerator> effect) : Card(CardType.HuoGong, CardSuit.Heart, 7, CardCategory.Trick)
    {
        /// <summary>
        /// Calls the delegate anew for each target, so every target gets an enumerator of its own.
        /// </summary>
        public override IEnumerator Use(Player user, Player target) => effect(user, target);
    }
}
