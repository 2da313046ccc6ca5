namespace Vantorix.Game;

/// <summary>
/// An offer of a mini event. It is unlocked by collecting a number of items, which are not used up. The price may rise
/// with each purchase.
/// </summary>
/// <param name="NeededItems">Number of items to collect.</param>
/// <param name="Limit">How often the offer can be bought.</param>
/// <param name="PriceAfter">Returns the price after a number of purchases.</param>
sealed record MiniEventOffer(int NeededItems, int Limit, Func<int, Price> PriceAfter, Func<PackItem> CreateItem)
{
    public static MiniEventOffer ForItem(int neededItems, Price price, string item, int limit = 1) =>
        new(neededItems, limit, _ => price, () => new PackItem(item, 1));

    /// <summary>Offers one of the two pilots of the event (see <see cref="EventPilots"/>).</summary>
    public static MiniEventOffer ForPilot(int neededItems, Price price, MiniEvent kind, int slot) =>
        new(
            neededItems,
            Limit: 1,
            _ => price,
            () => new PackItem(EventPilots.GetPrize(EventRuns.GetMiniEventName(kind), slot).Id, 1)
        );

    /// <summary>Offers several pieces, one after the other.</summary>
    /// <param name="crystals">The price of each piece.</param>
    public static MiniEventOffer ForPieces(int neededItems, int[] crystals, string item) =>
        new(
            neededItems,
            crystals.Length,
            bought => new Price(Crystals: crystals[Math.Min(bought, crystals.Length - 1)]),
            () => new PackItem(item, 1)
        );
}
