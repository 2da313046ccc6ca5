/*
 * Describes the player's whereabouts as a text of the scene and its open popups, such as "Home >
 * UIEventList", and compares this text before a step and after the back key. One helper presses
 * each button of a place, and another repeats that behind each button, so together they cover two
 * steps. Both take an action that leads to the starting place and call it again whenever that
 * place has been left. The remaining tests follow single routes where a popup must be skipped or
 * reopened.
 */
namespace Vantorix.Tests;

/// <summary>Presses every button within two steps of the home screen, and checks that the back key returns to the previous place.</summary>
public sealed class WayBackTests : IDisposable
{
    /// <summary>Seconds in which a popup closes and the one below it reappears.</summary>
    const float Moment = 0.6f;

    readonly ScriptedInput hand = new();
    /// <summary>
    /// Read when the object is created, which xUnit does for each test, so it holds the clock from
    /// before the test replaced it.
    /// </summary>
    readonly Func<DateTime> usualClock = DeviceClock.Device;

    /// <summary>
    /// Clock, input, world and tutorial switch are static and would otherwise carry over into the
    /// next test.
    /// </summary>
    public void Dispose()
    {
        DeviceClock.Device = usualClock;
        Input.Backend = null;
        World.Reset();
        TutorialMode.skipTuts = false;
    }

    void Begin()
    {
        // A fixed noon keeps offers and buttons that depend on the date the same in each run.
        DeviceClock.Device = static () => new(2027, 1, 13, 12, 0, 0, DateTimeKind.Utc);
        TestProfile.Begin();
        TypicalPlayers.Become(60);
        // Marks all ways as seen, so that no news is left over at the start.
        foreach (HomeWay way in HomeWays.All)
            way.MarkSeen();
        SyncDataUtil.SetNameUser("Pilot");
        // Enough for every purchase, because players who lack something get an offer when they decline.
        DecodeData.Set(GAMESTATE.GOLD, 300_000);
        DecodeData.Set(GAMESTATE.CRYSTAl, 3000);
        MGEncryptedData.SetInt("FirstShowTalent", 1);
        TutorialMode.skipTuts = true;
        Input.Backend = hand;
        SingletonObjects.MakePersistent<BackKey>("BackKey");
        Scenes.Load("Home");
        Settle();
    }

    /// <summary>Waits until nothing moves any more, and claims rewards that open by themselves, such as the gift of a first visit.</summary>
    void Settle()
    {
        // One moment lets popups finish moving. If a request is still pending then, its answer may
        // open something, so another moment follows it.
        TestShip.Run(Moment);
        if (GAMESTATE.isWaiting)
        {
            TestServer.RunUntil(static () => !GAMESTATE.isWaiting);
            TestShip.Run(Moment);
        }
        // Closes several rewards in a row, but at most nine, so one that stays open cannot hold up
        // the test forever.
        for (int more = 0; more < 9 && UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen; more++)
            GoBack();
    }

    void GoBack()
    {
        hand.Strike(Key.Escape);
        TestShip.Run(Moment);
    }

    /// <summary>
    /// Collected anew at each call, since arriving again replaces the buttons. They are therefore
    /// addressed by their position in this list and not by reference.
    /// </summary>
    static List<Button> Reach() => [.. GameObject.FindAll<Button>().Where(static button => button.IsWithinReach(0))];

    /// <summary>The current scene and the open popups.</summary>
    static string Place => string.Join(" > ", PopupManager.Instance.popupStacks.Where(static popup => popup.IsShowed).Select(static popup => popup.GetType().Name).Prepend(Scenes.Active));

    bool Press(int number)
    {
        // The list may have become shorter than the number asked for, in which case nothing is
        // pressed.
        if (Reach().ElementAtOrDefault(number) is not { } button)
            return false;
        Button.ForgetTap();
        button.Click();
        Settle();
        return true;
    }

    /// <summary>Whether the button itself led back, like the X of a popup or the arrow of a screen.</summary>
    static bool HasGoneBack(string from, string button) => button == "Home" || Place == "Home" || from.StartsWith(Place, StringComparison.Ordinal);

