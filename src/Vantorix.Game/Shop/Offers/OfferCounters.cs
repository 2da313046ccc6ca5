namespace Vantorix.Game;

/// <summary>Stores which offers were shown and how often each was bought.</summary>
public static class OfferCounters
{
    // The sale of the day. Its days are counted from the player's first one.

    public static int GetSaleDay() => Counters.GetPlain(SaveKeys.SaleDay);

    public static void SetSaleDay(int value) => Counters.SetPlain(SaveKeys.SaleDay, value);

    public static void AdvanceSaleDay() => SetSaleDay(GetSaleDay() + 1);

    public static int GetSalePack(int day) => Counters.GetPlain(SaveKeys.DailySalePack + day);

    public static void SetSalePack(int day, int pack) => Counters.SetPlain(SaveKeys.DailySalePack + day, pack);

    public static bool IsShipPackShown(int ship) => Counters.GetPlain(SaveKeys.ShipPackShown + ship) == 1;

    public static void SetShipPackShown(int ship) => Counters.SetPlain(SaveKeys.ShipPackShown + ship, 1);

    public static void ResetSalePackShows(SalePackType pack) => Counters.SetPlain("CountSaleShow" + (int)pack, 0);

    public static void ResetSalePackSkips(SalePackType pack) => Counters.SetPlain("CountNotSaleShow" + (int)pack, 0);

    // Subscriptions.

    public static int GetSubscriptionOfferCount(int kind) => Counters.GetPlain(SaveKeys.SubscriptionOffersShown + kind);

    public static void SetSubscriptionOfferCount(int kind, int value) =>
        Counters.SetPlain(SaveKeys.SubscriptionOffersShown + kind, value);

    public static bool HasEventSubscription() =>
        Counters.GetProtected(SaveKeys.BigEventSubscription + EventRuns.BigEventName) == 1;

    public static void SetEventSubscriptionOwned(bool value) =>
        Counters.SetProtected(SaveKeys.BigEventSubscription + EventRuns.BigEventName, value ? 1 : 0);

    // Purchases per day.

    public static int GetSalePacksBoughtToday() => Counters.GetProtected(SaveKeys.SalePacksBoughtToday);

    public static void AddSalePacksBoughtToday(int amount) =>
        Counters.SetProtected(SaveKeys.SalePacksBoughtToday, GetSalePacksBoughtToday().AddSaturated(amount));

    public static void ResetSalePacksBoughtToday() => Counters.SetProtected(SaveKeys.SalePacksBoughtToday, 0);

    public static int GetBestSalePurchasesToday() => Counters.GetProtected(SaveKeys.BestSalePacksBoughtToday);

    public static void AddBestSalePurchasesToday(int amount) =>
        Counters.SetProtected(SaveKeys.BestSalePacksBoughtToday, GetBestSalePurchasesToday().AddSaturated(amount));

    public static void ResetBestSalePurchasesToday() => Counters.SetProtected(SaveKeys.BestSalePacksBoughtToday, 0);

    public static int GetShopPackBought(int pack) => Counters.GetProtected(SaveKeys.ShopPacksBoughtToday + pack);

    public static void SetShopPackBought(int pack, int value) =>
        Counters.SetProtected(SaveKeys.ShopPacksBoughtToday + pack, value);

    public static int GetGoldPackBoughtToday() => Counters.GetPlain(SaveKeys.GoldPurchasesToday);

    public static void SetGoldPackBoughtToday(int value) => Counters.SetPlain(SaveKeys.GoldPurchasesToday, value);

    // Packs of the big event and of the Zorvane shop.

    public static int GetEventPackPurchases(int pack) =>
        Counters.GetProtected($"{SaveKeys.EventPacksBought}{EventRuns.BigEventName}{pack}");

    public static void CountEventPackPurchase(int pack) =>
        Counters.SetProtected(
            $"{SaveKeys.EventPacksBought}{EventRuns.BigEventName}{pack}",
            GetEventPackPurchases(pack) + 1
        );

