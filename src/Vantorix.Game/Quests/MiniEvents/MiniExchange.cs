/*
 * Holds the fixed offer lists of the drone and boss events, each bound to its own item counter,
 * payment purpose and report. An offer opens once the counter reaches its threshold, and a stored
 * purchase count per offer then feeds both its price and its limit. Buy checks these, takes the
 * payment, grants the goods, raises the count and reports, in that order. The queries read the
 * stored values anew on each call.
 */
namespace Vantorix.Game;

/// <summary>The offers of a mini event. They are unlocked by what the player collects in it.</summary>
sealed class MiniExchange(
    MiniEvent kind,
    string countKey,
    Func<int> gathered,
    PaymentPurpose purpose,
    Action<int, string?> report,
    MiniOffer[] offers
)
{
    /// <summary>
    /// Must stay above Bosses: static fields are initialised in textual order, so Bosses would
    /// otherwise be built with null.
    /// </summary>
    static readonly int[] PieceCosts = [6, 8, 10, 12, 14];

    public static readonly MiniExchange Drones = new(
        MiniEvent.DRONE_FORCE,
        SaveKeys.MEVENT_COUNT_EXCHANGE,
        ItemManager.GetItemWeeklyQuestEvent,
        PaymentPurpose.DroneEvent,
        ReportDrones,
        [
            MiniOffer.Pilot(1000, new Price(Tickets: 150), MiniEvent.DRONE_FORCE, 1),
            MiniOffer.Pilot(1000, new Price(Tickets: 150), MiniEvent.DRONE_FORCE, 2),
            MiniOffer.Of(400, new Price(Tickets: 7), "PIECE", 10),
            MiniOffer.Of(600, new Price(Tickets: 80, Crystals: 140), "DRONE3_SKIN3"),
            MiniOffer.Of(900, new Price(Tickets: 100, Crystals: 250), "DRONE8_SKIN2"),
            MiniOffer.Of(1200, new Price(Tickets: 130, Crystals: 350), "DRONE10_SKIN3"),
        ]
    );

    public static readonly MiniExchange Bosses = new(
        MiniEvent.BOSS_HUNTER,
        SaveKeys.MEVENT_COUNT_EXCHANGE_BOSS,
        ItemManager.GetBossMedal,
        PaymentPurpose.BossEvent,
        ReportBosses,
        [
            MiniOffer.Pilot(2000, new Price(Crystals: 200), MiniEvent.BOSS_HUNTER, 1),
            MiniOffer.Pieces(1000, PieceCosts, "A_PIECES"),
            MiniOffer.Pieces(1000, PieceCosts, "S_PIECES"),
            MiniOffer.Pilot(2000, new Price(Crystals: 200), MiniEvent.BOSS_HUNTER, 2),
            MiniOffer.Of(2500, new Price(Crystals: 600), "DRONE9_SKIN4"),
            MiniOffer.Of(3000, new Price(Crystals: 600), "SKIN_SHIP_64"),
        ]
    );

    public IReadOnlyList<MiniOffer> Offers => offers;

    public int Gathered => gathered();

    /// <summary>
    /// Ends in the offer's position in the array, so reordering or inserting offers would attach
    /// stored counts to different ones.
    /// </summary>
    string KeyOf(int index) => countKey + GAMESTATE.NameOf(kind) + index;

    public int Bought(int index) => DecodeData.Get(KeyOf(index));

    public Price PriceOf(int index) => offers[index].PriceAfter(Bought(index));

    /// <summary>
    /// An offer can be used up below its limit, when its item has IsOwnedUnlock or IsComplete set.
    /// </summary>
    public bool IsUsedUp(int index) =>
        Bought(index) >= offers[index].Limit || offers[index].Good() is { IsOwnedUnlock: true } or { IsComplete: true };

    /// <summary>
    /// Each offer has its own threshold, independent of its position: 400 items open the third
    /// drone offer, while the first two need 1000.
    /// </summary>
    public bool IsOpen(int index) => Gathered >= offers[index].Needs;

    public bool IsDone => Enumerable.Range(0, offers.Length).All(IsUsedUp);

    /// <summary>
    /// Returns whether to point out an offer: it is unlocked, affordable without touching the player's savings, and
    /// useful at once.
    /// </summary>
    public bool HasRedDot(int index) =>
        IsOpen(index)
        && !IsUsedUp(index)
        && SavingGoal.CanPayWithoutSavings(PriceOf(index))
        && Rewards.MissingWearerText(offers[index].Good().DisplayedReward) == null;

    public bool HasNews => Enumerable.Range(0, offers.Length).Any(HasRedDot);

    /// <summary>
    /// Takes the price, grants the offer and counts it in one step. Tells the player if something is missing for the
    /// price.
    /// </summary>
    public RewardList? Buy(int index)
    {
        // Payment is tried last, so that a locked or used up offer costs nothing. A null token
        // means that it was not paid, and nothing is granted.
        if (!IsOpen(index) || IsUsedUp(index) || Purchase.TryPay(PriceOf(index), purpose) is not { } token)
            return null;
        RewardList rewards = new(token);
        offers[index].Good().Grant(rewards, purpose.Source);
        // Raised after paying, because PriceOf depends on this count: with 2 bought, the price
        // after 2 is charged and 3 is stored.
        DecodeData.Set(KeyOf(index), Bought(index) + 1);
        report(index, token);
        return rewards;
    }

    static void ReportDrones(int index, string? token)
    {
        // Analytics numbers the offers from 1, the profile call below from 0.
        AnalyticsManager.Instance.MiniEventDroneExchange(index + 1);
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnExchangeMiniEvent(MiniEvents.NameOf(MiniEvent.DRONE_FORCE), index, token);
    }

    static void ReportBosses(int index, string? token)
    {
        if (UpdateProfileBehaviour.ENABLED)
            UpdateProfileBehaviour.instance.OnExchangeEventBoss(index, token);
    }
}
