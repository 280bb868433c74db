/*
 * Checks through the effects layer that result banners queue up instead of overlapping, and that
 * switching the layer off releases the routines that wait for them.
 */
namespace Pelwick.Tests;

public sealed class ContestTests : EffectTest
{
    /// <summary>
    /// A banner takes 1.8 s with the animation and 1.1 s without it. Looking 0.05 s before and 0.1
    /// s after that moment brackets the handover to the second banner.
    /// </summary>
    [Theory]
    [InlineData(1, 1.8f)]
    [InlineData(0, 1.1f)]
    public void ResultsAreShownOneAfterAnother(int animation, float seconds)
    {
        Preferences.SetInt("BattleAnimation", animation);
        var first = Routine.Run(layer.ShowPindianResult(null, null, 9, 7));
        var second = Routine.Run(layer.ShowBoyiResult(null, null, 1));

        Wait(seconds - 0.05f);
        Assert.Equal(["拼 点 · 揭 晓", "拼点胜利", "9  对  7", "泰迪   /   来源"], Texts());
        Assert.False(first.IsDone);

        Wait(0.15f);
        Assert.True(first.IsDone);
        Assert.Equal(["博 弈 · 揭 晓", "博弈失败", "一项猜测不成立", "泰迪   /   来源"], Texts());
        Wait(seconds);
        Assert.True(second.IsDone);
        Assert.False(layer.IsBoyiResultPlaying);
    }

    /// <summary>The battle must not hang on a banner that nobody can see any more.</summary>
    [Fact]
    public void WhoeverWaitsGoesOnWhenTheLayerIsSwitchedOff()
    {
        // At 0.5 s the first banner still runs and the second is queued, so a running and a
        // waiting routine must both end.
        var waiting = new[] { Routine.Run(layer.ShowPindianResult(null, null, 7, 7)), Routine.Run(layer.ShowPindianResult(null, null, 1, 7)) };
        Wait(0.5f);

        layer.Node.Active = false;
        Wait(0.05f);

        Assert.All(waiting, routine => Assert.True(routine.IsDone));
        Assert.False(layer.IsBoyiResultPlaying);
        layer.Node.Active = true;
        Assert.Empty(Texts());
    }

    private IEnumerable<string> Texts() => layer.Node.All<Text>(includeInactive: false).Select(text => text.Content);
}
