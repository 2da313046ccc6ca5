using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// A game with all features unlocked, whose player leads a clan on a test server. The server uses the game's time, so
/// that days pass for both at once.
/// </summary>
sealed class UnlockedGame : IDisposable
{
    const int Level = 60;

    readonly Func<DateTime> usualClock = DeviceClock.SystemClock;
    readonly Func<double> usualTime = TrustedTime.RealTime;
    TimeSpan ahead;
    double? heldAt;

    public UnlockedGame(DateTime begin, bool isAtWar = false)
    {
        // Resets the game time, on which both clocks are based.
        World.Reset();
        Server.Clock.Machine = () => begin + Passed;
        TrustedTime.RealTime = () => Passed.TotalSeconds;
        TestProfile.Begin(Server.Clock.Machine, Server);
        TypicalPlayers.SetUpPlayer(Level);
        SyncDataUtil.SetNameUser("Pilot");
        ItemManager.countGoHome = 1;
        HomeController.CheckDailyGift(isHere: false);
        UnclaimedRewards.TakeGift();
        MatchGate.MarkPlayed();
        LeadClan(isAtWar);
    }

    public TestServer Server { get; } = new();

    TimeSpan Passed => ahead + TimeSpan.FromSeconds(heldAt ?? Time.UnscaledNow);

    public void Dispose()
    {
        Server.Dispose();
        DeviceClock.SystemClock = usualClock;
        TrustedTime.RealTime = usualTime;
        World.Reset();
    }

    /// <summary>
    /// Moves the clocks forward and stops them until <see cref="ResumeClock"/>, so that texts read at different moments
    /// show the same time. Waits for the end of a clan battle whose time has run out.
    /// </summary>
    public void AdvanceClock(TimeSpan time)
    {
        ahead += time;
        heldAt = Time.UnscaledNow;
        TestServer.RunUntil(static () =>
            ClanMatches.Now?.match is not { } match || ClanMatches.TimeLeft(match.endTime) != ""
        );
    }

    public void ResumeClock()
    {
        ahead -= TimeSpan.FromSeconds(Time.UnscaledNow - heldAt!.Value);
        heldAt = null;
    }

    /// <summary>Joins anna's clan and takes over as leader. Anna stays a member.</summary>
    void LeadClan(bool isAtWar)
    {
        int own = Server.JoinClanOf("anna");
        if (isAtWar)
        {
            Ask("anna", new SendClanPvPRequest { opClanId = Server.CreateClan("berta") });
            Ask("berta", new SendClanPvPRequest { opClanId = own });
        }
        Ask("anna", new ChangeRoleClanRequest { memberUserId = SyncUtils.GetDeviceId(), role = MemberType.LEADER });
    }

    public void Ask(string player, ClanBaseRequest request) =>
        Assert.Equal(0, Server.AskClan<ClanBaseResponse>(player, request).status);

    /// <summary>
    /// Opens a screen, closes the popups that appear by themselves on the way, and takes the rewards that are offered.
    /// </summary>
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

    /// <summary>The top popup, or the screen if none is open.</summary>
    public static GameObject Page =>
        PopupManager.Instance.popupStacks.LastOrDefault()?.GameObject ?? GameObject.Find(Scenes.Active)!;
}
