/*
 * Checks how a profile grows and is repaired: battle rewards, levels, the story, recruiting,
 * shards, mails and loading with damaged or outdated numbers. ProfileFolder points the static
 * ProfileService at an empty folder, and the constructor then creates slot 0, so Data is a fresh
 * profile in each test. Most tests set its fields directly, call one service method and read the
 * same fields again. Two tests at the end stand apart: they check portrait cropping and the friend
 * room.
 */
namespace Pelwick.Tests;

public sealed class ProgressTests : IDisposable
{
    private readonly ProfileFolder disk = new();

    public ProgressTests() => ProfileService.CreateSlot(0, null);

    private static ProfileService.ProfileData Data => ProfileService.Data;

    public void Dispose() => disk.Dispose();

    /// <summary>
    /// Escaping overrides the victory: the last case is passed in as won, yet it counts as lost,
    /// earns nothing and costs points.
    /// </summary>
    [Theory]
    [InlineData(true, 3, false, false, GameMode.Duel, 65, ProfileService.VictoryCoins, 25)]
    [InlineData(true, 0, true, false, GameMode.JunZheng, 70, ProfileService.VictoryCoins, 0)]
    [InlineData(false, 2, false, false, GameMode.Landlord, 30, 0, -10)]
    [InlineData(true, 2, true, true, GameMode.Landlord, 0, 0, -10)]
    public void ABattleIsRecordedOnce(bool won, int kills, bool identityWin, bool escaped, GameMode mode, int exp, int coins, int score)
    {
        // Ten points to begin with leave a loss something to take away. Modes without a rank skip
        // this.
        if (ProfileService.GetRank(mode) is { } rank)
            rank.score = 10;

        Assert.Equal(exp, ProfileService.RecordBattle("Tarnovel", won, kills, identityWin, mode, "m", "Lord", escaped));
        // The same battle reported again earns nothing and leaves one match in the history.
        Assert.Equal(0, ProfileService.RecordBattle("Tarnovel", won, kills, identityWin, mode, "m", "Lord", escaped));

        var match = Assert.Single(Data.matchHistory!);
        Assert.Equal((won && !escaped, coins, score, exp), (match.won, match.coinsGained, match.rankScoreChange, match.experienceGained));
        Assert.Equal((1, won && !escaped ? 1 : 0, coins), (Data.stats!.totalGames, Data.stats.wins, Data.currency!.coins));
    }

    /// <summary>
    /// Leaving a level costs the level times "each". From 90 + 65 = 155 at level 1, 100 are paid
    /// and 55 remain. At the highest level the rest is dropped: 665 - 640 = 25 becomes 0. In the
    /// last case the sum is 4,294,967,294 and the price 3,000,000,000, both beyond an int, so the
    /// calculation needs a wider type.
    /// </summary>
    [Theory]
    [InlineData(1, 90, 65, 100, int.MaxValue, 2, 55)]
    [InlineData(8, 600, 65, 80, 9, 9, 0)]
    [InlineData(30_000_000, int.MaxValue, int.MaxValue, 100, int.MaxValue, 30_000_001, 1_294_967_294)]
    public void ExperienceTurnsIntoLevels(int level, int exp, int gain, int each, int most, int levelAfter, int expAfter)
    {
        ProfileService.ApplyExp(ref level, ref exp, gain, each, most);

        Assert.Equal((levelAfter, expAfter), (level, exp));
    }

    [Fact]
    public void TheStoryPaysOnce()
    {
        Assert.True(ProfileService.CompleteStoryOpening());
        Assert.False(ProfileService.CompleteStoryOpening());

        Assert.Equal((ProfileService.VictoryCoins, ProfileService.OpeningRecruitTickets, ProfileService.StarterLuckCards, ProfileService.StarterRerollCards, ProfileService.StarterExperiencePacks),
            (Data.currency!.coins, Data.currency.recruitTickets, Data.currency.luckCards, Data.currency.generalRerollCards, Data.currency.experiencePacks));
        Assert.Equal(5, Data.generals!.Count(general => general.owned));
        Assert.Null(Data.matchHistory!.Single().role);
        Assert.True(ProfileService.NeedsStoryName);
        ProfileService.Rename("  阿明  ");
        Assert.False(ProfileService.NeedsStoryName);
        Assert.Equal("阿明", Data.nickname);
    }

