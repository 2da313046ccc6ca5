namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Challenge = new("home_challenge", "icons/flag", HomePlace.Middle, 40)
    {
        Level = 20,
        Scene = "DailyChallenge",
    };
}
