namespace Pelwick.Gameplay;

/// <summary>The stage on which the scene of a great skill is played.</summary>
public sealed class AuthoredSkillCinematicView : Component
{
    public CanvasGroup Group = null!;
    public CanvasGroup TitleGroup = null!;
    public CanvasGroup CaptionGroup = null!;
    public Node Composition = null!;
    public Node ArtRoot = null!;
    public Node TitleRoot = null!;
    public Image Veil = null!;
    public Image Echo = null!;
    public Image Echo2 = null!;
    public Image Art = null!;
    public Image Flash = null!;
    public SpecialSkillEnergyGraphic Back = null!;
    public SpecialSkillEnergyGraphic Front = null!;
    public Text Shadow = null!;
    public Text Title = null!;
    public Text Sweep = null!;
    public Text Caption = null!;

    /// <summary>What appears together with the veil, but in full strength.</summary>
    public CanvasGroup[] Surroundings = [];

    private bool captured;

    public Vector2 ArtHome { get; private set; }

    public Vector2 TitleHome { get; private set; }

    /// <summary>Puts everything that the last scene has moved back where it was authored.</summary>
    public void Prepare()
    {
        if (!captured)
            (ArtHome, TitleHome, captured) = (ArtRoot.Position, TitleRoot.Position, true);
        (ArtRoot.Position, TitleRoot.Position) = (ArtHome, TitleHome);
        ArtRoot.Scale = TitleRoot.Scale = Vector2.One;
    }
}
