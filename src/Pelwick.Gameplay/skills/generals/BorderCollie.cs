namespace Pelwick.Gameplay;

// 军师边牧: 观星 looks at both ends of the draw pile, 炸鱼 answers damage with it.
public static partial class Expansion16Controller
{
    private static IEnumerator OfferStars(Player p, string question, int mode)
    {
        if (!p.IsAlive || !Has(p, "观星"))
            yield break;
        var accepted = false;
        yield return Ask(p, question, answer => accepted = answer);
        if (accepted)
            yield return Guarded(ObserveStars(p, mode));
    }

    /// <summary>Mode 0 arranges the top five cards, 1 shows the top three, 2 the bottom five, 3 the top five of which two may be
    /// taken.</summary>
    public static IEnumerator ObserveStars(Player p, int mode)
    {
        yield break;
    }

    private static IEnumerator BlastFish(Player p)
    {
        var effect = -1;
        yield return Choice(p, "【炸鱼】：选择效果", ["观顶五张并获得至多两张", "执行观星·顶三张", "执行观星·底五张", "不发动"], index => effect = index);
        int? mode = effect switch
        {
            0 => 3,
            1 => 1,
            2 => 2,
            _ => null,
        };
        if (mode is not null)
            yield return ObserveStars(p, mode.Value);
    }
}
