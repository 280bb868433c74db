/*
 * Renders the privacy documents from the shipped content and from a temporary folder laid over it.
 * ContentFolder.Places is static, so Dispose puts it back to the root alone before the folder is
 * deleted.
 */
using Pelwick.Launcher;

namespace Pelwick.Tests.Update;

public sealed class PrivacyTests : IDisposable
{
    private readonly DirectoryInfo folder = Directory.CreateTempSubdirectory("pelwick-privacy-");

    public void Dispose()
    {
        ContentFolder.Places = [ContentFolder.Root];
        folder.Delete(recursive: true);
    }

    [Fact]
    public void WithoutAnOperatorTheDocumentsAreDrafts()
    {
        Assert.Throws<InvalidOperationException>(() => PrivacyDocuments.Render("privacy", allowDraft: false));

        PrivacyDocuments.WriteDocuments(Path.Combine(folder.FullName, "out"), allowDraft: true);

        Assert.All(["privacy", "sdk", "permissions"], name =>
        {
            var text = File.ReadAllText(Path.Combine(folder.FullName, "out", name + ".html"));
            Assert.Contains("运营主体待开发者确认（此为本地校对稿）", text);
            // No placeholder may survive, even where the settings give no value for it.
            Assert.DoesNotContain("{{", text);
        });
    }

    [Fact]
    public void WhatIsKnownAboutTheOperatorIsWrittenSafely()
    {
        folder.CreateSubdirectory("Privacy");
        File.WriteAllText(Path.Combine(folder.FullName, "Privacy/PrivacySettings.json"), """{"operatorName":"甲 & <乙> {{email}}","contactEmail":"\"a\"@b"}""");
        File.WriteAllText(Path.Combine(folder.FullName, "Privacy/privacy.html"), "{{operator}}|{{email}}|{{date}}|{{email}}");
        // The temporary folder stands first, so its settings and template win over the shipped
        // ones.
        ContentFolder.Places = [folder.FullName, ContentFolder.Root];

        // The operator's name is escaped and put in first, so the {{email}} inside it is filled in
        // as well. The date is missing from the settings and becomes empty text.
        Assert.Equal("甲 &amp; &lt;乙&gt; &quot;a&quot;@b|&quot;a&quot;@b||&quot;a&quot;@b", PrivacyDocuments.Render("privacy", allowDraft: false));
    }
}
