using System.Collections;

namespace Vantorix.Game;

// The daily gift, and the order in which popups may open by themselves.
public partial class HomeController
{
    internal const string GiftDayKey = "DayReturn";
    internal const string DaysInARowKey = "AllDayReturn";

    /// <summary>The day of the 28-day gift cycle.</summary>
    public static int dayReturn;

    /// <summary>Whether a chest spin or a chest opening runs on the home screen.</summary>
    public bool isSpinning;
    public bool isOpenChest;

    /// <summary>
    /// Starts a new day if the game stays open past midnight, as soon as the player is back. After the computer has
    /// slept, the clock is corrected only then.
    /// </summary>
    IEnumerator WatchDays()
    {
        const float MaxWaitSeconds = 8;
        yield return WaitCheckDailyGift();
        while (true)
        {
            yield return Wait.Until(static () => !World.IsPaused && GameCalendar.Today > LastDay);
            IsDailyGiftHandled = false;
            // The player may have continued on another device. Let the save finish first: with today's gift added here,
            // the player would have to choose between two saved games.
            double deadline = Time.UnscaledNow + MaxWaitSeconds;
            yield return Wait.Until(() => !IsSaving || Time.UnscaledNow >= deadline);
            // Open popups have to show the new day, too, but they must not change during input. The gift waits until
            // all of them are closed.
            yield return Wait.Until(static () => PopupManager.IsScreenFree || Input.IsIdle);
            if (!PopupManager.IsScreenFree && !SyncGameManager.IsChoosingOrEnding)
                StartDayInBackground();
            yield return WaitCheckDailyGift();
        }
    }

    /// <summary>
    /// Handles the daily gift. Waits a few seconds for the time from the internet, and uses the device's clock if there
    /// is none.
    /// </summary>
    IEnumerator WaitCheckDailyGift()
    {
        // Give the player time to press a button before the gift opens.
        const float DelaySeconds = 1.5f;
        const float MaxWaitSeconds = 5;
        double deadline = Time.UnscaledNow + MaxWaitSeconds;
        yield return Wait.RealSeconds(DelaySeconds);
        yield return Wait.Until(() =>
            TrustedTime.hasTime || TrustedTime.Instance.HasGivenUp || Time.UnscaledNow >= deadline
        );
        yield return Wait.Until(() => IsReadyForPopup);
        CheckDailyGift();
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
        bool isDayKnown =
            ItemManager.countGoHome > 0
            && MGEncryptedData.GetInt(GiftDayKey) != 0
            && (TrustedTime.hasTime || TrustedTime.Instance.HasGivenUp);
        // Without a server a save stays pending for ever, so do not wait for it.
        if (isDayKnown && GameCalendar.Today > LastDay && !(IsSaving && ServerLink.MayAnswer))
            CheckDailyGift(isHere: false);
    }

    public static void Register()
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
            if (instanceExists && PopupManager.IsScreenFree)
                StartDayInBackground();
        });
    }

    static bool IsSaving => SyncGameManager.hasInstance && SyncGameManager.Instance.IsBusy;

    static int LastDay => GameCalendar.DayOf(MGEncryptedData.GetInt(SaveKeys.YEAR_GAME_NEW), SyncUtils.GetDayGameNew());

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
    /// Whether nothing is open and there is no input. Otherwise a popup that opens by itself could take a click that
    /// was meant for a button.
    /// </summary>
    public bool IsReadyForPopup => IsIdle && Input.IsIdle;

    /// <summary>
    /// Calls back when a popup may open by itself, or once the player has opened something. The callback has to check
    /// <see cref="CanAutoOpen"/>, since the chance is gone in that case.
    /// </summary>
    public void WhenReadyForPopup(float delay, Action open) => StartRoutine(OpenWhenReady(delay, open));

    IEnumerator OpenWhenReady(float delay, Action open)
    {
        yield return Wait.RealSeconds(delay);
        yield return Wait.Until(() => !IsIdle || IsDailyGiftHandled && IsReadyForPopup);
        open();
    }

    /// <summary>Whether nothing is open on the home screen, so that something else may appear.</summary>
    public bool IsIdle =>
        PopupManager.IsScreenFree && uiHomeBtn is not { IsIntroducing: true } && !ItemManager.isTutorial;

    /// <summary>
    /// Grants the daily gift on the first visit of a day. The cycle only advances if the last gift was taken.
    /// </summary>
    /// <param name="isHere">
    /// Whether the player is on the home screen and can see the gift. Otherwise the day starts in the background.
    /// </param>
    public static void CheckDailyGift(bool isHere = true)
    {
        DateTime now = TrustedTime.Instance.Now;
        int today = GameCalendar.DayOf(now);
        int lastDay = LastDay;
        dayReturn = MGEncryptedData.GetInt(GiftDayKey);
        if (dayReturn != 0 && !GameCalendar.HasNewPeriodStarted(GiftDayKey, lastDay, today))
        {
            if (isHere)
                ShowMissedGift();
            return;
        }
        int daysAway = WelcomeBack.DaysSinceLastVisit;
        if (dayReturn == 0 || dayReturn == SyncUtils.dailyGiftClaimedDay)
            dayReturn = dayReturn % UIDailyGiftNew.Days + 1;
        dayReturn = Math.Max(1, dayReturn);
        MGEncryptedData.SetInt(GiftDayKey, dayReturn);
        MGEncryptedData.SetInt(SaveKeys.YEAR_GAME_NEW, now.Year);
        MGEncryptedData.SetInt(SaveKeys.DAY_GAME_NEW, now.DayOfYear);
        MGEncryptedData.AddInt("ActiveDay", 1);
        int daysInARow = today == lastDay + 1 ? MGEncryptedData.GetInt(DaysInARowKey) + 1 : 0;
        MGEncryptedData.SetInt(DaysInARowKey, daysInARow);
        MGEncryptedData.SetInt("IsNewDailyQuest3", 0);
        DailyGifts.PayToday(dayReturn, daysAway, isHere);
    }

    /// <summary>Shows today's gift if the player left before taking it, or if it was granted elsewhere.</summary>
    static void ShowMissedGift()
    {
        if (SyncUtils.dailyGiftClaimedDay != dayReturn)
        {
            DailyGifts.PayToday(dayReturn);
            return;
        }
        if (DailyGifts.ShowMissedGift(dayReturn))
            return;
        UIRewardAll.instance.isAllowShowSub = true;
        UIRewardAll.instance.ShowRewardSubscription();
    }
}
