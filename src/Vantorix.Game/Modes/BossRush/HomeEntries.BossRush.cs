namespace Vantorix.Game;

public static partial class HomeEntries
{
    const int BossRushLevel = 27;

    public static readonly HomeEntry BossRush = new("rush_title", "icons/boss-rush-point", HomePlace.Left, 45)
    {
        Level = BossRushLevel,
        Open = BossRushScreens.OpenLobby,
        HasNews = static () => RushClaim.IsDue,
    };
}
