namespace Pelwick.Gameplay;

/// <summary>
/// The effect layer over the battle: arrows, numbers, plaques, arrivals. It shows what has happened and changes nothing;
/// without it the battle goes on without effects. All of it runs on real time.
/// </summary>
public partial class BattleVfxController : Singleton<BattleVfxController>
{
    /// <summary>Holds the effects and flying cards. What opens over the table lies beside it.</summary>
    public Node EffectLayer => overlay;

    public Node overlay => Node;

    /// <summary>The player has not switched the battle's animations off.</summary>
    internal static bool HasMotion
    {
        get => Preferences.GetInt("BattleAnimation", 1) != 0;
        set => Preferences.SetInt("BattleAnimation", value ? 1 : 0);
    }

    /// <summary>The seat panel that shows a player at present, or none.</summary>
    public static BattlePlayerPanel? FindPanel(Player? player) => BattlePlayerPanel.Of(player);

    protected override void Wake()
    {
        base.Wake();
        // Chained seats wear their own chains.
        foreach (var chains in Node.Components.Where(part => part is ChainLineOverlay or ChainLinkGraphic))
            chains.Enabled = false;
    }

    protected override void OnDisable()
    {
        // Every effect removes itself when its routine ends.
        StopAll();
        ForgetTargetArrows();
        nextStrikes.Clear();
    }

    /// <summary>The middle of something on the screen, in the layer's own units.</summary>
    private Vector2 OnLayer(Node place) => overlay.ToLocal(place.ToWorld(place.Rect.Center));

    // Nothing here calls what follows.
    public static BattleVfxController Create(Node canvasRoot)
        => GameplayAssets.Create<BattleVfxController>("UI/Effects/BattleVfxRoot", canvasRoot);

    public void PlaySkillName(Player? user, string skillName, Color color, string? voiceCue = null)
        => SkillPresentation.Activate(user, skillName, color, voiceCue);
}
