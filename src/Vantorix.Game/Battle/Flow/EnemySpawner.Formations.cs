namespace Vantorix.Game;

// Spawns the formations of a wave one after another, so that there are always enough enemies but never too many.
public partial class EnemySpawner
{
    /// <summary>Whether each formation sways gently instead of standing still.</summary>
    public bool ShouldSway;

    /// <summary>The axes on which each formation moves as a whole instead of swaying: "x", "y" or "xy".</summary>
    public string SweepAxes = "";

    WaveFormation[] formations = [];
    int calledCount;
    float timeSinceCall;

    public override bool IsFullySpawned => hasStartedSpawning && unspawnedCount == 0;

    /// <summary>With a special enemy in the wave, fewer light enemies are sent.</summary>
    public override int OutriderThreshold
    {
        get
        {
            if (!hasStartedSpawning)
                return PreWaveThreshold;
            return Data.SpecialEnemy != null ? Math.Min(4, base.OutriderThreshold) : base.OutriderThreshold;
        }
    }

    void PrepareFormations()
    {
        int lastFormation = Data.Flights.Select(static flight => flight.FormationIndex).DefaultIfEmpty().Max();
        formations = [.. Enumerable.Range(0, lastFormation + 1).Select(MakeFormation)];
        calledCount = IsExtraWave ? formations.Length : 1;
        timeSinceCall = 0;
    }

    WaveFormation MakeFormation(int index)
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

    Transform TransformOf(int formation) => formations[formation].Transform;

    /// <summary>Calls the next formation when few enemies are left, or when the player takes too long.</summary>
    void CallNextFormation()
    {
        if (
            !hasStartedSpawning
            || calledCount >= formations.Length
            || BattleManager.State != BattleManager.BattleState.Playing
        )
            return;
        timeSinceCall += Time.Delta;
        // The spawner itself also counts until its last formation has spawned.
        int enemiesLeft = WaveTracker.Count - 1;
        bool areFewLeft = formations[calledCount - 1].UnspawnedCount <= 0 && enemiesLeft <= Data.NextFormationThreshold;
        if (areFewLeft || timeSinceCall >= Data.NextFormationDelay)
        {
            calledCount++;
            timeSinceCall = 0;
        }
    }
}
