/*
 * Prepares the offers from which the local player chooses a general, and guards the choice until
 * the battle loads. BeginRankedDraft and SelectJunZheng each reset the shared draft state, set
 * mode and seat, prepare other seats where needed, and load the next scene last. After that,
 * offers can be looked at, replaced once per place for a card, and, in a ranked draft, selected
 * and taken into battle. Both kinds of draft share Draw and the replacement methods, which rely on
 * SelectedMode, SelectedLocalSeat and preparedGenerals being set for the current match.
 */
namespace Pelwick.Gameplay;

// Matches whose generals are offered: the ranked modes and the eight-seat identity match.
public static partial class GameSession
{
    /// <summary>
    /// An upper limit: a player who can pick only two generals is offered two.
    /// </summary>
    private const int RankedOffers = 4;
    private const int JunZhengOffers = 5;

    /// <summary>For the local seat and its ally.</summary>
    private static readonly Dictionary<int, List<GeneralId>> rankedDraftOffers = [];
    /// <summary>
    /// Places in the local offers, not generals: a place that has been replaced stays closed until
    /// the next draft clears this set.
    /// </summary>
    private static readonly HashSet<int> rankedRerolledSlots = [];

    /// <summary>
    /// Empty means not dealt yet. JunZhengDraftOffers hands out this very list, so a replacement
    /// also shows in a list that a caller already holds.
    /// </summary>
    private static readonly List<GeneralId> junZhengDraftOffers = [];
    private static readonly HashSet<int> junZhengRerolledSlots = [];

    /// <summary>The seat on the local player's side in a ranked draft; 0 for none.</summary>
    public static int RankedAllySeat { get; private set; }

    /// <summary>
    /// Seat 0 stands for no ally, so it is never looked up.
    /// </summary>
    public static GeneralId? RankedAllyGeneral => RankedAllySeat > 0 ? PreparedGeneral(RankedAllySeat) : null;

    public static void BeginRankedDraft(GameMode mode)
    {
        if (GameplayScenes.IsBusy || !ProfileService.IsRankedMode(mode))
            return;
        IsStoryBattle = false;
        SelectedMode = mode;
        ForgetPreparations();
        rankedDraftOffers.Clear();
        rankedRerolledSlots.Clear();
        HasGeneralSelection = false;

        var definition = ModeDefinition.Of(mode);
        SelectedLocalSeat = mode == GameMode.Duel ? 1 : DrawSeat(definition.Seats);
        // Only generals that the player can pick. With none owned, that leaves at most the first
        // general, and so a single offer.
        var offers = Draw(GeneralCatalog.CreateSelectablePool().FindAll(CanPick), RankedOffers);
        rankedDraftOffers[SelectedLocalSeat] = offers;

        RankedAllySeat = definition.AllyOf(SelectedLocalSeat);
        if (RankedAllySeat > 0)
        {
            // The ally draws from all selectable generals, owned or not, except those just offered
            // to the local seat, so the two sets of offers never overlap.
            var allyOffers = Draw(GeneralCatalog.CreateSelectablePool().FindAll(general => !offers.Contains(general)), RankedOffers);
            rankedDraftOffers[RankedAllySeat] = allyOffers;
            // The ally's choice is fixed at once and counts as reserved when the local player
            // selects or replaces.
            preparedGenerals[RankedAllySeat] = Chance.Pick(allyOffers);
        }
        Load(RankedDraftScene);
    }

    /// <summary>
    /// A seat without offers gets an empty list, so a selection for it simply fails.
    /// </summary>
    public static IReadOnlyList<GeneralId> RankedOffersForSeat(int seat) => rankedDraftOffers.GetValueOrDefault(seat) ?? [];

    /// <summary>
    /// On false nothing has changed, and an earlier selection stays valid.
    /// </summary>
    public static bool SelectRankedGeneral(GeneralId general)
    {
        if (!ProfileService.IsRankedMode(SelectedMode) || !CanPick(general) || IsGeneralReservedForOtherSeat(general)
            || !RankedOffersForSeat(SelectedLocalSeat).Contains(general))
            return false;
        SelectedGeneral = general;
        HasGeneralSelection = true;
        return true;
    }

    public static void StartRankedBattle()
    {
        // Selecting again repeats every check, so a general that is no longer on offer or can no
        // longer be picked does not reach the battle.
        if (!GameplayScenes.IsBusy && HasGeneralSelection && SelectRankedGeneral(SelectedGeneral))
            LoadBattle();
    }

    public static bool CanRerollRankedOffer(int index)
        => ProfileService.IsRankedMode(SelectedMode) && rankedDraftOffers.TryGetValue(SelectedLocalSeat, out var offers)
            && CanReplaceOffer(offers, rankedRerolledSlots, index);

    public static bool TryRerollRankedOffer(int index)
        => ProfileService.IsRankedMode(SelectedMode) && rankedDraftOffers.TryGetValue(SelectedLocalSeat, out var offers)
            && TryReplaceOffer(offers, rankedRerolledSlots, index);

    public static bool RankedOfferWasRerolled(int index) => rankedRerolledSlots.Contains(index);

