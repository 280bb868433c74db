/*
 * Checks that switching a node off while it wakes also stops what lies below it, and that a row
 * closes up. The page starts inactive, so the test decides when its components wake. Dispose
 * resets the shared loop.
 */
namespace Pelwick.Tests;

public sealed class NodeTests : IDisposable
{
    private readonly Node page = new("Page", active: false);

    public void Dispose() => Loop.Reset();

    [Fact]
    public void WhatSwitchesItselfOffAsItWakesTakesAllBelowItAlong()
    {
        page.Add<Shy>();
        var inner = new Node("Inner", page).Add<Image>();

        page.Active = true;

        Assert.False(page.Active);
        Assert.False(inner.IsRunning);
    }

    [Fact]
    public void ARowClosesTheGapOfAnObjectThatLeavesIt()
    {
        page.Active = true;
        page.Add<Canvas>();
        var row = new Node("Row", page) { SizeDelta = new(300, 100) };
        row.Add<Row>();
        var (first, second) = (new Node("First", row), new Node("Second", row));
        Loop.Tick(0.1);
        var place = first.WorldPosition;

        first.SetParent(page);
        // The row moves its children during the tick, so Second is compared only afterwards.
        Loop.Tick(0.1);

        Assert.Equal(place, second.WorldPosition);
    }

    private sealed class Shy : Component
    {
        protected override void Wake() => Node.Active = false;
    }
}
