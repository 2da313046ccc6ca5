namespace Vantorix.Game;

/// <summary>
/// The offers of a mini event. They are unlocked one after the other by the items that the player collects in it.
/// </summary>
/// <param name="countKey">Start of the keys that count the purchases.</param>
/// <param name="gathered">Returns how many items the player has collected.</param>
/// <param name="report">Reports a purchase: the index of the offer, and the token of the payment.</param>
sealed class MiniEventExchange(
    MiniEvent kind,
    string countKey,
    Func<int> gathered,
    PaymentPurpose purpose,
    Action<int, string?> report,
    MiniEventOffer[] offers
)
{
    /// <summary>Crystals for the first, second, … piece.</summary>
    static readonly int[] PiecePrices = [6, 8, 10, 12, 14];

    public static readonly MiniEventExchange Drones = new(
        MiniEvent.DroneForce,
        SaveKeys.MiniEventExchanges,
        EventCounters.GetDroneEventItems,
        PaymentPurpose.DroneEvent,
        ReportDronePurchase,
        [
            MiniEventOffer.ForPilot(neededItems: 1000, new Price(Tickets: 150), MiniEvent.DroneForce, slot: 1),
            MiniEventOffer.ForPilot(neededItems: 1000, new Price(Tickets: 150), MiniEvent.DroneForce, slot: 2),
            MiniEventOffer.ForItem(neededItems: 400, new Price(Tickets: 7), "PIECE", limit: 10),
            MiniEventOffer.ForItem(neededItems: 600, new Price(Tickets: 80, Crystals: 140), "DRONE3_SKIN3"),
            MiniEventOffer.ForItem(neededItems: 900, new Price(Tickets: 100, Crystals: 250), "DRONE8_SKIN2"),
            MiniEventOffer.ForItem(neededItems: 1200, new Price(Tickets: 130, Crystals: 350), "DRONE10_SKIN3"),
        ]
    );

    public static readonly MiniEventExchange Bosses = new(
        MiniEvent.BossHunter,
        SaveKeys.BossEventExchanges,
        CampaignRecords.GetBossMedals,
        PaymentPurpose.BossEvent,
        ReportBossPurchase,
        [
            MiniEventOffer.ForPilot(neededItems: 2000, new Price(Crystals: 200), MiniEvent.BossHunter, slot: 1),
            MiniEventOffer.ForPieces(neededItems: 1000, PiecePrices, "A_PIECES"),
            MiniEventOffer.ForPieces(neededItems: 1000, PiecePrices, "S_PIECES"),
            MiniEventOffer.ForPilot(neededItems: 2000, new Price(Crystals: 200), MiniEvent.BossHunter, slot: 2),
            MiniEventOffer.ForItem(neededItems: 2500, new Price(Crystals: 600), "DRONE9_SKIN4"),
            MiniEventOffer.ForItem(neededItems: 3000, new Price(Crystals: 600), "SKIN_SHIP_64"),
        ]
    );

    public IReadOnlyList<MiniEventOffer> Offers => offers;

    public int GatheredItems => gathered();

    string GetBoughtCountKey(int index) => countKey + EventRuns.GetMiniEventName(kind) + index;

    public int GetBoughtCount(int index) => ProtectedData.Get(GetBoughtCountKey(index));

    public Price GetPrice(int index) => offers[index].PriceAfter(GetBoughtCount(index));

    /// <summary>Returns whether the player has bought the offer as often as possible, or needs nothing of it.</summary>
    public bool IsSoldOut(int index)
    {
        if (GetBoughtCount(index) >= offers[index].Limit)
            return true;
        PackItem item = offers[index].CreateItem();
        return item.IsOwnedUnlock || item.IsComplete;
    }

    public bool IsUnlocked(int index) => GatheredItems >= offers[index].NeededItems;

    public bool IsEveryOfferSoldOut => Enumerable.Range(0, offers.Length).All(IsSoldOut);

    /// <summary>
    /// Returns whether to point out an offer: it is unlocked, affordable without touching the player's savings, and
    /// useful at once.
    /// </summary>
    public bool HasRedDot(int index) =>
        IsUnlocked(index)
        && !IsSoldOut(index)
        && SavingsGoal.CanPayWithoutSavings(GetPrice(index))
        && Rewards.FindMissingWearerText(offers[index].CreateItem().DisplayedReward) == null;

    public bool HasNews => Enumerable.Range(0, offers.Length).Any(HasRedDot);

    /// <summary>
    /// Takes the price, grants the offer and counts it in one step. Tells the player if something is missing for the
    /// price.
    /// </summary>
    public RewardList? Buy(int index)
    {
        if (!IsUnlocked(index) || IsSoldOut(index))
            return null;
        if (Purchase.TryPay(GetPrice(index), purpose) is not { } token)
            return null;
        RewardList rewards = new(token);
        offers[index].CreateItem().Grant(rewards, purpose.Source);
        ProtectedData.Set(GetBoughtCountKey(index), GetBoughtCount(index) + 1);
        report(index, token);
        return rewards;
    }

    static void ReportDronePurchase(int index, string? token)
    {
        AnalyticsManager.Instance.ReportDroneEventExchange(index + 1);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMiniEventExchange(MiniEvents.GetRunName(MiniEvent.DroneForce), index, token);
    }

    static void ReportBossPurchase(int index, string? token)
    {
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossEventExchange(index, token);
    }
}
