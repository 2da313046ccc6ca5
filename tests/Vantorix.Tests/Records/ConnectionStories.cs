namespace Vantorix.Tests;

/// <summary>Evenings on which the connection to the server does not always work.</summary>
static class ConnectionStories
{
    public static void LoseConnection(OnlineStory story)
    {
        DirectConnections connections = story.Evening.Connections;
        story.Do("open room", static () => MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, Stake: 1000, RoomCode: "2")));
        story.Rival = new(connections.ConnectAs(RoomProtocol.Path, "Berta"), secondsPerWave: 12, flightSeconds: 200);
        story.Rival.Join("2");
        story.Do("start", static () => { }, 20);
        story.Do("connection lost", () => connections.IsNetworkUp = false, 10);
        story.Do("connection back", () => connections.IsNetworkUp = true, 10);
        story.Do("connection lost", () => connections.IsNetworkUp = false, 60);
        story.Do("connection back", () => connections.IsNetworkUp = true, 10);
        story.ReadHistory();
    }

    /// <summary>What a player can pay for or gain on a screen, with the buttons that lead there.</summary>
    static readonly (string Scene, string[] Buttons)[] Deals =
    [
        ("Clan", ["Report in"]),
        ("Clan", ["Donate", "Give"]),
        ("Clan", ["Help", "Give", "Yes"]),
        ("Clan", ["Help", "Claim"]),
        ("Clan", ["Members", "Accept"]),
        ("Clan", ["Clan market", "New offers"]),
        ("ClanBoss", ["Fight", "Start"]),
        ("Tournament", ["Fight!"]),
        ("Arena", ["Join"]),
    ];

    /// <summary>
    /// The server has done what the player wants, but its response is lost. The player then sees the screen again, and
    /// must pay and gain exactly once.
    /// </summary>
    public static void LoseResponses(OnlineStory story)
    {
        foreach ((string scene, string[] buttons) in Deals)
        {
            if (Scenes.ActiveName != scene)
                story.Open(scene);
            foreach (string button in buttons.SkipLast(1))
                story.Click(button);
            story.Evening.HttpNetwork.LosesResponses = true;
            story.Click(buttons[^1], 8);
            story.Evening.HttpNetwork.LosesResponses = false;
            story.Open(scene);
        }
    }

    /// <summary>Popups from which a player sends something, with the buttons for it.</summary>
    static readonly (string Name, Action Open, string[] Buttons)[] Forms =
    [
        ("message to the developers", static () => AboutPopup.Instance.Show(), ["Send"]),
        ("gift code", static () => GiftCodePopup.Instance.Show(), ["Ok"]),
        ("letter", static () => WriteMailPopup.EnsureNameAndShow("Carla", "Carla"), ["Send"]),
        ("report", static () => ReportPlayerPopup.Instance.Show("Carla", "Carla", ""), ["Reason1", "Send"]),
        ("sign in", static () => SignInPopup.Instance.Show(), ["SignIn"]),
    ];

    /// <summary>The server cannot be reached at first. The player then uses the same button again.</summary>
    public static void RepeatFailedRequests(OnlineStory story)
    {
        story.Do("ping", ServerPing.Instance.Send);
        foreach ((string name, Action open, string[] buttons) in Forms)
        {
            story.Open("Home");
            story.Do(name, open);
            OnlineStory.Type("Comet 7");
            Repeat(buttons);
        }
        foreach ((string scene, string[] buttons) in Deals)
        {
            story.Open(scene);
            Repeat(buttons);
        }
        story.Evening.HttpNetwork.FailsFirstAttempts = true;
        foreach (string scene in (string[])["MatchRanking", "Tournament"])
            story.Open(scene);
        story.Evening.HttpNetwork.FailsFirstAttempts = false;

        void Repeat(params string[] buttons)
        {
            foreach (string button in buttons.SkipLast(1))
                story.Click(button);
            story.Evening.HttpNetwork.IsServerDown = true;
            story.Click(buttons[^1], 8);
            story.Evening.HttpNetwork.IsServerDown = false;
            // Close the error message.
            story.TryClick("OK");
            if (story.TryClick(buttons[^1]))
                return;
            foreach (string button in buttons)
                story.TryClick(button);
        }
    }

    /// <summary>
    /// The results of three battles reach the server, but its responses are lost. They must count once. The next fight
    /// against the clan boss only begins once the server has confirmed the last one.
    /// </summary>
    public static void LoseResults(OnlineStory story)
    {
        LossyHandler network = story.Evening.HttpNetwork;
        foreach (string scene in (string[])["Tournament", "WorldBoss", "ClanBoss"])
        {
            story.Open(scene);
            story.StartBattle("Fight");
            network.LosesResponses = true;
            story.FlyBattle();
            network.LosesResponses = false;
            network.LostClanRequest = ClanRequestType.ReportClanBossDamage;
            story.Open(scene);
        }
        story.StartBattle("Fight");
        network.LostClanRequest = null;
        story.Open("ClanBoss");
    }
}
