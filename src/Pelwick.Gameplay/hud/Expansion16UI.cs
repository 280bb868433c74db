/*
 * Coroutines of skills yield on these methods and get the result through a callback; the choice of
 * cards itself runs in the main panel.
 */
namespace Pelwick.Gameplay;

/// <summary>The dialogs in which skills ask for cards and seats.</summary>
public static class Expansion16UI
{
    public static IEnumerator SelectCards(Player owner, List<Card> pool, string title, int min, int max, bool differentSuits, Action<List<Card>> done)
    {
        // Without cards or a main panel, done gets an empty list at once, whatever min asks for.
        if (pool.Count > 0 && UI_MainPanel.Instance is { } hud)
            yield return hud.SelectSkillCards(owner, pool, title, min, max, differentSuits, done);
        else
            done([]);
    }

    public static IEnumerator SelectPlayers(Player owner, List<Player> pool, string title, int min, int max, Action<List<Player>> done)
    {
        done([]);
        yield break;
    }
}
