/*
 * Runs the questions that are answered by clicking seats. A question opens the shared selection
 * fields with OpenSeats, gives Ask a condition to wait on and a Close step, and reports through
 * its callback when Ask is over. Meanwhile SelectPlayerBySeat turns clicks into state: a single
 * pick ends the wait by clearing playerSelectionActive, while with several picks a click only
 * changes frogTargets and the question stays open.
 */
namespace Pelwick.Gameplay;

// Questions for one seat or several. The player clicks the seats themselves.
public partial class UI_MainPanel
{
    /// <summary>A click on a seat belongs to a question.</summary>
    public bool HasActivePlayerSelection => nativeTargets || playerSelectionActive;

    /// <param name="allowDeadController">The player is dead and still chooses.</param>
    /// <param name="secret">No arrow tells the others who was chosen.</param>
    /// <param name="mandatory">There is no way out, but the time may run out.</param>
    public virtual IEnumerator WaitForPlayerSelection(Func<Player, bool>? filter, string prompt, Action<Player?> completed, bool allowDeadController = false, bool secret = false, bool mandatory = false)
    {
        // With no seat to pick the answer comes at once, before any shared field is touched, so
        // there is nothing to close.
        if (SeatsToPick(filter).Count == 0)
        {
            completed(null);
            yield break;
        }
        OpenSeats(filter);
        playerSelectionSecret = secret;
        playerSelectionMandatory = mandatory;
        Player? chosen = null;
        yield return Ask(new()
        {
            Prompt = prompt,
            Waits = () => playerSelectionActive && currentPlayer.Exists() && (allowDeadController || !currentPlayer.IsDead),
            Close = () =>
            {
                // Has to be read before CloseSeats, which clears both fields. A flag that is still
                // set means the wait ended without a pick, and the answer is null.
                chosen = playerSelectionActive ? null : playerSelectionResult;
                CloseSeats();
            },
        });
        completed(chosen);
    }

    public virtual IEnumerator WaitForMultiPlayerSelection(Func<Player, bool>? filter, string prompt, int maxTargets, Action<List<Player>> completed)
    {
        var all = SeatsToPick(filter).Count;
        if (all == 0)
        {
            completed([]);
            yield break;
        }
        // Remembered so that Close restores the mode it found instead of just switching it off.
        var wasPickingSeveral = frogTargetSelection;
        OpenSeats(filter);
        frogTargetSelection = true;
        frogTargetsConfirmed = false;
        // At least one and at most the seats on offer: with 3 seats, a maxTargets of 5 becomes 3
        // and 0 becomes 1.
        frogTargetMax = Math.Clamp(maxTargets, 1, all);
        frogTargets.Clear();
        List<Player> chosen = [];
        yield return Ask(new()
        {
            Prompt = prompt,
            Waits = () => playerSelectionActive && IsThere(currentPlayer),
            Close = () =>
            {
                // Picks count only once confirmed; otherwise the caller gets an empty list. They
                // are copied first because the shared list is emptied next.
                if (frogTargetsConfirmed)
                    chosen.AddRange(frogTargets);
                frogTargets.Clear();
                frogTargetMax = int.MaxValue;
                frogTargetSelection = wasPickingSeveral;
                CloseSeats();
            },
        });
        completed(chosen);
    }

    /// <summary>
    /// A null filter gives null, which is not false, so it lets every seat in Living through.
    /// </summary>
    private static List<Player> SeatsToPick(Func<Player, bool>? filter)
        => Expansion16Controller.Living.FindAll(seat => filter?.Invoke(seat) != false);

    private void OpenSeats(Func<Player, bool>? filter)
    {
        playerSelectionActive = true;
        playerSelectionResult = null;
        playerSelectionFilter = filter;
    }

    private void CloseSeats()
    {
        playerSelectionActive = playerSelectionSecret = playerSelectionMandatory = false;
        playerSelectionResult = null;
        playerSelectionFilter = null;
    }

    /// <summary>A seat was clicked while seats are asked for.</summary>
    public void SelectPlayerBySeat(int seat)
    {
        if (SeatAt(seat) is not { } player)
            return;
        if (nativeTargets)
        {
            ToggleNativeTarget(player);
            return;
        }
        if (!IsLegalPlayerSelection(player))
            return;

        if (frogTargetSelection)
        {
            // A second click takes the seat back. At the maximum a further seat is ignored and
            // replaces none.
            if (!frogTargets.Remove(player) && frogTargets.Count < frogTargetMax)
                frogTargets.Add(player);
            SetResponsePrompt(frogTargets.Count == 0 ? openQuestions[^1].Prompt
                : $"已选 {string.Join('、', frogTargets.Select(picked => picked.playerName))}；确定发动，取消返回");
            SetCardDescription("");
            UpdateConfirmState();
            return;
        }
        playerSelectionResult = player;
        if (currentPlayer.Exists() && !playerSelectionSecret)
            BattleVfxController.Instance?.PlayTargetArrows(currentPlayer, [player]);
        // This ends the wait. The result is set before it, because Close takes a cleared flag to
        // mean that the result is the answer.
        playerSelectionActive = false;
    }

    /// <summary>Whether a click on the seat would answer.</summary>
    public bool IsLegalPlayerSelection(Player? player)
    {
        if (!player.Exists() || !player.IsAlive)
            return false;
        // A skill's question looks in the pool gathered when it began; the other runs its filter
        // anew on each call, so its answer follows the present state of the seat.
        return nativeTargets ? nativePlayerPool.Contains(player)
            : playerSelectionActive && playerSelectionFilter?.Invoke(player) != false;
    }
}