    /// <summary>Presses each button of a place, and returns those after which the back key does not return there.</summary>
    IEnumerable<string> Lost(Action arrive)
    {
        arrive();
        // Counted once on arrival; the loop relies on each new arrival showing the buttons in the
        // same order.
        int buttons = Reach().Count;
        for (int button = 0; button < buttons; button++)
        {
            (string from, int known) = (Place, Reach().Count);
            string name = known > button ? Reach()[button].Name : "";
            // Skips presses that start a battle, lead to the level choice or go back. A press that
            // changes nothing counts as going back too, because a place begins with its own text:
            // from "Home > A > B" both "Home > A" and "Home > A > B" are skipped.
            if (Press(button) && !GameManager.isPlaying && !HasGoneBack(from, name) && Scenes.Active != "ChoseLevel")
            {
                string there = Place;
                GoBack();
                // The entry names the start, the button, where it led and where the back key ended
                // up.
                if (Place != from)
                    yield return $"{from}, {name}: {there}, {Place}";
            }
            // Arriving is slow, so it is repeated only if the place or its number of buttons has
            // changed.
            if (Place != from || Reach().Count != known)
                arrive();
        }
    }

    /// <summary>Does the same in every place that the buttons lead to.</summary>
    /// <param name="known">Buttons to skip, because they are tested elsewhere.</param>
    List<string> LostBeyond(Action arrive, params string[] known)
    {
        List<string> lost = [];
        arrive();
        int ways = Reach().Count;
        for (int way = 0; way < ways; way++)
        {
            // Each button needs a fresh start, because the round before has left the place.
            arrive();
            (string here, string name) = (Place, Reach().ElementAtOrDefault(way)?.Name ?? "");
            // The loop variable is shared by all rounds, but AddRange runs the whole search at
            // once, so the inner action still presses the right button.
            if (!known.Contains(name) && Press(way) && !HasGoneBack(here, name))
                lost.AddRange(Lost(() =>
                {
                    arrive();
                    Press(way);
                }));
        }
        return lost;
    }

