/*
 * Keeps the counters and flags behind sales, shop packs, exchanges and PvP boosters as integers in
 * the save, mostly as thin wrappers around one key each. The varying part, such as a day, pack,
 * kind or event name, is appended to the key, so each combination has its own entry. Counts for
 * "today" hold no date and grow until their reset or setter is called. ChoosePackOfToday reads and
 * writes the sale history here, and GetActivePvpBooster both checks a booster and clears an
 * expired one.
 */
namespace Vantorix.Game;

// Counts how often offers were shown, accepted and bought.
public partial class PlayerState
{
    public static int GetSaleDay() => GetStored(SaveKeys.SaleDayNumber);

    public static void SetSaleDay(int value) => SetStored(SaveKeys.SaleDayNumber, value);

    /// <summary>
    /// Moves the whole sale schedule on: ChoosePackOfToday uses fixed packs below day 10 and draws
    /// from day 10 on.
    /// </summary>
    public static void AdvanceSaleDay() => SetSaleDay(GetSaleDay() + 1);

    public static int GetSalePackOfDay(int day) => GetStored(SaveKeys.SaleItemOfDay + day);

    /// <summary>
    /// Each day keeps its own entry because CanOfferPackOfToday looks back three days: on day 12 it
    /// reads days 11, 10 and 9.
    /// </summary>
    public static void SetSalePackOfDay(int day, int pack) => SetStored(SaveKeys.SaleItemOfDay + day, pack);

    public static int GetShipPackShown(int pack) => GetStored(SaveKeys.ShipPackShown + pack);

    /// <summary>
    /// ChooseNextShipPack passes its mark (4 to 9) here, not a SalePackType, and skips marks that
    /// are already set.
    /// </summary>
    public static void SetShipPackShown(int pack) => SetStored(SaveKeys.ShipPackShown + pack, 1);

    /// <summary>
    /// The key contains the number of the enum member, so renumbering SalePackType would detach the
    /// saved counts from their packs.
    /// </summary>
    public static void ResetSalePackShows(SalePackType pack) => SetStored("CountSaleShow" + (int)pack, 0);

    public static void ResetSalePackSkips(SalePackType pack) => SetStored("CountNotSaleShow" + (int)pack, 0);

    public static int GetSubscriptionOfferCount(int type) => GetStored(SaveKeys.SubscriptionOffersShown + type);

    public static void SetSubscriptionOfferCount(int type, int value) =>
        SetStored(SaveKeys.SubscriptionOffersShown + type, value);

    /// <summary>
    /// The event name is part of the key, so an event with another name starts with its own entry
    /// and needs no reset.
    /// </summary>
    public static int GetEventSubscriptionOwned() =>
        GetProtected(SaveKeys.BigEventSubscription + GameState.BigEventName);

    public static void SetEventSubscriptionOwned(int value) =>
        SetProtected(SaveKeys.BigEventSubscription + GameState.BigEventName, value);

    public static int GetSalePacksBoughtToday() => GetProtected(SaveKeys.SalePacksBoughtToday);

    /// <summary>
    /// Adds with saturation, so a very large count stops at a limit instead of wrapping round.
    /// </summary>
    public static void AddSalePacksBoughtToday(int value) =>
        SetProtected(SaveKeys.SalePacksBoughtToday, GetSalePacksBoughtToday().AddSaturated(value));

    public static void ResetSalePacksBoughtToday() => SetProtected(SaveKeys.SalePacksBoughtToday, 0);

    public static int GetBestSalesToday() => GetProtected(SaveKeys.BestSalePacksBoughtToday);

    public static void AddBestSalesToday(int value) =>
        SetProtected(SaveKeys.BestSalePacksBoughtToday, GetBestSalesToday().AddSaturated(value));

    public static void ResetBestSalesToday() => SetProtected(SaveKeys.BestSalePacksBoughtToday, 0);

    public static int GetShopPackBought(int pack) => GetProtected(SaveKeys.ShopPacksBoughtToday + pack);

    public static void SetShopPackBought(int pack, int value) =>
        SetProtected(SaveKeys.ShopPacksBoughtToday + pack, value);

    /// <summary>
    /// Kept with GetStored and SetStored, unlike the other purchase counts of today, so reader and
    /// writer must change together.
    /// </summary>
    public static int GetGoldPackBoughtToday() => GetStored(SaveKeys.GoldPurchasesToday);

    public static void SetGoldPackBoughtToday(int value) => SetStored(SaveKeys.GoldPurchasesToday, value);

    public static int GetEventPackBought(int pack) =>
        GetProtected($"{SaveKeys.EventPacksBought}{GameState.BigEventName}{pack}");

