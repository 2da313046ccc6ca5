namespace Vantorix.Protocol;

/// <summary>What other players see of a player before and during a match.</summary>
/// <param name="level">Campaign level.</param>
/// <param name="userLevel">Player level.</param>
/// <param name="wins">Percentage of matches won.</param>
/// <param name="winPoint">
/// Points for recent wins, from -100 to 100; a measure of how hard the player is to beat.
/// </param>
/// <param name="pilot">Captain of the crew; 0 for none.</param>
/// <param name="title">Title earned last season; 0 for none.</param>
/// <param name="hearts">Hearts left in the arena.</param>
/// <param name="strength">Strength of the ship at the start of a match, in percent of a basic ship.</param>
/// <param name="costume">Costume of the ship; 0 for none.</param>
/// <param name="evolve">Number of times the ship has evolved.</param>
/// <param name="emblem">Emblem of the clan; -1 if unknown.</param>
public sealed record MatchCard(
    string name,
    int face,
    string country,
    int level,
    int power,
    int points,
    int ship,
    int skin,
    int userLevel = 1,
    int wins = 0,
    int winPoint = 0,
    string clan = "",
    int vip = 0,
    int pilot = 0,
    int title = 0,
    int hearts = 0,
    int strength = 100,
    int costume = 0,
    int evolve = 0,
    int emblem = -1
)
{
    public const string Key = "card";
}
