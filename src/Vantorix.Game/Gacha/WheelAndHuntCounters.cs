namespace Vantorix.Game;

/// <summary>
/// Counters and times of the lucky wheel, its seasonal event, the wheel after battles, and the weekly hunt. Each
/// feature has its own section.
/// </summary>
public static class WheelAndHuntCounters
{
    const int SecondsPerDay = 86400;
    public const int SecondsPerWeek = 7 * SecondsPerDay;

    // The lucky wheel.

    const int SpinsPerDay = 10;

    public static int GetFreeSpinUsed() => Counters.GetPlain(SaveKeys.IsFreeSpinUsed);

    public static void SetFreeSpinUsed(int value) => Counters.SetPlain(SaveKeys.IsFreeSpinUsed, value);

    public static int GetSecondFreeSpinUsed() => Counters.GetPlain(SaveKeys.IsSecondFreeSpinUsed);

    public static void SetSecondFreeSpinUsed(int value) => Counters.SetPlain(SaveKeys.IsSecondFreeSpinUsed, value);

    public static int GetSpinsLeftToday() => Counters.GetPlain(SaveKeys.SpinsLeftToday, SpinsPerDay);

    public static void UseSpinOfToday() => Counters.SetPlain(SaveKeys.SpinsLeftToday, GetSpinsLeftToday() - 1);

    public static void ResetSpinsLeftToday() => Counters.SetPlain(SaveKeys.SpinsLeftToday, SpinsPerDay);

    // The seasonal event of the lucky wheel, see WheelEvent.

    const int EventDays = 3;

    /// <summary>Days of the year on which the seasons of the event begin, season 1 first.</summary>
    static readonly int[] SeasonStartDays = [58, 71, .. Enumerable.Range(0, 20).Select(season => 85 + 14 * season)];

    /// <summary>A finished season while its remaining rewards are being paid; otherwise null.</summary>
    internal static string? PastSeason;

    static DateTime eventEnd;

    /// <summary>The date and the operator's setting when the event was last started or ended.</summary>
    static (DateTime Day, bool IsWanted) lastEventCheck;

    /// <summary>
    /// Seconds until the event ends. Calculated from the clock, so that it stays right after a pause or after the
    /// computer has slept.
    /// </summary>
    public static int EventSecondsLeft
    {
        get => (int)Math.Ceiling((eventEnd - TrustedTime.Instance.Now).TotalSeconds);
        set => eventEnd = TrustedTime.Instance.Now.AddSeconds(value);
    }

    /// <summary>
    /// Starts or ends the event whenever the date or the operator's setting changes, also after the clock was corrected
    /// or the computer has slept.
    /// </summary>
    public static void StartOrEndEvent()
    {
        DateTime now = TrustedTime.Instance.Now;
        bool isWanted = ServerAnnouncements.FeatureSwitches.Events != 0;
        if ((now.Date, isWanted) == lastEventCheck)
            return;
        lastEventCheck = (now.Date, isWanted);
        int season = isWanted
            ? Array.FindIndex(SeasonStartDays, start => now.DayOfYear - start is >= 0 and < EventDays)
            : -1;
        SpinEvent.IsRunning = season >= 0;
        if (!SpinEvent.IsRunning)
            return;
        SpinEvent.Season = season + 1;
        eventEnd = now.Date.AddDays(EventDays + SeasonStartDays[season] - now.DayOfYear);
    }

    /// <summary>
    /// Returns the key of a counter for the current season. It contains the year, so that each season starts from zero.
    /// </summary>
    public static string SeasonKey(string key) =>
        key + (PastSeason ?? $"{TrustedTime.Instance.Now.Year}{SpinEvent.Season}");

    public static int GetEventTickets() => Counters.GetPlain(SeasonKey(SaveKeys.EventWheelTickets));

    public static void AddEventTickets(int amount) =>
        Counters.SetPlain(SeasonKey(SaveKeys.EventWheelTickets), GetEventTickets().AddSaturated(amount));

    public static int GetEventEnergySpent() => Counters.GetPlain(SeasonKey(SaveKeys.EventEnergySpent));

    public static void AddEventEnergySpent(int amount) =>
        Counters.SetPlain(SeasonKey(SaveKeys.EventEnergySpent), GetEventEnergySpent().AddSaturated(amount));

    public static int GetEventQuestClaimed(int index) =>
        Counters.GetPlain(SeasonKey(SaveKeys.SpinQuestClaimed) + index);

    public static void SetEventQuestClaimed(int index, int value) =>
        Counters.SetPlain(SeasonKey(SaveKeys.SpinQuestClaimed) + index, value);

    public static int GetEventExplained() => Counters.GetPlain(SeasonKey(SaveKeys.IsEventWheelExplained));

    public static void SetEventExplained(int value) =>
        Counters.SetPlain(SeasonKey(SaveKeys.IsEventWheelExplained), value);

    // The wheel after battles, see BattleWheel.

    public static int GetSpinsTowardsGift() => Counters.GetPlain(SaveKeys.SpinsTowardsGift);

    public static void CountSpinTowardsGift() =>
        Counters.SetPlain(SaveKeys.SpinsTowardsGift, GetSpinsTowardsGift().AddSaturated(1));

