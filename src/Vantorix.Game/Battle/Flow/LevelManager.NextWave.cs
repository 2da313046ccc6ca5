namespace Vantorix.Game;

/// <summary>Shows the next wave: what each mode does before it starts.</summary>
public partial class LevelManager
{
    /// <summary>For <see cref="BossNameView"/>: the boss is one of the campaign.</summary>
    const int NoNewerBoss = -1;

    /// <summary>Number of endless waves shown so far.</summary>
    public int ShownEndlessWaves;

    /// <summary>Campaign level of the last boss in an endless run.</summary>
    public static int EndlessBossLevel;

    internal void ShowNextWave()
    {
        CountWaveAndChangeMusic();
        MakeWaveCurrent();
    }

    /// <summary>
    /// Makes the wave at <see cref="WaveIndex"/> the current one. A missing wave counts as already over.
    /// </summary>
    internal void MakeWaveCurrent()
    {
        WaveNumber = WaveIndex + 1;
        CurrentWave = WaveIndex < WaveObjects.Count ? WaveObjects[WaveIndex] : null;
        bool isMissing = CurrentWave == null && WaveIndex < WaveCount && WaveObjects.Count > 0;
        HasWaveStarted = isMissing;
        CanStartWaves = true;
    }

    /// <summary>Announces the boss of a campaign level.</summary>
    /// <param name="difficulty">Counted from 1.</param>
    static void ShowNameOfBoss(int level, int difficulty) =>
        BossNameView.Show(level / BossRecord.LevelsPerBoss, difficulty, NoNewerBoss);

    /// <summary>Changes the music every ten waves.</summary>
    public void CountWaveAndChangeMusic()
    {
        WaveNumber = WaveIndex + 1;
        if (WaveNumber != 1 && WaveNumber % 10 == 1)
            BattleScreen.Instance?.PlayBattleMusic();
    }

    public void ShowCampaignWave()
    {
        CountWaveAndChangeMusic();
        if (WaveNumber == WaveCount && LevelLibrary.BossOf(Level) == LevelLibrary.FirstBoss)
            BossAnnouncement.Begin(BossBook.PortraitOf(LevelLibrary.FirstBoss));
        if (GameContext.Instance.IsTutorial)
        {
            ShowTutorialWave();
            return;
        }
        bool isBossWave =
            WaveNumber == WaveCount
            && LevelLibrary.IsBossLevel(Level)
            && WaveIndex < Spawners.Count
            && Spawners[WaveIndex] == null;
        if (isBossWave)
            ShowNameOfBoss(Level, BattleManager.CampaignDifficultyIndex + 1);
        MakeWaveCurrent();
        AchievementManager.CampaignWavesPassed++;
        AchievementManager.Save();
        if (isBossWave && GameState.AreDifficultiesRemote && BattleManager.Instance.IsCampaign)
            ScaleBoss(GameState.DifficultySettings.SettingsFor(Level, PlayerSegments.GetSkill(Level)));
        if (isBossWave && LosingStreakHelp.Adjustments is { } adjustments)
            ScaleBoss(adjustments);
    }

    public void ShowTutorialWave()
    {
        if (WaveIndex < WaveObjects.Count)
            CurrentWave = WaveObjects[WaveIndex];
        CanStartWaves = true;
    }

    public void ShowEventWave()
    {
        CountWaveAndChangeMusic();
        if (WaveNumber == WaveCount && WaveIndex < ListedWaves.Length)
        {
            int bossLevel = BossNumber(ListedWaves[WaveIndex]);
            ShowNameOfBoss(bossLevel, EventBossTier(bossLevel));
        }
        MakeWaveCurrent();
        if (BattleManager.Instance.Mode.EnemyPalette is { } palette && CurrentWave?.Get<BossVariant>() is { } boss)
        {
            boss.Palette = palette;
            EaseBoss(EventLevels.BossShare(BattleManager.PlayedLevel));
            boss.CreateOrUpdateBoss();
        }
    }

    public void ShowMiniBossWave()
    {
        bool isFirstOrLast = WaveIndex == 0 || WaveIndex == WaveCount - 1;
        BossNameView.Show(0, 0, MiniBossOrder[WaveIndex], isOneOfMany: !isFirstOrLast);
        MakeWaveCurrent();
        if (CurrentWave?.Get<BossVariant>() is { } boss)
            boss.BreathElement = MiniBossLadder.ElementOf(MiniBossOrder[WaveIndex]);
        SetBossHealth(
            MiniBossLadder.HealthOf(MiniBossStage, WaveIndex),
            MiniBossLadder.BulletSpeedOf(MiniBossStage),
            false,
            0
        );
        if (MiniBossLadder.EasingAt(MiniBossStage) is { } adjustments)
            ScaleBoss(adjustments);
    }

    public void ShowRushBoss()
    {
        if (RushBoss is { } boss)
        {
            if (RushState.BossKind == BossRushType.MiniBoss)
                BossNameView.Show(0, 0, boss.Number);
            else
                BossNameView.Show(boss.Number, 1, NoNewerBoss);
        }
        MakeWaveCurrent();
        int health = RushState.HealthByLevel.ElementAtOrDefault(RushState.Level - 1);
        if (health > 0)
            SetBossHealth(health, 1, true, 0);
    }

    public void ShowTournamentWave()
    {
        MakeWaveCurrent();
        if (TournamentLevelGenerator.Instance.Waves.ElementAtOrDefault(WaveIndex) is not { BossHP: not 0 } wave)
            return;
        EaseBossByOrder(TournamentLevelGenerator.BossesBefore(WaveIndex));
        SetBossHealth(wave.BossHP, 0, false, 0);
    }
}
