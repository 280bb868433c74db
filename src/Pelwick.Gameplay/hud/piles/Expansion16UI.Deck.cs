namespace Pelwick.Gameplay;

// Cards of the draw pile, put in order by the player.
public static partial class Expansion16UI
{
    /// <summary>Without an answer the cards stay as they lie on the board at that moment; at first all of them are on top.</summary>
    /// <param name="gainLimit">How many of them may be taken into the hand.</param>
    public static IEnumerator ArrangeDeck(Player owner, List<Card> cards, int gainLimit, Action<DeckResult> done)
    {
        var view = BattleWindows.Open<AuthoredDeckArrangeView>("DeckArrange");
        if (view is null || UI_MainPanel.Instance is not { } hud)
        {
            done(new(cards));
            yield break;
        }
        var board = view.Board;
        BattleWindows.Fill(view, () => board.Initialize(view.Canvas, cards, gainLimit));
        view.Confirm.OnClick(() => board.Confirmed = true);
        yield return hud.AskInWindow(owner, view.Node, view.Timer, () => board.Confirmed);
        done(board.Result);
    }

    /// <summary>Where the cards go, each list in its order.</summary>
    public sealed class DeckResult
    {
        /// <summary>On top of the draw pile, the first card uppermost.</summary>
        public readonly List<Card> top = [];

        /// <summary>Into the hand.</summary>
        public readonly List<Card> gained = [];

        /// <summary>Below the draw pile.</summary>
        public readonly List<Card> bottom = [];

        public readonly List<Card> discarded = [];

        public DeckResult()
        {
        }

        public DeckResult(IEnumerable<Card> untouched) => top.AddRange(untouched);

        public List<Card>[] Zones => [top, gained, bottom, discarded];
    }
}
