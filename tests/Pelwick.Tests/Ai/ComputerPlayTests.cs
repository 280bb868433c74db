/*
 * Checks what computer seats decide by building a small table and reading back their choice. A
 * test creates its own Battle, dresses the seats through battle[n], which counts from 1 where
 * results name the same seats A, B, C and so on, and then asks AiStrategy for a play, which is
 * only proposed, or runs a controller and reads the log, the hands or the health. In identity
 * matches the roles are dealt first, then the match is begun, and only after that is harm noted,
 * so that the seats judge each other by what happened in play. Where chance may choose among
 * equals, the question is put fifty times and the set of answers is compared.
 */
namespace Pelwick.Tests;

/// <summary>What computer seats play, in which order, and what they keep.</summary>
public sealed class ComputerPlayTests
{
    /// <summary>A plays with D against B, who wears armour against black attacks, and C, who is hurt and out of reach. Where both
    /// are worth the same, chance decides.</summary>
    [Theory]
    [InlineData("杀♠7", null)]
    [InlineData("杀♥10", "7 B")]
    [InlineData("火杀♥4", "9 B")]
    [InlineData("闪", null)]
    [InlineData("桃", "7 A")]
    [InlineData("酒", null)]
    [InlineData("无懈可击", null)]
    [InlineData("乐不思蜀", "7 B", "7 C")]
    [InlineData("闪电", "2 A")]
    [InlineData("过河拆桥", "9 B", "9 D")]
    [InlineData("顺手牵羊", "9 B", "9 D")]
    [InlineData("决斗", "2 B")]
    [InlineData("无中生有", "7 A")]
    [InlineData("南蛮入侵", "11 A")]
    [InlineData("万箭齐发", "11 A")]
    [InlineData("桃园结义", "4 A")]
    [InlineData("五谷丰登", "2 A")]
    [InlineData("借刀杀人", "5 C B")]
    [InlineData("火攻", null)]
    [InlineData("铁索连环", "4 recast")]
    [InlineData("兵粮寸断", "4 B")]
    [InlineData("诸葛连弩", "5 A")]
    [InlineData("八卦阵", "5 A")]
    [InlineData("赤兔", "5 A")]
    [InlineData("的卢", "5 A")]
    public void EachCardHasItsWorthAndItsTargets(string card, string? expected, string? orElse = null)
    {
        // A hand of one card keeps the worth of that card apart from the choice between cards. The
        // table gives many kinds a use: B has armour to lose, C a weapon to lend, and D a 乐不思蜀 to
        // be rid of, which is why 过河拆桥 may go to B or to D at the same worth of 9.
        using var battle = Battle.With(seats: 4, GameMode.Team2v2, RoomPlayMode.TeamBattle);
        battle[1].Has(hp: 3, max: 4).Holds(card);
        // 仁王盾 stops black attacks, so 杀♠7 finds no target while 杀♥10 is worth 7 against B. C has
        // less health, but sits two seats away, beyond an attack without a weapon.
        battle[2].Has(hp: 4, max: 4).Wears("仁王盾").Holds("杀", "闪", "酒");
        battle[3].Has(hp: 2, max: 4).Wears("麒麟弓").Holds("杀", "杀", "闪", "闪", "酒");
        battle[4].Has(hp: 2, max: 4).Faces("乐不思蜀").Holds("杀", "闪");
        var seat = battle[1].Player;

        var play = AiStrategy.EvaluateCardAction(seat, seat.handCards[0]);

        // The answer is written as the worth followed by the target names in order, or by the word
        // recast. 借刀杀人 gives "5 C B", first the holder of the weapon and then the one he is to
        // strike. A card without a use stays null and matches only an expected null.
        var found = play is null ? null : $"{play.Score} {(play.IsRecast ? "recast" : string.Join(" ", play.Targets.Select(target => target.playerName)))}";
        // Without a second answer the expected one stands in the array twice, so nothing else
        // passes. With one, either will do, since the card is evaluated a single time.
        Assert.Contains(found, new[] { expected, orElse ?? expected });
    }

    /// <summary>
    /// B and C sit on either side of A with the same hand, so nothing but their place sets them
    /// apart. A choice that took the first or the last of equals would name one of them fifty times
    /// and fail.
    /// </summary>
    [Theory]
    [InlineData("杀")]
    [InlineData("过河拆桥")]
    public void NoSeatIsStruckForItsPlaceAtTheTable(string card)
    {
        using var battle = Battle.With(seats: 3);
        var seat = battle[1].Holds(card).Player;
        battle[2].Holds("闪");
        battle[3].Holds("闪");

        // The query runs when the assertion reads it, and it is read once. With an even chance
        // between two seats, fifty draws miss one of them about twice in 2 to the power of 50
        // runs, so the test does not fail by bad luck. A seat that finds no play at all ends in an
        // exception here, not in a failed comparison.
        var struck = Enumerable.Range(0, 50).Select(_ => AiStrategy.ChoosePlayAction(seat, null)!.Targets[0].playerName);

        Assert.Equal(["B", "C"], struck.Distinct().Order());
    }

