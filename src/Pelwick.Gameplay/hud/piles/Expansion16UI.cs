namespace Pelwick.Gameplay;

/// <summary>How skills ask for cards and seats, some in windows of their own, and show what lies on a general.</summary>
public static partial class Expansion16UI
{
    /// <summary>How many windows of skills lie over the table.</summary>
    public static int OpenCount { get; internal set; }

    public static bool IsOpen => OpenCount > 0;

    /// <summary>One card to look at, face up or from behind.</summary>
    public static Node CardFace(Node parent, Card card, bool reveal)
    {
        var face = GameplayAssets.Create<AuthoredCardFaceView>("UI/CardFace", parent);
        face.Bind(card, reveal);
        return face.Node;
    }

    public static IEnumerator SelectCards(Player owner, List<Card> pool, string title, int min, int max, bool differentSuits, Action<List<Card>> done, bool mandatory = false)
    {
        if (pool.Count > 0 && UI_MainPanel.Instance is { } hud)
            yield return hud.SelectSkillCards(owner, pool, title, min, max, differentSuits, done, mandatory: mandatory);
        else
            done([]);
    }

    public static IEnumerator SelectPlayers(Player owner, List<Player> pool, string title, int min, int max, Action<List<Player>> done, bool mandatory = false)
    {
        if (UI_MainPanel.Instance is { } hud)
            yield return hud.SelectSkillTargets(owner, pool, title, min, max, done, mandatory);
        else
            done([]);
    }
}
