/*
 * Fills one row of a list of voice lines and plays its sound on a click. Bind writes the texts,
 * fits the row to the transcript and sets the click, which prepares the clip only then and hands
 * it to Toggle. The rows share one SoundSource, so starting a line stops the one that another row
 * had started.
 */
namespace Pelwick.Gameplay;

/// <summary>One line of a general, to read and to listen to.</summary>
public sealed class VoiceLineView : Component
{
    public Text title = null!;
    public Text transcript = null!;
    public Button playButton = null!;
    public float minimumRowHeight = 112;
    public float transcriptHeightPadding = 78;
    public float transcriptMeasureWidth = 730;
    public Color firstRowColor = new(0.105f, 0.125f, 0.119f);
    public Color secondRowColor = new(0.125f, 0.145f, 0.139f);

    /// <param name="index">Counted from 1.</param>
    /// <param name="source">Says one line at a time for the whole list.</param>
    public void Bind(int index, GeneralVoiceLibrary.Entry entry, SoundSource source)
    {
        var label = GeneralVoicePreviewUI.SourceLabel(entry);
        var words = GeneralVoicePreviewUI.Transcript(entry);
        Node.Get<Image>()!.Color = index % 2 == 1 ? firstRowColor : secondRowColor;
        title.Content = $"{index:00} · {GeneralVoicePreviewUI.KindName(entry.kind)} · {label}";
        transcript.Content = words;
        // Measured after the words are set, since the height depends on them. A transcript 60 high
        // gives 78 + 60 = 138; one 20 high would give 98 and gets the minimum of 112.
        Node.Get<LayoutElement>()!.PreferredHeight
            = Math.Max(minimumRowHeight, transcriptHeightPadding + transcript.PreferredSize(transcriptMeasureWidth).Y);
        playButton.Clicked = () =>
        {
            var clip = GameAudioManager.EnsureExists().PrepareVoice(entry);
            // Without a clip the message replaces the words; a later click that finds one restores
            // them.
            transcript.Content = clip is null ? "音频未找到 · " + label : words;
            if (clip is not null)
                Toggle(source, clip, entry.resourcePath);
        };
    }

    private static void Toggle(SoundSource source, Sound clip, string path)
    {
        // Read before Stop ends the playback. A second click on a line that is playing thus only
        // silences it.
        var wasPlaying = source.IsPlaying && source.Clip == clip;
        source.Stop();
        if (wasPlaying)
            return;
        source.Clip = clip;
        source.Play();
        Log.Info(FormattableString.Invariant($"GENERAL_VOICE_PREVIEW_PLAY: {path} playing={source.IsPlaying} duration={clip.Length}"));
    }
}
