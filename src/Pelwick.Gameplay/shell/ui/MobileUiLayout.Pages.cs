/*
 * Places the things of the friend room, the save slots, the draft, the story and the way back to
 * the lobby, in units of the page and mostly from the width that is passed in. Arrange and Apply
 * choose which of these methods run. Each looks its things up with Find and hands them to Fixed,
 * Stretch or Top, which pass over a missing node and record the old place for Restore. A container
 * is placed before anything that reads its width, and the story's motion is refreshed after its
 * figures have moved.
 */
namespace Pelwick.Gameplay;

// The pages round the battle, each as a table of places.
internal sealed partial class MobileUiLayout
{
    private static readonly Color Chosen = new(1, 0.72f, 0.4f);

    /// <summary>Where the slip with the page's name would hang, other things stand now: only its end stays to be seen.</summary>
    private void LiftSlip(Node page) => Fixed(page.At("slip"), TopLeft, 78, 282, 100, 820);

    private void Room(Node room, float width)
    {
        var inner = width - 140;
        var countsWidth = 0.45f * inner;
        var players = Math.Clamp(FriendRoomState.PlayerCount, 2, 8);
        // The slip is 820 high and its middle is 282 above the upper edge, so the lowest 128 units
        // show.
        LiftSlip(room);
        Fixed(Find(room, "options/CountLabel"), TopLeft, 110, -166, 80, 60);
        if (Find(room, "options/ModeLabel") is { } modes)
        {
            // The modes speak for themselves, and there is no room for it.
            Remember(modes, nameof(modes.Active), modes.Active, old => modes.Active = old);
            modes.Active = false;
        }
        // Seven buttons, from 2 to 8, share what the label's 110 and six gaps of 12 leave. At a
        // width of 2340 each is about 115 wide, and the row runs from 180 to 1060.
        var button = (countsWidth - 110 - 72) / 7;
        for (var i = 2; i <= 8; i++)
            Option($"Count{i}", button / 2 + 180 + (button + 12) * (i - 2), button, i == players);
        // Four buttons with three gaps of 14, set 24 off from the counts. At 2340 each is 286 wide
        // and the last ends at 2270, which keeps the margin of 70.
        button = (inner - countsWidth - 24 - 42) / 4;
        for (var i = 0; i < 4; i++)
            Option($"PlayMode{i}", countsWidth + 70 + 24 + button / 2 + (button + 14) * i, button, i == (int)FriendRoomState.PlayMode);

        // Up to four seats stand in a row, and more make a second one. For two players at 2340 the
        // seats are held at 600, and first, the middle of the first seat, is 856, so 556 stay free
        // at either side.
        var columns = Math.Min(players, 4);
        var seatWidth = Math.Min((inner - 28 * (columns - 1)) / columns, 600);
        var first = (width - (columns * seatWidth + 28 * (columns - 1)) + seatWidth) / 2;
        for (var i = 0; i < players; i++)
        {
            var seat = Find(room, $"Seat{i + 1}");
            var height = players > 4 ? 282 : 320;
            // Two rows are 306 apart and 282 high, which leaves 24 between them.
            Fixed(seat, TopLeft, first + (seatWidth + 28) * (i % columns), players > 4 ? -374 - 306 * (i / columns) : -510, seatWidth, height);
            RoomSeat(seat, seatWidth, height);
        }

        var bar = Find(room, "BottomBar");
        Fixed(bar, new(0.5f, 0), 0, 116, inner, 156);
        Stretch(Find(bar, "ModeText"), BottomLeft, TopRight, new(26, 18), new(-780, -18));
        Label(Find(bar, "ModeText"), 24, RuntimeUiFactory.Paper);
        Fixed(Find(bar, "FillAll"), Right, -590, 0, 280, 78);
        Fixed(Find(bar, "StartSelect"), Right, -220, 0, 400, 88);

        void Option(string key, float x, float optionWidth, bool isChosen)
        {
            var option = Find(room, key);
            Fixed(option, TopLeft, x, -166, optionWidth, 60, text: 27);
            Tint(option?.Get<Image>(), isChosen ? Chosen : Color.White);
        }
    }

    /// <summary>The seat's number stays on its slip.</summary>
    private void RoomSeat(Node? seat, float width, float height)
    {
        // The 172 are 152 at the left, past the avatar, and 20 at the right; 16 separate the two
        // buttons. A seat of 529 gives 170.5 each.
        var button = (width - 172 - 16) / 2;
        Top(Find(seat, "Avatar"), 20, 6, 116, 184);
        Top(Find(seat, "Nickname"), 152, 28, width - 172, 38, text: 28);
        Top(Find(seat, "Level"), 152, 76, width - 172, 32);
        Label(Find(seat, "Level"), 24, GameUiTheme.SoftGold);
        Top(Find(seat, "Status"), 152, 114, width - 172, 32, text: 24);
        Top(Find(seat, "SelectedGeneral"), 152, 150, width - 172, 34, text: 22);
        Top(Find(seat, "TestGeneral"), 152, height - 66, button, 48, text: 22);
        Top(Find(seat, "Remove"), button + 152 + 16, height - 66, button, 48, text: 22);
        Label(Find(seat, "AddHint"), 28, RuntimeUiFactory.Paper);
    }

