namespace Pelwick.Gameplay;

/// <summary>Who holds which title of one owner.</summary>
public sealed class ZodazevState(Player owner)
{
    public Player Owner { get; } = owner;

    public bool Awakened { get; set; }

    public bool Reassembled { get; set; }
}
