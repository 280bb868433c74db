/*
 * Draws one save slot from a summary and reports clicks with the slot's index; entering and
 * deleting are left to the callbacks. Bind sets texts, colours and button layout for both states,
 * occupied and empty, so a card can be bound again after its slot has changed. ShowOwner then
 * handles the pictures that a card may lack.
 */
using System.Globalization;

namespace Pelwick.Gameplay;

/// <summary>One save slot as a card: whose game it holds, or the offer to begin one.</summary>
public sealed class SaveSlotView : Component
{
    /// <summary>
    /// Counted from 0, while the label counts from 1: slot 0 reads "存档 01".
    /// </summary>
    public int slotIndex;

    public Text numberLabel = null!;
    public Text nameLabel = null!;
    public Text infoLabel = null!;
    public Text enterLabel = null!;
    public Button enterButton = null!;
    public Button deleteButton = null!;
    public Image accent = null!;

    public Image? avatar;
    public Image? slip;

    public Color occupiedAccent = new(0.77f, 0.59f, 0.3f);
    public Color emptyAccent = new(0.78f, 0.79f, 0.75f);
    public Color emptySlip = Color.White;
    public Vector2 occupiedEnterAnchor = new(0.38f, 0.14f);
    public Vector2 emptyEnterAnchor = new(0.5f, 0.14f);
    public Vector2 occupiedEnterSize = new(275, 64);
    public Vector2 emptyEnterSize = new(330, 64);

    public int SlotIndex => slotIndex;

    public void Bind(ProfileService.SlotSummary summary, Action<int> onEnter, Action<int> onDelete)
    {
        RequireReferences($"Save card references are incomplete: {Node.Name}");
        // The handlers read slotIndex at the click, not at the binding, so a value changed in
        // between is the one reported.
        enterButton.OnClick(() => onEnter(slotIndex));
        deleteButton.OnClick(() => onDelete(slotIndex));

        var occupied = summary.Occupied;
        numberLabel.Content = $"存档 0{slotIndex + 1}";
        nameLabel.Content = occupied ? summary.Nickname : "未开启";
        nameLabel.Color = occupied ? GameUiTheme.SoftGold : GameUiTheme.SecondaryText;
        // The number of tickets comes from ProfileService, so the promise follows the value set
        // there.
        infoLabel.Content = occupied ? Describe(summary) : $"建立新旅程\n序章胜利可获得五虎将与 {ProfileService.OpeningRecruitTickets} 枚招募令";
        enterLabel.Content = occupied ? "继续游戏" : "创建存档";
        deleteButton.Node.Active = occupied;

        var place = enterButton.Node;
        // With both anchors on one point, SizeDelta is the button's whole size. An occupied slot
        // gets a narrower button further left, 275 wide at 0.38 instead of 330 at 0.5, while its
        // delete button is shown.
        place.AnchorMin = place.AnchorMax = occupied ? occupiedEnterAnchor : emptyEnterAnchor;
        place.Position = Vector2.Zero;
        place.SizeDelta = occupied ? occupiedEnterSize : emptyEnterSize;
        accent.Color = occupied ? occupiedAccent : emptyAccent;
        ShowOwner(summary);
    }

    private void ShowOwner(ProfileService.SlotSummary summary)
    {
        // A card without a slip or an avatar is valid and skips the step concerned.
        if (slip.Exists())
            slip.Color = summary.Occupied ? Color.White : emptySlip;
        if (!avatar.Exists())
            return;
        avatar.Node.Active = summary.Occupied;
        if (summary.Occupied)
            BattlePortraits.FillFrame(avatar, GeneralSkinCatalog.Portrait(ProfileService.AvatarOf(summary.AvatarId), summary.SkinId), fitInside: false);
    }

    private static string Describe(ProfileService.SlotSummary summary)
    {
        var story = summary.StoryCompleted ? "序章已通关" : "序章待完成";
        // LastSaved brings its own line break, so a slot without a usable time ends after the
        // story line and has no empty third line.
        return $"Lv{summary.AccountLevel}  ·  {summary.Games} 场 / {summary.Wins} 胜\n{story}{LastSaved(summary.UpdatedUtcTicks)}";
    }

    /// <summary>A damaged file may hold any number; one that is no time must not keep the player from the other slots.</summary>
    private static string LastSaved(long ticks)
        => ticks <= 0 || ticks > DateTime.MaxValue.Ticks ? ""
            : $"\n上次保存 {new DateTime(ticks, DateTimeKind.Utc).ToLocalTime().ToString("MM-dd HH:mm", CultureInfo.InvariantCulture)}";
}
