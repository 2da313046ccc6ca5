using System.Text.Json;

namespace Vantorix.Server;

/// <summary>
/// The referee of a room, from the first player to the last rematch. Everything that games must know is kept in the
/// room's values, so that a repeated message changes nothing, and a player who reconnects has missed nothing.
/// </summary>
/// <param name="free">Removes a player from his seat and notifies his game.</param>
sealed partial class Match(
    Room room,
    MatchTerms terms,
    SimulatedOpponents pilots,
    MatchResults book,
    Action<Room.Seat> free
)
{
    const long Second = 1000;
    const long CountingOfTwo = 3 * Second;
    const long CountingOfFour = 5 * Second;
    const long ResultTime = 10 * Second;
    const long FriendsResultTime = 30 * Second;

    /// <summary>
    /// Milliseconds of real time, however fast matches run, because machines do not load faster in a fast match.
    /// </summary>
    const long Loading = 15 * Second;
    const long SleepThreshold = 5 * Second;
    const long LongestWait = 300 * Second;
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
    long nextArrival = room.Now + SimulatedOpponents.NextArrival(isFirst: true);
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
    public static Dictionary<string, JsonElement> FirstValues(Dictionary<string, JsonElement>? told)
    {
        const int LongestName = 30;
        const int Most = 999;
        if (Read<MatchCard>(told ?? [], MatchCard.Key) is not { name: not null, country: not null } card)
            return [];
        card = card with
        {
            name = PlayerCards.CleanName(card.name, LongestName),
            country = card.country.Length == 2 ? card.country : "",
            clan = PlayerCards.CleanName(card.clan ?? "", LongestName),
            wins = Math.Clamp(card.wins, 0, 100),
            face = Math.Clamp(card.face, 0, Most),
            level = Math.Clamp(card.level, 1, Most),
            power = Math.Clamp(card.power, 0, Most * Most * Most),
            points = Math.Clamp(card.points, 0, Most * Most),
            ship = Math.Clamp(card.ship, 1, Most),
            skin = Math.Clamp(card.skin, 0, Most),
            userLevel = Math.Clamp(card.userLevel, 1, Most),
            winPoint = Math.Clamp(card.winPoint, -100, 100),
            vip = Math.Clamp(card.vip, 0, Most),
            pilot = Math.Clamp(card.pilot, 0, Most),
            title = Math.Clamp(card.title, 0, Most),
            hearts = Math.Clamp(card.hearts, 0, ArenaRules.Hearts),
            strength = Math.Clamp(card.strength, 0, Most),
            costume = Math.Clamp(card.costume, 0, Most),
            evolve = Math.Clamp(card.evolve, 0, Most),
            emblem = Math.Clamp(card.emblem, -1, Most),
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

    void Publish(MatchState next) => room.Set(MatchState.Key, state = next);

    /// <summary>
    /// Starts gathering players. Searches are filled up with simulated players, but a friend with a code may never
    /// come, so that wait is limited. Only the id of the last match is kept.
    /// </summary>
    public void Open()
    {
        state = MatchState.None with { id = state.id };
        EnterPhase(MatchPhase.Gathering, IsFoundBySearch ? 0 : (long)(LongestWait * room.Pace));
    }

    void EnterPhase(MatchPhase phase, long lasts) =>
        Publish(state with { phase = phase, since = room.Now, until = lasts == 0 ? 0 : room.Now + lasts });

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
                room.Seats.ToList().ForEach(free);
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
                Judge();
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
        const long Friends = 15 * Second;
        if (IsFoundBySearch)
            return true;
        if (ExpectedSimulatedId != "")
            return room.Seats.Exists(IsReal);
        int real = room.Seats.Count(IsReal);
        if (real != lastRealCount)
            (lastRealCount, nextArrival) = (real, room.Now + Friends);
        // If his friends do not return, a player continues with the simulated players of the last match.
        return terms.Form.Seats > 2 && (real > 1 || simulatedPilots.Count > 0);
    }

    void Gather()
    {
        if (room.Seats.Count < room.Size && MayAddSimulated() && room.Now >= nextArrival)
        {
            simulatedPilots.Add(pilots.AddToRoom(room, ExpectedSimulatedId));
            nextArrival = room.Now + SimulatedOpponents.NextArrival(isFirst: false);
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
        EnterPhase(MatchPhase.Counting, room.Size == 2 ? CountingOfTwo : CountingOfFour);
    }

    /// <summary>
    /// Chooses whose game provides the level, beginning with the first player who is connected. A game that provides
    /// none may be asleep, so the next one gets its turn.
    /// </summary>
    void ChooseLeader()
    {
        if (
            state.phase is not (MatchPhase.Counting or MatchPhase.Loading)
            || levelMatchId == state.id
            || (room.Now < nextLeader && room.Seats.Exists(seat => seat.Number == state.leader))
        )
            return;
        List<Room.Seat> here = room.Seats.FindAll(static seat => IsReal(seat) && seat.Visitor != null);
        if (here.Count == 0)
            return;
        Publish(
            state with
            {
                leader = here[(here.FindIndex(seat => seat.Number == state.leader) + 1) % here.Count].Number,
            }
        );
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
        int[] numbers = [.. room.Seats.Select(static seat => seat.Number)];
        state = state with
        {
            sides = MatchSides.Of(
                terms,
                [
                    .. room.Seats.Select(static seat =>
                        (seat.Number, (IReadOnlyDictionary<string, JsonElement>)seat.Values)
                    ),
                ]
            ),
        };
        runs.Clear();
        foreach (int number in numbers)
            runs[number] = InitialRun;
        foreach (Pilot pilot in simulatedPilots)
            pilots.Prepare(pilot, room, terms.Form.Lives);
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
            free(seat);
        if (state.phase != MatchPhase.Loading || !room.Seats.Exists(IsReal))
            return;
        flyers.Clear();
        foreach (Room.Seat seat in room.Seats)
            (seat.HeardAt, flyers[seat.Number]) = (room.Now, seat);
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
                bool hasFlown = ExitOf(seat.Number) == MatchExit.Behind || runs[seat.Number].lives <= 0;
                book.Write(seat.Id, Record(MatchOutcome.Lost, Verdict.Order, []), hasFlown ? RankOf(seat) : null);
                Exit(seat.Number, MatchExit.Left);
                Judge();
                break;
        }
    }

    void Replace(int number)
    {
        Pilot pilot = pilots.AddToRoom(room);
        simulatedPilots.Add(pilot);
        pilots.Prepare(pilot, room, terms.Form.Lives);
        runs.Remove(number);
        runs[pilot.Seat.Number] = InitialRun;
        Publish(
            state with
            {
                sides =
                [
                    .. state.sides.Select(side => side.Select(n => n == number ? pilot.Seat.Number : n).ToArray()),
                ],
            }
        );
    }

    void WaitForRematch()
    {
        foreach (
            Pilot pilot in simulatedPilots.Where(pilot =>
                pilot.WantsRematch && room.Now >= pilot.AnswersAt && !HasConfirmed(pilot.Seat, MatchWords.Again)
            )
        )
            room.SetSeatValue(pilot.Seat, MatchWords.Again, state.id);
        // Do not wait for simulated players who want no rematch.
        bool isAgreed = room.Seats.TrueForAll(seat =>
            HasConfirmed(seat, MatchWords.Again)
            || simulatedPilots.Exists(pilot => pilot.Seat == seat && !pilot.WantsRematch)
        );
        if (room.Now < state.until && !isAgreed)
            return;
        foreach (Pilot pilot in simulatedPilots.FindAll(pilot => !HasConfirmed(pilot.Seat, MatchWords.Again)))
            Dismiss(pilot);
        foreach (
            Room.Seat seat in room.Seats.FindAll(seat =>
                IsReal(seat) && (seat.Visitor == null || !HasConfirmed(seat, MatchWords.Again))
            )
        )
            free(seat);
        // A friend who did not answer in time may still return by the code, before simulated players fill the room.
        (lastRealCount, nextArrival) = (
            isAgreed ? room.Seats.Count(IsReal) : 0,
            room.Now + SimulatedOpponents.NextArrival(isFirst: true)
        );
        Open();
        Gather();
    }
}
