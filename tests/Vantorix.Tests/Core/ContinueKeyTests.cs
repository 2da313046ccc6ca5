/*
 * Plays the game with the keyboard alone and checks where Enter and Space lead: from battle to
 * battle and through popups, but never to a purchase or a decision that belongs to the player.
 * Begin runs before each test and sets up a profile with known gold and crystals and a scripted
 * hand as the input. The tests then open a screen and either press keys or ask
 * ContinueKey.FindButton which button would be pressed. Game time has to pass between these steps,
 * because a dialog ignores keys just after it has appeared.
 */
namespace Vantorix.Tests;

public sealed class ContinueKeyTests : GameTest
{
    const int Level = 60;
    const int Gold = 300_000;
    const int Crystals = 3000;

    readonly ScriptedInput hand = new();

    public ContinueKeyTests() => Begin();

    /// <summary>
    /// Tests call this again when they need another level or a fresh profile. The new profile has
    /// to come first, as the values below are stored in it, and the fixed amounts follow
    /// SetUpPlayer so that they are the ones that count.
    /// </summary>
    void Begin(int level = Level)
    {
        TestProfile.Begin();
        TypicalPlayers.SetUpPlayer(level);
        ProgressStore.SetPlayerName("Pilot");
        ProtectedData.Set(SaveKeys.Gold, Gold);
        ProtectedData.Set(SaveKeys.Crystals, Crystals);
        Input.Source = hand;
    }

    void Press(Key key)
    {
        hand.PressKey(key);
        Run(0.1f);
    }

    /// <summary>Presses these keys in turn, until they have led the player to where he wants to be.</summary>
    void PressUntil(Func<bool> condition, params Key[] keys)
    {
        // The condition is checked before each press, so no key is pressed once the goal is
        // reached. With Enter and Space, even presses are Enter and odd ones Space. Twenty presses
        // of 1.6 seconds each give up after 32 seconds of game time.
        for (int press = 0; press < 20 && !condition(); press++)
        {
            Press(keys[press % keys.Length]);
            Run(1.5f);
        }
        Assert.True(condition(), $"The keys have led to {Scenes.ActiveName}.");
    }

    /// <summary>
    /// Between two scenes there may be no battle at all, and the finished one may still exist. Only
    /// a different instance counts.
    /// </summary>
    static bool IsNextBattle(BattleManager last) => BattleManager.HasInstance && BattleManager.Instance != last;

    [Theory]
    [InlineData(Level, true)]
    [InlineData(Level, false)]
    [InlineData(4, true)]
    public void Enter_and_Space_lead_from_one_battle_to_the_next_without_a_mouse(int level, bool isWon)
    {
        // The constructor has already set up a player of level 60, so the profile is made anew for
        // the level of this case.
        Begin(level);
        CurrentBattle.Level = level;
        Scenes.Load("Campaign");
        Run(2);
        BattleManager before = BattleManager.Instance;
        if (isWon)
            before.OnFieldCleared();
        else
            before.RecordLossAndShowResult();
        PressUntil(() => IsNextBattle(before), Key.Enter, Key.Space);
        // A victory at level 60 leads to 61, while a defeat leads to level 60 again.
        Assert.Equal(("Campaign", isWon ? level + 1 : level), (Scenes.ActiveName, CurrentBattle.Level));
    }

    [Fact]
    public void Enter_selects_retry_after_several_defeats_in_a_row()
    {
        CurrentBattle.Level = Level;
        for (int defeat = 0; defeat < 2; defeat++)
        {
            Scenes.Load("Campaign");
            Run(2);
            BattleManager.Instance.RecordLossAndShowResult();
            Run(3);
        }
        Assert.Equal("Replay", ContinueKey.FindButton()?.Name);
    }

    /// <summary>
    /// Popups that recommend something lead away from the next battle, so Enter presses their "Later".
    /// </summary>
    [Fact]
    public void Popups_show_the_key_if_Enter_does_not_press_the_golden_button()
    {
        Action[] popups =
        [
            static () => ModeInvitationPopup.Instance.Show(HomeEntries.Planets),
            static () => ShipRecommendationPopup.Instance.OfferNewShip(ship: 9),
            static () => ShipUnlockedPopup.Instance.Show(ship: 9),
        ];
        foreach (Action show in popups)
        {
            show();
            Run(1);
            Button button = ContinueKey.FindButton()!;
            Assert.Equal("Enter", button.Transform.Find("Key/Letter")!.GameObject.Get<Text>()!.Value);
            Press(Key.Enter);
            Run(1);
            // This is also what the next round needs: a popup left open would cover the one that
            // follows.
            Assert.True(PopupManager.IsScreenFree);
        }
    }

