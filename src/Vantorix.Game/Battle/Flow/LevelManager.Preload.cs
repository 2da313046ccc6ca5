using System.Collections;

namespace Vantorix.Game;

public partial class LevelManager
{
    /// <summary>Loads the mode's waves, and two seconds later lets the first one come.</summary>
    public IEnumerator PreloadLevel(GamePlayMode gameMode, float delayShowLoading, Action? loadCompletedCallback)
    {
        preloadCompleted = false;
        yield return Wait.Seconds(delayShowLoading);
        if (gameMode == GamePlayMode.Campaign)
            PreloadCampaign();
        yield return Wait.Seconds(LoadDoneDelay);
        preloadCompleted = true;
        loadCompletedCallback?.Invoke();
    }

    void PreloadCampaign()
    {
        bool hasBoss = LevelLibrary.IsBossLevel(level);
        for (int wave = 1; wave <= waveLength - (hasBoss ? 1 : 0); wave++)
            HandleLoadLevel($"Level{level}-{wave}", false);
        if (!hasBoss)
            return;
        string boss = $"DataBossCampaign/LevelBoss{level}-{GameManager.difficultLevelCampaign + 1}";
        if (Templates.Exists(boss))
            HandleLoadLevel(boss, true);
        else
            waveLength--;
    }

    /// <summary>One wave by the name of its template. What is missing is skipped when its turn comes, so that the others keep their places.</summary>
    public void HandleLoadLevel(string levelPaths, bool isBossLevel)
    {
        currentLevelPath = levelPaths;
        GameObject? wave = WaveTemplates.Create(levelPaths);
        levelWaveObjs.Add(wave);
        if (wave == null)
        {
            Log.Error($"There is no wave \"{levelPaths}\": it is skipped");
            spawnEnemys.Add(null);
            return;
        }
        waveIds.Add(levelPaths);
        BaseSpawner? spawner = wave.Get<BaseSpawner>();
        spawnEnemys.Add(spawner);
        if (spawner == null)
            wave.SetActive(false);
    }

    void OnLoadDone() => ShowWave();

    void ShowWave()
    {
        coutWave = waveIndex + 1;
        assignedWaveObj = waveIndex < levelWaveObjs.Count ? levelWaveObjs[waveIndex] : null;
        nextWaveSpawed = assignedWaveObj == null;
        enableStartingFirstWave = true;
    }
}
