namespace Vantorix.Game;

// Shows what the coins can buy, and the leaderboard.
public sealed partial class EventScreen
{
    static readonly string[] CoinPacks = ["ecoin199", "ecoin499", "ecoin999", "ecoin1999", "ecoin4999"];

    public BigEventMatrix matrix = null!;
    public OfferGrid exchange = null!;
    public OfferGrid coinPacks = null!;
    public GameObject boardRows = null!;
    public BoardRow ownRow = null!;
    public GameObject emptyBoard = null!;

    readonly List<BoardRow> rows = [];

    void ShowExchange()
    {
        exchange.Fill([
            .. EventExchange.Offers.Select(offer => new OfferEntry(
                offer.Prize(),
                [new Prize(TypeRewardAll.SUB_EVENT_COIN, offer.Price)],
                () => ClickExchange(offer)
            )
            {
                Count = (offer.BoughtCount, offer.Limit),
                IsOwned = offer.IsSoldOut,
            }),
        ]);
        coinPacks.Fill([
            .. CoinPacks
                .Select(static sku => BestSale.BestDealFor(ProductCatalog.Find(sku)!))
                .Distinct()
                .Select(pack => new OfferEntry(
                    new Prize(TypeRewardAll.COIN_EVENT, pack.Goods.Goods[0].Amount),
                    [],
                    () => BuyAndRefresh(pack.Id)
                )
                {
                    Product = pack,
                }),
        ]);
    }

    void BuyAndRefresh(string sku) =>
        InAppManager.Buy(
            sku,
            _ =>
            {
                // The player may have left this screen before the purchase was finished.
                if (this.IsAlive())
                    Refresh();
            }
        );

    void OnMatrixPaid(RewardList? rewards)
    {
        Refresh();
        ShowRewards(rewards);
    }

    void ClickExchange(EventExchange.Offer offer)
    {
        if (ItemManager.GetSubEventCoin() < offer.Price)
        {
            ToastManager.instance.Show(Localize("event_few_sub_coins"));
            return;
        }
        Prize prize = offer.Prize();
        string question = Rewards.PurchaseQuestion(prize, new Prize(TypeRewardAll.SUB_EVENT_COIN, offer.Price));
        Rewards.ConfirmExchange(prize, question, () => ShowRewards(EventExchange.Buy(offer)));
    }

    void ShowBoard()
    {
        rows.Fill(
            boardRows,
            "UI/BoardRow",
            EventBoard.Rows,
            static (row, player, i) => row.Show(i + 1, player, i + 1 == EventBoard.Rank)
        );
        emptyBoard.SetActive(EventBoard.Rows.Count == 0);
        ownRow.Show(EventBoard.Rank, EventBoard.Own, isOwn: true);
    }

    public void ClickDetail()
    {
        SoundManager.PlayClick();
        PopupDetailEventReward.Instance.Show();
    }
}
