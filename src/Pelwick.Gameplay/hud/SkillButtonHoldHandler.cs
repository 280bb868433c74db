namespace Pelwick.Gameplay;

/// <summary>Tells a click on a skill's button, which uses the skill, from a long press, which explains it. A mouse need only
/// rest there.</summary>
public sealed class SkillButtonHoldHandler : Component, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, IPointerClick
{
    /// <summary>In seconds of real time.</summary>
    public const float HoldDuration = 0.55f;

    private Button? button;
    private Action? clickAction;
    private Action? holdAction;
    private Action<bool>? pointed;
    private float pressedAt;
    private bool pressing;

    /// <summary>Where the button has come under a pointer that has not moved since, and asks for nothing.</summary>
    private Vector2? restsAt;

    /// <summary>The press has explained the skill; the click at its end uses nothing.</summary>
    private bool held;

    /// <param name="pointedAt">Told when the pointer comes and when it leaves.</param>
    public void Configure(Button owner, Action clicked, Action heldAction, Action<bool> pointedAt)
    {
        button = owner;
        clickAction = clicked;
        holdAction = heldAction;
        pointed = pointedAt;
    }

    public void OnPointerDown(PointerEvent data)
    {
        pressing = true;
        held = false;
        restsAt = null;
        pressedAt = Clock.RealTime;
    }

    protected override void Frame()
    {
        if (restsAt is { } place && place != Pointer.Position)
        {
            restsAt = null;
            pointed?.Invoke(true);
        }
        if (!pressing || held || Clock.RealTime - pressedAt < HoldDuration)
            return;
        held = true;
        holdAction?.Invoke();
    }

    public void OnPointerUp(PointerEvent data) => pressing = false;

    public void OnPointerEnter(PointerEvent data)
    {
        if (data.Delta == default)
            restsAt = data.Position;
        else
            pointed?.Invoke(true);
    }

    public void OnPointerExit(PointerEvent data) => Leave();

    protected override void OnDisable() => Leave();

    private void Leave()
    {
        pressing = false;
        restsAt = null;
        pointed?.Invoke(false);
    }

    public void OnPointerClick(PointerEvent data)
    {
        if (!held)
        {
            // What a skill asks takes the place of its text. Who clicks a dark button wants to read why it is dark.
            var isUsed = button is { IsInteractable: true };
            if (isUsed)
                GameAudioManager.Instance?.PlayUiClick();
            pointed?.Invoke(!isUsed);
            if (isUsed)
                clickAction?.Invoke();
        }
        held = false;
    }
}
