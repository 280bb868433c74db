namespace Pelwick.Gameplay;

// 苍褐双熊: 双绷 turns round with each use: 阳 evens out health, 阴 evens out hands.
public static partial class Expansion16Controller
{
    private static IEnumerator ChooseBearForm(Player p)
        => Choice(p, "【双绷】：选择初始形态", ["阳：调整体力", "阴：调整手牌"], index => p.pack.bearYang = index == 0);

    /// <summary>双绷·阳: the target brings the source's health to its own.</summary>
    private static IEnumerator BearYang(Player source, Player target)
    {
        int Health() => Math.Min(source.maxHP, target.currentHP);

        var accepted = false;
        yield return Ask(
            target, "【双绷·阳】：令来源体力调整为你的体力并转阴？", answer => accepted = answer, ai: WantsToEvenOut(target, source, source.currentHP, Health()));
        if (!accepted)
            yield break;

        target.pack.bearYang = false;
        Flash(target, "双绷·阳");
        var health = Health();
        if (health < source.currentHP)
            yield return source.LoseHpAndWait(source.currentHP - health);
        else
            source.Heal(health - source.currentHP);
    }

    /// <summary>双绷·阴: the source's hand becomes as large as the holder's.</summary>
    private static IEnumerator BearYin(Player p, Player source)
    {
        var accepted = false;
        yield return Ask(
            p, "【双绷·阴】：令来源手牌数与你相同并转阳？", answer => accepted = answer, ai: WantsToEvenOut(p, source, source.handCards.Count, p.handCards.Count));
        if (!accepted)
            yield break;

        p.pack.bearYang = true;
        Flash(p, "双绷·阴");
        var size = p.handCards.Count;
        if (source.handCards.Count < size)
            yield return LetDraw(p, source, size - source.handCards.Count);

        var excess = source.handCards.Count - size;
        if (excess > 0)
            yield return DiscardExactly(source, [.. source.handCards], excess, "【双绷】：同时选择多余手牌");
    }

    /// <summary>A computer seat lowers its enemies and raises its friends.</summary>
    private static bool WantsToEvenOut(Player bears, Player source, int before, int after)
        => Allied(bears, source) ? after > before : after < before;
}

public sealed partial class Expansion16State
{
    /// <summary>双绷: 阳 while set, 阴 otherwise.</summary>
    public bool bearYang = true;
}
