/*
 * Follows what a player buys, wins, uses and receives through the shop, the bag, recruitment and
 * the mailbox. A test fills the purse, clicks its way through the pages, and then compares both
 * the texts and the purse. Where it matters that something was kept, folder.Restart comes before
 * the last assertions, so these see what had been saved. Prices and gains come from
 * ProfileService, and a changed price moves the expected numbers along with it. Several tests
 * click twice or too early, to make sure that nothing is paid twice.
 */
namespace Pelwick.Tests.Pages;

public sealed class MarketTests : AtHome
{
    /// <summary>
    /// The coins are enough for exactly two luck cards, so a third has to be refused.
    /// </summary>
    public MarketTests()
    {
        (ProfileService.Data.accountLevel, Purse.coins) = (2, 2 * ProfileService.LuckCardPrice);
        // The newest letter comes with the second level, also where the story alone leads there.
        ProfileService.Data.mails!.RemoveAll(mail => mail.id == "level-reward-2");
        ProfileService.Save();
    }

    /// <summary>
    /// Looked up at each use and not kept in a field, so that assertions after a restart see the
    /// data that is current then.
    /// </summary>
    private static ProfileService.CurrencyData Purse => ProfileService.Data.currency!;

    [Fact]
    public void WhatIsBoughtIsPaidOnceAndKept()
    {
        const int Price = ProfileService.LuckCardPrice;
        const int Had = ProfileService.StarterLuckCards;
        Open(GameSession.ShopScene);
        // The dialog shows the balance before paying: 2 × Price, then 1 ×. Afterwards 1 × and then
        // 0 are left, with one and two cards more than at the start.
        for (var bought = 1; bought <= 2; bought++)
        {
            stage.Click("items[1]/actionButton");
            Assert.True(stage.Shows($"铜钱余额：{(3 - bought) * Price}"));
            var confirm = stage.Find("Box/confirm").Get<Button>()!;
            // The second click comes before the page has had time to close the dialog. The sums
            // below show that it does not pay again.
            confirm.Click();
            confirm.Click();
            stage.Wait(1);
            Assert.Equal(((2 - bought) * Price, Had + bought), (Purse.coins, Purse.luckCards));
            Assert.True(stage.Shows("+1") && stage.Shows($"-{Price}"));
            stage.Click("收入背包");
        }

        Assert.True(stage.Shows("购买成功 · 已存入背包"));
        // Going to another tab and back has to replace the message about the last purchase with
        // the usual hint.
        stage.Click("武将皮肤").Click("道具商店");
        Assert.True(stage.Shows("选择商品，购买或兑换后自动保存"));

        stage.Click("items[1]/actionButton");
        Assert.True(stage.Shows("铜钱不足"));
        // Confirms although the coins are lacking; purse and cards must stay as they were.
        stage.Click("Box/confirm");
        folder.Restart();
        Assert.Equal((0, Had + 2), (Purse.coins, Purse.luckCards));
    }

    [Fact]
    public void OnAFullDiskNothingIsLostWithoutAWord()
    {
        const string Reason = "（磁盘已满）";
        // Loop.Quit asks this question first, and without it nothing would hold the game back from
        // ending.
        Loop.MayQuit = UnsavedQuestion.MayQuit;
        Open(GameSession.ShopScene);
        // With so little room the save cannot be written. The purchase still counts in memory, and
        // the reason has to be shown with it.
        folder.Room = 4096;
        stage.Click("items[1]/actionButton").Click("Box/confirm").Wait(1);
        Assert.True(stage.Shows("购买成功") && stage.Shows(Reason));
        stage.Click("收入背包").Click("返回").Wait(1);
        // The warning has to follow the player to the next page, because the data is still unsaved
        // there.
        Assert.True(stage.Shows("选择模式") && stage.Shows(Reason));

        Loop.Quit();
        Assert.False(Loop.QuitRequested);
        stage.Step().Click("返回游戏");
        // After the answer the game has to run at its usual speed.
        Assert.Equal(1, Clock.Scale);

        // With room again, quitting goes through, and the restart shows that the purchase was
        // written before the end.
        folder.Room = int.MaxValue;
        Loop.Quit();
        Assert.True(Loop.QuitRequested);
        folder.Restart();
        Assert.Equal(ProfileService.StarterLuckCards + 1, Purse.luckCards);
    }

