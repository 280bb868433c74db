/*
 * Builds the overlay that lists the voice lines of one general and lets each be played. Show
 * reuses the overlay already lying on the parent, found by its node name, and otherwise has Add
 * build it. The gallery component sits on the veil and gets a single row template from AddLine.
 */
using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

public static partial class GeneralVoicePreviewUI
{
    /// <summary>
    /// Both the lookup in Show and the node made in Add use this name; if they differed, each Show
    /// would build another overlay.
    /// </summary>
    private const string OverlayName = "GeneralVoicePreviewOverlay";

    /// <summary>Everything that one general says, over the page.</summary>
    public static void Show(Node parent, GeneralId general)
        => (parent.At(OverlayName)?.Get<AuthoredVoiceGallery>() ?? Add(parent)).Show(general);

    /// <summary>
    /// Leaves the overlay hidden, so a page can add it in advance; Show on the gallery follows
    /// separately.
    /// </summary>
    internal static AuthoredVoiceGallery Add(Node parent)
    {
        var panel = MenuOverlayUi.Modal(parent, OverlayName, "", new(1100, 840), out var veil);
        veil.Active = false;
        // Modal starts the title at 0.76, which would run into the count at 0.82 to 0.88.
        panel.At("Title")!.AnchorMin = new(0, 0.88f);
        var scroll = RuntimeUiFactory.VerticalScrollArea(panel, "VoiceLinesScroll", new(0.045f, 0.065f), new(0.955f, 0.815f), out var list);
        list.Add(new Column { Spacing = 12, Padding = new(0, 12, 0, 12), ControlsWidth = true, ControlsHeight = true, ExpandsWidth = true });
        list.Add<SizeFitter>();
        return veil.Add(new AuthoredVoiceGallery
        {
            title = panel.At("Title")!.Get<Text>()!,
            count = panel.AddText("Count", "", 20, new(0, 0.82f, 1, 0.88f), SecondaryText, Align.Center),
            empty = panel.AddText("Empty", "此武将暂无已导入的台词配音", 25, Place.Whole, SecondaryText, Align.Center).Node,
            scroll = scroll,
            content = list,
            template = list.AddTemplate(AddLine),
            closeButton = RuntimeUiFactory.Button(panel, "Close", "返回", new(0.9f, 0.93f), Vector2.Zero, new(142, 56), null),
            source = veil.Add<SoundSource>(),
        });
    }

    private static VoiceLineView AddLine(Node list)
    {
        var row = list.AddRect("VoiceLine", default, Color.White);
        // The column controls the height of its rows, so that height comes from this element and
        // not from a place.
        row.Add<LayoutElement>();
        var play = RuntimeUiFactory.Button(row, "Play", "试听", new(0.91f, 0.5f), Vector2.Zero, new(130, 66), null, fontSize: 22);
        play.Node.AddArt("SpeakerIcon", "Pieces/icon-voice", Place.Around(new(0.5f), new(-33, 0), new(31)));
        // Moves the caption's left edge inwards to make room for the speaker icon.
        play.Node.At("Label")!.OffsetMin = new(38, 5);
        return row.Add(new VoiceLineView
        {
            title = row.AddText("Source", "", 21, new(0, 1, 0.82f, 1, 24, -48, 0, -12), SoftGold),
            transcript = row.AddText("Transcript", "", 25, new(0, 0, 0.82f, 1, 24, 12, 0, -50), align: Align.TopLeft),
            playButton = play,
        });
    }
}
