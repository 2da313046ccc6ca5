namespace Vantorix.Tests;

public sealed class ContinueKeyTests : IDisposable
{
    const int Level = 60;
    const int Gold = 300_000;
    const int Crystals = 3000;

    readonly ScriptedInput hand = new();

    public ContinueKeyTests() => Begin();

    void Begin(int level = Level)
    {
        TestProfile.Begin();
        TypicalPlayers.SetUpPlayer(level);
        SyncDataUtil.SetNameUser("Pilot");
        DecodeData.Set(SaveKeys.GOLD, Gold);
        DecodeData.Set(SaveKeys.CRYSTAl, Crystals);
        Input.Backend = hand;
        SingletonObjects.MakePersistent<ContinueKey>("GoOnKey");
    }

    public void Dispose()
    {
        Input.Backend = null;
        World.Reset();
    }

    void Press(Key key)
    {
        hand.PressKey(key);
        TestShip.Run(0.1f);
    }

    [Theory]
    [InlineData(Level, true)]
    [InlineData(Level, false)]
    [InlineData(4, true)]
    public void Enter_and_Space_lead_from_one_battle_to_the_next_without_a_mouse(int level, bool isWon)
    {
        Begin(level);
        GameManager.levelScene = level;
        Scenes.Load("Level");
        TestShip.Run(2);
        GameManager before = GameManager.Instance;
        if (isWon)
            before.OnFieldCleared();
        else
            before.ShowLose();
        Press(Key.Enter);
        int presses = 0;
        for (; presses < 20 && !(GameManager.hasInstance && GameManager.Instance != before); presses++)
        {
            TestShip.Run(1.5f);
            Press(presses % 2 == 0 ? Key.Enter : Key.Space);
        }
        Assert.Equal(("Level", isWon ? level + 1 : level), (Scenes.Active, GameManager.levelScene));
    }

    /// <summary>
    /// Checks many frames, because the retry button pulses and another golden button of the same size is next to it.
    /// </summary>
    [Fact]
    public void Enter_selects_retry_after_several_defeats_in_a_row()
    {
        GameManager.levelScene = Level;
        for (int defeat = 0; defeat < 2; defeat++)
        {
            Scenes.Load("Level");
            TestShip.Run(2);
            GameManager.Instance.ShowLose();
            TestShip.Run(3);
        }
        HashSet<string?> found = [];
        for (int moment = 0; moment < 40; moment++)
        {
            TestShip.Run(0.05f);
            found.Add(ContinueKey.FindButton()?.Name);
        }
        Assert.Equal(["Replay"], found);
    }

    [Fact]
    public void Enter_and_Space_ignore_a_dialog_that_has_just_appeared_and_never_answer_yes()
    {
        List<string> said = [];
        DialogConfirm.Instance.Show("Told", null, () => said.Add("heard"));
        Press(Key.Enter);
        Assert.Empty(said);
        TestShip.Run(0.6f);
        Press(Key.Space);
        TestShip.Run(0.6f);
        Assert.Equal(["heard"], said);
        DialogConfirm.Instance.Show("Really?", () => said.Add("yes"), () => said.Add("no"));
        TestShip.Run(0.6f);
        Press(Key.Enter);
        TestShip.Run(0.6f);
        Assert.Single(said);
        DialogConfirm.Instance.Warn("Really?", () => said.Add("yes"));
        TestShip.Run(0.6f);
        Press(Key.Enter);
        TestShip.Run(0.6f);
        Assert.False(DialogConfirm.hasInstance);
        Assert.DoesNotContain("yes", said);
    }

    [Fact]
    public void Enter_starts_the_boss_battle_even_if_the_golden_difficulty_button_is_locked()
    {
        ItemManager.isBackBoss = true;
        Scenes.Load("ChoseLevel");
        int presses = 0;
        for (; presses < 10 && Scenes.Active != "BossCampaign"; presses++)
        {
            TestShip.Run(1.5f);
            Press(Key.Enter);
        }
        Assert.True(presses < 10, Scenes.Active);
    }

    [Theory]
    [InlineData("Terra")]
    [InlineData("Guardian")]
    [InlineData("Daily")]
    [InlineData("Hell")]
    public void Enter_leads_from_a_victory_in_a_side_level_to_the_next_battle(string name)
    {
        SideLevels.Of(name).Begin(1);
        TestShip.Run(2);
        GameManager before = GameManager.Instance;
        before.OnFieldCleared();
        TestShip.Run(7);
        for (int press = 0; press < 12 && !(GameManager.hasInstance && GameManager.Instance != before); press++)
        {
            TestShip.Run(1.5f);
            Press(Key.Enter);
        }
        Assert.True(GameManager.hasInstance && GameManager.Instance != before, Scenes.Active);
    }

