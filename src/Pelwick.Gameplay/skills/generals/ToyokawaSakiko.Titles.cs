/*
 * Carries out what the titles do, and the toll when an owner's cycle is complete. Each effect goes
 * through the states of all owners, so a seat with the same title from two owners is served once
 * for each. After a given title's effect, RecordTrigger reports to the state, and a completed
 * cycle puts its owner in a queue. Nothing is paid at that point: ResolvePending has to run
 * afterwards and lets DrainOthers take the health. PenalizeIdleOwners reads the mark that
 * DrainOthers leaves, then clears it for the next round.
 */
namespace Pelwick.Gameplay;

// What the titles of 成神 do. Each given title that has had its effect counts for its owner's cycle; when all have, Veviravuzu pays.
public static partial class ZodazevController
{
    private const int CardsForZodazev = 5;

    private static readonly Color VeviravuzuViolet = new(0.67f, 0.36f, 0.9f);
    private static readonly Color DolorisBlue = new(0.35f, 0.67f, 1);
    private static readonly Color MortisGrey = new(0.55f, 0.52f, 0.7f);
    private static readonly Color TimorisGreen = new(0.3f, 0.85f, 0.75f);
    private static readonly Color AmorisPink = new(1, 0.47f, 0.7f);
    private static readonly Color ZodazevGold = new(1, 0.72f, 0.26f);

    /// <summary>Owners whose cycle is complete.</summary>
    private static readonly Queue<Player> pendingVeviravuzu = new();

    /// <summary>
    /// Keeps a second ResolvePending from starting inside the first; the run under way empties the
    /// queue itself.
    /// </summary>
    public static bool ResolvingVeviravuzu { get; private set; }

    /// <summary>
    /// Joins what the seat holds from every owner: Doloris (2) from one and Mortis (4) from another
    /// give 6.
    /// </summary>
    public static ZodazevTitle TitlesOf(Player? player)
    {
        var titles = ZodazevTitle.None;
        foreach (var state in states.Values)
            titles |= state.TitlesOf(player);
        return titles;
    }

    /// <summary>Those of its titles that have had their effect in the present cycle.</summary>
    public static ZodazevTitle TriggeredTitlesOf(Player? player)
    {
        var titles = ZodazevTitle.None;
        // Masked state by state: Mortis held from one owner does not show as triggered because
        // another owner's cycle has had its Mortis.
        foreach (var state in states.Values)
            titles |= state.TitlesOf(player) & state.Triggered;
        return titles;
    }

    /// <summary>A card for somebody after the turn's first damage that the holder deals.</summary>
    private static IEnumerator Doloris(Player? source)
    {
        if (!source.Exists())
            yield break;
        foreach (var state in States)
        {
            // Asked anew for each state, because the holder may have died or lost the title during
            // the wait before.
            if (!source.IsAlive || !state.Has(source, ZodazevTitle.Doloris) || state.DolorisUsed(source))
                continue;
            // Marked before the wait, so damage dealt meanwhile cannot set off the same Doloris
            // again.
            state.UseDoloris(source);
            Player? lucky = null;
            yield return Expansion16Controller.PickPlayer(
                source, Expansion16Controller.Living, "【Doloris】：选择一名角色摸一张牌", seat => lucky = seat, friendly: true, mandatory: true);
            if (lucky is { IsAlive: true })
            {
                SkillPresentation.Activate(source, "Doloris", DolorisBlue);
                Expansion16Controller.Log(source, $"发动【Doloris】，令{lucky.playerName}摸一张牌");
                yield return lucky.DrawCardsAndWait(1);
            }
            // Counts even when nobody got a card.
            RecordTrigger(state, source, ZodazevTitle.Doloris);
        }
    }

    /// <summary>A card of the suit that struck the holder, or a point of health.</summary>
    private static IEnumerator Mortis(Player target, Card? cause)
    {
        foreach (var state in States)
        {
            if (target.IsDead || !state.Has(target, ZodazevTitle.Mortis))
                continue;
            SkillPresentation.Activate(target, "Mortis", MortisGrey);
            Expansion16Controller.Log(target, "发动【Mortis】");

            // A colourless cause, or none, matches nothing: the holder is not asked and loses the
            // point of health.
            var matching = cause is { IsColorless: false } ? target.GetDiscardableCards().FindAll(card => card.suit == cause.suit) : [];
            Card? price = null;
            if (matching.Count > 0)
            {
                var accepted = false;
                yield return Expansion16Controller.Ask(target, "【Mortis】：弃置一张同花色牌并回复1点体力？否则失去1点体力", yes => accepted = yes);
                if (accepted)
                    yield return Expansion16Controller.PickCard(target, matching, "【Mortis】：选择同花色牌", card => price = card, mandatory: true);
            }

            // The chosen card may have gone during the waits, so it is looked up again. A refusal
            // leaves the price null and ends in the loss of health.
            if (price is not null && target.GetDiscardableCards().Contains(price))
            {
                yield return Expansion16Controller.Discard(target, price);
                target.Heal(1);
            }
            else
            {
                yield return target.LoseHpAndWait(1);
            }
            // NoteTrigger turns down a holder who is no longer alive, so a loss of health that
            // kills does not count for the cycle.
            RecordTrigger(state, target, ZodazevTitle.Mortis);
        }
    }

