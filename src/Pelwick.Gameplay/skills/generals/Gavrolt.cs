/*
 * Keeps melons, real cards from the draw pile that lie in a seat's pack.melons, and resolves the
 * two skills built on them. MelonGameStart lays out the first ones, MelonAfterDamage lets
 * attackers take them, and RefillEmptyMelonShelter makes the owner risk its life for new ones once
 * no living seat has any. SellMelon either trades melons for cards or makes their holders draw or
 * discard. A human chooses step by step and a computer through PlanSellMelon, but both end in
 * ResolveSellMelonBatch, which tests everything again and only then marks the limits of the play
 * phase as used.
 */
namespace Pelwick.Gameplay;

// 韦倚棚: 瓜棚 stands as long as somebody holds a melon, 卖瓜 spreads them.
public static partial class Expansion16Controller
{
    /// <summary>
    /// While an owner is losing its health there is still no melon on the table, so a nested call
    /// would start a second refill without this flag.
    /// </summary>
    private static bool refillingMelons;

    /// <summary>
    /// The flag is static and outlives a battle; a coroutine abandoned halfway never reaches the
    /// finally that clears it.
    /// </summary>
    public static void ResetMelonShelter() => refillingMelons = false;

    /// <summary>瓜棚, at the start of the battle: a melon for every seat at the table.</summary>
    public static IEnumerator MelonGameStart(Player owner)
    {
        // Set even if no melon can be laid out, since the refill later picks its owners by this
        // mark.
        owner.pack.melonShelterStarted = true;
        var count = Living.Count;
        if (count == 0 || !owner.IsAlive)
            yield break;
        Flash(owner, "瓜棚", "瓜棚");
        yield return GrowMelons(owner, count);
    }

    /// <summary>They appear one by one.</summary>
    private static IEnumerator GrowMelons(Player owner, int count)
    {
        // Ends early when no card can be drawn, so the pile may grow by less than count.
        for (var i = 0; i < count && CardManager.Instance?.DrawCard() is { } melon; i++)
        {
            // The melon belongs to the pile before the animation, which is skipped when there is
            // no panel.
            owner.pack.melons.Add(melon);
            owner.RefreshUI();
            if (UI_MainPanel.Instance is { } hud)
                yield return Guarded(hud.AnimateMelonIntoPile(melon, null, owner));
        }
    }

    /// <summary>瓜棚: each point that a seat with melons suffers heals the shelter and lets the source take one of them.</summary>
    public static IEnumerator MelonAfterDamage(Player victim, int amount, Player? source)
    {
        var melons = victim.pack.melons;
        // The list is live and shrinks as melons are taken. With 2 melons and 3 damage, a living
        // source takes both and the third point does nothing; without a source the melons stay and
        // all three points heal.
        for (var point = 0; point < amount && melons.Count > 0; point++)
        {
            // One that is dying counts, and may be saved by it.
            foreach (var keeper in Players)
            {
                if (keeper.IsDead || keeper.IsLionForm || !Has(keeper, "瓜棚"))
                    continue;
                Flash(keeper, "瓜棚", "瓜标记技能");
                keeper.Heal(1);
            }
            if (source.Exists() && !source.IsDead)
                yield return TakeMelon(source, victim);
        }
    }

    private static IEnumerator TakeMelon(Player source, Player victim)
    {
        var melons = victim.pack.melons;
        Card? melon = null;
        // The choice gets a copy, because the pile itself may change while it is open.
        yield return PickCard(source, [.. melons], "【瓜棚】：获得受伤角色的一张瓜", card => melon = card, mandatory: true, gains: true);
        // If there is no answer, or the chosen melon has gone meanwhile, the first remaining one
        // is taken, as the gain is mandatory.
        if (melon is null || !melons.Contains(melon))
            melon = melons.FirstOrDefault();
        if (melon is null)
            yield break;
        // Taken off the pile before the gain, so that it never counts in two places.
        melons.Remove(melon);
        victim.RefreshUI();
        yield return Gain(source, melon, from: victim, publicCard: true);
        Log(source, $"获得{victim.playerName}的一张瓜，剩余{melons.Count}张");
    }

