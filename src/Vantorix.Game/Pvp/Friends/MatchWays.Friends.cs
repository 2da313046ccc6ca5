/*
 * Both entries sit at MatchPlace.Foot and open the same UIMatchTable; only the isFriend flag they
 * pass decides which way it opens.
 */
namespace Vantorix.Game;

// Buttons for choosing the opponent, the league and the bet.
public static partial class MatchWays
{
    /// <summary>
    /// Note is a lambda, so AreShipsDrawn is read at each call, not once at class initialisation;
    /// false gives an empty text.
    /// </summary>
    public static readonly MatchWay Stakes = new("table_stakes", "icons/league-gold", MatchPlace.Foot, 10)
    {
        Open = static () => UIMatchTable.Open(isFriend: false),
        Note = static () => SpecialMatches.AreShipsDrawn ? Say("match_drawn_ships") : "",
    };

    public static readonly MatchWay Friends = new("table_friends", "icons/friends", MatchPlace.Foot, 20) { Open = static () => UIMatchTable.Open(isFriend: true) };
}
