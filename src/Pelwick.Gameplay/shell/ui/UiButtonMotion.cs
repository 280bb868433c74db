/*
 * Animates a button's scale, outline and press flash. The pointer handlers only set flags and, on
 * entering or pressing, call Move, which starts the routine Follow unless it is already running.
 * Follow reads the flags each frame, eases scale and outline towards their targets, lets Show
 * write the colours and ends once nothing is left to move. Wake decides from the node's name
 * whether the button is primary, and EnableLobbyHoverScale can make it so afterwards.
 */
namespace Pelwick.Gameplay;

/// <summary>
/// How a button answers the pointer beyond its colours: primary buttons flash when pressed, and those of the lobby grow
/// under the pointer. It moves in real time, so also while the battle stands still, and costs nothing at rest.
/// </summary>
public class UiButtonMotion : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp
{
    private const float Speed = 18;
    private const float HoveredScale = 1.025f;
    private const float PressedScale = 0.96f;

    private const float FlashSeconds = 0.24f;
    private const float FlashAlpha = 0.24f;
    private const float OutlineAlpha = 0.63f;

    private static readonly Color FlashColor = new(1, 0.79f, 0.32f);
    private static readonly Color OutlineColor = new(1, 0.72f, 0.28f);
    private static readonly string[] PrimaryNames = ["start", "confirm", "enter", "select", "recruit", "playmode"];

    /// <summary>Grows under the pointer, as the buttons of the lobby do.</summary>
    public bool lobbyHoverScale;

    private Button? button;
    private Vector2 normalScale;
    private Outline? ownedOutline;
    private UiSelectionMotion? selectionMotion;
    private Image? activationGlow;
    /// <summary>
    /// Time since the last flash began; a value of FlashSeconds or more means that none is running.
    /// </summary>
    private float activationTime = FlashSeconds;
    private bool hovered;
    private bool pressed;
    private bool primary;
    private Routine? moving;

    /// <summary>Pages that are laid out in a file have edges of their own.</summary>
    public bool AuthoredSurface
        => Node.Above<AuthoredScenePage>() is not null || Node.Above<ReleaseViewport>() is { UsesAuthoredContent: true };

    private bool IsActive => button.Exists() && button.IsRunning && button.IsInteractable;

    /// <summary>
    /// UiSelectionMotion writes the node's scale too, so a node that has one is left to it.
    /// </summary>
    private bool Scales => lobbyHoverScale && !selectionMotion.Exists() && Scene.Name == "MainMenu";

    /// <summary>
    /// The order matters: a button that cannot be used rests at 1 even under the pointer, and a
    /// press outranks hovering.
    /// </summary>
    private float ScaleTarget => !IsActive ? 1 : pressed ? PressedScale : hovered ? HoveredScale : 1;

    public static UiButtonMotion Attach(Button button) => button.Node.GetOrAdd<UiButtonMotion>();

    public static void EnableLobbyHoverScale(Button button)
    {
        var motion = Attach(button);
        motion.primary = true;
        motion.lobbyHoverScale = true;
        // Wake gives an outline only to nodes with a primary name, so others need it here; where
        // one exists, nothing is added.
        motion.EnsureOutline();
    }

    public void OnPointerEnter(PointerEvent data)
    {
        hovered = true;
        Move();
    }

    /// <summary>
    /// Needs no Move: the running routine sees the flags and eases back by itself. Leaving also
    /// ends the press.
    /// </summary>
    public void OnPointerExit(PointerEvent data) => hovered = pressed = false;

    public void OnPointerDown(PointerEvent data)
    {
        if (!IsActive)
            return;
        pressed = true;
        if (primary)
            PlayLocalActivation();
        Move();
    }

    public void OnPointerUp(PointerEvent data) => pressed = false;

