/*
 * Checks playback with a device and without one. The first test lets SDL's disk driver write the
 * output into a file and searches the samples for jumps. The hints that choose the driver and the
 * file must be set before Speakers.Open. The second test measures by ticks of the loop how long a
 * sound lasts.
 */
using System.Runtime.InteropServices;
using SDL;

namespace Pelwick.Tests;

public class SoundTests
{
    /// <summary>Plays into a file and looks for a jump where the end meets the beginning, and where the sound is stopped.</summary>
    [Fact]
    public void ALoopHasNoGapAndEndsWithoutAClick()
    {
        const int Rate = 44100, Period = 100;
        var recording = DataFolder.File("recording.raw");
        SDL3.SDL_SetHintWithPriority(SDL3.SDL_HINT_AUDIO_DRIVER, "disk", SDL_HintPriority.SDL_HINT_OVERRIDE);
        SDL3.SDL_SetHint("SDL_AUDIO_DISK_OUTPUT_FILE", recording);
        // Never near silence, so that it cannot be cut off unheard.
        var wave = Enumerable.Range(0, 44 * Period).Select(i => (2 + MathF.Sin(MathF.Tau * i / Period)) / 4).ToArray();

        Speakers.Open();
        var voice = Speakers.Play(Sound.Make("wave", Rate, wave), volume: 1, loop: true);
        var heard = Array.Empty<short>();
        var isRepeated = SpinWait.SpinUntil(() => (heard = Recorded()).Length > 2 * wave.Length, TimeSpan.FromSeconds(20));
        voice?.Stop();
        var isSilent = SpinWait.SpinUntil(() => (heard = Recorded()) is [.., 0], TimeSpan.FromSeconds(20));
        Speakers.Close();

        Assert.NotNull(voice);
        Assert.True(isRepeated && isSilent, $"{heard.Length} samples were heard.");
        // The sine has an amplitude of a quarter, so it changes by at most 32767 / 4 * tau / 100,
        // about 515 a sample, and a fifth is added as leeway. The wave never falls below a
        // quarter, so a sudden stop would be a jump of at least 8191.
        var steepest = 1.2 * short.MaxValue / 4 * Math.Tau / Period;
        Assert.All(heard.Zip(heard.Skip(1)), pair => Assert.InRange(pair.Second - pair.First, -steepest, steepest));

        // Keeps every second sample, one channel of two, and drops the silence before the sound
        // begins.
        short[] Recorded() => !File.Exists(recording) ? [] : MemoryMarshal.Cast<byte, short>(File.ReadAllBytes(recording)).ToArray()
            .Where((_, i) => i % 2 == 0).SkipWhile(sample => sample == 0).ToArray();
    }

    [Fact]
    public void WithoutADeviceASoundLastsAsLong()
    {
        Loop.Reset();
        var source = new Node("Source").Add<SoundSource>();
        // 1500 samples at 1000 a second last 1.5 seconds, so it still plays after one tick of 1
        // and has ended after the second.
        source.Clip = Sound.Make("silence", 1000, new float[1500]);

        source.Play();
        Loop.Tick(1);
        Assert.True(source.IsPlaying);
        Loop.Tick(1);
        Assert.False(source.IsPlaying);
    }
}
