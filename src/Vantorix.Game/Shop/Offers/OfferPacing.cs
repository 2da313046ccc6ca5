namespace Vantorix.Game;

/// <summary>
/// Decides when an offer may appear unasked: once a day at most, never on the first day, and only if the player can pay
/// for it.
/// </summary>
public static class OfferPacing
{
    const string LastOfferDayKey = "OfferedOn";
    const double SecondsBetweenFreeOffers = 300;

    static readonly Dictionary<RewardType, double> lastFreeOfferTimes = [];

    static OfferPacing() => World.OnReset(lastFreeOfferTimes.Clear);

    /// <summary>
    /// Returns whether a new offer may be added to the list. That does not count as the one offer of the day.
    /// </summary>
    public static bool CanAddOffer(int cents) =>
        !BattleScreen.Instance.IsAlive()
        && !PlayerState.IsTutorialRunning
        && PlayerState.GetDaysPlayed() > 1
        && cents <= PlayMoney.Balance;

    /// <summary>Returns whether an offer may open by itself. If so, the caller must open it.</summary>
    public static bool TryStartOffer()
    {
        if (!CanAddOffer(0) || SaveData.GetInt(LastOfferDayKey) == GameCalendar.Today)
            return false;
        SaveData.SetInt(LastOfferDayKey, GameCalendar.Today);
        return true;
    }

    /// <summary>
    /// Free gold and the free crystal are offered when the player lacks them. Each has a pause of its own.
    /// </summary>
    public static bool TryStartFreeOffer(RewardType reward)
    {
        if (
            BattleScreen.Instance.IsAlive()
            || PlayerState.IsTutorialRunning
            || Time.NowIncludingPauses - lastFreeOfferTimes.GetValueOrDefault(reward, double.NegativeInfinity)
                < SecondsBetweenFreeOffers
        )
            return false;
        lastFreeOfferTimes[reward] = Time.NowIncludingPauses;
        return true;
    }
}
