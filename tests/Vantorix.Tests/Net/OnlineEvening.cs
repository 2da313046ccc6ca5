using System.Text.Json;
using Vantorix.Server;

namespace Vantorix.Tests;

/// <summary>
/// Several players on a server of their own, with the same date, random numbers and order of messages on each run. The
/// game belongs to one of them at a time. The server's clock only advances with the frames of the game.
/// </summary>
sealed class OnlineEvening : IDisposable
{
    readonly ManualClock clock;
    readonly Dictionary<string, string> folders = [];
    readonly HttpClient usualClient = ServerLink.Client;

    /// <param name="version">The version from which the server and one of its players come; none for a new server.</param>
    public OnlineEvening(EarlierVersion? version = null)
    {
        clock = new(version == null ? Record.Noon : EarlierVersion.Time);
        ServerLink.Client = new(HttpNetwork);
        World.Reset();
        Machine.Time = clock;
        Machine.Random = new(0);
        Time.LaunchClock = () => clock.Passed.TotalSeconds;
        ServerLink.RunInBackground = static work => Task.Run(work).GetAwaiter().GetResult();
        Server = new(version: version);
        Connections = new(Server);
        WebSocketLink.ConnectForTest = Connections.Add;
        DeviceClock.SystemClock = () => Server.Clock.UtcNow;
        if (version != null)
            folders[EarlierVersion.Player] = version.CopyPlayer();
    }

    public TestServer Server { get; }
    public DirectConnections Connections { get; }

    /// <summary>Carries the game's requests, and can fail.</summary>
    public LossyHandler HttpNetwork { get; } = new();

    /// <summary>Closes the game, and opens it as this player. A new player starts at the given campaign level.</summary>
    public void Play(string player, int level)
    {
        Connections.DisconnectGame();
        World.Reset();
        bool isNew = !folders.TryGetValue(player, out string? folder);
        if (isNew)
        {
            folder = folders[player] = TestProfile.CreateFolder();
            File.WriteAllText(folder + ".device", JsonSerializer.Serialize(DirectConnections.GetDevice(player)));
        }
        SavedValues.Folder = folder!;
        SaveData.OpenWithoutBoot();
        TrustedTime.UtcOffsetSeconds = 0;
        ServerLink.OpenUnwatched(Server.Address);
        FollowServerClock();
        GameServices.Start();
        GameRandom.Seed(0);
        if (!isNew)
            return;
        LocalizationManager.Instance.ChangeLanguage(LanguageSetting.English);
        TypicalPlayers.SetUpPlayer(level);
        ProgressStore.SetPlayerName(player);
        Countries.SaveOwnCode("it");
    }

    public TReply Ask<TReply>(string player, BaseRequest request)
        where TReply : BaseResponse =>
        Server.AskAs<TReply>(
            new() { LoginId = player, DevicePassword = DirectConnections.GetPassword(player) },
            request,
            device: player
        );

    /// <summary>Sends a clan request as any player, whether or not the game has ever belonged to that player.</summary>
    public TReply AskClan<TReply>(string player, ClanRequest<TReply> request)
        where TReply : ClanBaseResponse
    {
        TReply reply = Server.AskClanAs<TReply>(
            new() { LoginId = player, DevicePassword = DirectConnections.GetPassword(player) },
            request
        );
        Assert.Equal(0, reply.Status);
        return reply;
    }

    void FollowServerClock() => Server.Skip(TimeSpan.Zero);

    /// <summary>Moves the date, as if nobody had played in between.</summary>
    public void Skip(TimeSpan time)
    {
        Server.Skip(time);
        Run(2);
    }

    /// <summary>Runs the game and the server for the same time.</summary>
    public void Run(float seconds)
    {
        for (int left = (int)MathF.Round(seconds * 60); left > 0; left--)
        {
            clock.Advance(TimeSpan.FromSeconds(1) / 60, FinishTurns);
            SpinWait.SpinUntil(static () => !SavedValues.IsWriting);
            Connections.Exchange();
            World.RunFrame();
        }
    }

    /// <summary>Signs in to an account, or creates it. Returns null, or the text key of the problem.</summary>
    public string? SignIn(string account, string password)
    {
        string? problem = "no answer";
        PlayerAccount.Instance.SignIn(account, password, answer => problem = answer);
        Run(10);
        return problem;
    }

    /// <summary>Closes everything that shows rewards.</summary>
    public void TakeRewards()
    {
        while (RewardPopup.HasInstance && RewardPopup.Instance.IsOpen)
        {
            RewardPopup.Instance.GoBack();
            Run(2);
        }
    }

    /// <summary>Starts the first campaign level or an endless run, and lets a bot fly.</summary>
    public void Fly(bool isEndless, int maxSeconds)
    {
        CurrentBattle.Level = 1;
        LoadoutPopup.Instance.Show(isEndless);
        Run(1);
        LoadoutPopup.Instance.StartButton.Click();
        Run(5);
        PlayerBot.SetEnabled(true);
        for (int second = 0; second < maxSeconds && !BattleManager.HasEnded; second++)
            Run(1);
    }

    /// <summary>Lets time pass on the server, while the game stands still.</summary>
    public void RunServer(TimeSpan time) => clock.Advance(time, FinishTurns);

    void FinishTurns() => Server.Get<TurnQueue>().Run(static () => { }).GetAwaiter().GetResult();

    public void Dispose()
    {
        Connections.DisconnectGame();
        World.Reset();
        WebSocketLink.ConnectForTest = null;
        ServerLink.RunInBackground = static work => _ = Task.Run(work);
        DeviceClock.SystemClock = static () => DateTime.UtcNow;
        Time.LaunchClock = null;
        Server.Dispose();
        ServerLink.Client = usualClient;
        HttpNetwork.Dispose();
        Machine.Time = TimeProvider.System;
        Machine.Random = Random.Shared;
    }
}
