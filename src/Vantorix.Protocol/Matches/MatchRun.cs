namespace Vantorix.Protocol;

/// <summary>How far a player is, told by his game each second and whenever something changes.</summary>
/// <param name="n">Counts up: what comes late is not heard any more.</param>
/// <param name="match">Which match it belongs to.</param>
/// <param name="second">In this wave.</param>
/// <param name="flown">Seconds since the match began; they stop with the last ship.</param>
/// <param name="wing">The super wing that has just been spread, like <paramref name="drone"/> for some seconds only.</param>
/// <param name="skill">What the ship does to the opponents: the number of the skin that can do so, 0 for nothing.</param>
/// <param name="isQuick">Does it more often.</param>
/// <param name="isGolden">The gauge of a golden ship is full.</param>
/// <param name="costume">Worn over the skin; 0 for none.</param>
public sealed record MatchRun(
    int n, string match, int wave, double second, double flown, int lives, int ship = 0, int skin = 0, int evolve = 0, int wing = 0, int drone = 0, int skill = 0, bool isQuick = false,
    bool isGolden = false, int costume = 0)
{
    /// <summary>Under this name it stands at a seat.</summary>
    public const string Key = "run";
}
