using System.Security;

namespace Pelwick.Launcher;

/// <summary>The privacy policy, the list of embedded software and the explanation of permissions, filled with what is known
/// about the operator. Until somebody has put his name there they are drafts.</summary>
public static class PrivacyDocuments
{
    /// <summary>On a computer this fails, and the caller tells the player.</summary>
    public static void OpenCenter() => PhoneBridge.OpenPrivacyCenter();

    // Nothing here calls what follows.
    private const string Draft = "运营主体待开发者确认（此为本地校对稿）";

    private static readonly string[] documents = ["privacy", "sdk", "permissions"];

    public sealed class Settings
    {
        public string? policyVersion;
        public string? updatedDate;

        /// <summary>As it is registered with the shop that offers the game.</summary>
        public string? operatorName;

        public string? contactEmail;
        public string? policyUrl;
    }

    public static Settings ReadSettings()
        => ProfileJson.FromJson<Settings>(Assets.Load<string>("Privacy/PrivacySettings")
            ?? throw new InvalidOperationException("Missing privacy settings."))!;

    public static string Render(string document, bool allowDraft)
    {
        var settings = ReadSettings();
        var isDraft = string.IsNullOrWhiteSpace(settings.operatorName);
        if (isDraft && !allowDraft)
            throw new InvalidOperationException("请先填写与 TapTap 后台一致的隐私政策运营主体。");
        var text = Assets.Load<string>("Privacy/" + document)
            ?? throw new InvalidOperationException("Missing privacy document: " + document);
        return text
            .Replace("{{operator}}", Escape(isDraft ? Draft : settings.operatorName))
            .Replace("{{email}}", Escape(settings.contactEmail))
            .Replace("{{date}}", Escape(settings.updatedDate))
            .Replace("{{version}}", Escape(settings.policyVersion))
            .Replace("{{policyUrl}}", Escape(settings.policyUrl));
    }

    public static void WriteDocuments(string directory, bool allowDraft)
    {
        Directory.CreateDirectory(directory);
        foreach (var document in documents)
            File.WriteAllText(Path.Combine(directory, document + ".html"), Render(document, allowDraft));
    }

    private static string Escape(string? value) => SecurityElement.Escape(value) ?? "";
}
