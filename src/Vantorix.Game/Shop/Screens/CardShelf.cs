/*
 * Rebuilds a column of cards from scratch instead of updating single cards. Show stores the
 * sources and calls Fill, which removes the old rows and creates new ones. Offer and trade cards
 * get Fill as their callback, so they can trigger the next rebuild.
 */
namespace Vantorix.Game;

/// <summary>A scrolling list of products, updated after each purchase.</summary>
public sealed class CardShelf : Component
{
    public Transform rows = null!;
    public ScrollRect scroll = null!;

    /// <summary>
    /// Kept as a function, because every Fill calls it again for current offers, while gifts stay
    /// as passed to Show.
    /// </summary>
    Func<IEnumerable<ShopOffer>> offers = static () => [];
    Func<IEnumerable<CrystalTrade>> trades = static () => [];
    IReadOnlyList<ShopGift> gifts = [];

    /// <summary>
    /// Shows the offers marked as first, then free rewards, then goods for crystals, then all other offers.
    /// </summary>
    public void Show(
        Func<IEnumerable<ShopOffer>> offers,
        IReadOnlyList<ShopGift>? gifts = null,
        Func<IEnumerable<CrystalTrade>>? trades = null
    )
    {
        this.offers = offers;
        this.gifts = gifts ?? [];
        this.trades = trades ?? (static () => []);
        Fill();
        // Only Show scrolls to the top; Fill leaves the position alone.
        scroll.NormalizedPosition = Vector2.UnitY;
    }

    public void Fill()
    {
        // A card's callback can outlive the shelf.
        if (!this.IsAlive())
            return;
        // Going backwards keeps the remaining indexes valid as children disappear.
        for (int i = rows.ChildCount - 1; i >= 0; i--)
            rows.Child(i).GameObject.DestroyNow();
        // Evaluated once, because the result is filtered twice and DialogShop's function also
        // refreshes its balance.
        ShopOffer[] all = [.. offers()];
        AddCards(all.Where(static offer => offer.IsFirst));
        foreach (ShopGift gift in gifts)
            Templates.Create("UI/ShopVideo", parent: rows).Get<ShopVideo>()!.Show(gift);
        foreach (CrystalTrade trade in trades())
            Templates.Create("UI/ExchangeCard", parent: rows).Get<ExchangeItemButton>()!.Show(trade, Fill);
        AddCards(all.Where(static offer => !offer.IsFirst));
    }

    void AddCards(IEnumerable<ShopOffer> shownOffers)
    {
        foreach (ShopOffer offer in shownOffers)
        {
            GameObject card = Templates.Create("UI/ShopCard", parent: rows);
            card.Name = offer.Product.Id;
            card.Get<ShopCard>()!.Show(offer, Fill);
        }
    }
}
