/*
 * Spends and grants what a profile owns: coins, tickets, items, shards and generals. The Try
 * methods check their conditions first, then change the profile in memory and save last, so a
 * false result has taken nothing. TryPay is the shared step for coins and leaves the saving to its
 * caller. AddItem and GrantStarterItems take the profile as an argument and do not save either,
 * which lets them work on one that is still being prepared.
 */
namespace Pelwick.Gameplay;

public static partial class ProfileService
{
    /// <summary>
    /// An id outside the enum counts as 0, so TryConsumeItem refuses it.
    /// </summary>
    public static int ItemCount(InventoryItemId id) => id switch
    {
        InventoryItemId.LuckCard => Data.currency!.luckCards,
        InventoryItemId.GeneralRerollCard => Data.currency!.generalRerollCards,
        InventoryItemId.ExperiencePack => Data.currency!.experiencePacks,
        _ => 0,
    };

    /// <summary>
    /// An undefined id gets the price of a luck card, so a caller that charges has to check the id
    /// first.
    /// </summary>
    public static int ItemPrice(InventoryItemId id) => id switch
    {
        InventoryItemId.ExperiencePack => ExperiencePackPrice,
        InventoryItemId.GeneralRerollCard => GeneralRerollCardPrice,
        _ => LuckCardPrice,
    };

    public static string ItemName(InventoryItemId id) => id switch
    {
        InventoryItemId.LuckCard => "手气卡",
        InventoryItemId.GeneralRerollCard => "换将卡",
        _ => "经验包",
    };

    /// <summary>
    /// A negative amount takes items away. Nothing here stops a count from falling below zero, so
    /// the caller checks the stock before.
    /// </summary>
    public static void AddItem(ProfileData profile, InventoryItemId id, int amount)
    {
        var currency = profile.currency!;
        switch (id)
        {
            case InventoryItemId.LuckCard:
                currency.luckCards = Sum(currency.luckCards, amount);
                break;
            case InventoryItemId.GeneralRerollCard:
                currency.generalRerollCards = Sum(currency.generalRerollCards, amount);
                break;
            case InventoryItemId.ExperiencePack:
                currency.experiencePacks = Sum(currency.experiencePacks, amount);
                break;
        }
    }

    public static bool TryBuyItem(InventoryItemId id)
    {
        // The id is checked before TryPay, which takes the coins at once. Otherwise an undefined
        // id would cost 50 coins and AddItem would add nothing.
        if (!Enum.IsDefined(id) || !TryPay(ItemPrice(id)))
            return false;
        AddItem(Data, id, 1);
        Save();
        return true;
    }

    public static bool TryConsumeItem(InventoryItemId id)
    {
        if (!HasActiveSlot || ItemCount(id) <= 0)
            return false;
        AddItem(Data, id, -1);
        // The other two items are only counted down here. The experience may raise the account
        // level, so the mail for a new level is added before the one save that writes both.
        if (id == InventoryItemId.ExperiencePack)
        {
            GainAccountExp(Data, ExperiencePackGain);
            EnsureSystemMail(Data);
        }
        Save();
        return true;
    }

    public static bool TryBuyRecruitTicket()
    {
        if (!TryPay(ShopTicketPrice))
            return false;
        Data.currency!.recruitTickets = Sum(Data.currency.recruitTickets, 1);
        Save();
        return true;
    }

    /// <summary>One draw or ten. Every general of the pool has the same chance each time; one already owned, even by an
    /// earlier draw of the same ten, gives a shard instead.</summary>
    public static bool TryRecruit(int count, out List<RecruitResult>? results)
    {
        results = null;
        Ensure();
        if (!HasActiveSlot || count is not (1 or 10) || Data.currency!.recruitTickets < count)
            return false;
        var pool = GeneralCatalog.CreateSelectablePool();
        // Every general of the pool must have its record before a ticket is taken. The loop can
        // then rely on GetGeneral and cannot stop halfway through a paid ten.
        if (pool.Count == 0 || pool.Exists(general => GetGeneral(general.ToString()) is null))
            return false;

        Data.currency.recruitTickets -= count;
        // Read once, so that the draws of one ten share the same time in the history.
        var now = UtcNow;
        results = [];
        for (var draw = 0; draw < count; draw++)
        {
            var general = Chance.Pick(pool);
            var record = GetGeneral(general.ToString())!;
            // Read before owned is set. If a ten brings four different generals, none owned
            // before, four results are new and the other six give 1 shard each.
            var isNew = !record.owned;
            record.owned = true;
            if (!isNew)
                Data.currency.souls = Sum(Data.currency.souls, RepeatShards);
            results.Add(new()
            {
                GeneralId = general.ToString(),
                GeneralName = GeneralCatalog.Get(general).Name,
                IsNew = isNew,
                ShardsGained = isNew ? 0 : RepeatShards,
            });
            Data.recruitHistory!.Add(new() { utcTime = now, generalId = general.ToString(), wasNew = isNew, shardsGained = isNew ? 0 : RepeatShards });
        }
        Save();
        return true;
    }

    public static bool TryExchangeGeneral(GeneralId general) => TryExchangeGeneral(general.ToString());

    public static bool TryExchangeGeneral(string? generalId)
    {
        // The name is matched without regard to case, as GetGeneral does. The last test refuses a
        // general already owned, so shards are not spent twice on one.
        if (!HasActiveSlot || Data.currency!.souls < GeneralShardPrice
            || !TryParseGeneral(generalId, StringComparison.OrdinalIgnoreCase, out var general)
            || !GeneralCatalog.CreateSelectablePool().Contains(general)
            || GetGeneral(generalId) is not { owned: false } record)
            return false;
        Data.currency.souls -= GeneralShardPrice;
        record.owned = true;
        Save();
        return true;
    }

    /// <summary>
    /// The flag makes this a gift given once, however often the profile is normalised.
    /// </summary>
    public static void GrantStarterItems(ProfileData profile)
    {
        if (profile.starterItemsGranted)
            return;
        AddItem(profile, InventoryItemId.LuckCard, StarterLuckCards);
        AddItem(profile, InventoryItemId.GeneralRerollCard, StarterRerollCards);
        AddItem(profile, InventoryItemId.ExperiencePack, StarterExperiencePacks);
        profile.starterItemsGranted = true;
    }

    /// <summary>
    /// There is no refund, so callers make their other checks before this one.
    /// </summary>
    private static bool TryPay(int coins)
    {
        if (!HasActiveSlot || Data.currency!.coins < coins)
            return false;
        Data.currency.coins -= coins;
        return true;
    }

    // Nothing here calls what follows.
    public static bool TryRecruit(out RecruitResult? result)
    {
        // A failed draw leaves the list null, and so the result; a successful one holds exactly
        // one entry.
        var recruited = TryRecruit(1, out var results);
        result = results?[0];
        return recruited;
    }
}
