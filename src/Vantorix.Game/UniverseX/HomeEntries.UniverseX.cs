namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Universe = new("home_universe", "icons/universe", HomePlace.Middle, 20)
    {
        Level = 23,
        NewsCount = static () => UniverseXManager.Instance.Waiting,
        Scene = "UniverseXHome",
        Open = static () => ItemManager.isQuestAvailable = false,
    };
}
