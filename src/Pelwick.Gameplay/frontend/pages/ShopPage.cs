namespace Pelwick.Gameplay;

/// <summary>Sells things and skins for coins, and generals for shards.</summary>
public static partial class ShopPage
{
    private const string SkinTitle = "购买武将皮肤";

    /// <summary>Asks before anything is paid, and shows what was got for it.</summary>
    /// <param name="root">The shop, whose dialogs it takes.</param>
    /// <param name="completed">Hears whether it was paid.</param>
    public static void ShowPurchaseConfirmation(Node root, string title, string confirmCaption, string resultTitle, RewardIconStrip.Item item,
        string costArt, string costName, int price, Func<bool> transaction, Action<bool> completed, bool isSkin = false)
    {
        var shop = root.Find<AuthoredShopPage>()!;
        var isExchange = costArt == "Shard";
        var balance = isExchange ? ProfileService.Data.currency!.souls : ProfileService.Data.currency!.coins;
        var isPayable = balance >= price;
        shop.purchaseRewards.Show([item], animate: false);
        shop.Available.Content = $"{costName}余额：{balance}";
        shop.CostIcon.Picture = BattlePortraits.LoadSprite($"UI/Progression/{costArt}");
        shop.purchaseDialog.detail.Color = isPayable ? GameUiTheme.SoftGold : GameUiTheme.Warning;
        shop.purchaseDialog.Show(title, $"{price}", null, confirmCaption, Pay, isPayable && ProfileService.HasActiveSlot,
            isPayable ? "确认后扣除资源并获得物品" : $"{costName}不足");

        void Pay()
        {
            var isPaid = transaction();
            completed(isPaid);
            if (!isPaid)
                return;
            shop.RefreshProducts();
            shop.purchaseDialog.Close();
            shop.purchaseResult.Show([item, new(costArt, costName, -price)], resultTitle,
                isSkin || title == SkinTitle ? "已加入皮肤收藏" : isExchange ? "收入武将名录" : "收入背包");
        }
    }
}