    public static void SelectJunZheng()
    {
        if (GameplayScenes.IsBusy)
            return;
        IsStoryBattle = false;
        SelectedMode = GameMode.JunZheng;
        junZhengDraftOffers.Clear();
        junZhengRerolledSlots.Clear();
        var seats = SelectedPlayerCount = ModeDefinition.Of(SelectedMode).Seats;
        SelectedLocalSeat = DrawSeat(seats);
        // The battle seats this match like a friend room of eight.
        FriendRoomState.PlayMode = RoomPlayMode.Identity;
        FriendRoomState.SetCount(seats);

        // Has to come before the roles and the general of seat 1 are written below, since those
        // are preparations for the new match.
        ForgetPreparations();
        PreparedIdentityRoles.AddRange(RoleRules.CreateRoleAssignment(seats));
        if (SelectedLocalSeat != 1)
        {
            // Dealt before seat 1 gets its general, so the player's offers are drawn first and
            // seat 1 takes from what is left. When the player has seat 1 himself, they are dealt
            // on the first later request.
            var offers = JunZhengDraftOffers();
            preparedGenerals[1] = Chance.Pick(GeneralCatalog.CreateSelectablePool().FindAll(general => !offers.Contains(general)));
        }
        HasGeneralSelection = false;
        Load(GeneralSelectScene);
    }

    /// <summary>Dealt when first asked for: owned generals, and others that can only be looked at to fill up.</summary>
    public static List<GeneralId> JunZhengDraftOffers()
    {
        // Without this, each check of a reroll would deal a new hand.
        if (junZhengDraftOffers.Count > 0)
            return junZhengDraftOffers;
        var pool = GeneralCatalog.CreateSelectablePool().FindAll(general => !IsGeneralReservedForOtherSeat(general));
        junZhengDraftOffers.AddRange(Draw(pool.FindAll(CanPick), JunZhengOffers));
        // The draw above worked on the copy that FindAll made, so the pool still contains the
        // drawn generals and would offer them twice.
        pool.RemoveAll(junZhengDraftOffers.Contains);
        // With two owned generals this adds three others; with five it adds none.
        junZhengDraftOffers.AddRange(Draw(pool, JunZhengOffers - junZhengDraftOffers.Count));
        return junZhengDraftOffers;
    }

    /// <summary>
    /// The mode is tested first, so asking in another mode deals no offers.
    /// </summary>
    public static bool CanRerollJunZhengOffer(int index)
        => SelectedMode == GameMode.JunZheng && CanReplaceOffer(JunZhengDraftOffers(), junZhengRerolledSlots, index);

    public static bool TryRerollJunZhengOffer(int index)
        => SelectedMode == GameMode.JunZheng && TryReplaceOffer(JunZhengDraftOffers(), junZhengRerolledSlots, index);

    public static bool JunZhengOfferWasRerolled(int index) => junZhengRerolledSlots.Contains(index);

    /// <summary>An offer can be taken when it is owned; whoever owns nobody yet may play the first general.</summary>
    public static bool CanPick(GeneralId general)
        => ProfileService.HasGeneral(general)
            || (general == GeneralId.Tarnovel && !GeneralCatalog.CreateSelectablePool().Exists(ProfileService.HasGeneral));

    /// <summary>
    /// Takes generals out of the list it is given, so callers pass one they no longer need. A pool
    /// smaller than the count gives a shorter result.
    /// </summary>
    private static List<GeneralId> Draw(List<GeneralId> pool, int count)
    {
        List<GeneralId> drawn = [];
        while (pool.Count > 0 && drawn.Count < count)
            drawn.Add(Chance.Take(pool));
        return drawn;
    }

    /// <summary>
    /// An entry for the local seat itself does not block the player.
    /// </summary>
    private static bool IsGeneralReservedForOtherSeat(GeneralId general)
        => preparedGenerals.Any(prepared => prepared.Key != SelectedLocalSeat && prepared.Value == general);

    private static bool CanReplaceOffer(List<GeneralId> offers, HashSet<int> used, int index)
        => index >= 0 && index < offers.Count && !used.Contains(index) && ReplacementPool(offers).Count > 0;

    /// <summary>Pays with a card only for a replacement that is certain.</summary>
    private static bool TryReplaceOffer(List<GeneralId> offers, HashSet<int> used, int index)
    {
        // The order matters: the card is consumed only after the check has found a replacement.
        if (!CanReplaceOffer(offers, used, index) || !ProfileService.TryConsumeItem(InventoryItemId.GeneralRerollCard))
            return false;
        var replaced = offers[index];
        // The old general is still in the offers while the pool is built, so it cannot come back
        // as its own replacement.
        offers[index] = Chance.Pick(ReplacementPool(offers));
        used.Add(index);
        // The chosen general is gone from the offers, so the player has to select again before the
        // battle can start.
        if (replaced == SelectedGeneral)
            HasGeneralSelection = false;
        return true;
    }

    private static List<GeneralId> ReplacementPool(List<GeneralId> offers)
    {
        var taken = offers.ToHashSet();
        // Adds the ally's offers, so that the two sets stay apart after a replacement too.
        if (ProfileService.IsRankedMode(SelectedMode))
            taken.UnionWith(rankedDraftOffers.Values.SelectMany(other => other));
        // Asks for ownership and not CanPick: whoever owns no general has an empty pool and cannot
        // replace anything. In JunZheng an offer that could only be looked at may thus become one
        // that can be played.
        return GeneralCatalog.CreateSelectablePool().FindAll(general
            => ProfileService.HasGeneral(general) && !taken.Contains(general) && !IsGeneralReservedForOtherSeat(general));
    }
}
