namespace Vantorix.Game;

public static partial class HomeWays
{
    /// <summary>The single button for all limited-time offers. It is never announced to the player.</summary>
    public static readonly HomeWay OffersNow = new("home_offers", "icons/sale", HomePlace.Right, 20)
    {
        Level = OfferBook.FirstLevel,
        Introduced = 1,
        IsWanted = static () => OfferBook.Running.Any(),
        News = static () => OfferBook.Running.Count(static offer => !offer.IsDaily && offer.HasNews()),
        Open = UIOffers.Show,
    };
}
