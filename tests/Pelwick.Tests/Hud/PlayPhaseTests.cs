/*
 * Checks what the panel of a human player offers and says during the play phase: proposed targets,
 * prompts, lit seats and shaded cards, and when clicks, skills and confirmed cards may end or hold
 * up the phase. Each case gets a fresh battle whose phase has already begun with an empty hand;
 * the test then deals cards and equipment, calls the panel's click methods and reads its state.
 * Seats 1 to 4 are the players A to D, and A is the one at the panel. Whatever takes time is
 * advanced by Loop.Tick or battle.RunUntil.
 */
namespace Pelwick.Tests;

public sealed class PlayPhaseTests : IDisposable
{
    private readonly Battle battle = Battle.With(seats: 4);
    private readonly Player me;
    private readonly UI_MainPanel hud;

    public PlayPhaseTests()
    {
        me = battle[1].Player;
        hud = new Node("Hud").Add<TablePanel>();
        hud.SetCurrentPlayer(me);
        battle.StartHumanPlayPhase();
        // Cleared after the phase has begun, so a test knows the index of each card that it deals.
        me.handCards.Clear();
    }

    public void Dispose() => battle.Dispose();

    /// <summary>Where the choice is plain, the player need not make it.</summary>
    [Theory]
    [InlineData("杀", "B", "杀：当前目标 B")]
    [InlineData("桃", "", "体力已满，不能使用桃")]
    [InlineData("闪", "", "这张牌只能在响应时使用")]
    [InlineData("铁索连环", "", "铁索连环：选择1至2名目标，可同时选择我方和敌方")]
    [InlineData("无中生有", "", UI_MainPanel.PlayPhasePrompt)]
    public void APickedCardAimsAndSaysWhatToDo(string card, string targets, string prompt)
    {
        // A is at full health, which is why 桃 is refused. For 杀 both neighbours are in reach, and
        // B is the one proposed.
        battle[1].Holds(card);

        hud.SelectCard(0);

        Assert.Equal(targets, Targets);
        Assert.Equal(prompt, hud.localResponsePrompt);
    }

    /// <summary>Whoever is clicked then, near or far.</summary>
    [Theory]
    [InlineData]
    [InlineData(2)]
    [InlineData(3)]
    public void ASecondAttackSaysThatTheLimitIsReached(params int[] clicks)
    {
        // One 杀 is spent on B, so the other is left at index 0. C is out of reach as well, but the
        // used-up limit is what the player has to read, not the distance.
        battle[1].Holds("杀", "杀").Uses("杀", on: 2);

        hud.SelectCard(0);
        Array.ForEach(clicks, hud.SelectTargetBySeat);

        Assert.Equal("本回合使用杀的次数已用完", hud.localResponsePrompt);
    }

    [Fact]
    public void ASecondWineSaysThatTheLimitIsReached()
    {
        battle[1].Holds("酒", "酒").Uses("酒");

        hud.SelectCard(0);

        Assert.Equal("本回合使用酒的次数已用完", hud.localResponsePrompt);
    }

    [Theory]
    [InlineData(GeneralId.Tarnovel, "", "桃♥2", "体力已满，不能使用桃（可发动【武圣】）")]
    [InlineData(GeneralId.Drummet, "", "闪♥2", "这张牌只能在响应时使用（可发动【龙胆】）")]
    [InlineData(GeneralId.Tarnovel, "丈八蛇矛", "闪♠2", "这张牌只能在响应时使用（可发动【丈八蛇矛】）")]
    [InlineData(GeneralId.TaiDi, "", "闪♠2", "这张牌只能在响应时使用（可发动【凶悍】）")]
    public void ACardThatOnlyServesAsAnotherSaysHow(GeneralId general, string weapon, string card, string prompt)
    {
        // The second card gives 丈八蛇矛 the pair that it needs. In that row the picked card is black,
        // so 【武圣】 cannot take it and the weapon is named instead.
        battle[1].Is(general).Holds(card, "桃♠3");
        if (weapon != "")
            battle[1].Wears(weapon);

        hud.SelectCard(0);

        Assert.Equal(prompt, hud.localResponsePrompt);
    }

    [Theory]
    [InlineData(GeneralId.Tarnovel, "【武圣】：选择可转化的手牌或装备，再选择攻击目标")]
    [InlineData(GeneralId.Drummet, "【龙胆】：选择可转化的手牌，再选择攻击目标")]
    public void AConversionAsksForNothingThatItDoesNotTake(GeneralId general, string prompt)
    {
        // A red 闪 fits both skills. The prompts differ because 【武圣】 also takes equipment while
        // 【龙胆】 takes hand cards.
        battle[1].Is(general).Holds("闪♥2");

        hud.ActivateGeneralSkill(0);

        Assert.Equal(prompt, hud.localResponsePrompt);
    }

