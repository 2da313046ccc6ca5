/*
 * Plays one participant of a match over a bare client connection, with the clock in place of a
 * real flight. Act is the heart of it: it drains the received messages, lets Read take over the
 * match state from each, and then reports progress if the match is flying. Join has to come first,
 * and nothing is answered or reported between two calls of Act.
 */
using System.Text.Json;

namespace Vantorix.Tests;

/// <summary>Another real player in a match, who reaches a new wave regularly until his ships are lost.</summary>
/// <param name="secondsPerWave">How long he needs for each wave.</param>
/// <param name="flightSeconds">When he loses all ships.</param>
sealed class MatchRival(DirectConnections.Client client, double secondsPerWave, double flightSeconds)
{
    MatchState state = MatchState.None;
    /// <summary>
    /// Set at every change of phase, so during the flight it holds the moment at which this rival
    /// learned of the take-off.
    /// </summary>
    double startTime;
    /// <summary>
    /// Goes on counting through rematches, so that a later report never repeats a sequence number.
    /// </summary>
    int reportCount;

    /// <summary>Whether he agrees to a rematch.</summary>
    public bool WantsRematch { get; init; }

    public string Name => client.Sender.PlayerId;

    public void Join(string room) =>
        client.Send(
            new RoomRequest(
                RoomProtocol.Join,
                room,
                RoomLink.Version,
                ChangedValues: RoomLink.ToValues(MatchCard.Key, new MatchCard(Name, 1, "it", 60, 60_000, 0, 1, 0))
            )
        );

    public void Leave() => client.Send(new RoomRequest(RoomProtocol.Leave));

    /// <summary>
    /// Reacts to what has happened in the room, and returns who has come or gone, and how the match has ended. Call it
    /// every second.
    /// </summary>
    public string[] Act()
    {
        List<string> news = [];
        foreach (string text in client.TakeMessages())
        {
            // Remembered before Read replaces the state, so that the end of a match is told once,
            // with the message that brings it.
            MatchPhase phase = state.Phase;
            Read(text);
            RoomEvent received = JsonSerializer.Deserialize<RoomEvent>(text)!;
            if (received.MessageCode is RoomProtocol.PlayerJoined or RoomProtocol.PlayerLeft)
            {
                string change = received.Player switch
                {
                    null => "has left",
                    { IsConnected: true } => "is here",
                    _ => "is away",
                };
                news.Add($"player {received.PlayerNumber} {change}");
            }
            if (state.Phase == MatchPhase.Over && phase != MatchPhase.Over)
                news.Add($"{state.EndReason}, winner: {string.Join(' ', state.Winners)}");
        }
        if (state.Phase == MatchPhase.Flying)
            ReportProgress(Time.SecondsSinceLaunch - startTime);
        return [.. news];
    }

    void Read(string text)
    {
        using JsonDocument message = JsonDocument.Parse(text);
        if (
            !message.RootElement.TryGetProperty("values", out JsonElement values)
            || values.ValueKind != JsonValueKind.Object
            || !values.TryGetProperty(MatchState.Key, out JsonElement received)
        )
            return;
        MatchState previous = state;
        state = received.Deserialize<MatchState>()!;
        // A further state in the same phase is stored, but must not restart the clock or send a
        // confirmation again.
        if (state.Phase == previous.Phase)
            return;
        startTime = Time.SecondsSinceLaunch;
        if (state.Phase == MatchPhase.Loading)
            client.SetOwnValue(MatchValueKeys.Ready, state.Id);
        else if (state.Phase == MatchPhase.Over && WantsRematch)
            client.SetOwnValue(MatchValueKeys.Rematch, state.Id);
    }

    void ReportProgress(double seconds)
    {
        // With 10 seconds per wave and 25 seconds of flight, 12 seconds give wave 2 with 2 seconds
        // in it. From 25 seconds on, the report stays at wave 3 with 5 seconds in it and no ships.
        bool isLost = seconds >= flightSeconds;
        double flown = Math.Min(seconds, flightSeconds);
        client.SetOwnValue(
            MatchProgress.Key,
            new MatchProgress(
                ++reportCount,
                state.Id,
                Wave: 1 + (int)(flown / secondsPerWave),
                SecondsInWave: flown % secondsPerWave,
                SecondsFlown: flown,
                ShipsLeft: isLost ? 0 : 3
            )
        );
    }
}
