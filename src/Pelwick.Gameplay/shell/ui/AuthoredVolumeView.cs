/*
 * Bind sets the slider and its label, and from then on ValueChanged updates the label and passes
 * the value on.
 */
namespace Pelwick.Gameplay;

/// <summary>A volume, or any other share, with a slider and its value in percent.</summary>
public sealed class AuthoredVolumeView : Component
{
    public Slider slider = null!;
    public Text valueLabel = null!;

    private Action<float>? changed;

    public void Bind(float initial, Action<float> onChanged)
    {
        RequireReferences($"Volume view references are incomplete: {Node.Name}");
        changed = onChanged;
        slider.SetSilently(initial);
        slider.Changed = ValueChanged;
        // The click waits for the release, since one drag can change the value many times.
        slider.Released = () => GameAudioManager.Instance?.PlayUiClick();
        RefreshValue(slider.Value);
    }

    private void ValueChanged(float value)
    {
        RefreshValue(value);
        changed?.Invoke(value);
    }

    /// <summary>
    /// A value of 0.456 becomes 45.6 and shows as 46%.
    /// </summary>
    private void RefreshValue(float value) => valueLabel.Content = $"{MathF.Round(value * 100)}%";
}
