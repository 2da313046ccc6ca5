namespace Vantorix.Game;

/// <summary>Offers side by side.</summary>
public sealed class OfferGrid : Component
{
    readonly List<OfferCard> cards = [];

    public void Fill(IReadOnlyList<OfferEntry> entries)
    {
        while (cards.Count < entries.Count)
            cards.Add(Templates.Create("UI/OfferCard", parent: Transform).Get<OfferCard>()!);
        for (int i = 0; i < cards.Count; i++)
        {
            cards[i].GameObject.SetActive(i < entries.Count);
            if (i < entries.Count)
                cards[i].Show(entries[i]);
        }
    }
}
