namespace Pelwick.Gameplay;

/// <summary>Shows the local player its role at the start of an identity match.</summary>
public sealed class AuthoredIdentityRevealView : Component
{
    public CanvasGroup group = null!;
    public Text Role = null!;
    public Text Goal = null!;
    public Image emblem = null!;
    public Button Continue = null!;

    /// <summary>The player has pressed on.</summary>
    public bool Acknowledged { get; private set; }

    public void Show(Role role)
    {
        Role.Content = RoleRules.RoleName(role);
        Role.Color = RoleRules.RoleColor(role);
        Goal.Content = RoleRules.RoleGoalText(role);
        emblem.Picture = GameplayAssets.Load<Picture>($"Pieces/role-{role.ToString().ToLowerInvariant()}");
        Continue.OnClick(() => Acknowledged = true);
    }

    public void SetAlpha(float alpha) => group.Alpha = alpha;
}
