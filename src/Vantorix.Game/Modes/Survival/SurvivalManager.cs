using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Runs a survival race from entry to exit, across all its screens, which update when <see cref="Changed"/> is raised.
/// The server decides who is out, who leads and who wins.
/// </summary>
public sealed partial class SurvivalManager : Component
{
    public const string WaitingRoom = "SurvivalRoom";
    public const string Lobby = "SurvivalSquadLobby";
    public const string Hub = "EndLessChose";

    /// <summary>Race time between two requests in milliseconds, before and during the flight.</summary>
    const double WaitingPollInterval = 1500;
    const double FlightPollInterval = 5000;

    /// <summary>
    /// Real seconds without an answer before the connection counts as lost: in flight (as long as the server waits for
    /// a silent client), in the waiting room, and while watching the squad, when the player can leave at any time.
    /// </summary>
    const double FlightTimeout = 45;
    const double Waiting = 30;
    const double WatchingTimeout = 180;

    /// <summary>Seconds. After a longer frame, the game must have been suspended.</summary>
    const double MaxFrameSeconds = 1;

    /// <summary>Real seconds without an answer before the player is told that the connection is interrupted.</summary>
    const double InterruptionTimeout = 9;

    static SurvivalManager? current;

    /// <summary>Null while this player has no race.</summary>
    public static SurvivalManager? Current => current.IsAlive() ? current : null;

    public readonly Signal Changed = new();

    internal readonly RoomClock clock = new();
    string you = "";
    bool isRequestPending;
    bool isConnectionLost;
    double nextRequestTime;
    double lastFrame = Time.RealSinceStart;

    public PvPSurvivalRoom Room { get; private set; } = new();
    public int Seats { get; private set; }
    public SurvivalPrice Price { get; private set; } = SurvivalPrice.Free;
    public bool IsMaster { get; private set; }

    /// <summary>Number of the squad's lobby; 0 for a single player.</summary>
    public int SquadNumber { get; private set; }

    public PvPSurvivalType Kind => Room.type;
    public bool IsConnectionInterrupted => IsFlying && Result == null && clock.Silence > InterruptionTimeout;
    public bool IsSquad => Kind == PvPSurvivalType.SurvivalSquad;

    /// <summary>Race time in milliseconds.</summary>
    public double Now => clock.Now;
    public long ExpectedBegin { get; private set; }

    public PvPSurvivalUser? Me => Room.users.Find(user => user.id == you);
    public IEnumerable<PvPSurvivalUser> Squad => Me is { } me ? Room.users.Where(user => user.tId == me.tId) : [];

    public bool IsMe(PvPSurvivalUser user) => user.id == you;

    /// <summary>Number of teams in the race. A single player counts as a team.</summary>
    public int TeamCount => Room.users.Select(static user => user.tId).Distinct().Count();

    /// <summary>Returns the place of a team, from 1. The best member decides the place of a squad.</summary>
    public int PlaceOf(int team)
    {
        int place = 1;
        HashSet<int> betterTeams = [];
        foreach (PvPSurvivalUser user in Room.users)
        {
            if (user.tId == team)
                return place;
            if (betterTeams.Add(user.tId))
                place++;
        }
        return place;
    }

    public int Place => Me is { } me ? PlaceOf(me.tId) : Room.users.Count;

    static bool isEntering;

    static SurvivalManager() => World.OnReset(static () => isEntering = false);

    /// <summary>Creates the level data. All players use it if this one is the first to enter.</summary>
    public static string DrawLevel()
    {
        PvPLevelGenerator.Instance.CreateSurvivalLevelData();
        return JsonSerializer.Serialize(PvPLevelGenerator.Instance.Levels);
    }