    /// <summary>The line has just told him which skill the card is good for. A card that the skill does not take goes.</summary>
    [Theory]
    [InlineData(GeneralId.Tarnovel, "桃♥3", "桃", "杀：当前目标 未选择")]
    [InlineData(GeneralId.Tarnovel, "闪♠2", "", "【武圣】：选择可转化的手牌或装备，再选择攻击目标")]
    [InlineData(GeneralId.Drummet, "闪♠2", "闪", "杀：当前目标 未选择")]
    [InlineData(GeneralId.Olvercast, "闪♠2", "闪", "丈八蛇矛：选择两张手牌，点击确定视为使用杀")]
    public void ThePlayerNeedNotPickACardAgainForTheSkillThatTurnsIt(GeneralId general, string card, string kept, string prompt)
    {
        battle[1].Is(general).Holds("闪♥2", card).Wears("丈八蛇矛");
        // The card is picked before the skill is entered; the test is whether that pick survives
        // the change of mode. 桃♥3 is red and stays for 【武圣】, while 闪♠2 is black and is dropped, so
        // the prompt asks for a card again.
        hud.SelectCard(1);

        if (general == GeneralId.Olvercast)
            hud.EnterZhangBaSkillMode();
        else
            hud.ActivateGeneralSkill(0);

        Assert.Equal(kept, string.Join(' ', hud.cardItems.Values.Where(item => item.IsSelect).Select(item => item.Card!.DisplayName)));
        Assert.Equal(prompt, hud.localResponsePrompt);
        // One cancel has to leave both the skill and the pick, or the phase could not be finished.
        hud.OnCancelClick();
        Assert.True(hud.CanFinishPlayPhase());
    }

