using System.Runtime.CompilerServices;

namespace Pelwick.Tests;

public sealed class BattleEndTests : AtTable
{
    [Fact]
    public void NoWindowOfTheTableLiesOverTheResult()
    {
        stage.Click(BattlePlayerPanel.Of(Turns.players[1])!.Node).Click("档案");

        GameManager.Instance!.GameOver(Turns.players[1]);
        stage.Wait(1).Click("返回大厅").Wait(1);

        Assert.Equal(GameSession.MainMenuScene, Scenes.Active.Name);
    }

    [Fact]
    public void ABattleThatWasLeftIsForgotten()
    {
        var battle = LeaveWithAPileOpen();
        stage.Draw().Dispose();
        GC.Collect();

        Assert.False(battle.IsAlive);
    }

    [MethodImpl(MethodImplOptions.NoInlining)]
    private WeakReference LeaveWithAPileOpen()
    {
        var battle = new WeakReference(Turns);
        Expansion16UI.InspectMelons(Turns.LocalPlayer);
        Assert.True(Expansion16UI.IsOpen);
        GameSession.LeaveBattle();
        stage.Wait(1);
        return battle;
    }
}
