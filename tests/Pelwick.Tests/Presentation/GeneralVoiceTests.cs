/*
 * Plays generals' lines through GameAudioManager and checks which are heard, which wait and which
 * are dropped. The constructor resets the loop before it creates the manager; the tests then make
 * speakers with Seat, trigger lines, move time on with Loop.Tick and read the playing clips from
 * Heard. Two tests go around the manager: one feeds catalogs to GeneralVoiceLibrary, the other
 * clicks through the gallery, which plays on a source of its own.
 */
namespace Pelwick.Tests;

public sealed class GeneralVoiceTests : IDisposable
{
    private readonly GameAudioManager audio;

    public GeneralVoiceTests()
    {
        Loop.Reset();
        audio = GameAudioManager.EnsureExists();
    }

    /// <summary>
    /// Looks at the moment of the call: a line that still waits for its turn does not show here.
    /// </summary>
    private string[] Heard => [.. audio.Node.Children
        .Where(source => source.Name.StartsWith("Voice", StringComparison.Ordinal))
        .Select(source => source.Get<SoundSource>()!).Where(source => source.IsPlaying).Select(source => source.Clip!.Name)];

    public void Dispose() => Loop.Reset();

    /// <summary>
    /// A cue with lines of its own wins over the skill, and what follows "·" in a skill's name is
    /// ignored. A skill of another general stays silent, and so does a name with nothing before the
    /// "·", even if the cue would fit.
    /// </summary>
    [Theory]
    [InlineData(GeneralId.Drummet, "龙胆", null, "longdan_[123]")]
    [InlineData(GeneralId.Drummet, "龙胆", "龙胆摸牌", "longdan_mopai_[12]")]
    [InlineData(GeneralId.Drummet, "龙胆·再来", null, "longdan_[123]")]
    [InlineData(GeneralId.DaGouJiao, "大狗嚼", null, "siyao_[123]")]
    [InlineData(GeneralId.Drummet, "武圣", null, null)]
    [InlineData(GeneralId.Drummet, "·", "龙胆摸牌", null)]
    public void TheLineThatFitsBestIsHeard(GeneralId general, string skill, string? cue, string? expected)
    {
        audio.PlayGeneralSkill(Seat(general), skill, cue);

        if (expected is null)
            Assert.Empty(Heard);
        else
            Assert.Matches($"^{expected}$", Assert.Single(Heard));
    }

    /// <summary>By a title or a copy anybody may come to another's skill.</summary>
    [Fact]
    public void TheLogMissesOnlyVoicesForAGeneralsOwnSkills()
    {
        List<string> log = [];
        void Note(LogLevel level, string line)
        {
            if (level >= LogLevel.Warning)
                log.Add(line);
        }
        // The catalog is shared by all tests, so the skill without a voice has to be taken out
        // again in the finally block, as does the log handler.
        GeneralCatalog.Skills[Battle.Plain].Add(new("无声", "", isActive: false));
        Log.Written += Note;
        try
        {
            foreach (var skill in new[] { "Timoris", "无声" })
                SkillPresentation.Activate(Seat(Battle.Plain), skill, default);
        }
        finally
        {
            Log.Written -= Note;
            GeneralCatalog.Skills[Battle.Plain].Clear();
        }

        Assert.Contains("平民【无声】", Assert.Single(log));
    }

    [Fact]
    public void WhoeverOftenUsesASkillFinishesTheLineFirst()
    {
        var seat = Seat(GeneralId.Drummet);
        for (var i = 0; i < 5; i++)
        {
            audio.PlayGeneralSkill(seat, "龙胆");
            Loop.Tick(0.15);
        }

        Assert.Single(Heard);
    }

    /// <summary>
    /// Six uses give three different lines and then the same three in the same order. The two
    /// seconds between them let each line end before the next is asked for.
    /// </summary>
    [Fact]
    public void LinesTakeTurns()
    {
        var seat = Seat(GeneralId.Tarnovel);
        var said = new List<string>();
        for (var i = 0; i < 6; i++)
        {
            audio.PlayGeneralSkill(seat, "武圣");
            said.Add(Assert.Single(Heard));
            Loop.Tick(2);
        }

        Assert.Equal(3, said.Distinct().Count());
        Assert.Equal(said[..3], said[3..]);
    }

