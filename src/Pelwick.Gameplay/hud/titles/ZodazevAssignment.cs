namespace Pelwick.Gameplay;

/// <summary>Who is to receive which title: each seat at most one, and each title one seat.</summary>
public sealed class ZodazevAssignment(IEnumerable<Player> available)
{
    private readonly List<Player> candidates = [.. available.Where(seat => seat.Exists()).Distinct()];
    private readonly Dictionary<ZodazevTitle, Player> assigned = [];

    /// <summary>The title that the next seat gets.</summary>
    public ZodazevTitle Selected { get; private set; } = ZodazevTitle.Doloris;

    public IReadOnlyDictionary<ZodazevTitle, Player> Assigned => assigned;

    public int Required => Math.Min(candidates.Count, ZodazevState.GivenTitles.Length);

    public bool Complete => assigned.Count == Required;

    public bool IsCandidate(Player? player) => player is not null && candidates.Contains(player);

    public ZodazevTitle TitleOf(Player? player)
    {
        foreach (var (title, holder) in assigned)
        {
            if (holder == player)
                return title;
        }
        return ZodazevTitle.None;
    }

    public void Select(ZodazevTitle title)
    {
        if (ZodazevState.GivenTitles.Contains(title))
            Selected = title;
    }

    /// <summary>The seat gives up the title that it had, and the title leaves whoever had it.</summary>
    public void Assign(Player player)
    {
        if (!IsCandidate(player))
            return;
        assigned.Remove(TitleOf(player));
        assigned[Selected] = player;
    }

    /// <summary>Gives the titles that are left to those who have none, all in their order.</summary>
    public void CompleteMissing()
    {
        foreach (var title in ZodazevState.GivenTitles)
        {
            if (!Complete && !assigned.ContainsKey(title) && candidates.Find(seat => TitleOf(seat) == ZodazevTitle.None) is { } seat)
                assigned[title] = seat;
        }
    }
}
