/*
 * Keeps counters and markers for offers, most of them as plain pairs of a getter and a setter on
 * one saved key, with a pack, kind or day number appended where needed. The daily counters do not
 * look at the date: they grow until a reset or a set method is called. Three groups differ: event
 * values have the event's name in the key, the pilot offer has the month in it, and PVPSaleActive
 * checks an end time and clears the purchase itself.
 */
namespace Vantorix.Game;

// Counts how often offers were shown, accepted and bought.
public partial class ItemManager
{
    public static int GetDaySaleNew() => GetStored(SaveKeys.COUNT_DAY_SALE_NEW);

    public static void SetDaySaleNew(int value) => SetStored(SaveKeys.COUNT_DAY_SALE_NEW, value);

    public static void AddDaySaleNew() => SetDaySaleNew(GetDaySaleNew() + 1);

    public static int GetDaySaleItem(int day) => GetStored(SaveKeys.CURRENT_SALE_ITEM + day);

    /// <summary>
    /// Saves one pack per day number, so a second call for the same day replaces the first.
    /// </summary>
    public static void SetDaySaleItem(int day, int pack) => SetStored(SaveKeys.CURRENT_SALE_ITEM + day, pack);

    public static int GetPackShipShowed(int pack) => GetStored(SaveKeys.PACK_SHIP_SHOWN + pack);

    public static void SetPackShipShowed(int pack) => SetStored(SaveKeys.PACK_SHIP_SHOWN + pack, 1);

    /// <summary>
    /// The enum's number is part of the key. Renumbering SalePackType would hand saved counts to
    /// other packs.
    /// </summary>
    public static void ResetCountSaleShow(SalePackType pack) => SetStored("CountSaleShow" + (int)pack, 0);

    public static void ResetCountNotSaleShow(SalePackType pack) => SetStored("CountNotSaleShow" + (int)pack, 0);

    public static int GetCountShowSub(int type) => GetStored(SaveKeys.COUNT_SUBSCRIPTION_SHOWN + type);

    public static void SetCountShowSub(int type, int value) =>
        SetStored(SaveKeys.COUNT_SUBSCRIPTION_SHOWN + type, value);

    /// <summary>
    /// The key follows the current event name. A new event therefore begins with its own entry,
    /// without a reset, and a name used again finds its former value.
    /// </summary>
    public static int GetSubEvent() => GetEncoded(SaveKeys.SUB_BIG_EVENT + GAMESTATE.nameEvent);

    public static void SetSubEvent(int value) => SetEncoded(SaveKeys.SUB_BIG_EVENT + GAMESTATE.nameEvent, value);

    public static int GetSaleBoughtToday() => GetEncoded(SaveKeys.SALE_PACK_BOUGHT_TODAY);

    /// <summary>
    /// Takes the increase, not the new total.
    /// </summary>
    public static void AddSaleBoughtToday(int value) =>
        SetEncoded(SaveKeys.SALE_PACK_BOUGHT_TODAY, GetSaleBoughtToday().AddSaturated(value));

    public static void ResetSaleBoughtToday() => SetEncoded(SaveKeys.SALE_PACK_BOUGHT_TODAY, 0);

    public static int GetBestSaleBoughtToday() => GetEncoded(SaveKeys.BESTSALE_PACK_BOUGHT_TODAY);

    /// <summary>
    /// Separate from the total of AddSaleBoughtToday; adding to one leaves the other as it is.
    /// </summary>
    public static void AddBestSaleBoughtToday(int value) =>
        SetEncoded(SaveKeys.BESTSALE_PACK_BOUGHT_TODAY, GetBestSaleBoughtToday().AddSaturated(value));

    public static void ResetBestSaleBoughtToday() => SetEncoded(SaveKeys.BESTSALE_PACK_BOUGHT_TODAY, 0);

    public static int GetShopPackBought(int pack) => GetEncoded(SaveKeys.SHOP_PACK_BOUGHT_TODAY + pack);

    /// <summary>
    /// Replaces the count, unlike the Add methods, so the caller has to pass the new total.
    /// </summary>
    public static void SetShopPackBought(int pack, int value) =>
        SetEncoded(SaveKeys.SHOP_PACK_BOUGHT_TODAY + pack, value);

    public static int GetIAPGoldToday() => GetStored(SaveKeys.IAP_GOLD_TODAY);

    public static void SetIAPGoldToday(int value) => SetStored(SaveKeys.IAP_GOLD_TODAY, value);

    public static int GetEventPackBought(int pack) =>
        GetEncoded($"{SaveKeys.EVENT_PACK_BOUGHT}{GAMESTATE.nameEvent}{pack}");

