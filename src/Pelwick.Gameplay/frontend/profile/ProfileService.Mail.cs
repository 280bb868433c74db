/*
 * Keeps the mailbox of a profile: adds the mails that are due, lists them, pays out rewards and
 * hides what is done with. GetMails first runs EnsureSystemMail, so even a count may add or
 * refresh mails in memory, and the next save writes them. A mail added with deliveredReward set is
 * a receipt for something already credited; the others are paid by TryClaimMail. A mail's id
 * decides whether it was sent before, and cleared mails keep their record for that reason.
 */
namespace Pelwick.Gameplay;

public static partial class ProfileService
{
    public const int LastRewardedLevel = 11;

    private const string Office = "PelwickQuorvate事务所";
    private const string FiveGenerals = "五虎上将";
    /// <summary>
    /// These ids are stored in the save file. With a changed id, an old save would get the same
    /// mail again.
    /// </summary>
    private const string StarterMail = "starter-items";
    private const string StoryMail = "story-reward";
    private const string UpgradeMail = "story-recruit-upgrade";

    public static int UnreadMailCount => GetMails().Count(IsPending);

    public static int ClaimableMailCount => GetMails().Count(IsClaimable);

    /// <summary>
    /// An unread mail without a reward counts too, since ClearMails uses the same test.
    /// </summary>
    public static int ClearableMailCount => GetMails().Count(mail => !IsClaimable(mail));

    /// <summary>Not read, or its reward not taken. Until then the button of the mailbox has its dot.</summary>
    public static bool IsPending(MailRecord mail) => !mail.read || IsClaimable(mail);

    /// <summary>A mail is added once for ever: one that was cleared stays in the file and does not come back.</summary>
    public static void AddMail(ProfileData profile, string id, string title, string sender, string body, bool deliveredReward)
    {
        // For a known id the other arguments are ignored. New texts for an existing mail must
        // therefore be set on its record, as EnsureSystemMail does.
        if (!profile.mails!.Exists(mail => mail.id == id))
            profile.mails.Add(new() { id = id, title = title, sender = sender, body = body, sentUtc = UtcNow, deliveredReward = deliveredReward });
    }

    /// <summary>Adds the mails that are due. Texts and amounts are set each time, so that an old save shows today's.</summary>
    public static void EnsureSystemMail(ProfileData profile)
    {
        profile.mails ??= [];
        // Goes through all levels reached, not just the latest, so a jump over several levels
        // loses no mail. Level 4 gives the mails for 2, 3 and 4; level 15 stops at 11.
        for (var level = 2; level <= Math.Min(LastRewardedLevel, profile.accountLevel); level++)
            EnsureLevelReward(profile, level);
        if (profile.starterItemsGranted)
            AddMail(profile, StarterMail, "新手物资 · 已送达", FiveGenerals, "", deliveredReward: true);

        AddMail(profile, "welcome", "欢迎来到PelwickQuorvate杀", Office, "", deliveredReward: false);
        // The lookup cannot fail right after AddMail, as it also finds a mail that was cleared.
        Mail(profile, "welcome")!.body = $"各位将军，欢迎入阵！\n\n完成新手剧情或跳过剧情，即可获得五虎上将与{OpeningRecruitTickets}个招募令。已完成剧情的旧存档会一次性补发{TicketsSentLater}个招募令。\n\n祝您出牌顺手，乱斗尽兴！";
        AddMail(profile, "battle-guide", "", "战场军师", "", deliveredReward: false);
        var guide = Mail(profile, "battle-guide")!;
        guide.title = "对局小贴士：更多与背景";
        guide.body = "点击对局右上角的“更多”按钮，下方会竖排展开“设置”“背景”“托管”和“逃跑”。再次点击更多或点击其他区域即可收起。\n\n设置可以调整音乐、音效、语音音量和全屏显示。背景界面展示全部四款免费背景，点击缩略图即可切换，选择会自动保存。\n\n托管时，人机会代替您出牌和响应；点击游戏界面即可恢复手动操作。\n\n逃跑需要再次确认，本局按失败结算，且得不到经验。取消确认即可继续战斗。\n\n牌局记录位于左侧，由右上角的卷轴收放；卷轴旁是当前轮次和对局时间。";

        if (profile.storyRewardsClaimed)
            AddMail(profile, StoryMail, "五虎归队 · 序章奖励已送达", FiveGenerals, "", deliveredReward: true);
        if (Mail(profile, StarterMail) is { } starter)
        {
            // These amounts are only shown. GrantStarterItems has put the items in the bag, and
            // the mail is marked as delivered.
            starter.experiencePacks = StarterExperiencePacks;
            starter.luckCards = StarterLuckCards;
            starter.generalRerollCards = StarterRerollCards;
            starter.body = $"新手任务额外物资已经送达背包。\n\n经验包可在背包使用，每个增加{ExperiencePackGain}账号经验。\n手气卡用于开局换牌，换将卡用于选将。";
        }
        if (Mail(profile, StoryMail) is { } story)
        {
            // With the upgrade mail present, this receipt shows 10 tickets and the other one 90;
            // without it, this one shows the full 100.
            story.recruitTickets = Mail(profile, UpgradeMail) is null ? OpeningRecruitTickets : PreviousOpeningRecruitTickets;
            story.coins = VictoryCoins;
            story.body = ContentProfile.Scrub("Tarnovel、Brisdane、Drummet、Selkavin、Olvercast已加入武将名录。\n\n下方序章奖励已自动入账，可前往背包查看。\n此邮件为到账回执，奖励只发放一次。");
        }
    }

