using System.Collections;

namespace Vantorix.Game;

// Reminders: small notifications below the top bar about something free. Each kind appears at most three times a day,
// and not again after a click.
public partial class Wallet
{
    public const float SecondsBetweenSameReminder = 300;
    public const float SecondsBetweenReminders = 60;
    const int MaxReminderShows = 3;

    /// <summary>Seconds for which a notification covers the top of the screen.</summary>
    const float NoticeSeconds = 6;

    /// <summary>A kind of reminder.</summary>
    /// <param name="Number">The end of the key that counts how often it was shown today.</param>
    /// <param name="ClickedIndex">Its index in <see cref="SessionNotices.ClickedReminders"/>.</param>
    /// <param name="TimeKey">Stores when it was last shown.</param>
    /// <param name="Notice">Returns its object in the bar.</param>
    sealed record Reminder(
        int Number,
        int ClickedIndex,
        string TimeKey,
        Func<Wallet, GameObject?> Notice,
        Func<bool> IsDue
    );

    static readonly Reminder FreeRewardReminder = new(
        Number: 5,
        ClickedIndex: 0,
        SaveKeys.DailyFreeRewardReminderTime,
        static bar => bar.FreeRewardNotice,
        IsFreeRewardDue
    );
    static readonly Reminder SpinReminder = new(
        Number: 2,
        ClickedIndex: 2,
        SaveKeys.SpinReminderTime,
        static bar => bar.SpinNotice,
        IsSpinDue
    );
    static readonly Reminder AchievementReminder = new(
        Number: 4,
        ClickedIndex: 4,
        SaveKeys.AchievementReminderTime,
        static bar => bar.AchievementNotice,
        static () => AchievementManager.HasClaimableStep() && !QuestScreen.Instance.Exists()
    );

    static readonly Reminder[] Reminders = [FreeRewardReminder, SpinReminder, AchievementReminder];

    /// <summary>
    /// Whether this screen has room for notifications. On other screens they would cover what the player reads.
    /// </summary>
    public bool HasReminderRoom;

    public GameObject? FreeRewardNotice;
    public GameObject? SpinNotice;
    public GameObject? AchievementNotice;

    bool hasCheckedReminders;
    Routine? reminderRoutine;

    /// <summary>Allows notifications, or forbids them and hides those that are visible.</summary>
    public void SetRemindersAllowed(bool hasRoom)
    {
        HasReminderRoom = hasRoom;
        if (hasRoom)
            return;
        foreach (GameObject? notice in new[] { FreeRewardNotice, SpinNotice, AchievementNotice })
            notice?.SetActive(false);
    }

    /// <summary>Lets each reminder appear three more times. Called when a new day begins.</summary>
    internal static void ResetReminders()
    {
        foreach (Reminder reminder in Reminders)
            SaveData.SetInt(SaveKeys.RemindersShownToday + reminder.Number, 0);
    }

    static float SecondsSinceStart => (float)Time.SecondsSinceLaunch;

    /// <summary>
    /// Returns the seconds since the stored time. A time in the future comes from an earlier run of the app and counts
    /// as long ago.
    /// </summary>
    static float GetSecondsSince(string key)
    {
        float time = SaveData.GetFloat(key);
        bool isFromThisRun = time > 0 && time <= SecondsSinceStart;
        return isFromThisRun ? SecondsSinceStart - time : float.MaxValue;
    }

    /// <summary>Starts the routine that shows a reminder, once for each time that the bar appears.</summary>
    void CheckReminders()
    {
        if (hasCheckedReminders || !HasReminderRoom)
            return;
        hasCheckedReminders = true;
        bool canRemind =
            ProtectedData.Get(SaveKeys.CampaignLevel) >= FirstShopLevel
            && GetSecondsSince(SaveKeys.LastReminderTime) >= SecondsBetweenReminders
            && !MatchRankingScreen.Instance.Exists()
            && !BattleScreen.Instance.Exists()
            && !GameContext.Instance.IsTutorial;
        if (canRemind)
            reminderRoutine = StartRoutine(ShowDueReminder());
    }

