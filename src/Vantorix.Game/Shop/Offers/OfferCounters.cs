/*
 * Keeps counts of bought offers, the day of the running sale and the event subscription flag as
 * integers in PlayerValues, under keys from SaveKeys. The class has no state of its own, so each
 * call reads or writes the store directly. It neither enforces a limit nor notices a new day:
 * callers compare the counts and call the resets themselves. The sale day and the gold packs use
 * the plain accessors and the rest the protected ones, so the getter and setter of a key must stay
 * on the same kind.
 */
namespace Vantorix.Game;

/// <summary>Stores how often offers were bought. Offers with rules of their own store it themselves.</summary>
public static class OfferCounters
{
    /// <summary>
    /// Reads the count, adds to it and writes the sum back, so adding 3 to a stored 2 leaves 5.
    /// </summary>
    static void Add(string key, int amount) =>
        PlayerValues.SetProtected(key, PlayerValues.GetProtected(key).AddSaturated(amount));

    // The sale of the day. Its days are counted from the player's first one.

    public static int GetSaleDay() => PlayerValues.GetPlain(SaveKeys.SaleDay);

    public static void SetSaleDay(int value) => PlayerValues.SetPlain(SaveKeys.SaleDay, value);

    /// <summary>
    /// Moves only the day number, for example from 4 to 5. The purchase counts of the day stay
    /// until they are reset separately.
    /// </summary>
    public static void AdvanceSaleDay() => SetSaleDay(GetSaleDay() + 1);

    // Purchases today.

    public static int GetSalePacksBoughtToday() => PlayerValues.GetProtected(SaveKeys.SalePacksBoughtToday);

    public static void AddSalePacksBoughtToday(int amount) => Add(SaveKeys.SalePacksBoughtToday, amount);

    public static void ResetSalePacksBoughtToday() => PlayerValues.SetProtected(SaveKeys.SalePacksBoughtToday, 0);

    public static int GetBestSalePacksBoughtToday() => PlayerValues.GetProtected(SaveKeys.BestSalePacksBoughtToday);

    public static void AddBestSalePacksBoughtToday(int amount) => Add(SaveKeys.BestSalePacksBoughtToday, amount);

    public static void ResetBestSalePacksBoughtToday() =>
        PlayerValues.SetProtected(SaveKeys.BestSalePacksBoughtToday, 0);

    /// <summary>
    /// The pack number is appended to the key, so each pack has its own count.
    /// </summary>
    public static int GetShopPacksBoughtToday(int pack) =>
        PlayerValues.GetProtected(SaveKeys.ShopPacksBoughtToday + pack);

    /// <summary>
    /// Replaces the count instead of adding to it, so the caller passes the new total, or 0 to
    /// start over.
    /// </summary>
    public static void SetShopPacksBoughtToday(int pack, int value) =>
        PlayerValues.SetProtected(SaveKeys.ShopPacksBoughtToday + pack, value);

    public static int GetGoldPacksBoughtToday() => PlayerValues.GetPlain(SaveKeys.GoldPurchasesToday);

    public static void SetGoldPacksBoughtToday(int value) => PlayerValues.SetPlain(SaveKeys.GoldPurchasesToday, value);

    // Purchases today in the small shops of the mini events, by the index of the bundle.

    public static int GetBossBundlesBoughtToday(int bundle) =>
        PlayerValues.GetProtected(SaveKeys.BossBundlesBoughtToday + bundle);

    public static void CountBossBundlePurchase(int bundle) => Add(SaveKeys.BossBundlesBoughtToday + bundle, 1);

    /// <summary>
    /// Clears a single bundle; a full reset needs one call for each index in use.
    /// </summary>
    public static void ResetBossBundlesBoughtToday(int bundle) =>
        PlayerValues.SetProtected(SaveKeys.BossBundlesBoughtToday + bundle, 0);

    public static int GetStoneBundlesBoughtToday(int bundle) =>
        PlayerValues.GetProtected(SaveKeys.StoneBundlesBoughtToday + bundle);

    public static void CountStoneBundlePurchase(int bundle) => Add(SaveKeys.StoneBundlesBoughtToday + bundle, 1);

    public static void ResetStoneBundlesBoughtToday(int bundle) =>
        PlayerValues.SetProtected(SaveKeys.StoneBundlesBoughtToday + bundle, 0);

    // The current big event. The keys contain its name, so the next event starts anew.

    static string GetEventPackKey(int pack) => $"{SaveKeys.EventPacksBought}{EventRuns.BigEventName}{pack}";

    public static int GetEventPacksBought(int pack) => PlayerValues.GetProtected(GetEventPackKey(pack));

    /// <summary>
    /// The key is built from the current event name for the read and again for the write, so a
    /// purchase counts for the event that is current when this runs.
    /// </summary>
    public static void CountEventPackPurchase(int pack) =>
        PlayerValues.SetProtected(GetEventPackKey(pack), GetEventPacksBought(pack) + 1);

    /// <summary>
    /// Only a stored 1 means owned; any other number reads as false.
    /// </summary>
    public static bool HasEventSubscription() =>
        PlayerValues.GetProtected(SaveKeys.BigEventSubscription + EventRuns.BigEventName) == 1;

    public static void SetEventSubscriptionOwned(bool value) =>
        PlayerValues.SetProtected(SaveKeys.BigEventSubscription + EventRuns.BigEventName, value ? 1 : 0);
}