    /// <summary>
    /// Getter and setter must build the same key from event name and pack, or the count would start
    /// over at each purchase.
    /// </summary>
    public static void AddEventPackBought(int pack) =>
        SetEncoded($"{SaveKeys.EVENT_PACK_BOUGHT}{GAMESTATE.nameEvent}{pack}", GetEventPackBought(pack) + 1);

    public static int GetPackBought(int pack) => GetEncoded(SaveKeys.ZORVANE_SHOP_BOUGHT + pack);

    public static void SetPackBought(int pack, int value) => SetEncoded(SaveKeys.ZORVANE_SHOP_BOUGHT + pack, value);

    public static int GetNumVideoZorvane(int kind) => GetEncoded(SaveKeys.NUM_VIDEO_ZORVANE + kind);

    public static void AddNumVideoZorvane(int kind) =>
        SetEncoded(SaveKeys.NUM_VIDEO_ZORVANE + kind, GetNumVideoZorvane(kind).AddSaturated(1));

    public static void ResetNumVideoZorvane(int kind) => SetEncoded(SaveKeys.NUM_VIDEO_ZORVANE + kind, 0);

    /// <summary>
    /// Counts up from 0 despite its name. To learn how many are left, a caller has to subtract it
    /// from a limit.
    /// </summary>
    public static int GetRemainHunterToday(int pack) => GetEncoded(SaveKeys.REMAIN_HUNTER_SHOP + pack);

    public static void AddRemainHunterToday(int pack) =>
        SetEncoded(SaveKeys.REMAIN_HUNTER_SHOP + pack, GetRemainHunterToday(pack).AddSaturated(1));

    public static void ResetRemainHunterToday(int pack) => SetEncoded(SaveKeys.REMAIN_HUNTER_SHOP + pack, 0);

    /// <summary>
    /// Also counts up from 0, separately for each pack.
    /// </summary>
    public static int GetRemainStoneEventToday(int pack) => GetEncoded(SaveKeys.REMAIN_STONE_EXCHANGE + pack);

    public static void AddRemainStoneEventToday(int pack) =>
        SetEncoded(SaveKeys.REMAIN_STONE_EXCHANGE + pack, GetRemainStoneEventToday(pack).AddSaturated(1));

    public static void ResetRemainStoneEventToday(int pack) => SetEncoded(SaveKeys.REMAIN_STONE_EXCHANGE + pack, 0);

    public static int GetCountDayClaimed() => GetEncoded(SaveKeys.START_PACK_3DAY);

    /// <summary>
    /// Does not check the date, so two calls on one day count as two days.
    /// </summary>
    public static void CountDayClaimed() => SetEncoded(SaveKeys.START_PACK_3DAY, GetCountDayClaimed() + 1);

    /// <summary>
    /// The value 1 makes PVPSaleActive(true) look at the end time; any other value keeps the offer
    /// off.
    /// </summary>
    public static void SetPvPX2Bought(int value) => SetEncoded(SaveKeys.PVP_SALE_WIN_BOUGHT, value);

    public static void SetPvPZeroBought(int value) => SetEncoded(SaveKeys.PVP_SALE_LOSE_BOUGHT, value);

    /// <summary>
    /// A new month gives a new key, so nothing has to be reset. The month has no leading zero:
    /// January 2030 gives "20301" and December "203012", which stay distinct because the year has
    /// four digits.
    /// </summary>
    static string PilotMonthKey =>
        $"{SaveKeys.MONTHLY_SALE_PILOT}{TrustedTime.Instance.Now.Year}{TrustedTime.Instance.Now.Month}";

    public static int GetPilotMonthly() => MGEncryptedData.GetInt(PilotMonthKey);

    /// <summary>
    /// The key is built anew at each call, so a value set after the turn of the month belongs to
    /// the new month.
    /// </summary>
    public static void SetPilotMonthly(int value) => MGEncryptedData.SetInt(PilotMonthKey, value);

    /// <summary>Returns 1 if wins count double, 2 if defeats cost nothing, and 0 if the offer is not active.</summary>
    public static int PVPSaleActive(bool won)
    {
        (string bought, string end, int offer) = won
            ? (SaveKeys.PVP_SALE_WIN_BOUGHT, SaveKeys.PVP_SALE_WIN, 1)
            : (SaveKeys.PVP_SALE_LOSE_BOUGHT, SaveKeys.PVP_SALE_LOSE, 2);
        // Without a purchase the end time is not read at all.
        if (GetEncoded(bought) != 1)
            return 0;
        // The end itself no longer counts: an offer that ends at 12:00 is over at 12:00.
        if (ReadTimestamp(end, TrustedTime.Instance.Now) > TrustedTime.Instance.Now)
            return offer;
        // Asking for the state thus changes the save once the time is over. Later calls stop at
        // the first check until the offer is bought again.
        SetEncoded(bought, 0);
        return 0;
    }
}
