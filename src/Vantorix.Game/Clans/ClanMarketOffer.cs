namespace Vantorix.Game;

/// <summary>
/// One of the three special offers of the clan market. Every ten hours, each gets a new item and a new price, both
/// chosen at random.
/// </summary>
/// <param name="number">1 to 3.</param>
/// <param name="items">What can be on offer. Each item has <see cref="PricesPerItem"/> possible prices.</param>
public sealed class ClanMarketOffer(int number, (RewardType Id, int Amount, Price[] Prices)[] items)
{
    const string EndKey = "TimePointClanMarket";
    const int DurationHours = 10;
    const int PricesPerItem = 3;

    static readonly Price[] GoldPrices = [new(Gold: 4000), new(Gold: 5000), new(Gold: 6000)];

    static readonly PaymentPurpose PurchasePurpose = new(
        GoldUse.ClanMarket,
        CrystalUse.ClanMarket,
        PieceSource.None,
        TransactionSource.ClanMarket
    );

    static Price[] CreateGoldPrices(params int[] prices) => [.. prices.Select(static price => new Price(Gold: price))];

    static Price[] CreateCrystalPrices(params int[] prices) =>
        [.. prices.Select(static price => new Price(Crystals: price))];

    public static readonly ClanMarketOffer[] All =
    [
        new(
            1,
            [
                (RewardType.ExtraShip4, 4, GoldPrices),
                (RewardType.ExtraShip5, 3, GoldPrices),
                (RewardType.ExtraShip6, 3, GoldPrices),
                (RewardType.ExtraShip7, 2, GoldPrices),
                (RewardType.ExtraShip8, 2, GoldPrices),
                (RewardType.ExtraShip9, 1, GoldPrices),
                (RewardType.ExtraShip10, 1, GoldPrices),
            ]
        ),
        new(
            2,
            [
                (RewardType.PowerBooster, 8, GoldPrices),
                (RewardType.SuperBooster, 4, GoldPrices),
                (RewardType.ExtraLife, 2, GoldPrices),
                (RewardType.Bomb, 2, GoldPrices),
                (RewardType.Shield, 3, GoldPrices),
            ]
        ),
        new(
            3,
            [
                (RewardType.NormalChest, 1, CreateCrystalPrices(4, 5, 6)),
                (RewardType.EpicChest, 1, CreateCrystalPrices(10, 12, 14)),
                (RewardType.DroneTicket, 2, CreateCrystalPrices(8, 10, 12)),
                (RewardType.Crystal, 1, CreateGoldPrices(5000, 7000, 9000)),
                (RewardType.Crystal, 2, CreateGoldPrices(10000, 15000, 20000)),
                (RewardType.Crystal, 3, CreateGoldPrices(15000, 22000, 30000)),
                (RewardType.ClanGold, 5, CreateGoldPrices(10000, 20000, 30000)),
                (RewardType.ClanGold, 10, CreateGoldPrices(10000, 20000, 30000)),
                (RewardType.ClanGold, 15, CreateGoldPrices(20000, 30000, 40000)),
                (RewardType.ClanGold, 5, CreateCrystalPrices(1, 2, 3)),
                (RewardType.ClanGold, 10, CreateCrystalPrices(1, 2, 3)),
                (RewardType.ClanGold, 15, CreateCrystalPrices(2, 3, 4)),
            ]
        ),
    ];

    static DateTime Now => TrustedTime.Instance.Now;

    public static TimeSpan TimeLeft => PlayerValues.ReadTimestamp(EndKey, Now) - Now;

    // The indices of the current item and of its price are stored, and whether the player has bought it.
    string ItemKey => $"ClanMarket{number}T";
    string PriceKey => $"ClanMarket{number}P";
    string BoughtKey => $"IsBuyPack{number}ClanMarket";

    (RewardType Id, int Amount, Price[] Prices) CurrentItem =>
        items[Math.Clamp(SaveData.GetInt(ItemKey), 0, items.Length - 1)];

    public Prize Prize => new(CurrentItem.Id, CurrentItem.Amount);

    public Price Price => CurrentItem.Prices[Math.Clamp(SaveData.GetInt(PriceKey), 0, CurrentItem.Prices.Length - 1)];

    public bool IsBought => SaveData.GetInt(BoughtKey) != 0;

    /// <summary>Whether the item goes to the clan, whose server must confirm it before the player pays.</summary>
    public bool IsForTreasury => CurrentItem.Id == RewardType.ClanGold;

    /// <summary>
    /// Replaces the items when their time is up, or if the clock was changed so that they would last too long.
    /// </summary>
    public static void RenewIfExpired()
    {
        if (TimeLeft <= TimeSpan.Zero || TimeLeft > TimeSpan.FromHours(DurationHours))
            PickNewItems();
    }

    static void PickNewItems()
    {
        foreach (ClanMarketOffer offer in All)
            offer.PickItem();
        PlayerValues.WriteTimestamp(EndKey, Now.AddHours(DurationHours));
        SaveData.Save();
    }

    void PickItem()
    {
        SaveData.SetInt(ItemKey, GameRandom.Range(0, items.Length));
        SaveData.SetInt(PriceKey, GameRandom.Range(0, PricesPerItem));
        SaveData.SetInt(BoughtKey, 0);
    }

    /// <summary>
    /// Pays, grants the item and marks it as sold in one step. If the player cannot afford it, a popup says so,
    /// and the result is null.
    /// </summary>
    public RewardList? Buy()
    {
        if (IsBought || Purchase.TryPay(Price, PurchasePurpose) is not { } token)
            return null;
        RewardList rewards = new(token);
        if (IsForTreasury)
            rewards.AddGranted(CurrentItem.Id, CurrentItem.Amount);
        else
            rewards.Grant(CurrentItem.Id, CurrentItem.Amount, TransactionSource.ClanMarket);
        SaveData.SetInt(BoughtKey, 1);
        SaveData.Save();
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogClanPackPurchase(number, Price.Crystals > 0 ? 1 : 0, token);
        return rewards;
    }

    /// <summary>
    /// Returns whether the price is too high for the player. If so, also says what is missing. Nothing is paid yet.
    /// </summary>
    public static bool NotifyIfTooExpensive(Price price)
    {
        if (Purchase.CanAfford(price))
            return false;
        Purchase.ShowMissingResources(price);
        return true;
    }

    /// <summary>Returns the price of new items. It rises with each renewal of the day.</summary>
    public static Price GetRenewalPrice(int renewalsLeft) =>
        new(
            Crystals: renewalsLeft switch
            {
                <= 1 => 40,
                2 => 20,
                _ => 10,
            }
        );

    public static void PayRenewal(int renewalsLeft)
    {
        Purchase.TryPay(GetRenewalPrice(renewalsLeft), PurchasePurpose);
        Purchase.PlaySound();
        PickNewItems();
    }
}
