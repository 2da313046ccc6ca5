/*
 * Times the waves of a run and settles its result. SetWave runs when a wave starts and EndRun when
 * the run ends, both through events of the mode. EndRun fixes the number of beaten waves, reports
 * the run, stores a new record, pays the coins, saves, and only then clears the run's skills and
 * wave ids, because Report still reads them.
 */
namespace Vantorix.Game;

// End of a run: records, coins and reports.
public sealed partial class UniverseXGameplay
{
    /// <summary>
    /// Both tables are indexed by chapter, counted from 0, and need an entry for each playable
    /// chapter.
    /// </summary>
    static readonly float[] CHAPTER_MIN_COIN = [14.909f, 26.666f, 38, 56, 79, 97, 153.333f, 176];
    static readonly float[] CHAPTER_WAVE_COIN = [1.747f, 3.125f, 4.453f, 6.5625f, 9.258f, 11.367f, 17.96875f, 20.625f];

    const int RunQuestId = 9;

    /// <summary>Duration of the run in seconds.</summary>
    public int Seconds { get; private set; }

    /// <summary>Counted from 1.</summary>
    public int Wave { get; private set; }

    /// <summary>
    /// Seconds per started wave, in order; EndRun adds the entry of the last one.
    /// </summary>
    readonly List<float> waveTimes = [];
    int waveStartSeconds;

    void SetWave(int wave)
    {
        // The first wave has no predecessor to time. Later, the time until the next wave starts
        // counts towards the previous one.
        if (wave > 1)
            waveTimes.Add(Seconds - waveStartSeconds);
        Wave = wave;
        waveStartSeconds = Seconds;
        UI?.ShowWave(wave);
    }

    /// <summary>Returns the coins for a run in which the given number of waves was beaten.</summary>
    public static int CoinsFor(int chapter, int waves, float bonusPercent) =>
        (int)((CHAPTER_MIN_COIN[chapter] + CHAPTER_WAVE_COIN[chapter] * waves) * (1 + bonusPercent / 100));

    void EndRun(bool isWin)
    {
        // Comes first, because this step stops the clock and makes late calls such as OnWaveDue
        // return without effect.
        SetStep(STEP.Over);
        waveTimes.Add(Seconds - waveStartSeconds);
        string? token = GameManager.Instance.BindingToken;
        int chapter = Mode.CurrentChapter;
        // A wave counts as soon as it is beaten, even if the next one has not started.
        int wavesBeaten = isWin ? Wave : Math.Max(Wave - 1, LevelManager.GetWaveIndex());
        // Must precede the new record: Report checks whether the chapter is complete, and that
        // should be its state before this run.
        Report(isWin, wavesBeaten, token);
        ChapterDataSO record = Mode.ChapterDataSO;
        bool isBest =
            wavesBeaten > record.HighestWave || (wavesBeaten == record.HighestWave && Seconds < record.BestTime);
        if (isBest)
        {
            Mode.SetHighestWave(wavesBeaten, chapter);
            Mode.SetBestTime(Seconds, chapter);
        }
        // In chapter 0, ten waves with a 50 percent bonus give (14.909 + 17.47) * 1.5 = 48.57,
        // which the cast cuts to 48.
        int coins = CoinsFor(chapter, wavesBeaten, Ship.BonusGold);
        NewQuestManager.instance?.AddDailyQuestProgress(RunQuestId, 1);
        UniverseXManager.AddXCoin(coins, TransactionSource.UniX_Game, token);
        SyncGameManager.SaveBatchData(false, false, SendSaveReason.UnixChapterStats);
        UniverseXCallSkill.Instance?.RemoveAllSkills();
        Mode.WaveDataIds.Clear();
        // The run also ends when this component is destroyed, and the UI may be gone by then.
        if (UI != null && !World.IsQuitting)
            UIUniverseXEndgame.Show(new UIUniverseXEndgame.Data(isBest, wavesBeaten, Seconds, coins, isWin));
    }

    void Report(bool isWin, int wavesBeaten, string? token)
    {
        int chapter = Mode.CurrentChapter;
        // Wins and losses are counted only until the chapter is complete; the profile report below
        // does not depend on that.
        if (!Mode.ChapterDataSO.IsComplete)
        {
            if (isWin)
            {
                AnalyticsManager.Instance.UniverseXWin(chapter);
            }
            else
            {
                AnalyticsManager.Instance.UniverseXLose(chapter);
                AnalyticsManager.Instance.UniverseXLoseWave(chapter, wavesBeaten);
            }
        }
        if (!UpdateProfileBehaviour.ENABLED || UniverseXCallSkill.Instance is not { } skills)
            return;
        // Sends the wave that was started, not the number beaten. The ids are cut to the number of
        // timed waves, so that ids and times match by position.
        UpdateProfileBehaviour.instance.OnUnixEndGame(
            GamePlayMode.UniverseX,
            isWin,
            chapter,
            Wave,
            [.. Mode.WaveDataIds.Take(waveTimes.Count)],
            [.. waveTimes],
            Ship.hp,
            Ship.MaxHp,
            (int)Ship.Weapon,
            [.. skills.PlayerActiveSkills.Select(static skill => skill.Id)],
            [.. skills.PlayerActiveSkills.Select(static skill => skill.SkillLevel)],
            [.. skills.PlayerPassiveSkills.Select(static skill => skill.Id)],
            [.. skills.PlayerPassiveSkills.Select(static skill => skill.SkillLevel)],
            DecodeData.Get(SaveKeys.LEVEL, 1),
            ItemManager.GetDayTotalPlay(),
            token
        );
    }
}
