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
    SimulatedOpponents simulatedOpponents,
    MatchResults results,
    Action<Room.Seat> removePlayer
)
{
    const long Second = 1000;
    const long CountdownForTwo = 3 * Second;
    const long CountdownForFour = 5 * Second;
    const long ResultTime = 10 * Second;
    const long FriendsResultTime = 30 * Second;

    /// <summary>
    /// Milliseconds of real time, however fast matches run, because machines do not load faster in a fast match.
    /// </summary>
    const long Loading = 15 * Second;
    const long SleepThreshold = 5 * Second;
    const long GatheringTimeout = 300 * Second;
    const long LevelTimeout = 2 * Second;

    readonly Dictionary<int, MatchRun> runs = [];
    readonly List<Pilot> simulatedPilots = [];

    /// <summary>Everybody who took off in the last match, by seat number.</summary>
    readonly Dictionary<int, Room.Seat> flyers = [];
    MatchState state = MatchState.None;
    int lastRealCount;

    /// <summary>Id of the match whose level is in the room's values.</summary>
    string levelMatchId = "";
    long nextLeader;
    long nextArrival = room.Now + SimulatedOpponents.RollArrivalDelay(isFirst: true);
    long updatedAt = room.Now;

    static bool IsReal(Room.Seat seat) => !seat.IsSimulated;

    public MatchTerms Terms => terms;

    bool IsFoundBySearch => terms.code == "";

    /// <summary>Id of a simulated player who is expected here, if any.</summary>
    public string ExpectedSimulatedId { get; set; } = "";

    /// <summary>
    /// Ids of the players who have agreed to meet here. One whose connection was lost may not know it yet.
    /// </summary>
    public string[] AgreedPlayers { get; set; } = [];

    /// <summary>
    /// Whether another player can join. Until loading begins, a real player takes the seat of a simulated one.
    /// </summary>
    public bool HasFreeSeat => !KeepsSeats && (room.Seats.Count < room.Size || simulatedPilots.Count > 0);

    /// <summary>
    /// Whether a disconnected player keeps his seat. As long as players are still being gathered, he loses nothing by
    /// leaving, and the others need not wait for him.
    /// </summary>
    public bool KeepsSeats => state.phase is MatchPhase.Loading or MatchPhase.Flying or MatchPhase.Over;

    /// <summary>
    /// Returns the values with which a player enters a room: his card, limited to valid values, and nothing else.
    /// </summary>
    public static Dictionary<string, JsonElement> InitialValues(Dictionary<string, JsonElement>? reported)
    {
        const int LongestName = 30;
        const int Max = 999;
        if (Read<MatchCard>(reported ?? [], MatchCard.Key) is not { name: not null, country: not null } card)
            return [];
        card = card with
        {
            name = PlayerCards.CleanName(card.name, LongestName),
            country = card.country.Length == 2 ? card.country : "",
            clan = PlayerCards.CleanName(card.clan ?? "", LongestName),
            wins = Math.Clamp(card.wins, 0, 100),
            face = Math.Clamp(card.face, 0, Max),
            level = Math.Clamp(card.level, 1, Max),
            power = Math.Clamp(card.power, 0, Max * Max * Max),
            points = Math.Clamp(card.points, 0, Max * Max),
            ship = Math.Clamp(card.ship, 1, Max),
            skin = Math.Clamp(card.skin, 0, Max),
            userLevel = Math.Clamp(card.userLevel, 1, Max),
            winPoint = Math.Clamp(card.winPoint, -100, 100),
            vip = Math.Clamp(card.vip, 0, Max),
            pilot = Math.Clamp(card.pilot, 0, Max),
            title = Math.Clamp(card.title, 0, Max),
            hearts = Math.Clamp(card.hearts, 0, ArenaRules.Hearts),
            strength = Math.Clamp(card.strength, 0, Max),
            costume = Math.Clamp(card.costume, 0, Max),
            evolve = Math.Clamp(card.evolve, 0, Max),
            emblem = Math.Clamp(card.emblem, -1, Max),
        };
        return new() { [MatchCard.Key] = JsonSerializer.SerializeToElement(card) };
    }

    public static T? Read<T>(Dictionary<string, JsonElement> values, string key)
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
        room.Set(MatchState.Key, state);
    }

    /// <summary>
    /// Starts gathering players. Searches are filled up with simulated players, but a friend with a code may never
    /// come, so that wait is limited. Only the id of the last match is kept.
    /// </summary>
    public void Open()
    {
        state = MatchState.None with { id = state.id };
        EnterPhase(MatchPhase.Gathering, IsFoundBySearch ? 0 : (long)(GatheringTimeout * room.Pace));
    }

    /// <param name="duration">In milliseconds. 0 means that the phase has no limit.</param>
    void EnterPhase(MatchPhase phase, long duration) =>
        Publish(state with { phase = phase, since = room.Now, until = duration == 0 ? 0 : room.Now + duration });

    /// <summary>Advances the match. Called after every event and once a second.</summary>
    public void Update()
    {
        // If this machine was asleep, it could not hear the players, so they do not count as silent.
        if (room.Now - updatedAt > SleepThreshold * room.Pace)
            room.Seats.ForEach(seat => seat.HeardAt = room.Now);
        updatedAt = room.Now;
        SendSimulatedChat();
        switch (state.phase)
        {
            case MatchPhase.Gathering when state.until > 0 && room.Now >= state.until:
                room.Seats.ToList().ForEach(removePlayer);
                break;
            case MatchPhase.Gathering:
                Gather();
                break;
            case MatchPhase.Counting when room.Now >= state.until:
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
    /// Whether simulated players may join. In a match among friends they only fill up seats when no more friends come.
    /// </summary>
    bool MayAddSimulated()
    {
        const long WaitForFriends = 15 * Second;
        if (IsFoundBySearch)
            return true;
        if (ExpectedSimulatedId != "")
            return room.Seats.Exists(IsReal);
        int realCount = room.Seats.Count(IsReal);
        if (realCount != lastRealCount)
        {
            lastRealCount = realCount;
            nextArrival = room.Now + WaitForFriends;
        }
        // If his friends do not return, a player continues with the simulated players of the last match.
        return terms.Form.Seats > 2 && (realCount > 1 || simulatedPilots.Count > 0);
    }

    void Gather()
    {
        if (room.Seats.Count < room.Size && MayAddSimulated() && room.Now >= nextArrival)
        {
            simulatedPilots.Add(simulatedOpponents.AddToRoom(room, ExpectedSimulatedId));
            nextArrival = room.Now + SimulatedOpponents.RollArrivalDelay(isFirst: false);
        }
        if (room.Seats.Count == room.Size)
            Count();
    }

    /// <summary>
    /// Returns a new match id. The colon keeps it distinct from player ids: when a player registers an account, his old
    /// id is replaced in all records that mention it.
    /// </summary>
    public static string NewId() => "match:" + Guid.NewGuid().ToString("N");

    void Count()
    {
        state = MatchState.None with { id = NewId() };
        EnterPhase(MatchPhase.Counting, room.Size == 2 ? CountdownForTwo : CountdownForFour);
    }

    /// <summary>
    /// Chooses whose game provides the level, beginning with the first player who is connected. A game that provides
    /// none may be asleep, so the next one gets its turn.
    /// </summary>
    void ChooseLeader()
    {
        bool needsLevel = state.phase is MatchPhase.Counting or MatchPhase.Loading && levelMatchId != state.id;
        bool isWaitingForLeader = room.Now < nextLeader && room.Seats.Exists(seat => seat.Number == state.leader);
        if (!needsLevel || isWaitingForLeader)
            return;
        List<Room.Seat> connected = room.Seats.FindAll(static seat => IsReal(seat) && seat.Visitor != null);
        if (connected.Count == 0)
            return;
        int lastLeader = connected.FindIndex(seat => seat.Number == state.leader);
        Room.Seat nextSeat = connected[(lastLeader + 1) % connected.Count];
        Publish(state with { leader = nextSeat.Number });
        nextLeader = room.Now + (long)(LevelTimeout * room.Pace);
    }

    /// <summary>Removes a simulated player if a real one wants to join a full room.</summary>
    public void FreeSeat()
    {
        if (room.Seats.Count == room.Size)
            Dismiss(simulatedPilots[^1]);
    }

    void Dismiss(Pilot pilot)
    {
        simulatedPilots.Remove(pilot);
        room.Lose(pilot.Seat, isForGood: true);
        if (state.phase == MatchPhase.Counting)
            Open();
    }

    MatchRun InitialRun => new(0, state.id, 1, 0, 0, terms.Form.Lives);

    void BeginLoading()
    {
        IEnumerable<(int, IReadOnlyDictionary<string, JsonElement>)> players = room.Seats.Select(static seat =>
            (seat.Number, (IReadOnlyDictionary<string, JsonElement>)seat.Values)
        );
        state = state with { sides = MatchSides.Of(terms, [.. players]) };
        runs.Clear();
        foreach (Room.Seat seat in room.Seats)
            runs[seat.Number] = InitialRun;
        foreach (Pilot pilot in simulatedPilots)
            simulatedOpponents.Prepare(pilot, room, terms.Form.Lives);
        EnterPhase(MatchPhase.Loading, room.FromRealTime(Loading));
    }

    bool HasConfirmed(Room.Seat seat, string key) =>
        seat.Values.TryGetValue(key, out JsonElement value)
        && value.ValueKind == JsonValueKind.String
        && value.GetString() == state.id;

    void WaitForGames()
    {
        List<Room.Seat> late = room.Seats.FindAll(seat => IsReal(seat) && !HasConfirmed(seat, MatchWords.Ready));
        if (late.Count > 0 && room.Now < state.until)
            return;
        foreach (Room.Seat seat in late)
            removePlayer(seat);
        if (state.phase != MatchPhase.Loading || !room.Seats.Exists(IsReal))
            return;
        flyers.Clear();
        foreach (Room.Seat seat in room.Seats)
        {
            seat.HeardAt = room.Now;
            flyers[seat.Number] = seat;
        }
        simulatedPilots.ForEach(pilot => pilot.Talk.Begin(room.Now));
        EnterPhase(MatchPhase.Flying, (long)(MatchRules.Length * Second));
    }

    /// <summary>Called when a player has left his seat for good.</summary>
    public void OnSeatLeft(Room.Seat seat)
    {
        switch (state.phase)
        {
            case MatchPhase.Counting:
                Open();
                break;
            case MatchPhase.Loading when IsFoundBySearch && terms.kind != PVPType.PVPArena:
                Replace(seat.Number);
                break;
            case MatchPhase.Loading:
                CallOff();
                break;
            case MatchPhase.Flying:
                bool hasFinished = ExitOf(seat.Number) == MatchExit.Behind || runs[seat.Number].lives <= 0;
                double? rank = hasFinished ? RankOf(seat) : null;
                results.Write(seat.Id, Record(MatchOutcome.Lost, Verdict.Order, []), rank);
                Exit(seat.Number, MatchExit.Left);
                UpdateFlight();
                break;
        }
    }

    void Replace(int number)
    {
        Pilot pilot = simulatedOpponents.AddToRoom(room);
        simulatedPilots.Add(pilot);
        simulatedOpponents.Prepare(pilot, room, terms.Form.Lives);
        runs.Remove(number);
        runs[pilot.Seat.Number] = InitialRun;
        int ReplacementOf(int seat) => seat == number ? pilot.Seat.Number : seat;
        IEnumerable<int[]> sides = state.sides.Select(side => side.Select(ReplacementOf).ToArray());
        Publish(state with { sides = [.. sides] });
    }

    void WaitForRematch()
    {
        bool HasAgreed(Room.Seat seat) => HasConfirmed(seat, MatchWords.Again);
        foreach (Pilot pilot in simulatedPilots)
        {
            if (pilot.WantsRematch && room.Now >= pilot.AnswersAt && !HasAgreed(pilot.Seat))
                room.SetSeatValue(pilot.Seat, MatchWords.Again, state.id);
        }
        // Do not wait for simulated players who want no rematch.
        bool isAgreed = room.Seats.TrueForAll(seat =>
            HasAgreed(seat) || simulatedPilots.Exists(pilot => pilot.Seat == seat && !pilot.WantsRematch)
        );
        if (room.Now < state.until && !isAgreed)
            return;
        foreach (Pilot pilot in simulatedPilots.FindAll(pilot => !HasAgreed(pilot.Seat)))
            Dismiss(pilot);
        List<Room.Seat> leaving = room.Seats.FindAll(seat =>
            IsReal(seat) && (seat.Visitor == null || !HasAgreed(seat))
        );
        foreach (Room.Seat seat in leaving)
            removePlayer(seat);
        // A friend who did not answer in time may still return by the code, before simulated players fill the room.
        lastRealCount = isAgreed ? room.Seats.Count(IsReal) : 0;
        nextArrival = room.Now + SimulatedOpponents.RollArrivalDelay(isFirst: true);
        Open();
        Gather();
    }
}
