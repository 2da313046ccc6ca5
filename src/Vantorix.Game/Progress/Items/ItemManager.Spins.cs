namespace Vantorix.Game;

// Counters of the lucky spin, seasons of the spin event, and timing of the weekly quests.
public partial class ItemManager
{
    const int DaySeconds = 86400;
    const int EventDays = 3;
    const int SpinsPerDay = 10;
    public const int timeResetWeek = 7 * DaySeconds;

    /// <summary>Number of weekly quests.</summary>
    public static int MAX_QUEST_WEEKLY => CheckMiniEvent(MiniEvent.DRONE_FORCE) ? 20 : 12;

    /// <summary>Days of the year on which the seasons of the spin event begin, season 1 first.</summary>
    static readonly int[] SpinSeasons = [58, 71, .. Enumerable.Range(0, 20).Select(season => 85 + 14 * season)];

    /// <summary>Seconds of waiting before each weekly quest.</summary>
    static readonly int[] timeCooldownQuest =
    [
        0,
        600,
        1200,
        1800,
        .. Enumerable.Range(1, 16).Select(quest => 1800 + 1200 * quest),
    ];

    /// <summary>Returns the seconds of waiting before a quest. Quests count from 1.</summary>
    public static int CooldownOfQuest(int quest) =>
        timeCooldownQuest[quest - 1] / (CheckMiniEvent(MiniEvent.DRONE_FORCE) ? 2 : 1);

    /// <summary>A finished season while its remaining rewards are being paid; otherwise null.</summary>
    internal static string? pastSpinSeason;

    /// <summary>
    /// Returns the key of a counter for the current season. It contains the year, so that each season starts from zero.
    /// </summary>
    public static string SpinSeasonKey(string key) =>
        key + (pastSpinSeason ?? $"{TrustedTime.Instance.Now.Year}{spinEventSeason}");

    public static int GetSpinFree() => GetStored(SaveKeys.SPIN_FREE);

    public static void SetSpinFree(int value) => SetStored(SaveKeys.SPIN_FREE, value);

    public static int GetSpinVideo() => GetStored(SaveKeys.VIDEO_SPIN);

    public static void SetSpinVideo(int value) => SetStored(SaveKeys.VIDEO_SPIN, value);

    public static int GetSpinRemainToday() => GetStored(SaveKeys.SPIN_REMAIN_TODAY, SpinsPerDay);

    public static void UseSpinRemainToday() => SetStored(SaveKeys.SPIN_REMAIN_TODAY, GetSpinRemainToday() - 1);

    public static void ResetSpinRemainToday() => SetStored(SaveKeys.SPIN_REMAIN_TODAY, SpinsPerDay);

    public static int GetNumSpinEvent() => GetStored(SpinSeasonKey(SaveKeys.NUM_SPIN_EVENT));

    public static void AddNumSpinEvent(int value) =>
        SetStored(SpinSeasonKey(SaveKeys.NUM_SPIN_EVENT), GetNumSpinEvent().AddSaturated(value));

    public static int GetConsumeEnergySpin() => GetStored(SpinSeasonKey(SaveKeys.CONSUME_ENERGY_SPIN));

    public static void AddConsumeEnergySpin(int value) =>
        SetStored(SpinSeasonKey(SaveKeys.CONSUME_ENERGY_SPIN), GetConsumeEnergySpin().AddSaturated(value));

    public static int GetClaimSpinQuest(int index) => GetStored(SpinSeasonKey(SaveKeys.CLAIM_SPIN_QUEST) + index);

    public static void SetClaimSpinQuest(int index, int value) =>
        SetStored(SpinSeasonKey(SaveKeys.CLAIM_SPIN_QUEST) + index, value);

    public static int GetFirstSpinDetail() => GetStored(SpinSeasonKey(SaveKeys.FIRST_SHOW_SPIN_EVENT));

    public static void SetFirstSpinDetail(int value) => SetStored(SpinSeasonKey(SaveKeys.FIRST_SHOW_SPIN_EVENT), value);

    public static int GetProgress() => GetStored(SaveKeys.SPIN_PROGRESS);

    public static void AddProgress() => SetStored(SaveKeys.SPIN_PROGRESS, GetProgress().AddSaturated(1));

    public static void ResetProgress() => SetStored(SaveKeys.SPIN_PROGRESS, 0);

    public static int GetCountSpinEndgameShow() => GetStored(SaveKeys.COUNT_SPIN_ENDGAME_SHOWN);

    public static void CountSpinEndgameShow() =>
        SetStored(SaveKeys.COUNT_SPIN_ENDGAME_SHOWN, GetCountSpinEndgameShow().AddSaturated(1));

    public static void ResetCountSpinEndgameShow() => SetStored(SaveKeys.COUNT_SPIN_ENDGAME_SHOWN, 0);

    public static int GetCountSpinEndgameSuccess() => GetStored(SaveKeys.COUNT_SPIN_ENDGAME_SUCCESS);

