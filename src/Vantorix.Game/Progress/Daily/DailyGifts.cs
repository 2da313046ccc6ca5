namespace Vantorix.Game;

/// <summary>The 28 daily gifts, and everything that is reset when the gift of a new day is paid.</summary>
public static partial class DailyGifts
{
    public const int VipOfDoubledGifts = 9;

    public const int VipOfClanBenefit = 11;

    const int EventCoins = 20;

    /// <summary>Days that the player was away; 0 once the welcome message has been shown.</summary>
    const string GreetingKey = "DaysToGreetFor";

    static readonly (TypeRewardAll Id, int Amount)[] Gifts =
    [
        (TypeRewardAll.GOLD, 1000),
        (TypeRewardAll.ITEM_POWER, 3),
        (TypeRewardAll.ITEM_SUPER, 2),
        (TypeRewardAll.CRYSTAL, 1),
        (TypeRewardAll.EVOLVE_STONE_4, 1),
        (TypeRewardAll.ITEM_SHIELD, 1),
        (TypeRewardAll.CRYSTAL, 2),
        (TypeRewardAll.EVOLVE_STONE_5, 1),
        (TypeRewardAll.GOLD, 2000),
        (TypeRewardAll.ITEM_MISSILE, 1),
        (TypeRewardAll.NORMAL_CHEST, 1),
        (TypeRewardAll.EVOLVE_STONE_6, 1),
        (TypeRewardAll.ITEM_SUPER, 3),
        (TypeRewardAll.CRYSTAL, 2),
        (TypeRewardAll.ITEM_SHIELD, 2),
        (TypeRewardAll.GOLD, 3000),
        (TypeRewardAll.EVOLVE_STONE_7, 1),
        (TypeRewardAll.ITEM_MISSILE, 2),
        (TypeRewardAll.ITEM_LIFE, 2),
        (TypeRewardAll.EVOLVE_STONE_8, 1),
        (TypeRewardAll.CRYSTAL, 3),
        (TypeRewardAll.EPIC_CHEST, 1),
        (TypeRewardAll.EVOLVE_STONE_9, 1),
        (TypeRewardAll.GOLD, 5000),
        (TypeRewardAll.CRYSTAL, 4),
        (TypeRewardAll.EVOLVE_STONE_10, 1),
        (TypeRewardAll.ITEM_LIFE, 3),
        (TypeRewardAll.MYTHICAL_CHEST, 1),
    ];

    /// <summary>Additional gifts for every day, from a VIP level on.</summary>
    static readonly (int FromVip, TypeRewardAll Id, int Amount)[] VipGifts =
    [
        (1, TypeRewardAll.GOLD, 1000),
        (1, TypeRewardAll.SPIN, 1),
        (5, TypeRewardAll.NORMAL_CHEST, 1),
        (3, TypeRewardAll.CRYSTAL, 1),
        (7, TypeRewardAll.TICKET_MINISHIP, 1),
        (8, TypeRewardAll.EPIC_CHEST, 1),
    ];

    /// <summary>Returns the amount of the first additional gift that starts at this VIP level.</summary>
    public static int AmountOfVip(int level) => VipGifts.First(gift => gift.FromVip == level).Amount;

    /// <summary>Returns how much of an item a VIP level gives every day.</summary>
    public static int AmountOfVip(int vip, TypeRewardAll id) =>
        VipGifts.Where(gift => gift.Id == id && vip >= gift.FromVip).Sum(static gift => gift.Amount);

    static readonly int[] TrackedDays = [2, 3, 4, 7, 8, 9, 10, 11, 12, 14, 15, 20, 25];

    /// <summary>Returns an empty gift after day 28.</summary>
    public static (TypeRewardAll Id, int Amount) GiftOf(int day) => Gifts.ElementAtOrDefault(day - 1);

    /// <summary>Whether the player has come back after the first days. Only the statistics need it.</summary>
    public static bool HasPassedFirstDays
    {
        get => MGEncryptedData.GetBool("Pass3Days");
        set => MGEncryptedData.SetBool("Pass3Days", value);
    }

    /// <summary>
    /// Starts the new day and pays its gift. It is saved only once at the end, so that it is stored completely or not
    /// at all.
    /// </summary>
    public static RewardList Claim(int day)
    {
        RewardList rewards = new();
        ReportClaim(day, rewards.BindingToken);
        ResetDay();
        AnalyticsManager.Instance.DailyGift(day);
        AnalyticsManager.Instance.NewDailyGift(ItemManager.GetDayTotalPlay());
        Track(day);
        if (day > 2)
            HasPassedFirstDays = true;
        Pay(day, TransactionSource.DailyGift, rewards);
        PayVip(rewards);
        PlanetRewards.ResetDailyStones();
        SyncUtils.dailyGiftClaimedDay = day;
        MGEncryptedData.Save(false);
        return rewards;
    }

