using System.Text.Json;
using System.Text.Json.Serialization;

namespace Vantorix.Server;

/// <summary>
/// Requests for survival races: gathering, flying and results. Races exist only in memory, and only their results are
/// stored.
/// </summary>
sealed class SurvivalRaces : RequestGroup
{
    const int MaxNameLength = 30;
    const int MaxWavesLength = 20_000;
    const int MinSquadMembers = 2;
    const int MaxAvatar = 99;

    /// <summary>How well a player has flown in his latest races. His form is calculated from this.</summary>
    [StoredAs("Form")]
    sealed class RecentRaceQualities
    {
        /// <summary>From 0 to 1, newest first. See <see cref="RecordedRaceFlight.CalculateQuality"/>.</summary>
        [JsonPropertyName("Ranks")]
        public List<double> Qualities { get; set; } = [];
    }

    readonly List<Race> races = [];
    readonly Squads squads = new(static () => Machine.Milliseconds);
    readonly TurnQueue turns;
    readonly Store store;
    readonly ServerClock clock;
    readonly SimulatedPlayers simulatedPlayers;
    readonly MatchResults results;

    /// <summary>How many times faster than real time races run.</summary>
    readonly double speed;

    public SurvivalRaces(
        TurnQueue turns,
        Store store,
        ServerClock clock,
        ServerOptions options,
        SimulatedPlayers simulatedPlayers,
        MatchResults results
    )
    {
        this.turns = turns;
        this.store = store;
        this.clock = clock;
        this.simulatedPlayers = simulatedPlayers;
        this.results = results;
        speed = options.MatchSpeed;
    }

    public ReadSurvivalTimesResponse ReadTimes(Sender sender, ReadSurvivalTimesRequest request) =>
        SurvivalSchedule.GetTimes(clock.UtcNow);

    public JoinSurvivalRaceResponse JoinRace(Sender sender, JoinSurvivalRaceRequest request)
    {
        if (!Enum.IsDefined(request.Kind))
            throw new Refusal((int)ClanStatusCode.InvalidRequest);
        squads.Leave(sender.PlayerId);
        return FindOrOpenRace(sender, [CreateRacer(sender, request)], request.Kind, request.WavesJson);
    }

    public SquadResponse CreateSquad(Sender sender, CreateSquadRequest request)
    {
        Squads.Squad? squad = squads.Open(CreateRacer(sender, request), request.SquadId);
        if (squad == null)
            throw new Refusal((int)ClanStatusCode.ReachedLimit);
        return CreateResponse(sender, squad);
    }

    public SquadResponse JoinSquad(Sender sender, JoinSquadRequest request)
    {
        Squads.Squad? squad = squads.Enter(request.SquadId, CreateRacer(sender, request));
        if (squad == null)
            throw new Refusal((int)ClanStatusCode.PlayerNotFound);
        return CreateResponse(sender, squad);
    }

    /// <summary>
    /// Returns the state of a waiting player's squad or, once its leader has started, the race that it has entered.
    /// </summary>
    public SquadResponse StayInSquad(Sender sender, StayInSquadRequest request)
    {
        if (squads.FindSquad(sender.PlayerId) is { } squad)
        {
            squads.MarkActive(squad, sender.PlayerId);
            return CreateResponse(sender, squad);
        }
        // Skip his last race, which may still be running without him.
        Race? entered = races.Find(race =>
            race.Phase != SurvivalRacePhase.Finished && race.Find(sender.PlayerId) is { IsFlying: true }
        );
        if (entered == null)
            throw new Refusal((int)ClanStatusCode.PlayerNotFound);
        return new() { EnteredRace = CreateResponse(sender, entered), OwnId = sender.PlayerId };
    }

    public ClanBaseResponse LeaveSquad(Sender sender, LeaveSquadRequest request)
    {
        squads.Leave(sender.PlayerId);
        return new();
    }

    /// <summary>Enters a race with the whole squad. Only its leader can do so.</summary>
    public JoinSurvivalRaceResponse JoinWithSquad(Sender sender, JoinSurvivalWithSquadRequest request)
    {
        if (squads.FindSquad(sender.PlayerId) is not { } squad)
            throw new Refusal((int)ClanStatusCode.NotAllowed);
        bool isLeader = squad.Members[0].Info.PlayerId == sender.PlayerId;
        if (!isLeader || squad.Members.Count < MinSquadMembers)
            throw new Refusal((int)ClanStatusCode.NotAllowed);
        JoinSurvivalRaceResponse entered = FindOrOpenRace(
            sender,
            [.. squad.Members.Select(static member => member.Info)],
            SurvivalRaceKind.SurvivalSquad,
            request.WavesJson
        );
        squads.Close(squad);
        return entered;
    }

