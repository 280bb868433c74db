namespace Pelwick.Gameplay;

// 苏豹行: 骑豹 is his horse, and its 雪豹 tears equipment slots away; 豹袭 plays a victim's card, 理塘 makes a colour certain.
public static partial class Expansion16Controller
{
    public static bool HasSnowLeopard(Player? p)
        => p.Exists() && p.IsAlive && p.offensiveHorse is null && !p.pack.abolished.Contains(EquipmentSlot.OffensiveHorse)
            && Has(p, "骑豹");

    /// <summary>Over all living seats.</summary>
    public static int AbolishedEquipmentCount
    {
        get
        {
            var count = 0;
            if (TurnManager.Instance is { } turns)
            {
                foreach (var seat in turns.players)
                    count += seat.Exists() && seat.IsAlive ? seat.pack.abolished.Count : 0;
            }
            return count;
        }
    }

    public static string EquipmentSlotName(EquipmentSlot slot) => slot switch
    {
        EquipmentSlot.Weapon => "武器栏",
        EquipmentSlot.Armor => "防具栏",
        EquipmentSlot.OffensiveHorse => "减一马栏",
        _ => "加一马栏",
    };

    public static IEnumerator SnowLeopardAfterDamage(Player victim, Player? source, Card? cause)
    {
        yield break;
    }

    /// <summary><paramref name="wasInRange"/> tells how the seats stood when the damage began.</summary>
    public static IEnumerator LeopardAssault(Player user, Player victim, bool? wasInRange)
    {
        yield break;
    }

    public static bool LitangMakesUnrespondable(Player p, Card card)
        => p.pack.litangColor is { } color && !card.IsColorless && card.Color == color;

    public static IEnumerator UseLitang(Player p)
    {
        yield break;
    }

    private static bool CanUseLitang(Player p)
        => InOwnPlayPhase(p) && !p.pack.litangUsed && (CanPay(p) || AbolishedEquipmentCount > 0);
}

public static partial class AiStrategy
{
    public static bool WantsLitang(Player player)
        => Expansion16Controller.AbolishedEquipmentCount > 0 || (ChooseLitangCost(player, out var utility) is not null && utility > 0);

    /// <summary>理塘 makes cards of the paid card's colour certain, so it pays with the colour of what the seat will play.</summary>
    /// <param name="utility">Above 0 when the skill gains more than the card.</param>
    public static Card? ChooseLitangCost(Player player, out int utility)
    {
        var hand = player.handCards;
        var worths = hand.ConvertAll(card => CertaintyWorth(player, card));
        Card? best = null;
        utility = int.MinValue;
        foreach (var cost in player.GetDiscardableCards())
        {
            var gain = -SkillCost(player, cost);
            for (var i = 0; i < hand.Count; i++)
            {
                if (hand[i] != cost && hand[i].Color == cost.Color && !cost.IsColorless)
                    gain += worths[i];
            }
            if (Expansion16Controller.DamageCard(cost))
                gain -= 5;
            if (best is not null && gain <= utility)
                continue;
            best = cost;
            utility = gain;
        }
        return best;
    }

    /// <summary>What it is worth that nobody may answer the card that the seat would play.</summary>
    private static int CertaintyWorth(Player player, Card card)
    {
        var play = EvaluateCardAction(player, card);
        if (play is null && player.CanConvertToSha(card))
            play = Evaluate(player, card, isConvertedSha: true);
        if (play is null or { IsRecast: true })
            return 0;
        if (play.IsConvertedSha || Expansion16Controller.DamageCard(card))
            return 10;
        return card is { category: CardCategory.Trick, IsDelayedTrick: false } ? 4 : 0;
    }
}

public sealed partial class Expansion16State
{
    /// <summary>Who abolished which slot with 雪豹, in the order in which it happened.</summary>
    public readonly OrderedDictionary<EquipmentSlot, Player> snowLeopardAbolishedBy = [];

    // 理塘: cards of the chosen colour cannot be answered this turn.
    public bool litangUsed;
    public CardColor? litangColor;
}
