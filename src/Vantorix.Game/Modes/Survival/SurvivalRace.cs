using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Runs a survival race from entry to exit, across all its screens, which update when <see cref="Changed"/> is raised.
/// The server decides who is out, who leads and who wins.
/// </summary>
/// <remarks>
/// This file enters the race and keeps it up to date. SurvivalRace.Flight.cs starts the battle, and SurvivalRace.End.cs
/// decides when the race is over for this player. SurvivalRace.OtherPlayers.cs has the events of the others.
/// </remarks>
public sealed partial class SurvivalRace : Component
{
    public const string WaitingRoomScene = "SurvivalWaitingRoom";
    public const string LobbyScene = "SquadLobby";
    public const string HubScene = "MatchHub";

    // Milliseconds of race time between two requests.
    const double WaitingPollMilliseconds = 1500;
    const double FlightPollMilliseconds = 5000;

    /// <summary>
    /// Real seconds without an answer after which the connection counts as lost. The server waits as long for a silent
    /// player.
    /// </summary>
    const double FlightTimeout = 45;

    /// <summary>The same in the waiting room.</summary>
    const double WaitingTimeout = 30;

    /// <summary>
    /// The same while the player watches the squad. It can be long, because the player can leave at any time.
    /// </summary>
    const double WatchingTimeout = 180;

    /// <summary>Real seconds without an answer before the player is told that the connection is interrupted.</summary>
    const double InterruptionTimeout = 9;

    /// <summary>If a frame takes longer than this, the game must have been suspended.</summary>
    const double MaxFrameSeconds = 1;

    static SurvivalRace? current;
    static bool isJoining;

    /// <summary>Null while this player has no race.</summary>
    public static SurvivalRace? Current => current.Exists() ? current : null;

    public readonly Signal Changed = new();

    internal readonly RoomClock Clock = new();
    string ownId = "";
    bool isRequestPending;

    /// <summary>The race time of the next request.</summary>
    double nextRequestTime;
    double lastFrameTime = Time.SecondsSinceLaunch;

    static SurvivalRace() => World.OnReset(static () => isJoining = false);

    /// <summary>The state of the race, as last received from the server. The players are sorted by place.</summary>
    public SurvivalRaceState State { get; private set; } = new();

    public int SeatCount { get; private set; }

    /// <summary>Whether all seats are taken. Only then, the server sets the time at which the battle loads.</summary>
    public bool IsFull => State.BattleLoadTime > 0;
    public SurvivalPrice Price { get; private set; } = SurvivalPrice.Free;

    /// <summary>Whether it is a race of the master league, in which players only use what they own.</summary>
    public bool IsInMasterLeague { get; private set; }

    /// <summary>Number of the squad's lobby; 0 for a single player.</summary>
    public int SquadNumber { get; private set; }

    /// <summary>Race time in milliseconds.</summary>
    public double Now => Clock.NowMilliseconds;

    /// <summary>The race time at which the race will probably begin.</summary>
    public long ExpectedStartTime { get; private set; }

    public SurvivalRaceKind Kind => State.Kind;
    public bool IsSquad => Kind == SurvivalRaceKind.SurvivalSquad;
    public bool IsConnectionInterrupted =>
        IsFlying && Result == null && Clock.SecondsSinceLastMessage > InterruptionTimeout;

    public RacerInfo? Me => State.Racers.Find(IsMe);

    /// <summary>All members of this player's squad. A single player is a squad of one.</summary>
    public IEnumerable<RacerInfo> Squad => Me is { } me ? State.Racers.Where(racer => racer.SquadId == me.SquadId) : [];

    public bool IsMe(RacerInfo racer) => racer.PlayerId == ownId;

    /// <summary>Number of squads in the race. A single player is a squad of one.</summary>
    public int SquadCount => State.Racers.Select(static racer => racer.SquadId).Distinct().Count();

    public int Place => Me is { } me ? GetPlace(me.SquadId) : State.Racers.Count;

    /// <summary>Returns the place of a squad, from 1. Its best member decides it.</summary>
    public int GetPlace(int squadId)
    {
        int place = 1;
        HashSet<int> betterSquads = [];
        foreach (RacerInfo racer in State.Racers)
        {
            if (racer.SquadId == squadId)
                return place;
            if (betterSquads.Add(racer.SquadId))
                place++;
        }
        return place;
    }

    /// <summary>Creates a level for the race. All players fly the level of the one who enters first.</summary>
    public static string CreateLevelData()
    {
        MatchLevelGenerator.Instance.CreateSurvivalWaves();
        return JsonSerializer.Serialize(MatchLevelGenerator.Instance.Waves);
    }

    /// <summary>Fills in the player's name, avatar and country.</summary>
    public static T WithPlayerDetails<T, TReply>(T request)
        where T : SurvivalEntryRequest<TReply>
        where TReply : ClanBaseResponse
    {
        request.Name = ProgressStore.GetPlayerName(Localize(LocalizationKey.title_player));
        request.Avatar = Avatars.ChosenAvatar;
        request.CountryCode = PlayerSession.OwnProfile.CountryCode ?? "";
        return request;
    }

