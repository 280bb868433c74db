/*
 * Checks which sounds may play together and how music passes from scene to scene. The tests of
 * ChannelGroup build their own channels and silent sounds; the others use the manager that the
 * constructor creates, whose main theme has had a second to start. Time passes only through Wait
 * and Loop.Tick, so the fades and limits can be checked at chosen moments.
 */
namespace Pelwick.Tests;

public sealed class AudioTests : LoopTest
{
    private readonly GameAudioManager audio;

    public AudioTests()
    {
        audio = GameAudioManager.EnsureExists();
        Wait(1);
    }

    private SoundSource Music => audio.Node.At("Music")!.Get<SoundSource>()!;

    [Fact]
    public void AnImportantVoiceTakesTheOldestOfTheLeastImportantChannels()
    {
        var group = new ChannelGroup(repeatInterval: 0.08f);
        for (var i = 0; i < 3; i++)
            group.Channels.Add(new(new Node($"{i}").Add<SoundSource>()));
        Assert.True(group.Play(Sound("a"), 100));
        Wait(0.02f);
        Assert.True(group.Play(Sound("b"), 100));
        Assert.True(group.Play(Sound("c"), 200));

        // Less important than everything that plays, so it is refused.
        Assert.False(group.Play(Sound("card"), 10));
        // Channels a and b share the lowest rank, 100, and a is older, so a gives way.
        Assert.True(group.Play(Sound("kill"), 150));
        // Equal rank is enough to take a channel: b is now the only one at 100 and is replaced.
        Assert.True(group.Play(Sound("skill"), 100));

        Assert.Equal(["kill", "skill", "c"], group.Channels.Select(channel => channel.Source.Clip!.Name));
        group.SetVolume(0.9f);
        // Three sounds at once share the volume: 0.9 / √3 is about 0.52 for each.
        Assert.All(group.Channels, channel => Assert.Equal(0.9f / MathF.Sqrt(3), channel.Source.Volume, 0.001f));
    }

    [Fact]
    public void NeverDoThreeTalkForLongerThanAMoment()
    {
        var group = new ChannelGroup(repeatInterval: 0, crowd: 2);
        for (var i = 0; i < 4; i++)
            group.Channels.Add(new(new Node($"{i}").Add<SoundSource>()));
        Assert.True(group.Play(Sound("skill"), 100));
        Wait(0.02f);
        Assert.True(group.Play(Sound("other skill"), 100));

        // A channel is free, but two voices already talk and this one is no more important than
        // they are.
        Assert.False(group.Play(Sound("third skill"), 100));
        Assert.True(group.Play(Platform.Sound.Make("card", 100, new float[60]), 10));
        Assert.True(group.Play(Sound("death"), 200));
        // The death was let in by stopping the older skill, so there are still two long voices
        // beside the short card.
        Assert.Equal(["card", "death", "other skill"],
            group.Channels.Where(channel => channel.Source.IsPlaying).Select(channel => channel.Source.Clip!.Name).Order());

        // Sounds last 500 / 100 = 5 s, so both voices have about 0.9 s left. So short an overlap
        // is allowed.
        Wait(4.1f);
        Assert.True(group.Play(Sound("third skill"), 100));
    }

    [Fact]
    public void TheSameSoundDoesNotBeginTwiceAtOnce()
    {
        var group = new ChannelGroup(repeatInterval: 0.08f);
        group.Channels.Add(new(new Node("0").Add<SoundSource>()));
        group.Channels.Add(new(new Node("1").Add<SoundSource>()));
        var sound = Sound("a");

        Assert.True(group.Play(sound, 10));
        // The second channel is free; the repeat interval of 0.08 s alone refuses it.
        Assert.False(group.Play(sound, 10));
        Wait(0.1f);
        Assert.True(group.Play(sound, 10));
    }

    [Fact]
    public void MusicFadesFromSceneToSceneAndGoesOnWhereItIsTheSame()
    {
        audio.PlayMusicForScene("ModeSelect");
        Wait(0.1f);
        // The old piece is still fading out, and the new one starts after that.
        Assert.Equal("main", Music.Clip!.Name);
        Wait(1);
        Assert.Equal("select", Music.Clip.Name);
        var volume = Music.Volume;

        audio.PlayMusicForScene("GeneralSelect");
        Wait(0.1f);
        // Both scenes share a piece, so neither clip nor volume may have changed a moment later.
        Assert.Equal(("select", volume), (Music.Clip.Name, Music.Volume));
    }

    [Fact]
    public void MusicThatIsWantedAgainWhileItFadesStays()
    {
        var volume = Music.Volume;
        audio.PlayMusicForScene("Battle1v1");
        Wait(0.1f);
        audio.PlayMusicForScene("MainMenu");
        Wait(2);

        Assert.Equal(("main", volume), (Music.Clip!.Name, Music.Volume));
    }

    [Fact]
    public void TheClickThatOpensAPageIsHeardToItsEnd()
    {
        audio.PlayDamage();
        audio.PlayUiClick();
        var load = Scenes.Load("Scenes/Settings");
        while (!load.IsDone)
            Loop.Tick(0.01);

        // The damage sound was cut off by the change of scene, while the click and the music play
        // on.
        Assert.Equal("UiClick", Assert.Single(audio.Node.All<SoundSource>(), source => source.IsPlaying && source != Music).Clip!.Name);
    }

    [Theory]
    [InlineData("0.3", 0.3f)]
    [InlineData("NaN", 0.8f)]
    [InlineData("loud", 0.8f)]
    public void AVolumeThatIsNoNumberCountsAsNotSet(string saved, float volume)
    {
        Preferences.SetString("MusicVolume", saved);
        // The manager from the constructor has read its settings already; after the reset a new
        // one reads the saved text.
        Loop.Reset();
        Assert.Equal(volume, GameAudioManager.EnsureExists().MusicVolume);
        // Preferences survive a reset, so the value would reach later tests.
        Preferences.Delete("MusicVolume");
    }

    private static Sound Sound(string name) => Platform.Sound.Make(name, 100, new float[500]);
}
