namespace Vantorix.Game;

public static partial class HomeWays
{
    public static readonly HomeWay Universe = new("home_universe", "icons/planet", HomePlace.Middle, 20)
    {
        Level = 23,
        HasNews = static () => UniverseXManager.Instance.HasRewards,
        Scene = "UniverseXHome",
        Open = static () => ItemManager.isQuestAvaiable = false,
    };
}
