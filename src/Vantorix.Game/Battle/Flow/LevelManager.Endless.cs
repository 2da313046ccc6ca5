using System.Collections;

namespace Vantorix.Game;

/// <summary>Waves of the modes that go on until the ship is lost.</summary>
public partial class LevelManager
{
    const int MaxSpinsPerDay = GameNumbers.MAX_VIDEO_INGAME;
    const float SpinDelay = 2;

    public void StartEndless() => Begin(fromLastSave: false);

    public void StartLastEndless() => Begin(fromLastSave: true);

    void Begin(bool fromLastSave)
    {
        if (mPlayMode != GamePlayMode.Endless)
        {
            ShowEndlessWave();
            return;
        }
        if (endlessModePreloaded)
            return;
        endlessModePreloaded = true;
        StartRoutine(PreloadEndlessLevel(GamePlayMode.Endless, fromLastSave, OnLoadDone));
    }

    public void ShowEndlessWave()
    {
        if (mPlayMode == GamePlayMode.Endless)
            ShowEndlessModeWave(true);
        else if (mPlayMode == GamePlayMode.Tournament)
            ShowTournamentWave();
        else if (!preloadCompleted)
            Invoke(nameof(ShowEndlessWave), 0.1f);
        else
            ShowPvPWave();
    }

    public void ShowEndlessModeWave(bool checkWin)
    {
        if (checkWin && EndStage())
            return;
        if (startEndlessWaveCount > 1 && EndlessLevelGenerator.Instance.IsMineGameDue(waveIndex))
            StartRoutine(PlayMineGame());
        else
            ShowSpinOrNextWave();
    }

    /// <summary>Ends the stage if its last wave is over; otherwise returns false.</summary>
    internal static bool EndStage()
    {
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        if (!run.IsReachMileStone(EndlessLevelGenerator.GetSaveMileStone - 1))
            return false;
        SavedEndlessRun.Exists = false;
        run.SaveMileStone();
        run.ResetHighestWave();
        run.ResetWaveIndex();
        run.EnableGenerateLevel();
        GameManager.Instance.ShowEndLessStageWin();
        return true;
    }

    static bool CanSpin() =>
        MGEncryptedData.GetInt(SaveKeys.SPIN_ENDLESS_SUCCESS) < MaxSpinsPerDay
        && FreeGifts.AreOpen()
        && MGPlayerAI.instance is not { Enabled: true }
        && CheckShowSpinEndless();

    void OfferSpin()
    {
        if (GameManager.state == GameManager.State.Playing)
            UISpinEndless.Show(ShowNextEndlessWave);
        else
            ShowNextEndlessWave();
    }

    /// <summary>
    /// Shows the next wave, or first offers a spin of the wheel if it is a boss. The prize is meant for the boss fight,
    /// so nothing else comes in between.
    /// </summary>
    void ShowSpinOrNextWave()
    {
        if (startEndlessWaveCount > 1 && EndlessLevelGenerator.Instance.ShowSpinEndless(waveIndex) && CanSpin())
            Invoke(OfferSpin, SpinDelay);
        else
            ShowNextEndlessWave();
    }

    /// <summary>Some bosses are preceded by a target that only mines can hurt.</summary>
    IEnumerator PlayMineGame()
    {
        GameObject circle = Templates.Create("Hell/Circle");
        yield return Wait.Until(() => !circle.IsAlive());
        ShowSpinOrNextWave();
    }

    /// <summary>
    /// Decides at random whether to offer a spin: more likely the longer ago the last spin was, and the fewer offers
    /// were skipped.
    /// </summary>
    public static bool CheckShowSpinEndless()
    {
        DateTime now = TrustedTime.Instance.Now;
        double secondsLeft = (ItemManager.ReadTimestamp(SaveKeys.COUNT_DOWN_SPINENDLESS, now) - now).TotalSeconds;
        int skipped = ItemManager.turnSkipEndless;
        int percent =
            secondsLeft <= 0 ? Math.Max(10, 100 - 30 * skipped) : Math.Max(5, 50 - 15 * skipped - (int)secondsLeft / 5);
        return Rng.Range(0, 100) < percent;
    }

    public void ShowNextEndlessWave()
    {
        EndlessLevelGenerator run = EndlessLevelGenerator.Instance;
        if (waveIndex >= run.levels.Count)
            return;
        if (startEndlessWaveCount++ > 0)
            OnlineQuestManager.AddProgress((int)TypeBattleQuest.ENDLESS_QUEST, 1);
        EndlessWave wave = run.GetNextWave(waveIndex);
        if (wave.isBossWave)
        {
            idBossEndless = wave.level;
            NameBossView.Show(wave.level / 4, 1, -1);
        }
        AssignWave();
        if (!wave.isBossWave)
            return;
        // Count the bosses since the start of this run, or else a player who starts at a late wave would be stuck at
        // the same hard boss for ever.
        IEnumerable<EndlessWave> playedWaves = run.levels.Take(waveIndex).Skip(EndlessLevelGenerator.PaidWaves);
        MakeBossEasier(playedWaves.Count(static played => played.isBossWave));
        ChangeBossHP(wave.hp, 0, false, 0);
    }

    public void ShowPvPWave()
    {
        AssignWave();
        if (PvPLevelGenerator.Instance.Levels.ElementAtOrDefault(waveIndex) is not { B: true } boss)
            return;
        int standIn = PvPLevelGenerator.StandInOf(boss);
        NameBossView.Show(boss.L / 4, boss.W, standIn);
        ChangeBossHP(boss.H, boss.S, false, 0);
    }
}
