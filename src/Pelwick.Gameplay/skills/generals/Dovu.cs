/*
 * Lets a seat hand out 橘 marks once, paid for with a point of health or with a mark of its own,
 * and keeps the count of marks on each Player. UseSendOrange checks the conditions, asks for the
 * way of paying and runs SendByHealth or SendByMark. Both pick receivers first, set
 * dovuSendUsedThisTurn only when somebody is picked, and then pay and call GainOrange. Computer
 * seats decide through PickAiChoice and AiTargets, and CanReceive keeps full seats out of either
 * path.
 */
namespace Pelwick.Gameplay;

// Dovu: oranges feed whoever holds them and take a blow for him (怀橘); 送橘 gives them away.
public static class DovuController
{
    /// <summary>
    /// ByHealth and ByMark are the indexes of their lines in the option list of UseSendOrange, so
    /// the order there must match. Never lies outside the list and leads to neither branch.
    /// </summary>
    private const int Never = -1;
    private const int ByHealth = 0;
    private const int ByMark = 1;

    // 送橘, the button.
    public static bool CanUseSendOrange(Player? player)
        => player is { dovuSendUsedThisTurn: false, IsAlive: true } && Expansion16Controller.InOwnPlayPhase(player)
            && Expansion16Controller.Has(player, "送橘") && Expansion16Controller.Living.Exists(seat => CanReceive(player, seat));

    /// <summary>
    /// Stricter than PickAiChoice: at 2 health without a mark that would still answer ByHealth, but
    /// the seat does not start the skill.
    /// </summary>
    public static bool WantsToSendOrange(Player p) => (p.currentHP > 2 || (p.juMark > 0 && p.currentHP < p.maxHP)) && PickAiChoice(p) != Never;

    public static IEnumerator UseSendOrange(Player player)
    {
        if (!CanUseSendOrange(player))
            yield break;
        List<string> options = ["1 失去1点体力，至多两名角色各获得1个【橘】"];
        // Added last, so that it gets index 1, the value of ByMark. It asks nothing about health:
        // a human at full health may give a mark away and heal nothing.
        if (player.juMark > 0 && Expansion16Controller.Living.Exists(seat => seat != player && CanReceive(player, seat)))
            options.Add("2 将1个【橘】交给其他角色，你回复1点体力");
        var choice = Never;
        yield return Expansion16Controller.Choice(
            player, "【送橘】：选择一项", options, option => choice = option, PickAiChoice(player), canCancel: true);
        if (choice == ByHealth)
            yield return SendByHealth(player);
        else if (choice == ByMark)
            yield return SendByMark(player);
        UI_MainPanel.Instance?.RefreshAll();
    }

    private static IEnumerator SendByHealth(Player player)
    {
        List<Player> receivers = [];
        if (Expansion16Controller.Human(player))
        {
            yield return UI_MainPanel.Instance!.WaitForMultiPlayerSelection(
                seat => CanReceive(player, seat), "【送橘】：选择至多两名角色各获得1个【橘】（确定发动，取消跳过）", 2, seats => receivers = seats);
        }
        else
        {
            receivers = [.. AiTargets(player, includeSelf: true).Take(2)];
        }
        // Nobody chosen means nothing paid, and the skill can still be used.
        if (receivers.Count == 0)
            yield break;

        // Set before the health is lost, so that whatever the loss sets off already finds the
        // skill used.
        player.dovuSendUsedThisTurn = true;
        SkillPresentation.Activate(player, "送橘", Player.OrangePeel);
        yield return player.LoseHpAndWait(1);
        // It may have cost the life of one of them.
        receivers.RemoveAll(seat => !CanReceive(player, seat));
        yield return PointAt(player, receivers);
        foreach (var seat in receivers)
        {
            seat.GainOrange();
            Expansion16Controller.Log(player, $"令{seat.playerName}获得1个【橘】（当前{seat.juMark}）");
        }
        // Counts those left after the second check, so it can be lower than the number chosen.
        UI_MainPanel.Instance?.AddLog($"【送橘】{player.playerName}分发{receivers.Count}个【橘】");
    }

