/*
 * Brings a new or loaded profile into the state that the other operations rely on: no missing
 * parts, no negative currencies, and a record for each selectable general and ranked mode.
 * NormalizeProfile runs the steps in an order that matters, since later ones use what earlier ones
 * filled in or decided. It works in memory only and leaves saving to its caller. Running it again
 * is harmless to the gifts, as flags in the profile guard them.
 */
namespace Pelwick.Gameplay;

public static partial class ProfileService
{
    public static readonly GameMode[] RankedModes = [.. Enum.GetValues<GameMode>().Where(IsRankedMode)];

    /// <summary>Mends whatever an older version, another hand or a fault may have left in a profile. True only when the
    /// one-time gift of recruit tickets was made, which has to be saved at once.</summary>
    public static bool NormalizeProfile(ProfileData profile, bool migratingLegacy)
    {
        // Has to come first: the steps below use the lists and the currency without a null check.
        FillMissingParts(profile);
        if (string.IsNullOrWhiteSpace(profile.nickname))
            profile.nickname = DefaultNickname;
        if (string.IsNullOrEmpty(profile.avatarId))
            profile.avatarId = nameof(GeneralId.Tarnovel);
        ClampNumbers(profile);
        // After the clamping, so that the gift is added to a valid count: -3 luck cards become 0,
        // then 10. Before EnsureSystemMail, which sends the receipt once the flag is set.
        if (profile.storyRewardsClaimed)
            GrantStarterItems(profile);
        foreach (var general in GeneralCatalog.CreateSelectablePool())
            NormalizeGeneral(profile, general, migratingLegacy);
        foreach (var mode in RankedModes)
        {
            if (!profile.ranks!.Exists(rank => rank.mode == mode.ToString()))
                profile.ranks.Add(new() { mode = mode.ToString() });
        }
        if (migratingLegacy)
        {
            // Needs the loop over the generals above, which decides what a migrated profile owns.
            if (!profile.generals!.Exists(general => general.owned && SameId(general.id, profile.avatarId)))
                profile.avatarId = nameof(GeneralId.Tarnovel);
            profile.storyNameEntered = true;
        }

        // Before EnsureSystemMail, because the amount on the story receipt depends on whether the
        // upgrade mail exists.
        var upgraded = UpgradeStoryTickets(profile);
        EnsureSystemMail(profile);
        return upgraded;
    }

    private static void FillMissingParts(ProfileData profile)
    {
        profile.stats ??= new();
        profile.currency ??= new();
        profile.generals = WithoutGaps(profile.generals);
        profile.recruitHistory = WithoutGaps(profile.recruitHistory);
        profile.matchHistory = WithoutGaps(profile.matchHistory);
        profile.ranks = WithoutGaps(profile.ranks);
        profile.mails = WithoutGaps(profile.mails);
        profile.ownedSkins = WithoutGaps(profile.ownedSkins);
    }

    /// <summary>
    /// Changes and returns the same list when there is one; only a missing list is replaced.
    /// </summary>
    private static List<T> WithoutGaps<T>(List<T>? list) where T : class
    {
        list ??= [];
        list.RemoveAll(item => item is null);
        return list;
    }

    private static void ClampNumbers(ProfileData profile)
    {
        profile.accountLevel = Math.Max(1, profile.accountLevel);
        // An older version may have asked more for a level.
        GainAccountExp(profile, 0);
        var currency = profile.currency!;
        currency.coins = Math.Max(0, currency.coins);
        currency.souls = Math.Max(0, currency.souls);
        currency.recruitTickets = Math.Max(0, currency.recruitTickets);
        currency.luckCards = Math.Max(0, currency.luckCards);
        currency.generalRerollCards = Math.Max(0, currency.generalRerollCards);
        currency.experiencePacks = Math.Max(0, currency.experiencePacks);
    }

    private static void NormalizeGeneral(ProfileData profile, GeneralId general, bool migratingLegacy)
    {
        var id = general.ToString();
        var classic = GeneralCatalog.CreateFiveTigerPool().Contains(general);
        var record = GetGeneral(profile, id);
        if (record is null)
        {
            // A new record starts at level 3, not at the field's default of 1. It is made for
            // generals not owned too, so recruiting finds it ready.
            record = new() { id = id, level = 3, owned = migratingLegacy && classic };
            profile.generals!.Add(record);
        }
        else if (migratingLegacy)
        {
            // Overwrites the stored value: a general outside the classic pool stays owned only if
            // it has been played.
            record.owned = classic || record.games > 0;
        }

        record.level = Math.Clamp(record.level, 1, GeneralMaxLevel);
        ApplyExp(ref record.level, ref record.exp, 0, GeneralExpPerLevel, GeneralMaxLevel);
        // Games are mended before wins, whose upper limit they are; Math.Clamp throws if that
        // limit is below 0. With 4 games, 7 wins become 4.
        record.games = Math.Max(0, record.games);
        record.wins = Math.Clamp(record.wins, 0, record.games);
        // A skin that the catalog lacks comes from a newer version. It stays chosen, though the general cannot wear it here.
        if (GeneralSkinCatalog.Find(record.skinId) is { } skin && (skin.General != general || !Owns(profile, skin.Id)))
            record.skinId = GeneralSkinCatalog.DefaultId;
    }

    private static bool UpgradeStoryTickets(ProfileData profile)
    {
        // Either story flag is enough. The gift is 100 - 10 = 90 tickets, and
        // openingRecruitRewardUpgraded keeps it from being given twice.
        if (profile.openingRecruitRewardUpgraded || !(profile.storyCompleted || profile.storyRewardsClaimed))
            return false;
        profile.currency!.recruitTickets = Sum(profile.currency.recruitTickets, TicketsSentLater);
        profile.openingRecruitRewardUpgraded = true;
        AddMail(profile, UpgradeMail, "新手福利加强 · 招募令已补发", Office, $"新手剧情奖励已提高至{OpeningRecruitTickets}个招募令。您已完成剧情，补发的{TicketsSentLater}个招募令已直接存入背包。\n\n此邮件为到账回执，补发只进行一次。", deliveredReward: true);
        // AddMail takes no amounts, so the number shown on the receipt is set afterwards.
        profile.mails!.Find(mail => mail.id == UpgradeMail)!.recruitTickets = TicketsSentLater;
        return true;
    }
}
