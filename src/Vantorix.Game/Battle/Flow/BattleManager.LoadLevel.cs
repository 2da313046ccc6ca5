using System.Collections;

namespace Vantorix.Game;

/// <summary>Loads the mode's level into the scene. The level's object carries the <see cref="LevelManager"/>.</summary>
public partial class BattleManager
{
    const int FullLives = 3;

    public GameObject? ClanBoss;
    public BossController? ClanBossController;

    public void LoadLevel()
    {
        if (BossTest.Instance.Exists())
            return;
        // Modes with their own difficulty must not inherit that of the last campaign level.
        if (!Mode.IsCampaign && !Mode.IsUniverseX)
            CurrentBattle.CampaignDifficultyIndex = 0;
        Mode.LoadLevel(this);
        // Without an offer, no revive can have been used. Only a resumed run starts with one.
        if (ReviveOffersMade <= 0)
            HasRevivedInLevel = false;
        if (TrapSchedule.Of(this) != null)
            EnableTraps();
    }

    /// <summary>
    /// Creates a level from its template. If the template is missing, it logs an error and the battle has no waves.
    /// </summary>
    internal static GameObject? LoadLevelTemplate(string path)
    {
        HasRevivedInLevel = false;
        if (!Templates.Exists(path))
        {
            Log.Error($"The level {path} does not exist.");
            return null;
        }
        return Templates.Create(path);
    }

    internal void EnableTraps() => TrapManager ??= new GameObject("Traps").Add<TrapManager>();

    internal void LoadCampaignLevel()
    {
        HasRevivedInLevel = false;
        // The tutorial loads its level later, together with its ship.
        if (GameContext.Instance.IsTutorial)
            return;
        AnalyticsManager.Instance.ReportModeChoice(ReportedMode.Camgpaign);
        CreateLevel(Math.Max(1, CurrentBattle.Level));
    }

    /// <summary>Creates a campaign level. Few have a template, because the level library defines their waves.</summary>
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
        levelManager.Level = level;
        levelManager.WaveCount = LevelLibrary.WaveCount(level);
        GameObject prizeCarriers = new("Lucky", parent: levelObject.Transform);
        prizeCarriers.Transform.Position = new Vector2(0, 5);
        prizeCarriers.Add<PrizeCarrierSpawner>();
        levelObject.Add<ReinforcementSender>();
        levelObject.SetActive(true);
    }

    /// <summary>
    /// Creates a level with <paramref name="count"/> waves, for modes that generate the waves themselves.
    /// </summary>
    /// <param name="reinforcements">
    /// The light enemies that cross the field before a given wave; null if the mode sends its own.
    /// </param>
    internal static void CreateWaves(int level, int count, Func<int, WaveData>? reinforcements = null)
    {
        GameObject levelObject = new("Waves", active: false);
        LevelManager levelManager = levelObject.Add<LevelManager>();
        levelManager.Level = level;
        levelManager.WaveCount = count;
        if (reinforcements != null)
            levelObject.Add<ReinforcementSender>().GroupForWave = reinforcements;
        levelObject.SetActive(true);
    }

    internal static void LoadBossLevel()
    {
        DevPanel? debugPanel = DevPanel.Instance;
        string path =
            debugPanel?.Boss.ChooseTemplate()
            ?? $"DataBossCampaign/LevelBoss{CurrentBattle.Level}-{CurrentBattle.BossDifficulty}";
        GameObject? boss = LoadLevelTemplate(path);
        debugPanel?.Boss.ActivateLoadedBoss(boss);
        if (boss?.Get<BossVariant>() is { } variant)
            SpeedUpBoss(variant, CurrentBattle.BossDifficulty);
    }

    /// <summary>
    /// Makes the boss faster at each difficulty, so that players who fight only the boss notice more than its higher
    /// health.
    /// </summary>
    static void SpeedUpBoss(BossVariant boss, int difficulty)
    {
        const float IncreasePerDifficulty = 0.1f;
        float factor = 1 + IncreasePerDifficulty * (difficulty - 1);
        boss.AnimationSpeedFactor *= factor;
        boss.BulletSpeedFactor *= factor;
        boss.CreateOrUpdateBoss();
    }

    internal void LoadEventLevel()
    {
        BattleEarnings.Gold = 0;
        Log.Info($"Loading event level {CurrentBattle.Level}");
        LoadLevelTemplate("DataEvent/Level" + CurrentBattle.Level);
    }

    internal static void LoadDailyChallenge()
    {
        if (CurrentChallenge.Prize != ChallengePrize.Gold)
        {
            // The first reward of its kind comes early.
            bool hasDroppedBefore = DailyChallenge.Of(CurrentChallenge.Prize).HasEverDroppedPrize;
            int luckyWave = hasDroppedBefore ? CampaignRecords.DrawChallengeRewardWave() : GameRandom.Range(1, 3);
            CurrentChallenge.LuckyWaves.Add(luckyWave);
            Log.Info($"The reward of the daily challenge drops in wave {luckyWave}.");
        }
        LoadLevelTemplate("LevelDailyChallenge");
    }

    internal void LoadEndlessMode()
    {
        bool isResumed = GetModeId() == BattleModeId.Endless && SavedEndlessRun.Exists;
        LivesLeft = isResumed ? SavedEndlessRun.Lives : FullLives;
        if (Mode.IsSurvival)
            LivesLeft = 1;
        ReviveOffersMade = isResumed ? SavedEndlessRun.ReviveOfferCount : 0;
        if (Mode.IsTournament)
        {
            AchievementManager.TournamentsJoined++;
            AchievementManager.Save();
        }
        LivesRow?.ShowLives(LivesLeft);
        if (!LevelManager.HasInstance)
            CreateLevel(1);
        StartRoutine(StartEndlessRunLater(1));
        AnalyticsManager.Instance.ReportModeChoice(ReportedMode.EndLess);
    }

    /// <summary>
    /// Starts or resumes an endless run. Only the endless mode resumes the saved run; other modes must leave it alone.
    /// </summary>
    IEnumerator StartEndlessRunLater(float delay)
    {
        yield return Wait.Seconds(delay);
        CurrentBattle.CampaignDifficultyIndex = 0;
        if (Mode.IsTournament)
            HasRevivedInLevel = false;
        if (GetModeId() == BattleModeId.Endless && SavedEndlessRun.Exists)
        {
            ResumeEndlessRun();
            SavedEndlessRun.Exists = false;
            LevelManager.Instance.ResumeEndless();
            yield break;
        }
        LevelManager.Instance.StartEndless();
    }
}