    [Fact]
    public void Back_key_returns_to_the_previous_place_within_two_steps_of_the_home_screen()
    {
        // The first step is a button of the home screen, the second each button found behind it.
        List<string> lost = LostBeyond(Begin);
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    [Fact]
    public void Back_key_returns_to_the_name_dialog_from_wherever_its_buttons_lead()
    {
        string[] lost = [.. Lost(() =>
        {
            Begin();
            // Without a name, the dialog opens first and holds back the action that was passed to
            // it.
            SyncDataUtil.SetNameUser("");
            UIInputName.Before(static () => { });
            Settle();
        })];
        Assert.True(lost.Length == 0, string.Join('\n', lost));
    }

    [Fact]
    public void Back_key_skips_the_name_dialog_once_the_name_is_entered()
    {
        Begin();
        SyncDataUtil.SetNameUser("");
        UIEventList.Instance.Show();
        Settle();
        string list = Place;
        // The first action leads onwards through the name dialog, the second tells how to get back
        // to the list.
        UIEventList.Instance.HideFor(static () => UIInputName.Before(static () => UIHomeMore.Instance.Show()), static () => UIEventList.Instance.Show());
        Settle();
        UIInputName.Instance.inputName.Value = "Pilot";
        UIInputName.Instance.btnCreate.Click();
        Settle();
        Assert.True(UIHomeMore.hasInstance);
        GoBack();
        // The list and not the dialog must appear, as the name is no longer missing.
        Assert.Equal(list, Place);
    }

    [Fact]
    public void Back_key_returns_to_the_previous_place_in_clan_and_world_boss_and_mail_screens()
    {
        using TestServer server = new();
        server.WriteSetting("Mail", """[{ "id": "gift", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7 } }]""");
        // Other players, the boss and the available buttons depend on the time of day.
        server.Clock.Move(new DateTime(2027, 1, 13, 10, 0, 0, DateTimeKind.Utc) - server.Clock.UtcNow);
        // The schedule is asked for after the clock was set, so the time of the next boss follows
        // from a known date. The clock moves by differences, hence the subtraction of its present
        // time.
        DateTime nextBoss = DateTime.UnixEpoch.AddMilliseconds(server.Ask<ReadWorldBossConfigResponse>("anna", new ReadWorldBossConfigRequest()).boss.nextTime);
        server.Clock.Move(nextBoss.AddHours(2) - server.Clock.UtcNow);
        int clans = 0;
        // The search beyond the buttons does not check the first step itself, so the clan screen
        // is searched directly as well.
        string[] lost =
        [
            .. Lost(ToClan),
            .. LostBeyond(ToClan, "Gold", "Crystal", "Energy", "Chat"),
            .. LostBeyond(() => Arrive(HomeWays.WorldBoss, static () => GAMESTATE.bossWorld != null), "Crystal", "Energy"),
            .. LostBeyond(() => Arrive(HomeWays.Mail, static () => PopupBoxInbox.Instance.txtNotice.Value == "")),
        ];
        Assert.True(lost.Length == 0, string.Join('\n', lost));

        void ToClan() => Arrive(HomeWays.Clan, static () => GameObject.FindFirst<ClanHomeManager>()!.ownPage.ActiveSelf);

        void Arrive(HomeWay way, Func<bool> isKnown)
        {
            Begin();
            server.Connect();
            bool isFounded = false;
            // Arriving happens many times on the same server, so each clan gets a number of its
            // own: Comets0, Comets1 and so on.
            GameRequests.AskClan(new CreateClanRequest { clan = new() { name = "Comets" + clans++ } }, _ => isFounded = true);
            // Waits for both the clan and the mail, because the screens opened next show them.
            TestServer.RunUntil(() => isFounded && MailHome.Unread > 0);
            Settle();
            way.Go();
            Settle();
            // The screen may open before its data has arrived; only afterwards are its buttons
            // complete.
            TestServer.RunUntil(isKnown);
            Settle();
        }
    }

    [Fact]
    public void Back_key_retraces_several_steps_one_by_one()
    {
        Begin();
        Scenes.Load("DailyChallenge");
        Settle();
        List<string> steps = [];
        // Needs a challenge with at least one ship that is not allowed, or the search for such a
        // ship below would give the index -1.
        DailyChallenge card = DailyChallenge.All.First(static card => !card.Ships.All(card.Allows));
        foreach (Action step in (Action[])[
            () => UILoadout.Instance.Show(card, false),
            () => UILoadout.Instance.challengeShips[Array.FindIndex(card.Ships, ship => !card.Allows(ship))].Click(),
            static () => DialogShop.Show(2, true, null),
            static () => DialogShop.Instance.btnVip.Click()])
        {
            // Noted before each step, so the list ends with the shop and the last place, Vip, is
            // checked separately.
            steps.Add(Place);
            step();
            Settle();
        }
        Assert.Equal("Vip", Place);
        // The selection is lazy: the back key is pressed once for each recorded place while the
        // sequences are compared.
        Assert.Equal(Enumerable.Reverse(steps), steps.Select(_ =>
        {
            GoBack();
            return Place;
        }));
    }

    [Fact]
    public void Back_key_returns_from_the_details_of_a_bought_VIP_level_to_the_shop()
    {
        Begin();
        DialogShop.Show(2, true, null);
        Settle();
        // Recorded before the dialog opens, because the back key is expected to skip that dialog.
        string shop = Place;
        DialogGetVipPoint.Show(1);
        Settle();
        DialogGetVipPoint.Instance.btnDetail.Click();
        Settle();
        Assert.Equal("Vip", Place);
        GoBack();
        Assert.Equal(shop, Place);
    }

    [Fact]
    public void Back_key_returns_from_writing_an_answer_to_the_message()
    {
        Begin();
        PopupOpenMail.Instance.Show(new() { ibId = "one", userId = "anna", name = "Anna", title = "Hello", text = "How are you?", read = true }, static () => { });
        Settle();
        string letter = Place;
        PopupOpenMail.Instance.btnAnswer.Click();
        Settle();
        Assert.NotEqual(letter, Place);
        GoBack();
        // The title shows that the same message is displayed again, not just its popup.
        Assert.Equal((letter, "Hello"), (Place, PopupOpenMail.Instance.txtTitle.Value));
    }

    /// <summary>The popup that led to it opens instead.</summary>
    [Fact]
    public void Back_key_does_not_reopen_the_popup_of_an_event_that_has_ended()
    {
        Begin();
        // Ends one day after the fixed clock, so the event is running when the list is shown.
        GAMESTATE.miniEventInfo = [new() { id = 1, type = (int)MiniEvent.INFINITY_STONE, enable = true, endTime = new DateTimeOffset(DeviceClock.Device().AddDays(1)).ToUnixTimeMilliseconds() }];
        UIEventList.Instance.Show();
        Settle();
        string list = Place;
        GameObject.FindAll<EventRow>().First(static row => row.GameObject.Name == "event_stones").GameObject.GetAllInChildren<Button>()[0].Click();
        Settle();
        UIEventStone.Instance.ClickGoChest();
        Settle();
        // The event disappears while the player is one step beyond its popup, so the way back has
        // to pass over that popup.
        GAMESTATE.miniEventInfo = [];
        GoBack();
        Assert.Equal(list, Place);
    }
}
