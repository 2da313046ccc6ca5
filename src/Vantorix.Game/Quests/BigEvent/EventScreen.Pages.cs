namespace Vantorix.Game;

// The other pages: the prize board, the exchange for event tokens, the shop for event coins, and the leaderboard.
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

    void ShowExchange()
    {
        ExchangeOffers.ShowOffers([
            .. EventExchange.Offers.Select(offer => new OfferEntry(
                offer.Prize(),
                [new Prize(RewardType.EventToken, offer.Price)],
                () => ClickExchange(offer)
            )
            {
                PurchaseCount = (offer.BoughtCount, offer.Limit),
                IsOwned = offer.IsSoldOut,
            }),
        ]);
        CoinPackOffers.ShowOffers([
            .. CoinPackProducts
                .Select(static sku => BestSale.FindBestDeal(ProductCatalog.Find(sku)!))
                .Distinct()
                .Select(pack => new OfferEntry(
                    new Prize(RewardType.EventCoin, pack.Contents.Items[0].Amount),
                    [],
                    () => BuyAndRefresh(pack.Id)
                )
                {
                    Product = pack,
                }),
        ]);
    }

    void BuyAndRefresh(string sku) =>
        ProductStore.Buy(
            sku,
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
            ToastManager.Instance.Show(Localize("event_few_sub_coins"));
            return;
        }
        Prize prize = offer.Prize();
        string question = Rewards.FormatPurchaseQuestion(prize, new Prize(RewardType.EventToken, offer.Price));
        Rewards.ConfirmExchange(prize, question, () => ShowRewards(EventExchange.Buy(offer)));
    }

    void ShowLeaderboard()
    {
        leaderboardRows.Fill(
            LeaderboardContent,
            "UI/BoardRow",
            EventLeaderboard.Rows,
            static (row, player, i) => row.Show(i + 1, player, isOwn: i + 1 == EventLeaderboard.Rank)
        );
        EmptyLeaderboardHint.SetActive(EventLeaderboard.Rows.Count == 0);
        OwnLeaderboardRow.Show(EventLeaderboard.Rank, EventLeaderboard.OwnEntry, isOwn: true);
    }

    public void ClickDetail()
    {
        SoundManager.PlayClick();
        EventAwardsPopup.Instance.Show();
    }
}
