using System.Collections;

namespace Vantorix.Game;

// The way of a wave:
// 1. It is loaded before its turn: its object is created, but stays inactive (LoadWave).
// 2. It is shown: it becomes the current wave, and its boss is announced (the Show methods, UpdateCurrentWave).
// 3. Its number is announced (AnnounceWave).
// 4. It is started two seconds later: its object is activated, and the enemies come (StartWave).
// 5. It is over when its object is destroyed. The next wave is shown a second later (FinishWave).
public partial class LevelManager
{
    internal const string BossFolder = "BossWaves/LevelBoss";

    /// <summary>Lets the mode create its waves in the next frame.</summary>
    internal IEnumerator LoadWaves(Action? onLoaded)
    {
        AreWavesLoaded = false;
        yield return null;
        Mode.CreateWaves(this);
        yield return Wait.Seconds(LoadDoneDelay);
        AreWavesLoaded = true;
        onLoaded?.Invoke();
    }

    /// <summary>Called when the first waves are loaded. Lets the mode begin.</summary>
    internal void OnLoadDone()
    {
        BattleDrops.ShipGapStart = (float)Time.UnscaledNow;
        Mode.OnWavesLoaded(this);
    }

    internal void CreateCampaignWaves()
    {
        int? bossNumber = LevelLibrary.FindBoss(Level);
        bool hasBoss = bossNumber != null;
        string bossTemplate = BossCatalog.GetWavePath(bossNumber ?? 0, CurrentBattle.CampaignDifficulty);
        // If its boss is missing, the level ends after the wave before it.
        if (hasBoss && !Templates.Exists(bossTemplate))
        {
            hasBoss = false;
            WaveCount--;
        }
        ForEachWave(wave =>
        {
            bool isBoss = hasBoss && wave == WaveCount;
            LoadWave(isBoss ? bossTemplate : $"Level{Level}-{wave}", isBoss);
        });
    }

    /// <summary>Calls a method with the number of each wave, from 1.</summary>
    internal void ForEachWave(Action<int> load)
    {
        for (int wave = 1; wave <= WaveCount; wave++)
            load(wave);
    }

    /// <summary>
    /// Loads one wave by the name of its template. If it is missing, the others keep their index, and it is skipped
    /// when its turn comes.
    /// </summary>
    public void LoadWave(string template, bool isBoss)
    {
        GameObject? wave = WaveTemplates.Create(template);
        if (wave != null)
            WaveIds.Add(template);
        else
            Log.Error($"There is no wave \"{template}\", so it is skipped.");
        AddWave(wave, isBoss);
    }

    /// <summary>
    /// Adds a wave and deactivates it. A wave with a spawner deactivates itself, once the spawner has read its data.
    /// </summary>
    internal void AddWave(GameObject? wave, bool isBoss)
    {
        BaseSpawner? spawner = wave?.Get<BaseSpawner>();
        WaveObjects.Add(wave);
        Spawners.Add(spawner);
        if (wave == null || spawner != null)
            return;
        if (!isBoss)
        {
            foreach (Transform child in wave.Transform.Children.ToArray())
                child.GameObject.SetActive(false);
        }
        else if (wave.GetInChildren<BossController>(true)?.Transform.Parent is { } holder)
        {
            holder.GameObject.SetActive(false);
        }
        wave.SetActive(false);
    }

    /// <summary>
    /// Makes the wave at <see cref="WaveIndex"/> the current one. A missing wave counts as started, so that it is over
    /// at once.
    /// </summary>
    internal void UpdateCurrentWave()
    {
        WaveNumber = WaveIndex + 1;
        CurrentWave = WaveIndex < WaveObjects.Count ? WaveObjects[WaveIndex] : null;
        bool isMissing = CurrentWave == null && WaveIndex < WaveCount && WaveObjects.Count > 0;
        HasWaveStarted = isMissing;
        CanStartWaves = true;
    }

