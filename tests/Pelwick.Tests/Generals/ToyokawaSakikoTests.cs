/*
 * Follows Sakiko's band from the handing out of titles through its break-up to the new band that
 * 重组Zodazev forms. Each test starts with HandOutTitles on a shared table of five, which gives B
 * Doloris, C Mortis, D Timoris and E Amoris, and most then strike, heal or end a round. Several
 * also check that chains of rescue and loss come to an end, and that deaths, kills and dying
 * states are settled properly.
 */
namespace Pelwick.Tests;

public sealed class ToyokawaSakikoTests : IDisposable
{
    private readonly Battle battle = Battle.With(seats: 5);

    public void Dispose() => battle.Dispose();

    /// <summary>
    /// The general must be in place before OnGameStart, which hands out the titles. Afterwards A
    /// has 6 health and the others 3 each.
    /// </summary>
    private ZodazevState HandOutTitles()
    {
        battle[1].Is(GeneralId.ToyokawaSakiko);
        battle.Run(ZodazevController.OnGameStart());
        return ZodazevController.StateOf(battle[1].Player)!;
    }

    /// <summary>
    /// Computed anew at each reading, so it shows the table as it is at that moment.
    /// </summary>
    private int[] MaxHp => [.. battle.Turns.players.Select(seat => seat.maxHP)];

    [Fact]
    public void HerTitlesCostHealthUntilTheBandBreaksUp()
    {
        HandOutTitles();
        Assert.Equal([6, 3, 3, 3, 3], battle.Hp(1, 2, 3, 4, 5));
        Assert.Equal("A同时分配称号：B·Doloris，C·Mortis，D·Timoris，E·Amoris，转移4点体力上限", battle.Hud.Log[^1]);

        battle[1].Answers().Suffers(6);

        // A falls from 6 to 0, hands back the 4 points of maximum, 6 to 2, and stands at 1. The
        // others regain their fourth point.
        Assert.Equal([1, 4, 4, 4, 4], battle.Hp(1, 2, 3, 4, 5));
        Assert.Equal([2, 4, 4, 4, 4], MaxHp);
        Assert.All(battle.Turns.players.Skip(1), seat => Assert.Equal(2, seat.handCards.Count));
        Assert.Empty(battle.Hud.Questions);
        Assert.Equal(ZodazevTitle.None, ZodazevController.TitlesOf(battle[5].Player));
        // What she has gained needs the band, which no thief has.
        Assert.Empty(Expansion16Controller.Copyable(battle[1].Player));
    }

    /// <summary>Also one whose death has not been settled when she falls.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheBreakUpBringsBackTheDead(bool settled)
    {
        HandOutTitles();
        var dead = battle[2].Player;
        // Suffers runs the death to its end, while HandlePlayerDeath is only called here and
        // nothing runs what may follow.
        if (settled)
            battle[2].Suffers(3);
        else
            battle.Turns.HandlePlayerDeath(dead);
        Assert.True(dead.IsDead);
        // A seat given to a summoned general could not be brought back, so it stays reserved while
        // the band exists.
        Assert.False(battle.Turns.CanReuseSummonSeat(dead));

        battle[1].Suffers(6);

        Assert.Equal((1, 4, 2), (dead.currentHP, dead.maxHP, dead.handCards.Count));
        Assert.Contains("B因【炸团】复活，体力值为1", battle.Hud.Log);
        Assert.Contains("A令B摸2张牌", battle.Hud.Log);
    }

