namespace Pelwick.Gameplay;

/// <summary>The draft of the eight-seat identity match.</summary>
public static class JunZhengDraftPages
{
    /// <summary>Its offers are filled up with generals that the player can only look at.</summary>
    public static bool CanSelectCandidate(GeneralId general) => GameSession.CanPick(general);
}