    protected override void Wake()
    {
        button = Node.Get<Button>();
        normalScale = Node.Scale;
        selectionMotion = Node.Get<UiSelectionMotion>();
        // Matches any part of the name, in either case: "StartButton" is primary, and so is
        // "Restart".
        primary = PrimaryNames.Any(name => Node.Name.Contains(name, StringComparison.OrdinalIgnoreCase));
        if (!primary)
            return;
        // An outline already on a built page is taken over and animated; on an authored page
        // ownedOutline stays null and the page's edges are not touched.
        if (!AuthoredSurface)
            ownedOutline = Node.Get<Outline>();
        EnsureOutline();
    }

    /// <summary>
    /// A button hidden under the pointer should not come back looking hovered or pressed.
    /// </summary>
    protected override void OnDisable() => hovered = pressed = false;

    private void EnsureOutline()
    {
        if (ownedOutline.Exists() || Node.Get<Outline>() is not null || AuthoredSurface)
            return;
        ownedOutline = Node.Add<Outline>();
        ownedOutline.Distance = new(2, -2);
        ownedOutline.Color = OutlineColor.Alpha(0);
    }

    private void Move()
    {
        if (moving is null or { IsDone: true })
            moving = Run(Follow());
    }

    /// <summary>Runs while the pointer is here and until everything has come to rest.</summary>
    private IEnumerator Follow()
    {
        yield return null;
        // Looked up again a frame later, as the selection motion may have been added after this
        // component woke.
        selectionMotion ??= Node.Get<UiSelectionMotion>();
        var outline = 0f;
        try
        {
            do
            {
                if (Scales)
                    Node.Scale = UiMotion.Approach(Node.Scale, normalScale * ScaleTarget, Speed);
                outline = UiMotion.Approach(outline, IsActive && hovered ? OutlineAlpha : 0, Speed);
                activationTime += Clock.RealDelta;
                Show(outline);
                yield return null;
            }
            while (hovered || activationTime < FlashSeconds || outline > 0 || (Scales && Node.Scale != normalScale));
        }
        finally
        {
            // Leaves flash, outline and scale at rest, even when the loop is left midway.
            activationTime = FlashSeconds;
            Show(outline: 0);
            if (Scales)
                Node.Scale = normalScale;
        }
    }

    private void Show(float outline)
    {
        if (ownedOutline.Exists())
            ownedOutline.Color = OutlineColor.Alpha(outline);
        // Half a sine wave: 0 at the start, about 0.17 after 0.06 seconds, the full 0.24 at 0.12
        // and 0 again at the end.
        if (activationGlow.Exists())
            activationGlow.Color = FlashColor.Alpha(activationTime < FlashSeconds ? MathF.Sin(activationTime / FlashSeconds * MathF.PI) * FlashAlpha : 0);
    }

    private void PlayLocalActivation()
    {
        if (!activationGlow.Exists())
        {
            activationGlow = MakeGlow();
            // Without a glow activationTime stays as it is, so there is no flash, and the next
            // press tries again.
            if (activationGlow is null)
                return;
            activationGlow.Node.Index = 0;
            if (button!.Target is Image look)
            {
                // The glow takes the picture of the button, so that the light has the same shape.
                activationGlow.Picture = look.Picture;
                activationGlow.Type = look.Type;
                activationGlow.PreserveAspect = look.PreserveAspect;
            }
        }
        activationGlow.Color = FlashColor.Alpha(0);
        activationTime = 0;
    }

    private Image? MakeGlow()
    {
        // The shape that lights up may be a picture in the button.
        var shape = button!.Target?.Node ?? Node;
        if (AuthoredSurface)
            return GameplayAssets.Load<Template>("UI/Effects/ButtonActivationGlow")?.Create(shape).Get<Image>();
        var image = GameUiTheme.Rect(shape, "ButtonActivationGlow", Vector2.Zero, Vector2.One, Vector2.Zero, Vector2.Zero, Color.Clear).Get<Image>()!;
        image.Flat = true;
        return image;
    }
}
