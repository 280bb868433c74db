/*
 * Carries a general through a battle with two special pieces of equipment and a counter,
 * elbowPoints, that they feed. Bind puts both on at the start; the ball then strikes in
 * OnTurnStarted and the tea is spent in OnEnterDying. RecordBasketballDamage must run while the
 * strike resolves, because OnTurnStarted reads the total from the same ball object afterwards.
 * Once both pieces are gone, OnTurnEnd turns the points into cards and drops the player into
 * dying. TryElbowBoost stands apart: it trades equipment for one more point of damage and reports
 * through a callback.
 */
namespace Pelwick.Gameplay;

// 岑铁肘: the ball shoots for him and the tea saves him, and both earn 肘力; without them he collapses once. 肘击 throws
// equipment after his blows.
public static class BeskornController
{
    private const int CardsForAnElbowPoint = 2;

    private static readonly Color BallOrange = new(0.95f, 0.55f, 0.2f);
    private static readonly Color TeaRed = new(0.95f, 0.45f, 0.2f);
    private static readonly Color ElbowGold = new(0.95f, 0.6f, 0.2f);

    /// <summary>Voskane之力, at the start of the battle.</summary>
    public static void Bind(List<Player> players)
    {
        foreach (var seat in players.FindAll(IsBeskorn))
        {
            EquipExclusive(seat, EquipmentKey.LanQiu, "篮球", EquipmentSlot.Weapon, 1, GeneralCatalog.BasketballSkillText, CardSuit.Club, 6);
            EquipExclusive(seat, EquipmentKey.BingHongCha, "冰红茶", EquipmentSlot.Armor, 0, GeneralCatalog.IcedTeaSkillText, CardSuit.Heart, 6);
            SkillPresentation.Activate(seat, "Voskane之力", BallOrange);
            Log($"【Voskane之力】{seat.playerName} 装备了【篮球】与【冰红茶】");
        }
    }

    /// <summary>
    /// Earning points depends on the general alone, whereas the collapse in OnTurnEnd also asks for
    /// the skill.
    /// </summary>
    private static bool IsBeskorn(Player player) => player.generalId == GeneralId.Beskorn;

    private static void EquipExclusive(
        Player target, EquipmentKey key, string name, EquipmentSlot slot, int range, string skillText, CardSuit suit, int rank)
        => target.Equip(new NamedEquipmentCard(key, name, skillText, slot, range, suit, rank));

    /// <summary>篮球 shoots for whoever wears it, at the start of the wearer's turn.</summary>
    public static IEnumerator OnTurnStarted(Player player)
    {
        // Wearing the ball is enough to shoot; who the general is matters only when the damage is
        // turned into points.
        if (!player.IsAlive || !player.HasEquipment(EquipmentKey.LanQiu))
            yield break;
        // A new ball is made for each shot, so its damage count starts at zero and nothing carries
        // over from an earlier turn.
        var ball = new BasketballSha(player);
        if (!Expansion16Controller.Living.Exists(seat => player.MayAimSha(ball, seat)))
            yield break;
        Player? target = null;
        yield return AimBall(player, ball, seat => target = seat);
        // The target stays null when a person cancels or when the computer finds no enemy it may
        // aim at.
        if (!target.Exists())
        {
            Log($"{player.playerName} 放弃了【篮球】的回合开始杀");
            yield break;
        }

        SkillPresentation.Activate(player, "篮球", BallOrange);
        var at = Expansion16Controller.IsConfused(player) ? "" : $"对 {target.playerName} ";
        Log($"【篮球】{player.playerName} 视为{at}打出一张【篮球杀】");
        yield return Expansion16Controller.Strike(player, target, ball);

        // Strike has run to its end here, so the count holds everything the ball did, and zero
        // means that no damage was recorded for it.
        if (ball.DamageDealt == 0)
        {
            Log("【篮球杀】未造成伤害");
        }
        else if (!IsBeskorn(player))
        {
            Log($"【篮球杀】造成伤害（{player.playerName} 并非岑铁肘，无法获得肘力）");
        }
        else
        {
            // Points follow the damage and not the hit: a ball that does 2 damage earns 2 points.
            player.elbowPoints += ball.DamageDealt;
            Log($"【篮球杀】造成伤害，{player.playerName} 获得 {ball.DamageDealt} 点肘力（当前 {player.elbowPoints}）");
            player.RefreshUI();
        }
    }

