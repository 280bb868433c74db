namespace Pelwick.Gameplay;

/// <summary>How the lines of a general are shown to who wants to listen to them.</summary>
public static partial class GeneralVoicePreviewUI
{
    public static string KindName(string? kind) => kind switch
    {
        "skill" => "技能",
        "kill" => "击杀",
        "death" => "阵亡",
        "bgm" => "bgm",
        _ => "其他",
    };

    /// <summary>What the line is listed under.</summary>
    public static string SourceLabel(GeneralVoiceLibrary.Entry entry)
        => !string.IsNullOrWhiteSpace(entry.skill) ? entry.skill
            : !string.IsNullOrWhiteSpace(entry.sourceFile) ? entry.sourceFile
            : "未知来源";

    public static string Transcript(GeneralVoiceLibrary.Entry entry)
    {
        if (Is(entry.kind, "bgm") || Is(entry.text, "bgm"))
            return "bgm";
        if (string.IsNullOrWhiteSpace(entry.text))
            return "";
        return (Is(entry.transcriptStatus, "machine_draft") ? "参考台词 · " : "") + entry.text.Trim();
    }

    private static bool Is(string? word, string other) => string.Equals(word, other, StringComparison.OrdinalIgnoreCase);
}
