/*
 * One class serves both cards, and the type picks category, text, targeting and effect. Use sends
 * 土豆 to its user, whatever target is passed, and every other type to the target. Both effects are
 * coroutines that hand choices, card moves and logging to Expansion16Controller.
 */
namespace Pelwick.Gameplay;

/// <summary>土豆 and 成吉思鸡: cards that skills make and that leave the game when they are discarded.</summary>
public sealed class Expansion16Card : Card
{
    public Expansion16Card(CardType type)
        : this(type, (CardSuit)Chance.Range(0, 4), Chance.Range(1, 14))
    {
    }

    /// <summary>
    /// DestroyOnDiscard is set here, and the random constructor chains to this one, so no instance
    /// lacks it.
    /// </summary>
    public Expansion16Card(CardType type, CardSuit suit, int rank)
        : base(type, suit, rank, type == CardType.Potato ? CardCategory.Trick : CardCategory.Basic)
        => DestroyOnDiscard = true;

    public override string ShortDescription => type == CardType.Potato
        ? "对自己使用，选择花色，从牌堆随机获得一张该花色牌；使用后销毁"
        : "令一名角色摸4张牌，体力上限+2，回复2点体力，出杀次数永久+1；使用后销毁";

    public override bool RequiresTarget => type == CardType.ChengJiSiJi;

    public override IEnumerator Use(Player user, Player target)
        => type == CardType.Potato ? UsePotato(user) : UseChicken(target);

    private IEnumerator UsePotato(Player user)
    {
        // The user is also the target here; without a resolver nobody can negate the trick.
        if (ResponseSystem.Instance is { } resolver)
        {
            var negated = false;
            yield return resolver.TryNegateTrick(this, user, user, answer => negated = answer);
            if (negated)
                yield break;
        }

        // Stays -1 when no choice is reported, and then no card is drawn.
        var suit = -1;
        // The names must keep the order of CardSuit, because the chosen index is cast to it.
        yield return Expansion16Controller.Choice(user, "【土豆】：选择获得牌的花色", ["黑桃", "红桃", "梅花", "方块"], index => suit = index, 1);
        if (suit < 0)
            yield break;
        // Null when there is no CardManager; Gain then does nothing.
        var found = CardManager.Instance?.DrawRandomMatching(card => card.suit == (CardSuit)suit);
        yield return Expansion16Controller.Gain(user, found);
    }

    private static IEnumerator UseChicken(Player target)
    {
        if (!target.Exists() || !target.IsAlive)
            yield break;

        yield return target.DrawCardsAndWait(4);
        // The maximum rises before the healing, so a seat at 4 of 4 has room for both points.
        Expansion16Controller.RaiseMax(target, "成吉思鸡", 2);
        target.Heal(2);
        target.pack.permanentSha++;
        // During the target's own play phase the current turn's allowance is raised as well.
        if (TurnManager.Instance is { } turns && turns.IsInOwnPlayPhase(target))
            target.extraShaUsesForTurn++;
        target.RefreshUI();
        Expansion16Controller.Log(target, "食用【成吉思鸡】，本局出杀次数永久+1");
    }
}
