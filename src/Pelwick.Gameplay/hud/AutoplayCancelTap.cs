namespace Pelwick.Gameplay;

/// <summary>Covers the table while the computer plays for the player, who takes over again with one press anywhere.</summary>
public sealed class AutoplayCancelTap : Component, IPointerDown
{
    public void OnPointerDown(PointerEvent data) => Node.Above<BattleMenuController>()?.CancelAutoplay();
}
