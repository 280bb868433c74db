namespace Pelwick.Gameplay;

/// <summary>One game mode as a large button, with the player's standing in it.</summary>
public sealed class ModeCardView : Component
{
    public GameMode mode;
    public Button cardButton = null!;
    public Button selectButton = null!;
    public Text status = null!;

    public void Bind()
    {
        RequireReferences($"Mode card references are incomplete: {Node.Name}");
        if (ProfileService.IsRankedMode(mode))
            status.Content = $"段位 {ProfileService.GetRankTitle(mode)}  ·  积分 {ProfileService.GetRank(mode)?.score ?? 0}";
        cardButton.OnClick(Select);
        selectButton.OnClick(Select);
    }

    public void Select()
    {
        // The room is set up before its match is, and the story is not chosen here.
        if (mode == GameMode.FriendRoom)
            GameSession.Load(GameSession.FriendRoomScene);
        else if (mode != GameMode.Prologue)
            GameSession.SelectMode(mode);
    }
}
