/*
 * Fills the table with computer seats and gives the seats their index, side, name and general.
 * AssignSeatsTeamsAndGenerals picks one of three ways by gameMode, and they all write to the
 * shared players list, whose order is the turn order. The friend room way depends on its sequence:
 * places first, then generals and sides, which are looked up by seat index, and names last.
 * EnsureUniqueStartingGenerals replaces duplicates among generals already dealt, so it has to run
 * after the assignment.
 */
namespace Pelwick.Gameplay;

// Who sits where, on which side, under which name and with which general, before the first match of a scene.
public partial class TurnManager
{
    /// <summary>
    /// Heroes stand before opponents, and the index here is also the index in players:
    /// AssignStorySeats splits the sides by that order.
    /// </summary>
    private static readonly GeneralId[] StoryCast = [.. GeneralCatalog.StoryHeroes, .. GeneralCatalog.StoryOpponents];

    /// <summary>
    /// Only tops up a table that has somebody: an empty list stays empty and a longer one is not
    /// cut. With one player and a required count of 3 it adds AI_Player_2 and AI_Player_3.
    /// </summary>
    private void EnsurePlayerCount(int requiredCount)
    {
        while (players.Count > 0 && players.Count < requiredCount)
        {
            var seat = new Node($"AI_Player_{players.Count + 1}", Node).Add<Player>();
            seat.isAI = true;
            players.Add(seat);
        }
    }

    private void AssignSeatsTeamsAndGenerals()
    {
        if (players.Count == 0)
            return;
        switch (gameMode)
        {
            case GameMode.Duel:
                AssignDuelSeats();
                break;
            case GameMode.Prologue:
                AssignStorySeats();
                break;
            default:
                AssignFriendRoomSeats();
                break;
        }
    }

    private void AssignDuelSeats()
    {
        for (var i = 0; i < players.Count; i++)
        {
            var seat = players[i];
            seat.seatIndex = i + 1;
            seat.teamId = TeamId.None;
            seat.playerName = seat.isAI ? "敌方玩家" : "本地玩家";
        }

        // Without a selection the human keeps the general already on the seat, and that one is
        // kept from the opponent below.
        var human = players.Find(seat => !seat.isAI);
        if (human is not null && GameSession.HasGeneralSelection)
            human.generalId = GameSession.SelectedGeneral;
        if (players.Find(seat => seat.isAI) is not { } opponent)
            return;
        var pool = GeneralCatalog.CreateSelectablePool();
        pool.Remove(human?.generalId ?? GeneralId.Tarnovel);
        opponent.generalId = Chance.Pick(pool);
    }

    private void AssignStorySeats()
    {
        // The shorter of table and cast sets the end, so seats beyond the cast stay as they were.
        // The first seat becomes the human one whatever isAI said before.
        for (var i = 0; i < Math.Min(players.Count, StoryCast.Length); i++)
        {
            var seat = players[i];
            seat.isAI = i > 0;
            seat.seatIndex = i + 1;
            seat.teamId = i < GeneralCatalog.StoryHeroes.Length ? TeamId.ShuA : TeamId.ShuB;
            seat.generalId = StoryCast[i];
            seat.playerName = GeneralCatalog.Get(StoryCast[i]).Name;
        }
        LocalPlayer = players[0];
    }

    /// <summary>The friend room, and all other games that are seated like one.</summary>
    private void AssignFriendRoomSeats()
    {
        var local = LocalPlayer!;
        local.isAI = false;
        // Must come before the generals and sides, since both are looked up by the seatIndex that
        // is set here.
        SeatAround(local);
        DealGenerals(local);

        FriendRoomState.EnsureRoom();
        local.profileLevel = ProfileService.Data.accountLevel;
        var mode = ModeDefinition.Of(gameMode);
        foreach (var seat in players)
            seat.teamId = mode.SideOf(seat.seatIndex);
        // Outside GameMode.FriendRoom the list is empty, so no seat takes a guest's name. Solo
        // play and hidden roles get neutral names, which give no side away.
        NameFriendRoomSeats(
            local, gameMode == GameMode.FriendRoom ? FriendRoomState.SeatedBots : [], knowsSides: mode.Play != RoomPlayMode.Solo && !HasHiddenRoles);
    }

