/*
 * Builds the page of save slots in code: a darkened picture, a header, the slot cards, a way back
 * and the dialog that asks before a slot is deleted. The buttons are made without actions and the
 * changing texts are empty, as both are handed to SaveSlotView and AuthoredSaveSlotsPage.
 * BuildSaveSlots creates the pieces first and calls BindAs last, because that runs the page's
 * InitializeView at once. ConfirmDelete looks up the page that BindAs has added, so it needs a
 * root on which BuildSaveSlots has already run.
 */
namespace Pelwick.Gameplay;

public static partial class ProgressionPages
{
    private static readonly Color SlotGround = RuntimeUiFactory.Panel;
    private static readonly Color SlotEdge = new(0.82f, 0.63f, 0.31f, 0.7f);

    /// <summary>The six save slots.</summary>
    public static void BuildSaveSlots(Node root)
    {
        Backdrop(root, "UI/BattleBackgrounds/JadeRiver");
        RuntimeUiFactory.AddPageHeader(root, "六卷存档", "每卷独立保存武将、道具、段位与战绩", showBack: false);

        var slots = Enumerable.Range(0, ProfileService.MaxSlots).Select(i => AddSlot(root, i)).ToArray();
        var back = RuntimeUiFactory.Button(root, "BackToMenu", "返回主界面", new(0.5f, 0.03f), new(0, 8), new(230, 58), null, fontSize: 22);

        // Modal gives back two nodes: the prompt and the buttons go into the box, while the page
        // receives the veil as its confirmation.
        var box = MenuOverlayUi.Modal(root, "DeleteConfirmation", "", new(720, 300), out var veil);
        root.BindAs(new AuthoredSaveSlotsPage
        {
            slots = slots,
            backButton = back,
            deleteConfirmation = veil,
            deletePrompt = box.AddText("Prompt", "", 27, new(0.08f, 0.36f, 0.92f, 0.88f), RuntimeUiFactory.Paper, Align.Center),
            cancelDeleteButton = RuntimeUiFactory.Button(box, "Cancel", "保留", new(0.28f, 0.2f), Vector2.Zero, new(230, 62), null, fontSize: 28),
            confirmDeleteButton = RuntimeUiFactory.Button(box, "Delete", "确认删除", new(0.72f, 0.2f), Vector2.Zero, new(230, 62), null, RuntimeUiFactory.Enemy, 28),
        });
    }

    private static void Backdrop(Node root, string resource)
    {
        root.AddArt("Illustration", resource, Place.Whole, stretched: true);
        root.AddRect("IllustrationVeil", Place.Whole, new(0.02f, 0.03f, 0.03f, 0.42f));
    }

    private static SaveSlotView AddSlot(Node root, int index)
    {
        // Indices run row by row: 0 to 2 stand at -510, 0 and 510 in the upper row, 3 to 5 below
        // them. Cards of 470 by 336 leave 40 units between columns and 35 between rows. An index
        // of 6 would land on card 3.
        var place = Place.Around(new(0.5f), new(index % 3 * 510 - 510, index < 3 ? 174 : -197), new(470, 336));
        var card = root.AddPanel($"SaveSlot{index}", place, SlotGround, SlotEdge);
        var enter = RuntimeUiFactory.Button(card, "Enter", "", new(0.5f, 0.14f), Vector2.Zero, new(330, 64), null, fontSize: 25);
        return card.Add(new SaveSlotView
        {
            slotIndex = index,
            accent = card.AddRect("LeftRule", new(0, 0, 0.017f, 1, 0, 14, 0, -5), Color.White).Get<Image>()!,
            numberLabel = card.AddText("Number", "", 25, new(0.07f, 0.79f, 0.9f, 0.94f), GameUiTheme.SoftGold, bold: true),
            nameLabel = card.AddText("Name", "", 34, new(0.07f, 0.57f, 0.93f, 0.78f), bold: true).OnOneLine(18),
            infoLabel = card.AddText("Info", "", 21, new(0.07f, 0.28f, 0.93f, 0.58f), RuntimeUiFactory.MutedPaper, Align.TopLeft),
            enterButton = enter,
            enterLabel = enter.Node.Find<Text>()!,
            deleteButton = RuntimeUiFactory.Button(card, "Delete", "删除", new(0.83f, 0.14f), Vector2.Zero, new(105, 62), null, fontSize: 22),
        });
    }

    // Nothing here calls what follows: the page asks by itself when somebody wants to delete a slot.
    public static void ConfirmDelete(Node root, int index) => root.Find<AuthoredSaveSlotsPage>()!.RequestDelete(index);
}
