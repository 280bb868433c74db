/*
 * Shows one story line at a time: the text is uncovered by elapsed time while the portrait fades
 * in and slides from the left. Initialize must come first, since SetLine and Frame return early
 * without its nodes. SetLine then starts a line, Frame advances it, and CompleteLine uncovers the
 * rest at once.
 */
namespace Pelwick.Gameplay;

/// <summary>Types a line of the story while the portrait of its speaker slides in.</summary>
public class PrologueDialogueMotion : Component
{
    private const float CharactersPerSecond = 31;
    private const float PortraitSpeed = 4;
    private const float PortraitWay = 16;

    /// <summary>Stand in the speaker's place during the words of the narrator, who has no portrait.</summary>
    public CanvasGroup heroes = null!;

    private Image? portrait;
    private Text? speaker;
    private Text? line;
    private Vector2 portraitHome;
    /// <summary>
    /// The position last written here. A portrait that stands elsewhere was moved from outside,
    /// which is how RefreshPortraitHome tells a new home from a step of the slide.
    /// </summary>
    private Vector2 animatedPosition;
    private float lineStarted;

    public bool IsTyping => line.Exists() && line.VisibleCount < line.CharacterCount;

    public void Initialize(Image portraitImage, Text speakerLabel, Text lineLabel)
    {
        (portrait, speaker, line) = (portraitImage, speakerLabel, lineLabel);
        portraitHome = animatedPosition = portrait.Node.Position;
    }

    public void SetLine(string name, string text, Picture? art)
    {
        if (!portrait.Exists() || !speaker.Exists() || !line.Exists())
            return;
        speaker.Content = name;
        line.Content = text;
        line.VisibleCount = 0;
        portrait.Picture = art;
        lineStarted = Clock.RealTime;
        ShowPortrait(0);
    }

    public void CompleteLine()
    {
        if (line.Exists())
            line.VisibleCount = line.CharacterCount;
    }

    /// <summary>After the wide layout has moved the portrait, it moves about its new place.</summary>
    public void RefreshPortraitHome()
    {
        if (portrait.Exists() && portrait.Node.Position != animatedPosition)
            portraitHome = portrait.Node.Position;
    }

    protected override void Frame()
    {
        if (!line.Exists() || !portrait.Exists())
            return;
        var elapsed = Clock.RealTime - lineStarted;
        // Math.Max keeps the count from going back. After 0.1 s, 3.1 characters are cut to 3.
        if (IsTyping)
            line.VisibleCount = Math.Max(line.VisibleCount, Math.Min(line.CharacterCount, (int)(elapsed * CharactersPerSecond)));
        ShowPortrait(Math.Min(elapsed * PortraitSpeed, 1));
    }

    private void ShowPortrait(float share)
    {
        // A line without a picture hides the portrait and fades the heroes in instead. At a share
        // of 0.4 the portrait stands 16 × 0.6 = 9.6 to the left of its home, and after 0.25 s it
        // has arrived.
        portrait!.Color = portrait.Picture is null ? Color.Clear : Color.White.Alpha(share);
        heroes.Alpha = portrait.Picture is null ? share : 0;
        portrait.Node.Position = animatedPosition = portraitHome - new Vector2(PortraitWay * (1 - share), 0);
    }
}
