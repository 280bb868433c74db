namespace Pelwick.Gameplay;

/// <summary>Opens the windows in which a battle asks or shows something.</summary>
public static class BattleWindows
{
    /// <summary>The window lies over the seats, below flying cards, the menu and the result. Without a screen there is none.</summary>
    public static T? Open<T>(string name) where T : Component
    {
        var effects = BattleVfxController.Instance?.Node;
        if ((effects?.Parent ?? UI_MainPanel.Instance?.Node) is not { } parent)
            return null;
        var window = GameplayAssets.Create<T>("UI/" + name, parent);
        if (effects is not null)
            window.Node.Index = effects.Index;
        return window;
    }

    /// <summary>Takes the window away when it cannot be filled: nobody could answer in it, and it would cover the table for good.</summary>
    public static void Fill(Component window, Action fill)
    {
        try
        {
            fill();
        }
        catch
        {
            window.Node.Destroy();
            throw;
        }
    }
}
