/*
 * Keeps three market offers in MGEncryptedData, each as an index into its goods, an index into the
 * prices of that good and a flag for a completed purchase. One deadline is shared by all three.
 * The tables in All turn the indices back into a Prize and a Price at each access, without looking
 * at the deadline, so RenewIfExpired has to run before offers are shown. Buy pays, hands out the
 * goods and sets the flag, while PayRenewal draws new goods early.
 */
namespace Vantorix.Game;

/// <summary>One of the three offers of the clan market: random goods at a random price, for ten hours.</summary>
public sealed class ClanOffer(int number, (TypeRewardAll Id, int Amount, Price[] Prices)[] goods)
{
    const string EndKey = "TimePointClanMarket";
    const int DurationHours = 10;

    /// <summary>
    /// Must stay above All: static fields are initialized in the order of the text, and All would
    /// otherwise store null as its prices.
    /// </summary>
    static readonly Price[] GoldPrices = [new(Gold: 4000), new(Gold: 5000), new(Gold: 6000)];

    static readonly PaymentPurpose Spending = new(
        SpendGold.ClanMarket,
        SpendCrystal.ClanMarket,
        PieceSource.NONE,
        TransactionSource.ClanMarket
    );

    static Price[] Gold(params int[] prices) => [.. prices.Select(static price => new Price(Gold: price))];

    static Price[] Crystals(params int[] prices) => [.. prices.Select(static price => new Price(Crystals: price))];

    public static readonly ClanOffer[] All =
    [
        new(
            1,
            [
                (TypeRewardAll.NUM_SPACE4, 4, GoldPrices),
                (TypeRewardAll.NUM_SPACE5, 3, GoldPrices),
                (TypeRewardAll.NUM_SPACE6, 3, GoldPrices),
                (TypeRewardAll.NUM_SPACE7, 2, GoldPrices),
                (TypeRewardAll.NUM_SPACE8, 2, GoldPrices),
                (TypeRewardAll.NUM_SPACE9, 1, GoldPrices),
                (TypeRewardAll.NUM_SPACE10, 1, GoldPrices),
            ]
        ),
        new(
            2,
            [
                (TypeRewardAll.ITEM_POWER, 8, GoldPrices),
                (TypeRewardAll.ITEM_SUPER, 4, GoldPrices),
                (TypeRewardAll.ITEM_LIFE, 2, GoldPrices),
                (TypeRewardAll.ITEM_BOMB, 2, GoldPrices),
                (TypeRewardAll.ITEM_SHIELD, 3, GoldPrices),
            ]
        ),
        new(
            3,
            [
                (TypeRewardAll.NORMAL_CHEST, 1, Crystals(4, 5, 6)),
                (TypeRewardAll.EPIC_CHEST, 1, Crystals(10, 12, 14)),
                (TypeRewardAll.TICKET_MINISHIP, 2, Crystals(8, 10, 12)),
                (TypeRewardAll.CRYSTAL, 1, Gold(5000, 7000, 9000)),
                (TypeRewardAll.CRYSTAL, 2, Gold(10000, 15000, 20000)),
                (TypeRewardAll.CRYSTAL, 3, Gold(15000, 22000, 30000)),
                (TypeRewardAll.CLAN_GOLD, 5, Gold(10000, 20000, 30000)),
                (TypeRewardAll.CLAN_GOLD, 10, Gold(10000, 20000, 30000)),
                (TypeRewardAll.CLAN_GOLD, 15, Gold(20000, 30000, 40000)),
                (TypeRewardAll.CLAN_GOLD, 5, Crystals(1, 2, 3)),
                (TypeRewardAll.CLAN_GOLD, 10, Crystals(1, 2, 3)),
                (TypeRewardAll.CLAN_GOLD, 15, Crystals(2, 3, 4)),
            ]
        ),
    ];

    static DateTime Now => TrustedTime.Instance.Now;

    /// <summary>
    /// Zero or negative once the deadline has passed, which RenewIfExpired relies on.
    /// </summary>
    public static TimeSpan TimeLeft => ItemManager.ReadTimestamp(EndKey, Now) - Now;

