using System.Text.RegularExpressions;

namespace Vantorix.Tests;

public sealed class ScreenRefreshTests : GameTest, IDisposable
{
    const int Level = 60;

    static readonly DateTime Noon = new(2027, 2, 3, 12, 0, 0, DateTimeKind.Utc);

    /// <summary>Buttons that are skipped, because they only open another page or their result is random.</summary>
    static readonly string[] SkippedButtons =
    [
        "Tab",
        "Help",
        "/Spin/",
        "Talent/Page/Upgrade",
        "Chest/Rows",
        "MatchEventPopup/Panel/Quests/Modes",
        "Quit",
        // These popups open with another card or page once the player has taken something.
        nameof(TalentCardsPopup),
        nameof(ZorvaneShopPopup),
    ];

    readonly ScreenVisitor visitor = new(TestServer.Run);
    TestServer? server;
    int clan;
    bool hasEvents;

    public void Dispose() => server?.Dispose();

    /// <summary>Starts the game as a player who can afford everything.</summary>
    void Begin()
    {
        TestProfile.Begin(static () => Noon, server);
        visitor.Begin();
        TypicalPlayers.SetUpPlayer(Level);
        ProgressStore.SetPlayerName("Pilot");
        SessionNotices.HomeVisitCount = 1;
        HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        UnclaimedRewards.TakeDailyGift();
        ScreenVisitor.MakeRich();
        foreach (GoldTask task in Enum.GetValues<GoldTask>())
            DailyGoldTasks.AddBattleGold(task, DailyGoldTasks.MaxGoldPerKind);
        PilotManager.GrantFirstPilot();
        if (hasEvents)
            ScreenVisitor.StartEvents(Noon);
        if (server != null)
            LeadClan(server);
    }

    /// <param name="page">Name of the popup's class, which the number of a tab can follow.</param>
    static bool IsOpen(string page) =>
        PopupManager.Instance.OpenPopups.Exists(popup => page.Split(',')[0] == popup.GetType().Name);

    /// <summary>Joins anna's clan and takes over as leader. Anna stays a member.</summary>
    void LeadClan(TestServer server)
    {
        clan = server.JoinClan("anna");
        server.AskClan(
            "anna",
            new ChangeClanRoleRequest { PlayerId = ServerIdentity.GetDeviceId(), Role = ClanRole.Leader }
        );
    }

    /// <summary>Presses every button that gives or costs something on the screens of that kind.</summary>
    [Theory]
    [InlineData("offline")]
    [InlineData("online")]
    [InlineData("event")]
    [InlineData("popup")]
    public void Screen_shows_the_same_after_an_action_as_when_it_is_opened_again(string kind)
    {
        List<string> wrong = [];
        int comparisons = 0;
        if (kind == "online")
            server = new();
        hasEvents = kind == "event";
        Begin();
        foreach ((string name, Action open) in GetScreens(kind))
        {
            Try(name, open);
            for (int i = 1; i < Tabs.Length; i++)
            {
                int tab = i;
                Try($"{name}, tab {tab + 1}", () => OpenTab(open, tab));
            }
        }
        Assert.NotEqual(0, comparisons);
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        void Try(string name, Action open)
        {
            Begin();
            // Open it twice, because the first visit may show an introduction.
            visitor.Enter(open);
            visitor.Enter(open);
            // Some popups only open in certain situations. Another one may be open instead.
            if (kind == "popup" && !IsOpen(name))
                return;
            string[] fresh = ReadScreen();
            for (int i = 0; i < ScreenVisitor.Buttons.Length; i++)
            {
                Button button = ScreenVisitor.Buttons[i];
                string path = button.Transform.GetPath();
                if (SkippedButtons.Any(path.Contains))
                    continue;
                string data = SaveData.ToText();
                BasePopup? popup = PopupManager.Instance.OpenPopups.LastOrDefault();
                bool isDone = visitor.Press(button);
                // The switches of a popup only change the popup itself.
                isDone |= popup != null && popup == PopupManager.Instance.OpenPopups.LastOrDefault();
                isDone &= SaveData.ToText() != data;
                string[] left = ReadScreen();
                if (!isDone && left.SequenceEqual(fresh))
                    continue;
                visitor.Enter(open);
                // It does not open again if its only offer has been bought.
                if (kind == "popup" && !IsOpen(name))
                    return;
                fresh = ReadScreen();
                comparisons += isDone ? 1 : 0;
                if (isDone && !left.SequenceEqual(fresh))
                    wrong.Add($"{name}: {path}: {JoinExcept(left, fresh)} -> {JoinExcept(fresh, left)}");
            }
        }
    }

    (string Name, Action Open)[] GetScreens(string kind) =>
        kind switch
        {
            "online" => [.. ScreenVisitor.ServerScreens.Select(visitor.GetScreen)],
            "event" => [.. visitor.EventScreens],
            "popup" => [.. visitor.SimplePopups],
            _ => [.. ScreenVisitor.OwnScreens.Select(visitor.GetScreen)],
        };

