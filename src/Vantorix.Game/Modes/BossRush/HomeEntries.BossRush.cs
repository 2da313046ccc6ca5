/*
 * Defines the home screen entry that opens the boss rush lobby, with unlock level 27 and news
 * while an award is due.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    const int BossRushUnlockLevel = 27;

    public static readonly HomeEntry BossRush = new(
        "boss_rush_title",
        "icons/boss-rush-point",
        HomePlace.Left,
        order: 45
    )
    {
        UnlockLevel = BossRushUnlockLevel,
        OpenAction = BossRushScreens.OpenLobby,
        HasNews = static () => BossRushAwardClaim.IsDue,
    };
}
