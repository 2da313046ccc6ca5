using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// A game with all features unlocked, whose player leads a clan on a test server. The server uses the game's time, so
/// that days pass for both at once.
/// </summary>
sealed class UnlockedGame : IDisposable
{
    const int Level = 60;

    TimeSpan ahead;
    double? heldAt;

    public UnlockedGame(DateTime begin, bool isAtWar = false)
    {
        // Resets the game time, on which both clocks are based.
        World.Reset();
        Server.Clock.MachineTime = () => begin + Passed;
        TrustedTime.SecondsSinceStart = () => Passed.TotalSeconds;
        TestProfile.Begin(Server.Clock.MachineTime, Server);
        TypicalPlayers.SetUpPlayer(Level);
        ProgressStore.SetPlayerName("Pilot");
        SessionNotices.HomeVisitCount = 1;
        HomeScreen.BeginDayIfNew(isOnHomeScreen: false);
        UnclaimedRewards.TakeDailyGift();
        MatchRecords.MarkPlayed();
        LeadClan(isAtWar);
    }

    public TestServer Server { get; } = new();

    TimeSpan Passed => ahead + TimeSpan.FromSeconds(heldAt ?? Time.UnscaledNow);

    public void Dispose() => Server.Dispose();

    /// <summary>
    /// Moves the clocks forward and stops them until <see cref="ResumeClock"/>, so that texts read at different moments
    /// show the same time. Waits for the end of a clan battle whose time has run out.
    /// </summary>
    public void AdvanceClock(TimeSpan time)
    {
        ahead += time;
        heldAt = Time.UnscaledNow;
        TestServer.RunUntil(static () =>
            OwnClanBattle.State?.CurrentBattle is not { } match || OwnClanBattle.FormatTimeLeft(match.EndTime) != ""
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
        int ownClan = Server.JoinClan("anna");
        if (isAtWar)
        {
            Ask("anna", new SendClanChallengeRequest { OpponentClanId = Server.CreateClan("berta") });
            Ask("berta", new SendClanChallengeRequest { OpponentClanId = ownClan });
        }
        Ask("anna", new ChangeClanRoleRequest { PlayerId = ServerIdentity.GetDeviceId(), Role = ClanRole.Leader });
    }

    public void Ask(string player, ClanBaseRequest request) => Assert.Equal(0, Server.AskClan(player, request).Status);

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
        ScreenVisitor.CloseRewards(TestServer.Run);
    }

    static void Close()
    {
        ScreenVisitor.CloseRewards(TestServer.Run);
        PopupManager.Instance.HideAllPopups();
        TestServer.Run(0.5f);
    }

    /// <summary>The top popup, or the screen if none is open.</summary>
    public static GameObject Page =>
        PopupManager.Instance.OpenPopups.LastOrDefault()?.GameObject ?? GameObject.Find(Scenes.ActiveName)!;
}
