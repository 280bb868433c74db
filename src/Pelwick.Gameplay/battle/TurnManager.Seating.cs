namespace Pelwick.Gameplay;

// Who sits where, on which side, under which name and with which general, before the first match of a scene.
public partial class TurnManager
{
    private static readonly GeneralId[] StoryCast = [.. GeneralCatalog.StoryHeroes, .. GeneralCatalog.StoryOpponents];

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
            case GameMode.FriendRoom or GameMode.Landlord or GameMode.JunZheng:
                AssignFriendRoomSeats();
                break;
            case GameMode.Team2v2:
                AssignTeamSeats();
                break;
            case GameMode.Prologue:
                AssignStorySeats();
                break;
            default:
                AssignDuelSeats();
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

        var human = players.Find(seat => !seat.isAI);
        if (human is not null && GameSession.HasGeneralSelection)
            human.generalId = GameSession.SelectedGeneral;
        if (players.Find(seat => seat.isAI) is not { } opponent)
            return;
        var pool = GeneralCatalog.CreateSelectablePool();
        pool.Remove(human?.generalId ?? GeneralId.Tarnovel);
        opponent.generalId = Chance.Pick(pool);
    }

    private void AssignTeamSeats()
    {
        var others = TakeLocalSeat(out var local);
        Chance.Shuffle(others);
        SeatAround(local, others[..Math.Min(others.Count, 3)]);

        DealGenerals(local, CreatePoolWithout(GameSession.RankedAllyGeneral));

        foreach (var seat in players)
        {
            seat.teamId = TeamRules.TeamForSeat(seat.seatIndex);
            if (seat == local)
                seat.playerName = "本地玩家";
            else if (TeamRules.ArePairedSeats(local.seatIndex, seat.seatIndex))
                seat.playerName = "我方队友";
            else
                seat.NameBySeat("敌方");
        }
    }

    private void AssignStorySeats()
    {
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

    /// <summary>The friend room, and the landlord and eight-seat games that are seated like one.</summary>
    private void AssignFriendRoomSeats()
    {
        var others = TakeLocalSeat(out var local);
        local.isAI = false;
        SeatAround(local, others);

        var inRoom = gameMode == GameMode.FriendRoom;
        var pool = CreatePoolWithout(gameMode switch
        {
            GameMode.Landlord => GameSession.RankedAllyGeneral,
            GameMode.JunZheng => GameSession.GeneralForBattleSeat(1),
            _ => null,
        });
        if (inRoom)
            pool.RemoveAll(general => FriendRoomState.Seats.Exists(seat => seat.Bot is not null && seat.SelectedGeneral == general));
        DealGenerals(local, pool.Count > 0 ? pool : GeneralCatalog.CreateSelectablePool());

        FriendRoomState.EnsureRoom();
        local.profileLevel = ProfileService.Data.accountLevel;
        foreach (var seat in players)
            seat.teamId = FriendRoomSide(seat.seatIndex);
        NameFriendRoomSeats(local, inRoom ? FriendRoomState.SeatedBots : []);
    }

    private bool IsSoloRoom => gameMode == GameMode.FriendRoom && FriendRoomState.PlayMode == RoomPlayMode.Solo;

    private TeamId FriendRoomSide(int seatIndex)
    {
        if (LandlordRules.IsMode(gameMode))
            return seatIndex == 1 ? TeamId.ShuA : TeamId.ShuB;
        if (FriendRoomState.PlayMode == RoomPlayMode.Identity)
            return TeamId.None;
        return IsSoloRoom ? (TeamId)seatIndex : TeamRules.TeamForSeat(seatIndex, players.Count);
    }

    private void NameFriendRoomSeats(Player local, List<FriendRoomState.BotProfile> bots)
    {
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
            else if (IsSoloRoom)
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

    private List<Player> TakeLocalSeat(out Player local)
    {
        var human = players.Find(seat => !seat.isAI) ?? players[0];
        local = human;
        return players.FindAll(seat => seat != human);
    }

    /// <summary>Puts the local player on the chosen place, the others around it in their order, and numbers the seats.</summary>
    private void SeatAround(Player local, List<Player> others)
    {
        var place = Math.Clamp(GameSession.SelectedLocalSeat, 1, others.Count + 1);
        players = [.. others];
        players.Insert(place - 1, local);
        for (var i = 0; i < players.Count; i++)
            players[i].seatIndex = i + 1;
        LocalPlayer = local;
    }

    /// <summary>Shuffled, without the human's choice and one other general that is spoken for.</summary>
    private static List<GeneralId> CreatePoolWithout(GeneralId? taken)
    {
        var pool = GeneralCatalog.CreateSelectablePool();
        if (GameSession.HasGeneralSelection)
            pool.Remove(GameSession.SelectedGeneral);
        if (taken is { } general)
            pool.Remove(general);
        Chance.Shuffle(pool);
        return pool;
    }

    /// <summary>Chosen and prepared generals first; the pool fills the other seats.</summary>
    private void DealGenerals(Player local, List<GeneralId> pool)
    {
        var dealt = 0;
        foreach (var seat in players)
        {
            var chosen = seat == local && GameSession.HasGeneralSelection
                ? GameSession.SelectedGeneral
                : PreparedGeneral(seat.seatIndex);
            seat.generalId = chosen ?? pool[dealt++ % pool.Count];
        }
    }

    private GeneralId? PreparedGeneral(int seatIndex)
    {
        if (gameMode is GameMode.FriendRoom or GameMode.JunZheng)
            return GameSession.GeneralForBattleSeat(seatIndex);
        return seatIndex == GameSession.RankedAllySeat ? GameSession.RankedAllyGeneral : null;
    }

    /// <summary>No two seats start with the same general, except where both have been chosen by name.</summary>
    private void EnsureUniqueStartingGenerals()
    {
        var chosen = players.FindAll(seat => seat == LocalPlayer
            || (gameMode == GameMode.FriendRoom && GameSession.ExplicitFriendRoomGeneralForSeat(seat.seatIndex) is not null));
        var used = chosen.ConvertAll(seat => seat.generalId).ToHashSet();
        var spare = GeneralCatalog.CreateSelectablePool();
        spare.RemoveAll(general => players.Exists(seat => seat.generalId == general));

        foreach (var seat in players)
        {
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
