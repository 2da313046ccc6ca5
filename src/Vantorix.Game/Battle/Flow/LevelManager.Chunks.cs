using System.Collections;

namespace Vantorix.Game;

/// <summary>Modes with very many waves load them in chunks during the battle.</summary>
public partial class LevelManager
{
    // How many waves a chunk has.
    internal const int TournamentChunkSize = 20;
    internal const int SurvivalChunkSize = 25;

    internal const int TournamentWaves = 1000;

    /// <summary>Chunk sizes for the first two stages of the endless mode.</summary>
    static readonly int[] FirstStageChunkSizes = [10, 15];

    /// <summary>Chunk size for the current stage of the endless mode.</summary>
    int endlessChunkSize = 20;

    /// <summary>Number of waves loaded so far, and thus the index of the next one to load.</summary>
    public int LoadedWaveCount;
    public bool HasGeneratedEndlessWaves;
    public bool HasEndlessBegun;

    void ReadEndlessChunkSize()
    {
        int stage = EndlessLevelGenerator.StageNumber;
        if (stage <= FirstStageChunkSizes.Length)
            endlessChunkSize = FirstStageChunkSizes[stage - 1];
    }

    /// <summary>
    /// Loads the next chunk once all loaded waves are played. Returns false if there is nothing to load.
    /// </summary>
    bool TryLoadNextChunk()
    {
        bool areAllPlayed = !HasWaveStarted && LoadedWaveCount == WaveIndex;
        if (LoadedWaveCount == 0 || !areAllPlayed || LoadedWaveCount >= StreamedWaveCount)
            return false;
        Log.Info("Loading more waves");
        Mode.LoadWaves(this, areFirst: false);
        return true;
    }

    /// <summary>Number of waves that the mode loads in chunks.</summary>
    static int StreamedWaveCount => Mode.StreamedWaveCount;

    /// <summary>Loads up to <paramref name="size"/> more waves.</summary>
    /// <param name="getWave">Returns the template of the wave at an index, and whether it is a boss.</param>
    void LoadWaves(int size, Func<int, (string Name, bool IsBoss)> getWave)
    {
        int end = Math.Min(LoadedWaveCount + size, StreamedWaveCount);
        for (int index = LoadedWaveCount; index < end; index++)
        {
            (string name, bool isBoss) = getWave(index);
            LoadWave(name, isBoss);
        }
        LoadedWaveCount = Math.Max(LoadedWaveCount, end);
    }

    /// <summary>Loads the next waves of an endless run. The first call also generates all waves of its stage.</summary>
    /// <param name="isResumed">Whether a saved run goes on.</param>
    public IEnumerator PreloadEndlessLevel(bool isResumed, Action? onLoaded)
    {
        HasPreloaded = false;
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        if (!HasGeneratedEndlessWaves)
            BeginEndlessStage(run, isResumed);
        WaveCount = run.Waves.Count + 1;
        LoadWaves(endlessChunkSize, index => (run.Waves[index].LevelName, run.Waves[index].IsBossWave));
        yield return Wait.Seconds(LoadDoneDelay);
        HasPreloaded = true;
        onLoaded?.Invoke();
    }

    /// <summary>
    /// Generates the waves of the stage, and goes to the first one to play. The run can be saved from now on, so its
    /// entry fee and its boosters are marked as used.
    /// </summary>
    void BeginEndlessStage(EndlessLevelGenerator run, bool isResumed)
    {
        HasGeneratedEndlessWaves = true;
        run.GenerateWavesOnce(EndlessLevelGenerator.StageNumber, isResumed);
        PaidEntry.MarkAsUsed();
        if (!isResumed)
            SavedEndlessRun.ClearUsedBoosters();
        SavedEndlessRun.MarkUsedBoosters();
        WaveIndex = run.ShownWaveIndex;
        if (WaveIndex > 0)
            SkipPlayedWaves();
        if (!isResumed)
            GrantSkippedPower(WaveIndex);
    }

    /// <summary>
    /// Gives a run that starts at a later wave the firepower that the skipped waves would have brought.
    /// </summary>
    static void GrantSkippedPower(int skipped)
    {
        const int WavesPerPowerLevel = 3;
        int ship = PlayerShip.Instance.GetCurrentShip();
        int power = Math.Min(skipped / WavesPerPowerLevel, WeaponPower.GetCap(ship));
        if (power <= PlayerShip.Instance.GetWeaponPower())
            return;
        PlayerShip.Instance.SetShipAndPower(ship, power);
        PowerDisplay.Refresh();
    }

    /// <summary>Adds empty waves in place of those that are over, so that the others have the right index.</summary>
    void SkipPlayedWaves()
    {
        LoadedWaveCount = WaveIndex;
        for (int i = 0; i < WaveIndex; i++)
            AddWave(null, isBoss: false);
    }

    public void PreloadTournament(int chunkSize)
    {
        TournamentLevelGenerator run = TournamentLevelGenerator.Instance;
        run.SetPowerRange(Mode.EnemyStrength);
        run.GenerateWaves();
        WaveCount = TournamentWaves;
        LoadWaves(chunkSize, index => (run.Waves[index].WaveName, run.Waves[index].BossHealth != 0));
    }

    public void PreloadMatchWaves(int chunkSize)
    {
        MatchWave[] waves = MatchLevelGenerator.Instance.Waves;
        WaveCount = waves.Length;
        LoadWaves(chunkSize, index => (MatchLevelGenerator.GetWaveName(waves[index]), waves[index].IsBoss));
    }
}
