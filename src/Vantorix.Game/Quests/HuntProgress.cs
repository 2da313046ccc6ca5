namespace Vantorix.Game;

/// <summary>The player's progress in the weekly hunt. Its steps are numbered from 1.</summary>
public static class HuntProgress
{
    /// <summary>VIP level from which there is no wait between two steps.</summary>
    public const int MinVipWithoutWaits = 12;
    public const int ItemKindCount = 10;

    /// <summary>Seconds of waiting before each step.</summary>
    static readonly int[] WaitSecondsByStep =
    [
        0,
        600,
        1200,
        1800,
        .. Enumerable.Range(1, 16).Select(step => 1800 + 1200 * step),
    ];

    /// <summary>When the hunt starts again.</summary>
    public static DateTime End;

    public static bool IsDroneEvent => StoneStock.IsMiniEventRunning(MiniEvent.DroneForce);

    /// <summary>The number of steps. An event makes the hunt longer, but its waits shorter.</summary>
    public static int StepCount => IsDroneEvent ? 20 : 12;

    public static int GetWaitSeconds(int step) => WaitSecondsByStep[step - 1] / (IsDroneEvent ? 2 : 1);

    public static int Step => Counters.GetPlain(SaveKeys.HuntStep, 1);

    public static void AdvanceStep() => Counters.SetPlain(SaveKeys.HuntStep, Math.Min(StepCount, Step + 1));

    public static void ResetStep() => Counters.SetPlain(SaveKeys.HuntStep, 1);

    /// <summary>The kind of items to collect, from 1 to 10. It changes every week.</summary>
    public static int ItemKind => Counters.GetPlain(SaveKeys.HuntItemKind);

    public static int Items => Counters.GetPlain(SaveKeys.HuntItems);

    public static void AddItems(int amount) => Counters.SetPlain(SaveKeys.HuntItems, Items.AddSaturated(amount));

    public static void ResetItems() => Counters.SetPlain(SaveKeys.HuntItems, 0);

    /// <summary>Starts a new hunt if the week is over, and pays what was earned in the old one.</summary>
    public static void RenewIfDue()
    {
        const string BackupName = "Hunt";
        _ = PeriodBackup.ActivateCurrentPeriod(BackupName, PayEarnedRewards);
        DateTime now = TrustedTime.Instance.Now;
        End = Counters.ReadTimestamp(SaveKeys.HuntEnd, now);
        if (GameCalendar.FitsInWeek(End - now))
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
        End = now.AddSeconds(GameCalendar.SecondsPerWeek);
        Counters.WriteTimestamp(SaveKeys.HuntEnd, End);
        ResetStep();
        Counters.WriteTimestamp(SaveKeys.HuntStepUnlockTime, now);
        bool mustWait = Counters.GetProtected(SaveKeys.VipLevel) < MinVipWithoutWaits;
        Counters.WriteTimestamp(SaveKeys.HuntCooldownEnd, now.AddSeconds(mustWait ? GetWaitSeconds(Step) : 0));
        Counters.SetPlain(SaveKeys.HuntItemKind, ItemKind % ItemKindCount + 1);
        ResetItems();
    }
}
