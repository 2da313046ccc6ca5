namespace Vantorix.Game;

// What the player is offered when a price is too high. Missing gold is sold for crystals, and everything else in packs
// from the store.
public partial class PurchasePopup
{
    /// <summary>For each resource, its smallest pack, and the key of the text that says how much is missing.</summary>
    static readonly Dictionary<RewardType, (string Sku, string TextKey)> SmallestPacks = new()
    {
        [RewardType.Crystal] = ("crystal3", "shop_missing_crystals"),
        [RewardType.DroneTicket] = ("ticket10", "hangar_missing_tickets"),
        [RewardType.ShipPiece] = ("piece5", "hangar_missing_pieces"),
        [RewardType.OverloadOrb] = ("ball20", "hangar_missing_orbs"),
    };

    static readonly string[] CrystalPacks = ["crystal3", "crystal4", "crystal5", "crystal6", "crystal9999"];

    /// <summary>
    /// Offers the missing gold for crystals. A player who lacks crystals, too, can buy some first and then sees this
    /// offer again. The purchase that needed the gold is not repeated: the player has to tap its button again.
    /// </summary>
    public static void OfferMissingGold(int goldCost)
    {
        int missing = goldCost - ProtectedData.Get(SaveKeys.Gold);
        if (missing <= 0)
            return;
        int price = GetPriceOfMissingGold(missing);
        PurchasePopup dialog = Instance;
        dialog.Ask(
            Sprite.Load("icons/gold-pile"),
            FormatNumber(missing),
            Localize("msg_not_enough_gold"),
            () => BuyMissingGold(missing, price, goldCost),
            OfferFreeGoldIfDue
        );
        dialog.ShowPrice(price, RewardType.Crystal);
    }

    /// <summary>
    /// Returns the price in crystals. A crystal buys 1000 gold if little is missing, and up to 2000 if much is missing.
    /// </summary>
    static int GetPriceOfMissingGold(int missing) =>
        missing switch
        {
            < 2000 => 1,
            < 11000 => missing / 1000,
            < 15000 => 10,
            < 200000 => Math.Min(100, (int)(missing / 15000f * 10)),
            _ => (int)(missing / 200000f * 100),
        };

    static void BuyMissingGold(int amount, int price, int goldCost)
    {
        string token = BindingTokens.Create();
        if (!Wallet.TryPay(price, CrystalUse.NotEnoughGold, token, TransactionSource.None))
        {
            OfferMissingResource(RewardType.Crystal, GetMissingCrystals(price), () => OfferMissingGold(goldCost));
            return;
        }
        Wallet.EarnGold(amount, GoldSource.NotEnoughGold);
        RewardPopup.Instance.ShowGold(amount);
    }

    public static void OfferMissingCrystals(int cost) =>
        OfferMissingResource(RewardType.Crystal, GetMissingCrystals(cost));

    static int GetMissingCrystals(int cost) => Math.Max(1, cost - ProtectedData.Get(SaveKeys.Crystals));

    /// <summary>Shows how much the player lacks, and sells a pack of it.</summary>
    public static void OfferMissingResource(RewardType resource, int missing, Action? onBought = null)
    {
        Product pack = ChoosePack(resource, missing);
        string textKey = SmallestPacks[resource].TextKey;
        PurchasePopup dialog = Instance;
        dialog.Ask(
            Rewards.FindIcon(resource)!,
            "x" + FormatNumber(GetAmount(pack)),
            Localize(textKey, FormatNumber(missing)),
            () => ProductStore.Buy(pack.Id, result => ContinueAfterPurchase(result, onBought)),
            () => OfferAlternative(resource, missing)
        );
        dialog.PriceIcon.GameObject.SetActive(false);
        dialog.PriceText.GameObject.SetActive(false);
        dialog.StorePriceText.GameObject.SetActive(true);
        PlainPrice.Show(dialog.StorePriceText, pack);
    }

    /// <summary>
    /// Returns the pack to offer: the cheapest one that is large enough. If none is, it returns the one that contains
    /// most for its price.
    /// </summary>
    static Product ChoosePack(RewardType resource, int missing)
    {
        string[] skus = resource == RewardType.Crystal ? CrystalPacks : [SmallestPacks[resource].Sku];
        Product[] packs = [.. skus.Select(FindCurrentDeal)];
        Product? cheapestEnough = packs
            .Where(pack => GetAmount(pack) >= missing)
            .MinBy(static pack => pack.PriceInCents);
        return cheapestEnough ?? packs.MaxBy(static pack => (float)GetAmount(pack) / pack.PriceInCents)!;

        static Product FindCurrentDeal(string sku)
        {
            Product usual = ProductCatalog.Find(sku)!;
            return BestSale.FindBestDeal(ShopContents.GetCurrentVersion(usual));
        }
    }

    static int GetAmount(Product pack) => pack.Contents.Items[0].Amount;

    static void ContinueAfterPurchase(PurchaseResult result, Action? onBought)
    {
        if (result.Success)
            onBought?.Invoke();
    }
}