    [Fact]
    public void EveryTitleHasItsEffectAndTogetherTheyDrainTheTable()
    {
        HandOutTitles();
        battle.Turns.ResolvingTurnPlayer = battle[1].Player;
        // Joins the flags of all seats, so the check does not depend on which seat records a
        // trigger.
        ZodazevTitle Triggered() => battle.Turns.players.Select(ZodazevController.TriggeredTitlesOf).Aggregate((all, next) => all | next);

        battle[3].Holds("酒♠3", "桃♥2");
        battle[2].Holds("杀♠7").Uses("杀", on: 3);
        // B deals the damage and gives the card to itself; C pays with a spade and stays at its health.
        Assert.Equal([3, 3], battle.Hp(2, 3));
        Assert.Equal(("桃", 1), (battle[3].Hand, battle[2].Player.handCards.Count));
        Assert.Equal(ZodazevTitle.Doloris | ZodazevTitle.Mortis, Triggered());

        battle.Run(battle[4].Player.DrawCardsAndWait(1));
        // D's title answers a draw with one more attack this turn.
        Assert.Equal(1, battle[4].Player.extraShaUsesForTurn);

        battle[5].Has(hp: 2).Player.Heal(1);
        // E's healing triggers the fourth title. With all four done the record is empty again.
        Assert.Equal((1, ZodazevTitle.None), (battle[5].Player.handCards.Count, Triggered()));
        battle.Run(ZodazevController.OnRoundEnd());
        // The round in which all four triggered leaves each of the others one point lower, 3 to 2,
        // and A untouched.
        Assert.Equal([6, 2, 2, 2, 2], battle.Hp(1, 2, 3, 4, 5));

        battle.Run(ZodazevController.OnRoundEnd());
        // Nothing has triggered since, so this time A pays, 6 to 5.
        Assert.Equal([5, 2, 2, 2, 2], battle.Hp(1, 2, 3, 4, 5));
    }

    /// <summary>The peach that saves it returns to its pile, and to be saved draws a card.</summary>
    [Fact]
    public void NobodyOutlivesHerOnAPileOfItsOwn()
    {
        HandOutTitles();
        foreach (var dead in (int[])[2, 3, 4])
            battle[dead].Suffers(3);
        // B, C and D are dead, which leaves E as the only living holder. The 桃 is her means to
        // rescue herself.
        var last = battle[5].Has(hp: 0).Holds("桃").Player;
        last.UsesPersonalDrawPile = true;

        last.Heal(1);
        // The routine has to finish by itself; a rescue that always led to the next loss would
        // keep it running.
        battle.Run(ZodazevController.ResolvePending());

        Assert.True(last.IsDead);
    }

    /// <summary>Whoever is saved brings the next loss, and 殉情 costs the friend no health.</summary>
    [Fact]
    public void NoFriendSavesTheLastOneForEver()
    {
        HandOutTitles();
        foreach (var dead in (int[])[2, 3, 4])
            battle[dead].Suffers(3);
        var last = battle[5].Has(hp: 0).Player;
        last.teamId = TeamId.ShuA;
        // The friend comes without cards, so 殉情 is what it has to save her with.
        battle.Turns.Summon(last, GeneralId.Ilvarsk, hand: 0)!.pack.copiedSkill = "殉情";

        last.Heal(1);
        battle.Run(ZodazevController.ResolvePending());

        Assert.True(last.IsDead);
    }

    /// <summary>
    /// Red takes a point of maximum from each of the four others: 2 + 4 = 6, four cards drawn, 3
    /// left to them. Black leaves A at 2 and the others at 4, but she holds every title herself.
    /// </summary>
    [Theory]
    [InlineData("桃♥3", 6, 4, 3, ZodazevTitle.Zodazev)]
    [InlineData("杀♠7", 2, 0, 4, ZodazevTitle.Veviravuzu | ZodazevTitle.Doloris | ZodazevTitle.Mortis | ZodazevTitle.Timoris | ZodazevTitle.Amoris)]
    public void TheTopCardDecidesWhatTheNewBandIs(string top, int max, int drawn, int othersMax, ZodazevTitle titles)
    {
        HandOutTitles();
        battle[1].Suffers(6);
        var owner = battle[1].Player;
        // Cleared so that the count afterwards is only what the skill drew.
        owner.handCards.Clear();
        battle.NextCards(top);

        battle[1].Presses("重组Zodazev");

        Assert.Equal((max, drawn, titles), (owner.maxHP, owner.handCards.Count, ZodazevController.TitlesOf(owner)));
        Assert.Equal(othersMax, battle[2].Player.maxHP);
        // The text of a card is its name in one character, then suit and rank, so top[1..] is ♥3
        // for 桃♥3.
        Assert.Equal(battle.Piles.discardPile[^1].GetTopLeftText(), top[1..]);
        Assert.Contains($"A展示{top[1..]}【{top[..1]}】", battle.Hud.Log);
        Assert.False(Expansion16Controller.CanActivate(owner, "重组Zodazev"));
    }

