namespace Pelwick.Gameplay;

/// <summary>Decides which seat panel of a battle scene shows which seat.</summary>
public class AuthoredBattleSeats : Component
{
    public virtual void BindPlayers(TurnManager turns, bool useSummonedLayout)
    {
    }
}
