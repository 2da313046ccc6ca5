namespace Vantorix.Game;

/// <summary>
/// The player's progress in the weekly hunt. Each step asks for a number of items, which drop in battles, and pays a
/// reward for them. Steps are numbered from 1. <see cref="WeeklyHunt"/> knows their items and rewards.
/// </summary>
public static class HuntProgress
{
    /// <summary>VIP level from which there is no wait between two steps.</summary>
    public const int MinVipWithoutWaits = 12;
    public const int ItemKindCount = 10;
    const int UsualStepCount = 12;
    const int DroneEventStepCount = 20;

    /// <summary>How many seconds must pass between the unlocking of each step and the next, step 1 first.</summary>
    static readonly int[] SecondsPerStep =
    [
        0,
        600,
        1200,
        1800,
        .. Enumerable.Range(1, 16).Select(step => 1800 + 1200 * step),
    ];

    /// <summary>When the hunt starts again.</summary>
    public static DateTime End;

    static DateTime Now => TrustedTime.Instance.Now;

    public static bool IsDroneEvent => MiniEvents.IsRunning(MiniEvent.Drones);

    /// <summary>The number of steps. The drone event makes the hunt longer, but its waits shorter.</summary>
    public static int StepCount => IsDroneEvent ? DroneEventStepCount : UsualStepCount;

    /// <summary>The current step. Can be above <see cref="StepCount"/> when the drone event has ended.</summary>
    public static int Step => Math.Min(PlayerValues.GetPlain(SaveKeys.HuntStep, 1), DroneEventStepCount);

    /// <summary>When the current step unlocks, or has unlocked. Until then, no items drop.</summary>
    public static DateTime StepUnlockTime => PlayerValues.ReadTimestamp(SaveKeys.HuntStepUnlockTime, Now);

    static bool MustWaitBetweenSteps => PlayerValues.GetProtected(SaveKeys.VipLevel) < MinVipWithoutWaits;

    /// <summary>The kind of items to collect, from 1 to 10. It changes every week.</summary>
    public static int ItemKind => PlayerValues.GetPlain(SaveKeys.HuntItemKind);

    public static int Items => PlayerValues.GetPlain(SaveKeys.HuntItems);

    public static void AddItems(int amount) => PlayerValues.SetPlain(SaveKeys.HuntItems, Items.AddSaturated(amount));

    public static void ResetItems() => PlayerValues.SetPlain(SaveKeys.HuntItems, 0);

    /// <summary>Starts a new hunt if the week is over, and pays what was earned in the old one.</summary>
    public static void RenewIfDue()
    {
        const string BackupName = "Hunt";
        // If a wrong clock has ended the week too early, this brings its progress back.
        PeriodBackup.ActivateCurrentPeriod(BackupName, PayEarnedReward);
        DateTime endOfOldWeek = PlayerValues.ReadTimestamp(SaveKeys.HuntEnd, default);
        End = endOfOldWeek;
        if (GameCalendar.FitsInWeek(End - Now))
            return;
        bool isFirstHunt = endOfOldWeek == default;
        if (!isFirstHunt)
            PayEarnedReward();
        PeriodBackup.StartNewPeriod(BackupName, endOfOldWeek, StartNewHunt);

        static void PayEarnedReward() => UnclaimedRewards.Add(WeeklyHunt.Claim());
    }

    public static void StartNewHunt()
    {
        DateTime now = Now;
        End = now.AddSeconds(GameCalendar.SecondsPerWeek);
        PlayerValues.WriteTimestamp(SaveKeys.HuntEnd, End);
        ResetStep();
        UnlockStepAt(now);
        PlayerValues.SetPlain(SaveKeys.HuntItemKind, ItemKind % ItemKindCount + 1);
        ResetItems();
    }

    /// <summary>Moves on to the next step. After the last one, the next hunt begins when the week is over.</summary>
    public static void MoveToNextStep()
    {
        if (Step < StepCount)
        {
            DateTime now = Now;
            DateTime earliestTime = PlayerValues.ReadTimestamp(SaveKeys.HuntNextUnlockTime, now);
            AdvanceStep();
            UnlockStepAt(MustWaitBetweenSteps && earliestTime > now ? earliestTime : now);
        }
        else if (MustWaitBetweenSteps)
        {
            ResetStep();
            PlayerValues.WriteTimestamp(SaveKeys.HuntStepUnlockTime, End);
        }
        else
        {
            StartNewHunt();
        }
    }

    /// <summary>
    /// Stores when the current step unlocks, and from when the next one can unlock. Example: step 2 unlocks at 12:00
    /// and lasts for at least 10 minutes. Players who finish it at 12:04 have to wait until 12:10, but those who finish
    /// it at 12:15 go on at once.
    /// </summary>
    static void UnlockStepAt(DateTime time)
    {
        int seconds = SecondsPerStep[Step - 1] / (IsDroneEvent ? 2 : 1);
        PlayerValues.WriteTimestamp(SaveKeys.HuntStepUnlockTime, time);
        PlayerValues.WriteTimestamp(
            SaveKeys.HuntNextUnlockTime,
            MustWaitBetweenSteps ? time.AddSeconds(seconds) : time
        );
    }

    public static void AdvanceStep() => PlayerValues.SetPlain(SaveKeys.HuntStep, Math.Min(StepCount, Step + 1));

    static void ResetStep() => PlayerValues.SetPlain(SaveKeys.HuntStep, 1);
}
