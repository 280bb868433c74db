namespace Pelwick.Gameplay;

// 绮湮: 成神 hands out titles and takes health for them, 炸团 takes them back, 重组Zodazev makes the most of what is left, and 献生
// lets whoever had a title suffer for the lord. What the titles do stands in ToyokawaSakiko.Titles.cs.
public static partial class ZodazevController
{
    private static readonly Color BreakUpViolet = new(0.76f, 0.48f, 0.96f);
    private static readonly Color ReunionGold = new(1, 0.62f, 0.24f);

    /// <summary>By owner, in the order of the seats.</summary>
    private static readonly OrderedDictionary<Player, ZodazevState> states = [];

    /// <summary>Seats whose own death has to be settled before 炸团 brings them back, and whose 炸团 it is.</summary>
    private static readonly Dictionary<Player, Player> pendingRevivals = [];

    /// <summary>炸团 brings somebody back as soon as its death is settled, even if the owner has fallen meanwhile.</summary>
    public static bool HasPendingRevivals => pendingRevivals.Count > 0;

    public static bool ResolvingReassembly { get; private set; }

    /// <summary>A new list: a wait between two of them may outlast the battle.</summary>
    public static List<ZodazevState> States => [.. states.Values];

    public static ZodazevState? StateOf(Player? owner) => owner is null ? null : states.GetValueOrDefault(owner);

    /// <summary>成神.</summary>
    private static IEnumerator HandOutTitles(Player owner)
    {
        var state = states[owner] = new(owner);
        Expansion16Controller.Flash(owner, "成神");
        var candidates = Expansion16Controller.Living.FindAll(seat => seat != owner && seat.maxHP > 1);
        Dictionary<ZodazevTitle, Player> choice = [];
        if (candidates.Count > 0)
            yield return NewGeneralsController.WaitForAiDecision(owner);
        if (Expansion16Controller.Human(owner))
        {
            yield return ZodazevAssignmentUI.Choose(owner, candidates, chosen => choice = chosen);
        }
        else
        {
            var alliesFirst = candidates.OrderByDescending(seat => Expansion16Controller.Allied(owner, seat)).ThenByDescending(seat => seat.maxHP);
            choice = ZodazevState.GivenTitles.Zip(alliesFirst).ToDictionary();
        }

        List<Player> receivers = [];
        List<string> given = [];
        foreach (var title in ZodazevState.GivenTitles)
        {
            if (!choice.TryGetValue(title, out var seat) || !seat.IsAlive || !candidates.Contains(seat) || !state.Give(seat, title))
                continue;
            Expansion16Controller.LowerMax(seat, 1);
            receivers.Add(seat);
            given.Add($"{seat.playerName}·{title}");
        }
        owner.maxHP += receivers.Count;
        owner.Heal(receivers.Count);
        if (receivers.Count > 0)
        {
            BattleVfxController.Instance?.PlayTargetArrows(owner, receivers);
            Expansion16Controller.Log(owner, $"同时分配称号：{string.Join("，", given)}，转移{receivers.Count}点体力上限");
        }
        UI_MainPanel.Instance?.RefreshAll();
    }

    /// <summary>炸团, when the owner first falls dying.</summary>
    private static IEnumerator BreakUp(Player owner)
    {
        if (owner.IsDead || StateOf(owner) is not { Awakened: false } state)
            yield break;

        var formerHolders = state.TakeGivenTitlesForAwakening();
        Expansion16Controller.Log(owner, "发动【炸团】");
        yield return SkillPresentation.PlaySpecialAndWait(owner, "炸团", BreakUpViolet);
        foreach (var seat in formerHolders)
        {
            Expansion16Controller.RaiseMax(seat, "炸团");
            if (!seat.IsDead)
            {
                seat.Heal(1);
                yield return Guarded(Expansion16Controller.LetDraw(owner, seat, 2));
                seat.RefreshUI();
            }
            else if (Expansion16Controller.HasPendingDeath(seat))
            {
                pendingRevivals[seat] = owner;
            }
            else
            {
                yield return Guarded(ReviveRecipient(owner, seat));
            }
        }
        Expansion16Controller.LowerMax(owner, formerHolders.Count);
        owner.Heal(1);
    }

    private static IEnumerator ReviveRecipient(Player owner, Player seat)
    {
        if (!seat.IsDead || seat.maxHP <= 0)
            yield break;
        TurnManager.Instance?.RestoreForSkillRevival(seat, 1);
        BattleVfxController.Instance?.PlayRevive(seat, "炸团");
        Expansion16Controller.Log(seat, "因【炸团】复活，体力值为1");
        yield return Expansion16Controller.LetDraw(owner, seat, 2);
    }