    [Fact]
    public void ShardsBuyGeneralsUntilNoneIsLeft()
    {
        // One shard less than the price, so that the same offer is seen first out of reach and
        // then payable.
        Purse.souls = ProfileService.GeneralShardPrice - 1;
        var missing = GeneralCatalog.CreateSelectablePool().FindAll(general => !ProfileService.HasGeneral(general));
        // Leaves missing[0] as the one general not owned, so a single exchange takes the count
        // from 1 to 0.
        foreach (var general in missing.Skip(1))
            ProfileService.GetGeneral($"{general}")!.owned = true;
        Open(GameSession.ShopScene);
        Assert.False(stage.Shows("已拥有全部武将，招募只得通用碎片。"));
        stage.Click("武将兑换");
        Assert.True(stage.Shows("可兑换 1 名"));
        Assert.False(stage.Shows("已拥有全部武将"));
        Assert.True(stage.Shows(GameUiTheme.Price($"{ProfileService.GeneralShardPrice} 碎片兑换", isPayable: false)));

        // The page does not hear of a change made directly to the purse. Going to the other tab
        // and back makes it draw the offers again.
        Purse.souls++;
        stage.Click("道具商店").Click("武将兑换").Click($"{ProfileService.GeneralShardPrice} 碎片兑换").Click("Box/confirm").Wait(1).Click("收入武将名录");
        Assert.True(stage.Shows("可兑换 0 名") && stage.Shows("已拥有全部武将"));
        stage.Click("道具商店");
        Assert.True(stage.Shows("已拥有全部武将，招募只得通用碎片。"));
        folder.Restart();
        Assert.True(ProfileService.HasGeneral(missing[0]));
        Assert.Equal(0, Purse.souls);
    }

    [Fact]
    public void ASkinIsSeenBoughtAndThenOpened()
    {
        Purse.coins = ProfileService.SkinPrice;
        Open(GameSession.ShopScene);
        stage.Click("武将皮肤");
        var card = Card("阳铃 · 闪耀舞台");
        stage.Click(card.previewButton!.Node);
        Assert.True(stage.Shows("皮肤原画"));
        stage.Press(Key.Escape).Step();
        Assert.False(stage.Shows("皮肤原画"));

        Assert.True(stage.Shows("尚未拥有武将"));
        // A skin may be bought before its general is owned; it is kept, but cannot be worn yet.
        stage.Click(card.actionButton.Node).Click("Box/confirm").Wait(1).Click("已加入皮肤收藏");
        Assert.True(ProfileService.OwnsSkin("anon-stage"));
        Assert.True(stage.Shows("已拥有 · 永久皮肤") && stage.Shows("拥有武将后可使用"));

        // Points the session at another general, so that the gallery has to open at the bought
        // skin because of the button, and not because of an earlier choice.
        GameSession.SelectedGeneral = GeneralId.Drummet;
        stage.Click("查看 / 使用").Wait(0.2f);
        Assert.Equal("闪耀舞台", stage.Find("skinName").Get<Text>()!.Content);
        stage.Click("SkinGallery/authoredContent/backButton");
        Assert.True(stage.Shows("武将兑换"));
    }

