using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// Something that a simulated player will do for a player at a given time: send him a line for this occasion or,
/// without an occasion, follow him.
/// </summary>
public sealed record PlannedAction(
    [property: JsonPropertyName("Who")] string SimulatedId,
    [property: JsonPropertyName("At")] DateTime Time,
    [property: JsonPropertyName("Says")] string Occasion = ""
)
{
    [JsonIgnore]
    public bool IsMessage => Occasion != "";
}

/// <summary>
/// The simulated players around a player. This is stored, so that whatever was due while the player or the server was
/// away still happens.
/// </summary>
[StoredAs("Circle")]
public sealed class SimulatedCircle
{
    [JsonPropertyName("due")]
    public List<PlannedAction> PlannedActions = [];

    /// <summary>Number of lines that he has received for each occasion.</summary>
    [JsonPropertyName("heard")]
    public Dictionary<string, int> LineCountsByOccasion = [];

    /// <summary>Simulated players who have written to him.</summary>
    [JsonPropertyName("known")]
    public HashSet<string> WriterIds = [];

    /// <summary>Number of messages that he has written to simulated players.</summary>
    [JsonPropertyName("letters")]
    public int SentMessageCount;

    /// <summary>Whether he has been welcomed in the world channel.</summary>
    [JsonPropertyName("isWelcomed")]
    public bool IsWelcomed;

    /// <summary>When the next simulated player who does not know him yet will follow him.</summary>
    [JsonPropertyName("nextGuest")]
    public DateTime NextFollowerTime;

    /// <summary>Returns when the next planned action is due, or the next follower.</summary>
    public DateTime GetNextActionTime()
    {
        DateTime next = NextFollowerTime;
        foreach (PlannedAction action in PlannedActions)
        {
            if (action.Time < next)
                next = action.Time;
        }
        return next;
    }

    /// <summary>Counts a line that he receives, and returns how many there have been for this occasion.</summary>
    public int CountLine(string occasion)
    {
        int count = LineCountsByOccasion.GetValueOrDefault(occasion) + 1;
        LineCountsByOccasion[occasion] = count;
        return count;
    }
}
