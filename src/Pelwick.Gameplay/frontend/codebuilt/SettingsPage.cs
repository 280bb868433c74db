/*
 * Builds the settings page as a tree of nodes under the root it is given. Build lays down the
 * backdrop, the main panel and the footer, and has BuildControls stack the setting rows from the
 * top. Those rows come from SettingRow, to which AddVolumeRow adds a slider and AddSwitch a
 * two-state switch. The controls are gathered in one AuthoredSettingsPage, which is bound to the
 * root last, once its fields are filled.
 */
using static Pelwick.Gameplay.GameUiTheme;

namespace Pelwick.Gameplay;

/// <summary>Sound and display.</summary>
public static class SettingsPage
{
    private static readonly Color Border = new(0.8f, 0.6f, 0.33f, 0.76f);
    private static readonly Color RowGround = new(0.045f, 0.062f, 0.061f, 0.88f);
    private static readonly Color StateText = new(0.12f, 0.09f, 0.05f);

    public static void Build(Node root)
    {
        root.AddArt("SettingsBackdrop", "UI/Progression/ShopBackdrop", Place.Whole, stretched: true);
        root.AddRect("SettingsBackdropVeil", Place.Whole, new(0.01f, 0.017f, 0.019f, 0.78f));
        root.AddText("Hint", "声音与显示", 22, new(1, 1, 1, 1, -600, -110, -65, -30), SecondaryText, Align.Right);

        var panel = root.AddPanel("SettingsPanel", Place.Around(new(0.5f), Vector2.Zero, new(1560, 710)), new(0.024f, 0.042f, 0.043f, 0.95f), Border, cut: 24);
        panel.AddArt("Seal", "UI/BronzeMedallion", new(0.3f, 0.09f, 0.7f, 0.91f), new(1, 0.74f, 0.38f, 0.035f));
        panel.AddText("SectionTitle", "基 础 设 置", 39, new(0, 1, 1, 1, 64, -104, -64, -30), bold: true);
        panel.AddText("ApplyHint", "所有设置即时生效", 22, new(0, 1, 1, 1, 64, -104, -64, -30), SecondaryText, Align.Right);
        panel.AddRect("HeaderRule", new(0, 1, 1, 1, 62, -113, -62, -111), Border);
        panel.AddText("Resolution", "界面基准 1920 × 1080 · 窗口缩放自动适配", 20, new(0, 0, 1, 0, 64, 18, -800, 79), SecondaryText);

        // Without voice there are five rows. The fifth ends 577 below the panel's top, and the
        // footer line begins at 710 - 79 = 631, so they stay apart. A sixth row would reach 669
        // and run into the footer.
        var page = BuildControls(panel, includeVoice: false, includeAnimationToggle: true);
        page.saveStatus = panel.AddText("SaveStatus", "", 20, new(1, 0, 1, 0, -780, 18, -300, 79), SecondaryText, Align.Right);
        page.saveSlotsButton = panel.AddGoldButton("SaveSlots", new(1, 0, 1, 0, -278, 18, -70, 79), "切换存档", 25, Place.Whole);
        page.backButton = root.AddHeader("设 置", lineEnd: 978);
        root.BindAs(page);
    }

    /// <summary>One row for each setting.</summary>
    private static AuthoredSettingsPage BuildControls(Node panel, bool includeVoice, bool includeAnimationToggle)
    {
        // Counts the rows made so far and alone decides where the next one goes, so the order of
        // the calls below is the order on the screen.
        var index = 1;
        var page = new AuthoredSettingsPage
        {
            music = AddVolumeRow(panel, "Music", "乐", "音乐音量", "大厅与战斗背景音乐", index++),
            effects = AddVolumeRow(panel, "Effects", "音", "音效音量", "按钮与对局音效", index++),
        };
        if (includeVoice)
        {
            var audio = GameAudioManager.EnsureExists();
            // The voice row is bound to the audio manager on the spot, since the page gets no
            // field for it. The music and effects rows are handed to the page unbound.
            AddVolumeRow(panel, "Voice", "声", "语音音量", "武将与卡牌语音", index++).Bind(audio.VoiceVolume, audio.SetVoiceVolume);
        }

        // Title and description start empty because the page is given both texts below. They are
        // found by the names that SettingRow gives them, so the names must change together.
        var fullscreen = SettingRow(panel, "Fullscreen", "屏", "", "", index++);
        page.fullscreen = AddSwitch(fullscreen);
        page.fullscreenTitle = fullscreen.At("Label")!.Get<Text>()!;
        page.fullscreenDescription = fullscreen.At("Description")!.Get<Text>()!;

        // The page has its switch also where nobody is to see it.
        var animation = SettingRow(panel, "BattleAnimation", "战", "战斗动画", "显示对局中的出牌动画", index);
        animation.Active = includeAnimationToggle;
        page.battleAnimation = AddSwitch(animation);
        // A hidden row gives up its place: with the toggle left out, the hand card row gets the
        // same index and moves up, so no gap is left. Without voice that is row 4 instead of row
        // 5.
        if (includeAnimationToggle)
            index++;
        page.handCardsStacked = AddSwitch(SettingRow(panel, "HandCardsStacked", "牌", "手牌叠放", "开启多牌叠放；关闭展开并横向滑动", index));
        return page;
    }

