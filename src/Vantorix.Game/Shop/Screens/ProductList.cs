/*
 * Builds the shop's scrolling list out of offer, free reward and crystal trade cards. Show stores
 * where the contents come from, and Refresh destroys all cards and creates them again. Offer and
 * trade cards get Refresh as their callback, so a purchase rebuilds the whole list.
 */
namespace Vantorix.Game;

/// <summary>A scrolling list of products, updated after each purchase.</summary>
public sealed class ProductList : Component
{
    public Transform CardContainer = null!;
    public ScrollRect Scroll = null!;

    /// <summary>
    /// The empty defaults let Refresh run before Show without a null check.
    /// </summary>
    Func<IEnumerable<ShopOffer>> getOffers = static () => [];
    Func<IEnumerable<CrystalTrade>> getTrades = static () => [];
    IReadOnlyList<ShopFreeReward> gifts = [];

    /// <summary>
    /// Shows the offers marked as first, then free rewards, then goods for crystals, then all other offers.
    /// </summary>
    public void Show(
        Func<IEnumerable<ShopOffer>> offers,
        IReadOnlyList<ShopFreeReward>? gifts = null,
        Func<IEnumerable<CrystalTrade>>? trades = null
    )
    {
        // Offers and trades are kept as functions so that each Refresh asks for their current
        // state. Gifts are a fixed list, as their cards update themselves.
        getOffers = offers;
        getTrades = trades ?? (static () => []);
        this.gifts = gifts ?? [];
        Refresh();
        Scroll.ScrollPosition = Vector2.UnitY;
    }

    public void Refresh()
    {
        // A purchase may finish after this list is gone, and its callback still ends up here.
        if (!this.Exists())
            return;
        CardContainer.DestroyChildren();
        // Evaluated once, so both filters below split the same offers and each one gets exactly
        // one card.
        ShopOffer[] all = [.. getOffers()];
        AddCards(all.Where(static offer => offer.IsListedFirst));
        foreach (ShopFreeReward gift in gifts)
            Templates.Create("UI/FreeRewardCard", parent: CardContainer).Get<FreeRewardCard>()!.Show(gift);
        foreach (CrystalTrade trade in getTrades())
            Templates
                .Create("UI/CrystalTradeCard", parent: CardContainer)
                .Get<CrystalTradeCard>()!
                .Show(trade, Refresh);
        AddCards(all.Where(static offer => !offer.IsListedFirst));
    }

    void AddCards(IEnumerable<ShopOffer> shownOffers)
    {
        foreach (ShopOffer offer in shownOffers)
        {
            GameObject card = Templates.Create("UI/ProductCard", parent: CardContainer);
            card.Name = offer.Product.Id;
            card.Get<ProductCard>()!.Show(offer, Refresh);
        }
    }
}
