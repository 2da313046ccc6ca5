/*
 * Checks when desktop notifications are raised, using a list that stands in for the desktop and
 * collects each text. The notification manager must exist before the world ticks, since it is
 * driven by those ticks while the game is paused. One test lets messages arrive during simulated
 * absences, the other waits for a clan boss on a test server.
 */
namespace Vantorix.Tests;

public sealed class NoticeTests
{
    readonly List<string> heard = [];
    int written;

    [Fact]
    public void Desktop_notifications_are_sent_once_per_new_event_if_they_are_switched_on()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        Outside.Notify = heard.Add;
        _ = NotificationManager.Instance;
        World.Tick();
        Leave(letters: 1);
        Assert.Empty(heard);
        NotificationManager.IsWanted = true;
        Leave(letters: 2);
        Assert.Equal(["You have a new message."], heard);
        // The earlier messages are still unread here, but none of them is new, so the count stays
        // at one.
        Leave(letters: 0);
        Assert.Single(heard);
        Leave(letters: 1);
        Assert.Equal(2, heard.Count);
        Outside.Notify = null;
    }

    [Fact]
    public void Boss_of_the_clan_causes_a_desktop_notification_while_the_game_is_in_the_background()
    {
        using TestServer server = new();
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        server.Connect();
        GameRequests.AskClan(new CreateClanRequest { clan = new() { name = "Comets" } }, static _ => OwnClan.Sign("Comets", 0));
        TestServer.RunUntil(static () => OwnClan.Name != "");
        Outside.Notify = heard.Add;
        NotificationManager.IsWanted = true;
        _ = NotificationManager.Instance;
        World.Tick();
        World.SetPaused(true);
        TestShip.Run(61);
        // Looks for this one text among all that were heard, because other notices may come first.
        TestServer.RunUntil(() => heard.Contains(Words.Say("notice_clan_boss")));
        Outside.Notify = null;
    }

    /// <summary>Puts the game into the background while this many messages arrive, which stay unread.</summary>
    void Leave(int letters)
    {
        World.SetPaused(true);
        for (int second = 0; second < 200; second++)
        {
            // True at seconds 10, 100 and 190, and only then is the counter lowered, so at most
            // three messages arrive per absence.
            if (second % 90 == 10 && letters-- > 0)
            {
                PrivateChat chat = DataStorage.BeginChat(new UserDataSocket("friend", "Secret Name", 1));
                chat.Add(new(SocialDoor.Message, "Hello", "friend", ++written, "Secret Name", 1));
                chat.IsUnread = true;
            }
            for (int frame = 0; frame < 60; frame++)
                World.Tick();
        }
        World.SetPaused(false);
    }
}
