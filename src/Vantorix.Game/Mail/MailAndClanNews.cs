namespace Vantorix.Game;

/// <summary>
/// Asks the server for the number of unread mails, and for the name, the emblem and the news of the player's clan. The
/// home screen shows both, so they come in one response.
/// </summary>
public static class MailAndClanNews
{
    static MailAndClanNews() =>
        World.OnReset(static () =>
        {
            ClanScreen.News = null;
            IsLoaded = false;
        });

    /// <summary>Whether the server has reported the player's news in this run.</summary>
    public static bool IsLoaded { get; private set; }

    public static void Request() =>
        ClanRequests.Send(
            new CountUnreadMailRequest(),
            static response =>
            {
                ClanScreen.News = response.ClanNotificationCounts;
                IsLoaded = true;
                if (response.ClanName is { } name)
                    OwnClan.Store(name, response.ClanEmblem);
                UnreadMail.SetCounts(response.UnreadReceivedCount, response.UnreadBroadcastCount);
            }
        );
}
