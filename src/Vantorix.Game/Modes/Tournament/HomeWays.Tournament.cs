namespace Vantorix.Game;

public static partial class HomeWays
{
    /// <summary>Until it is introduced, the map alone leads there: home has little room, and a newcomer enough to look at.</summary>
    public static readonly HomeWay Tournament = new("tour_title", "icons/tournament", HomePlace.Right, 70)
    {
        Level = 11,
        Introduced = 32,
        Scene = "Tournament",
        IsWanted = static () => Level >= Tournament!.Introduced,
    };
}
