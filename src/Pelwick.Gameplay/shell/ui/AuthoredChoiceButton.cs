/*
 * Bind sets caption, look, availability and click in one call, and the selection is not stored, so
 * a change of choice needs another Bind.
 */
namespace Pelwick.Gameplay;

/// <summary>One of several things to choose from; it shows whether it is the chosen one.</summary>
public sealed class AuthoredChoiceButton : Component
{
    public Button button = null!;
    public Text caption = null!;
    public string selectedCaptionFormat = "{0} ●";
    public bool tintSelection;
    public Color normalColor = Color.White;
    public Color selectedColor = Color.White;
    public Picture? normalSprite;
    public Picture? selectedSprite;

    public void Bind(string text, Action? choose, bool selected, bool available = true)
    {
        caption.Content = selected ? string.Format(selectedCaptionFormat, text) : text;
        if (button.Node.Get<Image>() is { } image)
            Show(image, selected);
        button.Interactable = available;
        // A row can be bound again, so a null choice must clear the handler that an earlier Bind
        // left.
        if (choose is null)
            button.Clicked = null;
        else
            button.OnClick(choose);
    }

    private void Show(Image image, bool selected)
    {
        if (tintSelection)
            image.Color = selected ? selectedColor : normalColor;
        if (normalSprite is not null && selectedSprite is not null)
            caption.Color = selected ? GameUiTheme.InkText : GameUiTheme.WarmWhite;
        // A chosen row without a picture of its own falls back to the normal one; with neither,
        // the image keeps what it has.
        if ((selected ? selectedSprite ?? normalSprite : normalSprite) is { } picture)
            image.Picture = picture;
    }
}
