namespace Pelwick.Gameplay;

// 奶牛猫: 赴阉 lets it live on without health; 王之蔑视 reaches further after every wound.
public static partial class NewFiveController
{
    private static readonly Color FuyanWhite = new(0.75f, 0.9f, 1);
    private static readonly Color ContemptBlue = new(0.65f, 0.83f, 1);

    private static IEnumerator OfferFuyan(Player p)
    {
        var accepted = false;
        yield return Expansion16Controller.Ask(p, "【赴阉】：是否发动限定技？", yes => accepted = yes);
        if (accepted)
            yield return UseFuyan(p);
    }

    public static bool CanUseFuyan(Player p) => !p.newFive.fuyanUsed && Expansion16Controller.InOwnPlayPhase(p);

    /// <summary>赴阉 draws for everybody who can reach the cat; from then on its hand is public.</summary>
    public static IEnumerator UseFuyan(Player p)
    {
        if (p.newFive.fuyanUsed || !p.IsAlive || !Expansion16Controller.Has(p, "赴阉") || TurnManager.Instance is not { } turns)
            yield break;
        var count = 1 + Expansion16Controller.Living.Count(seat => turns.IsInAttackRange(seat, p));
        p.newFive.fuyanUsed = p.newFive.fuyanActive = true;
        Expansion16Controller.Log(p, "发动【赴阉】");
        yield return SkillPresentation.PlaySpecialAndWait(p, "赴阉", FuyanWhite);
        yield return p.DrawCardsAndWait(count);
    }

    public static bool PublicHand(Player? p) => p is { newFive.fuyanActive: true };

    private static IEnumerator AnswerDamageWithFuyan(Player p, bool wasDying)
    {
        var state = p.newFive;
        if (!state.fuyanActive || !wasDying)
            yield break;
        state.fuyanSha++;
        Expansion16Controller.Flash(p, "赴阉·出杀次数+1", playVoice: false);
        if (TurnManager.Instance?.ResolvingTurnPlayer != p)
            yield break;
        state.fuyanTurnSha++;
        p.extraShaUsesForTurn++;
    }

    /// <summary>王之蔑视: when at last everybody reaches everybody, all the reach is lost and 赴阉 begins anew.</summary>
    private static IEnumerator Despise(Player p, Player? source)
    {
        if (!Despises(p))
            yield break;
        AddContempt(p, p);
        if (source.Exists() && source != p)
            AddContempt(p, source);

        var resets = EverybodyReaches(p);
        Expansion16Controller.Flash(p, resets ? "王之蔑视·重置" : "王之蔑视", "王之蔑视");
        if (resets)
        {
            foreach (var seat in Expansion16Controller.Players)
                ForgetContempt(seat);
            EndFuyan(p);
            p.newFive.fuyanUsed = false;
            BattleVfxController.Instance?.PlayGeneralStateChange(p, "王之蔑视·重置", ContemptBlue);
        }
        p.RefreshUI();
    }

    private static bool Despises(Player p) => Owns(p, GeneralId.NaiNiuMao) && Expansion16Controller.Has(p, "王之蔑视");

    private static bool EverybodyReaches(Player p)
    {
        var turns = TurnManager.Instance!;
        var others = Expansion16Controller.Living.FindAll(seat => seat != p);
        return others.Count > 0 && others.TrueForAll(seat => turns.IsInAttackRange(p, seat) && turns.IsInAttackRange(seat, p));
    }

    /// <summary>The next damage by this source would make 王之蔑视 end 赴阉.</summary>
    public static bool EndsFuyan(Player p, Player? source)
    {
        if (!Despises(p))
            return false;
        // The answer is as if the damage had been dealt.
        List<Player> reachers = source.Exists() && source != p ? [p, source] : [p];
        reachers.ForEach(seat => seat.newFive.contemptRange++);
        var ends = EverybodyReaches(p);
        reachers.ForEach(seat => seat.newFive.contemptRange--);
        return ends;
    }

    private static void AddContempt(Player source, Player recipient)
    {
        recipient.newFive.contemptRange++;
        recipient.newFive.contemptSources[source] = recipient.newFive.contemptSources.GetValueOrDefault(source) + 1;
    }

    private static void ForgetContempt(Player p)
    {
        p.newFive.contemptRange = 0;
        p.newFive.contemptSources.Clear();
    }

    private static void EndFuyan(Player p)
    {
        var state = p.newFive;
        p.extraShaUsesForTurn -= state.fuyanTurnSha;
        state.fuyanSha = state.fuyanTurnSha = 0;
        state.fuyanActive = state.sustainedDying = false;
    }

    /// <summary>赴阉 holds death off for a point of the maximum.</summary>
    public static IEnumerator SustainDying(Player p)
    {
        if (!CanBeSustained(p))
            yield break;
        var accepted = false;
        yield return Expansion16Controller.Ask(p, "【赴阉】：减少1点体力上限，保持濒死状态继续存活？", yes => accepted = yes);
        if (!accepted || !CanBeSustained(p))
            yield break;
        p.maxHP--;
        p.newFive.sustainedDying = true;
        Expansion16Controller.Flash(p, "赴阉·濒死存活", playVoice: false);
        p.EnterDyingState();
    }

    private static bool CanBeSustained(Player p)
        => p is { newFive: { fuyanActive: true, sustainedDying: false }, maxHP: > 1, currentHP: <= 0, IsDead: false };

    public static bool Sustained(Player? p) => p is { newFive: { sustainedDying: true, fuyanActive: true }, maxHP: > 0 };

    /// <summary>The reach that the dead seat gave goes with it.</summary>
    public static void OnDeath(Player p)
    {
        foreach (var seat in Expansion16Controller.Players)
        {
            if (seat.newFive.contemptSources.Remove(p, out var given))
                seat.newFive.contemptRange = Math.Max(0, seat.newFive.contemptRange - given);
        }
        ForgetContempt(p);
        EndFuyan(p);
    }

    private static string FuyanStatus(Player p)
        => $"{(p.newFive.fuyanActive ? "赴阉·明牌" : "赴阉·未发动")}{(Sustained(p) ? " 濒死存活" : "")} 出杀+{p.newFive.fuyanSha} 范围+{p.newFive.contemptRange}";
}

public sealed partial class NewFiveState
{
    // 赴阉 and 王之蔑视.
    public bool fuyanUsed;
    public bool fuyanActive;

    /// <summary>赴阉 keeps the dying seat in play.</summary>
    public bool sustainedDying;

    /// <summary>Extra attacks in every turn for the rest of the battle.</summary>
    public int fuyanSha;

    /// <summary>The part of this turn's extra attacks that came from <see cref="fuyanSha"/>.</summary>
    public int fuyanTurnSha;
    public int contemptRange;

    /// <summary>How much of <see cref="contemptRange"/> each holder of 王之蔑视 gave.</summary>
    public readonly Dictionary<Player, int> contemptSources = [];
}
