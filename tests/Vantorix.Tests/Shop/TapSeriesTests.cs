/*
 * Taps one spot several times in quick succession and checks that the later taps do no more than
 * the first. Places maps names to actions that lead to a screen, and Enter builds a new profile,
 * goes there, repeats earlier presses and returns a Standing. FindWrong taps each kind of button
 * in reach and compares the Standings after the taps with the one before and, in doubt, with those
 * after a single tap. The single facts use PressThrice on one known button and check where the
 * player ends up.
 */
namespace Vantorix.Tests;

/// <summary>People press two or three times a second, and see only later what has come under the finger.</summary>
public sealed partial class TapSeriesTests : IDisposable
{
    /// <summary>
    /// Level is the player's usual progress here, Last that of the late hangar. Taps is the most
    /// that one spot gets, and a pause of 0.35 between them makes almost three taps a second.
    /// </summary>
    const int Level = 60, Last = 179, Taps = 5;
    const float BetweenTaps = 0.35f;

    /// <summary>
    /// Enter grants some of each, so that a loss of any of them can show. The order sets the
    /// positions in Standing.Purse.
    /// </summary>
    static readonly TypeRewardAll[] Money = [TypeRewardAll.GOLD, TypeRewardAll.CRYSTAL, TypeRewardAll.PIECE, TypeRewardAll.TICKET_MINISHIP, TypeRewardAll.X_COIN, TypeRewardAll.X_SAPPHIRE, TypeRewardAll.COIN_EVENT, TypeRewardAll.OVERLOAD_BALL];

    readonly ScriptedInput hand = new();

    /// <summary>
    /// The input backend and skipTuts are static and would otherwise carry over into the next test.
    /// </summary>
    public void Dispose()
    {
        server?.Dispose();
        Input.Backend = null;
        World.Reset();
        TutorialMode.skipTuts = false;
    }

    /// <summary>
    /// The keys are also the cases of the theory below. Enter runs an action only after it has set
    /// up the profile, the money and the input, so an action merely has to lead to its screen.
    /// </summary>
    static readonly Dictionary<string, Action> Places = new()
    {
        ["a loadout"] = static () => UILoadout.Instance.Show(false),
        ["the cards"] = UICards.Show,
        ["the hangar"] = static () => HomeWays.Hangar.Go(),
        ["the wheel"] = static () => HomeWays.Spin.Go(),
        ["the events"] = static () => Scenes.Load("EventsHome"),
        ["the settings"] = static () => UISetting.Instance.Show(),
        ["the small bosses"] = static () => UIMiniBosses.Instance.Show(),
        ["the big event"] = static () =>
        {
            Scenes.Load("EventsHome");
            TestShip.Run(0.2f);
            Scenes.Load("Event");
        },
        ["a season's end"] = static () => UIPVPSeasonClaim.Instance.Show(1, 2000),
        ["the hangar, late"] = static () =>
        {
            // Replaces the player of level 60 that Enter has just set up, so it has to come before
            // the hangar is opened.
            TypicalPlayers.Become(Last);
            HomeWays.Hangar.Go();
        },
        ["a pause"] = static () =>
        {
            Fly();
            UIPause.PauseActive();
        },
        ["a lost ship"] = static () =>
        {
            Fly();
            LoseShip();
        },
        ["a ship that is lost again"] = static () =>
        {
            // The ship is revived in between, so that the screen after a second loss in the same
            // flight is tried too.
            Fly();
            LoseShip();
            UIGameplay.instance!.ClickReviveFree();
            TestShip.Run(1);
            LoseShip();
        },
        ["a defeat"] = static () =>
        {
            Fly();
            GameManager.Instance.ShowLose();
            TestShip.Run(3);
        },
        ["a victory"] = static () =>
        {
            Fly();
            GameManager.Instance.ClearField();
            TestShip.Run(7);
        },
    };

    static void Fly()
    {
        // Set before the scene loads, so that the scene starts with this level.
        GameManager.levelScene = Level;
        Scenes.Load("Level");
        TestShip.Run(2);
    }

    static void LoseShip()
    {
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
        TestShip.Run(2);
    }

