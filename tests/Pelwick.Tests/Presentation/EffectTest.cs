namespace Pelwick.Tests;

/// <summary>The layer of a battle's effects, and somebody with a great skill.</summary>
public abstract class EffectTest : LoopTest
{
    private protected readonly BattleVfxController layer;
    private protected readonly Player dancer;

    protected EffectTest()
    {
        var canvas = new Node("Canvas");
        canvas.Add<Canvas>();
        layer = new Node("Effects", canvas).Add<BattleVfxController>();
        dancer = new Node("Seat").Add<Player>();
        dancer.generalId = GeneralId.VerEz;
    }

    public override void Dispose()
    {
        Preferences.Delete("BattleAnimation");
        base.Dispose();
    }
}
