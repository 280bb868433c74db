/*
 * Keeps up to five cards on a general and lets its holder choose among five effects that use them.
 * DuzuOnPlayed counts the actor's cards and, at every third, sends each holder through
 * ChooseTruth, which builds the menu with TruthOptions and passes the answer to
 * ResolveTruthChoice. The effects share duzuPile, and truthChoices stops an effect from being
 * taken twice; Reconsider and Plead lead back to ChooseTruth. 伪怒 has to come before 诚哭, because it
 * sets sincereCryPending. Computer seats take the same path with answers from TruthScore and
 * ChooseDuzuPileAction.
 */
namespace Pelwick.Gameplay;

// 浅掩: 终结 sets a pile of cards aside, and 真伪 lives on it after every third card that anybody plays.
public static partial class Expansion16Controller
{
    /// <summary>
    /// Limits the pile itself, not one laying: FillDuzuPileAndDraw offers only the room that is
    /// left, and PutInDuzuPile refuses a sixth card.
    /// </summary>
    internal const int DuzuPileSize = 5;
    private const int CardsPerTruth = 3;

    // The answers to 真伪.
    private const string FalseKindness = "伪善";
    private const string FalseAnger = "伪怒";
    private const string TrueStrength = "真刚";
    private const string TruePlea = "真求";
    private const string SincereCry = "诚哭";
    /// <summary>
    /// Added to the menu by ChooseTruth alone. TruthOptions never yields it, so ResolveTruthChoice
    /// would reject it and it never enters truthChoices.
    /// </summary>
    private const string NoTruth = "不发动";

    /// <summary>终结, at the start of a round while no card lies on the general.</summary>
    private static IEnumerator OfferDuzuPile(Player p)
    {
        if (p.pack.duzuPile.Count > 0)
            yield break;
        var accepted = false;
        yield return Ask(p, "【终结】：武将牌上无牌，是否置牌并摸等量张牌？", answer => accepted = answer);
        if (!accepted || !p.IsAlive)
            yield break;
        Flash(p, "终结");
        yield return Guarded(FillDuzuPileAndDraw(p, $"【终结】：选择置于武将牌上的牌，至多{DuzuPileSize}张，摸等量张牌"));
    }

    /// <summary>
    /// Moves chosen cards from the seat to its pile and draws one for each card that really got
    /// there. Both 终结 and 诚哭 end here; with a full pile or a dead seat nothing happens.
    /// </summary>
    public static IEnumerator FillDuzuPileAndDraw(Player p, string prompt)
    {
        var pile = p.pack.duzuPile;
        var room = DuzuPileSize - pile.Count;
        if (!p.IsAlive || room <= 0)
            yield break;
        List<Card> chosen = [];
        yield return PickCards(p, p.GetDiscardableCards(), prompt, 0, room, cards => chosen = cards);
        // The answer is checked against the cards held now, because they may have changed during
        // the wait; duplicates and anything beyond the room are dropped.
        chosen = [.. chosen.Distinct().Where(p.GetDiscardableCards().Contains).Take(room)];
        if (UI_MainPanel.Instance is { } hud && chosen.Count > 0)
            yield return Guarded(hud.AnimateCardsIntoDuzuPile(chosen, p, p));

        var laid = 0;
        foreach (var card in chosen)
        {
            // Tested for each card, as removing the one before may have changed the seat or its
            // pile.
            if (!p.IsAlive || pile.Count >= DuzuPileSize)
                break;
            // A card that is no longer there is neither laid nor counted.
            if (p.RemoveSpecificCardFromArea(card) is null)
                continue;
            pile.Add(card);
            laid++;
        }
        p.RefreshUI();
        yield return Guarded(PardovenController.ResolvePending());
        // Draws by laid, not by the number chosen: of 4 chosen cards with one gone, 3 are laid and
        // 3 drawn. The draw waits until pending effects are settled, and a seat that did not
        // survive them gets nothing.
        if (p.IsAlive)
            yield return p.DrawCardsAndWait(laid);
    }

