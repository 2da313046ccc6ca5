using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Loads the waves of each mode. They are created inactive, so that starting one only has to activate it.
/// </summary>
public partial class LevelManager
{
    const string BossFolder = "DataBossCampaign/LevelBoss";
    const int MiniBossOffset = 600;
    const int MaxMiniBosses = 20;
    const int ChallengeWaves = 15;

    public int[] listMiniBoss = [];
    public int miniBossStage;

    // The waves of the daily challenge, by its prize.
    public List<DataLevelChallenge> dataChallengeGold = [];
    public List<DataLevelChallenge> dataChallengeCrystal = [];
    public List<DataLevelChallenge> dataChallengeTicket = [];
    public List<DataLevelChallenge> dataChallengeStone = [];
    public List<DataLevelChallenge> dataChallengePiece = [];
    public readonly List<string> listLevelDailyChallenge = [];

    /// <summary>Loads the waves. The first one is shown two seconds later.</summary>
    public IEnumerator PreloadLevel(GamePlayMode gameMode, float delayShowLoading, Action? loadCompletedCallback)
    {
        preloadCompleted = false;
        yield return delayShowLoading > 0 ? Wait.Seconds(delayShowLoading) : null;
        if (gameMode == GamePlayMode.PVP && !GameContext.Instance.isTutorial)
            WaveDisplay.Instance?.ShowLoading();
        GameManager.Instance.Mode.Preload(this);
        if (gameMode == GamePlayMode.Endless)
            yield break;
        yield return Wait.Seconds(LoadDoneDelay);
        preloadCompleted = true;
        loadCompletedCallback?.Invoke();
    }

    internal void ForEachWave(Action<int> load)
    {
        for (int wave = 1; wave <= waveLength; wave++)
            load(wave);
    }

    internal void PreloadCampaign()
    {
        int? bossNumber = LevelLibrary.BossOf(level);
        bool hasBoss = bossNumber != null;
        string bossTemplate = BossBook.WaveOf(bossNumber ?? 0, GameManager.difficultLevelCampaign + 1);
        // If its boss is missing, the level ends after the wave before it.
        if (hasBoss && !Templates.Exists(bossTemplate))
        {
            hasBoss = false;
            waveLength--;
        }
        ForEachWave(wave =>
        {
            bool isBoss = hasBoss && wave == waveLength;
            HandleLoadLevel(isBoss ? bossTemplate : $"Level{level}-{wave}", isBoss);
        });
    }

    /// <summary>
    /// Loads the waves listed in the level's template. An event ends with a boss, whose entry is just a number.
    /// </summary>
    internal void PreloadListed(bool lastIsBoss) =>
        ForEachWave(wave =>
        {
            string entry = wave <= levelEvent.Length ? levelEvent[wave - 1] : "";
            bool isBoss = lastIsBoss && wave == waveLength;
            string template = isBoss ? $"{BossFolder}{entry}-{EventBossTier(BossNumber(entry))}" : "Level" + entry;
            HandleLoadLevel(template, isBoss);
        });

    static int BossNumber(string entry) => int.TryParse(entry, out int number) ? number : 0;

    static int EventBossTier(int boss) =>
        boss switch
        {
            >= 40 and <= 72 => 3,
            > 99 => 1,
            _ => 2,
        };

    internal void PreloadMiniBosses()
    {
        miniBossStage = waveLength = Math.Clamp(ItemManager.stageMiniSelect, 1, MaxMiniBosses);
        listMiniBoss = [.. Enumerable.Range(1, miniBossStage)];
        Rng.Shuffle(listMiniBoss);
        foreach (int boss in listMiniBoss)
            HandleLoadLevel(BossBook.WaveOfMiniBoss(boss), true);
    }

    static BossInfo? RushBoss => RushState.listBossRush.ElementAtOrDefault(RushState.bossRushNum - 1);

