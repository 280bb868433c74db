/*
 * Checks the save file itself: its exact text, what survives failing writes, damaged, locked and
 * foreign files, and what the player is told about them. ProfileFolder is both the folder and the
 * disk under ProfileSaveSlots, so a test can make any step fail, lock reading or limit the room.
 * Its Restart forgets what is in memory and loads again; what is found after it came from the
 * files. The tests therefore follow one path: write, disturb, restart, compare.
 * ProfileSaveSlots.Trouble holds the message for the player, or null.
 */
using System.Text.RegularExpressions;

namespace Pelwick.Tests;

public sealed class SaveFileTests : IDisposable
{
    /// <summary>
    /// Creating it redirects the static save services to this folder, and disposing it sets them
    /// back, so tests that share them must not run at the same time.
    /// </summary>
    private readonly ProfileFolder disk = new();

    public void Dispose() => disk.Dispose();

    [Fact]
    public void NewSlotHasTheAgreedForm()
    {
        Assert.False(File.Exists(disk.SavePath));

        Assert.True(ProfileService.CreateSlot(2, null));

        // The names and order of the keys are part of the form, which is why whole stretches of
        // text are compared.
        Assert.StartsWith("""{"schemaVersion":2,"activeSlotIndex":2,"slots":[{"index":2,"createdUtcTicks":""", disk.Text);
        Assert.Contains("""
            "profile":{"nickname":"初出茅庐","avatarId":"Tarnovel","accountLevel":1,"accountExp":0,"stats":{"totalGames":0,
            """.Trim(), disk.Text);
        Assert.Contains("""
            "generals":[{"id":"Tarnovel","owned":false,"level":3,"exp":0,"games":0,"wins":0,"skinId":"default"},
            """.Trim(), disk.Text);
        Assert.Equal(GeneralCatalog.CreateSelectablePool().Count, ProfileService.Data.generals!.Count);
        Assert.Equal(["Duel", "Team2v2", "Landlord"], ProfileService.Data.ranks!.Take(3).Select(rank => rank.mode));
        // The filter also lets "story-reward" through, so the check fails if that mail is there
        // before the story was played.
        Assert.Equal(["welcome", "battle-guide"], ProfileService.GetMails().Select(mail => mail.id).Where(id => id is "welcome" or "battle-guide" or "story-reward"));
        Assert.DoesNotContain('\n', disk.Text);
        // The first byte is the brace itself: no byte order mark may stand before it.
        Assert.Equal((byte)'{', File.ReadAllBytes(disk.SavePath)[0]);
    }

    /// <summary>The process ends or an operation fails at any step, again and again, also where the file was damaged: what was
    /// confirmed, or something tried later, is always there, whole.</summary>
    [Fact]
    public void NoTroubleCanLoseTheProfile()
    {
        for (var seed = 0; seed < 60; seed++)
        {
            // Each run depends on its seed alone, and the events are printed on failure, so a bad
            // sequence can be repeated exactly.
            var random = new Random(seed);
            var events = new List<string>();
            disk.Clear();
            // The nickname serves as a counter, so the text found after a restart tells which save
            // it came from.
            ProfileService.CreateSlot(0, "0");
            for (int round = 0, tried = 0; round < 15; round++)
            {
                // In about a quarter of the rounds the main file is ruined and the backup is the
                // one good copy. The preceding restart cleared the planned troubles, so these
                // writes succeed.
                if (random.Next(4) == 0)
                {
                    ProfileSaveSlots.Save(disk.SavePath, null);
                    File.Copy(disk.SavePath, disk.SavePath + ".bak", overwrite: true);
                    File.WriteAllText(disk.SavePath, "{{{");
                    disk.Restart();
                    events.Add("damaged");
                }
                // What the last restart found is the new lower bound, even if its save was never
                // confirmed.
                var confirmed = int.Parse(ProfileService.Data.nickname!);
                disk.Next = () =>
                {
                    // The numbers 0 to 11 less 8 give at most 3. Nine of twelve steps therefore go
                    // well, and each of the three troubles comes once in twelve.
                    var trouble = (ProfileFolder.Trouble)Math.Max(0, random.Next(12) - 8);
                    events.Add($"{trouble}");
                    return trouble;
                };
                disk.Survive(() =>
                {
                    for (var save = 0; save < 3; save++)
                    {
                        // The counter rises before the save, so a text that was written but not
                        // confirmed lies between "confirmed" and "tried". Finding it is allowed;
                        // finding anything older is not.
                        ProfileService.Data.nickname = $"{++tried}";
                        if (ProfileSaveSlots.Save(disk.SavePath, null))
                            confirmed = tried;
                    }
                });
                disk.Restart();

                events.Add($"{ProfileService.Data.nickname} of {confirmed} to {tried}");
                Assert.True(int.TryParse(ProfileService.Data.nickname, out var found) && found >= confirmed && found <= tried, string.Join(", ", events));
            }
        }
    }

