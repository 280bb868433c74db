/*
 * Checks when a battle ends, who has won it, and whom players take for friend or enemy in an
 * identity match. A test arranges its own Battle, then either lets damage or a card run its
 * course, or asks RoleRules or Turns directly. Seats count from 1 in battle[n] but from 0 in
 * Turns.players, so battle[2] is players[1]. Where deeds decide who is friendly, AssignRoles comes
 * first, then BeginIdentityMatch, then the deeds.
 */
namespace Pelwick.Tests;

public sealed class VictoryTests
{
    [Fact]
    public void ADuelEndsThoughTheWinnersMotherLives()
    {
        using var battle = Battle.With(seats: 3);
        var (child, mother) = DamageTests.Family(battle);
        foreach (var seat in battle.Turns.players)
            seat.teamId = TeamId.None;
        // Guards the setup: with the teams cleared, only the family tie can still make these two
        // allies.
        Assert.True(TeamRules.AreAllies(child, mother));

        battle[3].Suffers(4, from: 1);

        Assert.False(battle.Turns.IsGameRunning);
    }

    /// <summary>A new partner or another 势拼 is of use only while an enemy lives, or comes back.</summary>
    [Theory]
    [InlineData(GeneralId.OstravelCat, 2, false)]
    [InlineData(GeneralId.OstravelCat, 3, true)]
    [InlineData(GeneralId.LiuHuaQiang, 2, false)]
    [InlineData(GeneralId.LiuHuaQiang, 3, true)]
    public void TheWinnerIsAskedNothingForLater(GeneralId general, int seats, bool isAsked)
    {
        using var battle = Battle.With(seats);
        var winner = battle[1].Is(general).Declines().Player;
        (winner.pack.confrontation, winner.pack.shiPinUsed) = (battle[2].Player, true);

        battle[2].Suffers(4, from: 1);

        // One expected value covers both halves, since a question is due exactly when the game
        // goes on. With 2 seats no enemy is left after seat 2 dies; with 3 seats, seat 3 still
        // lives.
        Assert.Equal((isAsked, isAsked), (battle.Hud.Questions.Exists(question => question.StartsWith('【')), battle.Turns.IsGameRunning));
        // The dead partner takes nobody along.
        Assert.True(winner.IsAlive);
    }

    /// <summary>Capital letters live, the others are dead: Lord, lOyalist, Rebel, Spy; M is a rider that the spy has summoned.</summary>
    [Theory]
    [InlineData("LOrs", RoleWinCamp.LordCamp)]
    [InlineData("LorS", null)]
    [InlineData("lORs", RoleWinCamp.RebelCamp)]
    [InlineData("lOrS", RoleWinCamp.RebelCamp)]
    [InlineData("lorS", RoleWinCamp.Spy)]
    [InlineData("lorSM", RoleWinCamp.Spy)]
    [InlineData("lors", RoleWinCamp.RebelCamp)]
    public void CampsWinByWhoIsLeft(string table, RoleWinCamp? expected)
    {
        using var battle = Battle.With(seats: table.Length);
        var players = battle.Turns.players;
        for (var i = 0; i < table.Length; i++)
        {
            players[i].role = char.ToUpper(table[i]) switch
            {
                'L' => Role.Lord,
                'O' => Role.Loyalist,
                'R' => Role.Rebel,
                'S' => Role.Spy,
                _ => Role.None,
            };
            // A letter outside the four roles is a rider owned by the player just before it, so it
            // cannot stand first. In "lorSM", players[4] belongs to the spy, players[3].
            if (players[i].role == Role.None)
                players[i].riderOwner = players[i - 1];
            if (char.IsLower(table[i]))
                players[i].MarkDead();
        }

        // A null expectation means undecided: the method must return false and give None as the
        // camp. A dead lord alone does not name the winner: "lorS" goes to the spy, but "lOrS" to
        // the rebels, because a loyalist is left beside him.
        Assert.Equal(expected is not null, RoleRules.TryResolveIdentityVictory(players, out var camp));
        Assert.Equal(expected ?? RoleWinCamp.None, camp);
    }

