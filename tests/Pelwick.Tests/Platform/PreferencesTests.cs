/*
 * Checks that settings survive a reload and that files are replaced without losing the old
 * content. Reload makes Preferences forget what it has in memory, so afterwards a test sees only
 * what Save has written.
 */
namespace Pelwick.Tests;

public class PreferencesTests
{
    [Fact]
    public void OutliveTheProcess()
    {
        Preferences.SetInt("Visits", 3);
        Preferences.SetFloat("Volume", 0.34f);
        Preferences.SetString("Name", "甲 = 乙\n丙");
        Preferences.Save();
        // Set after Save, so Reload discards it and 3 comes back.
        Preferences.SetInt("Visits", 4);

        Preferences.Reload();

        Assert.Equal(3, Preferences.GetInt("Visits"));
        Assert.Equal(0.34f, Preferences.GetFloat("Volume"));
        // An equals sign in a value survives, while a line break comes back as a space.
        Assert.Equal("甲 = 乙 丙", Preferences.GetString("Name"));
        Assert.Equal(7, Preferences.GetInt("Name", 7));
        Assert.False(Preferences.Has("Missing"));
    }

    /// <summary>A virus scanner or a backup does so for a moment.</summary>
    [Fact]
    public void SettingsThatAnotherProgramHoldsAtTheStartAreNotReplaced()
    {
        Preferences.SetInt("Visits", 5);
        Preferences.Save();
        Preferences.Reload();
        // While the file is locked nothing can be read, yet the next Save must still keep the
        // Visits it never saw.
        using (File.Open(DataFolder.File("preferences.txt"), FileMode.Open, FileAccess.Read, FileShare.None))
            Assert.False(Preferences.Has("Visits"));

        Preferences.SetInt("Volume", 1);
        Preferences.Save();
        Preferences.Reload();

        Assert.Equal(5, Preferences.GetInt("Visits"));
    }

    [Fact]
    public void AFileIsReplacedAsAWholeAndItsPredecessorKept()
    {
        var path = DataFolder.File("story.txt");

        SafeFile.Write(path, "old", path + ".bak");
        SafeFile.Write(path, "new", path + ".bak");

        Assert.Equal("new", File.ReadAllText(path));
        Assert.Equal("old", File.ReadAllText(path + ".bak"));
        Assert.False(File.Exists(path + ".tmp"));
    }
}