    private void NameFriendRoomSeats(Player local, List<FriendRoomState.BotProfile> bots, bool knowsSides)
    {
        // Counts guests used, not seats, because the local seat takes none. With the local player
        // second of three, seat 1 gets bots[0] and seat 3 gets bots[1].
        var named = 0;
        foreach (var seat in players)
        {
            if (seat == local)
            {
                seat.playerName = "本地玩家";
            }
            else if (named < bots.Count)
            {
                seat.playerName = bots[named].Nickname;
                seat.profileLevel = bots[named].Level;
                // The seat may have been drawn before its guest came.
                PlayerAppearance.Of(seat)?.Fill(seat);
                named++;
            }
            else if (!knowsSides)
            {
                seat.NameBySeat("玩家");
            }
            else if (!TeamRules.AreAllies(local, seat))
            {
                seat.NameBySeat("敌方");
            }
            else if (players.Count <= 4)
            {
                seat.playerName = "我方队友";
            }
            else
            {
                seat.NameBySeat("队友");
            }
        }
    }

    /// <summary>Puts the local player on the chosen place, the others around it, and numbers the seats.</summary>
    private void SeatAround(Player local)
    {
        players.Remove(local);
        if (gameMode == GameMode.Team2v2)
            Chance.Shuffle(players);
        // The chosen seat counts from 1, and players lacks the local one here. With three others a
        // choice of 0 gives index 0, 3 gives index 2, and 9 is clamped to 4, the end of the list.
        players.Insert(Math.Clamp(GameSession.SelectedLocalSeat, 1, players.Count + 1) - 1, local);
        for (var i = 0; i < players.Count; i++)
            players[i].seatIndex = i + 1;
    }

    /// <summary>Chosen and prepared generals first; others fill the rest of the table.</summary>
    private void DealGenerals(Player local)
    {
        // Runs parallel to players; null marks a seat for which nothing was chosen or prepared.
        var chosen = players.ConvertAll(seat => seat == local && GameSession.HasGeneralSelection
            ? GameSession.SelectedGeneral
            : PreparedGeneral(seat.seatIndex));
        var pool = GeneralCatalog.CreateSelectablePool();
        pool.RemoveAll(general => chosen.Contains(general));
        Chance.Shuffle(pool);
        var dealt = 0;
        // Only a null takes from the shuffled pool, so null, X, null becomes pool[0], X, pool[1].
        // The pool must hold at least as many generals as there are nulls.
        for (var i = 0; i < players.Count; i++)
            players[i].generalId = chosen[i] ?? pool[dealt++];
    }

    private GeneralId? PreparedGeneral(int seatIndex)
    {
        if (!ModeDefinition.Of(gameMode).IsRanked)
            return GameSession.GeneralForBattleSeat(seatIndex);
        return seatIndex == GameSession.RankedAllySeat ? GameSession.RankedAllyGeneral : null;
    }

    /// <summary>No two seats start with the same general, except where both have been chosen by name.</summary>
    private void EnsureUniqueStartingGenerals()
    {
        var chosen = players.FindAll(seat => seat == LocalPlayer
            || (gameMode == GameMode.FriendRoom && GameSession.ExplicitFriendRoomGeneralForSeat(seat.seatIndex) is not null));
        // Filled before the loop, so that a seat early in the list gives way to a chosen seat
        // further on that has the same general.
        var used = chosen.ConvertAll(seat => seat.generalId).ToHashSet();
        var spare = GeneralCatalog.CreateSelectablePool();
        // Leaves out what anybody holds now, so a replacement cannot collide with a seat the loop
        // has not reached yet.
        spare.RemoveAll(general => players.Exists(seat => seat.generalId == general));

        foreach (var seat in players)
        {
            // Add returns false when the general is already taken; only then does an unchosen seat
            // get a new one.
            if (chosen.Contains(seat) || used.Add(seat.generalId))
                continue;
            if (spare.Count == 0)
                throw new InvalidOperationException("没有足够的不同武将分配给全部玩家。");
            seat.generalId = Chance.Pick(spare);
            spare.Remove(seat.generalId);
            used.Add(seat.generalId);
        }
    }
}
