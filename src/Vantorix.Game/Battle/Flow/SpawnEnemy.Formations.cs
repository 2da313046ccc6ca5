namespace Vantorix.Game;

// Spawns the formations of a wave one after another, so that there are always enough enemies but never too many.
public partial class SpawnEnemy
{
    /// <summary>Whether each formation sways gently instead of standing still.</summary>
    public bool sways;

    /// <summary>The axes on which each formation moves as a whole instead of swaying: "x", "y" or "xy".</summary>
    public string sweepAxes = "";

    WaveFormation[] formations = [];
    int calledCount;
    float timeSinceCall;

    public override bool IsFullySpawned => startCheckEnd && unspawnedCount == 0;

    /// <summary>With a special enemy in the wave, fewer light enemies are sent.</summary>
    public override int OutriderThreshold
    {
        get
        {
            if (!startCheckEnd)
                return PreWaveThreshold;
            return data.SpecialEnemy != null ? Math.Min(4, base.OutriderThreshold) : base.OutriderThreshold;
        }
    }

    void PrepareFormations()
    {
        int lastFormation = data.Flights.Select(static flight => flight.formation).DefaultIfEmpty().Max();
        formations = [.. Enumerable.Range(0, lastFormation + 1).Select(MakeFormation)];
        calledCount = isExtraWave ? formations.Length : 1;
        timeSinceCall = 0;
    }

    WaveFormation MakeFormation(int index)
    {
        WaveFormation formation = new GameObject("Formation", parent: Transform).Add<WaveFormation>();
        formation.UnspawnedCount = data.Flights.Count(flight => flight.formation == index);
        formation.Enabled = sways && sweepAxes == "";
        if (sweepAxes != "")
        {
            MoveWave sweep = formation.GameObject.Add<MoveWave>();
            sweep.moveX = sweepAxes.Contains('x');
            sweep.moveY = sweepAxes.Contains('y');
        }
        return formation;
    }

    bool IsCalled(int formation) => formation < calledCount;

    Transform TransformOf(int formation) => formations[formation].Transform;

    /// <summary>Calls the next formation when few enemies are left, or when the player takes too long.</summary>
    void CallNextFormation()
    {
        if (!startCheckEnd || calledCount >= formations.Length || GameManager.state != GameManager.State.Playing)
            return;
        timeSinceCall += Time.Delta;
        // The spawner itself also counts until its last formation has spawned.
        int enemiesLeft = WaveTracker.Count - 1;
        bool areFewLeft = formations[calledCount - 1].UnspawnedCount <= 0 && enemiesLeft <= data.NextFormationThreshold;
        if (areFewLeft || timeSinceCall >= data.NextFormationDelay)
        {
            calledCount++;
            timeSinceCall = 0;
        }
    }
}
