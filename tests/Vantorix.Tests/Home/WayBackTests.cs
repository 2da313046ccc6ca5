namespace Vantorix.Tests;

/// <summary>Presses whatever lies two steps from home, and goes back.</summary>
public sealed class WayBackTests : IDisposable
{
    /// <summary>In which a popup closes, and what lay below it is there again.</summary>
    const float Moment = 0.6f;

    readonly ScriptedInput hand = new();
    readonly Func<DateTime> usualClock = DeviceClock.Device;

    public void Dispose()
    {
        DeviceClock.Device = usualClock;
        Input.Backend = null;
        World.Reset();
        TutorialMode.skipTuts = false;
    }

    void Begin()
    {
        DeviceClock.Device = static () => new(2027, 1, 13, 12, 0, 0, DateTimeKind.Utc);
        TestProfile.Begin();
        TypicalPlayers.Become(60);
        foreach (HomeWay way in HomeWays.All)
            way.MarkSeen();
        SyncDataUtil.SetNameUser("Pilot");
        // Who lacks something is offered it when he says no.
        DecodeData.Set(GAMESTATE.GOLD, 300_000);
        DecodeData.Set(GAMESTATE.CRYSTAl, 3000);
        MGEncryptedData.SetInt("FirstShowTalent", 1);
        TutorialMode.skipTuts = true;
        Input.Backend = hand;
        SingletonObjects.MakePersistent<BackKey>("BackKey");
        Scenes.Load("Home");
        Settle();
    }

    /// <summary>What comes by itself, such as the gift of a first visit, is taken.</summary>
    void Settle()
    {
        TestShip.Run(Moment);
        if (GAMESTATE.isWaiting)
        {
            TestServer.RunUntil(static () => !GAMESTATE.isWaiting);
            TestShip.Run(Moment);
        }
        for (int more = 0; more < 9 && UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen; more++)
            GoBack();
    }

    void GoBack()
    {
        hand.Strike(Key.Escape);
        TestShip.Run(Moment);
    }

    static List<Button> Reach() => [.. GameObject.FindAll<Button>().Where(static button => button.IsWithinReach(0))];

    /// <summary>The screen, and what lies open over it.</summary>
    static string Place => string.Join(" > ", PopupManager.Instance.popupStacks.Where(static popup => popup.IsShowed).Select(static popup => popup.GetType().Name).Prepend(Scenes.Active));

    bool Press(int number)
    {
        if (Reach().ElementAtOrDefault(number) is not { } button)
            return false;
        Button.ForgetTap();
        button.Click();
        Settle();
        return true;
    }

    /// <summary>Also by the X, or the arrow of a screen.</summary>
    static bool HasGoneBack(string from, string button) => button == "Home" || Place == "Home" || from.StartsWith(Place, StringComparison.Ordinal);

    /// <summary>Presses each button there, and names those from which no way leads back.</summary>
    IEnumerable<string> Lost(Action arrive)
    {
        arrive();
        int buttons = Reach().Count;
        for (int button = 0; button < buttons; button++)
        {
            (string from, int known) = (Place, Reach().Count);
            string name = known > button ? Reach()[button].Name : "";
            if (Press(button) && !GameManager.isPlaying && !HasGoneBack(from, name) && Scenes.Active != "ChoseLevel")
            {
                string there = Place;
                GoBack();
                if (Place != from)
                    yield return $"{from}, {name}: {there}, {Place}";
            }
            if (Place != from || Reach().Count != known)
                arrive();
        }
    }