    [Fact]
    public void WhoComesForSomethingFindsItAtOnce()
    {
        Purse.souls = ProfileService.GeneralShardPrice;
        // The last general of the pool, so the exchange has to open with his card where a click
        // meets it, and not simply at the beginning.
        var wanted = GeneralCatalog.CreateSelectablePool()[^1];
        Open(GameSession.GeneralsScene);
        Scenes.Find<AuthoredGeneralCollectionPage>(includeInactive: false)!.Select(wanted, rememberChoice: true);
        stage.Click("碎片兑换").Wait(1);
        stage.Click(Card(GeneralCatalog.Get(wanted).Name).actionButton.Node);
        Assert.True(stage.Shows("确认兑换"));

        // Without tickets the recruitment page shows the way to the shop, which has to open at the
        // exchange.
        Purse.recruitTickets = 0;
        Open(GameSession.RecruitmentScene);
        stage.Click("前往商店").Wait(1);
        Assert.True(stage.Shows("可兑换 "));

        Open(GameSession.SkinsScene);
        Pick("闪耀舞台");
        stage.Click("前往商店").Wait(1);
        Assert.True(stage.Shows($"购买 · {ProfileService.SkinPrice} 铜钱"));

        // Opened without a wish, the shop has to show its goods again; the skin asked for before
        // must not linger.
        Open(GameSession.ShopScene);
        Assert.True(stage.Shows("持有 × "));
    }

    [Fact]
    public void TheBagLeadsToWhereEachThingIsSold()
    {
        // Enough for the dearest goods on the shelf, so that none of them is out of reach for lack
        // of coins.
        Purse.coins = AuthoredShopPage.Shelf.Max(goods => goods.Price);
        foreach (var goods in AuthoredShopPage.Shelf)
        {
            GoFor(goods.Name);
            // Exactly one button may wear the look of the next step, and it has to be the one that
            // sells the thing the player came for.
            var next = Assert.Single(Scenes.All<AuthoredStepButton>(includeInactive: false), button => button.Node.Get<Image>()!.Picture == button.stepLook);
            Assert.Equal(Card($"{goods.Name} ×1").actionButton.Node, next.Node);
        }
        // Shards and coins are not on the shelf: the first lead to the exchange of generals, the
        // second to the ordinary goods.
        GoFor("通用碎片");
        Assert.True(stage.Shows("可兑换 "));
        GoFor("铜钱");
        Assert.True(stage.Shows("持有 × "));

        void GoFor(string thing)
        {
            Open(GameSession.InventoryScene);
            Scenes.All<InventoryItemView>(includeInactive: false).Single(item => item.title.Content == thing).button.Click();
            stage.Click("前往商店").Wait(1);
        }
    }

    [Fact]
    public void APageThatLacksACardSaysSo()
    {
        // Takes one card out of the list that the scene hands to the page, as a slip in editing
        // the scene would.
        var file = File.ReadAllText(Path.Combine(ContentFolder.Root, "Scenes/Shop.scene")).Replace("items[0..3]", "items[0..2]");
        var page = Template.Read(file, "three").Create<AuthoredShopPage>();

        // The page has to refuse at the start, and the inner error has to name the list that is
        // short.
        var error = Assert.Throws<InvalidOperationException>(page.InitializeView);
        Assert.Equal("Shop page references are incomplete.", error.Message);
        Assert.StartsWith("AuthoredShopPage.items ", error.InnerException!.Message);
    }

    [Fact]
    public void ExperiencePacksRaiseTheLevelAndBringMail()
    {
        Open(GameSession.InventoryScene);
        stage.Click("材料");
        Assert.True(stage.Shows("物资  /  材料"));
        stage.Click("道具");
        Assert.True(stage.Shows("物资  /  道具"));
        stage.Click("经验包");

        // One point short of level 3, since level 2 asks for 2 × AccountExpPerLevel. The packs are
        // therefore bound to cross it.
        ProfileService.Data.accountExp = 2 * ProfileService.AccountExpPerLevel - 1;
        for (var pack = 0; pack < ProfileService.StarterExperiencePacks; pack++)
            stage.Click("useButton");
        Assert.True(stage.Shows($"经验 +{ProfileService.ExperiencePackGain} · Lv{ProfileService.Data.accountLevel} · 升级奖励请查看邮箱") && stage.Shows("持有  × 0"));
        Assert.False(stage.Find("useButton").Get<Button>()!.IsInteractable);
        // The message belongs to the packs, so it has to go when another thing is chosen.
        stage.Click("手气卡");
        Assert.False(stage.Shows("升级奖励请查看邮箱"));
        Assert.Contains(ProfileService.GetMails(), mail => mail is { id: "level-reward-3", recruitTickets: 1, luckCards: 0 });
    }

