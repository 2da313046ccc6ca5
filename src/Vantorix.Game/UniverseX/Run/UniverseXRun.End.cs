namespace Vantorix.Game;

// End of a run: records, coins and reports.
public sealed partial class UniverseXRun
{
    /// <summary>Coins for a run in which no wave was beaten.</summary>
    static readonly float[] MinCoinsByChapter = [14.909f, 26.666f, 38, 56, 79, 97, 153.333f, 176];

    /// <summary>Additional coins for each wave that was beaten.</summary>
    static readonly float[] CoinsPerWaveByChapter =
    [
        1.747f,
        3.125f,
        4.453f,
        6.5625f,
        9.258f,
        11.367f,
        17.96875f,
        20.625f,
    ];

    /// <summary>Duration of the run in seconds.</summary>
    public int ElapsedSeconds { get; private set; }

    /// <summary>Counted from 1.</summary>
    public int Wave { get; private set; }

    /// <summary>Duration of each wave that is over.</summary>
    readonly List<float> waveSeconds = [];

    /// <summary>When the current wave began, in seconds since the start of the run.</summary>
    int waveStartSeconds;

    void SetWave(int wave)
    {
        if (wave > 1)
            waveSeconds.Add(ElapsedSeconds - waveStartSeconds);
        Wave = wave;
        waveStartSeconds = ElapsedSeconds;
        RunScreen?.ShowWave(wave);
    }

    /// <summary>Returns the coins for a run in which the given number of waves was beaten.</summary>
    public static int CalculateCoins(int chapter, int waves, float bonusPercent)
    {
        int index = chapter - 1;
        return (int)((MinCoinsByChapter[index] + CoinsPerWaveByChapter[index] * waves) * (1 + bonusPercent / 100));
    }

    void EndRun(bool isWin)
    {
        SetStep(RunStep.Over);
        waveSeconds.Add(ElapsedSeconds - waveStartSeconds);
        string? token = BattleReports.BindingToken;
        int chapter = Mode.Run.ChapterNumber;
        // A wave counts as soon as it is beaten, even if the next one has not started.
        int wavesBeaten = isWin ? Wave : Math.Max(Wave, LevelManager.CurrentOrNextWave) - 1;
        ReportResult(isWin, wavesBeaten, token);
        bool isNewRecord = IsNewRecord(wavesBeaten);
        if (isNewRecord)
        {
            Mode.SetHighestWave(wavesBeaten, chapter);
            Mode.SetBestTime(ElapsedSeconds, chapter);
        }
        int coins = CalculateCoins(chapter, wavesBeaten, Ship.RunCoinBonusPercent);
        QuestManager.Instance?.AddDailyQuestProgress(QuestManager.FlyModeOfTheDay, 1);
        UniverseXWallet.AddCoins(coins, TransactionSource.UniX_Game, token);
        ProgressSync.RequestSave(canWait: false, isForced: false, SaveUploadReason.UnixChapterStats);
        UniverseXSkillManager.Instance?.RemoveAllSkills();
        Mode.Run.WaveIds.Clear();
        if (RunScreen != null && !World.IsQuitting)
            UniverseXResultScreen.Show(
                new UniverseXResultScreen.RunResult(isNewRecord, wavesBeaten, ElapsedSeconds, coins, isWin)
            );
    }

    bool IsNewRecord(int wavesBeaten)
    {
        UniverseXChapter best = Mode.Run.Chapter;
        if (wavesBeaten == best.HighestWave)
            return ElapsedSeconds < best.BestSeconds;
        return wavesBeaten > best.HighestWave;
    }

    void ReportResult(bool isWin, int wavesBeaten, string? token)
    {
        int storedChapter = Mode.Run.Chapter.StoredNumber;
        if (!Mode.Run.Chapter.IsComplete)
        {
            if (isWin)
            {
                AnalyticsManager.Instance.ReportUniverseWin(storedChapter);
            }
            else
            {
                AnalyticsManager.Instance.ReportUniverseLoss(storedChapter);
                AnalyticsManager.Instance.ReportUniverseLossWave(storedChapter, wavesBeaten);
            }
        }
        if (!ProfileChangeLog.IsEnabled || UniverseXSkillManager.Instance is not { } skills)
            return;
        UniverseRunReport report = new()
        {
            IsWon = isWin,
            Chapter = storedChapter,
            Wave = Wave,
            WaveIds = [.. Mode.Run.WaveIds.Take(waveSeconds.Count)],
            WaveSeconds = [.. waveSeconds],
            Hp = Ship.CurrentHealth,
            MaxHp = Ship.MaxHealth,
            Weapon = (int)Ship.Weapon,
            ActiveSkills = [.. skills.PlayerActiveSkills.Select(static skill => skill.Id)],
            ActiveSkillLevels = [.. skills.PlayerActiveSkills.Select(static skill => skill.SkillLevel)],
            PassiveSkills = [.. skills.PlayerPassiveSkills.Select(static skill => skill.Id)],
            PassiveSkillLevels = [.. skills.PlayerPassiveSkills.Select(static skill => skill.SkillLevel)],
        };
        ProfileChangeLog.Instance.LogUniverseBattleEnd(report, token);
    }
}
