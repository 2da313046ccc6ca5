namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Tasks = new("home_tasks", "icons/quest", HomePlace.Bottom, 20) { Level = 5, Scene = "DailyTask" };
}