    [Fact]
    public void MailIsReadClaimedAndCleared()
    {
        // The newest letter is the last one. The rest count as paid out, so that clearing may take
        // them and has to leave the newest.
        var others = ProfileService.GetMails().SkipLast(1).ToList();
        others.ForEach(mail => mail.deliveredReward = true);
        stage.Click("邮件");
        Assert.Equal(others.Count + 1, stage.Find("list/content").Children.Count);
        Assert.Equal("Lv2 · 升级奖励", stage.Find("heading").Get<Text>()!.Content);
        Clear();
        Assert.True(stage.Shows($"已清空 {others.Count} 封邮件 · 未领取奖励的邮件已保留"));
        // The remaining letter still holds its reward, so the dot has to stay although the letter
        // has been opened.
        Assert.True(stage.Find("unreadDot").IsActiveInTree);

        stage.Click("领取奖励").Wait(1).Click("收入背包");
        Assert.True(stage.Shows("奖励已领取 · 已存入背包"));
        Assert.Equal((ProfileService.StarterLuckCards + 5, ProfileService.StarterRerollCards + 5), (Purse.luckCards, Purse.generalRerollCards));
        Assert.Throws<InvalidOperationException>(() => stage.Find("unreadDot"));

        Clear();
        Assert.Equal("暂无邮件", stage.Find("heading").Get<Text>()!.Content);
        folder.Restart();
        Assert.Empty(ProfileService.GetMails());
        // Deleted letters stay in the save with a mark. Split gives one piece more than there are
        // marks: with 3 others, 4 letters are deleted and 5 pieces result.
        Assert.Equal(others.Count + 2, folder.Text.Split("\"deleted\":true").Length);
    }

    /// <summary>The red dot stays as long, and has to have its reason in the list.</summary>
    [Fact]
    public void ALetterStaysBrightUntilItIsReadAndItsRewardTaken()
    {
        stage.Click("邮件");
        var letters = stage.Find("list/content").All<MailSummaryView>().ToList();
        // Both signs have to agree: an envelope that is fully opaque and a state written in gold.
        bool IsBright(int letter) => letters[letter] is { envelope.Color.A: 1 } row && row.state.Color == GameUiTheme.SoftGold;
        Assert.StartsWith("已读", letters[0].state.Content);
        // Opening the mailbox has read the first letter, but its reward is still there; the second
        // is unread. Either reason is enough to keep a letter bright.
        Assert.Equal((true, true), (IsBright(0), IsBright(1)));

        stage.Click("领取奖励").Wait(1).Click("收入背包").Click(letters[1].Node);
        Assert.Equal((false, false), (IsBright(0), IsBright(1)));
    }

    [Fact]
    public void TheMailboxOpensAtTheNewestLetter()
    {
        // A higher level brings more letters, which gives the list something to scroll.
        ProfileService.Data.accountLevel = 11;
        stage.Click("邮件");
        var list = stage.Find("list").Get<ScrollView>()!;
        // Leaves the list at its end; opening the mailbox again has to return it to 1, the top.
        list.NormalizedPosition = Vector2.Zero;

        stage.Click("关闭信箱").Click("邮件");

        Assert.Equal(1, list.NormalizedPosition.Y);
    }

    [Fact]
    public void EscapeClosesTheWindowOnTop()
    {
        // Two windows lie on top of each other, and one press may close just the upper one.
        stage.Click("邮件").Click("清空邮件").Press(Key.Escape);
        Assert.Equal((false, true), (stage.Shows("确认清空"), stage.Shows("关闭信箱")));
        stage.Press(Key.Escape);
        Assert.False(stage.Shows("关闭信箱"));

        Open(GameSession.PersonalProfileScene);
        // The cursor stands in the input field, and Escape has to reach the window all the same.
        stage.Click("修改昵称").Click("renameInput").Press(Key.Escape);
        Assert.False(stage.Shows("确认"));
    }

