using System.Collections;

namespace Vantorix.Game;

// What opens by itself on the home screen: at most one popup a visit. The daily gift goes first.
public partial class HomeScreen
{
    internal const string GiftDayKey = "DayReturn";
    internal const string DaysInARowKey = "AllDayReturn";

    /// <summary>The day of the 28-day gift cycle.</summary>
    public static int GiftDay;

    /// <summary>Whether a wheel of fortune turns on the home screen.</summary>
    public bool IsWheelTurning;

    /// <summary>Whether a chest is being opened on the home screen.</summary>
    public bool IsChestOpening;

    /// <summary>Whether nothing is open on the home screen, so that something else may appear.</summary>
    public bool IsIdle =>
        PopupManager.IsScreenFree && Announcement is not { IsShown: true } && !OpenScreens.IsModeIntroductionRunning;

    /// <summary>
    /// Whether nothing is open and there is no input. Otherwise a popup that opens by itself could take a click that
    /// was meant for a button.
    /// </summary>
    public bool IsReadyForPopup => IsIdle && Input.IsIdle;

    /// <summary>
    /// Whether the daily gift has been handled. After that, unobtrusive hints may appear once all popups are closed.
    /// </summary>
    public bool IsDailyGiftHandled { get; private set; }

    /// <summary>
    /// Whether something has opened by itself since the player came home. True until the day is known, because the
    /// daily gift goes first.
    /// </summary>
    bool hasAutoOpened = true;

    /// <summary>
    /// Whether a popup may open by itself. At most one does so per visit, and the daily gift goes first.
    /// </summary>
    public bool CanAutoOpen => !hasAutoOpened && IsReadyForPopup;

    /// <summary>
    /// Calls back when a popup may open by itself, or once the player has opened something. In the second case, the
    /// chance is gone, so the callback has to check <see cref="CanAutoOpen"/>.
    /// </summary>
    public void RunWhenReadyForPopup(float delay, Action open) => StartRoutine(OpenWhenReady(delay, open));

    IEnumerator OpenWhenReady(float delay, Action open)
    {
        yield return Wait.RealSeconds(delay);
        yield return Wait.Until(() => !IsIdle || IsDailyGiftHandled && IsReadyForPopup);
        open();
    }

    /// <summary>
    /// Starts a new day if the game stays open past midnight. This waits until the player is back, because the clock
    /// may be wrong before that if the computer has slept.
    /// </summary>
    IEnumerator WatchDays()
    {
        const float MaxWaitSeconds = 8;
        yield return HandleDailyGift();
        while (true)
        {
            yield return Wait.Until(static () => !World.IsInBackground && GameCalendar.Today > LastDay);
            IsDailyGiftHandled = false;
            // The player may have continued on another device. Let the save finish first: with today's gift added here,
            // the player would have to choose between two saved games.
            double deadline = Time.UnscaledNow + MaxWaitSeconds;
            yield return Wait.Until(() => !IsSaving || Time.UnscaledNow >= deadline);
            // Open popups have to show the new day, too, but they must not change during input. The gift waits until
            // all of them are closed.
            yield return Wait.Until(static () => PopupManager.IsScreenFree || Input.IsIdle);
            if (!PopupManager.IsScreenFree && !ProgressSync.IsChoosingOrEnding)
                StartDayInBackground();
            yield return HandleDailyGift();
        }
    }

    /// <summary>
    /// Handles the daily gift. Waits a few seconds for the time from the internet, and uses the device's clock if there
    /// is none.
    /// </summary>
    IEnumerator HandleDailyGift()
    {
        // Give the player time to press a button before the gift opens.
        const float DelaySeconds = 1.5f;
        const float MaxWaitSeconds = 5;
        double deadline = Time.UnscaledNow + MaxWaitSeconds;
        yield return Wait.RealSeconds(DelaySeconds);
        yield return Wait.Until(() =>
            TrustedTime.HasTime || TrustedTime.Instance.HasGivenUp || Time.UnscaledNow >= deadline
        );
        yield return Wait.Until(() => IsReadyForPopup);
        GrantDailyGiftIfDue();
        if (IsIdle)
            UnclaimedRewards.ShowRecorded();
        hasAutoOpened = !IsIdle;
        IsDailyGiftHandled = true;
    }