    /// <summary>
    /// Handles the regular report of a player's game. Returns the state of the race, and a trap if one has hit him.
    /// </summary>
    public ReportSurvivalProgressResponse ReportProgress(Sender sender, ReportSurvivalProgressRequest request)
    {
        if (
            races.Find(race => race.Id == request.RaceId) is not { } race
            || race.Find(sender.PlayerId) is not { } racer
        )
            return new() { Outcome = results.GetOutcome(sender.PlayerId, request.RaceId) };
        racer.IsInMasterLeague = request.IsInMasterLeague;
        race.HandleReport(racer, request.Wave, request.IsDefeated, request.DefeatReason);
        race.Update();
        (Racer Sender, int TrapKind)? trap = race.TakeTrap(racer);
        ReportSurvivalProgressResponse response = new() { Race = race.Describe(), RaceTime = race.Now };
        if (trap is var (trapSender, trapNumber))
        {
            response.Trap = new()
            {
                SenderId = trapSender.Info.PlayerId,
                SenderName = trapSender.Info.Name,
                TrapKind = trapNumber,
            };
            response.TrapSenderPlace = race.GetPlace(trapSender);
        }
        return response;
    }

    public SendSurvivalTrapResponse SendTrap(Sender sender, SendSurvivalTrapRequest request)
    {
        if (
            races.Find(race => race.Id == request.RaceId) is not { } race
            || race.Find(sender.PlayerId) is not { } racer
            || request.TrapKind is < 1 or > Race.TrapKindCount
        )
            throw new Refusal((int)ClanStatusCode.InvalidRequest);
        return race.SendTrap(racer, request.TrapKind) is { } victim
            ? new()
            {
                VictimName = victim.Info.Name,
                VictimPlace = race.GetPlace(victim),
                TrapKind = request.TrapKind,
            }
            : new();
    }

    public ClanBaseResponse LeaveRace(Sender sender, LeaveSurvivalRaceRequest request)
    {
        GiveUp(sender.PlayerId, request.RaceId);
        return new();
    }

    /// <summary>Lets a player leave a race before its end. If it has started, he has lost it.</summary>
    public void GiveUp(string playerId, string raceId)
    {
        if (races.Find(race => race.Id == raceId) is not { } race || race.Find(playerId) is not { } racer)
            return;
        race.Leave(racer);
        if (race.Phase != SurvivalRacePhase.Playing)
            return;
        // His squad may fly on and win, but this does not help him. He gets the last place among the squads that are
        // still flying, and never the first.
        int squadsLeft = race
            .Racers.Where(other => other.IsFlying || other == racer)
            .Select(static other => other.Info.SquadId)
            .Distinct()
            .Count();
        SaveResult(race, racer, place: Math.Max(2, squadsLeft));
    }

    static RacerInfo CreateRacer<T>(Sender sender, SurvivalEntryRequest<T> request)
        where T : ClanBaseResponse =>
        new()
        {
            PlayerId = sender.PlayerId,
            Name = PlayerCards.CleanName(request.Name, MaxNameLength),
            Avatar = Math.Clamp(request.Avatar, 0, MaxAvatar),
            CountryCode = request.CountryCode.Length == 2 ? request.CountryCode : "",
        };

    /// <summary>Adds the players to a race of this kind. If none has a free place, a new one is opened.</summary>
    /// <param name="wavesJson">The waves for a new race.</param>
    JoinSurvivalRaceResponse FindOrOpenRace(Sender sender, RacerInfo[] squad, SurvivalRaceKind kind, string wavesJson)
    {
        if (!AreWavesValid(wavesJson))
            throw new Refusal((int)ClanStatusCode.InvalidRequest);
        foreach (RacerInfo member in squad)
            LeaveAllRaces(member.PlayerId);
        Race race =
            races.Find(race => race.Kind == kind && race.HasFreeSeat) ?? OpenRace(sender.PlayerId, kind, wavesJson);
        race.Enter(squad);
        return CreateResponse(sender, race);
    }

    void LeaveAllRaces(string playerId)
    {
        foreach (Race race in races)
        {
            if (race.Find(playerId) is { } racer)
                race.Leave(racer);
        }
    }

    /// <summary>Whether this is the JSON of waves that games can play.</summary>
    static bool AreWavesValid(string wavesJson)
    {
        try
        {
            return wavesJson.Length <= MaxWavesLength
                && MatchWave.AreValid(JsonSerializer.Deserialize<MatchWave?[]>(wavesJson));
        }
        catch (JsonException)
        {
            return false;
        }
    }

