namespace Pelwick.Gameplay;

// 117: 求玩 asks for an attack or a card, 神权 turns damage into cards.
public static partial class Expansion16Controller
{
    private static bool CanBeg(Player p) => p.pack.beggingUses < p.currentHP && Donors(p).Count > 0;

    private static bool WantsToBeg(Player p) => WeakestOfSide(p, Donors(p), BegsFriends(p)).Any();

    /// <summary>A computer seat begs its enemies, and its friends only when an attack would kill it.</summary>
    private static bool BegsFriends(Player p) => AiStrategy.IsAtLastHealth(p);

    private static List<Player> Donors(Player p) => Living.FindAll(seat => seat != p && CanTarget(p, seat) && CanPay(seat));

    /// <summary>求玩: the other seat attacks the beggar or gives a card.</summary>
    public static IEnumerator Beg(Player p)
    {
        Player? donor = null;
        yield return PickPlayer(p, Donors(p), "【求玩】：选择角色", seat => donor = seat, BegsFriends(p));
        if (!donor.Exists())
            yield break;

        Flash(p, "求玩");
        p.pack.beggingUses++;
        var attacks = false;
        if (ResponseSystem.Instance?.FindShaResponseCard(donor) is not null)
            yield return Ask(donor, "【求玩】：对其使用杀？取消则交给其一张牌", answer => attacks = answer, ai: TurnManager.Instance!.IsEnemy(donor, p));
        Card? sha = null;
        if (attacks)
            yield return PickSha(donor, "【求玩】：选择杀或转化牌，可发动丈八蛇矛", card => sha = card);

        if (sha is not null)
            yield return VirtualSha(donor, p, "求玩", sha);
        else
            yield return GiveToBeggar(donor, p);
    }

    private static IEnumerator GiveToBeggar(Player donor, Player p)
    {
        Card? gift = null;
        yield return PickCard(donor, donor.GetDiscardableCards(), "【求玩】：交给对方一张牌", card => gift = card, mandatory: true);
        // Nobody gets out of this by letting the question pass.
        var held = donor.GetDiscardableCards();
        Log(donor, $"交给{p.playerName}一张牌");
        yield return Give(donor, p, gift is not null && held.Contains(gift) ? gift : held.FirstOrDefault());
    }

    /// <summary>神权, once for each point of damage: a card of the same suit buys the one shown, and health.</summary>
    public static IEnumerator Prayer(Player p)
    {
        var accepted = false;
        yield return OfferSkill(p, "神权", "是否展示牌堆顶一张牌并尝试回复体力", answer => accepted = answer);
        if (!accepted || CardManager.Instance is not { } piles)
            yield break;
        using var top = new CardsOnShow(piles, 1, bottom: false);
        if (top.Cards is not [var shown])
            yield break;
        Flash(p, "神权");
        yield return TurnOver(p, top.Cards);

        Card? cost = null;
        var payable = p.pack.prayerSuits.Contains(shown.suit) ? [] : p.GetDiscardableCards().FindAll(card => card.suit == shown.suit);
        if (payable.Count > 0)
        {
            yield return WhileInSight(shown, OfferForCard(
                p, "【神权】：弃置同花色牌，回复1体力并获得展示牌？", payable, "【神权】：选择弃置牌", card => cost = card));
        }
        if (cost is null)
        {
            yield return DiscardLoose(p, shown);
            yield break;
        }

        p.pack.prayerSuits.Add(cost.suit);
        yield return Discard(p, cost);
        p.Heal(1);
        Log(p, $"获得【{shown.DisplayName}】");
        yield return Gain(p, shown, processing: true);
    }
}

public sealed partial class Expansion16State
{
    [ThisTurn("求玩")]
    public int beggingUses;

    /// <summary>神权: suits already discarded this turn.</summary>
    [ThisTurn("神权")]
    public readonly HashSet<CardSuit> prayerSuits = [];
}
