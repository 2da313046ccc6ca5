using System.Collections;

namespace Vantorix.Game;

// How a new day begins. Usually this happens on the home screen, which shows the daily gift. If the player is busy or
// in a battle at midnight, the day begins in the background, and the home screen shows the gift later.
public partial class HomeScreen
{
    internal const string GiftDayKey = "DayReturn";
    internal const string DaysInARowKey = "AllDayReturn";

    /// <summary>The day of the 28-day gift cycle.</summary>
    public static int GiftDay;

    /// <summary>
    /// Whether the daily gift has been shown, or there was none to show. After that, unobtrusive hints may appear once
    /// all popups are closed.
    /// </summary>
    public bool IsDailyGiftHandled { get; private set; }

    static bool IsSaving => ProgressSync.HasInstance && ProgressSync.Instance.IsBusy;

    /// <summary>Whether the date is certain, or will not become more certain.</summary>
    static bool IsDateKnown => TrustedTime.HasTime || TrustedTime.Instance.HasGivenUp;

    /// <summary>The number of the day that began last.</summary>
    static int LastDay =>
        GameCalendar.GetDayNumber(
            SaveData.GetInt(SaveKeys.LastResetYear),
            SaveData.GetInt(SaveKeys.LastResetDayOfYear, TrustedTime.Instance.Now.DayOfYear - 1)
        );

    /// <summary>
    /// Begins the day when the player comes home, and the next one if the home screen stays open past midnight.
    /// </summary>
    IEnumerator WatchDays()
    {
        const float MaxWaitSeconds = 8;
        yield return BeginDayWhenReady();
        while (true)
        {
            // If the computer has slept, the clock may be wrong until the player is back.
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
                BeginDayInBackground();
            yield return BeginDayWhenReady();
        }
    }

    /// <summary>
    /// Begins the day as soon as the date is known and the home screen is free. Waits a few seconds for the time from
    /// the internet, and uses the device's clock if there is none.
    /// </summary>
    IEnumerator BeginDayWhenReady()
    {
        // Give the player time to press a button before the gift opens.
        const float DelaySeconds = 1.5f;
        const float MaxWaitSeconds = 5;
        double deadline = Time.UnscaledNow + MaxWaitSeconds;
        yield return Wait.RealSeconds(DelaySeconds);
        yield return Wait.Until(() => IsDateKnown || Time.UnscaledNow >= deadline);
        yield return Wait.Until(() => IsReadyForPopup);
        BeginDayIfNew();
        if (IsIdle)
            UnclaimedRewards.ShowRecorded();
        hasDayBegunQuietly = IsIdle;
        IsDailyGiftHandled = true;
    }

    /// <summary>
    /// Shows rewards that are recorded after the day has begun, such as the prizes of the last world boss. These are
    /// granted as soon as the server has answered.
    /// </summary>
    IEnumerator ShowLateRewards()
    {
        while (true)
        {
            yield return Wait.Until(() => IsDailyGiftHandled && IsReadyForPopup && UnclaimedRewards.HasRecorded);
            UnclaimedRewards.ShowRecorded();
        }
    }

    /// <summary>
    /// Begins the new day without showing its gift, because the player is busy or in a battle. Progress counts for the
    /// new day from then on. The very first day always begins on the home screen.
    /// </summary>
    public static void BeginDayInBackground()
    {
        bool isFirstDay = SessionNotices.HomeVisitCount <= 0 || SaveData.GetInt(GiftDayKey) == 0;
        if (isFirstDay || !IsDateKnown || GameCalendar.Today <= LastDay)
            return;
        // Without a server, a save stays pending for ever. Do not wait for it then.
        bool isSaveRunning = IsSaving && ServerLink.MayAnswer;
        if (!isSaveRunning)
            BeginDayIfNew(isOnHomeScreen: false);
    }

    public static void RegisterDayChanges()
    {
        Scenes.Loaded += static scene =>
        {
            if (scene != "Home")
                BeginDayInBackground();
        };
        // The gift waits until there is no input. A player who opens something before that must find today's free items
        // there, not yesterday's.
        Button.AnyClicked.Add(static _ =>
        {
            if (HasInstance && PopupManager.IsScreenFree)
                BeginDayInBackground();
        });
    }

    /// <summary>
    /// Begins a new day if there is one. Otherwise shows today's gift again if the player has missed it.
    /// </summary>
    /// <param name="isOnHomeScreen">
    /// Whether the player is on the home screen and can see the gift. Otherwise the day begins in the background.
    /// </param>
    public static void BeginDayIfNew(bool isOnHomeScreen = true)
    {
        DateTime now = TrustedTime.Instance.Now;
        int today = GameCalendar.GetDayNumber(now);
        int lastDay = LastDay;
        GiftDay = SaveData.GetInt(GiftDayKey);
        bool isVeryFirstDay = GiftDay == 0;
        if (isVeryFirstDay || GameCalendar.DetectNewPeriod(GiftDayKey, lastDay, today))
            BeginDay(now, isNextDay: today == lastDay + 1, isOnHomeScreen);
        else if (isOnHomeScreen)
            ShowMissedGift();
    }

    /// <param name="isNextDay">Whether the player was here yesterday, too.</param>
    static void BeginDay(DateTime now, bool isNextDay, bool isOnHomeScreen)
    {
        // Read this now, because the date of the last visit is replaced below.
        int daysAway = WelcomeBack.DaysSinceLastVisit;
        // A gift that was not taken comes again.
        if (GiftDay == 0 || GiftDay == DailyGifts.LastClaimedDay)
            GiftDay = GiftDay % DailyGiftPopup.DayCount + 1;
        GiftDay = Math.Max(1, GiftDay);
        SaveData.SetInt(GiftDayKey, GiftDay);
        SaveData.SetInt(SaveKeys.LastResetYear, now.Year);
        SaveData.SetInt(SaveKeys.LastResetDayOfYear, now.DayOfYear);
        SaveData.AddInt("ActiveDay", 1);
        SaveData.SetInt(DaysInARowKey, isNextDay ? SaveData.GetInt(DaysInARowKey) + 1 : 0);
        SaveData.SetInt("IsNewDailyQuest3", 0);
        DailyGifts.BeginDayAndShowGift(GiftDay, daysAway, isOnHomeScreen);
    }

    /// <summary>Shows today's gift if the player left before taking it, or if it was granted elsewhere.</summary>
    static void ShowMissedGift()
    {
        if (DailyGifts.LastClaimedDay != GiftDay)
        {
            DailyGifts.BeginDayAndShowGift(GiftDay);
            return;
        }
        if (DailyGifts.ShowMissedGift(GiftDay))
            return;
        // The reward of a subscription usually follows the gift. Without a gift, it comes on its own.
        RewardPopup.Instance.CanShowSubscriptionReward = true;
        RewardPopup.Instance.ShowSubscriptionReward();
    }
}
