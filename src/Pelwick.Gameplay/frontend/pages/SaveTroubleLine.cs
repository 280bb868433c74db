namespace Pelwick.Gameplay;

/// <summary>The line that tells the player why his progress is not kept or a save cannot be read, for as long as that is so.</summary>
public sealed class SaveTroubleLine : Component
{
    protected override void OnEnable()
    {
        ProfileSaveSlots.TroubleChanged += Show;
        Show();
    }

    protected override void OnDisable() => ProfileSaveSlots.TroubleChanged -= Show;

    private void Show() => Node.Get<Text>()!.Content = ProfileSaveSlots.Trouble ?? "";
}
