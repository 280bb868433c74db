namespace Pelwick.Gameplay;

/// <summary>The windows of chat and gifts, and what flies over the table.</summary>
public sealed class AuthoredBattleSocialView : Component
{
    /// <summary>What lies round the hand: a <see cref="SocialHandAreaView"/>.</summary>
    public Template HandAreaPrefab = null!;

    /// <summary>Holds chat and gifts.</summary>
    public Node Windows = null!;

    public Node Chat = null!;
    public Text ChatTitle = null!;
    public Button ChatClose = null!;
    public ScrollView LineScroll = null!;
    public Node Lines = null!;
    public AuthoredChoiceButton LineTemplate = null!;
    public InputField Message = null!;
    public Button Send = null!;

    public Node Gifts = null!;
    public Button GiftsClose = null!;
    public Node GiftContent = null!;
    public AuthoredChoiceButton GiftTemplate = null!;

    public Node Targets = null!;
    public Button CancelTargets = null!;
    public Text TargetPrompt = null!;
    public Node TargetContent = null!;
    public Button TargetTemplate = null!;

    public Node Bubble = null!;
    public Text BubbleText = null!;
    public Image EffectTemplate = null!;
}