    /// <param name="playerId">The first player. The simulated ones are chosen to suit him.</param>
    Race OpenRace(string playerId, SurvivalRaceKind kind, string wavesJson)
    {
        // In real time, because a busy machine may hold a game up however fast races run.
        const long ToleratedSilence = 3000;
        RaceClock raceClock = new(static () => Machine.Uptime.TotalSeconds, speed);
        double form = MatchResults.GetRecentForm(store.Get<RecentRaceQualities>(playerId).Qualities);
        bool isMaster = SurvivalSchedule.GetTimes(clock.UtcNow).IsMasterLeagueRunning;
        Race race = new(
            Match.CreateId(),
            kind,
            wavesJson,
            () => raceClock.Now,
            race => CreateSimulatedRacer(race, form, isMaster)
        )
        {
            MinSilenceTimeout = (long)(ToleratedSilence * speed),
        };
        race.RacerFinished += (racer, place) => SaveResult(race, racer, place);
        races.Add(race);
        UpdateRegularly(race);
        return race;
    }

    /// <summary>Updates a race once a second, until it can be deleted.</summary>
    void UpdateRegularly(Race race) =>
        turns.RunLater(
            TimeSpan.FromSeconds(1 / speed),
            () =>
            {
                race.Update();
                if (race.CanBeDeleted)
                    races.Remove(race);
                else
                    UpdateRegularly(race);
            }
        );

    Racer CreateSimulatedRacer(Race race, double form, bool isMaster)
    {
        SimulatedPlayer player = PickSimulatedPlayer(race);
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

    /// <summary>Returns a random simulated player who is not in the race yet.</summary>
    SimulatedPlayer PickSimulatedPlayer(Race race)
    {
        HashSet<string> racerIds = [.. race.Racers.Select(static racer => racer.Info.PlayerId)];
        while (true)
        {
            SimulatedPlayer player = simulatedPlayers.All[Machine.Random.Next(simulatedPlayers.All.Count)];
            if (!racerIds.Contains(player.Id))
                return player;
        }
    }

    /// <summary>
    /// Stores a player's result. Only the first one counts. A player who never took off gets none, so that the race
    /// counts as called off and he gets his entry price back.
    /// </summary>
    void SaveResult(Race race, Racer racer, int place)
    {
        const int KeptQualities = 20;
        const int ListedLeaders = 3;
        // A race without a stored result counts as called off.
        bool hasResult = results.GetOutcome(racer.Info.PlayerId, race.Id) != MatchOutcome.CalledOff;
        if (!racer.HasTakenOff || hasResult)
            return;
        double secondsFlown = racer.IsFlying ? race.SecondsFlown : racer.DefeatSecond;
        results.StoreResult(
            racer.Info.PlayerId,
            new()
            {
                MatchId = race.Id,
                Kind = GetMatchKind(race.Kind, racer.IsInMasterLeague),
                PlayedSeconds = (int)secondsFlown,
                Outcome = place == 1 ? MatchOutcome.Won : MatchOutcome.Lost,
                RacePlace = place,
                Participants = [.. race.Racers.Take(ListedLeaders).Append(racer).Distinct().Select(CreateParticipant)],
            }
        );
        RecentRaceQualities recentQualities = store.Get<RecentRaceQualities>(racer.Info.PlayerId);
        recentQualities.Qualities =
        [
            RecordedRaceFlight.CalculateQuality(secondsFlown),
            .. recentQualities.Qualities.Take(KeptQualities - 1),
        ];
        store.Put(racer.Info.PlayerId, recentQualities);
    }

    static MatchKind GetMatchKind(SurvivalRaceKind kind, bool isMaster) =>
        (kind, isMaster) switch
        {
            (SurvivalRaceKind.Survival100, true) => MatchKind.Survival100Master,
            (SurvivalRaceKind.Survival100, false) => MatchKind.Survival100,
            (SurvivalRaceKind.SurvivalSquad, true) => MatchKind.SurvivalSquadMaster,
            (SurvivalRaceKind.SurvivalSquad, false) => MatchKind.SurvivalSquad,
            (_, true) => MatchKind.SurvivalMaster,
            (_, false) => MatchKind.Survival,
        };

    static MatchParticipant CreateParticipant(Racer racer) =>
        new()
        {
            PlayerId = racer.Info.PlayerId,
            Name = racer.Info.Name,
            Avatar = racer.Info.Avatar,
            CountryCode = racer.Info.CountryCode,
            Ship = 1,
            Team = racer.Info.SquadId,
            LastWave = racer.Info.Wave,
            HasWon = racer.IsFlying,
        };

    JoinSurvivalRaceResponse CreateResponse(Sender sender, Race race) =>
        new()
        {
            Race = race.Describe(withWaves: true),
            OwnId = sender.PlayerId,
            MaxRacerCount = race.Size,
            ExpectedStartTime = race.ExpectedStartTime,
            RaceTime = race.Now,
            ClockSpeed = speed,
        };

    static SquadResponse CreateResponse(Sender sender, Squads.Squad squad) =>
        new()
        {
            SquadId = squad.Number,
            Members = [.. squad.Members.Select(static member => member.Info)],
            OwnId = sender.PlayerId,
        };
}
