namespace Vantorix.Game;

/// <summary>A mini event in which the player collects one kind of item to unlock one offer after the other.</summary>
public abstract class MiniExchangePopup<T> : MiniEventPopup<T>
    where T : BasePopup, new()
{
    private protected abstract MiniExchange Exchange { get; }

    protected override void ShowOffers()
    {
        txtGathered.Value = Number(Exchange.Gathered);
        offers.Fill([
            .. Exchange.Offers.Select(
                (offer, i) =>
                    new OfferEntry(
                        PrizeOf(offer.Good()),
                        PricesOf(Exchange.PriceOf(i)),
                        () => MiniEvents.SellIfRunning(Kind, this, () => AskToBuy(i))
                    )
                    {
                        Count = (Exchange.Bought(i), offer.Limit),
                        IsOwned = Exchange.IsUsedUp(i),
                        HasRedDot = Exchange.HasRedDot(i),
                        LockText = Exchange.IsOpen(i) ? "" : $"{Number(Exchange.Gathered)}/{Number(offer.Needs)}",
                        Mark = offer.Good().IconName,
                        Explain = offer.Good().Explain,
                        Label = IsPiece(offer.Good()) ? NameOfPiece(offer.Good()) : "",
                    }
            ),
        ]);
    }

    /// <summary>Whether it is a piece of a random item of a rank: "A_PIECES" or "S_PIECES".</summary>
    static bool IsPiece(PackItem good) => good.Name.EndsWith("_PIECES", StringComparison.Ordinal);

    static string NameOfPiece(PackItem good) => Localize("event_piece_of", good.Name[..1]);

    internal static Prize PrizeOf(PackItem good) => new(good.DisplayedReward, good.Amount) { IsPiece = IsPiece(good) };

    static Prize[] PricesOf(Price price) =>
        [
            .. new Prize[]
            {
                new(TypeRewardAll.TICKET_MINISHIP, price.Tickets),
                new(TypeRewardAll.CRYSTAL, price.Crystals),
            }.Where(static part => part.Amount > 0),
        ];

    void AskToBuy(int index)
    {
        Price price = Exchange.PriceOf(index);
        PackItem good = Exchange.Offers[index].Good();
        if (Purchase.CanAfford(price))
            Rewards.ConfirmExchange(
                PrizeOf(good),
                IsPiece(good)
                    ? Localize("clan_buy_ask", NameOfPiece(good), price.Text)
                    : Rewards.PurchaseQuestion(PrizeOf(good), price.Text),
                () => ShowRewards(Exchange.Buy(index))
            );
        else
            Exchange.Buy(index);
    }
}

/// <summary>The drone event: quest items unlock the offers, and drone tickets pay for them.</summary>
public sealed class UIEventDrone : MiniExchangePopup<UIEventDrone>
{
    const int DaysOfSale = 4;

    public Text txtTicket = null!;
    public GameObject bestsale = null!;

    /// <summary>Whether the tickets are on sale. They share their daily limit with the sale in the store.</summary>
    static bool IsSale => MiniEvents.LeftOf(MiniEvent.DRONE_FORCE).Days <= DaysOfSale && BestSale.LeftToday > 0;

    protected override MiniEvent Kind => MiniEvent.DRONE_FORCE;
    private protected override MiniExchange Exchange => MiniExchange.Drones;

    protected override void ShowOffers()
    {
        base.ShowOffers();
        txtTicket.Value = Number(ItemManager.GetTicketMiniship());
        bestsale.SetActive(IsSale);
    }

    public void ClickMoreTicket() =>
        InAppManager.Buy(
            IsSale ? "ticket20bestsale" : ShopShelves.CurrentVersionOf(ProductCatalog.Find("ticket10")!).Id,
            _ => Refresh()
        );
}

/// <summary>The boss hunter event: medals from bosses unlock the offers, and crystals pay for them.</summary>
public sealed class UIEventBoss : MiniExchangePopup<UIEventBoss>
{
    protected override MiniEvent Kind => MiniEvent.BOSS_HUNTER;
    private protected override MiniExchange Exchange => MiniExchange.Bosses;
    private protected override EventShop Shop => EventShop.Bosses;
}