    static HangarTab[] Tabs => [.. GameObject.FindAll<HangarTab>().Where(static tab => tab.Button.CanBeClicked(0))];

    static void OpenTab(Action open, int index)
    {
        open();
        TestServer.Run(1);
        Tabs.ElementAtOrDefault(index)?.Button.Click();
    }

    /// <summary>Chooses some items of every list, one after the other. Nothing may remain of the previous one.</summary>
    [Theory]
    [InlineData("offline")]
    [InlineData("event")]
    [InlineData("popup")]
    public void Item_looks_the_same_whichever_others_were_chosen_before(string kind)
    {
        List<string> wrong = [];
        int comparisons = 0;
        hasEvents = kind == "event";
        Begin();
        foreach ((string name, Action open) in GetScreens(kind))
        {
            Begin();
            visitor.Enter(open);
            visitor.Enter(open);
            if (kind == "popup" && PopupManager.Instance.OpenPopups.Count == 0)
                continue;
            string[] lists =
            [
                .. ScreenVisitor
                    .Buttons.CountBy(GetList)
                    .Where(static list => list.Value > 1)
                    .Select(static list => list.Key),
            ];
            comparisons += lists.Length;
            foreach (string list in lists)
                wrong.AddRange(CompareItems(open, list).Select(difference => $"{name}: {list}: {difference}"));
        }
        Assert.NotEqual(0, comparisons);
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));
    }

    /// <summary>Returns the path of a button without numbers, which is the same for all items of a list.</summary>
    static string GetList(Button button) => Regex.Replace(button.Transform.GetPath(), @"\d+", "");

    IEnumerable<string> CompareItems(Action open, string list)
    {
        const int MaxItems = 4;
        List<string[]> fresh = [];
        for (int i = 0; i < MaxItems; i++)
        {
            visitor.Enter(open);
            if (!Choose(FindItems().ElementAtOrDefault(i)))
                break;
            fresh.Add(ReadScreen());
        }
        visitor.Enter(open);
        Button[] items = FindItems();
        for (int i = fresh.Count - 1; i >= 0 && Choose(items.ElementAtOrDefault(i)); i--)
        {
            string[] now = ReadScreen();
            if (!now.SequenceEqual(fresh[i]))
                yield return $"item {i + 1}: {JoinExcept(now, fresh[i])} instead of {JoinExcept(fresh[i], now)}";
        }

        Button[] FindItems() => [.. ScreenVisitor.Buttons.Where(button => GetList(button) == list)];
    }

    /// <summary>Clicks an item. Returns false if there is none, or if the click does more than show it.</summary>
    static bool Choose(Button? item)
    {
        if (!item.Exists() || !item.CanBeClicked(0))
            return false;
        string data = SaveData.ToText();
        BasePopup? popup = PopupManager.Instance.OpenPopups.LastOrDefault();
        string scene = Scenes.ActiveName;
        item.Click();
        TestServer.Run(1);
        return Scenes.ActiveName == scene
            && PopupManager.Instance.OpenPopups.LastOrDefault() == popup
            && SaveData.ToText() == data;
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
                    TestServer.Run(0.2f);
                    MailboxPopup.Instance.Show();
                },
                () => server.SendMail("anna", ServerIdentity.GetDeviceId())
            ),
            (() => OpenClan(1), () => Ask("bert", new AskToJoinClanRequest { ClanId = clan })),
            (() => OpenClan(2), () => Ask("anna", new AskClanAidRequest { Item = ClanAidType.Gold2000 })),
        ];
        Assert.All(
            pages,
            page =>
            {
                visitor.Enter(page.Open);
                TestServer.Run(1);
                string[] before = Rows();
                page.Meanwhile();
                for (int second = 0; second < 32; second++)
                    TestServer.Run(1);
                string[] left = Rows();
                visitor.Enter(page.Open);
                TestServer.Run(1);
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
            Assert.Equal(0, server.AskClan(player, request).Status);

        void OpenClan(int page)
        {
            Scenes.Load(HomeEntries.Clan.Scene);
            TestServer.Run(1);
            GameObject.FindAll<ClanScreen>().Single().Tabs[page].Button.Click();
        }
    }

    /// <summary>
    /// Returns all visible texts and sprites of the popup or screen in front, except toasts, clocks, and the red badges
    /// that disappear after the first look.
    /// </summary>
    static string[] ReadScreen()
    {
        ToastManager.Instance.ToastPanel.SetActive(false);
        BasePopup? popup = PopupManager.Instance.OpenPopups.LastOrDefault();
        return
        [
            .. GameObject
                .FindAll<UIGraphic>()
                .Where(shown => shown.IsActiveAndEnabled && shown.Color.A > 0)
                .Where(shown => popup == null || shown.Transform.IsPartOf(popup.Transform))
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
