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
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        GameStart.Register();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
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
        if (GAMESTATE.isWaitting)
        {
            TestServer.RunUntil(static () => !GAMESTATE.isWaitting);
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

    [Fact]
    public void Whoever_only_looks_and_goes_back_is_where_he_was()
    {
        List<string> lost = [];
        Begin();
        int ways = Reach().Count;
        for (int way = 0; way < ways; way++)
        {
            Begin();
            string home = Place;
            if (!Press(way) || Place == home)
                continue;
            int buttons = Reach().Count;
            for (int button = 0; button < buttons; button++)
            {
                (string from, int known) = (Place, Reach().Count);
                string name = known > button ? Reach()[button].Name : "";
                if (Press(button) && !GameManager.isPlaying && Place != from && Place != home && Scenes.Active != "ChoseLevel")
                {
                    string there = Place;
                    GoBack();
                    if (Place != from)
                        lost.Add($"{from}, {name}: {there}, {Place}");
                }
                if (Place == from && Reach().Count == known)
                    continue;
                Begin();
                Press(way);
            }
        }
        Assert.True(lost.Count == 0, string.Join('\n', lost));

        bool Press(int number)
        {
            if (Reach().ElementAtOrDefault(number) is not { } button)
                return false;
            Button.ForgetTap();
            button.Click();
            Settle();
            return true;
        }
    }
}
