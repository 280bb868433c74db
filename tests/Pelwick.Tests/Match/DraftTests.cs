/*
 * Runs the ranked draft, the eight-seat draft and the friend room, and checks who is offered which
 * generals. GameSession and ProfileService hold their state statically, so a test first sets what
 * the profile owns, then seeds Chance, then begins the draft through Choose, and only then reads
 * the offers. Repeating a draft over many seeds covers different local seats and deals while each
 * failure stays repeatable.
 */
namespace Pelwick.Tests;

public sealed class DraftTests : IDisposable
{
    private readonly ProfileFolder disk = new();

    public DraftTests() => ProfileService.CreateSlot(0, null);

    public void Dispose() => disk.Dispose();

    /// <summary>Nobody waits here until the page that follows has opened.</summary>
    private static void Choose(Action choice)
    {
        choice();
        Loop.Reset();
    }

    /// <summary>
    /// A general without an entry in the profile throws here, so a mistyped setup fails before the
    /// draft begins.
    /// </summary>
    private static void Own(params GeneralId[] generals)
    {
        foreach (var general in generals)
            ProfileService.GetGeneral(general.ToString())!.owned = true;
    }

    private static void GiveRerollCards(int count) => ProfileService.AddItem(ProfileService.Data, InventoryItemId.GeneralRerollCard, count);

    [Theory]
    [InlineData(GameMode.Duel)]
    [InlineData(GameMode.Team2v2)]
    [InlineData(GameMode.Landlord)]
    public void TheAllyIsOfferedOtherGenerals(GameMode mode)
    {
        Own([.. GeneralCatalog.CreateFiveTigerPool()]);
        for (var seed = 0; seed < 20; seed++)
        {
            Chance.Seed(seed);
            Choose(() => GameSession.BeginRankedDraft(mode));

            var (local, ally) = (GameSession.SelectedLocalSeat, GameSession.RankedAllySeat);
            var offers = GameSession.RankedOffersForSeat(local);
            Assert.Equal(4, offers.Distinct().Count());
            Assert.All(offers, general => Assert.True(ProfileService.HasGeneral(general)));
            // Allied seats add up to five in Team2v2, so 1 goes with 4 and 2 with 3. The landlord
            // on seat 1 has no ally, which is written as 0, as in a duel.
            var expected = (mode, local) switch
            {
                (GameMode.Team2v2, _) => 5 - local,
                (GameMode.Landlord, 2) => 3,
                (GameMode.Landlord, 3) => 2,
                _ => 0,
            };
            Assert.Equal(expected, ally);
            // The player owns just the five tigers and is offered four of them, so at least three
            // of the ally's four must be generals the player does not own.
            Assert.Equal(ally > 0 ? 4 : 0, GameSession.RankedOffersForSeat(ally).Except(offers).Count());
            Assert.Equal(ally > 0, GameSession.RankedAllyGeneral is { } general && GameSession.RankedOffersForSeat(ally).Contains(general));
        }
    }

    [Fact]
    public void AnOfferIsReplacedOnceAndOnlyByAnOwnedGeneralThatNobodyIsOffered()
    {
        var tigers = GeneralCatalog.CreateFiveTigerPool();
        Own([.. tigers]);
        GiveRerollCards(1);
        for (var seed = 0; seed < 100; seed++)
        {
            Chance.Seed(seed);
            Choose(() => GameSession.BeginRankedDraft(GameMode.Team2v2));
            // This list is fetched once and read again after the reroll, so it has to show the
            // replacement itself.
            var offers = GameSession.RankedOffersForSeat(GameSession.SelectedLocalSeat);
            var (first, fifth) = (offers[0], tigers.Except(offers).Single());
            Assert.True(GameSession.SelectRankedGeneral(first));

            // The fifth tiger is the one owned general left over. If the ally is already offered
            // it, no replacement exists, and the reroll must fail without costing a card or the
            // selection.
            var isFree = !GameSession.RankedOffersForSeat(GameSession.RankedAllySeat).Contains(fifth);

            Assert.Equal(isFree, GameSession.TryRerollRankedOffer(0));
            Assert.Equal(isFree ? 0 : 1, ProfileService.ItemCount(InventoryItemId.GeneralRerollCard));
            Assert.Equal(isFree ? fifth : first, offers[0]);
            Assert.Equal(!isFree, GameSession.HasGeneralSelection);
            // Refilling only after a card was spent keeps the count at one for every round. It
            // also means that the second reroll below is refused for the used offer and not for a
            // missing card.
            if (isFree)
                GiveRerollCards(1);
            Assert.False(GameSession.RankedOfferWasRerolled(0) && GameSession.TryRerollRankedOffer(0));
        }
    }

    [Fact]
    public void WhoeverOwnsNobodyPlaysTheFirstGeneral()
    {
        Choose(() => GameSession.BeginRankedDraft(GameMode.Duel));

        Assert.Equal([GeneralId.Tarnovel], GameSession.RankedOffersForSeat(1));
        Assert.True(GameSession.SelectRankedGeneral(GeneralId.Tarnovel));

        Choose(GameSession.SelectJunZheng);
        Assert.Single(GameSession.JunZhengDraftOffers(), GameSession.CanPick);
        Assert.Equal(5, GameSession.JunZhengDraftOffers().Count);
    }

    [Fact]
    public void TheLordsGeneralIsNotAmongTheOffers()
    {
        for (var seed = 0; seed < 30; seed++)
        {
            Chance.Seed(seed);
            Choose(GameSession.SelectJunZheng);

            // When the local player is the lord, seat 1 has no general yet, and the comparison
            // with null on the next line then holds for each offer.
            Assert.Equal(GameSession.SelectedLocalSeat == 1, GameSession.GeneralForBattleSeat(1) is null);
            Assert.DoesNotContain(GameSession.JunZhengDraftOffers(), general => general == GameSession.GeneralForBattleSeat(1));
            // Sorting removes the seating, so this checks only how many of each role there are: 1,
            // 2, 4 and 1.
            Assert.Equal([Role.Lord, Role.Loyalist, Role.Loyalist, Role.Rebel, Role.Rebel, Role.Rebel, Role.Rebel, Role.Spy],
                GameSession.PreparedIdentityRoles.Order());
        }
    }

    [Fact]
    public void EveryGuestOfTheRoomGetsAGeneralOfItsOwn()
    {
        FriendRoomState.SetCount(8);
        FriendRoomState.FillWithBots();
        FriendRoomState.Seats[2].SelectedGeneral = GeneralId.Him;
        Choose(() => GameSession.ConfigureFriendRoom(12));

        var generals = Enumerable.Range(1, 8).Select(GameSession.GeneralForBattleSeat).ToList();

        // The second guest sits on the second battle seat that is not the local one.
        var himself = GameSession.SelectedLocalSeat <= 2 ? 3 : 2;
        Assert.Equal(GeneralId.Him, generals[himself - 1]);
        Assert.Null(generals[GameSession.SelectedLocalSeat - 1]);
        // The null of the local seat counts as one value, so eight distinct values mean seven
        // different generals.
        Assert.Equal(8, generals.Distinct().Count());
        Assert.Equal(8, GameSession.PreparedIdentityRoles.Count);
    }
}
