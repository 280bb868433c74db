namespace Pelwick.Gameplay;

/// <summary>How long it still rains.</summary>
public sealed class RainWeather : Component
{
    public Image Fill = null!;
    public Text seconds = null!;

    /// <summary>A rain that was lengthened beyond its usual time shows a full bar.</summary>
    public void Show(float left, float usual)
    {
        Fill.FillAmount = left / usual;
        seconds.Content = SeatTexts.Join(((int)MathF.Ceiling(left)).ToString(), "秒");
    }
}
