namespace Vantorix.Protocol;

/// <summary>What a player says at his seat, each with the id of the match that he means.</summary>
public static class MatchWords
{
    public const string Ready = "ready", Again = "again";
}