    [Fact]
    public void WhatCouldNotBeSavedIsKeptAndSavedLater()
    {
        ProfileService.CreateSlot(0, null);
        disk.Next = () => ProfileFolder.Trouble.FailsHalfway;
        ProfileService.RecordBattle("Tarnovel", true, 3, false, GameMode.Duel, "m", "", false);

        // The disk still fails, so this load must not replace the unsaved battle with the older
        // file.
        ProfileService.Load();
        Assert.Equal(ProfileService.VictoryCoins, ProfileService.Data.currency!.coins);
        disk.Next = null;
        // Now the disk works, and loading writes what was left over. The restart after it forgets
        // the memory, so the coins must come from the file.
        ProfileService.Load();
        disk.Restart();

        Assert.Equal(ProfileService.VictoryCoins, ProfileService.Data.currency!.coins);
    }

    [Fact]
    public void ALockedFileIsNotAnEmptyOne()
    {
        ProfileService.CreateSlot(0, "甲");
        disk.Locked = true;
        // A load that cannot read keeps the profile already in memory. After a restart there is
        // none to keep, and then no slot may be created.
        ProfileService.Load();
        Assert.Equal("甲", ProfileService.Data.nickname);
        disk.Restart();

        Assert.False(ProfileService.HasActiveSlot);
        Assert.False(ProfileService.CreateSlot(1, "乙"));
        ProfileService.Save();

        disk.Locked = false;
        Loop.Tick(2);
        // This process never read the file. Saving now, with the lock gone, must not put its empty
        // state over the player's save.
        ProfileService.Save();
        disk.Restart();
        Assert.Equal("甲", ProfileService.Data.nickname);
    }

    [Theory]
    [InlineData("\"level\":3", "\"level\":\"x\"")]
    [InlineData("\"accountExp\":0", "\"accountExp\":99999999999999999999")]
    [InlineData("\"index\":1", "\"index\":[]")]
    public void ABadValueCostsOnlyItsSlot(string value, string damaged)
    {
        string?[] names = ["甲", "乙", "丙"];
        for (var slot = 0; slot < names.Length; slot++)
            ProfileService.CreateSlot(slot, names[slot]);
        // The search starts at the second slot, so the same value in the first stays whole.
        var at = disk.Text.IndexOf(value, disk.Text.IndexOf("\"index\":1"));
        var text = disk.Text[..at] + damaged + disk.Text[(at + value.Length)..];
        File.WriteAllText(disk.SavePath, text);
        // With the backup ruined too, the lost slot cannot be fetched from there.
        File.WriteAllText(disk.SavePath + ".bak", "{{{");
        disk.Restart();

        Assert.Equal(["甲", "", "丙"], ProfileService.GetSlotSummaries().Take(3).Select(slot => slot.Nickname));
        Assert.Equal("丙", ProfileService.Data.nickname);
        Assert.StartsWith("有存档无法读取（文件已损坏）", ProfileSaveSlots.Trouble);

        // While the disk is full, no start leaves another copy.
        for (var start = 0; start < 3; start++)
        {
            // Restart clears the planned trouble, so it has to be set again in each round.
            disk.Next = () => ProfileFolder.Trouble.FailsHalfway;
            ProfileService.Save();
            disk.Restart();
        }
        ProfileService.Save();
        ProfileService.Save();
        // The damaged text must be kept exactly once, however often the game was started and saved
        // since.
        Assert.Single(disk.AllTexts(), text);
        Assert.Equal(4, disk.AllTexts().Count());
    }