    public static void AddEventPackBought(int pack) =>
        SetProtected($"{SaveKeys.EventPacksBought}{GameState.BigEventName}{pack}", GetEventPackBought(pack) + 1);

    public static int GetZorvanePackBought(int pack) => GetProtected(SaveKeys.ZorvanePacksBought + pack);

    public static void SetZorvanePackBought(int pack, int value) =>
        SetProtected(SaveKeys.ZorvanePacksBought + pack, value);

    public static int GetZorvaneFreeRewards(int kind) => GetProtected(SaveKeys.ZorvaneFreeRewardsTaken + kind);

    public static void CountZorvaneFreeReward(int kind) =>
        SetProtected(SaveKeys.ZorvaneFreeRewardsTaken + kind, GetZorvaneFreeRewards(kind).AddSaturated(1));

    public static void ResetZorvaneFreeRewards(int kind) => SetProtected(SaveKeys.ZorvaneFreeRewardsTaken + kind, 0);

    public static int GetHunterExchangesToday(int pack) => GetProtected(SaveKeys.HunterShopPurchasesToday + pack);

    public static void CountHunterExchange(int pack) =>
        SetProtected(SaveKeys.HunterShopPurchasesToday + pack, GetHunterExchangesToday(pack).AddSaturated(1));

    /// <summary>
    /// Clears a single pack, so a daily reset has to call this for every pack on offer.
    /// </summary>
    public static void ResetHunterExchangesToday(int pack) => SetProtected(SaveKeys.HunterShopPurchasesToday + pack, 0);

    public static int GetStoneExchangesToday(int pack) => GetProtected(SaveKeys.StoneExchangesToday + pack);

    public static void CountStoneExchange(int pack) =>
        SetProtected(SaveKeys.StoneExchangesToday + pack, GetStoneExchangesToday(pack).AddSaturated(1));

    public static void ResetStoneExchangesToday(int pack) => SetProtected(SaveKeys.StoneExchangesToday + pack, 0);

    public static int GetStarterPackDaysClaimed() => GetProtected(SaveKeys.StarterPackDaysClaimed);

    /// <summary>
    /// Adds one per call without looking at the date, so the caller decides when a new day counts.
    /// </summary>
    public static void CountStarterPackDay() =>
        SetProtected(SaveKeys.StarterPackDaysClaimed, GetStarterPackDaysClaimed() + 1);

    /// <summary>
    /// Only the value 1 counts as bought in IsPvpBoosterActive. The end time has its own key and
    /// must lie in the future, or the next check sets this back to 0.
    /// </summary>
    public static void SetDoubleWinPointsBought(int value) => SetProtected(SaveKeys.DoubleWinsPackBought, value);

    public static void SetLossProtectionBought(int value) => SetProtected(SaveKeys.NoLossesPackBought, value);

    /// <summary>
    /// Year and month are joined without padding, so March 2024 gives "20243" and November 2024
    /// gives "202411". A new month leads to a new key, which makes a reset unnecessary.
    /// </summary>
    static string PilotSaleMonthKey =>
        $"{SaveKeys.MonthlySalePilotPack}{TrustedTime.Instance.Now.Year}{TrustedTime.Instance.Now.Month}";

    public static int GetPilotSaleBought() => SaveData.GetInt(PilotSaleMonthKey);

    public static void SetPilotSaleBought(int value) => SaveData.SetInt(PilotSaleMonthKey, value);

    /// <summary>Returns 1 if wins count double, 2 if defeats cost nothing, and 0 if the offer is not active.</summary>
    public static int GetActivePvpBooster(bool won)
    {
        // Only the booster that fits the result is checked, so a win never clears an expired loss
        // protection, and a defeat never clears expired double wins.
        if (won)
            return IsPvpBoosterActive(SaveKeys.DoubleWinsPackBought, SaveKeys.DoubleWinsPackEnd) ? 1 : 0;
        return IsPvpBoosterActive(SaveKeys.NoLossesPackBought, SaveKeys.NoLossesPackEnd) ? 2 : 0;
    }

    /// <summary>If the booster has expired, it can be bought again.</summary>
    static bool IsPvpBoosterActive(string boughtKey, string endKey)
    {
        if (GetProtected(boughtKey) != 1)
            return false;
        // The comparison is strict, so a booster that ends exactly now has already expired.
        bool isActive = ReadTimestamp(endKey, TrustedTime.Instance.Now) > TrustedTime.Instance.Now;
        if (!isActive)
            SetProtected(boughtKey, 0);
        return isActive;
    }
}