    public static bool IsZorvanePackBought(int pack) => Counters.GetProtected(SaveKeys.ZorvanePacksBought + pack) == 1;

    public static void SetZorvanePackBought(int pack, bool value) =>
        Counters.SetProtected(SaveKeys.ZorvanePacksBought + pack, value ? 1 : 0);

    public static int GetZorvaneFreeRewards(int kind) => Counters.GetProtected(SaveKeys.ZorvaneFreeRewardsTaken + kind);

    public static void CountZorvaneFreeReward(int kind) =>
        Counters.SetProtected(SaveKeys.ZorvaneFreeRewardsTaken + kind, GetZorvaneFreeRewards(kind).AddSaturated(1));

    public static void ResetZorvaneFreeRewards(int kind) =>
        Counters.SetProtected(SaveKeys.ZorvaneFreeRewardsTaken + kind, 0);

    // Goods for items from events.

    public static int GetBossBundlesBoughtToday(int pack) =>
        Counters.GetProtected(SaveKeys.BossBundlesBoughtToday + pack);

    public static void CountBossBundle(int pack) =>
        Counters.SetProtected(SaveKeys.BossBundlesBoughtToday + pack, GetBossBundlesBoughtToday(pack).AddSaturated(1));

    public static void ResetBossBundlesBoughtToday(int pack) =>
        Counters.SetProtected(SaveKeys.BossBundlesBoughtToday + pack, 0);

    public static int GetStoneBundlesBoughtToday(int pack) =>
        Counters.GetProtected(SaveKeys.StoneBundlesBoughtToday + pack);

    public static void CountStoneBundle(int pack) =>
        Counters.SetProtected(
            SaveKeys.StoneBundlesBoughtToday + pack,
            GetStoneBundlesBoughtToday(pack).AddSaturated(1)
        );

    public static void ResetStoneBundlesBoughtToday(int pack) =>
        Counters.SetProtected(SaveKeys.StoneBundlesBoughtToday + pack, 0);

    // Other offers.

    public static int GetStarterPackDaysClaimed() => Counters.GetProtected(SaveKeys.StarterPackDaysClaimed);

    public static void CountStarterPackDay() =>
        Counters.SetProtected(SaveKeys.StarterPackDaysClaimed, GetStarterPackDaysClaimed() + 1);

    public static void SetDoubleWinPointsBought(int value) =>
        Counters.SetProtected(SaveKeys.DoubleWinsPackBought, value);

    public static void SetLossProtectionBought(int value) => Counters.SetProtected(SaveKeys.NoLossesPackBought, value);

    static string PilotSaleMonthKey =>
        $"{SaveKeys.MonthlySalePilotPack}{TrustedTime.Instance.Now.Year}{TrustedTime.Instance.Now.Month}";

    /// <summary>Returns the pilot that the player has chosen for this month's pack; 0 if none.</summary>
    public static int GetChosenPilot() => SaveData.GetInt(PilotSaleMonthKey);

    public static void SetChosenPilot(int value) => SaveData.SetInt(PilotSaleMonthKey, value);

    /// <summary>Whether the player has bought a boost that doubles the points for match wins.</summary>
    public static bool AreMatchWinsDoubled =>
        IsPvpBoosterActive(SaveKeys.DoubleWinsPackBought, SaveKeys.DoubleWinsPackEnd);

    /// <summary>Whether the player has bought a boost with which defeats in matches cost no points.</summary>
    public static bool AreMatchDefeatsFree => IsPvpBoosterActive(SaveKeys.NoLossesPackBought, SaveKeys.NoLossesPackEnd);

    /// <summary>If the booster has expired, it can be bought again.</summary>
    static bool IsPvpBoosterActive(string boughtKey, string endKey)
    {
        if (Counters.GetProtected(boughtKey) != 1)
            return false;
        bool isActive = Counters.ReadTimestamp(endKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;
        if (!isActive)
            Counters.SetProtected(boughtKey, 0);
        return isActive;
    }
}
