/*
 * Runs the showing of a used or recast card as one coroutine: sound, arrows to the targets, flight
 * from seat or hand, then picture and labels in the middle until FadeEffect clears them.
 * GetAnimationTargets decides where the arrows point. LayInMiddle and ClearMiddle can also be
 * called on their own, and then the caller decides how long the card lies there. PlayCardEffect
 * borrows the same image and keeps its timer in effectCoroutine.
 */
namespace Pelwick.Gameplay;

// The card that is being used: it flies to the middle of the table and lies there for all to read.
public partial class UI_MainPanel
{
    private const float PlayedFlightSeconds = 0.35f;
    private const float PlayedCardSeconds = 0.8f;

    /// <param name="sourceIndex">Where the card lay in the hand; -1 when it came from elsewhere.</param>
    public virtual IEnumerator AnimatePlayedCard(Card? card, Player? owner, int sourceIndex, List<Player>? targets = null)
        => AnimatePlayedOrRecastCard(card, owner, sourceIndex, targets, showTargets: true);

    public virtual IEnumerator AnimateRecastCard(Card? card, Player? owner, int sourceIndex)
        => AnimatePlayedOrRecastCard(card, owner, sourceIndex, null, showTargets: false);

    /// <summary>The seats at which the arrows of a used card point. Cards that hit everybody else, and the chain, have none.</summary>
    public static List<Player> GetAnimationTargets(Card? card, Player? owner, List<Player>? explicitTargets)
    {
        if (card is null || !owner.Exists() || card.type is CardType.NanManRuQin or CardType.WanJianQiFa or CardType.TieSuoLianHuan)
            return [];

        var isConfused = Expansion16Controller.IsConfusedUse(owner, card);
        var targets = explicitTargets ?? [];
        // Here the given targets are ignored and the seats that CanTarget allows are taken
        // instead. A confused user, or a missing TurnManager, skips this branch and falls through
        // to the later ones. JieDaoShaRen keeps just the first given seat, so A and B become A.
        if (card.type is CardType.TaoYuanJieYi or CardType.WuGuFengDeng && !isConfused && TurnManager.Instance is { } turns)
            targets = turns.players.FindAll(seat => Expansion16Controller.CanTarget(owner, seat));
        else if (card.type == CardType.JieDaoShaRen)
            targets = targets.Take(1).ToList();
        else if (card.RequiresTarget || isConfused)
            targets = targets.FindAll(seat => seat.Exists() && !seat.IsDead && !seat.IsLionForm && !seat.pack.frozen);
        else
            return [];
        // The order follows the seats and not the choosing, and a seat named twice gets one arrow:
        // 4, 2, 4 becomes 2, 4.
        return targets.Distinct().OrderBy(seat => seat.seatIndex).ToList();
    }

    private IEnumerator AnimatePlayedOrRecastCard(Card? card, Player? owner, int sourceIndex, List<Player>? targets, bool showTargets)
    {
        if (card is null || !owner.Exists())
            yield break;
        GameAudioManager.Instance?.PlayCardPlayed(owner);
        HarvestChoicePanel.GiveWay();
        // The arrows grow while the card flies.
        var arrows = showTargets ? BattleVfxController.Instance?.PlayTargetArrowsUntilVisible(owner, GetAnimationTargets(card, owner, targets)) : null;
        // Without a prefab there is no flight and no hand item is looked up or hidden, but the
        // card is still shown in the middle.
        if (CardPrefab is not null)
            yield return FlyToPlayedCardPlace(card, owner, FindHandItem(owner, card, sourceIndex));
        yield return ShowPlayedCard(card);
        // Waits for whatever part of the arrows outlasts the card, so that the caller goes on
        // after both.
        if (arrows is not null)
            yield return arrows;
    }

    private IEnumerator FlyToPlayedCardPlace(Card card, Player owner, UI_CardItem? item)
    {
        var seat = RuntimeBattleLayout.Active ? BattleVfxController.FindPanel(owner)?.Node : null;
        // The first that exists wins: the owner's panel in an active runtime layout, the card's
        // item in the hand, enemyCardSource, and at last this panel itself.
        var start = OnFlightLayer(seat ?? item?.Node ?? enemyCardSource ?? Node);
        var end = OnFlightLayer(PlayedCardPlace);
        var picture = CreateFlyingCard(card, true, "FlyingCard", RevealWidth);
        Hide(item);
        try
        {
            for (var elapsed = 0f; elapsed < PlayedFlightSeconds;)
            {
                elapsed += Clock.Delta;
                // The share is held at 1: after 0.34 s a frame of 0.03 gives 0.37 / 0.35, about
                // 1.06, which counts as 1, the end of the flight.
                picture.LocalPosition = Vector2.Lerp(start, end, Math.Min(elapsed / PlayedFlightSeconds, 1));
                yield return null;
            }
        }
        finally
        {
            picture.Destroy();
        }
    }

    /// <summary>Shows a card in the middle of the table; the panel of a battle without a screen has no such place.</summary>
    private IEnumerator ShowPlayedCard(Card card)
    {
        if (!UserCardEF_Image.Exists())
            yield break;
        LayInMiddle(card);
        yield return FadeEffect();
    }

    /// <summary>The card lies there until the middle is cleared.</summary>
    public void LayInMiddle(Card card)
    {
        if (!UserCardEF_Image.Exists())
            return;
        // Checked before anything is changed, so a missing label does not leave a picture lying
        // there without its name.
        if (!processingCardText.Exists() || !processingCardSuitText.Exists())
            throw new InvalidOperationException("MainPanel is missing its authored played-card labels.");

        UserCardEF_Image.Picture = CardVisualResolver.GetCardSprite(card);
        processingCardText.Content = card.DisplayName;
        processingCardSuitText.Content = card.GetTopLeftText();
        processingCardSuitText.Color = card.Color == CardColor.Red ? new(0.75f, 0.05f, 0.05f) : Color.Black;
        processingCardText.Node.Active = processingCardSuitText.Node.Active = true;
        UserCardEF_Image.Color = Color.White;
    }

    /// <summary>
    /// The image is only made transparent and keeps its picture, which is why LayInMiddle has to
    /// set its colour back to white and switch the labels on again.
    /// </summary>
    public void ClearMiddle()
    {
        if (!UserCardEF_Image.Exists())
            return;
        UserCardEF_Image.Color = Color.White.Alpha(0);
        processingCardText!.Node.Active = processingCardSuitText!.Node.Active = false;
    }

    /// <summary>
    /// The card stays fully visible for the whole time and then goes in one step.
    /// </summary>
    private IEnumerator FadeEffect()
    {
        yield return Wait.Seconds(PlayedCardSeconds);
        ClearMiddle();
    }

    // Nothing here calls what follows.
    public void PlayCardEffect(Picture? sprite, Sound? clip)
    {
        GameAudioManager.Instance?.PlayExternalEffect(clip);
        if (!UserCardEF_Image.Exists())
            return;
        // The timer of an earlier effect would otherwise clear the new picture too soon: one
        // started 0.5 s after the last would be gone after 0.3 s.
        Stop(effectCoroutine);
        UserCardEF_Image.Picture = sprite;
        UserCardEF_Image.Color = Color.White;
        effectCoroutine = Run(FadeEffect());
    }

    private Routine? effectCoroutine;
}
