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
    readonly Func<double> usualTime = TrustedTime.RealTime;
    TimeSpan ahead;
    double? heldAt;

    public WholeGame(DateTime begin, bool isAtWar = false)
    {
        // No time has passed yet.
        World.Reset();
        Server.Clock.Machine = () => begin + Passed;
        TrustedTime.RealTime = () => Passed.TotalSeconds;
        TestProfile.Begin(Server.Clock.Machine, Server);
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
        (DeviceClock.Device, TrustedTime.RealTime) = (usualClock, usualTime);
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
        int own = Server.JoinClanOf("anna");
        if (isAtWar)
        {
            Ask("anna", new SendClanPvPRequest { opClanId = Server.FoundClan("berta") });
            Ask("berta", new SendClanPvPRequest { opClanId = own });
        }
        Ask("anna", new ChangeRoleClanRequest { memberUserId = SyncUtils.GetDeviceId(), role = MemberType.LEADER });
    }

    public void Ask(string player, ClanBaseRequest request) => Assert.Equal(0, Server.AskClan<ClanBaseResponse>(player, request).status);

    /// <summary>What opens by itself on the way there is closed, and what is given there is taken.</summary>
    public static void Enter(string scene, Action? open = null)
    {
        Close();
        Scenes.Load(scene);
        TestServer.Run(1.5f);
        Close();
        open?.Invoke();
        TestServer.Run(3);
        TakeRewards();
    }

    static void Close()
    {
        TakeRewards();
        PopupManager.Instance.HideAllPopup();
        TestServer.Run(0.5f);
    }

    static void TakeRewards()
    {
        while (UIRewardAll.hasInstance && UIRewardAll.instance.IsOpen)
        {
            UIRewardAll.instance.GoBack();
            TestServer.Run(0.2f);
        }
    }

    /// <summary>What the player looks at: the window in front, or the screen.</summary>
    public static GameObject Page => PopupManager.Instance.popupStacks.LastOrDefault()?.GameObject ?? GameObject.Find(Scenes.Active)!;
}
