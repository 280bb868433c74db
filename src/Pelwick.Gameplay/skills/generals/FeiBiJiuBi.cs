namespace Pelwick.Gameplay;

// 菲比啾比: a card of each suit does something else to whoever begins a turn; 帝王 collects from a peaceful table.
public static partial class NewGeneralsController
{
    private static IEnumerator OfferFeiBi(Player p)
    {
        yield break;
    }

    /// <summary>帝王, at the end of its turn.</summary>
    private static IEnumerator CollectTribute(Player p)
    {
        yield break;
    }
}