    [Fact]
    public void TheKillerAnswersWhenTheLastWordsAreOver()
    {
        var (killer, fallen) = (Seat(GeneralId.Tarnovel), Seat(GeneralId.Brisdane));
        // Both are in the middle of a line when the general falls. The death cuts off both, the
        // kill line waits for its end, and the skills used meanwhile are dropped, not queued:
        // after the kill line there is silence.
        audio.PlayGeneralSkill(fallen, "咆哮");
        audio.PlayGeneralSkill(killer, "武圣");
        fallen.MarkDead();
        audio.PlayDeathVoice(fallen);
        audio.PlayKillVoice(killer);
        audio.PlayGeneralSkill(killer, "怒斩");
        audio.PlayGeneralSkill(fallen, "万人敌");
        Assert.Equal(["death"], Heard);

        Loop.Tick(2.3);
        Assert.Equal(["kill"], Heard);
        Loop.Tick(2);
        Assert.Empty(Heard);

        // Being dead is what silenced the general, so a new life gives the voice back.
        fallen.ReviveForNewLife(1);
        audio.PlayGeneralSkill(fallen, "万人敌");
        Assert.Single(Heard);
    }

    [Fact]
    public void NobodyTalksOverHimself()
    {
        var seat = Seat(GeneralId.Tarnovel);
        audio.PlayGeneralSkill(seat, "武圣");
        audio.PlayGeneralSkill(seat, "怒斩");
        Assert.StartsWith("wusheng", Assert.Single(Heard));
        Loop.Tick(1.8);
        Assert.StartsWith("nuzhan", Assert.Single(Heard));

        // A second skill waits for the first, but a kill line cuts in at once and also discards
        // what was waiting; otherwise "武圣" would follow it.
        audio.PlayGeneralSkill(seat, "武圣");
        audio.PlayKillVoice(seat);
        Assert.Equal(["kill"], Heard);
        Loop.Tick(1.5);
        Assert.Empty(Heard);
    }

    [Fact]
    public void ANewSceneForgetsWhatWasStillToBeSaid()
    {
        audio.PlayDeathVoice(Seat(GeneralId.Brisdane));
        audio.PlayKillVoice(Seat(GeneralId.Tarnovel));
        var load = Scenes.Load("Scenes/Settings");
        while (!load.IsDone)
            Loop.Tick(0.1);

        Loop.Tick(0.1);
        Assert.Empty(Heard);
    }

    [Fact]
    public void MusicOfAGeneralTakesThePlaceOfTheScenes()
    {
        Loop.Tick(0.5);
        audio.PlayGeneralSkill(Seat(GeneralId.Trevallic), "时间定格");
        Loop.Tick(0.1);

        Assert.Equal("bgm", audio.Node.At("GeneralMusic")!.Get<SoundSource>()!.Clip!.Name);
        Assert.Equal(0, audio.Node.At("Music")!.Get<SoundSource>()!.Volume);
    }

    /// <summary>
    /// Broken JSON, a null entry, an unknown general and an entry without a path leave the three
    /// lines as they are. A death line does not raise the count either, whereas a kill line makes
    /// it four.
    /// </summary>
    [Theory]
    [InlineData("{", 3)]
    [InlineData("""{"entries": [null, {"generalId": "Nobody", "resourcePath": "a"}, {"generalId": "Drummet"}]}""", 3)]
    [InlineData("""{"entries": [{"generalId": "Drummet", "kind": "death", "skill": "阵亡", "resourcePath": "Audio/Generals/drummet/death"}]}""", 3)]
    [InlineData("""{"entries": [{"generalId": "Drummet", "kind": "kill", "skill": "击杀", "resourcePath": "Audio/Generals/drummet/death"}]}""", 4)]
    public void TheClassicGeneralsSpeakWhateverTheCatalogHolds(string catalog, int lines)
        => Assert.Equal(lines, GeneralVoiceLibrary.Read(catalog)[GeneralId.Drummet].Count);

    [Fact]
    public void TheGallerySaysOneLineAtATimeUntilItCloses()
    {
        var gallery = GameplayAssets.Create<AuthoredVoiceGallery>("Pieces/VoiceGallery");
        gallery.Show(GeneralId.Drummet);
        Row(0).Click();
        Row(1).Click();
        // Clicking a second row replaces the first line, and clicking the row that plays stops it.
        // Showing another general or closing the gallery must stop the sound as well.
        Assert.Equal((true, "longdan_2"), (gallery.source.IsPlaying, gallery.source.Clip!.Name));
        Row(1).Click();
        Assert.False(gallery.source.IsPlaying);

        Row(0).Click();
        gallery.Show(GeneralId.Brisdane);
        Assert.False(gallery.source.IsPlaying);
        Assert.Equal(GeneralVoiceLibrary.GetEntries(GeneralId.Brisdane).Count, gallery.content.Children.Count);

        Row(0).Click();
        gallery.closeButton.Click();
        Assert.False(gallery.source.IsPlaying);

        Button Row(int number) => gallery.content.Children[number].Get<VoiceLineView>()!.playButton;
    }

    private static Player Seat(GeneralId general)
    {
        var seat = new Node("Seat").Add<Player>();
        seat.generalId = general;
        return seat;
    }
}
