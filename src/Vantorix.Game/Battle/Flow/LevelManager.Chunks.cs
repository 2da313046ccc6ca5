using System.Collections;

namespace Vantorix.Game;

// Modes with very many waves load them in chunks during the battle: the first one at the start, and another one each
// time all loaded waves are over (TryLoadNextChunk). Each time, the mode calls the method below that loads its chunks.
public partial class LevelManager
{
    // How many waves a chunk has.
    internal const int TournamentChunkSize = 20;
    internal const int MatchChunkSize = 25;

    internal const int TournamentWaveCount = 1000;

    /// <summary>Chunk sizes for the first two stages of the endless mode.</summary>
    static readonly int[] FirstStageChunkSizes = [10, 15];

    /// <summary>Chunk size for the current stage of the endless mode.</summary>
    int endlessChunkSize = 20;

    /// <summary>Number of waves loaded so far, and thus the index of the next one to load.</summary>
    int loadedWaveCount;

    /// <summary>
    /// Whether the waves of the current stage of the endless mode have been generated in this battle.
    /// </summary>
    bool hasGeneratedEndlessWaves;

    void ReadEndlessChunkSize()
    {
        int stage = EndlessProgress.StageNumber;
        if (stage <= FirstStageChunkSizes.Length)
            endlessChunkSize = FirstStageChunkSizes[stage - 1];
    }

    /// <summary>
    /// Loads the next chunk once all loaded waves are played. Returns false if there is nothing to load.
    /// </summary>
    bool TryLoadNextChunk()
    {
        bool areAllPlayed = !HasWaveStarted && loadedWaveCount == WaveIndex;
        if (loadedWaveCount == 0 || !areAllPlayed || loadedWaveCount >= Mode.ChunkedWaveCount)
            return false;
        Log.Info("Loading more waves");
        Mode.LoadWaves(this, areFirst: false);
        return true;
    }

    /// <summary>Loads up to <paramref name="size"/> more waves.</summary>
    /// <param name="getWave">Returns the template of the wave at an index, and whether it is a boss.</param>
    void LoadChunk(int size, Func<int, (string Name, bool IsBoss)> getWave)
    {
        int end = Math.Min(loadedWaveCount + size, Mode.ChunkedWaveCount);
        for (int index = loadedWaveCount; index < end; index++)
        {
            (string name, bool isBoss) = getWave(index);
            LoadWave(name, isBoss);
        }
        loadedWaveCount = Math.Max(loadedWaveCount, end);
    }

    public void CreateTournamentChunk(int chunkSize)
    {
        TournamentLevelGenerator run = TournamentLevelGenerator.Instance;
        run.SetPowerRange(Mode.EnemyStrength);
        run.GenerateWaves();
        WaveCount = TournamentWaveCount;
        LoadChunk(chunkSize, index => (run.Waves[index].WaveName, run.Waves[index].BossHealth != 0));
    }

    public void CreateMatchChunk(int chunkSize)
    {
        MatchWave[] waves = MatchLevelGenerator.Instance.Waves;
        WaveCount = waves.Length;
        LoadChunk(chunkSize, index => (MatchLevelGenerator.GetWaveName(waves[index]), waves[index].IsBoss));
    }

    /// <summary>Loads the next waves of an endless run. The first call also generates all waves of its stage.</summary>
    /// <param name="isResumed">Whether a saved run goes on.</param>
    public IEnumerator LoadEndlessChunk(bool isResumed, Action? onLoaded)
    {
        AreWavesLoaded = false;
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        if (!hasGeneratedEndlessWaves)
            BeginEndlessStage(run, isResumed);
        // One more than there are, because the stage ends in TryEndStage, and not in FinishWave.
        WaveCount = run.Waves.Count + 1;
        LoadChunk(endlessChunkSize, index => (run.Waves[index].LevelName, run.Waves[index].IsBossWave));
        yield return Wait.Seconds(LoadDoneDelay);
        AreWavesLoaded = true;
        onLoaded?.Invoke();
    }

    /// <summary>
    /// Generates the waves of the stage, and goes to the first one to play. The run can be saved from now on, so its
    /// entry fee and its boosters are marked as used.
    /// </summary>
    void BeginEndlessStage(EndlessLevelGenerator run, bool isResumed)
    {
        hasGeneratedEndlessWaves = true;
        run.GenerateRun(EndlessProgress.StageNumber, isResumed);
        PaidEntry.MarkAsUsed();
        if (!isResumed)
            SavedEndlessRun.ClearUsedBoosters();
        SavedEndlessRun.MarkSelectedBoostersAsUsed();
        WaveIndex = run.ShownWaveIndex;
        if (WaveIndex > 0)
            SkipPlayedWaves();
        if (!isResumed)
            GrantSkippedPower(WaveIndex);
    }

    /// <summary>Adds empty waves in place of those that are over, so that the others have the right index.</summary>
    void SkipPlayedWaves()
    {
        loadedWaveCount = WaveIndex;
        for (int i = 0; i < WaveIndex; i++)
            AddWave(null, isBoss: false);
    }

    /// <summary>
    /// Gives a run that starts at a later wave the firepower that the skipped waves would have brought.
    /// </summary>
    static void GrantSkippedPower(int skipped)
    {
        const int WavesPerPowerLevel = 3;
        int ship = PlayerShip.Instance.GetCurrentShipNumber();
        int power = Math.Min(skipped / WavesPerPowerLevel, WeaponPower.GetCap(ship));
        if (power <= PlayerShip.Instance.GetWeaponPower())
            return;
        PlayerShip.Instance.ChangeShipAndSetPower(ship, power);
        PowerDisplay.Refresh();
    }
}
