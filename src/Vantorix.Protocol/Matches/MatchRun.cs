namespace Vantorix.Protocol;

/// <summary>How far a player is, told by his game each second and whenever something changes.</summary>
/// <param name="n">Counts up: what comes late is not heard any more.</param>
/// <param name="match">Which match it belongs to.</param>
/// <param name="second">In this wave.</param>
/// <param name="flown">Seconds since the match began; they stop with the last ship.</param>
public sealed record MatchRun(
    int n, string match, int wave, double second, double flown, int lives, int ship = 0, int skin = 0, int evolve = 0, int wing = 0, int drone = 0)
{
    /// <summary>Under this name it stands at a seat.</summary>
    public const string Key = "run";
}
