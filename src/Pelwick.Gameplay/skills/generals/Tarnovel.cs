namespace Pelwick.Gameplay;

// Tarnovel: 武圣 makes attacks of red cards, 怒斩 hits harder the more attacks its target holds.
public static partial class FiveTigerRules
{
    private static readonly Color WrathOrange = new(0.95f, 0.42f, 0.22f);

    /// <summary>武圣: a diamond reaches every seat; so does anything from the bow of 烈弓.</summary>
    public static bool IgnoresDistance(Player p, Card? card)
        => Expansion16Controller.Has(p, "烈弓")
            || (card is { IsColorless: false, suit: CardSuit.Diamond } && Expansion16Controller.Has(p, "武圣"));

    /// <summary>武圣 lets a heart hit harder. Hands the extra damage to <paramref name="done"/>.</summary>
    public static IEnumerator OptionalShaBonus(Player attacker, Card sha, Action<int> done)
    {
        var accepted = false;
        if (sha is { IsColorless: false, suit: CardSuit.Heart } && Expansion16Controller.Has(attacker, "武圣"))
        {
            // Whoever made the attack with the skill wants its strength too.
            if (sha.SkillOrigin == "武圣")
                accepted = true;
            else
                yield return Expansion16Controller.OfferSkill(attacker, "武圣", "是否令此红桃杀伤害+1", yes => accepted = yes);
        }
        if (accepted)
            Expansion16Controller.Flash(attacker, "武圣");
        done(accepted ? 1 : 0);
    }

    /// <summary>怒斩.</summary>
    private static int Wrath(Player attacker, Player target)
        => Expansion16Controller.Has(attacker, "怒斩")
            ? AnnounceBonus(attacker, "怒斩", target.handCards.Count(card => Card.IsSha(card.type)))
            : 0;

    private static int AnnounceBonus(Player attacker, string skill, int bonus)
    {
        if (bonus > 0)
        {
            SkillPresentation.Activate(attacker, skill, WrathOrange);
            Expansion16Controller.Log(attacker, $"【{skill}】伤害+{bonus}");
        }
        return bonus;
    }
}