    /// <summary>瓜棚, after a turn that leaves no melon on the table: the owner stakes its life on new ones.</summary>
    public static IEnumerator RefillEmptyMelonShelter()
    {
        // A battle that can be decided now ends before anybody stakes its life. Melons of dead
        // seats don't count as being on the table.
        if (refillingMelons || TurnManager.Instance is not { } turns || (turns.IsGameRunning && turns.TryFinishGame())
            || turns.players.Exists(seat => !seat.IsDead && seat.pack.melons.Count > 0))
            yield break;

        refillingMelons = true;
        // The finally also covers the early exit inside the loop, so the flag can't stay set.
        try
        {
            // The loop stops only if the battle ended during it; when it wasn't running to begin
            // with, all owners are still served.
            var wasRunning = turns.IsGameRunning;
            foreach (var owner in Living.FindAll(seat => seat.pack.melonShelterStarted && Has(seat, "瓜棚")))
            {
                if (wasRunning && !turns.IsGameRunning)
                    yield break;
                // The list of owners was made before the first loss of health, and a later one may
                // have died since.
                if (!owner.IsAlive)
                    continue;
                // Read before the loss because it is also the number of new melons: an owner at 3
                // health loses 3 and, if saved, grows 3, whatever health it was saved to.
                var lost = owner.currentHP;
                Flash(owner, "瓜棚", "瓜棚");
                Log(owner, $"回合结束时场上无瓜，失去全部体力进入濒死；获救后补充{lost}张瓜");
                yield return owner.LoseHpAndWait(lost);
                if (owner.IsAlive)
                    yield return GrowMelons(owner, lost);
            }
        }
        finally
        {
            refillingMelons = false;
        }
    }

    /// <summary>Option 0 gives the target a melon, option 1 acts on the melons that it holds.</summary>
    public static bool CanSellMelon(Player? owner, Player target, int option)
    {
        if (owner == null || ReferenceEquals(owner, target) || !CanTarget(owner, target))
            return false;
        // Giving is limited to once in a play phase and needs a melon of the owner's; acting on
        // melons is limited to once per target and needs melons on the target only.
        return option switch
        {
            0 => !owner.pack.melonTransferUsed && owner.pack.melons.Count > 0,
            1 => !owner.pack.melonEffectTargets.Contains(target) && target.pack.melons.Count > 0,
            _ => false,
        };
    }

    private static bool CanSellMelons(Player p)
        => InOwnPlayPhase(p) && Living.Exists(seat => CanSellMelon(p, seat, 0) || CanSellMelon(p, seat, 1));

    private static List<Player> MelonCustomers(Player owner, int option) => Living.FindAll(seat => CanSellMelon(owner, seat, option));

    /// <summary>卖瓜, the button.</summary>
    public static IEnumerator SellMelon(Player owner)
    {
        // An empty plan needs no test here, since the batch does nothing without targets.
        if (!Human(owner))
        {
            var plan = PlanSellMelon(owner, out var planned, out var draws);
            yield return ResolveSellMelonBatch(owner, plan, planned, draws);
            yield break;
        }

        List<string> effects = [];
        if (MelonCustomers(owner, 0).Count > 0)
            effects.Add("给瓜");
        // Discarding is offered only if some holder has something to pay with.
        if (MelonCustomers(owner, 1) is { Count: > 0 } holders)
            effects.AddRange(holders.Exists(CanPay) ? ["摸牌", "弃牌"] : ["摸牌"]);
        var chosen = -1;
        yield return Choice(owner, "【卖瓜】选择效果", effects, index => chosen = index, canCancel: true);
        if (chosen < 0)
            yield break;

        // The list varies, so the label decides and not the index: without a melon to give, index
        // 0 means drawing.
        var effect = effects[chosen];
        var option = effect == "给瓜" ? 0 : 1;
        var customers = MelonCustomers(owner, option);
        if (effect == "弃牌")
            customers.RemoveAll(seat => !CanPay(seat));
        // Each target needs a melon of its own: with three customers and two melons, two may be
        // chosen.
        var most = option == 0 ? Math.Min(customers.Count, owner.pack.melons.Count) : customers.Count;
        List<Player> targets = [];
        yield return PickPlayers(
            owner, customers, option == 0 ? "【卖瓜】选择角色，各给一张瓜" : $"【卖瓜】选择有瓜角色{effect}", 0, most, seats => targets = seats, friendly: effect == "摸牌");
        // Backing out here or at the assignment costs nothing, as the limits are set only in the
        // batch.
        if (targets.Count == 0)
            yield break;

        Dictionary<Player, Card>? assigned = null;
        if (option == 0)
        {
            yield return Expansion16UI.AssignMelons(owner, targets, melons => assigned = melons);
            // A null result differs from the count too, so cancelling the assignment also ends
            // here.
            if (assigned?.Count != targets.Count)
                yield break;
        }
        yield return ResolveSellMelonBatch(owner, targets, option, effect == "摸牌", assigned);
    }