    private static IEnumerator AimBall(Player player, BasketballSha ball, Action<Player?> done)
    {
        // False sorts before true, so enemies who are not strangers come first and health decides
        // only among equals: a known enemy with 4 health is chosen before a stranger with 1. An
        // empty list gives null.
        var weakest = AiStrategy.EnemiesOfForBeskorn(player).FindAll(seat => player.MayAimSha(ball, seat))
            .MinBy(seat => (RoleRules.IsStranger(player, seat), seat.currentHP));
        if (weakest is not null)
            yield return NewGeneralsController.WaitForAiDecision(player);
        // Control of the seat is checked after the wait, so whoever holds it at that moment makes
        // the choice.
        if (Expansion16Controller.Human(player))
        {
            yield return UI_MainPanel.Instance!.WaitForPlayerSelection(
                seat => player.MayAimSha(ball, seat), "【篮球】：视为对一名角色打出一张无距离限制的【杀】，或点击取消", done,
                secret: Expansion16Controller.IsConfused(player));
        }
        else
        {
            done(weakest);
        }
    }

    /// <summary>Every damage, as it is taken from health and shield.</summary>
    public static void RecordBasketballDamage(Player? source, Card? card, int amount)
    {
        // Both the card and its user must match, so damage credited to another source earns
        // nothing. Amounts add up, since one ball can be recorded more than once.
        if (card is BasketballSha ball && ball.User == source)
            ball.DamageDealt += amount;
    }

    /// <summary>冰红茶 saves whoever wears it.</summary>
    public static IEnumerator OnEnterDying(Player dying)
    {
        // Another skill may have helped already, with more than the tea would leave.
        if (dying.currentHP > 0 || FindEquipment(dying, EquipmentKey.BingHongCha) is not { } tea)
            yield break;

        SkillPresentation.Activate(dying, "冰红茶", TeaRed);
        // The tea leaves the player before the healing, so each one saves a single time.
        dying.RemoveSpecificCardFromArea(tea);
        CardManager.Instance?.Destroy(tea);
        var earned = "";
        if (IsBeskorn(dying))
        {
            dying.elbowPoints++;
            earned = $"{dying.playerName} 肘力 {dying.elbowPoints}";
        }
        Log($"【冰红茶】销毁！{earned}");
        // Health always ends at 1 whatever the depth of the fall: from -2 the tea restores 3, from
        // 0 it restores 1.
        dying.RestoreHp(1 - dying.currentHP);
    }

    /// <summary>Voskane之力: without either item he falls dying at the end of his turn, once in a battle.</summary>
    public static IEnumerator OnTurnEnd(Player player)
    {
        // Both pieces must be missing; keeping either the ball or the tea puts the collapse off to
        // a later turn.
        if (!IsBeskorn(player) || player.voskaneLost || !Expansion16Controller.Has(player, "Voskane之力")
            || player.HasEquipment(EquipmentKey.LanQiu) || player.HasEquipment(EquipmentKey.BingHongCha))
            yield break;

        // Set before anything else happens, so the collapse cannot start a second time, even if
        // the player survives it.
        player.voskaneLost = true;
        SkillPresentation.Activate(player, "Voskane之力", TeaRed, "失去装备进入濒死播放");
        Log($"回合结束，{player.playerName} 失去了【篮球】与【冰红茶】，进入濒死状态！");
        // This fall is nobody's doing, so an earlier attacker must not remain recorded as its
        // source.
        player.lastDamageSource = null;
        player.currentHP = 0;
        player.EnterDyingState();

        // The points are copied and cleared before the draw, so they are paid out once. With 3
        // points the player draws up to 6 cards.
        var lost = player.elbowPoints;
        player.elbowPoints = 0;
        if (lost > 0)
        {
            List<Card> drawn = [];
            yield return player.DrawCardsAndWait(CardsForAnElbowPoint * lost, drawn);
            Log($"{player.playerName} 失去 {lost} 点肘力，摸 {drawn.Count} 张牌");
        }
        Log($"{player.playerName} 失去了技能【Voskane之力】");
        // Dying is resolved last, so the cards just drawn are already in hand when rescue is
        // sought.
        if (TurnManager.Instance is { } referee)
            yield return referee.ResolveDying(player, allowTrevallicLion: true);
    }

    /// <summary>肘击: nobody else discards what its holder wears.</summary>
    public static bool CanDiscardFromArea(Player target, Card? card, Player? discarder)
        => card is null || !discarder.Exists() || discarder == target || !target.Wears(card) || !Expansion16Controller.Has(target, "肘击");

