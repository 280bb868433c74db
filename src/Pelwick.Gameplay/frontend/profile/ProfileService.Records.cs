/*
 * Defines the data of a profile and the small objects that pages show. ProfileData is the root of
 * what a slot saves and holds the currency, statistics and lists of records. Its parts are
 * nullable because a loaded profile may lack them; NormalizeProfile fills them before other
 * operations use them. Generals and modes are kept as the text of their enum names and matched
 * when needed. SlotSummary, BattleReward and RecruitResult carry values for display only.
 */
namespace Pelwick.Gameplay;

// The names and the order of the public fields are the format of the save file.
public static partial class ProfileService
{
    /// <summary>
    /// A fresh instance has empty lists. It needs NormalizeProfile before use, which adds the
    /// general records, ranks and first mails.
    /// </summary>
    public sealed class ProfileData
    {
        public string? nickname = DefaultNickname;
        public string? avatarId = nameof(GeneralId.Tarnovel);
        public int accountLevel = 1;
        public int accountExp;
        public StatsData? stats = new();
        public CurrencyData? currency = new();
        public List<GeneralProfile>? generals = [];
        public List<RecruitRecord>? recruitHistory = [];
        public List<MatchRecord>? matchHistory = [];
        public List<RankedProgress>? ranks = [];
        public List<MailRecord>? mails = [];
        /// <summary>
        /// Holds bought skins only; Owns accepts free ones without an entry here.
        /// </summary>
        public List<string>? ownedSkins = [];
        public bool storyCompleted;
        /// <summary>
        /// Normalising a profile with this flag grants the starter items, if they are still due,
        /// and adds the story receipt.
        /// </summary>
        public bool storyRewardsClaimed;
        public bool openingRecruitRewardUpgraded;
        /// <summary>
        /// While this is false after the story, NeedsStoryName stays true. Rename sets it once the
        /// story is completed.
        /// </summary>
        public bool storyNameEntered;
        public bool starterItemsGranted;
    }

    public sealed class StatsData
    {
        public int totalGames;
        public int wins;
        public int identityWins;
        public int mvpCount;
    }

    public sealed class CurrencyData
    {
        public int coins;
        /// <summary>
        /// The shards: a repeated draw adds 1, and exchanging for a general costs 5.
        /// </summary>
        public int souls;
        public int recruitTickets;
        public int luckCards;
        public int generalRerollCards;
        public int experiencePacks;
    }

    public sealed class GeneralProfile
    {
        public string? id;
        /// <summary>
        /// A record exists for generals not owned as well, so finding one proves nothing; ask
        /// HasGeneral.
        /// </summary>
        public bool owned;
        public int level = 1;
        public int exp;
        public int games;
        /// <summary>
        /// Kept between 0 and games by NormalizeGeneral.
        /// </summary>
        public int wins;
        /// <summary>
        /// May name a skin that the catalog lacks. SelectedSkin gives the one that can be worn.
        /// </summary>
        public string? skinId = GeneralSkinCatalog.DefaultId;

        /// <summary>None for a name that no general bears; the file keeps it.</summary>
        public GeneralId? General => TryParseGeneral(id, StringComparison.OrdinalIgnoreCase, out var general) ? general : null;
    }

    /// <summary>
    /// One entry for each draw, so a ten adds ten. The shards are 0 when the general was new.
    /// </summary>
    public sealed class RecruitRecord
    {
        public string? utcTime;
        public string? generalId;
        public bool wasNew;
        public int shardsGained;
    }

    public sealed class MatchRecord
    {
        public string? id;
        public string? utcTime;
        public string? mode;
        public string? generalId;
        public string? role;
        public bool won;
        public int kills;
        public int coinsGained;
        public int rankScoreChange;
        public int experienceGained;
        public bool escaped;
    }

    /// <summary>
    /// Found by the exact name of its mode; normalising adds a missing one and keeps the scores of
    /// the others.
    /// </summary>
    public sealed class RankedProgress
    {
        public string? mode;
        public int score;
        public int wins;
        public int losses;
    }

    public sealed class MailRecord
    {
        public string? id;
        public string? title;
        public string? sender;
        public string? body;
        /// <summary>
        /// Written in the round-trip format of UtcNow, which LocalTime turns into the player's
        /// time.
        /// </summary>
        public string? sentUtc;
        public bool read;

        /// <summary>A new kind of reward needs a mark of its own: an older version pays out the kinds that it knows, and sets this one.</summary>
        public bool deliveredReward;

        /// <summary>
        /// Only hides the mail. Without the record, AddMail would send it again and its reward
        /// could be claimed twice.
        /// </summary>
        public bool deleted;
        public int recruitTickets;
        public int luckCards;
        public int generalRerollCards;
        public int coins;
        /// <summary>
        /// Goes straight to the account on claiming, whereas a pack lands in the bag and gives its
        /// 100 when used.
        /// </summary>
        public int accountExperience;
        public int experiencePacks;

        /// <summary>
        /// Stays true after claiming, so IsClaimable also looks at deliveredReward. A mail holding
        /// only a kind not listed here would count as clearable and could not be claimed.
        /// </summary>
        public bool HasReward => recruitTickets > 0 || luckCards > 0 || generalRerollCards > 0
            || coins > 0 || accountExperience > 0 || experiencePacks > 0;
    }

    /// <summary>What the slot cards show; never saved.</summary>
    public sealed class SlotSummary
    {
        public int Index { get; init; }

        public bool Occupied { get; init; }

        public string Nickname { get; init; } = "";

        public string AvatarId { get; init; } = "";

        /// <summary>What the general on the avatar wears in this save.</summary>
        public string SkinId { get; init; } = "";

        public int AccountLevel { get; init; }

        public int Games { get; init; }

        public int Wins { get; init; }

        public bool StoryCompleted { get; init; }

        public long UpdatedUtcTicks { get; init; }
    }

    /// <summary>What the last battle brought; shown with its result, never saved.</summary>
    public sealed class BattleReward
    {
        public int AccountGain { get; init; }

        public int GeneralGain { get; init; }

        public bool AccountLevelUp { get; init; }

        public bool GeneralLevelUp { get; init; }

        public int GeneralLevelAfter { get; init; }

        public string? GeneralName { get; init; }

        public int CoinsGain { get; init; }

        public int RankScoreChange { get; init; }
    }

    public sealed class RecruitResult
    {
        public required string GeneralId { get; init; }

        public required string GeneralName { get; init; }

        public bool IsNew { get; init; }

        public int ShardsGained { get; init; }

        /// <summary>
        /// Compares exact case, as TryRecruit fills the id from the enum itself.
        /// </summary>
        public GeneralId? General => TryParseGeneral(GeneralId, StringComparison.Ordinal, out var general) ? general : null;

        /// <summary>
        /// Looked up at each read, and null when the id names no general.
        /// </summary>
        public Picture? Portrait => General is { } general ? BattlePortraits.GetForGeneral(general) : null;
    }
}
