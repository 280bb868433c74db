/*
 * Brings seats to 0 health or below and checks who is asked for help, who is saved and what a
 * death leads to. Most tests run the damage to its end with Suffers or Run. Those that must look
 * inside a rescue start it with Turns.Run, move the clock themselves and then wait for the routine
 * to finish. Hands, roles and drawn cards are fixed first, because they decide the outcome.
 * HasUnresolvedDying must be false once a rescue is over.
 */
namespace Pelwick.Tests;

public sealed class DyingTests
{
    /// <summary>
    /// The blow takes 1 health to -1, so two saving cards are needed to reach 1. Where nobody may
    /// or can help, health stays at -1 and the seat is dead.
    /// </summary>
    [Theory]
    [InlineData("桃 桃", "", "", 1)] // two rounds: one card for each seat and round
    [InlineData("酒", "桃", "", 1)] // its own wine, then the partner's peach
    [InlineData("", "酒 酒", "", -1)] // wine saves only oneself
    [InlineData("", "", "桃 桃", -1)] // enemies do not help
    public void CardsSaveADyingSeat(string own, string partner, string enemy, int hpAfterwards)
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.TeamBattle);
        battle[1].Has(hp: 1).Holds(Split(own));
        battle[4].Holds(Split(partner));
        battle[2].Holds(Split(enemy));

        battle[1].Suffers(2, from: 2);

        Assert.Equal(hpAfterwards, battle[1].Player.currentHP);
        Assert.Equal(hpAfterwards <= 0, battle[1].Player.IsDead);
        Assert.False(battle.Turns.HasUnresolvedDying);

        // Dropping the empty entries turns a blank hand into no cards instead of one card without
        // a name.
        static string[] Split(string cards) => cards.Split(' ', StringSplitOptions.RemoveEmptyEntries);
    }

    /// <summary>A needs two cards, and one more for poison. He refuses to play his own, which still count. His partner sees them only
    /// where two play against two. An enemy holds the same as the partner.</summary>
    [Theory]
    [InlineData(4, 0, "闪", "桃", false)]
    [InlineData(4, 1, "酒", "桃", false)]
    [InlineData(4, 0, "酒", "桃", true)]
    [InlineData(4, 0, "闪", "桃 桃", true)]
    [InlineData(6, 0, "闪", "桃", true)]
    public void APartnerKeepsThePeachThatSavesNobody(int seats, int poison, string own, string partner, bool isGiven)
    {
        using var battle = Battle.With(seats, play: RoomPlayMode.TeamBattle);
        battle[seats - 1].Holds(partner.Split(' '));
        battle[seats].Holds(partner.Split(' '));
        // Health of -1 needs two cards, and a layer of poison makes it three. Wine and one peach
        // are therefore enough without poison but too few with it. At six seats the partner cannot
        // count A's hand and gives his peach anyway.
        battle[1].Player.poison = poison;

        battle[1].Declines().Has(hp: 1).Holds(own).Suffers(2);

        // A declines, so a peach in the log comes from another seat. The enemy has the same hand,
        // so the false cases also prove that he gives nothing.
        Assert.Equal(isGiven, battle.Hud.Log.Exists(line => line.EndsWith("响应【桃】")));
    }

    [Fact]
    public void TheLineTellsWhoIsDyingAndWhoThinksAboutIt()
    {
        using var battle = Battle.With(seats: 6, play: RoomPlayMode.TeamBattle);
        var local = battle[1].Holds("桃").Declines().Player;
        battle[4].Holds("桃");
        // Started without being run to its end, so that the loop below can read the prompt while
        // the rescue goes on.
        var dying = battle.Turns.Run(battle[2].Holds("桃").Has(hp: 1).Player.TakeDamageAndWait(4));
        List<string> lines = [];

        while (!dying.IsDone)
        {
            Loop.Tick(0.1);
            var line = ResponsePauseTracker.WaitingPrompt(local);
            // Only changes are kept, since the same prompt stands for many ticks.
            if (lines.LastOrDefault() != line)
                lines.Add(line);
        }

        // The player himself is the last, and nobody helps after his refusal.
        Assert.Equal(["救援提示：B濒死，等待B", "救援提示：B濒死，等待D", "救援提示：B濒死", ""], lines);
        // The blow takes B from 1 to -3, and the peaches of B and D bring him to -1 before the
        // local player is asked. The other two decide without a question on the screen.
        Assert.Equal(["是否救援B？体力值为-1，需要回复至1点体力：可使用【桃】"], battle.Hud.Questions);
    }

    /// <summary>Each layer of poison takes a card of its own.</summary>
    [Theory]
    [InlineData(0, "")]
    [InlineData(2, "清除2层中毒并")]
    public void WhoeverLiesDyingIsAskedForWineToo(int poison, string cure)
    {
        using var battle = Battle.With(seats: 2);
        battle[1].Player.poison = poison;

        // He refuses the wine that he holds, so the question comes up and its whole text can be
        // compared.
        battle[1].Declines().Has(hp: 1).Holds("酒").Suffers(1);

        Assert.Equal([$"是否救援A？体力值为0，需要{cure}回复至1点体力：请使用【桃】或【酒】"], battle.Hud.Questions);
    }

    [Fact]
    public void WhoeverIsSavedAnswersTheBlowAfterwards()
    {
        // The next card is fixed because the cat's answer to a blow depends on it.
        using var battle = Battle.With(seats: 3).NextCards("闪♥2");

        battle[1].Is(GeneralId.OstravelCat).Has(hp: 1).Holds("桃").Suffers(1);

        // The blow leaves 0 and the peach makes it 1. The second point comes from the skill, which
        // has to wait until he is saved.
        Assert.Equal([2], battle.Hp(1));
    }

    [Fact]
    public void NobodyIsCreditedWithADeathByPoison()
    {
        using var battle = Battle.With(seats: 3);
        // Seat 2 strikes first and leaves 1 health, so there is an earlier attacker who could
        // wrongly be given the kill when the poison takes the last point.
        var poisoned = battle[1].Has(hp: 2).Suffers(1, from: 2).Player;
        poisoned.poison = 1;

        battle.Run(poisoned.ResolvePoisonEndTurn());

        Assert.True(poisoned.IsDead);
        Assert.Equal(0, battle[2].Player.killCount);
    }

    [Fact]
    public void APeachThatIsLostOnTheWaySavesNobody()
    {
        using var battle = Battle.With(seats: 3);
        battle[1].Has(hp: 1).Holds("桃");
        var dying = battle.Turns.Run(battle[1].Player.TakeDamageAndWait(1));

        // The rescue must be under way before the hand is lost. Otherwise this would only test a
        // seat that never had a peach.
        Loop.Tick(0.5);
        battle[1].Player.LoseAllCardsToDiscardPile();
        battle.Run(Until(dying));

        Assert.True(battle[1].Player.IsDead);
    }

    /// <summary>C's 追瓶 answers the peach that has saved D, who falls dying a second time. A cooks for D.</summary>
    [Theory]
    [InlineData(2, 1, 0)]
    [InlineData(1, 0, 1)]
    public void ABlowThatFollowsARescueBringsADyingOfItsOwn(int ingredients, int hp, int kills)
    {
        // Drawn cards are neither peach, wine nor 杀, so the rescue depends on the cards dealt
        // here.
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.TeamBattle).DrawingOnly("无懈可击");
        // D goes from 1 to -1, the peach makes it 0, one ingredient makes it 1, and C's blow
        // brings it back to 0. A second ingredient saves D again; without it D dies and C gets the
        // kill.
        battle[1].Is(GeneralId.Chicken).Player.pack.ingredients.AddRange(Enumerable.Repeat("闪", ingredients).Select(battle.Take));
        battle[3].Is(GeneralId.Cumbrelt).Holds("杀");

        var blow = battle.Turns.Run(battle[4].Is(GeneralId.Quennet).Has(hp: 1).Holds("桃").Player.TakeDamageAndWait(2));
        battle.RunUntil(() => blow.IsDone || battle[4].Player.IsDead);
        // Checked as soon as D is dead or the blow is over. A prompt left from either dying would
        // still show here.
        Assert.DoesNotContain("濒死", ResponsePauseTracker.WaitingPrompt(battle[1].Player));
        battle.RunUntil(() => blow.IsDone);

        Assert.Equal([hp], battle.Hp(4));
        // The skill answers each dying once, so two lines prove that the second fall was not
        // merged into the first.
        Assert.Equal(2, battle.Hud.Log.Count(line => line == "D发动【殉情】"));
        Assert.Empty(battle[1].Player.pack.ingredients);
        Assert.Equal(kills, battle[3].Player.killCount);
        Assert.Equal(kills, battle.Hud.Log.Count(line => line == "D阵亡"));
    }

    /// <summary>He refuses his skill until the peach that has saved him is answered by a blow.</summary>
    [Theory]
    [InlineData(GeneralId.Trevallic)]
    [InlineData(GeneralId.NaiNiuMao)]
    public void TheRescueThatABlowHasFollowedKillsNobody(GeneralId general)
    {
        using var battle = Battle.With(seats: 6).DrawingOnly("无懈可击");
        battle[3].Is(GeneralId.Cumbrelt).Holds("杀");
        // Taken in this order: no to the skill, the peach, no answer to the next question, then
        // yes to the skill once the second blow has landed.
        var saved = battle[2].Is(general).Has(hp: 1).Holds("桃").Answers(false, CardType.Tao, null, true).Player;
        // Only this general needs the flag set beforehand for the skill to be on offer.
        saved.newFive.fuyanActive = general == GeneralId.NaiNiuMao;

        battle[2].Suffers(1);

        Assert.Equal((0, false), (saved.currentHP, saved.IsDead));
        // Either of these states keeps a seat alive at 0 health; which one depends on the general.
        Assert.True(saved.IsLionForm || NewFiveController.Sustained(saved));
        // The second fall is settled by the skill, so nobody is asked for a peach again.
        Assert.Single(battle.Hud.Questions, question => question.StartsWith("是否救援"));
        Assert.False(battle.Turns.HasUnresolvedDying);
    }

    [Fact]
    public void ASeatStruckDownWhileItsRescueEndsIsFoughtForAgain()
    {
        using var battle = Battle.With(seats: 4);
        battle[1].Has(hp: 1).Holds("桃");
        // This death is only begun here. It stays open and holds up the end of seat 1's rescue,
        // which gives the gap that the test needs.
        battle.Turns.HandlePlayerDeath(battle[2].Is(GeneralId.MaoDie).Player);
        var dying = battle.Turns.Run(battle[1].Player.TakeDamageAndWait(1));
        // Stops right after the peach has taken effect, while the routine of the rescue is still
        // running.
        while (battle[1].Player.currentHP < 1)
            Loop.TickToNextWait();

        // The rescue now waits for the second seat's next life.
        battle.Run(battle[1].Player.LoseHpAndWait(1));
        // Health is 0 again, but the first rescue has not returned yet, so the seat is neither
        // saved nor dead.
        Assert.False(battle[1].Player.IsDead);
        // Once the first rescue ends, the new fall is fought for. The peach is spent, so this time
        // the seat dies.
        battle.Run(Until(dying));

        Assert.True(battle[1].Player.IsDead);
        Assert.True(battle[2].Player.IsAlive);
        Assert.False(battle.Turns.HasUnresolvedDying);
    }

    [Fact]
    public void NineLivesAreNineDeaths()
    {
        using var battle = Battle.With(seats: 2, GameMode.Duel);
        var cat = battle[2].Is(GeneralId.MaoDie).Player;

        // Eight falls each cost a life and bring the cat back with 1 health and 4 cards. The ninth
        // is final, and only that one ends the duel and counts as a kill.
        for (var life = 8; life > 0; life--)
        {
            battle[2].Suffers(5, from: 1);
            Assert.Equal((1, 4, life), (cat.currentHP, cat.handCards.Count, cat.maoLives));
            // The new hand could hold a card that saves the cat or stops the next blow, which
            // would upset the count.
            cat.LoseAllCardsToDiscardPile();
        }
        Assert.True(battle.Turns.IsGameRunning);
        Assert.Equal(0, battle[1].Player.killCount);

        battle[2].Suffers(5, from: 1);
        Assert.False(battle.Turns.IsGameRunning);
        Assert.Equal(1, battle[1].Player.killCount);
    }

    [Fact]
    public void AMotherLeavesWithHerChildAndHerCards()
    {
        using var battle = Battle.With(seats: 4);
        var (_, mother) = DamageTests.Family(battle);
        battle[2].Holds("杀", "闪").Wears("赤兔");

        battle[1].Suffers(4, from: 3);

        Assert.True(mother.IsDead);
        Assert.Empty(mother.handCards);
        Assert.Null(mother.offensiveHorse);
        // Two cards from the mother's hand and her horse. Her leaving gives no second kill, so
        // seat 3 has one, for the child.
        Assert.Equal(3, battle.Piles.discardPile.Count);
        Assert.Equal(1, battle[3].Player.killCount);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AMotherNeverSummonedTakesHerChildsPlace(bool faulty)
    {
        // Family is not used here: mamaSpawned stays unset, and that is why the child changes
        // instead of dying. The change must come out the same with broken skills.
        using var battle = Battle.With(seats: 3);
        if (faulty)
            battle.BreakSkills();
        var seat = battle[1].Is(GeneralId.NiuLai).Has(hp: 1).Player;

        battle.Run(seat.LoseHpAndWait(1));
        Assert.Equal((GeneralId.Mama, 8, 4), (seat.generalId, seat.currentHP, seat.handCards.Count));

        // Without a hand she cannot save herself, so losing all 8 shows that the change happens
        // only once.
        seat.LoseAllCardsToDiscardPile();
        battle.Run(seat.LoseHpAndWait(8));
        Assert.True(seat.IsDead);
    }

    /// <summary>
    /// The killer holds two cards. A lord who kills a loyalist loses them, a dead rebel pays three
    /// to whoever killed him, and a dead spy pays nothing.
    /// </summary>
    [Theory]
    [InlineData(Role.Lord, Role.Loyalist, 0)]
    [InlineData(Role.Lord, Role.Rebel, 5)]
    [InlineData(Role.Spy, Role.Rebel, 5)]
    [InlineData(Role.Rebel, Role.Spy, 2)]
    public void KillersOfAnIdentityMatchArePaidByRole(Role killer, Role victim, int cardsAfterwards)
    {
        using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity);
        foreach (var (seat, role) in new[] { (1, Role.Lord), (2, killer), (3, victim), (4, Role.Rebel), (5, Role.Spy) })
            battle[seat].Player.role = role;
        // The lord always sits at seat 1, so he strikes from there; other killers use seat 2.
        var source = killer == Role.Lord ? 1 : 2;
        battle[source].Holds("杀", "杀");

        battle[3].Suffers(4, from: source);

        Assert.Equal(cardsAfterwards, battle[source].Player.handCards.Count);
        Assert.Equal(["C受到4点伤害，体力：0", "C阵亡"], battle.Hud.Log.Take(2));
    }

    /// <summary>C and D are rebels. "B'" is a rider of B's.</summary>
    [Theory]
    [InlineData("C", "D", "A", true)]
    [InlineData("C", "D", "C", false)]
    [InlineData("C'", "D", "A", true)]
    [InlineData("C'", "D", "C", false)]
    [InlineData("C", "C'", "A", false)]
    [InlineData("A", "B", "E", false)]
    [InlineData("A", "B'", "A", true)]
    public void TheBannerOfAKillTellsNoRole(string killer, string defeated, string player, bool expected)
    {
        using var battle = Battle.With(seats: 6, play: RoomPlayMode.Identity);
        foreach (var (seat, role) in new[] { (1, Role.Lord), (2, Role.Loyalist), (3, Role.Rebel), (4, Role.Rebel), (5, Role.Spy), (6, Role.None) })
            battle[seat].Player.role = role;
        // Apart from the fallen seat, only the lord is known to all. The banner may rest on open
        // roles and on what the viewer knows of himself.
        battle[1].Player.roleRevealed = true;
        battle.Turns.LocalPlayer = Find(player);
        var fallen = Find(defeated);
        fallen.roleRevealed = true;

        // A cannot know that C is a rebel too, so he sees an enemy fall, while C knows better.
        // When A kills the rider of B, B's own role is still hidden, so even a loyalist's rider
        // passes for an enemy.
        Assert.Equal(expected, battle.Turns.IsEnemyForKillStreak(Find(killer), fallen));

        Player Find(string name)
        {
            // The letter gives the seat: 'C' - 'A' + 1 is 3.
            var seat = battle[name[0] - 'A' + 1].Player;
            if (name.Length == 1)
                return seat;
            // Seat 6 is the one rider, so a case can name a rider of one seat only; a second owner
            // would replace the first.
            battle[6].Player.riderOwner = seat;
            return battle[6].Player;
        }
    }

    /// <summary>
    /// Run takes an enumerator, so this wraps a routine that has already been started and ends when
    /// it does.
    /// </summary>
    private static IEnumerator Until(Routine routine)
    {
        yield return routine;
    }
}