    [Fact]
    public void Enter_leads_from_the_first_gift_code_to_the_field_for_codes()
    {
        FirstGiftCodePopup.ShowOrOpenGiftCodes();
        Run(1);
        Press(Key.Enter);
        Run(1);
        Assert.Same(GiftCodePopup.Instance.CodeInput, InputField.Focused);
    }

    [Fact]
    public void Enter_claims_the_first_completed_quest_of_the_list()
    {
        // The progress is filled in before the scene loads, so that the list already contains a
        // completed quest when it is built.
        QuestsRoom.FillQuestProgress();
        Scenes.Load("Quest");
        Run(1);
        Assert.Same(GameObject.FindFirst<TaskRow>()!.Button, ContinueKey.FindButton());
    }

    [Fact]
    public void Enter_and_Space_ignore_a_dialog_that_has_just_appeared_and_never_answer_yes()
    {
        List<string> answers = [];
        ConfirmPopup.Instance.Show("Told", null, () => answers.Add("heard"));
        // The key arrives in the very moment when the dialog opens and must be ignored. When Space
        // follows, the dialog has been open for 0.7 seconds and accepts it.
        Press(Key.Enter);
        Assert.Empty(answers);
        Run(0.6f);
        Press(Key.Space);
        Run(0.6f);
        Assert.Equal(["heard"], answers);
        ConfirmPopup.Instance.Show("Really?", () => answers.Add("yes"), () => answers.Add("no"));
        Run(0.6f);
        Press(Key.Enter);
        Run(0.6f);
        // The one answer is still "heard" from the first dialog. Where both yes and no are
        // possible, Enter chose neither.
        Assert.Single(answers);
        ConfirmPopup.Instance.AskWithWarning("Really?", () => answers.Add("yes"));
        Run(0.6f);
        Press(Key.Enter);
        Run(0.6f);
        // Enter does close the question with a warning, but without running its yes.
        Assert.False(ConfirmPopup.HasInstance);
        Assert.DoesNotContain("yes", answers);
    }

    [Fact]
    public void Enter_starts_the_boss_battle_even_if_the_next_difficulty_is_locked()
    {
        NextScreen.ShouldReturnToBosses = true;
        Scenes.Load("CampaignMap");
        PressUntil(static () => Scenes.ActiveName == "BossCampaign", Key.Enter);
    }

    [Theory]
    [InlineData("Terra")]
    [InlineData("Guardian")]
    [InlineData("Daily")]
    [InlineData("Hell")]
    public void Enter_leads_from_a_victory_in_a_side_level_to_the_next_battle(string name)
    {
        SideMode.FindByName(name).StartLevel(1);
        Run(2);
        BattleManager before = BattleManager.Instance;
        before.OnFieldCleared();
        Run(7);
        PressUntil(() => IsNextBattle(before), Key.Enter);
    }

