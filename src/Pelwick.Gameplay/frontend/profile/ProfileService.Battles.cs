/*
 * Turns finished matches and the story opening into experience, levels, coins, rank scores and
 * history entries in the active profile. RecordBattle and CompleteStoryOpening take the same path:
 * call Ensure, refuse when no slot is active or the reward was already given, change Data in
 * memory, set LastReward, and save once at the end. The remaining methods mostly answer questions
 * about levels and ranks, though GetRank may add an entry to Data.
 */
namespace Pelwick.Gameplay;

public static partial class ProfileService
{
    internal const int ExpForBattle = 20;
    internal const int ExpForKill = 5;
    internal const int ExpForWin = 30;
    internal const int ExpForIdentityWin = 20;
    private const int ScoreForWin = 25;
    private const int ScoreForLoss = -15;
    private const int ExpForStory = 50;

    /// <summary>Adds experience and turns it into levels, each of which costs its number times <paramref name="expPerLevel"/>.
    /// Returns the levels gained.</summary>
    public static int ApplyExp(ref int level, ref int exp, int gain, int expPerLevel, int maxLevel)
    {
        var before = level;
        // Summed as long so that two large int values cannot overflow; a negative gain or stored
        // value counts as zero.
        var pool = (long)Math.Max(0, gain) + Math.Max(0, exp);
        // With 100 per level, level 1 and a pool of 250, the first step costs 100 and leaves 150;
        // level 2 costs 200, so the loop stops at level 2 with 150 left. Levels must start at 1 or
        // above, because level 0 would cost nothing.
        while (level < maxLevel && pool >= (long)level * expPerLevel)
        {
            pool -= (long)level * expPerLevel;
            level++;
        }
        // At the highest level the remainder is dropped, so no experience piles up there.
        exp = level >= maxLevel ? 0 : (int)Math.Min(pool, int.MaxValue);
        return level - before;
    }

    /// <summary>Enters a finished match into the profile, once for each match. Returns the experience gained.</summary>
    public static int RecordBattle(string generalId, bool won, int kills, bool identityWin, GameMode mode, string? matchId, string? role, bool escaped)
    {
        Ensure();
        if (!HasActiveSlot)
            return 0;
        // A match without an id gets a fresh one, so it is not recognised as a repeat: recording
        // it twice counts it twice.
        if (string.IsNullOrEmpty(matchId))
            matchId = Guid.NewGuid().ToString("N");
        if (Data.matchHistory!.Exists(match => match.id == matchId))
            return 0;

        kills = Math.Max(0, kills);
        // An escaped match counts as lost, whatever the caller passed. This has to come before the
        // next line, which lets an identity win stand only in a won match.
        won &= !escaped;
        identityWin &= won;
        // A win with 3 kills and an identity win gives 20 + 15 + 30 + 20 = 85. Escaping gives 0,
        // yet the match still counts as a game and can cost rank score.
        var gain = escaped ? 0 : ExpForBattle + ExpForKill * kills + (won ? ExpForWin : 0) + (identityWin ? ExpForIdentityWin : 0);
        var coins = won ? VictoryCoins : 0;

        var accountLevels = GainAccountExp(Data, gain);
        CountGame(won, identityWin);
        Data.currency!.coins = Sum(Data.currency.coins, coins);
        // Null when the id finds no general; the account, the rank and the history are still
        // updated, and the reward then shows the bare id as the name.
        var general = GetGeneral(generalId);
        var generalLevels = 0;
        if (general is not null)
        {
            general.games++;
            general.wins += won ? 1 : 0;
            generalLevels = ApplyExp(ref general.level, ref general.exp, gain, GeneralExpPerLevel, GeneralMaxLevel);
        }
        var scoreChange = ApplyRankResult(mode, won);

        Data.matchHistory.Add(new()
        {
            id = matchId,
            utcTime = UtcNow,
            mode = mode.ToString(),
            generalId = generalId,
            role = role ?? "",
            won = won,
            kills = kills,
            coinsGained = coins,
            rankScoreChange = scoreChange,
            experienceGained = gain,
            escaped = escaped,
        });
        LastReward = new()
        {
            AccountGain = gain,
            GeneralGain = general is null ? 0 : gain,
            AccountLevelUp = accountLevels > 0,
            GeneralLevelUp = generalLevels > 0,
            GeneralLevelAfter = general?.level ?? 0,
            GeneralName = general is null ? generalId : GeneralNameOf(generalId),
            CoinsGain = coins,
            RankScoreChange = scoreChange,
        };
        EnsureSystemMail(Data);
        Save();
        return gain;
    }