    public static TheoryData<string> Names => [.. Places.Keys];

    /// <summary>What a press could cost: money, the place where one is, and what one is to others.</summary>
    /// <param name="Flies">A battle that takes energy alone may begin by the way, but no match, other than in the arena that one has just joined.</param>
    sealed record Standing(int[] Purse, string Scene, bool Flies, string Ties)
    {
        /// <summary>What the first tap has taken already may be taken again.</summary>
        public bool HasLost(Standing first, Standing before) => Purse.Zip(first.Purse, before.Purse).Any(static money => money.First < money.Second && money.Second >= money.Third);
    }

    /// <summary>
    /// The purse holds the amounts of Money in their order, then the play money and the clan's
    /// gold. HasLost compares purses position by position, so all of them must be built here.
    /// </summary>
    Standing Now => new([.. Money.Select(Rewards.Owned), PlayMoney.Held, ClanGold], Scenes.Active, Flies, Ties);

    /// <summary>
    /// During a match only the arena counts as flying, without one any running battle does.
    /// DoesMore forgives a changed scene only if this is true, so a tap that slips into another
    /// kind of match is reported.
    /// </summary>
    static bool Flies => MatchFlow.Current is { } match ? match.Terms.kind == PVPType.PVPArena : GameManager.hasInstance;

    void Enter(string place) => Enter(Places[place]);

    /// <param name="presses">They lead on from there.</param>
    Standing Enter(Action place, params Vector2[] presses)
    {
        TestProfile.Begin(server: server);
        TypicalPlayers.Become(Level);
        // Granted after the player is set up and in plenty, so that taps on prices can really take
        // something.
        foreach (TypeRewardAll money in Money)
            Rewards.Grant(money, money == TypeRewardAll.GOLD ? 500_000 : 3000, TransactionSource.Cheat, null);
        TutorialMode.skipTuts = true;
        Input.Backend = hand;
        // The same place is entered many times and the visits are compared with each other, so
        // chance has to fall alike each time.
        Rng.Seed(1);
        place();
        Run(1);
        foreach (Vector2 press in presses)
        {
            hand.Tap(press);
            Run(1);
        }
        // The replayed presses only lead to the screen. The tap that is to be tested must count as
        // a first one, not as the next of their series.
        Button.ForgetTap();
        return Now;
    }

    /// <summary>
    /// Lists the buttons that a tap could hit now. FindWrong also compares two such lists to see
    /// whether a tap has changed the screen.
    /// </summary>
    static Button[] Reach() => [.. GameObject.FindAll<Button>().Where(static button => button.IsWithinReach(0))];

    sealed record Kind(string Name, Vector2 Place, bool IsPlus, bool IsPriced);

