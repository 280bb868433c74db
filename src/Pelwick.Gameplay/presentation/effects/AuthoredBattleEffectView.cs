namespace Pelwick.Gameplay;

/// <summary>The parts of an effect that the code moves and colours; each kind of effect has only those that it uses.</summary>
public sealed class AuthoredBattleEffectView : Component
{
    public CanvasGroup? Group;
    public PortraitAuraGraphic? Aura;
    public Node? Primary;
    public Node? Secondary;
    public Node? Plate;
    public Node? Bar;
    public Node? Sweep;
    public Image? Flash;
    public Image? SweepImage;
    public Text? Title;
    public Text? Subtitle;
    public Node[] Rings = [];
    public Node[] Sparks = [];
    public Node[] Links = [];

    /// <summary>Makes one effect, over everything that its parent holds already.</summary>
    public static AuthoredBattleEffectView Spawn(string kind, Node parent)
        => GameplayAssets.Load<Template>("UI/Effects/" + kind)?.Create<AuthoredBattleEffectView>(parent)
            ?? throw new InvalidOperationException("Missing authored effect: " + kind);

    // Nothing here calls what follows.
    public Image? PlateImage;
}
