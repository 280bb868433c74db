namespace Pelwick.Gameplay;

// The blow as one hears it, made when the stage is built.
public sealed partial class SpecialSkillCinematicController
{
    private const int Rate = 22050;
    private const float ImpactSeconds = 0.5f;
    private const float ImpactVolume = 0.55f;

    /// <summary>For awakenings, limited skills and deaths; the ritual sounds like a death.</summary>
    private readonly Sound[] impacts = [MakeImpact(0), MakeImpact(1), MakeImpact(2)];

    /// <param name="kind">A bell that rises, a blow that sinks, or a deeper one.</param>
    private static Sound MakeImpact(int kind)
    {
        var (pitch, rise) = kind switch { 0 => (520, 190), 1 => (260, -90), _ => (170, -90) };
        return Sound.Make($"SkillImpact{kind}", Rate, ImpactSeconds, time =>
        {
            var tone = 0.25f * MathF.Sin(MathF.Tau * (pitch * time + rise * time * time)) + 0.12f * MathF.Sin(MathF.Tau * 2.01f * pitch * time);
            return MathF.Exp(-10 * time) * Math.Min(100 * time, 1) * tone;
        });
    }

    private void PlayImpact(SpecialSkillKind kind)
    {
        var source = Node.Get<SoundSource>()!;
        source.Clip = impacts[Math.Min((int)kind, impacts.Length - 1)];
        source.Volume = GameAudioManager.EnsureExists().EffectsVolume * ImpactVolume;
        source.Play();
    }
}
