using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Rooms that are found by a code, which is the name of the room: what a player learns before he enters, and why he may
/// be refused.
/// </summary>
sealed partial class Rooms
{
    const int MaxClosedNames = 2000;

    /// <summary>
    /// Names of closed rooms, newest last. A returning game is told that its room is closed. If the room were unknown,
    /// the game would assume that the server has restarted.
    /// </summary>
    readonly Queue<string> closedNames = [];

    /// <summary>
    /// Tells a player under which terms the match behind a code is played, before he enters. The code itself shows only
    /// the stake.
    /// </summary>
    void SendTerms(LiveConnection connection, RoomRequest request)
    {
        Room? room = FindByName(request);
        if (room is not { HasFreeSeat: true, Match: { } match })
        {
            Refuse(connection, request);
            return;
        }
        Dictionary<string, JsonElement>? hostValues = room.Seats.FirstOrDefault()?.Values;
        connection.Send(
            JsonSerializer.Serialize(
                new RoomEvent(RoomProtocol.RoomFound, Terms: match.Terms, ChangedValues: hostValues)
            )
        );
    }

    void Refuse(LiveConnection connection, RoomRequest request) =>
        connection.Send(
            JsonSerializer.Serialize(new RoomEvent(RoomProtocol.Refused, EventCode: (int)GetRefusalReason(request)))
        );

    RoomRefusal GetRefusalReason(RoomRequest request)
    {
        bool exists = FindByName(request) != null;
        if (request.MessageCode == RoomProtocol.Create && exists)
            return RoomRefusal.NameTaken;
        if (request.MessageCode is not (RoomProtocol.Join or RoomProtocol.LookUpRoom))
            return RoomRefusal.InvalidRequest;
        if (exists)
            return RoomRefusal.Full;
        if (IsOpen(request.Name))
            return RoomRefusal.OtherVersion;
        return closedNames.Contains(request.Name) ? RoomRefusal.Closed : RoomRefusal.NotFound;
    }

    void Close(Room room)
    {
        if (!rooms.Remove(room))
            return;
        closedNames.Enqueue(room.Name);
        if (closedNames.Count > MaxClosedNames)
            closedNames.Dequeue();
    }

    /// <summary>Whether another player can still join.</summary>
    public bool CanJoin(string name) => rooms.Exists(room => room.Name == name && room.HasFreeSeat);

    public bool IsOpen(string name) => rooms.Exists(room => room.Name == name);

    /// <summary>
    /// Returns the name of the room in which the host waits for this player, either for the match that they agreed on
    /// or for a rematch.
    /// </summary>
    public string? FindWaitingRoom(string playerId, string hostId, string version, MatchTerms offer)
    {
        bool IsWaiting(Room room)
        {
            if (room is not { HasFreeSeat: true, Match: { Terms: { RoomCode: not "" } terms } match })
                return false;
            bool isHostThere = room.Version == version && room.FindSeat(hostId) != null;
            bool isPlayerExpected = match.HasParticipated(playerId) || match.AgreedPlayers.Contains(playerId);
            bool isStakeAccepted = terms.Stake == 0 || (terms.Stake == offer.Stake && terms.Currency == offer.Currency);
            return isHostThere && isPlayerExpected && isStakeAccepted;
        }
        return rooms.Find(IsWaiting)?.Name;
    }

    /// <summary>Removes the only player from a room where he still waits for others.</summary>
    public void RemoveIfAlone(string name)
    {
        if (rooms.Find(room => room.Name == name) is { Seats.Count: 1, Match.HasStartedLoading: false } room)
            SendAway(room, room.Seats[0]);
    }

    /// <summary>
    /// Lets a simulated player accept an open invitation: he joins the room a little later. Returns false if nobody
    /// waits there, or if he does not accept the terms.
    /// </summary>
    /// <param name="id">Id of the simulated player.</param>
    /// <param name="acceptsTerms">Receives the id of the waiting player and the terms of the match.</param>
    public bool TryAddSimulatedPlayer(string name, string id, Func<string, MatchTerms, bool> acceptsTerms)
    {
        Room? room = rooms.Find(room => room.Name == name);
        if (room is not { HasFreeSeat: true, SeatCount: MinSeats, Match: { HasStartedLoading: false } match })
            return false;
        if (room.Seats is not [var host] || !acceptsTerms(host.PlayerId, match.Terms))
            return false;
        match.ExpectedSimulatedId = id;
        return true;
    }

    /// <summary>
    /// Opens a room for players who have agreed to meet, and returns its name. If nobody comes, it closes after the
    /// time that a disconnected player has to return.
    /// </summary>
    /// <param name="name">
    /// An unguessable name for a private room. Without one, the room is named by a short code that can be read out.
    /// </param>
    /// <param name="expectedSimulatedId">Id of a simulated player who has agreed, if any.</param>
    /// <param name="players">Ids of the players who may ask for the room again.</param>
    public string OpenFor(
        MatchTerms terms,
        string version,
        string name = "",
        string expectedSimulatedId = "",
        params string[] players
    )
    {
        while (name == "" || IsOpen(name))
            name = RoomCodes.CreateCode(terms);
        Room newRoom = Open(
            name,
            new(RoomProtocol.Create, name, version, terms.Format.PlayerCount, Terms: terms with { RoomCode = name })
        );
        newRoom.Match!.ExpectedSimulatedId = expectedSimulatedId;
        newRoom.Match.AgreedPlayers = players;
        turns.RunLater(
            ReconnectTimeout,
            () =>
            {
                if (newRoom.Seats.Count == 0)
                    Close(newRoom);
            }
        );
        return name;
    }
}
