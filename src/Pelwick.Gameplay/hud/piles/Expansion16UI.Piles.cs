using System.Diagnostics.CodeAnalysis;

namespace Pelwick.Gameplay;

// What lies on a general, to look at. Only one such window is open at a time.
public static partial class Expansion16UI
{
    /// <summary>From how many melons on a row of them is drawn smaller.</summary>
    private const int MostLargeMelons = 5;

    /// <summary>The ingredients, or the cards that only their owner may see.</summary>
    public static void InspectPile(Player? owner, bool concealed)
    {
        if (!CanInspect(owner))
            return;
        var cards = concealed ? owner.pack.concealed : owner.pack.ingredients;
        var reveal = !concealed || owner == TurnManager.Instance?.LocalPlayer;
        ShowPile(owner.playerName + (concealed ? " · 漂泊" : " · 食材"),
            reveal ? $"武将牌上的牌，共 {cards.Count} 张" : $"暗置牌仅持有者可见，共 {cards.Count} 张", cards, reveal, grid: false);
    }

    public static void InspectSwallowed(Player? owner)
    {
        if (CanInspect(owner))
            ShowPile(owner.playerName + " · 吞食区", $"共 {owner.SwallowedCount} 张牌", owner.swallowedCards, reveal: true, grid: true);
    }

    public static void InspectMelons(Player? owner)
    {
        if (CanInspect(owner))
            ShowPile(owner.playerName + " · 瓜", $"武将牌上的瓜 · {owner.pack.melons.Count}", owner.pack.melons, reveal: true, grid: true, melons: true);
    }

    public static void InspectDuzuPile(Player? owner)
    {
        if (CanInspect(owner))
            ShowPile(owner.playerName + " · 终结", $"武将牌上的牌 · {owner.pack.duzuPile.Count}/5", owner.pack.duzuPile, reveal: true, grid: false);
    }

    /// <summary>Opens the window and returns; the player closes it.</summary>
    public static void ShowPile(string title, string help, List<Card> cards, bool reveal, bool grid, bool melons = false)
    {
        if (BattleWindows.Open<AuthoredPileInspectorView>("PileInspector") is not { } view)
            return;
        if (UI_MainPanel.Instance is { } hud)
            hud.inspectedPile = view.Node;
        view.Show(title, help, grid, asks: false);
        view.Empty.Active = cards.Count == 0;
        view.Close.Clicked = view.Node.Destroy;
        view.FitGrid(cards.Count);

        var crowded = melons || cards.Count * view.RowSpacing > view.Row.Width;
        var step = crowded ? Math.Min(view.RowSpacing, view.RowSpan / Math.Max(1, cards.Count)) : view.RowSpacing;
        var scale = melons && cards.Count > MostLargeMelons ? view.CompactScale : view.LargeScale;
        for (var i = 0; i < cards.Count; i++)
        {
            var face = CardFace(grid ? view.Cards : view.Row, cards[i], reveal);
            if (grid)
                continue;
            face.Scale = new(scale);
            face.Position = new(step * (i - (cards.Count - 1) / 2f), 0);
        }
    }

    private static bool CanInspect([NotNullWhen(true)] Player? owner)
        => !IsOpen && UI_MainPanel.Instance is not { IsAsked: true } && owner.Exists();
}
