using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public sealed class ScreenRefreshTests : IDisposable
{
    const int Level = 60;
    const int Stock = 50;

    static readonly DateTime Noon = new(2027, 2, 3, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Buttons that are skipped, because they only open another page or their result is random.</summary>
    static readonly string[] SkippedButtons = ["Tab", "Help", "/Spin/", "Talent/Page/Upgrade"];

    /// <summary>Screens whose data is stored on the server.</summary>
    static readonly HomeEntry[] ServerScreens = [HomeEntries.Clan, HomeEntries.BossRush];

    /// <summary>Screens that are skipped, because they show other players, whose data changes at any time.</summary>
    static readonly HomeEntry[] SkippedScreens =
    [
        HomeEntries.Friends,
        HomeEntries.Mail,
        HomeEntries.Leaderboard,
        HomeEntries.Tournament,
        HomeEntries.WorldBoss,
    ];

    readonly ScriptedInput hand = new();
    TestServer? server;
    int clan;
    int moves;
    bool hasEvents;

    public void Dispose()
    {
        server?.Dispose();
        DeviceClock.SystemClock = static () => DateTime.UtcNow;
        Input.Source = null;
        World.Reset();
    }

    /// <summary>Starts the game as a player who can afford everything.</summary>
    void Begin()
    {
        TestProfile.Begin(static () => Noon, server);
        Input.Source = hand;
        SingletonObjects.CreatePersistent<BackKey>("BackKey");
        TypicalPlayers.SetUpPlayer(Level);
        ProgressStore.SetPlayerName("Pilot");
        SessionNotices.HomeVisitCount = 1;
        HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        UnclaimedRewards.TakeDailyGift();
        ProtectedData.Set(SaveKeys.Gold, 900_000);
        ProtectedData.Set(SaveKeys.Crystals, 9000);
        foreach (
            RewardType thing in new[]
            {
                RewardType.ShipPiece,
                RewardType.OverloadOrb,
                RewardType.DroneTicket,
                RewardType.TechCore,
                RewardType.BossRushCoin,
            }
        )
            Rewards.Grant(thing, Stock, TransactionSource.Cheat, null);
        for (int kind = 1; kind <= 10; kind++)
            StoneStock.Add(kind, Stock, null, TransactionSource.Cheat);
        if (hasEvents)
            StartEvents();
        if (server != null)
            LeadClan(server);
    }

    /// <summary>Joins anna's clan and takes over as leader. Anna stays a member.</summary>
    void LeadClan(TestServer server)
    {
        clan = server.JoinClan("anna");
        server.AskClan<ClanBaseResponse>(
            "anna",
            new ChangeClanRoleRequest { PlayerId = ServerIdentity.GetDeviceId(), Role = ClanRole.Leader }
        );
    }

    /// <summary>Presses every button that gives or costs something on the screens of that kind.</summary>
    [Theory]
    [InlineData("offline")]
    [InlineData("online")]
    [InlineData("event")]
    public void Screen_shows_the_same_after_an_action_as_when_it_is_opened_again(string kind)
    {
        List<string> wrong = [];
        if (kind == "online")
            server = new();
        hasEvents = kind == "event";
        Begin();
        (string Name, Action Open)[] screens = kind switch
        {
            "online" => [.. ServerScreens.Select(GetScreen)],
            "event" => [.. EventScreens],
            _ =>
            [
                .. HomeEntries
                    .All.Except(ServerScreens)
                    .Except(SkippedScreens)
                    .Where(static way => way.IsUnlocked)
                    .Select(GetScreen),
            ],
        };
        foreach ((string name, Action open) in screens)
            Try(name, open);
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        void Try(string name, Action open)
        {
            Begin();
            // Open it twice, because the first visit may show an introduction.
            Enter(open);
            Enter(open);
            string[] fresh = ReadScreen();
            for (int i = 0; i < Buttons.Length; i++)
            {
                Button button = Buttons[i];
                string path = button.Transform.GetPath();
                if (SkippedButtons.Any(path.Contains))
                    continue;
                string data = SaveData.ToText();
                bool isDone = Press(button) && SaveData.ToText() != data;
                string[] left = ReadScreen();
                if (!isDone && left.SequenceEqual(fresh))
                    continue;
                Enter(open);
                fresh = ReadScreen();
                if (isDone && !left.SequenceEqual(fresh))
                    wrong.Add($"{name}: {path}: {JoinExcept(left, fresh)} -> {JoinExcept(fresh, left)}");
            }
        }
    }

    static (string Name, Action Open) GetScreen(HomeEntry way) =>
        (way.Name, way.Scene.Length > 0 ? () => Scenes.Load(way.Scene) : () => OpenFromHome(way.Open));

    static void OpenFromHome(Action open)
    {
        Scenes.Load("Home");
        Run(0.2f);
        open();
    }

    /// <summary>The events without a button of their own on the home screen, and the shop of the roguelite mode.</summary>
    static IEnumerable<(string, Action)> EventScreens =>
        EventListEntry
            .All.Where(static page =>
                page.IsRunning() && page.IsUnlocked && !HomeEntries.All.Any(way => way.TextKey == page.TitleKey)
            )
            .Select(static page => (page.TitleKey, (Action)(() => OpenFromHome(page.Open))))
            .Append(("UniverseXShop", OpenUniverseXShop));

    static void OpenUniverseXShop()
    {
        Scenes.Load("UniverseXHub");
        Run(1);
        GameObject.FindFirst<UniverseXHubScreen>()!.ClickShop();
    }

    /// <summary>Starts all events, each with something to claim or to spend.</summary>
    static void StartEvents()
    {
        EventRuns.MiniEventList =
        [
            .. Enum.GetValues<MiniEvent>()
                .Select(static kind => new MiniEventInfo
                {
                    RunNumber = 1,
                    Kind = (int)kind,
                    IsEnabled = true,
                    EndTime = new DateTimeOffset(Noon.AddDays(9)).ToUnixTimeMilliseconds(),
                }),
        ];
        MilestoneRewards.CountSpentEnergy(1000);
        CampaignRecords.AddBossMedals(1000);
        EventCounters.AddDroneEventItems(1000);
    }

    /// <summary>Covers new mail, a request to join the clan and a member's request for aid.</summary>
    [Fact]
    public void Open_screen_shows_what_other_players_have_changed_meanwhile()
    {
        server = new();
        Begin();
        (Action Open, Action Meanwhile)[] pages =
        [
            (
                static () =>
                {
                    Scenes.Load("Home");
                    Run(0.2f);
                    MailboxPopup.Instance.Show();
                },
                () =>
                    Ask(
                        "anna",
                        new SendMailRequest
                        {
                            Message = new()
                            {
                                RecipientId = ServerIdentity.GetDeviceId(),
                                SenderName = "Anna",
                                Title = "Hello",
                                Text = "Hello",
                            },
                        }
                    )
            ),
            (() => OpenClan(1), () => Ask("bert", new AskToJoinClanRequest { ClanId = clan })),
            (() => OpenClan(2), () => Ask("anna", new AskClanAidRequest { Item = ClanAidType.Gold2000 })),
        ];
        Assert.All(
            pages,
            page =>
            {
                Enter(page.Open);
                Run(1);
                string[] before = Rows();
                page.Meanwhile();
                for (int second = 0; second < 32; second++)
                    Run(1);
                string[] left = Rows();
                Enter(page.Open);
                Run(1);
                Assert.Equal(Rows(), left);
                Assert.NotEqual(before, left);
            }
        );

        static string[] Rows() =>
            [
                .. GameObject
                    .FindAll<ListRow>()
                    .SelectMany(static row => row.GameObject.GetAllInChildren<Text>())
                    .Select(static text => text.Value),
            ];

        void Ask(string player, ClanRequest<ClanBaseResponse> request) =>
            Assert.Equal(0, server.AskClan<ClanBaseResponse>(player, request).Status);

        void OpenClan(int page)
        {
            Scenes.Load(HomeEntries.Clan.Scene);
            Run(1);
            GameObject.FindAll<ClanScreen>().Single().Tabs[page].Button.Click();
        }
    }

    static void Run(float seconds) => TestServer.Run(seconds);

    void Enter(Action open)
    {
        // The home screen opens no popup by itself while the pointer is moving.
        hand.Move(new Vector2(++moves % 2, 0));
        PopupManager.Instance.HideAllPopups();
        Run(0.5f);
        GameRandom.Seed(1);
        open();
        Run(1);
    }

    /// <summary>
    /// Presses a button, confirms any question and closes all popups that open. Returns false if it led to another
    /// screen or only changed the page.
    /// </summary>
    bool Press(Button button)
    {
        List<BasePopup> popups = PopupManager.Instance.OpenPopups;
        BasePopup[] before = [.. popups];
        string scene = Scenes.ActiveName;
        int changes = LastLogNumber;
        button.Click();
        Run(0.5f);
        bool isCovered = IsCovered();
        if (popups.Count > before.Length && popups[^1] is ConfirmPopup question)
        {
            question.YesButton.Click();
            Run(0.5f);
        }
        Close();
        // Another popup may follow, and numbers count up.
        Run(isCovered || LastLogNumber != changes ? 3 : 0);
        Close();
        return (isCovered || LastLogNumber != changes) && Scenes.ActiveName == scene && popups.SequenceEqual(before);

        bool IsCovered() => popups.Count > before.Length || RewardPopup.HasInstance && RewardPopup.Instance.IsOpen;

        void Close()
        {
            for (int step = 0; step < 10 && Scenes.ActiveName == scene && IsCovered(); step++)
            {
                hand.PressKey(Key.Escape);
                Run(0.5f);
            }
        }
    }

    /// <summary>Number of the last entry in the profile log, which records everything gained or paid.</summary>
    static int LastLogNumber => ProfileChangeLog.Instance.RecentChanges.LastOrDefault()?.SequenceNumber ?? 0;

    static Button[] Buttons => [.. GameObject.FindAll<Button>().Where(static button => button.CanBeClicked(0))];

    /// <summary>
    /// Returns all visible texts and sprites except toasts, clocks, and the red badges that disappear after the first
    /// look.
    /// </summary>
    static string[] ReadScreen()
    {
        ToastManager.Instance.ToastPanel.SetActive(false);
        return
        [
            .. GameObject
                .FindAll<UIGraphic>()
                .Where(static shown => shown.IsActiveAndEnabled && shown.Color.A > 0)
                .Select(static shown =>
                    shown switch
                    {
                        Text text => Regex.Replace(text.Value, @"\d+(:\d\d)+", ""),
                        Image { Sprite: { } sprite } image when sprite.Name != "ui/badge" =>
                            $"{sprite.Name}{(image.Effects.Grey > 0 ? " (grey)" : "")}",
                        _ => "",
                    }
                )
                .Where(static value => value != "")
                .Order(StringComparer.Ordinal),
        ];
    }

    static string JoinExcept(string[] all, string[] others)
    {
        List<string> left = [.. all];
        foreach (string other in others)
            left.Remove(other);
        return string.Join(" | ", left);
    }
}
