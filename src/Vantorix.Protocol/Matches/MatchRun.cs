namespace Vantorix.Protocol;

/// <summary>
/// Progress of a player in a match, reported by his game every second and whenever something changes.
/// </summary>
/// <param name="n">Sequence number; reports that arrive out of order are ignored.</param>
/// <param name="match">Id of the match.</param>
/// <param name="second">Seconds spent in this wave.</param>
/// <param name="flown">Seconds since the start of the match, up to the loss of the last ship.</param>
/// <param name="wing">
/// Super wing that was just activated. Like <paramref name="drone"/>, only set for a few seconds.
/// </param>
/// <param name="skill">Skill that affects the opponents, as the number of the skin that has it; 0 for none.</param>
/// <param name="isQuick">Whether the skill is used more often.</param>
/// <param name="isGolden">Whether the gauge of a golden ship is full.</param>
/// <param name="costume">Costume worn over the skin; 0 for none.</param>
public sealed record MatchRun(
    int n,
    string match,
    int wave,
    double second,
    double flown,
    int lives,
    int ship = 0,
    int skin = 0,
    int evolve = 0,
    int wing = 0,
    int drone = 0,
    int skill = 0,
    bool isQuick = false,
    bool isGolden = false,
    int costume = 0
)
{
    /// <summary>Key of the progress among the player's values.</summary>
    public const string Key = "run";
}