    [Fact]
    public void ThePlayerLearnsWhatKeepsProgressFromTheDisk()
    {
        var full = $"存档无法写入，新的进度会丢失：{disk.SavePath}（磁盘已满）";
        ProfileService.CreateSlot(0, null);
        // A failed save must not change the time shown for the slot, so the last good one is
        // remembered here.
        var saved = ProfileService.GetSlotSummaries()[0].UpdatedUtcTicks;
        Assert.Null(ProfileSaveSlots.Trouble);

        // A small file still fits.
        disk.Room = 4096;
        ProfileService.Rename("甲");
        Assert.Equal(full, ProfileSaveSlots.Trouble);
        Assert.Equal(saved, ProfileService.GetSlotSummaries()[0].UpdatedUtcTicks);

        disk.Restart();
        Assert.Null(ProfileSaveSlots.Trouble);
        // After the restart nothing has been written yet. The check must find the lack of room by
        // itself, although a text of up to 4096 characters would still go through.
        ProfileSaveSlots.Check(disk.SavePath);
        Assert.Equal(full, ProfileSaveSlots.Trouble);

        disk.Room = int.MaxValue;
        ProfileService.Save();
        Assert.Null(ProfileSaveSlots.Trouble);
        disk.Locked = true;
        disk.Restart();
        Assert.StartsWith("存档无法读取", ProfileSaveSlots.Trouble);
    }

    /// <param name="reason">Why the player finds six empty slots; null where there is nothing to miss.</param>
    [Theory]
    [InlineData("""{"schemaVersion":3,"slots":[{"index":0,"worlds":["much"]}]}""", "来自新版游戏")]
    [InlineData("""{"schemaVersion":2,"activeSlotIndex":0,"slots":[{"index":0,"crea""", "文件已损坏")]
    [InlineData("""{"nickname":7,"generals":[{"id":"Duzu"}]}""", "文件已损坏")]
    [InlineData("\0\0\0\0", "文件已损坏")]
    [InlineData("""{"schemaVersion":3,"slots":[]}""", null)]
    [InlineData("""{"schemaVersion":2,"activeSlotIndex":-1,"slots":[]}""", null)]
    [InlineData("", null)]
    public void ThePlayerLearnsWhichSaveCannotBeRead(string text, string? reason)
    {
        // The text is tried once as the main file and once as a backup without a main file. Both
        // must lead to the same message.
        foreach (var file in new[] { disk.SavePath, disk.SavePath + ".bak" })
        {
            disk.Clear();
            File.WriteAllText(file, text);
            disk.Restart();
            // Neither a second look at the files nor at the disk may forget it.
            ProfileService.Load();
            ProfileSaveSlots.Check(disk.SavePath);
            Assert.All(ProfileService.GetSlotSummaries(), slot => Assert.False(slot.Occupied));
            Assert.Equal(reason is null ? null : $"存档无法读取（{reason}），原文件会保留在：{Path.GetDirectoryName(file)}", ProfileSaveSlots.Trouble);

            ProfileService.CreateSlot(0, null);
            Assert.Null(ProfileSaveSlots.Trouble);
            // Repeated saves replace older copies, and the unreadable text must not be among those
            // that vanish.
            for (var save = 0; save < 3; save++)
                ProfileService.Save();
            Assert.True(reason is null || disk.AllTexts().Contains(text));
            // Once the player has gone on with a new slot, the kept copy is not reported again at
            // the next start.
            disk.Restart();
            Assert.Null(ProfileSaveSlots.Trouble);
        }
    }

