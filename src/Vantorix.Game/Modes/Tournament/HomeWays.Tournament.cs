namespace Vantorix.Game;

public static partial class HomeWays
{
    /// <summary>
    /// Before its introduction, only the map leads there, because the home screen has little room and new players have enough to look at.
    /// </summary>
    public static readonly HomeWay Tournament = new("tour_title", "icons/tournament", HomePlace.Right, 70)
    {
        Level = 11,
        Introduced = 32,
        Scene = "Tournament",
        IsWanted = static () => Level >= Tournament!.Introduced,
    };
}
