/*
 * Plays a short flash and a growing ring over a portrait by recolouring and scaling two images
 * frame by frame.
 */
namespace Pelwick.Gameplay;

/// <summary>The flash and the ring with which the frog's portrait changes.</summary>
public sealed class VerEzSkin : Component
{
    private const float EffectSeconds = 0.8f;

    public Image authoredFlash = null!;
    public Image authoredRing = null!;

    public IEnumerator TransformEffect()
    {
        authoredFlash.Node.Active = authoredRing.Node.Active = true;
        // The finally block hides both images also when the routine is disposed halfway.
        try
        {
            for (var elapsed = 0f; elapsed < EffectSeconds; elapsed += Clock.RealDelta)
            {
                // Runs from 0 up to just below 1. Halfway, the flash has an opacity of 0.4, the
                // ring 0.5 and a scale of 1.65.
                var share = elapsed / EffectSeconds;
                authoredFlash.Color = new(0.9f, 1, 0.45f, (1 - share) * 0.8f);
                authoredRing.Color = new(1, 0.87f, 0.32f, 1 - share);
                authoredRing.Node.Scale = new(0.3f + 2.7f * share);
                yield return null;
            }
        }
        finally
        {
            authoredFlash.Node.Active = authoredRing.Node.Active = false;
        }
    }

    /// <summary>The portrait has no film that could play.</summary>
    public IEnumerator PlayIntro()
    {
        yield break;
    }
}
