/*
 * Lists the player's holdings in rows and describes the selected one beside them. Holdings is the
 * table behind it all: row i shows entry i, and each entry carries a function that reads its
 * current amount. Tabs set filter, rows set selected, and both end in Refresh, which redraws the
 * rows, tabs, details and buttons. Use spends an experience pack and reports the gain in the hint.
 */
namespace Pelwick.Gameplay;

/// <summary>Everything that the player owns and can spend; experience packs are used here.</summary>
public sealed class AuthoredInventoryPage() : AuthoredScenePage("Inventory page")
{
    /// <summary>
    /// Filters are tab positions: 0 shows everything, 1 the things, and the remaining tab, 2, the
    /// materials.
    /// </summary>
    private const int All = 0;
    private const int Things = 1;

    /// <summary>
    /// Order matters here, as rows and the fields below go by position. The descriptions are put
    /// together once, with the prices of that moment, while the amounts are read anew through
    /// Count.
    /// </summary>
    internal static readonly List<Holding> Holdings =
    [
        new("铜钱", "Coin", "商店货币", $"对局胜利可获得{ProfileService.VictoryCoins}铜钱，可在商店购买招募令、手气卡、换将卡和经验包。",
            () => ProfileService.Data.currency!.coins),
        new("招募令", "RecruitTicket", "武将招募", $"每次招募消耗一枚招募令。可在商店以 {ProfileService.ShopTicketPrice} 铜钱购买。",
            () => ProfileService.Data.currency!.recruitTickets),
        new("通用碎片", "Shard", "武将兑换", $"重复招募可获得 {ProfileService.RepeatShards} 枚通用碎片。集齐 {ProfileService.GeneralShardPrice} 枚可在商店兑换任意未拥有武将。",
            () => ProfileService.Data.currency!.souls, IsMaterial: true),
        Item(InventoryItemId.LuckCard, "开局更换手牌",
            $"开局{OpeningHandPhase.Duration}秒内可更换整手起始牌，最多{OpeningHandPhase.MaxSwaps}次，每次消耗1张。商店{ProfileService.LuckCardPrice}铜钱/张。"),
        Item(InventoryItemId.GeneralRerollCard, "更换一位候选武将",
            $"点击候选武将右上角的“换”，消耗1张更换该武将。每个候选只能换1次。商店{ProfileService.GeneralRerollCardPrice}铜钱/张。"),
        Item(InventoryItemId.ExperiencePack, $"账号经验 +{ProfileService.ExperiencePackGain}",
            $"点击使用，消耗1个并获得{ProfileService.ExperiencePackGain}账号经验。升级奖励会发入邮箱（至Lv{ProfileService.LastRewardedLevel}）。商店{ProfileService.ExperiencePackPrice}铜钱/个。"),
    ];

    /// <summary>
    /// Static fields are initialised from top to bottom, so these three must stay below Holdings.
    /// Their numbers have to follow if an entry is inserted or moved.
    /// </summary>
    private static readonly Holding Tickets = Holdings[1];
    private static readonly Holding Shards = Holdings[2];
    private static readonly Holding ExperiencePacks = Holdings[5];

    public Button backButton = null!;
    public Button shopButton = null!;
    public Button recruitButton = null!;
    public Button useButton = null!;

    [Count(3)]
    public Button[] tabs = null!;
    public Picture? tabOn;
    public Picture? tabOff;

    [Count(6)]
    public InventoryItemView[] rows = null!;

    public Text slotLabel = null!;
    public Text category = null!;
    public Text title = null!;
    public Text amount = null!;
    public Text description = null!;
    public Text useHint = null!;
    public Image art = null!;

    private Holding selected = Holdings[0];
    private int filter;
    /// <summary>
    /// The hint as the scene has it, kept because Use writes over it and Choose puts it back.
    /// </summary>
    private string usualHint = "";

