using System.Diagnostics;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Requests for survival races: gathering, flying and results. Races exist only in memory, and only their results are
/// stored.
/// </summary>
sealed class SurvivalRaces : Requests
{
    const int MaxNameLength = 30;
    const int MaxLevelLength = 20_000;
    const int TrapKinds = 10;
    const int MinSquadMembers = 2;

    sealed class Form
    {
        /// <summary>How well the player has flown lately, from 0 to 1, newest first.</summary>
        public List<double> Ranks { get; set; } = [];
    }

    readonly List<Race> races = [];
    readonly Squads squads = new(static () => Environment.TickCount64);
    readonly TurnQueue turns;
    readonly Store store;
    readonly ServerClock clock;
    readonly SimulatedPlayers simulatedPlayers;
    readonly MatchResults results;
    readonly double pace;

    public SurvivalRaces(
        TurnQueue turns,
        Store store,
        ServerClock clock,
        ServerOptions options,
        SimulatedPlayers simulatedPlayers,
        MatchResults book
    )
    {
        this.turns = turns;
        this.store = store;
        this.clock = clock;
        this.simulatedPlayers = simulatedPlayers;
        this.results = book;
        pace = options.MatchPace;
    }

    public ReadPvPSurvivalInfoResponse Week(Call call, ReadPvPSurvivalInfoRequest request) =>
        SurvivalSchedule.At(clock.UtcNow);

    public JoinPvPSurvivalResponse Join(Call call, JoinPvPSurvivalRequest request)
    {
        if (!Enum.IsDefined(request.kind))
            throw new Refusal((int)ClanStt.INVALID_PARAM);
        squads.Leave(call.Id);
        return Enter(call, [CardOf(call, request)], request.kind, request.dataLevel);
    }

    public SquadResponse Open(Call call, CreateSquadRequest request) =>
        CreateResponse(
            call,
            squads.Open(CardOf(call, request), request.squadId) ?? throw new Refusal((int)ClanStt.REACHED_LIMIT)
        );

    public SquadResponse JoinSquad(Call call, JoinSquadRequest request) =>
        CreateResponse(
            call,
            squads.Enter(request.squadId, CardOf(call, request)) ?? throw new Refusal((int)ClanStt.USER_NOT_FOUND)
        );

    /// <summary>
    /// Returns the state of a waiting player's squad or, once its leader has started, the race that it has entered.
    /// </summary>
    public SquadResponse RefreshSquad(Call call, PushDataPvPSurvivalSquadRequest request)
    {
        if (squads.Of(call.Id) is { } squad)
        {
            squads.MarkActive(squad, call.Id);
            return CreateResponse(call, squad);
        }
        // Skip a race that goes on without him, because his last one may still be running.
        Race entered =
            races.Find(race => race.Status != RoomStatus.FINISHED && race.Find(call.Id) is { IsFlying: true })
            ?? throw new Refusal((int)ClanStt.USER_NOT_FOUND);
        return new() { entered = CreateResponse(call, entered), you = call.Id };
    }

    public ClanBaseResponse LeaveSquad(Call call, LeaveSquadRequest request)
    {
        squads.Leave(call.Id);
        return new();
    }

    public JoinPvPSurvivalResponse Start(Call call, SquadJoinPvPSurvivalSquadRequest request)
    {
        if (
            squads.Of(call.Id) is not { } squad
            || squad.Members.Count < MinSquadMembers
            || squad.Members[0].Card.id != call.Id
        )
            throw new Refusal((int)ClanStt.FORBIDDEN_ACCESS);
        JoinPvPSurvivalResponse entered = Enter(
            call,
            [.. squad.Members.Select(static member => member.Card)],
            PvPSurvivalType.SurvivalSquad,
            request.dataLevel
        );
        squads.Close(squad);
        return entered;
    }

