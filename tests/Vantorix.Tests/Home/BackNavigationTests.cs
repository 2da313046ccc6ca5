namespace Vantorix.Tests;

/// <summary>
/// Presses every button within two steps of the home screen, and checks that the back key returns to the previous
/// place.
/// </summary>
public sealed class BackNavigationTests : GameTest
{
    /// <summary>Seconds in which a popup closes and the one below it reappears.</summary>
    const float PopupSwitchSeconds = 0.6f;

    readonly ScriptedInput hand = new();

    /// <summary>Buttons that may lead to a tab, each with its place.</summary>
    readonly HashSet<string> knownTabs = [];

    void Begin()
    {
        DeviceClock.SystemClock = static () => new(2027, 1, 13, 12, 0, 0, DateTimeKind.Utc);
        TestProfile.Begin();
        TypicalPlayers.SetUpPlayer(60);
        foreach (HomeEntry way in HomeEntries.All)
            way.MarkSeen();
        ProgressStore.SetPlayerName("Pilot");
        // Enough for every purchase, because players who lack something get an offer when they decline.
        ProtectedData.Set(SaveKeys.Gold, 300_000);
        ProtectedData.Set(SaveKeys.Crystals, 3000);
        SaveData.SetInt("FirstShowTalent", 1);
        ModeIntroduction.ShouldSkipAll = true;
        Input.Source = hand;
        Scenes.Load("Home");
        WaitAndClaimRewards();
    }

    /// <summary>
    /// Waits until nothing moves any more, and claims rewards that open by themselves, such as the gift of a first
    /// visit.
    /// </summary>
    void WaitAndClaimRewards()
    {
        TestServer.Run(PopupSwitchSeconds);
        if (BackRules.IsWaiting())
        {
            TestServer.RunUntil(static () => !BackRules.IsWaiting());
            TestServer.Run(PopupSwitchSeconds);
        }
        for (int more = 0; more < 9 && RewardPopup.HasInstance && RewardPopup.Instance.IsOpen; more++)
            GoBack();
    }

    void GoBack()
    {
        hand.PressKey(Key.Escape);
        TestServer.Run(PopupSwitchSeconds);
    }

    static List<Button> ReachableButtons() =>
        [.. GameObject.FindAll<Button>().Where(static button => button.CanBeClicked(0))];

    /// <summary>The current scene and the open popups.</summary>
    static string Place =>
        string.Join(
            " > ",
            PopupManager
                .Instance.OpenPopups.Where(static popup => popup.IsShown)
                .Select(static popup => popup.GetType().Name)
                .Prepend(Scenes.ActiveName)
        );

    bool Press(int number)
    {
        if (ReachableButtons().ElementAtOrDefault(number) is not { } button)
            return false;
        ClickHistory.Clear();
        button.Click();
        WaitAndClaimRewards();
        return true;
    }

    /// <summary>Whether the button itself led back, like the X of a popup or the arrow of a screen.</summary>
    static bool HasGoneBack(string from, string button) =>
        button == "Home" || Place == "Home" || from.StartsWith(Place, StringComparison.Ordinal);

    /// <summary>The press was meant for the previous screen.</summary>
    [Fact]
    public void Escape_has_no_effect_while_another_screen_is_loading()
    {
        Begin();
        LoadingOverlay.LoadScene("Hangar");
        while (BackKey.IsSceneChanging)
        {
            hand.PressKey(Key.Escape);
            hand.RunSteps(extraUpdates: 0);
        }
        TestServer.Run(PopupSwitchSeconds);
        Assert.Equal("Hangar", Place);
    }

    /// <summary>
    /// Presses each button of a place and of its tabs, and returns those after which the back key does not return there.
    /// </summary>
    /// <param name="skipped">Paths of buttons that need not be pressed.</param>
    IEnumerable<string> FindDeadEnds(Action arrive, string[]? skipped = null)
    {
        arrive();
        int buttonCount = ReachableButtons().Count;
        for (int i = 0; i < buttonCount; i++)
        {
            int number = i;
            string from = Place;
            List<Button> before = ReachableButtons();
            if (number >= before.Count || skipped?.Contains(before[number].Transform.GetPath()) == true)
                continue;
            string[] paths = [.. before.Select(static button => button.Transform.GetPath())];
            string name = before[number].Name;
            Press(number);
            bool isCovered = Place == from && !IsReachable(before) && before[number].Exists();
            if (isCovered)
            {
                if (!CanUncover(from, before))
                    yield return $"{from}, {name}: what it has opened, {Place}";
            }
            else if (Place == from && skipped == null && HasNewButtons(before) && knownTabs.Add($"{from}, {name}"))
            {
                foreach (string deadEnd in FindDeadEnds(() => OpenTab(arrive, number), paths))
                    yield return deadEnd;
                arrive();
            }
            else if (FindWrongWayBack(from, name) is { } wrong)
            {
                yield return wrong;
            }
            if (Place != from || ReachableButtons().Count != before.Count)
                arrive();
        }
    }