    /// <summary>A mother who dies with her child has nothing left to give.</summary>
    [Theory]
    [InlineData(false, 6)]
    [InlineData(true, 5)]
    public void TheLastPointOfMaximumHealthIsDeadly(bool takesMotherAlong, int max)
    {
        HandOutTitles();
        battle[1].Suffers(6);
        var poorest = battle[2].Has(hp: 1, max: 1).Player;
        if (takesMotherAlong)
            (poorest.generalId, poorest.mamaOwner) = (GeneralId.NiuLai, battle[3].Player);
        battle.NextCards("桃♥3");

        battle[1].Presses("重组Zodazev");

        Assert.Equal((true, takesMotherAlong), (poorest.IsDead, battle[3].Player.IsDead));
        // Four givers make 2 + 4 = 6. If C dies along with B before her turn to give, three remain
        // and the maximum is 5.
        Assert.Equal(max, battle[1].Player.maxHP);
    }

    /// <summary>
    /// The attack is a spade. Paying with a spade averts everything and leaves 3; a heart does not
    /// count, and without payment the blow and Mortis take one each, 3 - 1 - 1 = 1.
    /// </summary>
    [Theory]
    [InlineData("酒♥3", true, 1)]
    [InlineData("酒♠3", false, 1)]
    [InlineData("酒♠3", true, 3)]
    public void MortisTakesACardOfTheSuitOrHealth(string held, bool pays, int hp)
    {
        HandOutTitles();
        // The first answer is to the attack itself. Whoever has said yes cannot refuse the card any more.
        battle[3].Holds(held).Answers(null, pays, null, "酒");

        battle[2].Holds("杀♠7").Uses("杀", on: 3);

        Assert.Equal([hp], battle.Hp(3));
    }

    /// <summary>Whoever has struck the holder down to 0 has killed it, though Mortis then takes one more; a last point that only
    /// Mortis takes is nobody's kill.</summary>
    [Theory]
    [InlineData(6, 1)]
    [InlineData(5, 0)]
    public void MortisTakesNobodysKillAway(int damage, int kills)
    {
        HandOutTitles();
        battle[3].Is(GeneralId.Him);
        List<string> skills = [];
        SkillPresentation.Fired += Note;
        try
        {
            battle[3].Suffers(damage, from: 2);
        }
        finally
        {
            // The event is shared by every battle, so the handler has to go even if the blow
            // throws.
            SkillPresentation.Fired -= Note;
        }

        // He has 6 points here. A blow of 6 brings him to 0 and counts for B; a blow of 5 leaves
        // 1, which Mortis takes, and B gets no kill.
        Assert.Equal((true, kills), (battle[3].Player.IsDead, battle[2].Player.killCount));
        // The dead draw no more.
        Assert.DoesNotContain("神躯", skills);

        void Note(Player seat, string skill) => skills.Add(skill);
    }

    /// <summary>赴阉 ends with the very blow whose price, the armor, brings it back to life.</summary>
    [Fact]
    public void WhoeverIsHealedByItsOwnPriceIsNoLongerDying()
    {
        HandOutTitles();
        var cat = battle[3].Is(GeneralId.NaiNiuMao).Player;
        cat.newFive.fuyanActive = true;
        battle[3].Suffers(2);
        // At 0 he lives on only because 赴阉 sustains him.
        Assert.Equal((0, true), (cat.currentHP, NewFiveController.Sustained(cat)));
        battle[3].Wears("白银狮子");
        battle.Turns.players.ForEach(seat => seat.newFive.contemptRange = 1);

        // The price is a card of the attack's suit, and 白银狮子 is a club like this 杀. Losing it
        // heals one point, 0 to 1.
        battle[2].Holds("杀♣7").Uses("杀", on: 3);
        Assert.Equal((1, false), (cat.currentHP, NewFiveController.Sustained(cat)));

        battle[4].TakesTurn();
        Assert.False(cat.IsDying);
    }

