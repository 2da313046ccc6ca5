namespace Vantorix.Tests;

/// <summary>People press two or three times a second, and see only later what has come under the finger.</summary>
public sealed class TapSeriesTests : IDisposable
{
    const int Level = 60, Last = 179, Taps = 5;

    static readonly TypeRewardAll[] Money = [TypeRewardAll.GOLD, TypeRewardAll.CRYSTAL, TypeRewardAll.PIECE, TypeRewardAll.TICKET_MINISHIP, TypeRewardAll.X_COIN, TypeRewardAll.X_SAPPHIRE, TypeRewardAll.COIN_EVENT, TypeRewardAll.OVERLOAD_BALL];

    readonly ScriptedInput hand = new();

    public void Dispose()
    {
        Input.Backend = null;
        World.Reset();
        TutorialMode.skipTuts = false;
    }

    static readonly Dictionary<string, Action> Places = new()
    {
        ["a loadout"] = static () => UICustomItem.Instance.Show(false),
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
            TypicalPlayers.Become(Last);
            HomeWays.Hangar.Go();
        },
    };

    public static TheoryData<string> Names => [.. Places.Keys];

    /// <param name="presses">They lead on from there.</param>
    int[] Enter(string place, params Vector2[] presses)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        TypicalPlayers.Become(Level);
        foreach (TypeRewardAll money in Money)
            Rewards.Grant(money, money == TypeRewardAll.GOLD ? 500_000 : 3000, TransactionSource.Cheat, null);
        TutorialMode.skipTuts = true;
        Input.Backend = hand;
        Places[place]();
        TestShip.Run(1);
        foreach (Vector2 press in presses)
        {
            hand.Tap(press);
            TestShip.Run(1);
        }
        Button.ForgetTap();
        return Purse();
    }

    static int[] Purse() => [.. Money.Select(Rewards.Owned), PlayMoney.Held];

    static Button[] Reach() => [.. GameObject.FindAll<Button>().Where(static button => button.IsWithinReach(0))];

    /// <summary>One of each kind.</summary>
    static Dictionary<string, Vector2> Kinds(Button[] buttons) => buttons
        .GroupBy(static button => $"{button.Transform.Parent?.GameObject.Name}/{button.Name.Split(" (")[0]} {button.Stake}").ToDictionary(static same => same.Key, static same => same.First().Place());

    /// <summary>What lies under the pointer there leads on.</summary>
    [Theory]
    [InlineData("Bottom/Shop", "DialogInapp")]
    [InlineData("Left/Events", "UIEventList")]
    public void Whoever_presses_a_way_again_stays_where_it_led(string way, string popup)
    {
        Enter("the events");
        PressThrice(GameObject.Find("Home/Screen/" + way)!);
        Assert.Equal(("Home", popup), (Scenes.Active, PopupManager.Instance.popupStacks.Single().GameObject.Name));
    }

    /// <summary>The map travels: some level or other lies under the pointer.</summary>
    [Fact]
    public void Whoever_presses_Campaign_again_and_again_opens_no_level()
    {
        Enter("the events");
        Scenes.Load("Home");
        TestShip.Run(1);
        Vector2 place = GameObject.Find("Home/Screen/Campaign")!.Get<Button>()!.Place();
        for (int press = 0; press < 8; press++)
        {
            hand.Tap(place);
            TestShip.Run(0.4f);
        }
        Assert.Equal(("ChoseLevel", false), (Scenes.Active, UICustomItem.hasInstance));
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
        Assert.Equal((music, false, true), (SoundManager.Instance.GetMusicPref(), UIChooseLanguage.hasInstance, UISetting.hasInstance));
    }

    [Fact]
    public void Whoever_presses_Home_again_stays_there()
    {
        Enter("the hangar");
        PressThrice(GameObject.Find("Upgrade/Home")!);
        Assert.Equal(("Home", 0), (Scenes.Active, PopupManager.Instance.popupStacks.Count));
    }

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
    public void Whoever_taps_on_pays_in_no_other_money_than_with_the_first_tap_and_a_plus_takes_none(string place)
    {
        HashSet<string> known = [];
        List<string> wrong = [];
        Look();
        Assert.Empty(wrong);

        // Also at what one press opens there.
        void Look(params Vector2[] presses)
        {
            int[] before = Enter(place, presses);
            Button[] here = Reach();
            HashSet<string> pluses = [.. Kinds([.. here.Where(static button => button.GetAllInChildren<Image>().Exists(static image => image.Sprite?.Name == "icons/plus"))]).Keys];
            foreach ((string button, Vector2 at) in Kinds(here).Where(kind => known.Add(kind.Key)).ToArray())
            {
                int[] first = before;
                bool leadsOn = false, isSame = true;
                // Where two do nothing, more do no more.
                for (int tap = 0; tap < Taps && (tap < 2 || !isSame); tap++)
                {
                    hand.Tap(at);
                    TestShip.Run(0.35f);
                    isSame = Purse().SequenceEqual(before) && Reach().SequenceEqual(here);
                    if (tap == 0)
                        (first, leadsOn) = (Purse(), !isSame);
                }
                if (Purse().Zip(first, before).Any(static money => money.First < money.Second && money.Second >= money.Third))
                    wrong.Add(button);
                // Everywhere else a plus leads to more.
                if (pluses.Contains(button) && first.Zip(before).Any(static money => money.First < money.Second))
                    wrong.Add(button + " takes with a plus");
                if (leadsOn && presses.Length == 0)
                    Look(at);
                if (leadsOn || !isSame)
                {
                    Enter(place, presses);
                    here = Reach();
                }
            }
        }
    }
}
