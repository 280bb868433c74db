namespace Pelwick.Gameplay;

/// <summary>Tells how many cards the player has left with which he can change a general on offer.</summary>
public sealed class DraftCardStockLabel : Component
{
    public Text Label = null!;

    protected override void Frame()
        => Label.Content = $"换将卡 × {ProfileService.ItemCount(InventoryItemId.GeneralRerollCard)} · 每位候选仅可换1次";
}