    [Fact]
    public void Enter_and_Space_neither_donate_to_the_clan_nor_choose_between_two_saved_games()
    {
        int decided = 0;
        ClanDonationPopup.Instance.Show(ClanRules.PointsPerDailyAction, _ => decided++);
        PressOften();
        // The donation has to be out of the way, or the keys would not reach the choice between
        // the saved games.
        ClanDonationPopup.Instance.Hide();
        SavedGamePopup.Instance.ShowChoice(new(), new(), _ => decided++);
        PressOften();
        // One counter serves both popups, so zero means that neither called back. The choice must
        // also still be open, since closing it would leave the player without one.
        Assert.Equal((0, true), (decided, SavedGamePopup.HasInstance));

        void PressOften()
        {
            for (int press = 0; press < 4; press++)
            {
                Run(1);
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
        CurrentBattle.Level = Level;
        Scenes.Load("Campaign");
        Run(8);
        // With fuel available, Space could start the slow motion. Without it, the check that it
        // stays off would prove nothing.
        BattleManager.Instance.SlowMotion.FuelSeconds = 30;
        PausePopup.PauseBattle();
        Run(1);
        Press(Key.Space);
        Assert.Equal((false, false), (CurrentBattle.IsPaused, BattleManager.Instance.SlowMotion.IsActive));
        TestBattle.LoseShip();
        // The same key that resumed the battle must leave this dialog open, while Enter accepts
        // the offer and play continues.
        Press(Key.Space);
        Assert.True(BattleScreen.Instance!.ReviveDialog.IsOpen);
        Press(Key.Enter);
        Assert.Equal((false, BattleState.Playing), (BattleScreen.Instance!.ReviveDialog.IsOpen, BattleManager.State));
    }

    /// <summary>
    /// A battle against others goes on while the game asks whether to leave it, so the way back has to be quick.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Enter_after_an_accidental_Escape_returns_to_a_battle_against_others(bool isRace)
    {
        using TestServer server = new();
        if (isRace)
        {
            TestRace.Fly(SurvivalRaceKind.Survival30);
        }
        else
        {
            server.Connect();
            MatchFlow.OpenRoom(new(MatchKind.PvP1vs1, RoomCode: "2"));
            server.StartMatch();
        }
        TestServer.RunUntil(static () => BattleManager.IsPlaying);
        Press(Key.Escape);
        // The dialog ignores keys at first, so Enter has to wait until it listens.
        Run(0.6f);
        Assert.True(ConfirmPopup.HasInstance);
        Press(Key.Enter);
        Run(0.6f);
        Assert.Equal((false, true), (ConfirmPopup.HasInstance, BattleManager.IsPlaying));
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
        // Moves the clock to 31 minutes after the start of the current tournament slot. If the
        // slot began at 12:00 and it is 12:10, the clock moves by 21 minutes.
        server.Clock.Move(Server.TournamentSchedule.GetCurrentSlot(now).Start.AddMinutes(31) - now);
        List<string> wrong = [];
        // The entries are collected before the loop, because Try starts a new profile for each one
        // and IsUnlocked could change meanwhile.
        foreach (HomeEntry entry in HomeEntries.All.Where(static entry => entry.IsUnlocked).ToArray())
        {
            Try(
                entry.Name,
                () =>
                {
                    Scenes.Load("Home");
                    Run(0.2f);
                    entry.Open();
                }
            );
        }
        Try(
            "a second life on a planet",
            static () =>
            {
                SideMode.FindByName("Terra").StartLevel(1);
                Run(2);
                TestBattle.LoseShip();
                // The first revive is free. Only the second loss brings up the offer that costs
                // something.
                BattleScreen.Instance!.ReviveDialog.AcceptFree();
                TestBattle.LoseShip();
            }
        );
        Try(
            "a turn for gold",
            static () => LoadoutPopup.Instance.Show(DailyChallenge.Of(ChallengePrize.Gold), isFree: false)
        );
        Try(
            "a match for a stake",
            () =>
            {
                TestClient anna = server.ConnectFriend("anna");
                Scenes.Load("CampaignMap");
                TestServer.RunUntil(static () => SocialConnection.Instance.IsLoggedIn);
                anna.InviteToMatch(ServerIdentity.GetDeviceId(), new(MatchKind.PvP1vs1Friend, 1000));
                TestServer.RunUntil(static () => TopBar.IsChallenged);
            }
        );
        Assert.True(wrong.Count == 0, string.Join('\n', wrong));

        void Try(string name, Action open)
        {
            Begin();
            server.Connect();
            int money = PlayMoney.Balance;
            open();
            // Gold and crystals are read after the screen has opened, so that only the key presses
            // are judged. The play money is read before it and so covers the opening too.
            int gold = ProtectedData.Get(SaveKeys.Gold);
            int crystals = ProtectedData.Get(SaveKeys.Crystals);
            bool isAsked = TopBar.IsChallenged;
            List<string> pressed = [];
            for (int press = 0; press < 6; press++)
            {
                Wait();
                // The button is noted before the press, as the screen may be another one
                // afterwards. A failure then lists the whole path, with "-" where the key had no
                // button.
                pressed.Add(
                    ContinueKey.FindButton() is { } button
                        ? $"{button.Transform.Parent?.GameObject.Name}/{button.Name}"
                        : "-"
                );
                Press(press % 2 == 0 ? Key.Enter : Key.Space);
            }
            // Gains are allowed, only losses count. A challenge that disappears or arrives is
            // reported as well, since a key may have answered it.
            if (
                ProtectedData.Get(SaveKeys.Gold) < gold
                || ProtectedData.Get(SaveKeys.Crystals) < crystals
                || PlayMoney.Balance < money
                || TopBar.IsChallenged != isAsked
            )
                wrong.Add($"{name}: {string.Join(' ', pressed)}");
        }

        // Runs one second of the game and gives the server time to answer.
        static void Wait()
        {
            for (int moment = 0; moment < 10; moment++)
            {
                // Ten rounds make one second of game time but also at least 20 milliseconds of
                // real time, which the server needs because it does not run on game time alone.
                Run(0.1f);
                Thread.Sleep(2);
            }
        }
    }
}
