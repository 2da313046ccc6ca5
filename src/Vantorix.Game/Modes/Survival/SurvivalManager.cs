using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Owns a survival race from the place in it to the way out: what the server tells, the price, and the steps from one screen to the next.
/// Screens read it when <see cref="Changed"/> is raised. Who falls, who leads and who wins is the server's word.
/// </summary>
public sealed partial class SurvivalManager : Component
{
    public const string WaitingRoom = "SurvivalRoom", Lobby = "SurvivalSquadLobby", Hub = "EndLessChose";

    /// <summary>Milliseconds of the race between two questions.</summary>
    const double WaitingBeat = 1500, FlyingBeat = 5000;

    /// <summary>Real seconds without an answer: a flight goes on as long as the server waits for a silent game; who only waits is told sooner. Whoever watches his squad can leave.</summary>
    const double Patience = 45, Waiting = 30, Watching = 180;

    /// <summary>A frame that lasts longer was no frame: the game has stood still.</summary>
    const double Standstill = 1;

    /// <summary>Some answers have not come: the line is gone, or the server.</summary>
    const double LongestPause = 9;

    static SurvivalManager? current;

    /// <summary>None while this player has no race.</summary>
    public static SurvivalManager? Current => current.IsAlive() ? current : null;

    public readonly Signal Changed = new();

    internal readonly RoomClock clock = new();
    string you = "";
    bool isAsking, isCutOff;
    double nextQuestion, lastFrame = Time.RealSinceStart;

    public PvPSurvivalRoom Room { get; private set; } = new();
    public int Seats { get; private set; }
    public SurvivalPrice Price { get; private set; } = SurvivalPrice.Free;
    public bool IsMaster { get; private set; }

    /// <summary>Where his friends meet; 0 for who came alone.</summary>
    public int SquadNumber { get; private set; }

    public PvPSurvivalType Kind => Room.type;
    public bool HasNoLine => IsFlying && Result == null && clock.Silence > LongestPause;
    public bool IsSquad => Kind == PvPSurvivalType.SurvivalSquad;

    /// <summary>Milliseconds of the race.</summary>
    public double Now => clock.Now;
    public long ExpectedBegin { get; private set; }

    public PvPSurvivalUser? Me => Room.users.Find(user => user.id == you);
    public IEnumerable<PvPSurvivalUser> Squad => Me is { } me ? Room.users.Where(user => user.tId == me.tId) : [];

    public bool IsMe(PvPSurvivalUser user) => user.id == you;

    /// <summary>From 1. Squads stand where their best stands.</summary>
    public int PlaceOf(int team)
    {
        int place = 1;
        HashSet<int> before = [];
        foreach (PvPSurvivalUser user in Room.users)
        {
            if (user.tId == team)
                return place;
            if (before.Add(user.tId))
                place++;
        }
        return place;
    }

    public int Place => Me is { } me ? PlaceOf(me.tId) : Room.users.Count;

    static bool isEntering;

    static SurvivalManager() => World.OnReset(static () => isEntering = false);

    /// <summary>For all to fly, if this is the first one there.</summary>
    public static string DrawLevel()
    {
        PvPLevelGenerator.Instance.CreateSurvivalLevelData();
        return JsonSerializer.Serialize(PvPLevelGenerator.Instance.Levels);
    }

    /// <summary>Fills in who asks.</summary>
    public static T WithCard<T, TReply>(T request) where T : SurvivalEntryRequest<TReply> where TReply : ClanBaseResponse
    {
        (request.name, request.ava, request.cc) = (SyncDataUtil.GetNameUser(Say(LocalizationKey.title_player)), Avatars.Own, GAMESTATE.Us.idCountry ?? "");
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
        GameRequests.AskClan(WithCard<JoinPvPSurvivalRequest, JoinPvPSurvivalResponse>(new() { kind = kind, dataLevel = DrawLevel() }), reply =>
        {
            isEntering = false;
            WaitScene.HideLoading();
            Enter(reply, price, isMaster);
        }, Failed);
    }