    /// <param name="emblem">One character that stands for the setting.</param>
    /// <param name="index">From 1 at the top.</param>
    private static Node SettingRow(Node panel, string name, string emblem, string title, string subtitle, int index)
    {
        // Rows are 85 high and start 92 apart, which leaves 7 between them. Index 1 spans -124 to
        // -209 from the panel's top, index 2 spans -216 to -301.
        var top = -124 - 92 * (index - 1);
        var row = panel.AddPanel(name, new(0, 1, 1, 1, 64, top - 85, -64, top), RowGround, Border.Alpha(0.2f), 1);
        row.AddPanel("Emblem", Place.Around(new(0, 0.5f), new(57, 0), new(60)), Color.Clear, Border, 1.5f, cut: 10)
            .AddText("Glyph", emblem, 32, Place.Whole, SoftGold, Align.Center, bold: true);
        row.AddText("Label", title, 29, new(0, 0.44f, 0.46f, 0.96f, 117, 0, 0, 0), bold: true);
        row.AddText("Description", subtitle, 20, new(0, 0.06f, 0.46f, 0.46f, 117, 0, 0, 0), SecondaryText);
        return row;
    }

    private static AuthoredVolumeView AddVolumeRow(Node panel, string name, string emblem, string title, string subtitle, int index)
    {
        var row = SettingRow(panel, name, emblem, title, subtitle, index);
        // The bar is 56 high though the track drawn in it is only 14, and it is the bar that
        // catches the pointer, so a press a little above or below the track still counts.
        var bar = row.AddRect("Slider", new(0.46f, 0.5f, 0.9f, 0.5f, 0, -28, 0, 28));
        bar.Get<Image>()!.CatchesPointer = true;
        bar.AddPanel("Track", new(0, 0.5f, 1, 0.5f, 0, -7, 0, 7), Glass, new(0.7f, 0.51f, 0.29f, 0.62f), 1, cut: 0);
        var fill = bar.AddRect("FillArea", new(0, 0.5f, 1, 0.5f, 3, -5, -3, 5)).AddRect("Fill", Place.Whole, Cyan);
        // The handle is 30 wide and centred on the edge of an area inset by 15 on both sides, so
        // at the far left it ends flush with the bar instead of hanging over.
        var handle = bar.AddRect("HandleArea", new(0, 0, 1, 1, 15, 4, -15, -4)).AddPanel("Handle", new(0, 0, 0, 1, -15, 0, 15, 0), SelectedSurface, SoftGold, cut: 8);
        return row.Add(new AuthoredVolumeView
        {
            slider = bar.Add(new Slider { Fill = fill, Handle = handle, Target = handle.Get<Plate>() }),
            valueLabel = row.AddText("Value", "", 26, new(0.9f, 0, 1, 1, 0, 0, -22, 0), SoftGold, Align.Right, bold: true),
        });
    }

    private static AuthoredToggleView AddSwitch(Node row)
    {
        var track = row.AddRect("Switch", new(1, 0.5f, 1, 0.5f, -244, -29, -33, 29));
        track.Get<Image>()!.CatchesPointer = true;
        // Both states are built at full size on top of each other in the same track, and the view
        // gets the two nodes so that one can be shown at a time.
        return row.Add(new AuthoredToggleView
        {
            toggle = track.Add<Toggle>(),
            onState = AddState(track, "On", "开", new(0.34f, 0.22f, 0.11f), 108, SoftGold),
            offState = AddState(track, "Off", "关", new(0.13f, 0.15f, 0.14f), 4, new(0.6f, 0.61f, 0.57f)),
        });
    }

    private static Node AddState(Node track, string name, string word, Color ground, float knobAt, Color knob)
    {
        var state = track.AddPanel(name, Place.Whole, ground, Border, 1.5f, cut: 12);
        // The knob is 99 wide in a track of 211. At 4 it spans 4 to 103 for off, at 108 it spans
        // 108 to 207 for on, so both ends keep a margin of 4. A new track width needs a new
        // position for on.
        state.AddPanel("Knob", new(0, 0, 0, 1, knobAt, 4, knobAt + 99, -4), knob, Color.Clear, 0, cut: 10)
            .AddText("State", word, 26, Place.Whole, StateText, Align.Center, bold: true);
        return state;
    }
}
