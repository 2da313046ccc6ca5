namespace Vantorix.Tests;

/// <summary>
/// Tests repeated taps in one place. Players tap two or three times a second, and notice only later that something else
/// has appeared under the pointer.
/// </summary>
public sealed partial class RepeatedTapTests : GameTest, IDisposable
{
    const int Level = 60;
    const int LastLevel = 179;
    const int Taps = 5;
    const float BetweenTaps = 0.35f;

    static readonly RewardType[] Money =
    [
        RewardType.Gold,
        RewardType.Crystal,
        RewardType.ShipPiece,
        RewardType.DroneTicket,
        RewardType.UniverseXCoin,
        RewardType.UniverseXSapphire,
        RewardType.EventCoin,
        RewardType.OverloadOrb,
    ];

    readonly ScriptedInput hand = new();

    public void Dispose() => server?.Dispose();

    static readonly Dictionary<string, Action> Places = new()
    {
        ["a loadout"] = static () => LoadoutPopup.Instance.Show(false),
        ["the cards"] = TalentCardsPopup.Show,
        ["the hangar"] = static () => HomeEntries.Hangar.Open(),
        ["the wheel"] = static () => HomeEntries.Spin.Open(),
        ["the events"] = static () => Scenes.Load("EventsHome"),
        ["the settings"] = static () => SettingsPopup.Instance.Show(),
        ["the small bosses"] = static () => MiniBossPopup.Instance.Show(),
        ["the big event"] = static () =>
        {
            Scenes.Load("EventsHome");
            Run(0.2f);
            Scenes.Load("Event");
        },
        ["a season's end"] = static () => MatchSeasonResultPopup.Instance.Show(1, 2000),
        ["the hangar, late"] = static () =>
        {
            TypicalPlayers.SetUpPlayer(LastLevel);
            HomeEntries.Hangar.Open();
        },
        ["a pause"] = static () =>
        {
            StartLevel();
            PausePopup.PauseBattle();
        },
        ["a lost ship"] = static () =>
        {
            StartLevel();
            TestBattle.LoseShip();
        },
        ["a ship that is lost again"] = static () =>
        {
            StartLevel();
            TestBattle.LoseShip();
            BattleScreen.Instance!.ReviveDialog.AcceptFree();
            Run(1);
            TestBattle.LoseShip();
        },
        ["a defeat"] = static () =>
        {
            StartLevel();
            BattleManager.Instance.RecordLossAndShowResult();
            Run(3);
        },
        ["a victory"] = static () =>
        {
            StartLevel();
            BattleManager.Instance.OnFieldCleared();
            Run(7);
        },
    };

    static void StartLevel()
    {
        CurrentBattle.Level = Level;
        Scenes.Load("Campaign");
        Run(2);
    }

    public static TheoryData<string> Names => [.. Places.Keys];

    /// <summary>Everything that a tap could cost or change: money, the scene, and relations to other players.</summary>
    /// <param name="Flies">
    /// Whether a battle is running that repeated taps may start: one that costs only energy, or a match in an arena
    /// that the player has just joined.
    /// </param>
    sealed record Snapshot(int[] Purse, string Scene, bool Flies, string Ties)
    {
        /// <summary>
        /// Returns whether taps after the first one took money. Currencies that the first tap took already do not
        /// count.
        /// </summary>
        public bool HasLost(Snapshot first, Snapshot before) =>
            Purse
                .Zip(first.Purse, before.Purse)
                .Any(static money => money.First < money.Second && money.Second >= money.Third);
    }

    Snapshot Now =>
        new(
            [.. Money.Select(Rewards.GetOwnedAmount), PlayMoney.Balance, ClanGold],
            Scenes.ActiveName,
            IsInBattle,
            ClanRelations
        );

    static bool IsInBattle =>
        MatchFlow.Current is { } match ? match.Terms.Kind == MatchKind.Arena : BattleManager.HasInstance;

    void Enter(string place) => Enter(Places[place]);