    [Fact]
    public void TenDrawsPayShardsForRepeats()
    {
        // A fixed seed makes the draws repeatable. Nine tickets and the coins for exactly one more
        // give the ten that are needed, so a second purchase and a second round must both fail.
        Chance.Seed(7);
        (Data.currency!.recruitTickets, Data.currency.coins) = (9, ProfileService.ShopTicketPrice);
        Assert.True(ProfileService.TryBuyRecruitTicket());
        Assert.False(ProfileService.TryBuyRecruitTicket());
        // The first three generals stay as they are, so a draw can bring somebody new as well as a
        // repeat.
        foreach (var general in Data.generals!.Skip(3))
            general.owned = true;

        Assert.True(ProfileService.TryRecruit(10, out var results));
        Assert.False(ProfileService.TryRecruit(10, out _));

        Assert.Equal(10, results!.Count);
        Assert.Equal(results.Sum(result => result.ShardsGained), Data.currency.souls);
        // Each draw is either a new general or a repeat paid in shards, so both counts together
        // must make ten.
        Assert.Equal(10, Data.currency.souls / ProfileService.RepeatShards + results.Count(result => result.IsNew));
        Assert.Equal(0, Data.currency.recruitTickets);
    }

    /// <summary>
    /// The name may differ in case, but the price must be there in full. "0" is refused although
    /// enum parsing would accept digits as a value. A refused exchange leaves the shards untouched.
    /// </summary>
    [Theory]
    [InlineData("tarnovel", ProfileService.GeneralShardPrice, true)]
    [InlineData("tarnovel", ProfileService.GeneralShardPrice - 1, false)]
    [InlineData("Mama", ProfileService.GeneralShardPrice, false)]
    [InlineData("0", ProfileService.GeneralShardPrice, false)]
    public void ShardsBuyAGeneral(string general, int shards, bool bought)
    {
        Data.currency!.souls = shards;

        Assert.Equal(bought, ProfileService.TryExchangeGeneral(general));
        Assert.Equal(bought ? 0 : shards, Data.currency.souls);
    }

    /// <summary>
    /// The pack lifts the experience to three times the price of the first level: one part pays for
    /// level 2, two parts for level 3, and nothing is left. Each level reached sends its own mail.
    /// </summary>
    [Fact]
    public void ALevelBringsAMailThatPaysOnce()
    {
        (Data.currency!.experiencePacks, Data.accountExp) = (1, 3 * ProfileService.AccountExpPerLevel - ProfileService.ExperiencePackGain);
        // Marking the other mails as delivered leaves the two level rewards as the ones to claim.
        Data.mails!.ForEach(other => other.deliveredReward = true);
        var others = Data.mails.Count;
        Assert.True(ProfileService.TryConsumeItem(InventoryItemId.ExperiencePack));

        Assert.Equal((3, 0), (Data.accountLevel, Data.accountExp));
        var claimable = ProfileService.GetMails().Where(mail => mail is { HasReward: true, deliveredReward: false }).Select(mail => mail.id!).ToList();
        Assert.Equal(["level-reward-2", "level-reward-3"], claimable);
        Assert.True(ProfileService.TryClaimMail("level-reward-3"));
        Assert.False(ProfileService.TryClaimMail("level-reward-3"));
        Assert.Equal(1, Data.currency.recruitTickets);

        // Clearing removes the mails whose reward is paid, here the others and the one just
        // claimed; an unclaimed reward survives.
        Assert.Equal(others + 1, ProfileService.ClearMails());
        Assert.Equal("level-reward-2", Assert.Single(ProfileService.GetMails()).id);
    }

    /// <summary>An older version may have asked more for a level.</summary>
    [Fact]
    public void ASaveThatHasLearntEnoughForTheNextLevelLoadsWithIt()
    {
        var general = ProfileService.GetGeneral(nameof(GeneralId.Tarnovel))!;
        (Data.accountExp, general.level, general.exp) = (ProfileService.AccountExpPerLevel + 5, 3, 3 * ProfileService.GeneralExpPerLevel + 7);
        ProfileService.Save();

        // The first start turns the surplus into levels and sends the reward. The second must find
        // the same levels and the reward already taken, which shows that both were saved.
        foreach (var isFirst in new[] { true, false })
        {
            disk.Restart();
            general = ProfileService.GetGeneral(nameof(GeneralId.Tarnovel))!;
            Assert.Equal((2, 5, 4, 7), (Data.accountLevel, Data.accountExp, general.level, general.exp));
            Assert.Equal(isFirst, ProfileService.TryClaimMail("level-reward-2"));
        }
    }

