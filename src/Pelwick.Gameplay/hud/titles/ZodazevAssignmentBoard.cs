namespace Pelwick.Gameplay;

/// <summary>The window in which titles are given away: a click on a title, then one on a seat at the table.</summary>
public sealed class ZodazevAssignmentBoard : Component
{
    private static readonly Color SelectedLabel = new(0.15f, 0.1f, 0.04f);

    public Text status = null!;
    public Button confirm = null!;
    public Image timeLeft = null!;

    // One for each title that is given away, in their order.
    public Button[] authoredTitles = null!;
    public Text[] authoredLabels = null!;
    public Image[] authoredIcons = null!;

    /// <summary>Mark the titles that have a holder.</summary>
    public Node[] given = null!;

    /// <summary>What each title does.</summary>
    public Text[] effects = null!;

    public Picture availableTitleSprite = null!;
    public Picture selectedTitleSprite = null!;

    [field: NonSerialized]
    public ZodazevAssignment Choice { get; private set; } = null!;

    /// <summary>The board closes, and titles that nobody has find their holders by themselves.</summary>
    public bool Confirmed { get; set; }

    public void Initialize(IEnumerable<Player> candidates)
    {
        Choice = new(candidates);
        for (var i = 0; i < authoredTitles.Length; i++)
        {
            var title = ZodazevState.GivenTitles[i];
            authoredIcons[i].Picture = ZodazevTitleArt.Get(title);
            effects[i].Content = Expansion16Controller.FindSkill(title.ToString())?.Description ?? "";
            authoredTitles[i].OnClick(() => SelectTitle(title));
        }
        confirm.OnClick(() => Confirmed |= Choice.Complete);
        RefreshBoard();
    }

    public void SelectTitle(ZodazevTitle title)
    {
        Choice.Select(title);
        RefreshBoard();
    }

    /// <summary>The title costs its holder a point of health, which not everybody can spare.</summary>
    public bool CanSelect(Player? player) => Choice.IsCandidate(player) && player is { IsAlive: true, maxHP: > 1 };

    public void SelectPlayer(Player player)
    {
        if (!CanSelect(player))
            return;
        GameAudioManager.Instance?.PlayUiClick();
        Choice.Assign(player);
        RefreshBoard();
    }

    private void RefreshBoard()
    {
        for (var i = 0; i < authoredTitles.Length; i++)
        {
            var title = ZodazevState.GivenTitles[i];
            var holder = Choice.Assigned.GetValueOrDefault(title);
            var isSelected = title == Choice.Selected;
            authoredTitles[i].Node.Get<Image>()!.Picture = isSelected ? selectedTitleSprite : availableTitleSprite;
            authoredLabels[i].Content = $"{title}\n{(holder is null ? "未分配" : $"{holder.General.Name}·{holder.seatIndex}号")}";
            authoredLabels[i].Color = isSelected ? SelectedLabel : Color.White;
            given[i].Active = holder is not null;
        }
        status.Content = $"已分配 {Choice.Assigned.Count}/{Choice.Required} · 点击称号，再点场上的武将";
        confirm.Interactable = Choice.Complete;
    }

    // Nothing here calls what follows.
    public static ZodazevAssignmentBoard InitializeLegacy(Node panel, IEnumerable<Player> candidates)
    {
        var board = GameplayAssets.Create<ZodazevAssignmentBoard>("UI/ZodazevAssignment", panel);
        board.Initialize(candidates);
        return board;
    }
}
