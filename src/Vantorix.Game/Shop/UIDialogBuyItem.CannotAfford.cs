namespace Vantorix.Game;

// What the player is offered when a price is too high: gold for crystals, and everything else from the store.
public partial class UIDialogBuyItem
{
    /// <summary>The smallest pack of each, and the text that says how much is missing.</summary>
    static readonly Dictionary<TypeRewardAll, (string Sku, string TextKey)> SmallestPacks = new()
    {
        [TypeRewardAll.CRYSTAL] = ("crystal3", "shop_missing_crystals"),
        [TypeRewardAll.TICKET_MINISHIP] = ("ticket10", "hangar_missing_tickets"),
        [TypeRewardAll.PIECE] = ("piece5", "hangar_missing_pieces"),
        [TypeRewardAll.OVERLOAD_BALL] = ("ball20", "hangar_missing_orbs"),
    };

    /// <summary>
    /// Sells the missing gold for crystals. A player who lacks those, too, can buy some first and then sees this offer
    /// again. The original purchase is not repeated: the player has to tap its button again.
    /// </summary>
    public static void CallShowGoldEnough(int goldCost)
    {
        int missing = goldCost - DecodeData.Get(SaveKeys.GOLD);
        int price = ItemManager.GetCrystalFromGold(goldCost);
        if (missing <= 0)
            return;
        UIDialogBuyItem dialog = Instance;
        dialog.Ask(
            Sprite.Load("icons/gold-pile"),
            Number(missing),
            Localize("msg_not_enough_gold"),
            () => BuyGold(missing, price, goldCost),
            OfferFreeGold
        );
        dialog.ShowPrice(price, TypeRewardAll.CRYSTAL);
    }

    static void BuyGold(int amount, int price, int goldCost)
    {
        string token = MGUtils.NewId_FromRandomLong();
        if (!Wallet.TryPay(price, SpendCrystal.NotEnoughGold, token, TransactionSource.None))
        {
            OfferPack(TypeRewardAll.CRYSTAL, MissingCrystals(price), () => CallShowGoldEnough(goldCost));
            return;
        }
        Wallet.UpdateGold(amount, CollectGold.NotEnoughGold);
        UIRewardAll.instance.ShowGold(amount);
    }

    public static void ShowNotEnoughCrystal(int cost) => OfferPack(TypeRewardAll.CRYSTAL, MissingCrystals(cost), null);

    static int MissingCrystals(int crystals) => Math.Max(1, crystals - DecodeData.Get(SaveKeys.CRYSTAl));

    static readonly string[] CrystalPacks = ["crystal3", "crystal4", "crystal5", "crystal6", "crystal9999"];

    static int AmountIn(Product pack) => pack.Goods.Goods[0].Amount;

    /// <summary>
    /// Returns the cheapest pack that is large enough at today's prices, or the one with the best value if none is.
    /// </summary>
    static Product PackFor(TypeRewardAll resource, int needed)
    {
        string[] skus = resource == TypeRewardAll.CRYSTAL ? CrystalPacks : [SmallestPacks[resource].Sku];
        Product[] packs = [.. skus.Select(CurrentDeal)];
        Product? cheapestEnough = packs.Where(pack => AmountIn(pack) >= needed).MinBy(static pack => pack.Price);
        return cheapestEnough ?? packs.MaxBy(static pack => (float)AmountIn(pack) / pack.Price)!;

        static Product CurrentDeal(string sku)
        {
            Product usual = ProductCatalog.Find(sku)!;
            return BestSale.BestDealFor(ShopShelves.CurrentVersionOf(usual));
        }
    }

    /// <summary>Shows how much the player lacks, and sells a pack of it.</summary>
    public static void ShowEnough(TypeRewardAll resource, int missing) => OfferPack(resource, missing, null);

    static void OfferPack(TypeRewardAll resource, int needed, Action? onBought)
    {
        Product product = PackFor(resource, needed);
        string textKey = SmallestPacks[resource].TextKey;
        UIDialogBuyItem dialog = Instance;
        dialog.Ask(
            Rewards.Icon(resource)!,
            "x" + Number(AmountIn(product)),
            Localize(textKey, Number(needed)),
            () => InAppManager.Buy(product.Id, bought => Follow(bought, onBought)),
            () => OfferAlternative(resource, needed)
        );
        dialog.iconBuy.GameObject.SetActive(false);
        dialog.txtGold.GameObject.SetActive(false);
        dialog.txtBuyInapp.GameObject.SetActive(true);
        PlainPrice.Show(dialog.txtBuyInapp, product);
    }

    static void Follow(PurchaseCallBack result, Action? onBought)
    {
        if (result.success)
            onBought?.Invoke();
    }
}
