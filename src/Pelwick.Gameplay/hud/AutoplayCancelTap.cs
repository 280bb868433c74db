namespace Pelwick.Gameplay;

/// <summary>Covers the table while the computer plays for the player, who takes over again with one press anywhere
/// or with Escape.</summary>
public sealed class AutoplayCancelTap : Component, IPointerDown
{
    public void OnPointerDown(PointerEvent data) => Cancel();

    protected override void Wake() => Node.Get<EscapeButton>()!.Pressed = Cancel;

    private void Cancel() => Node.Above<BattleMenuController>()?.CancelAutoplay();
}
