using System.Globalization;

namespace Pelwick.Gameplay;

/// <summary>The profile of the active save slot, and every rule of progress. Pages read <see cref="Data"/> and change it
/// only through the operations here, which save.</summary>
public static partial class ProfileService
{
    public const int MaxSlots = 6;
    public const int LuckCardPrice = 50;
    public const int GeneralRerollCardPrice = 50;
    public const int ExperiencePackPrice = 100;
    public const int ExperiencePackGain = 100;
    public const int ShopTicketPrice = 1000;
    public const int GeneralShardPrice = 5;
    public const int SkinPrice = 100;
    public const int RepeatShards = 1;
    public const int VictoryCoins = 100;
    public const int StarterLuckCards = 10;
    public const int StarterRerollCards = 10;
    public const int StarterExperiencePacks = 5;

    /// <summary>For the story's opening battle.</summary>
    public const int OpeningRecruitTickets = 100;

    /// <summary>What it gave in the first versions, whose saves are sent the difference once. So this one stays when
    /// <see cref="OpeningRecruitTickets"/> changes, and that never falls below it.</summary>
    public const int PreviousOpeningRecruitTickets = 10;
    public const int TicketsSentLater = OpeningRecruitTickets - PreviousOpeningRecruitTickets;

    public const int AccountExpPerLevel = 100;
    public const int GeneralExpPerLevel = 80;
    public const int GeneralMaxLevel = 9;
    public const int BattleArtUnlockLevel = 3;
    public const int FullArtUnlockLevel = 5;

    private const string DefaultNickname = "初出茅庐";

    private static ProfileData? data;

    /// <summary>Raised after a skin of that general was equipped or bought.</summary>
    public static event Action<GeneralId>? SkinChanged;

    /// <summary>Another place for the save file; tests set it.</summary>
    public static string? OverridePath { get; set; }

    public static string SavePath => string.IsNullOrEmpty(OverridePath) ? Path.Combine(DataFolder.Path, "profile.json") : OverridePath;

    /// <summary>The active slot's profile; without one a default profile that is never written.</summary>
    public static ProfileData Data
    {
        get
        {
            Ensure();
            return data!;
        }
    }

    public static BattleReward? LastReward { get; private set; }

    public static bool StoryCompleted => HasActiveSlot && Data.storyCompleted;

    public static bool NeedsStoryName => StoryCompleted && !Data.storyNameEntered;

    private static string UtcNow => ProfileSaveSlots.Now().ToString("O", CultureInfo.InvariantCulture);

    /// <summary>A time of the save file by the player's own clock; none for a text that is no time.</summary>
    public static string? LocalTime(string? utcTime, string format)
        => DateTime.TryParse(utcTime, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var time)
            ? time.ToString(format, CultureInfo.InvariantCulture)
            : null;

    public static void Ensure()
    {
        // While the save file was locked, a default profile stood in for the player's own.
        var active = ProfileSaveSlots.ActiveProfile(SavePath);
        if (data is null || (active is not null && active != data))
            Adopt(active ?? new());
    }

    public static void Load()
    {
        data = null;
        LastReward = null;
        ProfileSaveSlots.Reload(SavePath);
        Ensure();
    }

    public static void Save()
    {
        Ensure();
        ProfileSaveSlots.Save(SavePath, data);
    }

    public static GeneralProfile? GetGeneral(string? generalId)
        => string.IsNullOrEmpty(generalId) ? null : GetGeneral(Data, generalId);

    public static bool HasGeneral(string? generalId) => GetGeneral(generalId) is { owned: true };

    public static bool HasGeneral(GeneralId general) => HasGeneral(general.ToString());

    /// <summary>Recruiting would only bring shards, which buy nothing but generals.</summary>
    public static bool HasAllGenerals => GeneralCatalog.CreateSelectablePool().TrueForAll(HasGeneral);

    /// <summary>The next general comes from the shop: no ticket is left, but shards enough.</summary>
    public static bool ExchangesNext => !HasAllGenerals && Data.currency is { recruitTickets: 0, souls: >= GeneralShardPrice };

    public static string GeneralNameOf(string generalId)
        => TryParseGeneral(generalId, StringComparison.Ordinal, out var general) ? GeneralCatalog.Get(general).Name : generalId;

    /// <summary>Whom an avatar shows; the first general for a name that no general bears.</summary>
    public static GeneralId AvatarOf(string? avatarId)
        => TryParseGeneral(avatarId, StringComparison.Ordinal, out var general) ? general : GeneralId.Tarnovel;

    public static void Rename(string? nickname)
    {
        if (!HasActiveSlot || string.IsNullOrWhiteSpace(nickname))
            return;
        Data.nickname = nickname.Trim();
        Data.storyNameEntered |= Data.storyCompleted;
        Save();
    }

    public static void SetAvatar(string generalId)
    {
        if (!HasActiveSlot)
            return;
        if (HasGeneral(generalId))
            Data.avatarId = generalId;
        Save();
    }

    private static void Adopt(ProfileData profile)
    {
        Replace(profile);
        NormalizeProfile(profile, migratingLegacy: false);
    }

    private static GeneralProfile? GetGeneral(ProfileData profile, string generalId)
        => profile.generals!.Find(general => SameId(general.id, generalId));

    private static bool SameId(string? left, string? right) => string.Equals(left, right, StringComparison.OrdinalIgnoreCase);

    /// <summary>By member name only: the platform's own parser also takes numbers and lists.</summary>
    private static bool TryParseGeneral(string? text, StringComparison comparison, out GeneralId general)
    {
        foreach (var candidate in Enum.GetValues<GeneralId>())
        {
            if (string.Equals(candidate.ToString(), text, comparison))
            {
                general = candidate;
                return true;
            }
        }
        general = default;
        return false;
    }
}
