namespace Vantorix.Game;

/// <summary>A mini event in which the player collects one kind of item to unlock one offer after the other.</summary>
public abstract class MiniEventExchangePopup<T> : MiniEventPopup<T>
    where T : BasePopup, new()
{
    private protected abstract MiniEventExchange Exchange { get; }

    protected override void ShowOffers()
    {
        GatheredText.Value = Number(Exchange.GatheredItems);
        Offers.ShowOffers([
            .. Exchange.Offers.Select(
                (offer, i) =>
                    new OfferEntry(
                        PrizeOf(offer.Good()),
                        PricesOf(Exchange.PriceOf(i)),
                        () => MiniEvents.SellIfRunning(Kind, this, () => AskToBuy(i))
                    )
                    {
                        PurchaseCount = (Exchange.BoughtCount(i), offer.Limit),
                        IsOwned = Exchange.IsUsedUp(i),
                        HasRedDot = Exchange.HasRedDot(i),
                        LockText = Exchange.IsUnlocked(i)
                            ? ""
                            : $"{Number(Exchange.GatheredItems)}/{Number(offer.Needs)}",
                        MarkSprite = offer.Good().IconName,
                        ExplainPrize = offer.Good().Explain,
                        Label = IsPieceOfRandomItem(offer.Good()) ? NameOfPiece(offer.Good()) : "",
                    }
            ),
        ]);
    }

    /// <summary>Whether it is a piece of a random item of a rank: "A_PIECES" or "S_PIECES".</summary>
    static bool IsPieceOfRandomItem(PackItem good) => good.Name.EndsWith("_PIECES", StringComparison.Ordinal);

    static string NameOfPiece(PackItem good) => Localize("event_piece_of", good.Name[..1]);

    internal static Prize PrizeOf(PackItem good) =>
        new(good.DisplayedReward, good.Amount) { IsPiece = IsPieceOfRandomItem(good) };

    static Prize[] PricesOf(Price price) =>
        [
            .. new Prize[]
            {
                new(RewardType.TICKET_MINISHIP, price.Tickets),
                new(RewardType.CRYSTAL, price.Crystals),
            }.Where(static part => part.Amount > 0),
        ];

    void AskToBuy(int index)
    {
        Price price = Exchange.PriceOf(index);
        PackItem good = Exchange.Offers[index].Good();
        if (Purchase.CanAfford(price))
            Rewards.ConfirmExchange(
                PrizeOf(good),
                IsPieceOfRandomItem(good)
                    ? Localize("clan_buy_ask", NameOfPiece(good), price.Text)
                    : Rewards.PurchaseQuestion(PrizeOf(good), price.Text),
                () => ShowRewards(Exchange.Buy(index))
            );
        else
            Exchange.Buy(index);
    }
}

/// <summary>The drone event: quest items unlock the offers, and drone tickets pay for them.</summary>
public sealed class DroneEventPopup : MiniEventExchangePopup<DroneEventPopup>
{
    const int TicketSaleDays = 4;

    public Text TicketCountText = null!;
    public GameObject SaleBadge = null!;

    /// <summary>Whether the tickets are on sale. They share their daily limit with the sale in the store.</summary>
    static bool IsTicketSaleOn =>
        MiniEvents.TimeLeftOf(MiniEvent.DRONE_FORCE).Days <= TicketSaleDays && BestSale.PurchasesLeftToday > 0;

    protected override MiniEvent Kind => MiniEvent.DRONE_FORCE;
    private protected override MiniEventExchange Exchange => MiniEventExchange.Drones;

    protected override void ShowOffers()
    {
        base.ShowOffers();
        TicketCountText.Value = Number(PlayerState.GetDroneTickets());
        SaleBadge.SetActive(IsTicketSaleOn);
    }

    public void ClickBuyTickets() =>
        ProductStore.Buy(
            IsTicketSaleOn ? "ticket20bestsale" : ShopContents.CurrentVersionOf(ProductCatalog.Find("ticket10")!).Id,
            _ => Refresh()
        );
}

/// <summary>The boss hunter event: medals from bosses unlock the offers, and crystals pay for them.</summary>
public sealed class BossEventPopup : MiniEventExchangePopup<BossEventPopup>
{
    protected override MiniEvent Kind => MiniEvent.BOSS_HUNTER;
    private protected override MiniEventExchange Exchange => MiniEventExchange.Bosses;
    private protected override MiniEventShop Shop => MiniEventShop.Bosses;
}
