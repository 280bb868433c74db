/*
 * Gives layout code access to the controls of the room page, by property or by a text key.
 */
namespace Pelwick.Gameplay;

// What the wide layout of phones moves.
public sealed partial class AuthoredFriendRoomPage
{
    public Node? CountLayoutRoot => counts[0].Node.Parent;

    public Node? SeatLayoutRoot => seatGrid.Node;

    public void RefreshLayoutData() => Refresh();

    /// <summary>Few seats stand in one row, as tall as two; phones are too low for it.</summary>
    public void ShowRows()
    {
        // A page without a viewport counts as not responsive and may get the single row. One of
        // the two layouts is always active.
        var isOne = FriendRoomState.PlayerCount <= tallSeats.Length && Node.Get<ReleaseViewport>() is not { IsResponsive: true };
        (tallRow.Active, seatGrid.Node.Active) = (isOne, !isOne);
    }

    /// <summary>
    /// Fixed names are tried first, then numbered counts, seats and modes; an unknown key gives
    /// null.
    /// </summary>
    public Node? LayoutControl(string key) => key switch
    {
        "ModeText" => description.Node,
        "FillAll" => fillButton.Node,
        "StartSelect" => startButton.Node,
        _ => Numbered(key, "Count", FewestSeats, counts) ?? Numbered(key, "Seat", 1, seats) ?? ModeControl(key),
    };

    private Node? ModeControl(string key)
    {
        for (var i = 0; i < ModeIds.Length; i++)
        {
            if (key == $"PlayMode{(int)ModeIds[i]}")
                return modes[i].Node;
        }
        return null;
    }

    /// <summary>
    /// The number in the key starts at first: "Seat1" is seats[0], and "Count" with FewestSeats is
    /// counts[0].
    /// </summary>
    private static Node? Numbered(string key, string name, int first, Component[] controls)
    {
        for (var i = 0; i < controls.Length; i++)
        {
            if (key == $"{name}{i + first}")
                return controls[i].Node;
        }
        return null;
    }
}