    public PushDataPvPSurvivalResponse Push(Call call, PushDataPvPSurvivalRequest request)
    {
        if (races.Find(race => race.Id == request.roomId) is not { } race || race.Find(call.Id) is not { } racer)
            return new() { outcome = results.OutcomeOf(call.Id, request.roomId) };
        racer.IsMaster = request.master;
        race.HandleReport(racer, request.wave, request.dead, request.dRes);
        race.Update();
        (Racer By, int Trap)? trap = race.TakeTrap(racer);
        return new()
        {
            room = race.Describe(),
            time = race.Now,
            trap = trap is var (sender, kind)
                ? new()
                {
                    id = sender.Card.id,
                    name = sender.Card.name,
                    trapId = kind,
                }
                : null,
            trapTop = trap is { } sent ? race.PlaceOf(sent.By) : 0,
        };
    }

    public TrapPvPSurvivalResponse Send(Call call, TrapPvPSurvivalRequest request)
    {
        if (
            races.Find(race => race.Id == request.roomId) is not { } race
            || race.Find(call.Id) is not { } racer
            || request.trapId is < 1 or > TrapKinds
        )
            throw new Refusal((int)ClanStt.INVALID_PARAM);
        return race.SendTrap(racer, request.trapId) is { } victim
            ? new()
            {
                victimName = victim.Card.name,
                victimTop = race.PlaceOf(victim),
                trapId = request.trapId,
            }
            : new();
    }

    public ClanBaseResponse Leave(Call call, LeavePvPSurvivalRequest request)
    {
        GiveUp(call.Id, request.roomId);
        return new();
    }

    /// <summary>Gives up a race that the player's game has left without seeing its end.</summary>
    public void GiveUp(string player, string id)
    {
        if (races.Find(race => race.Id == id) is not { } race || race.Find(player) is not { } racer)
            return;
        race.Leave(racer);
        if (race.Status != RoomStatus.PLAYING)
            return;
        // His squad may fly on, but he has given up what it wins. He gets the last place among those who are still
        // flying.
        int teamsLeft = race
            .Racers.Where(other => other.IsFlying || other == racer)
            .Select(static other => other.Card.tId)
            .Distinct()
            .Count();
        SaveResult(race, racer, Math.Max(2, teamsLeft));
    }

    static PvPSurvivalUser CardOf<T>(Call call, SurvivalEntryRequest<T> request)
        where T : ClanBaseResponse =>
        new()
        {
            id = call.Id,
            name = PlayerCards.CleanName(request.name, MaxNameLength),
            ava = Math.Clamp(request.ava, 0, 99),
            cc = request.cc.Length == 2 ? request.cc : "",
        };

    JoinPvPSurvivalResponse Enter(Call call, PvPSurvivalUser[] squad, PvPSurvivalType kind, string level)
    {
        if (!IsValidLevel(level))
            throw new Refusal((int)ClanStt.INVALID_PARAM);
        foreach (PvPSurvivalUser member in squad)
        {
            foreach (Race other in races)
            {
                if (other.Find(member.id) is { } racer)
                    other.Leave(racer);
            }
        }
        Race race = races.Find(race => race.Kind == kind && race.HasFreeSeat) ?? Open(call.Id, kind, level);
        race.Enter(squad);
        return CreateResponse(call, race);
    }

    static bool IsValidLevel(string level)
    {
        try
        {
            return level.Length <= MaxLevelLength
                && PvPLevelData.AreSound(JsonSerializer.Deserialize<PvPLevelData?[]>(level));
        }
        catch (JsonException)
        {
            return false;
        }
    }