    [Theory]
    [InlineData("招募一次", 1, 4)]
    [InlineData("十连招募", 10, 6)]
    public void TicketsBringGenerals(string button, int count, float seconds)
    {
        Chance.Seed(5);
        Purse.recruitTickets = 10;
        var owned = Owned();
        Open(GameSession.RecruitmentScene);

        stage.Click(button);
        Assert.True(stage.Shows("将星回应中…"));
        // Calls the button directly, past whatever the reveal lays over it. The button itself has
        // to refuse, or the tickets below would not add up.
        stage.Find("tenButton").Get<Button>()!.OnPointerClick(new());
        stage.Wait(seconds);
        if (count == 10)
            stage.Click("收下武将");

        // Generals already owned are turned into shards: if 7 of 10 are new, the purse gets 3 ×
        // RepeatShards.
        var gained = Owned() - owned;
        Assert.Equal((10 - count, (count - gained) * ProfileService.RepeatShards), (Purse.recruitTickets, Purse.souls));
        Assert.True(stage.Shows(count == 1 ? "武将 · " : $"新武将 × {gained}\n通用碎片 +{Purse.souls}"));
        // Nine tickets are left after a single recruitment, enough for one more but not for ten;
        // after ten there are none.
        Assert.Equal((count == 1, false), (CanPress("onceButton"), CanPress("tenButton")));
        folder.Restart();
        Assert.Equal(owned + gained, Owned());
    }

    [Fact]
    public void ADoubleClickOnTheWayToARecruitmentCostsNothing()
    {
        Purse.recruitTickets = 10;
        Open(GameSession.InventoryScene);
        // The second click falls on the recruitment page that the first one opened, and must not
        // press what lies under the pointer there.
        stage.DoubleClick("前往招募");
        Assert.Equal((true, 10), (stage.Shows("十连招募"), Purse.recruitTickets));
    }

    [Fact]
    public void ASecondClickOnTheWayOutOfARecruitmentCostsNothing()
    {
        // Twenty tickets, so that a second recruitment of ten could be paid and would show in the
        // purse.
        Purse.recruitTickets = 20;
        Open(GameSession.RecruitmentScene);
        stage.Click("十连招募").Wait(6).Click("收下武将");
        // The pointer still stands where the reveal was confirmed, so this click meets whatever
        // has appeared beneath it.
        Pointer.Down();
        Pointer.Up();
        Assert.Equal(10, Purse.recruitTickets);
    }

    [Fact]
    public void ClickingOnThroughTheRevealRecruitsNobodyElse()
    {
        Purse.recruitTickets = 10;
        Open(GameSession.RecruitmentScene);
        stage.Click("招募一次");
        // After 2.85 seconds the picture over the button has gone.
        for (var click = 0; click < 6; click++)
        {
            stage.Wait(0.6f);
            Pointer.Down();
            Pointer.Up();
        }
        // The clicks come 0.6 seconds apart, so the fifth and sixth, at 3.0 and 3.6 seconds,
        // already meet the bare button. It has to refuse them too, and yet be ready shortly after
        // the last.
        Assert.Equal(9, Purse.recruitTickets);
        stage.Wait(0.1f);
        Assert.True(CanPress("onceButton"));
    }

    [Fact]
    public void WhateverIsSoldCanBeBoughtByAHandThatSlips()
    {
        // More goods than the shelf has by itself, so the cards further down have to be scrolled
        // to. Grow takes them out again when the test ends.
        Grow(AuthoredShopPage.Shelf, [.. Enumerable.Range(1, 5).Select(number => new AuthoredShopPage.Goods($"兵符{number}", "Coin", "", number, () => 0, () => true))]);
        Open(GameSession.ShopScene);
        foreach (var goods in AuthoredShopPage.Shelf)
        {
            var stall = Card($"{goods.Name} ×1");
            ScrollTo(stall.Node);
            stage.Point(stall.actionButton.Node);
            Pointer.Down();
            // Slips 12 pixels upwards with the button held. Position counts from below and Move
            // from above, hence the subtraction: at a height of 720, a position of 300 becomes 720
            // - 300 - 12 = 408. Such a small slip has to remain a click and not become a drag of
            // the list.
            Pointer.Move(Pointer.Position.X, Screen.Height - Pointer.Position.Y - 12);
            Pointer.Up();
            stage.Step();

            Assert.Equal(goods.Name, stage.Find("purchaseRewards").Find<RewardItemView>(includeInactive: false)!.itemName.Content);
            // Closes the dialog without buying, so that the next card can be reached.
            stage.Press(Key.Escape);
        }
    }

