namespace Pelwick.Gameplay;

/// <summary>The ground under the battle table. The player chooses it; without a choice the mode decides.</summary>
public sealed class BattleBackgroundController : Component
{
    public const string PreferenceKey = "BattleBackgroundChoice";

    private const int Orange = 0;
    private const int Table = 1;

    private static readonly Color Gold = new(0.5849f, 0.3855f, 0.0754f);
    private static readonly Color Blue = new(0.051f, 0.525f, 0.604f);

    /// <summary>The first two grounds; without a picture each is a plain colour.</summary>
    public Picture? rankedArtwork;
    public Picture? classicArtwork;

    private Image? board;
    private int modeDefault;

    /// <summary>The ground that is shown.</summary>
    public int SelectedIndex { get; private set; }

    public void Initialize(GameMode mode)
    {
        board = FindBoard();
        modeDefault = mode == GameMode.Team2v2 ? Orange : Table;
        if (!Apply(Preferences.GetInt(PreferenceKey, modeDefault), save: false))
            Apply(modeDefault, save: false);
    }

    /// <summary>The ground of the battle scene that is open.</summary>
    public static Image? FindBoard() => (Scenes.Named("Board") ?? Scenes.Named("BattleBackground"))?.Get<Image>();

    public Picture? Preview(int index) => index switch
    {
        Orange => rankedArtwork,
        Table => classicArtwork,
        2 => GameplayAssets.Load<Picture>("UI/BattleBackgrounds/JadeRiver"),
        3 => GameplayAssets.Load<Picture>("UI/BattleBackgrounds/MoonCourt"),
        _ => null,
    };

    public Color PreviewColor(int index)
        => Preview(index) is not null ? Color.White : index == Orange ? Gold : index == Table ? Blue : Color.White;

    /// <summary>The painted grounds need their pictures.</summary>
    public bool CanShow(int index) => index is Orange or Table || Preview(index) is not null;

    /// <summary>False when there is no such ground to show.</summary>
    public bool Apply(int index, bool save)
    {
        var picture = Preview(index);
        if (!CanShow(index) || !board.Exists())
            return false;

        var color = PreviewColor(index);
        if (!TrevallicController.TryUpdateSavedBackground(board, picture, color))
        {
            board.Picture = picture;
            board.Color = color;
        }
        SelectedIndex = index;
        if (save)
        {
            Preferences.SetInt(PreferenceKey, index);
            Preferences.Save();
        }
        return true;
    }

    public void RestoreModeDefault()
    {
        Preferences.Delete(PreferenceKey);
        Preferences.Save();
        Apply(modeDefault, save: false);
    }
}
