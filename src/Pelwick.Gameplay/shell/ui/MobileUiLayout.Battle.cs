/*
 * Arranges a battle for the wide layout and helps to put it back afterwards. BattleHeader and
 * Battle run when the page is laid out, while Skills is reached through ReleaseViewport with two
 * lists of buttons. The hand, the action bar and the prompts share one free width, which ends
 * where the inset from BattleRightInset begins. Fixed, Stretch, Top and Resize record earlier
 * values for Restore; the order of the skill buttons is kept apart in skillOrder, and Restore has
 * RestoreSkillOrder put it back.
 */
namespace Pelwick.Gameplay;

// The battle: its header, what is asked, and the buttons round the hand.
internal sealed partial class MobileUiLayout
{
    private const float SeatWidth = 500;

    /// <summary>A camera that takes no more than this is beside everything anyway.</summary>
    private const float FreeInset = 20;

    private const float HandLeft = 34;

    /// <summary>
    /// The buttons in the order they had before Skills first moved them. It is filled once and not
    /// cleared, so a later call can't record the changed order as the old one.
    /// </summary>
    private readonly List<Node> skillOrder = [];

    /// <summary>The room that the local seat and the skills need at the right.</summary>
    internal static float BattleRightInset(Node main) => SeatWidth + Shift(main);

    /// <summary>Stacks the skill buttons so that the last three of the general's own have the three fixed places.</summary>
    /// <param name="native">The general's own skills; above them stands what the moment offers.</param>
    public void Skills(UI_MainPanel panel, List<Button> native, List<Button> extra)
    {
        if (panel.Node.At("SkillButtonStack") is not { } stack || stack.At("Content") is not { } content || content.Get<Column>() is not { } column)
            return;
        if (skillOrder.Count == 0)
            skillOrder.AddRange(content.Children);
        if (stack.Get<Mask>() is { } mask)
            Switch(mask, false);

        var size = panel.MobileSkillSize;
        var step = size.Y + panel.MobileSkillSpacing;
        var first = panel.MobileSkillFirstPosition;
        var height = step * (native.Count + extra.Count) - panel.MobileSkillSpacing;
        // Counts the buttons above the first fixed place. With four native and one extra it is 2,
        // so the stack's upper edge lies two steps higher and the second native button comes to
        // first.Y. With a size of 100 and a spacing of 10, the height is 540 and the edge first.Y
        // + 270.
        var above = extra.Count + Math.Max(0, native.Count - 3);
        Fixed(stack, BottomRight, first.X - Shift(panel.Node), first.Y + size.Y / 2 + step * above - height / 2, size.X, height);
        Stretch(content, BottomLeft, TopRight);
        Remember(column, nameof(column.Spacing), column.Spacing, old => column.Spacing = old);
        column.Spacing = panel.MobileSkillSpacing;

        var place = 0;
        // Extras go in backwards, so the first of them stands next to the general's own skills.
        foreach (var button in Enumerable.Reverse(extra).Concat(native))
            button.Node.Index = place++;
        foreach (var button in content.Children)
        {
            var element = button.Get<LayoutElement>() ?? throw new InvalidOperationException($"Missing authored skill LayoutElement: {button.Name}");
            Resize(element, size);
            Label(button, panel.MobileSkillFontSize);
        }
        if (stack.Get<ScrollView>() is { } scroll)
            scroll.Enabled = scroll.Vertical = false;
        if (stack.Get<Graphic>() is { } ground)
            ground.CatchesPointer = false;
        Canvas.ForceUpdate();
    }

    /// <summary>
    /// Z is the inset at the right. An inset of 100 gives 80; one of 20 or less, or no viewport
    /// above, gives 0.
    /// </summary>
    private static float Shift(Node main) => Math.Max(0, (main.Above<ReleaseViewport>()?.SafeInsets.Z ?? 0) - FreeInset);

    private void RestoreSkillOrder()
    {
        // Goes upwards, so that a node already placed isn't pushed on by a later one. Destroyed
        // buttons are passed over.
        for (var i = 0; i < skillOrder.Count; i++)
        {
            if (skillOrder[i].Exists())
                skillOrder[i].Index = i;
        }
    }