    [Fact]
    public void DamagedNumbersAreMended()
    {
        var profile = new ProfileService.ProfileData
        {
            nickname = " ",
            accountLevel = -4,
            mails = null,
            storyCompleted = true,
            generals = [null!, new() { id = "tarnovel", level = 12, games = -3, wins = 5, skinId = "duzu-twilight" }],
            ownedSkins = null,
        };

        // The result tells whether anything had to be changed, so a second pass over the mended
        // profile must return false.
        Assert.True(ProfileService.NormalizeProfile(profile, migratingLegacy: false));
        Assert.False(ProfileService.NormalizeProfile(profile, migratingLegacy: false));

        var general = profile.generals[0];
        // Level 12 is cut to 9. Wins cannot exceed games, so -3 games become 0 and take the 5 wins
        // with them.
        Assert.Equal((9, 0, 0, "default"), (general.level, general.games, general.wins, general.skinId));
        Assert.Equal((GeneralCatalog.CreateSelectablePool().Count, 1, ProfileService.TicketsSentLater), (profile.generals.Count, profile.accountLevel, profile.currency!.recruitTickets));
    }

    /// <summary>
    /// In the first case the chosen part is 600 by 600 and fills 200 by 200 at a third of its size;
    /// its middle lies at 0.7 of the height, so the offset is (0.5 - 0.7) * 500 = -100. In the
    /// second, 200 stick out sideways and the focus gives (0.5 - 0.25) * 200 = 50.
    /// </summary>
    [Theory]
    [InlineData(1000, 1500, 200, 200, 0.5f, 1, 0.2f, 0.5f, 0.6f, 0.4f, 333.3f, 500, 0, -100)]
    [InlineData(1000, 1500, 200, 300, 0.25f, 2, 0, 0, 1, 1, 400, 600, 50, -66)]
    [InlineData(100, 100, 200, 100, 0.5f, 1, 0, 0, 1, 1, 200, 200, 0, -22)]
    public void PortraitsFillTheirFrames(float width, float height, float frameWidth, float frameHeight, float focusX, float zoom, float x, float y, float part, float partHeight, float expectedWidth, float expectedHeight, float offsetX, float offsetY)
    {
        var recipe = new PortraitCropCatalog.Recipe { focusX = focusX, zoom = zoom, x = x, y = y, width = part, height = partHeight };

        PortraitCropCatalog.Frame(width, height, frameWidth, frameHeight, recipe, out var size, out var offset);

        Assert.Equal((expectedWidth, expectedHeight), (size.X, size.Y), Near);
        Assert.Equal((offsetX, offsetY), (offset.X, offset.Y), Near);

        static bool Near((float, float) left, (float, float) right)
            => Math.Abs(left.Item1 - right.Item1) < 0.1f && Math.Abs(left.Item2 - right.Item2) < 0.1f;
    }

    [Fact]
    public void TheRoomKeepsOnlyModesThatFit()
    {
        FriendRoomState.SetCount(3);
        FriendRoomState.PlayMode = RoomPlayMode.Landlord;
        FriendRoomState.SetCount(8);
        // A mode that does not fit the new number of seats is replaced at once: Landlord does not
        // survive eight seats, nor Identity two.
        Assert.Equal(RoomPlayMode.Identity, FriendRoomState.PlayMode);

        FriendRoomState.FillWithBots();
        Assert.True(FriendRoomState.AllFilled);
        // One seat belongs to the player, so eight seats take seven bots, from the front of the
        // pool.
        Assert.Equal(FriendRoomState.BotPool.Take(7), FriendRoomState.SeatedBots);

        FriendRoomState.SetCount(2);
        Assert.Equal(RoomPlayMode.TeamBattle, FriendRoomState.PlayMode);
        Assert.Single(FriendRoomState.SeatedBots);
    }
}
