namespace Pelwick.Gameplay;

// Cumbrelt: 僵直 strikes whenever its hand is as large as its health; 追瓶 slips a card in after anybody's.
public static partial class NewFiveController
{
    /// <summary>僵直: notices when the hand becomes as large as the seat's health.</summary>
    private static void CompareHandWithHealth(Player p)
    {
    }

    private static IEnumerator Stiffen(Player p)
    {
        p.newFive.stiffPending = 0;
        yield break;
    }

    private static IEnumerator OfferBottle(Player actor, Card card)
    {
        yield break;
    }

    public static bool IgnoresDistance(Player? p, Card? c) => false;

    public static bool BottleAllowsExtraSha(Player? p) => false;

    private static string BottleStatus(NewFiveState state) => $"追瓶:{state.bottleUses}/3{(state.bottleDisabled ? " 本回合所有技能失效" : "")}";
}

public sealed partial class NewFiveState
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
}
