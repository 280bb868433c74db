namespace Pelwick.Gameplay;

/// <summary>Which generals a filter of the collection lets through.</summary>
public static class GeneralCollectionFilter
{
    private const int Everybody = 0;
    private const int Owned = 1;

    /// <param name="selectedFaction">Empty for all.</param>
    /// <param name="ownership">All, only owned or only missing generals.</param>
    public static bool Matches(string selectedFaction, int ownership, string faction, bool owned)
        => (selectedFaction == "" || selectedFaction == faction) && (ownership == Everybody || ownership == Owned == owned);
}
