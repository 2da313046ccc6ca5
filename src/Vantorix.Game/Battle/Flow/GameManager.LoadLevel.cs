using System.Collections;

namespace Vantorix.Game;

/// <summary>Brings the mode's level into the scene. A level's template carries the wave sequencer.</summary>
public partial class GameManager
{
    const int FullLives = 3;

    public GameObject? clanBoss;
    public MGBossController? clanBossController;

    public void LoadLevel()
    {
        if (MGBossTest.instance.IsAlive())
            return;
        // The last campaign level's difficulty means nothing to modes that have their own.
        if (!isCampaign && !isUniverseX)
            difficultLevelCampaign = 0;
        Mode.Load(this);
        // Only in a run that goes on can a life have been taken before.
        revivedInLevel &= countSave > 0;
        if (TrapSchedule.Of(this) != null)
            SwitchTrapsOn();
    }

    /// <summary>Without its template a battle has no waves, and says so.</summary>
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

    internal void SwitchTrapsOn() => trapManager ??= new GameObject("Traps").Add<TrapManager>();

    internal void LoadCampaignLevel()
    {
        revivedInLevel = false;
        // The very first battle waits for its ship, which brings the level along.
        if (GameContext.Instance.isTutorial)
            return;
        AnalyticsManager.Instance.PlayMode(ModePlay.Camgpaign);
        BringLevel(Math.Max(1, levelScene));
    }

    /// <summary>Campaign levels need no template of their own: their waves stand in the level library.</summary>
    public static void BringLevel(int level)
    {
        string name = "Level" + level;
        if (Templates.Exists(name))
        {
            Templates.Create(name);
            return;
        }
        GameObject made = new(name, active: false);
        LevelManager sequencer = made.Add<LevelManager>();
        sequencer.level = level;
        sequencer.waveLength = LevelLibrary.WaveCount(level);
        GameObject lucky = new("Lucky", parent: made.Transform);
        lucky.Transform.Position = new Vector2(0, 5);
        lucky.Add<SpawnLucky>();
        made.Add<Outriders>();
        made.SetActive(true);
    }

    /// <summary>For modes that make their waves themselves: so many of them.</summary>
    /// <param name="riders">The light ships that cross the field before each of them; none where the mode sends its own.</param>
    internal static void BringWaves(int level, int count, Func<int, WaveData>? riders = null)
    {
        GameObject made = new("Waves", active: false);
        LevelManager sequencer = made.Add<LevelManager>();
        (sequencer.level, sequencer.waveLength) = (level, count);
        if (riders != null)
            made.Add<Outriders>().riders = riders;
        made.SetActive(true);
    }

    internal static void LoadBossLevel()
    {
        MGDebugHotkey? developers = MGDebugHotkey.instance;
        GameObject? boss = Load(developers?.BossPath() ?? $"DataBossCampaign/LevelBoss{levelScene}-{difficultLevelBoss}");
        developers?.OnFinishBossLoad(boss);
        if (boss?.Get<MGBossVariant>() is { } variant)
            Hasten(variant, difficultLevelBoss);
    }

    /// <summary>Who comes for the boss alone wants to feel the difficulty: he is quicker each time, not only tougher.</summary>
    static void Hasten(MGBossVariant boss, int difficulty)
    {
        const float Each = 0.1f;
        float more = 1 + Each * (difficulty - 1);
        (boss.animSpeedMult, boss.bulletSpeedMult) = (boss.animSpeedMult * more, boss.bulletSpeedMult * more);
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
            int lucky = MGEncryptedData.GetInt("FirstTimeDrop" + ItemManager.typeChallenge) != 0 ? ItemManager.ChooseRewardWaveDailyChallenge() : Rng.Range(1, 3);
            ItemManager.listLuckyWave.Add(lucky);
            Log.Info("Lucky Wave===============" + lucky);
        }
        Load("LevelDailyChallenge");
    }

    internal void LoadEndlessFamily()
    {
        bool isResumed = GetGameMode() == GamePlayMode.Endless && MGEncryptedData.GetInt(WaitingRun) != 0;
        endlessLife = survival ? 1 : isResumed ? MGEncryptedData.GetInt(SavedLives) : FullLives;
        countSave = isResumed ? MGEncryptedData.GetInt(SavedRevives) : 0;
        if (isTournament)
        {
            AchievementManager.timeJoinTournament++;
            AchievementManager.UpdateData();
        }
        groupLife?.UpdateLife(endlessLife);
        if (!LevelManager.instanceExists)
            BringLevel(1);
        StartRoutine(LoadEndlessLevel(1));
        AnalyticsManager.Instance.PlayMode(ModePlay.EndLess);
    }

    /// <summary>A saved run is resumed in its own mode only; other modes leave it alone.</summary>
    IEnumerator LoadEndlessLevel(float delay)
    {
        yield return Wait.Seconds(delay);
        difficultLevelCampaign = 0;
        if (isTournament)
            revivedInLevel = false;
        if (GetGameMode() == GamePlayMode.Endless && MGEncryptedData.GetInt(WaitingRun) != 0)
        {
            UpdateSaveEndlessState();
            MGEncryptedData.SetInt(WaitingRun, 0);
            LevelManager.Instance.StartLastEndless();
            yield break;
        }
        LevelManager.Instance.StartEndless();
    }
}
