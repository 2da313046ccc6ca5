using System.Collections;

namespace Vantorix.Game;

/// <summary>Modes with very many waves load them in chunks during the battle.</summary>
public partial class LevelManager
{
    // Despite their names, these are numbers of waves per chunk.
    internal const int TOURNAMENT_PRELOAD_DURATION = 20;
    internal const int SURVIVAL_PRELOAD_DURATION = 25;

    internal const int TournamentWaves = 1000;

    /// <summary>Waves per chunk in the first two endless stages; later stages load twenty at a time.</summary>
    static readonly int[] waveEndlessLoad = [10, 15];

    /// <summary>Waves per chunk in the current endless stage.</summary>
    int ENDLESS_PRELOAD_DURATION = 20;

    /// <summary>Number of waves loaded so far, and thus the index of the next one to load.</summary>
    public int lastLoadedIndex;
    public bool isEndlessLevelCreated;
    public bool endlessModePreloaded;

    void ReadChunkSize()
    {
        int milestone = EndlessLevelGenerator.GetSaveMileStone;
        if (milestone <= waveEndlessLoad.Length)
            ENDLESS_PRELOAD_DURATION = waveEndlessLoad[milestone - 1];
    }

    /// <summary>
    /// Loads the next chunk once all loaded waves are played. Returns false if there is nothing to load.
    /// </summary>
    bool LoadNextChunk()
    {
        if (lastLoadedIndex == 0 || nextWaveSpawned || lastLoadedIndex != waveIndex || lastLoadedIndex >= ChunkLimit)
            return false;
        Log.Info("Load A");
        if (mPlayMode == GamePlayMode.Endless)
            StartRoutine(PreloadEndlessLevel(mPlayMode, false, null));
        else
            StartRoutine(PreloadLevel(mPlayMode, 0, mPlayMode == GamePlayMode.PVP ? OnLoadDone : null));
        return true;
    }

    static int ChunkLimit => GameManager.Instance.Mode.StreamedWaveCount;

    /// <summary>Loads up to <paramref name="size"/> more waves.</summary>
    /// <param name="getWave">Returns the template of the wave at an index, and whether it is a boss.</param>
    void LoadWaves(int size, Func<int, (string Name, bool IsBoss)> getWave)
    {
        int end = Math.Min(lastLoadedIndex + size, ChunkLimit);
        for (int index = lastLoadedIndex; index < end; index++)
        {
            (string name, bool isBoss) = getWave(index);
            HandleLoadLevel(name, isBoss);
        }
        lastLoadedIndex = Math.Max(lastLoadedIndex, end);
    }

    public IEnumerator PreloadEndlessLevel(GamePlayMode gameMode, bool fromLastSave, Action? loadCompletedCallback)
    {
        preloadCompleted = false;
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        if (!isEndlessLevelCreated)
        {
            isEndlessLevelCreated = true;
            run.GenerateLevel(EndlessLevelGenerator.GetSaveMileStone - 1, fromLastSave);
            PaidEntry.MarkAsUsed();
            if (!fromLastSave)
                UILoadout.ClearUsedInRun();
            UILoadout.MarkUsedInRun();
            waveIndex = run.waveIndex;
            if (waveIndex > 0)
                SkipPlayedWaves();
            if (!fromLastSave)
                GrantSkippedPower(waveIndex);
        }
        waveLength = run.levels.Count + 1;
        LoadWaves(ENDLESS_PRELOAD_DURATION, index => (run.levels[index].LevelName, run.levels[index].isBossWave));
        yield return Wait.Seconds(LoadDoneDelay);
        preloadCompleted = true;
        loadCompletedCallback?.Invoke();
    }

    /// <summary>
    /// Gives a run that starts at a later wave the firepower that the skipped waves would have brought.
    /// </summary>
    static void GrantSkippedPower(int skipped)
    {
        const int WavesOfPower = 3;
        int ship = Player.Instance.GetTypeShip();
        int power = Math.Min(skipped / WavesOfPower, PlayerController.PowerCapOf(ship + 1));
        if (power <= Player.Instance.GetPower())
            return;
        Player.Instance.SetShip(ship, power);
        PlayerController.RefreshPowerDisplay();
    }

    void SkipPlayedWaves()
    {
        lastLoadedIndex = waveIndex;
        for (int i = 0; i < waveIndex; i++)
            AddWave(null, false);
    }

    public void PreloadTournament(int targetPreload)
    {
        endless = true;
        TournamentLevelGenerator run = TournamentLevelGenerator.Instance;
        run.Init(GameManager.Instance.Mode.PowerRange);
        run.GenerateLevel();
        waveLength = TournamentWaves;
        LoadWaves(targetPreload, index => (run.levels[index].levelName, run.levels[index].bossHP != 0));
    }

    public void PreloadPVPLevel(int targetPreload)
    {
        endless = true;
        PvPLevelData[] waves = PvPLevelGenerator.Instance.Levels;
        waveLength = waves.Length;
        LoadWaves(targetPreload, index => (PvPLevelGenerator.PathOf(waves[index]), waves[index].B));
    }
}
