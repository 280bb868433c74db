/*
 * Shows the piles of a general in an inspector window that asks for no answer. The Inspect methods
 * check CanInspect, choose title, help text and layout, and hand the card list to ShowPile. There
 * view.Follow runs LayOut at once and again whenever the list differs from what was laid out, so a
 * caller must pass the live list, not a copy, if the window is to keep up.
 */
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
        // Concealed cards are drawn face up for the local player's own pile; without a TurnManager
        // nobody counts as local and they are drawn from behind.
        var reveal = !concealed || owner == TurnManager.Instance?.LocalPlayer;
        ShowPile(owner.playerName + (concealed ? " · 漂泊" : " · 食材"),
            reveal ? "武将牌上的牌，共 {0} 张" : "暗置牌仅持有者可见，共 {0} 张", cards, reveal, grid: false);
    }

    public static void InspectSwallowed(Player? owner)
    {
        if (CanInspect(owner))
            ShowPile(owner.playerName + " · 吞食区", "共 {0} 张牌", owner.swallowedCards, reveal: true, grid: true);
    }

    public static void InspectMelons(Player? owner)
    {
        if (CanInspect(owner))
            ShowPile(owner.playerName + " · 瓜", "武将牌上的瓜 · {0}", owner.pack.melons, reveal: true, grid: true, melons: true);
    }

    public static void InspectDuzuPile(Player? owner)
    {
        if (CanInspect(owner))
        {
            // The doubled braces leave {0} in the text, for Explain to fill with the current
            // count; the pile size is put in now.
            ShowPile(owner.playerName + " · 终结", $"武将牌上的牌 · {{0}}/{Expansion16Controller.DuzuPileSize}",
                owner.pack.duzuPile, reveal: true, grid: false);
        }
    }

    /// <summary>Opens the window and returns; the player closes it. Until then it follows the pile.</summary>
    /// <param name="help">Has {0} where the number of cards belongs.</param>
    public static void ShowPile(string title, string help, List<Card> cards, bool reveal, bool grid, bool melons = false)
    {
        if (BattleWindows.Open<AuthoredPileInspectorView>("PileInspector") is not { } view)
            return;
        GameAudioManager.Instance?.PlayUiClick();
        if (UI_MainPanel.Instance is { } hud)
            hud.inspectedPile = view.Node;
        view.Show(title, "", grid, asks: false);
        view.Close.OnClick(view.Node.Destroy);
        view.Follow(cards, LayOut);

        void LayOut()
        {
            Explain(null);
            view.Empty.Active = cards.Count == 0;
            view.FitGrid(cards.Count);

            var place = grid ? view.Cards : view.Row;
            // Walks over a copy, because destroying a child may change the list of children.
            foreach (var old in place.Children.ToArray())
                old.Destroy();
            var crowded = melons || cards.Count * view.RowSpacing > view.Row.Width;
            // With the default spacing of 215 and span of 1100, a crowded row of 10 steps by 110,
            // while 5 cards would get 220 and are held at 215.
            var step = crowded ? Math.Min(view.RowSpacing, view.RowSpan / Math.Max(1, cards.Count)) : view.RowSpacing;
            var scale = melons && cards.Count > MostLargeMelons ? view.CompactScale : view.LargeScale;
            for (var i = 0; i < cards.Count; i++)
            {
                var face = CardFace(place, cards[i], reveal);
                face.Get<AuthoredCardFaceView>()!.PointedAt = Explain;
                if (grid)
                    continue;
                face.Scale = new(scale);
                // Centres the row on 0: 3 cards at a step of 215 stand at -215, 0 and 215.
                face.Position = new(step * (i - (cards.Count - 1) / 2f), 0);
            }
        }

        void Explain(Card? card)
            => view.Help.Content = card is null ? string.Format(help, cards.Count) : UI_MainPanel.NoteOn(card).Replace("\n", "  ");
    }

    /// <summary>
    /// Refuses while a skill's window or a question is open; a missing UI_MainPanel does not count
    /// as a question. After true, callers may use owner without a null test.
    /// </summary>
    private static bool CanInspect([NotNullWhen(true)] Player? owner)
        => !IsOpen && UI_MainPanel.Instance is not { IsAsked: true } && owner.Exists();
}
