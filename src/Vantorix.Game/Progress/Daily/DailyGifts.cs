namespace Vantorix.Game;

/// <summary>
/// Grants the 28 daily gifts. The first visit of a day begins the new day: the gift is granted, and everything that is
/// limited to a day is reset.
/// </summary>
public static partial class DailyGifts
{
    const int EventCoinsPerGift = 20;

    /// <summary>
    /// Stores the days that the player was away, for a welcome message that is still to come. Otherwise 0.
    /// </summary>
    const string DaysAwayKey = "DaysToGreetFor";

    const string LastClaimedDayKey = "dailyGiftClaimedDay";

    /// <summary>The days that are reported to the attribution service.</summary>
    static readonly int[] ReportedDays = [2, 3, 4, 7, 8, 9, 10, 11, 12, 14, 15, 20, 25];

    /// <summary>The number of the gift that was claimed last. The gifts are numbered by day, from 1.</summary>
    public static int LastClaimedDay
    {
        get => SaveData.GetInt(LastClaimedDayKey);
        set => SaveData.SetInt(LastClaimedDayKey, value);
    }

    /// <summary>Whether the player has come back after the first days. Only the statistics need it.</summary>
    public static bool HasReturnedAfterFirstDays
    {
        get => SaveData.GetBool("Pass3Days");
        set => SaveData.SetBool("Pass3Days", value);
    }

    /// <summary>
    /// Begins the day and grants its gift, if that has not happened yet, and doubles it if that is free. No click is
    /// needed.
    /// </summary>
    /// <param name="daysAway">
    /// Days since the last visit. After a long absence, the player is welcomed back and gets more.
    /// </param>
    /// <param name="isOnHomeScreen">
    /// Whether the player is on the home screen. Otherwise everything is granted as well, daily gifts of subscriptions
    /// included, but shown later.
    /// </param>
    public static void BeginDayAndShowGift(int day, int daysAway = 0, bool isOnHomeScreen = true)
    {
        RewardList? welcomeGift = WelcomeBack.GrantGift(daysAway);
        int welcomeBackDays = welcomeGift == null ? 0 : daysAway;
        bool isGiftDue = LastClaimedDay != day;
        if (!isGiftDue && welcomeGift == null)
            return;
        // If the last gift has not been shown yet, move it to the earlier rewards.
        UnclaimedRewards.Add(UnclaimedRewards.TakeDailyGift());
        RewardList rewards = new();
        if (isGiftDue)
        {
            rewards = BeginDay(day);
            DoubleGiftByChance(day, rewards);
        }
        rewards.AppendAll(welcomeGift);
        if (isOnHomeScreen)
        {
            SaveData.SetInt(DaysAwayKey, 0);
            ShowGift(rewards, day, welcomeBackDays);
        }
        else
        {
            SaveData.SetInt(DaysAwayKey, welcomeBackDays);
            KeepForNextVisit(rewards);
        }
    }

    /// <summary>
    /// Begins the day and returns what the player gets for it. All of this is saved only once at the end, so that it is
    /// stored completely or not at all.
    /// </summary>
    public static RewardList BeginDay(int day)
    {
        RewardList rewards = new();
        LogClaim(day, rewards.BindingToken);
        NewDay.Begin();
        ReportDay(day);
        if (day > 2)
            HasReturnedAfterFirstDays = true;
        GrantGift(day, TransactionSource.DailyGift, rewards);
        GrantVipGifts(rewards);
        PlanetRewards.ResetDailyStones();
        LastClaimedDay = day;
        SaveData.Save();
        return rewards;
    }

    /// <summary>Grants the gift of a day, and what running events add to it.</summary>
    static void GrantGift(int day, TransactionSource source, RewardList rewards)
    {
        (RewardType id, int amount) = GetGift(day);
        if (day is >= 2 and <= 10)
            AnalyticsManager.Instance.ReportGiftGranted(day);
        int factor = VipStatus.Level >= MinVipForDoubledGifts ? 2 : 1;
        rewards.Grant(id, factor * amount, source);
        EventBonus.AddTo(rewards, EventCoinsPerGift, source);
        GiftBoxes.AddBoxTo(rewards, source);
    }

    static void GrantVipGifts(RewardList rewards)
    {
        int vip = VipStatus.Level;
        foreach ((int from, RewardType id, int amount) in VipGifts)
        {
            if (vip >= from)
                rewards.Grant(id, amount, TransactionSource.VIPdailyReward);
        }
        if (vip >= MinVipForClanBenefit)
            ClanPoints.GiveVipBonus(vip);
    }

    /// <summary>Grants the gift a second time to players without a VIP level, on most days and not always.</summary>
    static void DoubleGiftByChance(int day, RewardList rewards)
    {
        if (!CanDouble(day) || !GameRandom.RollChance(OperatorSettings.DoubledDailyGiftPercent))
            return;
        GrantGift(day, TransactionSource.DailyGiftX2, rewards);
        SaveData.Save();
    }

    static void KeepForNextVisit(RewardList rewards)
    {
        UnclaimedRewards.AddDailyGift(rewards);
        while (Subscriptions.ClaimDailyGoods() is { } due)
            UnclaimedRewards.AddDailyGift(due.Rewards);
    }

    /// <summary>
    /// Shows a gift that was granted while the player was not on the home screen. Returns false if there is none.
    /// </summary>
    public static bool ShowMissedGift(int day)
    {
        if (UnclaimedRewards.TakeDailyGift() is not { } gift)
            return false;
        ShowGift(gift, day, SaveData.GetInt(DaysAwayKey));
        return true;
    }

    /// <param name="welcomeBackDays">Days for which the player is welcomed back, or 0.</param>
    static void ShowGift(RewardList rewards, int day, int welcomeBackDays)
    {
        SoundManager.Instance.PlayInterfaceSound(Sounds.RewardClaim);
        RewardPopup.Instance.CanShowSubscriptionReward = true;
        RewardPopup.Instance.Show(rewards);
        if (welcomeBackDays == 0)
            RewardPopup.Instance.SetHeader(Localize("daily_gift_title"), Localize("title_day", day));
        else
            RewardPopup.Instance.SetHeader(
                Localize("daily_gift_welcome_back"),
                Localize("daily_gift_days_away", welcomeBackDays)
            );
        UnclaimedRewards.ShowAfterOpenList();
    }

    static void LogClaim(int day, string token)
    {
        if (!ProfileChangeLog.IsEnabled)
            return;
        try
        {
            ProfileChangeLog.Instance.LogDailyGift(day - 1, token);
        }
        catch (Exception error)
        {
            Log.Error("Cannot log the daily gift: " + error);
        }
    }

    /// <summary>
    /// Reports the day to the statistics, and some days also to the attribution service, but only once per player.
    /// </summary>
    static void ReportDay(int day)
    {
        AnalyticsManager.Instance.ReportDailyGift(day);
        AnalyticsManager.Instance.ReportEarlyDailyGift(PlayHistory.GetDaysPlayed());
        if (!ReportedDays.Contains(day) || SaveData.GetInt("TrackDaily" + day) != 0)
            return;
        Attribution.Track("Daily_Gift" + day);
        SaveData.SetInt("TrackDaily" + day, 1);
    }
}