    [Fact]
    public void WhoeverPlaysOnBesideALostSaveLosesNothingMore()
    {
        ProfileService.CreateSlot(0, "甲");
        // A bare 7 among the slots is an entry that cannot be read, while the real slot beside it
        // stays good.
        File.WriteAllText(disk.SavePath, disk.Text.Replace("\"slots\":[", "\"slots\":[7,"));
        disk.Restart();
        Assert.StartsWith("有存档无法读取", ProfileSaveSlots.Trouble);
        ProfileService.SelectSlot(0);
        Assert.Null(ProfileSaveSlots.Trouble);
        ProfileService.Rename("乙");

        // The load fails on the lock and must keep "乙" from memory; the earlier loss must not make
        // it fall back to something older.
        disk.Locked = true;
        ProfileService.Load();

        Assert.Equal("乙", ProfileService.Data.nickname);
    }

    [Fact]
    public void ADeletedSaveStaysDeletedWhenTheFileIsDamagedThen()
    {
        ProfileService.CreateSlot(0, null);
        // A second save gives the backup a chance to hold the slot too. Loading turns to the
        // backup when the main file is damaged, and must not bring the deleted slot back from
        // there.
        ProfileService.Save();
        ProfileService.DeleteSlot(0);
        File.WriteAllText(disk.SavePath, "{{{");

        ProfileService.Load();

        Assert.False(ProfileService.HasSlot(0));
    }

    /// <summary>A revision that fails is taken back, and then this version goes on with its save.</summary>
    [Fact]
    public void ThisVersionLosesNothingThatANewerOneHasSaved()
    {
        // With the time standing still, later saves write the same ticks, so whole texts can be
        // compared.
        ProfileSaveSlots.Now = () => new(2026, 1, 1);
        ProfileService.CreateSlot(0, "甲");
        ProfileService.CreateSlot(1, "乙");
        ProfileService.CompleteStoryOpening();
        ProfileService.Rename("乙");
        // Replace changes each occurrence, so "gems" and the unknown general end up in both slots,
        // while the story match exists in the second alone. The skin is inserted without a comma,
        // which is valid only because the list is empty.
        var newer = disk.Text
            .Replace("\"slots\":", "\"season\":{\"number\":3,\"best\":[0.50,null]},\"slots\":")
            .Replace("\"index\":0,", "\"index\":0,\"frame\":\"first\",")
            .Replace("\"index\":1,", "\"index\":1,\"frame\":\"second\",")
            .Replace("\"souls\":", "\"gems\":7,\"souls\":")
            .Replace("\"mode\":\"Story\",", "\"mode\":\"Siege\",\"walls\":2,")
            .Replace("\"ownedSkins\":[", "\"ownedSkins\":[\"tarnovel-tomorrow\"")
            .Replace("\"generals\":[", "\"generals\":[{\"id\":\"Tomorrow\",\"owned\":true,\"level\":3,\"exp\":0,\"games\":0,\"wins\":0,\"skinId\":\"default\"},")
            .Replace("\"skinId\":\"default\"},{\"id\":\"Brisdane\"", "\"skinId\":\"tarnovel-tomorrow\",\"titles\":[\"武圣\"]},{\"id\":\"Brisdane\"");
        File.WriteAllText(disk.SavePath, newer);
        disk.Restart();

        ProfileService.Rename("丙");
        // Apart from the name nothing may differ: unknown fields, modes, generals and skins stay
        // in place, and 0.50 keeps its zero.
        Assert.Equal(newer.Replace("乙", "丙"), disk.Text);
        // The unknown skin stays in the file, but the game shows the default instead.
        Assert.Equal(GeneralSkinCatalog.DefaultId, ProfileService.SelectedSkin(GeneralId.Tarnovel));

        // Unknown fields belong to their slot: deleting the first takes its "frame" and "gems"
        // along, and a new slot in the same place does not inherit them.
        ProfileService.DeleteSlot(0);
        ProfileService.CreateSlot(0, null);
        Assert.Contains("\"index\":1,\"frame\":\"second\",", disk.Text);
        Assert.DoesNotContain("first", disk.Text);
        Assert.Single(Regex.Matches(disk.Text, "gems"));
        Assert.Equal(2, disk.AllTexts().Count());
    }

