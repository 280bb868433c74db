namespace Pelwick.Gameplay;

// 无懈可击: every trick can be nullified, and so can every nullification.
public partial class ResponseSystem
{
    private static readonly CardType[] NullificationTypes = [CardType.WuXieKeJi];

    /// <summary>Asks for nullifications of a trick's effect, and of these, until nobody answers. An odd number of them
    /// cancels the effect.</summary>
    public IEnumerator TryNegateTrick(Card trick, Player? user, Player? target, Action<bool> completed)
    {
        var negated = false;
        if (TurnManager.Instance is { } turns && !Expansion16Controller.CardCannotBeRespondedTo(user, trick))
        {
            var about = $"【{trick.DisplayName}】" + (target.Exists() ? $"对{target.playerName}的效果" : "");
            var start = target.Exists() && target.IsAlive ? target : turns.GetNextAlivePlayer(user);
            Player? last = null;
            while (start.Exists())
            {
                Player? nullifier = null;
                yield return AskForNullification(trick, user, target, start, last, negated, about, seat => nullifier = seat);
                if (nullifier is null)
                    break;

                var played = false;
                yield return nullifier.UseResponseCardAndWait(CardType.WuXieKeJi, () => played = true);
                if (!played)
                    break;
                negated = !negated;
                Expansion16Controller.Log(nullifier, $"使用【无懈可击】，{(negated ? "抵消" : "恢复")}{about}");
                last = nullifier;
                start = turns.GetNextAlivePlayer(nullifier);
            }
        }
        completed(negated);
    }

    /// <summary>Everybody but the seat that has just nullified is asked at once; the first to accept plays.</summary>
    private static IEnumerator AskForNullification(
        Card trick, Player? user, Player? target, Player start, Player? last, bool negated, string about, Action<Player> found)
    {
        // A friend may have paid to save the target, who would undo it with one click. Only a duel can be won.
        var saved = negated && (trick.IsDelayedTrick || (Expansion16Controller.DamageCard(trick) && trick.type != CardType.JueDou)) ? target : null;
        bool CanNullify(Player seat)
            => seat != last && seat != saved && seat.IsAlive && !Expansion16Controller.HandBlocked(seat) && seat.HasCard(CardType.WuXieKeJi);
        bool Accepts(Player seat) => ShouldAiUseWuXie(trick, user, target.OrNone() ?? user, seat, negated);

        var responders = GetAlivePlayersInActionOrder(start).FindAll(CanNullify);
        // Whoever stops to think shows that it holds the card. Of the computer seats only the one does that will play.
        var willing = responders.FindAll(seat => seat.isAI && Accepts(seat));
        var chosen = willing.Count > 0 ? Chance.Pick(willing) : null;
        responders.RemoveAll(seat => seat.isAI && seat != chosen);
        if (responders.Count == 0)
            yield break;

        Func<Player, Action<bool>, IEnumerator>? askAtScreen = null;
        if (UI_MainPanel.Instance is { } hud)
        {
            var prompt = (negated ? "是否使用无懈可击恢复" : "是否使用无懈可击抵消") + about;
            askAtScreen = (seat, answer) => hud.WaitForCardResponse(
                seat, NullificationTypes, type => answer(type == CardType.WuXieKeJi), prompt, manageTimer: false, trick);
        }

        var answers = new Dictionary<Player, bool>();
        yield return SimultaneousResponseWindow.Collect(
            responders,
            CanNullify,
            Accepts,
            askAtScreen,
            answers,
            firstAccepted: accepted => accepted,
            showsWhoThinks: false);

        var nullifier = responders.Find(seat => answers.GetValueOrDefault(seat) && CanNullify(seat));
        if (nullifier is not null)
            found(nullifier);
    }

    /// <summary>A computer seat protects itself and its side from harm, and keeps help from its enemies.</summary>
    private static bool ShouldAiUseWuXie(Card trick, Player? user, Player? effectTarget, Player responder, bool negated)
    {
        if (AiStrategy.TakesWhatComes(responder))
            return true;
        if (!effectTarget.Exists() || TurnManager.Instance is not { } turns
            || AiStrategy.IsStruckStiff(responder, responder.GetCard(CardType.WuXieKeJi)))
            return false;
        var judgedOnItself = effectTarget == user && effectTarget.judgeCards.Contains(trick);
        if (!negated && responder == user && !judgedOnItself)
            return false;

        var effect = TrickEffectForTarget(trick, effectTarget);
        // Who takes cards from an ally means the trick that lies in wait for it.
        if (trick.type is CardType.GuoHeChaiQiao or CardType.ShunShouQianYang
            && effectTarget.judgeCards.Count > 0 && turns.AreAllies(user, effectTarget))
            effect = 1;
        if (effect == 0)
            return false;

        var allied = responder == effectTarget || turns.AreAllies(responder, effectTarget);
        var enemy = turns.GetEnemies(responder).Contains(effectTarget);
        // A borrowed sword that strikes is not lost, and its victim can still dodge.
        if (Expansion16Controller.Current is { swordVictim: { } victim } use && use.card == trick
            && (allied ? turns.IsEnemy(responder, victim) : turns.AreAllies(responder, victim)) && MayHoldSha(effectTarget, responder))
            return false;
        return (allied || enemy) && (effect > 0 ? allied : enemy) == negated;
    }

    /// <summary>As far as the observer can tell: a hidden hand may hold an attack.</summary>
    private static bool MayHoldSha(Player holder, Player observer)
        => TurnManager.Instance!.SeesHand(observer, holder) || holder.handCards.Count == 0
            ? Instance!.FindShaResponseCard(holder) is not null
            : !Expansion16Controller.HandBlocked(holder);

    /// <summary>1: the trick helps the target, -1: it harms it, 0: neither.</summary>
    private static int TrickEffectForTarget(Card trick, Player target) => trick.type switch
    {
        CardType.GuoHeChaiQiao or CardType.ShunShouQianYang => target.HasAnyAreaCard() ? -1 : 0,
        CardType.WuZhongShengYou or CardType.WuGuFengDeng => 1,
        CardType.TaoYuanJieYi => target.currentHP < target.maxHP ? 1 : 0,
        CardType.TieSuoLianHuan => target.IsChained ? 1 : -1,
        CardType.LeBuSiShu or CardType.ShanDian or CardType.BingLiangCunDuan or CardType.JueDou or CardType.NanManRuQin
            or CardType.WanJianQiFa or CardType.JieDaoShaRen or CardType.HuoGong => -1,
        CardType.WuXieKeJi or CardType.WaiMai or CardType.Potato or CardType.ChengJiSiJi => 0,
        // No tricks.
        CardType.Sha or CardType.HuoSha or CardType.LeiSha or CardType.Shan or CardType.Tao or CardType.Jiu or CardType.Weapon
            or CardType.Armor or CardType.OffensiveHorse or CardType.DefensiveHorse => 0,
    };

    /// <summary>The living seats around the table, beginning with the given one.</summary>
    private static List<Player> GetAlivePlayersInActionOrder(Player start)
    {
        var order = new List<Player>();
        var seats = TurnManager.Instance?.players ?? [];
        var first = Math.Max(0, seats.IndexOf(start));
        for (var i = 0; i < seats.Count; i++)
        {
            var seat = seats[(first + i) % seats.Count];
            if (seat.Exists() && seat.IsAlive)
                order.Add(seat);
        }
        return order;
    }
}