    /// <summary>
    /// The list is new, but its records are the profile's own, so a change to one of them reaches
    /// the save.
    /// </summary>
    public static List<MailRecord> GetMails()
    {
        EnsureSystemMail(Data);
        return Data.mails!.FindAll(mail => !mail.deleted);
    }

    public static void ReadMail(string id)
    {
        // Returns both for a missing mail and for one already read, so opening a mail again writes
        // nothing.
        if (GetMails().Find(mail => mail.id == id) is not { read: false } mail)
            return;
        mail.read = true;
        if (HasActiveSlot)
            Save();
    }

    public static bool TryClaimMail(string id)
    {
        if (!HasActiveSlot || GetMails().Find(mail => mail.id == id) is not { } mail || !IsClaimable(mail))
            return false;
        var currency = Data.currency!;
        currency.recruitTickets = Sum(currency.recruitTickets, mail.recruitTickets);
        currency.luckCards = Sum(currency.luckCards, mail.luckCards);
        currency.generalRerollCards = Sum(currency.generalRerollCards, mail.generalRerollCards);
        currency.coins = Sum(currency.coins, mail.coins);
        currency.experiencePacks = Sum(currency.experiencePacks, mail.experiencePacks);
        GainAccountExp(Data, mail.accountExperience);
        // Set before the save, so the payout and the mark that prevents a second one are written
        // together. The experience may have raised the level, hence the new look for due mails.
        mail.read = mail.deliveredReward = true;
        EnsureSystemMail(Data);
        Save();
        return true;
    }

    /// <summary>Hides every mail that holds nothing to claim; returns how many.</summary>
    public static int ClearMails()
    {
        if (!HasActiveSlot)
            return 0;
        var cleared = GetMails().FindAll(mail => !IsClaimable(mail));
        foreach (var mail in cleared)
            mail.deleted = true;
        if (cleared.Count > 0)
            Save();
        return cleared.Count;
    }

    /// <summary>
    /// Delivered mails get their icons too, because only the amounts are looked at. Account
    /// experience and experience packs share a picture and differ by label.
    /// </summary>
    public static List<RewardIconStrip.Item> MailRewardIcons(MailRecord? mail)
    {
        if (mail is null)
            return [];
        var items = new List<RewardIconStrip.Item>
        {
            new("Coin", "铜钱", mail.coins),
            new("ExperiencePack", "经验", mail.accountExperience),
            new("RecruitTicket", "招募令", mail.recruitTickets),
            new("LuckCard", "手气卡", mail.luckCards),
            new("GeneralRerollCard", "换将卡", mail.generalRerollCards),
            new("ExperiencePack", "经验包", mail.experiencePacks),
        };
        items.RemoveAll(item => item.Amount <= 0);
        return items;
    }

    /// <summary>
    /// Odd levels give one recruit ticket, even ones five luck cards and five reroll cards. Levels
    /// 2 to 11 thus bring 5 tickets and 25 of each card. The amounts are set again on claimed mails
    /// as well, where deliveredReward prevents another payout.
    /// </summary>
    private static void EnsureLevelReward(ProfileData profile, int level)
    {
        var id = $"level-reward-{level}";
        AddMail(profile, id, $"Lv{level} · 升级奖励", Office, "", deliveredReward: false);
        var mail = Mail(profile, id)!;
        var odd = level % 2 == 1;
        mail.recruitTickets = odd ? 1 : 0;
        mail.luckCards = mail.generalRerollCards = odd ? 0 : 5;
        mail.body = $"恭喜升到 Lv{level}！\n\n下方是本次升级奖励。点击领取后存入当前存档。\n\n每个等级只能领取一次。";
    }

    private static bool IsClaimable(MailRecord mail) => mail.HasReward && !mail.deliveredReward;

    /// <summary>
    /// Unlike GetMails, this also finds cleared mails.
    /// </summary>
    private static MailRecord? Mail(ProfileData profile, string id) => profile.mails!.Find(mail => mail.id == id);
}