    Race Open(string playerId, PvPSurvivalType kind, string level)
    {
        const long ToleratedSilence = 3000;
        RaceClock clock = new(static () => (double)Stopwatch.GetTimestamp() / Stopwatch.Frequency, pace);
        double form = MatchResults.FormOf(store.Get<Form>(playerId).Ranks);
        bool isMaster = SurvivalSchedule.At(this.clock.UtcNow).onTimeMaster;
        Race race = new(Match.NewId(), kind, level, () => clock.Now, race => CreateSimulated(race, form, isMaster))
        {
            MinSilenceTimeout = (long)(ToleratedSilence * pace),
        };
        race.Ended += (racer, place) => SaveResult(race, racer, place);
        races.Add(race);
        Watch(race);
        return race;
    }

    void Watch(Race race) =>
        turns.RunLater(
            TimeSpan.FromSeconds(1 / pace),
            () =>
            {
                race.Update();
                if (race.IsForgotten)
                    races.Remove(race);
                else
                    Watch(race);
            }
        );

    Racer CreateSimulated(Race race, double form, bool isMaster)
    {
        HashSet<string> taken = [.. race.Racers.Select(static racer => racer.Card.id)];
        SimulatedPlayer player;
        do player = simulatedPlayers.All[Random.Shared.Next(simulatedPlayers.All.Count)];
        while (taken.Contains(player.Id));
        return new(
            new()
            {
                id = player.Id,
                name = player.Name,
                ava = player.Card.offlineAvatar,
                cc = player.Card.idCountry,
            },
            RaceFlight.PickForOpponent(form, isMaster)
        );
    }

    /// <summary>
    /// Stores a player's result. Only the first one counts. A player who never took off gets none, so that the race
    /// counts as called off and he gets his entry price back.
    /// </summary>
    void SaveResult(Race race, Racer racer, int place)
    {
        const int RanksKept = 20;
        const int Leaders = 3;
        if (!racer.HasTakenOff || results.OutcomeOf(racer.Card.id, race.Id) != MatchOutcome.CalledOff)
            return;
        double secondsFlown = racer.IsFlying ? race.SecondsFlown : racer.FellAt;
        results.Write(
            racer.Card.id,
            new()
            {
                pvpId = race.Id,
                pvpType = KindOf(race.Kind, racer.IsMaster),
                playTime = (int)secondsFlown,
                outcome = place == 1 ? MatchOutcome.Won : MatchOutcome.Lost,
                place = place,
                flyers = [.. race.Racers.Take(Leaders).Append(racer).Distinct().Select(FlyerOf)],
            }
        );
        Form form = store.Get<Form>(racer.Card.id);
        form.Ranks = [RaceFlight.RankOf(secondsFlown), .. form.Ranks.Take(RanksKept - 1)];
        store.Put(racer.Card.id, form);
    }

    static PVPType KindOf(PvPSurvivalType kind, bool isMaster) =>
        kind switch
        {
            PvPSurvivalType.Survival100 => isMaster ? PVPType.PVPSurvival_1vs100_Master : PVPType.PVPSurvival_1vs100,
            PvPSurvivalType.SurvivalSquad => isMaster ? PVPType.PVPSurvival_Squad_Master : PVPType.PVPSurvival_Squad,
            _ => isMaster ? PVPType.PVPSurvival_Master : PVPType.PVPSurvival,
        };

    static MatchFlyer FlyerOf(Racer racer) =>
        new()
        {
            id = racer.Card.id,
            name = racer.Card.name,
            face = racer.Card.ava,
            country = racer.Card.cc,
            ship = 1,
            side = racer.Card.tId,
            wave = racer.Card.wave,
            hasWon = racer.IsFlying,
        };

    JoinPvPSurvivalResponse CreateResponse(Call call, Race race) =>
        new()
        {
            room = race.Describe(withLevel: true),
            you = call.Id,
            maxUser = race.Size,
            estBeginTime = race.ExpectedBegin,
            time = race.Now,
            pace = pace,
        };

    static SquadResponse CreateResponse(Call call, Squads.Squad squad) =>
        new()
        {
            squadId = squad.Number,
            squad = [.. squad.Members.Select(static member => member.Card)],
            you = call.Id,
        };
}