    /// <summary>Pays today's gift without any action by the player, and doubles it if that is free.</summary>
    /// <param name="daysAway">
    /// Days since the last visit. After a long absence, the player is welcomed back and gets more.
    /// </param>
    /// <param name="isHere">
    /// Whether the player is on the home screen. Otherwise everything is paid as well, daily gifts of subscriptions
    /// included, but shown later.
    /// </param>
    public static void PayToday(int day, int daysAway = 0, bool isHere = true)
    {
        RewardList? welcomeGift = WelcomeBack.Pay(daysAway);
        bool isGiftDue = SyncUtils.dailyGiftClaimedDay != day;
        if (!isGiftDue && welcomeGift == null)
            return;
        // If the last gift has not been shown yet, move it to the earlier rewards.
        UnclaimedRewards.Add(UnclaimedRewards.TakeGift());
        RewardList rewards = isGiftDue ? Claim(day) : new();
        if (isGiftDue && CanDouble(day) && Rng.Chance(ItemManager.rate_DailyGift_X2Reward))
        {
            Pay(day, TransactionSource.DailyGiftX2, rewards);
            MGEncryptedData.Save(false);
        }
        rewards.Add(welcomeGift);
        MGEncryptedData.SetInt(GreetingKey, isHere || welcomeGift == null ? 0 : daysAway);
        if (!isHere)
        {
            UnclaimedRewards.AddGift(rewards);
            while (ClientSubscriptionManager.ClaimDailyGoods() is { } due)
                UnclaimedRewards.AddGift(due.Award);
            return;
        }
        Show(rewards, day, welcomeGift == null ? 0 : daysAway);
    }

    /// <summary>
    /// Shows a gift that was paid while the player was not on the home screen. Returns false if there is none.
    /// </summary>
    public static bool ShowMissedGift(int day)
    {
        if (UnclaimedRewards.TakeGift() is not { } gift)
            return false;
        Show(gift, day, MGEncryptedData.GetInt(GreetingKey));
        return true;
    }

    static void Show(RewardList rewards, int day, int daysAway = 0)
    {
        SoundManager.instance.PlaySoundUI(Sounds.SOUND_DAILY_SUCCESS);
        UIRewardAll.instance.isAllowShowSub = true;
        UIRewardAll.instance.Show(rewards);
        if (daysAway == 0)
            UIRewardAll.instance.SetHeader(Localize("daily_gift_title"), Localize("title_day", day));
        else
            UIRewardAll.instance.SetHeader(Localize("welcome_back"), Localize("welcome_back_days", daysAway));
        UnclaimedRewards.ShowAfterOpenList();
    }

    static void ReportClaim(int day, string token)
    {
        if (!UpdateProfileBehaviour.ENABLED)
            return;
        try
        {
            UpdateProfileBehaviour.instance.OnClaimDailyGift(day - 1, token);
        }
        catch (Exception error)
        {
            Log.Error("CLAIM DAILY GIFT EXCEPTION: " + error);
        }
    }

    static void PayVip(RewardList rewards)
    {
        int vip = ItemManager.vip;
        foreach ((int from, TypeRewardAll id, int amount) in VipGifts)
        {
            if (vip >= from)
                rewards.Grant(id, amount, TransactionSource.VIPdailyReward);
        }
        if (vip >= VipOfClanBenefit)
            GameRequests.Instance.VipBenefitClan(vip);
    }

    /// <summary>Reports certain days to the attribution service, each once per player.</summary>
    static void Track(int day)
    {
        if (!TrackedDays.Contains(day) || MGEncryptedData.GetInt("TrackDaily" + day) != 0)
            return;
        Attribution.Track("Daily_Gift" + day);
        MGEncryptedData.SetInt("TrackDaily" + day, 1);
    }

    /// <summary>Pays the gift of a day, and what running events add to it.</summary>
    public static void Pay(int day, TransactionSource source, RewardList rewards)
    {
        (TypeRewardAll id, int amount) = GiftOf(day);
        if (day is >= 2 and <= 10)
            AnalyticsManager.Instance.LogEvent("Gift_Day" + day, "parameter", 0);
        rewards.Grant(id, amount * (ItemManager.vip >= VipOfDoubledGifts ? 2 : 1), source);
        EventBonus.AddTo(rewards, EventCoins, source);
        GiftBoxes.AddTo(rewards, source);
    }

    static readonly int[] NeverDoubled = [4, 7, 14, 21, 22, 25, 27, 28];

    /// <summary>Returns whether the gift can be doubled: on most days, for players without a VIP level.</summary>
    public static bool CanDouble(int day) =>
        ItemManager.vip < 1
        && day != UIDailyGiftNew.Days
        && (ItemManager.on_off_DailyGift_X2Reward_HotItem == 1 || !NeverDoubled.Contains(day));
}