    internal void PreloadBossRush()
    {
        if (RushBoss is not { } boss)
            return;
        bool isMiniBoss = RushState.bossRushType == BossRushType.MiniBoss;
        int bossLevel = isMiniBoss ? MiniBossOffset + boss.index : 4 * boss.index;
        HandleLoadLevel($"{BossFolder}{bossLevel}-1", true);
    }

    internal void PreloadChallenge()
    {
        List<DataLevelChallenge> pool = ItemManager.typeChallenge switch
        {
            TypeChallenge.Gold => dataChallengeGold,
            TypeChallenge.Crystal => dataChallengeCrystal,
            TypeChallenge.Ticket => dataChallengeTicket,
            TypeChallenge.Stone => dataChallengeStone,
            _ => dataChallengePiece,
        };
        listLevelDailyChallenge.AddRange(
            pool.Take(ChallengeWaves).Select(static entry => Rng.Range(0, 2) == 0 ? entry.random1 : entry.random2)
        );
        for (int i = 0; i < listLevelDailyChallenge.Count; i++)
        {
            int wave = i + 1;
            bool isBoss = wave is 8 or 15 || listLevelDailyChallenge.Count == 1;
            HandleLoadLevel((isBoss ? BossFolder : "Level") + listLevelDailyChallenge[i], isBoss);
        }
    }

    /// <summary>
    /// Loads one wave by the name of its template. A missing wave keeps its index and is skipped when its turn comes,
    /// so that the others stay in place.
    /// </summary>
    public void HandleLoadLevel(string levelPaths, bool isBossLevel)
    {
        string rushVariant = levelPaths + "_BR";
        bool useRushVariant = GameManager.Instance.bossRush && Templates.Exists(rushVariant);
        GameObject? wave = WaveTemplates.Create(useRushVariant ? rushVariant : levelPaths);
        if (wave != null)
            waveIds.Add(levelPaths);
        else
            Log.Error($"There is no wave \"{levelPaths}\", so it is skipped.");
        AddWave(wave, isBossLevel);
    }

    public void HandleLoadHero(string levelPath)
    {
        GameObject? wave = WaveTemplates.Create(levelPath);
        if (wave == null)
            Log.Error("Data Level Terra Mode Null" + levelPath);
        AddWave(wave, false);
    }

    /// <summary>
    /// Adds a wave and deactivates it. A wave with a spawner deactivates itself, once the spawner has read its data.
    /// </summary>
    internal void AddWave(GameObject? wave, bool isBossLevel)
    {
        BaseSpawner? spawner = wave?.Get<BaseSpawner>();
        levelWaveObjs.Add(wave);
        spawners.Add(spawner);
        if (wave == null || spawner != null)
            return;
        if (!isBossLevel)
        {
            foreach (Transform child in wave.Transform.Children.ToArray())
                child.GameObject.SetActive(false);
        }
        else if (wave.GetInChildren<MGBossController>(true)?.Transform.Parent is { } holder)
        {
            holder.GameObject.SetActive(false);
        }
        wave.SetActive(false);
    }

    void OnLoadDone()
    {
        GameContext.Instance.lastSpawnShipTime = (float)Time.UnscaledNow;
        switch (mPlayMode)
        {
            case GamePlayMode.Endless:
                ShowEndlessModeWave(false);
                break;
            case GamePlayMode.PVP:
                PvPGameFlowHandler.OnBattleLoaded();
                break;
            case GamePlayMode.Survival or GamePlayMode.BossWorld or GamePlayMode.ClanBoss:
                break;
            default:
                // The tutorial shows its waves itself.
                if (!GameContext.Instance.isTutorial)
                    GameManager.Instance.Mode.Show(this);
                break;
        }
    }
}

/// <summary>One wave of the daily challenge, picked at random from the first two.</summary>
public sealed class DataLevelChallenge
{
    public string random1 { get; set; } = "";
    public string random2 { get; set; } = "";
    public string random3 { get; set; } = "";
}