    [Fact]
    public void ASaveFromBeforeTheSlotsMovesIntoTheFirst()
    {
        const string old = """{"nickname":"老将","avatarId":"Emperor","storyCompleted":true,"generals":[{"id":"Duzu","games":2},{"id":"Anon","owned":true}]}""";
        File.WriteAllText(disk.SavePath, old);
        disk.Restart();

        Assert.Equal((0, "老将", "Tarnovel"), (ProfileService.ActiveSlotIndex, ProfileService.Data.nickname, ProfileService.Data.avatarId));
        // Five generals come with the completed story. Duzu is added because the old save counts
        // games with it, while "Anon" is dropped although it was marked as owned.
        Assert.Equal(["Tarnovel", "Brisdane", "Olvercast", "Selkavin", "Drummet", "Duzu"],
            ProfileService.Data.generals!.Where(general => general.owned).Select(general => general.id).OrderBy(Order));
        Assert.Equal(ProfileService.TicketsSentLater, ProfileService.Data.currency!.recruitTickets);
        Assert.Equal(old, File.ReadAllText(disk.SavePath + ".legacy.json"));

        // The second start reads the converted file, so the tickets must not be paid again.
        disk.Restart();
        Assert.Equal(ProfileService.TicketsSentLater, ProfileService.Data.currency!.recruitTickets);

        static int Order(string? id) => (int)Enum.Parse<GeneralId>(id!);
    }

    /// <summary>Cut, bent and overgrown files neither stop the game nor disappear.</summary>
    [Fact]
    public void DamagedFilesAreSurvivedAndKept()
    {
        ProfileService.CreateSlot(0, "甲");
        ProfileService.CompleteStoryOpening();
        var whole = disk.Text;
        var random = new Random(5);
        // These stand in for a value: wrong types, numbers that overflow an int or a double, a
        // fraction, and brackets nested far beyond the limit of 64.
        string[] odd = ["null", "-1", "99999999999999999999", "3000000000", "\"x\"", "[]", "{}", "[null]", "1e400", "2.5", new string('[', 500)];
        for (var variant = 0; variant < 1000; variant++)
        {
            var damaged = Damage(whole, random, odd);
            disk.Clear();
            File.WriteAllText(disk.SavePath, damaged);
            disk.Restart();

            // This has to be asked before the new slot is saved. Text that the game could have
            // written needs no copy if its slot is visible, and an empty file has nothing to lose.
            var shown = IsPlausible(damaged) && (damaged.Length == 0 || ProfileService.HasSlot(0));
            ProfileService.CreateSlot(1, "乙");
            ProfileService.Save();
            ProfileService.Save();

            Assert.True(ProfileService.HasSlot(1), damaged);
            // Damage that did not pass as a normal save must still be found, character for
            // character, in one of the files.
            Assert.True(shown || disk.AllTexts().Contains(damaged), $"variant {variant} was lost: {damaged}");
        }
    }

    /// <summary>Whether the game itself could have written the text: a changed digit or letter in a name shows nowhere.</summary>
    private static bool IsPlausible(string text)
    {
        try
        {
            // Reading and writing again must give the same text; any repair or dropped value makes
            // a difference.
            return ProfileJson.ToJson(ProfileJson.FromJson<ProfileSaveSlots.Container>(text)) == text;
        }
        catch (Exception)
        {
            return text.Length == 0;
        }
    }

    private static string Damage(string text, Random random, string[] odd)
    {
        // One of four kinds of damage starts here: the rest is cut off, one character is swapped
        // for one from 1 to 299, up to 39 characters are removed, or a value is replaced. Some
        // leave the text unchanged, for example a removal of length 0.
        var at = random.Next(text.Length);
        switch (random.Next(4))
        {
            case 0:
                return text[..at];
            case 1:
                return text[..at] + (char)random.Next(1, 300) + text[(at + 1)..];
            case 2:
                return text.Remove(at, Math.Min(random.Next(40), text.Length - at));
            default:
                var colon = text.IndexOf(':', at);
                // The value ends at the next comma or brace, so a list or an object is cut open
                // and its brackets no longer match. Without a colon or an end the text is returned
                // as it is.
                var end = colon < 0 ? -1 : text.IndexOfAny([',', '}'], colon);
                return end < 0 ? text : text[..(colon + 1)] + odd[random.Next(odd.Length)] + text[end..];
        }
    }
}