    /// <summary>Fills in the player's name, avatar and country.</summary>
    public static T WithPlayerDetails<T, TReply>(T request)
        where T : SurvivalEntryRequest<TReply>
        where TReply : ClanBaseResponse
    {
        request.name = SyncDataUtil.GetNameUser(Localize(LocalizationKey.title_player));
        request.ava = Avatars.Own;
        request.cc = GAMESTATE.Us.idCountry ?? "";
        return request;
    }

    public static void Join(PvPSurvivalType kind, SurvivalPrice price, bool isMaster = false)
    {
        if (isEntering)
            return;
        isEntering = true;
        WaitScene.ShowLoadingLite();
        void Failed(string problem)
        {
            isEntering = false;
            WaitScene.HideLoading();
            ToastManager.instance.Show(problem);
        }
        GameRequests.SendClanRequest(
            WithPlayerDetails<JoinPvPSurvivalRequest, JoinPvPSurvivalResponse>(
                new() { kind = kind, dataLevel = DrawLevel() }
            ),
            reply =>
            {
                isEntering = false;
                WaitScene.HideLoading();
                Enter(reply, price, isMaster);
            },
            Failed
        );
    }

    /// <summary>Opens the waiting room of the race in which this player got a seat.</summary>
    /// <param name="squad">Number of the squad's lobby; 0 for a single player.</param>
    public static void Enter(JoinPvPSurvivalResponse entered, SurvivalPrice price, bool isMaster, int squad = 0)
    {
        Current?.GameObject.DestroyNow();
        GameObject owner = new("SurvivalRace");
        owner.Persist();
        current = owner.Add<SurvivalManager>();
        current.Begin(entered, price, isMaster);
        current.SquadNumber = squad;
        WaitScene.LoadScene(WaitingRoom);
    }

    void Begin(JoinPvPSurvivalResponse entered, SurvivalPrice price, bool isMaster)
    {
        you = entered.you;
        Room = entered.room;
        Seats = entered.maxUser;
        Price = price;
        IsMaster = isMaster;
        ExpectedBegin = entered.estBeginTime;
        clock.Begin(entered.time, entered.pace);
        World.MustWait = IsAhead;
        PvPLevelGenerator.Instance.UseLevels(
            JsonSerializer.Deserialize<PvPLevelData[]>(entered.room.dataLevel)!,
            null,
            0
        );
    }

    bool IsAhead() => Result == null && !isConnectionLost && clock.IsGameAhead;

    protected override void Wake() => Scenes.Loaded += OnSceneLoaded;

    protected override void OnDestroy()
    {
        Scenes.Loaded -= OnSceneLoaded;
        // The next mode may have set its own function already.
        if (World.MustWait == IsAhead)
            World.MustWait = null;
    }

    protected override void Update()
    {
        double passed = Time.RealSinceStart - lastFrame;
        lastFrame += passed;
        // The player may have left the race in this very frame.
        if (Result != null || isConnectionLost || current != this)
            return;
        if (passed > MaxFrameSeconds)
            clock.IgnoreStandstill(passed);
        if (!isRequestPending && Now >= nextRequestTime)
            Ping();
        if (clock.Silence > SilenceTimeout)
            LoseConnection();
        else if (Room.roomStatus == RoomStatus.PLAYING)
            AdvanceRace();
    }

    double SilenceTimeout
    {
        get
        {
            if (IsFlying && !HasFallen)
                return FlightTimeout;
            return HasFlyingMates ? WatchingTimeout : Waiting;
        }
    }

    /// <summary>Reports the state of this player, and reads that of the race.</summary>
    void Ping()
    {
        isRequestPending = true;
        bool isInBattle = Room.roomStatus == RoomStatus.PLAYING && isLoaded;
        nextRequestTime = Now + (isInBattle ? FlightPollInterval : WaitingPollInterval);
        PushDataPvPSurvivalRequest report = new()
        {
            roomId = Room.roomId,
            wave = OwnWave,
            dead = HasFallen,
            dRes = reason,
            master = IsMaster,
        };
        GameRequests.SendClanRequest(
            report,
            reply =>
            {
                isRequestPending = false;
                if (GameObject.IsAlive() && Result == null && !isConnectionLost)
                    HandleResponse(reply, report.dead);
            },
            _ => isRequestPending = false
        );
    }

