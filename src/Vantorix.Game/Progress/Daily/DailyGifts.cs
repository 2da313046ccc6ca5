namespace Vantorix.Game;

/// <summary>
/// The 28 daily gifts. The first visit of a day starts the new day: the gift is paid, and everything that is limited to
/// a day is reset.
/// </summary>
public static partial class DailyGifts
{
    public const int MinVipForDoubledGifts = 9;

    public const int MinVipForClanBenefit = 11;

    const int EventCoinsPerGift = 20;

    /// <summary>
    /// Stores the days that the player was away, for a welcome message that is still to come. Otherwise 0.
    /// </summary>
    const string DaysAwayKey = "DaysToGreetFor";

    const string LastClaimedDayKey = "dailyGiftClaimedDay";

    /// <summary>The gift of each day, day 1 first.</summary>
    static readonly (RewardType Id, int Amount)[] Gifts =
    [
        (RewardType.Gold, 1000),
        (RewardType.PowerBooster, 3),
        (RewardType.SuperBooster, 2),
        (RewardType.Crystal, 1),
        (RewardType.EvolveStone4, 1),
        (RewardType.Shield, 1),
        (RewardType.Crystal, 2),
        (RewardType.EvolveStone5, 1),
        (RewardType.Gold, 2000),
        (RewardType.BombBooster, 1),
        (RewardType.NormalChest, 1),
        (RewardType.EvolveStone6, 1),
        (RewardType.SuperBooster, 3),
        (RewardType.Crystal, 2),
        (RewardType.Shield, 2),
        (RewardType.Gold, 3000),
        (RewardType.EvolveStone7, 1),
        (RewardType.BombBooster, 2),
        (RewardType.ExtraLife, 2),
        (RewardType.EvolveStone8, 1),
        (RewardType.Crystal, 3),
        (RewardType.EpicChest, 1),
        (RewardType.EvolveStone9, 1),
        (RewardType.Gold, 5000),
        (RewardType.Crystal, 4),
        (RewardType.EvolveStone10, 1),
        (RewardType.ExtraLife, 3),
        (RewardType.MythicalChest, 1),
    ];

    /// <summary>Additional gifts for every day, from a VIP level on.</summary>
    static readonly (int FromVip, RewardType Id, int Amount)[] VipGifts =
    [
        (1, RewardType.Gold, 1000),
        (1, RewardType.FreeSpin, 1),
        (5, RewardType.NormalChest, 1),
        (3, RewardType.Crystal, 1),
        (7, RewardType.DroneTicket, 1),
        (8, RewardType.EpicChest, 1),
    ];

    /// <summary>Returns an empty gift after day 28.</summary>
    public static (RewardType Id, int Amount) GetGift(int day) => Gifts.ElementAtOrDefault(day - 1);

    /// <summary>Returns the amount of the first additional gift that players get from this VIP level on.</summary>
    public static int GetVipGiftAmount(int level) => VipGifts.First(gift => gift.FromVip == level).Amount;

    /// <summary>Returns how much of an item a player with this VIP level gets every day.</summary>
    public static int GetDailyVipAmount(int vip, RewardType id) =>
        VipGifts.Where(gift => gift.Id == id && vip >= gift.FromVip).Sum(static gift => gift.Amount);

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
    /// Starts the new day and pays its gift. It is saved only once at the end, so that it is stored completely or not
    /// at all.
    /// </summary>
    public static RewardList StartDayAndPayGift(int day)
    {
        RewardList rewards = new();
        LogClaim(day, rewards.BindingToken);
        StartNewDay();
        AnalyticsManager.Instance.ReportDailyGift(day);
        AnalyticsManager.Instance.ReportEarlyDailyGift(PlayHistory.GetDaysPlayed());
        ReportDay(day);
        if (day > 2)
            HasReturnedAfterFirstDays = true;
        PayGift(day, TransactionSource.DailyGift, rewards);
        PayVipGifts(rewards);
        PlanetRewards.ResetDailyStones();
        LastClaimedDay = day;
        SaveData.Save();
        return rewards;
    }