    /// <summary>The reward for the story's opening battle, won or skipped; once for each profile.</summary>
    public static bool CompleteStoryOpening(int kills = 0)
    {
        Ensure();
        // The claimed flag, not the history entry, is what keeps this reward from being given
        // twice.
        if (!HasActiveSlot || Data.storyRewardsClaimed)
            return false;

        foreach (var general in GeneralCatalog.CreateFiveTigerPool())
            GetGeneral(general.ToString())!.owned = true;
        Data.currency!.recruitTickets = Sum(Data.currency.recruitTickets, OpeningRecruitTickets);
        Data.currency.coins = Sum(Data.currency.coins, VictoryCoins);
        GrantStarterItems(Data);
        var levels = GainAccountExp(Data, ExpForStory);
        CountGame(won: true, identityWin: false);
        // Kills are only noted here; the experience is the fixed story amount, and neither a
        // general's experience nor a rank changes.
        Data.matchHistory!.Add(new()
        {
            id = "story-opening",
            utcTime = UtcNow,
            mode = "Story",
            generalId = nameof(GeneralId.Tarnovel),
            won = true,
            kills = kills,
            coinsGained = VictoryCoins,
            experienceGained = ExpForStory,
        });
        Data.storyCompleted = Data.storyRewardsClaimed = Data.openingRecruitRewardUpgraded = true;
        EnsureSystemMail(Data);
        LastReward = new() { CoinsGain = VictoryCoins, AccountGain = ExpForStory, AccountLevelUp = levels > 0 };
        Save();
        return true;
    }

    public static bool IsRankedMode(GameMode mode) => ModeDefinition.Of(mode).IsRanked;

    /// <summary>
    /// Null without an active slot or for an unranked mode. Otherwise the first question about a
    /// mode adds its entry to Data without saving it, and the caller gets the live object, which
    /// ApplyRankResult changes in place.
    /// </summary>
    public static RankedProgress? GetRank(GameMode mode)
    {
        if (!HasActiveSlot || !IsRankedMode(mode))
            return null;
        var rank = Data.ranks!.Find(candidate => candidate.mode == mode.ToString());
        if (rank is null)
            Data.ranks.Add(rank = new() { mode = mode.ToString() });
        return rank;
    }

    public static int ApplyRankResult(GameMode mode, bool won)
    {
        if (GetRank(mode) is not { } rank)
            return 0;
        var before = rank.score;
        rank.score = Math.Max(0, Sum(rank.score, won ? ScoreForWin : ScoreForLoss));
        if (won)
            rank.wins++;
        else
            rank.losses++;
        // The real difference, not the nominal one: a loss at score 10 stops at 0 and returns -10
        // instead of -15.
        return rank.score - before;
    }

    public static string GetRankTitle(GameMode mode) => GetRank(mode) is { } rank ? RankTitleOf(rank.score) : "";

    /// <summary>
    /// The arms are tried from the top and each bound is exclusive, so 99 has the first title and
    /// 100 the second. New bounds must keep the ascending order.
    /// </summary>
    public static string RankTitleOf(int score) => score switch
    {
        < 100 => "青铜",
        < 250 => "白银",
        < 450 => "黄金",
        < 700 => "铂金",
        < 1000 => "钻石",
        _ => "王者",
    };

    /// <summary>How much of the way to the next level lies behind the player.</summary>
    public static float AccountLevelShare
        => Data.accountExp + AccountExpToNext() is > 0 and var whole ? (float)Data.accountExp / whole : 0;

    public static int AccountExpToNext() => Saturated((long)Data.accountLevel * AccountExpPerLevel - Data.accountExp);

    /// <summary>
    /// Gives 0 both for an unknown general and for one at the highest level.
    /// </summary>
    public static int GeneralExpToNext(string generalId)
        => GetGeneral(generalId) is { level: < GeneralMaxLevel } general ? general.level * GeneralExpPerLevel - general.exp : 0;

    public static int GetGeneralLevel(string generalId) => GetGeneral(generalId)?.level ?? 1;

    /// <summary>
    /// The ref arguments let ApplyExp write straight into the profile; int.MaxValue means the
    /// account has no level cap in practice.
    /// </summary>
    private static int GainAccountExp(ProfileData profile, int gain)
        => ApplyExp(ref profile.accountLevel, ref profile.accountExp, gain, AccountExpPerLevel, int.MaxValue);

    private static void CountGame(bool won, bool identityWin)
    {
        Data.stats!.totalGames++;
        Data.stats.wins += won ? 1 : 0;
        Data.stats.identityWins += identityWin ? 1 : 0;
    }

    /// <summary>Stays at the largest number instead of turning negative.</summary>
    private static int Sum(int left, int right) => Saturated((long)left + right);

    /// <summary>
    /// Callers must widen to long before they calculate, since clamping cannot undo an int
    /// overflow.
    /// </summary>
    private static int Saturated(long value) => (int)Math.Clamp(value, int.MinValue, int.MaxValue);

    // Nothing here calls what follows.
    public static bool HasBattleArtUnlock(string generalId) => GetGeneral(generalId) is { level: >= BattleArtUnlockLevel };

    public static bool HasFullArtUnlock(string generalId) => GetGeneral(generalId) is { level: >= FullArtUnlockLevel };
}