    public static IEnumerator PutInDuzuPile(Player from, Player owner, Card card)
    {
        // The removal stands last because it alone changes something; when an earlier test fails,
        // the card stays with its holder.
        if (!owner.IsAlive || owner.pack.duzuPile.Count >= DuzuPileSize
            || !from.GetDiscardableCards().Contains(card) || from.RemoveSpecificCardFromArea(card) is null)
            yield break;
        owner.pack.duzuPile.Add(card);
        Log(from, $"将【{card.DisplayName}】置于{owner.playerName}的武将牌上");
        owner.RefreshUI();
        from.RefreshUI();
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimateCardIntoDuzuPile(card, from, owner));
    }

    /// <summary>真伪: every third card that a seat plays in its own play phase gives each holder a choice.</summary>
    public static IEnumerator DuzuOnPlayed(Player actor, Card card)
    {
        // The counter goes up only when the first test passes, so cards played outside the actor's
        // own play phase do not count. It belongs to the actor, not to the holder: the 3rd, 6th
        // and 9th card trigger, whoever holds the skill.
        if (!InOwnPlayPhase(actor) || ++actor.pack.duzuPlayedCount % CardsPerTruth != 0)
            yield break;
        foreach (var owner in Living)
        {
            if (Has(owner, "真伪"))
                yield return Guarded(ChooseTruth(owner, actor));
        }
    }

    /// <summary>
    /// Also entered again from Reconsider and Plead, so one trigger can bring several menus. Life
    /// and skill are tested anew each time, since the step before may have cost either.
    /// </summary>
    public static IEnumerator ChooseTruth(Player owner, Player actor)
    {
        if (!owner.IsAlive || !Has(owner, "真伪"))
            yield break;
        var options = TruthOptions(owner);
        if (options.Count == 0)
            yield break;
        // Read before the wait, so that a 诚哭 offered in this menu stays valid even if the flag
        // changes before the answer is resolved.
        var cryAllowed = owner.pack.sincereCryPending;
        options.Add(NoTruth);
        var chosen = -1;
        // A computer seat gets the index of its best effect, or that of 不发动 when none scores above
        // 0. No score is worked out for a human.
        yield return Choice(
            owner, $"【真伪】：{actor.playerName}触发，选择一项（每回合每项一次）", options, index => chosen = index,
            ai: Human(owner) ? 0 : options.IndexOf(ChooseAiDuzuTruth(owner, actor, options)));
        if (chosen >= 0 && options[chosen] != NoTruth && owner.IsAlive)
            yield return ResolveTruthChoice(owner, actor, options[chosen], cryAllowed);
    }

    /// <summary>
    /// Lists what can be done now, without 不发动. With an empty pile only 真求 can remain, and once
    /// that is taken too the list is empty and ChooseTruth asks nothing. The order matters to
    /// computer seats, as the earlier of two equal scores wins.
    /// </summary>
    public static List<string> TruthOptions(Player owner)
    {
        var pack = owner.pack;
        var hasPile = pack.duzuPile.Count > 0;
        var options = new List<string>();
        if (hasPile && GiftUsers(owner).Count > 0)
            options.Add(FalseKindness);
        if (hasPile)
            options.Add(FalseAnger);
        if (pack.duzuPile.Exists(card => CanPlayPileCard(owner, card, free: false)))
            options.Add(TrueStrength);
        options.Add(TruePlea);
        if (hasPile && pack.sincereCryPending && AnyOther(owner, seat => CanTarget(owner, seat)))
            options.Add(SincereCry);
        // Done last, so that an effect already taken drops out whatever the pile would allow.
        options.RemoveAll(pack.truthChoices.Contains);
        return options;
    }

    /// <param name="cryAllowed">伪怒 had been chosen when this choice was offered.</param>
    public static IEnumerator ResolveTruthChoice(Player owner, Player actor, string choice, bool cryAllowed)
    {
        var pack = owner.pack;
        // Tests again, since the pile may have changed since the menu was built. 诚哭 goes by
        // cryAllowed instead of the current flag; the others must still be among the options.
        var isPossible = choice == SincereCry ? cryAllowed && pack.duzuPile.Count > 0 : TruthOptions(owner).Contains(choice);
        // Add comes last, as it both refuses a repeated choice and marks this one as taken.
        // Marking before the effect runs keeps a menu opened from within it from offering the same
        // choice.
        if (!owner.IsAlive || !Has(owner, "真伪") || !isPossible || !pack.truthChoices.Add(choice))
            yield break;
        Flash(owner, "真伪");
        Flash(owner, choice);
        yield return choice switch
        {
            FalseKindness => LendPileCard(owner),
            FalseAnger => DrinkPileCard(owner, actor),
            TrueStrength => PlayOwnPileCard(owner, actor),
            TruePlea => Plead(owner, actor),
            _ => GivePileAway(owner),
        };
        owner.RefreshUI();
    }

    /// <summary>Whoever refuses after a look at the cards has lost nothing and chooses again.</summary>
    private static IEnumerator Reconsider(Player owner, Player actor, string choice)
    {
        // Without a refusal the choice stays used up, even though its effect did not happen.
        if (!HasRefused(owner))
            yield break;
        // Has to precede ChooseTruth, or the effect would be missing from the new menu.
        owner.pack.truthChoices.Remove(choice);
        yield return ChooseTruth(owner, actor);
    }

    /// <summary>伪善: another seat uses a card of the pile.</summary>
    private static IEnumerator LendPileCard(Player owner)
    {
        Player? user = null;
        yield return PickFavoured(owner, GiftUsers(owner), "【伪善】：选择打出置牌的其他角色", () => DuzuGiftUser(owner), seat => user = seat);
        if (user.Exists())
            yield return PlayDuzuPileCard(owner, user, free: true);
    }

    /// <summary>
    /// Tests with free: true, just as LendPileCard plays the card; the two must agree, or a seat
    /// could be offered that has nothing to use.
    /// </summary>
    private static List<Player> GiftUsers(Player owner)
        => Living.FindAll(seat => seat != owner && owner.pack.duzuPile.Exists(card => CanPlayPileCard(seat, card, free: true)));

    /// <summary>伪怒: a card of the pile is wine.</summary>
    private static IEnumerator DrinkPileCard(Player owner, Player actor)
    {
        Card? cost = null;
        yield return PickCard(owner, [.. owner.pack.duzuPile], "【伪怒】：弃置一张置牌，视为使用酒", card => cost = card);
        // Remove is test and payment in one: if the card left the pile during the choice, no wine
        // is drunk and the owner may reconsider.
        if (cost is null || !owner.pack.duzuPile.Remove(cost))
        {
            yield return Reconsider(owner, actor, FalseAnger);
            yield break;
        }
        yield return DiscardLoose(owner, cost);
        // Set only after the card is paid; from here on TruthOptions can offer 诚哭.
        owner.pack.sincereCryPending = true;

        // The wine is a new card that stands for the effect. The card from the pile was only its
        // price and has already been discarded.
        var wine = CardFactory.Create(CardType.Jiu, CardSuit.Spade, 1);
        wine.VirtualColorless = true;
        if (UI_MainPanel.Instance is { } hud)
            yield return Guarded(hud.AnimatePlayedCard(wine, owner, -1, []));
        yield return ResolveUse(owner, wine, [owner]);
        yield return owner.NotifyCardPlayed(wine, used: true);
    }

    /// <summary>真刚: the owner uses a card of the pile itself.</summary>
    private static IEnumerator PlayOwnPileCard(Player owner, Player actor)
    {
        var played = false;
        // free is false here, unlike in 伪善, and TruthOptions tests 真刚 with the same value.
        yield return PlayDuzuPileCard(owner, owner, free: false, used => played = used);
        if (!played)
            yield return Reconsider(owner, actor, TrueStrength);
        else if (owner.IsAlive)
            yield return owner.DrawCardsAndWait(1);
    }

    /// <summary>真求: the actor gives a card for the pile, or the owner pays with health for another choice.</summary>
    private static IEnumerator Plead(Player owner, Player actor)
    {
        // The owner draws whatever the actor does next. After the draw both must still be alive
        // for the rest.
        yield return owner.DrawCardsAndWait(1);
        if (!actor.Exists() || !actor.IsAlive || !owner.IsAlive)
            yield break;

        var gives = false;
        // The actor is asked only when it has something to give and the pile has room. With 5
        // cards on the general gives stays false, and the owner loses health without a question.
        if (owner.pack.duzuPile.Count < DuzuPileSize && CanPay(actor))
        {
            yield return Choice(
                actor, $"【真求】：选择交给{owner.playerName}一张置牌，或令其失去1体力", ["交一张牌置于武将牌上", "令其失去1体力，可再发动真伪"],
                index => gives = index == 0, ai: Allied(actor, owner) ? 0 : 1);
        }
        if (gives)
        {
            Card? gift = null;
            yield return PickCard(actor, actor.GetDiscardableCards(), $"【真求】：选择交给{owner.General.Name}的置牌", card => gift = card, mandatory: true);
            // Who lets the time run out gives a card all the same.
            gift ??= actor.GetDiscardableCards().FirstOrDefault();
            if (gift is not null)
                yield return PutInDuzuPile(actor, owner, gift);
            // A gift ends the effect; only the loss of health earns another choice.
            yield break;
        }
        TargetArrow(actor, owner);
        yield return owner.LoseHpAndWait(1);
        // 真求 is already in truthChoices, so this menu cannot offer it again and the two methods do
        // not call each other without end. An owner who died of the loss is turned away by
        // ChooseTruth.
        yield return ChooseTruth(owner, actor);
    }

    /// <summary>诚哭: the whole pile for another seat, and a new one.</summary>
    private static IEnumerator GivePileAway(Player owner)
    {
        // Cleared even if no recipient is found afterwards; another 伪怒 would have to set it again.
        owner.pack.sincereCryPending = false;
        var others = Living.FindAll(seat => seat != owner);
        Player? recipient = null;
        // DuzuCryRecipient gives nobody when every score is 0 or less. The choice is already spent
        // by then, so a computer seat falls back on the first other seat that it can target.
        yield return PickFavoured(
            owner, others, "【诚哭】：将所有置牌交给一名其他角色",
            () => DuzuCryRecipient(owner, afterAnger: false) ?? others.Find(seat => CanTarget(owner, seat)), seat => recipient = seat);
        // Copied first, because clearing the pile would empty the same list before it is handed
        // over.
        List<Card> cards = [.. owner.pack.duzuPile];
        if (!recipient.Exists() || cards.Count == 0)
            yield break;
        // Emptied before the cards move, so that they never lie in two places and the refill below
        // finds all five places free.
        owner.pack.duzuPile.Clear();
        owner.RefreshUI();
        Log(owner, $"将{cards.Count}张置牌交给{recipient.playerName}");
        yield return GainBatch(recipient, cards, from: owner, publicCard: true);
        yield return FillDuzuPileAndDraw(owner, $"【诚哭】：重新选择至多{DuzuPileSize}张置牌，摸等量张牌");
    }

    /// <summary>Whom the pile serves; a computer seat has weighed that.</summary>
    private static IEnumerator PickFavoured(Player owner, List<Player> candidates, string prompt, Func<Player?> aiChoice, Action<Player?> done)
    {
        // Comes before the branch, so human owners pass through it as well.
        yield return NewGeneralsController.WaitForAiDecision(owner);
        if (Human(owner))
        {
            yield return PickPlayer(owner, candidates, prompt, done, friendly: true, mandatory: true);
            yield break;
        }
        // Called only for a computer seat and after the wait, so it judges the table as it is
        // then. The candidates are not consulted here: the function must itself return a fitting
        // seat, or null, which is passed on to done.
        var favoured = aiChoice();
        if (favoured is not null)
            yield return PointAt(owner, [favoured]);
        done(favoured);
    }

    /// <summary>
    /// True when at least one living seat is a legal target, so a card that could do nothing is not
    /// offered.
    /// </summary>
    public static bool CanPlayPileCard(Player user, Card card, bool free)
        => user.IsAlive && !user.pack.frozen && Living.Exists(seat => PileTargetLegal(user, card, seat, free));

    public static bool PileTargetLegal(Player user, Card card, Player target, bool free)
    {
        // The PileUse must be in place while legality is judged and is disposed as soon as the
        // answer is known, so a mere test leaves none behind.
        using var use = new PileUse(user, card, free);
        return IsLegalTarget(user, card, target);
    }

    /// <summary>A seat, which may be the owner, uses a card of the owner's pile.</summary>
    /// <param name="done">Hears false at once, and true when a card has been used.</param>
    public static IEnumerator PlayDuzuPileCard(Player owner, Player user, bool free, Action<bool>? done = null)
    {
        // Every early exit below thus leaves the caller with false, and only a completed use
        // changes it.
        done?.Invoke(false);
        var pile = owner.pack.duzuPile;
        Card? card = null;
        List<Player> targets = [];
        yield return NewGeneralsController.WaitForAiDecision(user);
        if (Human(user))
        {
            yield return PickCard(
                user, pile.FindAll(held => CanPlayPileCard(user, held, free)), $"选择从{owner.playerName}武将牌上打出的牌", picked => card = picked);
            // The pile and the user's state may have changed while the player was choosing.
            if (card is null || !pile.Contains(card) || !CanPlayPileCard(user, card, free))
                yield break;
            var legal = Living.FindAll(seat => PileTargetLegal(user, card, seat, free));
            // 铁索连环 takes up to two targets and may be left without one; every other card takes
            // one, and its choice is mandatory.
            var (most, prompt) = card.type == CardType.TieSuoLianHuan
                ? (2, "【铁索连环】：选择一至两名角色")
                : (1, $"选择【{card.DisplayName}】的目标");
            yield return PickTargets(
                user, card, legal, most, prompt, "【借刀杀人】：选择杀的目标", seats => targets = seats,
                mandatory: card.type != CardType.TieSuoLianHuan, mayLapse: true);
        }
        else if (ChooseDuzuPileAction(user, pile, free) is { } decision)
        {
            (card, targets) = (decision.Card, decision.Targets);
        }
        // The point of no return for human and computer alike. Remove is evaluated last, so a
        // missing target or a use that has become impossible leaves the card on the general.
        if (card is null || targets.Count == 0 || !CanPlayPileCard(user, card, free) || !pile.Remove(card))
            yield break;

        owner.RefreshUI();
        NewGeneralsController.OnCardCommitted(user);
        GameAudioManager.Instance?.PlayCardVoice(card, user);
        Log(user, $"从{owner.playerName}武将牌上使用【{card.DisplayName}】");
        yield return UseLoose(user, card, targets, free, ignoreCount: false);
        // Told after the use has fully resolved, so the card drawn for 真刚 follows the effect of
        // the card played.
        done?.Invoke(true);
        owner.RefreshUI();
    }

    /// <summary>The best use of a card of the pile by a computer seat.</summary>
    public static AiStrategy.Decision? ChooseDuzuPileAction(Player user, IList<Card> cards, bool free)
    {
        AiStrategy.Decision? best = null;
        foreach (var card in cards)
        {
            // In somebody else's turn wine would be gone before the seat attacks.
            if (!CanPlayPileCard(user, card, free) || (card.type == CardType.Jiu && !InOwnPlayPhase(user)))
                continue;
            // Opened for each card in turn and disposed before the next, so that both the
            // evaluation and the legality test see this card as a use from the pile.
            using var use = new PileUse(user, card, free);
            if (AiStrategy.EvaluateCardAction(user, card) is { IsRecast: false, Targets.Count: > 0 } play
                && (card.type == CardType.JieDaoShaRen ? play.Targets[..1] : play.Targets).TrueForAll(seat => IsLegalTarget(user, card, seat))
                && AiStrategy.PrefersAction(user, play, best))
                best = play;
        }
        // Null when no card has a worthwhile legal use; callers then score the effect 0 or leave
        // the pile alone.
        return best;
    }

    /// <summary>
    /// Nobody when no ally can make a scoring use of the pile. TruthScore then gives 伪善 0, so a
    /// computer owner does not choose it.
    /// </summary>
    public static Player? DuzuGiftUser(Player owner)
        => Best(Living.FindAll(seat => seat != owner && Allied(owner, seat) && CanTarget(owner, seat)), seat => GiftScore(owner, seat));

    private static int GiftScore(Player owner, Player? user)
        => user is null ? 0 : ChooseDuzuPileAction(user, owner.pack.duzuPile, free: true)?.Score ?? 0;

    /// <summary>What a card of the pile is worth to the seat that receives it.</summary>
    public static int DuzuGiftValue(Player target, Card card) => card.type switch
    {
        CardType.Tao when target.currentHP < target.maxHP => 8,
        CardType.WuZhongShengYou => 7,
        CardType.Shan or CardType.Tao or CardType.WuXieKeJi => 5,
        _ => 4,
    };

    /// <summary>What it is worth to give the whole pile to a seat and fill a new one.</summary>
    /// <param name="afterAnger">伪怒 will take its card first.</param>
    public static int DuzuCryValue(Player owner, Player? recipient, bool afterAnger)
    {
        // A score of 0 excludes the seat, because Best accepts only what lies above it. That also
        // keeps the owner from being its own recipient.
        if (!recipient.Exists() || recipient == owner || !CanTarget(owner, recipient))
            return 0;
        List<Card> pile = [.. owner.pack.duzuPile];
        // Works on the copy: the card that 伪怒 would cost is taken out, so that only what would be
        // left to give is valued.
        if (afterAnger && AiStrategy.ChooseSkillCost(owner, pile) is { } spent)
            pile.Remove(spent);
        if (pile.Count == 0)
            return 0;
        var refill = Math.Min(owner.GetDiscardableCards().Count, DuzuPileSize);
        var gifts = pile.Sum(card => DuzuGiftValue(recipient, card));
        // With 4 cards to refill and gifts worth 13, an ally scores 28 + 13 + 3 = 44 and anybody
        // else 28 - 13 + 3 = 18. With nothing to refill the latter falls to -10 and is ruled out.
        return 7 * refill + (Allied(owner, recipient) ? gifts : -gifts) + 3;
    }

    /// <summary>A known enemy gets the pile only when nobody else can, and the lord whom its owner fights last of all.</summary>
    public static Player? DuzuCryRecipient(Player owner, bool afterAnger)
    {
        // Each wider search runs only when the one before finds no score above 0, so a modest
        // score in an earlier group beats a high one in a later group.
        return BestOf(seat => !TurnManager.Instance!.IsKnownEnemy(owner, seat)) ?? BestOf(seat => seat != RoleRules.CurrentLord) ?? BestOf(_ => true);

        Player? BestOf(Predicate<Player> test) => Best(Living.FindAll(test), seat => DuzuCryValue(owner, seat, afterAnger));
    }

    /// <summary>
    /// 不发动 is among the choices but scores 0, so it is never picked by score, only as the fallback.
    /// </summary>
    public static string ChooseAiDuzuTruth(Player owner, Player actor, IList<string> choices)
        => Best(choices, choice => TruthScore(owner, actor, choice)) ?? NoTruth;

    private static int TruthScore(Player owner, Player actor, string choice)
    {
        var pile = owner.pack.duzuPile;
        switch (choice)
        {
            // When a condition after "when" fails, the choice drops to the default and scores 0,
            // which rules it out.
            case SincereCry when DuzuCryRecipient(owner, afterAnger: false) is { } recipient:
                return DuzuCryValue(owner, recipient, afterAnger: false) + 16;
            // Anger is worth its card only when 诚哭 will follow it in the same turn.
            case FalseAnger when !owner.pack.truthChoices.Contains(SincereCry) && DuzuCryRecipient(owner, afterAnger: true) is { } recipient
                && AiStrategy.EstimateRemainingPlays(actor, owner, afterWine: actor == owner) >= CardsPerTruth:
                return DuzuCryValue(owner, recipient, afterAnger: true) - AiStrategy.SkillCost(owner, AiStrategy.ChooseSkillCost(owner, pile)) + 18;
            case TrueStrength when ChooseDuzuPileAction(owner, pile, free: false) is { } play:
                return play.Score + 4;
            case FalseKindness when DuzuGiftUser(owner) is { } user:
                return GiftScore(owner, user) + 2;
            case TruePlea when actor.Exists() && actor.IsAlive:
                // Foretells the answer of a computer actor in Plead: only an ally with a card to
                // give, and room for it, spares the owner's health. Otherwise the effect is worth
                // 2 above 2 health and nothing at 2 or below, so the owner does not choose it
                // then.
                var givesCard = Allied(actor, owner) && pile.Count < DuzuPileSize && CanPay(actor);
                return givesCard ? 8 : owner.currentHP > 2 ? 2 : 0;
            default:
                return 0;
        }
    }

    /// <summary>The first of those that score highest; none when no score is above 0.</summary>
    private static T? Best<T>(IEnumerable<T> candidates, Func<T, int> score)
        where T : class
    {
        T? best = null;
        var highest = 0;
        foreach (var candidate in candidates)
        {
            var value = score(candidate);
            // Scores 0, 7, 7, 4 give the second candidate: an equal score does not replace the one
            // found first.
            if (value <= highest)
                continue;
            (best, highest) = (candidate, value);
        }
        return best;
    }
}

public sealed partial class Expansion16State
{
    // 终结 and 真伪.
    public readonly List<Card> duzuPile = [];
    /// <summary>
    /// Filled by ResolveTruthChoice before an effect runs, and emptied of a single entry by
    /// Reconsider after a refusal.
    /// </summary>
    [ThisTurn("真伪")]
    public readonly HashSet<string> truthChoices = [];
    /// <summary>
    /// Kept on the seat that plays the cards, so all holders of 真伪 react to the same count.
    /// </summary>
    [ThisTurn("真伪")]
    public int duzuPlayedCount;
    /// <summary>
    /// Set by DrinkPileCard and cleared by GivePileAway; while it is false 诚哭 is not offered.
    /// </summary>
    [ThisTurn("诚哭")]
    public bool sincereCryPending;
}