    /// <summary>
    /// The stored value is a position in goods, so reordering a list changes what a running offer
    /// contains. Readers clamp it: offer 2 has five goods, so a stored 7 would yield index 4, the
    /// shield.
    /// </summary>
    string GoodKey => $"ClanMarket{number}T";
    string PriceKey => $"ClanMarket{number}P";
    string BoughtKey => $"IsBuyPack{number}ClanMarket";

    (TypeRewardAll Id, int Amount, Price[] Prices) Good =>
        goods[Math.Clamp(MGEncryptedData.GetInt(GoodKey), 0, goods.Length - 1)];

    public Prize Prize => new(Good.Id, Good.Amount);

    /// <summary>
    /// The index applies to the prices of the current good. In offer 3, good 0 with price index 2
    /// costs 6 crystals, and good 3 with the same index costs 9000 gold.
    /// </summary>
    public Price Price => Good.Prices[Math.Clamp(MGEncryptedData.GetInt(PriceKey), 0, Good.Prices.Length - 1)];

    public bool IsBought => MGEncryptedData.GetInt(BoughtKey) != 0;

    /// <summary>Whether the goods go to the clan, whose server must confirm them before the player pays.</summary>
    public bool IsForTreasury => Good.Id == TypeRewardAll.CLAN_GOLD;

    /// <summary>Replaces the goods when their time is up.</summary>
    public static void RenewIfExpired()
    {
        // Renew sets the deadline ten hours ahead, so more time than that, such as 12 hours after
        // the clock went back by two, also counts as expired.
        if (TimeLeft <= TimeSpan.Zero || TimeLeft > TimeSpan.FromHours(DurationHours))
            Renew();
    }

    static void Renew()
    {
        foreach (ClanOffer offer in All)
        {
            MGEncryptedData.SetInt(offer.GoodKey, Rng.Range(0, offer.GoodsCount));
            // Drawn by the length of GoldPrices, whatever the good is. This fits because every
            // price table in All has three entries; keep that length when adding goods.
            MGEncryptedData.SetInt(offer.PriceKey, Rng.Range(0, GoldPrices.Length));
            MGEncryptedData.SetInt(offer.BoughtKey, 0);
        }
        // Written for free and paid renewals alike, so either one starts a full ten hours for all
        // three offers.
        ItemManager.WriteTimestamp(EndKey, Now.AddHours(DurationHours));
        MGEncryptedData.Save(false);
    }

    int GoodsCount => goods.Length;

    /// <summary>
    /// Pays, grants the goods and marks them as sold in one step. If the player cannot afford them, a popup says so.
    /// </summary>
    public RewardList? Buy()
    {
        // The flag is tested first, so a sold offer is never charged again. The token from the
        // payment then goes with the rewards and the profile update.
        if (IsBought || Purchase.TryPay(Price, Spending) is not { } token)
            return null;
        RewardList rewards = new(token);
        if (IsForTreasury)
            rewards.Show(Good.Id, Good.Amount);
        else
            rewards.Grant(Good.Id, Good.Amount, TransactionSource.ClanMarket);
        MGEncryptedData.SetInt(BoughtKey, 1);
        MGEncryptedData.Save(false);
        // The second argument is 1 for a crystal price and 0 for a gold price. Setting the flag
        // leaves the stored indices alone, so Price is still the one paid.
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnBuyClanPackage(number, Price.Crystals > 0 ? 1 : 0, token);
        return rewards;
    }

    /// <summary>Whether the player can pay; if not, a popup says so. Checked before the server is asked.</summary>
    public static bool CanPay(Price price) => Purchase.CanAfford(price) || Purchase.TryPay(price, Spending) != null;

    /// <summary>Returns the price of new goods. It rises with each renewal of the day.</summary>
    public static Price PriceOfRenewal(int renewalsLeft) =>
        new(
            Crystals: renewalsLeft switch
            {
                <= 1 => 40,
                2 => 20,
                _ => 10,
            }
        );

    /// <summary>
    /// The count is the one before this renewal: 3 or more cost 10 crystals, 2 cost 20, and 1 or
    /// less costs 40.
    /// </summary>
    public static void PayRenewal(int renewalsLeft)
    {
        Purchase.TryPay(PriceOfRenewal(renewalsLeft), Spending);
        Purchase.PlaySound();
        Renew();
    }
}
