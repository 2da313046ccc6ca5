namespace Vantorix.Tests;

/// <summary>People press two or three times a second, and see only later what has come under the finger.</summary>
public sealed class TapSeriesTests : IDisposable
{
    const int Level = 60, Taps = 5;

    static readonly TypeRewardAll[] Money = [TypeRewardAll.GOLD, TypeRewardAll.CRYSTAL, TypeRewardAll.PIECE, TypeRewardAll.TICKET_MINISHIP, TypeRewardAll.X_COIN, TypeRewardAll.X_SAPPHIRE];

    readonly ScriptedInput hand = new();

    public void Dispose()
    {
        Input.Backend = null;
        World.Reset();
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
    };

    public static TheoryData<string> Names => [.. Places.Keys];

    int[] Enter(string place)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        TypicalPlayers.Become(Level);
        foreach (TypeRewardAll money in Money)
            Rewards.Grant(money, money == TypeRewardAll.GOLD ? 500_000 : 3000, TransactionSource.Cheat, null);
        Input.Backend = hand;
        Places[place]();
        TestShip.Run(1);
        return Purse();
    }

    static int[] Purse() => [.. Money.Select(Rewards.Owned), PlayMoney.Held];

    /// <summary>One of each kind.</summary>
    static Dictionary<string, Vector2> Reachable() => GameObject.FindAll<Button>().Where(static button => button.IsWithinReach(0))
        .GroupBy(static button => $"{button.Transform.Parent?.GameObject.Name}/{button.Name} {button.Stake}".Split(" (")[0]).ToDictionary(static same => same.Key, static same => same.First().Place());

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
    public void Whoever_taps_on_pays_in_no_other_money_than_with_the_first_tap(string place)
    {
        Enter(place);
        List<string> wrong = [];
        foreach ((string button, Vector2 at) in Reachable())
        {
            int[] before = Enter(place), first = before;
            for (int tap = 0; tap < Taps; tap++)
            {
                hand.Tap(at);
                TestShip.Run(0.35f);
                if (tap == 0)
                    first = Purse();
            }
            if (Purse().Zip(first, before).Any(static money => money.First < money.Second && money.Second >= money.Third))
                wrong.Add(button);
        }
        Assert.Empty(wrong);
    }
}