    public static void ResetSpinsTowardsGift() => Counters.SetPlain(SaveKeys.SpinsTowardsGift, 0);

    public static int GetBattleWheelsShownToday() => Counters.GetPlain(SaveKeys.BattleWheelsShownToday);

    public static void CountBattleWheelShown() =>
        Counters.SetPlain(SaveKeys.BattleWheelsShownToday, GetBattleWheelsShownToday().AddSaturated(1));

    public static void ResetBattleWheelsShownToday() => Counters.SetPlain(SaveKeys.BattleWheelsShownToday, 0);

    public static int GetBattleWheelSpinsToday() => Counters.GetPlain(SaveKeys.BattleWheelSpinsToday);

    public static void CountBattleWheelSpin() =>
        Counters.SetPlain(SaveKeys.BattleWheelSpinsToday, GetBattleWheelSpinsToday().AddSaturated(1));

    public static void ResetBattleWheelSpinsToday() => Counters.SetPlain(SaveKeys.BattleWheelSpinsToday, 0);

    // The weekly hunt, see WeeklyHunt. Its steps are numbered from 1.

    const int HuntItemKindCount = 10;
    const int MinVipWithoutHuntWaits = 12;

    /// <summary>Seconds of waiting before each step.</summary>
    static readonly int[] waitSecondsByHuntStep =
    [
        0,
        600,
        1200,
        1800,
        .. Enumerable.Range(1, 16).Select(step => 1800 + 1200 * step),
    ];

    /// <summary>The number of steps. An event makes the hunt longer, but its waits shorter.</summary>
    public static int HuntStepCount => StoneStock.IsMiniEventRunning(MiniEvent.DroneForce) ? 20 : 12;

    public static int HuntWaitSeconds(int step) =>
        waitSecondsByHuntStep[step - 1] / (StoneStock.IsMiniEventRunning(MiniEvent.DroneForce) ? 2 : 1);

    public static int GetHuntStep() => Counters.GetPlain(SaveKeys.HuntStep, 1);

    public static void AdvanceHuntStep() =>
        Counters.SetPlain(SaveKeys.HuntStep, Math.Min(HuntStepCount, GetHuntStep() + 1));

    public static void ResetHuntStep() => Counters.SetPlain(SaveKeys.HuntStep, 1);

    /// <summary>Returns the kind of items to collect, from 1 to 10. It changes every week.</summary>
    public static int GetHuntItemKind() => Counters.GetPlain(SaveKeys.HuntItemKind);

    public static void SetHuntItemKind(int value) => Counters.SetPlain(SaveKeys.HuntItemKind, value);

    public static int GetHuntItems() => Counters.GetPlain(SaveKeys.HuntItems);

    public static void AddHuntItems(int amount) =>
        Counters.SetPlain(SaveKeys.HuntItems, GetHuntItems().AddSaturated(amount));

    public static void ResetHuntItems() => Counters.SetPlain(SaveKeys.HuntItems, 0);

    /// <summary>
    /// Returns whether this much time can be left of a week. A little more is allowed: a clock that is corrected
    /// backwards must not start another week.
    /// </summary>
    internal static bool IsWithinWeek(TimeSpan left)
    {
        const int LargestCorrectionSeconds = 3600;
        return left.TotalSeconds is > 0 and <= SecondsPerWeek + LargestCorrectionSeconds;
    }

    public static void RenewHuntIfDue()
    {
        const string BackupName = "Hunt";
        _ = PeriodBackup.ActivateCurrentPeriod(BackupName, PayEarnedRewards);
        DateTime now = TrustedTime.Instance.Now;
        HuntTimes.End = Counters.ReadTimestamp(SaveKeys.HuntEnd, now);
        HuntTimes.TimeLeft = HuntTimes.End - now;
        if (IsWithinWeek(HuntTimes.TimeLeft))
            return;
        // There is no date yet if this is the first week.
        DateTime endOfOldWeek = Counters.ReadTimestamp(SaveKeys.HuntEnd, default);
        if (endOfOldWeek != default)
            PayEarnedRewards();
        PeriodBackup.StartNewPeriod(BackupName, endOfOldWeek, StartNewHunt);

        static void PayEarnedRewards() => UnclaimedRewards.Add(WeeklyHunt.Claim());
    }

    public static void StartNewHunt()
    {
        DateTime now = TrustedTime.Instance.Now;
        HuntTimes.End = now.AddSeconds(SecondsPerWeek);
        Counters.WriteTimestamp(SaveKeys.HuntEnd, HuntTimes.End);
        ResetHuntStep();
        Counters.WriteTimestamp(SaveKeys.HuntStepUnlockTime, now);
        bool hasCooldown = Counters.GetProtected(SaveKeys.VipLevel) < MinVipWithoutHuntWaits;
        int cooldown = hasCooldown ? HuntWaitSeconds(GetHuntStep()) : 0;
        Counters.WriteTimestamp(SaveKeys.HuntCooldownEnd, now.AddSeconds(cooldown));
        SetHuntItemKind(GetHuntItemKind() % HuntItemKindCount + 1);
        ResetHuntItems();
    }
}
