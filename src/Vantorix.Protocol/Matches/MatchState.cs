namespace Vantorix.Protocol;

public enum MatchPhase
{
    Gathering,
    Counting,
    Loading,
    Flying,
    Over,
}

/// <summary>Why a player is out of a match before all ships are lost.</summary>
public enum MatchExit
{
    Left,
    Silent,
    Behind,
}

/// <summary>Reason for the end of a match.</summary>
public enum MatchEnd
{
    None,
    Alone,
    Ahead,
    Fallen,
    Target,
    Time,
    CalledOff,
}

/// <summary>
/// State of a match, kept by the server among the room's values, so that a reconnecting player receives all of it.
/// </summary>
/// <param name="id">Unique for each match played in a room.</param>
/// <param name="since">Start of this phase, in room time like <paramref name="until"/>.</param>
/// <param name="until">Latest end of this phase; 0 if it waits for players.</param>
/// <param name="sides">Teams as player numbers; set from the Loading phase on.</param>
/// <param name="order">Final ranking, best first.</param>
/// <param name="leader">Number of the player whose game generates the level.</param>
public sealed record MatchState(
    string id,
    MatchPhase phase,
    long since,
    long until,
    int[][] sides,
    Dictionary<int, MatchExit> exits,
    int[] order,
    int[] winners,
    MatchEnd end,
    int leader = 0
)
{
    /// <summary>Key of the state among the room's values. Only the server writes it.</summary>
    public const string Key = "match";

    public static readonly MatchState None = new("", MatchPhase.Gathering, 0, 0, [], [], [], [], MatchEnd.None);
}

/// <summary>Result of a match for one player, which decides what becomes of his stake.</summary>
public enum MatchOutcome
{
    CalledOff,
    Lost,
    Won,
}
