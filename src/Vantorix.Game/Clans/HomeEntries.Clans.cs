/*
 * Declares the clan's entry on the home screen and sums up its news.
 */
namespace Vantorix.Game;

public static partial class HomeEntries
{
    public static readonly HomeEntry Clan = new("home_clan", "icons/clan", HomePlace.Bottom, order: 50)
    {
        UnlockLevel = 21,
        Scene = "Clan",
        IsNeeded = static () => ServerAnnouncements.HasClans,
        NewsCount = CountClanNews,
    };

    static int CountClanNews()
    {
        // Battle news counts as 1 at most: with it, 2 join requests and 1 claimable aid give 4.
        int count = OwnClanBattle.HasNews ? 1 : 0;
        if (ClanScreen.News is { } news)
            count += news.OwnRewards + news.JoinRequests + news.ClaimableAid + news.FreeBossFights;
        return count;
    }
}
