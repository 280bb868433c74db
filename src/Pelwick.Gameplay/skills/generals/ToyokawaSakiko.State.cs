namespace Pelwick.Gameplay;

/// <summary>The titles of ToyokawaSakiko; a seat may hold several.</summary>
[Flags]
public enum ZodazevTitle
{
    None = 0,
    Veviravuzu = 1,
    Doloris = 2,
    Mortis = 4,
    Timoris = 8,
    Amoris = 16,
    Zodazev = 32,
}

/// <summary>Who holds which title of one owner, and which of them have had their effect in the present cycle.</summary>
public sealed class ZodazevState
{
    /// <summary>Those that the owner hands out, in the order in which everything goes through them.</summary>
    public static readonly ZodazevTitle[] GivenTitles = [ZodazevTitle.Doloris, ZodazevTitle.Mortis, ZodazevTitle.Timoris, ZodazevTitle.Amoris];

    private const ZodazevTitle AllGiven = ZodazevTitle.Doloris | ZodazevTitle.Mortis | ZodazevTitle.Timoris | ZodazevTitle.Amoris;

    /// <summary>In the order in which the seats got their first title. A seat stays when it has lost them.</summary>
    private readonly OrderedDictionary<Player, ZodazevTitle> titles = [];

    private readonly HashSet<Player> received = [];
    private readonly HashSet<Player> sacrificeUsed = [];

    [ThisTurn("Doloris")]
    private readonly HashSet<Player> dolorisUsed = [];

    [ThisTurn("Timoris")]
    private readonly HashSet<Player> timorisUsed = [];

    public ZodazevState(Player owner)
    {
        ArgumentNullException.ThrowIfNull(owner);
        Owner = owner;
        titles[owner] = ZodazevTitle.Veviravuzu;
    }

    public Player Owner { get; }

    /// <summary>炸团 has happened.</summary>
    public bool Awakened { get; private set; }

    /// <summary>重组Zodazev has been used.</summary>
    public bool Reassembled { get; set; }

    /// <summary>Cards played in answer by whoever holds Zodazev, since it last paid.</summary>
    public int ZodazevPlayedCount { get; set; }

    /// <summary>The given titles that have had their effect in the present cycle.</summary>
    public ZodazevTitle Triggered { get; private set; }

    /// <summary>The owner's own titles count for the cycle, and an idle round costs it nothing.</summary>
    public bool VeviravuzuEnhanced { get; private set; }

    public bool VeviravuzuActivatedThisRound { get; private set; }

    public ZodazevTitle TitlesOf(Player? player) => player is null ? ZodazevTitle.None : titles.GetValueOrDefault(player);

    public bool Has(Player? player, ZodazevTitle title) => (TitlesOf(player) & title) != 0;

    /// <summary>The seat was given a title once, whether or not it still has it.</summary>
    public bool Received(Player? player) => player is not null && received.Contains(player);

    /// <summary>The seat has been asked whether it takes a blow for the owner.</summary>
    public bool SacrificeUsed(Player? player) => player is not null && sacrificeUsed.Contains(player);

    public void UseSacrifice(Player player) => sacrificeUsed.Add(player);

    /// <summary>The seat's Doloris has had its effect in this turn.</summary>
    public bool DolorisUsed(Player? player) => player is not null && dolorisUsed.Contains(player);

    public void UseDoloris(Player player) => dolorisUsed.Add(player);

    public bool TimorisUsed(Player? player) => player is not null && timorisUsed.Contains(player);

    public void UseTimoris(Player player) => timorisUsed.Add(player);

    public void ResetTurn() => SkillMemoryAttribute.Forget<ThisTurnAttribute>(this);

    public void ResetRound() => VeviravuzuActivatedThisRound = false;

    public void MarkVeviravuzuActivated() => VeviravuzuActivatedThisRound = true;

    /// <summary>One title for each seat that can spare a point of maximum health, and one seat for each title.</summary>
    public bool Give(Player? player, ZodazevTitle title)
    {
        if (player is null || player == Owner || player.maxHP < 2 || !GivenTitles.Contains(title)
            || titles.Values.Any(held => (held & title) != 0) || !received.Add(player))
            return false;
        titles[player] = TitlesOf(player) | title;
        return true;
    }

    /// <summary>Notes that a title has had its effect.</summary>
    /// <returns>Whether that completes the cycle, and a new one begins.</returns>
    public bool NoteTrigger(Player? holder, ZodazevTitle title)
    {
        if (holder is not { IsAlive: true } || !Has(holder, title & AllGiven) || !Has(Owner, ZodazevTitle.Veviravuzu)
            || (holder == Owner && !VeviravuzuEnhanced))
            return false;
        Triggered |= title;
        return TryCompleteCycle();
    }

    /// <summary>The cycle is complete when every title that a living seat holds has had its effect.</summary>
    public bool TryCompleteCycle()
    {
        if (!Has(Owner, ZodazevTitle.Veviravuzu))
            return false;
        var required = ZodazevTitle.None;
        foreach (var (holder, held) in titles)
        {
            if (holder.IsAlive && (holder != Owner || VeviravuzuEnhanced))
                required |= held & AllGiven;
        }
        if (required == ZodazevTitle.None || (required & ~Triggered) != 0)
            return false;
        Triggered = ZodazevTitle.None;
        return true;
    }

    /// <returns>The seats that lose a title, the dead among them.</returns>
    public List<Player> TakeGivenTitlesForAwakening()
    {
        if (Awakened)
            return [];
        Awakened = true;
        Triggered = ZodazevTitle.None;
        List<Player> holders = [.. titles.Where(entry => (entry.Value & AllGiven) != 0).Select(entry => entry.Key)];
        foreach (var holder in holders)
            titles[holder] &= ~AllGiven;
        return holders;
    }

    public void GainAllGivenTitles()
    {
        titles[Owner] |= AllGiven;
        VeviravuzuEnhanced = true;
    }

    public void ReplaceVeviravuzu()
    {
        titles[Owner] = (titles[Owner] & ~ZodazevTitle.Veviravuzu) | ZodazevTitle.Zodazev;
        Triggered = ZodazevTitle.None;
    }
}
