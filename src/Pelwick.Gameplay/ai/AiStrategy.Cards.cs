/*
 * Rates a card for a computer seat: the result is a Decision with targets and a score, or null
 * when the card should stay unplayed. Evaluate first handles a frozen seat or a blocked hand,
 * sends attacks to EvaluateSha and then picks a rule by card type. Cards aimed at one seat mostly
 * pass through OnBest, which weighs the seats one by one and drops blunders. The area attack and
 * the peach garden add up gains and losses over the whole table instead, and name the player as
 * their target.
 */
namespace Pelwick.Gameplay;

// On whom each kind of card is best played, and what that is worth.
public static partial class AiStrategy
{
    private static Decision? Evaluate(Player ai, Card card, bool isConvertedSha)
    {
        if (ai.pack.frozen)
            return null;
        // With a blocked hand only the pile card goes on to the normal rules. A converted card
        // that is not in the hand may still be rated, but as an attack only.
        if (Expansion16Controller.HandBlocked(ai) && card != ai.pack.pileUseCard)
            return isConvertedSha && !ai.handCards.Contains(card) ? EvaluateSha(ai, card, isConvertedSha) : null;
        // This must come before the switch, because a converted card counts as an attack whatever
        // its own type says.
        if (isConvertedSha || Card.IsSha(card.type))
            return EvaluateSha(ai, card, isConvertedSha);

        // There is no default arm, so a card type missing here would throw when it is rated. The
        // peach gains two points per missing health up to five: 7 with one missing, 9 with two, 10
        // from three on.
        return card.type switch
        {
            CardType.Tao => OnSelfIfAllowed(ai, card, 5 + Math.Min(2 * (ai.maxHP - ai.currentHP), 5)),
            CardType.Jiu => EvaluateWine(ai, card),
            CardType.ShanDian => EvaluateLightning(ai, card),
            CardType.LeBuSiShu => OnBest(ai, card, EnemiesOf(ai), enemy => 4 + Math.Min(enemy.handCards.Count, 3)),
            CardType.BingLiangCunDuan => OnBest(ai, card, EnemiesOf(ai), enemy => 3 + Math.Min(enemy.handCards.Count / 3, 2)),
            CardType.HuoGong => EvaluateFireAttack(ai, card),
            CardType.WaiMai => OnBest(ai, card, EnemiesOf(ai), DeliveryScore),
            CardType.GuoHeChaiQiao or CardType.ShunShouQianYang => EvaluateDismantling(ai, card),
            CardType.JueDou => EvaluateDuel(ai, card, payment: null),
            CardType.NanManRuQin or CardType.WanJianQiFa => EvaluateAreaAttack(ai, card),
            CardType.TaoYuanJieYi => EvaluatePeachGarden(ai, card),
            CardType.JieDaoShaRen => EvaluateBorrowedSword(ai, card),
            CardType.TieSuoLianHuan => EvaluateChain(ai, card),
            CardType.Weapon or CardType.Armor or CardType.OffensiveHorse or CardType.DefensiveHorse => EvaluateEquipment(ai, card),
            CardType.WuGuFengDeng => OnSelf(ai, card, 2),
            CardType.WuZhongShengYou => OnSelf(ai, card, 7),
            CardType.Potato => OnSelf(ai, card, 9),
            CardType.ChengJiSiJi => OnSelf(ai, card, 15),
            CardType.Sha or CardType.HuoSha or CardType.LeiSha or CardType.Shan or CardType.WuXieKeJi => null,
        };
    }

    /// <summary>
    /// Does not ask whether the card may be played; where that matters, OnSelfIfAllowed asks first.
    /// </summary>
    private static Decision OnSelf(Player ai, Card card, int score) => new() { Card = card, Targets = [ai], Score = score };

    private static Decision? OnSelfIfAllowed(Player ai, Card card, int score)
        => ai.CanPlayCard(card, ai) ? OnSelf(ai, card, score) : null;

    /// <summary>The card at the seat where it is worth most, of those at which it may be played and is worth something.</summary>
    private static Decision? OnBest(Player ai, Card card, List<Player> seats, Func<Player, int> worth)
    {
        Decision? best = null;
        foreach (var seat in seats)
        {
            if (!seat.Exists() || !ai.CanPlayCard(card, seat) || (Expansion16Controller.DamageCard(card) && IsBeyondHarm(ai, seat)))
                continue;
            Decision play = new() { Card = card, Targets = [seat], Score = worth(seat) };
            // A blunder is dropped before it can become the best, so a seat worth 5 still wins if
            // the one worth 7 would be a blunder.
            if (IsBetterAim(ai, play, best) && !IsBlunder(ai, play))
                best = play;
        }
        return best;
    }

    /// <summary>It threatens the seat itself first, and must not go on from there to a friend.</summary>
    private static Decision? EvaluateLightning(Player ai, Card card)
    {
        var turns = TurnManager.Instance!;
        var next = turns.GetNextAlivePlayerWithoutJudgeCard(ai, card.type);
        return ai.currentHP >= 3 && !turns.AreAllies(ai, next) ? OnSelfIfAllowed(ai, card, 2) : null;
    }

