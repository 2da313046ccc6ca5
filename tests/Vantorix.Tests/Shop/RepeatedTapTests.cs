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

    /// <summary>Other buttons that lead further appear under the pointer.</summary>
    [Theory]
    [InlineData("the hangar", "Hangar/Home", "")]
    [InlineData("the events", "Home/Screen/Bottom/Shop", "ShopPopup")]
    [InlineData("the events", "Home/Screen/Left/Events", "EventListPopup")]
    public void Repeated_taps_lead_to_the_home_screen_or_its_popup_and_no_further(
        string place,
        string button,
        string popup
    )
    {
        Enter(place);
        PressThrice(GameObject.Find(button)!);
        Assert.Equal("Home", Scenes.ActiveName);
        Assert.Equal(
            popup,
            string.Join(' ', PopupManager.Instance.OpenPopups.Select(static open => open.GameObject.Name))
        );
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
        // Each tap moves its card to the middle, so the next tap hits the card two places further.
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

    void PressThrice(GameObject button) => hand.Tap(button.Get<Button>()!.GetTapPoint(), times: 3);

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
    List<string> FindWrong(Action place, HashSet<(int Presses, string Kind)> known, params Vector2[] presses)
    {
        List<string> wrong = [];
        Snapshot before = Enter(place, presses);
        foreach (
            Kind button in ReachableButtons()
                .Select(KindOf)
                .Where(kind => !known.Contains((0, kind.Name)) && known.Add((presses.Length, kind.Name)))
                .ToArray()
        )
        {
            TapSeries taps = TapRepeatedly(button.Place, before);
            Snapshot first = taps.After[0];
            if (taps.Actions.Count > 1 && DoesMore(taps.After, [first], before))
            {
                // The first tap may have started something slow. Compare with a single tap after the same time.
                Enter(place, presses);
                if (DoesMore(taps.After, TapOnce(button.Place, taps.After.Count), before))
                    wrong.Add(string.Join(" -> ", taps.Actions));
            }
            // Plus buttons lead to a way to get more, so they must not take anything. Other buttons must show what they
            // cost.
            if (first.HasLost(before, before) && (button.IsPlus || !button.IsPriced && first.Scene == before.Scene))
                wrong.Add($"{button.Name} takes {(button.IsPlus ? "with a plus" : "without a price")}");
            if (taps.HasFirstChanged && presses.Length == 0 && first.Scene != "Home")
                wrong.AddRange(FindWrong(place, known, button.Place));
            if (taps.HasFirstChanged || taps.HasLastChanged)
                Enter(place, presses);
        }
        return wrong;
    }

    /// <summary>What repeated taps on the same place have done.</summary>
    /// <param name="After">The state after each tap.</param>
    /// <param name="Actions">The different actions of the buttons that were hit.</param>
    /// <param name="HasFirstChanged">Whether anything was different after the first tap.</param>
    /// <param name="HasLastChanged">The same for the last one.</param>
    sealed record TapSeries(List<Snapshot> After, HashSet<string> Actions, bool HasFirstChanged, bool HasLastChanged);

    TapSeries TapRepeatedly(Vector2 place, Snapshot before)
    {
        Button[] buttons = ReachableButtons();
        List<Snapshot> after = [];
        HashSet<string> actions = [];
        bool hasFirstChanged = false;
        bool hasChanged = false;
        Action<Button> note = pressed => actions.Add(ActionOf(pressed));
        Button.AnyClicked.Add(note);
        // If two taps change nothing, more taps will not either.
        for (int tap = 0; tap < Taps && (tap < 2 || hasChanged); tap++)
        {
            hand.Click(place);
            RunOnline(BetweenTaps);
            after.Add(Now);
            hasChanged = !after[tap].Purse.SequenceEqual(before.Purse) || !ReachableButtons().SequenceEqual(buttons);
            hasFirstChanged |= tap == 0 && hasChanged;
        }
        Button.AnyClicked.Remove(note);
        return new(after, actions, hasFirstChanged, hasChanged);
    }

    /// <summary>Taps once, and returns the states at the times at which repeated taps would follow.</summary>
    List<Snapshot> TapOnce(Vector2 place, int count)
    {
        List<Snapshot> after = [];
        hand.Click(place);
        while (after.Count < count)
        {
            RunOnline(BetweenTaps);
            after.Add(Now);
        }
        return after;
    }

    /// <summary>Returns whether repeated taps cost more than a single one, or led further.</summary>
    static bool DoesMore(List<Snapshot> repeated, List<Snapshot> single, Snapshot before)
    {
        return repeated[^1].HasLost(single[^1], before)
            || repeated[^1].Scene != single[^1].Scene && !repeated[^1].Flies
            || CountChanges(repeated) > CountChanges(single);

        // Compares all states instead of the last one, because one tap may undo the previous one and the next may
        // repeat it.
        int CountChanges(List<Snapshot> states) =>
            states.Prepend(before).Zip(states).Count(static pair => pair.First.Ties != pair.Second.Ties);
    }
}
