namespace Pelwick.Gameplay;

/// <summary>The details of one seat: its general, skills, cards and state.</summary>
public class PlayerInfoPanel : Component
{
    public virtual void BindSavedReferences()
    {
    }

    public virtual void Hide() => Node.Active = false;
}
