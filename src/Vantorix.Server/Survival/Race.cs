namespace Vantorix.Server;

/// <summary>
/// A survival race, from the first player who enters to the last one flying. It alone decides the order, who has fallen
/// and who wins, whereas games report only how far their own player is. All games go by its clock.
/// </summary>
/// <param name="clock">Returns the milliseconds since the race was opened.</param>
/// <param name="createSimulated">Creates a simulated player who is not in the race yet.</param>
sealed partial class Race(
    string id,
    PvPSurvivalType kind,
    string level,
    Func<long> clock,
    Func<Race, Racer> createSimulated
)
{
    public const long Second = 1000;
    const int Squad = 4;

    /// <summary>
    /// Milliseconds until all places are taken, then to show who has come, and then for games to load.
    /// </summary>
    const long Filling = 9 * Second;
    const long Counting = 3 * Second;
    const long Loading = 5 * Second;

    readonly List<Racer> racers = [];
    long beginTime;
    long takeOff;
    int lastTeam;

    public string Id => id;
    public PvPSurvivalType Kind => kind;
    public long Now => clock();
    public RoomStatus Status { get; private set; }
    public int Size => kind == PvPSurvivalType.Survival30 ? 30 : 100;
    int SquadSize => kind == PvPSurvivalType.SurvivalSquad ? Squad : 1;

    /// <summary>Best first.</summary>
    public IReadOnlyList<Racer> Racers => racers;

    /// <summary>Seconds since take-off. Negative before it.</summary>
    public double SecondsFlown => (clock() - takeOff) / (double)Second;

    /// <summary>
    /// Whether real players can still join. Until the race is full, simulated players make way for them, one squad for
    /// another.
    /// </summary>
    public bool HasFreeSeat =>
        Status == RoomStatus.WAITING
        && racers.Where(static racer => racer.IsReal).Select(static racer => racer.Card.tId).Distinct().Count()
            < Size / SquadSize;

    /// <summary>Whether a real player is in his squad.</summary>
    bool IsInRealSquad(Racer racer) => racers.Exists(mate => mate.IsReal && mate.Card.tId == racer.Card.tId);

    public Racer? Find(string player) => racers.Find(racer => racer.Card.id == player);

    /// <summary>Real players are listed first, so that friends see each other at once.</summary>
    public void Enter(IReadOnlyList<PvPSurvivalUser> squad)
    {
        int team = ++lastTeam;
        int first = racers.FindLastIndex(IsInRealSquad) + 1;
        foreach (PvPSurvivalUser card in squad)
        {
            card.tId = team;
            racers.Insert(first++, new(card, null) { HeardAt = clock() });
        }
        for (int missing = SquadSize - squad.Count; missing > 0; missing--)
            racers.Insert(first++, CreateSimulated(team));
        while (racers.Count > Size)
            Dismiss(racers.Last(racer => !IsInRealSquad(racer)).Card.tId);
    }

    Racer CreateSimulated(int team)
    {
        Racer racer = createSimulated(this);
        racer.Card.tId = team;
        return racer;
    }

    void Dismiss(int team) => racers.RemoveAll(racer => racer.Card.tId == team);

    /// <summary>A player who leaves before the start loses nothing, and afterwards he has lost the race.</summary>
    public void Leave(Racer racer)
    {
        if (Status != RoomStatus.WAITING)
            Eliminate(racer, DeadReason.WASTED);
        else if (racers.Exists(other => other != racer && other.IsReal && other.Card.tId == racer.Card.tId))
            racers[racers.IndexOf(racer)] = CreateSimulated(racer.Card.tId);
        else
            Dismiss(racer.Card.tId);
    }

    /// <summary>
    /// Whether no real player has been heard for so long that the race can be deleted. Until then, a player who lost
    /// his connection can return and ask for it.
    /// </summary>
    public bool IsForgotten => !racers.Exists(racer => racer.IsReal && clock() - racer.HeardAt < DeletionDelay);

    /// <summary>Advances the race. Called after every event and once a second.</summary>
    public void Update()
    {
        if (Status == RoomStatus.WAITING)
            Gather();
        else if (Status == RoomStatus.PLAYING && SecondsFlown >= 0)
            Advance();
    }

    /// <summary>
    /// Once all real players have fallen, the race runs ten times as fast. They are only waiting to see what the
    /// simulated members of their squad still reach.
    /// </summary>
    void Advance()
    {
        const int ExtraSeconds = 9;
        Judge();
        for (int i = 0; i < ExtraSeconds; i++)
        {
            if (Status != RoomStatus.PLAYING || Flying.Any(static racer => racer.IsReal))
                return;
            takeOff -= Second;
            Judge();
        }
    }

    void Gather()
    {
        int expected = (int)Math.Min(Size, Size * Math.Pow(clock() / (double)Filling, 1.2));
        while (racers.Count + SquadSize <= expected)
        {
            int team = ++lastTeam;
            for (int i = 0; i < SquadSize; i++)
                racers.Add(CreateSimulated(team));
        }
        if (racers.Count < Size)
            return;
        Status = RoomStatus.PLAYING;
        beginTime = clock() + Counting;
        takeOff = beginTime + Loading;
        racers.ForEach(racer => racer.HeardAt = clock());
        racers.ForEach(static racer => racer.Card.wave = 1);
    }

    public long ExpectedBegin => beginTime > 0 ? beginTime : Math.Max(clock(), Filling) + Counting;

    /// <summary>Returns the place of his squad, from 1.</summary>
    public int PlaceOf(Racer racer) =>
        racers.Select(static other => other.Card.tId).Distinct().ToList().IndexOf(racer.Card.tId) + 1;

    public PvPSurvivalRoom Describe(bool withLevel = false)
    {
        bool isPlaying = Status == RoomStatus.PLAYING;
        (int wave, double limit) = isPlaying && SecondsFlown < 0 ? (1, 0) : LimitOf(round);
        return new()
        {
            roomId = id,
            type = kind,
            roomStatus = Status,
            beginTime = beginTime,
            takeOff = takeOff,
            users = [.. racers.Select(static racer => racer.Card)],
            alive = racers.Count(static racer => racer.IsFlying),
            restrictWave = isPlaying ? wave : 0,
            restrictTime = isPlaying ? takeOff + (long)(limit * Second) : 0,
            dataLevel = withLevel ? level : "",
        };
    }
}
