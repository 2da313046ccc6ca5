using System.Collections;

namespace Vantorix.Game;

// Small notifications below the top bar about something free. Each kind appears at most three times until it is
// clicked.
public partial class Wallet
{
    public const float TIME_DELAY_POPUP = 300;
    public const float TIME_BETWEEN_POPUP = 60;
    const int MaxReminderShows = 3;

    /// <summary>Seconds for which a notification covers the top of the screen.</summary>
    const float NoticeSeconds = 6;

    /// <summary>
    /// A kind of notification: where its counters are stored, its object in the bar, and its condition.
    /// </summary>
    sealed record Reminder(int Number, int Clicked, string TimeKey, Func<Wallet, GameObject?> Notice, Func<bool> IsDue);

    static readonly Reminder FreeVideos = new(
        5,
        0,
        SaveKeys.TIME_NOTI_FREE_TODAY,
        static bar => bar.notiFreeToday,
        IsFreeTodayDue
    );
    static readonly Reminder SpinVideo = new(2, 2, SaveKeys.TIME_NOTI_SPIN, static bar => bar.notiSpin, IsSpinDue);
    static readonly Reminder Achievement = new(
        4,
        4,
        SaveKeys.TIME_NOTI_ACHIEVEMENT,
        static bar => bar.notiAchievement,
        static () => AchievementManager.CheckNoti() && !UINewQuest.instance.IsAlive()
    );

    static readonly Reminder[] Reminders = [FreeVideos, SpinVideo, Achievement];

    /// <summary>
    /// Whether this screen has room for notifications. On other screens they would cover what the player reads.
    /// </summary>
    public bool hasReminderRoom;

    public GameObject? notiFreeToday;
    public GameObject? notiSpin;
    public GameObject? notiAchievement;

    bool isShowNotiPopup;
    Routine? corNoti;

    /// <summary>Allows notifications, or forbids them and hides those that are visible.</summary>
    public void AllowReminders(bool hasRoom)
    {
        hasReminderRoom = hasRoom;
        if (hasRoom)
            return;
        foreach (GameObject? notice in new[] { notiFreeToday, notiSpin, notiAchievement })
            notice?.SetActive(false);
    }

    static float SecondsSinceStart => (float)Time.RealSinceStart;

    /// <summary>
    /// Returns the seconds since the stored time. A time in the future comes from an earlier run of the app and counts
    /// as long ago.
    /// </summary>
    static float SecondsSince(string key)
    {
        float time = MGEncryptedData.GetFloat(key);
        bool isFromThisRun = time > 0 && time <= SecondsSinceStart;
        return isFromThisRun ? SecondsSinceStart - time : float.MaxValue;
    }

    void CheckReminders()
    {
        if (isShowNotiPopup || !hasReminderRoom)
            return;
        isShowNotiPopup = true;
        if (
            DecodeData.Get(SaveKeys.LEVEL) >= FirstShopLevel
            && SecondsSince(SaveKeys.TIME_NOTI_SHOWED) >= TIME_BETWEEN_POPUP
            && !UIPVPRanking.instance.IsAlive()
            && !UIGameplay.instance.IsAlive()
            && !GameContext.Instance.isTutorial
        )
            corNoti = StartRoutine(ShowDueReminder());
    }

    IEnumerator ShowDueReminder()
    {
        yield return Wait.RealSeconds(Rng.Range(1f, 3f));
        yield return Wait.Until(static () => !World.IsPaused);
        if (IsCovered)
            yield break;
        if (!hasReminderRoom)
        {
            isShowNotiPopup = false;
            yield break;
        }
        Reminder? due = Array.Find(Reminders, ShouldShow);
        if (due == null)
            yield break;
        MGEncryptedData.AddInt(SaveKeys.COUNT_NOTI_POPUP + due.Number, 1);
        MGEncryptedData.SetFloat(due.TimeKey, SecondsSinceStart);
        MGEncryptedData.SetFloat(SaveKeys.TIME_NOTI_SHOWED, SecondsSinceStart);
        GameObject? notice = due.Notice(this);
        SlideIn(notice);
        double end = Time.UnscaledNow + NoticeSeconds;
        while (Time.UnscaledNow < end && !IsCovered)
            yield return null;
        notice?.SetActive(false);
        // A popup covered the notification before it could be read, so do not count it.
        if (IsCovered)
            MGEncryptedData.AddInt(SaveKeys.COUNT_NOTI_POPUP + due.Number, -1);
    }

    /// <summary>Whether a popup covers the place of the notifications, or a tutorial is running.</summary>
    static bool IsCovered => PopupManager.Instance.popupStacks.Count > 0 || ItemManager.isTutorial;

    static bool ShouldShow(Reminder reminder) =>
        ItemManager.clickNotiPopup[reminder.Clicked] != 1
        && SecondsSince(reminder.TimeKey) >= TIME_DELAY_POPUP
        && MGEncryptedData.GetInt(SaveKeys.COUNT_NOTI_POPUP + reminder.Number) < MaxReminderShows
        && reminder.IsDue();

    static bool IsFreeTodayDue() => HomeEntries.Free.IsAvailable && FreeToday.HasNews;

    static bool IsSpinDue()
    {
        DateTime now = TrustedTime.Instance.Now;
        return DecodeData.Get(SaveKeys.LEVEL) >= SpinController.FirstLevel
            && ItemManager.ReadTimestamp("TimeOfflineFree", now) <= now
            && ItemManager.secFreeSpin <= 0;
    }

    static void SlideIn(GameObject? notice, string sound = Sounds.SOUND_MINI_FLY)
    {
        if (notice == null)
            return;
        notice.SetActive(true);
        SoundManager.instance.PlaySoundUI(sound, isOneShot: true);
        Tweens.KillAll(notice, complete: true);
        UIRect rect = notice.Get<UIRect>()!;
        Vector2 place = rect.AnchoredPosition;
        rect.AnchoredPosition = place + new Vector2(0, 160);
        // Ignore clicks until the notification has arrived, because the player was aiming at something else.
        CanvasGroup taps = notice.GetOrAdd<CanvasGroup>();
        taps.ReactsToTaps = false;
        rect.TweenAnchored(place, 0.4f).Ease(Ease.OutBack).Unscaled().OnComplete(() => taps.ReactsToTaps = true);
    }

    public void ClickNotiFreeToday()
    {
        Dismiss(FreeVideos);
        UIVideoRecord.Show();
    }

    public void ClickNotiSpin()
    {
        Dismiss(SpinVideo);
        if (HomeController.instanceExists)
        {
            SpinController.Show();
            return;
        }
        NewQuestManager.instance.isGoSpin = true;
        WaitScene.LoadScene("Home");
    }

    public void ClickNotiAchievement()
    {
        Dismiss(Achievement);
        NewQuestManager.instance.isGoAchievement = true;
        WaitScene.LoadScene("DailyTask");
    }

    void Dismiss(Reminder reminder)
    {
        SoundManager.PlayClick();
        reminder.Notice(this)?.SetActive(false);
        MGEncryptedData.SetFloat(reminder.TimeKey, 0);
        MGEncryptedData.SetInt(SaveKeys.COUNT_NOTI_POPUP + reminder.Number, 0);
        ItemManager.clickNotiPopup[reminder.Clicked] = 1;
    }

    public void HideAllNoti()
    {
        foreach (GameObject? notice in new[] { notiFreeToday, notiSpin, notiAchievement, notiFriendStatus })
            notice?.SetActive(false);
        StopRoutine(corNoti);
    }
}
