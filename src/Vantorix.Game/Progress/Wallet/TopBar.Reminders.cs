using System.Collections;

namespace Vantorix.Game;

// Reminders: notices below the top bar about something free. Each of them appears at most three times a day, and not
// again after a click.
public partial class TopBar
{
    const float SecondsBetweenSameReminder = 300;
    const float SecondsBetweenReminders = 60;
    const int MaxShowsPerDay = 3;

    /// <summary>Seconds for which a notice covers the top of the screen.</summary>
    const float NoticeSeconds = 6;

    /// <summary>A kind of reminder.</summary>
    /// <param name="Number">
    /// Tells the reminders apart in saved values. Its key, such as the one for today's shows, ends with this number.
    /// </param>
    /// <param name="TimeKey">Stores when it was last shown.</param>
    /// <param name="FindNotice">Returns its notice in the bar.</param>
    sealed record Reminder(int Number, string TimeKey, Func<TopBar, GameObject?> FindNotice, Func<bool> IsDue)
    {
        public int ShowsToday
        {
            get => SaveData.GetInt(SaveKeys.RemindersShownToday + Number);
            set => SaveData.SetInt(SaveKeys.RemindersShownToday + Number, value);
        }
    }

    static readonly Reminder FreeRewardReminder = new(
        Number: 5,
        SaveKeys.DailyFreeRewardReminderTime,
        static bar => bar.FreeRewardNotice,
        IsFreeRewardDue
    );
    static readonly Reminder SpinReminder = new(
        Number: 2,
        SaveKeys.SpinReminderTime,
        static bar => bar.SpinNotice,
        IsSpinDue
    );
    static readonly Reminder AchievementReminder = new(
        Number: 4,
        SaveKeys.AchievementReminderTime,
        static bar => bar.AchievementNotice,
        static () => AchievementManager.HasClaimableStep() && !QuestScreen.Instance.Exists()
    );

    static readonly Reminder[] Reminders = [FreeRewardReminder, SpinReminder, AchievementReminder];

    /// <summary>
    /// Whether this screen has room for reminders. On other screens they would cover what the player reads.
    /// </summary>
    public bool HasReminderRoom;

    public GameObject? FreeRewardNotice;
    public GameObject? SpinNotice;
    public GameObject? AchievementNotice;

    bool hasCheckedReminders;
    Routine? reminderRoutine;

    /// <summary>Allows reminders, or forbids them and hides those that are visible.</summary>
    public void SetReminderRoom(bool hasRoom)
    {
        HasReminderRoom = hasRoom;
        if (!hasRoom)
            HideReminderNotices();
    }

    void HideReminderNotices()
    {
        foreach (GameObject? notice in new[] { FreeRewardNotice, SpinNotice, AchievementNotice })
            notice?.SetActive(false);
    }

    /// <summary>Lets each reminder appear three more times. Called when a new day begins.</summary>
    internal static void ResetReminders()
    {
        foreach (Reminder reminder in Reminders)
            reminder.ShowsToday = 0;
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
        due.ShowsToday++;
        SaveData.SetFloat(due.TimeKey, SecondsSinceStart);
        SaveData.SetFloat(SaveKeys.LastReminderTime, SecondsSinceStart);
        GameObject? notice = due.FindNotice(this);
        SlideIn(notice);
        double end = Time.UnscaledNow + NoticeSeconds;
        while (Time.UnscaledNow < end && !IsNoticeAreaCovered)
            yield return null;
        notice?.SetActive(false);
        // A popup covered the notice before it could be read, so do not count it.
        if (IsNoticeAreaCovered)
            due.ShowsToday--;
    }

    /// <summary>Whether a popup covers the place of the notices, or a tutorial is running.</summary>
    static bool IsNoticeAreaCovered =>
        PopupManager.Instance.OpenPopups.Count > 0 || OpenScreens.IsModeIntroductionRunning;

    static bool ShouldShow(Reminder reminder) =>
        !SessionNotices.ClickedReminders.Contains(reminder.Number)
        && GetSecondsSince(reminder.TimeKey) >= SecondsBetweenSameReminder
        && reminder.ShowsToday < MaxShowsPerDay
        && reminder.IsDue();

    static bool IsFreeRewardDue() => HomeEntries.Free.IsAvailable && DailyFreeRewards.IsAnyReady;

    static bool IsSpinDue()
    {
        DateTime now = TrustedTime.Instance.Now;
        return ProtectedData.Get(SaveKeys.CampaignLevel) >= GachaPopup.UnlockLevel
            && PlayerValues.ReadTimestamp("TimeOfflineFree", now) <= now
            && LuckyWheelSpins.SecondsUntilFreeSpin <= 0;
    }

    /// <summary>Moves a notice into the screen from above.</summary>
    static void SlideIn(GameObject? notice, string sound = Sounds.DroneFlight)
    {
        if (notice == null)
            return;
        notice.SetActive(true);
        SoundManager.Instance.PlayInterfaceSound(sound, isOneShot: true);
        Tweens.StopAll(notice, complete: true);
        UIRect rect = notice.Get<UIRect>()!;
        Vector2 place = rect.AnchoredPosition;
        rect.AnchoredPosition = place + new Vector2(0, 160);
        // Ignore clicks until the notice has arrived, because the player was aiming at something else.
        ControlGroup taps = notice.GetOrAdd<ControlGroup>();
        taps.IsReadyForClicks = false;
        rect.TweenAnchoredPosition(place, 0.4f)
            .Ease(Ease.OutBack)
            .RunWhilePaused()
            .OnComplete(() => taps.IsReadyForClicks = true);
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
        NextScreen.ShouldOpenWheel = true;
        LoadingOverlay.LoadScene("Home");
    }

    public void ClickAchievementReminder()
    {
        Dismiss(AchievementReminder);
        NextScreen.ShouldOpenAchievements = true;
        LoadingOverlay.LoadScene("Quest");
    }

    /// <summary>Hides a reminder that the player has clicked, and remembers the click.</summary>
    void Dismiss(Reminder reminder)
    {
        SoundManager.PlayClick();
        reminder.FindNotice(this)?.SetActive(false);
        SaveData.SetFloat(reminder.TimeKey, 0);
        reminder.ShowsToday = 0;
        SessionNotices.ClickedReminders.Add(reminder.Number);
    }

    /// <summary>Makes room for a notice about friends.</summary>
    void HideAllNotices()
    {
        HideReminderNotices();
        FriendNotice?.SetActive(false);
        StopRoutine(reminderRoutine);
    }
}
