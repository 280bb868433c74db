/*
 * Builds the hit and banner sounds from formulas that give one sample for each time t. The main
 * file asks for each sound once and keeps it. Fixed numbers for each grade or index, and a noise
 * source with a fixed seed, make the results repeatable.
 */
namespace Pelwick.Gameplay;

// The sounds of blows and banners are computed, so that each sounds the same every time.
public sealed partial class CombatFeedbackController
{
    private const int Rate = 22050;

    /// <param name="grade">1 to 3, the heavier the deeper and longer.</param>
    private static Sound MakeImpactCue(int grade)
    {
        var (seconds, decay, tone, noiseDecay, toneGain, noiseGain) = grade switch
        {
            1 => (0.17f, 23, 703.7168f, 55, 0.38f, 0.17f),
            2 => (0.27f, 15, 452.3893f, 37, 0.56f, 0.3f),
            _ => (0.38f, 11, 301.5929f, 37, 0.56f, 0.3f),
        };
        var noise = new Random(grade + 71);
        return Sound.Make("CombatHit" + grade, Rate, seconds, t =>
        {
            var blow = toneGain * MathF.Sin(tone * t) + noiseGain * MathF.Exp(-noiseDecay * t) * (noise.NextSingle() * 2 - 1);
            var ring = grade == 3 ? 0.16f * MathF.Sin(1947.787f * t) * MathF.Exp(-13 * t) : 0;
            return MathF.Exp(-decay * t) * blow + ring;
        });
    }

    /// <summary>The more kills, the higher.</summary>
    private static Sound MakeAnnouncementCue(int index)
    {
        var (seconds, pitch, shimmer) = index == Frenzy ? (0.42f, 185, 339.292f) : (0.24f + 0.035f * index, 350 + 38 * index, 584.3362f);
        return Sound.Make("CombatAnnouncement" + index, Rate, seconds, t =>
        {
            // Since t also stands in the factor, the pitch falls from 1.14 to 0.86 of its value:
            // for one kill, 388 glides from about 442 to 334 Hz.
            var phase = MathF.Tau * pitch * (1.14f - 0.14f * t / seconds) * t;
            var chord = 0.18f * MathF.Sin(shimmer * t) + 0.22f * (MathF.Sin(phase) + 0.52f * MathF.Sin(1.5f * phase));
            return MathF.Pow(Math.Max(1 - t / seconds, 0), 1.4f) * Math.Min(70 * t, 1) * chord;
        });
    }
}