    /// <summary>Asks the server for a seat in a race, and opens its waiting room.</summary>
    /// <param name="isMasterLeague">Whether it is a race of the master league.</param>
    public static void Join(SurvivalRaceKind kind, SurvivalPrice price, bool isMasterLeague = false)
    {
        if (isJoining)
            return;
        isJoining = true;
        LoadingOverlay.ShowSpinner();
        ClanRequests.Send(
            WithPlayerDetails<JoinSurvivalRaceRequest, JoinSurvivalRaceResponse>(
                new() { Kind = kind, WavesJson = CreateLevelData() }
            ),
            done: reply =>
            {
                StopWaiting();
                OpenWaitingRoom(reply, price, isMasterLeague);
            },
            failed: problem =>
            {
                StopWaiting();
                ToastManager.Instance.Show(problem);
            }
        );

        static void StopWaiting()
        {
            isJoining = false;
            LoadingOverlay.Close();
        }
    }

    /// <summary>Opens the waiting room of the race in which this player got a seat.</summary>
    /// <param name="squad">Number of the squad's lobby; 0 for a single player.</param>
    public static void OpenWaitingRoom(
        JoinSurvivalRaceResponse entered,
        SurvivalPrice price,
        bool isMasterLeague,
        int squad = 0
    )
    {
        Current?.GameObject.DestroyNow();
        GameObject owner = new("SurvivalRace");
        owner.KeepAcrossScenes();
        current = owner.Add<SurvivalRace>();
        current.Initialise(entered, price, isMasterLeague);
        current.SquadNumber = squad;
        LoadingOverlay.LoadScene(WaitingRoomScene);
    }

    void Initialise(JoinSurvivalRaceResponse entered, SurvivalPrice price, bool isMasterLeague)
    {
        ownId = entered.OwnId;
        State = entered.Race;
        SeatCount = entered.MaxRacerCount;
        Price = price;
        IsInMasterLeague = isMasterLeague;
        ExpectedStartTime = entered.ExpectedStartTime;
        Clock.Begin(entered.RaceTime, entered.ClockSpeed);
        World.WaitCondition = IsGameAheadOfServer;
        MatchLevelGenerator.Instance.UseWaves(
            JsonSerializer.Deserialize<MatchWave[]>(entered.Race.WavesJson)!,
            null,
            0
        );
    }

    bool IsGameAheadOfServer() => Result == null && !isConnectionLost && Clock.IsGameAhead;

    protected override void Wake() => Scenes.Loaded += OnSceneLoaded;

    protected override void OnDestroy()
    {
        Scenes.Loaded -= OnSceneLoaded;
        // The next mode may have set its own function already.
        if (World.WaitCondition == IsGameAheadOfServer)
            World.WaitCondition = null;
    }

    protected override void Update()
    {
        double passed = Time.SecondsSinceLaunch - lastFrameTime;
        lastFrameTime += passed;
        // The player may have left the race in this very frame.
        if (Result != null || isConnectionLost || current != this)
            return;
        if (passed > MaxFrameSeconds)
            Clock.IgnoreStandstill(passed);
        if (!isRequestPending && Now >= nextRequestTime)
            PollServer();
        if (Clock.SecondsSinceLastMessage > SilenceTimeout)
            HandleLostConnection();
        else if (State.Phase == SurvivalRacePhase.Playing)
            AdvanceRace();
    }

    double SilenceTimeout
    {
        get
        {
            if (IsFlying && !IsDefeated)
                return FlightTimeout;
            return HasFlyingSquadmates ? WatchingTimeout : WaitingTimeout;
        }
    }

    /// <summary>Reports this player's progress, and reads the state of the race.</summary>
    void PollServer()
    {
        isRequestPending = true;
        bool isInBattle = State.Phase == SurvivalRacePhase.Playing && hasStartedLoading;
        nextRequestTime = Now + (isInBattle ? FlightPollMilliseconds : WaitingPollMilliseconds);
        ReportSurvivalProgressRequest report = new()
        {
            RaceId = State.Id,
            Wave = OwnWave,
            IsDefeated = IsDefeated,
            DefeatReason = defeatReason,
            IsInMasterLeague = IsInMasterLeague,
        };
        ClanRequests.Send(
            report,
            done: reply =>
            {
                isRequestPending = false;
                if (GameObject.Exists() && Result == null && !isConnectionLost)
                    HandleResponse(reply, report.IsDefeated);
            },
            failed: _ => isRequestPending = false
        );
    }

    /// <summary>Sends the next request at once, so that the others see the news.</summary>
    void PollServerSoon() => nextRequestTime = 0;

    void HandleResponse(ReportSurvivalProgressResponse reply, bool isDefeatReported)
    {
        if (reply.Race is not { } state)
        {
            EndForgottenRace(reply.Outcome);
            return;
        }
        Clock.Synchronise(reply.RaceTime);
        QueueDefeatedPlayers(state);
        State = state;
        if (reply.Trap is { } trap)
            ReceiveTrap(trap, reply.TrapSenderPlace);
        if (Me is { IsDefeated: true } me)
            AcceptDefeat(me.DefeatReason);
        EndRaceIfDecided(isDefeatReported);
        Changed.Raise();
    }

    /// <summary>Whether other squad members are still flying. What they reach counts for this player, too.</summary>
    bool HasFlyingSquadmates => IsFlying && Squad.Any(mate => !IsMe(mate) && !mate.IsDefeated);
}
