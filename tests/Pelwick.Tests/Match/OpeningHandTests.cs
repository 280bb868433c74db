/*
 * Checks the exchange of the opening hand: its price in luck cards, its limit, its window and its
 * end. Seat 1 is the only human among eight, and Open gives it luck cards and starts the phase as
 * a routine of the turns. Tests then call TrySwap or click the window, and tick until the phase
 * closes.
 */
namespace Pelwick.Tests;

public sealed class OpeningHandTests : IDisposable
{
    private readonly ProfileFolder disk = new();
    private readonly Battle battle = Battle.With(seats: 8);

    public OpeningHandTests()
    {
        ProfileService.CreateSlot(0, null);
        Local.isAI = false;
        battle[1].Holds("杀", "闪", "桃", "酒");
    }

    private Player Local => battle[1].Player;

    public void Dispose()
    {
        battle.Dispose();
        disk.Dispose();
    }

    private OpeningHandPhase Open(int luckCards)
    {
        ProfileService.AddItem(ProfileService.Data, InventoryItemId.LuckCard, luckCards);
        var phase = new OpeningHandPhase(battle.Turns.players, Local);
        battle.Turns.Run(phase.Run());
        return phase;
    }

    [Fact]
    public void EachSwapCostsALuckCardAndTheThirdIsTheLast()
    {
        var phase = Open(luckCards: 5);
        var before = battle.Piles.drawPile.Count;

        Assert.False(phase.TrySwap(battle[2].Player));
        Assert.Equal([true, true, true, false], [phase.TrySwap(Local), phase.TrySwap(Local), phase.TrySwap(Local), phase.TrySwap(Local)]);

        // Three swaps leave two of five luck cards. The hand stays at four and the draw pile at
        // its size, so swapped cards go back into it.
        Assert.Equal((3, 2, 4, before), (phase.SwapCount(Local), ProfileService.ItemCount(InventoryItemId.LuckCard), Local.handCards.Count, battle.Piles.drawPile.Count));
        // No swap is left, so the phase closes by itself soon after, without a click on Keep.
        Loop.Tick(1.15);
        Loop.Tick(0.02);
        Assert.False(phase.Active);
    }

    [Fact]
    public void WithoutALuckCardOrEnoughCardsTheHandStays()
    {
        Assert.False(Open(luckCards: 0).TrySwap(Local));

        var phase = Open(luckCards: 1);
        // Leaves three cards for a hand of four. The swap is refused as a whole, and the luck card
        // is kept.
        battle.Piles.drawPile.RemoveRange(3, battle.Piles.drawPile.Count - 3);
        Assert.False(phase.TrySwap(Local));
        Assert.Equal(1, ProfileService.ItemCount(InventoryItemId.LuckCard));
    }

    [Fact]
    public void TheWindowTellsWhatIsLeft()
    {
        var phase = Open(luckCards: 2);
        var window = Scenes.Find<AuthoredOpeningHandView>()!;
        Loop.Tick(1.145);
        Assert.Equal($"开局换牌 · {OpeningHandPhase.Duration - 1}秒", window.Countdown.Content);
        // The seven others count as ready from the start, so only the local player is awaited.
        Assert.Equal("已就绪 7/8 人 · 查看下方起始手牌，完成或超时后开始游戏", window.Status.Content);

        window.Swap.Click();
        Assert.True(window.Swap.Interactable);
        window.Swap.Click();
        Assert.Equal("手气卡 × 0    已换 2/3 次", window.Supply.Content);
        // One swap would still be allowed, but the supply is used up, and that alone disables the
        // button.
        Assert.False(window.Swap.Interactable);

        window.Keep.Click();
        Loop.Tick(0.02);
        Assert.False(phase.Active);
        Assert.False(window.Exists());
    }

    [Fact]
    public void TheWindowClosesInRealTimeThoughTheGameStands()
    {
        var phase = Open(luckCards: 0);
        Clock.Scale = 0;

        // Stops a tenth of a second short of the end, and the next tick goes as far beyond it.
        // With the scale at zero only real time can close the phase.
        Loop.Tick(OpeningHandPhase.Duration - 0.1);
        Assert.True(phase.Active);
        Loop.Tick(0.2);

        Assert.False(phase.Active);
        Assert.True(phase.AllReady);
    }
}