    /// <summary>Landlord and two farmers: + lives, 0 is dying, - is dead, ~ has left the table as a lion and may return.</summary>
    [Theory]
    [InlineData("+--", TeamId.ShuA)]
    [InlineData("+-+", null)]
    [InlineData("+-0", null)]
    [InlineData("+-~", null)]
    [InlineData("-++", TeamId.ShuB)]
    [InlineData("---", TeamId.ShuB)]
    [InlineData("0--", null)]
    [InlineData("~--", null)]
    public void ALandlordMatchIsDecidedByTheDead(string table, TeamId? expected)
    {
        using var battle = Battle.With(seats: 3, GameMode.Landlord);
        var players = battle.Turns.players;
        LandlordRules.AssignRoles(players);
        for (var i = 0; i < table.Length; i++)
        {
            // A plus needs no branch, as players start alive. Hit points of 0 without MarkDead
            // mean dying, not dead, which is why "0--" is still open while "---" goes to the
            // farmers.
            if (table[i] == '0')
                players[i].currentHP = 0;
            else if (table[i] == '-')
                players[i].MarkDead();
            else if (table[i] == '~')
                players[i].EnterLionForm();
        }

        Assert.Equal(expected is not null, battle.Turns.TryGetWinningTeam(out var winner));
        Assert.Equal(expected ?? TeamId.None, winner);
        if (table.Contains('~'))
            Assert.False(RoleRules.TryResolveIdentityVictory(players, out _));
    }

