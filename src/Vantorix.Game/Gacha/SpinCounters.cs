namespace Vantorix.Game;

/// <summary>Counters of the lucky spin, seasons of the spin event, and timing of the weekly quests.</summary>
public static class SpinCounters
{
    const int DaySeconds = 86400;
    const int SpinEventDays = 3;
    const int SpinsPerDay = 10;
    const int WeeklyQuestSeriesCount = 10;
    const int MinVipWithoutQuestCooldown = 12;
    public const int WeekSeconds = 7 * DaySeconds;

    public static int WeeklyQuestCount => EvolveStoneStock.IsMiniEventRunning(MiniEvent.DRONE_FORCE) ? 20 : 12;

    /// <summary>Days of the year on which the seasons of the spin event begin, season 1 first.</summary>
    static readonly int[] SpinSeasonStartDays = [58, 71, .. Enumerable.Range(0, 20).Select(season => 85 + 14 * season)];

    /// <summary>Seconds of waiting before each weekly quest.</summary>
    static readonly int[] cooldownSecondsByQuest =
    [
        0,
        600,
        1200,
        1800,
        .. Enumerable.Range(1, 16).Select(quest => 1800 + 1200 * quest),
    ];

    /// <summary>Returns the seconds of waiting before a quest. Quests count from 1.</summary>
    public static int CooldownSecondsOfQuest(int quest) =>
        cooldownSecondsByQuest[quest - 1] / (EvolveStoneStock.IsMiniEventRunning(MiniEvent.DRONE_FORCE) ? 2 : 1);

    /// <summary>A finished season while its remaining rewards are being paid; otherwise null.</summary>
    internal static string? PastSpinSeason;

    /// <summary>
    /// Returns the key of a counter for the current season. It contains the year, so that each season starts from zero.
    /// </summary>
    public static string SpinSeasonKey(string key) =>
        key + (PastSpinSeason ?? $"{TrustedTime.Instance.Now.Year}{GameSession.SpinEventSeason}");

    public static int GetFreeSpinUsed() => Counters.GetStored(SaveKeys.IsFreeSpinUsed);

    public static void SetFreeSpinUsed(int value) => Counters.SetStored(SaveKeys.IsFreeSpinUsed, value);

    public static int GetExtraFreeSpinUsed() => Counters.GetStored(SaveKeys.IsGiftSpinUsed);

    public static void SetExtraFreeSpinUsed(int value) => Counters.SetStored(SaveKeys.IsGiftSpinUsed, value);

    public static int GetSpinsLeftToday() => Counters.GetStored(SaveKeys.SpinsLeftToday, SpinsPerDay);

    public static void UseSpinOfToday() => Counters.SetStored(SaveKeys.SpinsLeftToday, GetSpinsLeftToday() - 1);

    public static void ResetSpinsLeftToday() => Counters.SetStored(SaveKeys.SpinsLeftToday, SpinsPerDay);

    public static int GetSpinEventTickets() => Counters.GetStored(SpinSeasonKey(SaveKeys.EventSpinCount));

    public static void AddSpinEventTickets(int value) =>
        Counters.SetStored(SpinSeasonKey(SaveKeys.EventSpinCount), GetSpinEventTickets().AddSaturated(value));

    public static int GetSpinEventEnergySpent() => Counters.GetStored(SpinSeasonKey(SaveKeys.EnergySpentForSpins));

    public static void AddSpinEventEnergySpent(int value) =>
        Counters.SetStored(SpinSeasonKey(SaveKeys.EnergySpentForSpins), GetSpinEventEnergySpent().AddSaturated(value));

    public static int GetSpinQuestClaimed(int index) =>
        Counters.GetStored(SpinSeasonKey(SaveKeys.SpinQuestClaimed) + index);

    public static void SetSpinQuestClaimed(int index, int value) =>
        Counters.SetStored(SpinSeasonKey(SaveKeys.SpinQuestClaimed) + index, value);

    public static int GetSpinEventExplained() => Counters.GetStored(SpinSeasonKey(SaveKeys.IsEventWheelExplained));

    public static void SetSpinEventExplained(int value) =>
        Counters.SetStored(SpinSeasonKey(SaveKeys.IsEventWheelExplained), value);

    public static int GetWheelTurnsTowardsGift() => Counters.GetStored(SaveKeys.ResultWheelProgress);

    public static void CountWheelTurnTowardsGift() =>
        Counters.SetStored(SaveKeys.ResultWheelProgress, GetWheelTurnsTowardsGift().AddSaturated(1));

    public static void ResetWheelTurnsTowardsGift() => Counters.SetStored(SaveKeys.ResultWheelProgress, 0);

    public static int GetResultWheelsShownToday() => Counters.GetStored(SaveKeys.ResultWheelsShown);

    public static void CountResultWheelShown() =>
        Counters.SetStored(SaveKeys.ResultWheelsShown, GetResultWheelsShownToday().AddSaturated(1));

    public static void ResetResultWheelsShownToday() => Counters.SetStored(SaveKeys.ResultWheelsShown, 0);

    public static int GetResultWheelsTurnedToday() => Counters.GetStored(SaveKeys.TotalResultWheelSpins);

    public static void CountResultWheelTurned() =>
        Counters.SetStored(SaveKeys.TotalResultWheelSpins, GetResultWheelsTurnedToday().AddSaturated(1));

