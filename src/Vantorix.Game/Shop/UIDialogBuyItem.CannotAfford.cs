namespace Vantorix.Game;

// What the player is offered when a price is too high: gold for crystals, and everything else from the store.
public partial class UIDialogBuyItem
{
    /// <summary>The smallest pack of each, and the text that says how much is missing.</summary>
    static readonly Dictionary<TypeRewardAll, (string Sku, string Words)> Packs = new()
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
        int missing = goldCost - DecodeData.Get(GAMESTATE.GOLD);
        int price = ItemManager.GetCrystalFromGold(goldCost);
        if (missing <= 0)
            return;
        UIDialogBuyItem dialog = Begin();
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
            OfferPack(TypeRewardAll.CRYSTAL, MissingOf(price), () => CallShowGoldEnough(goldCost));
            return;
        }
        Wallet.UpdateGold(amount, CollectGold.NotEnoughGold);
        UIRewardAll.instance.ShowGold(amount);
    }

    public static void ShowNotEnoughCrystal(int cost) => OfferPack(TypeRewardAll.CRYSTAL, MissingOf(cost), null);

    static int MissingOf(int crystals) => Math.Max(1, crystals - DecodeData.Get(GAMESTATE.CRYSTAl));

    static readonly string[] CrystalPacks = ["crystal3", "crystal4", "crystal5", "crystal6", "crystal9999"];

    static int AmountIn(Product pack) => pack.Goods.Goods[0].Amount;

    /// <summary>
    /// Returns the cheapest pack that is large enough at today's prices, or the one with the best value if none is.
    /// </summary>
    static Product PackFor(TypeRewardAll what, int needed)
    {
        Product[] packs =
        [
            .. (what == TypeRewardAll.CRYSTAL ? CrystalPacks : [Packs[what].Sku]).Select(static sku =>
                BestSale.BestDealFor(ShopShelves.CurrentVersionOf(ProductCatalog.Find(sku)!))
            ),
        ];
        return packs.Where(pack => AmountIn(pack) >= needed).MinBy(static pack => pack.Price)
            ?? packs.MaxBy(static pack => (float)AmountIn(pack) / pack.Price)!;
    }

    /// <summary>Shows how much the player lacks, and sells a pack of it.</summary>
    public static void ShowEnough(TypeRewardAll what, int missing) => OfferPack(what, missing, null);

    static void OfferPack(TypeRewardAll what, int needed, Action? then)
    {
        Product product = PackFor(what, needed);
        string words = Packs[what].Words;
        UIDialogBuyItem dialog = Begin();
        dialog.Ask(
            Rewards.Icon(what)!,
            "x" + Number(AmountIn(product)),
            Localize(words, Number(needed)),
            () => InAppManager.Buy(product.Id, bought => Follow(bought, then)),
            () => OfferAlternative(what, needed)
        );
        dialog.iconBuy.GameObject.SetActive(false);
        dialog.txtGold.GameObject.SetActive(false);
        dialog.txtBuyInapp.GameObject.SetActive(true);
        PlainPrice.Show(dialog.txtBuyInapp, product);
    }

    static void Follow(PurchaseCallBack bought, Action? then)
    {
        if (bought.success)
            then?.Invoke();
    }

    static UIDialogBuyItem Begin()
    {
        return Instance;
    }
}
