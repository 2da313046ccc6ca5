using System.Collections;

namespace Vantorix.Game;

/// <summary>Waves of the modes that go on until the ship is lost.</summary>
public partial class LevelManager
{
    const int MaxSpinsPerDay = GameNumbers.MaxBattleGiftsPerDay;
    const float SpinDelay = 2;

    /// <summary>Number of endless waves shown so far.</summary>
    public int ShownEndlessWaves;

    /// <summary>Campaign level of the last boss in an endless run.</summary>
    public static int EndlessBossLevel;

    public void StartEndless() => Mode.StartEndless(this, isResumed: false);

    public void ResumeEndless() => Mode.StartEndless(this, isResumed: true);

    internal void BeginEndlessRun(bool isResumed)
    {
        if (HasEndlessBegun)
            return;
        HasEndlessBegun = true;
        StartRoutine(PreloadEndlessLevel(isResumed, OnLoadDone));
    }

    /// <param name="checkWin">Whether the stage ends if its last wave is over.</param>
    public void ContinueEndlessRun(bool checkWin)
    {
        if (checkWin && TryEndStage())
            return;
        if (ShownEndlessWaves > 1 && EndlessLevelGenerator.Instance.IsMineGameDue(WaveIndex))
            StartRoutine(PlayMineGame());
        else
            ShowSpinOrNextWave();
    }

    /// <summary>Ends the stage if its last wave is over; otherwise returns false.</summary>
    internal static bool TryEndStage()
    {
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        if (!run.IsLastWaveOfStage(EndlessLevelGenerator.StageNumber))
            return false;
        SavedEndlessRun.Exists = false;
        run.AdvanceStage();
        run.ResetMostPassedWaves();
        run.ResetWaveIndex();
        run.AllowNewWaves();
        BattleManager.Instance.EndlessResult.EndStage();
        return true;
    }

    static bool CanSpin() =>
        SaveData.GetInt(SaveKeys.EndlessWheelSpinsToday) < MaxSpinsPerDay
        && FreeRewards.AreEnabled()
        && PlayerBot.Instance is not { Enabled: true }
        && RollSpinOffer();

    void OfferSpin()
    {
        if (BattleManager.State == BattleState.Playing)
            EndlessWheelPopup.Show(ShowNextEndlessWave);
        else
            ShowNextEndlessWave();
    }

    /// <summary>
    /// Shows the next wave, or first offers a spin of the wheel if it is a boss. The prize is meant for the boss fight,
    /// so nothing else comes in between.
    /// </summary>
    void ShowSpinOrNextWave()
    {
        if (ShownEndlessWaves > 1 && EndlessLevelGenerator.Instance.IsBossWaveAt(WaveIndex) && CanSpin())
            CallLater(OfferSpin, SpinDelay);
        else
            ShowNextEndlessWave();
    }

    /// <summary>Plays the minigame that precedes some bosses, with a target that only mines can hurt.</summary>
    IEnumerator PlayMineGame()
    {
        GameObject circle = Templates.Create("Hell/Circle");
        yield return Wait.Until(() => !circle.Exists());
        ShowSpinOrNextWave();
    }

    /// <summary>
    /// Decides at random whether to offer a spin: more likely the longer ago the last spin was, and the fewer offers
    /// were skipped.
    /// </summary>
    public static bool RollSpinOffer()
    {
        DateTime now = TrustedTime.Instance.Now;
        double secondsLeft = (Counters.ReadTimestamp(SaveKeys.EndlessWheelCooldownEnd, now) - now).TotalSeconds;
        int skipped = SessionNotices.SkippedEndlessWheels;
        bool hasCooledDown = secondsLeft <= 0;
        int percent = hasCooledDown
            ? Math.Max(10, 100 - 30 * skipped)
            : Math.Max(5, 50 - 15 * skipped - (int)secondsLeft / 5);
        return GameRandom.Range(0, 100) < percent;
    }

    public void ShowNextEndlessWave()
    {
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        if (WaveIndex >= run.Waves.Count)
            return;
        // Each further wave means that the player has passed one.
        if (ShownEndlessWaves > 0)
            MissionTrack.AddProgress((int)MissionTrackKind.EndlessQuest, 1);
        ShownEndlessWaves++;
        EndlessWave wave = run.GoToWave(WaveIndex);
        if (wave.IsBossWave)
        {
            EndlessBossLevel = wave.CampaignLevel;
            AnnounceLevelBoss(wave.CampaignLevel, Difficulties.Normal);
        }
        UpdateCurrentWave();
        if (!wave.IsBossWave)
            return;
        // Only the bosses of this run count. Otherwise, a player who starts at a late wave would meet a hard boss at
        // once, and might never get past it.
        IEnumerable<EndlessWave> playedWaves = run.Waves.Take(WaveIndex).Skip(EndlessLevelGenerator.PaidWaves);
        Boss.EaseByOrder(playedWaves.Count(static played => played.IsBossWave));
        Boss.SetHealth(wave.BossHealth);
    }

    /// <summary>Shows the next wave of a match or a race, as soon as it is loaded.</summary>
    public void ShowMatchWave()
    {
        if (!HasPreloaded)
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
            BossNameView.ShowMiniBoss(standIn, announcedBoss: number);
        else
            BossNameView.ShowCampaignBoss(number, boss.WaveOrDifficulty);
        Boss.SetHealth(boss.BossHealth, boss.StandInSpeedFactor);
    }
}