    public static void CountSpinEndgameSuccess() =>
        SetStored(SaveKeys.COUNT_SPIN_ENDGAME_SUCCESS, GetCountSpinEndgameSuccess().AddSaturated(1));

    public static void ResetCountSpinEndgameSuccess() => SetStored(SaveKeys.COUNT_SPIN_ENDGAME_SUCCESS, 0);

    static (DateTime Day, bool IsWanted) lastSpinCheck;
    static DateTime spinEventEnd;

    /// <summary>
    /// Seconds until the event ends. Calculated from the clock, so that it stays right after a pause or after the
    /// computer has slept.
    /// </summary>
    public static int timeSpinEvent
    {
        get => (int)Math.Ceiling((spinEventEnd - TrustedTime.Instance.Now).TotalSeconds);
        set => spinEventEnd = TrustedTime.Instance.Now.AddSeconds(value);
    }

    /// <summary>
    /// Starts or ends the event whenever the date or the operator's setting changes, also after the clock was corrected
    /// or the computer has slept.
    /// </summary>
    public static void CheckSpinEvent()
    {
        DateTime now = TrustedTime.Instance.Now;
        bool isWanted = GAMESTATE.Control.isEvent != 0;
        if ((now.Date, isWanted) == lastSpinCheck)
            return;
        lastSpinCheck = (now.Date, isWanted);
        int season = isWanted
            ? Array.FindIndex(SpinSeasons, start => now.DayOfYear - start is >= 0 and < EventDays)
            : -1;
        isSpinEvent = season >= 0;
        if (!isSpinEvent)
            return;
        spinEventSeason = season + 1;
        spinEventEnd = now.Date.AddDays(EventDays + SpinSeasons[season] - now.DayOfYear);
    }

    public static int GetCurrentWeeklyQuest() => GetStored(SaveKeys.CURRENT_WEEKLY_QUEST, 1);

    public static void AddCurrentWeeklyQuest() =>
        SetStored(SaveKeys.CURRENT_WEEKLY_QUEST, Math.Min(MAX_QUEST_WEEKLY, GetCurrentWeeklyQuest() + 1));

    public static void ResetCurrentWeeklyQuest() => SetStored(SaveKeys.CURRENT_WEEKLY_QUEST, 1);

    public static int GetCurrentWeek() => GetStored(SaveKeys.CURRENT_WEEK);

    public static void SetCurrentWeek(int value) => SetStored(SaveKeys.CURRENT_WEEK, value);

    public static int GetItemWeeklyQuest() => GetStored(SaveKeys.ITEM_WEEKLY_QUEST);

    public static void AddItemWeeklyQuest(int value) =>
        SetStored(SaveKeys.ITEM_WEEKLY_QUEST, GetItemWeeklyQuest().AddSaturated(value));

    public static void ResetItemWeeklyQuest() => SetStored(SaveKeys.ITEM_WEEKLY_QUEST, 0);

    /// <summary>
    /// Returns whether this much time can be left of a week. A little more is allowed: a clock that is corrected
    /// backwards must not start another week.
    /// </summary>
    internal static bool IsWithinWeek(TimeSpan left)
    {
        const int LargestStep = 3600;
        return left.TotalSeconds is > 0 and <= timeResetWeek + LargestStep;
    }

    public static void UpdateTimeWeeklyQuest()
    {
        const string Page = "Hunt";
        static void Pay() => UnclaimedRewards.Add(WeeklyQuestManager.Claim());
        _ = PeriodBackup.ActivateCurrentPeriod(Page, Pay);
        DateTime now = TrustedTime.Instance.Now;
        timeRemainQuest = ReadTimestamp(SaveKeys.TIME_WEEKLYQUEST, now);
        countDownWeeklyQuest = timeRemainQuest - now;
        if (IsWithinWeek(countDownWeeklyQuest))
            return;
        DateTime end = ReadTimestamp(SaveKeys.TIME_WEEKLYQUEST, default);
        if (end != default)
            Pay();
        PeriodBackup.StartNewPeriod(Page, end, ResetNowWeeklyQuest);
    }

    public static void ResetNowWeeklyQuest()
    {
        DateTime now = TrustedTime.Instance.Now;
        timeRemainQuest = now.AddSeconds(timeResetWeek);
        WriteTimestamp(SaveKeys.TIME_WEEKLYQUEST, timeRemainQuest);
        ResetCurrentWeeklyQuest();
        WriteTimestamp(SaveKeys.WAIT_WEEKLYQUEST, now);
        int cooldown = GetEncoded(SaveKeys.VIP) >= 12 ? 0 : CooldownOfQuest(GetCurrentWeeklyQuest());
        WriteTimestamp(SaveKeys.COUNTDOWN_WEEKLYQUEST, now.AddSeconds(cooldown));
        SetCurrentWeek(GetCurrentWeek() % 10 + 1);
        ResetItemWeeklyQuest();
    }
}