    /// <param name="draw">For option 1: the targets draw; otherwise they discard.</param>
    /// <param name="assigned">For option 0: who gets which melon; without it the first ones go.</param>
    public static IEnumerator ResolveSellMelonBatch(Player owner, List<Player> targets, int option, bool draw, Dictionary<Player, Card>? assigned = null)
    {
        var pack = owner.pack;
        // Public and reached after open choices, so skill, phase and targets are tested here
        // whatever the caller did before.
        if (!Has(owner, "卖瓜") || !InOwnPlayPhase(owner))
            yield break;
        var kept = targets.Distinct().Where(seat => CanSellMelon(owner, seat, option)).ToList();
        // Surplus targets drop off the end, so the order of the list matters; the computer's plan
        // puts the best trades first.
        if (option == 0 && kept.Count > pack.melons.Count)
            kept.RemoveRange(pack.melons.Count, kept.Count - pack.melons.Count);
        // One bad assignment rejects the whole batch, before any limit is used.
        if (kept.Count == 0 || (option == 0 && assigned is not null && !EachGetsItsOwn(pack.melons, kept, assigned)))
            yield break;

        // Limits are marked before the first effect, so nothing triggered by an effect can use the
        // skill a second time.
        if (option == 0)
            pack.melonTransferUsed = true;
        else
            pack.melonEffectUsed = true;
        // All targets are booked at once, even one that the loop then skips because it can no
        // longer be targeted.
        if (option == 1)
            pack.melonEffectTargets.UnionWith(kept);
        Flash(owner, "卖瓜");
        BattleVfxController.Instance?.PlayTargetArrows(owner, kept);

        foreach (var seat in kept)
        {
            // Effects on earlier seats can kill the owner or change who may be targeted, hence
            // both tests for each seat.
            if (!owner.IsAlive)
                yield break;
            if (!CanTarget(owner, seat))
                continue;
            // The lookup can't miss, because EachGetsItsOwn has found a melon for each kept seat.
            if (option == 0)
                yield return TradeMelon(owner, seat, assigned?[seat]);
            else if (seat.pack.melons.Count > 0)
                yield return draw ? LetDraw(owner, seat, seat.pack.melons.Count) : DiscardForMelons(owner, seat);
        }
    }

    private static bool EachGetsItsOwn(List<Card> melons, List<Player> seats, Dictionary<Player, Card> assigned)
    {
        // A seat without an entry yields null and fails the test. Two seats given the same melon
        // leave one distinct card for two seats and fail as well.
        var given = seats.ConvertAll(seat => assigned.GetValueOrDefault(seat));
        return given.TrueForAll(melon => melon is not null && melons.Contains(melon)) && given.Distinct().Count() == seats.Count;
    }

    private static IEnumerator DiscardForMelons(Player owner, Player seat)
    {
        var count = seat.pack.melons.Count;
        var held = seat.GetDiscardableCards();
        // A seat with 3 melons and 1 discardable card discards 1; with no card it discards
        // nothing, and only the log line follows.
        var required = Math.Min(count, held.Count);
        if (required > 0)
            yield return DiscardExactly(seat, held, required, $"【卖瓜】：弃置{required}张牌", cheapestFirst: false);
        Log(owner, $"令{seat.playerName}弃置至多{count}张牌");
    }

