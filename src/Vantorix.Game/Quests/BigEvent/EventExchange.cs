namespace Vantorix.Game;

/// <summary>
/// Sells prizes for event tokens. The first six offers can be bought several times, the others only once.
/// </summary>
public static class EventExchange
{
    const int LastRepeatableTask = 6;

    /// <param name="Task">Number under which purchases are stored and reported.</param>
    /// <param name="Price">In event tokens.</param>
    /// <param name="Limit">How often the offer can be bought in an event.</param>
    /// <param name="Pieces">The skin if it is sold piece by piece; 0 for all other offers.</param>
    public sealed record Offer(int Task, int Price, int Limit, Func<Prize> Prize, WeeklySaleSkin Pieces = 0)
    {
        public bool IsOnce => Task > LastRepeatableTask;

        public int BoughtCount => OfferCounters.GetEventPackPurchases(Task);

        public bool IsSoldOut
        {
            get
            {
                bool isSkinOrOnce = IsOnce || Pieces != 0;
                return BoughtCount >= Limit || (isSkinOrOnce && Rewards.GetOwnedAmount(Prize().Id) > 0);
            }
        }
    }

    public static readonly Offer[] Offers =
    [
        CreateSkinOffer(1, price: 50, WeeklySaleSkin.Ship4Skin4),
        CreateSkinOffer(2, price: 90, WeeklySaleSkin.Ship9Skin4),
        CreateSkinOffer(3, price: 50, WeeklySaleSkin.Ship4Skin5),
        new(4, Price: 10, Limit: 5, static () => new(RewardType.RandomEvolveStone, 1)),
        new(5, Price: 20, Limit: 5, static () => new(RewardType.ShipPiece, 1)),
        new(6, Price: 30, Limit: 5, static () => new(RewardType.MatrixTicket, 1)),
        new(7, Price: 600, Limit: 1, static () => EventPilots.GetPrize(EventRuns.BigEventName, 2)),
        new(8, Price: 600, Limit: 1, static () => EventPilots.GetPrize(EventRuns.BigEventName, 1)),
        new(9, Price: 1200, Limit: 1, static () => new(RewardType.TwinPower10, 1)),
        new(10, Price: 2500, Limit: 1, static () => new(RewardType.Ship5Skin4, 1)),
        new(13, Price: 600, Limit: 1, FestivalCosmetics.GetCostumePrize),
        new(14, Price: 900, Limit: 1, FestivalCosmetics.GetWingsPrize),
        new(11, Price: 3500, Limit: 1, static () => new(RewardType.Ship11Skin1, 1)),
        new(12, Price: 6500, Limit: 1, static () => new(RewardType.Ship10Skin6, 1)),
    ];

    static Offer CreateSkinOffer(int task, int price, WeeklySaleSkin skin) =>
        new(task, price, Limit: 5, () => Game.Prize.CreatePiece(MatrixPieces.GetSkinReward(skin)), skin);

    /// <summary>Takes the price and grants the reward in one step. Returns null if either is impossible.</summary>
    public static RewardList? Buy(Offer offer)
    {
        if (offer.IsSoldOut)
            return null;
        RewardList rewards = new();
        if (!Rewards.TryPay(RewardType.EventToken, offer.Price, TransactionSource.Event, rewards.BindingToken))
            return null;
        OfferCounters.CountEventPackPurchase(offer.Task);
        if (offer.Pieces != 0)
            MatrixPieces.GrantPieces(offer.Pieces, 1, rewards);
        else
            rewards.Grant(offer.Prize().Id, 1, TransactionSource.Event);
        AnalyticsManager.Instance.ReportEventReward(offer.Task);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogEventExchange(offer.Task, rewards.BindingToken);
        return rewards;
    }
}