    private void SaveSlots(Node root, float width)
    {
        for (var i = 0; i < ProfileService.MaxSlots; i++)
        {
            var slot = Find(root, $"SaveSlot{i}");
            // The table has six places: slot 3 stands below slot 0, and a seventh slot would land
            // on the fourth.
            Fixed(slot, new((i % 3 + 0.5f) / 3, 0.5f), 0, i < 3 ? 174 : -197, (width - 180) / 3 - 32, 336);
            Fixed(slot?.At("window/figure"), TopRight, -140, -110, 174, 232);
        }
    }

    private void Draft(Node page, float width)
    {
        Stretch(page, BottomLeft, TopRight);
        Stretch(Find(page, "BattlefieldBackdrop"), BottomLeft, TopRight);
        Stretch(Find(page, "BackdropShade"), BottomLeft, TopRight);
        LiftSlip(page);
        Top(Find(page, "HeaderShade"), 0, 0, width, 128);
        // Ends at width - 413, just where the identity summary begins.
        Top(Find(page, "HeaderGoldRule"), 737, 70, width - 1150, 2);
        Top(Find(page, "IdentitySummary"), width - 413, 25, 368, 80);
        Top(Find(page, "Selection"), width / 2 + 10, 807, 340, 44);
        Top(Find(page, "ModeDescriptionBar"), 70, 924, width - 140, 105);
        Top(Find(page, "ModeDescription"), 293, 20, width - 490, 66);
        Fixed(page.At("Footer/hidden"), Left, 170, 0, 112, 153);
        FrameRules(Find(page, "ModeDescriptionBar"), width - 140, 105);

        // Whether the page has these details decides which of the two drafts is laid out.
        if (Find(page, "LordSelectedDetails") is { } details)
            LordDraft(page, details, width);
        else
            OtherDraft(page, width);
    }

    private void LordDraft(Node page, Node details, float width)
    {
        var room = width - 620;
        Top(details, width - 600, 143, 565, 696);
        Top(Find(page, "LordIdentityBanner"), (room - 680) / 2, 132, 680, 151);
        Top(Find(page, "Instruction"), 45, 318, room - 45, 49);
        var candidates = Find(page, "LordCandidateArea");
        // Has to come before Distribute, which divides the width that the area has by then.
        Top(candidates, 45, 384, room - 45, 388);
        Distribute(candidates, 232, 365, 0);
        Top(Find(candidates, "skills"), 0, 500, 1142, 188);
        var confirm = Find(page, "ConfirmLord");
        // The button may lie inside the candidate area, whose corner is at 45, 384. Taking that
        // off leaves it at the same spot on the page: 407 + 384 = 791.
        if (confirm?.Parent == candidates)
            Top(confirm, (room - 442) / 2 - 45, 407, 442, 83);
        else
            Top(confirm, (room - 442) / 2, 791, 442, 83);
    }

    private void OtherDraft(Node page, float width)
    {
        var room = width - 561;
        var candidates = Find(page, "OtherIdentityCandidateArea");
        Top(candidates, 34, 149, room, 735);
        var instruction = Find(candidates, "Instruction");
        // The same two cases as for the lord's button: 34 + 40 = 74 and 149 + 28 = 177.
        if (instruction?.Parent == candidates)
            Top(instruction, 40, 28, room - 80, 61);
        else
            Top(instruction, 74, 177, room - 80, 61);
        Distribute(candidates, 244, 454, 118);
        Top(Find(candidates, "skills"), 0, 735, 1142, 188);
        Top(Find(candidates, "ConfirmOtherIdentity"), (room - 460) / 2, 641, 460, 77);
        Top(Find(page, "OtherIdentityLordSelected"), width - 503, 149, 468, 735);
        FrameRules(candidates, room, 735);
    }

    /// <summary>Stands the generals on offer side by side, each in the middle of its share.</summary>
    private void Distribute(Node? area, float width, float height, float y)
    {
        if (!area.Exists())
            return;
        // Picks out the generals alone, since other things in the area have places of their own.
        var candidates = area.Children
            .Where(child => child.Name.StartsWith("Candidate_") || child.Name == "EmptyCandidate" || child.Get<DraftCandidateView>() is not null).ToList();
        var share = area.Width / candidates.Count;
        // Five in an area of 1675 get 335 each, so the first, 232 wide, starts at 51.5. Once a
        // share is narrower than a general, neighbours overlap.
        for (var i = 0; i < candidates.Count; i++)
            Top(candidates[i], (i + 0.5f) * share - width / 2, y, width, height);
    }

