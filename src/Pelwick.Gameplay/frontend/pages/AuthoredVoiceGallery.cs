/*
 * Lists the voice lines of one general in a layer over the page. Show stops what the sound source
 * still plays, sets its volume, fills the rows and brings the layer to the front. Each row gets a
 * running number and the same source to play on. Close only switches the node off; OnDisable then
 * silences the source, so the sound also ends when the layer is hidden in another way.
 */
namespace Pelwick.Gameplay;

/// <summary>Everything that one general says, over the page that shows the general.</summary>
public sealed class AuthoredVoiceGallery : Component
{
    public Text title = null!;
    public Text count = null!;
    public Node empty = null!;
    public VoiceLineView template = null!;
    public Node content = null!;
    public ScrollView scroll = null!;
    public Button closeButton = null!;
    public SoundSource source = null!;

    private CopiedRows<VoiceLineView>? rows;

    public void Show(GeneralId general)
    {
        DerivedSkillLinks.ClosePopup();
        source.Stop();
        source.Volume = GameAudioManager.EnsureExists().EffectsVolume * GameAudioManager.VoiceGain;
        var entries = GeneralVoiceLibrary.GetEntries(general);
        Log.Info($"GENERAL_VOICE_PREVIEW_READY: {general} entries={entries.Count}");

        title.Content = $"{GeneralCatalog.Get(general).Name} · 武将台词";
        count.Content = $"共 {entries.Count} 段 · 点击喇叭试听";
        empty.Active = entries.Count == 0;
        rows ??= new(template, content);
        var number = 0;
        rows.Show(entries, (row, entry) => row.Bind(++number, entry, source));
        closeButton.OnClick(Close);
        Node.Active = true;
        Node.Index = int.MaxValue;
        // The top of the list; without this a second general would open wherever the first was
        // left.
        scroll.NormalizedPosition = Vector2.One;
    }

    public void Close() => Node.Active = false;

    protected override void OnDisable() => source.Stop();
}
