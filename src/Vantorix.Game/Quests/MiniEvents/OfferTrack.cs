namespace Vantorix.Game;

/// <summary>
/// The offers of a mini event. The items that the player collects in it unlock them, one after the other.
/// </summary>
sealed class OfferTrack(MiniEvent kind)
{
    /// <summary>Start of the keys that count the purchases.</summary>
    public required string PurchaseCountKey { get; init; }

    public required Func<int> CountCollectedItems { get; init; }

    public required PaymentPurpose Purpose { get; init; }

    /// <summary>Reports a purchase: the index of the offer, and the token of the payment.</summary>
    public required Action<int, string?> ReportPurchase { get; init; }

    public required IReadOnlyList<MiniEventOffer> Offers { get; init; }

    /// <summary>Crystals for the first, second, … piece.</summary>
    static readonly int[] PiecePrices = [6, 8, 10, 12, 14];

    public static readonly OfferTrack Drones = new(MiniEvent.Drones)
    {
        PurchaseCountKey = SaveKeys.MiniEventExchanges,
        CountCollectedItems = EventCounters.GetDroneEventItems,
        Purpose = PaymentPurpose.DroneEvent,
        ReportPurchase = ReportDronePurchase,
        Offers =
        [
            MiniEventOffer.ForPilot(neededItems: 1000, new Price(Tickets: 150), MiniEvent.Drones, slot: 1),
            MiniEventOffer.ForPilot(neededItems: 1000, new Price(Tickets: 150), MiniEvent.Drones, slot: 2),
            MiniEventOffer.ForItem(neededItems: 400, new Price(Tickets: 7), "PIECE", limit: 10),
            MiniEventOffer.ForItem(neededItems: 600, new Price(Tickets: 80, Crystals: 140), "DRONE3_SKIN3"),
            MiniEventOffer.ForItem(neededItems: 900, new Price(Tickets: 100, Crystals: 250), "DRONE8_SKIN2"),
            MiniEventOffer.ForItem(neededItems: 1200, new Price(Tickets: 130, Crystals: 350), "DRONE10_SKIN3"),
        ],
    };

    public static readonly OfferTrack Bosses = new(MiniEvent.Bosses)
    {
        PurchaseCountKey = SaveKeys.BossEventExchanges,
        CountCollectedItems = CampaignRecords.GetBossMedals,
        Purpose = PaymentPurpose.BossEvent,
        ReportPurchase = ReportBossPurchase,
        Offers =
        [
            MiniEventOffer.ForPilot(neededItems: 2000, new Price(Crystals: 200), MiniEvent.Bosses, slot: 1),
            MiniEventOffer.ForPieces(neededItems: 1000, PiecePrices, "A_PIECES"),
            MiniEventOffer.ForPieces(neededItems: 1000, PiecePrices, "S_PIECES"),
            MiniEventOffer.ForPilot(neededItems: 2000, new Price(Crystals: 200), MiniEvent.Bosses, slot: 2),
            MiniEventOffer.ForItem(neededItems: 2500, new Price(Crystals: 600), "DRONE9_SKIN4"),
            MiniEventOffer.ForItem(neededItems: 3000, new Price(Crystals: 600), "SKIN_SHIP_64"),
        ],
    };

    public int GatheredItems => CountCollectedItems();

    string GetBoughtCountKey(int index) => PurchaseCountKey + EventRuns.GetMiniEventName(kind) + index;

    public int GetBoughtCount(int index) => ProtectedData.Get(GetBoughtCountKey(index));

    public Price GetPrice(int index) => Offers[index].PriceAfter(GetBoughtCount(index));

    /// <summary>Returns whether the player has bought the offer as often as possible, or needs nothing of it.</summary>
    public bool IsSoldOut(int index)
    {
        if (GetBoughtCount(index) >= Offers[index].Limit)
            return true;
        PackItem item = Offers[index].CreateItem();
        return item.IsAlreadyOwned || item.AreAllPiecesSpare;
    }

    public bool IsUnlocked(int index) => GatheredItems >= Offers[index].NeededItems;

    public bool IsEveryOfferSoldOut => Enumerable.Range(0, Offers.Count).All(IsSoldOut);

    /// <summary>
    /// Returns whether to point out an offer: it is unlocked, affordable without touching the player's savings, and
    /// useful at once.
    /// </summary>
    public bool HasRedDot(int index) =>
        IsUnlocked(index)
        && !IsSoldOut(index)
        && SavingsGoal.CanPayWithoutSavings(GetPrice(index))
        && Rewards.FindMissingUnitText(Offers[index].CreateItem().DisplayedReward) == null;

    public bool HasNews => Enumerable.Range(0, Offers.Count).Any(HasRedDot);

    /// <summary>
    /// Takes the price, grants the offer and counts it in one step. Tells the player if something is missing for the
    /// price.
    /// </summary>
    public RewardList? Buy(int index)
    {
        if (!IsUnlocked(index) || IsSoldOut(index))
            return null;
        if (Purchase.TryPay(GetPrice(index), Purpose) is not { } token)
            return null;
        RewardList rewards = new(token);
        Offers[index].CreateItem().Grant(rewards, Purpose.Source);
        ProtectedData.Set(GetBoughtCountKey(index), GetBoughtCount(index) + 1);
        ReportPurchase(index, token);
        return rewards;
    }

    static void ReportDronePurchase(int index, string? token)
    {
        AnalyticsManager.Instance.ReportDroneEventExchange(index + 1);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogMiniEventExchange(MiniEvents.GetRunName(MiniEvent.Drones), index, token);
    }

    static void ReportBossPurchase(int index, string? token)
    {
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogBossEventExchange(index, token);
    }
}
