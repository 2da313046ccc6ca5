/*
 * Checks when the notifier is called while the game is in the background. The tests replace its
 * Notify action with one that fills a list, so nothing reaches the real desktop. New events come
 * from chat messages added locally or from a clan boss on a test server.
 */
namespace Vantorix.Tests;

public sealed class DesktopNotificationTests : GameTest
{
    readonly List<string> notifications = [];
    /// <summary>
    /// Counts across calls of RunInBackground, so that each message gets a number of its own and is
    /// not taken for an earlier one.
    /// </summary>
    int written;

    [Fact]
    public void Desktop_notifications_are_sent_once_per_new_event_if_they_are_switched_on()
    {
        BackgroundNotifier.Notify = notifications.Add;
        _ = NotificationManager.Instance;
        World.RunFrame();
        RunInBackground(messages: 1);
        Assert.Empty(notifications);
        NotificationManager.IsEnabled = true;
        RunInBackground(messages: 2);
        // Two messages arrive, at seconds 10 and 100, but only the first is announced during one
        // stay in the background.
        Assert.Equal(["You have a new message."], notifications);
        // The earlier chat is still unread, yet without a new message it must not be announced
        // again.
        RunInBackground(messages: 0);
        Assert.Single(notifications);
        RunInBackground(messages: 1);
        Assert.Equal(2, notifications.Count);
    }

    [Fact]
    public void Boss_of_the_clan_causes_a_desktop_notification_while_the_game_is_in_the_background()
    {
        using TestServer server = new();
        server.Connect();
        server.CreateClan();
        OwnClan.Store("Comets", 0);
        BackgroundNotifier.Notify = notifications.Add;
        NotificationManager.IsEnabled = true;
        _ = NotificationManager.Instance;
        World.RunFrame();
        World.SetInBackground(true);
        Run(61);
        TestServer.RunUntil(() => notifications.Contains(Localizer.Localize("notification_clan_boss")));
    }

    /// <summary>Puts the game into the background while this many messages arrive, which stay unread.</summary>
    void RunInBackground(int messages)
    {
        World.SetInBackground(true);
        // Messages can arrive at seconds 10, 100 and 190, so one call has room for three at most.
        for (int second = 0; second < 200; second++)
        {
            // After a notification, there is a pause before the next one.
            if (second % 90 == 10 && messages-- > 0)
            {
                PrivateChat chat = SocialData.GetOrBeginChat(new PlayerInfo("friend", "Secret Name", 1));
                chat.Add(new(SocialProtocol.PrivateMessage, "Hello", "friend", ++written, "Secret Name", 1));
                chat.IsUnread = true;
            }
            RunFrames(60);
        }
        World.SetInBackground(false);
    }
}
