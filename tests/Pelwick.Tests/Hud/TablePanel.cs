namespace Pelwick.Tests;

/// <summary>The battle screen itself with nothing of its scene but the hand.</summary>
public class TablePanel : UI_MainPanel
{
    public TablePanel()
    {
        authoredView = true;
        CardPrefab = Assets.Load<Template>("UI/CardItem")!;
        CardItemParent = new Node("Hand");
        authoredCardBack = CardPrefab.Create();
    }
}