    /// <summary>肘击: a piece of equipment makes any damage that its holder does to others heavier, each time anew.</summary>
    public static IEnumerator TryElbowBoost(Player source, Player target, int incomingDamage, bool ignoresArmor, Action<int> damageSetter)
    {
        // Leaving without calling damageSetter keeps the damage as it came in; the same holds for
        // the later exits.
        if (incomingDamage <= 0 || source == target || source.currentHP <= 0 || !Expansion16Controller.Has(source, "肘击"))
            yield break;
        // Equipment in hand counts as well as what is worn, and the hand comes first in the list.
        List<Card> equipment = [.. source.handCards.Where(card => card.IsEquipment), .. source.GetEquipmentCards()];
        if (equipment.Count == 0)
            yield break;

        Card? thrown = null;
        if (Expansion16Controller.Human(source))
            yield return AskForEquipment(source, target, card => thrown = card);
        else if (source.isAI && !TurnManager.Instance!.Protects(source, target) && FeelsOneMore(target, incomingDamage, ignoresArmor))
            yield return ChooseEquipment(source, target, equipment, incomingDamage + 1, card => thrown = card);
        // The choice took time and may be null, so the card must still be equipment that the
        // source can discard now.
        if (thrown is not { IsEquipment: true } || !source.GetDiscardableCards().Contains(thrown))
            yield break;

        SkillPresentation.Activate(source, "肘击", ElbowGold);
        yield return Expansion16Controller.Discard(source, thrown);
        // The callback receives the new total and not the increase: 2 incoming damage is passed on
        // as 3.
        damageSetter(incomingDamage + 1);
        GameAudioManager.Instance?.PlayDamage();
        Log($"【肘击】{source.playerName} 弃置【{thrown.DisplayName}】，伤害 +1（当前 {incomingDamage + 1} 点）");
    }

    private static IEnumerator AskForEquipment(Player source, Player target, Action<Card?> done)
    {
        var accepted = false;
        yield return Expansion16Controller.OfferSkill(source, "肘击", $"是否弃置一张装备牌，令对{target.playerName}的伤害 +1", yes => accepted = yes);
        // After a refusal done is not called, and the caller's card stays null.
        if (accepted)
            yield return UI_MainPanel.Instance!.WaitForOwnEquipmentSelection(source, done);
    }

    /// <summary>The target survives the blow as it is, and nothing takes the extra point from it.</summary>
    private static bool FeelsOneMore(Player target, int damage, bool ignoresArmor)
        => damage < target.currentHP + target.shieldValue && target.juMark == 0 && !target.IsPermanentHp
            && (ignoresArmor || !target.HasEquipment(EquipmentKey.BaiYinShiZi));

    /// <summary>The ball and the tea are worth more than a wound, but not more than a death.</summary>
    private static IEnumerator ChooseEquipment(Player source, Player target, List<Card> equipment, int damage, Action<Card?> done)
    {
        var spare = equipment.Find(card => !IsExclusive(card));
        var isLethal = damage >= AiStrategy.DeadlyDamage(target);
        // The damage passed in already includes the extra point. Ordinary equipment is thrown for
        // any wound that counts; when only the ball or the tea is left, the throw must bring a
        // deadly blow.
        if (spare is null && !isLethal)
            yield break;
        yield return NewGeneralsController.WaitForAiDecision(source);
        // The caller came here for a computer seat, but a person may have taken over during the
        // wait and is then asked instead.
        if (Expansion16Controller.Human(source))
            yield return AskForEquipment(source, target, done);
        else
            done(spare ?? equipment[0]);
    }

    private static Card? FindEquipment(Player player, EquipmentKey key)
        => player.GetEquipmentCards().Find(card => Player.IsEquipment(card, key));

    public static bool IsExclusive(Card? card)
        => Player.IsEquipment(card, EquipmentKey.LanQiu) || Player.IsEquipment(card, EquipmentKey.BingHongCha);

    private static void Log(string line) => UI_MainPanel.Instance?.AddLog(line);

    /// <summary>The attack of 篮球, which counts what it has done.</summary>
    public sealed class BasketballSha(Player user) : ShaCard(CardSuit.Spade, 1, true)
    {
        public Player User => user;

        /// <summary>
        /// Filled by RecordBasketballDamage during the strike and read by OnTurnStarted after it.
        /// </summary>
        public int DamageDealt { get; set; }

        public override string DisplayName => "篮球杀";
    }
}

public partial class Player
{
    /// <summary>肘力.</summary>
    public int elbowPoints;

    /// <summary>The collapse of Voskane之力 has come.</summary>
    public bool voskaneLost;
}
