using System.Diagnostics;
using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// Requests for survival races: gathering, flying and results. Races exist only in memory, and only their results are
/// stored.
/// </summary>
sealed class SurvivalRaces : RequestGroup
{
    const int MaxNameLength = 30;
    const int MaxLevelLength = 20_000;
    const int TrapKinds = 10;
    const int MinSquadMembers = 2;

    [StoredAs("Form")]
    sealed class RecentRaceRanks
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
        pace = options.MatchSpeed;
    }

    public ReadSurvivalTimesResponse ReadTimes(Call call, ReadSurvivalTimesRequest request) =>
        SurvivalSchedule.TimesAt(clock.UtcNow);

    public JoinSurvivalRaceResponse Join(Call call, JoinSurvivalRaceRequest request)
    {
        if (!Enum.IsDefined(request.Kind))
            throw new Refusal((int)ClanStatusCode.InvalidParam);
        squads.Leave(call.PlayerId);
        return Enter(call, [CardOf(call, request)], request.Kind, request.WavesJson);
    }

    public SquadResponse Open(Call call, CreateSquadRequest request) =>
        CreateResponse(
            call,
            squads.Open(CardOf(call, request), request.SquadId) ?? throw new Refusal((int)ClanStatusCode.ReachedLimit)
        );

    public SquadResponse JoinSquad(Call call, JoinSquadRequest request) =>
        CreateResponse(
            call,
            squads.Enter(request.SquadId, CardOf(call, request)) ?? throw new Refusal((int)ClanStatusCode.UserNotFound)
        );

    /// <summary>
    /// Returns the state of a waiting player's squad or, once its leader has started, the race that it has entered.
    /// </summary>
    public SquadResponse RefreshSquad(Call call, StayInSquadRequest request)
    {
        if (squads.SquadOf(call.PlayerId) is { } squad)
        {
            squads.MarkActive(squad, call.PlayerId);
            return CreateResponse(call, squad);
        }
        // Skip a race that goes on without him, because his last one may still be running.
        Race entered =
            races.Find(race =>
                race.Phase != SurvivalRacePhase.Finished && race.Find(call.PlayerId) is { IsFlying: true }
            ) ?? throw new Refusal((int)ClanStatusCode.UserNotFound);
        return new() { EnteredRace = CreateResponse(call, entered), OwnId = call.PlayerId };
    }

    public ClanBaseResponse LeaveSquad(Call call, LeaveSquadRequest request)
    {
        squads.Leave(call.PlayerId);
        return new();
    }

    public JoinSurvivalRaceResponse JoinWithSquad(Call call, JoinSurvivalWithSquadRequest request)
    {
        if (
            squads.SquadOf(call.PlayerId) is not { } squad
            || squad.Members.Count < MinSquadMembers
            || squad.Members[0].Card.PlayerId != call.PlayerId
        )
            throw new Refusal((int)ClanStatusCode.ForbiddenAccess);
        JoinSurvivalRaceResponse entered = Enter(
            call,
            [.. squad.Members.Select(static member => member.Card)],
            SurvivalRaceType.SurvivalSquad,
            request.WavesJson
        );
        squads.Close(squad);
        return entered;
    }

    public ReportSurvivalProgressResponse ReportProgress(Call call, ReportSurvivalProgressRequest request)
    {
        if (races.Find(race => race.Id == request.RaceId) is not { } race || race.Find(call.PlayerId) is not { } racer)
            return new() { Outcome = results.OutcomeOf(call.PlayerId, request.RaceId) };
        racer.IsInMasterLeague = request.IsInMasterLeague;
        race.HandleReport(racer, request.Wave, request.IsDefeated, request.DefeatReason);
        race.Update();
        (Racer By, int Trap)? trap = race.TakeTrap(racer);
        return new()
        {
            Race = race.Describe(),
            RaceTime = race.Now,
            Trap = trap is var (sender, kind)
                ? new()
                {
                    SenderId = sender.Card.PlayerId,
                    SenderName = sender.Card.Name,
                    TrapNumber = kind,
                }
                : null,
            TrapSenderPlace = trap is { } sent ? race.PlaceOf(sent.By) : 0,
        };
    }

    public SendSurvivalTrapResponse SendTrap(Call call, SendSurvivalTrapRequest request)
    {
        if (
            races.Find(race => race.Id == request.RaceId) is not { } race
            || race.Find(call.PlayerId) is not { } racer
            || request.TrapNumber is < 1 or > TrapKinds
        )
            throw new Refusal((int)ClanStatusCode.InvalidParam);
        return race.SendTrap(racer, request.TrapNumber) is { } victim
            ? new()
            {
                VictimName = victim.Card.Name,
                VictimPlace = race.PlaceOf(victim),
                TrapNumber = request.TrapNumber,
            }
            : new();
    }

    public ClanBaseResponse Leave(Call call, LeaveSurvivalRaceRequest request)
    {
        GiveUp(call.PlayerId, request.RaceId);
        return new();
    }

    /// <summary>Gives up a race that the player's game has left without seeing its end.</summary>
    public void GiveUp(string player, string id)
    {
        if (races.Find(race => race.Id == id) is not { } race || race.Find(player) is not { } racer)
            return;
        race.Leave(racer);
        if (race.Phase != SurvivalRacePhase.Playing)
            return;
        // His squad may fly on, but he has given up what it wins. He gets the last place among those who are still
        // flying.
        int teamsLeft = race
            .Racers.Where(other => other.IsFlying || other == racer)
            .Select(static other => other.Card.SquadId)
            .Distinct()
            .Count();
        SaveResult(race, racer, Math.Max(2, teamsLeft));
    }

    static SurvivalRacer CardOf<T>(Call call, SurvivalEntryRequest<T> request)
        where T : ClanBaseResponse =>
        new()
        {
            PlayerId = call.PlayerId,
            Name = PlayerCards.CleanName(request.Name, MaxNameLength),
            Avatar = Math.Clamp(request.Avatar, 0, 99),
            CountryCode = request.CountryCode.Length == 2 ? request.CountryCode : "",
        };

    JoinSurvivalRaceResponse Enter(Call call, SurvivalRacer[] squad, SurvivalRaceType kind, string level)
    {
        if (!IsValidLevel(level))
            throw new Refusal((int)ClanStatusCode.InvalidParam);
        foreach (SurvivalRacer member in squad)
        {
            foreach (Race other in races)
            {
                if (other.Find(member.PlayerId) is { } racer)
                    other.Leave(racer);
            }
        }
        Race race = races.Find(race => race.Kind == kind && race.HasFreeSeat) ?? Open(call.PlayerId, kind, level);
        race.Enter(squad);
        return CreateResponse(call, race);
    }

    static bool IsValidLevel(string level)
    {
        try
        {
            return level.Length <= MaxLevelLength
                && MatchWave.AreValid(JsonSerializer.Deserialize<MatchWave?[]>(level));
        }
        catch (JsonException)
        {
            return false;
        }
    }

    Race Open(string playerId, SurvivalRaceType kind, string level)
    {
        const long ToleratedSilence = 3000;
        RaceClock clock = new(static () => (double)Stopwatch.GetTimestamp() / Stopwatch.Frequency, pace);
        double form = MatchResults.RecentRankOf(store.Get<RecentRaceRanks>(playerId).Ranks);
        bool isMaster = SurvivalSchedule.TimesAt(this.clock.UtcNow).IsMasterLeagueRunning;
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
                if (race.CanBeDeleted)
                    races.Remove(race);
                else
                    Watch(race);
            }
        );

    Racer CreateSimulated(Race race, double form, bool isMaster)
    {
        HashSet<string> taken = [.. race.Racers.Select(static racer => racer.Card.PlayerId)];
        SimulatedPlayer player;
        do player = simulatedPlayers.All[Random.Shared.Next(simulatedPlayers.All.Count)];
        while (taken.Contains(player.Id));
        return new(
            new()
            {
                PlayerId = player.Id,
                Name = player.Name,
                Avatar = player.Card.Avatar,
                CountryCode = player.Card.CountryCode,
            },
            RecordedRaceFlight.PickForOpponent(form, isMaster)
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
        if (!racer.HasTakenOff || results.OutcomeOf(racer.Card.PlayerId, race.Id) != MatchOutcome.CalledOff)
            return;
        double secondsFlown = racer.IsFlying ? race.SecondsFlown : racer.FallSecond;
        results.Write(
            racer.Card.PlayerId,
            new()
            {
                MatchId = race.Id,
                Kind = KindOf(race.Kind, racer.IsInMasterLeague),
                PlayedSeconds = (int)secondsFlown,
                Outcome = place == 1 ? MatchOutcome.Won : MatchOutcome.Lost,
                RacePlace = place,
                Participants = [.. race.Racers.Take(Leaders).Append(racer).Distinct().Select(ParticipantOf)],
            }
        );
        RecentRaceRanks form = store.Get<RecentRaceRanks>(racer.Card.PlayerId);
        form.Ranks = [RecordedRaceFlight.RankOf(secondsFlown), .. form.Ranks.Take(RanksKept - 1)];
        store.Put(racer.Card.PlayerId, form);
    }

    static MatchKind KindOf(SurvivalRaceType kind, bool isMaster) =>
        kind switch
        {
            SurvivalRaceType.Survival100 => isMaster
                ? MatchKind.PVPSurvival_1vs100_Master
                : MatchKind.PVPSurvival_1vs100,
            SurvivalRaceType.SurvivalSquad => isMaster
                ? MatchKind.PVPSurvival_Squad_Master
                : MatchKind.PVPSurvival_Squad,
            _ => isMaster ? MatchKind.PVPSurvival_Master : MatchKind.PVPSurvival,
        };

    static MatchParticipant ParticipantOf(Racer racer) =>
        new()
        {
            PlayerId = racer.Card.PlayerId,
            Name = racer.Card.Name,
            Avatar = racer.Card.Avatar,
            Country = racer.Card.CountryCode,
            Ship = 1,
            Team = racer.Card.SquadId,
            LastWave = racer.Card.Wave,
            HasWon = racer.IsFlying,
        };

    JoinSurvivalRaceResponse CreateResponse(Call call, Race race) =>
        new()
        {
            Race = race.Describe(withLevel: true),
            OwnId = call.PlayerId,
            MaxRacerCount = race.Size,
            ExpectedStartTime = race.ExpectedBegin,
            RaceTime = race.Now,
            ClockSpeed = pace,
        };

    static SquadResponse CreateResponse(Call call, Squads.Squad squad) =>
        new()
        {
            SquadId = squad.Number,
            Members = [.. squad.Members.Select(static member => member.Card)],
            OwnId = call.PlayerId,
        };
}