    /// <summary>
    /// Needs a second card in hand, as a lone fire attack would leave none to follow it up with. An
    /// enemy whose chain leads to a friend is worth 0, one in rattan 7 and others 5.
    /// </summary>
    private static Decision? EvaluateFireAttack(Player ai, Card card)
        => ai.handCards.Count < 2 ? null : OnBest(ai, card, EnemiesOf(ai),
            enemy => WouldChainToAlly(ai, enemy) ? 0 : enemy.HasEquipment(EquipmentKey.TengJia) ? 7 : 5);

    /// <summary>A delivery harms the strong and may finish the weak.</summary>
    private static int DeliveryScore(Player enemy) => (enemy.currentHP >= enemy.maxHP ? 5 : 3) + (enemy.currentHP < 3 ? 2 : 0);

    /// <summary>Takes a card off an enemy, or a delayed trick off a friend.</summary>
    private static Decision? EvaluateDismantling(Player ai, Card card)
    {
        var gain = card.type == CardType.ShunShouQianYang;
        // The list is copied because InOrderOfMeeting shuffles the one it gets, which would
        // otherwise disturb the order of the players in the match.
        var seats = InOrderOfMeeting(ai, [.. TurnManager.Instance!.players]);
        return OnBest(ai, card, seats, seat => AreaCardScore(ai, seat, ChooseAreaCard(ai, seat, gain), gain, card));
    }

    /// <param name="payment">The real card, when the duel is made of another one.</param>
    private static Decision? EvaluateDuel(Player player, Card card, Card? payment)
    {
        // The card that pays for the duel cannot answer in it: of two attacks in hand, one turned
        // into the duel leaves one answer.
        var answers = CountShaResponses(player, payment ?? card);
        var isStrong = Expansion16Controller.Has(player, "神力");
        var isCertain = Expansion16Controller.LitangMakesUnrespondable(player, card);
        return OnBest(player, card, EnemiesOf(player), Worth);

        int Worth(Player enemy)
        {
            var held = enemy.handCards.Count;
            // If both sides have 神力, doubling and halving cancel out. Against an enemy who alone
            // has it, three answers count as one, since the division rounds down.
            var strength = isStrong ? answers * 2 : answers;
            if (Expansion16Controller.Has(enemy, "神力"))
                strength /= 2;

            // With strength 1 against four cards this gives 8 + 2 - 4 = 6. Such a duel counts as
            // lost below, since (4 + 2) / 3 is 2, so 3 remains at three health or more and -1 at
            // two. An empty hand needs no strength at all.
            var score = 8 + Math.Min(2 * strength, 6) - Math.Min(held, 6);
            if (isCertain)
            {
                score += 8;
            }
            else if (strength < (held + 2) / 3)
            {
                // One card in three is expected to be an attack: this duel would be lost.
                if (player.currentHP <= 1)
                    return 0;
                score -= player.currentHP < 3 ? 7 : 3;
            }
            return Kills(1, enemy) ? score + 4 : score;
        }
    }

    private static Decision? EvaluateAreaAttack(Player player, Card card)
    {
        var turns = TurnManager.Instance!;
        var isCertain = Expansion16Controller.LitangMakesUnrespondable(player, card);
        var damage = TrickDamage(player);
        var sum = 0;
        var hitsEnemy = false;
        foreach (var seat in turns.players)
        {
            if (!seat.Exists() || seat == player || !Expansion16Controller.CanTarget(player, seat)
                || seat.HasEquipment(EquipmentKey.TengJia) || IsBeyondHarm(player, seat))
                continue;
            // Two enemies who survive and hold two cards or more bring 10; a friend who loses
            // health but lives takes off 6, so the play scores 4 + 3 = 7. With only one such enemy
            // the sum is -1 and the card is kept.
            if (IsEnemy(player, seat))
            {
                hitsEnemy = true;
                sum += (Kills(damage, seat) ? 9 : 5) + (seat.handCards.Count < 2 ? 2 : 0);
            }
            else if (HoldsGrudge(player))
            {
                // One seat in reach that is not among her targets is enough to give up the whole
                // play.
                return null;
            }
            else if (!turns.AreAllies(player, seat))
            {
                sum -= 3;
            }
            else if (!isCertain && CanAnswerAreaAttack(seat, card))
            {
                // The order of these branches matters: a friend who can answer costs only 2, even
                // if he is the lord or the blow would kill him. Only friends who cannot answer,
                // and whom neither shield nor mark covers, are checked for survival.
                sum -= 2;
            }
            else if (seat.shieldValue >= damage || seat.juMark > 0)
            {
                sum -= 3;
            }
            else if (seat.currentHP + seat.shieldValue > damage && seat.role != Role.Lord && !MamaController.IsAvenged(seat))
            {
                sum -= 6;
            }
            else
            {
                return null;
            }
        }
        return sum > 0 && hitsEnemy ? OnSelf(player, card, sum + 3) : null;
    }

