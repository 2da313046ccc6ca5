using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Chat during a match, and how simulated players react to it.</summary>
sealed partial class Match
{
    /// <summary>Milliseconds by which two messages may arrive closer together than they were sent.</summary>
    const int Tolerance = 500;

    readonly Dictionary<int, long> spokeAt = [];

    bool MaySay(Room.Seat seat, Dictionary<string, JsonElement> values)
    {
        if (
            values.Count != 1
            || Read<MatchTalk>(values, MatchTalk.Key) is not { } talk
            || !talk.IsSound()
            || (spokeAt.TryGetValue(seat.Number, out long last) && room.Now - last < MatchTalk.Pause - Tolerance)
        )
            return false;
        spokeAt[seat.Number] = room.Now;
        simulatedPilots.ForEach(pilot => pilot.Talk.OnMessage(room.Now, talk.code));
        return true;
    }

    void SendSimulatedChat()
    {
        foreach (Pilot pilot in simulatedPilots)
        {
            if (pilot.Talk.TakeDueMessage(room.Now) is { } message)
                room.SetSeatValue(pilot.Seat, MatchTalk.Key, message);
        }
    }

    /// <summary>Lets simulated players comment on a lost ship: its owner is sorry, the others are not.</summary>
    void ReactToLoss(int seat)
    {
        foreach (Pilot pilot in simulatedPilots)
            pilot.Talk.OnShipLost(room.Now, pilot.Seat.Number == seat);
    }
}
