namespace Vantorix.Game;

// Counters of the lucky spins, the calendar of the spin event, and the timing of the weekly quests.
public partial class ItemManager
{
    const int DaySeconds = 86400, EventDays = 3;
    public const int timeResetWeek = 7 * DaySeconds;

    /// <summary>Steps of the weekly hunt.</summary>
    public static int MAX_QUEST_WEEKLY => CheckMiniEvent(MiniEvent.DRONE_FORCE) ? 20 : 12;

    /// <summary>Days of the year on which the seasons of the spin event begin, season 1 first.</summary>
    static readonly int[] SpinSeasons = [58, 71, .. Enumerable.Range(0, 20).Select(season => 85 + 14 * season)];

    /// <summary>Seconds before each weekly quest can be taken.</summary>
    static readonly int[] timeCooldownQuest = [0, 600, 1200, 1800, .. Enumerable.Range(1, 16).Select(quest => 1800 + 1200 * quest)];

    /// <summary>Steps count from 1.</summary>
    public static int WaitOfQuest(int quest) => timeCooldownQuest[quest - 1] / (CheckMiniEvent(MiniEvent.DRONE_FORCE) ? 2 : 1);

    public static int GetSpinFree() => Kept("SFRE");
    public static void SetSpinFree(int value) => Keep("SFRE", value);
    public static int GetSpinVideo() => Kept("SVIDEO");
    public static void SetSpinVideo(int value) => Keep("SVIDEO", value);
    public static int GetSpinRemainToday() => Kept("SFRE_REMAIN", 10);
    public static void SetSpinRemainToday(int value) => Keep("SFRE_REMAIN", value == 0 ? 10 : GetSpinRemainToday() - 1);
    public static int GetNumSpinEvent() => Kept("NUM_SEVE_2022" + spinEventSeason);
    public static void SetNumSpinEvent(int value) => Keep("NUM_SEVE_2022" + spinEventSeason, Added(GetNumSpinEvent(), value));
    public static int GetConsumeEnergySpin() => Kept("ECon_2022" + spinEventSeason);
    public static void SetConsumeEnergySpin(int value) => Keep("ECon_2022" + spinEventSeason, Added(GetConsumeEnergySpin(), value));
    public static int GetClaimSpinQuest(int index) => Kept($"ClaimSpinQ_2022{spinEventSeason}{index}");
    public static void SetClaimSpinQuest(int index, int value) => Keep($"ClaimSpinQ_2022{spinEventSeason}{index}", value);
    public static int GetFirstSpinDetail() => Kept("FirstShowSpinE_2022" + spinEventSeason);
    public static void SetFirstSpinDetail(int value) => Keep("FirstShowSpinE_2022" + spinEventSeason, value);

    public static int GetProgress() => Kept("ProgressSpinEnd");
    public static void SetProgress(int value) => Keep("ProgressSpinEnd", Stepped(GetProgress(), value));
    public static int GetCountDontWatchFree() => Kept("DontWatchFree");
    public static void SetCountDontWatchFree(int value) => Keep("DontWatchFree", Stepped(GetCountDontWatchFree(), value));
    public static int GetCountSpinEndgameShow() => Kept("CountSpinEndgameShow");
    public static void SetCountSpinEndgameShow(int value) => Keep("CountSpinEndgameShow", Stepped(GetCountSpinEndgameShow(), value));
    public static int GetCountSpinEndgameSuccess() => Kept("CountSpinEndgameSuccess");
    public static void SetCountSpinEndgameSuccess(int value) => Keep("CountSpinEndgameSuccess", Stepped(GetCountSpinEndgameSuccess(), value));

    /// <summary>Moves the reward set of the end-game spin on, once per install.</summary>
    public static void ResetReward() => Once("FirstSetRewardSpinEnd", () =>
    {
        int set = Kept("CurrentRewarsSpinEnd");
        if (set is >= 0 and <= 3)
            Keep("CurrentRewarsSpinEnd", set + 1);
    });

    public static void CheckSpinEvent()
    {
        DateTime now = TimeFromToGoogle.Instance.Now;
        int season = Array.FindIndex(SpinSeasons, start => now.DayOfYear - start is >= 0 and < EventDays);
        if (season < 0)
            return;
        isSpinEvent = true;
        spinEventSeason = season + 1;
        timeSpinEvent = (int)(EventDays * DaySeconds - now.TimeOfDay.TotalSeconds - (now.DayOfYear - SpinSeasons[season]) * DaySeconds);
    }

    public static int GetCurrentWeekyQuest() => Kept("CurrentWeekyQuestNew", 1);
    public static void SetCurrentWeekyQuest(bool reset) => Keep("CurrentWeekyQuestNew", reset ? 1 : Math.Min(MAX_QUEST_WEEKLY, GetCurrentWeekyQuest() + 1));
    public static int GetCurrentWeek() => Kept("CurrentWeek");
    public static void SetCurrentWeek(bool reset) => Keep("CurrentWeek", reset ? 1 : Math.Min(10, GetCurrentWeek() + 1));
    public static int GetItemWeekyQuest() => Kept("ItemWeekyQuest");
    public static void SetItemWeekyQuest(int value) => Keep("ItemWeekyQuest", Added(GetItemWeekyQuest(), value));
    public static int GetWaittingQuest() => Kept("WaitingQuest");
    public static void SetWaitingQuest(int value) => Keep("WaitingQuest", value);

    public static void UpdateTimeWeekyQuest()
    {
        const string Page = "Hunt";
        static void Pay() => EarnedBefore.Add(WeekyQuestManager.Claim());
        _ = TurnedPage.Look(Page, Pay);
        DateTime now = TimeFromToGoogle.Instance.Now;
        timeRemainQuest = ReadTimestamp("TimeWeekyQuest", now);
        countDownWeekyQuest = timeRemainQuest - now;
        if (countDownWeekyQuest.TotalSeconds is > 0 and <= timeResetWeek)
            return;
        DateTime end = ReadTimestamp("TimeWeekyQuest", default);
        if (end != default)
            Pay();
        TurnedPage.Turn(Page, end, ResetNowWeekyQuest);
    }

    public static void ResetNowWeekyQuest()
    {
        DateTime now = TimeFromToGoogle.Instance.Now;
        timeRemainQuest = now.AddSeconds(timeResetWeek);
        WriteTimestamp("TimeWeekyQuest", timeRemainQuest);
        SetCurrentWeekyQuest(true);
        WriteTimestamp("TimeWaittingQuest", now);
        WriteTimestamp("CountDownWeekyQuest2", now.AddSeconds(Coded("VipDC") >= 12 ? 0 : WaitOfQuest(GetCurrentWeekyQuest())));
        SetCurrentWeek(GetCurrentWeek() == 10);
        SetItemWeekyQuest(0);
    }
}