    private static bool CanAnswerAreaAttack(Player seat, Card card)
    {
        if (Expansion16Controller.HandBlocked(seat))
            return false;
        // The first trick is answered with attacks, the other with dodges, and cards that a skill
        // converts count too.
        return card.type == CardType.NanManRuQin
            ? CountShaResponses(seat, spent: null) > 0
            : seat.HasCard(CardType.Shan) || seat.handCards.Exists(seat.CanConvertToShan);
    }

    private static Decision? EvaluatePeachGarden(Player ai, Card card)
    {
        var turns = TurnManager.Instance!;
        var sum = 0;
        foreach (var seat in turns.players)
        {
            if (!seat.Exists() || !seat.IsAlive)
                continue;
            var missing = Math.Max(0, seat.maxHP - seat.currentHP);
            // Whoever is no ally counts against the card, strangers included. Allies missing three
            // and others missing one leave 2, for a score of 5.
            sum += turns.AreAllies(ai, seat) ? missing : -missing;
        }
        return sum > 0 ? OnSelf(ai, card, sum + 3) : null;
    }

    private static Decision? EvaluateBorrowedSword(Player ai, Card card)
    {
        var turns = TurnManager.Instance!;
        var isCertain = Expansion16Controller.LitangMakesUnrespondable(ai, card);
        var enemies = EnemiesOf(ai);
        Decision? best = null;
        foreach (var holder in turns.players)
        {
            if (!holder.Exists() || !ai.CanPlayCard(card, holder) || IsWrongTarget(ai, card, holder))
                continue;
            var isFriend = turns.AreAllies(ai, holder);
            // A friend without an attack that hurts would only lose something, and a hidden hand holds none more often than not.
            var attack = isFriend && !isCertain && turns.SeesHand(ai, holder) ? ResponseSystem.Instance?.FindShaResponseCard(holder) : null;
            // CanStrike is false without a card, so a friend whose attack is unknown, absent or
            // barred by a certain trick finds no victim here and is passed over. An enemy holder
            // is not asked for an attack.
            if (enemies.Find(victim => ai.CanUseBorrowedSword(holder, victim) && (!isFriend || CanStrike(holder, attack, victim))) is not { } victim)
                continue;
            // The holder of the weapon comes first and the victim second.
            Decision play = new() { Card = card, Targets = [holder, victim], Score = isFriend ? 3 : 5 };
            if (IsBetterAim(ai, play, best))
                best = play;
        }
        return best;
    }

    /// <summary>Frees friends, else chains enemies for a fire or thunder attack in hand, first of all whom it will hit, else is
    /// recast, as where nothing would run along the chain.</summary>
    private static Decision? EvaluateChain(Player ai, Card card)
    {
        var turns = TurnManager.Instance!;
        var targets = new List<Player>(2);
        foreach (var seat in turns.players)
        {
            if (targets.Count < 2 && seat.Exists() && seat.IsChained && turns.AreAllies(ai, seat) && ai.CanPlayCard(card, seat))
                targets.Add(seat);
        }
        if (targets.Count > 0)
            return new() { Card = card, Targets = targets, Score = 9 };

        var attacks = ai.handCards.FindAll(held => held.type is CardType.HuoSha or CardType.LeiSha);
        if (attacks.Count > 0)
        {
            // If no attack is worth playing, best is null and the enemies keep their order.
            // Otherwise its targets move to the front, and the stable sort leaves the rest as they
            // were.
            var best = attacks.ConvertAll(attack => EvaluateSha(ai, attack, isConvertedSha: false)).MaxBy(play => play?.Score);
            var enemies = EnemiesOf(ai);
            foreach (var enemy in enemies.OrderByDescending((best?.Targets ?? []).Contains))
            {
                // An enemy already chained is left out, as the card would free him just as it
                // frees friends above.
                if (targets.Count < 2 && !enemy.IsChained && ai.CanPlayCard(card, enemy) && !IsWrongTarget(ai, card, enemy))
                    targets.Add(enemy);
            }
            // A lone chained enemy has nobody to pass damage on to, so a single target needs
            // another enemy already in chains. That scores 5, two new targets score 6.
            if (targets.Count > 1 || (targets.Count == 1 && enemies.Exists(enemy => enemy.IsChained)))
                return new() { Card = card, Targets = targets, Score = targets.Count + 4 };
        }
        return RecastDecision(ai, card);
    }

    /// <summary>
    /// Only a card from the hand can be recast, not the pile card. The score of 4 stays below
    /// freeing friends and chaining enemies.
    /// </summary>
    private static Decision? RecastDecision(Player player, Card card)
        => card != player.pack.pileUseCard && player.handCards.Contains(card) ? new() { Card = card, Score = 4, IsRecast = true } : null;
}
