namespace Pelwick.Gameplay;

/// <summary>What the skills of the last wave of generals remember on one seat, for one battle.</summary>
public sealed class NewFiveState
{
    // 僵直 and 追瓶.
    /// <summary>The hand held as many cards as the seat has health when it was last looked at.</summary>
    public bool equalHand;

    /// <summary>僵直 has struck this turn: every skill of the seat rests.</summary>
    public bool bottleDisabled;
    public bool bottleChoosing;
    public int stiffPending;
    public int bottleUses;

    /// <summary>The card whose use ignores distance.</summary>
    public Card? distanceCard;
    public Card? bottleResolving;

    // 烂姜 and 驱车.
    public bool gingerUsed;
    public bool drivingReady;
    public int drivingPending;

    /// <summary>
    /// Suits seen on their way to the discard pile during the holder's turn. Single suits are never taken out, so the
    /// set lists them in the order in which they came.
    /// </summary>
    public readonly HashSet<CardSuit> drivingSuits = [];

    // 赴阉 and 王之蔑视.
    public bool fuyanUsed;
    public bool fuyanActive;

    /// <summary>赴阉 keeps the dying seat in play.</summary>
    public bool sustainedDying;

    /// <summary>Extra attacks in every turn for the rest of the battle.</summary>
    public int fuyanSha;

    /// <summary>The part of this turn's extra attacks that came from <see cref="fuyanSha"/>.</summary>
    public int fuyanTurnSha;
    public int contemptRange;

    /// <summary>How much of <see cref="contemptRange"/> each holder of 王之蔑视 gave.</summary>
    public readonly Dictionary<Player, int> contemptSources = [];

    // 凶悍 and 博弈.
    public bool fierceYinResolving;
    public bool teddyYang = true;
    public int wagerUses;
    public int wagerBonus;

    /// <summary>At the start of every turn, on every seat.</summary>
    public void ResetTurn()
    {
        wagerUses = wagerBonus = bottleUses = drivingPending = 0;
        gingerUsed = drivingReady = equalHand = bottleDisabled = false;
        drivingSuits.Clear();
    }
}
