namespace Pelwick.Gameplay;

/// <summary>Shows the local player its role at the start of an identity match.</summary>
public class AuthoredIdentityRevealView : Component
{
    /// <summary>The player has pressed on.</summary>
    public bool Acknowledged { get; protected set; }

    public virtual void Show(Role role)
    {
    }

    public virtual void SetAlpha(float alpha)
    {
    }
}