    /// <summary>A melon for one card of the customer.</summary>
    private static IEnumerator TradeMelon(Player owner, Player seat, Card? assigned)
    {
        var melon = assigned ?? owner.pack.melons.FirstOrDefault();
        // Remove doubles as the test that the owner still has the melon.
        if (melon is null || !owner.pack.melons.Remove(melon))
            yield break;
        owner.pack.melonTransferTargets.Add(seat);
        seat.pack.melons.Add(melon);
        owner.RefreshUI();
        seat.RefreshUI();
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateMelonIntoPile(melon, owner, seat));
        Log(owner, $"将一张瓜转移至{seat.playerName}的武将牌上");
        // The melon stays with the customer even if it has no card to give in return.
        if (seat.HasAnyAreaCard())
            yield return GainAreaCard(owner, seat, handOnly: false, "【卖瓜】：获得其一张牌");
        owner.RefreshUI();
        seat.RefreshUI();
    }

    /// <summary>Whom a computer owner would treat, and how; nobody when there is nothing to gain.</summary>
    public static List<Player> PlanSellMelon(Player owner, out int option, out bool draw)
    {
        // Worth of the card that the computer would pick from this seat.
        int TradeValue(Player seat)
            => AiStrategy.AreaCardScore(owner, seat, AiStrategy.ChooseAreaCard(owner, seat, gain: true), gain: true, spentCard: null);

        option = 0;
        draw = false;
        var trades = MelonCustomers(owner, 0).FindAll(seat => TradeValue(seat) > 0);
        // A paying trade comes first. Once giving is used up there are no customers for it, so the
        // next plan in the same phase moves on to option 1.
        if (trades.Count > 0)
            return [.. trades.OrderByDescending(TradeValue).Take(owner.pack.melons.Count)];

        option = 1;
        var customers = MelonCustomers(owner, 1);
        var allies = customers.FindAll(seat => Allied(owner, seat));
        var enemies = customers.FindAll(seat => !Allied(owner, seat) && CanPay(seat));
        // Compares cards drawn by allies with cards lost by others. Allies with 3 melons together
        // outweigh an enemy with 4 melons but 2 discardable cards, 3 to 2. A tie means drawing, so
        // with nobody on either side the empty list of allies comes back.
        draw = allies.Sum(seat => seat.pack.melons.Count) >= enemies.Sum(seat => Math.Min(seat.pack.melons.Count, seat.GetDiscardableCards().Count));
        return draw ? allies : enemies;
    }

    /// <summary>
    /// Builds the same plan as the button does, so a computer seat wants the skill only when it has
    /// a target.
    /// </summary>
    private static bool WantsToSellMelons(Player p) => PlanSellMelon(p, out _, out _).Count > 0;

    // Nothing here calls what follows.
    public static IEnumerator ResolveSellMelon(Player owner, Player target, int option, bool draw, Card? melon)
        => ResolveSellMelonBatch(owner, [target], option, draw, melon is not null && owner.pack.melons.Contains(melon) ? new() { [target] = melon } : null);
}

public sealed partial class Expansion16State
{
    // 瓜棚 and 卖瓜.
    public readonly List<Card> melons = [];
    /// <summary>
    /// Marks seats whose opening melons were dealt; only these are asked to refill.
    /// </summary>
    public bool melonShelterStarted;
    /// <summary>
    /// Closes option 0 for the rest of the play phase, however many melons were given at once.
    /// </summary>
    [ThisPlayPhase("卖瓜")]
    public bool melonTransferUsed;
    [ThisPlayPhase("卖瓜")]
    public bool melonEffectUsed;
    [ThisPlayPhase("卖瓜")]
    public readonly HashSet<Player> melonTransferTargets = [];
    /// <summary>
    /// Seats already made to draw or discard; other holders stay open to option 1 in the same
    /// phase.
    /// </summary>
    [ThisPlayPhase("卖瓜")]
    public readonly HashSet<Player> melonEffectTargets = [];
}
