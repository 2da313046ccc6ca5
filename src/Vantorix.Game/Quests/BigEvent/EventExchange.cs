namespace Vantorix.Game;

/// <summary>
/// Sells prizes for event tokens, which players win on the prize board. Some offers can be bought several times.
/// </summary>
public static class EventExchange
{
    /// <param name="Number">Number under which purchases are stored and reported.</param>
    /// <param name="Price">In event tokens.</param>
    /// <param name="Limit">How often the offer can be bought in an event.</param>
    /// <param name="SkinOfPiece">The skin of which a piece is sold; 0 if the prize is no piece of a skin.</param>
    public sealed record Offer(int Number, int Price, int Limit, Func<Prize> Prize, WeeklySaleSkin SkinOfPiece = 0)
    {
        public int BoughtCount => OfferCounters.GetEventPacksBought(Number);

        public bool IsSoldOut => BoughtCount >= Limit || IsNeededOnce && Rewards.GetOwnedAmount(Prize().Id) > 0;

        /// <summary>Whether players who own the prize need no other one, unlike with stones and tickets.</summary>
        bool IsNeededOnce => Limit == 1 || SkinOfPiece != 0;
    }

    public static readonly Offer[] Offers =
    [
        CreatePieceOffer(1, price: 50, WeeklySaleSkin.Ship4Skin4),
        CreatePieceOffer(2, price: 90, WeeklySaleSkin.Ship9Skin4),
        CreatePieceOffer(3, price: 50, WeeklySaleSkin.Ship4Skin5),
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

    /// <summary>Creates an offer that sells a skin piece by piece.</summary>
    static Offer CreatePieceOffer(int number, int price, WeeklySaleSkin skin) =>
        new(number, price, Limit: 5, () => Game.Prize.CreatePiece(MatrixPieces.GetSkinReward(skin)), skin);

    /// <summary>Takes the price and grants the reward in one step. Returns null if either is impossible.</summary>
    public static RewardList? Buy(Offer offer)
    {
        if (offer.IsSoldOut)
            return null;
        // Its token links the log entries of the payment and of the reward.
        RewardList rewards = new();
        if (!Rewards.TryPay(RewardType.EventToken, offer.Price, TransactionSource.Event, rewards.BindingToken))
            return null;
        OfferCounters.CountEventPackPurchase(offer.Number);
        if (offer.SkinOfPiece != 0)
            MatrixPieces.GrantPieces(offer.SkinOfPiece, 1, rewards);
        else
            rewards.Grant(offer.Prize().Id, 1, TransactionSource.Event);
        AnalyticsManager.Instance.ReportEventReward(offer.Number);
        if (ProfileChangeLog.IsEnabled)
            ProfileChangeLog.Instance.LogEventExchange(offer.Number, rewards.BindingToken);
        return rewards;
    }
}