    /// <summary>蛊惑 draws other targets, but the rules still want some picked.</summary>
    [Theory]
    [InlineData("杀", "", "杀：受【蛊惑】影响，目标随机")]
    [InlineData("杀", "2 4", "杀：受【蛊惑】影响，目标随机")]
    [InlineData("铁索连环", "", "铁索连环：受【蛊惑】影响，目标随机；仍须选择目标")]
    [InlineData("铁索连环", "2 4", "铁索连环：受【蛊惑】影响，目标随机")]
    [InlineData("借刀杀人", "3", "借刀杀人：受【蛊惑】影响，目标随机；仍须选择目标")]
    [InlineData("借刀杀人", "3 2", "借刀杀人：受【蛊惑】影响，目标随机")]
    [InlineData("无中生有", "", "无中生有：受【蛊惑】影响，目标随机")]
    [InlineData("桃", "", "体力已满，不能使用桃")]
    [InlineData("闪", "", "这张牌只能在响应时使用")]
    public void WhoeverIsBewitchedIsPromisedNoTarget(string card, string clicks, string prompt)
    {
        // One mark is enough to put A under 【蛊惑】.
        me.couPenguinMarks = 1;
        // 借刀杀人 needs somebody with a weapon, and C is the one here. After "3" the victim is still
        // missing, so the prompt goes on asking; "3 2" completes the pair.
        battle[3].Wears("麒麟弓");
        battle[1].Holds(card);

        hud.SelectCard(0);
        foreach (var seat in clicks.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            hud.SelectTargetBySeat(int.Parse(seat));

        Assert.Equal(prompt, hud.localResponsePrompt);
    }

    [Fact]
    public void AnAttackIsProposedWhereArmourDoesNotStopIt()
    {
        // 仁王盾 stops black attacks. The heart may therefore go to B, while the spade passes over
        // him to D, since C sits two seats away and A has no weapon to reach him.
        battle[2].Wears("仁王盾");
        battle[1].Holds("杀♥7", "杀♠7");

        hud.SelectCard(0);
        Assert.Equal("B", Targets);
        hud.SelectCard(1);
        Assert.Equal("D", Targets);
    }

    /// <summary>Nobody else has a hand that could be shown.</summary>
    [Fact]
    public void ThePlayerIsNotProposedAsTheTargetOfHisOwnFire()
    {
        // A keeps the 闪 after playing 火攻, so he is the one seat with a card to show, and still he
        // is not proposed.
        battle[1].Holds("火攻", "闪");

        hud.SelectCard(0);

        Assert.Equal("", Targets);
    }

    [Fact]
    public void WhatHelpsIsNotMeantForAnEnemy()
    {
        me.handCards.Add(new Expansion16Card(CardType.ChengJiSiJi));
        // The card went straight into the hand, so the panel has to be told before it can be
        // picked by index.
        me.RefreshUI();

        hud.SelectCard(0);

        Assert.Equal("A", Targets);
    }

    [Theory]
    [InlineData("杀", "4", "D")]
    [InlineData("杀", "2", "B")]
    [InlineData("杀", "2 2", "")]
    [InlineData("杀", "4 2 2", "")]
    [InlineData("过河拆桥", "3", "C")]
    [InlineData("铁索连环", "3 1 4", "C A")]
    [InlineData("借刀杀人", "3 2", "C B")]
    [InlineData("借刀杀人", "2 3", "C B")]
    [InlineData("借刀杀人", "3 2 3", "")]
    public void ClicksOnSeatsChangeTheTargets(string card, string clicks, string targets)
    {
        // Arms C for the rows with 借刀杀人. The first click on a proposed seat agrees with it and the
        // next takes it back, so for 杀 "2" leaves B and "2 2" nobody. For 铁索连环 the third seat in
        // "3 1 4" is ignored, as two are the limit. For 借刀杀人 C comes before B in either order of
        // clicks.
        battle[3].Wears("麒麟弓");
        battle[1].Holds(card, "闪");

        hud.SelectCard(0);
        foreach (var seat in clicks.Split(' '))
            hud.SelectTargetBySeat(int.Parse(seat));

        Assert.Equal(targets, Targets);
    }

    /// <summary>Where nobody more can be hit, only those are lit who can be taken back.</summary>
    [Theory]
    [InlineData("过河拆桥", "3", "B C D")]
    [InlineData("铁索连环", "3", "A B C D")]
    [InlineData("铁索连环", "3 1", "A C")]
    [InlineData("借刀杀人", "3", "A B C D")]
    [InlineData("借刀杀人", "3 2", "B C")]
    public void ASeatIsLitAsLongAsAClickCountsThere(string card, string clicks, string lit)
    {
        battle[3].Wears("麒麟弓");
        battle[1].Holds(card, "闪");
        // B and D need a card, or 过河拆桥 could take nothing from them; C has his bow.
        battle[2].Holds("闪");
        battle[4].Holds("闪");

        hud.SelectCard(0);
        foreach (var seat in clicks.Split(' '))
            hud.SelectTargetBySeat(int.Parse(seat));

        // With 过河拆桥 another seat stays lit after a pick, because a click there moves the target.
        // 铁索连环 still has room after one pick, but after "3 1" it is full and just A and C remain,
        // to be taken back.
        Assert.Equal(lit, string.Join(' ', battle.Turns.players.Where(hud.TakesClickOn).Select(seat => seat.playerName)));
    }

    /// <summary>The line names whom Confirm will hit, and what the cards are used as.</summary>
    [Theory]
    [InlineData(GeneralId.Olvercast, "0 1", "1 2", "杀：当前目标 D")]
    [InlineData(GeneralId.Tarnovel, "0", "1", "杀：当前目标 D")]
    [InlineData(GeneralId.FembrillTollaver, "2", "3", "决斗：当前目标 D")]
    [InlineData(GeneralId.Him, "4", "5", "火杀：当前目标 D")]
    public void AnotherCardForTheSameUseIsMeantForTheSameSeat(GeneralId general, string cards, string changes, string prompt)
    {
        // The rows refer to this order: 0 and 1 are red, 2 and 3 black, 4 and 5 attacks. The spear
        // also brings D into reach along with everybody else.
        battle[1].Is(general).Holds("桃♥3", "闪♦2", "酒♠3", "铁索连环♠11", "杀", "火杀").Wears("丈八蛇矛");
        // With a red card noted here, the row for FembrillTollaver turns the black cards 2 and 3
        // into 决斗.
        me.fembrillDuelColorCard = me.handCards[0];
        if (general == GeneralId.Olvercast)
            hud.EnterZhangBaSkillMode();
        else
            hud.ActivateGeneralSkill(Expansion16Controller.DisplaySkills(me).FindIndex(skill => skill.IsActive));

        Click(cards);
        hud.SelectTargetBySeat(4);
        // In the first row 0 and 1 are picked, then 1 is clicked off and 2 added, leaving 0 and 2.
        // The pair is briefly incomplete, and D has to remain the target all the same.
        Click(changes);

        Assert.Equal(("D", prompt), (Targets, hud.localResponsePrompt));
        // A click on it agrees.
        hud.SelectTargetBySeat(4);
        Assert.Equal("D", Targets);
        hud.OnConfirmClick();
        // The panel being busy shows that Confirm accepted the cards and the target.
        Assert.True(hud.interactionBusy);

        void Click(string indices) => Array.ForEach(indices.Split(' '), index => hud.SelectCard(int.Parse(index)));
    }

    /// <summary>Nobody stays picked, or Confirm would hit somebody who was not meant.</summary>
    [Theory]
    [InlineData("杀", "目标不在攻击范围内")]
    [InlineData("顺手牵羊", "目标距离大于1")]
    [InlineData("兵粮寸断", "目标距离大于1")]
    public void ARefusedSeatSaysWhy(string card, string prompt)
    {
        // 的卢 moves D from distance 1 to 2, which leaves B as the only seat nearby. C is at
        // distance 2 without any horse.
        battle[4].Wears("的卢");
        battle[1].Holds(card);
        hud.SelectCard(0);

        hud.SelectTargetBySeat(3);
        Assert.Equal("", Targets);
        Assert.Equal(prompt, hud.localResponsePrompt);

        // B was proposed at first, but the refused click removed him, so Confirm finds no target
        // and starts nothing.
        hud.OnConfirmClick();
        Assert.False(hud.interactionBusy);
    }

    [Theory]
    [InlineData("杀", "2", "B受【空城计】保护，不能成为杀的目标")]
    [InlineData("决斗", "2", "B受【空城计】保护，不能成为决斗的目标")]
    [InlineData("借刀杀人", "3 2", "B受【空城计】保护，不能成为杀的目标")]
    [InlineData("借刀杀人", "2", "借刀杀人：先选择有武器的角色，再选择其攻击范围内的出杀目标")]
    public void AProtectedSeatSaysWhy(string card, string clicks, string prompt)
    {
        battle[2].Is(GeneralId.Pardoven).Player.emptyCityActive = true;
        // With two armed seats there is a real choice of whom to send. B is no answer to it, so
        // the click "2" repeats the instruction. After "3" he would be the victim of a 杀, and the
        // refusal names that card, not 借刀杀人.
        battle[3].Wears("麒麟弓");
        battle[4].Wears("麒麟弓");
        battle[1].Holds(card);
        hud.SelectCard(0);

        foreach (var seat in clicks.Split(' '))
            hud.SelectTargetBySeat(int.Parse(seat));

        Assert.Equal(prompt, hud.localResponsePrompt);
    }

    /// <summary>The bow reaches him.</summary>
    [Fact]
    public void WhoeverCannotBeAimedAtIsNotCalledTooFarAway()
    {
        battle[3].Is(GeneralId.King);
        battle[1].Is(GeneralId.Olvercast).Holds("杀");
        hud.SelectCard(0);

        // The refused click also drops the seat that was proposed, hence no target in the line.
        hud.SelectTargetBySeat(3);

        Assert.Equal("杀：当前目标 未选择", hud.localResponsePrompt);
    }

    /// <summary>B is proposed, and D is no target.</summary>
    [Theory]
    [InlineData("3 4", "B C", "方天画戟：")]
    [InlineData("3 2", "C", "杀：当前目标 C")]
    [InlineData("3 2 4", "C", "方天画戟：")]
    [InlineData("3 3 2", "B", "杀：当前目标 B")]
    [InlineData("3 3 4", "", "方天画戟：")]
    public void OnlyAProposedSeatGoesWithAWrongOneWhereSeveralCanBeHit(string clicks, string targets, string prompt)
    {
        battle[4].Is(GeneralId.King);
        // 方天画戟 allows several targets when the attack is the last card in hand, so nothing else
        // may be dealt here.
        battle[1].Wears("方天画戟").Holds("杀");
        hud.SelectCard(0);

        // Adding a seat accepts the proposal too: "3 4" keeps B and C, and in "3 2" the click on B
        // takes him back. After "3 3" C is gone again and B counts as a mere proposal, so a
        // following 2 agrees with him and a following 4 makes him go.
        foreach (var seat in clicks.Split(' '))
            hud.SelectTargetBySeat(int.Parse(seat));

        Assert.Equal(targets, Targets);
        Assert.StartsWith(prompt, hud.localResponsePrompt);
    }

    /// <summary>The card can be used, only not on this seat.</summary>
    [Fact]
    public void AWrongSeatLeavesThePlayerWithTheInstruction()
    {
        // 诸葛连弩 reaches one seat far, and D sits two away from B. That is why the last click below
        // cannot make D the victim: B stays picked as the one who is sent, and the instruction
        // stands.
        battle[2].Wears("诸葛连弩");
        battle[4].Wears("青釭剑");
        battle[1].Holds("借刀杀人");
        hud.SelectCard(0);
        var instruction = hud.localResponsePrompt;

        // C has no weapon and so cannot be sent, but the card has other uses, so the line stays as
        // it was.
        hud.SelectTargetBySeat(3);
        Assert.StartsWith("借刀杀人：先选择有武器的角色", instruction);
        Assert.Equal(instruction, hud.localResponsePrompt);

        Array.ForEach([2, 1, 4], hud.SelectTargetBySeat);
        Assert.Equal(("B", instruction), (Targets, hud.localResponsePrompt));
    }

    /// <summary>Where roles are hidden, the panel must not tell them either, but the lord's is known.</summary>
    [Theory]
    [InlineData(RoomPlayMode.Solo, "partner", "过河拆桥", "C")]
    [InlineData(RoomPlayMode.Identity, "loyalist", "过河拆桥", "B")]
    [InlineData(RoomPlayMode.Identity, "lord", "过河拆桥", "C")]
    [InlineData(RoomPlayMode.Identity, "lord", "杀", "D")]
    [InlineData(RoomPlayMode.Identity, "lord", "顺手牵羊", "")]
    [InlineData(RoomPlayMode.Identity, "own rider", "过河拆桥", "C")]
    [InlineData(RoomPlayMode.Identity, "shielded", "杀♠7", "B")]
    public void WhatHurtsIsProposedForNoKnownFriend(RoomPlayMode play, string second, string card, string target)
    {
        // The play mode is fixed when a battle is made, so this test sets up a table of its own
        // and its local me hides the field.
        using var table = Battle.With(seats: 4, play: play);
        // B and C get a card that 过河拆桥 can take. D has none, so when B is spared as a friend the
        // proposal falls on C.
        var (me, other) = (table[1].Player, table[2].Holds("闪").Player);
        table[3].Holds("闪");
        if (second == "partner")
            other.teamId = me.teamId;
        (me.role, other.role, table[3].Player.role) = second == "lord" ? (Role.Loyalist, Role.Lord, Role.Rebel) : (Role.Lord, Role.Loyalist, Role.Rebel);
        // In all rows but "lord" A is the lord himself. As a loyalist B is still proposed, because
        // his role is hidden; as the lord or as A's own rider he is known and spared. With 顺手牵羊
        // nobody remains: B is the lord, C too far and D without cards.
        other.riderOwner = second == "own rider" ? me : null;
        if (second == "shielded")
            table[2].Wears("仁王盾");
        // Comes after the roles are dealt and before the panel sees the players.
        if (play == RoomPlayMode.Identity)
            RoleRules.BeginIdentityMatch(table.Turns.players);
        var panel = new Node("Hud").Add<TablePanel>();
        panel.SetCurrentPlayer(me);
        table.StartHumanPlayPhase();
        me.handCards.Clear();
        table[1].Holds(card);

        panel.SelectCard(0);

        Assert.Equal(target, string.Join(' ', panel.selectedPlayTargets.Select(seat => seat.playerName)));
    }

    [Fact]
    public void AClickMeantForAQuestionDoesNotEndTheTurn()
    {
        battle[1].Holds("杀");
        // Gets past the short time at the start of the phase in which a cancel does not count, so
        // that the question alone is tested.
        Loop.Tick(1);
        hud.Run(hud.WaitForOptionalAction("发动？", _ => { }));
        // This click answers the question. The one right after it is the one that must not reach
        // the phase.
        hud.OnCancelClick();
        Loop.Tick(0.02f);

        hud.OnCancelClick();
        Assert.True(hud.playPhaseActive);
        hud.SelectCard(0);
        Assert.Equal(0, hud.selectedCardIndex);
        // Takes the pick back. Otherwise the cancel below would have a selection to clear instead
        // of ending the phase.
        hud.SelectCard(0);

        Loop.Tick(0.5f);
        hud.OnCancelClick();
        Assert.False(hud.playPhaseActive);
    }

    /// <summary>Whoever clicks there while others play means nothing.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AClickAsThePhaseBeginsOrComesBackDoesNotEndIt(bool comesBack)
    {
        if (comesBack)
        {
            // Returns the action that resumes play. The second that passes in between does not use
            // up the grace time, which starts when play comes back.
            var resume = hud.SuspendPlayInteraction(refreshCards: true);
            Loop.Tick(1);
            resume();
        }

        // Too early: no time has passed since the phase began or resumed. Half a second later the
        // same click counts.
        hud.OnCancelClick();
        Assert.True(hud.playPhaseActive);

        Loop.Tick(0.5f);
        hud.OnCancelClick();
        Assert.False(hud.playPhaseActive);
    }

    /// <summary>The discard phase follows at once and looks the same. Whoever has ended the play himself knows that.</summary>
    [Theory]
    [InlineData("time", "")]
    [InlineData("自首", "")]
    [InlineData("button", "0")]
    public void ACardClickedToBePlayedInTheLastMomentIsNotDiscarded(string end, string marked)
    {
        // Two health and four cards force a discard of two, so the discard phase does open.
        battle[1].Has(hp: 2, max: 4).Holds("无中生有", "杀", "闪", "闪");
        // "time" takes no branch: the phase then runs out by itself while RunUntil waits.
        if (end == "自首")
            battle.Turns.EndPlayPhaseOf(me);
        else if (end == "button")
            hud.OnEndTurnClick();
        battle.RunUntil(() => hud.discardPhaseActive);

        hud.SelectCard(0);
        // The click on card 0 arrives as the discard phase opens. It is ignored unless the player
        // pressed the button himself.
        Assert.Equal(marked, string.Join(' ', hud.discardCardIndices));

        Loop.Tick(0.5f);
        hud.SelectCard(1);
        Assert.Contains(1, hud.discardCardIndices);
    }

    [Fact]
    public void AConfirmedCardIsPlayedAndThePhaseGoesOn()
    {
        battle[1].Holds("杀", "闪");
        hud.SelectCard(0);

        hud.OnConfirmClick();
        // From Confirm on, the player's time stands still while the card takes effect.
        Assert.True(hud.ShouldPauseHumanPlayTimer);
        battle.RunUntil(() => !hud.interactionBusy);

        Assert.Equal(3, battle[2].Player.currentHP);
        Assert.Equal("闪", battle[1].Hand);
        Assert.True(hud.CanFinishPlayPhase());
        // Nothing could be cancelled meanwhile, so this click is meant as it is.
        hud.OnCancelClick();
        Assert.False(hud.playPhaseActive);
    }

    [Fact]
    public void TheFishGetsWhatIsConfirmed()
    {
        battle[3].Is(GeneralId.BlueBigFatFish);
        battle[1].Holds("杀♠7", "闪♦2", "桃♥3");
        // The index one past A's own skills is the entry for feeding the fish.
        hud.ActivateGeneralSkill(Expansion16Controller.DisplaySkills(me).Count);

        // Picks may change freely and nothing leaves the hand before Confirm. Card 1 is clicked on
        // and off again, and what is finally given is the last pick, 桃.
        foreach (var card in new[] { 0, 1, 1, 2 })
            hud.SelectCard(card);
        Assert.Equal("杀 闪 桃", battle[1].Hand);
        hud.OnConfirmClick();
        battle.RunUntil(() => me.fishFedThisPlayPhase && !hud.interactionBusy);

        Assert.Equal("杀 闪", battle[1].Hand);
    }

    /// <summary>A death can bring somebody else a play phase while the card that caused it still takes effect.</summary>
    [Fact]
    public void ThePhaseGoesOnWhenACardEndsDuringAnotherOne()
    {
        battle[1].Holds("杀", "闪");
        // C gets something to play, so a card begins and ends inside his extra phase while A's
        // attack is still pending.
        battle.DrawingOnly("闪")[3].Holds("无中生有");
        hud.SelectCard(0);
        hud.OnConfirmClick();

        battle.Run(battle.Turns.RunExtraPlayPhase(battle[3].Player, "护祥", unrestricted: true));

        // The attack has landed after all, and A's panel is free again; the end of C's card did
        // not leave it stuck.
        Assert.Equal(3, battle[2].Player.currentHP);
        Assert.True(hud.CanFinishPlayPhase());
    }

    /// <summary>The line tells meanwhile for whom the battle waits.</summary>
    [Fact]
    public void ThePlayerIsToldToPlayOnlyWhenHeCan()
    {
        battle[1].Holds("杀");
        hud.SelectCard(0);
        hud.OnConfirmClick();

        // Suspends and resumes in one go while the attack is still under way, so coming back must
        // not bring up the play prompt yet.
        hud.SuspendPlayInteraction(refreshCards: true)();
        Assert.Equal("", hud.localResponsePrompt);

        battle.RunUntil(() => !hud.interactionBusy);
        Assert.Equal(UI_MainPanel.PlayPhasePrompt, hud.localResponsePrompt);
    }

    [Fact]
    public void APlayEndsWithTheMatch()
    {
        battle[1].Holds("杀");
        hud.SelectCard(0);
        hud.OnConfirmClick();

        battle.Turns.StopGame();
        // Twenty seconds give a pending attack ample time to land, and B still has to be at full
        // health.
        for (var second = 0; second < 20; second++)
            Loop.Tick(1);

        Assert.Equal(4, battle[2].Player.currentHP);
    }

    /// <summary>A neighbour's skill may take a card while the player is still choosing.</summary>
    [Fact]
    public void PicksStayWithTheirCards()
    {
        battle[1].Holds("闪", "杀♠7", "杀♠8");
        hud.SelectCard(1);

        // Moves the picked 杀♠7 from index 1 to 0, so the pick has to follow the card and not the
        // number.
        me.handCards.RemoveAt(0);
        me.RefreshUI();
        Assert.Equal(7, hud.GetSelectedCard()!.rank);

        // Now the picked card itself goes. 杀♠8 slides into its index but must not inherit the pick
        // or its target.
        me.handCards.RemoveAt(0);
        me.RefreshUI();
        Assert.Null(hud.GetSelectedCard());
        Assert.Empty(hud.selectedPlayTargets);
    }

    [Fact]
    public void TwoHandCardsServeAsOneAttackInTheOrderOfTheHand()
    {
        battle[1].Wears("丈八蛇矛").Holds("桃", "闪", "酒");
        hud.EnterZhangBaSkillMode();
        // Picked from right to left, while the log below names 桃 before 酒, as they stand in the
        // hand.
        hud.SelectCard(2);
        hud.SelectCard(0);

        hud.OnConfirmClick();
        battle.RunUntil(() => battle[1].Hand == "闪");
        // As soon as the two cards have left the hand the panel shows just 闪, even though the
        // attack is not over yet.
        Assert.Equal("闪", Assert.Single(hud.cardItems.Values).Card!.DisplayName);
        battle.RunUntil(() => !hud.interactionBusy);

        Assert.Contains("A发动【丈八蛇矛】，将【桃】【酒】当【杀】使用，目标：B", hud.combatLogHistory);
        Assert.Equal("闪", battle[1].Hand);
    }

    /// <summary>Until the skill fires the player may still back out, and the time of the phase runs on.</summary>
    [Fact]
    public void OnlyASkillThatHasFiredStopsTheTime()
    {
        // A skill that does not end by itself keeps the state open, so each condition for stopping
        // the time can be checked on its own.
        var skill = hud.Run(hud.RunActivePlaySkill(Forever()));
        hud.cardResolutionActive = true;
        Assert.False(hud.ShouldPauseHumanPlayTimer);

        // A commitment by somebody else does not count for the player at the panel.
        hud.NotifyPlaySkillCommitted(battle[2].Player);
        Assert.False(hud.ShouldPauseHumanPlayTimer);
        hud.NotifyPlaySkillCommitted(me);
        Assert.True(hud.ShouldPauseHumanPlayTimer);

        // The routine is cut off in the middle, and the flag has to be cleared even so, or the
        // panel would take the skill for running.
        skill.Stop();
        Assert.False(hud.activePlaySkill);
    }

    /// <summary>Or the rest of the skill would take place in the turn of somebody else.</summary>
    [Theory]
    [InlineData("autoplay")]
    [InlineData("自首")]
    [InlineData("death")]
    public void ThePhaseWaitsForTheSkillThatThePlayerHasBegun(string end)
    {
        battle[1].Is(GeneralId.DouBao).Answers();
        battle[2].Holds("闪");
        hud.ActivateGeneralSkill(0);
        // The skill is now waiting for an answer, which is the moment at which each row tries to
        // end the phase.
        Assert.True(hud.IsAsked);

        if (end == "autoplay")
            battle.Turns.SetLocalAutoplay(true);
        else if (end == "自首")
            battle.Turns.EndPlayPhaseOf(me);
        else
            battle.Turns.HandlePlayerDeath(me);
        battle.RunUntil(() => !battle.Turns.IsPlayPhaseActive);

        // Read as soon as the phase is over: by then the skill must have ended, not merely be
        // about to.
        Assert.False(hud.activePlaySkill);
    }

    /// <summary>Not even in the frame in which his card ends, or he could hold the phase open.</summary>
    [Fact]
    public void ThePlayerBeginsNothingMoreInAPhaseThatOthersHaveEnded()
    {
        battle[1].Is(GeneralId.DouBao).Answers();
        battle[1].Holds("杀");
        battle[3].Holds("闪");
        hud.SelectCard(0);
        hud.OnConfirmClick();

        // Ends the phase from outside while the attack is still taking effect; the phase stays
        // open until the card is done.
        battle.Turns.EndPlayPhaseOf(me);
        battle.RunUntil(() => !hud.interactionBusy);
        // RunUntil stops right when the card is done, while the phase may still be closing. That
        // gap is where a skill could slip in.
        hud.ActivateGeneralSkill(0);

        Assert.False(hud.activePlaySkill);
        Loop.Tick(0.02);
        Assert.False(battle.Turns.IsPlayPhaseActive);
    }

    /// <summary>The duel goes on when the phase is over that it has brought.</summary>
    [Fact]
    public void AnExtraPhaseWaitsOnlyForWhatWasBegunInIt()
    {
        battle[1].Is(GeneralId.Plossen).Answers();
        battle[1].Holds("决斗");
        battle[2].Holds("杀");
        // Fixes the colour of the next card, and with it the black branch of 【自首】 that the test
        // waits for below.
        battle.NextCards("闪♠2");
        hud.SelectCard(0);
        hud.OnConfirmClick();
        battle.RunUntil(() => hud.localResponsePrompt.StartsWith("【自首·黑色】"));
        hud.OnConfirmClick();
        // The panel is free in the extra phase although the duel around it is unfinished.
        battle.RunUntil(hud.CanFinishPlayPhase);
        var begun = Clock.Time;

        hud.OnEndTurnClick();
        battle.RunUntil(() => hud.combatLogHistory.Contains("A的额外出牌阶段结束，继续原结算"));

        // Ending the extra phase must not wait for the duel, since the duel in turn waits for this
        // phase. The log line has to come within one second.
        Assert.InRange(Clock.Time - begun, 0, 1);
        battle.RunUntil(hud.CanFinishPlayPhase);
    }

    /// <summary>Whoever tries all that he can click at finds no way for a card in the shade, and one for every other.</summary>
    [Fact]
    public void OnlyCardsThatCannotBePlayedLieInTheShade()
    {
        // Generals whose skills turn cards into others come up more often than a uniform pick
        // would bring them, since every second seat is drawn from this list.
        GeneralId[] generals = [GeneralId.Tarnovel, GeneralId.Drummet, GeneralId.FembrillTollaver, GeneralId.Ilvarsk, Battle.Plain];
        // Its Interactable flag is the measure for "can be played" in the search below.
        var confirm = hud.Confirm_Button = new Node("Confirm").Add<Button>();
        var deck = CardCatalog.CreateStandardDuelDeck();
        deck.AddRange([new Expansion16Card(CardType.ChengJiSiJi), new WaiMaiCard(CardSuit.Heart, 7), new Expansion16Card(CardType.Potato)]);
        // Compares the shade with a brute-force search over 400 random positions; a mismatch
        // reports the general, weapon and hand.
        for (var position = 0; position < 400; position++)
        {
            hud.ResetSelection(true);
            foreach (var seat in battle.Turns.players)
                Arrange(seat);
            me.isAI = false;
            if (me.generalId == GeneralId.Ilvarsk)
                me.pack.copiedSkill = Chance.Pick(["武圣", "龙胆", "双雄"]);
            me.fembrillDuelColorCard = Chance.Pick(deck);
            me.pack.sealedBy = OneIn(20) ? battle[2].Player : null;
            me.skillsSuppressedThisTurn = OneIn(10);
            if (OneIn(2))
                me.MarkWineUsed();
            if (OneIn(2))
                me.MarkShaUsed(new ShaCard(CardSuit.Spade, 7));
            // A skill may also offer a single play.
            hud.singleCardPlayActive = OneIn(4);
            me.RefreshUI();

            // Taken before CanPlay starts to click, because those clicks change the panel's state.
            var shown = hud.cardItems.Values.Select(item => !item.shade.Active).ToList();
            for (var i = 0; i < shown.Count; i++)
            {
                Assert.True(
                    shown[i] == CanPlay(i),
                    $"{me.General.Name} with {me.weapon?.DisplayName ?? "nothing"} holds {battle[1].Hand}: card {i} is {(shown[i] ? "lit" : "dark")}");
            }
        }

        void Arrange(Player seat)
        {
            Battle.Become(seat, Chance.Pick(OneIn(2) ? generals : Enum.GetValues<GeneralId>()));
            seat.handCards.Clear();
            // A gets at least one card, so there is something to judge; the others may have none.
            // Cards already in the hand are left out of the draw, so it holds no card twice.
            for (var cards = Chance.Range(seat == me ? 1 : 0, 6); cards > 0; cards--)
                seat.handCards.Add(Chance.Pick(deck.FindAll(card => !seat.handCards.Contains(card))));
            if (OneIn(2))
                seat.weapon = Chance.Pick(deck.FindAll(card => card.type == CardType.Weapon));
            if (OneIn(2))
                seat.defensiveHorse = deck.Find(card => card.type == CardType.DefensiveHorse);
            if (OneIn(4))
                seat.judgeCards.Add(Chance.Pick(deck.FindAll(card => card.IsDelayedTrick)));
            seat.currentHP = Chance.Range(1, seat.maxHP + 1);
            seat.pack.frozen = OneIn(20);
        }

        // Tries the card plainly first, then with each skill that has no button of its own, and
        // last as half of a pair for the spear. 铁索连环 counts without any target, except during a
        // single play.
        bool CanPlay(int card)
        {
            if ((me.handCards[card].type == CardType.TieSuoLianHuan && !hud.singleCardPlayActive) || Aims(() => hud.SelectCard(card)))
                return true;
            var skills = Expansion16Controller.DisplaySkills(me);
            for (var i = 0; i < skills.Count; i++)
            {
                var skill = i;
                if (!Expansion16Controller.HasButton(skills[i].Name) && Aims(() =>
                {
                    hud.ActivateGeneralSkill(skill);
                    hud.SelectCard(card);
                }))
                    return true;
            }
            return me.handCards.Count > 1 && Aims(() =>
            {
                hud.EnterZhangBaSkillMode();
                hud.SelectCard(card);
                // The mode may have been refused. Only when it is on does a second card join:
                // index 1 for card 0, otherwise index 0.
                if (hud.zhangBaSkillActive)
                    hud.SelectCard(card == 0 ? 1 : 0);
            });
        }

        // Repeats the pick for each of the 25 ordered pairs of seats from 0 to 4 and returns true
        // once Confirm lights up. Seat 0 is nobody, which covers uses with one target or none.
        bool Aims(Action pick)
        {
            for (var first = 0; first <= 4; first++)
            {
                for (var second = 0; second <= 4; second++)
                {
                    hud.ResetSelection(true);
                    pick();
                    // Proposed seats are removed, so that the clicks below pick a seat and do not
                    // merely agree with one. The list is changed behind the panel's back, which is
                    // why UpdateConfirmState is called before the button is read.
                    hud.selectedPlayTargets.Clear();
                    hud.SelectTargetBySeat(first);
                    hud.SelectTargetBySeat(second);
                    hud.UpdateConfirmState();
                    if (confirm.Interactable)
                        return true;
                }
            }
            return false;
        }

        static bool OneIn(int count) => Chance.Range(0, count) == 0;
    }

    [Fact]
    public void TheShadeFollowsWhatChangesInThePhase()
    {
        battle[1].Holds("杀", "杀", "桃", "闪");
        Assert.Equal("杀 杀", Lit());
        battle.Run(me.LoseHpAndWait(1));
        Assert.Equal("杀 杀 桃", Lit());

        // Until the attack is over the table takes no click.
        hud.SelectCard(0);
        hud.OnConfirmClick();
        // Stops while the attack is still in progress, when everything is dark. Once it is over 桃
        // lights up, but the second 杀 stays dark because the limit is used up.
        battle.RunUntil(() => me.HasUsedShaThisTurn);
        Assert.Equal("", Lit());
        battle.RunUntil(() => !hud.interactionBusy);
        Assert.Equal("桃", Lit());

        // This weapon lifts the limit, and the other 杀 lights up; changing to the spear brings the
        // limit back.
        battle[1].Wears("诸葛连弩");
        Assert.Equal("杀 桃", Lit());
        battle[1].Wears("丈八蛇矛");
        Assert.Equal("桃", Lit());

        battle[2].Wears("诸葛连弩");
        battle[1].Holds("借刀杀人");
        Assert.Equal("桃 借刀杀人", Lit());
        // B's weapon reaches one seat, to A and C. A horse for each of them puts both at distance
        // 2, so 借刀杀人 has no victim left and goes dark.
        battle[3].Wears("的卢");
        battle[1].Wears("绝影");
        Assert.Equal("桃", Lit());

        // An open pile covers the table, so all cards go dark, and they light up again a frame
        // after it is closed.
        Expansion16UI.InspectSwallowed(battle[2].Player);
        Loop.Tick(0.02);
        Assert.Equal("", Lit());
        Scenes.Find<AuthoredPileInspectorView>()!.Close.Click();
        Loop.Tick(0.02);
        Assert.Equal("桃", Lit());

        string Lit() => string.Join(' ', hud.cardItems.Values.Where(item => !item.shade.Active).Select(item => item.Card!.DisplayName));
    }

    /// <summary>
    /// A negative spacing means that the cards overlap. Two cards keep the gap of 8; with ten and
    /// twenty the overlap grows in the same width, from 58.2 to 94. Unstacked, even twenty keep the
    /// gap.
    /// </summary>
    [Theory]
    [InlineData(2, 1000, true, 8)]
    [InlineData(10, 1000, true, -58.2)]
    [InlineData(20, 1000, true, -94)]
    [InlineData(20, 1000, false, 8)]
    public void ManyCardsOverlapJustAsMuchAsTheyMust(int cards, float width, bool stacked, float spacing)
        => Assert.Equal(spacing, UI_MainPanel.HandCardSpacing(cards, width, stacked), 0.1);

    /// <summary>
    /// Names come in the order in which the panel holds the targets, so "C B" and "B C" differ.
    /// Nobody picked gives an empty string.
    /// </summary>
    private string Targets => string.Join(' ', hud.selectedPlayTargets.Select(seat => seat.playerName));

    private static IEnumerator Forever()
    {
        while (true)
            yield return null;
    }
}