    /// <summary>There is a place for this player.</summary>
    /// <param name="squad">The number under which his friends have gathered.</param>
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
        (you, Room, Seats, Price, IsMaster, ExpectedBegin) = (entered.you, entered.room, entered.maxUser, price, isMaster, entered.estBeginTime);
        clock.Begin(entered.time, entered.pace);
        World.MustWait = IsAhead;
        PvPLevelGenerator.Instance.Take(JsonSerializer.Deserialize<PvPLevelData[]>(entered.room.dataLevel)!, null, 0);
    }

    bool IsAhead() => Result == null && !isCutOff && clock.IsGameAhead;

    protected override void Wake() => Scenes.Loaded += SeeScene;

    protected override void OnDestroy()
    {
        Scenes.Loaded -= SeeScene;
        // What led out of the race may have set its own pace.
        if (World.MustWait == IsAhead)
            World.MustWait = null;
    }

    protected override void Update()
    {
        double passed = Time.RealSinceStart - lastFrame;
        lastFrame += passed;
        // What led out of the race may have come in this very frame.
        if (Result != null || isCutOff || current != this)
            return;
        if (passed > Standstill)
            clock.Excuse(passed);
        if (!isAsking && Now >= nextQuestion)
            Ping();
        if (clock.Silence > (IsFlying && !HasFallen ? Patience : HasMates ? Watching : Waiting))
            LoseConnection();
        else if (Room.roomStatus == RoomStatus.PLAYING)
            GoOn();
    }

    /// <summary>Also at each wave, so that the others see it at once.</summary>
    void Ping()
    {
        isAsking = true;
        nextQuestion = Now + (Room.roomStatus == RoomStatus.PLAYING && isLoaded ? FlyingBeat : WaitingBeat);
        PushDataPvPSurvivalRequest told = new() { roomId = Room.roomId, wave = OwnWave, dead = HasFallen, dRes = reason, master = IsMaster };
        GameRequests.AskClan(told, reply =>
        {
            isAsking = false;
            if (GameObject.IsAlive() && Result == null && !isCutOff)
                Hear(reply, told.dead);
        }, _ => isAsking = false);
    }

    void Hear(PushDataPvPSurvivalResponse reply, bool knowsOfFall)
    {
        if (reply.room is not { } room)
        {
            // The server has begun anew, or this player was away for so long that nobody waited for him: that is the last place.
            WasAway |= reason != DeadReason.WASTED;
            End(reply.outcome, reply.outcome == MatchOutcome.Won ? 1 : Room.users.Select(static user => user.tId).Distinct().Count());
            return;
        }
        clock.Hear(reply.time);
        NoteFallen(room);
        Room = room;
        if (reply.trap is { } trap)
            TakeTrap(trap, reply.trapTop);
        if (Me is { dead: true })
        {
            // His own game would know of a lost ship. A limit that has passed meanwhile it sees first.
            WasAway |= Me.dRes == DeadReason.WASTED && reason != DeadReason.WASTED;
            Fall(Me.dRes);
        }
        bool isSquadOut = Squad.All(static mate => mate.dead);
        if (room.roomStatus == RoomStatus.FINISHED && !isSquadOut)
            End(MatchOutcome.Won);
        else if (isSquadOut && (knowsOfFall || !IsSquad) && HasFallen)
            End(MatchOutcome.Lost);
        Changed.Raise();
    }

    /// <summary>What they reach is his, too.</summary>
    bool HasMates => IsFlying && Squad.Any(mate => !IsMe(mate) && !mate.dead);

    void LoseConnection()
    {
        if (HasMates && !HasFallen)
        {
            // For the server his ship is down by now, and the others fly on.
            WasAway = true;
            Fall(DeadReason.WASTED);
            return;
        }
        if (GameManager.hasInstance)
            GameManager.Instance.EndMatch(MatchOutcome.CalledOff);
        isCutOff = true;
        // What was paid stands in the ledger until the server can say what came of the race.
        DialogConfirm.Instance.Show(Say("survival_lost_server"), OnNoAction: Leave);
    }

    /// <summary>Before the start nothing is lost. From a flight it is a defeat, so that is asked first.</summary>
    public void AskToLeave()
    {
        if (Result == null && IsFlying)
            DialogConfirm.Instance.Show(Say(HasFallen ? "survival_leave_squad" : "match_leave_ask"), LeaveFlight);
        else
            Leave();
    }

    void GiveUp() => GameRequests.AskClan(new LeavePvPSurvivalRequest { roomId = Room.roomId });

    public void Leave()
    {
        Quit();
        WaitScene.LoadScene(Hub);
    }

    /// <summary>Whatever leads elsewhere leads out of the race: nobody is called back into it, and pays for both.</summary>
    void SeeScene(string scene)
    {
        if (WaitScene.nameSceneNext != WaitingRoom && BattleMode.Behind(WaitScene.nameSceneNext) is not SurvivalMode)
            Quit();
    }

    void Quit()
    {
        Scenes.Loaded -= SeeScene;
        GameManager.LeaveMatch();
        if (Result == null)
            GiveUp();
        // An older server takes it for a defeat, and one that is gone says nothing for a day.
        if (!IsFlying)
            Stakes.Settle(Room.roomId, MatchOutcome.CalledOff);
        GameObject.Destroy();
        // This game does not fly it any more: what it has cost is open now.
        current = null;
        Stakes.GiveUp(isCutOff ? "" : Room.roomId);
    }
}
