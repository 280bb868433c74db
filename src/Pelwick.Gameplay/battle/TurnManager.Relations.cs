namespace Pelwick.Gameplay;

// Who stands with whom, how far apart two seats sit, and who comes next.
public partial class TurnManager
{
    public bool AreAllies(Player? left, Player? right)
    {
        if (!left.Exists() || !right.Exists())
            return false;
        if (left == right)
            return true;
        return identityMatchActive ? RoleRules.IsFriendly(left, right) : TeamRules.AreAllies(left, right);
    }

    /// <summary>Allies as everybody at the table can tell. What fires by itself spares only these: sparing a hidden friend would
    /// give his role away.</summary>
    public bool AreKnownAllies(Player left, Player right)
        => identityMatchActive ? RoleRules.IdentityOwner(left) == RoleRules.IdentityOwner(right) : TeamRules.AreAllies(left, right);

    /// <summary>A friend as this seat itself can tell: a loyalist knows his lord, too.</summary>
    public bool IsKnownFriend(Player self, Player seat)
        => AreKnownAllies(self, seat) || (self.role == Role.Loyalist && RoleRules.IdentityOwner(seat) == RoleRules.CurrentLord);

    /// <summary>The seat wants this one to live: an ally or, until only these two are left, a spy's lord.</summary>
    public bool Protects(Player self, Player seat)
        => AreAllies(self, seat)
            || (seat == RoleRules.CurrentLord && RoleRules.IdentityOwner(self).role == Role.Spy && !RoleRules.IsHostile(self, seat));

    /// <summary>Where two play against two, partners see each other's hands. Seats that are summoned change nothing about it.</summary>
    public bool ArePartners(Player? left, Player? right) => isTwoAgainstTwo && TeamRules.AreAllies(left, right);

    public bool SeesHand(Player self, Player seat) => self == seat || ArePartners(self, seat) || NewFiveController.PublicHand(seat);

    /// <summary>The living seats on this seat's side, without itself.</summary>
    public List<Player> GetAllies(Player? self)
    {
        var allies = new List<Player>();
        foreach (var seat in players)
        {
            if (seat.Exists() && seat != self && seat.IsAlive && AreAllies(self, seat))
                allies.Add(seat);
        }
        return allies;
    }

    /// <summary>The living seats that this seat fights and can reach with cards at present, strangers last: many skills take the
    /// first one.</summary>
    public List<Player> GetEnemies(Player? self)
    {
        var enemies = new List<Player>();
        var known = 0;
        foreach (var seat in players)
        {
            if (!IsEnemy(self, seat))
                continue;
            if (identityMatchActive && RoleRules.IsStranger(self!, seat))
                enemies.Add(seat);
            else
                enemies.Insert(known++, seat);
        }
        return enemies;
    }

    public bool IsEnemy(Player? self, Player? seat)
        => seat.Exists() && seat != self && Expansion16Controller.CanTarget(self, seat)
            && (identityMatchActive ? RoleRules.IsHostile(self, seat) : !AreAllies(self, seat));

    /// <summary>An enemy, and not a stranger whom the lord's side only takes for one.</summary>
    public bool IsKnownEnemy(Player self, Player seat) => IsEnemy(self, seat) && !RoleRules.IsStranger(self, seat);

    /// <summary>The first enemy in attack range, else the first one. The table asks whenever it changes.</summary>
    public Player? GetEnemy(Player? self)
        => players.Find(seat => IsEnemy(self, seat) && IsInAttackRange(self, seat)) ?? players.Find(seat => IsEnemy(self, seat));

    /// <summary>Whether the defeat counts for the killer's streak, which has a banner: a role that the player does not know has no
    /// say in it.</summary>
    public bool IsEnemyForKillStreak(Player killer, Player defeated)
    {
        if (!identityMatchActive)
            return !AreAllies(killer, defeated);
        killer = RoleRules.IdentityOwner(killer);
        defeated = RoleRules.IdentityOwner(defeated);
        if (killer == defeated)
            return false;
        if (!IsRoleKnown(killer) || !IsRoleKnown(defeated))
            return true;
        return killer.role switch
        {
            Role.Lord or Role.Loyalist => defeated.role is Role.Rebel or Role.Spy,
            Role.Rebel => defeated.role != Role.Rebel,
            _ => true,
        };
    }

