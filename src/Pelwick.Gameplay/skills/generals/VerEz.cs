/*
 * Keeps a count of marks on each player and pays for it in two ways. OnDamaged adds one mark, for
 * a discard if the seat has a card, and Reward answers certain counts at once. InviteGuests and
 * ComputerInvitesGuests both lead to UseJoy, which turns the whole count into cards for the chosen
 * guests and sets frogJoyUsed, after which CanUseJoy refuses.
 */
namespace Pelwick.Gameplay;

// 奶蛙: 蛙志 collects marks from every wound and is rewarded for them, 众宾欢也 spends them all on a feast.
public static class VerEzController
{
    /// <summary>
    /// Holds for computer seats only; a human may hold the feast with a single mark.
    /// </summary>
    private const int MarksWorthAFeast = 4;

    private static readonly Color FrogGreen = new(0.3f, 0.9f, 0.4f);
    private static readonly Color FeastGold = new(1, 0.8f, 0.2f);

    /// <summary>蛙志, after damage.</summary>
    public static IEnumerator OnDamaged(Player? player)
    {
        if (!player.Exists() || player.IsDead)
            yield break;
        var accepted = false;
        // A computer seat declines only at 0 health or less, and only if the first discardable
        // card, the one it would pay with, could save it.
        yield return Expansion16Controller.OfferSkill(
            player, "蛙志", "是否弃置一张牌并获得1个蛙志标记（无牌则不弃）", yes => accepted = yes,
            ai: player.currentHP > 0 || !AiStrategy.SavesItsHolder(player.GetDiscardableCards().FirstOrDefault()));
        if (!accepted)
            yield break;
        SkillPresentation.Activate(player, "蛙志", FrogGreen);

        // A seat without cards skips the payment and still gets its mark.
        if (player.GetDiscardableCards().Count > 0)
        {
            Card? cost = null;
            if (Expansion16Controller.Human(player))
                yield return UI_MainPanel.Instance!.WaitForOwnDiscardableCardSelection(player, "【蛙志】：弃置一张牌，然后获得1个标记", card => cost = card);
            // Whoever has accepted pays, also without naming a card.
            yield return Expansion16Controller.Discard(player, cost ?? player.GetDiscardableCards().FirstOrDefault());
        }

        player.frogWill++;
        UI_MainPanel.Instance?.AddLog($"【蛙志】{player.playerName} 获得标记，当前 {player.frogWill}");
        yield return Reward(player);
        UI_MainPanel.Instance?.RefreshAll();
    }

    private static IEnumerator Reward(Player player)
    {
        // Compares the exact count, which works because marks come one at a time. The first mark
        // and those after the fourth bring nothing, but once a feast has emptied the count, the
        // second to fourth pay out again.
        switch (player.frogWill)
        {
            case 2:
                player.frogDrawBonus++;
                break;
            case 3:
                // The maximum goes up first, so that a seat at full health has room for the healed
                // point.
                Expansion16Controller.RaiseMax(player, "蛙志");
                player.Heal(1);
                break;
            case 4:
                yield return player.DrawCardsAndWait(4);
                break;
        }
    }

    // 众宾欢也, the button.
    public static bool CanUseJoy(Player? player)
        => player is { frogJoyUsed: false, frogWill: > 0, IsAlive: true } && Expansion16Controller.InOwnPlayPhase(player)
            && Expansion16Controller.Has(player, "众宾欢也");

    /// <summary>The player invites any number of seats.</summary>
    public static IEnumerator InviteGuests(Player user)
    {
        List<Player> guests = [];
        yield return UI_MainPanel.Instance!.WaitForMultiPlayerSelection(seat => seat.IsAlive,
            $"【众宾欢也】：点击任意名角色（可包含自己），再次点击取消选中，确定后各摸 {user.frogWill} 张",
            int.MaxValue, chosen => guests = chosen);
        // Confirming without a guest costs neither the marks nor the one use.
        if (guests.Count > 0)
            yield return UseJoy(user, guests);
    }

    /// <summary>A computer seat invites its side, before it does anything else in its play phase.</summary>
    public static IEnumerator ComputerInvitesGuests(Player user)
    {
        if (user.frogWill >= MarksWorthAFeast)
            yield return UseJoy(user, Expansion16Controller.Living.FindAll(seat => Expansion16Controller.Allied(user, seat)));
    }

    public static IEnumerator UseJoy(Player player, List<Player> selected)
    {
        if (!CanUseJoy(player))
            yield break;
        // Duplicates are dropped, so that a seat named twice draws once. The list is fixed here,
        // before the waits.
        var guests = selected.Where(seat => seat.Exists() && seat.IsAlive && Expansion16Controller.Players.Contains(seat)).Distinct().ToList();
        if (guests.Count == 0)
            yield break;
        yield return NewGeneralsController.WaitForAiDecision(player);
        // Asked again because marks, life or phase may have changed during the wait.
        if (!CanUseJoy(player))
            yield break;

        var marks = player.frogWill;
        // Emptied before the drawing starts, while the copy in marks sets the number of cards.
        // Marks won during the feast thus count towards the next rewards.
        player.frogWill = 0;
        player.frogJoyUsed = true;
        yield return SkillPresentation.PlaySpecialAndWait(player, "众宾欢也", FeastGold);
        UI_MainPanel.Instance?.AddLog($"【众宾欢也】{player.playerName} 失去 {marks} 个蛙志，每名所选角色各摸 {marks} 张牌");
        yield return Routine.Guarded(BattleVfxController.FindPanel(player)?.PlayFrogTransformation());
        foreach (var guest in guests)
        {
            if (guest.IsAlive)
                yield return Routine.Guarded(guest.DrawCardsAndWait(marks));
        }
        UI_MainPanel.Instance?.RefreshAll();
    }

    // Nothing here calls what follows.
    public static IEnumerator PlayIntros(List<Player> players)
    {
        foreach (var frog in players.FindAll(seat => seat.generalId == GeneralId.VerEz))
            yield return Routine.Guarded(BattleVfxController.FindPanel(frog)?.PlayFrogIntro());
    }
}

public partial class Player
{
    /// <summary>Marks of 蛙志.</summary>
    public int frogWill;

    /// <summary>More cards in every draw phase of the battle.</summary>
    public int frogDrawBonus;

    public bool frogJoyUsed;
}
