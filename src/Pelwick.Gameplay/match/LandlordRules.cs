/*
 * Holds the rules that set the landlord game apart, from dealing the roles to naming the winner.
 * AssignRoles has to run first, because the other rules recognise the sides by the role it writes,
 * and TryResolveVictory answers with the teams it hands out. Bahu, Feiyang and OnDeath are
 * coroutines that wait for choices and card moves, so they check again afterwards whether the
 * player still lives and the cards are still in place.
 */
namespace Pelwick.Gameplay;

/// <summary>The landlord game: one landlord against two farmers, the landlord's two extra skills and the farmers' solace.</summary>
public static class LandlordRules
{
    /// <summary>
    /// Only text: the extra health comes from AssignRoles, so change both together.
    /// </summary>
    public const string Summary = "三人局 · 主×1、农×2 · 地主先手，体力上限+1 · 农民合作";

    /// <summary>
    /// The numbers are repeated in code, one card in DrawBonus and two in Feiyang.
    /// </summary>
    public const string Skills =
        "【跋扈】准备阶段摸一张牌，出牌阶段可多使用一张杀。\n"
        + "【飞扬】判定阶段开始时，可弃置两张手牌，弃置自己判定区的一张牌。\n"
        + FarmersSolace;

    public const string FarmersSolace = "农民队友阵亡时，可选择摸两张牌或回复一点体力。";

    public static bool IsMode(GameMode mode) => ModeDefinition.Of(mode).Play == RoomPlayMode.Landlord;

    public static bool IsLandlord(Player? p) => p.Exists() && p.role == Role.Landlord;

    /// <summary>
    /// Also 0 for null, since IsLandlord accepts it.
    /// </summary>
    public static int DrawBonus(Player? p) => IsLandlord(p) ? 1 : 0;

    public static Player? AssignRoles(List<Player> players)
    {
        // With any other number nothing is changed, and the caller gets null.
        if (players.Count != 3)
            return null;

        // Seat 1 is the landlord; if no seat has that index, the first in the list is.
        var landlord = players.Find(seat => seat.seatIndex == 1) ?? players[0];
        foreach (var seat in players)
        {
            seat.role = seat == landlord ? Role.Landlord : Role.Farmer;
            seat.roleRevealed = true;
            seat.teamId = seat == landlord ? TeamId.ShuA : TeamId.ShuB;
        }
        // Both values rise, so a general with 4 of 4 starts at 5 of 5. A second call would raise
        // them again.
        landlord.maxHP++;
        landlord.currentHP++;
        return landlord;
    }

    public static bool TryResolveVictory(List<Player> players, out TeamId winningTeam)
    {
        winningTeam = TeamId.None;
        Player? landlord = null;
        var farmersLeft = false;
        foreach (var seat in players)
        {
            if (!seat.Exists())
                continue;
            // A player in lion form may still come back, so nothing is decided, whoever else has
            // fallen.
            if (seat.IsLionForm)
                return false;
            if (seat.role == Role.Landlord)
                landlord ??= seat;
            farmersLeft |= seat.role == Role.Farmer && !seat.IsDead;
        }
        if (landlord is null)
            return false;

        // Checked before the farmers, so they win even if both of them are dead too.
        if (landlord.IsDead)
        {
            winningTeam = TeamId.ShuB;
            return true;
        }
        // A landlord who is neither alive nor dead yet keeps the match open, as does a farmer who
        // is not dead yet.
        if (!landlord.IsAlive || farmersLeft)
            return false;
        winningTeam = TeamId.ShuA;
        return true;
    }

    /// <summary>跋扈: the landlord draws when its turn begins.</summary>
    public static IEnumerator Bahu(Player p)
    {
        if (!IsLandlord(p) || !p.IsAlive)
            yield break;
        Expansion16Controller.Flash(p, "跋扈");
        yield return p.DrawCardsAndWait(DrawBonus(p));
        UI_MainPanel.Instance?.AddLog($"{p.playerName}准备阶段发动【跋扈】，摸一张牌");
    }

    /// <summary>飞扬: two hand cards buy the landlord free of one card in its judgment area.</summary>
    public static IEnumerator Feiyang(Player p)
    {
        if (!IsLandlord(p) || !p.IsAlive || p.handCards.Count < 2 || p.judgeCards.Count == 0)
            yield break;

        var accepted = false;
        yield return Expansion16Controller.Ask(p, "【飞扬】：弃置两张手牌，移除一张判定牌？", yes => accepted = yes, true);
        if (!accepted)
            yield break;

        Card? removed = null;
        yield return Expansion16Controller.PickCard(p, [.. p.judgeCards], "【飞扬】：选择要弃置的判定牌", card => removed = card);
        // The card may have left the judgment area while the choice was open.
        if (removed is null || !p.judgeCards.Contains(removed))
            yield break;

        // A computer player pays with its first two hand cards; a human replaces them with exactly
        // two of his own choice.
        List<Card> cost = [.. p.handCards.Take(2)];
        if (Expansion16Controller.Human(p))
        {
            yield return UI_MainPanel.Instance!.SelectSkillCards(
                p, [.. p.handCards], "【飞扬】：选择两张手牌作为代价", 2, 2, false, chosen => cost = chosen);
        }
        if (cost.Count != 2 || !cost.TrueForAll(p.handCards.Contains))
            yield break;
        yield return p.DiscardCardsAndWait(cost);

        // Paying can itself change the table, so the card is taken only if it is still there.
        // Otherwise the skill ends with the cost paid.
        if (!p.IsAlive || !p.judgeCards.Remove(removed))
            yield break;
        p.MoveToDiscard(removed);
        p.LogDiscard(removed);
        Expansion16Controller.Flash(p, "飞扬");
        p.RefreshUI();
    }

    /// <summary>A farmer who loses the other one may draw or heal, while the landlord still stands.</summary>
    public static IEnumerator OnDeath(Player defeated)
    {
        if (TurnManager.Instance is not { } referee || !referee.IsLandlordMatch() || defeated.role != Role.Farmer
            || !referee.players.Exists(seat => IsLandlord(seat) && seat.IsAlive))
            yield break;
        var survivor = referee.players.Find(seat => seat.Exists() && seat != defeated && seat.role == Role.Farmer && seat.IsAlive);
        if (survivor is null)
            yield break;

        // Without this option the list has one entry, and index 1 must not be suggested below. At
        // 2 of 4 health the suggestion is healing, at 3 of 4 drawing.
        var canHeal = survivor.currentHP < survivor.maxHP && !survivor.IsPermanentHp;
        List<string> options = canHeal ? ["摸两张牌", "回复一点体力"] : ["摸两张牌"];
        var choice = 0;
        yield return Expansion16Controller.Choice(
            survivor, "农民队友阵亡：选择补偿", options, index => choice = index, canHeal && survivor.currentHP < 3 ? 1 : 0);
        if (!survivor.IsAlive)
            yield break;

        if (choice == 1)
        {
            survivor.Heal(1);
            UI_MainPanel.Instance?.AddLog($"{survivor.playerName}因农民队友阵亡回复一点体力");
        }
        else
        {
            yield return survivor.DrawCardsAndWait(2);
            UI_MainPanel.Instance?.AddLog($"{survivor.playerName}因农民队友阵亡摸两张牌");
        }
    }
}
