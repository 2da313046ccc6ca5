using System.Collections;

namespace Vantorix.Game;

/// <summary>Which waves a mode loads. They are made asleep, so that starting one only wakes it.</summary>
public partial class LevelManager
{
    const string BossFolder = "DataBossCampaign/LevelBoss";
    const int MiniBosses = 600, MostMiniBosses = 20, ChallengeWaves = 15;

    public int[] listMiniBoss = [];
    public int miniBossStage;

    // The waves of the daily challenge, by its prize.
    public List<DataLevelChallenge> dataChallengeGold = [], dataChallengeCrystal = [], dataChallengeTicket = [], dataChallengeStone = [], dataChallengePiece = [];
    public readonly List<string> listLevelDailyChallenge = [];

    /// <summary>Two seconds after the waves are loaded the first one is shown.</summary>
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
        int? number = LevelLibrary.BossOf(level);
        bool hasBoss = number != null;
        string boss = BossBook.WaveOf(number ?? 0, GameManager.difficultLevelCampaign + 1);
        // Without its boss a level ends after the wave before it.
        if (hasBoss && !Templates.Exists(boss))
            (hasBoss, waveLength) = (false, waveLength - 1);
        ForEachWave(wave =>
        {
            bool isBoss = hasBoss && wave == waveLength;
            HandleLoadLevel(isBoss ? boss : $"Level{level}-{wave}", isBoss);
        });
    }

    /// <summary>By the level's own list. An event ends with a boss, whose number stands there alone.</summary>
    internal void PreloadListed(bool lastIsBoss) => ForEachWave(wave =>
    {
        string entry = wave <= levelEvent.Length ? levelEvent[wave - 1] : "";
        bool isBoss = lastIsBoss && wave == waveLength;
        HandleLoadLevel(isBoss ? $"{BossFolder}{entry}-{EventBossTier(BossNumber(entry))}" : "Level" + entry, isBoss);
    });

    static int BossNumber(string entry) => int.TryParse(entry, out int number) ? number : 0;

    static int EventBossTier(int boss) => boss switch { >= 40 and <= 72 => 3, > 99 => 1, _ => 2 };

    internal void PreloadMiniBosses()
    {
        miniBossStage = waveLength = Math.Clamp(ItemManager.stageMiniSelect, 1, MostMiniBosses);
        listMiniBoss = [.. Enumerable.Range(1, miniBossStage)];
        Rng.Shuffle(listMiniBoss);
        foreach (int boss in listMiniBoss)
            HandleLoadLevel(BossBook.WaveOfMini(boss), true);
    }

    static BossInfo? RushBoss => RushState.listBossRush.ElementAtOrDefault(RushState.bossRushNum - 1);

    internal void PreloadBossRush()
    {
        if (RushBoss is { } boss)
            HandleLoadLevel($"{BossFolder}{(RushState.bossRushType == BossRushType.MiniBoss ? MiniBosses + boss.index : 4 * boss.index)}-1", true);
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
        listLevelDailyChallenge.AddRange(pool.Take(ChallengeWaves).Select(static entry => Rng.Range(0, 2) == 0 ? entry.random1 : entry.random2));
        for (int i = 0; i < listLevelDailyChallenge.Count; i++)
        {
            bool isBoss = i + 1 is 8 or 15 || listLevelDailyChallenge.Count == 1;
            HandleLoadLevel((isBoss ? BossFolder : "Level") + listLevelDailyChallenge[i], isBoss);
        }
    }

    /// <summary>One wave by the name of its template. What is missing is skipped when its turn comes, so that the others keep their places.</summary>
    public void HandleLoadLevel(string levelPaths, bool isBossLevel)
    {
        string rush = levelPaths + "_BR";
        GameObject? wave = WaveTemplates.Create(GameManager.Instance.bossRush && Templates.Exists(rush) ? rush : levelPaths);
        if (wave != null)
            waveIds.Add(levelPaths);
        else
            Log.Error($"There is no wave \"{levelPaths}\": it is skipped");
        TakeWave(wave, isBossLevel);
    }

    public void HandleLoadHero(string levelPath)
    {
        GameObject? wave = WaveTemplates.Create(levelPath);
        if (wave == null)
            Log.Error("Data Level Terra Mode Null" + levelPath);
        TakeWave(wave, false);
    }

    /// <summary>A spawner reads its data first, and then puts its wave to sleep by itself.</summary>
    internal void TakeWave(GameObject? wave, bool isBossLevel)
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
                PvPGameFlowHandler.HasLoaded();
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

/// <summary>A position of the daily challenge: one of two waves is played there.</summary>
public sealed class DataLevelChallenge
{
    public string random1 { get; set; } = "";
    public string random2 { get; set; } = "";
    public string random3 { get; set; } = "";
}
