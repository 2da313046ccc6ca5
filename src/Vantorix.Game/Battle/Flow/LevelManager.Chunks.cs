using System.Collections;

namespace Vantorix.Game;

/// <summary>Modes with very many waves load them in chunks during the battle.</summary>
public partial class LevelManager
{
    // Despite their names, these are numbers of waves per chunk.
    internal const int TournamentChunkSize = 20;
    internal const int SurvivalChunkSize = 25;

    internal const int TournamentWaves = 1000;

    /// <summary>Waves per chunk in the first two endless stages; later stages load twenty at a time.</summary>
    static readonly int[] firstStageChunkSizes = [10, 15];

    /// <summary>Waves per chunk in the current endless stage.</summary>
    int endlessChunkSize = 20;

    /// <summary>Number of waves loaded so far, and thus the index of the next one to load.</summary>
    public int LoadedWaveCount;
    public bool HasGeneratedEndlessWaves;
    public bool HasEndlessBegun;

    void ReadEndlessChunkSize()
    {
        int milestone = EndlessLevelGenerator.StageNumber;
        if (milestone <= firstStageChunkSizes.Length)
            endlessChunkSize = firstStageChunkSizes[milestone - 1];
    }

    /// <summary>
    /// Loads the next chunk once all loaded waves are played. Returns false if there is nothing to load.
    /// </summary>
    bool LoadNextChunk()
    {
        if (LoadedWaveCount == 0 || HasWaveStarted || LoadedWaveCount != WaveIndex || LoadedWaveCount >= ChunkLimit)
            return false;
        Log.Info("Load A");
        if (playMode == GamePlayMode.Endless)
            StartRoutine(PreloadEndlessLevel(playMode, false, null));
        else
            StartRoutine(PreloadWaves(playMode, 0, playMode == GamePlayMode.PVP ? OnLoadDone : null));
        return true;
    }

    static int ChunkLimit => BattleManager.Instance.Mode.StreamedWaveCount;

    /// <summary>Loads up to <paramref name="size"/> more waves.</summary>
    /// <param name="getWave">Returns the template of the wave at an index, and whether it is a boss.</param>
    void LoadWaves(int size, Func<int, (string Name, bool IsBoss)> getWave)
    {
        int end = Math.Min(LoadedWaveCount + size, ChunkLimit);
        for (int index = LoadedWaveCount; index < end; index++)
        {
            (string name, bool isBoss) = getWave(index);
            LoadWave(name, isBoss);
        }
        LoadedWaveCount = Math.Max(LoadedWaveCount, end);
    }

    public IEnumerator PreloadEndlessLevel(GamePlayMode gameMode, bool fromLastSave, Action? loadCompletedCallback)
    {
        HasPreloaded = false;
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        if (!HasGeneratedEndlessWaves)
        {
            HasGeneratedEndlessWaves = true;
            run.GenerateWavesOnce(EndlessLevelGenerator.StageNumber - 1, fromLastSave);
            PaidEntry.MarkAsUsed();
            if (!fromLastSave)
                LoadoutPopup.ClearUsedInRun();
            LoadoutPopup.MarkUsedInRun();
            WaveIndex = run.ShownWaveIndex;
            if (WaveIndex > 0)
                SkipPlayedWaves();
            if (!fromLastSave)
                GrantSkippedPower(WaveIndex);
        }
        WaveCount = run.Waves.Count + 1;
        LoadWaves(endlessChunkSize, index => (run.Waves[index].LevelName, run.Waves[index].IsBossWave));
        yield return Wait.Seconds(LoadDoneDelay);
        HasPreloaded = true;
        loadCompletedCallback?.Invoke();
    }

    /// <summary>
    /// Gives a run that starts at a later wave the firepower that the skipped waves would have brought.
    /// </summary>
    static void GrantSkippedPower(int skipped)
    {
        const int WavesOfPower = 3;
        int ship = PlayerShip.Instance.GetShipIndex();
        int power = Math.Min(skipped / WavesOfPower, PlayerController.PowerCapOf(ship + 1));
        if (power <= PlayerShip.Instance.GetWeaponPower())
            return;
        PlayerShip.Instance.SetShipAndPower(ship, power);
        PlayerController.RefreshPowerDisplay();
    }

    void SkipPlayedWaves()
    {
        LoadedWaveCount = WaveIndex;
        for (int i = 0; i < WaveIndex; i++)
            AddWave(null, false);
    }

    public void PreloadTournament(int targetPreload)
    {
        IsEndless = true;
        TournamentLevelGenerator run = TournamentLevelGenerator.Instance;
        run.SetPowerRange(BattleManager.Instance.Mode.EnemyStrength);
        run.GenerateWaves();
        WaveCount = TournamentWaves;
        LoadWaves(targetPreload, index => (run.Waves[index].WaveName, run.Waves[index].BossHP != 0));
    }

    public void PreloadPvpWaves(int targetPreload)
    {
        IsEndless = true;
        MatchWave[] waves = MatchLevelGenerator.Instance.Waves;
        WaveCount = waves.Length;
        LoadWaves(targetPreload, index => (MatchLevelGenerator.PathOf(waves[index]), waves[index].IsBoss));
    }
}
