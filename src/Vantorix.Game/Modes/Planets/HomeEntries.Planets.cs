namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Planets = new("planets", "icons/planet", HomePlace.Left, 55)
    {
        Level = 50,
        AnnounceLevel = 51,
        Open = static () => UIPlanets.Instance.Show(),
    };
}