    /// <summary>
    /// Returns whether the back key closes what covers the whole place, such as an explanation. It may not close before
    /// its animation has ended.
    /// </summary>
    bool CanUncover(string place, List<Button> buttons)
    {
        const int MaxPresses = 6;
        for (int press = 0; press < MaxPresses && Place == place && !IsReachable(buttons); press++)
            GoBack();
        return Place == place && IsReachable(buttons);
    }

    void OpenTab(Action arrive, int button)
    {
        arrive();
        Press(button);
    }

    /// <summary>
    /// Presses the back key if the button has led to another place. Returns a description if it leads somewhere else
    /// than back.
    /// </summary>
    string? FindWrongWayBack(string from, string button)
    {
        if (BattleManager.IsPlaying || HasGoneBack(from, button) || Scenes.ActiveName == "CampaignMap")
            return null;
        string there = Place;
        GoBack();
        return Place == from ? null : $"{from}, {button}: {there}, {Place}";
    }

    static bool IsReachable(List<Button> buttons) => ReachableButtons().Exists(buttons.Contains);

    static bool HasNewButtons(List<Button> before) =>
        before.TrueForAll(static button => button.Exists())
        && ReachableButtons().Exists(button => !before.Contains(button));

    /// <summary>Does the same in every place that the buttons lead to.</summary>
    /// <param name="known">Buttons to skip, because they are tested elsewhere.</param>
    List<string> FindDeadEndsBeyond(Action arrive, params string[] known)
    {
        List<string> lost = [];
        arrive();
        int ways = ReachableButtons().Count;
        for (int way = 0; way < ways; way++)
        {
            arrive();
            string here = Place;
            string name = ReachableButtons().ElementAtOrDefault(way)?.Name ?? "";
            if (!known.Contains(name) && Press(way) && !HasGoneBack(here, name))
                lost.AddRange(
                    FindDeadEnds(() =>
                    {
                        arrive();
                        Press(way);
                    })
                );
        }
        return lost;
    }

