namespace Vantorix.Protocol;

public enum MatchPhase { Gathering, Counting, Loading, Flying, Over }

/// <summary>Why somebody's flight is over before his ships are lost.</summary>
public enum MatchExit { Left, Silent, Behind }

/// <summary>What decided a match.</summary>
public enum MatchEnd { None, Alone, Ahead, Fallen, Target, Time, CalledOff }

/// <summary>A match as the server keeps it. It stands in the room, so whoever comes back knows everything.</summary>
/// <param name="id">A new one for each flight.</param>
/// <param name="since">In the room's time, like <paramref name="until"/>.</param>
/// <param name="until">When this phase ends at the latest; 0 where it waits for players.</param>
/// <param name="sides">Who flies with whom, by the numbers of their seats; from Loading on.</param>
/// <param name="order">At the end: the best first.</param>
/// <param name="leader">Whose game draws the level, by the number of his seat.</param>
public sealed record MatchState(
    string id, MatchPhase phase, long since, long until, int[][] sides, Dictionary<int, MatchExit> exits, int[] order, int[] winners, MatchEnd end, int leader = 0)
{
    /// <summary>Under this name it stands in the room. Only the server writes it.</summary>
    public const string Key = "match";

    public static readonly MatchState None = new("", MatchPhase.Gathering, 0, 0, [], [], [], [], MatchEnd.None);
}

/// <summary>What a match means to the purse of one who flew it.</summary>
public enum MatchOutcome { CalledOff, Lost, Won }
