namespace Vantorix.Tests;

public sealed class NoticeTests
{
    readonly List<string> heard = [];

    [Fact]
    public void Who_has_gone_to_another_window_is_called_once_for_each_new_thing_if_he_wants_it()
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        Outside.Notify = heard.Add;
        _ = NotificationManager.Instance;
        World.Tick();
        Leave();
        Assert.Empty(heard);
        World.SetPaused(false);
        DataStorage.chats.Clear();
        NotificationManager.IsWanted = true;
        Leave();
        Assert.Equal(["You have a new message."], heard);
        World.SetPaused(false);
        Leave();
        Assert.Single(heard);
        Outside.Notify = null;
    }

    /// <summary>Somebody writes meanwhile, and once more.</summary>
    void Leave()
    {
        World.SetPaused(true);
        for (int second = 0; second < 200; second++)
        {
            if (second is 10 or 100 && DataStorage.chats.Count < 2)
                DataStorage.BeginChat(new UserDataSocket("friend" + second, "Secret Name", 1)).IsUnread = true;
            for (int frame = 0; frame < 60; frame++)
                World.Tick();
        }
    }
}
