/*
 * Shows one item of the bag in two steps. Bind writes what belongs to the item itself and its
 * click; Refresh writes what changes while the bag is open: amount, selection and visibility. Bind
 * leaves those alone, so a newly bound card needs a Refresh as well.
 */
namespace Pelwick.Gameplay;

/// <summary>One kind of thing in the bag, and how many the player has.</summary>
public sealed class InventoryItemView : Component
{
    public Button button = null!;
    public Graphic background = null!;
    public Image art = null!;
    public Text title = null!;
    public Text summary = null!;
    public Text amount = null!;
    public Node selectedRail = null!;
    public Color normalColor = new(0.072f, 0.085f, 0.079f, 0.96f);
    public Color selectedColor = new(0.19f, 0.15f, 0.09f, 0.98f);

    public void Bind(string name, string detail, Picture? sprite, Action selected)
    {
        title.Content = name;
        summary.Content = detail;
        art.Picture = sprite;
        button.OnClick(selected);
    }

    public void Refresh(int count, bool selected, bool visible)
    {
        amount.Content = $"× {count}";
        background.Color = selected ? selectedColor : normalColor;
        selectedRail.Active = selected;
        title.Color = selected ? GameUiTheme.SoftGold : GameUiTheme.WarmWhite;
        // Hides the card but keeps its binding, so a later Refresh can bring it back.
        Node.Active = visible;
    }
}
