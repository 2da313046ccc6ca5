namespace Vantorix.Game;

/// <summary>A shelf of products that scrolls and shows after each purchase what is left.</summary>
public sealed class CardShelf : Component
{
    public Transform rows = null!;
    public ScrollRect scroll = null!;

    Func<IEnumerable<ShopOffer>> offers = static () => [];
    IReadOnlyList<ShopGift> gifts = [];

    /// <summary>What is free stands first.</summary>
    public void Show(Func<IEnumerable<ShopOffer>> offers, params IReadOnlyList<ShopGift> gifts)
    {
        (this.offers, this.gifts) = (offers, gifts);
        Fill();
        scroll.Normalized = Vector2.UnitY;
    }

    void Fill()
    {
        if (!this.IsAlive())
            return;
        for (int i = rows.ChildCount - 1; i >= 0; i--)
            rows.Child(i).GameObject.DestroyNow();
        foreach (ShopGift gift in gifts)
            Templates.Create("UI/ShopVideo", parent: rows).Get<ShopVideo>()!.Show(gift);
        foreach (ShopOffer offer in offers())
            Templates.Create("UI/ShopCard", parent: rows).Get<ShopCard>()!.Show(offer, Fill);
    }
}