    private static IEnumerator SendByMark(Player player)
    {
        if (player.juMark <= 0)
            yield break;
        Player? receiver = null;
        if (Expansion16Controller.Human(player))
        {
            yield return UI_MainPanel.Instance!.WaitForPlayerSelection(
                seat => seat != player && CanReceive(player, seat), "【送橘】：选择一名其他角色获得1个【橘】", seat => receiver = seat);
        }
        else
        {
            receiver = AiTargets(player, includeSelf: false).FirstOrDefault();
        }
        if (receiver is null)
            yield break;

        player.dovuSendUsedThisTurn = true;
        SkillPresentation.Activate(player, "送橘", Player.OrangePeel);
        yield return PointAt(player, [receiver]);
        player.juMark--;
        receiver.GainOrange();
        // Health is compared around Heal because it may not rise, as at full health; the log then
        // leaves the healing out.
        var before = player.currentHP;
        player.Heal(1);
        var healed = player.currentHP > before ? $"，{player.playerName}回复1点体力" : "";
        UI_MainPanel.Instance?.AddLog(
            $"【送橘】{player.playerName}将1个【橘】交给{receiver.playerName}{healed}（自身剩余{player.juMark}）");
        player.RefreshUI();
    }

    private static IEnumerator PointAt(Player player, List<Player> receivers)
        => Routine.Guarded(BattleVfxController.Instance?.PlayTargetArrowsAndWait(player, receivers));

    /// <summary>
    /// Prefers the way that heals. With 2 of 4 health, a mark and an ally who has room it gives
    /// ByMark; without the mark, ByHealth; at 1 health without a mark, Never, as the price would be
    /// the last point.
    /// </summary>
    private static int PickAiChoice(Player player)
    {
        if (player.juMark > 0 && player.currentHP < player.maxHP && AiTargets(player, includeSelf: false).Count > 0)
            return ByMark;
        return player.currentHP > 1 && AiTargets(player, includeSelf: true).Count > 0 ? ByHealth : Never;
    }

    /// <summary>Its own side, whoever has the fewest oranges first and the seat itself before others.</summary>
    private static List<Player> AiTargets(Player player, bool includeSelf)
        => [.. Expansion16Controller.Living
            .Where(seat => (includeSelf || seat != player) && Expansion16Controller.Allied(player, seat) && CanReceive(player, seat))
            .OrderBy(seat => seat.juMark).ThenByDescending(seat => seat == player).ThenBy(seat => seat.seatIndex)];

    /// <summary>
    /// A seat with 3 marks is refused here, since GainOrange would swallow a fourth and the price
    /// would be paid for nothing.
    /// </summary>
    private static bool CanReceive(Player player, Player seat)
        => Expansion16Controller.CanTarget(player, seat) && seat.juMark < Player.MostOranges;
}

public partial class Player
{
    internal const int MostOranges = 3;

    internal static readonly Color OrangePeel = new(1, 0.55f, 0.08f);

    /// <summary>The oranges of the seat.</summary>
    public int juMark;
    [UntilOwnTurn("送橘")]
    public bool dovuSendUsedThisTurn;

    /// <summary>橘: marks for which the seat draws and keeps one card more each.</summary>
    public int OrangesThatCount => Math.Min(juMark, MostOranges);

    /// <summary>
    /// Capped: 2 becomes 3, and 3 stays 3.
    /// </summary>
    internal void GainOrange()
    {
        juMark = Math.Min(juMark + 1, MostOranges);
        RefreshUI();
    }

    /// <summary>One mark goes in place of the whole damage.</summary>
    private void SpendOrange()
    {
        // The caller must have seen a mark on the seat, as the count is lowered without a check.
        // Any holder can spend one, but only Dovu shows the skill for it.
        juMark--;
        if (generalId == GeneralId.Dovu)
            SkillPresentation.Activate(this, "怀橘", OrangePeel);
        UI_MainPanel.Instance?.AddLog($"{playerName}移去1个【橘】标记，防止受到伤害（剩余{juMark}）");
        RefreshUI();
    }
}
