namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Tournament = new("tour_title", "icons/tournament", HomePlace.Right, 70) { Level = 11, Introduced = 32, Scene = "Tournament" };
}