    /// <summary>
    /// Takes the size from the caller, so it must be the one that the frame was just given.
    /// </summary>
    private void FrameRules(Node? frame, float width, float height)
    {
        Top(Find(frame, "TopRule"), 10, 8, width - 20, 2);
        Top(Find(frame, "BottomRule"), 10, height - 10, width - 20, 2);
    }

    private void Story(Node root, float width)
    {
        var stage = Find(root, "Stage");
        var dialogue = Find(root, "Dialogue");
        var rewards = Find(root, "Rewards");
        var cast = dialogue is null ? null : stage?.Get<PrologueStageMotion>();
        // Apply calls this for any tree, so one with neither a moving stage with its dialogue nor
        // rewards must be left as it is.
        if (cast is null && rewards is null)
            return;

        var header = Find(root, "Header");
        Stretch(header, TopLeft, TopRight, new(0, -110));
        Stretch(header?.At("Title"), BottomLeft, new(0.56f, 1), new(64, 12), new(-20, -12), text: 38);
        // With a stage the text stops at 300 from the right, clear of SkipStory, which reaches to
        // 262.
        Stretch(header?.At("Subtitle"), new(0.56f, 0), TopRight, new(20, 12), new(stage is null ? -64 : -300, -12), text: 22);
        Fixed(Find(root, "SkipStory"), TopRight, -152, -55, 220, 66);
        if (cast is not null)
            StoryStage(root, cast, dialogue!, width - 128);

        Stretch(rewards, BottomLeft, TopRight, new(80, 44), new(-80, -146));
        Fixed(Find(rewards, "PlayerName"), new(0.5f, 0.25f), 0, 0, 620, 72);
        Fixed(Find(rewards, "Continue"), new(0.5f, 0.08f), 0, 0, 380, 72);
    }

    private void StoryStage(Node root, PrologueStageMotion cast, Node dialogue, float width)
    {
        // Comes before anything is moved, as RefreshStoryMotion comes after; a new placement
        // belongs between the two.
        cast.RestoreLayoutOrigins();
        var stage = cast.Node;
        // The stage's insets take 490 of the height, and 52 more stay free. At 1080 the limit of
        // 430 holds; below 972 the figures shrink.
        var height = Math.Min(root.Height - 490 - 52, 430);
        Stretch(stage, BottomLeft, TopRight, new(64, 350), new(-64, -140));
        var (heroes, opponents) = (GeneralCatalog.StoryHeroes, GeneralCatalog.StoryOpponents);
        // The widths are reckoned for five heroes and two opponents, whatever the arrays hold.
        // Five heroes end at 0.555, before Vs begins at 0.635; a sixth would stand at 0.675, on
        // top of it.
        for (var i = 0; i < heroes.Length; i++)
            Fixed(stage.At($"{heroes[i]}"), new(0.075f + 0.12f * i, 0.53f), 0, 0, Math.Min(width * 0.62f / 5 * 0.86f, 280), height);
        for (var i = 0; i < opponents.Length; i++)
            Fixed(stage.At($"{opponents[i]}"), new(0.78f + 0.135f * i, 0.53f), 0, 0, Math.Min(width * 0.28f / 2 * 0.86f, 310), height);
        Stretch(stage.At("Vs"), new(0.635f, 0.4f), new(0.705f, 0.6f));

        Stretch(dialogue, BottomLeft, BottomRight, new(64, 36), new(-64, 308));
        // The dialogue is 272 high and the portrait 390. Raised by 59, it stands on the lower edge
        // and rises 118 above the upper one.
        Fixed(Find(dialogue, "SpeakerArt"), Left, 202, 59, 320, 390);
        Stretch(dialogue.At("Speaker"), TopLeft, TopRight, new(412, -68), new(-260, -16), text: 30);
        Stretch(dialogue.At("Line"), BottomLeft, TopRight, new(412, 22), new(-260, -82), text: 28);
        Fixed(dialogue.At("Next"), Right, -134, 0, 220, 78);
        RefreshStoryMotion(root);
    }

    /// <summary>What moves goes on about its new place.</summary>
    private static void RefreshStoryMotion(Node root)
    {
        // Also runs after Restore, on whatever page is shown; without a stage or a dialogue
        // nothing happens.
        Find(root, "Stage")?.Get<PrologueStageMotion>()?.RefreshLayoutOrigins();
        Find(root, "Dialogue")?.Get<PrologueDialogueMotion>()?.RefreshPortraitHome();
    }

    private void ProgressionBack(Node? back)
    {
        Fixed(back, TopLeft, 144, -69, 184, 82, text: 28);
        if (back?.Get<Image>() is not { } image)
            return;
        Remember(image, nameof(image.PreserveAspect), image.PreserveAspect, old => image.PreserveAspect = old);
        // Lets the picture fill the whole 184 by 82 instead of keeping its own shape.
        image.PreserveAspect = false;
    }
}
