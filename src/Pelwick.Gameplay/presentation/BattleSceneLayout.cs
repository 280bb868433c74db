namespace Pelwick.Gameplay;

/// <summary>Marks a battle scene: the mode it is laid out for, and its view.</summary>
public sealed class BattleSceneLayout : Component
{
    public GameMode mode = GameMode.Team2v2;

    public AuthoredBattleView? authoredView;
}
