using System.Collections;

namespace Vantorix.Game;

// The day of the gift calendar, and the offers that follow it.
public partial class HomeController
{
    const string DayKey = "DayReturn";

    /// <summary>The day of the 28-day cycle.</summary>
    public static int dayReturn;

    /// <summary>A chest spin or a chest opening runs on the home screen.</summary>
    public bool isSpinning, isOpenChest;

    /// <summary>Who leaves the window open over midnight finds the new day when he is back. Where the machine has slept, the clock hears of it only then.</summary>
    IEnumerator WatchDays()
    {
        const float Patience = 8;
        yield return WaitCheckDailyGift();
        while (true)
        {
            yield return Wait.Until(static () => !World.IsPaused && DayMark.Today > LastDay);
            IsSettled = false;
            // He may have played on elsewhere: with the day's gift here he would have two games, and have to choose.
            double last = Time.UnscaledNow + Patience;
            yield return Wait.Until(() => !IsSaving || Time.UnscaledNow >= last);
            // A window that lies open shows the new day, too, but changes under no hand. The gift waits until all is closed.
            yield return Wait.Until(static () => PopupManager.IsScreenFree || Input.IsAtRest);
            if (!PopupManager.IsScreenFree && !SyncGameManager.IsSettling)
                BeginDayAway();
            yield return WaitCheckDailyGift();
        }
    }

    /// <summary>The time of the web is waited for a little; without it the device's own clock must do.</summary>
    IEnumerator WaitCheckDailyGift()
    {
        // Who is on his way somewhere goes there first.
        const float Arrival = 1.5f, Patience = 5;
        double last = Time.UnscaledNow + Patience;
        yield return Wait.RealSeconds(Arrival);
        yield return Wait.Until(() => TrustedTime.hasTime || TrustedTime.Instance.HasGivenUp || Time.UnscaledNow >= last);
        yield return Wait.Until(() => IsAtRest);
        CheckDailyGift();
        if (IsIdle)
            EarnedBefore.Tell();
        hasHadItsTurn = !IsIdle;
        IsSettled = true;
    }

    /// <summary>
    /// Who is off before the day's gift comes, or flies on over midnight, begins the new day where he is: what he does there counts for it,
    /// and at home he is told. The first day of all waits for him.
    /// </summary>
    public static void BeginDayAway()
    {
        bool isKnown = ItemManager.countGoHome > 0 && MGEncryptedData.GetInt(DayKey) != 0 && (TrustedTime.hasTime || TrustedTime.Instance.HasGivenUp);
        // A save for a server that is away stays due.
        if (isKnown && DayMark.Today > LastDay && !(IsSaving && ServerLink.MayAnswer))
            CheckDailyGift(isHere: false);
    }

    public static void Register()
    {
        Scenes.Loaded += static scene =>
        {
            if (scene != "Home")
                BeginDayAway();
        };
        // The gift waits for a hand that rests. Who opens something before finds there what is free today, not what yesterday has left.
        Button.AnyClicked.Add(static _ =>
        {
            if (instanceExists && PopupManager.IsScreenFree)
                BeginDayAway();
        });
    }

    static bool IsSaving => SyncGameManager.instanceExists && SyncGameManager.Instance.IsBusy;

    static int LastDay => DayMark.DayOf(MGEncryptedData.GetInt(GAMESTATE.YEAR_GAME_NEW), SyncUtils.GetDayGameNew());

    /// <summary>The gift of the day has come, if there is one. What lies in nobody's way may show itself when all is closed again.</summary>
    public bool IsSettled { get; private set; }

    /// <summary>Since the player came home. Before the day is known nobody knows whether its gift will want the turn.</summary>
    bool hasHadItsTurn = true;

    /// <summary>One thing at most opens by itself on the way home; the gift of the day goes first.</summary>
    public bool MayOpen => !hasHadItsTurn && IsAtRest;

    /// <summary>The player looks at home and does nothing yet. Whose hand is on its way to a button would lose the click to what comes by itself.</summary>
    public bool IsAtRest => IsIdle && Input.IsAtRest;

    /// <summary>For what comes by itself: its moment is when the hand rests, and gone once the player has opened anything.</summary>
    public void WhenAtRest(float after, Action open) => StartRoutine(OpenAtRest(after, open));

    IEnumerator OpenAtRest(float after, Action open)
    {
        yield return Wait.RealSeconds(after);
        yield return Wait.Until(() => !IsIdle || IsSettled && IsAtRest);
        open();
    }

    /// <summary>Nothing is open that the player looks at: what comes by itself waits its turn.</summary>
    public bool IsIdle => PopupManager.IsScreenFree && uiHomeBtn is not { IsIntroducing: true } && !ItemManager.isTutorial;

    /// <summary>On the first visit of a day the gift comes. The cycle only moves on from a gift that was taken.</summary>
    public static void CheckDailyGift(bool isHere = true)
    {
        DateTime now = TrustedTime.Instance.Now;
        int today = DayMark.DayOf(now), last = LastDay;
        dayReturn = MGEncryptedData.GetInt(DayKey);
        if (dayReturn != 0 && !DayMark.HasTurned(DayKey, last, today))
        {
            if (isHere)
                ShowMissedGift();
            return;
        }
        int daysAway = WelcomeBack.DaysSinceLastVisit;
        if (dayReturn == 0 || dayReturn == SyncUtils.dailyGiftClaimedDay)
            dayReturn = dayReturn % UIDailyGiftNew.Days + 1;
        dayReturn = Math.Max(1, dayReturn);
        MGEncryptedData.SetInt(DayKey, dayReturn);
        MGEncryptedData.SetInt(GAMESTATE.YEAR_GAME_NEW, now.Year);
        MGEncryptedData.SetInt(GAMESTATE.DAY_GAME_NEW, now.DayOfYear);
        MGEncryptedData.AddInt("ActiveDay", 1);
        MGEncryptedData.SetInt("AllDayReturn", today == last + 1 ? MGEncryptedData.GetInt("AllDayReturn") + 1 : 0);
        MGEncryptedData.SetInt("IsNewDailyQuest3", 0);
        DailyGifts.Bring(dayReturn, daysAway, isHere);
    }

    /// <summary>Whoever left in that moment has it on the next visit.</summary>
    static void ShowMissedGift()
    {
        if (SyncUtils.dailyGiftClaimedDay != dayReturn)
        {
            DailyGifts.Bring(dayReturn);
            return;
        }
        if (DailyGifts.TellOfAway(dayReturn))
            return;
        UIRewardAll.instance.isAllowShowSub = true;
        UIRewardAll.instance.ShowRewardSubscription();
    }
}