    IEnumerator ShowDueReminder()
    {
        yield return Wait.RealSeconds(GameRandom.Range(1f, 3f));
        yield return Wait.Until(static () => !World.IsInBackground);
        if (IsNoticeAreaCovered)
            yield break;
        if (!HasReminderRoom)
        {
            hasCheckedReminders = false;
            yield break;
        }
        Reminder? due = Array.Find(Reminders, ShouldShow);
        if (due == null)
            yield break;
        SaveData.AddInt(SaveKeys.RemindersShownToday + due.Number, 1);
        SaveData.SetFloat(due.TimeKey, SecondsSinceStart);
        SaveData.SetFloat(SaveKeys.LastReminderTime, SecondsSinceStart);
        GameObject? notice = due.Notice(this);
        SlideIn(notice);
        double end = Time.UnscaledNow + NoticeSeconds;
        while (Time.UnscaledNow < end && !IsNoticeAreaCovered)
            yield return null;
        notice?.SetActive(false);
        // A popup covered the notification before it could be read, so do not count it.
        if (IsNoticeAreaCovered)
            SaveData.AddInt(SaveKeys.RemindersShownToday + due.Number, -1);
    }

    /// <summary>Whether a popup covers the place of the notifications, or a tutorial is running.</summary>
    static bool IsNoticeAreaCovered =>
        PopupManager.Instance.OpenPopups.Count > 0 || OpenScreens.IsModeIntroductionRunning;

    static bool ShouldShow(Reminder reminder) =>
        SessionNotices.ClickedReminders[reminder.ClickedIndex] != 1
        && GetSecondsSince(reminder.TimeKey) >= SecondsBetweenSameReminder
        && SaveData.GetInt(SaveKeys.RemindersShownToday + reminder.Number) < MaxReminderShows
        && reminder.IsDue();

    static bool IsFreeRewardDue() => HomeEntries.Free.IsAvailable && DailyFreeRewards.IsAnyReady;

    static bool IsSpinDue()
    {
        DateTime now = TrustedTime.Instance.Now;
        return ProtectedData.Get(SaveKeys.CampaignLevel) >= GachaPopup.UnlockLevel
            && Counters.ReadTimestamp("TimeOfflineFree", now) <= now
            && LuckyWheelSpins.SecondsUntilFreeSpin <= 0;
    }

    /// <summary>Moves a notification into the screen from above.</summary>
    static void SlideIn(GameObject? notice, string sound = Sounds.DroneFlight)
    {
        if (notice == null)
            return;
        notice.SetActive(true);
        SoundManager.SharedInstance.PlayInterfaceSound(sound, isOneShot: true);
        Tweens.StopAll(notice, complete: true);
        UIRect rect = notice.Get<UIRect>()!;
        Vector2 place = rect.AnchoredPosition;
        rect.AnchoredPosition = place + new Vector2(0, 160);
        // Ignore clicks until the notification has arrived, because the player was aiming at something else.
        ControlGroup taps = notice.GetOrAdd<ControlGroup>();
        taps.ReactsToClicks = false;
        rect.TweenAnchoredPosition(place, 0.4f)
            .Ease(Ease.OutBack)
            .RunWhilePaused()
            .OnComplete(() => taps.ReactsToClicks = true);
    }

    public void ClickFreeRewardReminder()
    {
        Dismiss(FreeRewardReminder);
        DailyFreeRewardsPopup.Show();
    }

    public void ClickSpinReminder()
    {
        Dismiss(SpinReminder);
        if (HomeScreen.HasInstance)
        {
            GachaPopup.Show();
            return;
        }
        QuestManager.Instance.ShouldOpenWheel = true;
        LoadingOverlay.LoadScene("Home");
    }

    public void ClickAchievementReminder()
    {
        Dismiss(AchievementReminder);
        QuestManager.Instance.ShouldOpenAchievements = true;
        LoadingOverlay.LoadScene("DailyTask");
    }

    /// <summary>Hides a reminder that the player has clicked, and remembers the click.</summary>
    void Dismiss(Reminder reminder)
    {
        SoundManager.PlayClick();
        reminder.Notice(this)?.SetActive(false);
        SaveData.SetFloat(reminder.TimeKey, 0);
        SaveData.SetInt(SaveKeys.RemindersShownToday + reminder.Number, 0);
        SessionNotices.ClickedReminders[reminder.ClickedIndex] = 1;
    }

    public void HideAllNotices()
    {
        foreach (GameObject? notice in new[] { FreeRewardNotice, SpinNotice, AchievementNotice, FriendNotice })
            notice?.SetActive(false);
        StopRoutine(reminderRoutine);
    }
}