    [Fact]
    public void ABoughtSkinOpensItselfAndEachNamesItsPrice()
    {
        // Three skins of one general at different prices, of which the middle one is bought. A
        // page that took the first skin or a common price would be found out.
        var skins = new[] { 30, 20, 10 }.Select(price => new GeneralSkinDefinition(GeneralId.Duzu, $"{price}", $"新衣{price}", "Generals/Skins/AnonStage", "", price)).ToArray();
        Grow(GeneralSkinCatalog.All, skins);
        Open(GameSession.ShopScene);
        stage.Click("武将皮肤");
        ScrollTo(Card("浅掩 · 新衣20").Node);
        stage.Click(Card("浅掩 · 新衣20").actionButton.Node).Click("Box/confirm").Wait(1).Click("已加入皮肤收藏");

        // The same button that sold the skin now leads to it in the gallery.
        stage.Click(Card("浅掩 · 新衣20").actionButton.Node).Wait(0.2f);

        Assert.Equal("新衣20", stage.Find("skinName").Get<Text>()!.Content);
        Pick("新衣30");
        Assert.True(stage.Shows("30 铜钱 · 商店解锁"));
    }

    [Fact]
    public void AnotherThingInTheBagLeavesThePacksTheirUse()
    {
        // Four more things, so that the packs are no longer among the last in the bag and the list
        // grows.
        Grow(AuthoredInventoryPage.Holdings, [.. Enumerable.Range(0, 4).Select(number => new AuthoredInventoryPage.Holding($"兵符{number}", "Coin", "", "新的", () => 1))]);
        Open(GameSession.InventoryScene);
        ScrollTo(stage.Find("things").Children[^1]);
        stage.Click("兵符3");
        Assert.True(stage.Shows("新的"));
        Assert.False(stage.Shows("使用经验包"));

        // The use has to come back with the packs after another thing was chosen and the tabs were
        // changed.
        stage.Click("材料").Click("道具").Click("经验包").Click("useButton");
        Assert.True(stage.Shows($"经验 +{ProfileService.ExperiencePackGain} · "));
    }

    [Fact]
    public void ALongLetterIsReadToItsEnd()
    {
        // Six hundred characters do not fit the window. The reward counts as delivered, so that
        // clearing may take the letter at the end.
        ProfileService.AddMail(ProfileService.Data, "long", "长信", "史官", new('长', 600), deliveredReward: true);
        stage.Click("邮件");
        var body = stage.Find("column").Find<ScrollView>()!;
        var text = body.Content!.Get<Text>()!;
        // The text has to keep its size and scroll, and not be shrunk until it fits.
        Assert.Equal(text.Size, text.ShownSize);
        stage.Point(body.Node);
        Pointer.Wheel(-50);
        stage.Wait(1);
        // At the end of the scroll the lower edge of the text meets that of the window, to within
        // a pixel.
        Assert.Equal(body.Node.ScreenRect.Bottom, text.Node.ScreenRect.Bottom, 1f);

        stage.Click("清空邮件").Click("确认清空");
        // Without the long letter there is nothing to scroll: the handle goes, and the position
        // returns to the top for the next letter.
        Assert.Equal((false, 1), (body.VerticalScrollbar!.Handle!.Active, body.NormalizedPosition.Y));
    }

    private void ScrollTo(Node card)
    {
        // The step after this lets the new position take effect before anything is clicked.
        card.Above<ScrollView>()!.Reveal(card);
        stage.Step();
    }

    private static int Owned() => ProfileService.Data.generals!.Count(general => general.owned);

    private void Clear() => stage.Click("清空邮件").Click("确认清空");

    private bool CanPress(string button) => stage.Find(button).Get<Button>()!.IsInteractable;
}