    protected override void Bind()
    {
        backButton.OnClick(Open(GameSession.MainMenuScene));
        shopButton.OnClick(() => AuthoredShopPage.OpenAt(selected.Name));
        recruitButton.OnClick(Open(GameSession.RecruitmentScene));
        useButton.OnClick(Use);
        useButton.Node.Find<Text>()!.Content = $"使用经验包  +{ProfileService.ExperiencePackGain}";
        tabs.OnClick(Filter);
        // Adds copies of the first row until there is one for each holding, so a new entry needs
        // no change in the scene. There must not be more rows than holdings, since the loop below
        // reads Holdings[i] for each row.
        while (rows.Length < Holdings.Count)
            rows = [.. rows, rows[0].Copy(rows[0].Node.Parent)];
        for (var i = 0; i < rows.Length; i++)
        {
            var holding = Holdings[i];
            rows[i].Bind(holding.Name, holding.Summary, holding.Icon, () => Choose(holding));
        }
        usualHint = useHint.Content;
        slotLabel.Content = $"可用物资  ·  当前存档 0{ProfileService.ActiveSlotIndex + 1}";
        Refresh();
    }

    private void Filter(int tab)
    {
        filter = tab;
        rows[0].Node.Above<ScrollView>()?.NormalizedPosition = Vector2.One;
        // Keeps the selection if the tab still shows it, otherwise takes the first entry that it
        // does show: from coins, the materials tab moves to the shards. Each tab needs at least
        // one entry, or First throws.
        Choose(IsVisible(selected) ? selected : Holdings.First(IsVisible));
    }

    private void Choose(Holding holding)
    {
        selected = holding;
        useHint.Content = usualHint;
        Refresh();
    }

    /// <summary>
    /// On tab 1 the comparison keeps entries that are not material, on tab 2 those that are.
    /// </summary>
    private bool IsVisible(Holding holding) => filter == All || holding.IsMaterial != (filter == Things);

    private void Use()
    {
        if (ProfileService.TryConsumeItem(InventoryItemId.ExperiencePack))
            useHint.Content = $"经验 +{ProfileService.ExperiencePackGain} · Lv{ProfileService.Data.accountLevel}" + (ProfileService.ClaimableMailCount > 0 ? " · 升级奖励请查看邮箱" : "");
        // Refresh and not Choose, which would replace the message just written with the usual
        // hint.
        Refresh();
    }

    private void Refresh()
    {
        for (var i = 0; i < rows.Length; i++)
            rows[i].Refresh(Holdings[i].Count(), Holdings[i] == selected, IsVisible(Holdings[i]));
        for (var i = 0; i < tabs.Length; i++)
            tabs[i].Mark(i == filter, tabOn, tabOff, GameUiTheme.SecondaryText);

        art.Picture = selected.Icon;
        title.Content = selected.Name;
        category.Content = $"物资  /  {(selected.IsMaterial ? "材料" : "道具")}";
        amount.Content = $"持有  × {selected.Count()}";
        description.Content = selected.Description;

        useButton.Node.Active = selected == ExperiencePacks;
        useButton.Interactable = ExperiencePacks.Count() > 0;
        var canUse = useButton.Node.Active && useButton.Interactable;
        var onlyBringsGenerals = selected == Tickets || selected == Shards;
        // Chooses which way on to mark. Usable packs need none, nor do tickets and shards once all
        // generals are owned. Tickets in hand lead to recruitment; anything else, such as 0
        // tickets, leads to the shop.
        AuthoredStepButton.Mark(
            canUse || (onlyBringsGenerals && ProfileService.HasAllGenerals) ? null : selected == Tickets && Tickets.Count() > 0 ? recruitButton : shopButton,
            shopButton,
            recruitButton);
    }

    /// <summary>
    /// The id serves three times: for the shown name, for the amount, and, written as text, for the
    /// picture, whose file must bear the id's name.
    /// </summary>
    private static Holding Item(InventoryItemId id, string summary, string description)
        => new(ProfileService.ItemName(id), $"{id}", summary, description, () => ProfileService.ItemCount(id));

    internal sealed record Holding(string Name, string Art, string Summary, string Description, Func<int> Count, bool IsMaterial = false)
    {
        public Picture? Icon => BattlePortraits.LoadSprite($"UI/Progression/{Art}");
    }
}
