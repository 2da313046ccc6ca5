using System.Collections;

namespace Vantorix.Game;

/// <summary>Loads the mode's level into the scene. The level's object carries the <see cref="LevelManager"/>.</summary>
public partial class GameManager
{
    const int FullLives = 3;

    public GameObject? clanBoss;
    public MGBossController? clanBossController;

    public void LoadLevel()
    {
        if (MGBossTest.instance.IsAlive())
            return;
        // Modes with their own difficulty must not inherit that of the last campaign level.
        if (!isCampaign && !isUniverseX)
            difficultLevelCampaign = 0;
        Mode.Load(this);
        // Only in a resumed run can a revive have been used already.
        revivedInLevel &= countSave > 0;
        if (TrapSchedule.Of(this) != null)
            EnableTraps();
    }

    /// <summary>
    /// Creates a level from its template. If the template is missing, it logs an error and the battle has no waves.
    /// </summary>
    internal static GameObject? Load(string path)
    {
        revivedInLevel = false;
        if (!Templates.Exists(path))
        {
            Log.Error("Data not exist: " + path);
            return null;
        }
        return Templates.Create(path);
    }

    internal void EnableTraps() => trapManager ??= new GameObject("Traps").Add<TrapManager>();

    internal void LoadCampaignLevel()
    {
        revivedInLevel = false;
        // The tutorial loads its level later, together with its ship.
        if (GameContext.Instance.isTutorial)
            return;
        AnalyticsManager.Instance.PlayMode(ModePlay.Camgpaign);
        CreateLevel(Math.Max(1, levelScene));
    }

    /// <summary>
    /// Creates a campaign level. It needs no template of its own, because its waves are defined in the level library.
    /// </summary>
    public static void CreateLevel(int level)
    {
        string name = "Level" + level;
        if (Templates.Exists(name))
        {
            Templates.Create(name);
            return;
        }
        GameObject levelObject = new(name, active: false);
        LevelManager levelManager = levelObject.Add<LevelManager>();
        levelManager.level = level;
        levelManager.waveLength = LevelLibrary.WaveCount(level);
        GameObject lucky = new("Lucky", parent: levelObject.Transform);
        lucky.Transform.Position = new Vector2(0, 5);
        lucky.Add<SpawnLucky>();
        levelObject.Add<Outriders>();
        levelObject.SetActive(true);
    }

    /// <summary>
    /// Creates a level with <paramref name="count"/> waves, for modes that generate the waves themselves.
    /// </summary>
    /// <param name="riders">
    /// The light enemies that cross the field before a given wave; null if the mode sends its own.
    /// </param>
    internal static void CreateWaves(int level, int count, Func<int, WaveData>? riders = null)
    {
        GameObject levelObject = new("Waves", active: false);
        LevelManager levelManager = levelObject.Add<LevelManager>();
        levelManager.level = level;
        levelManager.waveLength = count;
        if (riders != null)
            levelObject.Add<Outriders>().riders = riders;
        levelObject.SetActive(true);
    }

    internal static void LoadBossLevel()
    {
        MGDebugHotkey? debugPanel = MGDebugHotkey.instance;
        string path = debugPanel?.BossPath() ?? $"DataBossCampaign/LevelBoss{levelScene}-{difficultLevelBoss}";
        GameObject? boss = Load(path);
        debugPanel?.OnFinishBossLoad(boss);
        if (boss?.Get<MGBossVariant>() is { } variant)
            SpeedUpBoss(variant, difficultLevelBoss);
    }

    /// <summary>
    /// Makes the boss faster at each difficulty, so that players who fight only the boss notice more than its higher
    /// health.
    /// </summary>
    static void SpeedUpBoss(MGBossVariant boss, int difficulty)
    {
        const float IncreasePerDifficulty = 0.1f;
        float factor = 1 + IncreasePerDifficulty * (difficulty - 1);
        boss.animSpeedMult *= factor;
        boss.bulletSpeedMult *= factor;
        boss.ApplyDifficult();
    }

    internal void LoadEventLevel()
    {
        goldMake = 0;
        Log.Info("levelScene:" + levelScene);
        Load("DataEvent/Level" + levelScene);
    }

    internal static void LoadDailyChallenge()
    {
        if (ItemManager.typeChallenge != TypeChallenge.Gold)
        {
            bool hasDroppedBefore = DailyChallenge.Of(ItemManager.typeChallenge).HasDropped;
            int luckyWave = hasDroppedBefore ? ItemManager.ChooseRewardWaveDailyChallenge() : Rng.Range(1, 3);
            ItemManager.listLuckyWave.Add(luckyWave);
            Log.Info("Lucky Wave===============" + luckyWave);
        }
        Load("LevelDailyChallenge");
    }

    internal void LoadEndlessMode()
    {
        bool isResumed = GetGameMode() == GamePlayMode.Endless && SavedEndlessRun.Exists;
        endlessLife = isResumed ? SavedEndlessRun.Lives : FullLives;
        if (survival)
            endlessLife = 1;
        countSave = isResumed ? SavedEndlessRun.ReviveOffers : 0;
        if (isTournament)
        {
            AchievementManager.timeJoinTournament++;
            AchievementManager.UpdateData();
        }
        groupLife?.UpdateLife(endlessLife);
        if (!LevelManager.instanceExists)
            CreateLevel(1);
        StartRoutine(LoadEndlessLevel(1));
        AnalyticsManager.Instance.PlayMode(ModePlay.EndLess);
    }

    /// <summary>
    /// Starts or resumes an endless run. Only the endless mode resumes the saved run; other modes must leave it alone.
    /// </summary>
    IEnumerator LoadEndlessLevel(float delay)
    {
        yield return Wait.Seconds(delay);
        difficultLevelCampaign = 0;
        if (isTournament)
            revivedInLevel = false;
        if (GetGameMode() == GamePlayMode.Endless && SavedEndlessRun.Exists)
        {
            UpdateSaveEndlessState();
            SavedEndlessRun.Exists = false;
            LevelManager.Instance.StartLastEndless();
            yield break;
        }
        LevelManager.Instance.StartEndless();
    }
}
