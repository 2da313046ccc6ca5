using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// Somebody to whom all is open, and who leads a clan, at a server of his own. The server's clock goes with the time of his game, so that days
/// pass for both at once.
/// </summary>
sealed class WholeGame : IDisposable
{
    const int Level = 60;

    readonly Func<DateTime> usualClock = DeviceClock.Device;
    readonly Func<double> usualTime = TimeFromToGoogle.RealTime;
    TimeSpan ahead;
    double? heldAt;

    public WholeGame(DateTime begin, bool isAtWar = false)
    {
        TestProfile.Fresh();
        MGEncryptedData.OpenWithoutBoot();
        Server.Clock.Machine = DeviceClock.Device = () => begin + Passed;
        TimeFromToGoogle.RealTime = () => Passed.TotalSeconds;
        TimeFromToGoogle.utcDif = 0;
        Server.Connect();
        GameStart.Register();
        ItemManager.InitInstance();
        ItemManager.BeginRun();
        TypicalPlayers.Become(Level);
        SyncDataUtil.SetNameUser("Pilot");
        ItemManager.countGoHome = 1;
        HomeController.CheckDailyGift(isHere: false);
        EarnedBefore.TakeGift();
        MatchGate.MarkFlown();
        LeadClan(isAtWar);
    }

    public TestServer Server { get; } = new();

    TimeSpan Passed => ahead + TimeSpan.FromSeconds(heldAt ?? Time.UnscaledNow);

    public void Dispose()
    {
        Server.Dispose();
        (DeviceClock.Device, TimeFromToGoogle.RealTime) = (usualClock, usualTime);
        World.Reset();
    }

    /// <summary>The clocks stand still then, until they go on: whatever is read at two moments is told of the same one. A battle of clans ends by itself.</summary>
    public void Pass(TimeSpan time)
    {
        ahead += time;
        heldAt = Time.UnscaledNow;
        TestServer.RunUntil(static () => ClanMatches.Now?.match is not { } match || ClanMatches.TimeLeft(match.endTime) != "");
    }

    public void GoOn()
    {
        ahead -= TimeSpan.FromSeconds(Time.UnscaledNow - heldAt!.Value);
        heldAt = null;
    }

    /// <summary>That of anna, who stays in it.</summary>
    void LeadClan(bool isAtWar)
    {
        string me = SyncUtils.GetDeviceId();
        int own = Found("anna");
        bool hasAsked = false;
        QuesselRequestBehaviour.AskClan(new AskJoinClanRequest { clanId = own }, _ => hasAsked = true);
        TestServer.RunUntil(() => hasAsked);
        Ask("anna", new ApproveJoinClanRequest { userId = me, accept = true });
        if (isAtWar)
        {
            Ask("anna", new SendClanPvPRequest { opClanId = Found("berta") });
            Ask("berta", new SendClanPvPRequest { opClanId = own });
        }
        Ask("anna", new ChangeRoleClanRequest { memberUserId = me, role = MemberType.LEADER });
    }

    int Found(string leader)
    {
        Ask(leader, new CreateClanRequest { clan = new() { name = "Clan of " + leader } });
        return Server.AskClan<ReadClanInfoResponse>(leader, new ReadClanInfoRequest { name = leader }).clan!.clanId;
    }

    public void Ask(string player, ClanBaseRequest request) => Assert.Equal(0, Server.AskClan<ClanBaseResponse>(player, request).status);

    /// <summary>With all that the server has to say to it.</summary>
    public static void Run(float seconds)
    {
        TestShip.Run(seconds);
        while (ServerLink.IsAwaited)
        {
            TestServer.RunUntil(static () => !ServerLink.IsAwaited);
            // The words "Please wait" go first, then comes what they were for.
            TestShip.Run(0.8f);
        }
    }

    /// <summary>What opens by itself on the way there is closed, and what is given there is taken.</summary>
    public static void Enter(string scene, Action? open = null)
    {
        Close();
        Scenes.Load(scene);
        Run(1.5f);
        Close();
        open?.Invoke();
        Run(3);
        TakeRewards();
    }

    static void Close()
    {
        TakeRewards();
        PopupManager.Instance.HideAllPopup();
        Run(0.5f);
    }

    static void TakeRewards()
    {
        while (UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen)
        {
            UIRewardAll.instance.GoBack();
            Run(0.2f);
        }
    }

    /// <summary>What the player looks at: the window in front, or the screen.</summary>
    public static GameObject Page => PopupManager.Instance.popupStacks.LastOrDefault()?.GameObject ?? GameObject.Find(Scenes.Active)!;
}