    /// <summary>
    /// Names a button by its parent, its own name and its stake. The name is cut at " (", so "Item
    /// (1)" and "Item (2)" are one kind if the rest agrees, and only one of them is tried.
    /// </summary>
    static Kind KindOf(Button button) => new($"{button.Transform.Parent?.GameObject.Name}/{button.Name.Split(" (")[0]} {button.Stake}", button.Place(),
        button.GetAllInChildren<Image>().Exists(static image => image.Sprite?.Name == "icons/plus"), button.Stake != "");

    /// <summary>What a press there says that it does, whatever it costs this time.</summary>
    static string DeedOf(Button button) => $"{button.Name} {button.Stake} {string.Concat(button.GetAllInChildren<Text>().SelectMany(static text => text.Value.Where(char.IsLetter)))}";

    /// <summary>What lies under the pointer there leads on.</summary>
    [Theory]
    [InlineData("Bottom/Shop", "DialogShop")]
    [InlineData("Left/Events", "UIEventList")]
    public void Whoever_presses_a_way_again_stays_where_it_led(string way, string popup)
    {
        Enter("the events");
        PressThrice(GameObject.Find("Home/Screen/" + way)!);
        // Single also fails if a further press has opened a second popup over the first.
        Assert.Equal(("Home", popup), (Scenes.Active, PopupManager.Instance.popupStacks.Single().GameObject.Name));
    }

    /// <summary>The map travels: some level or other lies under the pointer.</summary>
    [Fact]
    public void Whoever_presses_Campaign_again_and_again_opens_no_level()
    {
        Enter("the events");
        Scenes.Load("Home");
        TestShip.Run(1);
        // Read once, before the first tap, because the later taps must hit the same point after
        // the map has taken the button's place.
        Vector2 place = GameObject.Find("Home/Screen/Campaign")!.Get<Button>()!.Place();
        for (int press = 0; press < 8; press++)
        {
            hand.Tap(place);
            TestShip.Run(0.4f);
        }
        Assert.Equal(("ChoseLevel", false), (Scenes.Active, UILoadout.hasInstance));
    }

    [Fact]
    public void Whoever_presses_Language_again_keeps_his_own()
    {
        Enter("the settings");
        string title = Words.Say("setting_language");
        PressThrice(UISetting.Instance.Transform.Find("Panel/Grid/Language")!.GameObject);
        Assert.Equal((title, true), (Words.Say("setting_language"), UIChooseLanguage.hasInstance));
    }

    [Fact]
    public void Who_looks_through_prizes_need_not_wait_as_for_a_price()
    {
        Enter("the small bosses");
        // Sorted by number, so that index 4 means the same stage whatever order the search
        // returns.
        UIItemRewardMiniBoss[] stages = [.. GameObject.FindAll<UIItemRewardMiniBoss>().OrderBy(static stage => stage.numStage)];
        PressThrice(stages[4].GameObject);
        Assert.Equal([9], stages.Where(static stage => stage.currentObj.ActiveSelf).Select(static stage => stage.numStage));
    }

    [Fact]
    public void Whoever_presses_the_X_over_the_settings_again_keeps_his_music()
    {
        Enter("the settings");
        int music = SoundManager.Instance.GetMusicPref();
        UIChooseLanguage.Instance.Show();
        TestShip.Run(1);
        PressThrice(UIChooseLanguage.Instance.btnClose.GameObject);
        // The first press closes the language list. The others land on the settings behind it,
        // which must stay open with the music unchanged.
        Assert.Equal((music, false, true), (SoundManager.Instance.GetMusicPref(), UIChooseLanguage.hasInstance, UISetting.hasInstance));
    }

    [Fact]
    public void Whoever_presses_Home_again_stays_there()
    {
        Enter("the hangar");
        PressThrice(GameObject.Find("Upgrade/Home")!);
        Assert.Equal(("Home", 0), (Scenes.Active, PopupManager.Instance.popupStacks.Count));
    }

    /// <summary>The loadout's own lies where that one did.</summary>
    [Fact]
    public void Whoever_presses_Start_again_flies()
    {
        Enter("the events");
        Scenes.Load("ChoseLevel");
        TestShip.Run(0.2f);
        // Switched on directly, so that the button can be reached whatever the player has
        // unlocked.
        GameObject.FindFirst<UIChooseLevel>()!.groupEndless.SetActive(true);
        TestShip.Run(1);
        PressThrice(GameObject.FindFirst<UIEndless>()!.btnPlayEndless.GameObject);
        Assert.True(Flies);
    }

    /// <summary>
    /// Taps the place where the button was at first, not the button itself. If the first tap moves
    /// or covers it, the next ones hit what lies there then, which is the case under test.
    /// </summary>
    void PressThrice(GameObject button)
    {
        Vector2 place = button.Get<Button>()!.Place();
        for (int press = 0; press < 3; press++)
        {
            hand.Tap(place);
            TestShip.Run(0.4f);
        }
    }

    [Theory]
    [MemberData(nameof(Names))]
    public void Whoever_taps_on_does_nothing_else_than_with_the_first_tap_and_a_plus_takes_nothing(string place) => TryAll([], Places[place]);

    /// <summary>
    /// The places share the known kinds, so a button tried in one is not tried again in the next.
    /// All findings are collected before the test fails, one per line.
    /// </summary>
    void TryAll(HashSet<(int, string)> known, params Action[] places)
    {
        string[] wrong = [.. places.SelectMany(place => FindWrong(place, known))];
        Assert.True(wrong.Length == 0, string.Join('\n', wrong));
    }

    /// <summary>Also at what one press opens there.</summary>
    /// <param name="known">Was tried elsewhere.</param>
    List<string> FindWrong(Action place, HashSet<(int Presses, string Kind)> known)
    {
        List<string> wrong = [];
        Look();
        return wrong;

        // Enters the place, repeats the presses and tries each new kind of button there. It calls
        // itself only when there were no presses yet, so it goes one press deep at most.
        void Look(params Vector2[] presses)
        {
            Standing before = Enter(place, presses);
            Button[] here = Reach();
            // A kind tried on a first screen is skipped everywhere, one tried behind a press only
            // behind other presses. ToArray marks all kinds of this screen as known before the
            // first tap, so the deeper look does not try them again.
            foreach ((string name, Vector2 at, bool isPlus, bool isPriced) in here.Select(KindOf).Where(kind => !known.Contains((0, kind.Name)) && known.Add((presses.Length, kind.Name))).ToArray())
            {
                List<Standing> after = [], alone = [];
                bool leadsOn = false, isSame = true;
                HashSet<string> deeds = [];
                Action<Button> note = pressed => deeds.Add(DeedOf(pressed));
                // Notes which buttons the taps really reach. Two different deeds under one point
                // mean that something else has come under the finger.
                Button.AnyClicked.Add(note);
                // Where two do nothing, more do no more.
                for (int tap = 0; tap < Taps && (tap < 2 || !isSame); tap++)
                {
                    hand.Tap(at);
                    Run(BetweenTaps);
                    after.Add(Now);
                    // Same means an unchanged purse and the very same buttons in reach. The first
                    // two taps always happen, and the series goes on to five only while the latest
                    // one shows a change.
                    isSame = after[tap].Purse.SequenceEqual(before.Purse) && Reach().SequenceEqual(here);
                    leadsOn |= tap == 0 && !isSame;
                }
                Button.AnyClicked.Remove(note);
                Standing first = after[0];
                // Comparing with the moment after the first tap is cheap but may raise a false
                // alarm, so a suspicion is only checked further below.
                if (deeds.Count > 1 && DoesMore(after, [first]))
                {
                    // The first one may have begun what takes its time.
                    Enter(place, presses);
                    hand.Tap(at);
                    // Taps once and then waits just as long as the series took, for instance five
                    // times 0.35. What the first tap does late, such as loading a scene, thus
                    // appears in both lists.
                    while (alone.Count < after.Count)
                    {
                        Run(BetweenTaps);
                        alone.Add(Now);
                    }
                    if (DoesMore(after, alone))
                        wrong.Add(string.Join(" -> ", deeds));
                }
                // Everywhere else a plus leads to more, and what takes something names its price.
                if (first.HasLost(before, before) && (isPlus || !isPriced && first.Scene == before.Scene))
                    wrong.Add($"{name} takes {(isPlus ? "with a plus" : "without a price")}");
                // What the first tap has opened is searched as well, unless it led back to the
                // home screen.
                if (leadsOn && presses.Length == 0 && first.Scene != "Home")
                    Look(at);
                // The next kind needs the untouched screen. Entering again builds new buttons, so
                // the list for comparison is renewed too. A change by the first tap counts even if
                // a later tap has undone it.
                if (leadsOn || !isSame)
                {
                    Enter(place, presses);
                    here = Reach();
                }

                // Further taps do more if they take money that one tap left alone, end in another
                // scene without flying, or change the ties more often. With 3000 before, 3000
                // after one tap and 2900 after the series is a loss. 2900 and then 2800 is none,
                // as the first tap took from it already.
                bool DoesMore(List<Standing> taps, List<Standing> one) => taps[^1].HasLost(one[^1], before) || taps[^1].Scene != one[^1].Scene && !taps[^1].Flies || Turns(taps) > Turns(one);

                // What one tap has taken back the next may do again.
                int Turns(List<Standing> moments) => moments.Prepend(before).Zip(moments).Count(static two => two.First.Ties != two.Second.Ties);
            }
        }
    }
}
