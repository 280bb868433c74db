namespace Pelwick.Gameplay;

// Whether and how to use the skills that need a plan.
public static partial class AiStrategy
{
    private const int MostPlaysForeseen = 8;

    /// <summary>Close to death a peach comes before every skill but the one that heals.</summary>
    public static bool ShouldUseActiveSkill(Player player, string skill)
        => TakesWhatComes(player)
            || ((skill == "味真足" || player.currentHP > 1 || player.GetCard(CardType.Tao) is not { } peach || !player.CanPlayCard(peach, player))
                && Expansion16Controller.AiWants(player, skill));

    /// <summary>Whether the cheapest of these cards is worth less than the limit.</summary>
    public static bool CanPayLessThan(Player player, int limit, List<Card> cards) => SkillCost(player, ChooseSkillCost(player, cards)) < limit;

    /// <summary>How many more cards the actor will play in this phase, as an observer would guess.</summary>
    public static int EstimateRemainingPlays(Player? actor, Player? observer, bool afterWine)
    {
        if (!actor.Exists() || !actor.IsAlive || Expansion16Controller.HandBlocked(actor))
            return 0;
        // An opponent sees only the backs of the cards.
        if (observer.Exists() && !Expansion16Controller.Allied(observer, actor))
            return Math.Min(3 * Math.Max(actor.handCards.Count - 1, 0) / 5, 6);

        var isUnlimited = actor.HasUnlimitedSha
            || actor.handCards.Exists(card => Player.IsEquipment(card, EquipmentKey.ZhuGeLianNu) && EvaluateCardAction(actor, card) is not null);
        var attacksLeft = isUnlimited ? actor.handCards.Count : AttacksLeft(actor);
        var plays = 0;
        foreach (var card in actor.handCards)
        {
            if (afterWine && card.type == CardType.Jiu)
                continue;
            var isAttack = Card.IsSha(card.type);
            var isPlayed = EvaluateCardAction(actor, card) is not null;
            if (!isAttack && isPlayed)
            {
                plays += card.type == CardType.WuZhongShengYou ? 2 : 1;
                continue;
            }
            if (attacksLeft > 0 && (isAttack ? isPlayed : actor.CanConvertToSha(card) && Evaluate(actor, card, isConvertedSha: true) is not null))
            {
                attacksLeft--;
                plays++;
            }
        }
        return Math.Min(plays, MostPlaysForeseen);
    }

    private static int AttacksLeft(Player player) => player.extraShaUsesForTurn + (player.HasUsedShaThisTurn ? 0 : 1);
}
