namespace Pelwick.Gameplay;

/// <summary>One of ten recruited generals: a card that lies face down until it is turned over.</summary>
public sealed class RecruitRevealView : Component
{
    /// <summary>Of the width that is left while the card stands on its edge.</summary>
    private const float Edge = 0.015f;

    public CanvasGroup group = null!;
    public Node back = null!;
    public Node front = null!;
    public Image portrait = null!;
    public Text title = null!;
    public Node newBorder = null!;
    public Text state = null!;
    public Node duplicate = null!;
    public Text duplicateText = null!;

    /// <summary>Takes the colour of the general's faction.</summary>
    public Image? factionGround;

    private Vector2? homeScale;

    private Vector2 HomeScale => homeScale ??= Node.Scale;

    public void Prepare(ProfileService.RecruitResult result)
    {
        Node.Scale = HomeScale;
        BattlePortraits.FillFrame(portrait, result.Portrait, fitInside: false);
        if (result.General is { } general)
            FactionCatalog.Tint(factionGround, general);
        title.Content = result.GeneralName;
        state.Content = "新武将";
        state.Node.Active = newBorder.Active = result.IsNew;
        duplicate.Active = !result.IsNew;
        duplicateText.Content = $"碎片 +{result.ShardsGained}";
        back.Active = true;
        front.Active = false;
        group.Alpha = 0;
    }

    /// <summary>How far the card has been dealt, from 0 to 1.</summary>
    public void Enter(float phase)
    {
        group.Alpha = phase;
        Node.Scale = HomeScale * (0.88f + 0.12f * Math.Clamp(phase, 0, 1));
    }

    /// <summary>How far the card has been turned over, from 0 to 1.</summary>
    public void Flip(float phase)
    {
        var isFaceUp = phase >= 0.5f;
        back.Active = !isFaceUp;
        front.Active = isFaceUp;
        var width = isFaceUp ? Ease.Smooth(Ease.Share(phase, 0.5f, 1)) : 1 - Ease.Smooth(Ease.Share(phase, 0, 0.5f));
        Node.Scale = HomeScale * new Vector2(Math.Max(width, Edge), 1);
    }
}
