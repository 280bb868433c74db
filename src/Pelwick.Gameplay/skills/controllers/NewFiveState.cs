namespace Pelwick.Gameplay;

/// <summary>What the skills of the last wave of generals remember on one seat, for one battle.</summary>
public sealed partial class NewFiveState
{
    /// <summary>At the start of every turn, on every seat.</summary>
    public void ResetTurn() => SkillMemoryAttribute.Forget<ThisTurnAttribute>(this);
}
