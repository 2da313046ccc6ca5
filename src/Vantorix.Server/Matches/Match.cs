using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// The referee of a room, from the first player to the last rematch. Everything that games must know is kept in the
/// room's values, so that a repeated message changes nothing, and a player who reconnects has missed nothing.
/// </summary>
/// <param name="removePlayer">Removes a player from his seat and notifies his game.</param>
sealed partial class Match(
    Room room,
    MatchTerms terms,
    OpponentChooser opponentChooser,
    MatchResults results,
    Action<Room.Seat> removePlayer
)
{
    const long Second = 1000;

    // The room has a clock of its own, which runs faster in a fast match. All stored times are in room time. Room
    // converts limits in real time.

    // In room time:
    const long CountdownForTwo = 3 * Second;
    const long CountdownForFour = 5 * Second;
    const long ResultTime = 10 * Second;
    const long FriendsResultTime = 30 * Second;

    // In real time, because machines and people are no faster in a fast match:
    const long LoadingTimeout = 15 * Second;
    const long GatheringTimeout = 300 * Second;

    /// <summary>Real time that a game has to provide the level, before another one is asked for it.</summary>
    const long LevelTimeout = 2 * Second;

    /// <summary>Real time without an update after which the server's machine must have been asleep.</summary>
    const long SleepThreshold = 5 * Second;

    readonly Dictionary<int, MatchProgress> progressBySeat = [];
    readonly List<SimulatedOpponent> simulatedOpponents = [];

    /// <summary>Everybody who took off in the last match, by seat number.</summary>
    readonly Dictionary<int, Room.Seat> participants = [];

    MatchState state = MatchState.None;

    /// <summary>Id of the match whose level is in the room's values.</summary>
    string levelMatchId = "";

    /// <summary>When another game is asked for the level, if the leader's game has not provided it.</summary>
    long nextLeaderTime;

    /// <summary>When the next simulated player may join. Postponed whenever a friend comes or goes.</summary>
    long nextArrivalTime = room.Now + OpponentChooser.RollArrivalDelay(isFirst: true);

    /// <summary>
    /// Number of real players when simulated ones were last postponed. If it has changed since, a friend has come or
    /// gone.
    /// </summary>
    int lastFriendCount;

    long updatedAt = room.Now;

    static bool IsReal(Room.Seat seat) => !seat.IsSimulated;

    public MatchTerms Terms => terms;

    /// <summary>Whether strangers meet here. Otherwise it is a match among friends, who need its code.</summary>
    bool IsFoundBySearch => terms.RoomCode == "";

    /// <summary>Id of the simulated player who has accepted an invitation to this match, if any.</summary>
    public string ExpectedSimulatedId { get; set; } = "";

    /// <summary>
    /// Ids of the players who have agreed to meet here. If the connection of one was lost, he may not know it yet, and
    /// may ask for this room again.
    /// </summary>
    public string[] AgreedPlayers { get; set; } = [];

    /// <summary>
    /// Whether another player can join. Until loading begins, a real player takes the seat of a simulated one.
    /// </summary>
    public bool HasFreeSeat =>
        !HasStartedLoading && (room.Seats.Count < room.SeatCount || simulatedOpponents.Count > 0);

    /// <summary>
    /// Whether the match is loading, running or over. Nobody can join then, and a disconnected player keeps his seat.
    /// Before that, he loses nothing by leaving, and the others need not wait for him.
    /// </summary>
    public bool HasStartedLoading => state.Phase is MatchPhase.Loading or MatchPhase.Flying or MatchPhase.Over;

    /// <summary>
    /// Returns the values with which a player enters a room: his card, limited to valid values, and nothing else.
    /// </summary>
    public static Dictionary<string, JsonElement> SanitiseInitialValues(Dictionary<string, JsonElement>? reportedValues)
    {
        const int LongestName = 30;
        // More than any number in the game, so that only impossible values are changed.
        const int Max = 999;
        const int MaxPower = Max * Max * Max;
        if (
            ReadValue<MatchCard>(reportedValues ?? [], MatchCard.Key)
            is not { Name: not null, CountryCode: not null } card
        )
            return [];
        card = card with
        {
            Name = PlayerCards.CleanName(card.Name, LongestName),
            CountryCode = card.CountryCode.Length == 2 ? card.CountryCode : "",
            ClanName = PlayerCards.CleanName(card.ClanName ?? "", LongestName),
            WinPercent = Math.Clamp(card.WinPercent, 0, 100),
            Avatar = Math.Clamp(card.Avatar, 0, Max),
            CampaignLevel = Math.Clamp(card.CampaignLevel, 1, Max),
            CombatPower = Math.Clamp(card.CombatPower, 0, MaxPower),
            MatchPoints = Math.Clamp(card.MatchPoints, 0, SeasonScores.MaxPoints),
            Ship = Math.Clamp(card.Ship, 1, Max),
            Skin = Math.Clamp(card.Skin, 0, Max),
            PlayerLevel = Math.Clamp(card.PlayerLevel, 1, Max),
            RecentWinPoints = Math.Clamp(card.RecentWinPoints, -100, 100),
            VipLevel = Math.Clamp(card.VipLevel, 0, Max),
            Captain = Math.Clamp(card.Captain, 0, Max),
            LastSeasonTitle = Math.Clamp(card.LastSeasonTitle, 0, Max),
            ArenaHearts = Math.Clamp(card.ArenaHearts, 0, ArenaRules.HeartCount),
            StrengthPercent = Math.Clamp(card.StrengthPercent, 0, Max),
            Costume = Math.Clamp(card.Costume, 0, Max),
            EvolveLevel = Math.Clamp(card.EvolveLevel, 0, Max),
            ClanEmblem = Math.Clamp(card.ClanEmblem, -1, Max),
        };
        return new() { [MatchCard.Key] = JsonSerializer.SerializeToElement(card) };
    }

    /// <summary>Returns null if the value is missing or not valid.</summary>
    public static T? ReadValue<T>(Dictionary<string, JsonElement> values, string key)
        where T : class
    {
        try
        {
            return values.TryGetValue(key, out JsonElement value) ? value.Deserialize<T>() : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    void Publish(MatchState newState)
    {
        state = newState;
        room.SetValue(MatchState.Key, state);
    }

    /// <summary>Starts gathering players. Of the last match, only the id is kept.</summary>
    public void StartGathering()
    {
        state = MatchState.None with { Id = state.Id };
        // Friends may never come, so they have a time limit. A search needs none, because simulated players fill the
        // room.
        long timeLimit = IsFoundBySearch ? 0 : room.ToRoomTime(GatheringTimeout);
        EnterPhase(MatchPhase.Gathering, timeLimit);
    }

    /// <summary>Enters a phase, and tells all games.</summary>
    /// <param name="duration">In milliseconds of room time. 0 means that the phase has no limit.</param>
    void EnterPhase(MatchPhase phase, long duration) =>
        Publish(
            state with
            {
                Phase = phase,
                PhaseStart = room.Now,
                PhaseEnd = duration == 0 ? 0 : room.Now + duration,
            }
        );

    /// <summary>Advances the match. Called after every event and once a second.</summary>
    public void Update()
    {
        // If this machine was asleep, it could not hear the players, so they do not count as silent.
        if (room.Now - updatedAt > room.ToRoomTime(SleepThreshold))
            room.Seats.ForEach(seat => seat.LastHeardTime = room.Now);
        updatedAt = room.Now;
        SendSimulatedEmotes();
        switch (state.Phase)
        {
            case MatchPhase.Gathering when state.PhaseEnd > 0 && room.Now >= state.PhaseEnd:
                // The friends have not all come in time.
                room.Seats.ToList().ForEach(removePlayer);
                break;
            case MatchPhase.Gathering:
                Gather();
                break;
            case MatchPhase.CountingDown when room.Now >= state.PhaseEnd:
                BeginLoading();
                break;
            case MatchPhase.Loading:
                WaitForGames();
                break;
            case MatchPhase.Flying:
                UpdateFlight();
                break;
            case MatchPhase.Over:
                WaitForRematch();
                break;
        }
        ChooseLeader();
    }

    /// <summary>
    /// Lets simulated players take the free seats one by one, and starts the countdown in a full room.
    /// </summary>
    void Gather()
    {
        bool hasFreeSeat = room.Seats.Count < room.SeatCount;
        if (hasFreeSeat)
        {
            bool canFriendsCome = !IsFoundBySearch && ExpectedSimulatedId == "";
            if (canFriendsCome)
                WaitForMoreFriends();
            if (CanAddSimulatedPlayers() && room.Now >= nextArrivalTime)
            {
                simulatedOpponents.Add(opponentChooser.AddToRoom(room, ExpectedSimulatedId));
                nextArrivalTime = room.Now + OpponentChooser.RollArrivalDelay(isFirst: false);
            }
        }
        if (room.Seats.Count == room.SeatCount)
            StartCountdown();
    }

    /// <summary>
    /// Postpones the next simulated player whenever a friend has come or gone. Simulated players only fill the seats
    /// that are left when no more friends come.
    /// </summary>
    void WaitForMoreFriends()
    {
        const long WaitForFriends = 15 * Second;
        int friendCount = room.Seats.Count(IsReal);
        if (friendCount == lastFriendCount)
            return;
        lastFriendCount = friendCount;
        nextArrivalTime = room.Now + WaitForFriends;
    }

    /// <summary>Whether simulated players may join this match at all.</summary>
    bool CanAddSimulatedPlayers()
    {
        if (IsFoundBySearch)
            return true;
        int realCount = room.Seats.Count(IsReal);
        if (ExpectedSimulatedId != "")
            return realCount > 0;
        // A match for two remains among friends. A larger one is filled up once a second friend is there. If his
        // friends do not return for a rematch, a player continues with the simulated players of the last match.
        return terms.Format.PlayerCount > 2 && (realCount > 1 || simulatedOpponents.Count > 0);
    }

    /// <summary>
    /// Returns a new match id. It contains a colon, which no player's id does. When a player registers an account, his
    /// old id is replaced wherever it is stored, and this must never hit a match id.
    /// </summary>
    public static string CreateId() => "match:" + Machine.CreateId();

    void StartCountdown()
    {
        state = MatchState.None with { Id = CreateId() };
        EnterPhase(MatchPhase.CountingDown, room.SeatCount == 2 ? CountdownForTwo : CountdownForFour);
    }

    /// <summary>
    /// Chooses the leader, whose game provides the level of the match. This begins with the first player who is
    /// connected. If his game provides none, it may be asleep, so the next player becomes the leader.
    /// </summary>
    void ChooseLeader()
    {
        bool isPreparing = state.Phase is MatchPhase.CountingDown or MatchPhase.Loading;
        bool hasLevel = levelMatchId == state.Id;
        if (!isPreparing || hasLevel)
            return;
        bool isLeaderHere = room.Seats.Exists(seat => seat.Number == state.LeaderNumber);
        if (isLeaderHere && room.Now < nextLeaderTime)
            return;
        List<Room.Seat> connectedSeats = room.Seats.FindAll(static seat => IsReal(seat) && seat.Connection != null);
        if (connectedSeats.Count == 0)
            return;
        int lastLeader = connectedSeats.FindIndex(seat => seat.Number == state.LeaderNumber);
        Room.Seat nextSeat = connectedSeats[(lastLeader + 1) % connectedSeats.Count];
        Publish(state with { LeaderNumber = nextSeat.Number });
        nextLeaderTime = room.Now + room.ToRoomTime(LevelTimeout);
    }

    /// <summary>Removes a simulated player if a real one wants to join a full room.</summary>
    public void FreeSeatForRealPlayer()
    {
        if (room.Seats.Count == room.SeatCount)
            RemoveSimulatedPlayer(simulatedOpponents[^1]);
    }

    void RemoveSimulatedPlayer(SimulatedOpponent simulated)
    {
        simulatedOpponents.Remove(simulated);
        room.RemoveSeat(simulated.Seat);
        if (state.Phase == MatchPhase.CountingDown)
            StartGathering();
    }

    MatchProgress InitialProgress =>
        new(
            SequenceNumber: 0,
            MatchId: state.Id,
            Wave: 1,
            SecondsInWave: 0,
            SecondsFlown: 0,
            ShipsLeft: terms.Format.ShipsPerPlayer
        );

    void BeginLoading()
    {
        TeamCandidate[] players = [.. room.Seats.Select(static seat => new TeamCandidate(seat.Number, seat.Values))];
        state = state with { Teams = MatchTeams.Divide(terms, players) };
        progressBySeat.Clear();
        foreach (Room.Seat seat in room.Seats)
            progressBySeat[seat.Number] = InitialProgress;
        foreach (SimulatedOpponent simulated in simulatedOpponents)
            opponentChooser.Prepare(simulated, room, terms.Format.ShipsPerPlayer);
        EnterPhase(MatchPhase.Loading, room.ToRoomTimeLimit(LoadingTimeout));
    }

    /// <summary>Whether a player has confirmed something for this match, by setting the value to its id.</summary>
    bool HasConfirmed(Room.Seat seat, string key) =>
        seat.Values.TryGetValue(key, out JsonElement value)
        && value.ValueKind == JsonValueKind.String
        && value.GetString() == state.Id;

    /// <summary>
    /// Starts the match once all games have loaded it. Players whose games take too long are removed.
    /// </summary>
    void WaitForGames()
    {
        List<Room.Seat> lateSeats = room.Seats.FindAll(seat =>
            IsReal(seat) && !HasConfirmed(seat, MatchValueKeys.Ready)
        );
        if (lateSeats.Count > 0 && room.Now < state.PhaseEnd)
            return;
        foreach (Room.Seat seat in lateSeats)
            removePlayer(seat);
        // Without these players, the match may have been called off.
        if (state.Phase == MatchPhase.Loading && room.Seats.Exists(IsReal))
            StartFlight();
    }

    void StartFlight()
    {
        participants.Clear();
        foreach (Room.Seat seat in room.Seats)
        {
            seat.LastHeardTime = room.Now;
            participants[seat.Number] = seat;
        }
        simulatedOpponents.ForEach(simulated => simulated.Emotes.OnMatchStarted(room.Now));
        EnterPhase(MatchPhase.Flying, (long)(MatchRules.MaxSeconds * Second));
    }

    /// <summary>Called when a player has left his seat for good.</summary>
    public void OnSeatLeft(Room.Seat seat)
    {
        switch (state.Phase)
        {
            case MatchPhase.CountingDown:
                StartGathering();
                break;
            case MatchPhase.Loading when IsFoundBySearch && terms.Kind != MatchKind.Arena:
                ReplaceWithSimulatedPlayer(seat.Number);
                break;
            case MatchPhase.Loading:
                CallOff();
                break;
            case MatchPhase.Flying:
                Forfeit(seat);
                UpdateFlight();
                break;
        }
    }

    void Forfeit(Room.Seat seat)
    {
        // If the flight was over for him before he left, it still tells how well he flies.
        bool hasFinished =
            FindExit(seat.Number) == MatchExit.TooFarBehind || progressBySeat[seat.Number].ShipsLeft <= 0;
        double? quality = hasFinished ? GetFlightQuality(seat) : null;
        results.StoreResult(
            seat.PlayerId,
            CreateHistoryEntry(MatchOutcome.Lost, Judge().Ranking, winners: []),
            quality
        );
        RecordExit(seat.Number, MatchExit.Left);
    }

    void ReplaceWithSimulatedPlayer(int leaver)
    {
        SimulatedOpponent simulated = opponentChooser.AddToRoom(room);
        simulatedOpponents.Add(simulated);
        opponentChooser.Prepare(simulated, room, terms.Format.ShipsPerPlayer);
        progressBySeat.Remove(leaver);
        progressBySeat[simulated.Seat.Number] = InitialProgress;
        int ReplaceNumber(int number) => number == leaver ? simulated.Seat.Number : number;
        IEnumerable<int[]> teams = state.Teams.Select(team => team.Select(ReplaceNumber).ToArray());
        Publish(state with { Teams = [.. teams] });
    }

    void WaitForRematch()
    {
        AnswerForSimulatedPlayers();
        // Do not wait for simulated players who want no rematch.
        bool isAgreed = room.Seats.TrueForAll(seat =>
            HasAgreedToRematch(seat)
            || simulatedOpponents.Exists(simulated => simulated.Seat == seat && !simulated.WantsRematch)
        );
        if (room.Now < state.PhaseEnd && !isAgreed)
            return;
        RemovePlayersWithoutRematch();
        nextArrivalTime = room.Now + OpponentChooser.RollArrivalDelay(isFirst: true);
        // A friend who did not answer in time may still return by the code. Setting the count to 0 makes
        // WaitForMoreFriends postpone simulated players for him.
        lastFriendCount = isAgreed ? room.Seats.Count(IsReal) : 0;
        StartGathering();
        Gather();
    }

    bool HasAgreedToRematch(Room.Seat seat) => HasConfirmed(seat, MatchValueKeys.Rematch);

    void AnswerForSimulatedPlayers()
    {
        foreach (SimulatedOpponent simulated in simulatedOpponents)
        {
            bool isDue = simulated.WantsRematch && room.Now >= simulated.RematchAnswerTime;
            if (isDue && !HasAgreedToRematch(simulated.Seat))
                room.SetSeatValue(simulated.Seat, MatchValueKeys.Rematch, state.Id);
        }
    }

    void RemovePlayersWithoutRematch()
    {
        foreach (
            SimulatedOpponent simulated in simulatedOpponents.FindAll(simulated => !HasAgreedToRematch(simulated.Seat))
        )
            RemoveSimulatedPlayer(simulated);
        List<Room.Seat> leavingSeats = room.Seats.FindAll(seat =>
            IsReal(seat) && (seat.Connection == null || !HasAgreedToRematch(seat))
        );
        foreach (Room.Seat seat in leavingSeats)
            removePlayer(seat);
    }
}
