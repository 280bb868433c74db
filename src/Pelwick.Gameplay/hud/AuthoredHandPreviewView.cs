namespace Pelwick.Gameplay;

/// <summary>The window in which the cards of a hand lie side by side.</summary>
public sealed class AuthoredHandPreviewView : Component
{
    public Text Hint = null!;
    public ScrollView Scroll = null!;
    public Node Content = null!;
    public AuthoredCardFaceView CardTemplate = null!;
}
