/*
 * Base of the effect layer in which every effect does nothing, no panel is found and the routines
 * end at once. Battle code can thus call it through the singleton's Instance without asking
 * whether effects are drawn; a subclass overrides what it shows.
 */
namespace Pelwick.Gameplay;

/// <summary>The effect layer over the battle: numbers, arrows, plaques, arrivals.</summary>
public class BattleVfxController : Singleton<BattleVfxController>
{
    /// <summary>Holds the effects. What opens over the table lies beside it.</summary>
    public Node? overlay;

    /// <summary>
    /// Null is a regular answer here, so callers must cope with a player who has no panel.
    /// </summary>
    public virtual BattlePlayerPanel? FindPanel(Player? player) => null;

    public virtual void PlayTargetArrows(Player source, IEnumerable<Player> targets)
    {
    }

    public virtual IEnumerator PlayTargetArrowsUntilVisible(Player source, IEnumerable<Player> targets)
    {
        // Makes this an iterator that ends on its first step, so a caller that waits for it goes
        // straight on.
        yield break;
    }

    public virtual IEnumerator WaitForTargetArrows()
    {
        yield break;
    }

    public virtual void PlayWine(Player user)
    {
    }

    public virtual void ShowCardRepeat(Player user, Card card, int iteration, int total)
    {
    }

    public virtual void ShowSkillActivation(Player? user, string skillName, Color accent)
    {
    }

    public virtual void PlayRevive(Player? target, string label)
    {
    }

    public virtual void PlayShieldHit(Player target, int amount, bool broken)
    {
    }

    public virtual void PlayDamage(Player target, int amount, DamageNature nature)
    {
    }

    public virtual void PlayHeal(Player target, int amount)
    {
    }

    public virtual void PlayHpLoss(Player target, int amount)
    {
    }
}