    /// <summary>The same two steps from there.</summary>
    /// <param name="known">Ways that are tried elsewhere.</param>
    List<string> LostBeyond(Action arrive, params string[] known)
    {
        List<string> lost = [];
        arrive();
        int ways = Reach().Count;
        for (int way = 0; way < ways; way++)
        {
            arrive();
            (string here, string name) = (Place, Reach().ElementAtOrDefault(way)?.Name ?? "");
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
    public void Whoever_only_looks_and_goes_back_is_where_he_was()
    {
        List<string> lost = LostBeyond(Begin);
        Assert.True(lost.Count == 0, string.Join('\n', lost));
    }

    [Fact]
    public void So_is_he_at_the_question_for_his_name()
    {
        string[] lost = [.. Lost(() =>
        {
            Begin();
            SyncDataUtil.SetNameUser("");
            UIInputName.Before(static () => { });
            Settle();
        })];
        Assert.True(lost.Length == 0, string.Join('\n', lost));
    }

    [Fact]
    public void So_is_he_at_the_question_for_his_name_once_he_has_answered()
    {
        Begin();
        SyncDataUtil.SetNameUser("");
        UIEventList.Instance.Show();
        Settle();
        string list = Place;
        UIEventList.Instance.HideFor(static () => UIInputName.Before(static () => UIHomeMore.Instance.Show()), static () => UIEventList.Instance.Show());
        Settle();
        UIInputName.Instance.inputName.Value = "Pilot";
        UIInputName.Instance.btnCreate.Click();
        Settle();
        Assert.True(UIHomeMore.hasInstance);
        GoBack();
        Assert.Equal(list, Place);
    }

    [Fact]
    public void So_is_he_among_others()
    {
        using TestServer server = new();
        server.WriteSetting("Mail", """[{ "id": "gift", "title": "A gift", "text": "For you", "goods": { "CRYSTAL": 7 } }]""");
        // Who is there, and what can be said to whom, changes from hour to hour.
        server.Clock.Move(new DateTime(2027, 1, 13, 10, 0, 0, DateTimeKind.Utc) - server.Clock.UtcNow);
        DateTime nextBoss = DateTime.UnixEpoch.AddMilliseconds(server.Ask<ReadWorldBossConfigResponse>("anna", new ReadWorldBossConfigRequest()).boss.nextTime);
        server.Clock.Move(nextBoss.AddHours(2) - server.Clock.UtcNow);
        int clans = 0;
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
            GameRequests.AskClan(new CreateClanRequest { clan = new() { name = "Comets" + clans++ } }, _ => isFounded = true);
            TestServer.RunUntil(() => isFounded && MailHome.Unread > 0);
            Settle();
            way.Go();
            Settle();
            TestServer.RunUntil(isKnown);
            Settle();
        }
    }

    [Fact]
    public void Many_steps_lead_back_one_by_one()
    {
        Begin();
        Scenes.Load("DailyChallenge");
        Settle();
        List<string> steps = [];
        DailyChallenge card = DailyChallenge.All.First(static card => !card.Ships.All(card.Allows));
        foreach (Action step in (Action[])[
            () => UILoadout.Instance.Show(card, false),
            () => UILoadout.Instance.challengeShips[Array.FindIndex(card.Ships, ship => !card.Allows(ship))].Click(),
            static () => DialogShop.Show(2, true, null),
            static () => DialogShop.Instance.btnVip.Click()])
        {
            steps.Add(Place);
            step();
            Settle();
        }
        Assert.Equal("Vip", Place);
        Assert.Equal(Enumerable.Reverse(steps), steps.Select(_ =>
        {
            GoBack();
            return Place;
        }));
    }

    [Fact]
    public void Whoever_looks_at_the_VIP_level_that_he_has_just_bought_comes_back_to_the_shop()
    {
        Begin();
        DialogShop.Show(2, true, null);
        Settle();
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
    public void Whoever_leaves_his_answer_for_a_moment_is_back_at_the_letter()
    {
        Begin();
        PopupOpenMail.Instance.Show(new() { ibId = "one", userId = "anna", name = "Anna", title = "Hello", text = "How are you?", read = true }, static () => { });
        Settle();
        string letter = Place;
        PopupOpenMail.Instance.btnAnswer.Click();
        Settle();
        Assert.NotEqual(letter, Place);
        GoBack();
        Assert.Equal((letter, "Hello"), (Place, PopupOpenMail.Instance.txtTitle.Value));
    }

    /// <summary>What had led to it is there instead.</summary>
    [Fact]
    public void An_event_that_has_ended_does_not_come_back()
    {
        Begin();
        GAMESTATE.miniEventInfo = [new() { id = 1, type = (int)MiniEvent.INFINITY_STONE, enable = true, endTime = new DateTimeOffset(DeviceClock.Device().AddDays(1)).ToUnixTimeMilliseconds() }];
        UIEventList.Instance.Show();
        Settle();
        string list = Place;
        GameObject.FindAll<EventRow>().First(static row => row.GameObject.Name == "event_stones").GameObject.GetAllInChildren<Button>()[0].Click();
        Settle();
        UIEventStone.Instance.ClickGoChest();
        Settle();
        GAMESTATE.miniEventInfo = [];
        GoBack();
        Assert.Equal(list, Place);
    }
}
