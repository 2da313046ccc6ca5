namespace Vantorix.Protocol;

/// <summary>What the others see of a player before and during a match.</summary>
/// <param name="level">In the campaign.</param>
/// <param name="userLevel">His own.</param>
/// <param name="wins">Of his matches, in percent.</param>
/// <param name="winPoint">How hard he is to beat lately.</param>
/// <param name="pilot">The captain of his crew; 0 for none.</param>
/// <param name="title">Of his last season; 0 for none.</param>
/// <param name="hearts">That he has left in the arena.</param>
/// <param name="strength">Of his ship as a flight begins, in percent of a plain one.</param>
/// <param name="costume">That his ship wears; 0 for none.</param>
/// <param name="evolve">How often his ship has evolved.</param>
/// <param name="emblem">Of his clan; -1 for one that is not known.</param>
public sealed record MatchCard(
    string name, int face, string country, int level, int power, int points, int ship, int skin, int userLevel = 1, int wins = 0, int winPoint = 0, string clan = "", int vip = 0,
    int pilot = 0, int title = 0, int hearts = 0, int strength = 100, int costume = 0, int evolve = 0, int emblem = -1)
{
    public const string Key = "card";
}
