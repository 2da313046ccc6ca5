namespace Vantorix.Server;

/// <summary>
/// A survival race, from the first player who enters to the last one flying. Games only report how far their own player
/// is. The race decides who is out and who wins, and all games follow its clock.
/// </summary>
/// <param name="wavesJson">The waves that everybody flies.</param>
/// <param name="clock">Returns the milliseconds since the race was opened.</param>
/// <param name="createSimulated">Creates a simulated player who is not in the race yet.</param>
sealed partial class Race(
    string id,
    SurvivalRaceKind kind,
    string wavesJson,
    Func<long> clock,
    Func<Race, Racer> createSimulated
)
{
    public const long Second = 1000;
    const int PlayersPerSquad = 4;

    // A race begins with these three steps.

    /// <summary>How long it takes until the race is full.</summary>
    const long FillingTime = 9 * Second;

    /// <summary>How long games show who takes part.</summary>
    const long CountdownTime = 3 * Second;

    /// <summary>How long games have to load the battle.</summary>
    const long LoadingTime = 5 * Second;

    /// <summary>How long the race is kept after the last real player was heard.</summary>
    const long DeletionDelay = 240 * Second;

    readonly List<Racer> racers = [];

    /// <summary>When games begin to load the battle. 0 as long as the race is not full.</summary>
    long battleLoadTime;

    /// <summary>When the first wave begins.</summary>
    long firstWaveTime;

    /// <summary>Number of the current round, from 1. See <see cref="GetRoundTarget"/>.</summary>
    int round = 1;

    /// <summary>Number of the squad that was added last.</summary>
    int lastSquadId;

    public string Id => id;
    public SurvivalRaceKind Kind => kind;
    public long Now => clock();
    public SurvivalRacePhase Phase { get; private set; }

    /// <summary>Number of players in a full race.</summary>
    public int Size => kind == SurvivalRaceKind.Survival30 ? 30 : 100;
    int SquadSize => kind == SurvivalRaceKind.SurvivalSquad ? PlayersPerSquad : 1;

    /// <summary>Best first.</summary>
    public IReadOnlyList<Racer> Racers => racers;

    /// <summary>Seconds since take-off. Negative before it.</summary>
    public double SecondsFlown => (clock() - firstWaveTime) / (double)Second;

    /// <summary>
    /// Whether real players can still join. Until the race starts, each squad of real players can replace a simulated
    /// one.
    /// </summary>
    public bool HasFreeSeat
    {
        get
        {
            int realSquads = racers
                .Where(static racer => racer.IsReal)
                .Select(static racer => racer.Info.SquadId)
                .Distinct()
                .Count();
            return Phase == SurvivalRacePhase.Waiting && realSquads < Size / SquadSize;
        }
    }

    /// <summary>Whether a player is real, or flies in a squad with real players.</summary>
    bool IsInRealSquad(Racer racer) => racers.Exists(other => other.IsReal && other.Info.SquadId == racer.Info.SquadId);

    public Racer? Find(string playerId) => racers.Find(racer => racer.Info.PlayerId == playerId);

    /// <summary>
    /// Adds real players as a new squad. Simulated players fill the squad. If the race is then too large, a simulated
    /// squad is removed.
    /// </summary>
    public void Enter(IReadOnlyList<RacerInfo> players)
    {
        lastSquadId++;
        // Real players are listed first, so that friends see each other at once.
        int position = racers.FindLastIndex(IsInRealSquad) + 1;
        foreach (RacerInfo player in players)
        {
            player.SquadId = lastSquadId;
            racers.Insert(position, new(player, flight: null) { LastHeardTime = clock() });
            position++;
        }
        for (int missing = SquadSize - players.Count; missing > 0; missing--)
        {
            racers.Insert(position, CreateSimulatedRacer(lastSquadId));
            position++;
        }
        while (racers.Count > Size)
            RemoveSquad(racers.Last(racer => !IsInRealSquad(racer)).Info.SquadId);
    }

    Racer CreateSimulatedRacer(int squadId)
    {
        Racer racer = createSimulated(this);
        racer.Info.SquadId = squadId;
        return racer;
    }

    void RemoveSquad(int squadId) => racers.RemoveAll(racer => racer.Info.SquadId == squadId);

    /// <summary>
    /// Removes a real player. Once the race has started, he has lost it. Before, he loses nothing: a simulated player
    /// takes his place, or his whole squad disappears if no other real player is in it.
    /// </summary>
    public void Leave(Racer racer)
    {
        int squadId = racer.Info.SquadId;
        bool hasRealPartners = racers.Exists(other => other != racer && other.IsReal && other.Info.SquadId == squadId);
        if (Phase != SurvivalRacePhase.Waiting)
            Eliminate(racer, DefeatReason.ShipLost);
        else if (hasRealPartners)
            racers[racers.IndexOf(racer)] = CreateSimulatedRacer(squadId);
        else
            RemoveSquad(squadId);
    }

    /// <summary>
    /// Whether no real player has been heard for so long that the race can be deleted. Until then, a player who lost
    /// his connection can return and ask for it.
    /// </summary>
    public bool CanBeDeleted => !racers.Exists(racer => racer.IsReal && clock() - racer.LastHeardTime < DeletionDelay);

    /// <summary>Brings the race up to date. Called after every event and once a second.</summary>
    public void Update()
    {
        if (Phase == SurvivalRacePhase.Waiting)
            FillAndStart();
        else if (Phase == SurvivalRacePhase.Playing && SecondsFlown >= 0)
            UpdateFlight();
    }

    /// <summary>Lets simulated squads join little by little, and starts the race once it is full.</summary>
    void FillAndStart()
    {
        int expectedCount = (int)Math.Min(Size, Size * Math.Pow(clock() / (double)FillingTime, 1.2));
        while (racers.Count + SquadSize <= expectedCount)
        {
            lastSquadId++;
            for (int i = 0; i < SquadSize; i++)
                racers.Add(CreateSimulatedRacer(lastSquadId));
        }
        if (racers.Count < Size)
            return;
        Phase = SurvivalRacePhase.Playing;
        battleLoadTime = clock() + CountdownTime;
        firstWaveTime = battleLoadTime + LoadingTime;
        racers.ForEach(racer => racer.LastHeardTime = clock());
        racers.ForEach(static racer => racer.Info.Wave = 1);
    }

    /// <summary>
    /// When games will begin to load the battle. As long as the race is not full, this is an estimate.
    /// </summary>
    public long ExpectedStartTime =>
        battleLoadTime > 0 ? battleLoadTime : Math.Max(clock(), FillingTime) + CountdownTime;

    /// <summary>Returns the place of a player's squad, from 1. A squad is as good as its best player.</summary>
    public int GetPlace(Racer racer) =>
        racers.Select(static other => other.Info.SquadId).Distinct().ToList().IndexOf(racer.Info.SquadId) + 1;

    /// <summary>Returns the state of the race for the games of its players.</summary>
    /// <param name="withWaves">Whether the waves are included. A game needs them only once.</param>
    public SurvivalRaceState Describe(bool withWaves = false)
    {
        bool isPlaying = Phase == SurvivalRacePhase.Playing;
        bool hasTakenOff = SecondsFlown >= 0;
        (int requiredWave, double roundEnd) = isPlaying && !hasTakenOff ? (1, 0) : GetRoundTarget(round);
        return new()
        {
            Id = id,
            Kind = kind,
            Phase = Phase,
            BattleLoadTime = battleLoadTime,
            FirstWaveTime = firstWaveTime,
            Racers = [.. racers.Select(static racer => racer.Info)],
            FlyingCount = racers.Count(static racer => racer.IsFlying),
            RequiredWave = isPlaying ? requiredWave : 0,
            RequiredWaveTime = isPlaying ? firstWaveTime + (long)(roundEnd * Second) : 0,
            WavesJson = withWaves ? wavesJson : "",
        };
    }
}
