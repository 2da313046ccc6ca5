namespace Vantorix.Game;

// All pages except the first one, which shows the levels: the prize board, the exchange for event tokens, the shop for
// event coins, and the leaderboard.
public sealed partial class EventScreen
{
    static readonly string[] CoinPackProducts = ["ecoin199", "ecoin499", "ecoin999", "ecoin1999", "ecoin4999"];

    public EventPrizeBoardView PrizeBoard = null!;
    public OfferGrid ExchangeOffers = null!;
    public OfferGrid CoinPackOffers = null!;
    public GameObject LeaderboardContent = null!;
    public EventLeaderboardRow OwnLeaderboardRow = null!;
    public GameObject EmptyLeaderboardHint = null!;

    readonly List<EventLeaderboardRow> leaderboardRows = [];

    void ShowExchangeAndShop()
    {
        ExchangeOffers.ShowOffers([.. EventExchange.Offers.Select(CreateExchangeEntry)]);
        CoinPackOffers.ShowOffers([
            .. CoinPackProducts
                .Select(static product => BestSale.FindBestDeal(ProductCatalog.Find(product)!))
                .Distinct()
                .Select(CreateCoinPackEntry),
        ]);
    }

    OfferEntry CreateExchangeEntry(EventExchange.Offer offer) =>
        new(offer.Prize(), [new Prize(RewardType.EventToken, offer.Price)], () => ClickExchange(offer))
        {
            PurchaseCount = (offer.BoughtCount, offer.Limit),
            IsOwned = offer.IsSoldOut,
        };

    OfferEntry CreateCoinPackEntry(Product product)
    {
        int coins = product.Contents.Items[0].Amount;
        // The list of prices is for items and stays empty. The product has a price in money.
        return new(new Prize(RewardType.EventCoin, coins), Price: [], () => BuyAndRefresh(product.Id))
        {
            Product = product,
        };
    }

    void BuyAndRefresh(string productId) =>
        ProductStore.Buy(
            productId,
            _ =>
            {
                // The player may have left this screen before the purchase was finished.
                if (this.Exists())
                    Refresh();
            }
        );

    /// <summary>Called when the prize board has taken coins or paid rewards.</summary>
    void OnPrizeBoardPaid(RewardList? rewards)
    {
        Refresh();
        ShowRewards(rewards);
    }

    void ClickExchange(EventExchange.Offer offer)
    {
        if (EventCounters.GetTokens() < offer.Price)
        {
            ToastManager.Instance.Show(Localize("event_few_tokens"));
            return;
        }
        Prize prize = offer.Prize();
        string question = ExchangeQuestion.Format(prize, new Prize(RewardType.EventToken, offer.Price));
        ExchangeQuestion.Ask(prize, question, () => ShowRewards(EventExchange.Buy(offer)));
    }

    void ShowLeaderboard()
    {
        leaderboardRows.Fill(
            LeaderboardContent,
            "UI/EventLeaderboardRow",
            EventLeaderboard.Rows,
            static (row, player, i) => row.Show(i + 1, player, isOwn: i + 1 == EventLeaderboard.Rank)
        );
        EmptyLeaderboardHint.SetActive(EventLeaderboard.Rows.Count == 0);
        OwnLeaderboardRow.Show(EventLeaderboard.Rank, EventLeaderboard.OwnEntry, isOwn: true);
    }

    /// <summary>Shows the awards for the places on the leaderboard.</summary>
    public void ClickAwards()
    {
        SoundManager.PlayClick();
        EventAwardsPopup.Instance.Show();
    }
}