    private bool IsRoleKnown(Player seat) => seat.roleRevealed || seat == LocalPlayer;

    /// <param name="excludedEquipment">A card that is about to leave: the answer is as if it were gone.</param>
    public int GetDistance(Player? from, Player? to, Card? excludedEquipment = null)
    {
        if (from == to)
            return 0;
        if (from.Exists() && to.Exists() && (IsDrawnCloseBy(from, to) || IsDrawnCloseBy(to, from)))
            return 1;

        var distance = SeatsBetween(from, to);
        if (from.Exists())
        {
            if (Expansion16Controller.Has(from, "马术"))
                distance--;
            if (from.offensiveHorse is { } horse && horse != excludedEquipment)
                distance--;
            if (Expansion16Controller.HasSnowLeopard(from))
                distance -= 2;
        }
        if (to.Exists())
        {
            if (Expansion16Controller.Has(to, "高领"))
                distance++;
            if (to.defensiveHorse is { } horse && horse != excludedEquipment)
                distance++;
        }
        return Math.Max(1, distance);
    }

    private static bool IsDrawnCloseBy(Player holder, Player other)
        => holder.monkeyDamageSourcesThisTurn.Contains(other) && Expansion16Controller.Has(holder, "哈气");

    /// <summary>The shorter way round the table, counting living seats only.</summary>
    private int SeatsBetween(Player? from, Player? to)
    {
        if (players.Count <= 2 || !from.Exists() || !to.Exists() || !from.IsAlive || !to.IsAlive)
            return 1;

        var first = Math.Min(from.seatIndex, to.seatIndex);
        var last = Math.Max(from.seatIndex, to.seatIndex);
        var living = 0;
        var apart = 0;
        foreach (var seat in players)
        {
            if (!seat.Exists() || !seat.IsAlive)
                continue;
            living++;
            if (seat.seatIndex >= first && seat.seatIndex < last)
                apart++;
        }
        return Math.Min(apart, living - apart);
    }

    public int GetAttackRange(Player? player, Card? excludedEquipment = null)
    {
        if (!player.Exists())
            return 1;
        var range = player.weapon is { } weapon && weapon != excludedEquipment ? weapon.AttackRange : 1;
        return range + player.pack.shiPinRangeBonus + player.newFive.contemptRange;
    }

    public bool IsInAttackRange(Player? from, Player? to, Card? excludedEquipment = null)
        => from.Exists() && to.Exists() && from != to
            && GetDistance(from, to, excludedEquipment) <= GetAttackRange(from, excludedEquipment);

    /// <summary>In turn order; the seat itself when nobody else lives.</summary>
    public Player? GetNextAlivePlayer(Player? current)
    {
        var start = current.Exists() ? players.IndexOf(current) : -1;
        for (var step = 1; step <= players.Count; step++)
        {
            var seat = players[(start + step) % players.Count];
            if (seat.Exists() && seat.IsAlive)
                return seat;
        }
        return null;
    }

    /// <summary>Where a delayed trick of this kind may go next; this can be the seat itself.</summary>
    public Player? GetNextAlivePlayerWithoutJudgeCard(Player? current, CardType type)
    {
        var start = current.Exists() ? players.IndexOf(current) : -1;
        if (start < 0)
            return null;
        for (var step = 1; step <= players.Count; step++)
        {
            var seat = players[(start + step) % players.Count];
            if (seat.Exists() && seat.IsAlive && !seat.HasJudgeCard(type))
                return seat;
        }
        return null;
    }

    // Nothing here calls what follows.
    /// <summary>The next living seat if it holds such a card; nobody beyond it is asked.</summary>
    public Player? FindNextPlayerWithCard(Player? start, CardType type)
        => GetNextAlivePlayer(start) is { } next && next.HasCard(type) ? next : null;
}
