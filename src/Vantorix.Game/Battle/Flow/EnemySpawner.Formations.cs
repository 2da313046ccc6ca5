namespace Vantorix.Game;

// Spawns the formations of a wave one after another, so that there are always enough enemies but never too many.
public partial class EnemySpawner
{
    /// <summary>Whether each formation sways gently instead of standing still.</summary>
    public bool ShouldSway;

    /// <summary>The axes on which each formation moves as a whole instead of swaying: "x", "y" or "xy".</summary>
    public string SweepAxes = "";

    WaveFormation[] formations = [];

    /// <summary>Number of formations that have started, so that their enemies may spawn.</summary>
    int startedFormationCount;

    /// <summary>Seconds since the last of them started.</summary>
    float timeSinceStart;

    public override bool IsFullySpawned => hasStartedSpawning && unspawnedCount == 0;

    public override int ReinforcementThreshold
    {
        get
        {
            // Beside a special enemy, the field must not get too full.
            const int MaxThresholdWithSpecialEnemy = 4;
            if (!hasStartedSpawning)
                return PreWaveThreshold;
            return Data.SpecialEnemy != null
                ? Math.Min(MaxThresholdWithSpecialEnemy, base.ReinforcementThreshold)
                : base.ReinforcementThreshold;
        }
    }

    void PrepareFormations()
    {
        int lastFormation = Data.Flights.Select(static flight => flight.FormationIndex).DefaultIfEmpty().Max();
        formations = [.. Enumerable.Range(0, lastFormation + 1).Select(CreateFormation)];
        startedFormationCount = IsExtraWave ? formations.Length : 1;
        timeSinceStart = 0;
    }

    WaveFormation CreateFormation(int index)
    {
        WaveFormation formation = new GameObject("Formation", parent: Transform).Add<WaveFormation>();
        formation.UnspawnedCount = Data.Flights.Count(flight => flight.FormationIndex == index);
        formation.Enabled = ShouldSway && SweepAxes == "";
        if (SweepAxes != "")
        {
            FormationSweep sweep = formation.GameObject.Add<FormationSweep>();
            sweep.CanMoveSideways = SweepAxes.Contains('x');
            sweep.CanMoveVertically = SweepAxes.Contains('y');
        }
        return formation;
    }

    bool HasFormationStarted(int formation) => formation < startedFormationCount;

    Transform GetTransform(int formation) => formations[formation].Transform;

    /// <summary>Starts the next formation when few enemies are left, or when the player takes too long.</summary>
    void StartNextFormationIfDue()
    {
        bool haveAllStarted = startedFormationCount >= formations.Length;
        if (!hasStartedSpawning || haveAllStarted || BattleManager.State != BattleState.Playing)
            return;
        timeSinceStart += Time.Delta;
        // While there are more formations to come, the spawner itself is in the tracker, too, and does not count.
        int enemiesLeft = WaveTracker.Count - 1;
        bool hasLastSpawned = formations[startedFormationCount - 1].UnspawnedCount <= 0;
        bool areFewLeft = hasLastSpawned && enemiesLeft <= Data.NextFormationThreshold;
        if (areFewLeft || timeSinceStart >= Data.NextFormationDelay)
        {
            startedFormationCount++;
            timeSinceStart = 0;
        }
    }
}
