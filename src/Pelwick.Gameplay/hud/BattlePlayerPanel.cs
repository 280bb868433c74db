namespace Pelwick.Gameplay;

/// <summary>One seat as it is seen at the table.</summary>
public class BattlePlayerPanel : Component
{
    public virtual void SetAiTimerProgress(float normalized, bool visible)
    {
    }

    public virtual void SetResponseTimerProgress(float normalized, bool visible)
    {
    }
}
