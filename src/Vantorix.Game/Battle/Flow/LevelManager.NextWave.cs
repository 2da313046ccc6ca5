namespace Vantorix.Game;

/// <summary>Shows the next wave: what each mode does before it starts.</summary>
public partial class LevelManager
{
    /// <summary>Endless waves shown so far.</summary>
    public int startEndlessWaveCount;

    public static int idBossEndless;

    internal void ShowNext()
    {
        CheckChangeBackgroundMusic();
        AssignWave();
    }

    /// <summary>
    /// Makes the wave at <see cref="waveIndex"/> the current one. A missing wave counts as already over.
    /// </summary>
    internal void AssignWave()
    {
        countWave = waveIndex + 1;
        assignedWaveObj = waveIndex < levelWaveObjs.Count ? levelWaveObjs[waveIndex] : null;
        nextWaveSpawned = assignedWaveObj == null && waveIndex < waveLength && levelWaveObjs.Count > 0;
        enableStartingFirstWave = true;
    }

    /// <summary>Changes the music every ten waves.</summary>
    public void CheckChangeBackgroundMusic()
    {
        countWave = waveIndex + 1;
        if (countWave != 1 && countWave % 10 == 1)
            UIGameplay.instance?.PlayMusicBackground();
    }

    public void ShowAllCampaignWave()
    {
        CheckChangeBackgroundMusic();
        if (countWave == waveLength && LevelLibrary.BossOf(level) == LevelLibrary.FirstBoss)
            BossAnnouncement.Begin(BossBook.PortraitOf(LevelLibrary.FirstBoss));
        if (GameContext.Instance.isTutorial)
        {
            ShowTutorialWave();
            return;
        }
        bool isBossWave =
            countWave == waveLength
            && LevelLibrary.IsBossLevel(level)
            && waveIndex < spawners.Count
            && spawners[waveIndex] == null;
        if (isBossWave)
            NameBossView.Show(level / 4, GameManager.difficultLevelCampaign + 1, -1);
        AssignWave();
        AchievementManager.timesPassWaveCampaign++;
        AchievementManager.UpdateData();
        if (isBossWave && GAMESTATE.isChangeLevelOfDifficulty && GameManager.Instance.isCampaign)
            SetCampaignBossHp(GAMESTATE.dataConfig.For(level, ItemManager.GetUserSkillLevel(level)));
        if (isBossWave && LevelDifficultController.Adjustments is { } adjustments)
            SetCampaignBossHp(adjustments);
    }

    public void ShowTutorialWave()
    {
        if (waveIndex < levelWaveObjs.Count)
            assignedWaveObj = levelWaveObjs[waveIndex];
        enableStartingFirstWave = true;
    }

    public void ShowEventWave()
    {
        CheckChangeBackgroundMusic();
        if (countWave == waveLength && waveIndex < levelEvent.Length)
        {
            int bossLevel = BossNumber(levelEvent[waveIndex]);
            NameBossView.Show(bossLevel / 4, EventBossTier(bossLevel), -1);
        }
        AssignWave();
        if (GameManager.Instance.Mode.EnemyPalette is { } palette && assignedWaveObj?.Get<MGBossVariant>() is { } boss)
        {
            boss.palette = palette;
            Ease(EventLevels.BossShare(GameManager.levelScene));
            boss.ApplyDifficult();
        }
    }

    public void ShowMiniBossWave()
    {
        NameBossView.Show(0, 0, listMiniBoss[waveIndex], isOneOfMany: waveIndex > 0 && waveIndex < waveLength - 1);
        AssignWave();
        if (assignedWaveObj?.Get<MGBossVariant>() is { } boss)
            boss.breath = MiniBossLadder.BreathOf(listMiniBoss[waveIndex]);
        ChangeBossHP(
            MiniBossLadder.HealthOf(miniBossStage, waveIndex),
            MiniBossLadder.BulletSpeedOf(miniBossStage),
            false,
            0
        );
        if (MiniBossLadder.EasingAt(miniBossStage) is { } adjustments)
            SetCampaignBossHp(adjustments);
    }

    public void ShowBossRush()
    {
        if (RushBoss is { } boss)
        {
            if (RushState.bossRushType == BossRushType.MiniBoss)
                NameBossView.Show(0, 0, boss.index);
            else
                NameBossView.Show(boss.index, 1, -1);
        }
        AssignWave();
        if (RushState.bossHP.ElementAtOrDefault(RushState.bossRushLevel - 1) is > 0 and var health)
            ChangeBossHP(health, 1, true, 0);
    }

    public void ShowTournamentWave()
    {
        AssignWave();
        if (TournamentLevelGenerator.Instance.levels.ElementAtOrDefault(waveIndex) is not { bossHP: not 0 } wave)
            return;
        MakeBossEasier(TournamentLevelGenerator.BossesBefore(waveIndex));
        ChangeBossHP(wave.bossHP, 0, false, 0);
    }
}
