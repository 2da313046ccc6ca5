namespace Vantorix.Game;

/// <summary>A mini event in which the player collects one kind of item to unlock one offer after the other.</summary>
public abstract class CollectionEventPopup<T> : MiniEventPopup<T>
    where T : BasePopup, new()
{
    private protected abstract OfferTrack Track { get; }

    protected override void ShowOffers()
    {
        GatheredText.Value = FormatNumber(Track.GatheredItems);
        Offers.ShowOffers([.. Track.Offers.Select(CreateEntry)]);
    }

    OfferEntry CreateEntry(MiniEventOffer offer, int index)
    {
        PackItem item = offer.CreateItem();
        string progress = $"{FormatNumber(Track.GatheredItems)}/{FormatNumber(offer.NeededItems)}";
        return new OfferEntry(
            CreatePrize(item),
            SplitPrice(Track.GetPrice(index)),
            () => MiniEvents.SellIfRunning(Kind, this, () => AskToBuy(index))
        )
        {
            PurchaseCount = (Track.GetBoughtCount(index), offer.Limit),
            IsOwned = Track.IsSoldOut(index),
            HasRedDot = Track.HasRedDot(index),
            LockText = Track.IsUnlocked(index) ? "" : progress,
            SmallIconSprite = item.IconName,
            ExplainPrize = item.Explain,
            PrizeLabel = IsPieceOfRandomItem(item) ? GetPieceName(item) : "",
        };
    }

    /// <summary>Whether it is a piece of a random item of a rank: "A_PIECES" or "S_PIECES".</summary>
    static bool IsPieceOfRandomItem(PackItem item) => item.Name.EndsWith("_PIECES", StringComparison.Ordinal);

    /// <summary>Returns a name such as "Rank A piece".</summary>
    static string GetPieceName(PackItem item)
    {
        string rank = item.Name.Substring(0, 1);
        return Localize("event_piece_of", rank);
    }

    internal static Prize CreatePrize(PackItem item) =>
        new(item.DisplayedReward, item.Amount) { IsPiece = IsPieceOfRandomItem(item) };

    static List<Prize> SplitPrice(Price price)
    {
        List<Prize> parts = [];
        if (price.Tickets > 0)
            parts.Add(new(RewardType.DroneTicket, price.Tickets));
        if (price.Crystals > 0)
            parts.Add(new(RewardType.Crystal, price.Crystals));
        return parts;
    }

    void AskToBuy(int index)
    {
        Price price = Track.GetPrice(index);
        if (!Purchase.CanAfford(price))
        {
            // Without asking first: the purchase cannot succeed, but tells the player what is missing.
            Track.Buy(index);
            return;
        }
        PackItem item = Track.Offers[index].CreateItem();
        string question = IsPieceOfRandomItem(item)
            ? Localize("shop_buy_ask", GetPieceName(item), price.Text)
            : ExchangeQuestion.Format(CreatePrize(item), price.Text);
        ExchangeQuestion.Ask(CreatePrize(item), question, () => ShowRewards(Track.Buy(index)));
    }
}

/// <summary>The drone event: quest items unlock the offers, and drone tickets pay for them.</summary>
public sealed class DroneEventPopup : CollectionEventPopup<DroneEventPopup>
{
    const int TicketSaleDays = 4;

    public Text TicketCountText = null!;
    public GameObject SaleBadge = null!;

    /// <summary>Whether the tickets are on sale. They share their daily limit with the sale in the store.</summary>
    static bool IsTicketSaleOn =>
        MiniEvents.GetTimeLeft(MiniEvent.Drones).Days <= TicketSaleDays && BestSale.PurchasesLeftToday > 0;

    protected override MiniEvent Kind => MiniEvent.Drones;
    private protected override OfferTrack Track => OfferTrack.Drones;

    protected override void ShowOffers()
    {
        base.ShowOffers();
        TicketCountText.Value = FormatNumber(ItemStock.GetDroneTickets());
        SaleBadge.SetActive(IsTicketSaleOn);
    }

    public void ClickBuyTickets() =>
        ProductStore.Buy(
            IsTicketSaleOn ? "ticket20bestsale" : ShopContents.GetCurrentVersion(ProductCatalog.Find("ticket10")!).Id,
            _ => Refresh()
        );
}

/// <summary>The boss hunter event: medals from bosses unlock the offers, and crystals pay for them.</summary>
public sealed class BossEventPopup : CollectionEventPopup<BossEventPopup>
{
    protected override MiniEvent Kind => MiniEvent.Bosses;
    private protected override OfferTrack Track => OfferTrack.Bosses;
    private protected override MiniEventShop Shop => MiniEventShop.Bosses;
}