    /// <summary>The seat's death is settled, or another skill has undone it.</summary>
    public static IEnumerator AfterDeathResolved(Player p)
    {
        if (pendingRevivals.Remove(p, out var owner))
            yield return p.IsDead ? ReviveRecipient(owner, p) : Expansion16Controller.LetDraw(owner, p, 2);
    }

    /// <summary>炸团 may still bring the seat back, so nobody may take its place.</summary>
    public static bool ReservesRevivalSeat(Player? p)
    {
        if (p is null)
            return false;
        foreach (var state in states.Values)
        {
            if (!state.Awakened && p != state.Owner && state.TitlesOf(p) != ZodazevTitle.None)
                return true;
        }
        return pendingRevivals.ContainsKey(p);
    }

    // 重组Zodazev, the button.
    public static bool CanReassemble(Player owner)
        => Expansion16Controller.InOwnPlayPhase(owner) && StateOf(owner) is { Awakened: true, Reassembled: false };

    public static IEnumerator Reassemble(Player owner)
    {
        if (!owner.IsAlive || StateOf(owner) is not { Awakened: true, Reassembled: false } state || CardManager.Instance is not { } piles)
            yield break;

        state.Reassembled = ResolvingReassembly = true;
        try
        {
            Expansion16Controller.Log(owner, "发动【重组Zodazev】");
            yield return SkillPresentation.PlaySpecialAndWait(owner, "重组Zodazev", ReunionGold);
            var isHeart = false;
            using (var top = new Expansion16Controller.CardsOnShow(piles, 1, bottom: false))
            {
                if (top.Cards is not [var card])
                    yield break;
                yield return Expansion16Controller.TurnOver(owner, top.Cards);
                isHeart = card is { suit: CardSuit.Heart, IsColorless: false };
            }
            Expansion16Controller.Log(owner, isHeart
                ? "的Veviravuzu变为Zodazev，其他角色各失去1点体力上限"
                : "获得Amoris、Timoris、Mortis、Doloris和强化Veviravuzu");
            if (isHeart)
                yield return BecomeZodazev(owner, state);
            else
                state.GainAllGivenTitles();
            owner.RefreshUI();
        }
        finally
        {
            ResolvingReassembly = false;
        }
        yield return Expansion16Controller.ResolveDeaths();
        yield return Guarded(ResolvePending());
    }

    /// <summary>Everybody else pays with maximum health, which those who have no more of it do not survive.</summary>
    private static IEnumerator BecomeZodazev(Player owner, ZodazevState state)
    {
        var paid = 0;
        foreach (var seat in Expansion16Controller.Living)
        {
            // One death can bring another at once.
            if (seat == owner || !seat.IsAlive)
                continue;
            Expansion16Controller.LowerMax(seat, 1);
            paid++;
        }
        Expansion16Controller.RaiseMax(owner, "重组Zodazev", paid);
        state.ReplaceVeviravuzu();
        owner.RefreshUI();
        yield return owner.DrawCardsAndWait(paid);
    }

    /// <summary>献生.</summary>
    /// <param name="done">Hears false at once, and true when somebody else takes the damage.</param>
    public static IEnumerator TrySacrifice(Player owner, int amount, Player? source, DamageNature nature, bool ignoreArmor, Card? damageCard, Action<bool> done)
    {
        done(false);
        if (amount <= 0 || owner.role != Role.Lord || StateOf(owner) is not { } state || !Expansion16Controller.Has(owner, "献生"))
            yield break;

        var candidates = Expansion16Controller.Living.FindAll(seat => seat != owner && state.Received(seat) && !state.SacrificeUsed(seat)
            && (Expansion16Controller.Human(owner) || Helps(seat)));
        Player? helper = null;
        yield return Expansion16Controller.PickPlayer(
            owner, candidates, "【献生】：可以选择一名曾获得称号的角色，由其决定是否承担伤害", seat => helper = seat, friendly: true);
        if (helper is null)
            yield break;

        // Whoever refuses is not asked again.
        state.UseSacrifice(helper);
        var accepted = false;
        yield return Expansion16Controller.Ask(
            helper, $"【献生】：是否替{owner.playerName}承担伤害？", yes => accepted = yes, Expansion16Controller.Allied(helper, owner) && Helps(helper));
        if (!accepted && Expansion16Controller.Human(owner))
            Expansion16Controller.Log(helper, "拒绝承担伤害");
        if (!accepted || !helper.IsAlive)
            yield break;
        Expansion16Controller.Flash(owner, "献生");
        done(true);
        yield return helper.TakeDamageAndWait(
            amount, source, ignoreArmor, nature, skipElbowBoost: true, noDamageCard: damageCard is null);

        // No computer seat dies for a lord who would live, or is asked to by a computer.
        bool Helps(Player seat) => amount < seat.currentHP + seat.shieldValue || amount >= owner.currentHP + owner.shieldValue;
    }
}
