namespace Pelwick.Gameplay;

// 苍诏: 天皇征讨 sends seats at each other, 鼓舞士气 pays health for a volley, 天皇诏令 binds one seat for good.
public static partial class Expansion16Controller
{
    private static bool CanConquer(Player p) => AnyOther(p, other => !p.pack.征讨.Contains(other) && CanTarget(p, other));

    private static bool WantsToConquer(Player p)
        => !AiStrategy.IsAtLastHealth(p) && WeakestOfSide(p, Conscripts(p), friendly: false).Any(seat => IsWorthCalling(p, seat));

    private static List<Player> Conscripts(Player p) => Living.FindAll(seat => seat != p && !p.pack.征讨.Contains(seat));

    /// <summary>Whoever still holds a card may strike the emperor with it. A stranger may be a friend, though, and where everybody fights
    /// for himself, an enemy may rather strike somebody else.</summary>
    private static bool IsWorthCalling(Player p, Player seat)
        => seat.handCards.Count == 0 || (RoleRules.IsIdentityActive
            ? RoleRules.IsStranger(p, seat)
            : AnyOther(seat, other => TurnManager.Instance!.IsEnemy(p, other) && !TurnManager.Instance.AreAllies(seat, other)));

    /// <summary>天皇征讨: the conscript attacks a seat in its range, or is attacked itself.</summary>
    public static IEnumerator Conquest(Player p)
    {
        Player? conscript = null;
        yield return PickPlayer(p, Conscripts(p), "【天皇征讨】：选择角色", seat => conscript = seat, ai: seat => IsWorthCalling(p, seat));
        if (!conscript.Exists())
            yield break;

        p.pack.征讨.Add(conscript);
        Flash(p, "天皇征讨");
        Log(p, $"【天皇征讨】令{conscript.playerName}摸一张牌");
        yield return conscript.DrawCardsAndWait(1);

        var victims = Living.FindAll(conscript.MayStrikeInRange);
        var obeys = false;
        if (victims.Count > 0 && ResponseSystem.Instance?.FindShaResponseCard(conscript) is not null)
        {
            yield return Ask(
                conscript, "【天皇征讨】：使用一张杀？拒绝将被征讨者出杀", answer => obeys = answer,
                ai: victims.Exists(TurnManager.Instance!.GetEnemies(conscript).Contains));
        }

        Card? sha = null;
        Player? victim = null;
        if (obeys)
            yield return PickSha(conscript, "选择用于征讨的杀，可发动丈八蛇矛", card => sha = card);
        if (sha is not null)
            yield return PickPlayer(conscript, victims, "【天皇征讨】：选择杀的目标", seat => victim = seat);
        if (victim.Exists())
            yield return VirtualSha(conscript, victim, "天皇征讨", sha);
        else
            yield return VirtualSha(p, conscript, "天皇征讨");
    }

    private static bool CanDecree(Player p) => p.role == Role.Lord && !p.pack.decreeUsed && AnyOther(p, other => SameFaction(p, other));

    private static bool WantsToDecree(Player p) => AnyOther(p, other => SameFaction(p, other) && CanTarget(p, other) && Allied(p, other));

    /// <summary>天皇诏令 binds a seat of the lord's faction for good.</summary>
    private static IEnumerator Decree(Player p)
    {
        var faction = Living.FindAll(seat => seat != p && SameFaction(p, seat));
        Player? bound = null;
        yield return PickPlayer(p, faction, "【天皇诏令】：选择永久绑定角色", seat => bound = seat, friendly: true);
        if (!bound.Exists())
            yield break;

        p.pack.decreeUsed = true;
        p.pack.decreeTarget = bound;
        Log(p, $"发动【天皇诏令】，绑定{bound.playerName}");
        yield return SkillPresentation.PlaySpecialAndWait(p, "天皇诏令", SceneGold);
    }

    private static bool SameFaction(Player a, Player b) => a.General.Faction == b.General.Faction;

    /// <summary>鼓舞士气: health for cards of the own faction, and a 万箭齐发 out of nothing.</summary>
    private static IEnumerator RaiseMorale(Player p)
    {
        Flash(p, "鼓舞士气");
        yield return p.LoseHpAndWait(1);
        if (!p.IsAlive)
            yield break;

        var faction = Living.FindAll(seat => SameFaction(p, seat));
        List<Player> inspired = [];
        yield return PickPlayers(p, faction, "【鼓舞士气】：同时选择任意名同势力角色摸牌", 0, faction.Count, seats => inspired = seats, friendly: true);
        if (inspired.Count > 0)
            Log(p, $"【鼓舞士气】令{string.Join("、", inspired.Select(seat => seat.playerName))}摸一张牌");
        foreach (var seat in inspired)
        {
            TargetArrow(p, seat);
            yield return seat.DrawCardsAndWait(1);
        }

        var volley = CardFactory.Create(CardType.WanJianQiFa, CardSuit.Spade, 1);
        volley.VirtualColorless = true;
        Log(p, $"因【鼓舞士气】视为使用【{volley.DisplayName}】");
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimatePlayedCard(volley, p, -1));
        yield return ResolveUse(p, volley, [p]);
        yield return OnPlayed(p, volley, used: true, finishNewFive: true);
    }
}

public sealed partial class Expansion16State
{
    /// <summary>天皇征讨: seats already chosen this turn.</summary>
    [ThisTurn("天皇征讨")]
    public readonly HashSet<Player> 征讨 = [];

    // Once a battle.
    public bool decreeUsed;

    /// <summary>The seat bound for good by 天皇诏令.</summary>
    public Player? decreeTarget;
}
