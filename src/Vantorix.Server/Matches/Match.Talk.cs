using System.Text.Json;

namespace Vantorix.Server;

/// <summary>Emotes during a match, and how simulated players react to it.</summary>
sealed partial class Match
{
    /// <summary>Milliseconds by which two emotes may arrive closer together than they were sent.</summary>
    const int EmoteTimeTolerance = 500;

    /// <summary>When each player last sent an emote, by seat number.</summary>
    readonly Dictionary<int, long> lastEmoteTimes = [];

    /// <summary>Whether a player may send this emote. If so, simulated players may answer it.</summary>
    bool TryAcceptEmote(Room.Seat seat, Dictionary<string, JsonElement> values)
    {
        if (values.Count != 1 || ReadValue<MatchEmote>(values, MatchEmote.Key) is not { } emote || !emote.IsValid())
            return false;
        bool isTooSoon =
            lastEmoteTimes.TryGetValue(seat.Number, out long lastTime)
            && room.Now - lastTime < MatchEmote.MinPauseMilliseconds - EmoteTimeTolerance;
        if (isTooSoon)
            return false;
        lastEmoteTimes[seat.Number] = room.Now;
        simulatedOpponents.ForEach(simulated => simulated.Emotes.OnEmote(room.Now, emote.EmoteNumber));
        return true;
    }

    void SendSimulatedEmotes()
    {
        foreach (SimulatedOpponent simulated in simulatedOpponents)
        {
            if (simulated.Emotes.TakeDueEmote(room.Now) is { } emote)
                room.SetSeatValue(simulated.Seat, MatchEmote.Key, emote);
        }
    }

    /// <summary>Lets simulated players comment on a lost ship: its owner is sorry, the others are not.</summary>
    void ReactToLostShip(int seatNumber)
    {
        foreach (SimulatedOpponent simulated in simulatedOpponents)
            simulated.Emotes.OnShipLost(room.Now, isOwn: simulated.Seat.Number == seatNumber);
    }
}
