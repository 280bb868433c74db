namespace Pelwick.Tests;

/// <summary>Counts the clicks that would be heard.</summary>
public sealed class ClickCounter : GameAudioManager
{
    public int Clicks { get; private set; }

    public override void PlayUiClick() => Clicks++;

    public override void PlayCardSelect() => Clicks++;
}
