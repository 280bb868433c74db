namespace Pelwick.Gameplay;

// Cards that a skill lets a seat use from a pile on a general, fresh from a judgment or out of another's hand.
public static partial class Expansion16Controller
{
    /// <summary>As long as it is open, the rules take this one card as one that the seat may use. Cards used in the meantime are
    /// not affected, and uses may lie in one another.</summary>
    private sealed class PileUse : IDisposable
    {
        private readonly Expansion16State pack;
        private readonly Card card;
        private readonly (Card? Card, bool Free, bool IgnoreCount, bool AttackIsFree) before;

        /// <param name="free">Distance and number do not matter.</param>
        /// <param name="ignoreCount">An attack or a wine is neither refused by the limit of the turn nor counted. For attacks this
        /// always holds outside the user's own play phase.</param>
        public PileUse(Player user, Card card, bool free = false, bool ignoreCount = false)
        {
            (pack, this.card) = (user.pack, card);
            before = (pack.pileUseCard, pack.pileUseFree, pack.pileUseIgnoreCount, card is ShaCard { IgnoreUsageLimit: true });
            (pack.pileUseCard, pack.pileUseFree, pack.pileUseIgnoreCount) = (card, free, ignoreCount);
            if (card is ShaCard attack)
                attack.IgnoreUsageLimit |= free || ignoreCount || !InOwnPlayPhase(user);
        }

        public void Dispose()
        {
            (pack.pileUseCard, pack.pileUseFree, pack.pileUseIgnoreCount) = (before.Card, before.Free, before.IgnoreCount);
            if (card is ShaCard attack)
                attack.IgnoreUsageLimit = before.AttackIsFree;
        }
    }

    /// <summary>Whether the seat may use this card on the target now. A card that needs no target is used on oneself.</summary>
    private static bool IsLegalTarget(Player user, Card card, Player target)
        => (card.RequiresTarget || card.type == CardType.TieSuoLianHuan || target == user)
            && card.CanUseInPlayPhase(user, target) && user.CanPlayCard(card, target)
            && (card.type != CardType.JieDaoShaRen || BorrowedSwordVictims(user, target).Count > 0);

    private static List<Player> BorrowedSwordVictims(Player user, Player holder)
        => Living.FindAll(seat => CanTarget(user, seat) && user.CanUseBorrowedSword(holder, seat));

    /// <summary>On whom the card is used; nobody is asked where only one seat is possible. For 借刀杀人 the victim follows the
    /// holder of the weapon.</summary>
    /// <param name="mandatory">Nobody gets out of the questions.</param>
    /// <param name="mayLapse">Whoever has picked nobody when the time runs out uses the card on nobody, not on the first seat.</param>
    private static IEnumerator PickTargets(Player user, Card card, List<Player> legal, int most, string prompt, string victimPrompt, Action<List<Player>> done, bool mandatory, bool mayLapse = false)
    {
        var friendly = card.type is CardType.Tao or CardType.WaiMai or CardType.ChengJiSiJi;
        List<Player> targets = [];
        var confused = IsConfusedUse(user, card);
        if (most > 1)
            yield return PickPlayers(user, legal, prompt, 1, most, seats => targets = seats, friendly, mandatory, secret: confused);
        else if (legal.Count == 1)
            targets = [legal[0]];
        else
            yield return PickPlayer(user, legal, prompt, seat => targets = seat.Exists() ? [seat] : [], friendly, mandatory, secret: confused);
        var picksFirst = mandatory && !mayLapse;
        if (targets.Count == 0 && picksFirst)
            targets = legal.GetRange(0, 1);

        if (card.type == CardType.JieDaoShaRen && targets is [var holder])
        {
            var victims = BorrowedSwordVictims(user, holder);
            Player? victim = null;
            yield return PickPlayer(user, victims, victimPrompt, seat => victim = seat, mandatory: mandatory, secret: confused);
            victim = victim.OrNone() ?? (picksFirst ? victims.FirstOrDefault() : null);
            targets = victim is null ? [] : [holder, victim];
        }
        done(targets);
    }

    /// <summary>Uses a card that has left its place and lies in no hand.</summary>
    private static IEnumerator UseLoose(Player user, Card card, List<Player> targets, bool free, bool ignoreCount)
    {
        var deferredPlayPhases = new Queue<Player>();
        using (new PileUse(user, card, free, ignoreCount))
            yield return user.ResolveAndPutAway(card, -1, targets, deferredPlayPhases);
        yield return user.FinishUse(card, deferredPlayPhases);
        yield return Guarded(PardovenController.ResolvePending());
        user.RefreshUI();
    }
}
