namespace Pelwick.Gameplay;

public partial class AuthoredProloguePage
{
    /// <summary>What the wide layout may move, by the names that it knows.</summary>
    public Node? LayoutControl(string key) => key switch
    {
        "Stage" when story.Active => cast.Node,
        "Dialogue" when story.Active => dialogue.Node,
        "SkipStory" when story.Active => skipButton.Node,
        "Rewards" when aftermath.Active => playerName.Node.Parent,
        "SpeakerArt" => speakerPortrait.Node,
        _ => null,
    };
}
