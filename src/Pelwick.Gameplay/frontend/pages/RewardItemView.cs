namespace Pelwick.Gameplay;

/// <summary>One thing gained or paid: its icon, name and amount, which can count up while the card grows.</summary>
public class RewardItemView : Component
{
    private static readonly Color Cost = new(1, 0.68f, 0.52f);

    public Image icon = null!;
    public Text amount = null!;
    public Text itemName = null!;

    private int value;
    private Vector2? homeScale;

    public void Bind(RewardIconStrip.Item item, bool animate)
    {
        value = item.Amount;
        Node.Scale = homeScale ??= Node.Scale;
        icon.Picture = item.Icon ?? Load(item.Art);
        icon.Color = icon.Picture is null ? Color.Clear : Color.White;
        itemName.Content = item.Name;
        amount.Color = value >= 0 ? GameUiTheme.SoftGold : Cost;
        amount.Content = animate ? RewardIconStrip.SignedAmount(0, value) : value >= 0 ? $"× {value}" : $"{value}";
    }

    /// <summary>How far the count has come, from 0 to 1.</summary>
    public void Progress(float phase)
    {
        var eased = Ease.Land(phase);
        amount.Content = RewardIconStrip.SignedAmount((int)Math.Round((double)eased * value), value);
        Node.Scale = homeScale!.Value * (0.75f + 0.25f * eased);
    }

    private static Picture? Load(string? art)
        => string.IsNullOrEmpty(art) ? null : BattlePortraits.LoadSprite(art.Contains('/') ? art : $"UI/Progression/{art}");
}
