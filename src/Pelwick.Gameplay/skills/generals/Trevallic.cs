namespace Pelwick.Gameplay;

/// <summary>The rain scene and the lion form of general 24.</summary>
public static class TrevallicController
{
    /// <summary>A rain owner exists and is in its rain form.</summary>
    public static bool IsRaining => false;

    public static readonly Dictionary<Player, TrevallicForm> Forms = [];

    /// <summary>What its portrait says when it takes on another form.</summary>
    public static string FormEffectName(Player player) => Forms.GetValueOrDefault(player) switch
    {
        TrevallicForm.TimeFreeze => "时间定格",
        TrevallicForm.Rain => "雨中跳舞",
        TrevallicForm.Lion => "狮身人",
        _ => "恢复原形",
    };

    public static void Reset()
    {
    }

    /// <summary>While the rain has taken over the board, a ground that the player chooses waits until it is over.</summary>
    public static bool TryUpdateSavedBackground(Image board, Picture? picture, Color color) => false;

    public static IEnumerator OnPlayPhaseStart(Player player)
    {
        yield break;
    }

    public static IEnumerator OnCardPlayed(Player player, Card card)
    {
        yield break;
    }

    public static IEnumerator OnTrevallicDyingDuringOtherTurn(Player dying)
    {
        yield break;
    }

    public static IEnumerator OnTurnEnd(Player endedPlayer)
    {
        yield break;
    }
}

public enum TrevallicForm
{
    None,
    TimeFreeze,
    Rain,
    Lion,
}