    /// <param name="presses">Taps that lead further from that place.</param>
    Snapshot Enter(Action place, params Vector2[] presses)
    {
        TestProfile.Begin(server: server);
        TypicalPlayers.SetUpPlayer(Level);
        foreach (RewardType money in Money)
            Rewards.Grant(money, money == RewardType.Gold ? 500_000 : 3000, TransactionSource.Cheat, null);
        ModeIntroduction.ShouldSkipAll = true;
        Input.Source = hand;
        GameRandom.Seed(1);
        place();
        RunOnline(1);
        foreach (Vector2 press in presses)
        {
            hand.Click(press);
            RunOnline(1);
        }
        ClickHistory.Clear();
        return Now;
    }

    static Button[] ReachableButtons() =>
        [.. GameObject.FindAll<Button>().Where(static button => button.CanBeClicked(0))];

    sealed record Kind(string Name, Vector2 Place, bool IsPlus, bool IsPriced);

    static Kind KindOf(Button button) =>
        new(
            $"{button.Transform.Parent?.GameObject.Name}/{button.Name.Split(" (")[0]} {button.GuardedAction}",
            button.GetTapPoint(),
            button.GetAllInChildren<Image>().Exists(static image => image.Sprite?.Name == "icons/plus"),
            button.GuardedAction != ""
        );

    /// <summary>
    /// Identifies the action of a button by its name, currencies and label. Digits are left out, because amounts
    /// change.
    /// </summary>
    static string ActionOf(Button button) =>
        $"{button.Name} {button.GuardedAction} {string.Concat(button.GetAllInChildren<Text>().SelectMany(static text => text.Value.Where(char.IsLetter)))}";

    /// <summary>In the popup, other buttons that lead further lie under the pointer.</summary>
    [Theory]
    [InlineData("Bottom/Shop", "ShopPopup")]
    [InlineData("Left/Events", "EventListPopup")]
    public void Repeated_taps_on_a_home_screen_button_stay_in_the_popup_that_it_opens(string way, string popup)
    {
        Enter("the events");
        PressThrice(GameObject.Find("Home/Screen/" + way)!);
        Assert.Equal(("Home", popup), (Scenes.ActiveName, PopupManager.Instance.OpenPopups.Single().GameObject.Name));
    }

    /// <summary>The map scrolls, so that one of its levels lies under the pointer.</summary>
    [Fact]
    public void Repeated_taps_on_Campaign_do_not_open_a_level()
    {
        Enter("the events");
        Scenes.Load("Home");
        Run(1);
        Vector2 place = GameObject.Find("Home/Screen/Campaign")!.Get<Button>()!.GetTapPoint();
        hand.Tap(place, 8);
        Assert.Equal(("CampaignMap", false), (Scenes.ActiveName, LoadoutPopup.HasInstance));
    }

    [Fact]
    public void Repeated_taps_on_Language_do_not_change_the_language()
    {
        Enter("the settings");
        string title = Localizer.Localize("setting_language");
        PressThrice(SettingsPopup.Instance.Transform.Find("Panel/Grid/Language")!.GameObject);
        Assert.Equal((title, true), (Localizer.Localize("setting_language"), LanguagePopup.HasInstance));
    }

    [Fact]
    public void Quick_taps_through_the_row_of_prizes_are_not_ignored_like_those_on_a_price()
    {
        Enter("the small bosses");
        MiniBossStageCard[] stages = [.. GameObject.FindAll<MiniBossStageCard>().OrderBy(static stage => stage.Stage)];
        PressThrice(stages[4].GameObject);
        Assert.Equal(
            [9],
            stages.Where(static stage => stage.SelectionMark.IsActiveSelf).Select(static stage => stage.Stage)
        );
    }

    [Fact]
    public void Repeated_taps_on_the_close_button_do_not_hit_the_settings_behind_it()
    {
        Enter("the settings");
        bool music = SoundManager.Instance.IsMusicEnabled();
        LanguagePopup.Instance.Show();
        Run(1);
        PressThrice(LanguagePopup.Instance.CloseButton.GameObject);
        Assert.Equal(
            (music, false, true),
            (SoundManager.Instance.IsMusicEnabled(), LanguagePopup.HasInstance, SettingsPopup.HasInstance)
        );
    }

    [Fact]
    public void Repeated_taps_on_Home_stay_on_the_home_screen()
    {
        Enter("the hangar");
        PressThrice(GameObject.Find("Hangar/Home")!);
        Assert.Equal(("Home", 0), (Scenes.ActiveName, PopupManager.Instance.OpenPopups.Count));
    }

    /// <summary>The start button of the loadout appears in the same place.</summary>
    [Fact]
    public void Repeated_taps_on_Start_begin_the_battle()
    {
        Enter("the events");
        Scenes.Load("CampaignMap");
        Run(0.2f);
        GameObject.FindFirst<CampaignMap>()!.EndlessPage.SetActive(true);
        Run(1);
        PressThrice(GameObject.FindFirst<EndlessPanel>()!.PlayButton.GameObject);
        Assert.True(IsInBattle);
    }

    void PressThrice(GameObject button)
    {
        Vector2 place = button.Get<Button>()!.GetTapPoint();
        for (int press = 0; press < 3; press++)
        {
            hand.Click(place);
            Run(0.4f);
        }
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Repeated_taps_do_no_more_than_the_first_tap_and_plus_buttons_cost_nothing(string place) =>
        TryAll([], Places[place]);

    void TryAll(HashSet<(int, string)> known, params Action[] places)
    {
        string[] wrong = [.. places.SelectMany(place => FindWrong(place, known))];
        Assert.True(wrong.Length == 0, string.Join('\n', wrong));
    }

    /// <summary>
    /// Returns the buttons at which repeated taps do harm, in that place and in whatever one tap opens there.
    /// </summary>
    /// <param name="known">Buttons that were tested elsewhere.</param>
    List<string> FindWrong(Action place, HashSet<(int Presses, string Kind)> known)
    {
        List<string> wrong = [];
        Look();
        return wrong;

        void Look(params Vector2[] presses)
        {
            Snapshot before = Enter(place, presses);
            Button[] here = ReachableButtons();
            foreach (
                (string name, Vector2 at, bool isPlus, bool isPriced) in here.Select(KindOf)
                    .Where(kind => !known.Contains((0, kind.Name)) && known.Add((presses.Length, kind.Name)))
                    .ToArray()
            )
            {
                List<Snapshot> after = [];
                List<Snapshot> alone = [];
                bool leadsOn = false;
                bool isSame = true;
                HashSet<string> deeds = [];
                Action<Button> note = pressed => deeds.Add(ActionOf(pressed));
                Button.AnyClicked.Add(note);
                // If two taps change nothing, more taps will not either.
                for (int tap = 0; tap < Taps && (tap < 2 || !isSame); tap++)
                {
                    hand.Click(at);
                    RunOnline(BetweenTaps);
                    after.Add(Now);
                    isSame = after[tap].Purse.SequenceEqual(before.Purse) && ReachableButtons().SequenceEqual(here);
                    leadsOn |= tap == 0 && !isSame;
                }
                Button.AnyClicked.Remove(note);
                Snapshot first = after[0];
                if (deeds.Count > 1 && DoesMore(after, [first]))
                {
                    // The first tap may have started something slow. Compare with a single tap after the same time.
                    Enter(place, presses);
                    hand.Click(at);
                    while (alone.Count < after.Count)
                    {
                        RunOnline(BetweenTaps);
                        alone.Add(Now);
                    }
                    if (DoesMore(after, alone))
                        wrong.Add(string.Join(" -> ", deeds));
                }
                // Plus buttons lead to a way to get more, so they must not take anything. Other buttons must show what
                // they cost.
                if (first.HasLost(before, before) && (isPlus || !isPriced && first.Scene == before.Scene))
                    wrong.Add($"{name} takes {(isPlus ? "with a plus" : "without a price")}");
                if (leadsOn && presses.Length == 0 && first.Scene != "Home")
                    Look(at);
                if (leadsOn || !isSame)
                {
                    Enter(place, presses);
                    here = ReachableButtons();
                }

                bool DoesMore(List<Snapshot> taps, List<Snapshot> one) =>
                    taps[^1].HasLost(one[^1], before)
                    || taps[^1].Scene != one[^1].Scene && !taps[^1].Flies
                    || Turns(taps) > Turns(one);

                // Counts changes instead of comparing the last state, because one tap may undo the previous one and the
                // next may repeat it.
                int Turns(List<Snapshot> moments) =>
                    moments.Prepend(before).Zip(moments).Count(static two => two.First.Ties != two.Second.Ties);
            }
        }
    }
}
