namespace Pelwick.Gameplay;

// Cards that are used from a pile on a general or fresh from a judgment, without ever having been in the user's hand.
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
        /// <param name="ignoreCount">An attack or a wine is neither refused by the limit of the turn nor counted.</param>
        public PileUse(Player user, Card card, bool free, bool ignoreCount)
        {
            (pack, this.card) = (user.pack, card);
            before = (pack.pileUseCard, pack.pileUseFree, pack.pileUseIgnoreCount, card is ShaCard { IgnoreUsageLimit: true });
            (pack.pileUseCard, pack.pileUseFree, pack.pileUseIgnoreCount) = (card, free, ignoreCount);
            if (card is ShaCard attack)
                attack.IgnoreUsageLimit |= free || ignoreCount;
        }

        public void Dispose()
        {
            (pack.pileUseCard, pack.pileUseFree, pack.pileUseIgnoreCount) = (before.Card, before.Free, before.IgnoreCount);
            if (card is ShaCard attack)
                attack.IgnoreUsageLimit = before.AttackIsFree;
        }
    }
}