    /// <summary>Pays today's gift without any action by the player, and doubles it if that is free.</summary>
    /// <param name="daysAway">
    /// Days since the last visit. After a long absence, the player is welcomed back and gets more.
    /// </param>
    /// <param name="isOnHomeScreen">
    /// Whether the player is on the home screen. Otherwise everything is paid as well, daily gifts of subscriptions
    /// included, but shown later.
    /// </param>
    public static void PayTodaysGift(int day, int daysAway = 0, bool isOnHomeScreen = true)
    {
        RewardList? welcomeGift = WelcomeBack.GrantGift(daysAway);
        int welcomeBackDays = welcomeGift == null ? 0 : daysAway;
        bool isGiftDue = LastClaimedDay != day;
        if (!isGiftDue && welcomeGift == null)
            return;
        // If the last gift has not been shown yet, move it to the earlier rewards.
        UnclaimedRewards.Add(UnclaimedRewards.TakeDailyGift());
        RewardList rewards = isGiftDue ? StartDayAndPayGift(day) : new();
        if (isGiftDue && CanDouble(day) && GameRandom.RollChance(OperatorSettings.DoubledDailyGiftPercent))
        {
            PayGift(day, TransactionSource.DailyGiftX2, rewards);
            SaveData.Save();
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

    static void KeepForNextVisit(RewardList rewards)
    {
        UnclaimedRewards.AddDailyGift(rewards);
        while (Subscriptions.ClaimDailyGoods() is { } due)
            UnclaimedRewards.AddDailyGift(due.Rewards);
    }

    /// <summary>
    /// Shows a gift that was paid while the player was not on the home screen. Returns false if there is none.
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
        SoundManager.SharedInstance.PlayInterfaceSound(Sounds.RewardClaim);
        RewardPopup.Instance.CanShowSubscriptionReward = true;
        RewardPopup.Instance.Show(rewards);
        if (welcomeBackDays == 0)
            RewardPopup.Instance.SetHeader(Localize("daily_gift_title"), Localize("title_day", day));
        else
            RewardPopup.Instance.SetHeader(Localize("welcome_back"), Localize("welcome_back_days", welcomeBackDays));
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

    static void PayVipGifts(RewardList rewards)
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

    /// <summary>The days that are reported to the attribution service.</summary>
    static readonly int[] ReportedDays = [2, 3, 4, 7, 8, 9, 10, 11, 12, 14, 15, 20, 25];

    /// <summary>Reports the day if it is one of <see cref="ReportedDays"/>, but only once per player.</summary>
    static void ReportDay(int day)
    {
        if (!ReportedDays.Contains(day) || SaveData.GetInt("TrackDaily" + day) != 0)
            return;
        Attribution.Track("Daily_Gift" + day);
        SaveData.SetInt("TrackDaily" + day, 1);
    }

    /// <summary>Pays the gift of a day, and what running events add to it.</summary>
    public static void PayGift(int day, TransactionSource source, RewardList rewards)
    {
        (RewardType id, int amount) = GetGift(day);
        if (day is >= 2 and <= 10)
            AnalyticsManager.Instance.ReportEvent("Gift_Day" + day, "parameter", 0);
        int factor = VipStatus.Level >= MinVipForDoubledGifts ? 2 : 1;
        rewards.Grant(id, factor * amount, source);
        EventBonus.AddTo(rewards, EventCoinsPerGift, source);
        GiftBoxes.AddBoxTo(rewards, source);
    }

    /// <summary>
    /// Days with the best gifts. These are doubled only if the server's operator allows it, and the last one never is.
    /// </summary>
    static readonly int[] BestGiftDays = [4, 7, 14, 21, 22, 25, 27, 28];

    /// <summary>Returns whether the gift can be doubled: on most days, for players without a VIP level.</summary>
    public static bool CanDouble(int day)
    {
        if (VipStatus.Level >= 1 || day == DailyGiftPopup.DayCount)
            return false;
        return OperatorSettings.BestGiftDoublingSwitch == 1 || !BestGiftDays.Contains(day);
    }
}
