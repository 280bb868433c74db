namespace Pelwick.Gameplay;

// Ostravel: the partner who shares damage and healing.
public static partial class Expansion16Controller
{
    /// <summary>Offers the holder a partner; without one it stays unbound.</summary>
    public static IEnumerator BindCat(Player p)
    {
        yield break;
    }
}
