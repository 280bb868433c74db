namespace Pelwick.Gameplay;

// 耄耋: nine lives with one health point each, and a hiss that hits back.
public partial class TurnManager
{
    private const float RevivalPause = 0.35f;

    private static readonly Color NineLivesAmber = new(0.85f, 0.55f, 0.15f);
    private readonly Queue<Player> pendingMaoRevivals = [];
    private Player? revivingMao;
    private bool resolvingMaoRevival;

    public bool HasPendingLifeTransition => resolvingMaoRevival || pendingMaoRevivals.Count > 0;

    /// <summary>The seat is dead for now and comes back with its next life.</summary>
    public bool IsAwaitingLifeTransition(Player? player)
        => player.Exists() && (player == revivingMao || pendingMaoRevivals.Contains(player));

    /// <summary>Brings the seats with lives left back to the table, one after another.</summary>
    public IEnumerator ResolveLifeTransitions()
    {
        if (resolvingMaoRevival)
            yield break;

        resolvingMaoRevival = true;
        try
        {
            while (pendingMaoRevivals.TryDequeue(out var next))
            {
                if (!next.Exists())
                    continue;
                revivingMao = next;
                yield return next.LoseAllCardsToDiscardPileAndWait();
                if (UI_MainPanel.Instance.Exists())
                    yield return Wait.RealSeconds(RevivalPause);

                handledDeaths.Remove(next);
                if (next.maxHP < 1)
                {
                    revivingMao = null;
                    HandlePlayerDeath(next);
                    continue;
                }

                next.lastDamageSource = null;
                next.ReviveForNewLife(1);
                SkillPresentation.Activate(next, "九命", NineLivesAmber);
                BattleVfxController.Instance?.PlayRevive(next, "九命·复活");
                yield return next.DrawCardsAndWait(next.initialHandCount);
                yield return Guarded(ZodazevController.AfterDeathResolved(next));
                revivingMao = null;
                UI_MainPanel.Instance?.AddLog($"{next.playerName}发动【九命】，剩余{next.maoLives}条命");
            }
        }
        finally
        {
            revivingMao = null;
            resolvingMaoRevival = false;
        }
    }

    /// <summary>九命: while lives are left, the seat dies only for a moment.</summary>
    public static bool HasAnotherLife(Player cat)
        => cat is { maxHP: > 0, maoLives: > 1, generalId: GeneralId.MaoDie } && Expansion16Controller.Has(cat, "九命");

    private void LoseOneOfNineLives(Player defeated)
    {
        if (!HasAnotherLife(defeated))
            return;
        defeated.maoLives--;
        defeated.maoHaqi = 0;
        pendingMaoRevivals.Enqueue(defeated);
        defeated.MarkDead();
        pendingVictoryCheck = true;
    }
}

public static partial class NewGeneralsController
{
    /// <summary>From here on 脊背龙 always hits, and at any distance.</summary>
    private const int HissesUntilCertain = 3;

    private static readonly Color HissYellow = new(1, 0.92156863f, 0.015686275f);
    private static readonly Color AsphaltBrown = new(0.35f, 0.28f, 0.12f);

    /// <summary>哈气 and 脊背龙: whoever aims at the cat may be hit, before the card takes effect.</summary>
    private static IEnumerator CatHiss(Player source, Player target)
    {
        if (source == target || !source.IsAlive || !target.IsAlive || !IsHissedAt(source, target))
            yield break;

        target.maoHaqi++;
        target.RefreshUI();
        var isCertain = target.maoHaqi >= HissesUntilCertain;
        var strikes = isCertain || Chance.Value < 0.5f;
        Expansion16Controller.Log(target, $"积攒哈气：{target.maoHaqi}{(strikes ? "，反击造成1点伤害" : "，此次未反击")}");
        SkillPresentation.Activate(target, isCertain ? "脊背龙" : "哈气", HissYellow);
        if (strikes)
            yield return source.TakeDamageAndWait(1, target, noDamageCard: true);
    }

    /// <summary>Whoever aims at the cat is in reach of its 哈气.</summary>
    public static bool IsHissedAt(Player source, Player cat)
        => cat.generalId == GeneralId.MaoDie && Expansion16Controller.Has(cat, "哈气")
            && (cat.maoHaqi >= HissesUntilCertain || TurnManager.Instance?.GetDistance(source, cat) == 1);

    /// <summary>化作沥青: every horse that is put on costs it a life.</summary>
    private static void TurnCatToAsphalt(Card card)
    {
        if (!card.IsHorse || TurnManager.Instance is not { } turns)
            return;
        foreach (var cat in Expansion16Controller.Living)
        {
            if (!DiesOfHorses(cat))
                continue;
            Expansion16Controller.Log(cat, "触发【化作沥青】，阵亡一次");
            SkillPresentation.Activate(cat, "化作沥青", AsphaltBrown);
            cat.lastDamageSource = null;
            cat.currentHP = 0;
            turns.HandlePlayerDeath(cat);
        }
    }

    public static bool DiesOfHorses(Player cat) => cat.generalId == GeneralId.MaoDie && Expansion16Controller.Has(cat, "化作沥青");
}

public partial class Player
{
    public int maoLives = 9;

    /// <summary>哈气 gathered in this life.</summary>
    public int maoHaqi;
}