    /// <summary>E has hurt the lord A, whose loyalist B does not know the others. All but E are easier to hurt, which decides for the
    /// spy C.</summary>
    [Theory]
    [InlineData(1, "杀", "E")]
    [InlineData(1, "决斗", "E")]
    [InlineData(2, "过河拆桥", "E")]
    [InlineData(3, "过河拆桥", "B D")]
    public void TheLordsSideStrikesWhoHasHarmedHimBeforeAStranger(int seat, string card, string targets)
    {
        using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity);
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Loyalist, Role.Spy, Role.Rebel, Role.Rebel]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        for (var i = 1; i <= 5; i++)
            battle[i].Holds("闪");
        // One health and a piece of armour make B, C and D the better prey by any measure but
        // loyalty. A seat that looked at weakness first would never name E, and the spy's answer
        // "B D" shows that the bait works.
        for (var i = 2; i <= 4; i++)
            battle[i].Has(hp: 1).Wears("白银狮子");
        // Harm has to come after the match has begun, and this wound is all that tells the lord's
        // side about E.
        battle[1].Suffers(1, from: 5);
        var player = battle[seat].Holds(card).Player;

        var struck = Enumerable.Range(0, 50).Select(_ => AiStrategy.ChoosePlayAction(player, null)!.Targets[0].playerName);

        Assert.Equal(targets, string.Join(' ', struck.Distinct().Order()));
    }

    /// <summary>C has hurt the lord A and wears what makes wine useless. B has not.</summary>
    [Fact]
    public void WineIsDrunkForWhoeverWillBeStruck()
    {
        using var battle = Battle.With(seats: 3, play: RoomPlayMode.Identity);
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Loyalist, Role.Rebel]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        // 白银狮子 lets no blow take more than one health, so the extra damage of wine would be lost
        // on C.
        battle[3].Wears("白银狮子");
        battle[1].Suffers(1, from: 3);

        // The first play must be the attack itself. If the wine were judged by B, on whom it would
        // count, 酒 would come first although the blow then goes to C.
        Assert.Equal(CardType.Sha, AiStrategy.ChoosePlayAction(battle[1].Holds("酒", "杀♠7").Player, null)?.Card.type);
    }

    /// <summary>D and E have hurt the lord A, who does not know the others. They are weaker than E, and D only gains by a blow.</summary>
    [Fact]
    public void ASkillOfTheLordsSideNamesStrangersLast()
    {
        using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity);
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Loyalist, Role.Spy, Role.Rebel, Role.Rebel]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        var lord = battle[1].Suffers(1, from: 4).Suffers(1, from: 5).Player;
        battle[2].Has(hp: 2);
        battle[3].Has(hp: 1);
        // D has harmed the lord just as E has, so he stays ahead of the strangers, but a blow does
        // not cost him health, which puts him behind E.
        battle[4].Has(hp: 1).Player.IsPermanentHp = true;

        List<Player> named = [];
        battle.Run(Expansion16Controller.PickPlayers(lord, Expansion16Controller.Living, "", 0, 5, seats => named = seats));

        // PickPlayers sorts by what is known first and by worth second: E before D among those who
        // did harm, then C with 1 health before B with 2. GetEnemies makes the same two groups but
        // keeps the order of the seats inside each, hence D, E, B, C.
        Assert.Equal(["E", "D", "C", "B"], named.ConvertAll(seat => seat.playerName));
        Assert.Equal(["D", "E", "B", "C"], battle.Turns.GetEnemies(lord).ConvertAll(seat => seat.playerName));
    }

    /// <summary>Only F has hurt the lord A, who does not know the others. B is the weakest and the nearest, and the penguins leave it to
    /// chance.</summary>
    [Theory]
    [InlineData(GeneralId.CouPenguin, "A发动【蛊惑】，令F获得凑企鹅标记")]
    [InlineData(GeneralId.XiangPenguin, "A发动【咕咕嘎嘎】，将伤害转移给F")]
    [InlineData(GeneralId.Beskorn, "【篮球】A 视为对 F 打出一张【篮球杀】")]
    [InlineData(GeneralId.Vellicor, "A发动【濠梁之辩】，选择F")]
    public void NeitherChanceNorWeaknessLeadsToAStranger(GeneralId general, string line)
    {
        using var battle = Battle.With(seats: 6, play: RoomPlayMode.Identity);
        battle[1].Is(general).Holds("闪♦2", "闪♥2");
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Loyalist, Role.Spy, Role.Rebel, Role.Rebel, Role.Rebel]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        // The victim comes first and the source second. The harm is reported to the rules
        // directly, so A does not have to go through a blow that could set off the skill under
        // test too early.
        RoleRules.NoteDamage(battle[1].Player, battle[6].Player);
        battle[2].Has(hp: 1);
        // The horse puts F one step farther away than B, who sits on the other side of A. Distance
        // and health both speak for B, and only the noted harm speaks for F.
        battle[6].Wears("的卢");

        // Each skill has its own way in: 蛊惑 is chosen by the player, 咕咕嘎嘎 answers damage, and the
        // other two come at the start of the turn. The damage for XiangPenguin has no source, so
        // it makes nobody else an enemy of A.
        switch (general)
        {
            case GeneralId.CouPenguin:
                battle[1].Chooses("蛊惑");
                break;
            case GeneralId.XiangPenguin:
                battle[1].Suffers(1);
                break;
            case GeneralId.Vellicor:
                battle.Run(VellicorController.Instance!.OnTurnStarted(battle[1].Player));
                break;
            default:
                BeskornController.Bind(battle.Turns.players);
                battle.Run(BeskornController.OnTurnStarted(battle[1].Player));
                break;
        }

        // The log must hold this exact line, so a change to the wording of a skill's message has
        // to be made in the row as well.
        Assert.Contains(line, battle.Hud.Log);
    }

    /// <summary>Both are worth the same: to free a friend, the lord or a partner, and to take the armour off D, who has hurt him.</summary>
    [Theory]
    [InlineData(RoomPlayMode.Identity)]
    [InlineData(RoomPlayMode.TeamBattle)]
    public void AFriendIsFreedAsOftenAsAnEnemyIsStripped(RoomPlayMode play)
    {
        using var battle = Battle.With(seats: 4, play: play);
        // B is the one who plays. His friend is the lord A in an identity match and his partner C
        // in a team match, while D is the enemy in both.
        var friend = battle[play == RoomPlayMode.Identity ? 1 : 3];
        if (play == RoomPlayMode.Identity)
        {
            RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Loyalist, Role.Rebel, Role.Rebel]);
            RoleRules.BeginIdentityMatch(battle.Turns.players);
        }
        // In the identity match this wound makes D known as an enemy to the loyalist B. Without it
        // there would be no reason to strip D rather than C, whose role is hidden.
        friend.Faces("乐不思蜀").Suffers(1, from: 4);
        battle[4].Wears("八卦阵");
        var seat = battle[2].Holds("过河拆桥").Player;

        var targets = Enumerable.Range(0, 50).Select(_ => AiStrategy.ChoosePlayAction(seat, null)!.Targets[0]);

        // One target in all fifty answers would mean that one of the two uses is rated higher, or
        // that the order of the seats breaks the tie.
        Assert.Equal(2, targets.Distinct().Count());
    }

    /// <summary>B plays with C, who is passed over when he faces one already.</summary>
    [Theory]
    [InlineData("乐不思蜀", false)]
    [InlineData("闪电", true)]
    public void LightningIsNotSentToAFriend(string faced, bool isLaid)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2, RoomPlayMode.TeamBattle);
        // Lightning that does not strike moves on to the next seat without one. From B that is his
        // partner C, unless C faces lightning already, in which case the next to get it is the
        // enemy D. With 乐不思蜀 before him C is still the next stop, so the card is kept.
        battle[3].Faces(faced);

        Assert.Equal(isLaid, AiStrategy.ChoosePlayAction(battle[2].Holds("闪电").Player, null) is not null);
    }

    /// <summary>The lord A comes before B, a loyalist, and after C.</summary>
    [Theory]
    [InlineData(1, Role.Rebel, false, true)]
    [InlineData(1, Role.Rebel, true, false)]
    [InlineData(3, Role.Rebel, false, true)]
    [InlineData(3, Role.Loyalist, false, false)]
    public void LightningIsSentToWhoeverIsNoKnownFriend(int seat, Role last, bool isLoyalistKnown, bool isLaid)
    {
        using var battle = Battle.With(seats: 3, play: RoomPlayMode.Identity);
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Loyalist, last]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        // Only what the seat can know may count. A lays the card although B is a loyalist, as long
        // as B's role is hidden, and keeps it once the role is open. For C the next seat is the
        // lord, whose role is known, so his own side decides: a rebel lays it and a loyalist does
        // not.
        battle[2].Player.roleRevealed = isLoyalistKnown;

        Assert.Equal(isLaid, AiStrategy.ChoosePlayAction(battle[seat].Holds("闪电").Player, null) is not null);
    }

    /// <summary>Otherwise one could hide the best card behind a useless one.</summary>
    [Theory]
    [InlineData("过河拆桥")]
    [InlineData("撕咬")]
    public void ChanceTakesTheCardsOfAHiddenHand(string means)
    {
        using var battle = Battle.With(seats: 2);
        HashSet<string> left = [];
        for (var i = 0; i < 50; i++)
        {
            // What is left of the last round has to go before the hand is dealt again, because
            // Holds adds to the hand. Each round then starts from the same three cards in the same
            // order.
            battle[2].Player.handCards.Clear();
            battle[2].Holds("桃", "闪", "酒");
            // The bite gets the same next card from the pile every time, so the only chance left
            // is in the card that is taken.
            if (means == "撕咬")
                battle.NextCards("杀♠7").Run(NewGeneralsController.BiteTarget(battle[1].Player, battle[2].Player));
            else
                battle[1].Holds(means).Uses(means, on: 2);
            left.Add(battle[2].Hand);
        }

        // One card of three is taken, so there are three possible rests and all must turn up. A
        // choice by worth or by position would leave one and the same rest each time. With even
        // chances fifty rounds miss one of them about five times in a billion.
        Assert.Equal(3, left.Count);
    }

    /// <summary>A has a use for whatever can be used at all.</summary>
    [Fact]
    public void EveryKindOfCardIsPlayedAndTakesEffect()
    {
        List<CardType> idle = [];
        // The loop runs over the enum itself, so a new kind of card is tested as soon as it is
        // added. If no seat finds a use for it, it lands in the idle list and the test fails with
        // its name.
        foreach (var type in Enum.GetValues<CardType>())
        {
            using var battle = Battle.With(seats: 4, GameMode.Team2v2, RoomPlayMode.TeamBattle);
            // The table offers something to every kind that can be played: wounds on A and D to
            // heal, a weapon with B to borrow, hands to rob, and spare attacks with A for a duel.
            // A fresh battle for each kind keeps the effects of one card from changing the worth
            // of the next.
            var seat = battle[1].Has(hp: 3).Holds("杀", "杀", "火杀").Player;
            battle[2].Wears("麒麟弓").Holds("桃", "闪");
            battle[3].Holds("桃", "闪");
            battle[4].Has(hp: 3).Holds("杀", "闪");
            var card = CardFactory.Create(type, CardSuit.Heart, 9);
            seat.handCards.Add(card);

            if (AiStrategy.EvaluateCardAction(seat, card) is not { } play)
            {
                idle.Add(type);
                continue;
            }
            battle.Run(seat.UseCardAndWait(card, play.Targets));
            // This ties the list behind DamageCard to what really happens: a card by which A has
            // hurt anybody must be known to it. The reverse is not asked, since a card that can
            // hurt may be dodged or answered here.
            if (battle.Turns.players.Exists(other => other.lastDamageSource == seat))
                Assert.True(Expansion16Controller.DamageCard(card), $"{type} hurts, and DamageCard does not know it");
        }
        // The pattern wants exactly these two, in the order in which the enum lists them. Both are
        // answers to somebody else's card and have no play of their own.
        Assert.True(idle is [CardType.Shan, CardType.WuXieKeJi], $"no computer seat ever plays {string.Join(", ", idle)}");
    }

    /// <summary>
    /// Plays a whole turn and reads the order of the plays from the log. 桃 is left in the hand at
    /// full health, comes after 酒 with one health missing and before it with two missing, and the
    /// attack comes last in each row that has one.
    /// </summary>
    [Theory]
    [InlineData(4, "杀 桃 酒 无中生有", "酒 无中生有 杀")]
    [InlineData(3, "杀 桃 酒 无中生有", "酒 桃 无中生有 杀")]
    [InlineData(2, "杀 酒 桃", "桃 酒 杀")]
    [InlineData(4, "杀♠7 过河拆桥", "过河拆桥 杀")]
    [InlineData(4, "杀♠7", "")]
    public void HealingComesFirstAndAttacksComeLast(int hp, string hand, string plays)
    {
        // The pile holds nothing but dodges, so whatever A draws in this turn adds no play to the
        // list.
        using var battle = Battle.With(seats: 2).NextCards("闪", "闪", "闪", "闪");
        battle[1].Has(hp, max: 4).Holds(hand.Split(' '));
        battle[2].Wears("仁王盾").Holds("无中生有", "无中生有");
        // The armour stays on only in the rows with a black attack. There 杀♠7 alone is not played,
        // while 过河拆桥 goes first, takes the armour away and lets the attack through.
        if (!hand.Contains('♠'))
            battle[2].Player.armor = null;

        battle.Run(battle.Turns.RunTurn(battle[1].Player));

        // The prefix is four characters long, so the slice starts behind the opening bracket and
        // ends before the closing one. Plays of B and cards that are not logged as used drop out.
        var used = battle.Hud.Log.Where(line => line.StartsWith("A使用【")).Select(line => line[4..line.IndexOf('】')]);
        Assert.Equal(plays, string.Join(" ", used));
    }

    /// <summary>A hurt wearer is healed when 白银狮子 makes room for another, and 暗力 draws for each black piece.</summary>
    [Theory]
    [InlineData(GeneralId.Selkavin, 4, "藤甲 八卦阵", "八卦阵")]
    [InlineData(GeneralId.Selkavin, 4, "八卦阵 藤甲", "八卦阵")]
    [InlineData(GeneralId.Selkavin, 4, "白银狮子 仁王盾", "仁王盾")]
    [InlineData(GeneralId.Selkavin, 3, "仁王盾 白银狮子", "白银狮子")]
    [InlineData(GeneralId.Belial, 4, "八卦阵 藤甲", "藤甲")]
    public void NoArmourIsPutOnOnlyToBeThrownAway(GeneralId general, int hp, string hand, string expected)
    {
        using var battle = Battle.With(seats: 2);
        // Only the first play is asked for, so the row names the piece that is put on first. At 3
        // health that is 白银狮子, because replacing it with 仁王盾 afterwards heals its wearer; at 4
        // there is nothing to heal and 仁王盾 comes at once. The two rows with 藤甲 and 八卦阵 show that
        // the order in the hand does not matter.
        var seat = battle[1].Is(general).Has(hp, max: 4).Holds(hand.Split(' ')).Player;

        Assert.Equal(expected, AiStrategy.ChoosePlayAction(seat, null)?.Card.DisplayName);
    }

    /// <summary>
    /// A null means that the seat would rather end its turn than play. The rows come in pairs that
    /// differ in one number. Cumbrelt holds back when the cards left would equal his health: 2
    /// health with 杀 闪 闪 leaves 2 and he waits, one more 闪 leaves 3 and he strikes. With 1 health 桃
    /// would bring him to 2 with 2 cards left, so even that stays in the hand. OstravelCat at 1
    /// health spares an enemy with 2 health and strikes one with 1.
    /// </summary>
    [Theory]
    [InlineData(GeneralId.Beskorn, 5, "麒麟弓 仁王盾", 4, null)]
    [InlineData(GeneralId.Beskorn, 5, "赤兔", 4, "赤兔")]
    [InlineData(GeneralId.MaoDie, 1, "赤兔", 4, null)]
    [InlineData(GeneralId.NaiNiuMao, 1, "赤兔", 4, null)]
    [InlineData(GeneralId.NaiNiuMao, 2, "赤兔", 4, "赤兔")]
    [InlineData(GeneralId.OstravelCat, 1, "杀♠7 决斗", 2, null)]
    [InlineData(GeneralId.OstravelCat, 1, "杀♠7", 1, "杀")]
    [InlineData(GeneralId.OstravelCat, 1, "杀♠7 酒", 2, "酒")]
    [InlineData(GeneralId.OstravelCat, 2, "杀♠7", 4, "杀")]
    [InlineData(GeneralId.Cumbrelt, 2, "杀♠7 闪 闪", 4, null)]
    [InlineData(GeneralId.Cumbrelt, 2, "杀♠7 闪 闪", 1, null)]
    [InlineData(GeneralId.Cumbrelt, 3, "杀♠7 闪 闪 闪", 1, "杀")]
    [InlineData(GeneralId.Cumbrelt, 3, "决斗 闪 闪 闪", 1, "决斗")]
    [InlineData(GeneralId.Cumbrelt, 3, "决斗 闪 闪 闪", 1, null, "闪")]
    [InlineData(GeneralId.Cumbrelt, 4, "决斗 闪 闪 闪 闪", 1, "决斗", "闪")]
    [InlineData(GeneralId.Cumbrelt, 1, "桃 闪 闪", 4, null)]
    [InlineData(GeneralId.Cumbrelt, 2, "杀♠7 闪 闪 闪", 4, "杀")]
    [InlineData(GeneralId.Cumbrelt, 4, "杀♠7 闪 闪 闪 闪", 4, null)]
    [InlineData(GeneralId.Cumbrelt, 3, "杀♠7 酒 闪 闪 闪", 4, "杀")]
    [InlineData(GeneralId.Selkavin, 3, "闪电", 4, null)]
    [InlineData(GeneralId.Selkavin, 3, "闪电 酒", 4, "闪电")]
    [InlineData(GeneralId.Selkavin, 4, "闪电", 4, "闪电")]
    [InlineData(GeneralId.Gavrolt, 4, "杀♠7 决斗", 4, null)]
    [InlineData(GeneralId.Gavrolt, 4, "杀♠7 决斗", 1, "决斗")]
    [InlineData(GeneralId.Gavrolt, 4, "杀♠7 酒", 4, "杀")]
    public void NobodyPlaysWhatHisOwnSkillsTurnAgainstHim(GeneralId general, int hp, string hand, int enemyHp, string? expected, params string[] enemyHand)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Is(general).Player;
        BeskornController.Bind(battle.Turns.players);
        battle[1].Has(hp).Holds(hand.Split(' '));
        // The bond and the melon are there in every row, whichever general A is, so that rows of
        // the same general differ only in the values they list.
        seat.pack.confrontation = battle[2].Has(enemyHp).Holds(enemyHand).Player;
        battle[2].Player.pack.melons.Add(battle.Take("闪"));

        // The display name carries neither suit nor number, so 杀♠7 in the hand is expected as 杀.
        Assert.Equal(expected, AiStrategy.ChoosePlayAction(seat, null)?.Card.DisplayName);
    }

    /// <summary>A has eaten a delivery of B, and is under the mark of the penguin or in the rain of his own. B hides a card or is
    /// bound to A.</summary>
    [Theory]
    [InlineData(GeneralId.Selkavin, GeneralId.MaoDie, 1, "杀♠7 南蛮入侵 乐不思蜀", null)]
    [InlineData(GeneralId.Selkavin, GeneralId.MaoDie, 1, "杀♠7 酒", "杀")]
    [InlineData(GeneralId.Selkavin, GeneralId.MaoDie, 1, "火杀 铁索连环", "铁索连环")]
    [InlineData(GeneralId.Selkavin, GeneralId.MonkeyGeigei, 4, "杀♠7", null)]
    [InlineData(GeneralId.Selkavin, GeneralId.MonkeyGeigei, 4, "杀♠7 闪", "杀")]
    [InlineData(GeneralId.Selkavin, GeneralId.TaiDi, 4, "杀♠7", null)]
    [InlineData(GeneralId.Selkavin, GeneralId.TaiDi, 4, "乐不思蜀", "乐不思蜀")]
    [InlineData(GeneralId.Selkavin, GeneralId.TaiDi, 4, "桃园结义", "桃园结义")]
    [InlineData(GeneralId.Selkavin, GeneralId.TaiDi, 1, "杀♠7", "杀")]
    [InlineData(GeneralId.Selkavin, GeneralId.MeituanMouse, 1, "杀♠7", null)]
    [InlineData(GeneralId.Selkavin, GeneralId.MeituanMouse, 1, "过河拆桥", "过河拆桥")]
    [InlineData(GeneralId.Selkavin, GeneralId.CouPenguin, 1, "杀♠7", null)]
    [InlineData(GeneralId.Selkavin, GeneralId.CokeSamurai, 4, "杀♠7 决斗", null)]
    [InlineData(GeneralId.Selkavin, GeneralId.CokeSamurai, 4, "乐不思蜀", "乐不思蜀")]
    [InlineData(GeneralId.Selkavin, GeneralId.CokeSamurai, 1, "杀♠7", "杀")]
    [InlineData(GeneralId.LiuHuaQiang, GeneralId.CokeSamurai, 4, "杀♠7", "杀")]
    [InlineData(GeneralId.Selkavin, GeneralId.OstravelCat, 4, "杀♠7 决斗", null)]
    [InlineData(GeneralId.Selkavin, GeneralId.OstravelCat, 1, "杀♠7", "杀")]
    [InlineData(GeneralId.Trevallic, GeneralId.Selkavin, 4, "杀♣2", null)]
    [InlineData(GeneralId.Trevallic, GeneralId.Selkavin, 1, "杀♣2", "杀")]
    public void NobodySpendsHisLastHealthOnAPlayThatIsAnswered(GeneralId general, GeneralId enemy, int enemyHp, string hand, string? expected)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Is(general).Has(hp: 1).Holds(hand.Split(' ')).Player;
        // The 闪 in B's hand gives cards like 过河拆桥 something to aim at, and warns the seat that a
        // blow may not land. The rows with B at 1 health show the exception: a blow that would end
        // the match is worth the danger against some enemies, but not against MeituanMouse or
        // CouPenguin.
        var other = battle[2].Is(enemy).Has(enemyHp).Holds("闪").Player;
        other.ateDeliveriesFrom.Add(seat);
        other.pack.concealed.Add(battle.Take("闪"));
        other.pack.confrontation = seat;
        // The mark and the state of LiuHuaQiang are set only in their own rows, since they belong
        // to A and would change his choice against the other enemies too.
        seat.couPenguinMarks = enemy == GeneralId.CouPenguin ? 1 : 0;
        seat.pack.shiPinActive = general == GeneralId.LiuHuaQiang;
        // Runs after the hand is dealt, because the controller gets the seat as it stands at the
        // start of its play phase.
        battle.Run(TrevallicController.OnPlayPhaseStart(seat));

        Assert.Equal(expected, AiStrategy.ChoosePlayAction(seat, null)?.Card.DisplayName);
    }

    /// <summary>Both skills may end in a blow at their user, and so may any card under the mark of the penguin.</summary>
    [Theory]
    [InlineData("杀♠7", false)]
    [InlineData("杀♠7 酒", true)]
    public void NobodyRisksHisLastHealthWithoutARescue(string hand, bool dares)
    {
        using var battle = Battle.With(seats: 3);
        var seat = battle[1].Has(hp: 1).Holds(hand.Split(' ')).Player;

        // Both skills are asked before the mark is set, so their answer rests on health and hand
        // alone. 酒 makes the difference because a dying player may drink it to save himself.
        Assert.Equal([dares, dares], ((string[])["凶悍", "天皇征讨"]).Select(skill => Expansion16Controller.AiWants(seat, skill)));
        seat.couPenguinMarks = 1;
        Assert.Equal(dares, AiStrategy.ChoosePlayAction(seat, null) is not null);
    }

    /// <summary>D, A's friend, is bound to B. C is harder to beat. Without health D is kept by 赴阉.</summary>
    [Theory]
    [InlineData("决斗", 0, "B")]
    [InlineData("决斗", 1, "C")]
    [InlineData("决斗", 2, "B")]
    [InlineData("杀♠7", 1, "C")]
    public void WhoeverWouldTakeAFriendAlongIsLeftForAnother(string card, int friendsHp, string target)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2, RoomPlayMode.TeamBattle);
        // B is the easier target on purpose: with 2 health and no dodge he would be chosen over C
        // if it were not for the bond. So each row that names C shows the bond at work.
        battle[2].Has(hp: 2);
        battle[3].Holds("闪", "闪");
        var friend = battle[4].Is(GeneralId.OstravelCat).Has(friendsHp).Player;
        friend.pack.confrontation = battle[2].Player;
        // Both flags are needed for a seat that is to stay in play without health, and both are
        // off in the other rows. The fall of B endangers D only at exactly 1 health: at 2 he
        // survives it, and at 0 he has no health left to lose.
        friend.newFive.fuyanActive = friend.newFive.sustainedDying = friendsHp == 0;
        // C sits two seats away, and the bow lets 杀♠7 reach him. Without it the attack could not
        // go to anyone but B.
        var seat = battle[1].Wears("麒麟弓").Holds(card).Player;

        Assert.Equal(target, AiStrategy.ChoosePlayAction(seat, null)?.Targets[0].playerName);
        // The choice of a target and the question whether a given target should be struck have to
        // agree, or a skill that asks the second would hit the one whom the first has spared.
        Assert.Equal(target == "B", AiStrategy.WantsToStrike(seat, seat.handCards[0], battle[2].Player));
    }

    /// <summary>
    /// 古锭刀 adds one damage against a player without cards in hand. One blow takes both points of
    /// B's health, 1 + 1 = 2, and B has nothing to dodge with, while C with 1 health holds a card
    /// that may stop it.
    /// </summary>
    [Fact]
    public void WithTheRightBladeAnEmptyHandIsWorthMoreThanAWeakEnemy()
    {
        using var battle = Battle.With(seats: 3);
        battle[2].Has(hp: 2);
        battle[3].Has(hp: 1).Holds("闪");

        Assert.Equal("B", AiStrategy.ChoosePlayAction(battle[1].Wears("古锭刀").Holds("杀").Player, null)?.Targets[0].playerName);
    }

    /// <summary>The blow would leave A without melons, or stiff.</summary>
    [Theory]
    [InlineData(GeneralId.Gavrolt, GeneralId.MaoDie)]
    [InlineData(GeneralId.Gavrolt, GeneralId.Beskorn)]
    [InlineData(GeneralId.Cumbrelt, GeneralId.MaoDie)]
    public void WhoeverComesBackIsNotBeatenYet(GeneralId general, GeneralId enemy)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Is(general).Has(hp: 3).Holds("杀♠7", "闪", "闪", "闪").Player;
        var other = battle[2].Is(enemy).Has(hp: 1).Player;
        BeskornController.Bind(battle.Turns.players);
        other.pack.melons.Add(battle.Take("闪"));
        // B has 1 health, and a blow that beats him for good would be worth its price. He comes
        // back, though, so the price alone counts: Cumbrelt, for one, would be left with 3 cards
        // at 3 health.
        Assert.Null(AiStrategy.ChoosePlayAction(seat, null));

        // Now the same blow is final. The hand and the health of A are as before, so the change of
        // mind comes from B alone.
        other.maoLives = 1;
        other.armor = null;
        Assert.Equal(CardType.Sha, AiStrategy.ChoosePlayAction(seat, null)?.Card.type);
    }

    /// <summary>A plays with D. B and C have one health each.</summary>
    [Theory]
    [InlineData("杀♠7", 9, "C")]
    [InlineData("决斗", 9, "C")]
    [InlineData("杀♠7", 1, "B C")]
    public void WhoeverComesBackIsStruckAfterHisFriend(string card, int lives, string targets)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2, RoomPlayMode.TeamBattle);
        // With nine lives left B is passed over for C, although both have 1 health and one card.
        // With a single life they are equal, and both names must turn up among the fifty answers.
        battle[2].Is(GeneralId.MaoDie).Has(hp: 1).Holds("闪").Player.maoLives = lives;
        battle[3].Has(hp: 1).Holds("闪");
        // C is two seats away, so without the range of the bow the attack could not choose between
        // the two.
        var seat = battle[1].Wears("麒麟弓").Holds(card).Player;

        var struck = Enumerable.Range(0, 50).Select(_ => AiStrategy.ChoosePlayAction(seat, null)!.Targets[0].playerName);

        Assert.Equal(targets, string.Join(' ', struck.Distinct().Order()));
    }

    /// <summary>All melons lie with B. When he has no health, 赴阉 keeps him in play.</summary>
    [Theory]
    [InlineData(3, 1, 4, null, "杀♠7", "杀 C")]
    [InlineData(3, 1, 4, null, "决斗", "决斗 C")]
    [InlineData(3, 1, 0, null, "无中生有", "无中生有 A")]
    [InlineData(3, 1, 4, "藤甲", "南蛮入侵", "南蛮入侵 A")]
    [InlineData(2, 2, 4, null, "杀♠7 酒", "杀 B")]
    [InlineData(2, 1, 2, "藤甲", "火杀", "火杀 B")]
    [InlineData(2, 1, 0, null, "杀♠7", "杀 B")]
    public void TheKeeperOfTheMelonsStrikesWhereOneIsLeftOrTheMatchIsWon(int seats, int melons, int hp, string? armor, string hand, string play)
    {
        using var battle = Battle.With(seats);
        var keeper = battle[1].Is(GeneralId.Gavrolt).Has(4).Holds(hand.Split(' ')).Player;
        battle[2].Has(hp).Player.newFive.fuyanActive = battle[2].Player.newFive.sustainedDying = hp == 0;
        if (armor is not null)
            battle[2].Wears(armor);
        // Counts the parameter down while adding, so B gets exactly the given number of melons and
        // the value is used up afterwards.
        while (melons-- > 0)
            battle[2].Player.pack.melons.Add(battle.Take("闪"));

        // With three seats the match goes on after a blow, so the single melon of B is spared and
        // C is struck. 南蛮入侵 is still played there, because 藤甲 keeps it from hurting B. With two
        // seats a blow that beats B wins at once: fire does one more damage against 藤甲, which
        // makes 1 + 1 against 2 health.
        var chosen = AiStrategy.ChoosePlayAction(keeper, null);

        // If no play is found, the text is a single space, which matches no row.
        Assert.Equal(play, $"{chosen?.Card.DisplayName} {chosen?.Targets[0].playerName}");
    }

    /// <summary>B, who is the easiest to strike down, holds the last melon. The keeper is A's friend, and sees his hand only where two
    /// play against two.</summary>
    [Theory]
    [InlineData(4, "杀♠7", "闪", false)]
    [InlineData(4, "杀♠7", "酒", true)]
    [InlineData(4, "杀♠7 酒", "闪", false)]
    [InlineData(4, "杀♠7 桃", "闪", true)]
    [InlineData(6, "杀♠7", "酒", false)]
    [InlineData(6, "杀♠7 桃", "", true)]
    public void AFriendLeavesTheKeeperHisLastMelon(int seats, string hand, string keeperHand, bool isStruck)
    {
        using var battle = Battle.With(seats, play: RoomPlayMode.TeamBattle);
        // The empty entries are dropped so that the row with an empty string deals no card instead
        // of asking for one without a name.
        battle[seats == 4 ? 4 : 5].Is(GeneralId.Gavrolt).Holds(keeperHand.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        battle[2].Has(hp: 1).Player.pack.melons.Add(battle.Take("闪"));
        var seat = battle[1].Wears("麒麟弓").Holds(hand.Split(' ')).Player;

        // Whether B may be struck depends on a rescue for the keeper. 桃 in A's hand will do, as it
        // can be given to others, but A's 酒 will not, since it saves only the one who drinks it. 酒
        // in the keeper's own hand counts with four seats, where A can see it, and not with six.
        var play = AiStrategy.EvaluateCardAction(seat, seat.handCards[0]);

        // A play is expected in every row, so false stands for a blow at somebody else and not for
        // holding back.
        Assert.Equal(isStruck, play!.Targets[0] == battle[2].Player);
    }

    /// <summary>The holder of the weapon is A's friend, and would lose it without an attack; the enemies wear armour against black ones.
    /// A sees his hand only where two play against two.</summary>
    [Theory]
    [InlineData(4, "麒麟弓", "杀♥10", true)]
    [InlineData(4, "麒麟弓", "闪 闪", false)]
    [InlineData(4, "麒麟弓", "杀♠7", false)]
    [InlineData(4, "丈八蛇矛", "闪 闪", true)]
    [InlineData(6, "麒麟弓", "杀♥10", false)]
    [InlineData(4, "麒麟弓", "杀♥10", false, CardColor.Black)]
    public void AFriendsSwordIsBorrowedOnlyToStrike(int seats, string weapon, string hand, bool isBorrowed, CardColor? unanswerable = null)
    {
        using var battle = Battle.With(seats, play: RoomPlayMode.TeamBattle);
        // The friend must have an attack that gets through, or he would give up his weapon for
        // nothing. 杀♠7 fails on the armour of the enemies, and two 闪 are of use only with 丈八蛇矛,
        // which turns two cards into one attack.
        battle[seats == 4 ? 4 : 5].Wears(weapon).Holds(hand.Split(' ', StringSplitOptions.RemoveEmptyEntries));
        battle[2].Wears("仁王盾");
        battle[3].Wears("仁王盾");
        var seat = battle[1].Holds("借刀杀人").Player;
        seat.pack.litangColor = unanswerable;

        Assert.Equal(isBorrowed, AiStrategy.EvaluateCardAction(seat, seat.handCards[0]) is not null);
    }

    /// <summary>The lord A holds the last melon. C, who is easier to strike down, is an enemy only when he is known.</summary>
    [Theory]
    [InlineData(GeneralId.Cumbrelt, 1, true)]
    [InlineData(GeneralId.Chicken, 1, true)]
    [InlineData(GeneralId.DaYun, 4, true)]
    [InlineData(GeneralId.Gavrolt, 1, false)]
    public void ARebelKnowsTheBlowThatWins(GeneralId general, int lordHp, bool isKnown)
    {
        using var battle = Battle.With(seats: 3, play: RoomPlayMode.Identity);
        var rebel = battle[2].Is(general).Player;
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Rebel, Role.Loyalist]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        battle[1].Has(lordHp).Holds("闪").Player.pack.melons.Add(battle.Take("闪"));
        // C is the bait with his 1 health, and in the rows where his role is open the rebel may
        // count him as an enemy as well. A is still the answer, since the death of the lord ends
        // the match.
        battle[3].Has(hp: 1).Player.roleRevealed = isKnown;
        // After the attack three cards are left at 3 health, which would normally hold Cumbrelt
        // back. The winning blow makes that price meaningless.
        battle[2].Has(hp: 3).Holds("杀♠7", "闪", "闪", "闪");

        Assert.Equal("A", AiStrategy.ChoosePlayAction(rebel, null)?.Targets[0].playerName);
    }

    /// <summary>韦倚棚 keeps the wine that is to save him; 僵直 looks at the hand when both cards have left it.</summary>
    [Theory]
    [InlineData(GeneralId.Gavrolt, "酒 闪 闪")]
    [InlineData(GeneralId.Cumbrelt, "闪 闪 闪 闪")]
    public void TheSpearTakesOnlyWhatCanBeSpared(GeneralId general, string hand)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Is(general).Wears("丈八蛇矛").Has(hp: 4).Holds(hand.Split(' ')).Player;

        // Both cards of the pair must be 闪. For Gavrolt that means the wine stays in his hand.
        // Cumbrelt holds 4 cards at 4 health, and the pair leaves him 2, so he has nothing to
        // fear.
        Assert.True(AiStrategy.ChoosePlayAction(seat, null) is { Card.type: CardType.Shan, SecondCard.type: CardType.Shan });
    }

    /// <summary>D is A's friend and neighbour. B, an enemy at his last health, hears every horse and is never spared, nor is C, who as
    /// a cat hands the damage on to Brisdane.</summary>
    [Theory]
    [InlineData(GeneralId.MaoDie, 1, 0, "赤兔", false)]
    [InlineData(GeneralId.OstravelCat, 1, 0, "赤兔", false)]
    [InlineData(GeneralId.OstravelCat, 3, 0, "赤兔", false)]
    [InlineData(GeneralId.OstravelCat, 1, 1, "赤兔", true)]
    [InlineData(GeneralId.ChouJu, 3, 0, "赤兔", false)]
    [InlineData(GeneralId.ChouJu, 3, 0, "绝影", true)]
    [InlineData(GeneralId.Brisdane, 3, 0, "赤兔", false)]
    public void NobodyPutsOnAHorseThatHurtsAFriend(GeneralId friend, int hp, int shield, string horse, bool putsItOn)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2, RoomPlayMode.TeamBattle);
        // OstravelCat is spared the horse at 3 health as well as at 1, so it is the harm that
        // counts and not only a death. One point of shield takes the harm away, and the horse is
        // put on.
        battle[4].Is(friend).Has(hp).Player.shieldValue = shield;
        battle[2].Is(GeneralId.NaiNiuMao).Has(hp: 1);
        if (friend == GeneralId.Brisdane)
            battle[3].Is(GeneralId.OstravelCat).Player.pack.confrontation = battle[4].Player;

        // The horse is the card to be judged, and a null play means that it stays in the hand. The
        // two rows for ChouJu differ in the horse alone: 赤兔 shortens the way to others and 绝影
        // lengthens the way to its rider.
        Assert.Equal(putsItOn, AiStrategy.ChoosePlayAction(battle[1].Holds(horse).Player, null) is not null);
    }

    /// <summary>The spy C has lost if the lord A dies before B, to whom he is chained. A hears every horse and could answer, which C does
    /// not know. At 0 health A is away as a lion.</summary>
    [Theory]
    [InlineData("南蛮入侵", 1, true, false)]
    [InlineData("南蛮入侵", 2, true, true)]
    [InlineData("南蛮入侵", 3, true, false, GeneralId.Wimbrace)]
    [InlineData("南蛮入侵", 1, false, true)]
    [InlineData("赤兔", 4, true, false)]
    [InlineData("赤兔", 4, false, true)]
    [InlineData("火杀", 4, true, false)]
    [InlineData("火杀", 4, false, true)]
    [InlineData("无中生有", 0, true, true)]
    public void ASpyNeedsTheLordUntilOnlyTheseTwoAreLeft(string card, int hp, bool isRebelAlive, bool isPlayed, GeneralId? general = null)
    {
        using var battle = Battle.With(seats: 3, play: RoomPlayMode.Identity);
        battle[1].Is(GeneralId.OstravelCat).Holds("杀");
        // The chain carries fire from the rebel to the lord, so 火杀 at either of them would hurt
        // both. This is why it is held back even with the lord at 4 health.
        battle[1].Player.IsChained = battle[2].Player.IsChained = true;
        var spy = battle[3].Is(general ?? Battle.Plain).Holds(card).Player;
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Rebel, Role.Spy]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        // The health is set after the match has begun, so the row's number holds whatever the
        // start does to the lord. 南蛮入侵 takes one: at 2 health the lord outlives it and the card is
        // played, at 1 he might not and it is kept.
        battle[1].Has(hp);
        if (hp == 0)
            battle[1].Player.EnterLionForm();
        // With the rebel gone only the lord and the spy are left, and the spy wins by beating him.
        // The same cards that were held back are now played.
        if (!isRebelAlive)
            battle[2].Player.MarkDead();

        Assert.Equal(isPlayed, AiStrategy.ChoosePlayAction(spy, null) is not null);
    }

    /// <summary>贲味足 strikes twice as hard once he has lost weight, and the mother of 牛来 would hunt A.</summary>
    [Theory]
    [InlineData(GeneralId.Selkavin, GeneralId.Selkavin, 1)]
    [InlineData(GeneralId.Sorrendt, GeneralId.Selkavin, 2)]
    [InlineData(GeneralId.Selkavin, GeneralId.NiuLai, 4)]
    public void AWeakFriendIsSparedUnlessHeCanAnswer(GeneralId general, GeneralId friend, int friendsHp)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2, RoomPlayMode.TeamBattle);
        var seat = battle[1].Is(general).Holds("南蛮入侵").Player;
        seat.pack.awakened = true;
        battle[4].Is(friend).Has(friendsHp);

        // Asked twice at the same table, with one 杀 in D's hand as the only difference. The
        // numbers are chosen so that an unanswered card would be too much: 1 damage against 1
        // health, and 2 against 2 for Sorrendt.
        Assert.Null(AiStrategy.ChoosePlayAction(seat, null));
        battle[4].Holds("杀");
        Assert.Equal(CardType.NanManRuQin, AiStrategy.ChoosePlayAction(seat, null)?.Card.type);
    }

    /// <summary>B, a loyalist, gives his lord A a card, suffers for him and heals him. A does not know him yet: 咆哮 spares neither
    /// of them.</summary>
    [Theory]
    [InlineData(GeneralId.OneOneSeven, 4, 4, "杀", "")]
    [InlineData(GeneralId.ToyokawaSakiko, 4, 2, "", "")]
    [InlineData(GeneralId.BearPair, 4, 3, "", "")]
    [InlineData(GeneralId.Brisdane, 4, 3, "", "")]
    public void AHiddenLoyalistKnowsHisLordAndIsNotKnown(GeneralId general, int lordHp, int loyalistHp, string lordHand, string loyalistHand)
    {
        using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity);
        // The skill belongs to A in two of the rows, to B in that of BearPair, and to both in that
        // of Brisdane.
        if (general != GeneralId.BearPair)
            battle[1].Is(general);
        if (general is GeneralId.BearPair or GeneralId.Brisdane)
            battle[2].Is(general);
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Loyalist, Role.Rebel, Role.Rebel, Role.Spy]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);

        switch (general)
        {
            case GeneralId.OneOneSeven:
                battle[2].Holds("杀");
                battle[1].Chooses("求玩");
                break;
            case GeneralId.ToyokawaSakiko:
                battle.Run(ZodazevController.OnGameStart());
                // The answer has to be waiting before the damage comes, since the question is
                // asked while Suffers runs. A names B, so A keeps his 4 health and B is the one
                // who ends at 2.
                battle[1].Has(hp: 4).Answers("B").Suffers(1, from: 3);
                break;
            case GeneralId.BearPair:
                // The lord strikes his own hidden loyalist, who falls to 3 health and still heals
                // him from 1 to 4.
                battle[1].Has(hp: 1).Holds("杀").Uses("杀", on: 2);
                break;
            default:
                // Both have the same skill and the same two cards, and strike each other in turn,
                // B first. Both hands must be empty at the end.
                battle[2].Holds("杀", "桃").Uses("杀", on: 1);
                battle[1].Holds("杀", "桃").Uses("杀", on: 2);
                break;
        }

        Assert.Equal([lordHp, loyalistHp], battle.Hp(1, 2));
        Assert.Equal((lordHand, loyalistHand), (battle[1].Hand, battle[2].Hand));
    }

    /// <summary>The lord A knows nobody but B, who has hurt him, and the rebel C only the lord, or the others as his helpers. The enemy
    /// is the strongest and sits next to the pile.</summary>
    [Theory]
    [InlineData(1, 2)]
    [InlineData(3, 1)]
    [InlineData(3, 1, true)]
    public void WhoeverMustGiveAndHasNoFriendGivesToWhomItFightsLeast(int giver, int enemy, bool allHelpTheLord = false)
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.Identity);
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Rebel, Role.Rebel, Role.Loyalist]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        if (giver == 1)
            battle[1].Suffers(1, from: 2);
        // Every seat is noted as a helper of the lord, so the rebel C sees an opponent in each of
        // the others and has to tell the lord from those who merely help him.
        if (allHelpTheLord)
            battle.Turns.players.ForEach(other => RoleRules.NoteSupport(other, battle[1].Player));
        // With 9 health the enemy would win any comparison by strength, so only hostility can keep
        // him from being chosen.
        battle[enemy].Has(hp: 9, max: 9);
        var seat = battle[giver].Holds("杀", "杀").Player;
        seat.pack.duzuPile.Add(battle.Take("闪"));

        Player? heir = null;
        // Two separate ways to choose a receiver are tested on the same table: the general picker,
        // told to be friendly and not allowed to decline, and the one for the pile of 毒竹.
        battle.Run(Expansion16Controller.PickPlayer(
            seat, Expansion16Controller.Living.FindAll(other => other != seat), "", other => heir = other, friendly: true, mandatory: true));
        var crier = Expansion16Controller.DuzuCryRecipient(seat, afterAnger: false);

        // Neither may name the enemy. Whom they name instead is left open.
        Assert.DoesNotContain(battle[enemy].Player, new[] { heir, crier });
    }

    /// <summary>Selkavin draws for a lost horse, and an empty hand protects 顾空庭 from the attack that A holds.</summary>
    [Theory]
    [InlineData(GeneralId.Selkavin, "过河拆桥", null)]
    [InlineData(GeneralId.Selkavin, "顺手牵羊", null)]
    [InlineData(GeneralId.Pardoven, "过河拆桥 杀", "杀")]
    [InlineData(GeneralId.Pardoven, "过河拆桥", "过河拆桥")]
    public void NobodyIsRobbedOfWhatHeGainsByLosing(GeneralId general, string hand, string? expected)
    {
        using var battle = Battle.With(seats: 2);
        battle[2].Is(general);
        // Selkavin has the horse as his only card, so robbing him can only mean a gain for him.
        // Pardoven has a single card in hand, and taking it would shut out the 杀 that A could play
        // instead; without that 杀 there is nothing to lose and he is robbed.
        if (general == GeneralId.Selkavin)
            battle[2].Wears("赤兔").Player.handCards.Clear();
        else
            battle[2].Holds("闪");

        Assert.Equal(expected, AiStrategy.ChoosePlayAction(battle[1].Holds(hand.Split(' ')).Player, null)?.Card.DisplayName);
    }

    /// <summary>B wears armour. 咆哮 knows no limit anyway.</summary>
    [Theory]
    [InlineData(GeneralId.Brisdane, "青釭剑", "诸葛连弩", "杀")]
    [InlineData(GeneralId.Brisdane, "诸葛连弩", "青釭剑", "青釭剑")]
    [InlineData(GeneralId.Tarnovel, "青釭剑", "诸葛连弩", "诸葛连弩")]
    [InlineData(GeneralId.Tarnovel, "诸葛连弩", "青釭剑", "杀")]
    public void TheCrossbowIsForWhoeverNeedsIt(GeneralId general, string worn, string held, string expected)
    {
        using var battle = Battle.With(seats: 2);
        battle[2].Wears("八卦阵").Holds("闪");

        // Three attacks in hand make the crossbow worth three blows a turn instead of one, unless
        // the skill lifts the limit already. Then 青釭剑, which ignores the armour of B, is the
        // better weapon. Where 杀 is expected, the weapon already worn is the right one and is
        // kept.
        var play = AiStrategy.ChoosePlayAction(battle[1].Is(general).Wears(worn).Holds(held, "杀♠7", "杀♠8", "杀♠9").Player, null);

        Assert.Equal(expected, play?.Card.DisplayName);
    }

    /// <summary>
    /// The hand limit is the current health, so 6 cards at 3 health mean 3 discards. 借刀杀人 goes
    /// first, as B has no weapon to lend, then both attacks; 闪, 桃 and 乐不思蜀 are kept.
    /// </summary>
    [Fact]
    public void DiscardsAreChosenBesideTheWholeHand()
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Has(hp: 3, max: 4).Holds("杀♠7", "杀♣2", "闪", "桃", "乐不思蜀", "借刀杀人").Player;

        Assert.Equal(["借刀杀人", "杀", "杀"], AiStrategy.ChooseDiscards(seat).ConvertAll(card => card.DisplayName));
    }

    /// <summary>
    /// With 1 health one of the two cards has to go. If the end of the turn is going to cost
    /// health, 酒 is the rescue and 闪 is thrown away. A melon with B spares Gavrolt that loss, and
    /// then the dodge is worth more for the turns of the others.
    /// </summary>
    [Theory]
    [InlineData(GeneralId.Gavrolt, 0, "闪")]
    [InlineData(GeneralId.Gavrolt, 1, "酒")]
    [InlineData(GeneralId.Emperor, 0, "闪")]
    public void WineIsKeptForWhatTheEndOfTheTurnWillTake(GeneralId general, int melons, string discarded)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Is(general).Has(hp: 1).Holds("酒", "闪").Player;
        if (melons > 0)
            battle[2].Player.pack.melons.Add(battle.Take("闪"));

        Assert.Equal(discarded, Assert.Single(AiStrategy.ChooseDiscards(seat)).DisplayName);
    }

    /// <summary>
    /// Fire that hits a chained player runs on to everyone else in chains. It may be used on B as
    /// long as A is free, but with both chained A would burn too and keeps the card.
    /// </summary>
    [Theory]
    [InlineData("杀♥10", "B", "B")]
    [InlineData("火杀♥4", "B", "B")]
    [InlineData("火杀♥4", "AB", null)]
    public void FireIsNotLitWhereItBurnsTheSeatItself(string card, string chained, string? target)
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Holds(card).Player;
        // The row lists the chained seats by their letters, so each seat is chained exactly when
        // its name occurs in the text.
        foreach (var other in battle.Turns.players)
            other.IsChained = chained.Contains(other.playerName);

        Assert.Equal(target, AiStrategy.ChoosePlayAction(seat, null)?.Targets[0].playerName);
    }

    /// <summary>A reaches B and D.</summary>
    [Theory]
    [InlineData("B", "B D")]
    [InlineData("BC", "B")]
    public void FireFollowsTheChain(string chained, string targets)
    {
        using var battle = Battle.With(seats: 4);
        var seat = battle[1].Holds("火杀").Player;
        // With B chained alone the fire has nobody to run on to, so B and D are equal and both
        // turn up. With C chained as well a blow at B hurts two, C being out of reach otherwise,
        // and D is never chosen.
        foreach (var other in battle.Turns.players)
            other.IsChained = chained.Contains(other.playerName);

        var burnt = Enumerable.Range(0, 50).Select(_ => AiStrategy.ChoosePlayAction(seat, null)!.Targets[0].playerName);

        Assert.Equal(targets, string.Join(' ', burnt.Distinct().Order()));
    }

    /// <summary>D, the weakest, will be struck.</summary>
    [Theory]
    [InlineData("火杀")]
    [InlineData("雷杀")]
    public void WhoeverWillBeStruckIsChainedFirst(string attack)
    {
        using var battle = Battle.With(seats: 4);
        var seat = battle[1].Holds("铁索连环", attack).Player;
        battle[4].Has(hp: 1);

        var plays = Enumerable.Range(0, 50).Select(_ => AiStrategy.ChoosePlayAction(seat, null)!);

        // The chain has to be laid before the attack, or the damage could not spread. D must be
        // its first target, since he is the one at whom the attack will then be aimed.
        Assert.All(plays, play => Assert.Equal(("铁索连环", "D"), (play.Card.DisplayName, play.Targets[0].playerName)));
    }

    /// <summary>
    /// A chain is of use only between two enemies. With two seats there is one enemy, and the card
    /// is exchanged for another. With three it binds both, and if one is in chains already, binding
    /// the second completes the pair.
    /// </summary>
    [Theory]
    [InlineData(2, false, true)]
    [InlineData(3, false, false)]
    [InlineData(3, true, false)]
    public void NobodyIsChainedAlone(int seats, bool isOneChained, bool isRecast)
    {
        using var battle = Battle.With(seats);
        battle[2].Player.IsChained = isOneChained;
        var seat = battle[1].Holds("铁索连环", "火杀").Player;

        Assert.Equal(isRecast, AiStrategy.EvaluateCardAction(seat, seat.handCards[0])!.IsRecast);
    }

    /// <summary>
    /// Neither trick has a use here: B faces 乐不思蜀 already, and he has no weapon to lend. So these
    /// two become the attack, and 闪, which is still needed for defence, stays in the hand.
    /// </summary>
    [Fact]
    public void TheSpearMakesAnAttackOfTheCheapestPair()
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[1].Wears("丈八蛇矛").Holds("闪", "乐不思蜀", "借刀杀人").Player;
        battle[2].Has(hp: 1).Player.judgeCards.Add(battle.Take("乐不思蜀"));

        var play = AiStrategy.ChoosePlayAction(seat, null);

        // Checked first, so that the cards of the pair are read only from a play that really comes
        // from the spear.
        Assert.True(play is { IsZhangBaSha: true });
        Assert.Equal(["乐不思蜀", "借刀杀人"], new[] { play!.Card, play.SecondCard! }.Select(card => card.DisplayName));
    }

    /// <summary>Nothing hurts B, who is the first enemy and the weakest. A skill comes in A's turn or in B's, the blade after a
    /// dodge.</summary>
    [Theory]
    [InlineData("憾地掌", GeneralId.MonkeyGeigei, 1, "", 2)]
    [InlineData("火车头", GeneralId.Korrimund, 1, "杀", 2)]
    [InlineData("篮球", GeneralId.Beskorn, 1, "", 2)]
    [InlineData("追击", GeneralId.Rider, 1, "", 1)]
    [InlineData("穿杨", GeneralId.Olvercast, 2, "杀", 0)]
    [InlineData("菲比啾比", GeneralId.FeiBiJiuBi, 2, "杀", 0)]
    [InlineData("青龙偃月刀", GeneralId.Chicken, null, "杀", 0)]
    public void NoSkillStrikesWhereNothingCanBeHurt(string skill, GeneralId general, int? turnOf, string left, int damage)
    {
        using var battle = Battle.With(seats: 4);
        var (seat, butterfly) = (battle[1].Is(general).Holds("杀♣2").Player, battle[2].Has(hp: 1).Player);
        // Neither A nor B draws in his turn, so the hand compared at the end holds only what was
        // dealt here and not spent.
        butterfly.IsPermanentHp = seat.SkipDrawPhase = butterfly.SkipDrawPhase = true;
        seat.korrimFormsMask = 0b0110;
        seat.riderOwner = general == GeneralId.Rider ? battle[3].Player : null;
        battle[3].Player.deliveryEatersThisRound.Add(butterfly);
        BeskornController.Bind(battle.Turns.players);

        if (turnOf is { } turn)
        {
            battle[turn].TakesTurn();
        }
        else
        {
            // B dodges the 火杀, and the blade then offers A another attack. He must decline, so the
            // 杀♣2 dealt at the beginning is still there.
            battle[2].Holds("闪");
            battle[1].Wears(skill).Holds("火杀").Uses("火杀", on: 2);
        }

        // C and D have 4 health each at the start, so 8 less what they have left is the damage
        // that went to them. B is left out of the sum, as nothing hurts him. Where a skill need
        // not strike, the sum is 0 and the attack stays in the hand; where it does, the blow lands
        // on C or D.
        Assert.Equal((left, damage), (battle[1].Hand, 8 - battle.Hp(3, 4).Sum()));
    }

    /// <summary>
    /// With B as the only enemy no attack has any use, so the turn ends without a play. 火攻 gets a
    /// second card because it needs one to give up, and the 闪 gives B a hand that it can ask him to
    /// show.
    /// </summary>
    [Theory]
    [InlineData("杀")]
    [InlineData("决斗")]
    [InlineData("火攻", "桃")]
    [InlineData("南蛮入侵")]
    public void NobodyAttacksTheButterfly(params string[] hand)
    {
        using var battle = Battle.With(seats: 2);
        battle[2].Holds("闪").Player.IsPermanentHp = true;

        Assert.Null(AiStrategy.ChoosePlayAction(battle[1].Holds(hand).Player, null));
    }

    /// <summary>A plays with D. 赴阉 keeps B in play, who is out of D's reach and would only gain by more damage while C still fights.</summary>
    [Theory]
    [InlineData("杀")]
    [InlineData("决斗")]
    [InlineData("南蛮入侵")]
    public void WhoeverLivesWithoutHealthIsStruckLast(string card)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2, RoomPlayMode.TeamBattle);
        var seat = battle[1].Wears("麒麟弓").Holds(card).Player;
        var (cat, other) = (battle[2].Is(GeneralId.NaiNiuMao).Has(hp: 0).Wears("的卢").Player, battle[3].Player);
        // Three flags at once: two keep B in play without health, the third makes C immune for the
        // first question. Neither of them can then be beaten, and the card is held back.
        cat.newFive.fuyanActive = cat.newFive.sustainedDying = other.IsPermanentHp = true;
        Assert.Null(AiStrategy.ChoosePlayAction(seat, null));

        // The protection has to be lifted before the damage, or C would survive it. His 4 health
        // are gone afterwards, B is the last enemy, and the blow at him is worth making.
        other.IsPermanentHp = false;
        battle[3].Suffers(4);
        Assert.NotNull(AiStrategy.ChoosePlayAction(seat, null));
    }

    /// <summary>A pause with nothing after it would tell what D holds, or whom D spares.</summary>
    [Theory]
    [InlineData("无懈可击")]
    [InlineData("穿杨")]
    [InlineData("菲比啾比")]
    [InlineData("朱雀羽扇")]
    public void WhoeverRefusesDoesNotStopToThink(string offered)
    {
        using var battle = Battle.With(seats: 4, GameMode.Team2v2);
        var (friend, seat) = (battle[1].Player, battle[4]);
        var start = Clock.Time;

        // Each case leads D to an offer that he turns down: to cancel his partner's chain, to
        // strike in his partner's turn by one of two skills, or to set his own attack on fire
        // while the partner is in the chain that would carry it.
        switch (offered)
        {
            case "无懈可击":
                seat.Holds(offered);
                battle[1].Holds("铁索连环").Uses("铁索连环", on: 2);
                break;
            case "穿杨":
                seat.Is(GeneralId.Olvercast).Holds("杀");
                battle.Run(FiveTigerRules.TurnEnded(friend));
                break;
            case "菲比啾比":
                seat.Is(GeneralId.FeiBiJiuBi).Holds("杀♠7");
                battle.Run(NewGeneralsController.OnTurnStart(friend));
                break;
            default:
                friend.IsChained = battle[2].Player.IsChained = true;
                seat.Wears(offered).Holds("杀").Uses("杀", on: 2);
                break;
        }

        // A pause for thought takes at least 1.2 seconds, so even one of them would go past this
        // limit, while short waits of the game itself still fit in.
        Assert.InRange(Clock.Time - start, 0, 1);
    }

    /// <summary>
    /// The pause is run once to its end and once broken off. While it lasts the tracker must know
    /// that somebody is being waited for, and it must forget this even if the coroutine never gets
    /// to its last step.
    /// </summary>
    [Fact]
    public void ThinkingTakesItsTimeAndLeavesNothingBehind()
    {
        using var battle = Battle.With(seats: 2);
        var seat = battle[2].Player;
        var start = Clock.Time;
        battle.Run(NewGeneralsController.WaitForAiDecision(seat));
        Assert.InRange(Clock.Time - start, 1.2, 1.6);

        var thinking = battle.Turns.Run(NewGeneralsController.WaitForAiDecision(seat));
        // Half a second is less than the shortest pause of 1.2, so B is still thinking when the
        // tracker is asked and when the coroutine is stopped.
        Loop.Tick(0.5);
        Assert.True(ResponsePauseTracker.IsWaitingForOtherThan(battle[1].Player));
        thinking.Stop();
        // Asked with null, the tracker leaves nobody out, so false means that no wait of any seat
        // is left over. A remainder would make later turns look as if a player were still
        // deciding.
        Assert.False(ResponsePauseTracker.IsWaitingForOtherThan(null));
    }
}