    [Fact]
    public void AFaultySkillLeavesNobodyDyingWhoWasSaved()
    {
        HandOutTitles();
        // Announces that the error thrown below is part of the test.
        ErrorsAtTable.AreMeant = true;
        SkillPresentation.Fired += Fail;
        try
        {
            // E falls to 0 and the 桃 saves her, but the skill her healing sets off throws. Guarded
            // keeps that error from ending the test.
            battle.Run(Routine.Guarded(battle[5].Has(hp: 1).Holds("桃").Player.TakeDamageAndWait(1)));
        }
        finally
        {
            SkillPresentation.Fired -= Fail;
        }
        Assert.Equal([1], battle.Hp(5));

        battle[2].TakesTurn();
        Assert.False(battle[5].Player.IsDying);

        static void Fail(Player seat, string skill) => throw new InvalidOperationException(skill);
    }

    [Fact]
    public void EveryFifthAnswerPaysWhoeverIsZodazev()
    {
        var state = HandOutTitles();
        state.ReplaceVeviravuzu();
        var owner = battle[1].Has(hp: 3).Player;

        // The first five are answers and the last four uses. One payment results: health 3 to 4
        // and one card.
        for (var i = 0; i < 9; i++)
            ZodazevController.OnPlayed(owner, battle.Take("闪"), used: i >= 5);

        Assert.Equal((4, 1), (owner.currentHP, owner.handCards.Count));
    }

    /// <summary>A helper is asked once, whatever the answer. E is a friend or not.</summary>
    [Theory]
    [InlineData(true, 3, 6, 2)]
    [InlineData(true, 1, 5, 1)]
    [InlineData(false, 3, 5, 3)]
    public void WhoeverHadATitleMaySufferForTheLord(bool isFriend, int hp, int lordHp, int helperHp)
    {
        HandOutTitles();
        var lord = battle[1].Player;
        lord.role = Role.Lord;
        battle[1].Answers("E");
        battle[5].Has(hp);
        if (isFriend)
            battle[5].Player.teamId = lord.teamId = battle[2].Player.teamId;

        battle[1].Suffers(1, from: 2);
        // A helper who accepts takes the whole point and A stays at 6. At 1 health, or without
        // friendship, E refuses and A drops to 5.
        Assert.Equal([lordHp, helperHp], battle.Hp(1, 5));
        // Or the lord would take it for a lost click.
        Assert.Equal(lordHp == 5, battle.Hud.Log.Contains("E拒绝承担伤害"));

        // E's health does not change this time, even if she helped before.
        battle[1].Suffers(1, from: 3);
        Assert.Equal([lordHp - 1, helperHp], battle.Hp(1, 5));
    }

    /// <summary>B and E are the lord's friends, E at her last health.</summary>
    [Theory]
    [InlineData(6, new[] { 6, 2, 1 })]
    [InlineData(1, new[] { 1, 3, 0 })]
    public void NobodyIsAskedToDieForALordWhoWouldLive(int lordHp, int[] hp)
    {
        HandOutTitles();
        var lord = battle[1].Has(lordHp).Player;
        lord.role = Role.Lord;
        battle[5].Has(hp: 1).Player.teamId = lord.teamId = battle[2].Player.teamId;

        battle[1].Suffers(1, from: 3);

        // With 6 points A would survive, so B pays, 3 to 2, and E is spared. At 1 the blow would
        // kill him, and E gives her last point.
        Assert.Equal(hp, battle.Hp(1, 2, 5));
    }
}
