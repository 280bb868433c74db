/*
 * Runs two skills as coroutines that the damage flow can wait for. TryXiangGuguGaga lets
 * ChooseTransfer find a heart and a target, gives the card away and makes the target take the
 * damage, reporting through its callback whether the damage was handed on. Afterwards the target
 * draws, or TurnToHeart recolours a card and sets a flag on the seat that blocks further transfers
 * until AllowTransfersAgain clears it. TryXiangGagaDraw is separate: it needs the health from
 * before the damage and offers the damaged seat a card.
 */
namespace Pelwick.Gameplay;

// 香企鹅: 咕咕嘎嘎 hands damage on with a heart, 咕嘎 comforts whoever was spared.
public static partial class NewGeneralsController
{
    private static readonly Color GagaPink = new(1, 0.45f, 0.55f);
    private static readonly Color GagaOrange = new(1, 0.7f, 0.35f);

    /// <summary>咕咕嘎嘎 works again, at the start of anybody's turn.</summary>
    private static void AllowTransfersAgain()
    {
        foreach (var seat in Expansion16Controller.Players)
        {
            if (seat.generalId == GeneralId.XiangPenguin)
                seat.xiangGagaDisabledThisTurn = false;
        }
    }

    /// <summary>咕咕嘎嘎. Each seat hands one damage on no more than once, or two holders would send it back and forth for
    /// ever.</summary>
    public static IEnumerator TryXiangGuguGaga(
        Player owner, int amount, Player? source, bool ignoreArmor, DamageNature nature, Action<bool> completed, bool noDamageCard, List<Player>? passedOnBy)
    {
        // Answers no first, so that each early exit below leaves the caller with false; true
        // follows only once the heart has been given.
        completed(false);
        if (!owner.IsAlive || owner.xiangGagaDisabledThisTurn || owner.GetCard(CardSuit.Heart) is null)
            yield break;
        Card? heart = null;
        Player? target = null;
        yield return ChooseTransfer(owner, (card, seat) => (heart, target) = (card, seat));
        // Both stay null if the choice was declined, and the hand may have changed during the
        // wait, so the heart is checked again before it is given.
        if (!target.Exists() || heart is not { suit: CardSuit.Heart } || !owner.handCards.Contains(heart))
            yield break;

        SkillPresentation.Activate(owner, "咕咕嘎嘎", GagaPink);
        yield return Expansion16Controller.Give(owner, target, heart);
        Expansion16Controller.Log(owner, $"发动【咕咕嘎嘎】，将伤害转移给{target.playerName}");
        completed(true);
        // The owner is added to a new list and the caller's stays as it was: null becomes [A], and
        // if B then hands the damage on, [A, B].
        yield return Guarded(target.TakeDamageAndWait(
            amount, source, ignoreArmor, nature, skipElbowBoost: true, noDamageCard: noDamageCard, passedOnBy: [.. passedOnBy ?? [], owner]));

        // Counted after the damage has been dealt. Without a hand card there is nothing to
        // recolour, so the draw follows unasked.
        var draws = owner.handCards.Count == 0;
        if (!draws)
        {
            // Yes costs nothing when the target is dead: DrawWhatIsMissing then does nothing, and
            // the skill stays enabled.
            var helps = !target.IsAlive || TurnManager.Instance!.AreAllies(owner, target);
            yield return Expansion16Controller.Ask(
                owner, $"【咕咕嘎嘎】：确定让{target.playerName}摸其已损失体力值张牌？取消则将一张手牌转为红桃", yes => draws = yes, helps);
        }
        yield return draws ? DrawWhatIsMissing(owner, target) : TurnToHeart(owner);
    }

    /// <summary>
    /// Leaves done uncalled on a refusal, without candidates or without a chosen seat, which the
    /// caller sees as nulls.
    /// </summary>
    private static IEnumerator ChooseTransfer(Player owner, Action<Card?, Player?> done)
    {
        var accepted = false;
        yield return Expansion16Controller.Ask(owner, "【咕咕嘎嘎】：是否交给其他角色一张红桃牌转移伤害？", yes => accepted = yes);
        if (!accepted)
            yield break;
        var candidates = Victims(owner);
        if (candidates.Count == 0)
            yield break;
        if (!Expansion16Controller.Human(owner))
        {
            done(owner.GetCard(CardSuit.Heart), AnyOf(owner, candidates));
            yield break;
        }
        var hud = UI_MainPanel.Instance!;
        Player? target = null;
        yield return Guarded(hud.WaitForPlayerSelection(candidates.Contains, "【咕咕嘎嘎】：选择伤害转移目标", seat => target = seat));
        if (!target.Exists())
            yield break;
        yield return Guarded(hud.WaitForHandCardSelection(
            owner, card => card.suit == CardSuit.Heart, $"【咕咕嘎嘎】：选择交给{target.playerName}的红桃牌", false, card => done(card, target)));
    }

    private static IEnumerator DrawWhatIsMissing(Player owner, Player target)
    {
        // Uses the health left after the transferred damage: 2 of 4 gives two cards.
        if (target.IsAlive)
            yield return Expansion16Controller.LetDraw(owner, target, target.maxHP - target.currentHP);
    }

    private static IEnumerator TurnToHeart(Player owner)
    {
        Card? card = null;
        if (Expansion16Controller.Human(owner))
            yield return Guarded(UI_MainPanel.Instance!.WaitForHandCardSelection(owner, null, "【咕咕嘎嘎】：选择一张手牌将花色转为红桃", false, picked => card = picked));
        else if (owner.handCards.Count > 0)
            card = Chance.Pick(owner.handCards);
        // Without a card neither suit nor flag changes, so the skill remains usable this turn.
        if (card is null || !owner.handCards.Contains(card))
            yield break;
        card.suit = CardSuit.Heart;
        owner.xiangGagaDisabledThisTurn = true;
        owner.RefreshUI();
        Expansion16Controller.Log(owner, "将一张手牌的花色转为红桃，本回合【咕咕嘎嘎】失效");
    }

    /// <summary>咕嘎, after a damage that has cost its seat no health.</summary>
    public static IEnumerator TryXiangGagaDraw(Player damaged, int beforeHp)
    {
        // Healing counts as a difference too, not just loss.
        if (damaged.currentHP != beforeHp)
            yield break;
        foreach (var owner in Expansion16Controller.Living)
        {
            // Checked anew for each owner, since an earlier one's draw takes time. Computer
            // players help only allies, while others may choose anyone.
            if (!Expansion16Controller.Has(owner, "咕嘎") || (owner.isAI && !Expansion16Controller.Allied(owner, damaged))
                || TurnManager.Instance!.IsDecided)
                continue;
            var accepted = false;
            yield return Expansion16Controller.Ask(owner, $"【咕嘎】：是否令{damaged.playerName}摸一张牌？", yes => accepted = yes);
            if (!accepted || !damaged.IsAlive)
                continue;
            SkillPresentation.Activate(owner, "咕嘎", GagaOrange);
            yield return damaged.DrawCardsAndWait(1);
            Expansion16Controller.Log(owner, $"发动【咕嘎】，令{damaged.playerName}摸一张牌");
        }
    }
}

public partial class Player
{
    [UntilOwnTurn("咕咕嘎嘎")]
    public bool xiangGagaDisabledThisTurn;
}