    [Fact]
    public void TheLordsDeathEndsTheMatchBeforeTheFireGoesOn()
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.Identity);
        foreach (var (seat, role) in new[] { (1, Role.Lord), (2, Role.Rebel), (3, Role.Rebel), (4, Role.Loyalist) })
            battle[seat].Has(hp: 1).Player.role = role;
        // Chained players pass fire damage on, so if the match did not end first, seat 2 would
        // drop from 1 to 0 after the lord.
        battle[1].Player.IsChained = battle[2].Player.IsChained = true;

        battle.Run(ResponseSystem.Instance!.DealDamageAndWait(battle[1].Player, 1, battle[3].Player, DamageNature.Fire));

        Assert.False(battle.Turns.IsGameRunning);
        Assert.Equal([0, 1], battle.Hp(1, 2));
    }

    [Theory]
    [InlineData(2, 0, "A因农民队友阵亡回复一点体力")]
    [InlineData(3, 2, "A因农民队友阵亡摸两张牌")]
    public void TheLastFarmerIsConsoled(int hp, int cards, string expected)
    {
        using var battle = Battle.With(seats: 3, GameMode.Landlord);
        foreach (var seat in battle.Turns.players)
            seat.role = seat.seatIndex == 3 ? Role.Landlord : Role.Farmer;
        // Both rows end at 3 hit points by different ways: from 2 the farmer heals one and draws
        // nothing, from 3 he draws two and heals nothing. With a maximum of 4 he is wounded in
        // both.
        battle[1].Has(hp, max: 4);

        battle[2].Suffers(4, from: 3);

        Assert.Contains(expected, battle.Hud.Log);
        Assert.Equal((3, cards), (battle[1].Player.currentHP, battle[1].Player.handCards.Count));
        Assert.True(battle.Turns.IsGameRunning);
    }

    [Fact]
    public void WhoeverHarmsTheLordStaysHisEnemy()
    {
        using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity);
        var players = battle.Turns.players;
        RoleRules.AssignRoles(players, [Role.Lord, Role.Loyalist, Role.Rebel, Role.Rebel, Role.Spy]);
        RoleRules.BeginIdentityMatch(players);
        var (lord, loyalist, rebel) = (players[0], players[1], players[2]);
        // Before anyone has acted, the lord counts even his loyalist as hostile, so the friendship
        // asserted below must come from the deeds.
        Assert.True(RoleRules.IsHostile(lord, loyalist, rebelAlive: true));

        // NoteDamage takes the victim first, the other two take whoever acts first. The support
        // follows the damage to show that it does not wipe it out, and the loyalist then turns on
        // someone already known as the lord's enemy.
        RoleRules.NoteDamage(lord, rebel);
        RoleRules.NoteSupport(rebel, lord);
        RoleRules.NoteHostileAction(loyalist, rebel);

        Assert.True(RoleRules.IsFriendly(lord, loyalist));
        Assert.True(RoleRules.IsHostile(lord, rebel, rebelAlive: true));
        Assert.True(RoleRules.IsFriendly(players[3], rebel));
        Assert.True(RoleRules.IsHostile(players[3], loyalist, rebelAlive: true));
        RoleRules.EndIdentityMatch();
    }

    /// <summary>B hurts the lord A, and D, a rebel, takes whoever has attacked the lord for a friend. As a cat, A is bound to C.</summary>
    [Theory]
    [InlineData("杀", true)]
    [InlineData("铁索连环", true)]
    [InlineData("撕咬", true)]
    [InlineData("南蛮入侵", false)]
    [InlineData("蛊惑", false)]
    [InlineData("乱战", false)]
    [InlineData("对峙", false)]
    [InlineData("决斗", false)]
    [InlineData("脊背龙", false)]
    [InlineData("Ostravel憾地掌", false)]
    public void OnlyWhoeverAimsAtTheLordShowsHimself(string means, bool isShown)
    {
        using var battle = Battle.With(seats: 5, play: RoomPlayMode.Identity).NextCards("闪♦5");
        var (lord, loyalist) = (battle[1], battle[2]);
        if (means == "对峙")
            lord.Is(GeneralId.OstravelCat).Player.pack.confrontation = battle[3].Player;
        loyalist.Is(means switch
        {
            "撕咬" => GeneralId.DaGouJiao,
            "脊背龙" => GeneralId.MaoDie,
            "Ostravel憾地掌" => GeneralId.MonkeyGeigei,
            _ => Battle.Plain,
        }).Holds("杀");
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Loyalist, Role.Rebel, Role.Rebel, Role.Spy]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);

        switch (means)
        {
            case "杀":
                loyalist.Uses("杀", on: 1);
                break;
            case "铁索连环":
                // B aims at seat 3 only; the chain carries the fire to the lord.
                lord.Player.IsChained = battle[3].Player.IsChained = true;
                loyalist.Holds("火杀").Uses("火杀", on: 3);
                break;
            case "撕咬":
                battle.Run(NewGeneralsController.OnTurnStart(loyalist.Answers(true, "A").Player));
                break;
            case "南蛮入侵":
                loyalist.Holds("南蛮入侵").Uses("南蛮入侵");
                break;
            case "蛊惑":
                // The lord stands in the target list, yet targetsRandomized marks the choice as
                // not B's own, so the hit tells nothing.
                battle.Run(Expansion16Controller.ResolveUse(loyalist.Player, battle.Take("杀"), [lord.Player], targetsRandomized: true));
                break;
            case "乱战":
                battle.Run(Expansion16Controller.RandomBattle(loyalist.Player));
                break;
            case "对峙":
                loyalist.Uses("杀", on: 3);
                break;
            case "决斗":
                lord.Holds("决斗").Uses("决斗", on: 2);
                break;
            default:
                // Serves 脊背龙 and Ostravel憾地掌: the lord plays a card on B, whose skill then strikes
                // back, so the lord began it.
                loyalist.Answers(true, "杀").Player.maoHaqi = 2;
                lord.Holds("过河拆桥").Uses("过河拆桥", on: 2);
                break;
        }

        Assert.Equal([4], battle.Hp(1));
        Assert.Equal(isShown, RoleRules.IsFriendly(battle[4].Player, loyalist.Player));
    }

    /// <summary>What B uses, the attack under 蛊惑, tells nothing of him, but a peach does. C is the spy, who needs the lord.</summary>
    [Theory]
    [InlineData("南蛮入侵", false, 3)]
    [InlineData("南蛮入侵", false, 2)]
    [InlineData("杀", true, 3)]
    [InlineData("杀", true, 2)]
    public void WhoeverSavesTheLordMeanwhileShowsHisSide(string card, bool isConfused, int rescuer)
    {
        using var battle = Battle.With(seats: 4, play: RoomPlayMode.Identity);
        RoleRules.AssignRoles(battle.Turns.players, [Role.Lord, Role.Loyalist, Role.Spy, Role.Rebel]);
        RoleRules.BeginIdentityMatch(battle.Turns.players);
        // One hit takes the lord to 0, so he survives only through the rescuer's peach, which puts
        // him back at 1.
        battle[1].Has(hp: 1);
        battle[rescuer].Holds("桃");

        battle.Run(Expansion16Controller.ResolveUse(battle[2].Player, battle.Take(card), [battle[1].Player], targetsRandomized: isConfused));

        Assert.Equal([1], battle.Hp(1));
        Assert.True(RoleRules.IsFriendly(battle[1].Player, battle[rescuer].Player));
    }

    /// <summary>B is the mother whom C has called, or one who has taken her child's seat.</summary>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void TheSpySparesTheLordUntilNobodyElseIsLeft(bool isGuest, bool isHostile)
    {
        using var battle = Battle.With(seats: 3, play: RoomPlayMode.Identity);
        var players = battle.Turns.players;
        RoleRules.AssignRoles(players, [Role.Lord, Role.Rebel, Role.Spy]);
        RoleRules.BeginIdentityMatch(players);
        var mother = battle[2].Is(GeneralId.Mama).Player;
        // Seat 2 has the role of rebel in both rows, only the owner differs. Called by the spy,
        // she does not count as somebody else left, so he turns on the lord.
        if (isGuest)
            mother.mamaOwner = players[2];

        Assert.Equal(isHostile, RoleRules.IsHostile(players[2], players[0]));
    }
}
