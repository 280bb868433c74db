namespace Pelwick.Tests.Pages;

public sealed class RewardTests : IDisposable
{
    private readonly Stage stage = new();

    public void Dispose() => Loop.Reset();

    [Fact]
    public void RewardsAndCostsCountUpUntilTheyAreConfirmed()
    {
        var dialog = Assets.Load<Template>("Pieces/RewardDialog")!.Create<AuthoredRewardDialog>();
        dialog.Show([new("LuckCard", "手气卡", 1), new("Coin", "铜钱", -50), new("", "无图", 987654321)], "购买成功", "收入背包");
        Assert.Contains("-0", stage.Texts);

        stage.Wait(1);
        Assert.Equal(["购买成功", "+1", "手气卡", "-50", "铜钱", "+987654321", "无图", "收入背包"], stage.Texts);
        var widths = dialog.rewards.content.All<RewardItemView>(includeInactive: false).Select(card => card.Node.Width);
        Assert.All(widths, width => Assert.Equal(760 * (1 / 3f - 0.024f), width, 0.1f));

        dialog.rewards.Show([new("Coin", "铜钱", 100), new("Coin", "铜钱", -50)], animate: false);
        Assert.Contains("× 100", stage.Texts);
        Assert.Contains("-50", stage.Texts);

        stage.Click("收入背包");
        Assert.Empty(stage.Texts);
    }
}