    private void BattleHeader(Node root)
    {
        if (Find(root, "BattleHeader") is { } header)
        {
            Free(header);
            // Must follow Free, which has just stretched the header over its whole parent; this
            // cuts it down to a strip of 72 at the top.
            Stretch(header, TopLeft, TopRight, new(0, -72));
            Stretch(header.At("Mode"), BottomLeft, new(0.5f, 1), new(230, 0));
            // In a story battle SkipStory reaches to 566 from the right edge, so the rule has to
            // end sooner.
            Stretch(header.At("Rule"), BottomLeft, TopRight, new(520, 0), new(GameSession.IsStoryBattle ? -590 : -470, 0), text: 20);
        }
        Fixed(Find(root, "CombatLogToggle"), TopLeft, 115, -36, 190, 76, text: 28);
        // Below it stands the seat at the left.
        Top(Find(root, "CombatLogBackground"), 20, 84, 430, 226);
        Fixed(Find(root, "RoundStatus"), TopRight, -321, -36, 146, 58, text: 25);
        Fixed(Find(root, "MatchTimeStatus"), TopRight, -167, -36, 146, 58, text: 25);

        var menu = root.Find<BattleMenuController>()?.Node;
        Fixed(Find(menu, "BattleMore"), TopRight, -53, -36, 78, 78, text: 22);
        Fixed(Find(menu, "BattleMorePanel"), TopRight, -72, -331, 134, 448);
        Fixed(Find(menu, "SkipStory"), TopRight, -488, -36, 156, 44);
    }

    private void Battle(UI_MainPanel panel, bool responsive)
    {
        if (responsive)
            SpreadOut(panel.Node);
        panel.SetResponsiveDescriptionLayout(responsive);
        panel.LayoutSkillButtons(responsive);
    }

    private void SpreadOut(Node main)
    {
        // Comes first because the widths below are read from main once it is stretched. At 2340
        // wide and without a shift, right is 500 and room 1806.
        Stretch(main, BottomLeft, TopRight);
        var right = BattleRightInset(main);
        var room = main.Width - right - HandLeft;
        Stretch(Find(main, "HandFrame"), BottomLeft, BottomRight, new(HandLeft, 20), new(-right, 266));
        ActionBar(main, right, room);

        // The middle of the free width, not of the screen: 937 in that example, which is HandLeft
        // plus half of room.
        var middle = (main.Width - right + HandLeft) / 2;
        var width = Math.Min(room - 40, 1100);
        // At 38 high the prompt just fills the gap between the hand, which ends at 266, and the
        // action bar, which begins at 305.
        Fixed(Find(main, "ResponsePrompt"), BottomLeft, middle, 286, width, 38, text: 26);
        Fixed(Find(main, "ResponsePromptBackground"), BottomLeft, middle, 286, width, 38);
        Fixed(Find(main, "CardDescriptionBubble"), BottomRight, -510, 397, 385, 112);
        Fixed(Find(main, "CardDescription"), BottomRight, -510, 397, 365, 92);
        Fixed(Find(main, "CardEffect"), new(0.5f, 0.56f), 0, -89, 150, 205);
    }

    private void ActionBar(Node main, float right, float room)
    {
        var bar = Find(main, "ActionBar");
        Stretch(bar, BottomLeft, BottomRight, new(HandLeft, 305), new(-right, 389));
        var row = bar?.Get<Row>() ?? throw new InvalidOperationException("Mobile battle requires its authored action layout group.");
        Switch(row, true);
        row.Align = Align.Center;
        row.ControlsWidth = row.ControlsHeight = true;
        row.ExpandsWidth = row.ExpandsHeight = false;
        // A room of 1200 gives 180; 1806 would give about 271 and is held at 240.
        row.Spacing = Math.Clamp(0.15f * room, 140, 240);
        foreach (var key in new[] { "Confirm", "Cancel" })
        {
            var button = Find(main, key);
            // The row arranges only its own children, so a button elsewhere would not get its
            // place.
            if (button?.Parent != bar)
                throw new InvalidOperationException($"Battle action button is outside its authored group: {key}");
            var element = button!.Get<LayoutElement>() ?? throw new InvalidOperationException($"Missing authored battle button LayoutElement: {key}");
            // The row will move this button without Fixed or Stretch, so its place has to be
            // recorded here.
            Remember(button);
            button.Scale = Vector2.One;
            Resize(element, new(210, 72));
            element.FlexibleWidth = element.FlexibleHeight = 0;
            Label(button, 28);
        }
    }

    private void Resize(LayoutElement element, Vector2 size)
    {
        // All four sizes form one entry, and only the first call's values are kept, however often
        // the size changes. Equal minimum and preferred sizes then hold the element at that size.
        Remember(element, nameof(LayoutElement), (element.MinWidth, element.MinHeight, element.PreferredWidth, element.PreferredHeight),
            old => (element.MinWidth, element.MinHeight, element.PreferredWidth, element.PreferredHeight) = old);
        element.MinWidth = element.PreferredWidth = size.X;
        element.MinHeight = element.PreferredHeight = size.Y;
    }
}