    /// <summary>
    /// Updates the number of the wave, and changes the music every ten waves. Call this before <see
    /// cref="UpdateCurrentWave"/> if the number decides how the wave is shown.
    /// </summary>
    public void UpdateWaveNumberAndMusic()
    {
        WaveNumber = WaveIndex + 1;
        if (WaveNumber != 1 && WaveNumber % 10 == 1)
            BattleScreen.Instance?.PlayBattleMusic();
    }

    /// <summary>Announces the boss of a campaign level.</summary>
    internal static void AnnounceLevelBoss(int level, int difficulty) =>
        BossNameView.ShowCampaignBoss(level / BossRecord.LevelsPerBoss, difficulty);

    /// <summary>Shows the next wave in modes that do nothing special before it.</summary>
    internal void ShowNextWave()
    {
        UpdateWaveNumberAndMusic();
        UpdateCurrentWave();
    }

    /// <summary>
    /// Shows the next wave of a campaign level, and announces a boss in it. Also counts the wave for the achievements.
    /// </summary>
    public void ShowCampaignWave()
    {
        UpdateWaveNumberAndMusic();
        bool isLastWave = WaveNumber == WaveCount;
        // The boss of level 1 has no name to announce, only a portrait.
        if (isLastWave && LevelLibrary.FindBoss(Level) == LevelLibrary.FirstBoss)
            BossAnnouncement.Begin(BossCatalog.GetPortrait(LevelLibrary.FirstBoss));
        if (GameContext.Instance.IsTutorial)
        {
            ShowTutorialWave();
            return;
        }
        // Bosses have no spawner.
        bool isBossWave =
            isLastWave && LevelLibrary.IsBossLevel(Level) && WaveIndex < Spawners.Count && Spawners[WaveIndex] == null;
        if (isBossWave)
            AnnounceLevelBoss(Level, CurrentBattle.CampaignDifficulty);
        UpdateCurrentWave();
        AchievementManager.CampaignWavesPassed++;
        AchievementManager.Save();
        if (isBossWave)
            ScaleCampaignBoss();
    }

    void ShowTutorialWave()
    {
        if (WaveIndex < WaveObjects.Count)
            CurrentWave = WaveObjects[WaveIndex];
        CanStartWaves = true;
    }

    /// <summary>Adapts the boss to the player's skill, and makes it weaker after several defeats in a row.</summary>
    void ScaleCampaignBoss()
    {
        if (ServerAnnouncements.ShouldAdaptToPlayerSkill)
            Boss.Scale(ServerAnnouncements.DifficultySettings.GetDifficulty(Level, PlayerSegments.GetSkill(Level)));
        if (LosingStreakHelp.Adjustments is { } adjustments)
            Boss.Scale(adjustments);
    }

    public void ShowTournamentWave()
    {
        UpdateCurrentWave();
        if (TournamentLevelGenerator.Instance.Waves.ElementAtOrDefault(WaveIndex) is not { BossHealth: not 0 } wave)
            return;
        Boss.EaseFightByOrder(TournamentLevelGenerator.CountBossesBefore(WaveNumber));
        Boss.SetHealth(wave.BossHealth);
    }

    /// <summary>Shows the next wave of a match or a race, as soon as it is loaded.</summary>
    public void ShowMatchWave()
    {
        if (!AreWavesLoaded)
        {
            CallLater(nameof(ShowMatchWave), 0.1f);
            return;
        }
        UpdateCurrentWave();
        if (MatchLevelGenerator.Instance.Waves.ElementAtOrDefault(WaveIndex) is not { IsBoss: true } boss)
            return;
        int number = boss.CampaignLevel / BossRecord.LevelsPerBoss;
        int standIn = MatchLevelGenerator.FindStandInBoss(boss);
        if (standIn > 0)
            BossNameView.ShowMiniBoss(standIn, replacedBoss: number);
        else
            BossNameView.ShowCampaignBoss(number, boss.WaveOrDifficulty);
        Boss.SetHealth(boss.BossHealth, boss.StandInSpeedFactor);
    }
}
