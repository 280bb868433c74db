namespace Pelwick.Gameplay;

/// <summary>Tells a click on a skill's button, which uses the skill, from a long press, which explains it.</summary>
public sealed class SkillButtonHoldHandler : Component, IPointerDown, IPointerUp, IPointerExit, IPointerClick
{
    /// <summary>In seconds of real time.</summary>
    public const float HoldDuration = 0.55f;

    private Button? button;
    private Action? clickAction;
    private Action? holdAction;
    private float pressedAt;
    private bool pressing;

    /// <summary>The press has explained the skill; the click at its end uses nothing.</summary>
    private bool held;

    public void Configure(Button owner, Action clicked, Action heldAction)
    {
        button = owner;
        clickAction = clicked;
        holdAction = heldAction;
    }

    public void OnPointerDown(PointerEvent data)
    {
        pressing = true;
        held = false;
        pressedAt = Clock.RealTime;
    }

    protected override void Frame()
    {
        if (!pressing || held || Clock.RealTime - pressedAt < HoldDuration)
            return;
        held = true;
        holdAction?.Invoke();
    }

    public void OnPointerUp(PointerEvent data) => pressing = false;

    public void OnPointerExit(PointerEvent data) => pressing = false;

    public void OnPointerClick(PointerEvent data)
    {
        if (!held && button is { IsInteractable: true })
            clickAction?.Invoke();
        held = false;
    }
}
