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
        // A wave counts as soon as it is beaten, even if the next one has not started.
        int wavesBeaten = isWin ? Wave : Math.Max(Wave, LevelManager.CurrentOrNextWave) - 1;
        // The report must come first. It needs the skills, the waves, and whether the chapter was complete before.
        string? battleToken = BattleReports.BattleToken;
        ReportResult(isWin, wavesBeaten, battleToken);
        bool isNewRecord = TryStoreRecord(wavesBeaten);
        int coins = CalculateCoins(Mode.Run.ChapterNumber, wavesBeaten, Ship.RunCoinBonusPercent);
        QuestManager.Instance?.AddDailyQuestProgress(DailyQuest.FlyModeOfTheDay, 1);
        UniverseXWallet.AddCoins(coins, TransactionSource.UniX_Game, battleToken);
        ProgressSync.RequestSave(isUrgent: true, SaveUploadReason.UnixChapterStats);
        UniverseXSkillManager.Instance?.RemoveAllSkills();
        Mode.Run.WaveIds.Clear();
        if (RunScreen != null && !World.IsQuitting)
            UniverseXResultScreen.Show(
                new UniverseXResultScreen.RunResult(isNewRecord, wavesBeaten, ElapsedSeconds, coins, isWin)
            );
    }

    /// <summary>Returns whether the run was the best in its chapter so far.</summary>
    bool TryStoreRecord(int wavesBeaten)
    {
        if (!IsNewRecord(wavesBeaten))
            return false;
        Mode.SetHighestWave(wavesBeaten, Mode.Run.ChapterNumber);
        Mode.SetBestTime(ElapsedSeconds, Mode.Run.ChapterNumber);
        return true;
    }

    /// <summary>More waves are better. With the same number of waves, the shorter run is.</summary>
    bool IsNewRecord(int wavesBeaten)
    {
        UniverseXChapter best = Mode.Run.Chapter;
        if (wavesBeaten == best.HighestWave)
            return ElapsedSeconds < best.BestSeconds;
        return wavesBeaten > best.HighestWave;
    }

    void ReportResult(bool isWin, int wavesBeaten, string? battleToken)
    {
        if (!Mode.Run.Chapter.IsComplete)
            CountResult(isWin, wavesBeaten);
        if (ProfileChangeLog.IsEnabled && UniverseXSkillManager.Instance is { } skills)
            ProfileChangeLog.Instance.LogUniverseBattleEnd(CreateReport(isWin, skills), battleToken);
    }

    static void CountResult(bool isWin, int wavesBeaten)
    {
        int chapter = Mode.Run.Chapter.StoredNumber;
        if (isWin)
        {
            AnalyticsManager.Instance.ReportUniverseWin(chapter);
            return;
        }
        AnalyticsManager.Instance.ReportUniverseLoss(chapter);
        AnalyticsManager.Instance.ReportUniverseLossWave(chapter, wavesBeaten);
    }

    UniverseRunReport CreateReport(bool isWin, UniverseXSkillManager skills) =>
        new()
        {
            IsWon = isWin,
            Chapter = Mode.Run.Chapter.StoredNumber,
            Wave = Wave,
            WaveIds = [.. Mode.Run.WaveIds.Take(waveSeconds.Count)],
            WaveSeconds = [.. waveSeconds],
            Health = Ship.CurrentHealth,
            MaxHealth = Ship.MaxHealth,
            Weapon = (int)Ship.Weapon,
            ActiveSkills = [.. skills.PlayerActiveSkills.Select(static skill => skill.Id)],
            ActiveSkillLevels = [.. skills.PlayerActiveSkills.Select(static skill => skill.SkillLevel)],
            PassiveSkills = [.. skills.PlayerPassiveSkills.Select(static skill => skill.Id)],
            PassiveSkillLevels = [.. skills.PlayerPassiveSkills.Select(static skill => skill.SkillLevel)],
        };
}
