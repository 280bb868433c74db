namespace Pelwick.Gameplay;

/// <summary>One seat as it is seen at the table.</summary>
public class BattlePlayerPanel : Component
{
    [NonSerialized]
    public Player? player;

    /// <summary>The panel's place in its scene, 1 for the local seat's.</summary>
    public int sceneLayoutSlot = -1;

    /// <summary>Seats that joined during the battle have moved the others.</summary>
    [field: NonSerialized]
    public bool UsesSummonedSeatLayout { get; private set; }

    public virtual void Initialize(Player owner, bool ally, bool seatLayout, bool preserveAuthoredLayout) => BindPlayer(owner);

    public virtual void BindSavedReferences()
    {
    }

    public virtual void BindPlayer(Player? owner) => player = owner;

    public virtual void ApplySummonedSeatLayout() => UsesSummonedSeatLayout = true;

    public virtual void SetAiTimerProgress(float normalized, bool visible)
    {
    }

    public virtual void SetResponseTimerProgress(float normalized, bool visible)
    {
    }
}
