namespace Pelwick.Gameplay;

/// <summary>A list on a page: its template once for each thing that it shows. Shown anew, it keeps the rows that it
/// has.</summary>
public sealed class CopiedRows<T>(T template, Node content) where T : Component
{
    private readonly List<T> rows = [];
    private readonly List<object?> shown = [];

    public Members<T> Rows => new(rows);

    public T? RowOf(object? item) => rows.ElementAtOrDefault(shown.IndexOf(item));

    public void Show<TItem>(IReadOnlyList<TItem> items, Action<T, TItem> bind)
    {
        for (var i = rows.Count - 1; i >= items.Count; i--)
        {
            rows[i].Node.Destroy();
            rows.RemoveAt(i);
            shown.RemoveAt(i);
        }
        for (var i = 0; i < items.Count; i++)
        {
            if (i == rows.Count)
            {
                rows.Add(template.Copy(content));
                rows[i].Node.Active = true;
                shown.Add(null);
            }
            if (!Equals(shown[i], items[i]))
            {
                shown[i] = items[i];
                Pointer.Renew(rows[i].Node);
            }
            bind(rows[i], items[i]);
        }
    }
}
