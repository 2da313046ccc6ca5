namespace Vantorix.Tests;

public sealed class RestartTests : GameTest
{
    readonly ScreenVisitor visitor = new(TestServer.RunSteadily);

    /// <summary>The last player has left while a save was waiting.</summary>
    [Fact]
    public void Changes_are_on_the_disk_after_a_few_seconds_for_each_player_of_a_run()
    {
        const string Key = "anything";
        for (int player = 0; player < 3; player++)
        {
            TestProfile.CreatePlayer();
            for (int change = 1; change <= 3; change++)
                SaveData.SetInt(Key, change);
            TestServer.RunSteadily(3);
            // The game is killed.
            TestProfile.Restart();
            Assert.Equal(3, SaveData.GetInt(Key));
            SaveData.SetInt(Key, 4);
            SaveData.SetInt(Key, 5);
        }
    }

    /// <summary>The player presses every button on every screen first, to buy, upgrade and claim as much as possible.</summary>
    [Fact]
    public void All_screens_and_popups_read_the_same_after_a_restart()
    {
        Record.BeginGame(60);
        visitor.Begin();
        ScreenVisitor.MakeRich();
        foreach ((string place, Action open) in visitor.AllPlaces.ToArray())
        {
            // Its buttons would quit the game.
            if (place == nameof(SettingsPopup))
                continue;
            visitor.Enter(open);
            for (int i = 0; i < ScreenVisitor.Buttons.Length; i++)
            {
                if (!visitor.Press(ScreenVisitor.Buttons[i]))
                    visitor.Enter(open);
            }
        }
        // The number of changes that wait to be sent grows with every step.
        GameSettings.SetPendingChangesShown(false);
        // The first visits can bring introductions.
        ReadAllPlaces();
        Dictionary<string, string[]> expected = ReadAllPlaces();
        World.Quit();
        TestProfile.Restart();
        GameServices.Start();
        // The time that has passed since the process started must not count.
        QuestManager.Instance.CreditedSeconds = int.MaxValue;
        visitor.Begin();
        List<string> mistakes = [];
        ReadAllPlaces();
        foreach ((string place, string[] rows) in ReadAllPlaces())
        {
            string[] lost = [.. expected[place].Except(rows)];
            if (lost.Length > 0)
                mistakes.Add(
                    $"{place}: {string.Join(" | ", rows.Except(expected[place]))} instead of {string.Join(" | ", lost)}"
                );
        }
        Assert.True(mistakes.Count == 0, string.Join('\n', mistakes));
    }

    [Fact]
    public void Chats_read_the_same_after_a_restart()
    {
        using OnlineEvening evening = new();
        new OnlineCommunity(evening).Create("Anna");
        foreach ((string text, Action open) in Chats)
        {
            open();
            evening.Run(2);
            ChatChannelView chat = GameObject.FindAll<ChatChannelView>().Single(static chat => chat.IsActiveAndEnabled);
            chat.Input.Value = text;
            chat.Input.Submitted.Raise(text);
            evening.Run(10);
        }
        string[][] expected = ReadChats();
        Assert.All(
            expected.Zip(Chats),
            static chat => Assert.Contains(chat.First, row => row.Contains(chat.Second.Text))
        );
        evening.Play("Anna", OnlineCommunity.Level);
        PlayerSession.PlayerId = CurrentPlayer.PlayerId;
        Scenes.Load("Home");
        evening.Run(9);
        Assert.Equal(expected, ReadChats());

        string[][] ReadChats() =>
            [
                .. Chats.Select(chat =>
                {
                    PopupManager.Instance.HideAllPopups();
                    evening.Run(1);
                    chat.Open();
                    evening.Run(2);
                    return ScreenText.Read();
                }),
            ];
    }

    static readonly (string Text, Action Open)[] Chats =
    [
        ("Hello Berta", static () => ChatPopup.ShowPrivateChat("Berta")),
        ("Hello clan", static () => ChatPopup.Show(ChatTab.Clan)),
        ("Hello world", static () => ChatPopup.Show(ChatTab.World)),
    ];

    Dictionary<string, string[]> ReadAllPlaces()
    {
        Dictionary<string, string[]> rows = [];
        foreach ((string place, Action open) in visitor.AllPlaces)
        {
            visitor.Enter(open);
            // A loading screen shows a random tip.
            if (GameObject.FindFirst<LoadingScreen>() != null)
                continue;
            // The last row describes the pictures, some of which move.
            rows[place] = ScreenText.Read()[..^1];
        }
        return rows;
    }
}
