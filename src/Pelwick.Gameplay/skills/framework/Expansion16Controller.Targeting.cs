namespace Pelwick.Gameplay;

// The moment at which a card finds its target, and the targets that 蛊惑 draws by chance.
public static partial class Expansion16Controller
{
    /// <summary>Skills that answer to being targeted; once for each seat and use.</summary>
    public static IEnumerator OnTarget(Player source, Player target, Card card)
    {
        if (!CanTarget(source, target))
            yield break;

        var frame = Current;
        if (frame is not null)
        {
            if (!frame.targeted.Add(target))
                yield break;
            yield return Guarded(NewFiveController.OnTarget(source, target, frame));
        }

        if (DamageCard(card) || card.IsDelayedTrick)
            RoleRules.NoteUse(source, target);

        if (frame is not null && Card.IsSha(card.type))
        {
            var effect = new FiveTigerRules.ShaEffect();
            frame.shaEffects[target] = effect;
            yield return Guarded(FiveTigerRules.OnShaTargeted(source, target, effect));
        }

        if (target != source && target.pack.bearYang && (Card.IsSha(card.type) || card.category == CardCategory.Trick)
            && source.IsAlive && target.IsAlive && Has(target, "双绷"))
            yield return Guarded(BearYang(source, target));
        if (target.pack.wine && source.handCards.Count > 0 && Has(source, "啤酒洗礼"))
            yield return Guarded(GiveToDrunk(source, target));
    }
}