    /// <summary>One more attack after the turn's first card that is no regular draw.</summary>
    private static void Timoris(Player p)
    {
        // Leaves before the used mark is set, so cards from the draw phase do not spend the turn's
        // chance.
        if (TurnManager.Instance is not { IsInDrawPhase: false } turns || !turns.ResolvingTurnPlayer.Exists())
            return;
        foreach (var state in states.Values)
        {
            if (!state.Has(p, ZodazevTitle.Timoris) || state.TimorisUsed(p))
                continue;
            state.UseTimoris(p);
            p.extraShaUsesForTurn++;
            SkillPresentation.Activate(p, "Timoris", TimorisGreen);
            Expansion16Controller.Log(p, "发动【Timoris】，本回合可多使用一张杀");
            RecordTrigger(state, p, ZodazevTitle.Timoris);
        }
    }

    /// <summary>A card for every healing.</summary>
    private static void Amoris(Player p)
    {
        foreach (var state in states.Values)
        {
            if (p.IsDead || !state.Has(p, ZodazevTitle.Amoris))
                continue;
            SkillPresentation.Activate(p, "Amoris", AmorisPink);
            Expansion16Controller.Log(p, "因【Amoris】摸一张牌");
            p.DrawCards(1, animate: true);
            RecordTrigger(state, p, ZodazevTitle.Amoris);
        }
    }

    /// <summary>A card and a point of health for every fifth card played in answer.</summary>
    private static void CountForZodazev(Player p)
    {
        foreach (var state in states.Values)
        {
            if (p.IsDead || !state.Has(p, ZodazevTitle.Zodazev))
                continue;
            state.ZodazevPlayedCount++;
            // The first four cards stop here; the fifth makes the count 5 and goes on.
            if (state.ZodazevPlayedCount < CardsForZodazev)
                continue;
            // Cleared before the reward, so answers played because of it count from zero.
            state.ZodazevPlayedCount = 0;
            SkillPresentation.Activate(p, "Zodazev", ZodazevGold);
            Expansion16Controller.Log(p, "发动【Zodazev】");
            p.DrawCards(1, animate: true);
            p.Heal(1);
        }
    }

    /// <summary>
    /// With Doloris (2) and Amoris (16) held by living seats, 18 is required: the first effect
    /// leaves 16 missing, the second completes the cycle. Triggered is then empty again, so an
    /// owner can stand in the queue twice and be paid twice.
    /// </summary>
    private static void RecordTrigger(ZodazevState state, Player holder, ZodazevTitle title)
    {
        if (state.NoteTrigger(holder, title))
            pendingVeviravuzu.Enqueue(state.Owner);
        UI_MainPanel.Instance?.RefreshAll();
    }

    /// <summary>Lets Veviravuzu pay for every cycle that is complete. What that completes in its turn waits for the run that is
    /// under way.</summary>
    public static IEnumerator ResolvePending()
    {
        if (ResolvingVeviravuzu || pendingVeviravuzu.Count == 0)
            yield break;

        ResolvingVeviravuzu = true;
        // Should an error end the run, the flag must still fall, or every later call would leave
        // at the first check.
        try
        {
            while (pendingVeviravuzu.TryDequeue(out var owner))
            {
                // The owner may have died or exchanged Veviravuzu since it was queued; its entry
                // then lapses.
                if (owner.Exists() && owner.IsAlive && StateOf(owner) is { } state && state.Has(owner, ZodazevTitle.Veviravuzu))
                    yield return Guarded(DrainOthers(state));
            }
        }
        finally
        {
            ResolvingVeviravuzu = false;
        }

        // Comes after the flag has fallen, so a cycle completed in these phases can start a run of
        // its own.
        if (TurnManager.Instance is { } turns)
        {
            turns.TryFinishGame();
            yield return turns.RunGuardPlayPhases();
        }
    }

    private static IEnumerator DrainOthers(ZodazevState state)
    {
        var owner = state.Owner;
        // Spares the owner the penalty of this round.
        state.MarkVeviravuzuActivated();
        Expansion16Controller.Log(owner, "发动【Veviravuzu】");
        yield return SkillPresentation.PlaySpecialAndWait(owner, "Veviravuzu", VeviravuzuViolet);
        yield return Expansion16Controller.ResolveHealthTargets(
            Expansion16Controller.Living.FindAll(seat => seat != owner), owner, seat => seat.LoseHpAndWait(1));
    }

    /// <summary>A round without a complete cycle costs the owner a point of health.</summary>
    private static IEnumerator PenalizeIdleOwners()
    {
        // Has to be picked before the reset below, which wipes the mark it looks at. With no yield
        // in this method, both happen at the call itself, not when the returned routine is run.
        var idle = States.FindAll(state => state is { VeviravuzuEnhanced: false, VeviravuzuActivatedThisRound: false }
            && state.Owner.IsAlive && state.Has(state.Owner, ZodazevTitle.Veviravuzu));
        foreach (var state in states.Values)
            state.ResetRound();
        return Expansion16Controller.ResolveHealthTargets(idle.ConvertAll(state => state.Owner), null, ResolveRoundPenalty);
    }

    private static IEnumerator ResolveRoundPenalty(Player owner)
    {
        // Checked again when the owner's turn to pay comes, since an earlier payment may have
        // changed its titles. A missing state gives null, which also ends it here.
        if (StateOf(owner)?.Has(owner, ZodazevTitle.Veviravuzu) != true)
            yield break;
        SkillPresentation.Activate(owner, "Veviravuzu", VeviravuzuViolet);
        Expansion16Controller.Log(owner, "本轮未发动【Veviravuzu】");
        yield return owner.LoseHpAndWait(1);
    }
}
