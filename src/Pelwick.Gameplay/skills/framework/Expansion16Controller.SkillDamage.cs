namespace Pelwick.Gameplay;

// Damage and attacks that a skill makes without the use of a card from the hand.
public static partial class Expansion16Controller
{
    /// <summary>Damage by a skill. An empty frame keeps it apart from the card use around it: no card deals it, and no
    /// bonus of that card reaches it.</summary>
    public static IEnumerator SkillDamage(Player? target, int amount, Player? source, DamageNature nature)
    {
        if (!CanTarget(source, target))
            yield break;
        TargetArrow(source, target);

        var frame = new UseFrame();
        frames.Add(frame);
        try
        {
            if (ResponseSystem.Instance is { } resolver)
                yield return resolver.DealDamageAndWait(target, amount, source, nature, false);
            else
                yield return target.TakeDamageAndWait(amount, source, nature: nature);
        }
        finally
        {
            Close(frame);
        }
    }

    /// <summary>An attack that a seat is taken to make without using a card: it has no range, nothing is counted, and no skill
    /// hears of a played card.</summary>
    public static IEnumerator Strike(Player attacker, Player target, ShaCard sha)
    {
        sha.IgnoreUsageLimit = true;
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimatePlayedCard(sha, attacker, -1, attacker.KnownTargets([target])));
        else
            TargetArrow(attacker, attacker.KnownTargets([target]));
        if (ResponseSystem.Instance is { } resolver)
            yield return resolver.ResolveCard(sha, attacker, target);
    }

    /// <summary>An attack out of nothing, or made of one real card of the source. It has no range and no limit.</summary>
    public static IEnumerator VirtualSha(Player source, Player? target, string skill, Card? physical = null)
    {
        if (!CanTarget(source, target))
            yield break;

        if (physical is ShaCard { SkillOrigin: "丈八蛇矛", PhysicalSubcards: [var first, var second] } pair)
        {
            AnnounceAttack(source, target, skill, pair);
            pair.SkillOrigin = skill;
            yield return source.UseZhangBaAsShaAndWait(first, second, target, true, pair);
            yield break;
        }

        var sha = physical switch
        {
            null => new ShaCard(CardSuit.Spade, 1, true),
            _ when Card.IsSha(physical.type) => (ShaCard)CardFactory.Create(physical.type, physical.suit, physical.rank),
            _ => new ShaCard(physical.suit, physical.rank),
        };
        sha.IgnoreUsageLimit = true;
        sha.SkillOrigin = skill;
        if (physical is not null)
        {
            if (source.RemoveSpecificCardFromArea(physical) is null)
                yield break;
            sha.PhysicalSubcards.Add(physical);
            CardManager.Instance?.MoveToProcessing(physical);
        }

        var claim = physical?.ClaimVersion;
        try
        {
            AnnounceAttack(source, target, skill, physical);
            if (UI_MainPanel.Instance is { } hud)
                yield return Guarded(hud.AnimatePlayedCard(sha, source, -1, source.KnownTargets([target])));
            else
                BattleVfxController.Instance?.PlayTargetArrows(source, source.KnownTargets([target]));
            yield return ResolveUse(source, sha, [target]);
        }
        finally
        {
            // Also when the use is broken off: the real card must not stay in the middle of the table.
            if (physical is not null && physical.ClaimVersion == claim)
                source.MoveToDiscard(physical);
        }
        if (source.IsAlive)
            yield return OnPlayed(source, sha, used: true, finishNewFive: true);
    }

    /// <summary>The skill may be another seat's, so the log tells who attacks whom.</summary>
    private static void AnnounceAttack(Player source, Player target, string skill, Card? physical)
    {
        SkillPresentation.Activate(source, skill, AnnouncementColor);
        var attack = physical switch
        {
            null => "视为使用【杀】",
            _ when Card.IsSha(physical.type) => $"使用【{physical.DisplayName}】",
            _ => $"将【{physical.DisplayName}】当【杀】使用",
        };
        Log(source, $"因【{skill}】{attack}{source.AimedAt(target)}");
    }
}
