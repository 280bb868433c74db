namespace Pelwick.Gameplay;

/// <summary>What the battle has made of a general, as its pictures' names end; empty while it is as it came.</summary>
public static class GeneralForm
{
    public static string Of(Player p) => p.generalId switch
    {
        GeneralId.VerEz when p.frogJoyUsed => "Awakened",
        GeneralId.Pardoven when p.handCards.Count == 0 => "Empty",
        GeneralId.Korrimund => KorrimundController.Forms.GetValueOrDefault(p) switch
        {
            KorrimundForm.Sprite => "Sprite",
            KorrimundForm.Qiaolezi => "Qiaolezi",
            KorrimundForm.Train => "Train",
            _ => "",
        },
        GeneralId.Trevallic => TrevallicController.Forms.GetValueOrDefault(p) switch
        {
            TrevallicForm.TimeFreeze => "（时间静止）",
            TrevallicForm.Rain => "（呼风唤雨）",
            TrevallicForm.Lion => "（狮身人）",
            _ => "",
        },
        GeneralId.Sorrendt when p.pack.bellyCount > 1 => "Expanded",
        GeneralId.King when p.pack.frozen => "Frozen",
        GeneralId.Quennet when p.pack.quennetRevived => "Revived",
        GeneralId.Plossen when p.pack.plossenAwakened => "Awakened",
        GeneralId.Cumbrelt when p.newFive.bottleDisabled => "（追瓶失效）",
        GeneralId.ChouJu when p.newFive.drivingPending > 0 || p.newFive.drivingReady => "（达到驱车条件）",
        GeneralId.NaiNiuMao when p.newFive.fuyanActive => "（赴阉发动后）",
        _ => "",
    };
}