    /// <summary>
    /// Starts the new day without showing its gift, because the player is busy or in a battle. Progress counts for the
    /// new day from then on, and the gift is shown on the home screen later. The very first day always starts on the
    /// home screen.
    /// </summary>
    public static void StartDayInBackground()
    {
        bool isFirstDay = SessionNotices.HomeVisitCount <= 0 || SaveData.GetInt(GiftDayKey) == 0;
        if (isFirstDay)
            return;
        bool isDayKnown = TrustedTime.HasTime || TrustedTime.Instance.HasGivenUp;
        if (!isDayKnown || GameCalendar.Today <= LastDay)
            return;
        // Without a server, a save stays pending for ever. Do not wait for it then.
        bool isSaveRunning = IsSaving && ServerLink.MayAnswer;
        if (!isSaveRunning)
            GrantDailyGiftIfDue(isOnHomeScreen: false);
    }

    public static void RegisterDayChanges()
    {
        Scenes.Loaded += static scene =>
        {
            if (scene != "Home")
                StartDayInBackground();
        };
        // The gift waits until there is no input. A player who opens something before that must find today's free items
        // there, not yesterday's.
        Button.AnyClicked.Add(static _ =>
        {
            if (HasInstance && PopupManager.IsScreenFree)
                StartDayInBackground();
        });
    }

    static bool IsSaving => ProgressSync.HasInstance && ProgressSync.Instance.IsBusy;

    static int LastDay =>
        GameCalendar.GetDayNumber(
            SaveData.GetInt(SaveKeys.LastResetYear),
            SaveData.GetInt(SaveKeys.LastResetDayOfYear, TrustedTime.Instance.Now.DayOfYear - 1)
        );

    /// <summary>
    /// Grants the daily gift on the first visit of a day. The cycle only advances if the last gift was taken.
    /// </summary>
    /// <param name="isOnHomeScreen">
    /// Whether the player is on the home screen and can see the gift. Otherwise the day starts in the background.
    /// </param>
    public static void GrantDailyGiftIfDue(bool isOnHomeScreen = true)
    {
        DateTime now = TrustedTime.Instance.Now;
        int today = GameCalendar.GetDayNumber(now);
        int lastDay = LastDay;
        GiftDay = SaveData.GetInt(GiftDayKey);
        if (GiftDay != 0 && !GameCalendar.HasNewPeriodStarted(GiftDayKey, lastDay, today))
        {
            if (isOnHomeScreen)
                ShowMissedGift();
            return;
        }
        // Read this now, because the date of the last visit is replaced below.
        int daysAway = WelcomeBack.DaysSinceLastVisit;
        if (GiftDay == 0 || GiftDay == DailyGifts.LastClaimedDay)
            GiftDay = GiftDay % DailyGiftPopup.DayCount + 1;
        GiftDay = Math.Max(1, GiftDay);
        SaveData.SetInt(GiftDayKey, GiftDay);
        SaveData.SetInt(SaveKeys.LastResetYear, now.Year);
        SaveData.SetInt(SaveKeys.LastResetDayOfYear, now.DayOfYear);
        SaveData.AddInt("ActiveDay", 1);
        int daysInARow = today == lastDay + 1 ? SaveData.GetInt(DaysInARowKey) + 1 : 0;
        SaveData.SetInt(DaysInARowKey, daysInARow);
        SaveData.SetInt("IsNewDailyQuest3", 0);
        DailyGifts.PayTodaysGift(GiftDay, daysAway, isOnHomeScreen);
    }

    /// <summary>Shows today's gift if the player left before taking it, or if it was granted elsewhere.</summary>
    static void ShowMissedGift()
    {
        if (DailyGifts.LastClaimedDay != GiftDay)
        {
            DailyGifts.PayTodaysGift(GiftDay);
            return;
        }
        if (DailyGifts.ShowMissedGift(GiftDay))
            return;
        // The reward of a subscription usually follows the gift. Without a gift, it comes on its own.
        RewardPopup.Instance.CanShowSubscriptionReward = true;
        RewardPopup.Instance.ShowSubscriptionReward();
    }
}
