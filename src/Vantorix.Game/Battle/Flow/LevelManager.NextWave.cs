namespace Vantorix.Game;

/// <summary>
/// Shows the next wave. Each mode has a method that makes the wave the current one, announces its boss, and sets the
/// boss's strength. The wave starts a moment later, see <see cref="AnnounceWave"/>.
/// </summary>
public partial class LevelManager
{
    /// <summary>Number of endless waves shown so far.</summary>
    public int ShownEndlessWaves;

    /// <summary>Campaign level of the last boss in an endless run.</summary>
    public static int EndlessBossLevel;

    /// <summary>Shows the next wave in modes that do nothing special before it.</summary>
    internal void ShowNextWave()
    {
        UpdateWaveNumberAndMusic();
        MakeWaveCurrent();
    }

    /// <summary>
    /// Makes the wave at <see cref="WaveIndex"/> the current one. A missing wave counts as started, so that it is over
    /// at once.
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
    static void AnnounceBossOfLevel(int level, int difficulty) =>
        BossNameView.ShowCampaignBoss(level / BossRecord.LevelsPerBoss, difficulty);

    /// <summary>Updates the number of the wave, and changes the music every ten waves.</summary>
    public void UpdateWaveNumberAndMusic()
    {
        WaveNumber = WaveIndex + 1;
        if (WaveNumber != 1 && WaveNumber % 10 == 1)
            BattleScreen.Instance?.PlayBattleMusic();
    }

    public void ShowCampaignWave()
    {
        UpdateWaveNumberAndMusic();
        bool isLastWave = WaveNumber == WaveCount;
        // The boss of level 1 has no name to announce, only a portrait.
        if (isLastWave && LevelLibrary.BossOf(Level) == LevelLibrary.FirstBoss)
            BossAnnouncement.Begin(BossBook.PortraitOf(LevelLibrary.FirstBoss));
        if (GameContext.Instance.IsTutorial)
        {
            ShowTutorialWave();
            return;
        }
        // Bosses have no spawner.
        bool isBossWave =
            isLastWave && LevelLibrary.IsBossLevel(Level) && WaveIndex < Spawners.Count && Spawners[WaveIndex] == null;
        if (isBossWave)
            AnnounceBossOfLevel(Level, CurrentBattle.CampaignDifficultyIndex + 1);
        MakeWaveCurrent();
        AchievementManager.CampaignWavesPassed++;
        AchievementManager.Save();
        if (isBossWave)
            ScaleCampaignBoss();
    }

    /// <summary>Adapts the boss to the player's skill, and makes it weaker after several defeats in a row.</summary>
    void ScaleCampaignBoss()
    {
        if (ServerAnnouncements.ShouldAdaptToPlayerSkill && BattleManager.Instance.Mode.IsCampaign)
            ScaleBoss(ServerAnnouncements.DifficultySettings.SettingsFor(Level, PlayerSegments.GetSkill(Level)));
        if (LosingStreakHelp.Adjustments is { } adjustments)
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
        UpdateWaveNumberAndMusic();
        if (WaveNumber == WaveCount && WaveIndex < ListedWaves.Length)
        {
            int bossLevel = ReadBossLevel(ListedWaves[WaveIndex]);
            AnnounceBossOfLevel(bossLevel, EventBossDifficulty(bossLevel));
        }
        MakeWaveCurrent();
        if (BattleManager.Instance.Mode.EnemyPalette is { } palette && CurrentWave?.Get<BossVariant>() is { } boss)
        {
            boss.Palette = palette;
            EaseBoss(EventLevels.BossShare(CurrentBattle.Level));
            boss.CreateOrUpdateBoss();
        }
    }

    public void ShowMiniBossWave()
    {
        bool isFirstOrLast = WaveIndex == 0 || WaveIndex == WaveCount - 1;
        BossNameView.ShowMiniBoss(MiniBossOrder[WaveIndex], isOneOfMany: !isFirstOrLast);
        MakeWaveCurrent();
        if (CurrentWave?.Get<BossVariant>() is { } boss)
            boss.BreathElement = MiniBossStages.ElementOf(MiniBossOrder[WaveIndex]);
        SetBossHealth(
            MiniBossStages.HealthOf(MiniBossStage, WaveIndex),
            MiniBossStages.BulletSpeedOf(MiniBossStage),
            isShared: false,
            ownHealthFactor: 0
        );
        if (MiniBossStages.EasierSettingsFor(MiniBossStage) is { } adjustments)
            ScaleBoss(adjustments);
    }

    public void ShowRushBoss()
    {
        if (RushBoss is { } boss)
        {
            if (BossRushState.BossKind == BossKind.MiniBoss)
                BossNameView.ShowMiniBoss(boss.Number);
            else
                BossNameView.ShowCampaignBoss(boss.Number, difficulty: 1);
        }
        MakeWaveCurrent();
        int health = BossRushState.HealthByLevel.ElementAtOrDefault(BossRushState.Level - 1);
        if (health > 0)
            SetBossHealth(health, bulletSpeedFactor: 1, isShared: true, ownHealthFactor: 0);
    }

    public void ShowTournamentWave()
    {
        MakeWaveCurrent();
        if (TournamentLevelGenerator.Instance.Waves.ElementAtOrDefault(WaveIndex) is not { BossHealth: not 0 } wave)
            return;
        EaseBossByOrder(TournamentLevelGenerator.BossesBefore(WaveIndex));
        SetBossHealth(wave.BossHealth, bulletSpeedFactor: 0, isShared: false, ownHealthFactor: 0);
    }
}
