namespace Vantorix.Game;

// Spawns the formations of a wave one after another, so that there are always enough enemies but never too many.
public partial class EnemySpawner
{
    /// <summary>Whether each formation sways gently instead of standing still.</summary>
    public bool ShouldSway;

    /// <summary>The axes on which each formation moves as a whole instead of swaying: "x", "y" or "xy".</summary>
    public string SweepAxes = "";

    WaveFormation[] formations = [];

    /// <summary>Number of formations whose enemies may spawn.</summary>
    int calledCount;
    float timeSinceCall;

    public override bool IsFullySpawned => hasStartedSpawning && unspawnedCount == 0;

    public override int ReinforcementThreshold
    {
        get
        {
            const int MaxBesideSpecialEnemy = 4;
            if (!hasStartedSpawning)
                return PreWaveThreshold;
            return Data.SpecialEnemy != null
                ? Math.Min(MaxBesideSpecialEnemy, base.ReinforcementThreshold)
                : base.ReinforcementThreshold;
        }
    }

    void PrepareFormations()
    {
        int lastFormation = Data.Flights.Select(static flight => flight.FormationIndex).DefaultIfEmpty().Max();
        formations = [.. Enumerable.Range(0, lastFormation + 1).Select(CreateFormation)];
        calledCount = IsMiniWave ? formations.Length : 1;
        timeSinceCall = 0;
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

    bool IsCalled(int formation) => formation < calledCount;

    Transform GetTransform(int formation) => formations[formation].Transform;

    /// <summary>Calls the next formation when few enemies are left, or when the player takes too long.</summary>
    void CallNextFormation()
    {
        bool areAllCalled = calledCount >= formations.Length;
        if (!hasStartedSpawning || areAllCalled || BattleManager.State != BattleState.Playing)
            return;
        timeSinceCall += Time.Delta;
        // Until its last formation has spawned, the spawner itself is also in the tracker.
        int enemiesLeft = WaveTracker.Count - 1;
        bool hasLastSpawned = formations[calledCount - 1].UnspawnedCount <= 0;
        bool areFewLeft = hasLastSpawned && enemiesLeft <= Data.NextFormationThreshold;
        if (areFewLeft || timeSinceCall >= Data.NextFormationDelay)
        {
            calledCount++;
            timeSinceCall = 0;
        }
    }
}
