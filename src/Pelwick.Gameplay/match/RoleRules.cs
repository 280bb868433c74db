namespace Pelwick.Gameplay;

/// <summary>
/// The identity game: how roles are dealt, which camp has won, and what computer seats suspect while most roles are
/// still hidden.
/// </summary>
public static class RoleRules
{
    private static readonly HashSet<Player> lordAttackers = [];
    private static readonly HashSet<Player> lordSupporters = [];

    public static Player? CurrentLord { get; private set; }

    public static bool IsIdentityActive => CurrentLord.Exists();

    public static bool IsIdentitySupported(int playerCount) => playerCount is >= 3 and <= 8;

    public static bool TryGetRoleCounts(int playerCount, out int lord, out int loyalist, out int rebel, out int spy)
    {
        lord = 1;
        (loyalist, rebel, spy) = playerCount switch
        {
            3 => (1, 1, 0),
            4 => (1, 2, 0),
            5 => (1, 2, 1),
            6 => (1, 3, 1),
            7 => (2, 3, 1),
            8 => (2, 4, 1),
            _ => (0, 0, 0),
        };
        return IsIdentitySupported(playerCount);
    }

    /// <summary>One role for each seat, the lord first and the others shuffled; empty for an unsupported count.</summary>
    public static List<Role> CreateRoleAssignment(int count)
    {
        if (!TryGetRoleCounts(count, out _, out var loyalist, out var rebel, out var spy))
            return [];

        List<Role> roles =
        [
            .. Enumerable.Repeat(Role.Loyalist, loyalist),
            .. Enumerable.Repeat(Role.Rebel, rebel),
            .. Enumerable.Repeat(Role.Spy, spy),
        ];
        Chance.Shuffle(roles);
        roles.Insert(0, Role.Lord);
        return roles;
    }

    /// <summary>Deals the prepared roles, or fresh ones when they do not fit the table. The first seat is the lord.</summary>
    public static Player? AssignRoles(List<Player> players, List<Role>? prepared)
    {
        if (prepared is null || prepared.Count != players.Count)
            prepared = CreateRoleAssignment(players.Count);
        if (players.Count == 0 || prepared.Count != players.Count)
            return null;

        for (var i = 1; i < players.Count; i++)
        {
            players[i].role = prepared[i];
            players[i].roleRevealed = false;
        }
        var lord = players[0];
        lord.role = Role.Lord;
        lord.roleRevealed = true;
        lord.maxHP++;
        lord.currentHP++;
        return lord;
    }

    public static bool TryResolveIdentityVictory(List<Player> players, out RoleWinCamp winCamp)
    {
        winCamp = RoleWinCamp.None;
        Player? lord = null;
        var anyRole = false;
        foreach (var seat in players)
        {
            if (!seat.Exists())
                continue;
            if (seat.IsLionForm)
                return false;
            if (seat.role == Role.Lord)
                lord ??= seat;
            anyRole |= seat.role is Role.Lord or Role.Loyalist or Role.Rebel or Role.Spy;
        }
        if (!anyRole)
            return false;

        if (lord is not { IsAlive: true })
        {
            winCamp = SpyAloneSurvives(players) ? RoleWinCamp.Spy : RoleWinCamp.RebelCamp;
            return true;
        }

        foreach (var seat in players)
        {
            if (seat.Exists() && seat.IsAlive && seat.role is Role.Rebel or Role.Spy)
                return false;
        }
        winCamp = RoleWinCamp.LordCamp;
        return true;
    }

    /// <summary>Summoned seats have no role of their own and take nothing from a spy who has outlived everybody.</summary>
    private static bool SpyAloneSurvives(List<Player> players)
    {
        var spies = 0;
        foreach (var seat in players)
        {
            if (!seat.Exists() || !seat.IsAlive || seat.role == Role.Lord || IdentityOwner(seat) != seat)
                continue;
            if (seat.role != Role.Spy)
                return false;
            spies++;
        }
        return spies == 1;
    }

    public static void BeginIdentityMatch(List<Player> players)
    {
        EndIdentityMatch();
        CurrentLord = players.Find(seat => seat.Exists() && seat.role == Role.Lord);
    }

    public static void EndIdentityMatch()
    {
        lordAttackers.Clear();
        lordSupporters.Clear();
        CurrentLord = null;
    }

    /// <summary>A summoned seat stands for the seat that summoned it.</summary>
    public static Player IdentityOwner(Player seat)
    {
        if (seat.riderOwner.Exists())
            return seat.riderOwner;
        return seat.generalId == GeneralId.Mama && seat.mamaOwner.Exists() ? seat.mamaOwner : seat;
    }

    /// <summary>What a used card tells of its user's side.</summary>
    public static void NoteUse(Player? user, Player? target, bool helps = false)
    {
        if (Expansion16Controller.Current is { IsAimed: false })
            return;
        if (helps)
            NoteSupport(user, target);
        else
            NoteHostileAction(user, target);
    }

    /// <summary>A skill whose holder has chosen whom it hurts. Other damage tells nothing: it may be an answer, or have been handed on.</summary>
    public static void NoteDamage(Player? target, Player? source) => NoteHostileAction(source, target);

    /// <summary>Whoever harms the lord counts as his enemy for the rest of the match; harming such an enemy helps him.</summary>
    public static void NoteHostileAction(Player? source, Player? target)
    {
        if (!CountsAsIntended(ref source, ref target))
            return;

        if (target == CurrentLord)
        {
            lordAttackers.Add(source!);
            lordSupporters.Remove(source!);
        }
        else if (lordAttackers.Contains(target!) && !lordAttackers.Contains(source!))
        {
            lordSupporters.Add(source!);
        }
    }