    void HandleResponse(PushDataPvPSurvivalResponse reply, bool isFallReported)
    {
        if (reply.room is not { } room)
        {
            // The race is gone: the server has restarted, or has given up on this player after a long silence. Anything
            // but a win means the last place.
            WasTimedOut |= reason != DeadReason.WASTED;
            End(reply.outcome, reply.outcome == MatchOutcome.Won ? 1 : TeamCount);
            return;
        }
        clock.Synchronise(reply.time);
        QueueFallenPlayers(room);
        Room = room;
        if (reply.trap is { } trap)
            ReceiveTrap(trap, reply.trapTop);
        if (Me is { dead: true })
        {
            // The client would know if the ship had been lost, so the server must have given up on a silent player,
            // even if a wave limit has passed meanwhile.
            WasTimedOut |= Me.dRes == DeadReason.WASTED && reason != DeadReason.WASTED;
            EndFlight(Me.dRes);
        }
        bool isSquadOut = Squad.All(static mate => mate.dead);
        if (room.roomStatus == RoomStatus.FINISHED && !isSquadOut)
            End(MatchOutcome.Won);
        else if (isSquadOut && (isFallReported || !IsSquad) && HasFallen)
            End(MatchOutcome.Lost);
        Changed.Raise();
    }

    /// <summary>Whether other squad members are still flying. What they reach counts for this player, too.</summary>
    bool HasFlyingMates => IsFlying && Squad.Any(mate => !IsMe(mate) && !mate.dead);

    void LoseConnection()
    {
        if (HasFlyingMates && !HasFallen)
        {
            // The server already counts this ship as lost, but the squad flies on.
            WasTimedOut = true;
            EndFlight(DeadReason.WASTED);
            return;
        }
        if (GameManager.hasInstance)
            GameManager.Instance.EndMatch(MatchOutcome.CalledOff);
        isConnectionLost = true;
        // The stake stays in the ledger until the server reports the outcome.
        DialogConfirm.Instance.Show(Localize("survival_lost_server"), OnNoAction: Leave);
    }

    /// <summary>Leaves the race. During the flight that is a defeat, so the player has to confirm it.</summary>
    public void AskToLeave()
    {
        if (Result == null && IsFlying)
            DialogConfirm.Instance.Show(Localize(HasFallen ? "survival_leave_squad" : "match_leave_ask"), LeaveFlight);
        else
            Leave();
    }

    void SendLeaveRequest() => GameRequests.SendClanRequest(new LeavePvPSurvivalRequest { roomId = Room.roomId });

    public void Leave()
    {
        Quit();
        WaitScene.LoadScene(Hub);
    }

    /// <summary>
    /// Leaves the race when any other scene is loaded. Otherwise the player would be called back into the race, and pay
    /// for both.
    /// </summary>
    void OnSceneLoaded(string scene)
    {
        if (
            WaitScene.nameSceneNext != WaitingRoom
            && BattleMode.ForLoadingScene(WaitScene.nameSceneNext) is not SurvivalMode
        )
            Quit();
    }

    void Quit()
    {
        Scenes.Loaded -= OnSceneLoaded;
        GameManager.LeaveMatch();
        if (Result == null)
            SendLeaveRequest();
        // Return the stake here instead of asking the server: an older one counts it as a defeat, and without an answer
        // the stake would stay open for a day.
        if (!IsFlying)
            Stakes.Settle(Room.roomId, MatchOutcome.CalledOff);
        GameObject.Destroy();
        // Clear this first, because the ledger skips the stake of a running race.
        current = null;
        Stakes.AbandonMatch(isConnectionLost ? "" : Room.roomId);
    }
}
