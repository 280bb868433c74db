/*
 * Brings a test to the local player's first play phase: it makes a profile, opens the duel and
 * steps time until that turn. Derived tests then drive the stage.
 */
namespace Pelwick.Tests;

/// <summary>A duel with a mouse, from the player's first turn on.</summary>
public abstract class AtTable : IDisposable
{
    private protected readonly ProfileFolder folder = new();
    private protected readonly Stage stage = new();

    protected AtTable()
    {
        ErrorsAtTable.Watch();
        ProfileService.CreateSlot(0, "墨白");
        ProfileService.CompleteStoryOpening();
        // Must precede the opening, or the deal would vary.
        Chance.Seed(3);
        stage.Open("Battle1v1").Wait(1).Click("完成");
        while (!Turns.IsPlayPhaseActive || Turns.CurrentPlayer != Turns.LocalPlayer)
            stage.Wait(0.2f);
    }

    protected static TurnManager Turns => TurnManager.Instance!;

    public virtual void Dispose()
    {
        Loop.Reset();
        folder.Dispose();
        GC.SuppressFinalize(this);
    }
}
