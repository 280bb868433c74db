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
        => Make(name, seconds, (i, length) => (1 - (float)i / length) * MathF.Sin(MathF.Tau * frequency * i / Rate) * volume);

    /// <summary>White noise without its heights, which swells and fades.</summary>
    private static Sound Noise(string name, float seconds, float volume, int seed)
    {
        var random = new Random(seed);
        var level = 0f;
        return Make(name, seconds, (i, length) =>
        {
            level += (random.NextSingle() * 2 - 1 - level) * 0.18f;
            return MathF.Sin(MathF.PI * i / length) * level * volume;
        });
    }

    private static Sound Thump()
    {
        const float Frequency = 92;
        var random = new Random(91);
        return Make("Damage", 0.16f, (i, length) =>
        {
            var left = 1 - (float)i / length;
            return left * left * (0.34f * MathF.Sin(MathF.Tau * Frequency * i / Rate) + 0.08f * (random.NextSingle() * 2 - 1));
        });
    }

    private static Sound Make(string name, float seconds, Func<int, int, float> sampleAt)
    {
        var samples = new float[(int)MathF.Ceiling(seconds * Rate)];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = sampleAt(i, samples.Length);
        return Sound.Make(name, Rate, samples);
    }
}
