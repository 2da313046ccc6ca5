namespace Vantorix.Protocol;

/// <summary>
/// Keys under which a player confirms that he is ready or wants a rematch. The value is the id of the match.
/// </summary>
public static class MatchValueKeys
{
    public const string Ready = "ready";
    public const string Rematch = "again";
}
