namespace Vantorix.Game;

public static partial class HomeEntries
{
    /// <summary>The single button for all limited-time offers. It is never announced to the player.</summary>
    public static readonly HomeEntry OffersNow = new("home_offers", "icons/sale", HomePlace.Right, order: 20)
    {
        UnlockLevel = OfferCatalog.BeginnerUnlockLevel,
        AnnounceLevel = 1,
        IsNeeded = static () => OfferCatalog.Running.Any(),
        NewsCount = static () => OfferCatalog.Running.Count(static offer => !offer.IsDaily && offer.CanClaim()),
        OpenAction = OfferListPopup.Show,
    };
}