    /// <summary>The golden buttons of these popups show no price.</summary>
    [Fact]
    public void Enter_and_Space_neither_donate_to_the_clan_nor_choose_between_two_saved_games()
    {
        int decided = 0;
        PopupDonate.Instance.Show(ClanRules.PointsEach, _ => decided++);
        PressOften();
        PopupDonate.Instance.Hide();
        SavedGamePopup.Instance.SetData(new(), new(), _ => decided++);
        PressOften();
        Assert.Equal((0, true), (decided, SavedGamePopup.hasInstance));

        void PressOften()
        {
            for (int press = 0; press < 4; press++)
            {
                TestShip.Run(1);
                Press(press % 2 == 0 ? Key.Enter : Key.Space);
            }
        }
    }

    /// <summary>
    /// Space slows time down during a battle. A player who wants that must not lose the offer of another life by it.
    /// </summary>
    [Fact]
    public void Space_resumes_a_paused_battle_but_does_not_answer_the_offer_of_another_life()
    {
        GameManager.levelScene = Level;
        Scenes.Load("Level");
        TestShip.Run(8);
        GameManager.Instance.timeFuel = 30;
        UIPause.PauseActive();
        TestShip.Run(1);
        Press(Key.Space);
        Assert.Equal((false, false), (ItemManager.isPause, GameManager.Instance.isSlowMotion));
        LoseShip();
        Press(Key.Space);
        Assert.True(UIGameplay.instance!.isShowSaveMe);
        Press(Key.Enter);
        Assert.Equal((false, GameManager.State.Playing), (UIGameplay.instance!.isShowSaveMe, GameManager.state));
    }

    static void LoseShip()
    {
        Player.Instance.ClearInvulStatus();
        Player.Instance.Die(true);
        TestShip.Run(2);
        Assert.True(UIGameplay.instance!.isShowSaveMe);
    }

    /// <summary>
    /// Presses the keys repeatedly on each screen reached from home, in a loadout with a price, at a paid revive and at
    /// a friend's challenge.
    /// </summary>
    [Fact]
    public void Enter_and_Space_never_spend_currency()
    {
        using TestServer server = new();
        DateTime now = server.Clock.UtcNow;
        server.Clock.Move(Server.TournamentSchedule.Current(now).Start.AddMinutes(31) - now);
        List<string> wrong = [];
        foreach (HomeEntry way in HomeEntries.All.Where(static way => way.IsOpen).ToArray())
        {
            Try(
                way.Name,
                () =>
                {
                    Scenes.Load("Home");
                    TestShip.Run(0.2f);
                    way.Go();
                }
            );
        }
        Try(
            "a second life on a planet",
            static () =>
            {
                SideLevels.Of("Terra").Begin(1);
                TestShip.Run(2);
                LoseShip();
                UIGameplay.instance!.ClickReviveFree();
                LoseShip();
            }
        );
        Try(
            "a turn for gold",
            static () => UILoadout.Instance.Show(DailyChallenge.Of(TypeChallenge.Gold), isFree: false)
        );
        Try(
            "a match for a stake",
            () =>
            {
                TestClient anna = server.ConnectAs(SocialDoor.Path, "anna");
                anna.Send(new SocialRequest(SocialDoor.Login, n: "anna"));
                Scenes.Load("ChoseLevel");
                TestServer.RunUntil(static () => SocketManager.Instance.isLoggedIn);
                anna.Send(
                    new SocialRequest(
                        SocialDoor.InvitePvP,
                        oK: SyncUtils.GetDeviceId(),
                        r: RoomLink.Version,
                        terms: new(PVPType.PvPSocketInvite, 1000)
                    )
                );
                TestServer.RunUntil(static () => Wallet.IsChallenged);
            }
        );
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        void Try(string name, Action open)
        {
            Begin();
            server.Connect();
            int money = PlayMoney.Balance;
            open();
            int gold = DecodeData.Get(SaveKeys.GOLD);
            int crystals = DecodeData.Get(SaveKeys.CRYSTAl);
            bool isAsked = Wallet.IsChallenged;
            List<string> pressed = [];
            for (int press = 0; press < 6; press++)
            {
                Wait();
                pressed.Add(
                    ContinueKey.FindButton() is { } button
                        ? $"{button.Transform.Parent?.GameObject.Name}/{button.Name}"
                        : "-"
                );
                Press(press % 2 == 0 ? Key.Enter : Key.Space);
            }
            if (
                DecodeData.Get(SaveKeys.GOLD) < gold
                || DecodeData.Get(SaveKeys.CRYSTAl) < crystals
                || PlayMoney.Balance < money
                || Wallet.IsChallenged != isAsked
            )
                wrong.Add($"{name}: {string.Join(' ', pressed)}");
        }

        // Runs one second of the game and gives the server time to answer.
        static void Wait()
        {
            for (int moment = 0; moment < 10; moment++)
            {
                TestShip.Run(0.1f);
                Thread.Sleep(2);
            }
        }
    }
}
