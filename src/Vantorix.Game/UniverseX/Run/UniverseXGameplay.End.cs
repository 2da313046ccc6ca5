namespace Vantorix.Game;

// End of a run: records, coins and reports.
public sealed partial class UniverseXGameplay
{
    static readonly float[] CHAPTER_MIN_COIN = [14.909f, 26.666f, 38, 56, 79, 97, 153.333f, 176];
    static readonly float[] CHAPTER_WAVE_COIN = [1.747f, 3.125f, 4.453f, 6.5625f, 9.258f, 11.367f, 17.96875f, 20.625f];

    const int RunQuest = 9;

    /// <summary>Duration of the run in seconds.</summary>
    public int Seconds { get; private set; }

    /// <summary>Counted from 1.</summary>
    public int Wave { get; private set; }

    readonly List<float> waveTimes = [];
    int waveBegun;

    void SetWave(int wave)
    {
        if (wave > 1)
            waveTimes.Add(Seconds - waveBegun);
        (Wave, waveBegun) = (wave, Seconds);
        UI?.ShowWave(wave);
    }

    /// <summary>Returns the coins for a run in which the given number of waves was beaten.</summary>
    public static int CoinsFor(int chapter, int waves, float bonusPercent) =>
        (int)((CHAPTER_MIN_COIN[chapter] + CHAPTER_WAVE_COIN[chapter] * waves) * (1 + bonusPercent / 100));

    void EndRun(bool isWin)
    {
        SetStep(STEP.Over);
        waveTimes.Add(Seconds - waveBegun);
        string? token = GameManager.Instance.BindingToken;
        // A wave counts as soon as it is beaten, even if the next one has not started.
        int chapter = Mode.CurrentChapter,
            passed = isWin ? Wave : Math.Max(Wave - 1, LevelManager.GetWaveIndex());
        Report(isWin, passed, token);
        ChapterDataSO record = Mode.ChapterDataSO;
        bool isBest = passed > record.HighestWave || (passed == record.HighestWave && Seconds < record.BestTime);
        if (isBest)
        {
            Mode.SetHighestWave(passed, chapter);
            Mode.SetBestTime(Seconds, chapter);
        }
        int coins = CoinsFor(chapter, passed, Ship.BonusGold);
        NewQuestManager.instance?.AddDailyQuestProgress(RunQuest, 1);
        UniverseXManager.AddXCoin(coins, TransactionSource.UniX_Game, token);
        SyncGameManager.SaveBatchData(false, false, SendSaveReason.UnixChapterStats);
        UniverseXCallSkill.Instance?.RemoveAllSkills();
        Mode.WaveDataIds.Clear();
        if (UI != null && !World.IsQuitting)
            UIUniverseXEndgame.Show(new UIUniverseXEndgame.Data(isBest, passed, Seconds, coins, isWin));
    }

    void Report(bool isWin, int passed, string? token)
    {
        int chapter = Mode.CurrentChapter;
        if (!Mode.ChapterDataSO.IsComplete)
        {
            if (isWin)
                AnalyticsManager.Instance.UniverseXWin(chapter);
            else
                AnalyticsManager.Instance.UniverseXLose(chapter);
            if (!isWin)
                AnalyticsManager.Instance.UniverseXLoseWave(chapter, passed);
        }
        if (!UpdateProfileBehaviour.ENABLED || UniverseXCallSkill.Instance is not { } host)
            return;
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
            [.. host.PlayerActiveSkills.Select(static skill => skill.Id)],
            [.. host.PlayerActiveSkills.Select(static skill => skill.SkillLevel)],
            [.. host.PlayerPassiveSkills.Select(static skill => skill.Id)],
            [.. host.PlayerPassiveSkills.Select(static skill => skill.SkillLevel)],
            DecodeData.Get(GAMESTATE.LEVEL, 1),
            ItemManager.GetDayTotalPlay(),
            token
        );
    }
}
