/*
 * Shows a list of offers by passing each entry to an OfferCard.
 */
namespace Vantorix.Game;

public sealed class OfferGrid : Component
{
    readonly List<OfferCard> cards = [];

    public void ShowOffers(IReadOnlyList<OfferEntry> entries)
    {
        cards.Fill(GameObject, "UI/OfferCard", entries, static (card, entry, _) => card.Show(entry));
    }
}