    [Fact]
    public void Back_key_returns_to_the_previous_place_within_two_steps_of_the_home_screen()
    {
        List<string> lost = FindDeadEndsBeyond(Begin);
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    [Fact]
    public void Back_key_returns_to_the_name_dialog_from_wherever_its_buttons_lead()
    {
        string[] lost =
        [
            .. FindDeadEnds(() =>
            {
                Begin();
                ProgressStore.SetPlayerName("");
                PlayerNamePopup.EnsureName(static () => { });
                WaitAndClaimRewards();
            }),
        ];
        Assert.True(lost.Length == 0, string.Join('\n', lost));
    }

    [Fact]
    public void Back_key_skips_the_name_dialog_once_the_name_is_entered()
    {
        Begin();
        ProgressStore.SetPlayerName("");
        EventListPopup.Instance.Show();
        WaitAndClaimRewards();
        string list = Place;
        EventListPopup.Instance.HideUntilReturn(
            static () => PlayerNamePopup.EnsureName(static () => MoreEntriesPopup.Instance.Show()),
            static () => EventListPopup.Instance.Show()
        );
        WaitAndClaimRewards();
        PlayerNamePopup.Instance.NameInput.Value = "Pilot";
        PlayerNamePopup.Instance.ConfirmButton.Click();
        WaitAndClaimRewards();
        Assert.True(MoreEntriesPopup.HasInstance);
        GoBack();
        Assert.Equal(list, Place);
    }

    [Fact]
    public void Back_key_returns_to_the_previous_place_in_clan_and_world_boss_and_mail_screens()
    {
        using TestServer server = new();
        server.OfferMailGift("gift", crystals: 7);
        // Other players, the boss and the available buttons depend on the time of day.
        server.SkipTo(new(2027, 1, 13, 10, 0, 0));
        DateTime nextBoss = DateTime.UnixEpoch.AddMilliseconds(
            server.Ask<ReadWorldBossResponse>("anna", new ReadWorldBossRequest()).Boss.NextBossTime
        );
        server.SkipTo(nextBoss.AddHours(2));
        int clans = 0;
        string[] lost =
        [
            .. FindDeadEnds(ToClan),
            .. FindDeadEndsBeyond(ToClan, "Gold", "Crystal", "Energy", "Chat"),
            .. FindDeadEndsBeyond(
                () => Arrive(HomeEntries.WorldBoss, static () => WorldBossStatus.Boss != null),
                "Crystal",
                "Energy"
            ),
            .. FindDeadEndsBeyond(() =>
                Arrive(HomeEntries.Mail, static () => MailboxPopup.Instance.NoticeText.Value == "")
            ),
        ];
        Assert.True(lost.Length == 0, string.Join('\n', lost));

        void ToClan() =>
            Arrive(HomeEntries.Clan, static () => GameObject.FindFirst<ClanScreen>()!.OwnClanPage.IsActiveSelf);

        void Arrive(HomeEntry way, Func<bool> isKnown)
        {
            Begin();
            server.Connect();
            server.CreateClan(name: "Comets" + clans++);
            TestServer.RunUntil(static () => UnreadMail.Count > 0);
            WaitAndClaimRewards();
            way.Open();
            WaitAndClaimRewards();
            TestServer.RunUntil(isKnown);
            WaitAndClaimRewards();
        }
    }

    /// <summary>The choice of races needs a server, so the test of the home screen does not get there.</summary>
    [Fact]
    public void Back_key_returns_to_the_choice_of_races_from_wherever_its_buttons_lead()
    {
        string[] lost =
        [
            .. FindDeadEnds(() =>
            {
                Begin();
                SurvivalEntryPopup.Instance.Show(
                    new(SurvivalRaceKind.SurvivalSquad, DateTime.MaxValue, false, DateTime.MaxValue)
                );
                WaitAndClaimRewards();
            }),
        ];
        Assert.True(lost.Length == 0, string.Join('\n', lost));
    }

    [Fact]
    public void Back_key_retraces_several_steps_one_by_one()
    {
        Begin();
        Scenes.Load("DailyChallenge");
        WaitAndClaimRewards();
        List<string> steps = [];
        DailyChallenge card = DailyChallenge.All.First(static card => !card.Ships.All(card.CanPickShip));
        foreach (
            Action step in (Action[])
                [
                    () => LoadoutPopup.Instance.Show(card, false),
                    () =>
                        LoadoutPopup
                            .Instance.Challenge.ShipButtons[
                                Array.FindIndex(card.Ships, ship => !card.CanPickShip(ship))
                            ]
                            .Click(),
                    static () => ShopPopup.Show(ShopContents.Tab.Items),
                    static () => ShopPopup.Instance.VipButton.Click(),
                ]
        )
        {
            steps.Add(Place);
            step();
            WaitAndClaimRewards();
        }
        Assert.Equal("Vip", Place);
        Assert.Equal(
            Enumerable.Reverse(steps),
            steps.Select(_ =>
            {
                GoBack();
                return Place;
            })
        );
    }

    [Fact]
    public void Back_key_returns_from_the_details_of_a_bought_VIP_level_to_the_shop()
    {
        Begin();
        ShopPopup.Show(ShopContents.Tab.Items);
        WaitAndClaimRewards();
        string shop = Place;
        NewVipLevelPopup.Show(1);
        WaitAndClaimRewards();
        NewVipLevelPopup.Instance.BenefitsButton.Click();
        WaitAndClaimRewards();
        Assert.Equal("Vip", Place);
        GoBack();
        Assert.Equal(shop, Place);
    }

    [Fact]
    public void Back_key_returns_from_writing_an_answer_to_the_message()
    {
        Begin();
        MailPopup.Instance.Show(
            new()
            {
                Id = "one",
                SenderId = "anna",
                SenderName = "Anna",
                Title = "Hello",
                Text = "How are you?",
                IsRead = true,
            },
            static () => { }
        );
        WaitAndClaimRewards();
        string letter = Place;
        MailPopup.Instance.AnswerButton.Click();
        WaitAndClaimRewards();
        Assert.NotEqual(letter, Place);
        GoBack();
        Assert.Equal((letter, "Hello"), (Place, MailPopup.Instance.TitleText.Value));
    }

    /// <summary>The popup that led to it opens instead.</summary>
    [Fact]
    public void Back_key_does_not_reopen_the_popup_of_an_event_that_has_ended()
    {
        Begin();
        TestEvents.Start(days: 3, MiniEvent.Stones);
        EventListPopup.Instance.Show();
        WaitAndClaimRewards();
        string list = Place;
        GameObject
            .FindAll<EventRow>()
            .First(static row => row.GameObject.Name == "event_stones")
            .GameObject.GetAllInChildren<Button>()[0]
            .Click();
        WaitAndClaimRewards();
        StoneEventPopup.Instance.ClickOpenChests();
        WaitAndClaimRewards();
        EventRuns.MiniEventList = [];
        GoBack();
        Assert.Equal(list, Place);
    }
}
