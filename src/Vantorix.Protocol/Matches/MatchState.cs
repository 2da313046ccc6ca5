using System.Text.Json.Serialization;

namespace Vantorix.Protocol;

public enum MatchPhase
{
    /// <summary>The room waits for more players.</summary>
    Gathering,

    /// <summary>Enough players have come, and the match is about to begin.</summary>
    CountingDown,
    Loading,
    Flying,
    Over,
}

/// <summary>Why a player is out of a match before all ships are lost.</summary>
public enum MatchExit
{
    Left,
    ConnectionLost,
    TooFarBehind,
}

/// <summary>Reason for the end of a match.</summary>
public enum MatchEnd
{
    None,
    OnlyOneTeamLeft,
    LeaderUnbeatable,
    AllShipsLost,
    TargetWaveReached,
    TimeUp,
    CalledOff,
}

/// <summary>
/// State of a match, kept by the server among the room's values, so that a reconnecting player receives all of it.
/// </summary>
/// <param name="Id">Unique for each match played in a room.</param>
/// <param name="PhaseStart">Start of this phase, in room time.</param>
/// <param name="PhaseEnd">Latest end of this phase, in room time; 0 if it waits for players.</param>
/// <param name="Teams">Player numbers of each team; set from the Loading phase on.</param>
/// <param name="Ranking">Final ranking, best first.</param>
/// <param name="LeaderNumber">Number of the player whose game generates the level.</param>
public sealed record MatchState(
    [property: JsonPropertyName("id")] string Id,
    [property: JsonPropertyName("phase")] MatchPhase Phase,
    [property: JsonPropertyName("since")] long PhaseStart,
    [property: JsonPropertyName("until")] long PhaseEnd,
    [property: JsonPropertyName("sides")] int[][] Teams,
    [property: JsonPropertyName("exits")] Dictionary<int, MatchExit> Exits,
    [property: JsonPropertyName("order")] int[] Ranking,
    [property: JsonPropertyName("winners")] int[] Winners,
    [property: JsonPropertyName("end")] MatchEnd EndReason,
    [property: JsonPropertyName("leader")] int LeaderNumber = 0
)
{
    /// <summary>Key of the state among the room's values. Only the server writes it.</summary>
    public const string Key = "match";

    /// <summary>Stands for a match that does not exist yet.</summary>
    public static readonly MatchState None = new(
        Id: "",
        MatchPhase.Gathering,
        PhaseStart: 0,
        PhaseEnd: 0,
        Teams: [],
        Exits: [],
        Ranking: [],
        Winners: [],
        MatchEnd.None
    );
}

/// <summary>Result of a match for one player, which decides what becomes of his stake.</summary>
public enum MatchOutcome
{
    CalledOff,
    Lost,
    Won,
}