    public static void ResetResultWheelsTurnedToday() => Counters.SetStored(SaveKeys.TotalResultWheelSpins, 0);

    static DateTime spinEventEnd;

    /// <summary>The date and the operator's setting when the event was last started or ended.</summary>
    static (DateTime Day, bool IsWanted) lastSpinCheck;

    /// <summary>
    /// Seconds until the event ends. Calculated from the clock, so that it stays right after a pause or after the
    /// computer has slept.
    /// </summary>
    public static int SpinEventSecondsLeft
    {
        get => (int)Math.Ceiling((spinEventEnd - TrustedTime.Instance.Now).TotalSeconds);
        set => spinEventEnd = TrustedTime.Instance.Now.AddSeconds(value);
    }

    /// <summary>
    /// Starts or ends the event whenever the date or the operator's setting changes, also after the clock was corrected
    /// or the computer has slept.
    /// </summary>
    public static void StartOrEndSpinEvent()
    {
        DateTime now = TrustedTime.Instance.Now;
        bool isWanted = GameState.FeatureSwitches.Events != 0;
        if ((now.Date, isWanted) == lastSpinCheck)
            return;
        lastSpinCheck = (now.Date, isWanted);
        int season = isWanted
            ? Array.FindIndex(SpinSeasonStartDays, start => now.DayOfYear - start is >= 0 and < SpinEventDays)
            : -1;
        GameSession.IsSpinEventRunning = season >= 0;
        if (!GameSession.IsSpinEventRunning)
            return;
        GameSession.SpinEventSeason = season + 1;
        spinEventEnd = now.Date.AddDays(SpinEventDays + SpinSeasonStartDays[season] - now.DayOfYear);
    }

    public static int GetCurrentWeeklyQuest() => Counters.GetStored(SaveKeys.CurrentWeeklyQuest, 1);

    public static void AdvanceWeeklyQuest() =>
        Counters.SetStored(SaveKeys.CurrentWeeklyQuest, Math.Min(WeeklyQuestCount, GetCurrentWeeklyQuest() + 1));

    public static void ResetCurrentWeeklyQuest() => Counters.SetStored(SaveKeys.CurrentWeeklyQuest, 1);

    public static int GetWeeklyQuestSeries() => Counters.GetStored(SaveKeys.WeeklyQuestSetNumber);

    public static void SetWeeklyQuestSeries(int value) => Counters.SetStored(SaveKeys.WeeklyQuestSetNumber, value);

    public static int GetWeeklyQuestItems() => Counters.GetStored(SaveKeys.WeeklyQuestItems);

    public static void AddWeeklyQuestItems(int value) =>
        Counters.SetStored(SaveKeys.WeeklyQuestItems, GetWeeklyQuestItems().AddSaturated(value));

    public static void ResetWeeklyQuestItems() => Counters.SetStored(SaveKeys.WeeklyQuestItems, 0);

    /// <summary>
    /// Returns whether this much time can be left of a week. A little more is allowed: a clock that is corrected
    /// backwards must not start another week.
    /// </summary>
    internal static bool IsWithinWeek(TimeSpan left)
    {
        const int LargestStep = 3600;
        return left.TotalSeconds is > 0 and <= WeekSeconds + LargestStep;
    }

    public static void RenewWeeklyQuestsIfDue()
    {
        const string BackupName = "Hunt";
        _ = PeriodBackup.ActivateCurrentPeriod(BackupName, PayEarnedRewards);
        DateTime now = TrustedTime.Instance.Now;
        GameSession.WeeklyQuestEnd = Counters.ReadTimestamp(SaveKeys.WeeklyQuestEnd, now);
        GameSession.WeeklyQuestTimeLeft = GameSession.WeeklyQuestEnd - now;
        if (IsWithinWeek(GameSession.WeeklyQuestTimeLeft))
            return;
        // There is no date yet if this is the first week.
        DateTime endOfOldWeek = Counters.ReadTimestamp(SaveKeys.WeeklyQuestEnd, default);
        if (endOfOldWeek != default)
            PayEarnedRewards();
        PeriodBackup.StartNewPeriod(BackupName, endOfOldWeek, StartNewQuestWeek);

        static void PayEarnedRewards() => UnclaimedRewards.Add(WeeklyHunt.Claim());
    }

    public static void StartNewQuestWeek()
    {
        DateTime now = TrustedTime.Instance.Now;
        GameSession.WeeklyQuestEnd = now.AddSeconds(WeekSeconds);
        Counters.WriteTimestamp(SaveKeys.WeeklyQuestEnd, GameSession.WeeklyQuestEnd);
        ResetCurrentWeeklyQuest();
        Counters.WriteTimestamp(SaveKeys.WeeklyQuestUnlockTime, now);
        bool hasCooldown = Counters.GetProtected(SaveKeys.VipLevel) < MinVipWithoutQuestCooldown;
        int cooldown = hasCooldown ? CooldownSecondsOfQuest(GetCurrentWeeklyQuest()) : 0;
        Counters.WriteTimestamp(SaveKeys.WeeklyQuestCooldownEnd, now.AddSeconds(cooldown));
        SetWeeklyQuestSeries(GetWeeklyQuestSeries() % WeeklyQuestSeriesCount + 1);
        ResetWeeklyQuestItems();
    }
}
