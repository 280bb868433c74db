/*
 * Computes short sounds sample by sample from a function of time in seconds, once when the class
 * is initialised, so they need no files. The noises use fixed seeds and therefore draw the same
 * random numbers in every run.
 */
namespace Pelwick.Gameplay;

// Sounds that are computed: the click, the blow, and stand-ins for files that may be missing.
public partial class GameAudioManager
{
    private const int Rate = 44100;

    private static readonly Sound UiClickClip = Tone("UiClick", 0.045f, 1050, 0.16f);
    private static readonly Sound DrawClip = Noise("DrawCards", 0.12f, 0.12f, 37);
    private static readonly Sound CardPlayFallback = Noise("PlayCard", 0.095f, 0.16f, 59);
    private static readonly Sound CardDiscardFallback = Noise("DiscardCard", 0.11f, 0.14f, 73);
    private static readonly Sound DamageClip = Thump();

    private static Sound Tone(string name, float seconds, float frequency, float volume)
        => Sound.Make(name, Rate, seconds, time => (1 - time / seconds) * MathF.Sin(MathF.Tau * frequency * time) * volume);

    /// <summary>White noise without its heights, which swells and fades.</summary>
    private static Sound Noise(string name, float seconds, float volume, int seed)
    {
        var random = new Random(seed);
        var level = 0f;
        return Sound.Make(name, Rate, seconds, time =>
        {
            // Each sample moves 18% of the way towards a new random value, which smooths out quick
            // changes. The level carries over between calls, so the result depends on their order.
            level += (random.NextSingle() * 2 - 1 - level) * 0.18f;
            return MathF.Sin(MathF.PI * time / seconds) * level * volume;
        });
    }

    private static Sound Thump()
    {
        const float Frequency = 92, Seconds = 0.16f;
        var random = new Random(91);
        return Sound.Make("Damage", Rate, Seconds, time =>
        {
            // Squaring makes the blow die away quickly: halfway through, a quarter of its strength
            // is left.
            var left = 1 - time / Seconds;
            return left * left * (0.34f * MathF.Sin(MathF.Tau * Frequency * time) + 0.08f * (random.NextSingle() * 2 - 1));
        });
    }
}
