namespace Vantorix.Game;

/// <summary>The seasonal wheel event: players earn tickets for a separate wheel by using energy.</summary>
public static class WheelEvent
{
    const string LastSeasonKey = "SpinEventRun";
    const int EventDays = 3;

    /// <summary>The energy to use for each ticket.</summary>
    public static readonly int[] RequiredEnergy = [50, 100, 200, 350, 500, 700, 1000];

    /// <summary>Whether a season of the event is running today.</summary>
    public static bool IsRunning;

    /// <summary>The number of the latest season of the year, from 1.</summary>
    public static int Season;

    /// <summary>Days of the year on which the seasons of the event begin, season 1 first.</summary>
    static readonly int[] SeasonStartDays = [58, 71, .. Enumerable.Range(0, 20).Select(season => 85 + 14 * season)];

    /// <summary>
    /// Usually null. While the rewards of a finished season are being paid, all tickets, quests and energy in this
    /// class are those of that season.
    /// </summary>
    static string? pastSeason;

    static DateTime end;

    /// <summary>The date and the operator's setting when the event was last started or ended.</summary>
    static (DateTime Day, bool IsWanted) lastCheck;

    /// <summary>
    /// Seconds until the event ends. Calculated from the clock, so that it stays right after a pause or after the
    /// computer has slept.
    /// </summary>
    public static int SecondsLeft
    {
        get => (int)Math.Ceiling((end - TrustedTime.Instance.Now).TotalSeconds);
        set => end = TrustedTime.Instance.Now.AddSeconds(value);
    }

    /// <summary>Called once per second of play. Ends the event in time, and starts the next season.</summary>
    internal static void UpdateStatus()
    {
        if (IsRunning)
            IsRunning = SecondsLeft >= 1;
        StartOrEnd();
    }

    /// <summary>
    /// Starts or ends the event whenever the date or the operator's setting changes, also after the clock was corrected
    /// or the computer has slept.
    /// </summary>
    public static void StartOrEnd()
    {
        DateTime now = TrustedTime.Instance.Now;
        bool isWanted = ServerAnnouncements.FeatureSwitches.Events != 0;
        if ((now.Date, isWanted) == lastCheck)
            return;
        lastCheck = (now.Date, isWanted);
        int index = isWanted
            ? Array.FindIndex(SeasonStartDays, start => now.DayOfYear - start is >= 0 and < EventDays)
            : -1;
        IsRunning = index >= 0;
        if (!IsRunning)
            return;
        Season = index + 1;
        end = now.Date.AddDays(EventDays + SeasonStartDays[index] - now.DayOfYear);
    }

    /// <summary>
    /// Returns the key under which a counter is saved for the season. It contains the year, so that each season starts
    /// from zero.
    /// </summary>
    public static string GetSeasonKey(string key) => key + (pastSeason ?? $"{TrustedTime.Instance.Now.Year}{Season}");

    public static int Tickets => PlayerValues.GetPlain(GetSeasonKey(SaveKeys.EventWheelTickets));

    public static void AddTickets(int amount) =>
        PlayerValues.SetPlain(GetSeasonKey(SaveKeys.EventWheelTickets), Tickets.AddSaturated(amount));

    public static int UsedEnergy => PlayerValues.GetPlain(GetSeasonKey(SaveKeys.EventEnergySpent));

    public static void AddUsedEnergy(int amount) =>
        PlayerValues.SetPlain(GetSeasonKey(SaveKeys.EventEnergySpent), UsedEnergy.AddSaturated(amount));

    public static bool IsExplained
    {
        get => PlayerValues.GetPlain(GetSeasonKey(SaveKeys.IsEventWheelExplained)) != 0;
        set => PlayerValues.SetPlain(GetSeasonKey(SaveKeys.IsEventWheelExplained), value ? 1 : 0);
    }

    static string GetClaimedKey(int quest) => GetSeasonKey(SaveKeys.SpinQuestClaimed) + quest;

    /// <summary>Quests are numbered from 1.</summary>
    public static bool IsClaimed(int quest) => PlayerValues.GetPlain(GetClaimedKey(quest)) != 0;

    public static bool CanClaim(int quest) => UsedEnergy >= RequiredEnergy[quest - 1] && !IsClaimed(quest);

    public static bool HasUnclaimedTicket => IsRunning && Enumerable.Range(1, RequiredEnergy.Length).Any(CanClaim);

    public static RewardList? Claim(int quest)
    {
        if (!CanClaim(quest))
            return null;
        PlayerValues.SetPlain(GetClaimedKey(quest), 1);
        return new RewardList().Grant(RewardType.EventSpin, 1, TransactionSource.Spin);
    }

    /// <summary>
    /// When a season has ended, claims its open quests and uses the remaining tickets for the player, who would lose
    /// them otherwise.
    /// </summary>
    internal static void PayPastSeason()
    {
        StartOrEnd();
        string lastSeason = SaveData.GetString(LastSeasonKey);
        string season = IsRunning ? GetSeasonKey("") : "";
        if (lastSeason == season)
            return;
        SaveData.SetString(LastSeasonKey, season);
        if (lastSeason == "")
            return;
        pastSeason = lastSeason;
        ClaimQuestsAndUseTickets();
        pastSeason = null;
    }

    static void ClaimQuestsAndUseTickets()
    {
        for (int quest = 1; quest <= RequiredEnergy.Length; quest++)
            Claim(quest);
        while (Tickets > 0)
        {
            RewardList rewards = new();
            WheelTable.Event.Slots[WheelTable.Event.PickSlot()].Item.Grant(rewards, TransactionSource.Spin);
            UnclaimedRewards.Add(rewards);
            AddTickets(-1);
        }
    }
}
