/*
 * Finds the ending of a general's picture name by going through a table of general, ending and
 * condition. Of returns the first row that fits the player's general and present state, so nothing
 * is stored and the answer follows the battle. The conditions read the player's own fields or the
 * form tables of two controllers.
 */
namespace Pelwick.Gameplay;

/// <summary>What the battle has made of a general, as its pictures' names end; empty while it is as it came.</summary>
public static class GeneralForm
{
    /// <summary>Each needs its picture: without one the seat is blank.</summary>
    internal static readonly (GeneralId General, string Form, Func<Player, bool> Holds)[] All =
    [
        (GeneralId.VerEz, "Awakened", p => p.frogJoyUsed),
        (GeneralId.Pardoven, "Empty", p => p.handCards.Count == 0),
        (GeneralId.Korrimund, "Sprite", p => IsIn(p, KorrimundForm.Sprite)),
        (GeneralId.Korrimund, "Qiaolezi", p => IsIn(p, KorrimundForm.Qiaolezi)),
        (GeneralId.Korrimund, "Train", p => IsIn(p, KorrimundForm.Train)),
        (GeneralId.Trevallic, "（时间静止）", p => IsIn(p, TrevallicForm.TimeFreeze)),
        (GeneralId.Trevallic, "（呼风唤雨）", p => IsIn(p, TrevallicForm.Rain)),
        (GeneralId.Trevallic, "（狮身人）", p => IsIn(p, TrevallicForm.Lion)),
        (GeneralId.Sorrendt, "Expanded", p => p.pack.bellyCount > 1),
        (GeneralId.King, "Frozen", p => p.pack.frozen),
        (GeneralId.Quennet, "Revived", p => p.pack.quennetRevived),
        (GeneralId.Plossen, "Awakened", p => p.pack.plossenAwakened),
        (GeneralId.Cumbrelt, "（追瓶失效）", p => p.newFive.bottleDisabled),
        (GeneralId.ChouJu, "（达到驱车条件）", p => p.newFive.drivingPending > 0 || p.newFive.drivingReady),
        (GeneralId.NaiNiuMao, "（赴阉发动后）", p => p.newFive.fuyanActive),
    ];

    public static string Of(Player p)
    {
        // Where a general has several rows, the earlier one wins. The condition is evaluated only
        // after the general matches, so it can rely on that general's state.
        foreach (var (general, form, holds) in All)
        {
            if (general == p.generalId && holds(p))
                return form;
        }
        // Pardoven holding one card ends here; with none he is "Empty".
        return "";
    }

    /// <summary>
    /// A player without an entry yields the default value, which is compared like a real form.
    /// </summary>
    private static bool IsIn(Player p, KorrimundForm form) => KorrimundController.Forms.GetValueOrDefault(p) == form;

    private static bool IsIn(Player p, TrevallicForm form) => TrevallicController.Forms.GetValueOrDefault(p) == form;
}
