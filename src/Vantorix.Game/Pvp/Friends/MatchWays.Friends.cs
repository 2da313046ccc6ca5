namespace Vantorix.Game;

// With whom, and for how much.
public static partial class MatchWays
{
    public static readonly MatchWay Stakes = new("table_stakes", "icons/gold-bag", MatchPlace.Foot, 10) { Open = static () => UIMatchTable.Open(isFriend: false) };

    public static readonly MatchWay Friends = new("table_friends", "icons/friends", MatchPlace.Foot, 20) { Open = static () => UIMatchTable.Open(isFriend: true) };
}