    public static void NoteSupport(Player? source, Player? target)
    {
        if (CountsAsIntended(ref source, ref target) && target == CurrentLord && !lordAttackers.Contains(source!))
            lordSupporters.Add(source!);
    }

    /// <summary>Maps both seats to their owners; false when the act says nothing about what its source wants.</summary>
    private static bool CountsAsIntended(ref Player? source, ref Player? target)
    {
        if (!IsIdentityActive || !source.Exists() || !target.Exists())
            return false;
        source = IdentityOwner(source);
        target = IdentityOwner(target);
        return source != target;
    }

    public static bool IsFriendly(Player? observer, Player? target)
    {
        if (!observer.Exists() || !target.Exists())
            return false;
        observer = IdentityOwner(observer);
        target = IdentityOwner(target);
        if (observer == target)
            return true;

        switch (observer.role)
        {
            case Role.Lord or Role.Loyalist:
                if (target == CurrentLord)
                    return true;
                return target.roleRevealed
                    ? target.role == Role.Loyalist
                    : IsPureSupporter(target) && HasUntrustedLordOpponent(observer);
            case Role.Rebel:
                return (target.roleRevealed && target.role == Role.Rebel)
                    || (lordAttackers.Contains(target) && !lordSupporters.Contains(target));
            default:
                return false;
        }
    }

    /// <summary>The observer stands with the lord, and knows the target neither as a friend nor as one who has harmed him.</summary>
    public static bool IsStranger(Player observer, Player target)
        => IdentityOwner(observer).role is Role.Lord or Role.Loyalist && !lordAttackers.Contains(IdentityOwner(target)) && !IsFriendly(observer, target);

    private static bool IsPureSupporter(Player seat) => lordSupporters.Contains(seat) && !lordAttackers.Contains(seat);

    /// <summary>The lord's side trusts a hidden supporter only while somebody else may still be the enemy.</summary>
    private static bool HasUntrustedLordOpponent(Player observer)
    {
        if (TurnManager.Instance is not { } referee)
            return true;
        foreach (var seat in referee.players)
        {
            if (!seat.Exists() || !seat.IsAlive)
                continue;
            var owner = IdentityOwner(seat);
            if (owner == observer || owner == CurrentLord)
                continue;
            if (owner.roleRevealed ? owner.role is Role.Rebel or Role.Spy : !IsPureSupporter(owner))
                return true;
        }
        return false;
    }

    /// <param name="rebelAlive">Has no say: the two seats decide.</param>
    public static bool IsHostile(Player? ai, Player? target, bool rebelAlive = false)
    {
        if (!ai.Exists() || !target.Exists())
            return false;
        ai = IdentityOwner(ai);
        target = IdentityOwner(target);
        if (ai == target || IsFriendly(ai, target))
            return false;
        if (ai.role == Role.None || target.role == Role.None)
            return true;
        if (ai.role == Role.Lord && target.role == Role.Lord)
            return false;

        return ai.role switch
        {
            Role.Lord or Role.Loyalist
                => target != CurrentLord && (!target.roleRevealed || target.role is Role.Rebel or Role.Spy),
            Role.Rebel
                => target.role == Role.Lord || lordSupporters.Contains(target)
                    || (target.roleRevealed && target.role is Role.Loyalist or Role.Spy),
            Role.Spy => target.role != Role.Lord || OnlyTwoRemain(),
            _ => true,
        };
    }

    /// <summary>The spy spares the lord until nobody else is left to be beaten first.</summary>
    private static bool OnlyTwoRemain()
    {
        if (TurnManager.Instance is not { } referee)
            return false;
        var remaining = 0;
        foreach (var seat in referee.players)
        {
            if (seat.Exists() && !seat.IsDead && IdentityOwner(seat) == seat)
                remaining++;
        }
        return remaining < 3;
    }

    public static string RoleName(Role role) => role switch
    {
        Role.Lord => "主公",
        Role.Loyalist => "忠臣",
        Role.Rebel => "反贼",
        Role.Spy => "内奸",
        Role.Landlord => "地主",
        Role.Farmer => "农民",
        _ => "",
    };

    public static string RoleGoalText(Role role) => role switch
    {
        Role.Lord => "胜利条件：消灭所有反贼与内奸",
        Role.Loyalist => "胜利条件：保护主公，消灭所有反贼与内奸",
        Role.Rebel => "胜利条件：杀死主公",
        Role.Spy => "胜利条件：先消灭所有反贼与忠臣，再杀死主公",
        Role.Landlord => "胜利条件：消灭两名农民",
        Role.Farmer => "胜利条件：与另一名农民合作击败地主",
        _ => "",
    };

    public static Color RoleColor(Role role) => role switch
    {
        Role.Lord or Role.Landlord => new Color(0.9f, 0.3f, 0.25f),
        Role.Loyalist => new Color(1, 0.62f, 0.2f),
        Role.Rebel or Role.Farmer => new Color(0.4f, 0.85f, 0.45f),
        Role.Spy => new Color(0.4f, 0.65f, 0.95f),
        _ => Color.White,
    };

    public static string RoleColorHex(Role role) => GameUiTheme.Hex(RoleColor(role));
}
