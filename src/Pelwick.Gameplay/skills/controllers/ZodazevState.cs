namespace Pelwick.Gameplay;

/// <summary>Who holds which title of one owner.</summary>
public sealed class ZodazevState(Player owner)
{
    /// <summary>Those that the owner hands out, in the order in which everything goes through them.</summary>
    public static readonly ZodazevTitle[] GivenTitles = [ZodazevTitle.Doloris, ZodazevTitle.Mortis, ZodazevTitle.Timoris, ZodazevTitle.Amoris];

    public Player Owner { get; } = owner;

    public bool Awakened { get; set; }

    public bool Reassembled { get; set; }
}
